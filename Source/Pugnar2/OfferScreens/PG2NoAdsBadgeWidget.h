#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2NoAdsBadgeWidget.generated.h"

class UPG2TextBlock;

/** Whoever buys something sees no more adverts between fights. */
UCLASS()
class UPG2NoAdsBadgeWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	UPROPERTY()
	UPG2TextBlock* NoAdsTextBlockRef;

protected:
	virtual void NativeOnInitialized() override;
};
