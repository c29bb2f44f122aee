#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2RTGEnterScreenWidget.generated.h"

class UPG2ControlTimerWidget;
class UPG2RTGBoxerWidget;
class UPG2TextBlock;

/** The player takes a side on the road to glory. */
UCLASS()
class UPG2RTGEnterScreenWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2RTGBoxerWidget* BoxerLeft;
	UPROPERTY() UPG2RTGBoxerWidget* BoxerRight;
	UPROPERTY() UPG2ControlTimerWidget* RoundTimer;
	UPROPERTY() UPG2TextBlock* TitleTextRef;
	// clang-format on

	void Refresh();

protected:
	virtual void NativeOnInitialized() override;
};
