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
		return NewObject<T>(this, WidgetClass, WidgetName);
	}

	/** Null when there is none. What is inside another user widget is that one's own business. */
	UWidget* FindWidget(const FName& Name) const;
	/** From the root down, parents first. */
	void GetAllWidgets(TArray<UWidget*>& Widgets) const;
};
