#include "Support/ServerPlay.h"

#include "Core/Clock.h"
#include "Core/Console.h"
#include "Core/Culture/Internationalization.h"
#include "Core/Files/FileHelper.h"
#include "Core/Files/Paths.h"
#include "Core/Log.h"
#include "Game/PG2GameInstance.h"
#include "Object/AssetFiles.h"
#include "Host/GameHost.h"
#include "Server/PG2ControllerServer.h"
#include "Server/PG2ServerConnection.h"
#include "Support/TestGameServer.h"
#include "World/Engine.h"
#include "World/Ticker.h"

#include <cstdlib>
#include <thread>

namespace
{
/**
 * In a play, an hour takes a second. The game waits while the server, who lives in our time, has something to say: at
 * first hardly, since he is quick, and longer in each frame, since he may be busy.
 */
void WaitForServer(int32 MostFrames)
{
	constexpr int32 LongestFrame = 50;
	static int32 Frame = 0;
	const UPG2GameInstance* Game = Cast<UPG2GameInstance>(GEngine->GameInstance);
	const UPG2ControllerServer* Server = Game ? Game->GetControllerServer() : nullptr;
	FServerConnection* const Connection = Server ? Server->GetConnection() : nullptr;
	// Between two attempts to reach him, the game itself lets time pass.
	const EServerConnectionState State =
		Connection ? Connection->GetSocket().GetState() : EServerConnectionState::WaitingForReconnect;
	const bool bTries = State != EServerConnectionState::WaitingForReconnect
		&& State != EServerConnectionState::WaitingForQuickReconnect;
	const bool bDue = bTries && (!Server->IsCheckedIn() || Connection->GetQueue().GetPendingCount() > 0);
	Frame = bDue ? Frame + 1 : 0;
	if (Frame < MostFrames)
		std::this_thread::sleep_for(std::chrono::milliseconds(FMath::Min(Frame, LongestFrame)));
}
}

FServerNearby::FServerNearby(
	const FTestGameServer& Server, const FTestCertificate& Certificate, const FString& Saved, int32 MostFrames)
	: Waiter(FTicker::GetCoreTicker().AddTicker(FTickerDelegate::CreateLambda(
		[MostFrames](float)
		{
			WaitForServer(MostFrames);
			return true;
		})))
{
	FFileHelper::SaveUtf8ToFile(Certificate.Pem, *(Saved / TEXT("kelpca.pem")));
	FFileHelper::SaveStringToFile(
		FString::Printf(TEXT("[ServerConnection]\nAddress_PROD=localhost\nPort=%d\n"), Server.GetPort()),
		*(Saved / TEXT("Config/Game.ini")));
}

FServerNearby::~FServerNearby()
{
	FTicker::GetCoreTicker().RemoveTicker(Waiter);
}

int RunServerPlay(
	FTestGameServer& Server, const FTestCertificate& Certificate, const TCHAR* Play, TOptional<float> Step)
{
	const FString Saved = FPaths::ProjectSavedDir();
	// Other tests may have had other texts.
	FInternationalization::Get().SetCurrentCulture(TEXT("en"));
	FHostOptions Options;
	const char* const Pictures = std::getenv("PICTURES");
	const TCHAR* const Painted = TEXT("Build/dev/Content");
	if (Pictures)
	{
		FAssetFiles::Mount(Painted);
		// Without what the build painted, the log would be full of it.
		FLog::SetPrinted(ELogVerbosity::Warning);
	}
	Options.bHeadless = true;
	Options.Step = Step;
	Options.bInCompany = true;
	Options.Play = FString(TEXT("Tests/Play/Server/")) + Play;
	Options.Saved = Saved;
	Options.Shots = Pictures ? FString::FromUtf8(Pictures) : Saved;
	// Pictures that nobody looks at needn't be the finest.
	Options.Painter = Pictures ? EPainter::Best : EPainter::Processor;
	const FServerNearby Nearby(Server, Certificate, Saved);
	const int Status = FGameHost(Options).Run();
	FGraphicsCard::Want(EPainter::Best);
	FLog::SetPrinted(ELogVerbosity::Fatal);
	if (Pictures)
		FAssetFiles::Unmount(Painted);
	FClock::Restart();
	// Plays may have changed the settings.
	IConsoleManager::Get().ProcessUserConsoleInput(TEXT("config.Set"));
	return Status;
}
