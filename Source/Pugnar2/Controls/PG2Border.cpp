/*
 * Builds a glow out of twelve pictures: for each of the four sides an inner strip, an outer strip
 * and a corner, described by one table. Changes of size, thickness and kind of glow end in
 * PlacePieces, which lays out both sets and shows just one of them. The border starts inactive.
 * StartMarkTween activates it and fades it in, Mark fades it out, and OnFaded deactivates it once
 * its alpha is down to 0.
 */
#include "Controls/PG2Border.h"

#include "Controls/ControlAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTweenManager.h"

namespace
{
/** Of a side: where it begins, and which way it goes. */
struct FSide
{
	const TCHAR* Outer;
	const TCHAR* Inner;
	bool bAcross;
	/** At the right or at the bottom. */
	bool bFar;
};
// The row number is also the index into Inner and Outer, so the order has to stay top, left,
// right, bottom.
constexpr FSide Sides[] = {
	{TEXT("IT_area_glow_x"), TEXT("IT_area_glow_in_l_x"), true, false},
	{TEXT("IT_area_glow_y"), TEXT("IT_area_glow_in_l_y"), false, false},
	{TEXT("IT_area_glow_y"), TEXT("IT_area_glow_in_y_r"), false, true},
	{TEXT("IT_area_glow_x"), TEXT("IT_area_glow_in_r_x"), true, true},
};
}

void UPG2Border::Init(UTWHUDObject* NewParent, const FName& LayoutName)
{
	Super::Init(NewParent, LayoutName);
	const auto MakePiece = [this](const TCHAR* Item)
	{ return UTWHUDImage::Create(this, NAME_None, ControlAssets::FindImage(Item)); };
	for (int32 Index = 0; Index < 4; ++Index)
	{
		Inner[Index] = MakePiece(Sides[Index].Inner);
		Outer[Index] = MakePiece(Sides[Index].Outer);
		Corners[Index] = MakePiece(TEXT("IT_area_glow_corner"));
		// The pictures are those of the top left.
		Outer[Index]->bFlipX = !Sides[Index].bAcross && Sides[Index].bFar;
		Outer[Index]->bFlipY = Sides[Index].bAcross && Sides[Index].bFar;
		Corners[Index]->bFlipX = Index % 2 == 1;
		Corners[Index]->bFlipY = Index >= 2;
	}
	// This comes after the loop because it does the first layout, which touches all twelve pieces.
	SetSize(LayoutName.IsNone() ? NewParent->GetSize() : Size);
	SetActive(false);
}

void UPG2Border::SetSize(const FVector2D& NewSize)
{
	Super::SetSize(NewSize);
	// A call before the pieces exist only stores the size. Corners[3] is made last, so once it is
	// set the others are too.
	if (Corners[3])
		PlacePieces();
}

void UPG2Border::SetInnerGlow(bool bNewInnerGlow)
{
	bInnerGlow = bNewInnerGlow;
	PlacePieces();
}

void UPG2Border::SetScale(float Factor)
{
	Thickness = FMath::Max(Factor, 0.1f);
	PlacePieces();
}

void UPG2Border::PlacePieces()
{
	constexpr float PieceSize = 46.0f;
	// Cut to whole pixels: at a scale of 1.25 and a thickness of 1, 57.5 becomes 57.
	const float Depth = FMath::TruncToFloat(PieceSize * ControlAssets::GetScale() * Thickness);
	for (int32 Index = 0; Index < 4; ++Index)
	{
		const FSide& Side = Sides[Index];
		const FVector2D SideSize = Side.bAcross ? FVector2D(Size.X, Depth) : FVector2D(Depth, Size.Y);
		const FVector2D Out = Side.bAcross ? FVector2D(0.0f, Depth) : FVector2D(Depth, 0.0f);
		for (UTWHUDImage* Piece : {Inner[Index], Outer[Index]})
			Piece->SetSize(SideSize);
		Inner[Index]->SetPosition(Side.bFar ? Size - SideSize : FVector2D());
		// Out moves a strip by its own depth to beyond the edge. With a size of 200 x 100 and a
		// depth of 46, the inner bottom strip lies at (0, 54) and the outer one at (0, 100).
		Outer[Index]->SetPosition(Side.bFar ? Size - SideSize + Out : -Out);
		Corners[Index]->SetSize(FVector2D(Depth));
		Corners[Index]->SetPosition({Index % 2 == 1 ? Size.X : -Depth, Index >= 2 ? Size.Y : -Depth});
		Inner[Index]->bVisible = bInnerGlow;
		Outer[Index]->bVisible = Corners[Index]->bVisible = !bInnerGlow;
	}
}

void UPG2Border::FadeTo(float TargetAlpha)
{
	// It starts from the present alpha, so turning round in the middle of a fade makes no jump.
	Owner->TweenManager->AddOrReplaceTween(this, TEXT("MarkedObject"), &Alpha, Alpha, TargetAlpha,
		{.Duration = 0.25f, .OnFinished = FTWHUDTweenFinished::CreateUObject(this, &UPG2Border::OnFaded)});
}

void UPG2Border::StartMarkTween()
{
	Alpha = 0.0f;
	SetActive(true);
	FadeTo(1.0f);
}

void UPG2Border::Mark()
{
	if (bVisible)
		FadeTo(0.0f);
}

void UPG2Border::OnFaded(UObject* Target, FName TweenName)
{
	if (Alpha <= 0.0f)
		SetActive(false);
}
