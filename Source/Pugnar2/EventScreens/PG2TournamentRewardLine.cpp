#include "EventScreens/PG2TournamentRewardLine.h"

#include "Controls/RewardLook.h"
#include "Core/Text.h"
#include "Events/PG2ControllerWinStreak.h"
#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "Shared/GameText.h"
#include "Store/PG2StoreUtils.h"

namespace
{
using EType = EPG2RewardType;

struct FRewardRow
{
	EType First;
	EType Last;
	const TCHAR* Table;
	const TCHAR* Key;
	const TCHAR* SmallIcon;
	const TCHAR* LargeIcon = nullptr;
};

constexpr FRewardRow Rows[] = {
	{EType::SmallXP, EType::InsaneXP, TEXT("REWARDS"), TEXT("EXPERIENCE"), TEXT("IT_xp_daily_tasks"),
		TEXT("IT_500_xp_boost")},
	{EType::XP, EType::XP, TEXT("REWARDS"), TEXT("EXPERIENCE"), TEXT("IT_xp_daily_tasks"), TEXT("IT_500_xp_boost")},
	{EType::SmallCoinsPack, EType::BigCoinsPack, TEXT("STORE"), TEXT("COINS"), TEXT("IT_soft_currency_daily_tasks"),
		TEXT("IT_1000_coins")},
	{EType::SoftCurrency, EType::SoftCurrency, TEXT("STORE"), TEXT("COINS"), TEXT("IT_soft_currency_daily_tasks"),
		TEXT("IT_1000_coins")},
	{EType::SmallDiamondsPack, EType::BigDiamondsPack, TEXT("STORE"), TEXT("GEMS"),
		TEXT("IT_hard_currency_daily_tasks"), TEXT("IT_diamond_15")},
	{EType::HardCurrency, EType::HardCurrency, TEXT("STORE"), TEXT("GEMS"), TEXT("IT_hard_currency_daily_tasks"),
		TEXT("IT_diamond_15")},
	{EType::LotteryCards, EType::LotteryCards, TEXT("CAREER"), TEXT("CARDS_UPDATE_1_1"),
		TEXT("IT_gold_card_daily_tasks")},
	{EType::Unknown, EType::Unknown, TEXT("CAREER"), TEXT("CARDS_UPDATE_1_1"), TEXT("IT_gold_card_daily_tasks")},
	{EType::GoldTicket, EType::GoldTicket, TEXT("CAREER"), TEXT("CARDS_UPDATE_1_1"), TEXT("IT_gold_card_daily_tasks")},
	{EType::BronzeTicket, EType::BronzeTicket, TEXT("CAREER"), TEXT("CARDS_UPDATE_1_1"),
		TEXT("IT_bronze_card_daily_tasks")},
	{EType::SilverTicket, EType::SilverTicket, TEXT("CAREER"), TEXT("CARDS_UPDATE_1_1"),
		TEXT("IT_silver_card_daily_tasks")},
	{EType::UnlimitedEnergy, EType::UnlimitedEnergy, TEXT("POPUPS"), TEXT("TIME_LIMITED_ENERGY"),
		TEXT("IT_energy_unlimited_gold_icon")},
};

/** Null for things, which have names and pictures of their own. */
const FRewardRow* FindRewardRow(const FRewardLook& Look)
{
	for (const FRewardRow& Row : Rows)
	{
		if (!Look.Item && Look.Type >= Row.First && Look.Type <= Row.Last)
			return &Row;
	}
	return nullptr;
}

/** Whoever is on a winning streak gets more experience. */
FString GetBonusText(const UPG2GameInstance& Game, const FString& Reward)
{
	const UPG2ControllerWinStreak* Streak = Game.GetControllerWinStreak();
	const int32 Bonus = Streak ? Streak->GetExperienceBonus(Reward) : 0;
	return Bonus > 0 ? TEXT("\n BONUS XP ") + FString::FromInt(Bonus) : FString();
}
}

FPG2TournamentRewardLine FPG2TournamentRewardLine::Make(
	UTWHUDObject* Parent, const TCHAR* TextArea, int32 Number, int32 Font, int32 Alignment)
{
	const UPG2HUDAssets& Assets = *UPG2HUDAssets::Get();
	const auto MakeLaurel = [&](const TCHAR* Side)
	{
		return UTWHUDImage::Create(Parent, *FString::Printf(TEXT("area_laur_icon%d_%s"), Number, Side),
			Assets.GetImageId(TEXT("IT_icon_prize_leaves_gold")));
	};
	FPG2TournamentRewardLine Line;
	Line.Icon = UTWHUDImage::Create(Parent, *FString::Printf(TEXT("area_reward_icon_%d"), Number));
	Line.IconPosition = Line.Icon->GetPosition();
	Line.IconSize = Line.Icon->GetSize();
	Line.Text = UTWHUDTextBox::Create(
		Parent, *FString::Printf(TEXT("%s_%d"), TextArea, Number), FString(), {.Font = Font, .Alignment = Alignment});
	Line.LaurelLeft = MakeLaurel(TEXT("l"));
	Line.LaurelRight = MakeLaurel(TEXT("r"));
	Line.LaurelLeft->bFlipX = true;
	Line.SetVisible(false);
	return Line;
}

void FPG2TournamentRewardLine::SetReward(const FString& Reward, bool bWithLabel) const
{
	const float Scale = PG2StoreUtils::ParseRewardType(Reward) == EPG2RewardType::UnlimitedEnergy ? 1.4f : 1.0f;
	Icon->SetSize(IconSize * Scale);
	Icon->SetPosition(IconPosition + IconSize * ((1.0f - Scale) / 2.0f));
	const FRewardLook Look = FRewardLook::Find(Reward);
	const FRewardRow* Row = FindRewardRow(Look);
	const TCHAR* const LargeIcon = Row && bWithLabel ? Row->LargeIcon : nullptr;
	Icon->SetImageIndex(UPG2HUDAssets::Get()->GetImageId(LargeIcon ? LargeIcon
								: Row							   ? Row->SmallIcon
																   : *Look.SmallIcon),
		LargeIcon != nullptr, !LargeIcon);
	if (LargeIcon)
		Icon->SetPosition(IconPosition + (IconSize - Icon->GetSize()) * 0.5f);
	FString Caption = Row ? FString::FromInt(PG2StoreUtils::GetRewardAmount(Reward)) : Look.GetCaption();
	if (Row && bWithLabel)
		Caption += TEXT(" ") + GetText(Row->Table, Row->Key)
			+ GetBonusText(*Text->Owner->GetGameInstance<UPG2GameInstance>(), Reward);
	Text->SetWordWrap(Look.Item || Caption.Contains(TEXT("\n")));
	Text->SetText(Caption);
	SetVisible(true);
}

void FPG2TournamentRewardLine::SetVisible(bool bVisible) const
{
	for (UTWHUDObject* Part : {static_cast<UTWHUDObject*>(Text), static_cast<UTWHUDObject*>(Icon),
			 static_cast<UTWHUDObject*>(LaurelLeft), static_cast<UTWHUDObject*>(LaurelRight)})
		Part->SetActive(bVisible);
}
