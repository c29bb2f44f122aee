#include "Company.h"
#include "Core/Log.h"
#include "Host/GameHost.h"
#include "Walker.h"

#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <string_view>

#include <sys/wait.h>
#include <unistd.h>

namespace
{
constexpr const char* Usage =
	"Walker [--walks 12] [--first 1] [--steps 400] [--jobs 3] [--notes /tmp/Walker] [--saved DIR] [--server 1]\n"
	"Taps its way through the game and tells what must never happen: complaints in the log, crashes, money that went\n"
	"without a price on the screen, places without a way on or home, what a finger reaches behind a popup, odd\n"
	"words, and what a restart changes.\n"
	"In the end come the things that never changed a word on the screen. Most of them needn't; look at the others.\n"
	"Each walk can be played again: ./play --dev --headless --seed N --saved EMPTY --play /tmp/Walker/N/Walk.play\n"
	"--first    the number of the first walk; other ones go other ways\n"
	"--saved    what all walks go on from, outside of the notes. Played again, they need a copy of it for EMPTY\n"
	"--server   with other players, tournaments and gifts, and a line that breaks. These can't be played again\n";

struct FOptions
{
	int Walks = 12, First = 1, Steps = 400, Jobs = 3, Server = 0;
	std::string Notes = "/tmp/Walker", Saved;

	bool Read(int Count, char** Arguments)
	{
		const std::map<std::string_view, int*> Numbers = {
			{"--walks", &Walks}, {"--first", &First}, {"--steps", &Steps}, {"--jobs", &Jobs}, {"--server", &Server}};
		const std::map<std::string_view, std::string*> Folders = {{"--notes", &Notes}, {"--saved", &Saved}};
		for (int Index = 1; Index < Count; Index += 2)
		{
			const auto Number = Numbers.find(Arguments[Index]);
			const auto Folder = Folders.find(Arguments[Index]);
			if (Index + 1 >= Count || (Number == Numbers.end() && Folder == Folders.end()))
				return false;
			if (Number == Numbers.end())
				*Folder->second = Arguments[Index + 1];
			else
				*Number->second = std::atoi(Arguments[Index + 1]);
		}
		return !Saved.starts_with(Notes + "/");
	}
	std::string GetFolder(int Walk) const { return Notes + "/" + std::to_string(Walk); }
};

constexpr const char* Shop = "console \"store.Sell com.tessaryworks.pugnar2.diamonds_1 0.99\"\n"
							 "console \"store.Sell com.tessaryworks.pugnar2.offer_boxingpass 4.99\"\n"
							 "console \"store.Sell com.tessaryworks.pugnar2.sub_a_week 4.99 7\"\n";

/** Walks begin at different points of a player's life. */
constexpr const char* Beginnings[] = {"", "console \"WinCareerStages 3\"\n",
	"console \"WinCareerStages 12\"\nconsole \"DebugAddFreeRefill true 20000\"\n",
	"console \"PG2UnlockChapter 5\"\nconsole \"DebugAddFreeRefill false 500\"\n"};

/** In a process of its own, since it may crash. */
int Walk(const FOptions& Options, int Number)
{
	constexpr unsigned LongestWalk = 1800;
	alarm(LongestWalk);
	const std::string Folder = Options.GetFolder(Number);
	std::filesystem::remove_all(Folder);
	std::filesystem::create_directories(Folder);
	if (!std::freopen((Folder + "/Log.txt").c_str(), "w", stderr) || !std::freopen("/dev/null", "w", stdout))
		return 1;
	if (!Options.Saved.empty())
		std::filesystem::copy(Options.Saved, Folder + "/Saved", std::filesystem::copy_options::recursive);
	// Beginners don't meet others.
	const bool bInCompany = Options.Server != 0;
	const size_t Stage = bInCompany ? 2 + Number % 2 : Number % std::size(Beginnings);
	std::string Beginning = Options.Saved.empty() ? Beginnings[Stage] : "";
	if (bInCompany)
		Beginning += "console \"others.Begin 0\"\n";
	std::ofstream(Folder + "/Walk.play") << Shop << "wait area_btn_fight within 60\n" << Beginning << "pause 1\n";

	FHostOptions Host;
	Host.bHeadless = true;
	Host.Play = FString::FromUtf8(Folder.c_str()) / TEXT("Walk.play");
	Host.Saved = FString::FromUtf8(Folder.c_str()) / TEXT("Saved");
	Host.Seed = Number;
	Host.Painter = EPainter::Processor;
	FWalker Walker(FString::FromUtf8(Folder.c_str()), Number, Options.Steps, Options.Server != 0);
	const std::unique_ptr<FCompany> Company = Options.Server != 0 ? std::make_unique<FCompany>(Host.Saved) : nullptr;
	Host.GoOn = [&Walker] { return Walker.GoOn(); };
	FGameHost(Host).Run();
	std::ofstream(Folder + "/Again.play") << "wait area_btn_fight within 60\npause 3\n";
	Host.Play = FString::FromUtf8(Folder.c_str()) / TEXT("Again.play");
	Host.GoOn = [&Walker] { return Walker.LookAgain(); };
	FGameHost(Host).Run();
	return 0;
}

/** False when something crashed. */
bool WalkAll(const FOptions& Options)
{
	std::map<pid_t, int> Running;
	bool bWell = true;
	for (int Next = 0; Next < Options.Walks || !Running.empty();)
	{
		if (Next < Options.Walks && static_cast<int>(Running.size()) < Options.Jobs)
		{
			const int Number = Options.First + Next++;
			const pid_t Child = fork();
			if (Child == 0)
				std::_Exit(Walk(Options, Number));
			Running[Child] = Number;
			continue;
		}
		int Status = 0;
		const int Number = Running.extract(wait(&Status)).mapped();
		if (Status == 0)
			continue;
		bWell = false;
		std::printf("Walk %d crashed or hung; see %s\n", Number, Options.GetFolder(Number).c_str());
	}
	return bWell;
}

/** False when something was noted that must never happen. */
bool Tell(const FOptions& Options)
{
	constexpr int FewTaps = 3;
	struct FTaps
	{
		int All = 0, Answered = 0;
	};
	std::map<std::string, FTaps> Things;
	bool bWell = true;
	for (int Number = Options.First; Number < Options.First + Options.Walks; ++Number)
	{
		std::ifstream Notes(Options.GetFolder(Number) + "/Notes.txt");
		for (std::string Line; std::getline(Notes, Line);)
		{
			if (Line.starts_with("! "))
			{
				bWell = false;
				std::printf("Walk %d: %s\n", Number, Line.c_str() + 2);
				continue;
			}
			FTaps& Taps = Things[Line.substr(std::min<size_t>(2, Line.size()))];
			++Taps.All;
			Taps.Answered += Line.starts_with("+ ");
		}
	}
	std::printf("\nNever answered, with the number of taps:\n");
	for (const auto& [Thing, Taps] : Things)
	{
		if (Taps.Answered == 0 && Taps.All >= FewTaps)
			std::printf("%4d  %s\n", Taps.All, Thing.c_str());
	}
	return bWell;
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
	const bool bNoCrash = WalkAll(Options);
	return Tell(Options) && bNoCrash ? 0 : 1;
}
