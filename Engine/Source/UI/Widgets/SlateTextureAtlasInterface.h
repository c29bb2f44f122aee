#pragma once

#include "Core/Vector.h"
#include "Object/Interface.h"
#include "SlateTextureAtlasInterface.generated.h"

class UTexture;

/** A part of a texture; start and size are fractions of it. */
struct FSlateAtlasData
{
	UTexture* AtlasTexture = nullptr;
	FVector2D StartUV;
	FVector2D SizeUV{1.0f, 1.0f};
};

UINTERFACE()
class USlateTextureAtlasInterface : public UInterface
{
	GENERATED_BODY()
};

/** An object that a brush shows as a part of a texture. */
class ISlateTextureAtlasInterface
{
	GENERATED_BODY()

public:
	virtual FSlateAtlasData GetSlateAtlasData() const = 0;
};
