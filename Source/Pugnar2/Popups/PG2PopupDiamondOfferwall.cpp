#include "Popups/PG2PopupDiamondOfferwall.h"

#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlReward.h"
#include "HUD/InterfaceSound.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDTextBox.h"
#include "MenuHUD/PG2HUD.h"
#include "Popups/HolidayLights.h"
#include "Popups/PG2PopupController.h"
#include "Shared/GameText.h"

void UPG2PopupDiamondOfferwall::Open(APG2HUD& HUD, const TArray<FString>& Rewards)
{
	if (Rewards.IsEmpty())
		return;
	UPG2PopupDiamondOfferwall* Popup = Make<UPG2PopupDiamondOfferwall>(HUD.GetPopupController());
	Popup->ShowRewards(Rewards);
	HUD.GetPopupController()->PresentPopup(Popup);
}

void UPG2PopupDiamondOfferwall::ShowRewards(const TArray<FString>& Rewards)
{
	SetHeaderText(GetText(TEXT("POPUPS"), TEXT("OFFERWALL_EARNED")));
	SetCloseButtonActive(false);
	const float Room = 1.0f / static_cast<float>(Rewards.Num());
	for (int32 Index = 0; Index < Rewards.Num(); ++Index)
	{
		const float Place = (static_cast<float>(Index) + 0.5f) * Room;
		UTWHUDTextBox* Text = UTWHUDTextBox::Create(
			Content, NAME_None, FString(), {.Font = UPG2HUDAssets::Get()->FontHandle72, .Alignment = TBA_Centered});
		Text->SetSize(Content->GetSize() * FVector2D(Room, 0.15f));
		Text->AlignToParent({Place, 0.7f}, {0.5f, 0.5f});
		UPG2ControlReward* Reward = UPG2ControlReward::Create(Content, NAME_None, Text);
		Reward->SetSize(FVector2D(Content->GetSize().Y * 0.4f));
		Reward->AlignToParent({Place, 0.42f}, {0.5f, 0.5f});
		Reward->SetRewardFromCode(Rewards[Index]);
	}
	UPG2ControlButtonRhomboid* Thanks =
		UPG2ControlButtonRhomboid::Create(this, TEXT("area_btn_accept"), GetText(TEXT("POPUPS"), TEXT("POP THANKS")));
	Thanks->AlignToX(this, 0.5f, 0.5f);
	Thanks->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { Dismiss(); });
	UPG2HUDAssets::Get()->FillLayoutTopBar(LayoutsArray);
	HolidayLights::Hang(*this);
}

void UPG2PopupDiamondOfferwall::OnShow()
{
	Super::OnShow();
	InterfaceSound::Play(TEXT("CUE_PrizeGiven"));
}
