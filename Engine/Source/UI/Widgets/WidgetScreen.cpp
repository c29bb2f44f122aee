#include "UI/Widgets/WidgetScreen.h"

#include "Core/Forever.h"
#include "Object/NewObject.h"
#include "UI/Widgets/Button.h"
#include "UI/Widgets/CanvasPanel.h"
#include "UI/Widgets/EditableTextBox.h"
#include "UI/Widgets/PointerEvent.h"
#include "UI/Widgets/UserWidget.h"
#include "UI/Widgets/ScrollBox.h"
#include "UI/Widgets/Slider.h"
#include "UI/Widgets/WidgetPainter.h"

static bool TakesTouches(const UWidget& Widget)
{
	return Widget.IsA<UButton>() || Widget.IsA<UScrollBox>() || Widget.IsA<USlider>() || Widget.IsA<UEditableTextBox>();
}

FWidgetScreen& FWidgetScreen::Get()
{
	static auto& Screen = MakeForever<FWidgetScreen>();
	return Screen;
}

FWidgetScreen::FWidgetScreen()
{
	Root = NewObject<UCanvasPanel>();
	Root->bClipsContent = true;
	Root->TakeWidget();
}

void FWidgetScreen::AddReferencedObjects(FReferenceCollector& Collector)
{
	Collector.AddReferencedObject(Root);
}

void FWidgetScreen::SetSize(const FIntPoint& Pixels)
{
	if (Size == Pixels)
		return;
	Size = Pixels;
	Root->InvalidateLayoutAndVolatility();
}

static constexpr float DesignedWidth = 1440.0f, DesignedHeight = 1080.0f;

float FWidgetScreen::GetScale() const
{
	return FMath::Max(
		FMath::Min(static_cast<float>(Size.X) / DesignedWidth, static_cast<float>(Size.Y) / DesignedHeight), 0.001f);
}

FGeometry FWidgetScreen::GetGeometry() const
{
	const float Scale = GetScale();
	const FVector2D Pixels(static_cast<float>(Size.X), static_cast<float>(Size.Y));
	// In a tall window the screens keep their shape, in the middle, as what is drawn beside them does.
	const FVector2D Room(Pixels.X, FMath::Min(Pixels.Y, DesignedHeight * Scale));
	return FGeometry().MakeChild(Room / Scale, (Pixels - Room) * 0.5f, FVector2D(Scale));
}

void FWidgetScreen::Add(UUserWidget* Widget, int32 ZOrder)
{
	UCanvasPanelSlot* Slot = Has(Widget) ? Cast<UCanvasPanelSlot>(Widget->Slot) : Root->AddChildToCanvas(Widget);
	Slot->SetLayout({0.0f, FAnchors(0.0f, 0.0f, 1.0f, 1.0f), {}});
	Slot->SetZOrder(ZOrder);
}

bool FWidgetScreen::Has(const UUserWidget* Widget) const
{
	return Widget->GetParent() == Root;
}

void FWidgetScreen::RemoveAll()
{
	Root->ClearChildren();
}

UWidget* FWidgetScreen::FindShown(TFunctionRef<bool(const UWidget&)> Matches) const
{
	return FindShown(Root, Matches);
}

UWidget* FWidgetScreen::FindShown(UWidget* Widget, TFunctionRef<bool(const UWidget&)> Matches)
{
	if (!Widget->IsVisible() || Widget->GetRenderOpacity() <= 0.0f)
		return nullptr;
	for (int32 Index = Widget->GetShownCount() - 1; Index >= 0; --Index)
	{
		if (UWidget* Found = FindShown(Widget->GetShown(Index), Matches))
			return Found;
	}
	return Matches(*Widget) ? Widget : nullptr;
}

void FWidgetScreen::UpdateLayout()
{
	// Text that is broken into lines learns its width from one pass and tells its height in the next.
	constexpr int32 MostPasses = 4;
	const FGeometry Geometry = GetGeometry();
	for (int32 Pass = 0; Pass < MostPasses && Root->NeedsLayout(); ++Pass)
		Root->Arrange(Geometry.GetAbsolutePosition(), Geometry.Size, FVector2D(Geometry.Scale));
}

void FWidgetScreen::Tick(float DeltaTime)
{
	UpdateLayout();
	TickAnimations(DeltaTime);

	CollectTicking(Root, FGeometry());
	for (const FPlacedWidget& Placed : Ticking)
	{
		// An earlier one may have taken it away.
		if (Placed.Widget->IsConstructed())
			Placed.Widget->Tick(Placed.Geometry, DeltaTime);
	}
	Ticking.Reset();
	UpdateLayout();
}

void FWidgetScreen::CollectTicking(UWidget* Widget, const FGeometry& Outer)
{
	if (!Widget->IsVisible())
		return;
	const int32 Count = Widget->GetShownCount();
	const bool bTicks = Widget->WantsTick();
	if (Count == 0 && !bTicks)
		return;
	const FGeometry Geometry = Widget->GetGeometryIn(Outer);
	if (bTicks)
		Ticking.Add({Widget, Geometry});
	for (int32 Index = 0; Index < Count; ++Index)
		CollectTicking(Widget->GetShown(Index), Geometry);
}

void FWidgetScreen::AddAnimated(UUserWidget* Widget)
{
	Animated.AddUnique(Widget);
}

void FWidgetScreen::TickAnimations(float DeltaTime)
{
	// Those that start meanwhile come at the end, and have their first step with the next tick.
	const TArray<TWeakObjectPtr<UUserWidget>> Current = Animated;
	for (const TWeakObjectPtr<UUserWidget>& Widget : Current)
	{
		if (!Widget.IsValid() || !Widget->TickAnimations(DeltaTime))
			Animated.Remove(Widget);
	}
}

void FWidgetScreen::Draw(FTriangleCanvas& Canvas) const
{
	FWidgetPainter(Canvas).PaintWidget(*Root);
}

FWidgetScreen::FWidgetPath FWidgetScreen::FindPath(const FVector2D& Position) const
{
	FWidgetPath Path;
	FindPath(Root, FGeometry(), Position, Path);
	return Path;
}

/** What fills the screen is touched beside it as well, in a window that is taller. */
bool FWidgetScreen::IsUnder(const FGeometry& Place, const FVector2D& Position) const
{
	const FGeometry Screen = GetGeometry();
	if (Screen.IsUnderLocation(Position) || !FMath::IsWithin(Position.Y, 0.0f, static_cast<float>(Size.Y)))
		return Place.IsUnderLocation(Position);
	constexpr float Rounding = 1.0f;
	const float Top = Screen.GetAbsolutePosition().Y, Bottom = Top + Screen.GetAbsoluteSize().Y;
	return Place.IsUnderLocation({Position.X, Top + Rounding})
		&& Place.IsUnderLocation({Position.X, Bottom - Rounding});
}

bool FWidgetScreen::FindPath(
	UWidget* Widget, const FGeometry& Outer, const FVector2D& Position, FWidgetPath& Path) const
{
	if (!Widget->IsVisible() || Widget->GetVisibility() == ESlateVisibility::HitTestInvisible)
		return false;
	const FGeometry Geometry = Widget->GetGeometryIn(Outer);
	const bool bInside = IsUnder(Geometry, Position);
	if (!bInside && Widget->ClipsContent())
		return false;

	bool bFound = false;
	for (int32 Index = Widget->GetShownCount() - 1; Index >= 0 && !bFound; --Index)
		bFound = FindPath(Widget->GetShown(Index), Geometry, Position, Path);
	if (!bFound && !(bInside && Widget->GetVisibility() == ESlateVisibility::Visible))
		return false;
	if (Widget->GetIsEnabled())
	{
		Path.Add({Widget, Geometry});
		return true;
	}
	Path.Empty();
	Path.bDim = true;
	return true;
}

FPointerEvent FWidgetScreen::MakeEvent(const FTouch& Touch, const FVector2D& Position) const
{
	const UWidget* Widget = Touch.Widget.Get();
	const bool bOver = FindPath(Position).ContainsByPredicate(
		[Widget](const FPlacedWidget& Placed) { return Placed.Widget == Widget; });
	return {Position, Touch.Last, bOver};
}

bool FWidgetScreen::PressPointer(int32 Finger, const FVector2D& Position)
{
	CancelPointer(Finger);
	UpdateLayout();
	FWidgetPath Path = FindPath(Position);
	const int32 Rolling = Path.IndexOfByPredicate([](const FPlacedWidget& Placed) { return Placed.Widget->RollsBy(); });
	Path.RemoveAt(0, FMath::Max(Rolling, 0));
	if (Path.IsEmpty() || Path[0].Widget != GetFocus())
		SetFocus(nullptr);
	for (const FPlacedWidget& Placed : Path)
	{
		// The widget may close the whole screen at once, so the touch is noted before it knows.
		Touches.Add(Finger, {Placed.Widget, Position, Position});
		if (Placed.Widget->OnPointerPressed(Placed.Geometry, {Position, Position}))
			return true;
		Touches.Remove(Finger);
	}
	return Path.bDim;
}

bool FWidgetScreen::MovePointer(int32 Finger, const FVector2D& Position)
{
	FTouch* Touch = Touches.Find(Finger);
	if (!Touch)
	{
		const FWidgetPath Path = FindPath(Position);
		Hovered = Path.IsEmpty() ? nullptr : Path[0].Widget;
		return false;
	}
	TakeOverDrag(*Touch, Position);
	const FPointerEvent Event = MakeEvent(*Touch, Position);
	Touch->Last = Position;
	if (UWidget* Widget = Touch->Widget.Get(); Widget && Widget->IsConstructed())
		Widget->OnPointerMoved(Widget->GetCachedGeometry(), Event);
	return true;
}

void FWidgetScreen::TakeOverDrag(FTouch& Touch, const FVector2D& Position)
{
	UWidget* Present = Touch.Widget.Get();
	const FVector2D Travelled = (Position - Touch.Start) / GetScale();
	if (!Present || !Present->YieldsToDrag(Travelled))
		return;
	for (UWidget* Widget = Present->Container; Widget; Widget = Widget->Container)
	{
		if (!Widget->TakesOverDrag(Travelled))
			continue;
		Touch.Widget = Widget;
		Present->OnPointerLost();
		Widget->OnPointerPressed(Widget->GetCachedGeometry(), {Touch.Last, Touch.Last});
		return;
	}
}

bool FWidgetScreen::ReleasePointer(int32 Finger, const FVector2D& Position)
{
	FTouch Touch;
	if (!Touches.RemoveAndCopyValue(Finger, Touch))
		return false;
	if (UWidget* Widget = Touch.Widget.Get(); Widget && Widget->IsConstructed())
		Widget->OnPointerReleased(Widget->GetCachedGeometry(), MakeEvent(Touch, Position));
	return true;
}

void FWidgetScreen::CancelPointer(int32 Finger)
{
	FTouch Touch;
	if (Touches.RemoveAndCopyValue(Finger, Touch) && Touch.Widget.IsValid())
		Touch.Widget->OnPointerLost();
}

bool FWidgetScreen::TurnMouseWheel(const FVector2D& Position, float Steps)
{
	for (const FPlacedWidget& Placed : FindPath(Position))
	{
		if (Placed.Widget->OnMouseWheel(Steps))
			return true;
	}
	return false;
}

bool FWidgetScreen::IsHovered(const UWidget* Widget) const
{
	const UWidget* Inner = Hovered.Get();
	while (Inner && Inner != Widget)
		Inner = Inner->Container;
	return Inner != nullptr;
}

UWidget* FWidgetScreen::FindTarget(const FVector2D& Position) const
{
	const FWidgetPath Path = FindPath(Position);
	const FPlacedWidget* Target =
		Path.FindByPredicate([](const FPlacedWidget& Placed) { return TakesTouches(*Placed.Widget); });
	return Target ? Target->Widget : nullptr;
}

TArray<FGeometry> FWidgetScreen::GetEdges(const UWidget& Widget) const
{
	TArray<FGeometry> Edges = {GetGeometry()};
	for (const UWidget* Around = Widget.Container; Around; Around = Around->Container)
	{
		if (Around->ClipsContent())
			Edges.Add(Around->GetCachedGeometry());
	}
	return Edges;
}

bool FWidgetScreen::IsCovered(const UWidget* Widget, const FVector2D& Position) const
{
	while (Widget && Widget->Container != Root)
		Widget = Widget->Container;
	const UWidget& All = *Root;
	const FGeometry Geometry = All.GetGeometryIn(FGeometry());
	for (int32 Index = All.GetShownCount() - 1; Index >= 0; --Index)
	{
		UWidget* Shown = All.GetShown(Index);
		FWidgetPath Path;
		if (Shown == Widget)
			return false;
		FindPath(Shown, Geometry, Position, Path);
		if (Path.bDim
			|| Path.ContainsByPredicate([](const FPlacedWidget& Placed) { return TakesTouches(*Placed.Widget); }))
			return true;
	}
	return false;
}

UWidget* FWidgetScreen::GetFocus() const
{
	UWidget* Widget = Focus.Get();
	return Widget && Widget->IsConstructed() ? Widget : nullptr;
}

void FWidgetScreen::SetFocus(UWidget* Widget)
{
	UWidget* Before = GetFocus();
	if (Before == Widget)
		return;
	Focus = Widget;
	if (Before)
		Before->OnFocusLost();
}

bool FWidgetScreen::TypeText(const FString& Typed)
{
	return GetFocus() && GetFocus()->OnTextTyped(Typed);
}

bool FWidgetScreen::PressKey(const FName& Key)
{
	return GetFocus() && GetFocus()->OnKeyPressed(Key);
}
