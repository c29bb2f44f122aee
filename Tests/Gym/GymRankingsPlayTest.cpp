#include "Support/ServerPlay.h"
#include "Support/TestGameServer.h"

TEST(GymRankingsPlay, EveryListComes)
{
	const FTestCertificate Certificate;
	FTestGameServer Server(&Certificate);
	Server.Time = 0;
	constexpr int32 SpeedBag = 4;
	for (int32 Rival = 0; Rival < 40; ++Rival)
		Server.SetScore(SpeedBag, FTestRankings::FirstRival + Rival, 1900 - 25 * Rival);
	EXPECT_EQ(RunServerPlay(Server, Certificate, TEXT("GymRankings.play")), 0);
	EXPECT_GT(Server.CountRequests(EServerRequest::GetScores), 0);
}
