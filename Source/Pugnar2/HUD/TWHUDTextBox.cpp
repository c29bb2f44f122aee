#include "HUD/TWHUDTextBox.h"

#include "HUD/TWDraw.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDAssets.h"
#include "Profile/PG2CurrencyTypes.h"
#include "Shared/CurrencyLook.h"
#include "UI/Canvas/Font.h"

void UTWHUDTextBox::Init(
	UTWHUDObject* NewParent, const FName& LayoutName, const FString& NewText, const FTextBoxLook& Look)
{
	Super::Init(NewParent, LayoutName);
	Text = NewText;
	SetFont(Look.Font);
	bWordWrap = Look.bWraps;
	bAutoShrink = Look.bShrinks;
	Alignment = Look.Alignment;
	if (Alignment == TBA_FromLayout)
		Alignment = TBA_Left << Layout.HorizontalAlignment | TBA_Top << Layout.VerticalAlignment;
	SetTextColor(Look.Color);
	if (Look.AdjustPosition == EHOAP_LEFT)
		AnchorLeftToParentLayout();
	else if (Look.AdjustPosition == EHOAP_RIGHT)
		AnchorRightToParentLayout();
}

void UTWHUDTextBox::SetText(const FString& NewText)
{
	if (Text.Equals(NewText))
		return;
	Text = NewText;
	bDirty = true;
}

void UTWHUDTextBox::SetTextWithObject(const FString& NewText, UTWHUDObject* Object)
{
	Objects = {Object};
	Text = NewText;
	bDirty = true;
}

void UTWHUDTextBox::SetPriceText(const FString& NewText, int32 Amount, ECurrencyType Currency)
{
	const bool bVideo = Currency == ECurrencyType::ECT_None || Currency == ECurrencyType::ECT_Ad;
	const FCurrencyLook& Look = FCurrencyLook::Find(bVideo ? ECurrencyType::ECT_Ad : Currency);
	SetText(NewText + (bVideo ? FString() : FString::FromInt(Amount) + TEXT(" ")) + Look.SmallTag);
}

void UTWHUDTextBox::SetSideObjects(UTWHUDObject* NewLeftObject, UTWHUDObject* NewRightObject)
{
	LeftObject = NewLeftObject;
	RightObject = NewRightObject;
}

void UTWHUDTextBox::SetFont(int32 NewFontIndex)
{
	FontIndex = NewFontIndex;
	UFont* NewFont = Owner && Owner->Images ? Owner->Images->GetFont(FontIndex) : nullptr;
	Font = NewFont ? NewFont : UFont::GetMediumFont();
	// Two numbers may stand for two sizes of the same font.
	bDirty = true;
}

void UTWHUDTextBox::SetWordWrap(bool bNewWordWrap)
{
	bDirty |= bWordWrap != bNewWordWrap;
	bWordWrap = bNewWordWrap;
}

void UTWHUDTextBox::SetAlignment(int32 NewAlignment)
{
	bDirty |= Alignment != NewAlignment;
	Alignment = NewAlignment;
}

void UTWHUDTextBox::SetSize(const FVector2D& NewSize)
{
	bDirty |= Size != NewSize;
	Super::SetSize(NewSize);
}

FVector2D UTWHUDTextBox::GetTextSize()
{
	UpdateLines();
	FVector2D TextSize;
	for (const FLine& Line : Lines)
		TextSize = {FMath::Max(TextSize.X, Line.Size.X), TextSize.Y + Line.Size.Y};
	return TextSize;
}

float UTWHUDTextBox::GetWidthOf(int32 Letters)
{
	const float Whole = Font ? Font->GetStringSize(Text) : 0.0f;
	return Whole > 0.0f ? GetTextSize().X * Font->GetStringSize(Text.Left(Letters)) / Whole : 0.0f;
}

int32 UTWHUDTextBox::GetLineCount()
{
	UpdateLines();
	return Lines.Num();
}

void UTWHUDTextBox::Arrange()
{
	if (LeftObject || RightObject || !Objects.IsEmpty())
		PlaceObjects();
}

void UTWHUDTextBox::Draw(UTWDraw& Drawer, const FVector2D& DrawPosition, float DrawAlpha)
{
	UpdateLines();
	for (const FLine& Line : Lines)
		Drawer.TaggedText->DrawSegments(Drawer, Line.Segments, DrawPosition + Line.Position, *Font, GetFontScale(),
			TextColor.CopyWithNewOpacity(TextColor.A * DrawAlpha));
}

void UTWHUDTextBox::PlaceObjects()
{
	UpdateLines();
	if (Lines.IsEmpty())
		return;
	const FVector2D Place = GetAbsolutePosition();
	for (const FLine& Line : Lines)
	{
		for (const FTaggedText& Segment : Line.Segments)
		{
			if (!Objects.IsValidIndex(Segment.ObjectIndex) || !Objects[Segment.ObjectIndex])
				continue;
			const FVector2D ObjectPlace = Place + Line.Position + Segment.Position;
			Objects[Segment.ObjectIndex]->SetAbsolutePosition(ObjectPlace.X, ObjectPlace.Y);
		}
	}
	// They overlap the ends of the text a little.
	const float Left = Place.X + Lines[0].Position.X;
	if (LeftObject)
		LeftObject->SetAbsolutePosition(Left - 0.7f * LeftObject->GetSize().X, LeftObject->GetAbsolutePosition().Y);
	if (RightObject)
		RightObject->SetAbsolutePosition(
			Left + GetTextSize().X - 0.3f * RightObject->GetSize().X, RightObject->GetAbsolutePosition().Y);
}
