#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2PopupSubscriptionCommonClaimWidget.generated.h"

class UPG2Image;

/** What members get today: in colours while it waits for them, and grey once they have it. */
UCLASS()
class UPG2PopupSubscriptionCommonClaimWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2Image* SaturatedImageRef;
	UPROPERTY() UPG2Image* DesaturatedImageRef;
	UPROPERTY() UPG2Image* ClaimButtonSaturatedImageRef;
	UPROPERTY() UPG2Image* ClaimButtonDesaturatedImageRef;
	// clang-format on
};
