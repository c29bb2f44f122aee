#include "Core/Culture/Internationalization.h"
#include "Fighter/PG2Boost.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2ControllerItems.h"
#include "Object/TypeRegistry.h"
#include "Shared/PG2ConfigRecords.h"
#include "Support/GameFixture.h"

#include <filesystem>
#include <fstream>
#include <sstream>

// What the game says must be written somewhere, and what it sells must be done by somebody.

namespace
{
TArray<std::string> ReadSources()
{
	TArray<std::string> Sources;
	for (const auto& File : std::filesystem::recursive_directory_iterator("Source/Pugnar2"))
	{
		if (File.path().extension() == ".cpp" || File.path().filename() == "ShownName.h")
			Sources.Add((std::ostringstream() << std::ifstream(File.path()).rdbuf()).str());
	}
	return Sources;
}

/** Takes the text in quotes that comes next, with or without TEXT around it; false for anything else. */
bool TakeLiteral(const std::string& Code, size_t& Place, std::string& Out)
{
	const auto Skip = [&](const char* Characters)
	{ Place = std::min(Code.find_first_not_of(Characters, Place), Code.size()); };
	Skip(" \t\n,(");
	const bool bWrapped = Code.compare(Place, 5, "TEXT(") == 0;
	Place += bWrapped ? 5 : 0;
	if (Place >= Code.size() || Code[Place] != '"')
		return false;
	const size_t End = Code.find('"', Place + 1);
	Out = Code.substr(Place + 1, End - Place - 1);
	Place = End + (bWrapped ? 2 : 1);
	return true;
}

/** Many files have a function that reads a table of their own. */
std::string FindOwnTable(const std::string& Code)
{
	constexpr std::string_view Call = "::GetText(", Rest = ", Key)";
	for (size_t Place = Code.find(Call); Place != std::string::npos; Place = Code.find(Call, Place))
	{
		Place += Call.size();
		std::string Table;
		if (TakeLiteral(Code, Place, Table) && Code.compare(Place, Rest.size(), Rest) == 0)
			return Table;
	}
	return {};
}
}

TEST(Promises, EveryTextThatTheGameAsksForIsWritten)
{
	ASSERT_TRUE(FInternationalization::Get().SetCurrentCulture(TEXT("en")));
	int32 Count = 0;
	for (const std::string& Code : ReadSources())
	{
		const std::string OwnTable = FindOwnTable(Code);
		for (const char* Call : {"GetText(", "GetCountedText(", "FromStringTable(", "NSLOCTEXT("})
		{
			for (size_t Place = Code.find(Call); Place != std::string::npos; Place = Code.find(Call, Place))
			{
				const char Before = Place ? Code[Place - 1] : ' ';
				Place += std::strlen(Call);
				std::string Table, Key;
				if (Before == '.' || Before == '>' || isalpha(Before) || !TakeLiteral(Code, Place, Table))
					continue;
				const bool bOwn = Code[Place] != ',';
				if (bOwn && Before == ':')
					continue;
				if (bOwn)
					Key = std::exchange(Table, OwnTable);
				if (Table.empty() || (!bOwn && !TakeLiteral(Code, Place, Key))
					|| (Code[Place] != ')' && Code[Place] != ','))
					continue;
				++Count;
				EXPECT_TRUE(FInternationalization::Get().FindText(Table.c_str(), Key.c_str())) << Table << ": " << Key;
			}
		}
	}
	EXPECT_GT(Count, 500);
}

TEST(Promises, ThePagesOfTheFighterCreatorHaveNames)
{
	ASSERT_TRUE(FInternationalization::Get().SetCurrentCulture(TEXT("en")));
	TArray<FString> Names;
	FFighterCreatorConfig().SectionNames.ParseIntoArray(Names, TEXT(";"));
	for (const FString& Name : Names)
		EXPECT_TRUE(FInternationalization::Get().FindText(TEXT("FIGHTER_CREATOR"), *Name.ToUpper())) << Name.ToUtf8();
}

TEST(Promises, SomebodyReadsWhatBoostsAndClothesDo)
{
	FGameFixture Game;
	UPG2GameInstance* Instance = Game.Start<UPG2GameInstance>();
	Game.Tick(0.5f, 0.1f);
	Instance->InitControllers();
	const UPG2ControllerItems* Items = UPG2ControllerItems::Get();
	std::string Sources;
	for (const std::string& Code : ReadSources())
		Sources += Code;
	const UEnum* Effects = StaticEnum<EBoostEffect>();
	for (const FString& UID : Items->GetBoostList(false))
	{
		for (const UPG2BoostEffect* Effect : Items->FindBoostByUID(UID)->Effects)
		{
			const std::string Name = Effects->GetNameStringByValue(static_cast<int64>(Effect->Effect)).ToUtf8();
			EXPECT_NE(Sources.find(Name.substr(4)), std::string::npos) << UID.ToUtf8() << " promises " << Name;
		}
	}
}
