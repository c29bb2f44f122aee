#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2ArenaIntroductionBadgeWidget.generated.h"

class UPG2TextBlock;

/** Whoever buys for the first time may fight in new arenas. */
UCLASS()
class UPG2ArenaIntroductionBadgeWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	UPROPERTY()
	UPG2TextBlock* TextRef;

protected:
	virtual void NativeOnInitialized() override;
};
