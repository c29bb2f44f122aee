#pragma once

#include "Platform/DrawList.h"
#include "Platform/DrawTarget.h"

class FDrawTexture;

/** Shows what a canvas collected: on the screen, or in a picture. */
class FScreenPainter : FNoncopyable
{
public:
	/** For pictures. The graphics card is asked for when the first one is drawn. */
	explicit FScreenPainter(const FIntPoint& InSize);
	/** For a window, which has to say where its screen is. */
	FScreenPainter();
	~FScreenPainter();

	const FIntPoint& GetSize() const { return Size; }
	void SetSize(const FIntPoint& NewSize);
	void SetScreen(const FDrawTarget& NewScreen);
	/** What the screen shows may be gone, so the next picture is drawn whole. */
	void Forget() { TextureChanges = INDEX_NONE; }
	/** Begins a new picture. False if the screen shows the same already. */
	bool Draw(const FDrawList& List, const FColor& Background = FColor::Black);
	/** What was drawn last; on the screen only until it is shown. */
	FPicture TakePicture() const;

private:
	FIntPoint Size;
	FDrawTarget Screen;
	const bool bScreen;
	TUniquePtr<FDrawTexture> Texture;
	/** What the screen shows, and how often textures had changed by then. */
	FDrawList Drawn;
	int64 TextureChanges = INDEX_NONE;

	/** The part of the screen that has to look different from now on. */
	FIntRect FindChange(const FDrawList& List) const;
};
