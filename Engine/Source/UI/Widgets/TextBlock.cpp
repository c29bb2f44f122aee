#include "UI/Widgets/TextBlock.h"

#include "UI/Canvas/MaterialInterface.h"
#include "UI/Widgets/DynamicMaterial.h"
#include "UI/Widgets/TextLines.h"
#include "UI/Widgets/WidgetPainter.h"

/** Widths that were added up and divided again may differ by a little from what was asked for. */
static constexpr float Tolerance = 0.5f;

void UTextBlock::SetText(FText InText)
{
	const bool bSame = Text.EqualTo(InText);
	Text = MoveTemp(InText);
	if (!bSame)
		InvalidateLayoutAndVolatility();
}

UMaterialInstanceDynamic* UTextBlock::GetDynamicFontMaterial()
{
	return MakeDynamic(Font.FontMaterial, this);
}

void UTextBlock::SetFont(FSlateFontInfo InFontInfo)
{
	Font = MoveTemp(InFontInfo);
	InvalidateLayoutAndVolatility();
}

void UTextBlock::SetAutoWrapText(bool bInAutoWrapText)
{
	AutoWrapText = bInAutoWrapText;
	InvalidateLayoutAndVolatility();
}

FVector2D UTextBlock::ComputeDesiredSize()
{
	const auto Measure = [this](const FString& Line) { return MeasureLine(Line); };
	const FString Shown = GetShownText();
	const bool bWrapsItself = AutoWrapText && WrapTextAt == 0.0f && WidthToWrap > 0.0f;
	float Width = bWrapsItself ? WidthToWrap + Tolerance : WrapTextAt;
	if (Justification == ETextJustify::Center && Width > 0.0f)
		Width = FindEvenWidth(
			Width, [&](float Tried) { return BreakIntoLines(Shown, Tried, Measure).Num(); },
			GetWidestWord(Shown, Measure));
	Lines = BreakIntoLines(Shown, Width, Measure);

	return {GetWidestLine() + FMath::Abs(ShadowOffset.X),
		static_cast<float>(Lines.Num()) * Font.GetLineHeight() + FMath::Abs(ShadowOffset.Y)};
}

float UTextBlock::GetWidestLine() const
{
	float Width = 0.0f;
	for (const FString& Line : Lines)
		Width = FMath::Max(Width, MeasureLine(Line));
	return Width;
}

int32 UTextBlock::FindFontSize(float Width) const
{
	const float Wanted = CanShrink() ? GetWidestLine() : 0.0f;
	if (Width <= 0.0f || Wanted <= Width + Tolerance)
		return Font.Size;
	return FMath::Max(FMath::FloorToInt(static_cast<float>(Font.Size) * Width / Wanted), 1);
}

void UTextBlock::ArrangeChildren(const FVector2D& Size)
{
	// A place of a fixed size never asked how much is needed, so the lines may not be there yet.
	ForceLayoutPrepass();
	const int32 UsualFontSize = Font.Size;
	Font.Size = FindFontSize(Size.X);
	// Small letters are wider than their size says.
	while (Font.Size < UsualFontSize && Font.Size > 1 && GetWidestLine() > Size.X + Tolerance)
		--Font.Size;
	ShownFontSize = std::exchange(Font.Size, UsualFontSize);
	if (!AutoWrapText || WrapTextAt != 0.0f || Size.X == WidthToWrap)
		return;
	WidthToWrap = Size.X;
	InvalidateLayoutAndVolatility();
}

void UTextBlock::Paint(FWidgetPainter& Painter) const
{
	const float Anchor = 0.5f * static_cast<float>(Justification);
	FVector2D Position(Painter.GetSize().X * Anchor, 0.0f);
	for (const FString& Line : Lines)
	{
		PaintLine(Painter, Line, Position, Anchor);
		Position.Y += Font.GetLineHeight();
	}
}

/** The letters of the game's headlines go from one colour to another. */
static FColorFade GetFade(const FSlateFontInfo& Font)
{
	static const FName SecondColor(TEXT("SecondColor"));
	const UMaterialInterface* Material = Cast<UMaterialInterface>(Font.FontMaterial);
	FLinearColor Bottom;
	if (!Material || !Material->GetVectorParameterValue(SecondColor, Bottom))
		return Font.GetInk();
	return {Font.GetInk(), Material->GetPaint().Color * Bottom};
}

void UTextBlock::PaintLine(FWidgetPainter& Painter, const FString& Line, const FVector2D& Position, float Anchor) const
{
	FSlateFontInfo Shown = Font;
	FVector2D Place = Position;
	if (CanShrink() && ShownFontSize < Font.Size)
	{
		Shown.Size = ShownFontSize;
		Place.Y += 0.5f * (Font.GetLineHeight() - Shown.GetLineHeight());
	}
	if (ShadowColorAndOpacity.A > 0.0f)
		Painter.DrawLine(Line, Shown, Place + ShadowOffset, Anchor, ShadowColorAndOpacity);
	Painter.DrawLine(Line, Shown, Place, Anchor, GetFade(Shown) * ColorAndOpacity);
}
