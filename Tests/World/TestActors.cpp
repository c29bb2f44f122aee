#include "World/TestActors.h"

#include "World/World.h"

FString UTestGameInstance::TakeJournal()
{
	const FString Text = FString::Join(Journal, TEXT(", "));
	Journal.Empty();
	return Text;
}

static void NoteIn(const UObject* Object, const FString& Line)
{
	const UWorld* World = Object->GetWorld();
	if (UTestGameInstance* Instance = World ? Cast<UTestGameInstance>(World->GetGameInstance()) : nullptr)
		Instance->Journal.Add(Line);
}

void UTestComponent::InitializeComponent()
{
	NoteIn(this, TEXT("part initialized"));
}

void UTestComponent::BeginPlay()
{
	NoteIn(this, TEXT("part begins"));
}

void UTestComponent::TickComponent(float DeltaTime)
{
	NoteIn(this, TEXT("part ticks"));
}

void UTestComponent::EndPlay(const EEndPlayReason::Type Reason)
{
	NoteIn(this, TEXT("part ends"));
}

ATestActor::ATestActor()
{
	PrimaryActorTick.bCanEverTick = true;
	RootComponent = CreateDefaultSubobject<UTestComponent>(TEXT("Part"));
}

void ATestActor::Note(const TCHAR* Event)
{
	NoteIn(this, GetName() + TEXT(" ") + Event);
}

void ATestActor::PostInitializeComponents()
{
	Super::PostInitializeComponents();
	Note(TEXT("initialized"));
}

void ATestActor::BeginPlay()
{
	Super::BeginPlay();
	Note(TEXT("begins"));
}

void ATestActor::Tick(float DeltaSeconds)
{
	Super::Tick(DeltaSeconds);
	Age += DeltaSeconds;
	Note(TEXT("ticks"));
}

void ATestActor::EndPlay(const EEndPlayReason::Type Reason)
{
	Note(Reason == EEndPlayReason::Destroyed ? TEXT("ends") : TEXT("ends with its level"));
	Super::EndPlay(Reason);
}

void ATestActor::Destroyed()
{
	Note(TEXT("destroyed"));
	Super::Destroyed();
}

bool ATestPlayer::InputTouch(int32 FingerIndex, ETouchType::Type Type, const FVector2D& Location, float Force)
{
	Journal.Add(FString::Printf(TEXT("finger %d %d (%.0f, %.0f)"), FingerIndex, Type, Location.X, Location.Y));
	return true;
}

bool ATestPlayer::InputKey(const FKey& Key, EInputEvent Event)
{
	Journal.Add(Key.ToString());
	return true;
}

void ATestPlayer::TickPlayerInput(float DeltaTime, bool bGamePaused)
{
	Journal.Add(bGamePaused ? TEXT("paused") : TEXT("tick"));
}

ATestGameMode::ATestGameMode()
{
	PlayerControllerClass = ATestPlayer::StaticClass();
	DefaultPawnClass = ATestPawn::StaticClass();
	HUDClass = nullptr;
}

void ATestGameMode::PostLogin(APlayerController* NewPlayer)
{
	Super::PostLogin(NewPlayer);
	NoteIn(this, HasMatchStarted() ? TEXT("late login") : TEXT("login"));
}

void ATestGameMode::HandleMatchHasStarted()
{
	Super::HandleMatchHasStarted();
	NoteIn(this, TEXT("match starts"));
}
