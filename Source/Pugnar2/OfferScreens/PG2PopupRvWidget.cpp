#include "OfferScreens/PG2PopupRvWidget.h"

#include "Controllers/PG2ControllerWidgets.h"
#include "Controls/PG2ControlRewardWidget.h"
#include "Game/PG2GameInstance.h"
#include "MenuHUD/PG2HUD.h"
#include "UI/Widgets/HorizontalBox.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2RhomboidButtonWidget.h"
#include "UMG/Common/WidgetHelpers.h"

void UPG2PopupRvWidget::Open(APG2HUD& HUD, const TArray<FString>& RewardTexts)
{
	auto* Popup = Make<UPG2PopupRvWidget>(
		&HUD, HUD.GetGameInstance<UPG2GameInstance>()->GetControllerWidgets()->PopupRvWidgetClass);
	if (!Popup)
		return;
	Popup->SetRewardItems(RewardTexts);
	Popup->Present();
}

void UPG2PopupRvWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	WidgetHelpers::SetText(TitleTextBlockRef, GetText(TEXT("POPUPS"), TEXT("YOU_RECEIVED")));
	ClaimButtonRef->SetButtonText(GetText(TEXT("POPUPS"), TEXT("CLAIM_BUTTON")));
	OnRelease(ClaimButtonRef, &UPG2PopupRvWidget::ClaimButtonReleased);
	OnRelease(CloseButtonRef, &UPG2PopupRvWidget::ClaimButtonReleased);
	for (UWidget* Child : RewardsHorizontalBox->GetAllChildren())
		Rewards.Add(CastChecked<UPG2ControlRewardWidget>(Child));
}

void UPG2PopupRvWidget::SetRewardItems(const TArray<FString>& RewardTexts)
{
	while (Rewards.Num() < RewardTexts.Num())
	{
		UPG2ControlRewardWidget* Tile = CreateWidget<UPG2ControlRewardWidget>(GetPG2GameInstance());
		RewardsHorizontalBox->AddChildToHorizontalBox(Tile)->SetPadding(FMargin(14.0f, 0.0f));
		Rewards.Add(Tile);
	}
	for (int32 Index = 0; Index < Rewards.Num(); ++Index)
	{
		WidgetHelpers::Show(Rewards[Index], RewardTexts.IsValidIndex(Index));
		if (RewardTexts.IsValidIndex(Index))
			Rewards[Index]->SetupRewardFromString(RewardTexts[Index]);
	}
}

void UPG2PopupRvWidget::ClaimButtonReleased()
{
	Dismiss();
}
