#include "Core/Log.h"
#include "Options.h"
#include "SparringCareer.h"
#include "SparringTable.h"

#include <cstdio>
#include <cstdlib>
#include <string_view>

namespace
{
constexpr const char* Usage =
	"Sparring [--aims | --career] [--seeds 20] [--first 1] [--chapters 123] [--tiers 01] [--from 1] [--stages 7] "
	"[--opponents 1]\n"
	"         [--ways sensible,jabs] [--stats 65] [--trained 100] [--move-level 2] [--jobs 3] [--minutes 20]\n"
	"         [--score 600] [--details] [--styles] [--style NAME] [--tables FOLDER]\n"
	"Boxes against the first opponents of each of the stages' tiers and tells how many of 100 fights are won.\n"
	"The player's boxer has what the career usually has given him by then, --trained percent of it, or these --stats.\n"
	"His opponents adapt to his --score.\n"
	"Chapters 6 to 9 and 0 are those by night.\n"
	"The career and the fights follow the tables of Content/Defaults, or other ones in --tables.\n"
	"--first    the first of the --seeds; other ones are other fights\n"
	"--ways     by their names, or a routine that is boxed blindly, each movement with its seconds: \"jab-left 0.35+\n"
	"           guard 1.6+open 0.05\"; WaysToBox.cpp has the ways and the movements\n"
	"--aims     the fights and ways to box that the game is balanced by; ! marks what is outside of its aim\n"
	"--career   somebody with so many --minutes a day and no money goes from town to town; he boxes like the\n"
	"           first of --ways, trains and buys\n"
	"--details  knockouts, the player's first, and what each of the two does in a round, with the jury's points\n"
	"--styles   how the opponents box: fresh, badly hurt, and in calm and wild rounds; with --style all have that "
	"one\n";

bool Fail()
{
	std::fputs(Usage, stderr);
	return false;
}
}

bool FSparringOptions::Read(int Count, char** Arguments)
{
	const struct
	{
		std::string_view Name;
		int32& Value;
	} Numbers[] = {{"--seeds", Seeds}, {"--first", First}, {"--from", From}, {"--stages", Stages},
		{"--opponents", Opponents}, {"--stats", Stats}, {"--trained", Trained}, {"--move-level", MoveLevel},
		{"--jobs", Jobs}, {"--minutes", Minutes}, {"--score", Score}};
	const struct
	{
		std::string_view Name;
		std::string& Value;
	} Texts[] = {
		{"--chapters", Chapters}, {"--tiers", Tiers}, {"--ways", Ways}, {"--style", Style}, {"--tables", Tables}};
	const struct
	{
		std::string_view Name;
		bool& Value;
	} Switches[] = {{"--details", bDetails}, {"--styles", bStyles}, {"--aims", bAims}, {"--career", bCareer}};

	const auto Find = [](auto& List, std::string_view Name)
	{
		for (auto& Each : List)
			if (Each.Name == Name)
				return &Each.Value;
		return decltype(&List[0].Value)();
	};
	for (int Index = 1; Index < Count; ++Index)
	{
		const std::string_view Name = Arguments[Index];
		if (bool* Switch = Find(Switches, Name))
		{
			*Switch = true;
			continue;
		}
		if (++Index >= Count)
			return Fail();
		if (int32* Number = Find(Numbers, Name))
			*Number = std::atoi(Arguments[Index]);
		else if (std::string* Text = Find(Texts, Name))
			*Text = Arguments[Index];
		else
			return Fail();
	}
	return true;
}

int main(int Count, char** Arguments)
{
	FSparringOptions Options;
	if (!Options.Read(Count, Arguments))
		return 2;
	FLog::SetPrinted(ELogVerbosity::Error);
	return (Options.bCareer ? WalkThroughCareer(Options) : PrintTable(Options)) ? 0 : 1;
}
