#include "Core/Clock.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2ControllerItems.h"
#include "Lottery/PG2DailyLotteryManager.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "Profile/PG2ProfilesManager.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Support/GameFixture.h"

namespace
{
constexpr const TCHAR* Rewards = TEXT(R"({
	"Rewards_0000": "{\"A\":[{\"Id\":\"coins\",\"Type\":\"coins\",\"Val\":50,\"P\":1},{\"Id\":\"gloves\",\"Type\":\"ITEM\",\"IUID\":\"rare_gloves_1\",\"Val\":1,\"P\":1}]}",
	"Rewards_0001": "no json",
	"Rewards_0002": "{\"A\":[{\"Id\":\"gold\",\"Type\":\"CARDS\",\"Deck\":\"GOLD01\",\"Val\":2,\"P\":1},{\"Id\":\"rest\",\"Type\":\"CONDITION\",\"Val\":100,\"P\":1},{\"Id\":\"boots\",\"Type\":\"ITEM\",\"IUID\":\"rare_boots_1\",\"Val\":1,\"P\":1}]}",
	"Rewards_0004": "{\"A\":[{\"Id\":\"late\",\"Type\":\"XP\",\"Val\":1,\"P\":1}]}",
	"Pack_0000": "5;gloves;late", "Pack_0001": "5;boots", "Pack_0002": "5;Pack_0001"})");
constexpr const TCHAR* Decks = TEXT(R"({"_DECK_TYPES": "BRONZE;SILVER;GOLD",
	"BRONZE_Config": "{\"V\": 0}", "BRONZE0000_0000": "coins;1;0;1;gloves;5;1;1", "BRONZE0000_0001": "coins;1;0",
	"BRONZE0001_0000": "coins;1;0;0", "GOLD0000_0000": "Pack_0000;1;0;0;rest;1;0;0", "GOLD0001_0000": "Pack_0002;1;0;0",
	"GOLD0002_0000": "coins;1;0;0", "GOLD_Aliases": "OLD", "SILVER_Config": "{\"V\": -1}"})");

class FLotteryFixture : public FGameFixture
{
public:
	UPG2GameInstance* Game = Start<UPG2GameInstance>();
	UPG2PlayerProfile* Profile;
	UPG2PlayerProfileManager* Purse;
	UPG2DailyLotteryManager* Lottery = NewObject<UPG2DailyLotteryManager>();

	FLotteryFixture()
	{
		FClock::Stop(FDateTime(2026, 5, 4, 12));
		Game->InitControllers();
		Profile = Game->GetPlayerProfile();
		FCustomizable& Gloves = Game->GetControllerItems()->Gloves.AddDefaulted_GetRef();
		Gloves.ItemUID = TEXT("rare_gloves_1");
		Gloves.SetCategory(ECustomizableAppearanceType::ECAT_Gloves);
		FCustomizable& Boots = Game->GetControllerItems()->Boots.AddDefaulted_GetRef();
		Boots.ItemUID = TEXT("rare_boots_1");
		Boots.SetCategory(ECustomizableAppearanceType::ECAT_Boots);
		Boots.OnlyAvailableInLottery = true;
		Profile->GetCurrentFighter()->ValidateInventory();
		Purse = UPG2PlayerProfileManager::Create(Game, Profile);
		FPG2OnlineSettingsStore& Store = Game->GetControllerOnlineSettings()->GetStore();
		Store.SetSectionFromText(TEXT("LotteryRewards"), Rewards);
		Store.SetSectionFromText(TEXT("LotteryDecks"), Decks);
		Store.SetSectionFromText(TEXT("Lottery"), TEXT(R"({"Amounts": "5,,10", "DebugSecondsInDay": 86400,
			"DailyGiftCards": "BRONZE 1,BRONZE 2,GOLD 1,GOLD 2,GOLD 3,GOLD 4,GOLD 7"})"));
		Store.SetSectionFromText(TEXT("SegmentationFeatures"),
			TEXT(R"({"LotteryBRONZEConfig": "100 SC,5 HC,2 RV,7,50 SC", "LotterySILVERConfig": "-1 SC"})"));
		Profile->SetOwnedItemCount(TEXT("OLD"), 2);
		Lottery->AddToRoot();
		Lottery->ReadLotteryConfig(Game);
		Lottery->Init(Game);
	}
	~FLotteryFixture()
	{
		Lottery->RemoveFromRoot();
		FClock::Restart();
	}
};
}

TEST(Lottery, ReadsDecksAndPrices)
{
	const FLotteryFixture Game;
	UPG2DailyLotteryManager& Lottery = *Game.Lottery;
	EXPECT_EQ(Lottery.GetRewardAmountAt(1), 10);
	EXPECT_EQ(Lottery.GetRewardAmountAt(2), 1);
	EXPECT_FALSE(Lottery.FindReward(TEXT("late"))) << "a gap ends the list";
	EXPECT_EQ(Lottery.FindReward(TEXT("gold"))->GetRewardText(), TEXT("GoldTicket 2"));
	ASSERT_TRUE(Lottery.FindCard(TEXT("bronze0")));
	EXPECT_EQ(Lottery.FindCard(TEXT("BRONZE0"))->Num(), 2);
	EXPECT_FALSE(Lottery.FindCard(TEXT("BRONZE2")));

	const FDailyLotteryDeckConfig& Bronze = *Lottery.FindDeck(TEXT("BRONZE"));
	EXPECT_EQ(Bronze.FirstSinglePrice.Currency, TEXT("COINS"));
	EXPECT_EQ(Bronze.SinglePrice.Currency, TEXT("DIAMONDS"));
	EXPECT_EQ(Bronze.DeckPrice.Currency, TEXT("AD"));
	EXPECT_EQ(Bronze.DeckPurchaseCount, 7);
	EXPECT_EQ(Bronze.ThirdPrice.Amount, 50);
	EXPECT_FALSE(Lottery.FindDeck(TEXT("SILVER"))->bEnabled);
	EXPECT_EQ(Lottery.FindDeck(TEXT("SILVER"))->SinglePrice.Amount, -1) << "as the first card";
	EXPECT_EQ(Lottery.FindDeck(TEXT("GOLD"))->DeckPurchaseCount, -1);
	EXPECT_EQ(Lottery.FindDeckWithItem(TEXT("rare_gloves_1")), TEXT("GOLD")) << "in a pack";
	EXPECT_EQ(Lottery.FindDeckWithItem(TEXT("boots")), TEXT(""));
	EXPECT_TRUE(Game.Game->GetControllerItems()->FindItem(TEXT("rare_boots_1"))->OnlyAvailableInLottery)
		<< "in a pack within a pack";
}

TEST(Lottery, KeepsThePlayersCards)
{
	const FLotteryFixture Game;
	UPG2DailyLotteryManager& Lottery = *Game.Lottery;
	EXPECT_EQ(Lottery.GetCardCount(TEXT("GOLD2")), 2) << "those of an older deck";
	EXPECT_EQ(Lottery.GetCardCount(TEXT("OLD")), 0);
	Lottery.GiveReward(TEXT("BRONZE"), 3, TEXT("Test"));
	Lottery.GiveReward(TEXT("BRONZE1"), 1, TEXT("Test"));
	Lottery.GiveReward(TEXT("LOST0"), -1, TEXT("Test"));
	EXPECT_EQ(Lottery.GetCardCount(TEXT("bronze")), 4);
	EXPECT_EQ(Lottery.GetHeldCards(), (TArray<FString>{TEXT("GOLD2"), TEXT("BRONZE0"), TEXT("BRONZE1")}));
	Lottery.GiveReward(TEXT("BRONZE0"), -5, TEXT("Test"));
	EXPECT_EQ(Lottery.FindHeldCardOfDeck(TEXT("BRONZE")), TEXT("BRONZE1"));
	Game.Profile->SetOwnedItemCount(TEXT("LOST0"), 1);
	EXPECT_EQ(Lottery.GetBestHeldCard(), TEXT("GOLD2"));
	for (const TCHAR* Card : {TEXT("GOLD2"), TEXT("BRONZE1")})
		Game.Profile->SetOwnedItemCount(Card, 0);
	EXPECT_EQ(Lottery.GetBestHeldCard(), TEXT("")) << "its deck is no more";

	EXPECT_EQ(UPG2DailyLotteryManager::GetDeckName(TEXT("BRONZE12")), TEXT("BRONZE"));
	EXPECT_EQ(UPG2DailyLotteryManager::GetCardIndex(TEXT("BRONZE007")), 7);
	EXPECT_EQ(UPG2DailyLotteryManager::GetCardIndex(FString()), UPG2DailyLotteryManager::NoCardIndex);
}

TEST(Lottery, NeverDrawsWhatThePlayerHas)
{
	const FLotteryFixture Game;
	UPG2DailyLotteryManager& Lottery = *Game.Lottery;
	FDailyLotteryCard& Bronze = *Lottery.FindCard(TEXT("BRONZE0"));
	const auto Draw = [&](FDailyLotteryCard& Card)
	{ return Lottery.PickCardOption(Card, EDailyLotteryDraw::OpenCard, Game.Profile)->RewardId; };
	int32 Gloves = 0;
	for (int32 Count = 0; Count < 600; ++Count)
		Gloves += Draw(Bronze) == TEXT("gloves");
	EXPECT_NEAR(Gloves, 500, 50);

	Lottery.ApplyReward(*Game.Purse, Lottery.FindReward(TEXT("gloves")));
	EXPECT_TRUE(Game.Profile->GetCurrentFighter()->HasInventoryItem(TEXT("rare_gloves_1")));
	int32 Shown = 0;
	for (int32 Count = 0; Count < 20; ++Count)
		Shown += Lottery.PickCardOption(Bronze, EDailyLotteryDraw::Advertise, Game.Profile)->RewardId == TEXT("gloves");
	EXPECT_GT(Shown, 0) << "the card still stands for them";
	for (int32 Count = 0; Count < 20; ++Count)
		EXPECT_EQ(Draw(Bronze), TEXT("coins"));
	// The pack has nothing new any more, and a rested boxer needs no rest.
	Game.Profile->SetCurrentCondition(Game.Profile->GetMaxCondition());
	EXPECT_FALSE(Lottery.PickCardOption(*Lottery.FindCard(TEXT("GOLD0")), EDailyLotteryDraw::OpenCard, Game.Profile));
}

TEST(Lottery, EveryCardCanBeOpened)
{
	const FLotteryFixture Game;
	// Another than today's, one that is no more, and one of a deck that has nothing on its cards.
	for (const TCHAR* Card : {TEXT("BRONZE1"), TEXT("GOLD7"), TEXT("SILVER0")})
		EXPECT_TRUE(Game.Lottery->PickPrizeOf(Card, EDailyLotteryDraw::OpenCard)) << Card;
}

TEST(Lottery, GivesWhatWasWonBeforeTheGameEnded)
{
	const FLotteryFixture Game;
	const int32 Coins = Game.Profile->GetCoins();
	Game.Profile->SetLotteryDrawState({TEXT("coins"), TEXT("BRONZE0"), 0});
	EXPECT_FALSE(Game.Lottery->RestoreSavedState(*Game.Purse));
	EXPECT_FALSE(Game.Lottery->RestoreSavedState(*Game.Purse));
	EXPECT_EQ(Game.Profile->GetCoins(), Coins + 50) << "once";
	Game.Profile->SetLotteryDrawState({TEXT("unknown"), TEXT("BRONZE0"), 0});
	EXPECT_TRUE(Game.Lottery->RestoreSavedState(*Game.Purse)) << "another pick instead";
}

TEST(Lottery, GiftsGrowWithTheDaysInARow)
{
	const FLotteryFixture Game;
	UPG2DailyLotteryManager& Lottery = *Game.Lottery;
	const auto Claim = [&](int32 DaysLater)
	{
		FClock::Advance(FTimespan::FromSeconds(86400.0 * DaysLater));
		Lottery.ClaimDailyGift(true);
		return Lottery.GetCardCount(TEXT("BRONZE"));
	};
	EXPECT_EQ(Claim(0), 1);
	EXPECT_EQ(Claim(0), 1) << "once a day";
	EXPECT_EQ(Claim(1), 3);
	EXPECT_EQ(Claim(2), 4) << "a missed day begins anew";
	EXPECT_EQ(Lottery.GetDailyGift(12).Count, 7);
	EXPECT_EQ(Lottery.GetDailyGift(-1).Count, 0);
}

TEST(Lottery, AGiftThatIsShownAtMidnightIsStillThatOfTheDay)
{
	const FLotteryFixture Game;
	Game.Lottery->ClaimDailyGift(true);
	FClock::Advance(FTimespan::FromDays(1));
	Game.Lottery->OfferDailyGift();
	FClock::Advance(FTimespan::FromDays(1));
	EXPECT_EQ(Game.Lottery->GetTodaysStreak(), 1);
	Game.Lottery->ClaimDailyGift(true);
	EXPECT_EQ(Game.Lottery->GetCardCount(TEXT("BRONZE")), 3);
	EXPECT_TRUE(Game.Lottery->IsGiftWaiting());
	EXPECT_EQ(Game.Lottery->GetTodaysStreak(), 2);
}

TEST(Lottery, DaysBeginAtThePlayersMidnight)
{
	FClock::SetUtcOffset(FTimespan::FromHours(2));
	const FLotteryFixture Game;
	FClock::SetUtc(FDateTime(2026, 5, 4, 21, 50));
	Game.Lottery->ClaimDailyGift(true);
	EXPECT_FALSE(Game.Lottery->IsGiftWaiting());
	FClock::SetUtc(FDateTime(2026, 5, 4, 22, 1));
	EXPECT_TRUE(Game.Lottery->IsGiftWaiting());
}

TEST(Lottery, AfterAClockThatWasAheadTheNextGiftComesTomorrow)
{
	const FLotteryFixture Game;
	const FDateTime Now = FClock::GetUtc();
	FClock::SetUtc(Now + FTimespan::FromDays(40));
	Game.Lottery->ClaimDailyGift(true);
	Game.Game->GetProfilesManager()->Flush();
	FClock::SetUtc(Now);
	EXPECT_FALSE(Game.Lottery->IsGiftWaiting());
	// Whoever only looks in may end the game at once.
	Game.Game->GetProfilesManager()->ReloadProfile();
	FClock::SetUtc(Now + FTimespan::FromDays(1));
	EXPECT_TRUE(Game.Lottery->IsGiftWaiting());
	EXPECT_EQ(Game.Lottery->GetTodaysStreak(), 1);
}

TEST(Lottery, AClockThatWasAheadDoesntEndTheDaysInARow)
{
	const FLotteryFixture Game;
	const auto Claim = [&Game](int32 DaysLater)
	{
		FClock::Advance(FTimespan::FromDays(DaysLater));
		Game.Lottery->ClaimDailyGift(true);
		return Game.Lottery->GetTodaysStreak();
	};
	EXPECT_EQ(Claim(0), 0);
	EXPECT_EQ(Claim(1), 1);
	EXPECT_EQ(Claim(2), 0);
	EXPECT_EQ(Claim(-1), 2) << "nothing was missed";
	EXPECT_EQ(Claim(4), 0);
	EXPECT_EQ(Claim(-1), 0) << "two days were";
}

TEST(Lottery, AClockThatWasBehindForAMomentCostsAndGivesNothing)
{
	const FLotteryFixture Game;
	for (int32 Day = 0; Day < 5; ++Day)
	{
		FClock::Advance(FTimespan::FromDays(1));
		Game.Lottery->ClaimDailyGift(true);
	}
	const int32 Streak = Game.Lottery->GetTodaysStreak();
	EXPECT_GT(Streak, 2);
	for (const int32 Days : {-400, 400, -1, 1})
	{
		FClock::Advance(FTimespan::FromDays(Days));
		EXPECT_FALSE(Game.Lottery->IsGiftWaiting());
		EXPECT_EQ(Game.Lottery->GetTodaysStreak(), Streak);
	}
}

TEST(Lottery, APrizeIsHadOnceWheneverTheGameEnds)
{
	const FLotteryFixture Game;
	const int32 Coins = Game.Profile->GetCoins();
	const auto Draw = [&]
	{
		FLotteryDrawState State = Game.Profile->GetLotteryDrawState();
		State.PendingReward = TEXT("coins");
		Game.Profile->SetLotteryDrawState(State);
	};
	Draw();
	Game.Lottery->TakePrize(*Game.Purse, Game.Lottery->FindReward(TEXT("coins")));
	// The game ends before the table is laid anew.
	Game.Lottery->RestoreSavedState(*Game.Purse);
	EXPECT_EQ(Game.Profile->GetCoins(), Coins + 50);
	// It ends before the prize is taken.
	Draw();
	for (int32 Start = 0; Start < 2; ++Start)
		Game.Lottery->RestoreSavedState(*Game.Purse);
	EXPECT_EQ(Game.Profile->GetCoins(), Coins + 100);
}
