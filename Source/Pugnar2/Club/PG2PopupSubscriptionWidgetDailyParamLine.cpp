#include "Club/PG2PopupSubscriptionWidgetDailyParamLine.h"

#include "UMG/Common/PG2Image.h"
#include "UMG/Common/WidgetHelpers.h"

void UPG2PopupSubscriptionWidgetDailyParamLine::SetParam(
	ESubscriptionWidgetDailyParamLineRewardType Kind, const FString& Text)
{
	static constexpr const TCHAR* Icons[] = {TEXT("IT_soft_currency"), TEXT("IT_hard_currency"),
		TEXT("IT_icon_carsds_gold"), TEXT("IT_vip_points"), TEXT("IT_xp_subscribtion")};
	if (ParamIconRef)
		ParamIconRef->ShowAtlasItem(Icons[static_cast<int32>(Kind)]);
	WidgetHelpers::SetText(ValueTextRef, Text);
}
