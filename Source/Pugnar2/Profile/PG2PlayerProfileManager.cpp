#include "Profile/PG2PlayerProfileManager.h"

#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Profile/PG2CurrencyInfo.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/PayingTap.h"

UPG2PlayerProfileManager* UPG2PlayerProfileManager::Create(UObject* Outer, UPG2PlayerProfile* Profile)
{
	UPG2PlayerProfileManager* Manager = NewObject<UPG2PlayerProfileManager>(Outer);
	Manager->PlayerProfile = Profile;
	return Manager;
}

int32 UPG2PlayerProfileManager::GetCurrencyAmount(ECurrencyType Type) const
{
	return PlayerProfile->GetBalance(Type);
}

bool UPG2PlayerProfileManager::SpendCurrency(int32 Amount, ECurrencyType Type)
{
	return SpendCurrencyWithEvent(Amount, Type, FString());
}

bool UPG2PlayerProfileManager::SpendCurrencyWithEvent(
	int32 Amount, ECurrencyType Type, const FString& Item, int32 Quantity, const FPG2EventParameters& Parameters)
{
	if (!FPG2CurrencyInfo::Find(Type) || Amount < 0)
		return false;
	const int32 Missing = Amount - GetCurrencyAmount(Type);
	if (Missing > 0)
	{
		ReportShortage(Type, Missing);
		return false;
	}

	if (Amount > 0)
		FPayingTap::Note();
	PlayerProfile->Spend(Type, Amount);
	const int32 Balance = GetCurrencyAmount(Type);
	PlayerProfile->OnEconomyEvent.Broadcast({
		.Kind = EPG2EconomyEvent::Spent,
		.Currency = Type,
		.Amount = Amount,
		.Balance = Balance,
		.Source = Item,
		.Quantity = Quantity,
		.bReported = !Item.IsEmpty(),
		.Parameters = Parameters,
	});
	if (Type == ECurrencyType::ECT_DiscountTokens)
		OnDiscountTokensSpent.Broadcast(Balance);
	PlayerProfile->Save();
	return true;
}

void UPG2PlayerProfileManager::ReportShortage(ECurrencyType Type, int32 Missing)
{
	PlayerProfile->OnEconomyEvent.Broadcast({
		.Kind = EPG2EconomyEvent::Missing,
		.Currency = Type,
		.Amount = Missing,
		.Balance = GetCurrencyAmount(Type),
	});
}

void UPG2PlayerProfileManager::AddCurrency(int32 Amount, ECurrencyType Type, bool bReport, const FString& Source,
	const FString& SubSource, bool bNoProfileEvent, const FPG2EventParameters& Parameters)
{
	if (!FPG2CurrencyInfo::Find(Type))
		return;
	PlayerProfile->Add(Type, Amount, bReport && !bNoProfileEvent);
	const int32 Balance = GetCurrencyAmount(Type);
	PlayerProfile->OnEconomyEvent.Broadcast({
		.Kind = EPG2EconomyEvent::Given,
		.Currency = Type,
		.Amount = Amount,
		.Balance = Balance,
		.Source = Source,
		.Detail = SubSource,
		.bReported = bReport,
		.Parameters = Parameters,
	});
	if (Type == ECurrencyType::ECT_DiscountTokens)
		OnDiscountTokensAdded.Broadcast(Balance);
	PlayerProfile->Save();
}

int32 UPG2PlayerProfileManager::GetTokenToScRatio() const
{
	constexpr int32 UsualRatio = 100;
	const UPG2GameInstance* GameInstance = PlayerProfile->GetTypedOuter<UPG2GameInstance>();
	const UPG2ControllerOnlineSettings* Settings = GameInstance ? GameInstance->GetControllerOnlineSettings() : nullptr;
	return Settings ? Settings->GetInt(TEXT("TokenToScRatio"), TEXT("StarChampionship"), UsualRatio) : UsualRatio;
}

void UPG2PlayerProfileManager::ConvertStarChampionshipTokens()
{
	const int32 Tokens = PlayerProfile->GetStarChampionshipTokens();
	const int64 Coins = int64(Tokens) * GetTokenToScRatio();
	AddCurrency(static_cast<int32>(FMath::Min<int64>(Coins, MAX_int32)), ECurrencyType::ECT_Coins, true,
		TEXT("StarChampionshipTokenConversion"), FString(), true);
	PlayerProfile->AddStarChampionshipTokens(-Tokens);
	PlayerProfile->Save();
}

void UPG2PlayerProfileManager::AddExperience(int32 Amount)
{
	if (UPG2FighterProfile* Fighter = PlayerProfile->GetCurrentFighter())
		Fighter->AddExperience(Amount);
}

void UPG2PlayerProfileManager::AddProgressPoints(int32 Amount, bool bMinutes)
{
	if (Amount <= 0)
		return;
	if (bMinutes)
		PlayerProfile->AddProgressMinutes(Amount);
	else
		PlayerProfile->AddProgressPoints(Amount);
}

void UPG2PlayerProfileManager::SetEnergyUnlimitedPaused(bool bPaused)
{
	PlayerProfile->SetEnergyUnlimitedPaused(bPaused);
}

int32 UPG2PlayerProfileManager::GetProgressTier() const
{
	return PlayerProfile->GetProgressTier();
}
