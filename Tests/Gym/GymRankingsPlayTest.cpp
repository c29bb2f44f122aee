#include "Support/ServerPlay.h"
#include "Support/TestGameServer.h"

TEST(GymRankingsPlay, EveryListComes)
{
	const FTestCertificate Certificate;
	FTestGameServer Server(&Certificate);
	Server.Time = 0;
	EXPECT_EQ(RunServerPlay(Server, Certificate, TEXT("GymRankings.play")), 0);
	EXPECT_GT(Server.CountRequests(EServerRequest::GetScores), 0);
}
