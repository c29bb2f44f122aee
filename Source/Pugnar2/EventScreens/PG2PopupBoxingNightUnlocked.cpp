#include "EventScreens/PG2PopupBoxingNightUnlocked.h"

#include "Career/PG2ControllerCareer.h"
#include "Career/PG2NewCareer.h"
#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlRectangle.h"
#include "Events/PG2ControllerBoxingNight.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "MenuHUD/PG2HUD.h"
#include "Shared/GameText.h"

namespace
{
FString GetText(const TCHAR* Key)
{
	return ::GetText(TEXT("POPUPS"), Key);
}
}

void UPG2PopupBoxingNightUnlocked::Init(UTWHUDObject* NewParent)
{
	Super::Init(NewParent);
	SetSize(Owner->GetScreenSize());
	UPG2HUDAssets& Assets = *UPG2HUDAssets::Get();
	Assets.FillLayoutPopupBoxingNightGiveUp(LayoutsArray);
	UPG2ControlRectangle::Create(this, NAME_None, PaletteBlack)->SetSize(Size);
	UTWHUDImage* Hall = UTWHUDImage::Create(
		this, TEXT("area_Boxing_Night_background"), Assets.GetImageId(TEXT("IT_Boxing_Night_background")));
	Hall->SetSize(Size);
	Hall->SetPosition({});
	UTWHUDImage::Create(
		this, TEXT("area_boxing_night_unlock_fighters"), Assets.GetImageId(TEXT("IT_boxing_night_unlock_fighters")));
	UPG2ControlRectangle* Shade =
		UPG2ControlRectangle::Create(this, TEXT("area_boxing_night_unlock_gradient"), PaletteBlack);
	Shade->SetPositionX(0.0f);
	Shade->SetSize({Size.X, Size.Y - Shade->GetPosition().Y});
	Shade->SetVerticalGradient(PaletteBlack.CopyWithNewOpacity(0.0f), PaletteBlack);

	UTWHUDTextBox::Create(this, TEXT("area_text_new_prizes"), GetText(TEXT("CONGRATULATIONS_HEADER")),
		{.Font = Assets.FontHandle200, .Alignment = TBA_Centered, .Color = PaletteGold});
	UTWHUDTextBox::Create(this, TEXT("area_text_unlocked_boxing_night"), ChooseText(),
		{.Font = Assets.FontHandle72, .bWraps = true, .Alignment = TBA_Centered});
	UPG2ControlButtonRhomboid* Fight =
		UPG2ControlButtonRhomboid::Create(this, TEXT("area_btn_fight"), GetText(TEXT("MAIN_MENU"), TEXT("MM FIGHT")));
	Fight->Name = TEXT("BtnBoxingNights");
	Fight->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { Answer(true); });
	UTWHUDImage::Create(this, TEXT("icon_x"));
	UTWHUDButton* Exit = UTWHUDButton::Create(this, TEXT("area_touch_icon_x"));
	Exit->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { Answer(false); });
}

void UPG2PopupBoxingNightUnlocked::OnShow()
{
	CastChecked<APG2HUD>(Owner)->ChangeTopBarState(false);
}

void UPG2PopupBoxingNightUnlocked::OnHide()
{
	CastChecked<APG2HUD>(Owner)->ChangeTopBarState(true);
}

FString UPG2PopupBoxingNightUnlocked::ChooseText()
{
	const UPG2ControllerCareer& Career = *Owner->GetGameInstance<UPG2GameInstance>()->GetControllerCareer();
	const UPG2NewCareer& Table = *Career.GetNewCareerManager();
	const UPG2NewCareer::FStagePlace Place = Table.GetLastUnlockedStage();
	const bool bLast =
		Place.Chapter == Table.GetChapterCount() - 1 && Place.Stage == Table.GetStageCount(Place.Chapter, false) - 1;
	const bool bCareerDone = bLast && Career.GetStageStars(Place.Chapter, Place.Stage) > 0;
	TopNight = Place.Chapter + bCareerDone;
	return GetText(bCareerDone ? TEXT("BN_UNLOCKED_INTERCONTINENTAL") : TEXT("BN_UNLOCKED_CONTINENT"))
		.Replace(TEXT("<name>"), *Career.GetChapterInfo(Place.Chapter)->Name)
		.Replace(TEXT("\\n"), TEXT("\n"));
}

void UPG2PopupBoxingNightUnlocked::Answer(bool bFight)
{
	APG2HUD* HUD = CastChecked<APG2HUD>(Owner);
	FPG2EventParameters Parameters;
	Parameters.Integers.Add(TEXT("topUnlockBN"), TopNight + 1);
	Parameters.Texts.Add(TEXT("decision"), bFight ? TEXT("fight") : TEXT("exit"));
	HUD->GetGameInstance<UPG2GameInstance>()->GetControllerBoxingNight()->OnReport.Broadcast(
		TEXT("popup_careerBoxingNight"), Parameters);
	Dismiss();
	if (bFight)
		HUD->GetNavigation()->OpenPanel(TEXT("boxingNight"));
}
