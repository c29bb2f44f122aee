#pragma once

#include "Platform/DrawList.h"

/** Shows what a canvas collected. */
class FRenderer : FNoncopyable
{
public:
	virtual ~FRenderer() = default;
	virtual FIntPoint GetSize() const = 0;
	/** Begins a new picture. */
	virtual void Draw(const FDrawList& List, const FColor& Background = FColor::Black) = 0;
	/** What was drawn last. */
	virtual FPicture TakePicture() = 0;
};
