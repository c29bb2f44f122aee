#include "ProfilePages/PG2NewProfileListSectionWidget.h"

#include "PostFight/PG2PostFightStatLine.h"
#include "PostFight/PG2PostFightSummary.h"
#include "UMG/Common/WidgetHelpers.h"

void UPG2NewProfileListSectionWidget::Refresh()
{
	Initialize();
	WidgetHelpers::SetText(TitleTextRef, GetText(TEXT("PROFILE"), GetTitleKey()));
	UPG2PostFightStatLine::Fill(LinesVerticalBoxRef, GetLines());
}
