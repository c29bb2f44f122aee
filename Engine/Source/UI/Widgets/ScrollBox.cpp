/*
 * Turns input and requests into calls on Motion, and places the children by its offset. Tick moves
 * it on, arranges again if the offset changed, and tells listeners when the user was the cause.
 * The layout in turn gives Motion its end. bUserScrolls keeps who scrolled last, and WidgetToShow
 * keeps a request until the next tick.
 */
#include "UI/Widgets/ScrollBox.h"

#include "UI/Widgets/PointerEvent.h"

void UScrollBox::SetOrientation(EOrientation NewOrientation)
{
	Orientation = NewOrientation;
	InvalidateLayoutAndVolatility();
}

void UScrollBox::SetScrollOffset(float NewScrollOffset)
{
	// Drops a waiting request and marks the movement as the game's, so that the next tick doesn't
	// report it to listeners.
	bUserScrolls = false;
	WidgetToShow = nullptr;
	Motion.ScrollTo(NewScrollOffset, false);
	ArrangeAgain();
}

void UScrollBox::ScrollWidgetIntoView(
	UWidget* WidgetToFind, bool AnimateScroll, EDescendantScrollDestination ScrollDestination, float Padding)
{
	// Just noted here; a second call before the next tick replaces the first.
	WidgetToShow = WidgetToFind;
	bShowSoftly = AnimateScroll;
	Destination = ScrollDestination;
	DestinationPadding = Padding;
}

void UScrollBox::ShowWidget(const FGeometry& Geometry)
{
	const UWidget* Widget = WidgetToShow;
	// Cleared before the return below, so a request is tried once, even if the widget has no size
	// yet.
	WidgetToShow = nullptr;
	const FGeometry Place = Widget->GetCachedGeometry();
	if (Place.Size.IsZero())
		return;

	const float View = GetAxis().Along(Geometry.Size);
	// The widget's place is measured from the visible part, so the offset is added: seen at 50
	// with an offset of 200, it is at 250 in the list.
	const float Start = Motion.GetOffset() + GetAxis().Along(Geometry.AbsoluteToLocal(Place.GetAbsolutePosition()));
	const float Length =
		GetAxis().Along(Geometry.AbsoluteToLocal(Place.LocalToAbsolute(Place.Size))) + Motion.GetOffset() - Start;
	const float AtStart = Start - DestinationPadding;
	// The two offsets that bring the widget to the start and to the end of the view. For a widget
	// at 500, 100 long, in a view of 300 without padding, they are 500 and 300.
	const float AtEnd = Start + Length + DestinationPadding - View;

	// Moves as little as needed: with 300 and 500, an offset of 0 becomes 300, 400 stays, and 600
	// becomes 500.
	float Wanted = FMath::Clamp(Motion.GetOffset(), AtEnd, AtStart);
	if (Destination == EDescendantScrollDestination::TopOrLeft)
		Wanted = AtStart;
	else if (Destination == EDescendantScrollDestination::Center)
		Wanted = (AtStart + AtEnd) * 0.5f;
	else if (Destination == EDescendantScrollDestination::BottomOrRight)
		Wanted = AtEnd;
	bUserScrolls = false;
	Motion.ScrollTo(Wanted, bShowSoftly);
}

FVector2D UScrollBox::ComputeDesiredSize()
{
	return GetRowSize(GetAxis());
}

void UScrollBox::ArrangeChildren(const FVector2D& Size)
{
	// A list of 1000 in a view of 300 ends at 700. This has to come before the offset is read, as
	// a nearer end pulls it back.
	Motion.SetEnd(GetAxis().Along(GetRowSize(GetAxis())) - GetAxis().Along(Size));
	FVector2D Position = GetAxis().Make(-Motion.GetOffset(), 0.0f);
	for (UPanelSlot* Child : Slots)
	{
		UAlignedSlot* ChildSlot = static_cast<UAlignedSlot*>(Child);
		const float Length = GetAxis().Along(ChildSlot->GetDesiredSize());
		// Each child gets the length it wants and the full breadth of the box.
		ChildSlot->ArrangeContent({Position, GetAxis().Make(Length, GetAxis().Across(Size))});
		Position += GetAxis().Make(Length, 0.0f);
	}
}

void UScrollBox::Tick(const FGeometry& Geometry, float DeltaTime)
{
	// Before the scrolling, so that the movement starts in this same tick.
	if (WidgetToShow)
		ShowWidget(Geometry);
	TickScroll(DeltaTime);
	// Movement is counted from tick to tick, so drags and layout corrections in between are
	// included.
	if (Motion.GetLastMovement() == 0.0f)
		return;
	ArrangeAgain();
	if (bUserScrolls)
		HandleUserScrolled(Motion.GetOffset());
}

bool UScrollBox::OnPointerPressed(const FGeometry& Geometry, const FPointerEvent& Event)
{
	if (!CanBeDragged())
		return false;
	bUserScrolls = true;
	Motion.Grab();
	return true;
}

void UScrollBox::OnPointerMoved(const FGeometry& Geometry, const FPointerEvent& Event)
{
	// The difference is taken backwards: a finger that goes from 100 to 70 raises the offset by
	// 30. Local places keep the list under the finger when the box is scaled.
	const FVector2D Before = Geometry.AbsoluteToLocal(Event.LastScreenSpacePosition);
	Motion.Drag(GetAxis().Along(Before - Geometry.AbsoluteToLocal(Event.ScreenSpacePosition)));
}

bool UScrollBox::TakesOverDrag(const FVector2D& Travelled) const
{
	// A thumb that taps a button rolls nearly as far.
	constexpr float StartOfDrag = 24.0f;
	// Movement across the list doesn't count, and a list that fits its view takes no drag.
	return CanBeDragged() && Motion.GetEnd() > 0.0f && FMath::Abs(GetAxis().Along(Travelled)) > StartOfDrag;
}

bool UScrollBox::OnMouseWheel(float Steps)
{
	if (Motion.GetEnd() <= 0.0f)
		return false;
	constexpr float UnitsPerStep = 120.0f;
	bUserScrolls = true;
	// A step of 1 lowers the target by 120. Steps build on the target, not the present offset, so
	// quick ones add up.
	Motion.ScrollBy(-Steps * UnitsPerStep);
	return true;
}
