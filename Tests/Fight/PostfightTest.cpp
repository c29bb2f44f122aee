#include "Fight/PG2Postfight.h"

#include "Support/Test.h"

TEST(Postfight, MoodsFollowTheResult)
{
	FFightResults Win;
	Win.Boxer1isWinner = true;
	FFightResults Knockout = Win;
	Knockout.Boxer1KO = true;
	Knockout.Boxer1HP = 90.0f;
	FFightResults HardKnockout = Knockout;
	HardKnockout.Boxer1KD = 2;
	FFightResults Clear = Win;
	Clear.Boxer1LanedHits = 30;
	Clear.Boxer2LandedHits = 20;
	FFightResults Lost;
	Lost.Boxer1LanedHits = 20;
	Lost.Boxer2LandedHits = 24;
	FFightResults Draw;
	Draw.Draw = true;
	Draw.Boxer1KD = 1;
	const std::pair<FFightResults, EPostfightAnimSet> Cases[] = {
		{Knockout, EPostfightAnimSet::EPAS_A2V},
		{HardKnockout, EPostfightAnimSet::EPAS_B2V},
		{Clear, EPostfightAnimSet::EPAS_A2V},
		{Lost, EPostfightAnimSet::EPAS_D2Z},
		{Draw, EPostfightAnimSet::EPAS_C2X},
	};
	for (const auto& [Results, Expected] : Cases)
		EXPECT_EQ(APG2Postfight::ChooseAnimSet(Results), Expected);
}
