#include "Career/PG2CareerSettings.h"
#include "Core/Log.h"
#include "SparringMatch.h"
#include "WaysToBox.h"

#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <map>
#include <span>
#include <string>
#include <sys/wait.h>
#include <unistd.h>
#include <vector>

namespace
{
constexpr const char* Usage =
	"Sparring [--seeds 20] [--chapters 123] [--tiers 01] [--from 1] [--stages 7] [--ways 5] [--stats 65] [--fit "
	"PERCENT] [--jobs 4] "
	"[--details] [--styles] [--style NAME]\n"
	"Boxes against the first opponent of each of the stages' tiers and tells how many of 100 fights are won.\n"
	"The player's boxer has these statistics or, with --fit, that part of the mean of his opponent's.\n"
	"With --styles it tells how the opponents box: fresh, badly hurt, and in calm and wild rounds. With --style all of "
	"them have "
	"that one.\n";

struct FOptions
{
	int32 Seeds = 20;
	/** The first and the last stage of each chapter. */
	int32 From = 1;
	int32 Stages = 7;
	/** So many of the ways to box, the sensible one first. */
	int32 Ways = static_cast<int32>(std::size(WaysToBox));
	std::string Chapters = "123";
	/** 0 to 2: the fights before the main one, the main one, and those after it. */
	std::string Tiers = "01";
	/** Empty: everybody has his own. */
	std::string Style;
	int32 Stats = 65;
	int32 Fit = 0;
	int32 Jobs = 4;
	bool bDetails = false;
	bool bStyles = false;

	bool Read(int Count, char** Arguments)
	{
		const struct
		{
			const char* Name;
			int32& Value;
		} Numbers[] = {{"--seeds", Seeds}, {"--from", From}, {"--stages", Stages}, {"--ways", Ways}, {"--stats", Stats},
			{"--fit", Fit}, {"--jobs", Jobs}};
		for (int Index = 1; Index < Count; ++Index)
		{
			const std::string Name = Arguments[Index];
			if (Name == "--details" || Name == "--styles")
			{
				(Name == "--details" ? bDetails : bStyles) = true;
				continue;
			}
			if (++Index >= Count)
				return false;
			if (Name == "--tiers" || Name == "--chapters" || Name == "--style")
			{
				(Name == "--tiers" ? Tiers : Name == "--style" ? Style : Chapters) = Arguments[Index];
				continue;
			}
			bool bKnown = false;
			for (const auto& Number : Numbers)
			{
				if (Name == Number.Name)
				{
					Number.Value = std::atoi(Arguments[Index]);
					bKnown = true;
				}
			}
			if (!bKnown)
				return false;
		}
		Ways = FMath::Clamp(Ways, 1, static_cast<int32>(std::size(WaysToBox)));
		From = FMath::Max(From, 1);
		return true;
	}
};

struct FRow
{
	int32 Chapter;
	int32 Stage;
	int32 Tier;
};

std::string Print(const char* Format, auto... Values)
{
	char Text[320];
	std::snprintf(Text, sizeof(Text), Format, Values...);
	return Text;
}

std::string Describe(const char* When, const FBoxingStyle& Style)
{
	const float Minutes = FMath::Max(Style.Seconds / 60.0f, 0.01f);
	const float Punches = static_cast<float>(FMath::Max(Style.Punches, 1));
	const auto Rate = [&](int32 Count) { return static_cast<float>(Count) / Minutes; };
	const auto Share = [&](int32 Count) { return static_cast<float>(Count) / Punches * 100.0f; };
	return Print("    %-8s %5.1f punches (%2.0f%% heavy, %2.0f%% body), %4.1f haymakers, guard %2.0f%%, %4.1f dodges, "
				 "%4.1f steps, %4.1f clinches, %4.1f special moves, %4.1f outbursts\n",
		When, Rate(Style.Punches), Share(Style.HeavyPunches), Share(Style.BodyPunches), Rate(Style.Haymakers),
		Style.GuardSeconds / Minutes / 0.6f, Rate(Style.Dodges), Rate(Style.Steps), Rate(Style.Clinches),
		Rate(Style.SpecialMoves), Rate(Style.Outbursts));
}

std::string Describe(const FStyleWatch& Style)
{
	return Describe("fresh", Style.Fresh) + Describe("hurt", Style.Hurt) + Describe("calm", Style.Calm)
		+ Describe("wild", Style.Wild);
}

std::string MeasureRow(FSparringHall& Hall, const FRow& Row, const FOptions& Options)
{
	const FEventOpponent& Opponent = *Hall.FindOpponent(Row.Chapter, Row.Stage, Row.Tier, 0);
	int32 Mean = 0;
	for (const int32 Stat : Opponent.Stats)
		Mean += Stat / TrainedStatCount;
	Hall.Stats.Init(Options.Fit > 0 ? Mean * Options.Fit / 100 : Options.Stats, TrainedStatCount);

	std::string Line = Print("%d.%d.%d %-18s %4d %-10s", Row.Chapter + 1, Row.Stage + 1, Row.Tier + 1,
		Opponent.DisplayName.ToUtf8().c_str(), Mean, Opponent.AIProfile.ToUtf8().c_str());
	std::string Details;
	for (const FWayToBox& Way : std::span(WaysToBox).first(static_cast<size_t>(Options.Ways)))
	{
		FSparringResult Sum;
		int32 Knockouts = 0, Falls = 0;
		for (int32 Seed = 1; Seed <= Options.Seeds; ++Seed)
		{
			const FSparringResult Result = Hall.Box(Row.Chapter, Row.Stage, Row.Tier, 0, Way, Seed);
			Sum.Won += Result.Won;
			Knockouts += Result.bKnockedOut;
			Falls += Result.bWasKnockedOut;
			Sum.OpponentPunches += Result.OpponentPunches;
			Sum.OpponentHits += Result.OpponentHits;
			Sum.OwnPunches += Result.OwnPunches;
			Sum.OwnHits += Result.OwnHits;
			Sum.Style.Add(Result.Style);
		}
		const float Share = 1.0f / static_cast<float>(Options.Seeds);
		Line += Print(" %8.0f%%", Sum.Won * Share * 100.0f);
		if (Options.bDetails)
			Details += Print("    %-9s knockouts %3.0f%% : %3.0f%%, punches a round %4.1f/%4.1f : %4.1f/%4.1f\n",
				FString(Way.Name).ToUtf8().c_str(), Knockouts * Share * 100.0f, Falls * Share * 100.0f,
				Sum.OwnHits * Share, Sum.OwnPunches * Share, Sum.OpponentHits * Share, Sum.OpponentPunches * Share);
		if (Options.bStyles)
			Details += Describe(Sum.Style);
	}
	return Line + "\n" + Details;
}

std::vector<FRow> FindRows(const FSparringHall& Hall, const FOptions& Options)
{
	std::vector<FRow> Rows;
	for (const char Digit : Options.Chapters)
	{
		const int32 Chapter = Digit - '1';
		for (int32 Stage = Options.From - 1; Stage < FMath::Min(Hall.GetStageCount(Chapter), Options.Stages); ++Stage)
		{
			for (const char Tier : Options.Tiers)
			{
				if (Hall.FindOpponent(Chapter, Stage, Tier - '0', 0))
					Rows.push_back({Chapter, Stage, Tier - '0'});
			}
		}
	}
	return Rows;
}

/** A game can't share its process with another one. */
void Work(const FOptions& Options, int32 Job, int Output)
{
	FSparringHall Hall;
	if (!Options.Style.empty())
		Hall.TeachStyle(Options.Style.c_str());
	const std::vector<FRow> Rows = FindRows(Hall, Options);
	for (size_t Row = static_cast<size_t>(Job); Row < Rows.size(); Row += static_cast<size_t>(Options.Jobs))
	{
		const std::string Text = Print("%04zu", Row) + MeasureRow(Hall, Rows[Row], Options) + '\0';
		if (write(Output, Text.data(), Text.size()) < 0)
			return;
	}
}

/** Each row as soon as those before it are there. */
bool PrintInOrder(int Input)
{
	std::map<int, std::string> Waiting;
	std::string Received;
	char Buffer[4096];
	int Next = 0;
	for (ssize_t Size; (Size = read(Input, Buffer, sizeof(Buffer))) > 0;)
	{
		Received.append(Buffer, static_cast<size_t>(Size));
		for (size_t End; (End = Received.find('\0')) != std::string::npos; Received.erase(0, End + 1))
			Waiting[std::atoi(Received.substr(0, 4).c_str())] = Received.substr(4, End - 4);
		for (auto Row = Waiting.find(Next); Row != Waiting.end(); Row = Waiting.find(++Next))
			std::fputs(Row->second.c_str(), stdout);
		std::fflush(stdout);
	}
	return Next > 0;
}
}

int main(int Count, char** Arguments)
{
	FOptions Options;
	if (!Options.Read(Count, Arguments))
	{
		std::fputs(Usage, stderr);
		return 2;
	}
	FLog::SetPrinted(ELogVerbosity::Error);

	int Pipe[2];
	if (pipe(Pipe) != 0)
		return 1;
	for (int32 Job = 0; Job < Options.Jobs; ++Job)
	{
		if (fork() == 0)
		{
			close(Pipe[0]);
			Work(Options, Job, Pipe[1]);
			std::_Exit(0);
		}
	}
	close(Pipe[1]);

	std::printf("%-24s %4s %-10s", "opponent", "is", "mind");
	for (const FWayToBox& Way : std::span(WaysToBox).first(static_cast<size_t>(Options.Ways)))
		std::printf(" %9s", FString(Way.Name).ToUtf8().c_str());
	std::printf("\n");
	const bool bAny = PrintInOrder(Pipe[0]);
	while (wait(nullptr) > 0)
		;
	return bAny ? 0 : 1;
}
