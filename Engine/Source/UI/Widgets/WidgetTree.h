#pragma once

#include "Object/NewObject.h"
#include "UI/Widgets/Widget.h"
#include "WidgetTree.generated.h"

/** The widgets that a user widget consists of. They are found by their names. */
UCLASS()
class UWidgetTree : public UObject
{
	GENERATED_BODY()

public:
	UPROPERTY()
	UWidget* RootWidget;

	template <typename T>
	T* ConstructWidget(UClass* WidgetClass = T::StaticClass(), const FName& WidgetName = NAME_None)
	{
		T* Widget = NewObject<T>(this, WidgetClass, WidgetName);
		if (Widget && !WidgetName.IsNone())
			NamedWidgets.Add(WidgetName, Widget);
		return Widget;
	}

	/** Null when there is none. What is inside another user widget is that one's own business. */
	UWidget* FindWidget(const FName& Name) const { return NamedWidgets.FindRef(Name); }
	/** From the root down, parents first. */
	void GetAllWidgets(TArray<UWidget*>& Widgets) const;

private:
	UPROPERTY()
	TMap<FName, UWidget*> NamedWidgets;
};
