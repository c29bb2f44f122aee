#include "MenuHUD/PG2VisitedPanel.h"

#include "Game/PG2HUDNavigation.h"

void UPG2VisitedPanel::HandleBack()
{
	const TArray<UTWHUDObject*>& Way = GetNavigation()->GetWay();
	for (int32 Index = Way.Find(this) - 1; Index >= 0; --Index)
	{
		if (LeadsBackTo(*Way[Index]))
			return GetNavigation()->ShowPanel(Way[Index]);
	}
	Super::HandleBack();
}
