#include "SparringCareer.h"

#include "Jobs.h"
#include "Options.h"
#include "WaysToBox.h"

#include <cstdio>

namespace
{
constexpr int32 MostTries = 12;
/** The three outer boxers and the main one. */
constexpr int32 FightsOfTown = 4;
constexpr int32 TownsOnTheWay = 6;

/** One player in one chapter: tries by town and fight. */
struct FWay
{
	int32 Tries[TownsOnTheWay][FightsOfTown] = {};
};

FWay Walk(FSparringHall& Hall, char Chapter, int32 Player)
{
	FWay Way;
	Hall.ForgetAdaptation();
	for (int32 Town = 0; Town < TownsOnTheWay; ++Town)
	{
		for (int32 Fight = 0; Fight < FightsOfTown; ++Fight)
		{
			const bool bMain = Fight == FightsOfTown - 1;
			const FSparringFight Place = {FSparringOptions::GetChapter(Chapter), Town, bMain ? 1 : 0, bMain ? 0 : Fight,
				FSparringOptions::IsNight(Chapter)};
			int32& Tries = Way.Tries[Town][Fight];
			for (bool bWon = false; !bWon && Tries < MostTries;)
			{
				++Tries;
				bWon = Hall.Box(Place, GetWaysToBox()[0], Player * 1000 + Town * 100 + Fight * 20 + Tries).Won == 1.0f;
			}
		}
	}
	return Way;
}

struct FCount
{
	int32 Fights = 0;
	int32 AtOnce = 0;
	int32 Tries = 0;
	int32 Longest = 0;

	void Add(int32 More)
	{
		++Fights;
		AtOnce += More == 1;
		Tries += More;
		Longest = FMath::Max(Longest, More);
	}
};
}

bool WalkThroughCareer(const FSparringOptions& Options)
{
	const int32 Chapters = static_cast<int32>(Options.Chapters.size());
	const auto GetChapter = [&](int32 Number) { return Options.Chapters[static_cast<size_t>(Number % Chapters)]; };
	std::vector<FCount> Counts(static_cast<size_t>(Chapters * FightsOfTown));
	const auto Ask = [&](FSparringHall& Hall, int32 Number)
	{
		Hall.SetUp(Options);
		return Walk(Hall, GetChapter(Number), Number / Chapters + 1);
	};
	const auto Take = [&](int32 Number, const FWay& Way)
	{
		for (const auto& Town : Way.Tries)
			for (int32 Fight = 0; Fight < FightsOfTown; ++Fight)
				Counts[static_cast<size_t>(Number % Chapters * FightsOfTown + Fight)].Add(Town[Fight]);
	};
	ShareWork<FWay>(Options.Jobs, Options.Seeds * Chapters, Ask, Take);

	std::printf("won at the first try, tries, the longest\n");
	for (int32 Chapter = 0; Chapter < Chapters; ++Chapter)
	{
		std::printf("%c", GetChapter(Chapter));
		for (int32 Fight = 0; Fight < FightsOfTown; ++Fight)
		{
			const FCount& Count = Counts[static_cast<size_t>(Chapter * FightsOfTown + Fight)];
			std::printf("  %s %3d%% %4.1f %2d", Fight == FightsOfTown - 1 ? "main " : "outer",
				Count.AtOnce * 100 / Count.Fights, static_cast<double>(Count.Tries) / Count.Fights, Count.Longest);
		}
		std::printf("\n");
	}
	return true;
}
