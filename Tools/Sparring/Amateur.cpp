#include "Amateur.h"

#include "Appearance/PG2FighterCreatorStatsManager.h"
#include "Career/PG2ControllerCareer.h"
#include "Career/PG2ControllerCondition.h"
#include "Career/PG2NewCareer.h"
#include "Core/Clock.h"
#include "Economy/PG2ControllerRangeValues.h"
#include "Events/PG2ControllerTimeGates.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Gym/PG2PanelProfileStats.h"
#include "Items/PG2ControllerItems.h"
#include "Items/PG2SpecialMove.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "Profile/PlayerPurse.h"
#include "Store/ItemTrade.h"
#include "Store/PG2ControllerShopInventory.h"
#include "WaysToBox.h"

namespace
{
constexpr int32 Gear = 0;
constexpr ECustomizableAppearanceType Clothes[] = {ECustomizableAppearanceType::ECAT_Gloves,
	ECustomizableAppearanceType::ECAT_Pants, ECustomizableAppearanceType::ECAT_Boots};

template <class Ask>
int32 GetMean(Ask&& GetStat)
{
	int32 Sum = 0;
	for (int32 Stat = 0; Stat < TrainedStatCount; ++Stat)
		Sum += GetStat(static_cast<EFighterStat>(Stat));
	return Sum / TrainedStatCount;
}
}

FAmateur::FAmateur(FSparringHall& InHall, const FWayToBox& InWay, int32 InSeed, int32 InMinutesADay)
	: Hall(InHall), Way(InWay), Seed(InSeed * 10000), MinutesADay(static_cast<float>(InMinutesADay)),
	  MinutesLeft(MinutesADay)
{
	const TArray<int32> Beginner =
		Hall.GetGame().GetFighterCreatorStatsManager()->GetStats(true, EFighterStatsType::FighterStatsType_Powerhouse);
	for (int32 Stat = 0; Stat < TrainedStatCount; ++Stat)
		GetFighter().SetStat(static_cast<EFighterStat>(Stat), Beginner[Stat]);
	GetFighter().ValidateInventory();
	for (const FString& Item : Hall.GetGame().GetFighterCreatorStatsManager()->GetDefaultItems())
	{
		if (const FCustomizable* Found = Hall.GetGame().GetControllerItems()->FindItem(Item))
			GetFighter().EquipItem(Found->Category, Item);
	}
	// Nobody is here to whom the shop could be explained.
	Hall.GetGame().GetControllerShopInventory()->SetStoreTutorialStep(ESITS_End, true);
	Condition = GetMostCondition();
}

UPG2FighterProfile& FAmateur::GetFighter() const
{
	return *Hall.GetGame().GetPlayerProfile()->GetCurrentFighter();
}

UPG2PlayerProfileManager& FAmateur::GetPurse() const
{
	return GetPlayerPurse(Hall.GetGame());
}

bool FAmateur::CanPay(int32 Amount, ECurrencyType Currency) const
{
	return Amount > 0 && GetPurse().GetCurrencyAmount(Currency) >= Amount;
}

// --- His time

int32 FAmateur::GetMostCondition() const
{
	return FMath::Max(Hall.GetGame().GetControllerCareer()->ComputeMaxEnergy(), 1);
}

void FAmateur::Pass(float Minutes)
{
	constexpr float MinutesOfDay = 24.0f * 60.0f;
	Rest(Minutes * 60.0f);
	MinutesLeft -= Minutes;
	if (MinutesLeft > 0.0f)
		return;
	Rest((MinutesOfDay - MinutesADay) * 60.0f);
	MinutesLeft = MinutesADay;
	++Day;
}

void FAmateur::Rest(float Seconds)
{
	FClock::Advance(FTimespan::FromSeconds(Seconds));
	SecondsRested += Seconds;
	const UPG2ControllerRangeValues& Economy = *Hall.GetGame().GetControllerRangeValues();
	while (Condition < GetMostCondition())
	{
		const auto Needed = static_cast<float>(Economy.GetEnergyRefillTime(GetMostCondition() - Condition + 1));
		if (SecondsRested < Needed)
			return;
		SecondsRested -= Needed;
		++Condition;
	}
	SecondsRested = 0.0f;
}

void FAmateur::WaitFor(int32 Points)
{
	while (Condition < FMath::Min(Points, GetMostCondition()))
		Pass(1.0f);
	Condition -= FMath::Min(Points, Condition);
}

// --- The ring

bool FAmateur::Box(const FSparringFight& Place)
{
	constexpr float MinutesBetweenFights = 1.5f;
	const UPG2ControllerCareer& Career = *Hall.GetGame().GetControllerCareer();
	Career.GetNewCareerManager()->SetSecondTable(Place.bNight);
	for (const FString& Move : Career.UnlockCareerSpecialMoves(true))
	{
		if (!GetFighter().GetEquippedSpecialMove())
			GetFighter().EquipSpecialMove(Move);
	}
	const FSparringResult Result = Hall.BoxForReal(Place, Way, ++Seed);
	++Fights;
	WaitFor(Hall.GetGame().GetControllerCondition()->GetFightConditionCost());
	Pass(Result.Seconds / 60.0f + MinutesBetweenFights);
	Train();
	GoShopping();
	return Result.Won == 1.0f;
}

bool FAmateur::WinTown(const FSparringFight& Town, FMilestone& OutMilestone)
{
	constexpr int32 MainTier = 1;
	constexpr int32 MostTries = 30;
	UPG2NewCareer& Career = *Hall.GetGame().GetControllerCareer()->GetNewCareerManager();
	Career.SetSecondTable(Town.bNight);
	for (int32 Tries = 0; Tries < MostTries;)
	{
		FSparringFight Next = Town;
		Next.Tier = Career.GetNextTier(Town.Chapter, Town.Stage);
		const bool bMain = Next.Tier == MainTier;
		// Who keeps losing tries the others first.
		Tries += bMain;
		const bool bWon = Box(Next);
		if (!bMain || !bWon)
			continue;
		const FEventOpponent& Opponent = *Hall.FindOpponent(Next);
		const UPG2FighterProfile& Fighter = GetFighter();
		OutMilestone = {Day, Fights, Tries, GetMean([&](EFighterStat Stat) { return Fighter.GetStat(Stat); }),
			GetMean([&](EFighterStat Stat) { return Fighter.GetItemBonus(Stat); }),
			GetMean([&](EFighterStat Stat) { return Opponent.GetStat(Stat); }),
			GetPurse().GetCurrencyAmount(ECurrencyType::ECT_Coins),
			GetPurse().GetCurrencyAmount(ECurrencyType::ECT_Gems), Fighter.GetModePoints()};
		return true;
	}
	return false;
}

// --- What he does with it

void FAmateur::Train()
{
	const UPG2GameInstance& Game = Hall.GetGame();
	UPG2FighterProfile& Fighter = GetFighter();
	const auto IsBehind = [&](EFighterStat A, EFighterStat B) { return Fighter.GetStat(A) < Fighter.GetStat(B); };
	TArray<EFighterStat> Stats;
	for (int32 Stat = 0; Stat < TrainedStatCount; ++Stat)
		Stats.Add(static_cast<EFighterStat>(Stat));
	std::ranges::sort(Stats, IsBehind);
	for (const EFighterStat Stat : Stats)
	{
		const int32 Most = Game.GetFighterCreatorStatsManager()->GetStatMaximum(static_cast<int32>(Stat));
		const FFighterStats& Trained = Fighter.BasicInfo.Stats;
		const auto Needed = static_cast<int32>(Trained.GetStatSpan(Stat) - Trained.GetStatProgress(Stat));
		if (Fighter.GetStat(Stat) >= Most || Game.GetControllerTimeGates()->IsStatGated(Stat)
			|| Fighter.GetModePoints() < Needed)
			continue;
		UPG2PanelProfileStats::SpendExperience(Fighter, Stat, Needed);
		UPG2PanelProfileStats::FinishLevel(Game, Stat, Fighter.GetStat(Stat) >= Most);
	}
}

void FAmateur::GoShopping()
{
	Hall.GetGame().GetControllerShopInventory()->Tick(1.0f);
	BuyGear();
	ImproveGear();
	ImproveMove();
}

void FAmateur::BuyGear()
{
	UPG2ControllerShopInventory& Shop = *Hall.GetGame().GetControllerShopInventory();
	for (const FShopInventoryItem& Offer : Shop.GetShopItems(Gear))
	{
		if (!Offer.Item || Offer.bOwned || !CanPay(Offer.Price, Offer.Currency))
			continue;
		const FCustomizable* Worn = GetFighter().GetEquippedItem(Offer.Item->Category);
		const int32 WornLevel = Worn ? GetFighter().GetInventoryItemLevel(Worn->Category, Worn->ItemUID) : 0;
		if (Worn && Offer.Item->GetTotalStatAtLevel(0) <= Worn->GetTotalStatAtLevel(WornLevel))
			continue;
		if (Shop.BuyItem(Offer.Item))
			Shop.EquipItem(Offer.Item);
	}
}

void FAmateur::ImproveGear()
{
	for (const ECustomizableAppearanceType Place : Clothes)
	{
		const FCustomizable* Worn = GetFighter().GetEquippedItem(Place);
		while (Worn && Hall.GetGame().GetControllerShopInventory()->UpgradeItem(Worn))
			;
	}
}

void FAmateur::ImproveMove()
{
	if (const FSpecialMove* Move = GetFighter().GetEquippedSpecialMove())
		ItemTrade::Upgrade(GetPurse(), *Move, TEXT("Sparring"));
}
