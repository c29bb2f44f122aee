/*
 * Draws the same three pictures twice, first as a black shadow and then as the face, with a
 * caption on them. The order in Pieces carries the meaning: the first half is the shadow, and both
 * SetFaceColor and PlacePieces count on it.
 */
#include "Controls/PG2ControlButtonDiamond.h"

#include "Controls/ControlAssets.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "Shared/PG2Palette.h"

void UPG2ControlButtonDiamond::Init(UTWHUDObject* NewParent, const FName& LayoutName, const FString& CaptionText,
	int32 LeftIndex, int32 MiddleIndex, int32 RightIndex)
{
	Super::Init(NewParent, LayoutName);
	// Any negative index means the usual picture; 0 is taken as a choice.
	const auto GetPicture = [](int32 Index, const TCHAR* Usual)
	{ return Index >= 0 ? Index : ControlAssets::FindImage(Usual); };
	const int32 Pictures[] = {GetPicture(LeftIndex, TEXT("IT_fighter_creator_menu_start")),
		GetPicture(MiddleIndex, TEXT("IT_fighter_creator_menu_middle")),
		GetPicture(RightIndex, TEXT("IT_fighter_creator_menu_end"))};
	for (const FLinearColor& Color : {PaletteBlack, PaletteWhite})
	{
		for (const int32 Picture : Pictures)
		{
			Pieces.Add(UTWHUDImage::Create(this, NAME_None, Picture));
			Pieces.Last()->SetColor(Color);
		}
	}
	Caption = UTWHUDTextBox::Create(this, NAME_None, CaptionText,
		{.Font = ControlAssets::GetSecondMenuFont(), .bWraps = true, .Alignment = TBA_Centered, .Color = PaletteBlack});
	PlacePieces();
}

void UPG2ControlButtonDiamond::SetFaceColor(const FLinearColor& Color)
{
	for (int32 Index = Pieces.Num() / 2; Index < Pieces.Num(); ++Index)
		Pieces[Index]->SetColor(Color);
}

void UPG2ControlButtonDiamond::SetSize(const FVector2D& NewSize)
{
	Super::SetSize(NewSize);
	// Caption is made after all pieces, so nothing is placed before they are complete.
	if (Caption)
		PlacePieces();
}

void UPG2ControlButtonDiamond::PlacePieces()
{
	constexpr int32 PieceCount = 3;
	constexpr float ShadowOffset = 2.0f;
	// The ends are a quarter of the height wide and stand outside the size. A button of 200 x 40
	// has ends of 10 at -10 and at 200, so its face is 220 wide.
	const float EndWidth = Size.Y * 0.25f;
	const float Starts[] = {-EndWidth, 0.0f, Size.X};
	const float Widths[] = {EndWidth, Size.X, EndWidth};
	for (int32 Index = 0; Index < Pieces.Num(); ++Index)
	{
		// The shadow pieces are the same layout moved by 2 right and down.
		const float Offset = Index < PieceCount ? ShadowOffset : 0.0f;
		Pieces[Index]->SetPosition({Starts[Index % PieceCount] + Offset, Offset});
		Pieces[Index]->SetSize({Widths[Index % PieceCount], Size.Y});
	}
	Caption->SetSize(Size);
}
