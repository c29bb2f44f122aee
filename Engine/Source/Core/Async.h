#pragma once

#include "Core/Function.h"

namespace ENamedThreads
{
enum Type
{
	GameThread
};
}

/** Hands something over to the game's thread, from any thread. It runs at the start of a later frame, in order. */
void AsyncTask(ENamedThreads::Type Thread, TFunction<void()> Task);

/** Runs what was handed over so far; the main loop calls it first in every frame. */
void ProcessGameThreadTasks();
