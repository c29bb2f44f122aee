#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2StatsBar.generated.h"

class UPG2Image;
class UPG2TextBlock;
class UProgressBar;

/** One statistic of a fighter, and what would become of it. */
UCLASS()
class UPG2StatsBar : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2Image* IconRef;
	UPROPERTY() UPG2TextBlock* ValueTextRef;
	UPROPERTY() UPG2TextBlock* ChangeTextRef;
	/** What stays in any case, in front of what is gained or lost. */
	UPROPERTY() UProgressBar* BaseBarRef;
	UPROPERTY() UProgressBar* ChangeBarRef;

	/** While the statistic grows, and while it falls. */
	UPROPERTY(EditAnywhere) FLinearColor PositiveBaseStatColor{0.91f, 0.7f, 0.24f};
	UPROPERTY(EditAnywhere) FLinearColor NegativeBaseStatColor{0.91f, 0.7f, 0.24f};
	UPROPERTY(EditAnywhere) FLinearColor PositiveChangeStatColor{0.25f, 0.71f, 0.35f};
	UPROPERTY(EditAnywhere) FLinearColor NegativeChangeStatColor{0.85f, 0.14f, 0.18f};
	// clang-format on

	/** The whole bar stands for the largest value. */
	void Show(const TCHAR* Icon, int32 OldValue, int32 NewValue, int32 Largest);
};
