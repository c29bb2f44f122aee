#pragma once

#include "Core/IntRect.h"
#include "Platform/DrawTarget.h"

class FTextureResource;

/** A texture in the card's memory. Its colours are multiplied by their opacity, so that no edge is seen where it ends.
 */
class FCardTexture : FNoncopyable
{
public:
	explicit FCardTexture(const FIntPoint& InSize);
	~FCardTexture();

	/** The copy of a texture, brought up to date. Null when there is nothing to be seen. */
	static const FCardTexture* Prepare(FTextureResource& Texture);
	/** What the texture shows now. Empty for a target as long as nothing is drawn at all: its picture isn't worth a
	 * card. */
	static FPicture TakePicture(FTextureResource& Texture);

	const FIntPoint& GetSize() const { return Size; }
	/** The card that has it was lost. */
	bool IsLost() const;
	void Use() const;
	void Upload(const FPicture& Picture, const FIntRect& Area);
	/** To draw into it. */
	const FDrawTarget& GetTarget();

private:
	uint32 Id = 0;
	FIntPoint Size;
	const int32 Generation;
	FDrawTarget Target;

	static void DrawContent(FTextureResource& Texture);
};
