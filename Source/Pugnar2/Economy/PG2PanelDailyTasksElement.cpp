#include "Economy/PG2PanelDailyTasksElement.h"

#include "Controls/ControlAssets.h"
#include "Controls/PG2Border.h"
#include "Controls/PG2ControlRectangle.h"
#include "Controls/RewardLook.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTweenManager.h"
#include "Shared/PG2Palette.h"

static float GetStripeAlpha(bool bOddLine)
{
	return bOddLine ? 0.1f : 0.0f;
}

void UPG2PanelDailyTasksElement::Init(UTWHUDObject* NewParent, const FDailyTaskRewardItem& NewTask, bool bOddLine)
{
	Super::Init(NewParent, TEXT("area_special_move_frame"));
	ScaleWidthByHUDFactor();
	Name = FName(DailyTaskLook::Find(NewTask.Type)->GetName());
	Task = NewTask;
	Stripe = UPG2ControlRectangle::Create(this, NAME_None, PaletteWhite);
	Stripe->SetSize(Size);
	Stripe->Alpha = GetStripeAlpha(bOddLine);
	Glow = UTWHUDImage::Create(
		this, TEXT("area_gold_ring_icon"), ControlAssets::FindImage(TEXT("IT_Tournaments_gold_glow")));
	Glow->bUseRenderTransform = true;
	UTWHUDImage::Create(this, TEXT("area_gold_ring_icon"), ControlAssets::FindImage(TEXT("IT_gold_ring_icon")));
	TypeIcon = UTWHUDImage::Create(this, TEXT("area_daily_tasks_icon"));
	TitleText = UTWHUDTextBox::Create(this, TEXT("area_text_name_of_special_move"), DailyTaskLook::GetTitle(Task.Type),
		{.Font = ControlAssets::GetMenuFont(), .Alignment = TBA_Left | TBA_Middle});
	DescriptionText =
		UTWHUDTextBox::Create(this, TEXT("area_text_special_move_des_1"), DailyTaskLook::GetDescription(Task),
			{.Font = ControlAssets::GetSecondMenuFont(),
				.bWraps = true,
				.Alignment = TBA_Left | TBA_Top,
				.Color = PaletteGrey70});
	StatusText = UTWHUDTextBox::Create(
		this, TEXT("area_status_points"), FString(), {.Font = ControlAssets::GetMenuFont(), .Alignment = TBA_Centered});
	MakeRewards();
	Border = UPG2Border::Create(this);
	Border->SetInnerGlow(true);
	Border->SetScale(0.5f);
	UTWHUDButton* Button = UTWHUDButton::Create(this);
	Button->SetSize(Size);
	Button->bAnimateOnTouch = false;
	Button->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { OnClicked.Broadcast(this); });
	ShowProgress();
}

void UPG2PanelDailyTasksElement::MakeRewards()
{
	for (int32 Index = 0; Index < FDailyTaskRewardItem::RewardCount; ++Index)
	{
		const FDailyTaskRewardSlot& Slot = Task.Rewards[Index];
		if (Slot.Count < 1)
			continue;
		const FString Number = FString::FromInt(Index + 1);
		const UTWHUDImage* Icon = UTWHUDImage::Create(this, FName(TEXT("area_reward_icon_") + Number),
			ControlAssets::FindImage(*FRewardLook::Find(DailyTaskLook::GetRewardText(Slot.Type, Slot.Count)).TaskIcon));
		UTWHUDTextBox* Count = UTWHUDTextBox::Create(this, FName(TEXT("area_text_value_of_rewards_") + Number),
			FString::FromInt(Slot.Count), {.Font = ControlAssets::GetMenuFont(), .Alignment = TBA_Right | TBA_Middle});
		Count->SetPositionX(Icon->GetPosition().X - Count->GetSize().X - 6.0f * Owner->UIScale);
	}
}

void UPG2PanelDailyTasksElement::MoveTo(float Top, bool bOddLine, float Seconds)
{
	UTWHUDTweenManager& Tweens = *Owner->TweenManager;
	Tweens.AddOrReplaceTween(this, TEXT("DailyTaskElementMove"), &Position.Y, Position.Y, Top, {.Duration = Seconds});
	Tweens.AddOrReplaceTween(
		Stripe, TEXT("OddLineChange"), &Stripe->Alpha, Stripe->Alpha, GetStripeAlpha(bOddLine), {.Duration = Seconds});
}

void UPG2PanelDailyTasksElement::SetMarked(bool bMarked)
{
	if (bMarked)
		Border->StartMarkTween();
	else
		Border->Mark();
}

void UPG2PanelDailyTasksElement::ShowProgress()
{
	const FLinearColor Gold = FColor(225, 192, 79).ReinterpretAsLinear();
	const bool bComplete = Task.IsComplete();
	StatusText->SetText(FString::FromInt(Task.Progress) + TEXT("/") + FString::FromInt(Task.StepsRequired));
	const FString Icon = bComplete ? TEXT("IT_complete_task") : DailyTaskLook::Find(Task.Type)->GetIcon();
	TypeIcon->SetImageIndex(ControlAssets::FindImage(*Icon));
	Glow->SetActive(bComplete);
	if (!bComplete)
		return;
	for (UTWHUDTextBox* Text : {TitleText, DescriptionText, StatusText})
		Text->SetTextColor(Gold);
	Owner->TweenManager->AddTween(Glow, TEXT("ElementGlowRotate"), &Glow->Angle, 360.0f, 0.0f,
		{.Duration = 15.0f, .LoopMode = TweenLoopMode_Repeat});
}
