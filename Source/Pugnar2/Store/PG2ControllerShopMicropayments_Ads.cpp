#include "Store/PG2ControllerShopMicropayments.h"

#include "Core/Archive/Archive.h"
#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerAds.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "Profile/PlayerPurse.h"
#include "Shared/ServerTime.h"
#include "Store/PG2ControllerStore.h"

namespace
{
struct FSlotKeys
{
	const TCHAR* WindowEnd;
	const TCHAR* Watched;
};
constexpr FSlotKeys ProfileKeys[] = {{TEXT("AMCT_C"), TEXT("AC_C")}, {TEXT("AMCT_D"), TEXT("AC_D")}};

ERVPlacement GetPlacement(int32 Slot)
{
	return Slot == SMBT_Coins ? ERVPlacement::ERV_ShopMicropaymentsSC : ERVPlacement::ERV_ShopMicropaymentsHC;
}
}

int64 UPG2ControllerShopMicropayments::GetNow() const
{
	const UPG2ControllerStore* Store = GameInstance->GetControllerStore();
	return Store ? Store->GetServerTimestamp() : -1;
}

void UPG2ControllerShopMicropayments::ResetAdWindowIfExpired(int32 Slot)
{
	FAdSlot& Ads = AdSlots[Slot];
	const int64 Now = GetNow();
	if (Ads.Watched < Ads.Max || ServerTime::IsAhead(Ads.WindowEnd, AdCooldownSeconds, Now))
		return;
	Ads.Watched = 0;
	Ads.WindowEnd = Now + AdCooldownSeconds;
	SaveToProfile();
}

bool UPG2ControllerShopMicropayments::CanWatchAd(int32 Slot)
{
	if (Slot < 0 || Slot >= SMBT_Max)
		return false;
	ResetAdWindowIfExpired(Slot);
	return !ServerTime::IsAhead(AdSlots[Slot].WindowEnd, AdCooldownSeconds, GetNow())
		&& AdSlots[Slot].Watched < AdSlots[Slot].Max && GameInstance->GetControllerAds()->CanShowAd(GetPlacement(Slot));
}

int64 UPG2ControllerShopMicropayments::GetSecondsUntilAvailable(int32 Slot)
{
	if (Slot < 0 || Slot >= SMBT_Max)
		return -1;
	if (CanWatchAd(Slot))
		return 0;
	const int64 Now = GetNow(), End = AdSlots[Slot].WindowEnd;
	return Now >= 0 && ServerTime::IsAhead(End, AdCooldownSeconds, Now) ? End - Now : -1;
}

int32 UPG2ControllerShopMicropayments::GetRemainingAds(int32 Slot) const
{
	return Slot >= 0 && Slot < SMBT_Max ? AdSlots[Slot].Max - AdSlots[Slot].Watched : 0;
}

int32 UPG2ControllerShopMicropayments::GetAdPackAmount(int32 Slot)
{
	const TArray<FStoreItemData> Packs = GetPacks(Slot);
	const FStoreItemData* Pack = Packs.FindByPredicate([](const FStoreItemData& Each) { return Each.IsAds; });
	return Pack ? Pack->Amount : 0;
}

bool UPG2ControllerShopMicropayments::WatchAd(int32 Slot)
{
	if (GetSecondsUntilAvailable(Slot) != 0)
		return false;
	GameInstance->GetControllerAds()->ShowRewardedVideo(GetPlacement(Slot),
		FOnRewardedVideoFinished::CreateWeakLambda(
			this, [this, Slot](ERVPlacement, bool bSuccess) { OnRewardedVideoFinished(Slot, bSuccess); }));
	return true;
}

void UPG2ControllerShopMicropayments::OnRewardedVideoFinished(int32 Slot, bool bSuccess)
{
	constexpr uint8 Version = 1;
	if (bSuccess)
	{
		UPG2PlayerProfileManager& Purse = GetPlayerPurse(*GameInstance);
		const ECurrencyType Currency = Slot == SMBT_Diamonds ? ECurrencyType::ECT_Gems : ECurrencyType::ECT_Coins;
		for (const FStoreItemData& Pack : GetPacks(Slot))
		{
			if (!Pack.IsAds)
				continue;
			Purse.AddCurrency(Pack.Amount, Currency, true, TEXT("ShopMicropayments Add"));
			++AdSlots[Slot].Watched;
		}
		SaveRecordFile(*this, TEXT("csm1.sav"), false, true, Version);
		SaveToProfile();
	}
	OnAdResult.Broadcast();
}

void UPG2ControllerShopMicropayments::SerializeRecord(FArchive& Archive)
{
	for (int32 Slot = 0; Slot < SavedSlots; ++Slot)
		Archive << AdSlots[Slot].WindowEnd;
	for (int32 Slot = 0; Slot < SavedSlots; ++Slot)
		Archive << AdSlots[Slot].Watched;
}

void UPG2ControllerShopMicropayments::SaveToProfile()
{
	UPG2PlayerProfile* Profile = GameInstance->GetPlayerProfile();
	if (!Profile)
		return;
	FKeyedRecord& Record = Profile->GetMicropaymentsData();
	for (int32 Slot = 0; Slot < SavedSlots; ++Slot)
	{
		Record.Set(ProfileKeys[Slot].WindowEnd, FString::FromInt(AdSlots[Slot].WindowEnd));
		Record.SetInt(ProfileKeys[Slot].Watched, AdSlots[Slot].Watched);
	}
	Profile->Save();
}

void UPG2ControllerShopMicropayments::LoadFromProfile()
{
	UPG2PlayerProfile* Profile = GameInstance->GetPlayerProfile();
	if (!Profile)
		return;
	const FKeyedRecord& Record = Profile->GetMicropaymentsData();
	for (int32 Slot = 0; Slot < SavedSlots; ++Slot)
	{
		AdSlots[Slot].WindowEnd = FCString::Atoi64(*Record.Get(ProfileKeys[Slot].WindowEnd));
		AdSlots[Slot].Watched = Record.GetInt(ProfileKeys[Slot].Watched);
	}
}
