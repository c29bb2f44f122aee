#pragma once

#include "Core/String.h"

struct SDL_Window;

/**
 * The way to the graphics card: through the game's window, or without any. It opens when something is first drawn, and
 * there is one a process. On a machine without a card the driver draws on the processor.
 */
class FGraphicsCard
{
public:
	/** What was asked of the card. */
	struct FEffort
	{
		int32 DrawCalls = 0;
		int64 UploadedBytes = 0;
	};

	/** False where nothing can be drawn. The log then says why, once. */
	static bool Open();
	/** The window must have been made for OpenGL. Nothing when all is well, otherwise a sentence for the player. */
	static FString OpenFor(SDL_Window* Window);
	/** Before its window goes. Nothing can be drawn from then on. */
	static void Close();
	static bool IsOpen();
	/** Empty before anything was drawn. */
	static FString GetName();
	/** Somebody is at the screen, but there is no card: the driver draws on the processor itself. */
	static bool IsMissingForWindow();
	/** The driver has given up, as after a crash. What was drawn is gone. */
	static bool IsLost();

	/** Counts from the program's start. */
	static FEffort& GetEffort();
};
