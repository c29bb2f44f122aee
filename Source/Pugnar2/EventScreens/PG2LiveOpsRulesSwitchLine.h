#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2LiveOpsRulesSwitchLine.generated.h"

class UPG2TextBlock;

/** A rule with a symbol in the middle. */
UCLASS()
class UPG2LiveOpsRulesSwitchLine : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2TextBlock* TextARef;
	UPROPERTY() UPG2TextBlock* TextBRef;
	// clang-format on

protected:
	virtual void NativeOnInitialized() override;
};
