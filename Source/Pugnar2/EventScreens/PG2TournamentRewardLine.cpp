#include "EventScreens/PG2TournamentRewardLine.h"

#include "Core/Text.h"
#include "Events/EventRewards.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "Shared/GameText.h"
#include "Store/PG2StoreUtils.h"

static FString GetLabel(const FString& Reward)
{
	switch (PG2StoreUtils::ParseRewardType(Reward))
	{
	case EPG2RewardType::SoftCurrency:
		return GetText(TEXT("STORE"), TEXT("COINS"));
	case EPG2RewardType::HardCurrency:
		return GetText(TEXT("STORE"), TEXT("GEMS"));
	case EPG2RewardType::XP:
		return GetText(TEXT("REWARDS"), TEXT("EXPERIENCE"));
	default:
		return FString();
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
	Line.Text = UTWHUDTextBox::Create(
		Parent, *FString::Printf(TEXT("%s_%d"), TextArea, Number), FString(), Font, false, Alignment);
	Line.LaurelLeft = MakeLaurel(TEXT("l"));
	Line.LaurelRight = MakeLaurel(TEXT("r"));
	Line.LaurelRight->bFlipX = true;
	Line.SetVisible(false);
	return Line;
}

void FPG2TournamentRewardLine::SetReward(const FString& Reward, bool bWithLabel) const
{
	const FString Label = bWithLabel ? GetLabel(Reward) : FString();
	Icon->SetImageIndex(UPG2HUDAssets::Get()->GetImageId(GetRewardPicture(Reward)), false, true);
	Text->SetText(GetRewardCaption(Reward) + (Label.IsEmpty() ? FString() : TEXT(" ") + Label));
	SetVisible(true);
}

void FPG2TournamentRewardLine::SetVisible(bool bVisible) const
{
	for (UTWHUDObject* Part : {static_cast<UTWHUDObject*>(Text), static_cast<UTWHUDObject*>(Icon),
			 static_cast<UTWHUDObject*>(LaurelLeft), static_cast<UTWHUDObject*>(LaurelRight)})
		Part->SetActive(bVisible);
}
