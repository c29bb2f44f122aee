#include "Support/GameFixture.h"
#include "World/GameplayStatics.h"
#include "World/TestActors.h"

TEST(Travel, HappensWhenTheFrameIsOver)
{
	FGameFixture Game;
	const FString Gym = Game.WriteLevel("Gym", R"({ "actors": [ { "class": "TestActor", "name": "Bag" } ] })");
	UTestGameInstance* Instance = Game.Start<UTestGameInstance>(Gym);
	const TWeakObjectPtr<UWorld> Old = Game.GetWorld();
	const TWeakObjectPtr<AActor> Bag = Game.FindActor(TEXT("Bag"));
	FTimerHandle Handle;
	Old->GetTimerManager().SetTimer(
		Handle, [] { FAIL() << "The timer has outlived its level"; }, 0.2f);

	const FString Ring = Game.WriteLevel("Ring", R"({ "gameMode": "TestGameMode" })");
	UGameplayStatics::OpenLevel(Bag.Get(), TEXT("Nowhere"));
	UGameplayStatics::OpenLevel(Bag.Get(), FName(Ring), TEXT("Round=3"));
	EXPECT_EQ(Game.GetWorld(), Old.Get());

	Game.Tick(0.1f);
	EXPECT_FALSE(Old.IsValid());
	EXPECT_FALSE(Bag.IsValid());
	EXPECT_EQ(GEngine->GameInstance, Instance);
	EXPECT_TEXT(Game.GetWorld()->GetMapName(), TEXT("Ring"));
	ASSERT_TRUE(Game.GetWorld()->GetAuthGameMode<ATestGameMode>());
	EXPECT_TEXT(Game.GetWorld()->GetAuthGameMode()->OptionsString, TEXT("Round=3"));
	Game.Tick(0.5f, 0.1f);
}

TEST(Travel, KnowsTheWayBackAndIgnoresWrongAddresses)
{
	FGameFixture Game;
	Game.Start(TEXT("Nowhere"));
	EXPECT_TEXT(Game.GetWorld()->GetMapName(), TEXT("Empty"));

	const FString Gym = Game.WriteLevel("Gym", "{}");
	const FString Broken = Game.WriteLevel("Broken", "{ \"actors\": ");
	const TPair<FString, FString> Ways[] = {
		{TEXT("/game/maps/start"), TEXT("Start")},
		{Gym, TEXT("Gym")},
		{TEXT("0.0.0.0 -game"), TEXT("Gym")},
		{Broken, TEXT("Gym")},
		{TEXT("?closed"), TEXT("Start")},
		{Gym, TEXT("Gym")},
		{TEXT("START?Listen"), TEXT("Start")},
	};
	for (const auto& [Url, Level] : Ways)
	{
		GEngine->SetClientTravel(Game.GetWorld(), *Url);
		Game.Tick(0.1f);
		EXPECT_TEXT(Game.GetWorld()->GetMapName(), Level);
	}
}
