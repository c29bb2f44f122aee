#include "Popups/PG2PopupDoubleRewardWidget.h"

#include "Controls/PG2ControlRewardWidget.h"
#include "EventScreens/PG2ControllerLiveOpsWidgets.h"
#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerAds.h"
#include "MenuHUD/PG2HUD.h"
#include "Popups/PG2PopupController.h"
#include "Popups/PopupReport.h"
#include "Shared/PG2Palette.h"
#include "Store/PG2StoreUtils.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2RhomboidButtonWidget.h"
#include "UMG/Common/WidgetHelpers.h"

using WidgetHelpers::Show;

bool UPG2PopupDoubleRewardWidget::CanDouble(const FString& Reward)
{
	FString Kind, Amount;
	return Reward.Split(TEXT(" "), &Kind, &Amount) && Amount.IsNumeric() && PG2StoreUtils::GetRewardAmount(Reward) > 0
		&& PG2StoreUtils::GetRewardItem(Reward).IsEmpty();
}

void UPG2PopupDoubleRewardWidget::Open(APG2HUD& HUD, const FString& Reward, const FPG2OnRewardClaimed& OnClaimed)
{
	const UPG2ControllerLiveOpsWidgets* Widgets =
		HUD.GetGameInstance<UPG2GameInstance>()->GetControllerLiveOpsWidgets();
	auto* Popup = Make<UPG2PopupDoubleRewardWidget>(&HUD, Widgets->LiveOpsDoubleRewardWidgetClass);
	if (!Popup)
	{
		OnClaimed.ExecuteIfBound(Reward);
		return;
	}
	Popup->Reward = Reward;
	Popup->OnClaimed = OnClaimed;
	Popup->ControlRewardWidgetRef->SetupRewardFromString(Reward);
	Popup->Present();
	Popup->PlayAnimation(Popup->AnimateRewardRef);
}

void UPG2PopupDoubleRewardWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	const FString Claim = GetText(TEXT("LOTTERY"), TEXT("CLAIM"));
	ClaimButtonRef->SetButtonText(Claim);
	ClaimButtonRef->SetButtonColor(PaletteSlate);
	ClaimDoubleRewardButtonRef->SetButtonText(Claim);
	DoubleRewardButtonRef->SetButtonText(GetText(TEXT("POPUP BUTTON"), TEXT("POP_BUTTON")));
	using F = UPG2PopupDoubleRewardWidget;
	OnRelease(ClaimButtonRef, &F::OnButtonClaimReleased);
	OnRelease(ClaimDoubleRewardButtonRef, &F::OnButtonClaimReleased);
	OnRelease(DoubleRewardButtonRef, &F::OnButtonDoubleRewardReleased);
	OnRelease(CloseButtonRef, &F::OnButtonCloseReleased);
	SetBlocked(false);
	Show(ClaimDoubleRewardButtonRef, false);
}

void UPG2PopupDoubleRewardWidget::NativeDestruct()
{
	GetPG2GameInstance()->GetTimerManager().ClearTimer(DoubledTimer);
	Super::NativeDestruct();
}

void UPG2PopupDoubleRewardWidget::SetBlocked(bool bBlocked)
{
	InputBlockerRef->SetVisibility(bBlocked ? ESlateVisibility::Visible : ESlateVisibility::Collapsed);
	Show(ClaimButtonRef, !bBlocked);
	Show(DoubleRewardButtonRef, !bBlocked);
	CloseButtonRef->SetVisibility(bBlocked ? ESlateVisibility::Collapsed : ESlateVisibility::Visible);
}

// --- Doubling

void UPG2PopupDoubleRewardWidget::OnButtonDoubleRewardReleased()
{
	SetBlocked(true);
	GetPG2GameInstance()->GetControllerAds()->ShowRewardedVideo(ERVPlacement::ERV_LiveEventDoubleReward,
		FOnRewardedVideoFinished::CreateWeakLambda(
			this, [this](ERVPlacement, bool bWatched) { OnVideoFinished(bWatched); }));
}

void UPG2PopupDoubleRewardWidget::OnVideoFinished(bool bWatched)
{
	constexpr float Delay = 1.5f;
	if (!bWatched)
		return SetBlocked(false);
	FString Kind, Amount;
	Reward.Split(TEXT(" "), &Kind, &Amount);
	Reward = FString::Printf(TEXT("%s %d"), *Kind, FCString::Atoi(*Amount) * 2);
	// Whoever ends the game before he takes it hasn't watched for nothing.
	std::exchange(OnClaimed, {}).ExecuteIfBound(Reward);
	GetPG2GameInstance()->GetTimerManager().SetTimer(DoubledTimer,
		FTimerDelegate::CreateUObject(this, &UPG2PopupDoubleRewardWidget::ShowDoubledReward), Delay, false);
}

void UPG2PopupDoubleRewardWidget::ShowDoubledReward()
{
	ControlRewardWidgetRef->SetupRewardFromString(Reward);
	Show(ClaimDoubleRewardButtonRef, true);
	PlayAnimation(AnimateDoubleRewardRef);
}

// --- Leaving

void UPG2PopupDoubleRewardWidget::OnButtonClaimReleased()
{
	const bool bDoubled = ClaimDoubleRewardButtonRef->IsVisible();
	PopupReport::SendDecision(
		*GetPG2GameInstance(), TEXT("popup.doubleReward"), bDoubled ? TEXT("ClaimDouble") : TEXT("Claim"));
	OnClaimed.ExecuteIfBound(Reward);
	Dismiss();
}

void UPG2PopupDoubleRewardWidget::OnCloseRequested()
{
	// It is his already, and there is nothing else to choose.
	if (ClaimDoubleRewardButtonRef->IsVisible())
		return OnButtonClaimReleased();
	if (InputBlockerRef->GetVisibility() != ESlateVisibility::Visible)
		Dismiss();
}
