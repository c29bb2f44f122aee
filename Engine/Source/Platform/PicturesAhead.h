#pragma once

#include "Platform/TextureResource.h"

class FDrawList;

/** Reads the pixels of files on threads that have nothing else to do. Whoever waits for them stands still. */
class FPicturesAhead
{
public:
	/** What will be seen in a while, in this order. What is there already isn't forgotten before. */
	static void Read(const TArray<FTextureRef>& Textures);
	/** Whether nothing in the list would have to be waited for. What isn't there is being read from now on. */
	static bool HasAll(const FDrawList& List);
	/** As `FDrawTexture::ReadFile` gives them. Reads them now, unless a thread has begun to. */
	static FPicture Take(FTextureResource& Texture);
	/** Waits until nothing is being read any more. */
	static void Finish();

private:
	static void Begin(const TArray<FTextureRef>& Textures, int32 MostThreads);
};
