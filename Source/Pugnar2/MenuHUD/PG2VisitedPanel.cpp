#include "MenuHUD/PG2VisitedPanel.h"

#include "Game/PG2HUDNavigation.h"

void UPG2VisitedPanel::HandleBack()
{
	const TArray<UClass*>& Way = GetNavigation()->GetWay();
	for (int32 Index = Way.Find(GetClass()) - 1; Index >= 0; --Index)
	{
		UPG2MenuPanel* Panel = GetNavigation()->FindPanel(Way[Index]);
		if (Panel && LeadsBackTo(*Panel))
			return GetNavigation()->ShowPanel(Panel);
	}
	Super::HandleBack();
}
