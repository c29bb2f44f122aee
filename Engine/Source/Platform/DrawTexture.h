#pragma once

#include "Core/IntRect.h"
#include "Platform/DrawTarget.h"

class FTextureResource;

/**
 * A texture where it is drawn from: in the card's memory, or in the processor's where there is no card. Its colours are
 * multiplied by their opacity, so that no edge is seen where it ends.
 */
class FDrawTexture : FNoncopyable
{
public:
	explicit FDrawTexture(const FIntPoint& InSize);
	/** Takes the pixels as they are. */
	explicit FDrawTexture(FPicture Multiplied);
	~FDrawTexture();

	/** The copy of a texture, brought up to date. Null when there is nothing to be seen. */
	static const FDrawTexture* Prepare(FTextureResource& Texture);
	/** The pixels of a file as a texture keeps them. Any thread may do this. */
	static FPicture ReadFile(const FString& File);
	/** What the texture shows now. Empty for a target as long as nothing is drawn at all. */
	static FPicture TakePicture(FTextureResource& Texture);

	const FIntPoint& GetSize() const { return Size; }
	/** The card that has it was lost. */
	bool IsLost() const;
	/** The card draws from it from now on. */
	void Use() const;
	/** Empty with a card. A row and two pixels beyond the last one may be read. */
	const FPicture& GetPixels() const { return Pixels; }
	/** To draw into a part of them. */
	FPicture& ChangePixels(const FIntRect& Area);
	void Upload(const FPicture& Picture, const FIntRect& Area);
	/** To draw into it. */
	const FDrawTarget& GetTarget();
	/** How often any texture was changed so far. */
	static int64 GetChanges() { return Changes; }
	/** How often it was when this one was changed last. */
	int64 GetLastChange() const { return LastChange; }
	/** The part of a texture that was changed since so many changes of all. */
	static FIntRect FindChange(const FTextureResource& Texture, int64 Since);

private:
	static int64 Changes;
	int64 LastChange = 0;
	int64 ChangeBefore = 0;
	FIntRect LastChanged;

	uint32 Id = 0;
	FIntPoint Size;
	const int32 Generation;
	FDrawTarget Target;
	FPicture Pixels;

	void NoteChange(const FIntRect& Area);
	void Send(const FColor* Colors, const FIntRect& Area);
	static void DrawContent(FTextureResource& Texture);
};
