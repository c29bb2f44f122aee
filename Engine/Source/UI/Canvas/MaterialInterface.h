#pragma once

#include "Object/Object.h"
#include "UI/Canvas/CanvasPaint.h"
#include "MaterialInterface.generated.h"

class UTexture;

/**
 * How a surface looks, told by named numbers, colours and textures. All are kept for whoever asks; the canvas shows
 * the texture, a part of it, its colour and its opacity.
 */
UCLASS(Abstract)
class UMaterialInterface : public UObject
{
	GENERATED_BODY()

public:
	/** False, and the value stays as it was, when the material has no such parameter. */
	bool GetScalarParameterValue(const FName& ParameterName, float& OutValue) const;
	bool GetVectorParameterValue(const FName& ParameterName, FLinearColor& OutValue) const;
	bool GetTextureParameterValue(const FName& ParameterName, UTexture*& OutValue) const;

	FCanvasPaint GetPaint() const;

protected:
	UPROPERTY()
	TMap<FName, float> ScalarParameters;
	UPROPERTY()
	TMap<FName, FLinearColor> VectorParameters;
	UPROPERTY()
	TMap<FName, UTexture*> TextureParameters;

	/** Has the values that this material doesn't change. */
	virtual const UMaterialInterface* GetParent() const { return nullptr; }

private:
	UTexture* FindTexture() const;
};
