#include "Offers/PG2ControllerBoostShop.h"

#include "Boxer/PG2BoxerFight.h"
#include "Career/CareerTableSelection.h"
#include "Career/PG2ControllerCareer.h"
#include "Career/PG2NewCareer.h"
#include "Core/OnScreenMessages.h"
#include "Fight/PG2GameStateFight.h"
#include "Fighter/PG2BoostOffer.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2ControllerItems.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"

#include <cmath>

namespace
{
TArray<FString> ReadPieces(const FPG2ConfigRow& Row, const FString& Key)
{
	TArray<FString> Pieces;
	Row.Get(*Key).ParseIntoArray(Pieces, TEXT(";"));
	return Pieces;
}

TArray<int32> ReadNumbers(const FPG2ConfigRow& Row, const FString& Key)
{
	TArray<int32> Numbers;
	for (const FString& Piece : ReadPieces(Row, Key))
		Numbers.Add(FCString::Atoi(*Piece));
	return Numbers;
}

int32 ReadInt(const FPG2ConfigRow& Row, const TCHAR* Key, int32 Default)
{
	const FString Text = Row.Get(Key);
	return Text.IsEmpty() ? Default : FCString::Atoi(*Text);
}

/** The last entry goes on for ever. */
template <typename T>
T GetEntry(const TArray<T>& List, int32 Index, const T& Default)
{
	return List.IsEmpty() ? Default : List[FMath::Clamp(Index, 0, List.Num() - 1)];
}

bool IsReached(const FBoost& Boost, const UPG2ControllerCareer& Career)
{
	constexpr int32 StagesPerChapter = 10;
	if (Boost.AvailableFromStage < 1)
		return true;
	const int32 Stage = Boost.AvailableFromStage - 1;
	// What has come by day is still there by night.
	const FCareerTableSelection Selection(*Career.GetNewCareerManager(), false);
	return Career.IsStageUnlocked(Stage / StagesPerChapter, Stage % StagesPerChapter);
}

ECurrencyType GetCurrency(const FString& PriceText)
{
	return PriceText.EndsWith(TEXT("d")) ? ECurrencyType::ECT_Gems : ECurrencyType::ECT_Coins;
}
}

void UPG2ControllerBoostShop::ReadConfig(const UPG2ControllerOnlineSettings& Settings)
{
	LoadFavorites(Settings);
	for (int32 Round = 0; Round < RoundCount; ++Round)
	{
		const FString Name = FString::Printf(TEXT("BoostShop_Round%d"), Round + 1);
		LoadDrawRound(Settings.GetRow(Name + TEXT("_Draw")), DrawRounds[Round]);
		LoadPriceRound(Settings.GetRow(Name + TEXT("_Prices")), PriceRounds[Round]);
	}
}

void UPG2ControllerBoostShop::LoadFavorites(const UPG2ControllerOnlineSettings& Settings)
{
	const FPG2ConfigRow Row = Settings.GetRow(TEXT("BoostShop_PlayersFavorite"));
	SampleFights = ReadInt(Row, TEXT("SampleFights"), 0);
	for (int32 Round = 0; Round < RoundCount; ++Round)
	{
		for (int32 Rank = 0; Rank < RankCount; ++Rank)
			FavoriteTops[Round][Rank] = ReadNumbers(Row, FString::Printf(TEXT("Round%d_Top%d"), Round + 1, Rank + 1));
	}
}

void UPG2ControllerBoostShop::LoadDrawRound(const FPG2ConfigRow& Row, FBoostShopDrawRound& Round) const
{
	Round = {};
	Round.bRerollActive = ReadInt(Row, TEXT("Reroll_active"), 1) > 0;
	Round.bUselessBoosts = ReadInt(Row, TEXT("UselessBoosts"), 0) > 0;
	for (const TCHAR* Key : {TEXT("Slot1System"), TEXT("Slot2System"), TEXT("Slot3System")})
		Round.SlotSystem.Add(ReadInt(Row, Key, 1));
	const UPG2ControllerItems* Items = GameInstance->GetControllerItems();
	for (const FString& BoostUID : Items ? Items->GetBoostList(true) : TArray<FString>())
	{
		const TArray<int32> Weights = ReadNumbers(Row, BoostUID);
		if (!Weights.IsEmpty())
			Round.Weights.Add(BoostUID, Weights);
	}
}

void UPG2ControllerBoostShop::LoadPriceRound(const FPG2ConfigRow& Row, FBoostShopPriceRound& Round) const
{
	Round = {};
	Round.CostHigherFromFight = ReadInt(Row, TEXT("CostHigherFromFight"), 0);
	Round.CostHigherFromLevel = ReadInt(Row, TEXT("CostHigherFromLevel"), 0);
	Round.CostHigherFromStage = ReadInt(Row, TEXT("CostHigherFromStage"), 0);
	Round.CostHigherPriceLevels = ReadInt(Row, TEXT("CostHigherPriceLevels"), 0);
	Round.CostHigherValue = FCString::Atof(*Row.Get(TEXT("CostHigherValue")));
	Round.RerollPrices = ReadPieces(Row, TEXT("Reroll"));
	const UPG2ControllerItems* Items = GameInstance->GetControllerItems();
	for (const FString& BoostUID : Items ? Items->GetBoostList(true) : TArray<FString>())
	{
		const TArray<FString> Prices = ReadPieces(Row, BoostUID);
		if (!Prices.IsEmpty())
			Round.Prices.Add(BoostUID, Prices);
	}
}

int32 UPG2ControllerBoostShop::GetBoostDrawWeight(const FString& BoostUID, int32 Round, int32 RerollIndex) const
{
	const TArray<int32>* Weights = GetDrawRound(Round).Weights.Find(BoostUID);
	int32 Weight = Weights ? GetEntry(*Weights, RerollIndex, 1) : 1;
	const int32 Rank = FavoriteBoosts.Find(BoostUID);
	if (Rank != INDEX_NONE)
		Weight += GetEntry(FavoriteTops[ClampRound(Round)][Rank], RerollIndex, 0);
	return FMath::Max(Weight, 0);
}

bool UPG2ControllerBoostShop::IsSlotSystemDraw(int32 Round, int32 Slot) const
{
	const TArray<int32>& Systems = GetDrawRound(Round).SlotSystem;
	return Systems.IsValidIndex(Slot) && Systems[Slot] == 1;
}

FString UPG2ControllerBoostShop::GetPriceText(const FString& BoostUID, int32 Round, int32 RerollIndex) const
{
	const TArray<FString>* Prices = PriceRounds[ClampRound(Round)].Prices.Find(BoostUID);
	return Prices ? GetEntry(*Prices, RerollIndex, FString(TEXT("0"))) : TEXT("0");
}

FString UPG2ControllerBoostShop::GetRerollPriceText(int32 Round, int32 RerollIndex) const
{
	return GetEntry(PriceRounds[ClampRound(Round)].RerollPrices, RerollIndex, FString(TEXT("1")));
}

int32 UPG2ControllerBoostShop::GetPriceSteps(const FBoostShopPriceRound& Round) const
{
	const UPG2FighterProfile* Fighter = GetFighter();
	const UPG2ControllerCareer* Career = GameInstance->GetControllerCareer();
	const auto Count = [](int32 Value, int32 StepSize) { return StepSize > 0 ? Value / StepSize : 0; };
	int32 Steps = 0;
	if (Fighter)
		Steps += Count(Fighter->GetWins() + Fighter->GetDraws() + Fighter->GetLosses(), Round.CostHigherFromFight)
			+ Count(Fighter->GetLevel(), Round.CostHigherFromLevel);
	// By night they begin anew.
	if (Career)
		Steps += Count(Career->GetNewCareerManager()->GetCareerProgress(), Round.CostHigherFromStage);
	return FMath::Min(Steps, Round.CostHigherPriceLevels);
}

int32 UPG2ControllerBoostShop::GetBoostPrice(const FString& BoostUID, int32 Round, int32 RerollIndex) const
{
	const int32 Price = FCString::Atoi(*GetPriceText(BoostUID, Round, RerollIndex));
	const FBoostShopPriceRound& Rules = PriceRounds[ClampRound(Round)];
	const int32 Steps = GetPriceSteps(Rules);
	if (Steps < 1)
		return Price;
	// Rounded only once: nine steps of 0.15 raise 100 to 235, not to 234.
	const float Factor = std::fma(static_cast<float>(Steps), Rules.CostHigherValue, 1.0f);
	return FMath::TruncToInt(Factor * static_cast<float>(Price));
}

ECurrencyType UPG2ControllerBoostShop::GetBoostPriceCurrency(
	const FString& BoostUID, int32 Round, int32 RerollIndex) const
{
	return GetCurrency(GetPriceText(BoostUID, Round, RerollIndex));
}

int32 UPG2ControllerBoostShop::GetRerollPrice(int32 Round, int32 RerollIndex) const
{
	return FCString::Atoi(*GetRerollPriceText(Round, RerollIndex));
}

ECurrencyType UPG2ControllerBoostShop::GetRerollPriceCurrency(int32 Round, int32 RerollIndex) const
{
	return GetCurrency(GetRerollPriceText(Round, RerollIndex));
}

UPG2FighterProfile* UPG2ControllerBoostShop::GetFighter() const
{
	const UPG2PlayerProfile* Profile = GameInstance->GetPlayerProfile();
	return Profile ? Profile->GetCurrentFighter() : nullptr;
}

void UPG2ControllerBoostShop::UpdateFavoriteBoosts()
{
	FavoriteBoosts.Empty();
	const UPG2FighterProfile* Fighter = GetFighter();
	if (!Fighter)
		return;
	TMap<FString, int32> Counts;
	const TArray<FString>& History = Fighter->GetBoostHistory();
	for (int32 Index = 0; Index < FMath::Min(SampleFights, History.Num()); ++Index)
		++Counts.FindOrAdd(History[Index]);
	Counts.GetKeys(FavoriteBoosts);
	FavoriteBoosts.Sort([&Counts](const FString& A, const FString& B) { return Counts[A] > Counts[B]; });
	FavoriteBoosts.SetNum(FMath::Min(FavoriteBoosts.Num(), RankCount));
}

bool UPG2ControllerBoostShop::IsUseful(const FBoost& Boost, const APG2BoxerFight& Boxer)
{
	const APG2GameStateFight* Fight = GetGameStateFight(&Boxer);
	return Fight && (Fight->RoundIndex != 0 || Boost.EnableInFirstRound) && Boxer.HasUseFor(Boost);
}

TArray<FString> UPG2ControllerBoostShop::RandomizeBoosts(const APG2BoxerFight& Boxer, int32 RerollIndex)
{
	const UPG2ControllerItems* Items = GameInstance->GetControllerItems();
	const APG2GameStateFight* Fight = GetGameStateFight(&Boxer);
	const UPG2ControllerCareer* Career = GameInstance->GetControllerCareer();
	if (!Items || !Fight || !Boxer.FighterProfile)
		return {};
	UpdateFavoriteBoosts();
	const int32 Round = Fight->RoundIndex;
	const TArray<FString> UIDs = Items->GetBoostList(true);
	const FBoostSituation Situation = Boxer.GetBoostSituation();
	FBoostOffer Offer;
	TArray<int32> Owned;
	for (int32 Index = 0; Index < UIDs.Num(); ++Index)
	{
		const FBoost& Boost = *Items->FindBoostByUID(UIDs[Index]);
		const bool bUseful = IsUseful(Boost, Boxer) && (!Career || IsReached(Boost, *Career));
		Offer.UsefulWeights.Add(bUseful ? FBoostOffer::GetWeight(Boost, Situation, RerollIndex) : 0);
		// The shop's own slots also sell what the career hasn't come to.
		const bool bInShop = Boxer.HasUseFor(Boost) || AreUselessBoostsAllowed(Round);
		Offer.ShopWeights.Add(bInShop ? GetBoostDrawWeight(Boost.BoostUID, Round, RerollIndex) : 0);
		if (Boxer.FighterProfile->Inventory.Boosts[GetBoostNumber(Boost.BoostUID)] > 0)
			Owned.Add(Index);
	}
	const bool bPlayer = Boxer.IsLocalPlayer();
	for (int32 Slot = 0; Slot < FBoostOffer::SlotCount; ++Slot)
		Offer.bShopSlots[Slot] = bPlayer && IsSlotSystemDraw(Round, Slot);
	const auto CountOwned = [&](int32 Index)
	{ return Boxer.FighterProfile->Inventory.Boosts[GetBoostNumber(UIDs[Index])]; };
	Owned.Sort([&](int32 A, int32 B) { return CountOwned(A) > CountOwned(B); });
	TArray<FString> Drawn;
	for (const int32 Index : Offer.Draw(bPlayer && RerollIndex == 0 ? Owned : TArray<int32>()))
		Drawn.Add(UIDs[Index]);
	FOnScreenMessages::Get().Add(
		5.0f, FColor::Cyan, bPlayer ? TEXT("Player  boosts below:") : TEXT("AI  boosts below:"));
	return Drawn;
}

int32 UPG2ControllerBoostShop::GetBoostNumber(const FString& BoostUID)
{
	constexpr int32 BoostCount = 20;
	for (int32 Number = 0; Number < BoostCount; ++Number)
	{
		if (BoostUID.Contains(FString::Printf(TEXT("Boost_%.2d"), Number)))
			return Number + 1;
	}
	return 0;
}
