#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2ControllerItems.h"
#include "Lottery/PG2DailyLotteryManager.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"

using EKind = EDailyLotteryRewardKind;

static const TCHAR* const Source = TEXT("Lottery");

FDailyLotterySingleCard* UPG2DailyLotteryManager::PickCardOption(FDailyLotteryCard& Options, EDailyLotteryDraw Draw,
	UPG2PlayerProfile* Profile, const TArray<TSharedPtr<FDailyLotteryReward>>& Excluded) const
{
	const bool bForShow = Draw == EDailyLotteryDraw::Advertise;
	const bool bRested = Profile && Profile->GetCondition() >= Profile->GetMaxCondition();
	const auto IsSkipped = [&](FDailyLotterySingleCard& Option)
	{
		if (!Option.Reward || (bForShow && !Option.OptionFlag2))
			return true;
		if (bForShow)
			return PruneOwnedReward(Profile, *Option.Reward);
		if (PruneOwnedReward(Profile, *Option.Reward))
			Option.Available = false;
		return !Option.Available || (Option.Reward->Kind == EKind::Condition && bRested)
			|| (Draw == EDailyLotteryDraw::StorePack && Excluded.Contains(Option.Reward));
	};

	double Total = 0.0;
	TArray<FDailyLotterySingleCard*> Candidates;
	for (FDailyLotterySingleCard& Option : Options)
	{
		if (IsSkipped(Option))
			continue;
		Candidates.Add(&Option);
		Total += Option.GetChance();
	}
	const double Target = static_cast<float>(Total) * FMath::FRand();
	double Sum = 0.0;
	for (FDailyLotterySingleCard* Option : Candidates)
	{
		Sum += Option->GetChance();
		if (Sum >= Target && (Option->GetChance() > 0.0f || Total <= 0.0))
			return Option;
	}
	return nullptr;
}

/** True when the player has it already. */
bool UPG2DailyLotteryManager::PruneOwnedReward(UPG2PlayerProfile* Profile, FDailyLotteryReward& Reward) const
{
	const UPG2FighterProfile* Fighter = Profile ? Profile->GetCurrentFighter() : nullptr;
	if (Reward.Kind == EKind::Item)
	{
		const FString& UID = static_cast<FDailyLotteryRewardItem&>(Reward).ItemUID;
		const FCustomizable* Item = GameInstance->GetControllerItems()->FindItem(UID);
		return Item && Fighter && Fighter->HasItem(Item->Category, UID);
	}
	if (Reward.Kind == EKind::SpecialMove)
	{
		const FString& UID = static_cast<FDailyLotteryRewardSpecialMove&>(Reward).SpecialMoveUID;
		return !Fighter || UID.IsEmpty() || Fighter->HasSpecialMove(UID);
	}
	auto* Pack = dynamic_cast<FDailyLotteryRewardPack*>(&Reward);
	if (!Pack)
		return false;
	bool bAnythingLeft = false;
	for (FDailyLotteryRewardPack::FMember& Member : Pack->Members)
	{
		Member.Available = Member.Available && !PruneOwnedReward(Profile, *Member.Reward);
		bAnythingLeft |= Member.Available;
	}
	return !bAnythingLeft;
}

void UPG2DailyLotteryManager::GiveItem(UPG2PlayerProfile& Profile, const FString& ItemUID) const
{
	const FCustomizable* Item = GameInstance->GetControllerItems()->FindItem(ItemUID);
	if (!Item)
		return;
	UPG2FighterProfile& Fighter = *Profile.GetCurrentFighter();
	Fighter.EquipItem(Item->Category, ItemUID);
	if (FFighterInventoryItem* Owned = Fighter.FindInventoryItem(Item))
	{
		Fighter.RecordItemAward(ItemUID);
		Owned->SetMark(true, FString(), FString());
		Owned->Acquire();
	}
}

void UPG2DailyLotteryManager::ApplyReward(
	UPG2PlayerProfileManager& Purse, const TSharedPtr<FDailyLotteryReward>& Reward) const
{
	if (!Reward)
		return;
	UPG2PlayerProfile& Profile = *Purse.GetPlayerProfile();
	UPG2FighterProfile& Fighter = *Profile.GetCurrentFighter();
	switch (Reward->Kind)
	{
	case EKind::Pack:
		if (const auto* Pack = dynamic_cast<const FDailyLotteryRewardPack*>(Reward.Get()))
		{
			for (const FDailyLotteryRewardPack::FMember& Member : Pack->Members)
			{
				if (Member.Available)
					ApplyReward(Purse, Member.Reward);
			}
		}
		break;
	case EKind::Item:
		GiveItem(Profile, static_cast<const FDailyLotteryRewardItem&>(*Reward).ItemUID);
		break;
	case EKind::Cards:
		const_cast<UPG2DailyLotteryManager*>(this)->GiveReward(
			static_cast<const FDailyLotteryRewardCards&>(*Reward).CardName, Reward->Value, Source);
		break;
	case EKind::XP:
		Purse.AddExperience(Reward->Value);
		break;
	case EKind::Coins:
		Purse.AddCurrency(Reward->Value, ECurrencyType::ECT_Coins, true, Source);
		break;
	case EKind::Diamonds:
		Purse.AddCurrency(Reward->Value, ECurrencyType::ECT_Gems, true, Source);
		break;
	case EKind::StarTokens:
		Purse.AddCurrency(Reward->Value, ECurrencyType::ECT_StarChampionshipToken, true, Source);
		break;
	case EKind::Condition:
		if (Reward->Value >= FDailyLotteryReward::FullCondition)
			Profile.GiveFreeFullRefills(1, TEXT("DailyLotteryReward"));
		else
			Profile.GiveFreeRefills(Reward->Value, TEXT("DailyLotteryReward"));
		break;
	case EKind::Minigame:
		for (int32 Count = 0; Count < Reward->Value; ++Count)
		{
			constexpr EFighterStat Trained[] = {
				EFighterStat::EFS_Strength, EFighterStat::EFS_Stamina, EFighterStat::EFS_Speed};
			Fighter.AddTrainingSlots(Trained[FMath::RandHelper(3)], 1);
		}
		break;
	case EKind::Boost:
	{
		const int32 BoostCount = GameInstance->GetControllerItems()->GetBoostList(true).Num();
		for (int32 Count = 0; Count < Reward->Value && BoostCount > 0; ++Count)
			Fighter.AddBoost(static_cast<EBoostsType>(FMath::RandHelper(BoostCount) + 1));
		break;
	}
	case EKind::SpecialMove:
		Fighter.AddSpecialMove(static_cast<const FDailyLotteryRewardSpecialMove&>(*Reward).SpecialMoveUID);
		break;
	case EKind::Energy:
		Profile.AddEnergyUnlimitedTime(Reward->Value, false, false);
		break;
	case EKind::None:
		break;
	}
	Profile.Save();
}

bool UPG2DailyLotteryManager::RestoreSavedState(UPG2PlayerProfileManager& Purse)
{
	UPG2PlayerProfile* Profile = Purse.GetPlayerProfile();
	if (!Profile)
		return false;
	FLotteryDrawState State = Profile->GetLotteryDrawState();
	const TSharedPtr<FDailyLotteryReward> Reward = FindReward(State.PendingReward);
	// The prize may have been taken out of the lottery: then the player picks another one.
	if (!State.PendingReward.IsEmpty() && !Reward)
		++State.PicksLeft;
	State.PendingReward.Empty();
	// First, because giving saves: nothing is given twice.
	Profile->SetLotteryDrawState(State);
	ApplyReward(Purse, Reward);
	return State.PicksLeft > 0;
}

void UPG2DailyLotteryManager::ClearUnownedItemMarks(UPG2PlayerProfile& Profile) const
{
	const UPG2ControllerItems* Items = GameInstance.IsValid() ? GameInstance->GetControllerItems() : nullptr;
	if (!Items)
		return;
	for (const FString& UID : GetLotteryItemUIDs())
	{
		const FCustomizable* Item = Items->FindItem(UID);
		if (!Item || !Item->OnlyAvailableInLottery)
			continue;
		FFighterInventoryItem* Known = Profile.GetCurrentFighter()->FindInventoryItem(Item);
		if (Known && !Known->IsOwned())
		{
			Known->SetMark(false, Known->MarkNote, FString());
			Known->bIsNew = false;
		}
	}
}
