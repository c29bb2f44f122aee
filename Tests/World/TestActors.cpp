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

ATestGameMode::ATestGameMode()
{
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
