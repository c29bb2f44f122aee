#include "Popups/PG2OfferItemOfTheDayWidget.h"

#include "Game/PG2GameInstance.h"
#include "Menu/PG2ControllerNewsBar.h"
#include "Menu/PG2NewsBarContentItemOfTheDay.h"
#include "MenuHUD/PG2HUD.h"
#include "Popups/PopupReport.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/PG2Utils.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"

void UPG2OfferItemOfTheDayWidget::Open(APG2HUD& HUD, const FString& Place)
{
	const UPG2GameInstance& Game = *HUD.GetGameInstance<UPG2GameInstance>();
	if (!Game.GetControllerNewsBar()->IsItemOfTheDayPopupAvailable())
		return;
	auto* Popup = Make<UPG2OfferItemOfTheDayWidget>(&HUD);
	if (!Popup)
		return;
	Popup->Place = Place;
	Popup->SetUp();
	Popup->Present();
}

void UPG2OfferItemOfTheDayWidget::SetUp()
{
	Initialize();
	const UPG2ControllerOnlineSettings& Settings = *GetPG2GameInstance()->GetControllerOnlineSettings();
	const TArray<FString> Content =
		PG2Utils::SplitString(FItemOfTheDay::FindPopupContent(*GetPG2GameInstance()), TEXT(";"), false, true);
	FNewsBarConfiguration Configuration;
	Configuration.WindowTitleText = Settings.GetGlossetText(TEXT("ItemPopup"), Content[0]);
	Configuration.WindowMainText = Settings.GetGlossetText(TEXT("ItemPopup"), Content[1]);
	Configuration.WindowBgImage = TEXT("IT_light_round");
	Configuration.Item = Content[2];
	ItemOfTheDayWidget->Initialize();
	ItemOfTheDayWidget->SetUp(Configuration);
	ItemOfTheDayWidget->OnBought.BindWeakLambda(this, [this] { Close(TEXT("Buy")); });
	OnRelease(CloseButtonRef, &UPG2OfferItemOfTheDayWidget::CloseButtonReleased);
}

void UPG2OfferItemOfTheDayWidget::OnProfileReplaced()
{
	if (!GetPG2GameInstance()->GetControllerNewsBar()->IsItemOfTheDayPopupAvailable())
		Dismiss();
}

void UPG2OfferItemOfTheDayWidget::Close(const TCHAR* Decision)
{
	PopupReport::SendDecision(*GetPG2GameInstance(), TEXT("popup_ItemOfTheDay"), Decision, Place);
	Dismiss();
}
