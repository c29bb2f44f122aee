#include "EventScreens/PG2RTGRewardRecordWidget.h"

#include "Controls/RewardLook.h"
#include "Events/PG2ControllerRoadToGlory.h"
#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/WidgetHelpers.h"

using namespace WidgetHelpers;

void UPG2RTGRewardRecordWidget::SetupVisuals(bool bIsBoxingPassReward, int32 InColorIndex)
{
	constexpr FLinearColor Colors[] = {
		{0.0f, 0.0f, 0.0f, 0.0f}, {0.2f, 0.3f, 0.6f, 0.12f}, {0.81f, 0.45f, 0.05f, 0.12f}};
	if (GroundRef)
		GroundRef->SetColorAndOpacity(Colors[InColorIndex]);
	Show(PremiumRef, bIsBoxingPassReward);
	Show(PremiumLockRef, bIsBoxingPassReward && !GetPG2GameInstance()->GetPlayerProfile()->HasPremiumBoxingPass());
}

void UPG2RTGRewardRecordWidget::SetupRecord(const FString& Reward)
{
	const UPG2ControllerRoadToGlory& Road = *GetPG2GameInstance()->GetControllerRoadToGlory();
	const int32 Discount = Road.GetDiscountOfReward(Reward);
	const FRewardLook Look = FRewardLook::Find(Reward);
	SetText(PromoValue, Discount > 0 ? Road.GetDiscountText(Discount) : Look.Amount);
	if (RewardImageRef)
		RewardImageRef->ShowAtlasItem(Discount > 0 ? FString(TEXT("IT_promo_coupon_reward")) : Look.Icon);
}
