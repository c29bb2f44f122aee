/*
 * Plays scripts against a local test server that goes away, refuses to save or pushes messages at
 * awkward moments. Console commands let the script choose the moment, and in the second test a
 * thread also pushes news by itself. The commands and the thread refer to local variables, so they
 * are ended before the test returns.
 */
#include "Core/Console.h"
#include "Support/ServerPlay.h"
#include "Support/Test.h"
#include "Support/TestGameServer.h"

#include <thread>

TEST(LostConnectionPlay, IsToldOnceAndNotInAFight)
{
	const FName Command = TEXT("server.Away");
	const FTestCertificate Certificate;
	FTestGameServer Server(&Certificate);
	Server.Time = 0;
	Server.SetAway(true);
	// The word "1" takes the server away; another word or none brings it back.
	IConsoleManager::Get().RegisterConsoleCommand(Command,
		[&Server](const TArray<FString>& Words) { Server.SetAway(!Words.IsEmpty() && Words[0] == TEXT("1")); });
	EXPECT_EQ(RunServerPlay(Server, Certificate, TEXT("LostConnection.play"), 0.2f), 0);
	IConsoleManager::Get().UnregisterConsoleCommand(Command);
}

TEST(ServerNewsPlay, WaitsForTheMenu)
{
	const FName Command = TEXT("server.Speak"), Refuses = TEXT("server.Refuse");
	const char* const News = R"({"md":false,"mt":"control:popup","mb":{"op":"popup","prms":{"text":"We are sorry"}}})";
	const FTestCertificate Certificate;
	FTestGameServer Server(&Certificate);
	Server.Time = 0;
	IConsoleManager::Get().RegisterConsoleCommand(Command,
		[&](const TArray<FString>&)
		{
			Server.PushAndWait(EServerPush::GetMessagesListener, News);
			Server.PushAndWait(EServerPush::CheckInFromAnotherDevice, "{\"aid\":5}");
		});
	IConsoleManager::Get().RegisterConsoleCommand(
		Refuses, [&](const TArray<FString>&) { Server.Answer(EServerRequest::SetState, "{\"ec\":110}", 403); });
	std::atomic<bool> bOver = false;
	std::thread Speaker(
		[&]
		{
			// Waits until the game has asked for messages before pushing. The flag ends the wait
			// if the play finishes without asking.
			while (!bOver && Server.CountRequests(EServerRequest::GetMessages) == 0)
				std::this_thread::sleep_for(std::chrono::milliseconds(1));
			Server.Push(EServerPush::GetMessagesListener, News);
		});
	EXPECT_EQ(RunServerPlay(Server, Certificate, TEXT("News.play")), 0);
	// Must be set before the join, which could otherwise wait forever.
	bOver = true;
	Speaker.join();
	IConsoleManager::Get().UnregisterConsoleCommand(Command);
	IConsoleManager::Get().UnregisterConsoleCommand(Refuses);
}
