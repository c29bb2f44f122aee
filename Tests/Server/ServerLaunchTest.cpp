#include "Fighter/PG2FighterProfile.h"
#include "Server/PG2ServerConnection.h"
#include "Server/ServerGameFixture.h"
#include "ServerData/PG2CustomDataManager.h"

namespace
{
class ServerLaunch : public FServerGameFixture
{
protected:
	void TearDown() override { FClock::Restart(); }
	bool Says(EServerRequest Request, const char* Words) const
	{
		return Server.GetBody(Request).find(Words) != std::string::npos;
	}
	bool IsCalling()
	{
		return GameInstance->GetControllerServer()
			&& Controller().GetConnection()->GetSocket().GetState() == EServerConnectionState::Connecting;
	}
	/** Those of the game, which stand still while the machine opens a line. */
	bool WaitSeconds(int32 Most, TFunctionRef<bool()> IsDone)
	{
		constexpr int32 Frames = 4;
		FClock::Stop(FClock::GetUtc());
		for (int32 Frame = 0; Frame < Most * Frames && !IsDone();)
		{
			const bool bTimePasses = !IsCalling();
			Frame += bTimePasses;
			FClock::Advance(FTimespan::FromSeconds(bTimePasses ? 1.0 / Frames : 0.0));
			Game.Tick(bTimePasses ? 1.0f / Frames : 0.0001f);
			std::this_thread::sleep_for(std::chrono::milliseconds(1));
		}
		return IsDone();
	}
	void PassSeconds(int32 Seconds)
	{
		WaitSeconds(Seconds, [] { return false; });
	}
};
}

TEST_F(ServerLaunch, TellsWhoPlays)
{
	StartGame();
	ASSERT_TRUE(WaitForProfile());
	EXPECT_TRUE(Says(EServerRequest::CheckIn, "\"an\":\"\"")) << "Nobody has named his boxer yet.";
	Profile().GetCurrentFighter()->SetName(TEXT("Rocco"));
	Profile().GetMailingList().Address = TEXT("rocco@example.com");
	Profile().Save(true);
	ASSERT_TRUE(WaitUntil([this] { return Server.CountRequests(EServerRequest::SetCustomData) > 0; }));
	EXPECT_TRUE(Says(EServerRequest::SetCustomData, "\\\"v\\\":0")) << Server.GetBody(EServerRequest::SetCustomData);
	Controller().GetCustomDataManager()->Hurry();
	EXPECT_TRUE(WaitUntil([this] { return Says(EServerRequest::SetCustomData, "rocco@example.com"); }));

	const int32 CheckIns = Server.CountRequests(EServerRequest::CheckIn);
	StartGame();
	ASSERT_TRUE(WaitUntil([&] { return Server.CountRequests(EServerRequest::CheckIn) > CheckIns; }));
	EXPECT_TRUE(Says(EServerRequest::CheckIn, "\"an\":\"Rocco\"")) << Server.GetBody(EServerRequest::CheckIn);
}

TEST_F(ServerLaunch, WaitsForTheEndOfTheMaintenance)
{
	Server.Answer(EServerRequest::CheckIn, "{\"st\":1700000000,\"sst\":1700003600}", 510);
	StartGame();
	ASSERT_TRUE(WaitUntil([this] { return GameInstance->GetControllerServer() != nullptr; }));
	int32 Told = 0;
	Controller().OnServerBlocked.AddLambda([&Told](EServerBlock, const FString&) { ++Told; });
	ASSERT_TRUE(WaitUntil([&] { return Told > 0; }));
	Game.Tick(150.0f, 1.0f);
	EXPECT_EQ(Told, 1);
	EXPECT_EQ(GameInstance->GetControllerGameLaunch()->GetState(), ELaunchState::LS_UpdatingProfile);
}

TEST_F(ServerLaunch, AMaintenanceWithoutAnEndIsToldOnceAndKeepsTheGameQuiet)
{
	for (const char* Ended : {"{}", "{\"st\":1700000000,\"sst\":1699999940}"})
	{
		Server.Answer(EServerRequest::CheckIn, Ended, 510);
		StartGame();
		ASSERT_TRUE(WaitUntil([this] { return GameInstance->GetControllerServer() != nullptr; }));
		int32 Told = 0;
		Controller().OnServerBlocked.AddLambda([&Told](EServerBlock, const FString&) { ++Told; });
		ASSERT_TRUE(WaitUntil([&] { return Told > 0; }));
		const int32 Lines = Server.Lines;
		PassSeconds(300);
		EXPECT_EQ(Told, 1);
		EXPECT_LE(Server.Lines - Lines, 3);
		EXPECT_GT(Server.Lines, Lines);

		Server.Answer(EServerRequest::CheckIn, "{\"aid\":5}");
		EXPECT_TRUE(WaitWithoutPauses([this] { return Controller().IsCheckedIn(); }));
	}
}

TEST_F(ServerLaunch, TriesAServerThatIsGoneForFourMinutes)
{
	const auto IsOver = [this]
	{ return GameInstance->GetControllerGameLaunch()->GetState() == ELaunchState::LS_ConnectionError; };
	Server.SetAway(true);
	StartGame();
	EXPECT_FALSE(WaitSeconds(235, IsOver));
	EXPECT_TRUE(WaitSeconds(10, IsOver));
}
