#include "Popups/PG2PopupResetProfileWidget.h"

#include "Controllers/PG2ControllerWidgets.h"
#include "Events/PG2ControllerTimedEvents.h"
#include "Fighter/PG2FighterProfile.h"
#include "Fighter/ShownName.h"
#include "Game/PG2GameInstance.h"
#include "MenuHUD/PG2HUD.h"
#include "Popups/PopupReport.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2ProfilesManager.h"
#include "Shared/PayingTap.h"
#include "UI/Widgets/WidgetSwitcher.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2ControlPlayerAvatarWidget.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/PG2RhomboidButtonWidget.h"
#include "UMG/Common/PG2RhomboidYesNoButtonsWidget.h"
#include "UMG/Common/WidgetHelpers.h"
#include "World/Engine.h"

using WidgetHelpers::SetText;

void UPG2PopupResetProfileWidget::Open(APG2HUD& HUD)
{
	OpenPopup(HUD, HUD.GetGameInstance<UPG2GameInstance>()->GetControllerWidgets()->PopupResetProfileWidgetClass);
}

void UPG2PopupResetProfileWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	BindButtons();
	SetText(TitleTextRef, GetText(TEXT("POPUPS"), TEXT("ACCOUNT_REMOVAL")));
	SetText(InfoTopTextRef, GetText(TEXT("POPUPS"), TEXT("REMOVAL_INFO")));
	SetText(InfoBottomTextRef, GetText(TEXT("POPUPS"), TEXT("REMOVAL_CONFIRMATION")));
	ShowProfile();
	ShowQuestion(false);
	PopupReport::Send(
		*GetPG2GameInstance(), TEXT("popup.ResetProfile"), {.Texts = {{TEXT("where"), TEXT("OptionsPanel")}}});
}

void UPG2PopupResetProfileWidget::BindButtons()
{
	using F = UPG2PopupResetProfileWidget;
	OnRelease(FirstConfirmationButtonSetRef->LeftButtonRef, &F::FirstConfirmationButtonReleased);
	OnRelease(FirstConfirmationButtonSetRef->RightButtonRef, &F::FirstCancelButtonReleased);
	OnRelease(FinalConfirmationButtonSetRef->LeftButtonRef, &F::SecondConfirmationButtonReleased);
	OnRelease(FinalConfirmationButtonSetRef->RightButtonRef, &F::SecondCancelButtonReleased);
	FirstConfirmationButtonSetRef->WarnOfYes();
	FinalConfirmationButtonSetRef->WarnOfYes();
	OnRelease(CloseGameButtonRef, &F::CloseGameButtonReleased);
	CloseGameButtonRef->SetButtonText(GetText(TEXT("ERRORMESSAGES"), TEXT("EMSG OK")));
}

void UPG2PopupResetProfileWidget::ShowProfile()
{
	const auto GetLine = [](const TCHAR* Key, int32 Value)
	{ return FString::Printf(TEXT("%s: %d"), *GetText(TEXT("ACHIEVEMENTS"), Key), Value); };
	const UPG2PlayerProfile& Profile = *GetPG2GameInstance()->GetPlayerProfile();
	ProfileAvatar->SetupFromProfile(&Profile);
	SetText(ProfileNameTextRef, GetShownName(*Profile.GetCurrentFighter()));
	SetText(ProfileLevelTextRef, GetLine(TEXT("ACVLEVEL"), Profile.GetPlayerLevel()));
	SetText(ProfileFightsTextRef, GetLine(TEXT("FIGHTS"), Profile.GetTotalFightsCount()));
	ProfileSCTextRef->SetNumericIntegerString(Profile.GetCoins());
	ProfileHCTextRef->SetNumericIntegerString(Profile.GetGems());
}

void UPG2PopupResetProfileWidget::ShowQuestion(bool bFinal)
{
	// A double click answers only one of them.
	FPayingTap::Note();
	ChangeTypeSwitcher->SetActiveWidgetIndex(bFinal ? 1 : 0);
	ProfileFrameImageRef->SetColorAndOpacity(bFinal ? FrameColorAlert : FrameColorBase);
	ProfileFrameInsideImageRef->SetColorAndOpacity(bFinal ? FrameInsideColorAlert : FrameInsideColorBase);
}

void UPG2PopupResetProfileWidget::SecondConfirmationButtonReleased()
{
	constexpr int32 AfterwardsPage = 2;
	if (std::exchange(bReset, true))
		return;
	UPG2GameInstance& Game = *GetPG2GameInstance();
	Game.ResetPlayerProfile();
	if (UPG2ControllerTimedEvents* Events = Game.GetControllerTimedEvents())
		Events->ClearTimedEvents();
	// Nothing of the old player may come back, however the game ends.
	Game.GetProfilesManager()->Flush();
	bMustBeAnswered = true;
	ChangeTypeSwitcher->SetActiveWidgetIndex(AfterwardsPage);
	SetText(InfoTopTextRef, GetText(TEXT("POPUPS"), TEXT("CLOSE_GAME")));
	SetText(InfoBottomTextRef, FString());
	WidgetHelpers::Show(CloseButtonRef, false);
}

void UPG2PopupResetProfileWidget::OnCloseRequested()
{
	if (!bReset)
		Dismiss();
}

void UPG2PopupResetProfileWidget::CloseGameButtonReleased()
{
	GEngine->RequestExit();
}
