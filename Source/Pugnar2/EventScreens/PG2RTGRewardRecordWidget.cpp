#include "EventScreens/PG2RTGRewardRecordWidget.h"

#include "Controls/RewardLook.h"
#include "Events/PG2ControllerRoadToGlory.h"
#include "Game/PG2GameInstance.h"
#include "MenuHUD/PG2HUD.h"
#include "Profile/PG2PlayerProfile.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/WidgetHelpers.h"

using namespace WidgetHelpers;

void UPG2RTGRewardRecordWidget::SetupRecord(const FString& Reward, bool bPremium)
{
	Show(PremiumRef, bPremium);
	Show(PremiumLockRef, bPremium && !GetPG2GameInstance()->GetPlayerProfile()->HasPremiumBoxingPass());

	const UPG2ControllerRoadToGlory& Road = *GetPG2GameInstance()->GetControllerRoadToGlory();
	const int32 Discount = Road.GetDiscountOfReward(Reward);
	const FRewardLook Look = FRewardLook::Find(Reward, GetHUD() ? GetHUD()->GetDailyLotteryManager() : nullptr);
	SetText(PromoValue, Discount > 0 ? Road.GetDiscountText(Discount) : Look.Amount);
	if (RewardImageRef)
		RewardImageRef->ShowAtlasItem(Discount > 0 ? FString(TEXT("IT_promo_coupon_reward")) : Look.Icon);
}
