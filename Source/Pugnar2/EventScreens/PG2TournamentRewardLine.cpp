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

/** Whoever is on a winning streak gets more experience. */
static FString GetBonusText(const UPG2GameInstance& Game, const FString& Reward)
{
	const UPG2ControllerWinStreak* Streak = Game.GetControllerWinStreak();
	const int32 Bonus = Streak ? Streak->GetExperienceBonus(Reward) : 0;
	if (Bonus <= 0)
		return FString();
	return TEXT("\n+") + GetText(TEXT("POSTFIGHT"), TEXT("WIN_STREAK")).Replace(TEXT("<X>"), *FString::FromInt(Bonus));
}

/** "50 COINS". */
static FString DescribeReward(const UPG2GameInstance& Game, const FString& Reward)
{
	const FString Amount = FRewardLook::Find(Reward, nullptr).GetCaption();
	switch (PG2StoreUtils::ParseRewardType(Reward))
	{
	case EPG2RewardType::SoftCurrency:
		return Amount + TEXT(" ") + GetText(TEXT("STORE"), TEXT("COINS"));
	case EPG2RewardType::HardCurrency:
		return Amount + TEXT(" ") + GetText(TEXT("STORE"), TEXT("GEMS"));
	case EPG2RewardType::XP:
		return Amount + TEXT(" ") + GetText(TEXT("REWARDS"), TEXT("EXPERIENCE")) + GetBonusText(Game, Reward);
	case EPG2RewardType::LotteryCards:
	case EPG2RewardType::BronzeTicket:
	case EPG2RewardType::SilverTicket:
	case EPG2RewardType::GoldTicket:
		return Amount + TEXT(" ") + GetText(TEXT("CAREER"), TEXT("CARDS_UPDATE_1_1"));
	case EPG2RewardType::UnlimitedEnergy:
		return GetText(TEXT("POPUPS"), TEXT("TIME_LIMITED_ENERGY")) + TEXT(" ") + Amount + TEXT("H");
	default:
		return Amount;
	}
}

/** Null for what has only one. */
static const TCHAR* GetLargeIcon(EPG2RewardType Type)
{
	switch (Type)
	{
	case EPG2RewardType::SoftCurrency:
		return TEXT("IT_1000_coins");
	case EPG2RewardType::HardCurrency:
		return TEXT("IT_diamond_15");
	case EPG2RewardType::XP:
		return TEXT("IT_500_xp_boost");
	default:
		return nullptr;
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
	const TCHAR* const LargeIcon = bWithLabel ? GetLargeIcon(PG2StoreUtils::ParseRewardType(Reward)) : nullptr;
	Icon->SetImageIndex(
		UPG2HUDAssets::Get()->GetImageId(LargeIcon ? LargeIcon : *FRewardLook::Find(Reward, nullptr).SmallIcon),
		LargeIcon != nullptr, !LargeIcon);
	if (LargeIcon)
		Icon->SetPosition(IconPosition + (IconSize - Icon->GetSize()) * 0.5f);
	const FString Caption = bWithLabel ? DescribeReward(*Text->Owner->GetGameInstance<UPG2GameInstance>(), Reward)
									   : FRewardLook::Find(Reward, nullptr).GetCaption();
	Text->SetWordWrap(Caption.Contains(TEXT("\n")));
	Text->SetText(Caption);
	SetVisible(true);
}

void FPG2TournamentRewardLine::SetVisible(bool bVisible) const
{
	for (UTWHUDObject* Part : {static_cast<UTWHUDObject*>(Text), static_cast<UTWHUDObject*>(Icon),
			 static_cast<UTWHUDObject*>(LaurelLeft), static_cast<UTWHUDObject*>(LaurelRight)})
		Part->SetActive(bVisible);
}
