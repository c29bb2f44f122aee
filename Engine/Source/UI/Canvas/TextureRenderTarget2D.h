#pragma once

#include "UI/Canvas/Texture.h"
#include "TextureRenderTarget2D.generated.h"

/** A texture that the game draws into. */
UCLASS()
class UTextureRenderTarget2D : public UTexture
{
	GENERATED_BODY()

public:
	/** Makes it that large and transparent. */
	void InitAutoFormat(int32 SizeX, int32 SizeY);
	/** Makes everything in it transparent. */
	void UpdateResourceImmediate(bool bClear = true);
};
