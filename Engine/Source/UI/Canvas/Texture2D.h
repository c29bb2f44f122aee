#pragma once

#include "UI/Canvas/Texture.h"
#include "Texture2D.generated.h"

/** A picture from the content, from elsewhere, or made by the game. */
UCLASS()
class UTexture2D : public UTexture
{
	GENERATED_BODY()

public:
	/** Transparent, and never saved. Null without a size. */
	static UTexture2D* CreateTransient(int32 SizeX, int32 SizeY);
	/** Null for an empty picture. */
	static UTexture2D* CreateTransient(FPicture Picture);

	int32 GetSizeX() const { return GetSize().X; }
	int32 GetSizeY() const { return GetSize().Y; }
	/** Replaces the pixels; the size stays. */
	void SetPixels(const FPicture& Picture);
};
