#include "Object/StrongObjectPtr.h"
#include "Support/GameFixture.h"
#include "World/EngineUtils.h"
#include "World/TestActors.h"
#include "World/WorldSettings.h"

namespace
{
constexpr const char* TwoActors = R"({ "gameMode": "TestGameMode",
	"actors": [ { "class": "TestActor", "name": "A" }, { "class": "TestActor", "name": "B" } ] })";
}

TEST(World, TellsItsActorsOfEveryStepInOrder)
{
	FGameFixture Game;
	UTestGameInstance* Instance = Game.Start<UTestGameInstance>(Game.WriteLevel(TEXT("Two"), TwoActors));
	EXPECT_TEXT(Instance->TakeJournal(),
		TEXT("Init, part initialized, A initialized, part initialized, B initialized, login, "
			 "part begins, A begins, part begins, B begins, match starts"));

	Game.FindActor<ATestActor>(TEXT("B"))->FindComponentByClass<UTestComponent>()->PrimaryComponentTick.bCanEverTick =
		true;
	Game.Tick(0.1f);
	EXPECT_TEXT(Instance->TakeJournal(), TEXT("A ticks, B ticks, part ticks"));

	Game.FindActor<ATestActor>(TEXT("B"))->PrimaryActorTick.TickGroup = TG_PostUpdateWork;
	Game.FindActor<ATestActor>(TEXT("A"))->PrimaryActorTick.TickGroup = TG_PostUpdateWork;
	Game.Tick(0.1f);
	EXPECT_TEXT(Instance->TakeJournal(), TEXT("part ticks, A ticks, B ticks"));

	Game.FindActor(TEXT("A"))->Destroy();
	EXPECT_TEXT(Instance->TakeJournal(), TEXT("A ends, part ends, A destroyed"));
	const TStrongObjectPtr<UTestGameInstance> Kept(Instance);
	Game.Stop();
	EXPECT_TEXT(Instance->TakeJournal(), TEXT("B ends with its level, part ends, B destroyed, Shutdown"));
}

TEST(World, TimeSlowsDownAndStops)
{
	FGameFixture Game;
	Game.Start<UTestGameInstance>(Game.WriteLevel(TEXT("Two"), TwoActors));
	UWorld* World = Game.GetWorld();
	ATestActor* A = Game.FindActor<ATestActor>(TEXT("A"));
	ATestActor* B = Game.FindActor<ATestActor>(TEXT("B"));
	A->CustomTimeDilation = 2.0f;
	B->PrimaryActorTick.bTickEvenWhenPaused = true;

	int32 LevelSeconds = 0, GameSeconds = 0;
	FTimerHandle LevelTimer, GameTimer;
	World->GetTimerManager().SetTimer(
		LevelTimer, [&] { ++LevelSeconds; }, 1.0f, true);
	World->GetGameInstance()->GetTimerManager().SetTimer(
		GameTimer, [&] { ++GameSeconds; }, 1.0f, true);

	World->GetWorldSettings()->TimeDilation = 0.5f;
	Game.Tick(2.0f, 0.1f);
	EXPECT_FLOAT_EQ(World->GetTimeSeconds(), 1.0f);
	EXPECT_NEAR(A->Age, 2.0f, 0.001f);
	EXPECT_NEAR(B->Age, 1.0f, 0.001f);

	World->GetFirstPlayerController()->SetPause(true);
	Game.Tick(2.0f, 0.1f);
	EXPECT_FLOAT_EQ(World->GetTimeSeconds(), 1.0f);
	EXPECT_FLOAT_EQ(World->GetRealTimeSeconds(), 4.0f);
	EXPECT_NEAR(A->Age, 2.0f, 0.001f);
	EXPECT_NEAR(B->Age, 2.0f, 0.001f);
	EXPECT_EQ(LevelSeconds, 1);
	EXPECT_EQ(GameSeconds, 4);
}

TEST(World, ActorsComeAndGoWhileOthersAreWalked)
{
	FGameFixture Game;
	UTestGameInstance* Instance = Game.Start<UTestGameInstance>(Game.WriteLevel(TEXT("Two"), TwoActors));
	UWorld* World = Game.GetWorld();
	Instance->TakeJournal();

	int32 Seen = 0;
	for (TActorIterator<ATestActor> Actor(World); Actor; ++Actor)
	{
		++Seen;
		Game.FindActor(TEXT("B"))->Destroy();
		World->SpawnActor<ATestActor>();
	}
	EXPECT_EQ(Seen, 1);
	EXPECT_EQ(World->SpawnActor<AActor>(UTestGameInstance::StaticClass()), nullptr);
	EXPECT_EQ(World->SpawnActor<AActor>(nullptr), nullptr);
}

TEST(World, PartsFollowWhatTheyAreAttachedTo)
{
	FGameFixture Game;
	Game.Start<UTestGameInstance>(Game.WriteLevel(TEXT("Two"), TwoActors));
	AActor* Boxer = Game.FindActor(TEXT("A"));
	AActor* Glove = Game.FindActor(TEXT("B"));
	Boxer->SetActorLocationAndRotation(FVector(100.0f, 0.0f, 0.0f), FRotator(0.0f, 90.0f, 0.0f));
	Glove->SetActorLocation(FVector(100.0f, 50.0f, 0.0f));

	Glove->AttachToActor(Boxer, FAttachmentTransformRules::KeepWorldTransform);
	EXPECT_TRUE(Glove->GetActorLocation().Equals(FVector(100.0f, 50.0f, 0.0f), 0.01f));
	Boxer->SetActorLocationAndRotation(FVector(), FRotator());
	EXPECT_TRUE(Glove->GetActorLocation().Equals(FVector(50.0f, 0.0f, 0.0f), 0.01f));

	Boxer->Destroy();
	EXPECT_TRUE(Glove->GetActorLocation().Equals(FVector(50.0f, 0.0f, 0.0f), 0.01f));
	EXPECT_EQ(Glove->GetRootComponent()->GetAttachParent(), nullptr);
}
