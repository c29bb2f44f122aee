#include "Catalogue.h"
#include "Core/Files/FileHelper.h"
#include "Core/Log.h"
#include "Object/AssetFiles.h"
#include "Photograph.h"

#include <cstdio>
#include <filesystem>

/** BoxerPhotographer PROJECT_FOLDER OUTPUT_FOLDER [FIRST LAST]: one picture for each row of Boxers.table. */
int main(int Count, char** Words)
{
	if (Count < 3)
	{
		std::fprintf(stderr, "BoxerPhotographer PROJECT_FOLDER OUTPUT_FOLDER [FIRST LAST]\n");
		return 2;
	}
	// Assets name classes of the game, which are neither here nor needed.
	FLog::SetPrinted(ELogVerbosity::Fatal);
	const FString Project = FString::FromUtf8(Words[1]), Output = FString::FromUtf8(Words[2]);
	const int32 First = Count > 3 ? std::atoi(Words[3]) : 0, Last = Count > 4 ? std::atoi(Words[4]) : 1000;
	std::filesystem::create_directories(Words[2]);
	FAssetFiles::Mount(Project / TEXT("Content"));
	const FCatalogue Catalogue(Project / TEXT("Content/Defaults/DefaultConfig"));

	TArray<FString> Lines;
	FFileHelper::LoadFileToStringArray(Lines, *(Project / TEXT("Tools/BoxerPhotographer/Boxers.table")));
	int32 Row = 0;
	for (const FString& Line : Lines)
	{
		TArray<FString> Looks;
		Line.ParseIntoArrayWS(Looks);
		if (Looks.IsEmpty() || Looks[0][0] == '#')
			continue;
		const int32 Number = Row++;
		if (Number < First || Number > Last)
			continue;
		FPhotograph Photograph(Catalogue);
		for (int32 Word = 1; Word < Looks.Num(); ++Word)
		{
			if (Photograph.PutOn(Looks[Word]))
				continue;
			std::fprintf(stderr, "Boxers.table: there is no %s\n", Looks[Word].ToUtf8().c_str());
			std::_Exit(1);
		}
		if (!Photograph.Take().SavePng(Output / FString::FromInt(Number) + TEXT(".png")))
			std::_Exit(1);
	}
	// Assets stay until the end, and nobody waits for them.
	std::fflush(nullptr);
	std::_Exit(0);
}
