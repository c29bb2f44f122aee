#include "Core/Async.h"

#include "Core/Array.h"
#include "Core/Forever.h"

#include <mutex>

namespace
{
struct FHandover
{
	std::mutex Lock;
	TArray<TFunction<void()>> Tasks;
};

FHandover& GetHandover()
{
	static auto& Handover = MakeForever<FHandover>(); // Threads may outlive `main`.
	return Handover;
}
}

void AsyncTask(ENamedThreads::Type Thread, TFunction<void()> Task)
{
	std::lock_guard Guard(GetHandover().Lock);
	GetHandover().Tasks.Add(MoveTemp(Task));
}

void ProcessGameThreadTasks()
{
	TArray<TFunction<void()>> Tasks;
	{
		std::lock_guard Guard(GetHandover().Lock);
		Tasks = MoveTemp(GetHandover().Tasks);
	}
	// What these hand over in turn waits for the next frame.
	for (const TFunction<void()>& Task : Tasks)
		Task();
}
