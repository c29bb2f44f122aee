#include "Debug/PG2CheatManager.h"

#include "Core/Console.h"
#include "Economy/PG2ControllerPushNotifications.h"
#include "Game/PG2Consent.h"
#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerANZU.h"
#include "Marketing/PG2ControllerAds.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "MultiMobileAds.h"
#include "Store/PG2ControllerStore.h"

namespace
{
/** Where adverts are shown that nobody asked for but a developer. */
const FString DebugPlacement = TEXT("Debug");
}

void UPG2CheatManager::ExecuteDeepLink(const FString& Deeplink)
{
	GetGame().PrintMessage(GetGame().GetControllerAnalytics() ? TEXT("Executing deeplink...")
															  : TEXT("Controller analytics does not exist!"),
		5.0f, FLinearColor::Red);
	if (UPG2ControllerAnalytics* Analytics = GetGame().GetControllerAnalytics())
		Analytics->HandleRateUsAction(1, Deeplink);
}

void UPG2CheatManager::BuySubscription(int32 Type)
{
	if (UPG2ControllerStore* Store = GetGame().GetControllerStore())
		Store->BuySubscriptionByType(Type);
}

void UPG2CheatManager::BuySubscriptionAW()
{
	BuySubscription(StoreSubscription_A_Weekly);
}

void UPG2CheatManager::BuySubscriptionAM()
{
	BuySubscription(StoreSubscription_A_Monthly);
}

void UPG2CheatManager::BuySubscriptionAY()
{
	BuySubscription(StoreSubscription_A_Yearly);
}

void UPG2CheatManager::BuySubscriptionDW()
{
	BuySubscription(StoreSubscription_D_Weekly);
}

void UPG2CheatManager::BuySubscriptionDM()
{
	BuySubscription(StoreSubscription_D_Monthly);
}

void UPG2CheatManager::BuySubscriptionDY()
{
	BuySubscription(StoreSubscription_D_Yearly);
}

void UPG2CheatManager::BuyMicroSubscription()
{
	BuySubscription(StoreSubscription_Micro);
}

void UPG2CheatManager::BuyIAP(const FString& ItemId)
{
	if (UPG2ControllerStore* Store = GetGame().GetControllerStore())
		Store->Trigger(ItemId);
}

void UPG2CheatManager::RestorePayments()
{
	if (UPG2ControllerStore* Store = GetGame().GetControllerStore())
		Store->RestorePurchases();
}

void UPG2CheatManager::ShowSubscription()
{
	if (UPG2ControllerStore* Store = GetGame().GetControllerStore())
		Store->ShowSubscriptionPopup(TEXT("Debug"));
}

void UPG2CheatManager::DebugFinishTransactions()
{
	if (UPG2ControllerStore* Store = GetGame().GetControllerStore())
		Store->FinishTransactions();
}

void UPG2CheatManager::DumpStoreDebugInfo()
{
	if (UPG2ControllerStore* Store = GetGame().GetControllerStore())
		Store->LogState();
}

void UPG2CheatManager::AutoTestTriggerInterstitial()
{
	if (UPG2ControllerAds* Ads = GetGame().GetControllerAds())
		Ads->TryShowInterstitial(EInterstisialPlacement::EI_AQATest);
}

void UPG2CheatManager::AutoTestTriggerRewardVideo()
{
	if (UPG2ControllerAds* Ads = GetGame().GetControllerAds())
		Ads->RequestRewardedVideo(ERVPlacement::ERV_AQATest);
}

void UPG2CheatManager::DebugShowIS()
{
	if (UMultiMobileAds* Ads = UMultiMobileAds::Get())
		Ads->ShowInterstitial(DebugPlacement);
}

void UPG2CheatManager::DebugShowRV()
{
	if (UMultiMobileAds* Ads = UMultiMobileAds::Get())
		Ads->ShowRewardedVideo(DebugPlacement);
}

void UPG2CheatManager::DebugShowOW()
{
	if (UMultiMobileAds* Ads = UMultiMobileAds::Get())
		Ads->ShowOfferwall(DebugPlacement);
}

void UPG2CheatManager::DebugOnISReady()
{
	if (const UMultiMobileAds* Ads = UMultiMobileAds::Get())
		Ads->InterstitialAdReadyDelegate.Broadcast();
}

void UPG2CheatManager::SetSwrveUserProperty(const FString& PropertyName, const FString& PropertyValue)
{
	if (UPG2ControllerAnalytics* Analytics = GetGame().GetControllerAnalytics())
		Analytics->SetUserProperty(PropertyName, PropertyValue);
}

void UPG2CheatManager::TestSendUserIds()
{
	GetGame().ApplyAdConsent(PG2Consent::IsDataUseAllowed(GetGame()));
}

void UPG2CheatManager::TellANZU(const FString& Event, const FString& ChannelName, int32 Count)
{
	UPG2ControllerANZU* Adverts = GetGame().GetControllerANZU();
	if (!Adverts)
		return;
	if (Event == TEXT("Impression"))
		Adverts->OnChannelImpression(ChannelName, Count);
	else if (Event == TEXT("Empty"))
		Adverts->OnChannelEmpty(ChannelName, Count);
	else if (Event == TEXT("ProgressComplete"))
		Adverts->OnChannelProgressComplete(ChannelName);
	else if (Event == TEXT("Complete"))
		Adverts->OnChannelComplete(ChannelName);
}

void UPG2CheatManager::PG2TestPushMessage()
{
	IConsoleManager::Get().ProcessUserConsoleInput(TEXT("push.Receive text=Test"));
}

void UPG2CheatManager::DebugPush(
	const FString& Title, const FString& Desc, const FString& Action, const FString& Deeplink)
{
	constexpr int32 Delay = 60;
	if (UPG2ControllerPushNotifications* Notifications = GetGame().GetControllerPushNotifications())
		Notifications->ScheduleWithPayload(
			TEXT("Debug"), Title + TEXT("\n") + Desc, {{TEXT("action"), Action}, {TEXT("deeplink"), Deeplink}}, Delay);
}
