#include "SparringTable.h"

#include "Career/PG2CareerSettings.h"
#include "Jobs.h"
#include "Options.h"
#include "WaysToBox.h"

#include <cstdio>
#include <string>
#include <vector>

namespace
{
struct FRange
{
	int32 Least;
	int32 Most;
};
constexpr FRange Any = {0, 100};

/** What sensible boxing, random taps and one trick alone should win, in percent. */
struct FAim
{
	const char* Against;
	FRange Sensible;
	FRange Taps;
	FRange Trick;
	std::vector<FSparringFight> Fights;
};

const std::vector<FAim>& GetAims()
{
	static const std::vector<FAim> Aims = {
		{"the first three", {90, 100}, Any, Any, {{0, 0, 0, 0}, {0, 0, 0, 1}, {0, 0, 0, 2}}},
		{"first bosses", {70, 90}, {0, 39}, {0, 49}, {{0, 5, 1, 0}, {1, 5, 1, 0}}},
		{"later bosses", {40, 70}, {0, 19}, {0, 29},
			{{2, 5, 1, 0}, {3, 5, 1, 0}, {4, 5, 1, 0}, {0, 5, 1, 0, true}, {1, 5, 1, 0, true}, {2, 5, 1, 0, true},
				{3, 5, 1, 0, true}, {4, 5, 1, 0, true}}},
	};
	return Aims;
}
constexpr const char* UsualWays = "sensible,any-keys,jabs,nothing";
constexpr const char* WaysWithAims = "sensible,any-keys,guard-jab,dancing,jabs,body-hooks,drill,holds-on,around,loads,"
									 "retreats,body-slips,body-upper";

struct FRow
{
	FSparringFight Fight;
	const FAim* Aim = nullptr;
};

/** Fights of a row in one way to box. */
struct FCell
{
	int32 Mean = 0;
	int32 PlayerMean = 0;
	char Name[32] = {};
	char Mind[24] = {};
	float Won = 0.0f;
	int32 Knockouts = 0;
	int32 Falls = 0;
	FSparringResult Sum;

	void Add(const FSparringResult& Result)
	{
		Won += Result.Won;
		Knockouts += Result.bKnockedOut;
		Falls += Result.bWasKnockedOut;
		Sum.Add(Result);
	}
	/** More fights of the same cell. */
	void Add(const FCell& More)
	{
		const FCell Before = *this;
		*this = More;
		Won += Before.Won;
		Knockouts += Before.Knockouts;
		Falls += Before.Falls;
		Sum.Add(Before.Sum);
	}
};

std::vector<FRow> FindRows(const FSparringOptions& Options)
{
	std::vector<FRow> Rows;
	if (Options.bAims)
	{
		for (const FAim& Aim : GetAims())
			for (const FSparringFight& Fight : Aim.Fights)
				Rows.push_back({Fight, &Aim});
		return Rows;
	}
	for (const char Chapter : Options.Chapters)
		for (int32 Stage = Options.From - 1; Stage < Options.Stages; ++Stage)
			for (const char Tier : Options.Tiers)
				for (int32 Opponent = 0; Opponent < Options.Opponents; ++Opponent)
					Rows.push_back({{FSparringOptions::GetChapter(Chapter), Stage, Tier - '0', Opponent,
						FSparringOptions::IsNight(Chapter)}});
	return Rows;
}

void Copy(const FString& Text, char* To, size_t Size)
{
	std::snprintf(To, Size, "%s", Text.ToUtf8().c_str());
}

FCell Measure(FSparringHall& Hall, const FSparringFight& Fight, const FWayToBox& Way, int32 FirstSeed, int32 LastSeed)
{
	FCell Cell;
	const FEventOpponent* Opponent = Hall.FindOpponent(Fight);
	if (!Opponent)
		return Cell;
	for (const int32 Stat : Opponent->Stats)
		Cell.Mean += Stat / TrainedStatCount;
	Cell.PlayerMean = Hall.GetPlayerStats(Fight);
	Copy(Opponent->DisplayName, Cell.Name, sizeof(Cell.Name));
	Copy(Opponent->AIProfile, Cell.Mind, sizeof(Cell.Mind));
	for (int32 Seed = FirstSeed; Seed <= LastSeed; ++Seed)
	{
		Hall.ForgetAdaptation();
		Cell.Add(Hall.Box(Fight, Way, Seed));
	}
	return Cell;
}

void Describe(const char* When, const FBoxingStyle& Style)
{
	const float Minutes = FMath::Max(Style.Seconds / 60.0f, 0.01f);
	const float Punches = static_cast<float>(FMath::Max(Style.Punches, 1));
	const auto Rate = [&](int32 Count) { return static_cast<float>(Count) / Minutes; };
	const auto Share = [&](int32 Count) { return static_cast<float>(Count) / Punches * 100.0f; };
	std::printf("    %-8s %5.1f punches (%2.0f%% heavy, %2.0f%% body), %4.1f haymakers, guard %2.0f%%, %4.1f dodges, "
				"%4.1f steps, %4.1f clinches, %4.1f special moves, %4.1f outbursts\n",
		When, Rate(Style.Punches), Share(Style.HeavyPunches), Share(Style.BodyPunches), Rate(Style.Haymakers),
		Style.GuardSeconds / Minutes / 0.6f, Rate(Style.Dodges), Rate(Style.Steps), Rate(Style.Clinches),
		Rate(Style.SpecialMoves), Rate(Style.Outbursts));
}

void DescribeCorner(const char* Who, const FCornerReport& Sum, float Share)
{
	std::printf(
		"    %-10s a round %4.1f punches, %4.1f hit, %4.1f clean; %3.1f perfect dodges and parries, damage %3.0f, "
		"focus %3.1f, special moves %3.1f, %4.1f points\n",
		Who, Sum.Punches * Share, Sum.Hits * Share, Sum.CleanHits * Share, Sum.Saves * Share, Sum.Damage * Share,
		Sum.FocusPunches * Share, Sum.SpecialMoves * Share, Sum.Points * Share);
}

void DescribeCell(const FWayToBox& Way, const FCell& Cell, const FSparringOptions& Options)
{
	const float Share = 1.0f / static_cast<float>(Options.Seeds);
	if (Options.bDetails)
	{
		std::printf("    %-10s knockouts %3.0f%% : %3.0f%%, %3.0f s\n", Way.Name.c_str(),
			static_cast<float>(Cell.Knockouts) * Share * 100.0f, static_cast<float>(Cell.Falls) * Share * 100.0f,
			Cell.Sum.Seconds * Share);
		DescribeCorner("he", Cell.Sum.Own, Share);
		DescribeCorner("other", Cell.Sum.Opponent, Share);
	}
	if (!Options.bStyles)
		return;
	Describe("fresh", Cell.Sum.Style.Fresh);
	Describe("hurt", Cell.Sum.Style.Hurt);
	Describe("calm", Cell.Sum.Style.Calm);
	Describe("wild", Cell.Sum.Style.Wild);
}

bool IsOutside(const FAim* Aim, const FWayToBox& Way, int32 Percent)
{
	if (!Aim || Way.Kind == EWayKind::Any)
		return false;
	const FRange& Range = Way.Kind == EWayKind::Sensible ? Aim->Sensible
		: Way.Kind == EWayKind::Taps					 ? Aim->Taps
														 : Aim->Trick;
	return Percent < Range.Least || Percent > Range.Most;
}

void PrintRow(const FRow& Row, const std::vector<FWayToBox>& Ways, const FCell* Cells, const FSparringOptions& Options)
{
	if (!*Cells->Name)
		return;
	std::printf("%c%d.%d.%d.%d %-18s %4d %4d %-22s", Row.Fight.bNight ? 'N' : ' ', Row.Fight.Chapter + 1,
		Row.Fight.Stage + 1, Row.Fight.Tier + 1, Row.Fight.Opponent + 1, Cells->Name, Cells->Mean, Cells->PlayerMean,
		Cells->Mind);
	for (size_t Way = 0; Way < Ways.size(); ++Way)
	{
		const int32 Percent = FMath::RoundToInt(Cells[Way].Won * 100.0f / static_cast<float>(Options.Seeds));
		std::printf(" %9d%c", Percent, IsOutside(Row.Aim, Ways[Way], Percent) ? '!' : ' ');
	}
	std::printf("\n");
	for (size_t Way = 0; Way < Ways.size(); ++Way)
		DescribeCell(Ways[Way], Cells[Way], Options);
	std::fflush(stdout);
}
}

bool PrintTable(const FSparringOptions& Options)
{
	const std::vector<FWayToBox> Ways =
		FindWays(Options.Ways.empty() ? Options.bAims ? WaysWithAims : UsualWays : Options.Ways);
	const std::vector<FRow> Rows = FindRows(Options);
	if (Ways.empty() || Rows.empty())
		return false;

	std::printf("%-27s %4s %4s %-22s", "opponent", "is", "you", "mind");
	for (const FWayToBox& Way : Ways)
		std::printf(" %9s ", Way.Name.c_str());
	std::printf("\n");

	// Small portions, so that all processes have something to do until the end.
	constexpr int32 Portion = 5;
	const int32 Portions = (Options.Seeds + Portion - 1) / Portion;
	std::vector<FCell> Cells(Rows.size() * Ways.size());
	std::vector<int32> Missing(Rows.size(), static_cast<int32>(Ways.size()) * Portions);
	size_t Next = 0;
	const auto Ask = [&](FSparringHall& Hall, int32 Number)
	{
		Hall.SetUp(Options);
		const size_t Cell = static_cast<size_t>(Number / Portions);
		const int32 FirstSeed = Options.First + Number % Portions * Portion;
		return Measure(Hall, Rows[Cell / Ways.size()].Fight, Ways[Cell % Ways.size()], FirstSeed,
			FMath::Min(FirstSeed + Portion, Options.First + Options.Seeds) - 1);
	};
	const auto Take = [&](int32 Number, const FCell& Fights)
	{
		const size_t Cell = static_cast<size_t>(Number / Portions);
		Cells[Cell].Add(Fights);
		--Missing[Cell / Ways.size()];
		// Each row as soon as those before it are there.
		for (; Next < Rows.size() && Missing[Next] == 0; ++Next)
			PrintRow(Rows[Next], Ways, &Cells[Next * Ways.size()], Options);
	};
	ShareWork<FCell>(Options, static_cast<int32>(Cells.size()) * Portions, Ask, Take);
	return Next == Rows.size();
}
