#pragma once

#include "HUD/TWHUDLayout.h"
#include "TWHUDObject.generated.h"

class ATWHUD;
class UCanvas;
class UCanvasRenderTarget2D;
class UTWDraw;
class UTWHUDObject;
struct FFocusHandle;

DECLARE_MULTICAST_DELEGATE_OneParam(FTWHUDObjectEvent, UTWHUDObject*);

/** Puts a new object of any kind under a parent. What else it takes is what its `Init` takes. */
template <typename T, typename... ArgumentTypes>
T* Make(UTWHUDObject* Parent, ArgumentTypes&&... Arguments)
{
	T* Object = NewObject<T>();
	Object->Init(Parent, std::forward<ArgumentTypes>(Arguments)...);
	return Object;
}

/**
 * Anything that a screen of the HUD is made of. Objects form a tree below the HUD's root; whoever comes later among the
 * children is drawn in front. Each kind has its own `Create`, which puts a new object under a parent, on a named area:
 *
 *	UTWHUDObject* Panel = UTWHUDObject::Create(HUD->RootObject);
 *	UPG2HUDAssets::Get()->FillLayoutTopBar(Panel->LayoutsArray);
 *	UTWHUDImage::Create(Panel, TEXT("hard_currency"));
 *
 * Areas are looked up in the nearest ancestor that has any, so a screen fills its list before it makes its children.
 * Positions and sizes are in pixels, each position from the parent's top left corner.
 */
UCLASS()
class UTWHUDObject : public UObject
{
	GENERATED_BODY()

public:
	static UTWHUDObject* Create(UTWHUDObject* Parent, const FName& LayoutName = NAME_None)
	{
		return Make<UTWHUDObject>(Parent, LayoutName);
	}
	void Init(UTWHUDObject* NewParent, const FName& LayoutName = NAME_None);

	UPROPERTY()
	TArray<UTWHUDObject*> Children;
	UPROPERTY()
	ATWHUD* Owner;
	/** Null for the root, and for what was taken out of the tree. */
	UPROPERTY()
	UTWHUDObject* Parent;
	/** The areas for everything below. */
	UPROPERTY()
	TArray<FLayoutData> LayoutsArray;

	// Tweens and screens change these as they like.

	FVector2D Position;
	FVector2D Size;
	/** The area it was made on. */
	FLayoutData Layout;
	FName Name;
	/** On top of the parent's. */
	float Alpha = 1.0f;

	/** Keeps its touch when the finger leaves it. */
	bool bKeepsTouch = false;
	/** Can be touched itself, not only its children. */
	bool bTouchable = false;
	/** Takes part in touches, together with everything below. */
	bool bInputEnabled = true;
	/** Is ticked, together with everything below. */
	bool bActive = true;
	/** Is drawn, together with everything below. */
	bool bVisible = true;
	bool bDisabled = false;
	/** Keeps its touch wherever the finger goes, and leaves the screen to other fingers as well. */
	bool bSharesTouch = false;
	/** Children can't be touched where they stick out. */
	bool bClipTouches = false;
	/** Children aren't drawn where they stick out. */
	bool bClipChildren = false;
	/** A ground that fills the HUD goes on to the edges of the window. What lies on a map with others doesn't. */
	bool bReachesEdges = true;
	/** Some of it was on the screen when it was last drawn. */
	bool bOnScreen = false;
	bool bWantsTick = false;

	/** Only then do the following count; all below follows along. Touches don't: they go by the plain place. */
	bool bUseRenderTransform = false;
	/** Degrees. */
	FVector2D Shear;
	/** Degrees, clockwise. */
	float Angle = 0.0f;
	FVector2D Scale{1.0f, 1.0f};
	/** The point that stays in place, as a fraction of the size. */
	FVector2D Pivot{0.5f, 0.5f};
	FVector2D Offset;

	// The tree.

	virtual void SetOwner(ATWHUD* NewOwner) { Owner = NewOwner; }
	void AddChild(UTWHUDObject* Child) { InsertChild(Child, Children.Num()); }
	void InsertChild(UTWHUDObject* Child, int32 Index);
	void RemoveChild(UTWHUDObject* Child);
	UTWHUDObject* GetChild(int32 Index) const { return Children[Index]; }
	bool HasDescendant(const UTWHUDObject* Object) const;
	/** Stays where it is on the screen; without a parent, where it was in the old one. */
	void SetParent(UTWHUDObject* NewParent) { SetParentAt(NewParent, MAX_int32); }
	void SetParentAt(UTWHUDObject* NewParent, int32 Index);
	void BringToFront();
	void SendToBack();
	/** Takes it out of the tree for good, with everything below and all tweens. */
	virtual void Destroy();

	// Places.

	virtual void SetPosition(const FVector2D& NewPosition) { Position = NewPosition; }
	FVector2D GetPosition() const { return Position; }
	void SetPositionX(float X) { SetPosition({X, Position.Y}); }
	void SetPositionY(float Y) { SetPosition({Position.X, Y}); }
	virtual void SetSize(const FVector2D& NewSize) { Size = NewSize; }
	FVector2D GetSize() const { return Size; }
	FVector2D GetAbsolutePosition() const;
	void SetAbsolutePosition(float X, float Y);
	/** Everything below as well. */
	void ScaleBy(const FVector2D& Factor);

	/** Anchors are fractions of a size: the own one comes to lie on the other's. */
	void AlignTo(const UTWHUDObject* Other, const FVector2D& OtherAnchor, const FVector2D& SelfAnchor);
	void AlignToX(const UTWHUDObject* Other, float OtherAnchorX, float SelfAnchorX);
	void AlignToY(const UTWHUDObject* Other, float OtherAnchorY, float SelfAnchorY);
	virtual void AlignToParent(const FVector2D& OtherAnchor, const FVector2D& SelfAnchor);
	/** As if the parent were seen in a mirror. */
	void MirrorInParent(bool bX, bool bY);
	/** On a wide screen it grows with the distances, about its centre. */
	virtual void ScaleWidthByHUDFactor();

	// Areas.

	/** The nearest ancestor with areas, or null. */
	UTWHUDObject* GetLayoutOwner() const;
	/** Takes the place and size of an area. */
	void ApplyLayout(const TArray<FLayoutData>& Areas, const FName& AreaName);
	virtual void ApplyLayoutPosition(const FLayoutData& Area) { SetPosition(GetLayoutRelativePosition(Area)); }
	void ApplyLayoutPositionByName(const TArray<FLayoutData>& Areas, const FName& AreaName);
	FVector2D GetLayoutRelativePosition(const FLayoutData& Area) const;
	FVector2D GetLayoutPosition(const TArray<FLayoutData>& Areas, const FName& AreaName) const;
	/** Where an object on that area would be after `ScaleWidthByHUDFactor`. */
	void PositionFromLayoutArea(const FName& AreaName);
	/** Keep the distance that the areas have on a screen of 4:3. */
	void AnchorLeftToParentLayout();
	void AnchorRightToParentLayout();
	/** On wide screens menus spread. What is made from now on stands as close together as on others, in the middle. */
	void KeepTogether();
	/** Shrinks the areas for a screen with a notch, each only once. */
	void ApplyLayoutScale(float Factor = 1.0f, bool bBothAxes = false);
	/** The room beside the notch; none on other screens. */
	FVector2D GetNotchInset(float FactorX = 1.0f, float FactorY = 1.0f) const;

	// Shown, hidden, enabled.

	/** Ticked, drawn and touched, or none of it. What is hidden gives its pictures back. */
	virtual void SetActive(bool bNewActive);
	bool IsEnabled() const { return bVisible && bInputEnabled && bActive; }
	bool AreAncestorsEnabled() const;
	bool IsInputEnabledInTree() const;
	/** Half transparent, and deaf. */
	virtual void Disable();
	virtual void Enable();
	/** A panel becomes the current one, or stops being it. */
	virtual void OnShow() {}
	virtual void OnHide() {}

	/** Every frame after its children, if it wants that. */
	virtual void Tick(float DeltaSeconds) {}

	// Touches. Points are in the object's own coordinates.

	/** Who a finger at that point is for, or null. Asked with every movement, so it must not change anything. */
	virtual UTWHUDObject* FindTouchTarget(const FVector2D& Point);
	/** Edges included. */
	virtual bool ContainsPoint(const FVector2D& Point) const;
	virtual void OnTouchBegan(const FFocusHandle& Touch) {}
	virtual void OnTouchMoved(const FFocusHandle& Touch) {}
	virtual void OnTouchEnded(const FFocusHandle& Touch) {}
	/** The finger went elsewhere: nothing was meant. */
	virtual void OnTouchCancelled(const FFocusHandle& Touch) {}
	/** Every frame. */
	virtual void OnTouchHeld(const FFocusHandle& Touch) {}

	// Pictures, fonts and materials. An object gives them back while it or an ancestor is hidden.

	virtual void LoadResources(bool bImmediate) {}
	virtual void ReleaseResources() {}
	/** What was asked for has been loaded. */
	virtual void ResolveContent() {}
	virtual bool IsContentPending() const { return false; }
	static void LoadResourcesInSubtree(UTWHUDObject* Object, bool bImmediate);
	void LoadResourcesInTree(bool bImmediate) { LoadResourcesInSubtree(this, bImmediate); }
	bool AreAllChildrenReady() const;

	void SetHideLevel(int32 Level);
	/** Keeps the pictures up to that sum of hide levels from the root down; MAX_int32 keeps them always. */
	void SetKeepLevel(int32 Level);
	int32 GetAccumulatedHideLevel() const;

	// Drawing.

	/** Puts what belongs to it into place, in every frame in which it is on the screen, also when nobody looks. */
	virtual void Arrange() {}
	/** Draws itself at a place on the canvas, if somebody looks; children follow on their own. */
	virtual void Draw(UTWDraw& Drawer, const FVector2D& DrawPosition, float DrawAlpha) {}
	virtual void DrawAfterChildren(UTWDraw& Drawer, const FVector2D& DrawPosition, float DrawAlpha) {}

	/** Keeps a picture of the subtree, which is drawn in its place. For what is costly and changes rarely. */
	void EnableRenderToTexture();
	/** The subtree has changed. */
	void InvalidateRenderTexture();
	/** Draws the picture anew if need be. */
	void UpdateRenderTexture();
	/** What moves isn't for an ancestor's picture: while disabled, the subtree is drawn by itself. */
	void SetDrawEnabled(bool bEnabled);
	/** An up-to-date picture shows it already. */
	bool IsInRenderTexture() const { return bDrawn && bDrawEnabled; }
	UPROPERTY()
	UCanvasRenderTarget2D* RenderTargetTexture;
	UFUNCTION()
	void OnDrawRenderTexture(UCanvas* Canvas, int32 Width, int32 Height);

	/** "1,234,567". */
	static FString FormatThousands(int64 Value);

private:
	bool bDrawn = false;
	bool bDrawEnabled = true;
	int32 HideLevel = 0;
	int32 KeepLevel = 0;
	bool bResourcesWanted = true;

	void PropagateHideLevel(int32 ParentSum);
	void UpdateResourcesWanted(int32 HideSum);

	static void DrawObject(UTWDraw& Drawer, UTWHUDObject* Object, const FVector2D& ParentPosition, float ParentAlpha);
	void DrawContent(UTWDraw& Drawer, const FVector2D& DrawPosition, float DrawAlpha);
	static void SetDrawnInSubtree(UTWHUDObject* Object, bool bNewDrawn);
};
