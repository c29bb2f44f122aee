#include "Core/Console.h"
#include "Support/ServerPlay.h"
#include "Support/Test.h"
#include "Support/TestGameServer.h"
#include "Support/TestSocialNetwork.h"

TEST(TwoProfilesPlay, TheQuestionOutlivesTheGame)
{
	const FName Command = TEXT("server.Agree");
	const FTestCertificate Certificate;
	FTestGameServer Server(&Certificate);
	const FTestSocialNetwork Web;
	Server.Time = 0;
	Server.Answer(EServerRequest::AddNetwork, R"({"ec":51,"cnfl":[{"aid":9,"an":"Old me"}]})", 403);
	EXPECT_EQ(RunServerPlay(Server, Certificate, TEXT("TwoProfiles.play")), 0);

	IConsoleManager::Get().RegisterConsoleCommand(Command,
		[&Server](const TArray<FString>&)
		{
			Server.Answer(EServerRequest::AddNetwork, "");
			Server.Answer(EServerRequest::CheckIn, R"({"aid":9,"acts":[{"nt":1,"nid":"of-Rocky"}]})");
		});
	EXPECT_EQ(RunServerPlay(Server, Certificate, TEXT("TwoProfilesAgain.play")), 0);
	IConsoleManager::Get().UnregisterConsoleCommand(Command);
	EXPECT_NE(Server.GetBody(EServerRequest::AddNetwork).find("\"fr\":true"), std::string::npos);
	EXPECT_NE(Server.GetHeader(EServerRequest::SendPackage).find("\"X-Account\":9"), std::string::npos);
}
