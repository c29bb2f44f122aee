#include "Core/Optional.h"
#include "Host/Play/ScreenNames.h"
#include "UI/Widgets/TextBlock.h"
#include "UI/Widgets/UserWidget.h"
#include "UI/Widgets/WidgetScreen.h"

/** By its own name, a user widget also by that of its class, and a text by what it says. */
static bool IsCalled(const UWidget& Widget, const FString& Name)
{
	if (const UTextBlock* Text = Cast<UTextBlock>(&Widget); Text && Text->GetText().ToString() == Name)
		return true;
	return Widget.GetName() == Name || (Widget.IsA<UUserWidget>() && Widget.GetClass()->GetName() == Name);
}

static const FScreenNames WidgetNames([](const FString& Name) -> TOptional<FNamedThing> {
	UWidget* Widget = FWidgetScreen::Get().FindShown([&Name](const UWidget& Shown) { return IsCalled(Shown, Name); });
	if (!Widget)
		return {};
	const FWidgetScreen& Screen = FWidgetScreen::Get();
	const FGeometry Geometry = Widget->GetCachedGeometry();
	FNamedThing Thing{Widget, Geometry.GetAbsolutePosition(), Geometry.GetAbsoluteSize()};
	if (Thing.IsEmpty())
		return Thing; // Some only hold others together.
	for (const FGeometry& Edges : Screen.GetEdges(*Widget))
		Thing.CutTo(Edges.GetAbsolutePosition(), Edges.GetAbsoluteSize());
	if (Thing.IsEmpty())
		return {};
	Thing.bCovered = Screen.IsCovered(Widget, Thing.GetCentre());
	return Thing;
});
