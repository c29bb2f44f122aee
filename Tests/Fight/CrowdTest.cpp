#include "Fight/FightLevel.h"
#include "Fight/PG2CrowdManager.h"
#include "Object/AssetLoading.h"
#include "World/EngineUtils.h"
#include "World/ParticleSystemComponent.h"
#include "World/StaticMeshActor.h"

TEST(Crowd, LooksUpForSomethingBetter)
{
	FFightLevel Level;
	UWorld& World = *Level.Game.GetWorld();
	const TActorIterator<APG2CrowdManager> Crowd(&World);
	ASSERT_TRUE(Crowd && (*Crowd)->Flashes);
	const auto CountPictures = [&]
	{
		int32 Count = 0;
		for (const AActor* Actor : World.GetActors())
		{
			for (const UActorComponent* Component : Actor->GetComponents())
			{
				const UParticleSystemComponent* Effect = Cast<UParticleSystemComponent>(Component);
				Count += Effect && Effect->Template == (*Crowd)->Flashes;
			}
		}
		return Count;
	};

	APG2BoxerFight& Player = Level.GetPlayer();
	const auto ShowOff = [&](EBoxerShowOffType Type) { Player.OnShowOff.Broadcast(&Player, Type); };
	(*Crowd)->SetActorHiddenInGame(true);
	ShowOff(EBoxerShowOffType::EBSOT_HaymakerHit);
	(*Crowd)->SetActorHiddenInGame(false);
	ShowOff(EBoxerShowOffType::EBSOT_Hit);
	EXPECT_EQ(CountPictures(), 0);
	ShowOff(EBoxerShowOffType::EBSOT_HaymakerHit);
	ShowOff(EBoxerShowOffType::EBSOT_HaymakerHit);
	EXPECT_EQ(CountPictures(), 1);
	ShowOff(EBoxerShowOffType::EBSOT_SpecialMoveSuccess);
	EXPECT_EQ(CountPictures(), 2);
}

TEST(Crowd, CanBeSentHomeFromTheArena)
{
	FFightLevel Level;
	UWorld& World = *Level.Game.GetWorld();
	World.SpawnActor(StaticLoadClass(AActor::StaticClass(), nullptr, TEXT("PG2Arena")));
	const TActorIterator<AStaticMeshActor> People(&World);
	ASSERT_TRUE(People && !(*People)->IsHidden());
	Level.Fight->CrowdRemove();
	EXPECT_TRUE((*People)->IsHidden());
}
