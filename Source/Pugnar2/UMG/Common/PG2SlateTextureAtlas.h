#pragma once

#include "UI/Canvas/Texture.h"
#include "UI/Widgets/SlateTextureAtlasInterface.h"
#include "PG2SlateTextureAtlas.generated.h"

/** A part of a texture, for a brush to show. */
UCLASS()
class UPG2SlateTextureAtlas : public UObject, public ISlateTextureAtlasInterface
{
	GENERATED_BODY()

public:
	UPROPERTY(EditAnywhere)
	UTexture* AtlasTexture;
	/** In fractions of the texture, as is the size. */
	UPROPERTY(EditAnywhere)
	FVector2D StartUV;
	UPROPERTY(EditAnywhere)
	FVector2D SizeUV{1.0f, 1.0f};

	virtual FSlateAtlasData GetSlateAtlasData() const override { return {AtlasTexture, StartUV, SizeUV}; }
};
