#include "EventScreens/PG2LiveOpsRulesSwitchLine.h"

#include "UMG/Common/WidgetHelpers.h"

void UPG2LiveOpsRulesSwitchLine::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	FString Before, After;
	GetText(TEXT("LIVE OPS"), TEXT("TO_SEE_DESC")).Split(TEXT("<SYMBOL>"), &Before, &After);
	WidgetHelpers::SetText(TextARef, Before);
	WidgetHelpers::SetText(TextBRef, After);
}
