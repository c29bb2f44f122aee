#include "MenuHUD/PG2VisitedPanel.h"

#include "Game/PG2HUDNavigation.h"

void UPG2VisitedPanel::Build()
{
	GetNavigation()->OnPanelChanged.AddWeakLambda(
		this, [this](UTWHUDObject* Shown, UTWHUDObject*) { FollowPlayer(Shown); });
}

void UPG2VisitedPanel::FollowPlayer(UTWHUDObject* Shown)
{
	// Nobody returns to what is over.
	const FString Menu = GetNavigation()->GetMenuName(Shown);
	if (!Shown || Menu == TEXT("loading") || Menu == TEXT("postfight"))
		return;
	if (Shown == GetNavigation()->GetReturnPanel())
		return Way.Empty();
	// Who returns to a screen has left those behind it. Otherwise two of them could lead to each other for ever.
	if (const int32 Visited = Way.Find(Shown); Visited != INDEX_NONE)
		Way.SetNum(Visited);
	Way.Add(Shown);
}

void UPG2VisitedPanel::HandleBack()
{
	for (int32 Index = Way.Find(this) - 1; Index >= 0; --Index)
	{
		if (LeadsBackTo(*Way[Index]))
			return GetNavigation()->ShowPanel(Way[Index]);
	}
	Super::HandleBack();
}
