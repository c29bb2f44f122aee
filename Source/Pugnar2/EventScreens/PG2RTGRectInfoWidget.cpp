#include "EventScreens/PG2RTGRectInfoWidget.h"

#include "UMG/Common/WidgetHelpers.h"

void UPG2RTGRectInfoWidget::Show(const TCHAR* CaptionKey, const FString& Value)
{
	WidgetHelpers::SetText(TopText, GetText(TEXT("ROAD TO GLORY"), CaptionKey));
	WidgetHelpers::SetText(BottomText, Value);
}
