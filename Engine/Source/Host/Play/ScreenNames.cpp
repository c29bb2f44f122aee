#include "Host/Play/ScreenNames.h"

TOptional<FNamedThing> FScreenNames::Find(const FString& Name)
{
	for (const FFinder& Finder : GetFinders())
	{
		if (const TOptional<FNamedThing> Found = Finder(Name))
			return Found;
	}
	return {};
}

TArray<FScreenNames::FFinder>& FScreenNames::GetFinders()
{
	static TArray<FFinder>& Finders = *new TArray<FFinder>;
	return Finders;
}
