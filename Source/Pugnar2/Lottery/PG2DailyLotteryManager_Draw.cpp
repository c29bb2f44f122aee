#include "Lottery/PG2DailyLotteryManager.h"

#include "Events/Deeds.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2ControllerItems.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "Store/PG2StoreUtils.h"

using EKind = EDailyLotteryRewardKind;

/** Those who read the reports know them by these names. */
static const TCHAR* GetSource(EKind Kind)
{
	if (Kind == EKind::XP)
		return TEXT("LotteryReward");
	if (Kind == EKind::Condition)
		return TEXT("DailyLotteryReward");
	return TEXT("Lottery");
}

FDailyLotterySingleCard* UPG2DailyLotteryManager::PickCardOption(FDailyLotteryCard& Options, EDailyLotteryDraw Draw,
	UPG2PlayerProfile* Profile, const TArray<TSharedPtr<FDailyLotteryReward>>& Excluded) const
{
	const bool bRested = Profile && Profile->GetCondition() >= Profile->GetMaxCondition();
	const auto IsSkipped = [&](FDailyLotterySingleCard& Option)
	{
		if (!Option.Reward)
			return true;
		if (Draw == EDailyLotteryDraw::Advertise)
			return !Option.OptionFlag2;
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

const FDailyLotterySingleCard* UPG2DailyLotteryManager::PickPrizeOf(
	const FString& CardName, EDailyLotteryDraw Draw, const TArray<TSharedPtr<FDailyLotteryReward>>& Excluded)
{
	FDailyLotteryCard* Card = FindCard(CardName);
	// One that its deck has no more is as good as those of today.
	if (!Card)
		Card = GetCurrentCardOptions(GetDeckName(CardName));
	if (Card && !Card->IsEmpty())
		return PickCardOption(*Card, Draw, GetProfile(), Excluded);
	// Nobody holds a card that can never be opened: where its deck has nothing on it, the first prize of all comes.
	Card = DeckNames.IsEmpty() ? nullptr : FindCard(DeckNames[0] + TEXT("0"));
	return Card && !Card->IsEmpty() ? &(*Card)[0] : nullptr;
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

void UPG2DailyLotteryManager::ApplyReward(
	UPG2PlayerProfileManager& Purse, const TSharedPtr<FDailyLotteryReward>& Reward) const
{
	if (!Reward)
		return;
	if (const auto* Pack = dynamic_cast<const FDailyLotteryRewardPack*>(Reward.Get()))
	{
		for (const FDailyLotteryRewardPack::FMember& Member : Pack->Members)
		{
			if (Member.Available)
				ApplyReward(Purse, Member.Reward);
		}
	}
	else if (const auto* Cards = dynamic_cast<const FDailyLotteryRewardCards*>(Reward.Get()))
		GiveCards(*Purse.GetPlayerProfile(), Cards->CardName, Cards->Value, GetSource(Reward->Kind));
	else
		PG2StoreUtils::GrantReward(Purse, Reward->GetRewardText(), GetSource(Reward->Kind), {.bWear = true});
	Purse.GetPlayerProfile()->Save();
}

void UPG2DailyLotteryManager::TakePrize(
	UPG2PlayerProfileManager& Purse, const TSharedPtr<FDailyLotteryReward>& Reward) const
{
	// Both are in the same save, so that it isn't had twice.
	FLotteryDrawState State = Purse.GetPlayerProfile()->GetLotteryDrawState();
	State.PendingReward.Empty();
	Purse.GetPlayerProfile()->SetLotteryDrawState(State);
	if (Reward)
		Deeds::Tell(GameInstance.Get(), EDeed::LotteryPrizeClaimed);
	ApplyReward(Purse, Reward);
}

bool UPG2DailyLotteryManager::RestoreSavedState(UPG2PlayerProfileManager& Purse)
{
	UPG2PlayerProfile* Profile = Purse.GetPlayerProfile();
	if (!Profile)
		return false;
	FLotteryDrawState State = Profile->GetLotteryDrawState();
	constexpr float MessageSeconds = 15.0f;
	GameInstance->PrintMessage(FString::Printf(TEXT("LotteryRestore Deck: %s Reward: %s Picking count left %d"),
								   *State.DeckName, *State.PendingReward, State.PicksLeft),
		MessageSeconds, FLinearColor::Green);
	const TSharedPtr<FDailyLotteryReward> Reward = FindReward(State.PendingReward);
	// The prize may have been taken out of the lottery: then the player picks another one.
	if (!State.PendingReward.IsEmpty() && !Reward)
		++State.PicksLeft;
	Profile->SetLotteryDrawState(State);
	TakePrize(Purse, Reward);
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
