#include "Game/PG2ControllerGameLaunch.h"
#include "Game/PG2GameInstance.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Support/GameFixture.h"

TEST(Launch, ReadsVersions)
{
	const std::pair<const TCHAR*, int32> Cases[] = {
		{TEXT("1.2.3"), 10203}, {TEXT("2.10"), 210}, {TEXT("1.10.0"), 11000}, {TEXT("1.9.9"), 10909}, {TEXT(""), 0}, {TEXT("1..x"), 100}};
	for (const auto& [Text, Number] : Cases)
		EXPECT_EQ(UPG2ControllerGameLaunch::VersionStringToNumber(Text), Number) << FString(Text).ToUtf8();
}

class LaunchSequence : public testing::Test
{
protected:
	FGameFixture Game;
	UPG2GameInstance* GameInstance = nullptr;
	UPG2ControllerGameLaunch* Launch = nullptr;
	TArray<FString> States;

	LaunchSequence()
	{
		FLog::AddListener(
			[](void* Test, const FLogCategory&, ELogVerbosity::Type, const FString& Line) {
				FString State;
				if (Line.Split(TEXT("Entering launch state: LS_"), nullptr, &State))
					static_cast<LaunchSequence*>(Test)->States.Add(State);
			},
			this);
		GameInstance = Game.Start<UPG2GameInstance>(Game.WriteLevel(TEXT("Quiet"), "{}"));
		Launch = GameInstance->GetControllerGameLaunch();
	}
	~LaunchSequence() override { FLog::RemoveListener(this); }

	void Run(float Seconds = 5.0f)
	{
		Launch->StartSequence();
		Game.Tick(Seconds, 0.1f);
	}
	FPG2OnlineSettingsStore& Settings() { return GameInstance->GetControllerOnlineSettings()->GetStore(); }
};

TEST_F(LaunchSequence, GoesThroughItsStatesInOrderAndWaitsForTheLoadingScreen)
{
	Run();
	const TArray<FString> Expected = {TEXT("UpdatingSwrve"), TEXT("UpdatedSwrve"), TEXT("InitializingFacebook"), TEXT("InitializedFacebook"),
		TEXT("UpdatingProfile"), TEXT("UpdatedProfile"), TEXT("PreloadingMenuAssets"), TEXT("PreloadedMenuAssets"),
		TEXT("PreloadingTutorialAssets"), TEXT("PreloadedTutorialAssets"), TEXT("AboutToFinish")};
	EXPECT_EQ(States, Expected) << FString::Join(States, TEXT(" ")).ToUtf8();

	Launch->LoadingSequenceFinished();
	Game.Tick(0.2f, 0.1f);
	EXPECT_TRUE(Launch->IsLaunchFinished());
	Game.Tick(1.2f, 0.1f);
	EXPECT_EQ(Game.GetWorld()->GetMapName(), TEXT("Menu_Back"));
}
