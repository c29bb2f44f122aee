#include "UI/Widgets/TextBlock.h"

#include "UI/Canvas/MaterialInterface.h"
#include "UI/Widgets/DynamicMaterial.h"
#include "UI/Widgets/TextLines.h"
#include "UI/Widgets/WidgetPainter.h"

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
	Lines = BreakIntoLines(GetShownText(), AutoWrapText && WrapTextAt == 0.0f ? WidthToWrap : WrapTextAt, Measure);

	float Width = 0.0f;
	for (const FString& Line : Lines)
		Width = FMath::Max(Width, Measure(Line));
	return {Width + FMath::Abs(ShadowOffset.X),
		static_cast<float>(Lines.Num()) * Font.GetLineHeight() + FMath::Abs(ShadowOffset.Y)};
}

void UTextBlock::ArrangeChildren(const FVector2D& Size)
{
	// A place of a fixed size never asked how much is needed, so the lines may not be there yet.
	ForceLayoutPrepass();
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
	if (ShadowColorAndOpacity.A > 0.0f)
		Painter.DrawLine(Line, Font, Position + ShadowOffset, Anchor, ShadowColorAndOpacity);
	Painter.DrawLine(Line, Font, Position, Anchor, GetFade(Font) * ColorAndOpacity);
}
