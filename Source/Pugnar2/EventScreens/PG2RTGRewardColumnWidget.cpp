#include "EventScreens/PG2RTGRewardColumnWidget.h"

#include "Events/EventRewards.h"
#include "Events/PG2ControllerRoadToGlory.h"
#include "EventScreens/PG2RTGRewardProgressBarWidget.h"
#include "EventScreens/PG2RTGRewardRecordWidget.h"
#include "Game/PG2GameInstance.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/WidgetHelpers.h"

UPG2ControllerRoadToGlory& UPG2RTGRewardColumnWidget::GetRoad() const
{
	return *GetPG2GameInstance()->GetControllerRoadToGlory();
}

ERoadToGloryRewardStatus UPG2RTGRewardColumnWidget::GetStatus() const
{
	if (Tier > GetRoad().GetCurrentTier())
		return ERoadToGloryRewardStatus::ERTGRS_BLOCKED;
	return GetRoad().IsRewardClaimed(Tier) ? ERoadToGloryRewardStatus::ERTGRS_CLAIMED
										   : ERoadToGloryRewardStatus::ERTGRS_CLAIMABLE;
}

void UPG2RTGRewardColumnWidget::SetupColumn(int32 InTier)
{
	constexpr int32 LastTier = 7, Precious = 2;
	Tier = InTier;
	TArray<FString> Rewards = GetRoad().GetTierRewards(Tier);
	const ERoadToGloryRewardStatus Status = GetStatus();
	if (Status != ERoadToGloryRewardStatus::ERTGRS_CLAIMED)
	{
		for (FString& Reward : Rewards)
			Reward = ChooseReward(*GetPG2GameInstance(), Reward);
	}
	UPG2RTGRewardRecordWidget* const Records[] = {Reward1, Reward2, Reward3};
	for (int32 Index = 0; Index < static_cast<int32>(std::size(Records)); ++Index)
	{
		WidgetHelpers::Show(Records[Index], Rewards.IsValidIndex(Index));
		if (!Records[Index] || !Rewards.IsValidIndex(Index))
			continue;
		Records[Index]->SetupRecord(Rewards[Index]);
		const bool bPrecious = Tier == LastTier || Records[Index] == Reward3;
		Records[Index]->SetupVisuals(Index == Rewards.Num() - 1, bPrecious ? Precious : Tier % 2);
	}

	const int32 PointsToTier = FMath::Max(GetRoad().GetPointsToTier(), 1);
	if (HeaderWidget)
		HeaderWidget->SetupHeader(Status, PointsToTier * Tier);
	if (ProgressBar)
		ProgressBar->SetupBar(
			Tier, static_cast<float>(GetRoad().GetCurrentPoints()) / static_cast<float>(PointsToTier));
	OnClick(ClaimButton, &UPG2RTGRewardColumnWidget::OnClaimButtonReleased);
	SetStateAnimation(Status);
}

void UPG2RTGRewardColumnWidget::SetStateAnimation(ERoadToGloryRewardStatus RewardStatus)
{
	constexpr float Taken = 0.45f;
	constexpr int32 WithoutEnd = 0;
	const bool bClaimable = RewardStatus == ERoadToGloryRewardStatus::ERTGRS_CLAIMABLE;
	if (ClaimButton)
		ClaimButton->SetVisibility(bClaimable ? ESlateVisibility::Visible : ESlateVisibility::HitTestInvisible);
	for (UPG2RTGRewardRecordWidget* Record : {Reward1, Reward2, Reward3})
	{
		if (Record)
			Record->SetRenderOpacity(RewardStatus == ERoadToGloryRewardStatus::ERTGRS_CLAIMED ? Taken : 1.0f);
	}
	WidgetHelpers::Show(GlowRef, bClaimable);
	if (bClaimable)
		PlayAnimation(GlowAnimationRef, 0.0f, WithoutEnd);
	else
		StopAnimation(GlowAnimationRef);
}

void UPG2RTGRewardColumnWidget::OnClaimButtonReleased()
{
	GetRoad().ClaimReward(Tier);
}
