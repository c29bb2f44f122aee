#include "Store/PG2ControllerShopInventory.h"

#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2ControllerItems.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/CurrencyLook.h"
#include "Shared/PG2PlayerParameters.h"
#include "Shared/ServerTime.h"
#include "Shared/SettingFactor.h"

// New items come by themselves after a while, and at once for who pays.

void UPG2ControllerShopInventory::Tick(float DeltaTime)
{
	constexpr float Step = 0.5f;
	if (bConfigurationRead && GetFighter() && GameInstance->GetControllerItems())
	{
		TickAccumulator += DeltaTime;
		if (TickAccumulator > Step)
		{
			TickAccumulator = FMath::Min(TickAccumulator - Step, Step);
			RefreshIfDue();
			CheckRefreshPricesReset();
		}
	}
	if (!bConfigurationRead)
		ReadConfiguration();
	StartTutorial();
}

int64 UPG2ControllerShopInventory::GetRefreshSeconds() const
{
	constexpr int64 SecondsPerMinute = 60;
	return FMath::Max(Config.RefreshItemsTimeMinutes, 1) * SecondsPerMinute;
}

int64 UPG2ControllerShopInventory::GetSecondsToRefresh() const
{
	return FMath::Min(NextRefreshTime - GetLikelyNow(), GetRefreshSeconds());
}

void UPG2ControllerShopInventory::RefreshIfDue()
{
	const int64 Latest = GetNow() + GetRefreshSeconds();
	if (GetNow() >= 0 && NextRefreshTime > Latest)
	{
		// It was set without a clock, or by a wrong one. What the player may have paid for stays all the same.
		NextRefreshTime = Latest;
		SaveProfileState();
	}
	// Nobody shops before there is a fighter who knows his clothes.
	if (ServerTime::IsAhead(NextRefreshTime, GetRefreshSeconds(), GetNow()) || GetFighter()->Inventory.Gloves.IsEmpty())
		return;
	ScheduleNextRefresh(true);
	for (int32 Section = 0; Section < SectionCount; ++Section)
		RegenerateSection(Section);
	ReportRefresh(TEXT("auto"), SectionCount);
	OnShopRefreshed.Broadcast();
}

void UPG2ControllerShopInventory::ScheduleNextRefresh(bool bMarkNew)
{
	// Who pays before the server has told the time keeps his shelves until it has, however wrong his device is.
	constexpr int64 Unknown = 1'000'000'000'000;
	const int64 Now = GetNow();
	NextRefreshTime = Now < 0 ? Unknown : Now + GetRefreshSeconds();
	for (int32 Section = 0; bMarkNew && Section < SectionCount; ++Section)
		MarkSectionNew(Section);
}

void UPG2ControllerShopInventory::CheckRefreshPricesReset()
{
	constexpr int32 SecondsPerHour = 3600;
	constexpr int64 ShortestPeriod = 60;
	UPG2PlayerProfile* Profile = GetProfile();
	const int64 Now = GetNow();
	if (!Profile)
		return;
	const float Hours = FPG2PlayerParameters(*GameInstance, TEXT("ShopInventoryConfig"))
							.GetFloat(TEXT("RefreshItemsPricesResetTime"), 24.0f);
	const int64 Period = FMath::Max<int64>(SettingFactor::MultiplyAndCut(SecondsPerHour, Hours), ShortestPeriod);
	if (ServerTime::IsAhead(RefreshPriceResetTime, Period, Now))
		return;
	RefreshPriceResetTime = Now + Period - Now % SecondsPerDay % Period;
	RefreshPriceIndex = 0;
	Profile->GetShopInventoryData().Set(TEXT("RIPRT"), FString::FromInt(RefreshPriceResetTime));
	Profile->GetShopInventoryData().SetInt(TEXT("RIPCI"), RefreshPriceIndex);
	Profile->Save();
	OnShopRefreshed.Broadcast();
}

FString UPG2ControllerShopInventory::GetNextRefreshPrice() const
{
	const TArray<FString>& Prices = Config.RefreshItemsPrices;
	return Prices.IsEmpty() ? FString() : Prices[FMath::Clamp(RefreshPriceIndex, 0, Prices.Num() - 1)];
}

int32 UPG2ControllerShopInventory::GetRefreshPrice() const
{
	constexpr int32 Usual = 500;
	FString Amount;
	GetNextRefreshPrice().Split(TEXT(" "), &Amount, nullptr);
	return Amount.IsNumeric() ? FCString::Atoi(*Amount) : Usual;
}

ECurrencyType UPG2ControllerShopInventory::GetRefreshCurrency() const
{
	FString Currency;
	GetNextRefreshPrice().Split(TEXT(" "), nullptr, &Currency);
	return Currency.Contains(TEXT("HC")) ? ECurrencyType::ECT_Gems : ECurrencyType::ECT_Coins;
}

bool UPG2ControllerShopInventory::CanBeRefreshed() const
{
	// What he has just bought stands on the shelves until the next delivery, which may be an empty one.
	return !HasTutorialItems() && (HasMoreToOffer(0) || HasMoreToOffer(1));
}

bool UPG2ControllerShopInventory::BuyRefresh(int32 Where)
{
	if (!GetProfile() || !CanBeRefreshed()
		|| !GetPurse()->SpendCurrencyWithEvent(GetRefreshPrice(), GetRefreshCurrency(), TEXT("store_refresh")))
		return false;
	ScheduleNextRefresh(false);
	for (int32 Section = 0; Section < SectionCount; ++Section)
		RegenerateSection(Section);
	ReportRefresh(TEXT("UserBuy"), Where);
	RefreshPriceIndex = FMath::Clamp(RefreshPriceIndex + 1, 0, FMath::Max(Config.RefreshItemsPrices.Num() - 1, 0));
	GetProfile()->GetShopInventoryData().SetInt(TEXT("RIPCI"), RefreshPriceIndex);
	GetProfile()->Save();
	OnShopRefreshed.Broadcast();
	return true;
}

void UPG2ControllerShopInventory::ReportRefresh(const TCHAR* Trigger, int32 Where)
{
	const TCHAR* const Places[] = {TEXT("equipment"), TEXT("appearance"), TEXT("auto")};
	FPG2EventParameters Parameters;
	AddOfferedItems(Parameters, TEXT("_"));
	if (Where < SectionCount)
	{
		Parameters.Texts.Add(TEXT("refreshPrice"), FString::FromInt(GetRefreshPrice()));
		Parameters.Texts.Add(TEXT("refreshCurrency"), FCurrencyLook::Find(GetRefreshCurrency()).Word);
	}
	Parameters.Texts.Add(TEXT("trigger"), Trigger);
	Parameters.Texts.Add(TEXT("where"), Places[FMath::Clamp(Where, 0, SectionCount)]);
	OnReport.Broadcast(TEXT("store_setRefresh"), Parameters);

	const TArray<FString> Bodies = GetOwnedItemUIDs({ECustomizableAppearanceType::ECAT_Body});
	if (Bodies.IsEmpty() || Where < SectionCount)
		return;
	FPG2EventParameters Ownership;
	Ownership.Texts.Add(TEXT("boxerSkin"), FString::Join(Bodies, TEXT("")).Replace(TEXT("body_"), TEXT(";")));
	Ownership.Texts.Add(TEXT("trigger"), Trigger);
	OnReport.Broadcast(TEXT("boxer_ownership"), Ownership);
}

void UPG2ControllerShopInventory::MarkSectionNew(int32 Section)
{
	if (SectionsWithNewItems.Contains(Section))
		return;
	SectionsWithNewItems.Add(Section);
	OnSectionHasNewItems.Broadcast();
}

int32 UPG2ControllerShopInventory::GetActiveDiscountTokenPromo() const
{
	const UPG2ControllerOnlineSettings* Settings = GameInstance->GetControllerOnlineSettings();
	const int32 Promotion = Settings ? Settings->GetInt(TEXT("DiscountTokenPromo"), TEXT("ShopInventoryConfig")) : 0;
	return GetProfile() && GetProfile()->GetDiscountTokens() > 0 ? FMath::Max(Promotion, 0) : 0;
}
