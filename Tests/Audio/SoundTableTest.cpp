#include "Core/Files/FileHelper.h"
#include "Core/Set.h"
#include "Support/Test.h"

#include <filesystem>
#include <fstream>

namespace
{
/** Its lines, word by word. */
TArray<TArray<FString>> ReadTable(const TCHAR* File)
{
	FString Text;
	EXPECT_TRUE(FFileHelper::LoadFileToString(Text, File));
	TArray<FString> Lines;
	Text.ParseIntoArrayLines(Lines);
	TArray<TArray<FString>> Rows;
	for (const FString& Line : Lines)
		Line.ParseIntoArrayWS(Rows.AddDefaulted_GetRef());
	return Rows;
}
}

TEST(SoundTable, HasNoSoundOfTheMenusThatNobodyPlays)
{
	std::string Sources;
	for (const auto& Entry : std::filesystem::recursive_directory_iterator("Source/Pugnar2"))
	{
		if (Entry.path().extension() != ".cpp")
			continue;
		std::ifstream File(Entry.path());
		Sources.append(std::istreambuf_iterator<char>(File), {});
	}
	for (const TArray<FString>& Row : ReadTable(TEXT("Content/HUD/Interface.table")))
	{
		if (Row.Num() == 3 && Row[0] == TEXT("sound"))
			EXPECT_NE(Sources.find("TEXT(\"" + Row[2].ToUtf8() + "\")"), std::string::npos) << Row[2].ToUtf8();
	}
}

TEST(SoundTable, HasEverySoundOfTheMenus)
{
	TSet<FString> Made;
	for (const TArray<FString>& Row : ReadTable(TEXT("Content/Sounds/Sounds.table")))
	{
		if (!Row.IsEmpty())
			Made.Add(TEXT("/Game/Sounds/") + Row[0]);
	}
	for (const TArray<FString>& Row : ReadTable(TEXT("Content/HUD/Interface.table")))
	{
		if (Row.Num() == 3 && Row[0] == TEXT("sound"))
			EXPECT_TRUE(Made.Contains(Row[1] / Row[2])) << Row[2].ToUtf8();
	}
}
