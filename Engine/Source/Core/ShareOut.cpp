#include "Core/ShareOut.h"

#include "Core/Array.h"
#include "Core/Forever.h"
#include "Core/Math.h"

#include <atomic>
#include <condition_variable>
#include <mutex>
#include <thread>

namespace
{
struct FJob
{
	const int32 Pieces;
	const TFunctionRef<void(int32 Piece)> Run;
	std::atomic<int32> Next = 0;
	/** Threads that work on it, besides the one that wants it done. */
	int32 Helpers = 0;

	void Work()
	{
		for (int32 Piece = Next++; Piece < Pieces; Piece = Next++)
			Run(Piece);
	}
};

/** Threads that wait for work. Starting them anew for each picture would take a good part of its time. */
class FHelpers
{
public:
	FHelpers()
	{
		constexpr int32 MostThreads = 8;
		const int32 Cores = FMath::Min(static_cast<int32>(std::thread::hardware_concurrency()), MostThreads);
		for (int32 Helper = 1; Helper < Cores; ++Helper)
			std::thread([this] { Help(); }).detach();
	}

	void Do(FJob& Job)
	{
		std::unique_lock Guard(Lock);
		Jobs.Add(&Job);
		Guard.unlock();
		Wake.notify_all();
		Job.Work();
		Guard.lock();
		Jobs.Remove(&Job);
		Done.wait(Guard, [&Job] { return Job.Helpers == 0; });
	}

private:
	std::mutex Lock;
	std::condition_variable Wake;
	std::condition_variable Done;
	TArray<FJob*> Jobs;

	FJob* FindJob() const
	{
		FJob* const* Job = Jobs.FindByPredicate([](const FJob* Open) { return Open->Next < Open->Pieces; });
		return Job ? *Job : nullptr;
	}

	void Help()
	{
		std::unique_lock Guard(Lock);
		while (true)
		{
			FJob* Job = nullptr;
			Wake.wait(Guard, [&] { return (Job = FindJob()) != nullptr; });
			++Job->Helpers;
			Guard.unlock();
			Job->Work();
			Guard.lock();
			if (--Job->Helpers == 0)
				Done.notify_all();
		}
	}
};
}

void ShareOut(int32 Pieces, TFunctionRef<void(int32 Piece)> Run)
{
	// They live as long as the program.
	static auto& Helpers = MakeForever<FHelpers>();
	FJob Job{Pieces, Run};
	if (Pieces > 1)
		Helpers.Do(Job);
	else
		Job.Work();
}
