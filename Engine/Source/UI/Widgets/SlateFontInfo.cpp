#include "UI/Widgets/SlateFontInfo.h"

#include "Platform/FontFace.h"
#include "UI/Canvas/Font.h"
#include "UI/Canvas/MaterialInterface.h"

float FSlateFontInfo::GetUnits() const
{
	const UFont* Font = Cast<UFont>(FontObject);
	return static_cast<float>(Size) * 96.0f / 72.0f * (Font ? Font->ScalingFactor : 1.0f);
}

FFontFace& FSlateFontInfo::GetFace() const
{
	const UFont* Font = Cast<UFont>(FontObject);
	return Font ? Font->GetFace() : UFont::GetMediumFont()->GetFace();
}

FLinearColor FSlateFontInfo::GetInk() const
{
	const UMaterialInterface* Material = Cast<UMaterialInterface>(FontMaterial);
	if (!Material)
		return FLinearColor::White;
	static const FName FirstColor(TEXT("FirstColor"));
	FLinearColor Color = FLinearColor::White;
	Material->GetVectorParameterValue(FirstColor, Color);
	return Material->GetPaint().Color * Color;
}

float FSlateFontInfo::GetWidth(const FString& Line) const
{
	const int32 PixelSize = FMath::Max(FMath::RoundToInt(GetUnits()), 1);
	return GetFace().GetWidth(Line, PixelSize) * GetUnits() / static_cast<float>(PixelSize);
}

float FSlateFontInfo::GetLineHeight() const
{
	const int32 PixelSize = FMath::Max(FMath::RoundToInt(GetUnits()), 1);
	return GetFace().GetLineHeight(PixelSize) * GetUnits() / static_cast<float>(PixelSize);
}
