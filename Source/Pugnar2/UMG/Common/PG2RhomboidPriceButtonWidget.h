#pragma once

#include "UMG/Common/PG2RhomboidButtonWithIconWidget.h"
#include "PG2RhomboidPriceButtonWidget.generated.h"

/** Says what it takes behind its caption: so much of what the picture shows. */
UCLASS()
class UPG2RhomboidPriceButtonWidget : public UPG2RhomboidButtonWithIconWidget
{
	GENERATED_BODY()

public:
	UPROPERTY()
	UPG2TextBlock* ValueTextRef;

	/** An item of the HUD's atlases, and how much of it. An empty value hides both. */
	void SetPrice(const FString& Icon, const FString& Value);
};
