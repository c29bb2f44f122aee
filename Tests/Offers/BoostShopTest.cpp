#include "Offers/PG2ControllerBoostShop.h"

#include "Career/PG2ControllerCareer.h"
#include "Career/PG2NewCareer.h"
#include "Core/Console.h"
#include "Fight/FightLevel.h"
#include "Fighter/PG2BoostOffer.h"
#include "Store/ShopFixture.h"

namespace
{
class BoostShop : public FShopFixture
{
protected:
	UPG2ControllerBoostShop& Get() const { return *GameInstance->GetBoostShopController(); }
};
}

TEST_F(BoostShop, PricesRiseWithRerollsAndWins)
{
	SetSection(TEXT("BoostShop_Round1_Prices"),
		TEXT(R"({"Boost_00": "10;20;30", "Boost_01": "15D", "Reroll": "5;2d", "CostHigherFromFight": 3,
			"CostHigherPriceLevels": 2, "CostHigherValue": 0.25})"));
	Open();
	Get().ReadConfig(*GameInstance->GetControllerOnlineSettings());
	const struct
	{
		const TCHAR* Boost;
		int32 Reroll;
		int32 Price;
		ECurrencyType Currency;
	} Cases[] = {{TEXT("Boost_00"), 0, 10, ECurrencyType::ECT_Coins},
		{TEXT("Boost_00"), 1, 20, ECurrencyType::ECT_Coins}, {TEXT("Boost_00"), 9, 30, ECurrencyType::ECT_Coins},
		{TEXT("boost_01"), 0, 15, ECurrencyType::ECT_Gems}, {TEXT("Nothing"), 0, 0, ECurrencyType::ECT_Coins}};
	for (const auto& Case : Cases)
	{
		EXPECT_EQ(Get().GetBoostPrice(Case.Boost, 0, Case.Reroll), Case.Price);
		EXPECT_EQ(Get().GetBoostPriceCurrency(Case.Boost, 0, Case.Reroll), Case.Currency);
	}
	EXPECT_EQ(Get().GetRerollPrice(0, 4), 2);
	EXPECT_EQ(Get().GetRerollPriceCurrency(0, 4), ECurrencyType::ECT_Gems);

	GetFighter()->BasicInfo.Record.SetWins(20);
	EXPECT_EQ(Get().GetBoostPrice(TEXT("Boost_00"), 0, 0), 15);
}

TEST_F(BoostShop, ByNightPricesBeginAnew)
{
	SetSection(TEXT("BoostShop_Round1_Prices"),
		TEXT(R"({"Boost_12": "8", "CostHigherFromStage": 2, "CostHigherPriceLevels": 30, "CostHigherValue": 0.5})"));
	Open();
	Get().ReadConfig(*GameInstance->GetControllerOnlineSettings());
	UPG2NewCareer& Career = *GameInstance->GetControllerCareer()->GetNewCareerManager();
	IConsoleManager::Get().ProcessUserConsoleInput(TEXT("WinCareerStages 30"));
	EXPECT_GT(Get().GetBoostPrice(TEXT("Boost_12"), 0, 0), 8);
	Career.SetSecondTable(true);
	EXPECT_EQ(Get().GetBoostPrice(TEXT("Boost_12"), 0, 0), 8);
}

TEST_F(BoostShop, FavouritesComeMoreOften)
{
	SetSection(
		TEXT("BoostShop_PlayersFavorite"), TEXT(R"({"SampleFights": 3, "Round1_Top1": "7;-9", "Round1_Top3": "50"})"));
	SetSection(TEXT("BoostShop_Round1_Draw"), TEXT(R"({"Boost_00": "4"})"));
	Open();
	Get().ReadConfig(*GameInstance->GetControllerOnlineSettings());
	for (const TCHAR* Boost : {TEXT("Boost_05"), TEXT("Boost_00"), TEXT("Boost_00"), TEXT("Boost_02")})
		GetFighter()->RememberBoost(Boost);
	Get().UpdateFavoriteBoosts();
	EXPECT_EQ(Get().GetBoostDrawWeight(TEXT("Boost_00"), 0, 0), 11);
	// The first choice was too long ago, so there is no third favourite.
	EXPECT_EQ(Get().GetBoostDrawWeight(TEXT("Boost_05"), 0, 0), 1);
	EXPECT_EQ(Get().GetBoostDrawWeight(TEXT("Boost_02"), 0, 0), 1);
	EXPECT_EQ(Get().GetBoostDrawWeight(TEXT("Boost_00"), 0, 1), 0);
	EXPECT_EQ(Get().GetBoostDrawWeight(TEXT("Boost_07"), 0, 0), 1);
}

TEST_F(BoostShop, FillsTheSpecialMoveBeforeTheFirstRound)
{
	Open();
	const FBoost& Filled = *GameInstance->GetControllerItems()->FindBoostByUID(TEXT("Boost_02"));
	APG2BoxerFight& Boxer = *NewObject<APG2BoxerFight>();
	Boxer.FighterProfile = GetFighter();
	EXPECT_FALSE(Boxer.HasUseFor(Filled)) << "He has no move.";
	GetFighter()->AddSpecialMove(TEXT("SpecialMove_01"));
	ASSERT_TRUE(GetFighter()->EquipSpecialMove(TEXT("SpecialMove_01")));
	EXPECT_TRUE(Boxer.HasUseFor(Filled));
	Boxer.SpecialMove = 0.34f;
	EXPECT_FALSE(Boxer.HasUseFor(Filled));
}

TEST(BoostShopInTheRing, OnlyItsOwnSlotsOfferWhatTheCareerHasntComeTo)
{
	FFightLevel Level;
	UPG2ControllerItems& Items = *Level.Instance->GetControllerItems();
	UPG2ControllerBoostShop& Shop = *Level.Instance->GetBoostShopController();
	bool bBeyondCareer[FBoostOffer::SlotCount] = {};
	for (int32 Reroll = 0; Reroll < 50; ++Reroll)
	{
		const TArray<FString> Offered = Shop.RandomizeBoosts(Level.GetPlayer(), Reroll);
		ASSERT_EQ(Offered.Num(), FBoostOffer::SlotCount);
		for (int32 Slot = 0; Slot < Offered.Num(); ++Slot)
			bBeyondCareer[Slot] |= Items.FindBoostByUID(Offered[Slot])->AvailableFromStage > 1;
	}
	EXPECT_TRUE(bBeyondCareer[0]);
	EXPECT_FALSE(bBeyondCareer[1]);
	EXPECT_FALSE(bBeyondCareer[2]);
}

TEST(BoostNames, HaveNumbers)
{
	EXPECT_EQ(UPG2ControllerBoostShop::GetBoostNumber(TEXT("my_boost_07")), 8);
	EXPECT_EQ(UPG2ControllerBoostShop::GetBoostNumber(TEXT("Boost_20")), 0);
}
