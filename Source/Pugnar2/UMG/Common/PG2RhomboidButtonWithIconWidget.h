#pragma once

#include "UMG/Common/PG2RhomboidButtonWidget.h"
#include "PG2RhomboidButtonWithIconWidget.generated.h"

class UPG2Image;

/** The slanted button with a picture before its caption, such as a price's. */
UCLASS()
class UPG2RhomboidButtonWithIconWidget : public UPG2RhomboidButtonWidget
{
	GENERATED_BODY()

public:
	UPROPERTY()
	UPG2Image* IconImageRef;
};
