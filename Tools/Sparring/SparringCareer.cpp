#include "SparringCareer.h"

#include "Amateur.h"
#include "Jobs.h"
#include "Options.h"
#include "WaysToBox.h"

#include <cstdio>
#include <vector>

namespace
{
constexpr int32 TownsOfChapter = 6;
constexpr int32 MostTowns = 60;

/** One player, as far as he has come. */
struct FCareerSoFar
{
	int32 Towns = 0;
	FMilestone Milestones[MostTowns];
};

/** By its place in the whole career. */
FSparringFight GetTown(const FSparringOptions& Options, int32 Number)
{
	const char Chapter = Options.Chapters[static_cast<size_t>(Number / TownsOfChapter)];
	return {.Chapter = FSparringOptions::GetChapter(Chapter),
		.Stage = Number % TownsOfChapter,
		.Opponent = 0,
		.bNight = FSparringOptions::IsNight(Chapter)};
}

int32 CountTowns(const FSparringOptions& Options)
{
	return FMath::Min(static_cast<int32>(Options.Chapters.size()) * TownsOfChapter, MostTowns);
}

/** Of all who have come as far as this town. */
void PrintTown(const FSparringOptions& Options, int32 Town, const std::vector<FCareerSoFar>& Players)
{
	std::vector<const FMilestone*> Here;
	int32 MostTries = 0;
	for (const FCareerSoFar& Player : Players)
	{
		if (Player.Towns <= Town)
			continue;
		Here.push_back(&Player.Milestones[Town]);
		MostTries = FMath::Max(MostTries, Here.back()->Tries);
	}
	if (Here.empty())
		return;
	const FSparringFight Place = GetTown(Options, Town);
	std::printf(
		"%c%d.%d %3d", Place.bNight ? 'N' : ' ', Place.Chapter + 1, Place.Stage + 1, static_cast<int32>(Here.size()));
	for (int32 FMilestone::*const Value :
		{&FMilestone::Day, &FMilestone::Fights, &FMilestone::Tries, &FMilestone::Trained, &FMilestone::Gear,
			&FMilestone::Opponent, &FMilestone::Coins, &FMilestone::Gems, &FMilestone::Experience})
	{
		double Sum = 0.0;
		for (const FMilestone* Milestone : Here)
			Sum += Milestone->*Value;
		const double Mean = Sum / static_cast<double>(Here.size());
		std::printf(Value == &FMilestone::Tries ? " %7.1f" : " %7.0f", Mean);
		if (Value == &FMilestone::Tries)
			std::printf(" %7d", MostTries);
	}
	std::printf("\n");
}
}

bool WalkThroughCareer(const FSparringOptions& Options)
{
	const std::vector<FWayToBox> Ways = FindWays(Options.Ways.empty() ? GetWaysToBox()[0].Name : Options.Ways);
	if (Ways.empty())
		return false;
	std::vector<FCareerSoFar> Players(static_cast<size_t>(Options.Seeds));
	const auto Ask = [&](FSparringHall& Hall, int32 Number)
	{
		FCareerSoFar Career;
		FAmateur Player(Hall, Ways[0], Options.First + Number, Options.Minutes);
		while (Career.Towns < CountTowns(Options)
			&& Player.WinTown(GetTown(Options, Career.Towns), Career.Milestones[Career.Towns]))
			++Career.Towns;
		return Career;
	};
	ShareWork<FCareerSoFar>(Options, Options.Seeds, Ask,
		[&](int32 Number, const FCareerSoFar& Career) { Players[static_cast<size_t>(Number)] = Career; });

	std::printf("town of     day  fights   tries    most trained    gear     his   coins    gems unspent\n");
	for (int32 Town = 0; Town < CountTowns(Options); ++Town)
		PrintTown(Options, Town, Players);
	return true;
}
