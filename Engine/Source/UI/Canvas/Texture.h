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

	FIntPoint GetSize() const { return Resource ? Resource->GetSize() : FIntPoint(); }
	float GetSurfaceWidth() const { return static_cast<float>(GetSize().X); }
	float GetSurfaceHeight() const { return static_cast<float>(GetSize().Y); }
};
