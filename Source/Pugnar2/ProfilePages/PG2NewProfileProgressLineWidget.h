#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2NewProfileProgressLineWidget.generated.h"

class UPG2TextBlock;
class UProgressBar;
struct FPIProgress;

/** How far the player has come in something. */
UCLASS()
class UPG2NewProfileProgressLineWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	UPROPERTY()
	UPG2TextBlock* ProgressNameTextRef;
	UPROPERTY()
	UPG2TextBlock* ValueTextRef;
	UPROPERTY()
	UProgressBar* ProgressBarRef;

	void Show(const FPIProgress& Progress);
};
