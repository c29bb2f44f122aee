#include "World/Engine.h"

#include "Core/Async.h"
#include "Core/Console.h"
#include "Core/Log.h"
#include "Core/Modules/ModuleManager.h"
#include "Net/NetDriver.h"
#include "Net/NetUrl.h"
#include "Object/AssetLoading.h"
#include "Object/GarbageCollection.h"
#include "UI/Widgets/WidgetScreen.h"
#include "World/CheatManager.h"
#include "World/GameMode.h"
#include "World/GameState.h"
#include "World/GameViewportClient.h"
#include "World/HUD.h"
#include "World/LevelFile.h"
#include "World/Pawn.h"
#include "World/PlayerController.h"
#include "World/Tickable.h"
#include "World/Ticker.h"
#include "World/World.h"

DEFINE_LOG_CATEGORY_STATIC(LogEngine, Log, All);

UEngine* GEngine = nullptr;

static const FAutoConsoleCommand OpenCommand(TEXT("open"), TEXT("Opens a level: open Name?Option=1"),
	[](const TArray<FString>& Arguments)
	{
		if (GEngine && !Arguments.IsEmpty())
			GEngine->SetClientTravel(GEngine->GetWorld(), *Arguments[0]);
	});

namespace
{
constexpr float SecondsBetweenCollections = 60.0f;
}

void UEngine::Start(const FString& Url)
{
	check(!GEngine);
	GEngine = this;
	AddToRoot();
	FModuleManager::Get().StartModules();
	GameInstance =
		NewObject<UGameInstance>(this, GameInstanceClass ? GameInstanceClass.Get() : UGameInstance::StaticClass());
	GameInstance->Init();
	OpenLevel(Url);
}

void UEngine::Tick(float DeltaSeconds)
{
	ProcessGameThreadTasks();
	FStreamableManager::Tick();
	FTicker::GetCoreTicker().Tick(DeltaSeconds);
	GameInstance->GetTimerManager().Tick(DeltaSeconds);
	GetWorld()->Tick(DeltaSeconds);
	FTickableGameObject::TickObjects(GetWorld()->GetDeltaSeconds(), GetWorld()->IsPaused());
	FWidgetScreen::Get().Tick(DeltaSeconds);

	if (TravelUrl.IsEmpty() && !Host)
		GameInstance->FinishFrame();
	if (!TravelUrl.IsEmpty())
		OpenLevel(MoveTemp(TravelUrl));
	else if (Host)
		WaitForHost();
	SecondsToCollection -= DeltaSeconds;
	if (SecondsToCollection <= 0.0f)
	{
		SecondsToCollection = SecondsBetweenCollections;
		CollectGarbage();
	}
}

void UEngine::Draw(UCanvas* Canvas)
{
	if (GameViewport)
		GameViewport->Draw(Canvas, GameInstance->GetFirstLocalPlayerController());
}

void UEngine::Shutdown()
{
	Host.Reset();
	CloseLevel(EEndPlayReason::Quit);
	GameInstance->Shutdown();
	GameInstance = nullptr;
	FModuleManager::Get().ShutdownModules();
	RemoveFromRoot();
	GEngine = nullptr;
}

bool UEngine::Exec(UWorld* World, const TCHAR* Command)
{
	APlayerController* Player = World ? World->GetFirstPlayerController() : nullptr;
	UObject* const Targets[] = {Player, Player ? Player->GetPawn() : nullptr, Player ? Player->GetHUD() : nullptr,
		Player ? Player->CheatManager : nullptr, World, World ? World->GetAuthGameMode() : nullptr,
		World ? World->GetGameState() : nullptr, GameInstance};
	for (UObject* Target : Targets)
	{
		if (Target && Target->CallFunctionByNameWithArguments(Command))
			return true;
	}
	return IConsoleManager::Get().ProcessUserConsoleInput(Command);
}

void UEngine::OpenLevel(FString Url)
{
	FString Name = Url, Options;
	Url.Split(TEXT("?"), &Name, &Options);
	TravelUrl.Empty();
	Host.Reset();

	FLevelFile File;
	if (FNetUrl::IsAddress(Name))
		Host = FNetDriver::Join(Name);
	const bool bLoaded = !Host && File.Load(Name.IsEmpty() ? GameDefaultMap : Name);
	// The player stays in the level that is open. At the start there is none yet, and an empty one has to do.
	if (bLoaded || !GetWorld())
		ChangeWorld(File, Options);
}

bool UEngine::HasLevel() const
{
	return GetWorld()->GetMapName() != FLevelFile().Name;
}

void UEngine::WaitForHost()
{
	Host->Receive();
	FLevelFile File;
	// A host says where he plays, but he doesn't choose what this machine shows.
	if (Host->IsReady() && File.Load(Host->GetLevel()) && File.IsOpenToGuests())
		return ChangeWorld(File, FString());
	if (!Host->HasFailed() && !Host->IsReady())
		return;
	PG_LOG(LogEngine, Warning, TEXT("The other machine can't be joined."));
	Host.Reset();
}

void UEngine::ChangeWorld(const FLevelFile& File, const FString& Options)
{
	TSharedPtr<FNetDriver> Entered;
	if (Host && Host->IsReady())
		std::swap(Entered, Host);
	CloseLevel(EEndPlayReason::LevelTransition);
	CollectGarbage();
	GameInstance->World = NewObject<UWorld>(GameInstance, FName(File.Name));
	// Who waits for a friend doesn't want to play alone, which would count.
	if (GameInstance->World->Open(GameInstance, File, Options, Entered))
		return;
	CloseLevel(EEndPlayReason::LevelTransition);
	OpenLevel(FString());
}

void UEngine::CloseLevel(EEndPlayReason::Type Reason)
{
	FWidgetScreen::Get().RemoveAll();
	if (UWorld* World = GetWorld())
		World->Close(Reason);
	GameInstance->World = nullptr;
}
