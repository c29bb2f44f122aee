#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2EnergyBarWidget.generated.h"

class UHorizontalBox;
class UPG2Image;

/** The boxer's condition as a row of points. The next one brightens while it comes back. */
UCLASS()
class UPG2EnergyBarWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	UPROPERTY()
	UHorizontalBox* SlotsHorizontalBoxRef;

	void SetCondition(int32 Current, int32 Maximum);
	/** From 0 to 1. */
	void SetNextPointProgress(float Progress);

private:
	UPROPERTY()
	TArray<UPG2Image*> Points;
	int32 FullPoints = 0;
};
