#include "Fight/FightLevel.h"
#include "Fight/PG2RingGirl.h"
#include "World/EngineUtils.h"
#include "World/PlayerController.h"

namespace
{
struct FBreak
{
	FFightLevel Level{2, 10};
	const APG2RingGirl* Girl = nullptr;

	FBreak()
	{
		Level.StartRound();
		Level.WaitFor(EFightState::FS_Break, 12.0f);
		if (const TActorIterator<APG2RingGirl> Found(Level.Game.GetWorld()); Found)
			Girl = *Found;
	}
	bool IsPlayerSeen() const
	{
		const AActor* Camera = Level.Game.GetWorld()->GetFirstPlayerController()->GetViewTarget();
		const FVector Way = Level.GetPlayer().GetSpineLocation() - Camera->GetActorLocation();
		return FVector::DotProduct(Way.GetSafeNormal(), Camera->GetActorForwardVector()) > 0.95f;
	}
	FVector GetPlace() const { return Girl->GetSkeletalMeshComponent()->GetBoneLocation(TEXT("b_pelvis")); }
	bool WaitForGirl(bool bShown, float Seconds)
	{
		for (float Time = 0.0f; Time < Seconds && Girl->IsHidden() == bShown; Time += 0.1f)
			Level.Game.Tick(0.1f);
		return Girl->IsHidden() != bShown;
	}
};
}

TEST(FightBreak, TheRingGirlCrossesTheRing)
{
	FBreak Break;
	ASSERT_TRUE(Break.Girl);
	ASSERT_TRUE(Break.WaitForGirl(true, 15.0f));
	const FVector Start = Break.GetPlace();
	Break.Level.Game.Tick(4.0f, 0.1f);
	EXPECT_GT((Break.GetPlace() - Start).Size(), 300.0f);
	EXPECT_FALSE(Break.IsPlayerSeen());
	EXPECT_TRUE(Break.WaitForGirl(false, 3.0f));
	// Not even for a moment is the ring empty.
	EXPECT_TRUE(Break.IsPlayerSeen());
	EXPECT_TRUE(Break.Level.WaitFor(EFightState::FS_Greeting, 5.0f));
}

TEST(FightBreak, NobodyWalksThroughTheNextRound)
{
	FBreak Break;
	ASSERT_TRUE(Break.Girl);
	Break.Level.Game.Tick(3.0f, 0.1f);
	Break.Level.StartRound();
	EXPECT_FALSE(Break.WaitForGirl(true, 9.0f));
	EXPECT_TRUE(Break.Level.WaitFor(EFightState::FS_Break, 5.0f));
}
