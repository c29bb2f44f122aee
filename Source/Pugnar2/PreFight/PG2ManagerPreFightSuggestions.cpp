#include "PreFight/PG2ManagerPreFightSuggestions.h"

#include "Appearance/PG2FighterCreatorStatsManager.h"
#include "Customization/ItemOffer.h"
#include "Events/PG2ControllerTimeGates.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2ControllerItems.h"
#include "Marketing/PG2ControllerAnalyticsHelper.h"
#include "Offers/PG2ControllerSpecialOffer.h"
#include "PreFight/PG2ControllerPreFightSuggestions.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/ServerTime.h"
#include "Store/ItemTrade.h"
#include "Store/PG2ControllerStore.h"

namespace
{
using FData = FPreFightSuggestionsControllerData;

constexpr ECustomizableAppearanceType Categories[] = {ECustomizableAppearanceType::ECAT_Gloves,
	ECustomizableAppearanceType::ECAT_Pants, ECustomizableAppearanceType::ECAT_Boots};
constexpr EFighterStat Stats[] = {
	EFighterStat::EFS_Strength, EFighterStat::EFS_Stamina, EFighterStat::EFS_Speed, EFighterStat::EFS_Health};
constexpr float RarelyGiven = 0.001f;

const TCHAR* const RecordName = TEXT("PreFightSuggestions");
const TCHAR* const LastRewardKey = TEXT("LastFreeReward");
}

const UPG2ManagerPreFightSuggestions::FRule UPG2ManagerPreFightSuggestions::Rules[] = {
	{TEXT("balance stats"), TEXT("HEAD_BALANCE"), [](const FData& Data, int32) { return Data.BalanceStats; },
		&UPG2ManagerPreFightSuggestions::CollectBalance},
	{TEXT("special offer"), TEXT("HEAD_SOFFER"), [](const FData& Data, int32) { return Data.BuySpecialOffer; },
		&UPG2ManagerPreFightSuggestions::CollectSpecialOffer},
	{TEXT("upgrade statistic"), TEXT("HEAD_USTATS"), [](const FData& Data, int32) { return Data.UpgradeStatistic; },
		&UPG2ManagerPreFightSuggestions::CollectStats},
	{TEXT("upgrade equipped item"), TEXT("HEAD_UITEM"),
		[](const FData& Data, int32 Clothes) { return Data.UpgradeEquippedItem[Clothes]; },
		&UPG2ManagerPreFightSuggestions::CollectUpgrades, true},
	{TEXT("use defensive item"), TEXT("HEAD_DITEM"),
		[](const FData& Data, int32 Clothes) { return Data.UseDefensiveItem[Clothes]; },
		&UPG2ManagerPreFightSuggestions::CollectDefensive, true},
	{TEXT("use offensive item"), TEXT("HEAD_OITEM"),
		[](const FData& Data, int32 Clothes) { return Data.UseOffensiveItem[Clothes]; },
		&UPG2ManagerPreFightSuggestions::CollectOffensive, true},
	{TEXT("use better item"), TEXT("HEAD_BITEM"),
		[](const FData& Data, int32 Clothes) { return Data.UseBetterItem[Clothes]; },
		&UPG2ManagerPreFightSuggestions::CollectBetter, true},
	{TEXT("use whole set"), TEXT("HEAD_NSET"), [](const FData& Data, int32) { return Data.UseWholeSet; },
		&UPG2ManagerPreFightSuggestions::CollectSet},
	{TEXT("free reward"), TEXT("HEAD_REWARD"), [](const FData& Data, int32) { return Data.FreeReward; },
		&UPG2ManagerPreFightSuggestions::CollectFreeRewards},
	{TEXT("use special move"), TEXT("HEAD_NMOVE"), [](const FData& Data, int32) { return Data.UseSpecialMove; },
		&UPG2ManagerPreFightSuggestions::CollectMoves},
	{TEXT("upgrade equipped special move"), TEXT("HEAD_USMOVE"),
		[](const FData& Data, int32) { return Data.UpgradeSpecialMove; },
		&UPG2ManagerPreFightSuggestions::CollectMoveUpgrade},
	{TEXT("use other item"), TEXT("HEAD_UOITEM"), [](const FData&, int32) { return RarelyGiven; },
		&UPG2ManagerPreFightSuggestions::CollectOther, true},
};

UPG2ManagerPreFightSuggestions* UPG2ManagerPreFightSuggestions::Create(UPG2GameInstance* InGameInstance)
{
	UPG2ManagerPreFightSuggestions* Manager = NewObject<UPG2ManagerPreFightSuggestions>();
	Manager->GameInstance = InGameInstance;
	return Manager;
}

/** What a rule has to say now. */
struct UPG2ManagerPreFightSuggestions::FCandidate
{
	const FRule* Rule;
	float Frequency;
	TArray<FPG2SuggestionProposal> Proposals;

	bool IsHeardAmong(int32 CandidateCount) const
	{
		constexpr int32 FewCandidates = 5;
		// Anything else to put on is for those who would hear next to nothing.
		const bool bLastResort = Rule->Collect == &UPG2ManagerPreFightSuggestions::CollectOther;
		return !Proposals.IsEmpty() && Frequency > 0.0f && (!bLastResort || CandidateCount <= FewCandidates);
	}
};

TArray<FPG2PreFightSuggestion> UPG2ManagerPreFightSuggestions::Choose(int32 Count) const
{
	TArray<FCandidate> Candidates = CollectCandidates();
	TArray<FPG2PreFightSuggestion> Chosen;
	while (Chosen.Num() < Count)
	{
		// One after the other: each that goes makes room for the last ones.
		for (int32 Index = 0; Index < Candidates.Num();)
		{
			if (Candidates[Index].IsHeardAmong(Candidates.Num()))
				++Index;
			else
				Candidates.RemoveAt(Index);
		}
		if (Candidates.IsEmpty())
			break;

		const int32 Index = DrawByFrequency(Candidates);
		const FCandidate Winner = Candidates[Index];
		const FPG2SuggestionProposal Proposal = Winner.Proposals[FMath::RandHelper(Winner.Proposals.Num())];
		Chosen.Add({Winner.Rule->Name, Winner.Rule->Headline, Proposal});
		if (!Proposal.Reward.IsEmpty())
			RememberFreeReward();
		Candidates.RemoveAt(Index);
		for (FCandidate& Candidate : Candidates)
			Candidate.Proposals.RemoveAll(
				[&Proposal](const FPG2SuggestionProposal& Each) { return Each.IsSame(Proposal); });
	}
	return Chosen;
}

TArray<UPG2ManagerPreFightSuggestions::FCandidate> UPG2ManagerPreFightSuggestions::CollectCandidates() const
{
	TArray<FCandidate> Candidates;
	for (const FRule& Rule : Rules)
	{
		for (int32 Clothes = 0; Clothes < (Rule.bForEachClothes ? 3 : 1); ++Clothes)
		{
			FCandidate Candidate = {&Rule, Rule.GetFrequency(GetData(), Clothes), {}};
			(this->*Rule.Collect)(Clothes, Candidate.Proposals);
			if (Candidate.IsHeardAmong(Candidates.Num()))
				Candidates.Add(Candidate);
		}
	}
	return Candidates;
}

int32 UPG2ManagerPreFightSuggestions::DrawByFrequency(const TArray<FCandidate>& Candidates)
{
	float Total = 0.0f;
	for (const FCandidate& Candidate : Candidates)
		Total += Candidate.Frequency;
	float Rest = FMath::FRand() * Total;
	int32 Index = 0;
	while (Index < Candidates.Num() - 1 && (Rest -= Candidates[Index].Frequency) > 0.0f)
		++Index;
	return Index;
}

TArray<FPG2SuggestionProposal> UPG2ManagerPreFightSuggestions::Collect(const FString& Name) const
{
	TArray<FPG2SuggestionProposal> Proposals;
	for (const FRule& Rule : Rules)
	{
		for (int32 Clothes = 0; Name == Rule.Name && Clothes < (Rule.bForEachClothes ? 3 : 1); ++Clothes)
			(this->*Rule.Collect)(Clothes, Proposals);
	}
	return Proposals;
}

const UPG2FighterProfile& UPG2ManagerPreFightSuggestions::GetFighter() const
{
	return *GameInstance->GetPlayerProfile()->GetCurrentFighter();
}

const FPreFightSuggestionsControllerData& UPG2ManagerPreFightSuggestions::GetData() const
{
	return GameInstance->GetPreFightSuggestionsController()->GetData();
}

TArray<const FCustomizable*> UPG2ManagerPreFightSuggestions::GetOthers(int32 Clothes) const
{
	const UPG2ControllerItems& Items = *GameInstance->GetControllerItems();
	const ECustomizableAppearanceType Category = Categories[Clothes];
	TArray<const FCustomizable*> Others;
	for (const FString& UID : Items.GetItemsOfCategory(Category))
	{
		const FCustomizable* Item = Items.FindItemInCategory(Category, UID);
		if (Item && GetFighter().HasItem(Category, UID) && !GetFighter().IsItemEquipped(Category, UID))
			Others.Add(Item);
	}
	return Others;
}

int32 UPG2ManagerPreFightSuggestions::GetBonus(const FCustomizable* Item, EFighterStat Stat) const
{
	if (!Item)
		return 0;
	// What is only tried on isn't in the bag.
	const bool bOwned = GetFighter().HasItem(Item->Category, Item->ItemUID);
	return Item->GetStatBonusAtLevel(
		Stat, bOwned ? GetFighter().GetInventoryItemLevel(Item->Category, Item->ItemUID) : 0);
}

int32 UPG2ManagerPreFightSuggestions::GetTotal(const FCustomizable* Item) const
{
	int32 Total = 0;
	for (const EFighterStat Stat : Stats)
		Total += GetBonus(Item, Stat);
	return Total;
}

int32 UPG2ManagerPreFightSuggestions::GetStreak(bool bWon) const
{
	const UPG2ControllerAnalyticsHelper* Helper = GameInstance->GetControllerAnalyticsHelper();
	return Helper ? Helper->GetOutcomeStreak(bWon ? 0 : 1) : 0;
}

void UPG2ManagerPreFightSuggestions::CollectBetterIn(
	EFighterStat Stat, int32 Clothes, TArray<FPG2SuggestionProposal>& Out) const
{
	const int32 Worn = GetBonus(GetFighter().GetEquippedItem(Categories[Clothes]), Stat);
	for (const FCustomizable* Item : GetOthers(Clothes))
	{
		if (GetBonus(Item, Stat) > Worn)
			Out.Add({Item});
	}
}

void UPG2ManagerPreFightSuggestions::CollectBalance(int32, TArray<FPG2SuggestionProposal>& Out) const
{
	constexpr float Balanced = 0.7f;
	EFighterStat Weakest = Stats[0];
	int32 Largest = 0;
	for (const EFighterStat Stat : Stats)
	{
		Largest = FMath::Max(Largest, GetFighter().GetStatValue(Stat));
		if (GetFighter().GetStatValue(Stat) < GetFighter().GetStatValue(Weakest))
			Weakest = Stat;
	}
	if (Balanced * Largest < GetFighter().GetStatValue(Weakest))
		return;
	for (int32 Clothes = 0; Clothes < 3; ++Clothes)
		CollectBetterIn(Weakest, Clothes, Out);
}

void UPG2ManagerPreFightSuggestions::CollectUpgrades(int32 Clothes, TArray<FPG2SuggestionProposal>& Out) const
{
	const FCustomizable* Worn = GetFighter().GetEquippedItem(Categories[Clothes]);
	if (Worn && ItemOffer::GetRarity(*Worn) == EItemRarity::Unique
		&& GetFighter().GetInventoryItemLevel(Worn->Category, Worn->ItemUID) + 1 < Worn->GetLevelCount())
		Out.Add({Worn});
}

void UPG2ManagerPreFightSuggestions::CollectDefensive(int32 Clothes, TArray<FPG2SuggestionProposal>& Out) const
{
	if (GetStreak(false) >= GetData().DefensiveItemStreak)
		CollectBetterIn(EFighterStat::EFS_Health, Clothes, Out);
}

void UPG2ManagerPreFightSuggestions::CollectOffensive(int32 Clothes, TArray<FPG2SuggestionProposal>& Out) const
{
	if (GetStreak(true) >= GetData().OffensiveItemStreak)
		CollectBetterIn(EFighterStat::EFS_Strength, Clothes, Out);
}

void UPG2ManagerPreFightSuggestions::CollectBetter(int32 Clothes, TArray<FPG2SuggestionProposal>& Out) const
{
	const int32 Worn = GetTotal(GetFighter().GetEquippedItem(Categories[Clothes]));
	for (const FCustomizable* Item : GetOthers(Clothes))
	{
		if (ItemOffer::GetRarity(*Item) != EItemRarity::Normal && GetTotal(Item) > Worn)
			Out.Add({Item});
	}
}

void UPG2ManagerPreFightSuggestions::CollectOther(int32 Clothes, TArray<FPG2SuggestionProposal>& Out) const
{
	for (const FCustomizable* Item : GetOthers(Clothes))
	{
		if (ItemOffer::GetRarity(*Item) != EItemRarity::Normal)
			Out.Add({Item});
	}
}

void UPG2ManagerPreFightSuggestions::CollectSpecialOffer(int32, TArray<FPG2SuggestionProposal>& Out) const
{
	const UPG2ControllerSpecialOffer* Offers = GameInstance->GetControllerSpecialOffer();
	const FSpecialOfferConfig* Offer = Offers && Offers->HasActiveOffer() ? Offers->GetActiveOffer() : nullptr;
	const FCustomizable* Item = Offer ? GameInstance->GetControllerItems()->FindItem(Offer->ItemUID) : nullptr;
	if (Item)
		Out.Add({.Item = Item, .bSpecialOffer = true});
}

void UPG2ManagerPreFightSuggestions::CollectStats(int32, TArray<FPG2SuggestionProposal>& Out) const
{
	const UPG2FighterCreatorStatsManager* Creator = GameInstance->GetFighterCreatorStatsManager();
	UPG2ControllerTimeGates* Gates = GameInstance->GetControllerTimeGates();
	// Whoever hasn't been in the gym yet learns it there.
	if (!Creator || !Gates || GameInstance->GetPlayerProfile()->GetServerValue(EPlayerStep::GymLesson) < 1)
		return;
	const FFighterStats& Trained = GetFighter().BasicInfo.Stats;
	for (const EFighterStat Stat : Stats)
	{
		const bool bMoreThanPaid =
			Trained.GetStatSpan(Stat) - Trained.GetStatProgress(Stat) < GetFighter().GetModePoints();
		if (bMoreThanPaid && GetFighter().GetStat(Stat) < Creator->GetStatMaximum(static_cast<int32>(Stat))
			&& !Gates->IsStatGated(Stat))
			Out.Add({.Stat = Stat});
	}
}

void UPG2ManagerPreFightSuggestions::CollectSet(int32, TArray<FPG2SuggestionProposal>& Out) const
{
	for (int32 Missing = 0; Missing < 3; ++Missing)
	{
		const FCustomizable* First = GetFighter().GetEquippedItem(Categories[(Missing + 1) % 3]);
		const FCustomizable* Second = GetFighter().GetEquippedItem(Categories[(Missing + 2) % 3]);
		const FCustomizable* Third = GetFighter().GetEquippedItem(Categories[Missing]);
		const FCustomizableSet* Set = First ? First->OwningSet : nullptr;
		if (!Set || !Second || !Third || Second->OwningSet != Set || Third->OwningSet == Set
			|| ItemOffer::GetRarity(*First) != EItemRarity::Premium)
			continue;
		for (const FCustomizable* Item : Set->Items)
		{
			if (Item && Item->Category == Categories[Missing])
				Out.Add({Item});
		}
	}
}

void UPG2ManagerPreFightSuggestions::CollectFreeRewards(int32, TArray<FPG2SuggestionProposal>& Out) const
{
	const FString Last = GameInstance->GetPlayerProfile()->GetNamedRecord(RecordName).Get(LastRewardKey);
	// The server's clock: nobody gets tomorrow's reward by setting his own. Below 0 it isn't known.
	const int64 Now = GameInstance->GetControllerStore()->GetServerTimestamp();
	if (Now < 0 || ServerTime::GetPast(FCString::Atoi64(*Last), Now) + GetData().FreeRewardInterval >= Now)
		return;
	for (const FString& Reward : GetData().FreeRewards)
		Out.Add({nullptr, FString(), Reward});
}

void UPG2ManagerPreFightSuggestions::RememberFreeReward() const
{
	const int64 Now = GameInstance->GetControllerStore()->GetServerTimestamp();
	UPG2PlayerProfile& Profile = *GameInstance->GetPlayerProfile();
	Profile.GetNamedRecord(RecordName).Set(LastRewardKey, FString::Printf(TEXT("%lld"), static_cast<long long>(Now)));
	Profile.Save();
}

void UPG2ManagerPreFightSuggestions::CollectMoves(int32, TArray<FPG2SuggestionProposal>& Out) const
{
	const FSpecialMove* Worn = GetFighter().GetEquippedSpecialMove();
	for (const FString& UID : Worn ? GameInstance->GetControllerItems()->GetSpecialMoveList() : TArray<FString>())
	{
		if (UID != Worn->SpecialMoveUID && GetFighter().HasSpecialMove(UID))
			Out.Add({nullptr, UID});
	}
}

void UPG2ManagerPreFightSuggestions::CollectMoveUpgrade(int32, TArray<FPG2SuggestionProposal>& Out) const
{
	const FSpecialMove* Worn = GetFighter().GetEquippedSpecialMove();
	if (Worn && ItemTrade::GetUpgradePrice(GetFighter(), *Worn).Amount > 0)
		Out.Add({nullptr, Worn->SpecialMoveUID});
}
