#include "EventScreens/PG2BoxingPassFrame.h"

#include "EventScreens/PG2ControllerBoxingPassWidgets.h"
#include "Events/EventOffers.h"
#include "Events/PG2ControllerBoxingPass.h"
#include "EventScreens/PG2BoxingPassReward.h"
#include "Game/PG2GameInstance.h"
#include "MenuHUD/PG2HUD.h"
#include "Profile/PG2PlayerProfile.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2RhomboidButtonWidget.h"
#include "UMG/Common/PG2ScrollBox.h"
#include "UMG/Common/WidgetHelpers.h"

using WidgetHelpers::SetText;

void UPG2BoxingPassFrame::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	SetText(PremiumPassBlockRef, GetText(TEXT("BOXING_PASS"), TEXT("PREMIUM_PASS")));
	SetText(FreePassBlockRef, GetText(TEXT("BOXING_PASS"), TEXT("FREE_PASS")));
	if (UnlockPremiumButtonRef)
	{
		UnlockPremiumButtonRef->SetButtonText(GetText(TEXT("ERRORMESSAGES"), TEXT("EMSG UNLOCK")));
		OnClick(UnlockPremiumButtonRef, &UPG2BoxingPassFrame::OnUnlockButtonReleased);
	}
	RefreshRewards();
}

void UPG2BoxingPassFrame::RefreshRewards()
{
	const UPG2ControllerBoxingPass& Pass = *GetPG2GameInstance()->GetControllerBoxingPass();
	if (!RewardsScrollBoxRef)
		return FollowPlayer();
	RewardsScrollBoxRef->ClearChildren();
	FollowPlayer();
	for (int32 Level = 1; Level <= Pass.GetMaxLevel(); ++Level)
	{
		auto* Row = CreateWidget<UPG2BoxingPassReward>(
			GetPG2GameInstance(), GetPG2GameInstance()->GetControllerBoxingPassWidgets()->BoxingPassRewardWidgetClass);
		if (!Row)
			return;
		Row->FrameParentRef = this;
		Row->SetupReward(Pass.GetLevelRewards(Level), Level);
		RewardsScrollBoxRef->AddChild(Row);
	}
	// What can be taken comes first, or else the next level.
	int32 Shown = 1;
	while (Shown <= Pass.GetCurrentLevel() && !Pass.CanClaimReward(Shown, false) && !Pass.CanClaimReward(Shown, true))
		++Shown;
	if (UWidget* Row = RewardsScrollBoxRef->GetChildAt(Shown - 1))
		RewardsScrollBoxRef->ScrollWidgetIntoView(Row, false, EDescendantScrollDestination::TopOrLeft);
}

void UPG2BoxingPassFrame::FollowPlayer() const
{
	WidgetHelpers::Show(UnlockPremiumButtonRef, !GetPG2GameInstance()->GetPlayerProfile()->HasPremiumBoxingPass());
	for (int32 Row = 0; RewardsScrollBoxRef && Row < RewardsScrollBoxRef->GetChildrenCount(); ++Row)
		Cast<UPG2BoxingPassReward>(RewardsScrollBoxRef->GetChildAt(Row))->FollowPlayer();
}

void UPG2BoxingPassFrame::OnUnlockButtonReleased()
{
	if (!FEventOffers::Show)
		return GetHUD()->ShowPopupNotOpenYet();
	FEventOffers::Show(TEXT("BoxingPassOffer"), EOfferTrigger::BoxingPass,
		[Frame = TWeakObjectPtr<UPG2BoxingPassFrame>(this)]
		{
			if (Frame.IsValid())
				Frame->RefreshRewards();
		});
}
