#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2PostFightSmallReward.generated.h"

class UPG2Image;
class UPG2TextBlock;

/** One of the smaller rewards after a fight: a picture and how much of it. The screen fills it. */
UCLASS()
class UPG2PostFightSmallReward : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	UPROPERTY()
	UPG2Image* RewardImageRef;
	UPROPERTY()
	UPG2TextBlock* RewardValueTextRef;
};
