#pragma once

#include "Platform/Picture.h"

/** Reads pictures before anybody sees them, on threads that have nothing else to do. Whoever waits for one stands
 * still. */
class FPicturesAhead
{
public:
	/** In this order. */
	static void Read(const TArray<FString>& Files);
	/** Once, as `FDrawTexture::ReadFile` gives it. Empty for one that nobody has begun to read. */
	static FPicture Take(const FString& File);
};
