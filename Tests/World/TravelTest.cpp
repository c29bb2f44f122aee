#include "Support/ErrorLog.h"
#include "Support/GameFixture.h"
#include "World/GameplayStatics.h"
#include "World/TestActors.h"

TEST(Travel, HappensWhenTheFrameIsOver)
{
	FGameFixture Game;
	const FString Gym = Game.WriteLevel(TEXT("Gym"), R"({ "actors": [ { "class": "TestActor", "name": "Bag" } ] })");
	UTestGameInstance* Instance = Game.Start<UTestGameInstance>(Gym);
	const TWeakObjectPtr<UWorld> Old = Game.GetWorld();
	const TWeakObjectPtr<AActor> Bag = Game.FindActor(TEXT("Bag"));
	FTimerHandle Handle;
	Old->GetTimerManager().SetTimer(
		Handle, [] { FAIL() << "The timer has outlived its level"; }, 0.2f);

	const FString Ring = Game.WriteLevel(TEXT("Ring"), R"({ "gameMode": "TestGameMode" })");
	UGameplayStatics::OpenLevel(Bag.Get(), TEXT("Nowhere"));
	UGameplayStatics::OpenLevel(Bag.Get(), FName(Ring), TEXT("Round=3"));
	EXPECT_EQ(Game.GetWorld(), Old.Get());

	Game.Tick(0.1f);
	EXPECT_FALSE(Old.IsValid());
	EXPECT_FALSE(Bag.IsValid());
	EXPECT_EQ(GEngine->GameInstance, Instance);
	// Names keep the spelling in which the program met them first.
	EXPECT_TRUE(Game.GetWorld()->GetMapName() == TEXT("Ring"));
	ASSERT_TRUE(Game.GetWorld()->GetAuthGameMode<ATestGameMode>());
	EXPECT_TEXT(Game.GetWorld()->GetAuthGameMode()->OptionsString, TEXT("Round=3"));
	Game.Tick(0.5f, 0.1f);
}

TEST(Travel, KnowsTheWayBackAndIgnoresWrongAddresses)
{
	FGameFixture Game;
	Game.Start(TEXT("Nowhere"));
	EXPECT_TEXT(Game.GetWorld()->GetMapName(), TEXT("Empty"));

	const FString Backyard = Game.WriteLevel(TEXT("Backyard"), "{}");
	const FString Broken = Game.WriteLevel(TEXT("Broken"), "{ \"actors\": ");
	const TPair<FString, FString> Ways[] = {
		{TEXT("/game/maps/start"), TEXT("Start")},
		{Backyard, TEXT("Backyard")},
		{TEXT("0.0.0.0 -game"), TEXT("Backyard")},
		{Broken, TEXT("Backyard")},
		{TEXT("?closed"), TEXT("Start")},
		{Backyard, TEXT("Backyard")},
		{TEXT("START?Listen"), TEXT("Start")},
	};
	for (const auto& [Url, Level] : Ways)
	{
		GEngine->SetClientTravel(Game.GetWorld(), *Url);
		Game.Tick(0.1f);
		EXPECT_TEXT(Game.GetWorld()->GetMapName(), Level);
	}
}

TEST(Travel, WhatIsWrongInALevelIsNamedAndLeftOut)
{
	FGameFixture Game;
	FErrorLog Errors;
	Game.Start(Game.WriteLevel(TEXT("Ring"), R"({ "gameMode": "Ring", "actors": [
		{ "class": "Bell", "name": "Bell" },
		{ "class": "TestActor", "name": "Table", "properties": { "Rounds": "many", "Tags": ["Wood", "Round"] },
			"root": { "RelativeLocation": { "X": 5 }, "Colour": "red" } }
	] })"));

	const ATestActor* Table = Game.FindActor<ATestActor>(TEXT("Table"));
	ASSERT_TRUE(Table);
	EXPECT_EQ(Table->Rounds, 3);
	EXPECT_TRUE(Table->ActorHasTag(TEXT("Round")));
	EXPECT_EQ(Table->GetActorLocation(), FVector(5.0f, 0.0f, 0.0f));
	EXPECT_EQ(Game.FindActor(TEXT("Bell")), nullptr);

	const TCHAR* const Expected[] = {
		TEXT("Ring.map.json: gameMode: \"Ring\" is no GameMode."),
		TEXT("Ring.map.json: actors[0]: class: \"Bell\" is no Actor."),
		TEXT("Ring.map.json: actors[1]: Rounds: \"many\" doesn't fit."),
		TEXT("Ring.map.json: actors[1]: Colour: TestComponent has no such property."),
	};
	ASSERT_EQ(Errors.Num(), GetArrayCount(Expected));
	for (int32 Index = 0; Index < Errors.Num(); ++Index)
		EXPECT_TRUE(Errors[Index].EndsWith(Expected[Index])) << Errors[Index].ToUtf8();
}
