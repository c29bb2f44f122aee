#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2OnlineFightsRulesLine.generated.h"

class UPG2TextBlock;

/** One rule. */
UCLASS()
class UPG2OnlineFightsRulesLine : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	UPROPERTY()
	UPG2TextBlock* TextRef;
};
