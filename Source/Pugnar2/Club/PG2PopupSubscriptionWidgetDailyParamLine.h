#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2PopupSubscriptionWidgetDailyParamLine.generated.h"

class UPG2Image;
class UPG2TextBlock;

UENUM()
enum class ESubscriptionWidgetDailyParamLineRewardType : uint8
{
	ESWDPLRT_COINS,
	ESWDPLRT_GEMS,
	ESWDPLRT_CARDS,
	ESWDPLRT_VIP_POINTS,
	ESWDPLRT_XP
};

/** Something that members of the club get each day. */
UCLASS()
class UPG2PopupSubscriptionWidgetDailyParamLine : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	UPROPERTY()
	UPG2TextBlock* ValueTextRef;
	UPROPERTY()
	UPG2Image* ParamIconRef;

	void SetParam(ESubscriptionWidgetDailyParamLineRewardType Kind, const FString& Text);
};
