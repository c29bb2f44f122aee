#include "HUD/TWHUDFillImage.h"

#include "HUD/TWDraw.h"
#include "HUD/TWHUDImage.h"
#include "UI/Canvas/Texture2D.h"

void UTWHUDFillImage::Init(UTWHUDObject* NewParent, const FName& LayoutName, int32 ForegroundIndex,
	int32 BackgroundIndex, bool bNewRadialFill, float NewMinValue, float NewMaxValue)
{
	Super::Init(NewParent, LayoutName);
	Background = UTWHUDImage::Create(this, NAME_None, BackgroundIndex);
	Foreground = UTWHUDImage::Create(this, NAME_None, ForegroundIndex);
	if (LayoutName.IsNone())
		SetSize(Foreground->Size);
	Background->SetSize(Size);
	Foreground->SetSize(Size);
	WholeUV = Foreground->SourceUV;
	WholeSize = Foreground->SourceSize;
	bRadialFill = bNewRadialFill;
	// The pie takes its place.
	Foreground->bVisible = !bRadialFill;
	MinValue = NewMinValue;
	MaxValue = NewMaxValue;
	UpdateFill();
}

void UTWHUDFillImage::SetValue(float NewValue)
{
	Value = NewValue;
	UpdateFill();
}

void UTWHUDFillImage::SetColors(const FLinearColor& ForegroundColor, const FLinearColor& BackgroundColor)
{
	Foreground->SetColor(ForegroundColor);
	Background->SetColor(BackgroundColor);
}

void UTWHUDFillImage::AlignToParent(const FVector2D& OtherAnchor, const FVector2D& SelfAnchor)
{
	Super::AlignToParent(OtherAnchor, SelfAnchor);
	for (UTWHUDImage* Image : {Background, Foreground})
	{
		Image->SetPosition(FVector2D());
		Image->SetSize(Size);
	}
	UpdateFill();
}

float UTWHUDFillImage::GetFraction() const
{
	return MaxValue > MinValue ? (Value - MinValue) / (MaxValue - MinValue) : 1.0f;
}

void UTWHUDFillImage::UpdateFill()
{
	MaxValue = FMath::Max(MinValue, MaxValue);
	Value = AppliedValue = FMath::Clamp(Value, MinValue, MaxValue);
	if (bRadialFill)
		return;
	const float Fraction = GetFraction();
	const float Missing = 1.0f - Fraction;
	Foreground->SetPositionY(Size.Y * Missing);
	Foreground->SetSize({Size.X, Size.Y * Fraction});
	Foreground->SourceUV.Y = WholeUV.Y + WholeSize.Y * Missing;
	Foreground->SourceSize.Y = WholeSize.Y * Fraction;
}

void UTWHUDFillImage::Arrange()
{
	if (Value != AppliedValue)
		UpdateFill();
}

void UTWHUDFillImage::DrawAfterChildren(UTWDraw& Drawer, const FVector2D& DrawPosition, float DrawAlpha)
{
	UTexture2D* Texture = bRadialFill ? Foreground->GetTexture() : nullptr;
	if (!Texture)
		return;
	const FLinearColor& Color = Foreground->Color;
	BuildRadialFill(DrawPosition, Color.CopyWithNewOpacity(Color.A * DrawAlpha));
	Drawer.DrawTriangles(Texture, Pie);
}

void UTWHUDFillImage::BuildRadialFill(const FVector2D& DrawPosition, const FLinearColor& Color)
{
	// Clockwise from the top, back to where it began.
	static const FVector2D Outline[] = {{0.5f, 0.0f}, {1.0f, 0.0f}, {1.0f, 0.5f}, {1.0f, 1.0f}, {0.5f, 1.0f},
		{0.0f, 1.0f}, {0.0f, 0.5f}, {0.0f, 0.0f}, {0.5f, 0.0f}};
	constexpr int32 SectorCount = 8;
	static const FVector2D Centre(0.5f, 0.5f);

	const FVector2D Texels(Foreground->GetTexture()->GetSurfaceWidth(), Foreground->GetTexture()->GetSurfaceHeight());
	const auto GetPlace = [&](const FVector2D& Point) { return DrawPosition + Point * Size; };
	const auto GetUV = [&](const FVector2D& Point) { return (WholeUV + Point * WholeSize) / Texels; };

	Pie.Reset();
	const float Covered = GetFraction() * SectorCount;
	for (int32 Sector = 0; Sector < SectorCount && Covered > Sector; ++Sector)
	{
		const FVector2D& From = Outline[Sector];
		const FVector2D To = FMath::Lerp(From, Outline[Sector + 1], FMath::Min(Covered - Sector, 1.0f));
		Pie.Add({GetPlace(Centre), GetUV(Centre), Color, GetPlace(From), GetUV(From), Color, GetPlace(To), GetUV(To),
			Color});
	}
}
