#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2LiveOpsRulesLine.generated.h"

class UPG2TextBlock;

/** One rule of a live event. */
UCLASS()
class UPG2LiveOpsRulesLine : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	UPROPERTY()
	UPG2TextBlock* TextRef;
};
