#include "Career/PG2ControllerCareer.h"

#include "Boxer/PG2BoxerFeatures.h"
#include "Career/PG2NewCareer.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2ControllerItems.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Shared/PG2Utils.h"

namespace
{
const TCHAR* const SpecialMovePrefix = TEXT("SPECIALMOVE_");

/** "Item gloves_1" names one item, "Set night_1" the three of a set that is complete. */
TArray<const FCustomizable*> FindRewardItems(const UPG2ControllerItems& Catalogue, FString Reward)
{
	TArray<const FCustomizable*> Items;
	if (Reward.RemoveFromStart(TEXT("Item ")))
	{
		if (const FCustomizable* Item = Catalogue.FindItem(Reward))
			Items.Add(Item);
	}
	else if (Reward.RemoveFromStart(TEXT("Set ")))
	{
		const FCustomizableSet* Set = Catalogue.FindCustomizableSet(Reward);
		for (int32 Index = 0; Set && Index < FCustomizableSet::ItemCount; ++Index)
		{
			if (!Set->Items[Index])
				return {};
			Items.Add(Set->Items[Index]);
		}
	}
	return Items;
}

/** Calls back with every reward text of a stage. */
template <typename Visitor>
void VisitRewards(const FCareerStageSettings& Stage, const Visitor& Visit)
{
	for (const FCareerEventSettings& Tier : Stage.Tiers)
	{
		for (const FEventOpponent& Opponent : Tier.Opponents)
		{
			for (const FString& Reward : Opponent.Rewards)
				Visit(Reward);
		}
		for (const FString& Reward : Tier.BaseRewards)
			Visit(Reward);
	}
}

TArray<FString> FindSpecialMoves(const FCareerStageSettings& Stage, bool bIncludeStageUnlocks)
{
	TArray<FString> Moves;
	const auto AddMoves = [&Moves](const FString& Text, const TCHAR* Separator)
	{
		for (const FString& Word : PG2Utils::SplitString(Text, Separator, true, true))
		{
			if (Word.StartsWith(SpecialMovePrefix))
				Moves.AddUnique(Word);
		}
	};
	VisitRewards(Stage, [&AddMoves](const FString& Reward) { AddMoves(Reward, TEXT(" ")); });
	if (bIncludeStageUnlocks)
		AddMoves(Stage.ItemsUnlock, TEXT(","));
	return Moves;
}

/** What the inventory says of an item that the career gives. */
void SetItemState(UPG2FighterProfile& Fighter, const FCustomizable* Item, bool bUnlocked, int32 StageNumber)
{
	FFighterInventoryItem* State = Fighter.FindInventoryItem(Item);
	if (!State)
		return;
	// Nobody loses what he has, wherever it came from.
	bUnlocked |= State->IsOwned();
	State->bPremiumLocked = !bUnlocked && StageNumber == 0;
	if (bUnlocked || StageNumber == 0)
		return State->SetMark(bUnlocked, FString(), FString());
	const FString Number = FString::FromInt(StageNumber);
	State->SetMark(false,
		NSLOCTEXT("CAREER", "UNLOCKABLE IN STAGE", "UNLOCKABLE IN STAGE").ToString() + TEXT(" ") + Number,
		TEXT("CAREER ") + Number);
}
}

void UPG2ControllerCareer::RefreshCareerItemStates() const
{
	const UPG2ControllerItems* Catalogue = GameInstance->GetControllerItems();
	UPG2FighterProfile* Fighter = GetCurrentFighter();
	if (!Catalogue || !Fighter)
		return;
	for (int32 Chapter = 0; Chapter < GetChapterCount(); ++Chapter)
	{
		for (int32 Place = 0; Place < GetStageCount(Chapter, true); ++Place)
		{
			const FCareerStageSettings& Stage = *newCareerManager->FindStage(Chapter, Place);
			const int32 OpenNumber = IsChapterUnlocked(Chapter) ? Stage.ProgressNumber : 0;
			for (int32 Tier = 0; Tier < CareerTierCount; ++Tier)
			{
				const bool bWon = newCareerManager->GetStageTierProgress(Chapter, Place, Tier) > 0;
				for (const FEventOpponent& Opponent : Stage.Tiers[Tier].Opponents)
				{
					for (const FString& Reward : Opponent.Rewards)
					{
						for (const FCustomizable* Item : FindRewardItems(*Catalogue, Reward))
							SetItemState(
								*Fighter, Item, bWon && !Stage.IsSideEvent(), Stage.IsSideEvent() ? 0 : OpenNumber);
					}
				}
			}
			for (const FString& ItemUID : PG2Utils::SplitString(Stage.ItemsUnlock, TEXT(","), true, true))
				SetItemState(*Fighter, Catalogue->FindItem(ItemUID), IsStageUnlocked(Chapter, Place), OpenNumber);
		}
	}
}

void UPG2ControllerCareer::RefreshSetItemStates() const
{
	const UPG2ControllerItems* Catalogue = GameInstance->GetControllerItems();
	UPG2FighterProfile* Fighter = GetCurrentFighter();
	if (!Catalogue || !Fighter)
		return;
	const auto SetState = [Fighter](const FCustomizable& Item, bool bUnlocked)
	{
		if (FFighterInventoryItem* State = Fighter->FindInventoryItem(&Item))
		{
			State->bPremiumLocked = !bUnlocked;
			State->SetMark(bUnlocked, FString(), FString());
		}
	};
	for (const FCustomizable& Body : Catalogue->Bodies)
	{
		SetState(Body, true);
		for (int32 Index = 0; Body.OwningSet && Index < FCustomizableSet::ItemCount; ++Index)
		{
			if (const FCustomizable* Item = Body.OwningSet->Items[Index])
				SetState(*Item, Fighter->HasInventoryItem(Item->ItemUID));
		}
	}
}

TArray<FString> UPG2ControllerCareer::UnlockCareerSpecialMoves(bool bIncludeStageUnlocks) const
{
	TArray<FString> Unlocked;
	UPG2FighterProfile* Fighter = GetCurrentFighter();
	for (int32 Chapter = 0; Fighter && Chapter < GetChapterCount(); ++Chapter)
	{
		for (int32 Stage = 0; Stage < GetStageCount(Chapter, true); ++Stage)
		{
			if (!IsStageUnlocked(Chapter, Stage))
				continue;
			for (const FString& Move :
				FindSpecialMoves(*newCareerManager->FindStage(Chapter, Stage), bIncludeStageUnlocks))
			{
				Unlocked.AddUnique(Move);
				if (Fighter->HasSpecialMove(Move))
					continue;
				Fighter->AddSpecialMove(Move);
				if (UPG2ControllerAnalytics* Analytics = GameInstance->GetControllerAnalytics())
					Analytics->LogEvent(TEXT("profile.unlockSpecialMove"), {.Texts = {{TEXT("name"), Move}}});
			}
		}
	}
	return Unlocked;
}

void UPG2ControllerCareer::CollectSpecialMoveStages(
	TArray<FString>& OutLockedIds, TMap<FString, int32>& OutStageById) const
{
	for (int32 Chapter = 0; Chapter < GetChapterCount(); ++Chapter)
	{
		for (int32 Place = 0; Place < GetStageCount(Chapter, true); ++Place)
		{
			const FCareerStageSettings& Stage = *newCareerManager->FindStage(Chapter, Place);
			for (const FString& Move : FindSpecialMoves(Stage, true))
			{
				OutStageById.Add(Move, Stage.ProgressNumber);
				if (!IsStageUnlocked(Chapter, Place))
					OutLockedIds.Add(Move);
			}
		}
	}
}

bool UPG2ControllerCareer::IsSuperFocusAvailable() const
{
	return (PG2Features::FindLocked(*this) & PG2Features::SuperFocus) == 0;
}
