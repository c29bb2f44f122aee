#include "Core/Clock.h"
#include "Core/Console.h"
#include "Marketing/MarketingFixture.h"
#include "Marketing/PG2ControllerAds.h"
#include "MenuHUD/MenuFixture.h"
#include "MultiMobileAds.h"
#include "Segmentation/PG2ControllerSegmentation.h"
#include "Store/DueGifts.h"
#include "SystemSpinnerStatics.h"

namespace
{
class Ads : public FMarketingFixture
{
protected:
	void SetUp() override
	{
		FMarketingFixture::SetUp();
		SetAvailable(1);
		SetSection(TEXT("SegmentationFeatures"),
			TEXT(R"({"ConditionRefill": "HC, RV, 600, 2", "InterstitialsConfig": "0, 0, 2, 1, 0, 0"})"));
	}
	void TearDown() override
	{
		SetAvailable(0);
		FMarketingFixture::TearDown();
	}
	void SetAvailable(int32 Value) const
	{
		IConsoleManager::Get().FindConsoleVariable(TEXT("ads.Available"))->Set(Value);
	}
	UPG2ControllerAds& Controller() const { return *GameInstance->GetControllerAds(); }
	/** What became of a video, or "nothing". */
	FString Watch(ERVPlacement Placement)
	{
		FString Answer = TEXT("nothing");
		Controller().ShowRewardedVideo(Placement,
			FOnRewardedVideoFinished::CreateLambda(
				[&Answer](ERVPlacement, bool bSuccess) { Answer = bSuccess ? TEXT("reward") : TEXT("failure"); }));
		EXPECT_TEXT(Answer, "nothing") << "An answer never comes at once.";
		Game.Tick(0.5f, 0.1f);
		Controller().OnRewardedVideoWatched.Clear();
		return Answer;
	}
};
}

TEST_F(Ads, AVideoBringsItsRewardSoOftenADay)
{
	Open();
	Game.Tick(0.2f, 0.1f);
	EXPECT_FALSE(Controller().CanShowAd(ERVPlacement::ERV_Recovery)) << "The fighter is rested.";
	GetProfile().SetCurrentCondition(0);
	for (int32 Video = 0; Video < 2; ++Video)
	{
		ASSERT_TRUE(Controller().CanShowAd(ERVPlacement::ERV_Recovery)) << Video;
		EXPECT_TEXT(Watch(ERVPlacement::ERV_Recovery), "reward");
		EXPECT_FALSE(Controller().CanShowAd(ERVPlacement::ERV_Recovery)) << "It is too early.";
		FClock::Advance(FTimespan::FromMinutes(11));
	}
	EXPECT_FALSE(Controller().CanShowAd(ERVPlacement::ERV_Recovery)) << "That was enough for today.";
	EXPECT_TRUE(Controller().CanShowAd(ERVPlacement::ERV_Recovery, false, true));
	FClock::Advance(FTimespan::FromHours(24));
	EXPECT_TRUE(Controller().CanShowAd(ERVPlacement::ERV_Recovery));
	EXPECT_EQ(CountSent(TEXT("ads_watch")), 2);
}

TEST_F(Ads, EveryKindOfRefillStartsAnewEachDay)
{
	SetSection(
		TEXT("SegmentationFeatures"), TEXT(R"({"ConditionRefill": "HC, RV, 0, 1", "EnergyCostBase": "HC, RV, 0, 1"})"));
	Open();
	Game.Tick(0.2f, 0.1f);
	GetProfile().SetCurrentCondition(0);
	EXPECT_TRUE(Controller().CanShowAd(ERVPlacement::ERV_RecoverySingle));
	EXPECT_TEXT(Watch(ERVPlacement::ERV_RecoverySingle), "reward");
	EXPECT_FALSE(Controller().CanShowAd(ERVPlacement::ERV_RecoverySingle));
	FClock::Advance(FTimespan::FromHours(25));
	EXPECT_TRUE(Controller().CanShowAd(ERVPlacement::ERV_Recovery)) << "They share a day, and each has its count.";
	EXPECT_TRUE(Controller().CanShowAd(ERVPlacement::ERV_RecoverySingle));
}

TEST_F(Ads, AFailureIsToldOnceAndGivesTheNetworkTime)
{
	Open();
	Game.Tick(0.2f, 0.1f);
	GetProfile().SetCurrentCondition(0);
	SetAvailable(0);
	EXPECT_TEXT(Watch(ERVPlacement::ERV_Recovery), "failure");
	SetAvailable(1);
	EXPECT_FALSE(Controller().CanShowAd(ERVPlacement::ERV_NewsBar));
	FClock::Advance(FTimespan::FromMinutes(11));
	EXPECT_TRUE(Controller().CanShowAd(ERVPlacement::ERV_NewsBar));
}

TEST_F(Ads, WhatFailsWhenItIsShownHoldsNothingUp)
{
	Open();
	Game.Tick(0.2f, 0.1f);
	constexpr int32 FailsWhenShown = 2;
	SetAvailable(FailsWhenShown);
	ASSERT_TRUE(Controller().CanShowAd(ERVPlacement::ERV_NewsBar));
	EXPECT_TEXT(Watch(ERVPlacement::ERV_NewsBar), "failure");
	const int32 Told = CountSent(TEXT("ads_watch"));
	int32 Seen = 0;
	Controller().OnInterstitialFinished.AddLambda([&Seen] { ++Seen; });
	Controller().TryShowInterstitial(EInterstisialPlacement::EI_AfterFight);
	Game.Tick(0.5f, 0.1f);
	EXPECT_GT(CountSent(TEXT("ads_watch")), Told);
	EXPECT_EQ(Seen, 0);
	SetAvailable(1);
	Controller().TryShowInterstitial(EInterstisialPlacement::EI_AfterFight);
	Game.Tick(0.5f, 0.1f);
	EXPECT_EQ(Seen, 1);
}

TEST_F(Ads, NobodyWaitsForAVideoThatAnotherOneHasReplaced)
{
	Open();
	Game.Tick(0.2f, 0.1f);
	TArray<bool> Answers;
	Controller().ShowRewardedVideo(ERVPlacement::ERV_OfferAd,
		FOnRewardedVideoFinished::CreateLambda([&Answers](ERVPlacement, bool bSuccess) { Answers.Add(bSuccess); }));
	EXPECT_TEXT(Watch(ERVPlacement::ERV_NewsBar), "reward");
	EXPECT_TRUE(Answers == TArray<bool>{false});
}

TEST_F(Ads, NobodyWaitsForEverForAVideoThatNeverEnds)
{
	Open();
	Game.Tick(0.2f, 0.1f);
	IConsoleVariable* Length = IConsoleManager::Get().FindConsoleVariable(TEXT("ads.Seconds"));
	Length->Set(3600.0f);
	FString Answers;
	Controller().ShowRewardedVideo(ERVPlacement::ERV_NewsBar,
		FOnRewardedVideoFinished::CreateLambda(
			[&Answers](ERVPlacement, bool bSuccess) { Answers += bSuccess ? TEXT("reward ") : TEXT("failure "); }));
	Game.Tick(120.0f, 1.0f);
	EXPECT_TRUE(Controller().IsVideoRunning());
	EXPECT_TEXT(Answers, "") << "Some are long.";
	Game.Tick(120.0f, 1.0f);
	EXPECT_FALSE(Controller().IsVideoRunning());
	EXPECT_TEXT(Answers, "failure ");
	Length->Set(0.0f);
}

TEST_F(Ads, WhoClosesAVideoTooEarlySeesAnotherOneAtOnce)
{
	Open();
	Game.Tick(0.2f, 0.1f);
	IConsoleVariable* Length = IConsoleManager::Get().FindConsoleVariable(TEXT("ads.Seconds"));
	Length->Set(3600.0f);
	Controller().ShowRewardedVideo(ERVPlacement::ERV_NewsBar, {});
	Game.Tick(0.2f, 0.1f);
	UMultiMobileAds::Get()->RewardedVideoAdClosedDelegate.Broadcast();
	Length->Set(0.0f);
	EXPECT_TEXT(Watch(ERVPlacement::ERV_NewsBar), "reward");
}

TEST_F(Ads, WhoEndsTheGameAtTheLastPictureHasHisReward)
{
	Open();
	Game.Tick(0.2f, 0.1f);
	int32 Rewards = 0;
	Controller().ShowRewardedVideo(ERVPlacement::ERV_NewsBar,
		FOnRewardedVideoFinished::CreateLambda([&Rewards](ERVPlacement, bool bSuccess) { Rewards += bSuccess; }));
	GameInstance->OnApplicationWillDeactivate.Broadcast();
	EXPECT_EQ(Rewards, 0) << "The video itself has covered the game.";
	UMultiMobileAds::Get()->RewardedVideoAdRewardedDelegate.Broadcast(TEXT("ERV_NewsBar"), 1);
	GameInstance->OnApplicationWillDeactivate.Broadcast();
	EXPECT_EQ(Rewards, 1);
	// He comes back and closes it after all.
	Game.Tick(5.0f, 0.1f);
	EXPECT_EQ(Rewards, 1);
}

TEST_F(Ads, ComeAfterEverySecondFight)
{
	Open();
	Game.Tick(0.2f, 0.1f);
	FString Order;
	for (int32 Fight = 0; Fight < 4; ++Fight)
	{
		Order += Controller().IsInterstitialAllowed(EInterstisialPlacement::EI_AfterFight) ? TEXT("x") : TEXT("-");
		GetEvents().SendEvent(EGameEvent::FightOfThisRun);
	}
	EXPECT_TEXT(Order, "x-x-");
	GetEvents().SendEvent(EGameEvent::FightOfThisRun);
	GetEvents().SendEvent(EGameEvent::FightOfThisRun);
	GetProfile().SetAdsRemoved(true);
	EXPECT_FALSE(Controller().IsInterstitialAllowed(EInterstisialPlacement::EI_AfterFight));
}

TEST_F(Ads, StayAwayAsLongAsPromisedEastOfGreenwich)
{
	FClock::SetUtcOffset(FTimespan::FromHours(5));
	Open();
	Game.Tick(0.2f, 0.1f);
	GetProfile().AddBlockISHours(2, false, true);
	FClock::Advance(FTimespan::FromMinutes(119));
	EXPECT_FALSE(Controller().IsInterstitialAllowed(EInterstisialPlacement::EI_AfterFight));
	FClock::Advance(FTimespan::FromMinutes(2));
	EXPECT_TRUE(Controller().IsInterstitialAllowed(EInterstisialPlacement::EI_AfterFight));
}

TEST_F(Ads, FollowThePlayersGroupAndNewSettingsAtOnce)
{
	SetSection(TEXT("SegmentationFeatures"), TEXT(R"({"MainMapConfigRV_EV": "7, 60, 4", "DoubleCoins": 2})"));
	Open();
	Game.Tick(0.2f, 0.1f);
	EXPECT_EQ(Controller().GetVideoConfig().MainMapCurrencyValue, 7);
	GameInstance->GetControllerSegmentation()->RegisterPurchase(5.0f);
	EXPECT_EQ(Controller().GetVideoConfig().MainMapCurrencyValue, 1) << "That was for those whom nobody knows yet.";

	SetSection(TEXT("SegmentationFeatures"), TEXT(R"({"DoubleCoins": 3})"));
	GameInstance->GetControllerOnlineSettings()->OnInitializedNative.Broadcast(true, true);
	EXPECT_EQ(Controller().GetPostFightConfig().AdditionalRewardMultiplyer, 3);
}

TEST_F(Ads, LeaveMembersAloneAndPayForOffers)
{
	Open();
	Game.Tick(0.2f, 0.1f);
	EXPECT_TRUE(Controller().IsInterstitialAllowed(EInterstisialPlacement::EI_AfterFight));
	GetProfile().SetVipLevel(0);
	EXPECT_FALSE(Controller().IsInterstitialAllowed(EInterstisialPlacement::EI_AfterFight));

	Controller().ShowOfferwall(true);
	Controller().ShowOfferwall(true);
	Game.Tick(0.2f, 0.1f);
	EXPECT_EQ(DueGifts::Find(GetProfile(), TEXT("Offerwall")).Num(), 2);
	EXPECT_TEXT(DueGifts::Find(GetProfile(), TEXT("Offerwall"))[0], "Diamonds 5");
}

TEST(AdsInMenu, AWheelTurnsUntilTheRewardIsThere)
{
	const FMenuFixture Menu{TEXT("Start")};
	Menu.GameInstance->InitControllers();
	FString Answer;
	Menu.GameInstance->GetControllerAds()->ShowRewardedVideo(ERVPlacement::ERV_NewsBar,
		FOnRewardedVideoFinished::CreateLambda(
			[&Answer](ERVPlacement, bool bSuccess) { Answer = bSuccess ? TEXT("reward") : TEXT("failure"); }));
	const UMultiMobileAds& Network = *UMultiMobileAds::Get();
	Network.RewardedVideoAdClosedDelegate.Broadcast();
	EXPECT_TRUE(USystemSpinnerStatics::IsSystemSpinnerVisible());
	Network.RewardedVideoAdRewardedDelegate.Broadcast(TEXT("ERV_NewsBar"), 1);
	Menu.Frame();
	EXPECT_TEXT(Answer, "reward");
	EXPECT_FALSE(USystemSpinnerStatics::IsSystemSpinnerVisible());
}

TEST(AdsInMenu, NoWheelTurnsForEverWithoutAServer)
{
	const FMenuFixture Menu{TEXT("Start")};
	Menu.GameInstance->GetControllerOnlineSettings()->GetStore().SetSectionFromText(
		TEXT("KELP_Configurations"), TEXT(R"({"Address_PROD": "localhost"})"));
	Menu.GameInstance->InitControllers();
	Menu.GameInstance->GetControllerAds()->RequestRewardedVideo(ERVPlacement::ERV_PostFight);
	for (int32 Frame = 0; Frame < 20; ++Frame)
		Menu.Frame();
	EXPECT_FALSE(USystemSpinnerStatics::IsSystemSpinnerVisible());
}
