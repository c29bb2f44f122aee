#include "EventScreens/PG2BoxingPassProgressBar.h"

#include "Events/PG2ControllerBoxingPass.h"
#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"
#include "UI/Widgets/ProgressBar.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/WidgetHelpers.h"

void UPG2BoxingPassProgressBar::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	Refresh();
}

void UPG2BoxingPassProgressBar::Refresh()
{
	const UPG2ControllerBoxingPass& Pass = *GetPG2GameInstance()->GetControllerBoxingPass();
	const int32 Experience = Pass.UpdateLevelProgress(), Need = Pass.GetCurrentLevelNeed();
	WidgetHelpers::SetText(ExperienceTextBlockRef, FString::Printf(TEXT("%d/%d"), Experience, Need));
	WidgetHelpers::SetText(LevelTextBlockRef, FString::FromInt(Pass.GetCurrentLevel()));
	if (LevelBarRef)
		LevelBarRef->SetPercent(static_cast<float>(Experience) / static_cast<float>(FMath::Max(Need, 1)));
	if (BPIcon)
		BPIcon->ShowAtlasItem(GetPG2GameInstance()->GetPlayerProfile()->HasPremiumBoxingPass()
				? TEXT("IT_boxing_pass_premium_bagde_icon")
				: TEXT("IT_boxing_pass_free_bagde_icon"));
}
