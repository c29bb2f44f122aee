#pragma once

#include "Core/String.h"

/** The last answers, for developers. Says which requests there were, never what was in them. */
class FServerRequestLog
{
public:
	void Add(const TCHAR* Name, uint32 Id, bool bSuccess)
	{
		Lines.Insert(
			FString::Printf(TEXT("%i. %s(%u)%s"), ++Count, Name, Id, bSuccess ? TEXT("") : TEXT(" [Failed]")), 0);
		Lines.SetNum(FMath::Min(Lines.Num(), MostLines));
	}
	/** The newest first. */
	const TArray<FString>& GetLines() const { return Lines; }

private:
	static constexpr int32 MostLines = 10;
	TArray<FString> Lines;
	int32 Count = 0;
};
