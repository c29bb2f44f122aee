#include "Events/EventRewards.h"

#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2ControllerItems.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "Shared/GameText.h"
#include "Shared/PG2Utils.h"
#include "Store/PG2StoreUtils.h"

namespace
{
FString GetItemPicture(const FString& UID)
{
	const UPG2ControllerItems* Items = UPG2ControllerItems::Get();
	const FCustomizable* Item = Items ? Items->FindItem(UID) : nullptr;
	if (!Item)
		return TEXT("IT_pack_rewards_icon");
	switch (Item->Category)
	{
	case ECustomizableAppearanceType::ECAT_Gloves:
		return TEXT("IT_icon_gloves");
	case ECustomizableAppearanceType::ECAT_Pants:
		return TEXT("IT_icon_pants");
	case ECustomizableAppearanceType::ECAT_Boots:
		return TEXT("IT_icon_shoes");
	default:
		return TEXT("IT_pack_rewards_icon");
	}
}
}

void GrantEventReward(
	const UPG2GameInstance& Game, const FString& Reward, const FString& Source, const FString& Detail)
{
	// Between two levels there is no menu that has one.
	UPG2PlayerProfileManager* Purse = Game.GetPlayerProfileManager();
	if (!Purse)
		Purse = UPG2PlayerProfileManager::Create(GetTransientPackage(), Game.GetPlayerProfile());
	constexpr int32 Once = 1;
	PG2StoreUtils::GrantReward(*Purse, Reward, Source, Once, Detail);
}

FString ChooseReward(const UPG2GameInstance& Game, const FString& Alternatives)
{
	const TArray<FString> Rewards = PG2Utils::SplitString(Alternatives, TEXT("/"), true, true);
	if (Rewards.Num() < 2)
		return Alternatives;
	const UPG2FighterProfile* Fighter = Game.GetPlayerProfile()->GetCurrentFighter();
	const FString* Chosen = Rewards.FindByPredicate(
		[&](const FString& Reward)
		{
			FString Kind, UID;
			const bool bItem = Reward.Split(TEXT(" "), &Kind, &UID) && Kind == TEXT("Item");
			const FCustomizable* Item = bItem ? Game.GetControllerItems()->FindItem(UID) : nullptr;
			return !Item || !Fighter->HasItem(Item->Category, UID);
		});
	return Chosen ? *Chosen : TEXT("Diamonds 10");
}

const TCHAR* GetBeltPicture(const FString& Reward)
{
	static const TCHAR* const Pictures[] = {TEXT("IT_Boxing_night_brown_belt"),
		TEXT("IT_Boxing_night_brown_belt_premium"), TEXT("IT_Boxing_night_silver_belt"),
		TEXT("IT_Boxing_night_silver_belt_premium"), TEXT("IT_Boxing_night_gold_belt"),
		TEXT("IT_Boxing_night_gold_belt_premium")};
	const EPG2RewardType Type = PG2StoreUtils::ParseRewardType(Reward);
	return Type >= EPG2RewardType::BoxingNightBelt1 && Type <= EPG2RewardType::BoxingNightBelt6
		? Pictures[static_cast<int32>(Type) - static_cast<int32>(EPG2RewardType::BoxingNightBelt1)]
		: nullptr;
}

FString GetBeltTitle()
{
	return GetText(TEXT("CAREER"), TEXT("BOXING_NIGHT_BELT"));
}

FString GetRewardPicture(const FString& Reward)
{
	if (const TCHAR* const Belt = GetBeltPicture(Reward))
		return Belt;
	switch (PG2StoreUtils::ParseRewardType(Reward))
	{
	case EPG2RewardType::SoftCurrency:
		return TEXT("IT_soft_currency");
	case EPG2RewardType::HardCurrency:
		return TEXT("IT_hard_currency");
	case EPG2RewardType::XP:
		return TEXT("IT_xp_subscribtion");
	case EPG2RewardType::BronzeTicket:
		return TEXT("IT_icon_carsds_bronze");
	case EPG2RewardType::SilverTicket:
		return TEXT("IT_icon_carsds_silver");
	case EPG2RewardType::GoldTicket:
		return TEXT("IT_icon_carsds_gold");
	case EPG2RewardType::Item:
		return GetItemPicture(PG2StoreUtils::GetRewardItem(Reward));
	case EPG2RewardType::SpecialMove:
		return TEXT("IT_special_move_basic_gold");
	case EPG2RewardType::UnlimitedEnergy:
		return TEXT("IT_energy_unlimited_gold_icon");
	case EPG2RewardType::BoxerContract:
		return TEXT("IT_contract_icon");
	case EPG2RewardType::StarToken:
		return TEXT("IT_star_champ_token");
	case EPG2RewardType::RoadToGloryToken:
		return TEXT("IT_rtg_token_big");
	default:
		return TEXT("IT_pack_rewards_icon");
	}
}

FString GetRewardCaption(const FString& Reward)
{
	if (GetBeltPicture(Reward))
		return GetBeltTitle();
	const UPG2ControllerItems* Items = UPG2ControllerItems::Get();
	const FString Item = PG2StoreUtils::GetRewardItem(Reward);
	const FCustomizable* Thing = Items && !Item.IsEmpty() ? Items->FindItem(Item) : nullptr;
	return Thing ? Items->GetItemDisplayName(*Thing)
				 : FString::FromInt(FMath::Max(PG2StoreUtils::GetRewardAmount(Reward), 1));
}
