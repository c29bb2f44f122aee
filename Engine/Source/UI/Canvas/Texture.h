#pragma once

#include "Object/Object.h"
#include "Platform/TextureResource.h"
#include "Texture.generated.h"

/** Anything that can be drawn as a picture. */
UCLASS(Abstract)
class UTexture : public UObject
{
	GENERATED_BODY()

public:
	/** What the canvas draws. Null until there is something. */
	FTextureRef Resource;

	/** Of a picture that is finer than its size says. */
	int32 Density = 1;

	FIntPoint GetSize() const
	{
		const FIntPoint Texels = Resource ? Resource->GetSize() : FIntPoint();
		return {Texels.X / Density, Texels.Y / Density};
	}
	float GetSurfaceWidth() const { return static_cast<float>(GetSize().X); }
	float GetSurfaceHeight() const { return static_cast<float>(GetSize().Y); }
};
