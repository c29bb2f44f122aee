#include "HUD/TWHUDObject.h"

#include "Game/PG2GameInstance.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDAssets.h"

namespace
{
/** The part of a notched screen that stays free. */
constexpr float NotchFraction = 0.08f;

float GetStretch(const UTWHUDObject& Object)
{
	return Object.Owner ? Object.Owner->HorizontalStretch : 1.0f;
}

/** As it is seen. */
FVector2D GetSeenSize(const UTWHUDObject& Object)
{
	return Object.bUseRenderTransform ? Object.Size * Object.Scale : Object.Size;
}

bool IsOnNotchedScreen(const UTWHUDObject& Object)
{
	const UPG2GameInstance* GameInstance = Object.Owner ? Object.Owner->GetGameInstance<UPG2GameInstance>() : nullptr;
	return GameInstance && GameInstance->IsNotchedIPhone();
}
}

void UTWHUDObject::Init(UTWHUDObject* NewParent, const FName& LayoutName)
{
	Name = LayoutName;
	if (NewParent)
	{
		NewParent->AddChild(this);
		Owner = NewParent->Owner;
	}
	if (const UTWHUDObject* LayoutOwner = GetLayoutOwner())
		ApplyLayout(LayoutOwner->LayoutsArray, Name);
}

FVector2D UTWHUDObject::GetAbsolutePosition() const
{
	return Parent ? Parent->GetAbsolutePosition() + Position : Position;
}

void UTWHUDObject::SetAbsolutePosition(float X, float Y)
{
	SetPosition(FVector2D(X, Y) - (Parent ? Parent->GetAbsolutePosition() : FVector2D()));
}

void UTWHUDObject::ScaleBy(const FVector2D& Factor)
{
	SetSize(Size * Factor);
	SetPosition(Position * Factor);
	for (UTWHUDObject* Child : Children)
		Child->ScaleBy(Factor);
}

void UTWHUDObject::AlignTo(const UTWHUDObject* Other, const FVector2D& OtherAnchor, const FVector2D& SelfAnchor)
{
	const FVector2D Place = Other->GetAbsolutePosition() + GetSeenSize(*Other) * OtherAnchor - Size * SelfAnchor;
	SetAbsolutePosition(FMath::RoundToFloat(Place.X), FMath::RoundToFloat(Place.Y));
}

void UTWHUDObject::AlignToX(const UTWHUDObject* Other, float OtherAnchorX, float SelfAnchorX)
{
	const float Width = FMath::RoundToFloat(GetSeenSize(*Other).X);
	const float X = Other->GetAbsolutePosition().X + Width * OtherAnchorX - Size.X * SelfAnchorX;
	SetAbsolutePosition(FMath::RoundToFloat(X), GetAbsolutePosition().Y);
}

void UTWHUDObject::AlignToY(const UTWHUDObject* Other, float OtherAnchorY, float SelfAnchorY)
{
	const float Height = FMath::RoundToFloat(GetSeenSize(*Other).Y);
	const float Y = Other->GetAbsolutePosition().Y + Height * OtherAnchorY - Size.Y * SelfAnchorY;
	SetAbsolutePosition(GetAbsolutePosition().X, FMath::RoundToFloat(Y));
}

void UTWHUDObject::AlignToParent(const FVector2D& OtherAnchor, const FVector2D& SelfAnchor)
{
	if (Parent)
		AlignTo(Parent, OtherAnchor, SelfAnchor);
}

void UTWHUDObject::MirrorInParent(bool bX, bool bY)
{
	if (!Parent)
		return;
	const FVector2D Mirrored = Parent->Size - Size - Position;
	SetPosition({bX ? Mirrored.X : Position.X, bY ? Mirrored.Y : Position.Y});
}

void UTWHUDObject::ScaleWidthByHUDFactor()
{
	// Half a pixel more closes the gap that whole pixels would leave between neighbours.
	constexpr float Overlap = 0.4999f;
	const float Width = Size.X * GetStretch(*this);
	SetPositionX(Position.X - (Width - Size.X) / 2.0f);
	SetSize({Width + Overlap, Size.Y});
}

UTWHUDObject* UTWHUDObject::GetLayoutOwner() const
{
	UTWHUDObject* Ancestor = Parent;
	while (Ancestor && Ancestor->LayoutsArray.IsEmpty())
		Ancestor = Ancestor->Parent;
	return Ancestor;
}

void UTWHUDObject::ApplyLayout(const TArray<FLayoutData>& Areas, const FName& AreaName)
{
	Layout = UTWHUDAssets::FindLayout(Areas, AreaName);
	// Nothing moves to a place that isn't there.
	if (Layout.Name.IsNone())
		return;
	SetSize(Layout.Size);
	ApplyLayoutPosition(Layout);
}

void UTWHUDObject::ApplyLayoutPositionByName(const TArray<FLayoutData>& Areas, const FName& AreaName)
{
	ApplyLayoutPosition(UTWHUDAssets::FindLayout(Areas, AreaName));
}

FVector2D UTWHUDObject::GetLayoutRelativePosition(const FLayoutData& Area) const
{
	return Parent ? Area.Position - Parent->GetAbsolutePosition() : Area.Position;
}

FVector2D UTWHUDObject::GetLayoutPosition(const TArray<FLayoutData>& Areas, const FName& AreaName) const
{
	return GetLayoutRelativePosition(UTWHUDAssets::FindLayout(Areas, AreaName));
}

void UTWHUDObject::PositionFromLayoutArea(const FName& AreaName)
{
	const UTWHUDObject* LayoutOwner = GetLayoutOwner();
	if (!LayoutOwner)
		return;
	const FLayoutData& Area = UTWHUDAssets::FindLayout(LayoutOwner->LayoutsArray, AreaName);
	const float Growth = Area.Size.X * (GetStretch(*this) - 1.0f);
	SetPosition(GetLayoutRelativePosition(Area) - FVector2D(Growth / 2.0f, 0.0f));
}

void UTWHUDObject::AnchorLeftToParentLayout()
{
	if (Parent)
		SetPositionX(Layout.UnstretchedPosition.X - Parent->Layout.UnstretchedPosition.X);
}

void UTWHUDObject::AnchorRightToParentLayout()
{
	if (!Parent)
		return;
	AnchorLeftToParentLayout();
	SetPositionX(Position.X + Parent->Size.X - Parent->Layout.Size.X);
}

void UTWHUDObject::KeepTogether()
{
	const float Width = Owner->GetScreenSize().X;
	const float Margin = (Width - Width / Owner->HorizontalStretch) / 2.0f;
	for (FLayoutData& Area : LayoutsArray)
		Area.Position.X = FMath::RoundToFloat(Area.UnstretchedPosition.X + Margin);
}

void UTWHUDObject::ApplyLayoutScale(float Factor, bool bBothAxes)
{
	if (!IsOnNotchedScreen(*this))
		return;
	const float Shrink = 1.0f - NotchFraction * Factor;
	const FVector2D Inset = GetNotchInset(Factor, bBothAxes ? Factor : 0.0f) / 2.0f;
	for (FLayoutData& Area : LayoutsArray)
	{
		if (Area.bScaleApplied)
			continue;
		Area.Size *= Shrink;
		Area.Position = Area.Position * Shrink + Inset;
		Area.bScaleApplied = true;
	}
}

FVector2D UTWHUDObject::GetNotchInset(float FactorX, float FactorY) const
{
	return IsOnNotchedScreen(*this) ? Owner->GetScreenSize() * FVector2D(FactorX, FactorY) * NotchFraction
									: FVector2D();
}
