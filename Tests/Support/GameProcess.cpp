#include "Support/GameProcess.h"

#include "Boxer/PG2BoxerFight.h"
#include "Career/PG2ControllerCareer.h"
#include "Core/Console.h"
#include "Core/Log.h"
#include "Fight/PG2FightClinchMinigame.h"
#include "Fight/PG2GameStateFight.h"
#include "Game/PG2GameInstance.h"
#include "Host/GameHost.h"
#include "Object/AssetFiles.h"
#include "World/Engine.h"
#include "World/Ticker.h"
#include "World/World.h"

#include <chrono>
#include <csignal>
#include <filesystem>
#include <fstream>
#include <thread>

#include <spawn.h>
#include <sys/wait.h>

namespace
{
const std::string PlayAsGame = "--as-game";
constexpr int32 FixedArguments = 5;

double GetNow()
{
	return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

float GetShare(float Part, float Whole)
{
	return Whole > 0.0f ? Part / Whole : 0.0f;
}

void WriteMoment(std::ofstream& Out)
{
	const APG2GameStateFight* Fight = GetGameStateFight(GEngine->GetWorld());
	const UPG2GameInstance* Game = Cast<UPG2GameInstance>(GEngine->GameInstance);
	if (!Fight || !Game || !Game->GetControllerCareer() || !Fight->IsFightPossible())
		return;
	Out << std::fixed << GetNow() << ' ' << static_cast<int32>(Fight->FightState) << ' ' << Fight->RoundIndex << ' '
		<< static_cast<int32>(Game->GetControllerCareer()->GetLastFightResult()) << ' '
		<< (Fight->Clinch && Fight->Clinch->IsActive());
	for (const APG2BoxerFight* Boxer : {Fight->Boxer1, Fight->Boxer2})
		Out << ' ' << GetShare(Boxer->Health, Boxer->TotalHealth) << ' '
			<< GetShare(Boxer->Stamina, Boxer->TotalStamina) << ' ' << Boxer->KDcounter;
	Out << std::endl;
}
}

FGameProcess::FGameProcess(const char* Play, const FString& Map, const TArray<FString>& Commands)
{
	std::string Pattern = (std::filesystem::temp_directory_path() / "Pugnar2.XXXXXX").string();
	Folder = mkdtemp(Pattern.data());
	std::vector<std::string> Words{"Pugnar2Tests", PlayAsGame, std::string("Tests/Play/") + Play, Map.ToUtf8(), Folder};
	for (const FString& Command : Commands)
		Words.push_back(Command.ToUtf8());
	std::vector<char*> Arguments;
	for (std::string& Word : Words)
		Arguments.push_back(Word.data());
	Arguments.push_back(nullptr);
	posix_spawn(&Process, "/proc/self/exe", nullptr, nullptr, Arguments.data(), environ);
}

FGameProcess::~FGameProcess()
{
	Kill();
	std::filesystem::remove_all(Folder);
}

int32 FGameProcess::Wait(double Seconds)
{
	for (const double End = GetNow() + Seconds; GetNow() < End;
		 std::this_thread::sleep_for(std::chrono::milliseconds(50)))
	{
		int Status = 0;
		if (Process < 0 || waitpid(Process, &Status, WNOHANG) != Process)
			continue;
		Process = -1;
		return WIFEXITED(Status) ? WEXITSTATUS(Status) : -1;
	}
	return -1;
}

void FGameProcess::Kill()
{
	if (Process < 0)
		return;
	kill(Process, SIGKILL);
	waitpid(Process, nullptr, 0);
	Process = -1;
}

TArray<FGameProcess::FMoment> FGameProcess::ReadMoments() const
{
	TArray<FMoment> Moments;
	std::ifstream In(Folder + "/Fight.txt");
	for (FMoment Moment; In >> Moment.Time;)
	{
		for (float& Value : Moment.Values)
			In >> Value;
		// The last one may be half written.
		if (In)
			Moments.Add(Moment);
	}
	return Moments;
}

bool FGameProcess::IsGame(int32 Count, char** Arguments)
{
	return Count >= FixedArguments && Arguments[1] == PlayAsGame;
}

int32 FGameProcess::Run(int32 Count, char** Arguments)
{
	FLog::SetPrinted(ELogVerbosity::Warning);
	// What the build painted.
	FAssetFiles::Mount((std::filesystem::read_symlink("/proc/self/exe").parent_path() / "../Content").c_str());
	FHostOptions Options;
	Options.bHeadless = true;
	Options.Step = 0.0f;
	// Nobody looks.
	Options.Size = FIntPoint(320, 240);
	Options.Play = FString::FromUtf8(Arguments[2]);
	Options.Map = FString::FromUtf8(Arguments[3]);
	Options.Saved = Options.Shots = FString::FromUtf8(Arguments[4]);
	for (int32 Index = FixedArguments; Index < Count; ++Index)
		IConsoleManager::Get().ProcessUserConsoleInput(FString::FromUtf8(Arguments[Index]));
	std::ofstream Out(std::string(Arguments[4]) + "/Fight.txt");
	FTicker::GetCoreTicker().AddTicker(FTickerDelegate::CreateLambda(
		[&Out](float)
		{
			WriteMoment(Out);
			return true;
		}));
	return FGameHost(Options).Run();
}
