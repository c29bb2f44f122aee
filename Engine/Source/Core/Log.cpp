/*
 * Prints log lines to stderr, passes them to listeners, and reports failed assumptions. One
 * process-wide state holds the listeners and the print limit, and its lock is held while a line is
 * printed and handed out. The two failure reports write straight to stderr and don't reach the
 * listeners.
 */
#include "Core/Log.h"

#include "Core/Forever.h"

#include <cstdio>
#include <cstdlib>
#include <mutex>

FLogCategory LogTemp{TEXT("LogTemp")};

namespace
{
struct FListenerEntry
{
	FLog::FListener Listener;
	void* Context;
};

struct FLogState
{
	// Recursive, so that a listener can itself log, or add and remove listeners, on the same
	// thread without a deadlock.
	std::recursive_mutex Lock;
	TArray<FListenerEntry> Listeners;
	ELogVerbosity::Type Printed = ELogVerbosity::Warning;
};

FLogState& GetState()
{
	// Lines may come before `main` and after it.
	static auto& State = MakeForever<FLogState>();
	return State;
}
}

void FLog::Write(const FLogCategory& Category, ELogVerbosity::Type Verbosity, const FString& Line)
{
	static constexpr const char* Labels[] = {"", "Fatal: ", "Error: ", "Warning: ", "", "", "", ""};
	FLogState& State = GetState();
	std::lock_guard Guard(State.Lock);
	if (Verbosity <= State.Printed)
		std::fprintf(
			stderr, "%s: %s%s\n", FString(Category.Name).ToUtf8().c_str(), Labels[Verbosity], Line.ToUtf8().c_str());
	// Walks a copy, because a listener may change the array meanwhile. One that is removed midway
	// still gets this line.
	for (const FListenerEntry& Entry : TArray<FListenerEntry>(State.Listeners))
		Entry.Listener(Entry.Context, Category, Verbosity, Line);
	// Comes last, so that the listeners see the fatal line before the process ends.
	if (Verbosity == ELogVerbosity::Fatal)
		std::abort();
}

void FLog::AddListener(FListener Listener, void* Context)
{
	std::lock_guard Guard(GetState().Lock);
	GetState().Listeners.Add({Listener, Context});
}

void FLog::RemoveListener(void* Context)
{
	std::lock_guard Guard(GetState().Lock);
	GetState().Listeners.RemoveAll([Context](const FListenerEntry& Entry) { return Entry.Context == Context; });
}

void FLog::SetPrinted(ELogVerbosity::Type Verbosity)
{
	GetState().Printed = Verbosity;
}

void CheckFailed(const char* Expression, const char* File, int Line)
{
	std::fprintf(stderr, "%s:%d: broken assumption: %s\n", File, Line, Expression);
	std::abort();
}

bool EnsureFailed(const char* Expression, const char* File, int Line)
{
	static std::mutex Lock;
	static TArray<std::pair<const char*, int>> Reported;
	std::lock_guard Guard(Lock);
	// Each place is reported once. The file counts by its pointer, not by its text.
	if (!Reported.Contains(std::pair(File, Line)))
	{
		Reported.Add({File, Line});
		std::fprintf(stderr, "%s:%d: unexpected: %s\n", File, Line, Expression);
	}
	return false;
}
