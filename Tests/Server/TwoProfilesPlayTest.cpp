#include "Core/Clock.h"
#include "Core/Console.h"
#include "Core/Files/FileHelper.h"
#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2ProfilesManager.h"
#include "Support/ServerPlay.h"
#include "Support/Test.h"
#include "Support/TestDevice.h"
#include "Support/TestGameServer.h"
#include "Support/TestSocialNetwork.h"
#include "World/Engine.h"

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

TEST(TwoProfilesPlay, WhoHasNewsOnTwoDevicesChooses)
{
	const FName Leave = TEXT("server.Leave"), Win = TEXT("WinCoins");
	const FTestCertificate Certificate;
	FTestGameServer Server(&Certificate), OtherLine(&Certificate, Server);
	FTestDevice Other(OtherLine.GetPort(), Certificate.Pem);
	Server.Time = OtherLine.Time = 0;
	IConsoleManager::Get().RegisterConsoleCommand(Leave, [&Server](const TArray<FString>&) { Server.SetAway(true); });
	IConsoleManager::Get().RegisterConsoleCommand(Win,
		[](const TArray<FString>&)
		{
			UPG2PlayerProfile& Profile = *CastChecked<UPG2GameInstance>(GEngine->GameInstance)->GetPlayerProfile();
			Profile.AddCoins(700);
			Profile.Save();
		});
	EXPECT_EQ(RunServerPlay(Server, Certificate, TEXT("LeftBehind.play")), 0);
	IConsoleManager::Get().UnregisterConsoleCommand(Leave);
	IConsoleManager::Get().UnregisterConsoleCommand(Win);
	Server.SetAway(false);

	const int64 Later = Other.Do("earn elsewhere", FClock::GetUtc().ToUnixTimestamp()).Time;
	EXPECT_TRUE(Other.Do("wait 10", Later).bUploaded);
	EXPECT_EQ(RunServerPlay(Server, Certificate, TEXT("TwoDevices.play")), 0);
	std::string Saved;
	FFileHelper::LoadFileToUtf8(Saved, *UPG2ProfilesManager::GetProfileFilePath());
	EXPECT_NE(Saved.find("elsewhere"), std::string::npos);
}
