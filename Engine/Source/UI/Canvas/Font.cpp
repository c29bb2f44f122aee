#include "UI/Canvas/Font.h"

#include "Object/NewObject.h"
#include "Platform/FontFace.h"

UFont* UFont::GetMediumFont()
{
	static UFont* Font = nullptr;
	if (!Font)
	{
		Font = NewObject<UFont>(GetTransientPackage(), FName(TEXT("MediumFont")));
		Font->FaceName = TEXT("RobotoCondensed-Regular");
		Font->AddToRoot();
	}
	return Font;
}

FFontFace& UFont::GetFace() const
{
	return FFontFace::Find(FaceName.IsEmpty() ? GetName() : FaceName);
}

int32 UFont::GetPixelSize(float Scale) const
{
	return FMath::Max(1, FMath::RoundToInt(static_cast<float>(LegacyFontSize) * ScalingFactor * Scale));
}

float UFont::GetMaxCharHeight(float Scale) const
{
	return GetFace().GetLineHeight(GetPixelSize(Scale));
}

float UFont::GetStringSize(const FString& Text, float Scale) const
{
	TArray<FString> Lines;
	Text.ParseIntoArrayLines(Lines);
	float Width = 0.0f;
	for (const FString& Line : Lines)
		Width = FMath::Max(Width, GetFace().GetWidth(Line, GetPixelSize(Scale)));
	return Width;
}
