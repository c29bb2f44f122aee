#include "Support/GameProcess.h"

#include "Boxer/PG2BoxerFight.h"
#include "Career/PG2ControllerCareer.h"
#include "Core/Console.h"
#include "Core/Log.h"
#include "Fight/PG2FightClinchMinigame.h"
#include "Fight/PG2FightKDMinigame.h"
#include "Fight/PG2GameStateFight.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Host/GameHost.h"
#include "Net/NetUrl.h"
#include "Object/AssetFiles.h"
#include "Profile/PG2PlayerProfile.h"
#include "Support/LocalPort.h"
#include "World/Engine.h"
#include "World/GameViewportClient.h"
#include "World/Ticker.h"
#include "World/World.h"

#include <chrono>
#include <csignal>
#include <filesystem>
#include <fstream>
#include <thread>

#include <spawn.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

namespace
{
const std::string PlayAsGame = "--as-game";
constexpr int32 FixedArguments = 5;
constexpr float Step = 1.0f / 60.0f;

double GetNow()
{
	return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

float GetShare(float Part, float Whole)
{
	return Whole > 0.0f ? Part / Whole : 0.0f;
}

/** Whoever is left alone goes on without the other one. */
void WaitForPartner()
{
	char Beat = 0;
	if (send(STDIN_FILENO, &Beat, sizeof(Beat), MSG_NOSIGNAL) > 0)
		recv(STDIN_FILENO, &Beat, sizeof(Beat), 0);
}

/** Whoever is counted taps when he sees the mark in the middle. */
bool TapWhenCounted(float)
{
	const APG2GameStateFight* Fight = GetGameStateFight(GEngine->GetWorld());
	const APG2FightKDMinigame* Count = Fight ? Fight->Knockdown : nullptr;
	if (Count && Count->GetKnockedDownBoxer() == Fight->GetBoxerPlayer() && Count->CanTap()
		&& FMath::Abs(Count->GetIndicatorPosition() - 0.5f) < Count->GetAreaWidth() * 0.25f)
		GEngine->GameViewport->InputKey(TEXT("Enter"), IE_Pressed);
	return true;
}

/** As if the player had bought it before the round. */
void TakeBoost(const TArray<FString>& Arguments)
{
	GetGameStateFight(GEngine->GetWorld())->GetBoxerPlayer()->SelectBoost(Arguments[0]);
}

/** Only who has a boxer of his own is offered boosts. */
void OwnBoxer(const TArray<FString>&)
{
	++Cast<UPG2GameInstance>(GEngine->GameInstance)->GetPlayerProfile()->GetMenuMarks().FighterCreatorVisits;
}

/** What a play can't do by touches. */
void AddCommands(const FString& Map)
{
	IConsoleManager& Console = IConsoleManager::Get();
	Console.RegisterConsoleCommand(TEXT("Vanish"), [](const TArray<FString>&) { raise(SIGKILL); });
	Console.RegisterConsoleCommand(TEXT("GetUpWhenDown"),
		[](const TArray<FString>&)
		{ FTicker::GetCoreTicker().AddTicker(FTickerDelegate::CreateStatic(&TapWhenCounted)); });
	Console.RegisterConsoleCommand(TEXT("TakeBoost"), &TakeBoost);
	Console.RegisterConsoleCommand(TEXT("OwnBoxer"), &OwnBoxer);
	const auto Port = static_cast<uint16>(FCString::Atoi(*FNetUrl::GetOption(Map, TEXT("Port"))));
	Console.RegisterConsoleCommand(
		TEXT("HearNonsense"), [Port](const TArray<FString>&) { FLocalPort::SendRandomBytes(Port, 1000); });
}

void WriteMoment(std::ofstream& Out, double Time)
{
	const APG2GameStateFight* Fight = GetGameStateFight(GEngine->GetWorld());
	const UPG2GameInstance* Game = Cast<UPG2GameInstance>(GEngine->GameInstance);
	if (!Fight || !Game || !Game->GetControllerCareer() || !Fight->IsFightPossible())
		return;
	Out << std::fixed << Time << ' ' << static_cast<int32>(Fight->FightState) << ' ' << Fight->RoundIndex << ' '
		<< static_cast<int32>(Game->GetControllerCareer()->GetLastFightResult()) << ' '
		<< (Fight->Clinch && Fight->Clinch->IsActive());
	for (const APG2BoxerFight* Boxer : {Fight->Boxer1, Fight->Boxer2})
		Out << ' ' << GetShare(Boxer->Health, Boxer->TotalHealth) << ' '
			<< GetShare(Boxer->Stamina, Boxer->TotalStamina) << ' ' << Boxer->KDcounter << ' ' << Boxer->ComboCounter
			<< ' ' << (Boxer->FighterProfile ? Boxer->FighterProfile->Boosts.Num() : 0);
	Out << std::endl;
}
}

FFrameLine::FFrameLine()
{
	socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, Ends);
}

void FFrameLine::Close() const
{
	for (const int End : Ends)
		close(End);
}

FGameProcess::FGameProcess(const char* Play, const FString& Map, int LineEnd, const TArray<FString>& Commands)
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
	posix_spawn_file_actions_t Actions;
	posix_spawn_file_actions_init(&Actions);
	posix_spawn_file_actions_adddup2(&Actions, LineEnd, STDIN_FILENO);
	posix_spawn(&Process, "/proc/self/exe", &Actions, nullptr, Arguments.data(), environ);
	posix_spawn_file_actions_destroy(&Actions);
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
	Options.Step = Step;
	// Nobody looks.
	Options.Size = FIntPoint(320, 240);
	Options.Play = FString::FromUtf8(Arguments[2]);
	Options.Map = FString::FromUtf8(Arguments[3]);
	Options.Saved = Options.Shots = FString::FromUtf8(Arguments[4]);
	for (int32 Index = FixedArguments; Index < Count; ++Index)
		IConsoleManager::Get().ProcessUserConsoleInput(FString::FromUtf8(Arguments[Index]));
	AddCommands(Options.Map);
	std::ofstream Out(std::string(Arguments[4]) + "/Fight.txt");
	FTicker::GetCoreTicker().AddTicker(FTickerDelegate::CreateLambda(
		[&Out, Frame = 0](float) mutable
		{
			WriteMoment(Out, Step * Frame++);
			WaitForPartner();
			return true;
		}));
	return FGameHost(Options).Run();
}
