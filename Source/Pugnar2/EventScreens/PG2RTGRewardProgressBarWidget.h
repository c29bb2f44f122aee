#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2RTGRewardProgressBarWidget.generated.h"

class UProgressBar;

/** A part of the road's bar. Its middle is where the reward waits. */
UCLASS()
class UPG2RTGRewardProgressBarWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UProgressBar* BarRef;
	UPROPERTY() UWidget* FullDotImage;
	// clang-format on

	/** Steps, with a fraction for the way to the next one. */
	void SetupBar(int32 Tier, float Progress);
	/** Where on the whole bar that is, in parts of it. The first step is half as long as the others. */
	static float GetPlace(float Progress) { return Progress < 1.0f ? 0.5f * Progress : Progress - 0.5f; }
};
