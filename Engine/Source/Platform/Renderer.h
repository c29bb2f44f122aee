#pragma once

#include "Platform/DrawList.h"

class FCardTexture;

/** Shows what a canvas collected: on the screen, or in a picture. */
class FRenderer : FNoncopyable
{
public:
	/** For pictures. The graphics card is asked for when the first one is drawn. */
	explicit FRenderer(const FIntPoint& InSize);
	/** For the window that the graphics card was opened for. */
	FRenderer();
	~FRenderer();

	const FIntPoint& GetSize() const { return Size; }
	void SetSize(const FIntPoint& NewSize);
	/** Begins a new picture. */
	void Draw(const FDrawList& List, const FColor& Background = FColor::Black);
	/** What was drawn last; on the screen only until it is shown. Empty where nothing can be drawn. */
	FPicture TakePicture() const;

private:
	FIntPoint Size;
	const bool bScreen;
	TUniquePtr<FCardTexture> Texture;
};
