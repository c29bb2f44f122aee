#pragma once

#include "UI/Widgets/WidgetDesign.h"

class UObject;
class UPanelWidget;
class UStruct;
class UUserWidget;
class UWidget;
class UWidgetAnimation;

/** Makes what a user widget consists of, and fills its members with it. */
class FWidgetBuilder : FNoncopyable
{
public:
	FWidgetBuilder(UUserWidget& InOwner, const FWidgetDesign& InDesign) : Owner(InOwner), Design(InDesign) {}

	void Build();

private:
	UUserWidget& Owner;
	const FWidgetDesign& Design;
	/** One for each node of the design. */
	TArray<UWidget*> Widgets;

	UClass* FindClass(const FWidgetDesign::FNode& Node) const;
	UWidget* MakeWidget(const FWidgetDesign::FNode& Node);
	void Place(UWidget& Widget, const FWidgetDesign::FNode& Node);
	UWidgetAnimation* MakeAnimation(const FWidgetDesign::FAnimation& Source);
	void Apply(UObject& Object, const TArray<FWidgetDesign::FSetting>& Settings, int32 Line);
};

/** Whether the widget is, or is part of, one of that class, which then can't have another one in it. */
bool IsInside(const UUserWidget& Widget, const UClass* Class);

/** Fills the member that has the name of this part of the widget, if there is one. */
void BindPart(UUserWidget& Owner, const FName& Name, UObject& Part);

/**
 * For a class that has no design: everything that its members name, in a column. So nothing is missing, and the widget
 * can be used, even if it isn't pretty.
 */
void BuildFromMembers(UUserWidget& Owner);
