#pragma once

#include <sys/resource.h>
#include <time.h>

/** Measures a test's own work, whatever else the machine has to do. */
namespace ProcessorTime
{
/** Seconds that this thread has really run. */
inline double GetThreadSeconds()
{
	timespec Time = {};
	clock_gettime(CLOCK_THREAD_CPUTIME_ID, &Time);
	return static_cast<double>(Time.tv_sec) + static_cast<double>(Time.tv_nsec) * 1e-9;
}

/** How often this thread has given the processor up to wait for something. */
inline long CountWaits()
{
	rusage Usage = {};
	getrusage(RUSAGE_THREAD, &Usage);
	return Usage.ru_nvcsw;
}
}
