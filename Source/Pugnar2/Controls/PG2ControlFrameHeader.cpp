#include "Controls/PG2ControlFrameHeader.h"

#include "Controls/ControlAssets.h"
#include "Controls/PG2ControlRectangle.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "Shared/PG2Palette.h"

void UPG2ControlFrameHeader::Init(UTWHUDObject* NewParent, const FName& LayoutName, int32 HeaderType,
	const FString& TitleText, const FName& TitleLayoutName)
{
	Super::Init(NewParent, LayoutName);
	if (HeaderType < 1 || HeaderType > 3)
		return;
	if (HeaderType == 1)
	{
		UPG2ControlRectangle::Create(this, NAME_None, PaletteGrey87)->SetSize(Size);
		AddStars();
	}

	const FString Written = HeaderType == 3 ? TEXT("<star> ") + TitleText + TEXT(" <star>") : TitleText;
	Title = UTWHUDTextBox::Create(this, TitleLayoutName, Written,
		{.Font = ControlAssets::GetMenuFont(),
			.bWraps = true,
			.Alignment = TBA_Centered,
			.Color = HeaderType == 1 ? PaletteBlack : PaletteWhite});
	if (TitleLayoutName.IsNone())
		Title->SetSize(Size);

	if (HeaderType == 2)
	{
		const float Gap = Size.Y * 0.5f;
		const float Length = (Size.X - Title->GetTextSize().X) * 0.5f - Gap;
		AddLine(0.0f, Size.Y * 0.5f, Length);
		AddLine(Size.X - Length, Size.Y * 0.5f, Length);
	}
	if (HeaderType == 3)
		AddLine(0.0f, Size.Y, Size.X);
}

void UPG2ControlFrameHeader::AddStars()
{
	constexpr float Part = 0.7f;
	const float Inset = Size.Y * (1.0f - Part) * 0.5f;
	for (const float X : {Inset, Size.X - Size.Y * Part - Inset})
	{
		UTWHUDImage* Star = UTWHUDImage::Create(this, NAME_None, ControlAssets::FindImage(TEXT("IT_career_star_gold")));
		Star->SetSize(FVector2D(Size.Y * Part));
		Star->SetPosition({X, Inset});
	}
}

void UPG2ControlFrameHeader::AddLine(float X, float Y, float Width)
{
	if (Width <= 0.0f)
		return;
	UTWHUDImage* Line = UTWHUDImage::Create(this, NAME_None, ControlAssets::FindImage(TEXT("IT_line_adjustable")));
	Line->SetSize({Width, Line->GetSize().Y});
	Line->SetPosition({X, Y - Line->GetSize().Y * 0.5f});
	Line->SetColor(PaletteMidGrey);
	Line->Alpha = 0.5f;
}
