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
	/** The window must have been made for OpenGL. False where the driver can't draw the game. */
	static bool OpenFor(SDL_Window* Window);
	/** Before its window goes. Nothing can be drawn until there is another one. */
	static void Close();
	/** The next one to be opened is the driver that draws on the processor, which every machine with Mesa has. */
	static void Avoid();
	static bool IsOpen();
	/** Empty before anything was drawn. */
	static FString GetName();
	/** Counts those that were opened. What was made for an earlier one is gone. */
	static int32 GetGeneration();
	static bool HasWindow();
	/** There is no card: the driver draws on the processor itself. */
	static bool IsProcessor();
	/** The driver has given up, as after a crash. What was drawn is gone. */
	static bool IsLost();

	/** Counts from the program's start. */
	static FEffort& GetEffort();
};
