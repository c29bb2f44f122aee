#include "Economy/PG2ControllerRangeValues.h"

#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/PG2PlayerParameters.h"
#include "Shared/PriceText.h"
#include "Store/PG2VipManager.h"

namespace
{

/** The one before is about videos. */
constexpr int32 PriceElement = 1;
constexpr float CoinsPerGem = 200.0f;

/** Waiting becomes dearer with its length, but by less and less. */
int32 GetPriceOfWaiting(float Seconds, float Exponent, float Divisor)
{
	return FMath::RoundToInt(FMath::Pow(Seconds, Exponent) / (Divisor == 0.0f ? 1.0f : Divisor));
}

}

bool UPG2ControllerRangeValues::IsNewEnergySystem() const
{
	const UPG2PlayerProfile* Player = GameInstance.IsValid() ? GameInstance->GetPlayerProfile() : nullptr;
	return Player && Player->IsNewEnergySystem();
}

int32 UPG2ControllerRangeValues::GetEnergyRecovery() const
{
	constexpr int32 Usual = 900;
	const int32 Seconds = FPG2PlayerParameters(*GameInstance).GetInt(TEXT("EnergyRecovery"), Usual);
	return Seconds > 0 ? Seconds : Usual;
}

int32 UPG2ControllerRangeValues::GetEnergyRefillTime(int32 Slot) const
{
	if (IsNewEnergySystem())
		return Slot < 1 ? 0 : GetEnergyRecovery();
	const float Growth = FMath::Pow(Scalars.ConditionSlotGrowRate, static_cast<float>(Slot));
	const float Seconds = Scalars.ConditionSlotOneRefillTime * Growth - Scalars.ConditionSlotZeroRefillTime;
	return FMath::TruncToInt(UPG2VipManager::ShortenWait(GameInstance.Get(), Seconds));
}

int32 UPG2ControllerRangeValues::GetTotalRefillTime(int32 Count) const
{
	if (IsNewEnergySystem())
		return GetEnergyRecovery() * Count;
	int32 Seconds = 0;
	for (int32 Slot = 0; Slot < Count; ++Slot)
		Seconds += GetEnergyRefillTime(Slot);
	return Seconds;
}

int32 UPG2ControllerRangeValues::GetSingleRefillPrice(int32 Slot) const
{
	if (IsNewEnergySystem())
		return ReadPrice(FPG2PlayerParameters(*GameInstance).GetElement(TEXT("EnergyCostBase"), PriceElement), 2);
	return GetPriceOfWaiting(Scalars.ConditionSlotZeroRefillTime + static_cast<float>(GetEnergyRefillTime(Slot)),
		Scalars.ConditionSingleSlotRefillParam1, Scalars.ConditionSingleSlotRefillParam2);
}

int32 UPG2ControllerRangeValues::GetFullRefillPrice(int32 From, int32 To) const
{
	if (IsNewEnergySystem())
		return ReadPrice(FPG2PlayerParameters(*GameInstance).GetElement(TEXT("EnergyCostFull"), PriceElement), 15);
	return GetPriceOfWaiting(Scalars.ConditionSlotZeroRefillTime + static_cast<float>(GetTotalRefillTime(To - From)),
		Scalars.ConditionFullRefillParam1, Scalars.ConditionFullRefillParam2);
}

int32 UPG2ControllerRangeValues::ReadPrice(const FString& Text, int32 Default)
{
	const FPriceText Price(Text);
	if (Price.Amount >= 1 && Price.Word.Equals(TEXT("HC"), ESearchCase::IgnoreCase))
		return Price.Amount;
	return Price.Amount >= 1 && Price.Word.Equals(TEXT("SC"), ESearchCase::IgnoreCase)
		? FMath::CeilToInt(static_cast<float>(Price.Amount) / CoinsPerGem)
		: Default;
}
