#include "Core/Console.h"
#include "Support/ServerPlay.h"
#include "Support/Test.h"
#include "Support/TestGameServer.h"

TEST(LostConnectionPlay, IsToldOnceAndNotInAFight)
{
	const FName Command = TEXT("server.Away");
	const FTestCertificate Certificate;
	FTestGameServer Server(&Certificate);
	Server.Time = 0;
	Server.SetAway(true);
	IConsoleManager::Get().RegisterConsoleCommand(Command,
		[&Server](const TArray<FString>& Words) { Server.SetAway(!Words.IsEmpty() && Words[0] == TEXT("1")); });
	EXPECT_EQ(RunServerPlay(Server, Certificate, TEXT("LostConnection.play"), 0.2f), 0);
	IConsoleManager::Get().UnregisterConsoleCommand(Command);
}
