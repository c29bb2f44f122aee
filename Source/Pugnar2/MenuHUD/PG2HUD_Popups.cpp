#include "MenuHUD/PG2HUD.h"

#include "Controllers/PG2ControllerWidgets.h"
#include "Core/Clock.h"
#include "Game/PG2ControllerGameLaunch.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "Game/PG2MenuManager.h"
#include "HUD/InterfaceSound.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDObject.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Menu/PG2TopBarWidget.h"
#include "Platform/PlatformProcess.h"
#include "Popups/PG2PopupController.h"
#include "Popups/PG2PopupNotEnoughCurrencyWidget.h"
#include "Profile/PG2EconomyEvent.h"
#include "Profile/PG2ProfilesManager.h"
#include "Server/PG2ControllerServer.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"
#include "Social/PG2ControllerFriends.h"
#include "Social/PG2ControllerFriendsWidgets.h"
#include "Social/PG2FriendsProfilePopups.h"

namespace
{
const TCHAR* const Errors = TEXT("ERRORMESSAGES");
const TCHAR* const Popups = TEXT("POPUPS");

/** Title, message and one button, as most messages are. */
TArray<FSimpleMessagePopupElement> MakeMessage(const TCHAR* Table, const TCHAR* TitleKey, const TCHAR* MessageKey,
	const TCHAR* ButtonKey = TEXT("EMSG OK"), const FSimpleDelegate& Action = {})
{
	return {{SMK_Title, GetText(Table, TitleKey)}, {SMK_Message, GetText(Table, MessageKey)},
		{SMK_CenterButton, GetText(Errors, ButtonKey), Action}};
}

/** Once the connection is back, nobody needs to know that it was lost. */
void CloseWhenConnected(UPG2SimpleMessagePopupWidget* Popup, const UPG2GameInstance& GameInstance)
{
	if (!Popup || !GameInstance.GetControllerServer())
		return;
	const auto OnChanged = [Popup](bool bConnected, bool)
	{
		if (bConnected && Popup->IsConstructed())
			Popup->Dismiss();
	};
	GameInstance.GetControllerServer()->OnConnectionChanged.AddWeakLambda(Popup, OnChanged);
}
}

UPG2PopupController* APG2HUD::GetPopupController()
{
	if (!PopupController)
	{
		PopupController = UPG2PopupController::Create(RootObject);
		PopupController->OnPopupClosed.AddWeakLambda(this,
			[this](bool)
			{
				if (HUDNavigation && HUDNavigation->TopBar)
					HUDNavigation->TopBar->RefreshAfterPopup();
				PopupController->ShowNextQueuedPopup();
			});
	}
	return PopupController;
}

bool APG2HUD::CheckPopupVisible()
{
	return GetPopupController()->IsAnyPopupShown();
}

UPG2SimpleMessagePopupWidget* APG2HUD::ShowMessagePopup(bool bModal, const TArray<FSimpleMessagePopupElement>& Elements)
{
	UPG2ControllerWidgets* Widgets = GetWidgets();
	UPG2SimpleMessagePopupWidget* Popup = Widgets
		? Widgets->CreateWidget<UPG2SimpleMessagePopupWidget>(
			Widgets->SimpleMessagePopupWidgetClass, bModal ? EWA_TopPriorityPopup : EWA_Popup)
		: nullptr;
	if (!Popup)
		return nullptr;

	Popup->Setup(Elements);
	Popup->bClosableByBack = !bModal || Popup->HasBackButton();
	Popup->bMustBeAnswered = bModal;
	if (GetPopupController()->IsPopupOfClassShown(Popup->GetClass()))
		Popup->PopupState = EPG2PopupState::Queued;
	Popup->Present();
	return Popup;
}

void APG2HUD::ShowPopupConnectionLost()
{
	if (!GetGameInstance<UPG2GameInstance>()->IsNetReachable())
		return ShowPopupNoInternet();
	const auto Reconnect = [this]
	{
		UPG2GameInstance* GameInstance = GetGameInstance<UPG2GameInstance>();
		if (GameInstance && GameInstance->GetControllerServer())
			GameInstance->GetControllerServer()->ManualReconnection();
	};
	UPG2SimpleMessagePopupWidget* Popup = ShowMessagePopup(false,
		MakeMessage(Errors, TEXT("CONN_LOST_RECONN"), TEXT("LOST_1"), TEXT("START_TRY_RECONNECT_BUTTON"),
			FSimpleDelegate::CreateWeakLambda(this, Reconnect)));
	CloseWhenConnected(Popup, *GetGameInstance<UPG2GameInstance>());
}

void APG2HUD::ShowPopupNoInternet()
{
	UPG2GameInstance* GameInstance = GetGameInstance<UPG2GameInstance>();
	UPG2SimpleMessagePopupWidget* Popup = ShowMessagePopup(false,
		{{SMK_Title, GetText(Errors, TEXT("EMSG CONNECTIONERROR_1"))},
			{SMK_Message, GetText(Errors, TEXT("START_NO_INTERNET_DESCRIPTION"))},
			{SMK_LeftButton, GetText(Errors, TEXT("START_OFFLINE_MODE_BUTTON")),
				FSimpleDelegate::CreateUObject(GameInstance, &UPG2GameInstance::StartOfflineMode), PaletteSlate},
			{SMK_RightButton, GetText(Errors, TEXT("EMSG OK"))}});
	CloseWhenConnected(Popup, *GameInstance);
}

void APG2HUD::OfferToGoOnline()
{
	UPG2GameInstance* GameInstance = GetGameInstance<UPG2GameInstance>();
	if (!IsMenuOpen() || !GameInstance || !GameInstance->IsOfflineMode())
		return;
	UPG2MenuManager& Menus = *GameInstance->GetMenuManager();
	if (!GameInstance->IsNetReachable())
		Menus.OnlineOfferTime = 0.0;
	if (!GameInstance->IsNetReachable() || FClock::GetSeconds() < Menus.OnlineOfferTime || CheckPopupVisible())
		return;
	Menus.PostponeOnlineOffer();
	ShowMessagePopup(false,
		{{SMK_Title, GetText(Errors, TEXT("CONNECTION_DETECTED_HEAD"))},
			{SMK_Message, GetText(Errors, TEXT("GO_BACK_TO_ONLINE"))},
			{SMK_LeftButton, GetText(Errors, TEXT("EMSG NO")), {}, PaletteSlate},
			{SMK_RightButton, GetText(Errors, TEXT("EMSG YES")),
				FSimpleDelegate::CreateUObject(GameInstance, &UPG2GameInstance::EndOfflineMode)}});
}

void APG2HUD::ShowPopupProfileSync()
{
	constexpr float LongestWait = 10.0f;
	UPG2ControllerServer* Server = GetGameInstance<UPG2GameInstance>()->GetControllerServer();
	UPG2SimpleMessagePopupWidget* Popup = ShowMessagePopup(true,
		{{SMK_Title, GetText(Errors, TEXT("SYNCHRO_PROFILE_HEADER"))},
			{SMK_Message, GetText(Errors, TEXT("SYNCHRO_PROFILE"))}});
	if (!Popup)
		return;
	const auto Dismiss = [Popup] { Popup->Dismiss(); };
	Server->OnBusyChanged.AddWeakLambda(Popup,
		[Dismiss](bool bBusy)
		{
			if (!bBusy)
				Dismiss();
		});
	// Which of two profiles it shall be, only the player can say.
	Server->OnSessionShared.AddWeakLambda(Popup, [Dismiss](const TSharedPtr<FPG2ServerAccount>&) { Dismiss(); });
	FTimerHandle Timer;
	GetWorldTimerManager().SetTimer(Timer, FTimerDelegate::CreateWeakLambda(Popup, Dismiss), LongestWait, false);
}

void APG2HUD::ShowPopupProfileDetected(const TSharedPtr<FPG2ServerAccount>& Other)
{
	const UPG2GameInstance& GameInstance = *GetGameInstance<UPG2GameInstance>();
	UPG2ControllerServer* Server = GameInstance.GetControllerServer();
	if (!Other)
		return;
	if (GameInstance.GetFriendsController()->IsNewFriendsFeatureEnabled())
		return GameInstance.GetControllerFriendsWidgets()->OpenProfileDetectedPopup();
	const auto GetNamed = [&](const TCHAR* Key) { return GetText(Errors, Key).Replace(TEXT("[NAME]"), *Other->Name); };
	if (UPG2ControllerAnalytics* Analytics = GameInstance.GetControllerAnalytics())
		Analytics->LogDesignEvent(TEXT("[Popup] Overwriting current Facebook Profile"));
	// The game can't go on with two profiles.
	UPG2SimpleMessagePopupWidget* Popup = ShowMessagePopup(true,
		{{SMK_Title, GetText(Errors, TEXT("EMSG PROFILE DETECTED"))}, {SMK_Message, GetNamed(TEXT("ACCOUNT_1"))},
			{SMK_LeftButton, GetText(Errors, TEXT("CURRENTERROR")),
				FSimpleDelegate::CreateUObject(Server, &UPG2ControllerServer::KeepCurrentProfile)},
			{SMK_CenterButton, GetNamed(TEXT("NAMEERROR")),
				FSimpleDelegate::CreateUObject(Server, &UPG2ControllerServer::UseDetectedProfile)},
			{SMK_RightButton, GetText(Errors, TEXT("CANCELERROR")),
				FSimpleDelegate::CreateUObject(Server, &UPG2ControllerServer::CancelProfileConflict)}});
	if (Popup)
		CloseWithProfileConflict(*Popup);
}

void APG2HUD::ShowPopupAccount()
{
	// The other device may have been used several times since.
	if (GetPopupController()->IsPopupKnown(AccountPopup))
		return;
	// When he is back here, he goes on from what he has done there.
	UPG2ProfilesManager* Profiles = GetGameInstance<UPG2GameInstance>()->GetProfilesManager();
	AccountPopup = ShowMessagePopup(false,
		MakeMessage(Errors, TEXT("ACCOUNT_HEADER"), TEXT("ACCOUNT_2"), TEXT("EMSG OK"),
			FSimpleDelegate::CreateUObject(Profiles, &UPG2ProfilesManager::CompareAgain)));
}

void APG2HUD::ShowPopupGameOutdated()
{
	if (GetPopupController()->IsPopupKnown(OutdatedPopup))
		return;
	// The message stays, because the game can't go on.
	const auto OpenStorePage =
		FSimpleDelegate::CreateLambda([] { FPlatformProcess::LaunchURL(*UPG2ControllerGameLaunch::GetStorePage()); });
	OutdatedPopup = ShowMessagePopup(true,
		MakeMessage(Errors, TEXT("GAME_OUTDATED_HEADER"), TEXT("GAME_OUTDATED"), TEXT("GAME_OUTDATED_UPDATE_BUTTON"),
			OpenStorePage));
	if (!OutdatedPopup)
		return;
	OutdatedPopup->bCloseEnabled = false;
	if (UPG2ControllerAnalytics* Analytics = GetGameInstance<UPG2GameInstance>()->GetControllerAnalytics())
		Analytics->LogDesignEvent(TEXT("[Popup] Info about available new version of the game"));
}

void APG2HUD::ShowPopupNoVideo()
{
	ShowMessagePopup(false, MakeMessage(Popups, TEXT("NO_VIDEO_HEADER"), TEXT("NO_VIDEO_MESSAGE")));
}

void APG2HUD::ShowPopupLackOfSpace()
{
	ShowMessagePopup(false, MakeMessage(Popups, TEXT("LACK_OF_SPACE_HEADER"), TEXT("LACK_OF_SPACE_MESSAGE")));
}

void APG2HUD::ShowPopupNotEnough(ENotEnoughPopups Kind)
{
	UPG2ControllerWidgets* Widgets = GetWidgets();
	if (!Widgets || GetPopupController()->IsPopupOfClassShown(Widgets->PopupNotEnoughCurrencyWidgetClass))
		return;
	auto* Popup =
		UPG2PopupWidget::Make<UPG2PopupNotEnoughCurrencyWidget>(this, Widgets->PopupNotEnoughCurrencyWidgetClass);
	if (!Popup)
		return;
	Popup->SetPopupType(Kind);
	Popup->Present();
}

void APG2HUD::OnEconomyEvent(const FPG2EconomyEvent& Event)
{
	const bool bCoins = Event.Currency == ECurrencyType::ECT_Coins;
	const bool bMoney = bCoins || Event.Currency == ECurrencyType::ECT_Gems;
	const bool bMissing = Event.Kind == EPG2EconomyEvent::Missing;
	// What a fight brings is heard where it is shown.
	const bool bInRing = MenuInitializeFlag != EInitializeHUD::LoadingMainMenu;
	if ((!bMoney && !bMissing) || (bInRing && Event.Kind == EPG2EconomyEvent::Given))
		return;

	const TCHAR* Sound = bMissing ? TEXT("CUE_GUI_DISABLED")
		: bCoins				  ? TEXT("CUE_GUI_moneyDepleting")
								  : TEXT("CUE_GUI_diamondsDepleting");
	InterfaceSound::Play(Sound);
	if (!bMissing || MenuInitializeFlag != EInitializeHUD::LoadingMainMenu || !IsMenuShown())
		return;
	if (bMoney)
		ShowPopupNotEnough(bCoins ? ENotEnoughPopups::PopType_Coins : ENotEnoughPopups::PopType_Diamonds);
	else if (Event.Currency == ECurrencyType::ECT_BoxerContract)
		ShowMessagePopup(false, MakeMessage(TEXT("STORE"), TEXT("BOXER_CONTRACT"), TEXT("NOT_ENOUGH_CONTRACTS")));
}

void APG2HUD::ShowPopupNotOpenYet()
{
	ShowMessagePopup(false, MakeMessage(Popups, TEXT("NOT_OPEN_YET_HEADER"), TEXT("NOT_OPEN_YET_MESSAGE")));
}
