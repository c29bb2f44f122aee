#include "Marketing/MarketingFixture.h"
#include "Marketing/PG2ANZUActionComponent.h"
#include "Marketing/PG2ANZUSlot.h"
#include "Marketing/PG2ControllerANZU.h"

namespace
{
class ArenaAdverts : public FMarketingFixture
{
protected:
	bool IsGoneWith(EANZUActionType Action) const
	{
		AActor* Frame = Game.GetWorld()->SpawnActor<AActor>();
		auto* Component = NewObject<UPG2ANZUActionComponent>(Frame);
		Component->ActionType = Action;
		Component->RegisterComponent();
		return Frame->IsPendingKill();
	}
};
}

TEST_F(ArenaAdverts, LeaveNeitherEmptyPlacesNorTheirFrames)
{
	EXPECT_FALSE(IsGoneWith(EANZUActionType::AAT_DestroyActorWhenSlotInactive));
	Open();
	EXPECT_TRUE(IsGoneWith(EANZUActionType::AAT_DestroyActorWhenSlotInactive));
	EXPECT_FALSE(IsGoneWith(EANZUActionType::AAT_DestroyActorWhenSlotActive));
	EXPECT_TRUE(Game.GetWorld()->SpawnActor<APG2ANZUSlot>()->IsPendingKill());
}

TEST_F(ArenaAdverts, AreCountedByChannelWhateverItsCase)
{
	Open();
	UPG2ControllerANZU& Adverts = *GameInstance->GetControllerANZU();
	for (const TCHAR* Channel : {TEXT("main"), TEXT("MAIN"), TEXT("side")})
	{
		Adverts.OnChannelComplete(Channel);
		Adverts.OnChannelEmpty(Channel, 3);
	}
	EXPECT_EQ(Adverts.CompleteCounts.FindRef(TEXT("Main")), 2);
	EXPECT_EQ(Adverts.EmptyTotals.FindRef(TEXT("Main")), 6);
	EXPECT_EQ(Adverts.EmptyTotals.Num(), 2);
}
