#include "Marketing/PG2ControllerAnalytics.h"

#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2MenuManager.h"
#include "Items/PG2ControllerItems.h"
#include "Lottery/PG2DailyLotteryManager.h"
#include "Marketing/PG2ControllerAds.h"
#include "MenuHUD/PG2HUD.h"
#include "Platform/PlatformProcess.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "Profile/PlayerPurse.h"
#include "Store/PG2ControllerStore.h"
#include "Store/PG2StoreUtils.h"

/** Blanks don't count, except in a reward: "Coins 50". */
static TArray<FString> SplitAction(const FString& Action)
{
	TArray<FString> Parts;
	Action.ParseIntoArray(Parts, TEXT(":"), false);
	for (FString& Part : Parts)
	{
		Part.TrimStartAndEndInline();
		if (!PG2StoreUtils::IsKnown(Part))
			Part.ReplaceInline(TEXT(" "), TEXT(""));
	}
	return Parts;
}

void UPG2ControllerAnalytics::HandleRateUsAction(int32 Kind, const FString& Action)
{
	if (Kind != 1)
		return;
	const TArray<FString> Parts = SplitAction(Action);
	if (Parts.IsEmpty())
		return;

	UPG2MenuManager* Menu = GameInstance->GetMenuManager();
	const FString Verb = Parts[0];
	const bool bHasObject = Parts.Num() >= 2;
	TArray<FString> Rest = Parts;
	Rest.RemoveAt(0);
	// The first word found decides.
	const auto Is = [&Verb](const TCHAR* Word) { return Verb.Contains(Word); };
	const auto TellRated = [this] { LogDesignEvent(TEXT("dontshowrate"), {{TEXT("Value"), TEXT("true")}}); };
	if (Is(TEXT("menu")))
	{
		if (!bHasObject)
			return;
		Rest.RemoveAt(0);
		if (Parts[1].Contains(TEXT("goto")))
			Menu->HandleScreenDeepLink(Rest);
		else if (Parts[1].Contains(TEXT("play")))
			Menu->HandleMinigameDeepLink(Rest);
	}
	else if (Is(TEXT("ad")))
		HandleAdAction(Rest);
	else if (Is(TEXT("get")))
		Menu->HandleGetDeepLink(Rest);
	else if (Is(TEXT("buyiap")))
	{
		if (bHasObject)
			GameInstance->GetControllerStore()->Trigger(Parts[1]);
	}
	else if (Is(TEXT("buy")))
		Menu->HandleBuyDeepLink(Rest);
	else if (Is(TEXT("vipclub")))
		GiveVipClubGift();
	else if (Is(TEXT("ratedontshow")))
	{
		TellRated();
		LogDesignEvent(TEXT("[RateUs] User disabled popup"));
	}
	else if (Is(TEXT("rateshowlink")))
	{
		if (!bHasObject)
			return;
		OpenWebAddress(Rest);
		LogDesignEvent(TEXT("[RateUs] Redirected to AppStore"));
		TellRated();
	}
	else if (Is(TEXT("link")))
		OpenWebAddress(Rest);
	else if (Is(TEXT("friends")))
		Menu->HandleFriendsDeepLink(Rest);
}

void UPG2ControllerAnalytics::OpenWebAddress(const TArray<FString>& Parts) const
{
	if (Parts.Num() < 2 || !Parts[0].Contains(TEXT("web")))
		return;
	// The address has colons of its own.
	TArray<FString> Address = Parts;
	Address.RemoveAt(0);
	FPlatformProcess::LaunchURL(*FString::Join(Address, TEXT(":")));
}

void UPG2ControllerAnalytics::HandleAdAction(const TArray<FString>& Parts) const
{
	UPG2ControllerAds* Ads = GameInstance->GetControllerAds();
	if (Parts.IsEmpty())
		return;
	if (Parts[0].Contains(TEXT("rewardedvideo")))
	{
		if (Parts.Num() < 2)
			return;
		Ads->SetPostFightReward(Parts[1]);
		Ads->RequestRewardedVideo(ERVPlacement::ERV_PostFight);
	}
	else if (Parts[0].Contains(TEXT("showofferwall")))
		Ads->ShowOfferwall(false);
}

void UPG2ControllerAnalytics::GiveVipClubGift()
{
	UPG2PlayerProfileManager& Purse = GetPlayerPurse(*GameInstance);
	for (const TCHAR* Reward :
		{TEXT("Coins 1000"), TEXT("Diamonds 15"), TEXT("SilverTicket 3"), TEXT("Set item_vipclub_set")})
		PG2StoreUtils::GrantReward(Purse, Reward, TEXT("VIPClub"), {.bWear = true});
}
