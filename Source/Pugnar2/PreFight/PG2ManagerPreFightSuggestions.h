#pragma once

#include "Fighter/PG2FighterTypes.h"
#include "PG2ManagerPreFightSuggestions.generated.h"

class UPG2ControllerItems;
class UPG2FighterProfile;
class UPG2GameInstance;
struct FCustomizable;
struct FPreFightSuggestionsControllerData;

/** What a piece of advice is about: a thing, a move, a present or a statistic. */
struct FPG2SuggestionProposal
{
	const FCustomizable* Item = nullptr;
	FString SpecialMove;
	FString Reward;
	EFighterStat Stat = EFighterStat::EFS_Max;
	/** While the special offer runs, the item has a price of its own. */
	bool bSpecialOffer = false;

	bool IsSame(const FPG2SuggestionProposal& Other) const
	{
		return Item == Other.Item && SpecialMove == Other.SpecialMove && Reward == Other.Reward && Stat == Other.Stat;
	}
};

/** A piece of advice as the player gets it. */
struct FPG2PreFightSuggestion
{
	/** How statistics call it. */
	const TCHAR* Name = nullptr;
	/** In "ITEM HEADLINE". */
	const TCHAR* Headline = nullptr;
	FPG2SuggestionProposal Proposal;
};

/** Looks at the player's fighter before a fight and finds what could make him better. */
UCLASS()
class UPG2ManagerPreFightSuggestions : public UObject
{
	GENERATED_BODY()

public:
	static UPG2ManagerPreFightSuggestions* Create(UPG2GameInstance* InGameInstance);

	/** At most that many, each about something else. */
	TArray<FPG2PreFightSuggestion> Choose(int32 Count) const;
	/** All that one kind of advice has to say now, by the kind's name. */
	TArray<FPG2SuggestionProposal> Collect(const FString& Name) const;

private:
	/** Which clothes a rule is about: 0 gloves, 1 pants, 2 shoes. */
	using FCollect = void (UPG2ManagerPreFightSuggestions::*)(int32 Clothes, TArray<FPG2SuggestionProposal>& Out) const;
	struct FRule
	{
		const TCHAR* Name;
		const TCHAR* Headline;
		float (*GetFrequency)(const FPreFightSuggestionsControllerData& Data, int32 Clothes);
		FCollect Collect;
		bool bForEachClothes = false;
	};
	static const FRule Rules[];

	TWeakObjectPtr<UPG2GameInstance> GameInstance;

	struct FCandidate;
	TArray<FCandidate> CollectCandidates() const;
	static int32 DrawByFrequency(const TArray<FCandidate>& Candidates);
	/** The next one comes another day, also for whoever doesn't take this one. */
	void RememberFreeReward() const;
	const UPG2FighterProfile& GetFighter() const;
	const FPreFightSuggestionsControllerData& GetData() const;
	/** Clothes of that kind that the fighter has but doesn't wear. */
	TArray<const FCustomizable*> GetOthers(int32 Clothes) const;
	int32 GetBonus(const FCustomizable* Item, EFighterStat Stat) const;
	int32 GetTotal(const FCustomizable* Item) const;
	/** Fights that ended alike, counted back from the last one. */
	int32 GetStreak(bool bWon) const;
	/** Other clothes that are better in something than those the fighter wears. */
	void CollectBetterIn(EFighterStat Stat, int32 Clothes, TArray<FPG2SuggestionProposal>& Out) const;

	void CollectBalance(int32 Clothes, TArray<FPG2SuggestionProposal>& Out) const;
	void CollectUpgrades(int32 Clothes, TArray<FPG2SuggestionProposal>& Out) const;
	void CollectDefensive(int32 Clothes, TArray<FPG2SuggestionProposal>& Out) const;
	void CollectOffensive(int32 Clothes, TArray<FPG2SuggestionProposal>& Out) const;
	void CollectBetter(int32 Clothes, TArray<FPG2SuggestionProposal>& Out) const;
	/** When there is hardly anything to say. */
	void CollectOther(int32 Clothes, TArray<FPG2SuggestionProposal>& Out) const;
	void CollectSpecialOffer(int32 Clothes, TArray<FPG2SuggestionProposal>& Out) const;
	void CollectStats(int32 Clothes, TArray<FPG2SuggestionProposal>& Out) const;
	void CollectSet(int32 Clothes, TArray<FPG2SuggestionProposal>& Out) const;
	void CollectFreeRewards(int32 Clothes, TArray<FPG2SuggestionProposal>& Out) const;
	void CollectMoves(int32 Clothes, TArray<FPG2SuggestionProposal>& Out) const;
	void CollectMoveUpgrade(int32 Clothes, TArray<FPG2SuggestionProposal>& Out) const;
};
