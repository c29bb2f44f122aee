#include "SeasonThemes/PG2SeasonThemeHalloweenWidget.h"

#include "UI/Widgets/HorizontalBox.h"

UWidget* UPG2SeasonThemeHalloweenWidget::GetTop() const
{
	return TopHorizontalBoxRef;
}
