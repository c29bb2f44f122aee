#include "UI/Widgets/WidgetTree.h"

#include "Object/Cast.h"
#include "UI/Widgets/PanelWidget.h"

void UWidgetTree::GetAllWidgets(TArray<UWidget*>& Widgets) const
{
	int32 Next = Widgets.Num();
	if (RootWidget)
		Widgets.Add(RootWidget);
	for (; Next < Widgets.Num(); ++Next)
	{
		const UPanelWidget* Panel = Cast<UPanelWidget>(Widgets[Next]);
		if (!Panel)
			continue;
		for (const UPanelSlot* Slot : Panel->GetSlots())
			Widgets.Add(Slot->Content);
	}
}
