#include "Boxer/PG2BoxerFight.h"
#include "Core/Files/Paths.h"
#include "Fight/PG2GameStateFight.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "Game/PG2MenuManager.h"
#include "Menu/PG2PanelMainHub.h"
#include "MenuHUD/PG2HUD.h"
#include "Object/AssetFiles.h"
#include "Object/GarbageCollection.h"
#include "Object/StrongObjectPtr.h"
#include "Platform/GraphicsCard.h"
#include "Platform/ScreenPainter.h"
#include "Support/ProcessorTime.h"
#include "UI/Canvas/Canvas.h"
#include "World/Engine.h"
#include "World/GameViewportClient.h"
#include "World/PlayerController.h"
#include "World/World.h"

#include <benchmark/benchmark.h>

#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <sys/wait.h>
#include <unistd.h>

namespace
{
std::filesystem::path GetBuildFolder()
{
	return std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path();
}

/** A level without a window, as a play has it as long as it takes no pictures. */
struct FUnseenGame : FNoncopyable
{
	const FIntPoint Size;
	FDrawList List;

	explicit FUnseenGame(const TCHAR* Level, const FIntPoint& InSize = {1280, 720}) : Size(InSize)
	{
		[[maybe_unused]] static const bool bMounted = MountContent();
		UEngine* Engine = NewObject<UEngine>();
		Engine->GameInstanceClass = UPG2GameInstance::StaticClass();
		Engine->GameViewport = NewObject<UGameViewportClient>(Engine);
		Engine->GameViewport->SetViewportSize(FVector2D(Size.X, Size.Y));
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
		Canvas->Draw(List, Size, [](UCanvas* Target) { GEngine->Draw(Target); });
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
			Boxer->Health = Boxer->MaxHealth = Boxer->TotalHealth;
		Game.Tick(Step);
	}
	State.counters["TimesAsFast"] =
		benchmark::Counter(static_cast<double>(State.iterations()) * Step, benchmark::Counter::kIsRate);
}
BENCHMARK(UnseenRound)->Unit(benchmark::kMicrosecond);

/** Everything that a picture of a fight costs on a large screen without a graphics card. */
void SeenRound(benchmark::State& State)
{
	constexpr float Step = 1.0f / 60.0f;
	FUnseenGame Game(TEXT("Level04GymLow__p"), {1920, 1080});
	const auto GetFight = [] { return GetGameStateFight(GEngine->GetWorld()); };
	while (!GetFight() || GetFight()->FightState != EFightState::FS_Fight)
		Game.Tick(Step);
	GetFight()->SetRounds(MAX_int32 / 2, 1);
	FGraphicsCard::Want(EPainter::Processor);
	FScreenPainter Painter(Game.Size);
	Game.List.Ignore(false);
	for (auto _ : State)
	{
		Game.List.Reset();
		Game.Tick(Step);
		Painter.Draw(Game.List);
	}
}
BENCHMARK(SeenRound)->Unit(benchmark::kMillisecond)->UseRealTime();

/** The longest moment for which the game stands still when a screen is opened for the first time. */
void FirstOpening(benchmark::State& State, const TCHAR* Menu)
{
	constexpr float Step = 1.0f / 60.0f;
	constexpr int32 FramesToArrive = 3600, FramesToOpen = 60;
	for (auto _ : State)
	{
		FUnseenGame Game(TEXT(""));
		const auto IsOpen = [](const TCHAR* Wanted)
		{
			const APlayerController* Player = GEngine->GetWorld()->GetFirstPlayerController();
			const APG2HUD* HUD = Player ? Cast<APG2HUD>(Player->GetHUD()) : nullptr;
			return HUD && HUD->GetNavigation() && HUD->GetNavigation()->GetCurrentMenuName() == Wanted;
		};
		for (int32 Frame = 0; Frame < FramesToArrive && !IsOpen(TEXT("mainHub")); ++Frame)
			Game.Tick(Step);
		double Longest = 0.0;
		GEngine->Exec(GEngine->GetWorld(), *FString::Printf(TEXT("OpenMenu %s"), Menu));
		for (int32 Frame = 0; Frame < FramesToOpen; ++Frame)
		{
			const double Start = ProcessorTime::GetThreadSeconds();
			Game.Tick(Step);
			Longest = FMath::Max(Longest, ProcessorTime::GetThreadSeconds() - Start);
		}
		if (!IsOpen(Menu))
			State.SkipWithError("The screen didn't open.");
		State.SetIterationTime(Longest);
	}
}
BENCHMARK_CAPTURE(FirstOpening, Map, TEXT("careerMap"))->Iterations(1)->UseManualTime()->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(FirstOpening, Store, TEXT("store"))->Iterations(1)->UseManualTime()->Unit(benchmark::kMillisecond);

/** What a process has used so far, and has in memory now. */
struct FUsage
{
	double Seconds;
	double Megabytes;

	explicit FUsage(pid_t Process)
	{
		const std::string Folder = "/proc/" + std::to_string(Process);
		std::ifstream Times(Folder + "/stat"), Pages(Folder + "/statm");
		std::string Word;
		// The program's and the system's time are the 14th and 15th word.
		for (int32 Index = 1; Index < 14; ++Index)
			Times >> Word;
		double Own = 0.0, OfSystem = 0.0, Size = 0.0, Resident = 0.0;
		Times >> Own >> OfSystem;
		Pages >> Size >> Resident;
		Seconds = (Own + OfSystem) / static_cast<double>(sysconf(_SC_CLK_TCK));
		Megabytes = Resident * static_cast<double>(sysconf(_SC_PAGESIZE)) * 1e-6;
	}
};

/** The game in a window without a graphics card, where nobody touches anything once the play has got there. */
void AtRest(benchmark::State& State, const char* Play)
{
	constexpr unsigned SecondsToArrive = 10, SecondsToMeasure = 10;
	const std::string Program = GetBuildFolder() / "Source/Host/Pugnar2";
	const std::string Saved = "/tmp/AtRest-" + std::to_string(getpid());
	for (auto _ : State)
	{
		const pid_t Game = fork();
		if (Game == 0)
		{
			setenv("SDL_VIDEODRIVER", "dummy", 1);
			std::freopen("/dev/null", "w", stderr);
			execl(Program.c_str(), Program.c_str(), "--size", "1280x720", "--painter", "processor", "--saved",
				Saved.c_str(), "--play", Play, nullptr);
			_exit(1);
		}
		sleep(SecondsToArrive);
		const FUsage Before(Game);
		sleep(SecondsToMeasure);
		const FUsage After(Game);
		if (waitpid(Game, nullptr, WNOHANG) != 0)
			State.SkipWithError("The game didn't get there.");
		else
		{
			kill(Game, SIGKILL);
			waitpid(Game, nullptr, 0);
		}
		State.counters["Cores"] = (After.Seconds - Before.Seconds) / SecondsToMeasure;
		State.counters["Megabytes"] = After.Megabytes;
	}
	std::filesystem::remove_all(Saved);
}
BENCHMARK_CAPTURE(AtRest, Hub, "Tests/Bench/HubAtRest.play")->Iterations(1)->UseRealTime();
BENCHMARK_CAPTURE(AtRest, Map, "Tests/Bench/MapAtRest.play")->Iterations(1)->UseRealTime();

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
