/*
 * Runs the whole game host without a window on short scripts of steps, and checks its exit status,
 * its complaints on stderr and the state it leaves behind. Run() writes the script to a file,
 * passes it through the same options a command line would use, and returns what went to stderr, so
 * an empty text with status 0 means that each step passed. The last two tests need no host: they
 * compare key bindings with the keyboard and feed the options bad arguments.
 */
#include "Core/Config/ConfigCache.h"
#include "Core/DateTime.h"
#include "Core/Files/FileManager.h"
#include "Core/Files/Paths.h"
#include "Host/GameHost.h"
#include "Host/KeyNames.h"
#include "Platform/CoreDelegates.h"
#include "Support/Test.h"

#include <SDL.h>

#include <fstream>
#include <unistd.h>

namespace
{
class PlayTest : public testing::Test
{
protected:
	// The process id keeps test programs that run side by side from overwriting each other's
	// script.
	const std::string File = "/tmp/PlayTest-" + std::to_string(getpid()) + ".play";

	void TearDown() override { std::remove(File.c_str()); }

	/** Plays these lines and gives back what the player would read. */
	std::string Run(const char* Lines, int32 ExpectedStatus, const char* Map = "Start")
	{
		// The unnamed stream closes at the end of this statement, so the script is complete on
		// disk before the host opens it.
		std::ofstream(File) << Lines;
		FHostOptions Options;
		EXPECT_TEXT(Options.Read({TEXT("--headless"), TEXT("--size"), TEXT("64x48"), TEXT("--play"), File.c_str(),
						TEXT("--map"), Map}),
			TEXT(""));
		// Both captures must be fetched before the next Run(), since gtest allows only one per
		// stream at a time. The text from stdout is dropped.
		testing::internal::CaptureStderr();
		testing::internal::CaptureStdout();
		EXPECT_EQ(FGameHost(Options).Run(), ExpectedStatus);
		testing::internal::GetCapturedStdout();
		return testing::internal::GetCapturedStderr();
	}
};
}

TEST_F(PlayTest, EndsWhereNobodyLetsThePlayerIn)
{
	for (const char* Map : {"127.0.0.1:1", "Nowhere"})
		Run("pause 60\n", 1, Map);
}

TEST_F(PlayTest, NamesTheLineThatFails)
{
	struct
	{
		const char* Lines;
		const char* Complaint;
	} const Cases[] = {
		{"\n# Tea\njump high\n", ":3: \"jump\" is no step"},
		{"quit\ntap\n", ":2: something is missing"},
		{"expect World is Ring\n", ":1: World is \"Start\"."},
		{"expect World is not Start\n", ":1: World is \"Start\"."},
		{"expect no World is Ring\n", ":1: behind \"no\" comes \"is\" and a value."},
		{"expect World.Nothing is 1\n", ":1: there is no World.Nothing."},
		{"expect log \"never said\"\n", ":1: the log has no line"},
		{"console DoNothing 1 2\n", ":1: nobody knows the command \"DoNothing 1 2\"."},
		{"wait Ghost within 2\nexpect World is Ring\n", ":1: Ghost can't be seen. (waited 2.0 seconds)"},
		{"clock yesterday\n", ":1: \"yesterday\" is no date"},
		{"repeat 2\npause 0.1\n", ": what is repeated has no end."},
		{"pause 0.1\nend\n", ":2: nothing is repeated here."},
	};
	// Exactly one line of output also shows that a failed wait ends the play: the "expect" behind
	// Ghost would fail too and add a second.
	for (const auto& Case : Cases)
	{
		const std::string Output = Run(Case.Lines, 1);
		EXPECT_NE(Output.find(File + Case.Complaint), std::string::npos) << Output;
		EXPECT_EQ(std::count(Output.begin(), Output.end(), '\n'), 1) << Output;
	}
	// A failed "expect" lets the play go on, so the nested loops complain 2 x 3 = 6 times.
	const std::string Output = Run("repeat 2\nrepeat 3\nexpect World is Ring\nend\nend\n", 1);
	EXPECT_EQ(std::count(Output.begin(), Output.end(), '\n'), 6) << Output;
}

TEST_F(PlayTest, LeavesAndReturnsInTheOrderOfAPhone)
{
	FString Told;
	const TPair<FApplicationLifetimeDelegate*, const TCHAR*> Events[] = {
		{&FCoreDelegates::ApplicationWillDeactivateDelegate, TEXT("inactive ")},
		{&FCoreDelegates::ApplicationWillEnterBackgroundDelegate, TEXT("hidden ")},
		{&FCoreDelegates::ApplicationHasEnteredForegroundDelegate, TEXT("shown ")},
		{&FCoreDelegates::ApplicationHasReactivatedDelegate, TEXT("active ")},
	};
	TArray<FDelegateHandle> Handles;
	// Word is copied by name because C++17 lambdas can't capture a structured binding directly.
	for (const auto& [Event, Word] : Events)
		Handles.Add(Event->AddLambda([&Told, Word = Word] { Told += Word; }));
	// Only the first "leave" and the "return" after it may tell anything; the other three steps
	// change nothing.
	EXPECT_EQ(Run("return\nleave\nleave\nreturn\nreturn\n", 0), "");
	// The lambdas hold a reference to Told, so they must be gone before this test returns.
	for (int32 Index = 0; Index < Handles.Num(); ++Index)
		Events[Index].Key->Remove(Handles[Index]);
	EXPECT_TEXT(Told, TEXT("inactive hidden shown active "));
}

TEST_F(PlayTest, TapsOnlyWhatTakesIt)
{
	for (const char* Line : {"tap 5 5\n", "tap 50% 50%\n"})
		EXPECT_NE(Run(Line, 1).find(":1: nothing there can be tapped."), std::string::npos);
}

TEST_F(PlayTest, SurvivesASmallChild)
{
	// Only the status is checked, so messages on stderr don't fail this.
	Run("wait area_btn_fight within 20\nfiddle 250\nconsole \"open Level04GymLow__p\"\npause 3\nfiddle 100\n", 0);
}

TEST_F(PlayTest, GoesTheSameWayEveryTime)
{
	// The last line would fail if it were played, so the empty output shows that "quit" ends the
	// script. "try" passes although no Ghost is there.
	const char* Lines = "console \"r.TestCard 1\"\nexpect r.TestCard is 1\ntry Ghost\nconsole \"r.TestCard 0\"\nwait "
						"no Ghost\npause 1.5\n"
						"clock \"2027-03-01 20:00\"\nquit\nexpect World is Ring\n";
	int32 Random[2];
	FDateTime End[2];
	for (int32 Round = 0; Round < 2; ++Round)
	{
		// Somebody who has played before has other luck.
		IFileManager::Get().DeleteDirectory(*FPaths::ProjectSavedDir(), false, true);
		EXPECT_EQ(Run(Lines, 0), "");
		// The next random number differs if the rounds drew from different seeds or unequally
		// often. The clock is read after the run and still has to stand where the play left it.
		Random[Round] = FMath::Rand();
		End[Round] = FDateTime::UtcNow();
	}
	EXPECT_EQ(Random[0], Random[1]);
	EXPECT_EQ(End[0], End[1]);
	EXPECT_EQ(End[0].GetYear(), 2027);
}

TEST(KeyNames, EveryKeyThatMeansSomethingIsOnTheKeyboard)
{
	// Gathers the keys that SDL's scancode names lead to; a binding to a key outside this set
	// could never be pressed.
	TSet<FKey> Keyboard;
	for (int32 Place = 0; Place < SDL_NUM_SCANCODES; ++Place)
		Keyboard.Add(FindKey(SDL_GetScancodeName(static_cast<SDL_Scancode>(Place))));
	for (const TCHAR* Kind : {TEXT("ActionMappings"), TEXT("AxisMappings")})
	{
		TArray<FString> Lines;
		GConfig->GetArray(TEXT("/Script/Engine.InputSettings"), Kind, Lines, GInputIni);
		EXPECT_FALSE(Lines.IsEmpty());
		for (const FString& Line : Lines)
		{
			FString Key, Meaning;
			Line.Split(TEXT(":"), &Key, &Meaning);
			EXPECT_TRUE(Keyboard.Contains(FKey(Key))) << Line.ToUtf8();
		}
	}
	// The code needs these three whether or not the settings name them.
	for (const FKey& Key : {EKeys::Android_Back, EKeys::Enter, EKeys::BackSpace})
		EXPECT_TRUE(Keyboard.Contains(Key)) << Key.ToString().ToUtf8();
}

TEST(HostOptions, RefuseWhatTheyDontKnow)
{
	// Read() returns a complaint, and an empty text means success. "--headless" is refused alone,
	// though Run() passes it together with "--play", and "0x10" has the right form but no width.
	const TArray<FString> Cases[] = {
		{TEXT("--fast")},
		{TEXT("--fast"), TEXT("1")},
		{TEXT("--headless")},
		{TEXT("--play")},
		{TEXT("--size"), TEXT("big")},
		{TEXT("--size"), TEXT("0x10")},
		{TEXT("--seed"), TEXT("tea")},
		{TEXT("--painter"), TEXT("Rembrandt")},
	};
	for (const TArray<FString>& Arguments : Cases)
		EXPECT_FALSE(FHostOptions().Read(Arguments).IsEmpty()) << FString::Join(Arguments, TEXT(" ")).ToUtf8();
}
