#include "Host/GameHost.h"

#include <cstdio>

int main(int Count, char** Arguments)
{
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
