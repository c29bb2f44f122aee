#include "Boxer/PG2BoxerFight.h"
#include "Core/Files/Paths.h"
#include "Fight/PG2GameStateFight.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2MenuManager.h"
#include "Menu/PG2PanelMainHub.h"
#include "Object/AssetFiles.h"
#include "Object/GarbageCollection.h"
#include "Object/StrongObjectPtr.h"
#include "UI/Canvas/Canvas.h"
#include "World/Engine.h"
#include "World/GameViewportClient.h"
#include "World/World.h"

#include <benchmark/benchmark.h>

#include <cstdlib>
#include <filesystem>

namespace
{
std::filesystem::path GetBuildFolder()
{
	return std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path();
}

/** A level without a window, as a play has it as long as it takes no pictures. */
struct FUnseenGame : FNoncopyable
{
	FDrawList List;

	explicit FUnseenGame(const TCHAR* Level)
	{
		[[maybe_unused]] static const bool bMounted = MountContent();
		UEngine* Engine = NewObject<UEngine>();
		Engine->GameInstanceClass = UPG2GameInstance::StaticClass();
		Engine->GameViewport = NewObject<UGameViewportClient>(Engine);
		Engine->GameViewport->SetViewportSize({1280.0f, 720.0f});
		Engine->Start(Level);
		List.Ignore(true);
	}
	~FUnseenGame()
	{
		GEngine->Shutdown();
		CollectGarbage();
	}
	void Tick(float Seconds)
	{
		GEngine->Tick(Seconds);
		Canvas->Draw(List, {1280, 720}, [](UCanvas* Target) { GEngine->Draw(Target); });
	}

private:
	/** As the program does it. */
	static bool MountContent()
	{
		FAssetFiles::Mount((GetBuildFolder() / "Content").c_str());
		FAssetFiles::Mount(FPaths::ProjectContentDir());
		return true;
	}

	const TStrongObjectPtr<UCanvas> Canvas{NewObject<UCanvas>()};
};

/** What the menu costs in every frame: HUD objects, widgets and their layout, controllers. */
void MainHubAtRest(benchmark::State& State)
{
	FUnseenGame Game(TEXT("Menu_Back"));
	static_cast<UPG2GameInstance*>(GEngine->GameInstance)
		->GetMenuManager()
		->SetInitialPanelToShow(UPG2PanelMainHub::StaticClass(), true);
	Game.Tick(0.016f);
	for (auto _ : State)
		GEngine->Tick(0.016f);
}
BENCHMARK(MainHubAtRest)->Unit(benchmark::kMicrosecond);

/** How many seconds of a round pass in one of ours. */
void UnseenRound(benchmark::State& State)
{
	constexpr float Step = 1.0f / 30.0f;
	FUnseenGame Game(TEXT("Level04GymLow__p"));
	const auto GetFight = [] { return GetGameStateFight(GEngine->GetWorld()); };
	while (!GetFight() || GetFight()->FightState != EFightState::FS_Fight)
		Game.Tick(Step);
	GetFight()->SetRounds(MAX_int32 / 2, 1);
	for (auto _ : State)
	{
		// Nobody goes down.
		for (APG2BoxerFight* Boxer : {GetFight()->Boxer1, GetFight()->Boxer2})
			Boxer->Health = Boxer->TotalHealth;
		Game.Tick(Step);
	}
	State.counters["TimesAsFast"] =
		benchmark::Counter(static_cast<double>(State.iterations()) * Step, benchmark::Counter::kIsRate);
}
BENCHMARK(UnseenRound)->Unit(benchmark::kMicrosecond);

/** From the beginning of the program until the first button can be tapped. */
void StartToTheHub(benchmark::State& State)
{
	const std::string Saved = "/tmp/StartToTheHub-" + std::to_string(getpid());
	const std::string Command = (GetBuildFolder() / "Source/Host/Pugnar2").string()
		+ " --headless --play Tests/Bench/Hub.play --saved " + Saved + " >/dev/null 2>&1";
	for (auto _ : State)
	{
		if (std::system(Command.c_str()) != 0)
			State.SkipWithError("The game didn't get there.");
		State.PauseTiming();
		std::filesystem::remove_all(Saved);
		State.ResumeTiming();
	}
}
BENCHMARK(StartToTheHub)->Unit(benchmark::kMillisecond)->UseRealTime();
}
