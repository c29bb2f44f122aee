#include "UI/Canvas/MaterialInterface.h"

#include "UI/Canvas/Texture.h"

namespace
{
template <typename T>
bool Find(const TMap<FName, T>& Parameters, const FName& Name, T& OutValue)
{
	const T* Value = Parameters.Find(Name);
	if (Value)
		OutValue = *Value;
	return Value != nullptr;
}
}

bool UMaterialInterface::GetScalarParameterValue(const FName& ParameterName, float& OutValue) const
{
	return Find(ScalarParameters, ParameterName, OutValue)
		|| (GetParent() && GetParent()->GetScalarParameterValue(ParameterName, OutValue));
}

bool UMaterialInterface::GetVectorParameterValue(const FName& ParameterName, FLinearColor& OutValue) const
{
	return Find(VectorParameters, ParameterName, OutValue)
		|| (GetParent() && GetParent()->GetVectorParameterValue(ParameterName, OutValue));
}

bool UMaterialInterface::GetTextureParameterValue(const FName& ParameterName, UTexture*& OutValue) const
{
	return Find(TextureParameters, ParameterName, OutValue)
		|| (GetParent() && GetParent()->GetTextureParameterValue(ParameterName, OutValue));
}

FCanvasPaint UMaterialInterface::GetPaint() const
{
	// The game's materials call the same things by different names.
	static const FName Colors[] = {TEXT("Color"), TEXT("DrawColor"), TEXT("AnimationColor")};
	static const FName Opacities[] = {TEXT("Opacity"), TEXT("Alpha")};
	static const FName Part(TEXT("WHUV"));
	static const FName PartSides[] = {TEXT("ClipX"), TEXT("ClipY"), TEXT("ClipWidth"), TEXT("ClipHeight")};

	FCanvasPaint Paint;
	if (const UTexture* Texture = FindTexture())
		Paint.Texture = Texture->Resource;
	for (const FName& Name : Colors)
	{
		FLinearColor Color = FLinearColor::White;
		GetVectorParameterValue(Name, Color);
		Paint.Color = Paint.Color * Color;
	}
	for (const FName& Name : Opacities)
	{
		float Opacity = 1.0f;
		GetScalarParameterValue(Name, Opacity);
		Paint.Color.A *= Opacity;
	}

	FLinearColor Area(Paint.UVSize.X, Paint.UVSize.Y, Paint.UV.X, Paint.UV.Y);
	GetVectorParameterValue(Part, Area);
	GetScalarParameterValue(PartSides[0], Area.B);
	GetScalarParameterValue(PartSides[1], Area.A);
	GetScalarParameterValue(PartSides[2], Area.R);
	GetScalarParameterValue(PartSides[3], Area.G);
	Paint.UVSize = {Area.R, Area.G};
	Paint.UV = {Area.B, Area.A};

	// The pictures of an animation stand in as many rows as columns, and the phase runs from 0 to 1.
	float Rows = 0.0f, Phase = 0.0f;
	if (GetScalarParameterValue(TEXT("AnimationRows"), Rows) && Rows >= 1.0f)
	{
		GetScalarParameterValue(TEXT("AnimationPhase"), Phase);
		const int32 Columns = FMath::TruncToInt(Rows);
		const int32 Picture = FMath::Clamp(FMath::TruncToInt(Phase * Rows * Rows), 0, Columns * Columns - 1);
		Paint.UVSize = Paint.UVSize / Rows;
		Paint.UV += Paint.UVSize * FVector2D(Picture % Columns, Picture / Columns);
	}
	return Paint;
}

UTexture* UMaterialInterface::FindTexture() const
{
	for (const auto& Parameter : TextureParameters)
	{
		if (Parameter.Value)
			return Parameter.Value;
	}
	return GetParent() ? GetParent()->FindTexture() : nullptr;
}
