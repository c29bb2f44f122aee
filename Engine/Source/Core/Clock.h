#pragma once

#include "Core/DateTime.h"

/**
 * The one clock of the process: every date, every frame and every timer comes from it.
 * It is the machine's until a play or a test stops it; then time passes only by `Advance`.
 */
struct FClock
{
	static FDateTime GetUtc();
	/** Local time less UTC, at this moment of the year. */
	static FTimespan GetUtcOffset();
	/** Seconds since some moment; they never run backwards, whatever happens to the date. */
	static double GetSeconds();
	/** The same, but they pass while the device sleeps, too. */
	static double GetSecondsWithSleep();

	/** Stops the clock and sets it to this date. */
	static void Stop(FDateTime Utc);
	/** A span below zero sets back the date alone. */
	static void Advance(FTimespan Span);
	static bool IsStopped();
	/** Changes the date alone, as a person does in the settings of a device. */
	static void SetUtc(FDateTime Utc);
	static void SetUtcOffset(FTimespan Offset);
	/** Runs on with the machine's date and zone. */
	static void Restart();
};

struct FPlatformTime
{
	static double Seconds() { return FClock::GetSeconds(); }
};
