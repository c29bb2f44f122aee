#include "Fighter/PG2FighterProfile.h"
#include "Server/PG2ServerErrorHandler.h"
#include "Server/ServerGameFixture.h"

namespace
{
class ServerLaunch : public FServerGameFixture
{
protected:
	bool Says(EServerRequest Request, const char* Words) const
	{
		return Server.GetBody(Request).find(Words) != std::string::npos;
	}
};
}

TEST_F(ServerLaunch, TellsWhoPlaysAndNothingThatIsNobodysBusiness)
{
	StartGame();
	ASSERT_TRUE(WaitForProfile());
	EXPECT_TRUE(Says(EServerRequest::CheckIn, "\"an\":\"\"")) << "Nobody has named his boxer yet.";
	Profile().GetCurrentFighter()->SetName(TEXT("Rocco"));
	Profile().GetMailingList().Address = TEXT("rocco@example.com");
	Profile().Save(true);
	ASSERT_TRUE(WaitUntil([this] { return Server.CountRequests(EServerRequest::SetCustomData) > 0; }));
	EXPECT_TRUE(Says(EServerRequest::SetCustomData, "\\\"v\\\":0")) << Server.GetBody(EServerRequest::SetCustomData);
	EXPECT_FALSE(Says(EServerRequest::SetCustomData, "rocco@"));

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
