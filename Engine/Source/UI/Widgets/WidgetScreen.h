#pragma once

#include "Core/Function.h"
#include "Object/GarbageCollection.h"
#include "Object/WeakObjectPtr.h"
#include "UI/Widgets/Geometry.h"

class FTriangleCanvas;
class UCanvasPanel;
class UUserWidget;
class UWidget;
struct FPointerEvent;

/** Where widgets are shown: it lays them out, lets them live and draws them, and brings touches to the right one. */
class FWidgetScreen : public FGCObject, FNoncopyable
{
public:
	/** The game's screen. */
	static FWidgetScreen& Get();

	FWidgetScreen();

	void SetSize(const FIntPoint& Pixels);
	const FIntPoint& GetSize() const { return Size; }
	/** Pixels of one unit in which widgets are designed: every screen has room for 1440 by 1080 of them. */
	float GetScale() const;
	FGeometry GetGeometry() const;

	void Add(UUserWidget* Widget, int32 ZOrder);
	bool Has(const UUserWidget* Widget) const;
	/** Everything goes when the game travels to another level. */
	void RemoveAll();
	UCanvasPanel* GetRoot() const { return Root; }

	/** The one in front, of those that can be seen. Null when there is none. */
	UWidget* FindShown(TFunctionRef<bool(const UWidget&)> Matches) const;

	void Tick(float DeltaTime);
	void UpdateLayout();
	void Draw(FTriangleCanvas& Canvas) const;

	/** These answer whether a widget took the touch, so that nothing behind the widgets shall get it. */
	bool PressPointer(int32 Finger, const FVector2D& Position);
	bool MovePointer(int32 Finger, const FVector2D& Position);
	bool ReleasePointer(int32 Finger, const FVector2D& Position);
	void CancelPointer(int32 Finger);
	bool TurnMouseWheel(const FVector2D& Position, float Steps);
	bool IsHovered(const UWidget* Widget) const;
	/** Who would take a finger there; null for none. */
	UWidget* FindTarget(const FVector2D& Position) const;
	/** Of the screen, and of all around the widget that cuts off what sticks out. */
	TArray<FGeometry> GetEdges(const UWidget& Widget) const;
	/** Whether a touch there would go to a screen in front of the widget's own; for null, to any. */
	bool IsCovered(const UWidget* Widget, const FVector2D& Position) const;

	/** The widget that gets what is typed; null for none. */
	UWidget* GetFocus() const;
	void SetFocus(UWidget* Widget);
	bool TypeText(const FString& Typed);
	bool PressKey(const FName& Key);

	/** Runs its animations with every tick until they have ended, whether it is on the screen or not. */
	void AddAnimated(UUserWidget* Widget);

	virtual void AddReferencedObjects(FReferenceCollector& Collector) override;

private:
	struct FPlacedWidget
	{
		UWidget* Widget;
		FGeometry Geometry;
	};
	/** From the widget in front out to the root. */
	struct FWidgetPath : TArray<FPlacedWidget>
	{
		/** The one in front is disabled. Neither it nor anything in it gets touches, nor does what lies behind it. */
		bool bDim = false;
	};

	struct FTouch
	{
		TWeakObjectPtr<UWidget> Widget;
		FVector2D Start;
		FVector2D Last;
	};

	UCanvasPanel* Root = nullptr;
	FIntPoint Size{1920, 1080};
	TMap<int32, FTouch> Touches;
	TWeakObjectPtr<UWidget> Hovered;
	TWeakObjectPtr<UWidget> Focus;
	TArray<TWeakObjectPtr<UUserWidget>> Animated;
	TArray<FPlacedWidget> Ticking;

	static UWidget* FindShown(UWidget* Widget, TFunctionRef<bool(const UWidget&)> Matches);
	void CollectTicking(UWidget* Widget, const FGeometry& Outer);
	void TickAnimations(float DeltaTime);
	FWidgetPath FindPath(const FVector2D& Position) const;
	bool FindPath(UWidget* Widget, const FGeometry& Outer, const FVector2D& Position, FWidgetPath& Path) const;
	bool IsUnder(const FGeometry& Place, const FVector2D& Position) const;
	FPointerEvent MakeEvent(const FTouch& Touch, const FVector2D& Position) const;
	void TakeOverDrag(FTouch& Touch, const FVector2D& Position);
};
