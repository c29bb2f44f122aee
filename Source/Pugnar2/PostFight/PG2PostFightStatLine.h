#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2PostFightStatLine.generated.h"

class UPG2Image;
class UPG2TextBlock;
class UVerticalBox;
struct FPostFightStatistic;

/** A line of statistics: after a fight, and in the player's profile. */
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

	/** Puts one line for each into the box, in place of those before. Does nothing without a box. */
	static void Fill(
		UVerticalBox* Box, const TArray<FPostFightStatistic>& Statistics, UClass* LineClass = StaticClass());
};
