#include "Career/PG2ControllerCareer.h"
#include "Career/PG2NewCareer.h"
#include "Core/Clock.h"
#include "Events/EventRewards.h"
#include "Events/PG2ControllerBoxingNight.h"
#include "Events/PG2ControllerBoxingPass.h"
#include "Events/PG2ControllerLiveOps.h"
#include "Events/PG2ControllerRoadToGlory.h"
#include "Events/PG2ControllerWinStreak.h"
#include "Events/PG2TournamentTypes.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2ControllerItems.h"
#include "Offers/PG2ControllerOffers.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/GameText.h"
#include "Store/PG2StoreUtils.h"
#include "Support/GameFixture.h"

static void ExpectReward(const FString& Reward)
{
	EXPECT_NE(PG2StoreUtils::ParseRewardType(Reward), EPG2RewardType::Unknown) << Reward.ToUtf8();
	EXPECT_GT(PG2StoreUtils::GetRewardAmount(Reward), 0) << Reward.ToUtf8();
}

/** Without a server there is something to do all the same, and nothing in it is misspelt. */
TEST(ShippedEvents, RunOffline)
{
	FGameFixture Game;
	UPG2GameInstance* GameInstance = Game.Start<UPG2GameInstance>();
	Game.Tick(0.3f, 0.1f);
	GameInstance->InitControllers();

	const UPG2ControllerBoxingNight* Nights = GameInstance->GetControllerBoxingNight();
	EXPECT_TRUE(Nights->IsFeatureEnabled());
	ASSERT_EQ(Nights->GetNightCount(), 6);
	int32 Strongest = 0;
	for (int32 Night = 0; Night < Nights->GetNightCount(); ++Night)
	{
		EXPECT_GE(Nights->GetNightOpponentCount(Night), 4);
		for (const FEventOpponent& Opponent : Nights->GetNight(Night)->Opponents)
		{
			int32 Sum = 0;
			for (const int32 Stat : Opponent.Stats)
				Sum += Stat;
			EXPECT_GT(Sum, Strongest) << Opponent.Name.ToUtf8();
			Strongest = Sum;
			for (const FString& Worn : Opponent.ItemIds)
				EXPECT_TRUE(GameInstance->GetControllerItems()->FindItem(FEventOpponent::GetItemUID(Worn)))
					<< Worn.ToUtf8();
		}
	}

	const FLiveOpsEvent& Event = GameInstance->GetControllerLiveOps()->GetEvent();
	EXPECT_TRUE(GameInstance->GetControllerLiveOps()->IsEventActive());
	EXPECT_EQ(Event.Tasks.Num(), 6);
	ExpectReward(Event.MainReward);
	for (const FLiveOpsTask& Task : Event.Tasks)
	{
		ExpectReward(Task.Reward);
		EXPECT_FALSE(Task.GetTitle().Contains(TEXT("TASK_"))) << Task.GetTitle().ToUtf8();
		EXPECT_FALSE(Task.GetDescription().Contains(TEXT("TASK_"))) << Task.GetDescription().ToUtf8();
	}

	UPG2ControllerBoxingPass* Pass = GameInstance->GetControllerBoxingPass();
	EXPECT_GT(Pass->GetSecondsLeft(), 0);
	for (int32 Level = 1; Level <= Pass->GetMaxLevel(); ++Level)
	{
		FString Free, Premium;
		ASSERT_TRUE(Pass->GetLevelRewards(Level).Split(TEXT(","), &Free, &Premium));
		ExpectReward(Free);
		ExpectReward(Premium);
	}

	UPG2ControllerRoadToGlory* Road = GameInstance->GetControllerRoadToGlory();
	EXPECT_TRUE(Road->IsEventRunning());
	Road->SelectTeam(false);
	EXPECT_NE(Road->GetCurrentFightDifficultyLabel(), TEXT("IMPOSSIBLE!"));
	const UPG2ControllerOffers* Offers = GameInstance->GetControllerOffers();
	for (int32 Tier = 1; Tier <= 7; ++Tier)
	{
		for (const FString& Reward : Road->GetTierRewards(Tier))
		{
			const int32 Discount = UPG2ControllerRoadToGlory::GetDiscountOfReward(Reward);
			if (Discount == 0)
				ExpectReward(Reward);
			else
				EXPECT_TRUE(
					Offers->FindOffer(Road->GetBoxerSetting(false, TEXT("BoxerOffer") + FString::FromInt(Discount))));
		}
	}
	for (const bool bRight : {false, true})
		EXPECT_TRUE(Road->IsBoxerForSale(bRight));
	for (const FString& Offer : Event.OffersList)
		EXPECT_TRUE(Offers->IsOfferAvailable(Offer)) << Offer.ToUtf8();

	// The premium pass is in its offer.
	EXPECT_FALSE(GameInstance->GetPlayerProfile()->HasPremiumBoxingPass());
	GameInstance->GetControllerOffers()->GrantStoreOfferContents(TEXT("offer_boxingpass"));
	EXPECT_TRUE(GameInstance->GetPlayerProfile()->HasPremiumBoxingPass());
	EXPECT_TRUE(GameInstance->GetControllerWinStreak()->IsActive());
	EXPECT_GT(
		GameInstance->GetControllerWinStreak()->GetIncreasePerWin(ECareerEventType::CareerEventType_SuperFight), 0);
}

TEST(ShippedEvents, NobodyGetsTheSameGlovesTwice)
{
	FGameFixture Game;
	UPG2GameInstance* GameInstance = Game.Start<UPG2GameInstance>();
	Game.Tick(0.3f, 0.1f);
	GameInstance->InitControllers();

	const FString Gloves = TEXT("Item glo_com01_01");
	EXPECT_TEXT(ChooseReward(*GameInstance, Gloves + TEXT("/Coins 5")), *Gloves);
	GrantEventReward(*GameInstance, Gloves, TEXT("Test"));
	EXPECT_TEXT(ChooseReward(*GameInstance, Gloves + TEXT("/Coins 5")), "Coins 5");

	// Nothing is won twice: who has it gets what it is worth.
	const struct
	{
		const TCHAR* Prize;
		const TCHAR* Instead;
	} Cases[] = {{TEXT("Item rare_pants_4"), TEXT("Diamonds 70")}, {TEXT("Set premium_set_2"), TEXT("Coins 1750")},
		{TEXT("Item body_4"), TEXT("BoxerContract 2")}};
	for (const auto& Case : Cases)
	{
		EXPECT_TEXT(ChooseReward(*GameInstance, Case.Prize), Case.Prize);
		GrantEventReward(*GameInstance, Case.Prize, TEXT("Test"));
		EXPECT_TEXT(ChooseReward(*GameInstance, Case.Prize), Case.Instead);
	}
}

TEST(ShippedEvents, AskForNoStarsThatOnlyDiamondsBring)
{
	FGameFixture Game;
	UPG2GameInstance* GameInstance = Game.Start<UPG2GameInstance>();
	Game.Tick(0.3f, 0.1f);
	GameInstance->InitControllers();
	const UPG2ControllerCareer& Career = *GameInstance->GetControllerCareer();
	UPG2NewCareer& Tables = *Career.GetNewCareerManager();
	for (const bool bNight : {true, false})
	{
		Tables.SetSecondTable(bNight);
		for (int32 Chapter = 0; Chapter < Tables.GetChapterCount(); ++Chapter)
			for (int32 Stage = 0; Stage < Tables.GetStageCount(Chapter, true); ++Stage)
				for (int32 Tier = 0; Tier < CareerTierCount && !Career.GetStageInfo(Chapter, Stage).IsSideEvent();
					 ++Tier)
					Tables.SetTierProgress(Chapter, Stage, Tier, Tables.GetTierFightCount(Chapter, Stage, Tier));
	}

	UPG2ControllerLiveOps& LiveOps = *GameInstance->GetControllerLiveOps();
	const FDateTime Now = FClock::GetUtc();
	int32 Count = 0;
	for (int32 Week = 1; Week < 6; ++Week)
	{
		FClock::SetUtc(Now + FTimespan::FromDays(7 * Week));
		LiveOps.ArchiveFinishedEvent();
		LiveOps.OnConfigUpdated();
		for (const FLiveOpsTask& Task : LiveOps.GetEvent().Tasks)
		{
			if (Task.Kind == ELiveOpsTaskKind::EarnStarInCareer && ++Count)
				EXPECT_TRUE(Task.bCompleted) << LiveOps.GetEvent().ConfigResourceName.ToUtf8();
		}
	}
	EXPECT_GT(Count, 0);
	FClock::SetUtc(Now);
}

TEST(ShippedEvents, TournamentsRemindThePlayerAndPromiseWhatTheyGive)
{
	FGameFixture Game;
	UPG2GameInstance* GameInstance = Game.Start<UPG2GameInstance>();
	Game.Tick(0.3f, 0.1f);
	for (const TCHAR* Section : {TEXT("Tournament_Open"), TEXT("Tournament_Masters")})
	{
		const FTournamentSettings Settings(GameInstance->GetControllerOnlineSettings()->GetRow(Section));
		EXPECT_TRUE(Settings.PushStartEnabled && Settings.PushRemindEnabled && Settings.PushEndEnabled);
		for (const FString& Key :
			{Settings.TextPushStart, Settings.TextPushReminder, Settings.TextPushEndClaim1, Settings.TextPushEndClaim2})
			EXPECT_FALSE(GetText(TEXT("TOURNAMENTS"), Key).StartsWith(TEXT("TOUR_"))) << Key.ToUtf8();
		EXPECT_NE(Settings.SpecialReward.IsEmpty(), Settings.PopupPrizeAsset.IsEmpty())
			<< "Without a picture of its own, the invitation shows an outfit.";
	}
}
