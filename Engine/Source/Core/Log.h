#pragma once

#include "Core/String.h"

namespace ELogVerbosity
{
enum Type : uint8 { NoLogging, Fatal, Error, Warning, Display, Log, Verbose, VeryVerbose };
}

/** A subject of the log. Lines less important than its verbosity are dropped before they are formatted. */
struct FLogCategory
{
	const TCHAR* Name;
	ELogVerbosity::Type Verbosity = ELogVerbosity::Log;

	bool IsActive(ELogVerbosity::Type Line) const { return Line <= Verbosity; }
};

#define DECLARE_LOG_CATEGORY_EXTERN(Category, DefaultVerbosity, CompiledVerbosity) extern FLogCategory Category
#define DEFINE_LOG_CATEGORY(Category) FLogCategory Category{TEXT(#Category)}
#define DEFINE_LOG_CATEGORY_STATIC(Category, DefaultVerbosity, CompiledVerbosity) static FLogCategory Category{TEXT(#Category), ELogVerbosity::DefaultVerbosity}

extern FLogCategory LogTemp;

/** The log goes to the console and to whoever listens; tests and plays read it. */
struct FLog
{
	using FListener = void (*)(void* Context, const FLogCategory& Category, ELogVerbosity::Type Verbosity, const FString& Line);

	static void Write(const FLogCategory& Category, ELogVerbosity::Type Verbosity, const FString& Line);
	static void AddListener(FListener Listener, void* Context);
	static void RemoveListener(void* Context);
	/** Lines up to this verbosity are printed; all lines reach the listeners. */
	static void SetPrinted(ELogVerbosity::Type Verbosity);
};

#define PG_LOG(Category, Level, Format, ...) \
	do \
	{ \
		if ((Category).IsActive(ELogVerbosity::Level)) \
			FLog::Write(Category, ELogVerbosity::Level, FString::Printf(Format __VA_OPT__(, ) __VA_ARGS__)); \
	} while (false)
