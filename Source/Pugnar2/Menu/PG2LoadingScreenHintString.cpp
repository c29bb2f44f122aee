#include "Menu/PG2LoadingScreenHintString.h"

#include "Core/Files/Paths.h"
#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDTextBox.h"
#include "Menu/PG2ControllerArenasIntroduction.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2ProfilesManager.h"
#include "Shared/PG2LoadingHints.h"

namespace
{
constexpr int32 FirstHint = 57;
constexpr int32 SecondHint = 2;

template <size_t Count>
int32 PickOne(const int32 (&Numbers)[Count])
{
	return Numbers[FMath::RandHelper(Count)];
}
}

void UPG2LoadingScreenHintString::Init(UTWHUDObject* NewParent)
{
	Super::Init(NewParent);
	const UPG2HUDAssets* Assets = static_cast<UPG2HUDAssets*>(Owner->Images);
	TextBox = UTWHUDTextBox::Create(this, TEXT("area_text_discription2"), FString(),
		{.Font = Assets->FontHandle52, .bWraps = true, .Alignment = TBA_Centered});
}

void UPG2LoadingScreenHintString::ShowHint(bool bBeginnerHints)
{
	TextBox->SetText(PickHint(bBeginnerHints).ToString());
}

FString UPG2LoadingScreenHintString::PickTip() const
{
	constexpr int32 HintsForATip = 5;
	const UPG2GameInstance* GameInstance = Owner->GetGameInstance<UPG2GameInstance>();
	const UPG2ControllerArenasIntroduction* Arenas =
		GameInstance ? GameInstance->GetControllerArenasIntroduction() : nullptr;
	const FString Tip = Arenas ? Arenas->GetTip() : FString();
	return !Tip.IsEmpty() && FMath::RandHelper(HintsForATip) == 0 ? Tip : FString();
}

FText UPG2LoadingScreenHintString::PickHint(bool bBeginnerHints) const
{
	// Drawn in any case, so that chance goes on the same way whatever is shown.
	const int32 AnyHint = bBeginnerHints ? PickOne(PG2LoadingHints::ForBeginners) : PickOne(PG2LoadingHints::All);
	// The file appears while the first loading screen is still shown.
	static bool bFirstLaunch = !FPaths::FileExists(UPG2ProfilesManager::GetProfileFilePath());
	if (std::exchange(bFirstLaunch, false))
		return PG2LoadingHints::Get(FirstHint);

	const UPG2GameInstance* GameInstance = Owner->GetGameInstance<UPG2GameInstance>();
	UPG2PlayerProfile* Profile = GameInstance ? GameInstance->GetPlayerProfile() : nullptr;
	if (!Profile || Profile->GetMenuMarks().SecondLoadingHintShown)
	{
		const FString Tip = PickTip();
		return Tip.IsEmpty() ? PG2LoadingHints::Get(AnyHint) : FText::FromString(Tip);
	}
	Profile->GetMenuMarks().SecondLoadingHintShown = 1;
	Profile->Save();
	return PG2LoadingHints::Get(SecondHint);
}
