#pragma once

#include "Platform/TextureResource.h"

class FDrawList;

/** Reads pictures on threads that have nothing else to do. Whoever waits for one stands still. */
class FPicturesAhead
{
public:
	/** In this order. What is being read already isn't begun again. The game itself needs the other cores. */
	static void Read(const TArray<FString>& Files, int32 MostThreads = 2);
	/** What will be seen in a while. What is there already isn't forgotten before. */
	static void Read(const TArray<FTextureRef>& Textures);
	/** Whether nothing in the list would have to be waited for. What isn't there is being read from now on. */
	static bool HasAll(const FDrawList& List);
	/** Once, as `FDrawTexture::ReadFile` gives it. Empty for one that nobody has begun to read. */
	static FPicture Take(const FString& File);
	/** Drops what nobody has asked for in a while, a picture a frame. */
	static void ForgetUnseen();
	/** Waits until nothing is being read any more. */
	static void Finish();
};
