#pragma once

#include "Core/Log.h"

/** The errors in the log for as long as this lives. */
struct FErrorLog : TArray<FString>
{
	FErrorLog()
	{
		FLog::AddListener(
			[](void* Self, const FLogCategory&, ELogVerbosity::Type Verbosity, const FString& Line)
			{
				if (Verbosity <= ELogVerbosity::Error)
					static_cast<FErrorLog*>(Self)->Add(Line);
			},
			this);
	}
	FErrorLog(const FErrorLog&) = delete;
	~FErrorLog() { FLog::RemoveListener(this); }
};
