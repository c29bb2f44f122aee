#include "Fighter/PG2Boost.h"
#include "Fighter/PG2BoostOffer.h"
#include "Support/Test.h"

TEST(BoostOffer, WeighsBoostsBySituation)
{
	FBoost Boost;
	Boost.BoostShopSamples[0] = {TEXT("PlayerHealthPercent"), {25, 50, 100}, {{9, 4, 0}, {1, 2, 3}}};
	Boost.BoostShopSamples[1] = {TEXT("PlayerSpeedHandicap"), {-10, 0}, {{5, -50}}};
	const struct
	{
		float Health;
		int32 Speed;
		int32 Reroll;
		int32 Weight;
	} Cases[] = {
		{50.0f, 30, 0, 1 + 9},
		{51.0f, 30, 0, 1 + 4},
		{200.0f, 30, 0, 1},
		{200.0f, 30, 3, 1 + 3},
		{50.0f, 5, 0, 1 + 9 + 5},
		{50.0f, 15, 0, 0},
	};
	for (const auto& Case : Cases)
	{
		FBoostSituation Situation;
		Situation.SetPercent(TEXT("PlayerHealthPercent"), Case.Health, 200.0f);
		Situation.SetDifference(TEXT("PlayerSpeedHandicap"), Case.Speed, 20);
		EXPECT_EQ(FBoostOffer::GetWeight(Boost, Situation, Case.Reroll), Case.Weight)
			<< Case.Health << " " << Case.Speed;
	}
	FBoostSituation Unhurt;
	Unhurt.SetPercent(TEXT("PlayerHealthPercent"), 105.0f, 105.0f);
	EXPECT_EQ(FBoostOffer::GetWeight(Boost, Unhurt, 1), 1 + 3);
	EXPECT_EQ(FBoostOffer::GetWeight(Boost, {}, 0), 1);
}

TEST(BoostOffer, DrawsDifferentBoosts)
{
	FMath::RandInit(7);
	FBoostOffer Offer;
	Offer.UsefulWeights = {1, 1, 0, 100, -5, 1};
	Offer.ShopWeights = {0, 0, 30000, 0, 0, 0};
	Offer.bShopSlots[1] = true;
	for (int32 Time = 0; Time < 50; ++Time)
	{
		const TArray<int32> Drawn = Offer.Draw();
		ASSERT_EQ(Drawn.Num(), 3);
		EXPECT_EQ(Drawn[1], 2);
		EXPECT_NE(Drawn[0], Drawn[2]);
		EXPECT_GT(Offer.UsefulWeights[Drawn[0]], 0);
		EXPECT_GT(Offer.UsefulWeights[Drawn[2]], 0);
	}

	EXPECT_EQ(Offer.Draw({4, 0})[0], 4);
	Offer.UsefulWeights = {0, 0};
	Offer.ShopWeights = {0, 0};
	EXPECT_EQ(Offer.Draw().Num(), 2);
}
