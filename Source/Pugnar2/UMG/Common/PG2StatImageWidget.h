#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2StatImageWidget.generated.h"

class UPG2Image;
class UPG2TextBlock;
enum class EFighterStat : uint8;

/** One of a boxer's statistics: its picture and the number. */
UCLASS()
class UPG2StatImageWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	UPROPERTY()
	UPG2Image* StatImageRef;
	UPROPERTY()
	UPG2TextBlock* StatValueTextRef;

	void SetStat(EFighterStat Stat, int32 Value);
};
