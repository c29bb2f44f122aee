#include "HUD/TWHUDObject.h"

#include "HUD/TWHUD.h"
#include "HUD/TWHUDTweenManager.h"

void UTWHUDObject::InsertChild(UTWHUDObject* Child, int32 Index)
{
	Children.Insert(Child, FMath::Min(Index, Children.Num()));
	Child->Parent = this;
}

void UTWHUDObject::RemoveChild(UTWHUDObject* Child)
{
	Children.Remove(Child);
	Child->Parent = nullptr;
}

bool UTWHUDObject::HasDescendant(const UTWHUDObject* Object) const
{
	const UTWHUDObject* Ancestor = Object ? Object->Parent : nullptr;
	while (Ancestor && Ancestor != this)
		Ancestor = Ancestor->Parent;
	return Ancestor != nullptr;
}

void UTWHUDObject::SetParentAt(UTWHUDObject* NewParent, int32 Index)
{
	const FVector2D Place = GetAbsolutePosition();
	if (Parent)
		Parent->RemoveChild(this);
	if (!NewParent)
		return;
	NewParent->InsertChild(this, Index);
	SetAbsolutePosition(Place.X, Place.Y);
}

void UTWHUDObject::BringToFront()
{
	if (!Parent)
		return;
	Parent->Children.Remove(this);
	Parent->Children.Add(this);
}

void UTWHUDObject::SendToBack()
{
	if (!Parent)
		return;
	Parent->Children.Remove(this);
	Parent->Children.Insert(this, 0);
}

void UTWHUDObject::Destroy()
{
	if (Owner && Owner->TweenManager)
		Owner->TweenManager->RemoveTweensOf(this);
	ReleaseResources();
	while (!Children.IsEmpty())
	{
		UTWHUDObject* Child = Children.Last();
		if (IsValid(Child))
			Child->Destroy();
		Children.Remove(Child);
	}
	SetParent(nullptr);
	// Until it is collected, it would still hear of purchases and the like.
	MarkPendingKill();
}

void UTWHUDObject::SetActive(bool bNewActive)
{
	bInputEnabled = bActive = bVisible = bNewActive;
	SetHideLevel(bNewActive ? 0 : 1);
}

bool UTWHUDObject::AreAncestorsEnabled() const
{
	return !Parent || (Parent->IsEnabled() && Parent->AreAncestorsEnabled());
}

bool UTWHUDObject::IsInputEnabledInTree() const
{
	return bInputEnabled && (!Parent || Parent->IsInputEnabledInTree());
}

void UTWHUDObject::Disable()
{
	Alpha = 0.5f;
	bTouchable = bInputEnabled = false;
	bDisabled = true;
}

void UTWHUDObject::Enable()
{
	Alpha = 1.0f;
	bTouchable = bInputEnabled = true;
	bDisabled = false;
}

UTWHUDObject* UTWHUDObject::FindTouchTarget(const FVector2D& Point)
{
	const bool bInside = ContainsPoint(Point);
	if (!bInside && bClipTouches)
		return nullptr;
	for (int32 Index = Children.Num() - 1; Index >= 0; --Index)
	{
		UTWHUDObject* Child = Children[Index];
		if (!IsValid(Child) || !Child->bInputEnabled)
			continue;
		if (UTWHUDObject* Target = Child->FindTouchTarget(Point - Child->Position))
			return Target;
	}
	return bInside && bTouchable ? this : nullptr;
}

bool UTWHUDObject::ContainsPoint(const FVector2D& Point) const
{
	return Point.X >= 0.0f && Point.Y >= 0.0f && Point.X <= Size.X && Point.Y <= Size.Y;
}

FString UTWHUDObject::FormatThousands(int64 Value)
{
	FString Text = FString::Printf(TEXT("%lld"), static_cast<long long>(Value));
	const int32 FirstDigit = Value < 0 ? 1 : 0;
	for (int32 Place = Text.Len() - 3; Place > FirstDigit; Place -= 3)
		Text = Text.Left(Place) + TEXT(",") + Text.Mid(Place);
	return Text;
}
