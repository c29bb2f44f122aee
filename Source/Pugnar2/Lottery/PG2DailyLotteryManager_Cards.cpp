#include "Lottery/PG2DailyLotteryManager.h"

#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "Profile/PG2PlayerProfile.h"

FString UPG2DailyLotteryManager::GetDeckName(const FString& CardName)
{
	int32 Length = CardName.Len();
	while (Length > 0 && FChar::IsDigit(CardName[Length - 1]))
		--Length;
	return CardName.Left(Length);
}

int32 UPG2DailyLotteryManager::GetCardIndex(const FString& CardName)
{
	return CardName.IsEmpty() ? NoCardIndex : FCString::Atoi(*CardName.RightChop(GetDeckName(CardName).Len()));
}

FString UPG2DailyLotteryManager::GetAnalyticsCardName(const FString& CardName)
{
	return TEXT("Lottery_") + GetDeckName(CardName).ToLower();
}

FDailyLotteryCard* UPG2DailyLotteryManager::FindCard(const FString& CardName)
{
	TArray<FDailyLotteryCard>* Cards = DeckCards.Find(GetDeckName(CardName));
	const int32 Index = GetCardIndex(CardName);
	return Cards && Cards->IsValidIndex(Index) ? &(*Cards)[Index] : nullptr;
}

FString UPG2DailyLotteryManager::GetCurrentCardName(const FString& DeckName) const
{
	const FDailyLotteryDeckConfig* Deck = FindDeck(DeckName);
	const TArray<FDailyLotteryCard>* Cards = DeckCards.Find(DeckName);
	const int32 Last = Cards ? FMath::Max(Cards->Num() - 1, 0) : 0;
	return DeckName + FString::FromInt(Deck && Deck->V >= 0 ? Deck->V : Last);
}

TArray<FString> UPG2DailyLotteryManager::GetLotteryItemUIDs() const
{
	TArray<FString> UIDs;
	for (const auto& [Id, Reward] : RewardDefinitions)
	{
		if (const auto* Item = dynamic_cast<const FDailyLotteryRewardItem*>(Reward.Get()))
			UIDs.AddUnique(Item->ItemUID);
	}
	return UIDs;
}

static bool HoldsItem(const FDailyLotteryReward* Reward, const FString& ItemUID)
{
	if (const auto* Pack = dynamic_cast<const FDailyLotteryRewardPack*>(Reward))
		return Pack->Members.ContainsByPredicate(
			[&](const FDailyLotteryRewardPack::FMember& Member) { return HoldsItem(Member.Reward.Get(), ItemUID); });
	const auto* Item = dynamic_cast<const FDailyLotteryRewardItem*>(Reward);
	return Item && Item->ItemUID == ItemUID;
}

FString UPG2DailyLotteryManager::FindDeckWithItem(const FString& ItemUID) const
{
	for (int32 Index = DeckNames.Num() - 1; Index >= 0; --Index)
	{
		const FString& Deck = DeckNames[Index];
		for (const FDailyLotteryCard& Card : DeckCards[Deck])
		{
			if (FindDeck(Deck)->bEnabled
				&& Card.ContainsByPredicate(
					[&](const FDailyLotterySingleCard& Option) { return HoldsItem(Option.Reward.Get(), ItemUID); }))
				return Deck;
		}
	}
	return FString();
}

int32 UPG2DailyLotteryManager::GetCardCount(const FString& Name) const
{
	const UPG2PlayerProfile* Profile = GetProfile();
	if (!Profile || Name.IsEmpty())
		return 0;
	if (GetDeckName(Name) != Name)
		return Profile->GetOwnedItemCount(Name);
	int32 Count = 0;
	for (const FString& Card : GetHeldCards(false))
	{
		if (GetDeckName(Card) == Name)
			Count += Profile->GetOwnedItemCount(Card);
	}
	return Count;
}

int32 UPG2DailyLotteryManager::GetDeckPosition(const FString& CardName) const
{
	return DeckNames.IndexOfByKey(GetDeckName(CardName));
}

TArray<FString> UPG2DailyLotteryManager::GetHeldCards(bool bSorted) const
{
	TArray<FString> Cards;
	const UPG2PlayerProfile* Profile = GetProfile();
	if (!Profile)
		return Cards;
	for (const FString& Key : Profile->GetOwnedItemKeys())
	{
		if (Profile->GetOwnedItemCount(Key) > 0)
			Cards.Add(Key);
	}
	if (bSorted)
		Cards.Sort(
			[this](const FString& A, const FString& B)
			{
				const int32 DeckA = GetDeckPosition(A), DeckB = GetDeckPosition(B);
				return DeckA != DeckB ? DeckA > DeckB : GetCardIndex(A) < GetCardIndex(B);
			});
	return Cards;
}

FString UPG2DailyLotteryManager::FindHeldCardOfDeck(const FString& DeckName) const
{
	const TArray<FString> Cards = GetHeldCards();
	const FString* Found = Cards.FindByPredicate([&](const FString& Card) { return GetDeckName(Card) == DeckName; });
	return Found ? *Found : FString();
}

FString UPG2DailyLotteryManager::GetBestHeldCard() const
{
	const TArray<FString> Cards = GetHeldCards();
	// Those of a deck that is no more come last. It may return.
	return Cards.IsEmpty() || !FindDeck(GetDeckName(Cards[0])) ? FString() : Cards[0];
}

void UPG2DailyLotteryManager::GiveReward(const FString& Name, int32 Count, const FString& Source, const FString& Detail)
{
	AddCardTickets(Name, Count);
	if (!GetProfile())
		return;
	if (UPG2ControllerAnalytics* Analytics = GameInstance->GetControllerAnalytics())
		Analytics->SetUserProperty(GetAnalyticsCardName(Name), FString::FromInt(GetCardCount(Name)));
	if (Count < 1)
		return;
	FPG2EconomyEvent Event;
	Event.Amount = Count;
	Event.Balance = GetCardCount(Name);
	Event.Source = Source;
	Event.Detail = Detail;
	Event.Parameters.Texts.Add(TEXT("currency"), GetAnalyticsCardName(Name));
	GetProfile()->OnEconomyEvent.Broadcast(Event);
}

void UPG2DailyLotteryManager::GiveCards(
	UPG2PlayerProfile& Profile, const FString& Deck, int32 Count, const FString& Source, const FString& Detail)
{
	if (UPG2DailyLotteryManager* Lottery = Get())
		return Lottery->GiveReward(Deck, Count, Source, Detail);
	// The next lottery makes cards of it.
	Profile.AddOwnedItemCount(Deck, Count);
}

void UPG2DailyLotteryManager::GiveCardsForVideos(const FString& Deck, int32 Count)
{
	GiveReward(Deck, Count, TEXT("LotteryAd"));
	GameInstance->GetControllerGameEvents()->RegisterEventOccurrence(EGameEvent::LotteryCardsEarned,
		{{.Name = TEXT("CardType"), .StringValue = Deck}, {.Name = TEXT("Count"), .IntValue = Count}});
}

void UPG2DailyLotteryManager::AddCardTickets(FString Name, int32 Count)
{
	UPG2PlayerProfile* Profile = GetProfile();
	if (!Profile || Name.IsEmpty())
		return;
	if (const FString* Deck = AliasToDeck.Find(Name))
		Name = *Deck;
	if (!DeckCards.Contains(GetDeckName(Name)))
	{
		// The first deck gets the cards of one that is no more, but loses none for it.
		if (DeckNames.IsEmpty() || Count < 0)
			return;
		Name = DeckNames[0];
	}
	if (GetDeckName(Name) == Name)
		Name = GetCurrentCardName(Name);
	const int64 Total = static_cast<int64>(Profile->GetOwnedItemCount(Name)) + Count;
	Profile->SetOwnedItemCount(Name, static_cast<int32>(FMath::Clamp<int64>(Total, 0, MAX_int32)));
	OnCardsChanged.Broadcast();
}
