#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2PostFightStatLine.generated.h"

class UPG2Image;
class UPG2TextBlock;

/** A line of the statistics after a fight. The screen fills it. */
UCLASS()
class UPG2PostFightStatLine : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	UPROPERTY(EditAnywhere)
	UPG2Image* BackgroundImageRef;
	UPROPERTY()
	UPG2TextBlock* StatNameTextRef;
	UPROPERTY()
	UPG2TextBlock* StatValueTextRef;
};
