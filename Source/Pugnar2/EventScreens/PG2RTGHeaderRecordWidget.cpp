#include "EventScreens/PG2RTGHeaderRecordWidget.h"

#include "UI/Widgets/WidgetSwitcher.h"
#include "UMG/Common/WidgetHelpers.h"

using namespace WidgetHelpers;

void UPG2RTGHeaderRecordWidget::SetupHeader(ERoadToGloryRewardStatus Status, int32 Points)
{
	const TCHAR* const Texts = TEXT("ROAD TO GLORY");
	SetText(PTSText, FString::FromInt(Points) + GetText(Texts, TEXT("PTS")));
	SetText(ClaimText, GetText(Texts, TEXT("CLAIM")));
	SetText(ClaimedText, GetText(Texts, TEXT("CLAIMED")));
	if (ContentSwitcher)
		ContentSwitcher->SetActiveWidgetIndex(static_cast<int32>(Status));
}
