#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2ArenaIntroductionElementWidget.generated.h"

class UPG2Image;
class UPG2TextBlock;

/** An arena: its picture and its name. */
UCLASS()
class UPG2ArenaIntroductionElementWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	UPROPERTY()
	UPG2Image* ArenaImageRef;
	UPROPERTY()
	UPG2TextBlock* ArenaNameTextRef;
};
