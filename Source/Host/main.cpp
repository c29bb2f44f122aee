#include "Host/GameHost.h"

#include <cstdio>
#include <malloc.h>

int main(int Count, char** Arguments)
{
	// Otherwise all small pieces of memory are tidied up whenever a large one is given back.
	mallopt(M_MXFAST, 0);
	// Pictures go back to the system; what every frame takes and returns is smaller, and stays.
	mallopt(M_MMAP_THRESHOLD, 1 << 20);
	mallopt(M_TRIM_THRESHOLD, 16 << 20);

	TArray<FString> Words;
	for (int32 Index = 1; Index < Count; ++Index)
		Words.Add(FString::FromUtf8(Arguments[Index]));

	FHostOptions Options;
	const FString Complaint = Options.Read(Words);
	if (!Complaint.IsEmpty())
	{
		std::fprintf(stderr, "%s\n\n%s", Complaint.ToUtf8().c_str(), FHostOptions::Usage);
		return 2;
	}
	if (Options.bHelp)
	{
		std::fputs(FHostOptions::Usage, stdout);
		return 0;
	}
	return FGameHost(Options).Run();
}
