#pragma once

#include "Core/String.h"

struct SDL_Window;

/** Who draws. */
enum class EPainter : uint8
{
	/** The card. Where there is none, the processor does it for a person at the screen, and the driver for plays. */
	Best,
	/** The driver, even if it draws on the processor itself. */
	Card,
	Processor
};

/**
 * The way to the graphics card: through the game's window, or without any. It opens when something is first drawn, and
 * there is one a process. Where none can be used, everything is drawn all the same, by the processor.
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

	/** For all that is drawn from now on. A window has to be opened anew. */
	static void Want(EPainter Painter);
	/** Whether a window should try to draw with one. */
	static bool IsWanted();
	/** Unless somebody has asked for it before. */
	static void Open();
	/** The window must have been made for OpenGL. False where the card isn't used. */
	static bool OpenFor(SDL_Window* Window);
	/** Before its window goes. From then on it isn't used. */
	static void Close();
	static bool IsOpen();
	/** Somebody has drawn, with or without a card. */
	static bool IsAsked();
	/** Counts those that were opened. What was made for an earlier one is gone. */
	static int32 GetGeneration();
	/** Empty without a card. */
	static FString GetName();
	/** Whether a person at the screen should get what this driver draws. */
	static bool IsWorthIt(EPainter Wanted, const FString& Name);
	/** The driver has given up, as after a crash. What was drawn is gone. */
	static bool IsLost();

	/** Counts from the program's start. */
	static FEffort& GetEffort();
};
