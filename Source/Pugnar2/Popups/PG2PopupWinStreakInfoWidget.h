#pragma once

#include "UMG/Common/PG2TitledPopupWidget.h"
#include "PG2PopupWinStreakInfoWidget.generated.h"

/** Tells what a winning streak is good for. */
UCLASS()
class UPG2PopupWinStreakInfoWidget : public UPG2TitledPopupWidget
{
	GENERATED_BODY()

public:
	UPROPERTY()
	UPG2TextBlock* DescTopTextRef;

	static void Open(APG2HUD& HUD);
	virtual void OnCloseRequested() override;

protected:
	virtual void NativeOnInitialized() override;
};
