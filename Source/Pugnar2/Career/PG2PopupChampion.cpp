#include "Career/PG2PopupChampion.h"

#include "Career/PG2ControllerCareer.h"
#include "Career/PG2NewCareer.h"
#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlRectangle.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "MenuHUD/PG2HUD.h"
#include "Shared/GameText.h"

namespace
{
FString GetText(const TCHAR* Key)
{
	return ::GetText(TEXT("CAREER"), Key);
}
}

void UPG2PopupChampion::Init(UTWHUDObject* NewParent)
{
	Super::Init(NewParent);
	SetSize(Owner->GetScreenSize());
	const UPG2HUDAssets& Assets = *UPG2HUDAssets::Get();
	const bool bNight =
		Owner->GetGameInstance<UPG2GameInstance>()->GetControllerCareer()->GetNewCareerManager()->IsSecondTableActive();
	UPG2ControlRectangle::Create(this, NAME_None, PaletteBlack)->SetSize(Size);
	UTWHUDImage* Hall = UTWHUDImage::Create(this, NAME_None, Assets.GetImageId(TEXT("IT_Boxing_Night_background")));
	Hall->SetSize(Size);
	Hall->SetPosition({});
	UPG2ControlRectangle* Shade = UPG2ControlRectangle::Create(this, NAME_None, PaletteBlack);
	Shade->SetSize(Size);
	Shade->SetVerticalGradient(PaletteBlack.CopyWithNewOpacity(0.35f), PaletteBlack.CopyWithNewOpacity(0.95f));

	UTWHUDImage* Cup = UTWHUDImage::Create(this, NAME_None);
	Cup->SetPosition(Size * FVector2D(0.35f, 0.06f));
	Cup->SetSize(Size * FVector2D(0.3f, 0.34f));
	Cup->SetImageIndex(Assets.GetImageId(TEXT("IT_carrer_cup_gold_icon")), false, true);
	const auto AddText = [this](const FString& Text, float Top, float Height, int32 Font, const FLinearColor& Color)
	{
		UTWHUDTextBox* Line = UTWHUDTextBox::Create(
			this, NAME_None, Text, {.Font = Font, .bWraps = true, .Alignment = TBA_Centered, .Color = Color});
		Line->SetPosition(Size * FVector2D(0.08f, Top));
		Line->SetSize(Size * FVector2D(0.84f, Height));
	};
	AddText(GetText(bNight ? TEXT("CHAMPION_NIGHT") : TEXT("CHAMPION_DAY")), 0.4f, 0.16f, Assets.FontHandle200,
		PaletteGold);
	AddText(GetRecord(), 0.57f, 0.08f, Assets.FontHandle72, PaletteWhite);
	AddText(GetText(bNight ? TEXT("CHAMPION_NIGHT_INFO") : TEXT("CHAMPION_DAY_INFO")), 0.66f, 0.16f,
		Assets.FontHandle52, PaletteLightOrange);

	UPG2ControlButtonRhomboid* On = UPG2ControlButtonRhomboid::Create(this, NAME_None, GetText(TEXT("GAME_MODES")));
	On->Name = TEXT("ChampionButton");
	On->SetSize(Size * FVector2D(0.3f, 0.09f));
	On->SetPosition(Size * FVector2D(0.35f, 0.86f));
	On->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { OnCloseRequested(); });
}

FString UPG2PopupChampion::GetRecord() const
{
	const FFightRecord& Record =
		Owner->GetGameInstance<UPG2GameInstance>()->GetControllerCareer()->GetCurrentFighter()->BasicInfo.Record;
	return GetText(TEXT("CHAMPION_RECORD"))
		.Replace(TEXT("<wins>"), *FString::FromInt(Record.Wins))
		.Replace(TEXT("<losses>"), *FString::FromInt(Record.Losses))
		.Replace(TEXT("<draws>"), *FString::FromInt(Record.Draws));
}

void UPG2PopupChampion::OnShow()
{
	CastChecked<APG2HUD>(Owner)->ChangeTopBarState(false);
}

void UPG2PopupChampion::OnHide()
{
	CastChecked<APG2HUD>(Owner)->ChangeTopBarState(true);
}

void UPG2PopupChampion::OnCloseRequested()
{
	const FSimpleDelegate Next = OnClosed;
	Dismiss();
	Next.ExecuteIfBound();
}
