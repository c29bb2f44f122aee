/*
 * Puts a ribbon together from a stretched middle, two end pictures and a caption, and lets one
 * state decide its colours and whether it takes touches. SetSize leads to PlacePieces,
 * SetArrowState to the colour setters. Touches are handled by the base button only in state 2.
 */
#include "Controls/PG2ControlButtonArrow.h"

#include "Controls/ControlAssets.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "Shared/PG2Palette.h"

void UPG2ControlButtonArrow::Init(UTWHUDObject* NewParent, const FName& LayoutName, const FString& CaptionText)
{
	Super::Init(NewParent, LayoutName);
	const auto MakePiece = [this](const TCHAR* Item)
	{ return UTWHUDImage::Create(this, NAME_None, ControlAssets::FindImage(Item)); };
	End = MakePiece(TEXT("IT_fighter_creator_menu_end"));
	Start = MakePiece(TEXT("IT_fighter_creator_menu_start"));
	Middle = MakePiece(TEXT("IT_fighter_creator_menu_middle"));
	Caption = UTWHUDTextBox::Create(this, NAME_None, CaptionText,
		{.Font = ControlAssets::GetMenuFont(), .bWraps = true, .Alignment = TBA_Centered});
	PlacePieces();
	SetArrowState(0);
}

void UPG2ControlButtonArrow::SetSize(const FVector2D& NewSize)
{
	Super::SetSize(NewSize);
	// Caption is made last, so it tells whether the pieces exist yet.
	if (Caption)
		PlacePieces();
}

void UPG2ControlButtonArrow::PlacePieces()
{
	// The ends keep the width of their pictures and only follow the height.
	for (UTWHUDImage* Piece : {Start, End})
		Piece->SetSize({Piece->GetSize().X, Size.Y});
	// Both reach below the middle: rounded to whole pixels, they would else leave a gap.
	constexpr float Overlap = 1.0f;
	// The ends lie outside the button's size: a start 20 wide goes to -19 and covers -19 to 1.
	Start->SetPosition({Overlap - Start->GetSize().X, 0.0f});
	End->SetPosition({Size.X - Overlap, 0.0f});
	Middle->SetSize(Size);
	Caption->SetSize(Size);
}

void UPG2ControlButtonArrow::SetArrowState(int32 NewState)
{
	static constexpr struct
	{
		FLinearColor Piece;
		FLinearColor Caption;
	} Looks[] = {{PaletteGrey24, PaletteGrey70}, {PaletteGreen, PaletteWhite}, {PaletteGrey61, PaletteBlack}};
	ArrowState = NewState;
	// Other numbers are stored but leave colours and touchability as they were; such a button
	// gives no click, as that takes exactly 2.
	if (NewState < 0 || NewState > 2)
		return;
	SetPieceColor(Looks[NewState].Piece);
	SetCaptionColor(Looks[NewState].Caption);
	bTouchable = NewState != 0;
}

void UPG2ControlButtonArrow::SetCaption(const FString& Text)
{
	Caption->SetText(Text);
}

void UPG2ControlButtonArrow::SetPieceColor(const FLinearColor& Color)
{
	for (UTWHUDImage* Piece : {Start, Middle, End})
		Piece->SetColor(Color);
}

void UPG2ControlButtonArrow::SetCaptionColor(const FLinearColor& Color)
{
	Caption->SetTextColor(Color);
}

void UPG2ControlButtonArrow::OnTouchEnded(const FFocusHandle& Touch)
{
	// The current step can be touched too, so its touch has to be ended here, with status and
	// animation but without the base handling that leads to a click.
	if (ArrowState == 2)
		return Super::OnTouchEnded(Touch);
	SetStatus(BS_Released);
	PlayTouchAnimation(1.0f);
}
