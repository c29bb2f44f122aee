/*
 * Runs the game in a second process and lets a test steer it word by word. The test's side starts
 * this program again with two pipes, writes a line with a time, a command and its argument, and
 * blocks until a line comes back. The device's side sets its stopped clock, carries the command
 * out, lets frames pass and answers with its state. Coins, diamonds and experience are compared
 * with what the profile's records explain, and a difference is reported as a thing of its own. The
 * folder outlives the process, so a killed device starts again with what it had saved.
 */
#include "Support/TestDevice.h"

#include "Career/PG2ControllerCareer.h"
#include "Career/PG2NewCareer.h"
#include "Core/Clock.h"
#include "Core/Files/FileHelper.h"
#include "Core/Files/Paths.h"
#include "Core/Json/JsonFile.h"
#include "Core/Log.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2ControllerGameLaunch.h"
#include "Game/PG2GameInstance.h"
#include "Object/AssetFiles.h"
#include "Online/PlatformStore.h"
#include "Platform/CoreDelegates.h"
#include "PostFight/PG2ControllerPostFight.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2ProfilesManager.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Server/PG2ControllerServer.h"
#include "Server/PG2ServerAccount.h"
#include "Server/PG2ServerConnection.h"
#include "Store/PG2ControllerStore.h"
#include "Support/GameFixture.h"
#include "Support/TestSocialNetwork.h"

#include <csignal>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <sstream>
#include <thread>

#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

namespace
{
const std::string PlayAsDevice = "--as-device";
const std::string StoreBooks = "/Private/PlatformStore.json";
/** Beyond all files that this program has open. */
constexpr int CommandPipe = 200, AnswerPipe = 201;
const FString Bundle = TEXT("com.tessaryworks.pugnar2.");
/** The first one brings his clothes, and what they teach. */
constexpr int32 ExperienceOfBoxer = 1500;

/** What can be bought, and what is in it. */
struct FProduct
{
	int32 Diamonds = 0;
	int32 Experience = 0;
};
const TMap<FString, FProduct> Products = {{TEXT("diamonds_1"), {20}}, {TEXT("offer_butcher"), {95, 1500}}};

constexpr uint8 SocialNetwork = static_cast<uint8>(ESocialServiceType::SST_Facebook);
/** Enough for all that is won in a test. */
constexpr int32 StageCount = 5;
/** What each fight brought: coins and experience. */
const TCHAR* const BoutsRecord = TEXT("TestBouts");

/** What a player has, and what he must have because of it. */
struct FTally
{
	std::set<std::string> Things;
	int32 Coins = 0;
	int32 Diamonds = 0;
	int32 Experience = 0;
};

/** The game on the device, as far as commands reach it. */
class FDeviceGame
{
public:
	explicit FDeviceGame(const FString& InPort) : Port(InPort)
	{
		for (const auto& [Name, Contents] : Products)
			FScriptedStore::Get().Products.Add({Bundle + Name, 0.99f, TEXT("USD")});
	}

	void Do(std::string Command, const FString& Argument);
	FTestDeviceState GetState() const;

private:
	const FString Port;
	const FTestSocialNetwork Web;
	FGameFixture Fixture;
	UPG2GameInstance* Game = nullptr;

	UPG2PlayerProfile& GetProfile() const { return *Game->GetPlayerProfile(); }
	bool IsWaitingForServer() const;
	void Wait(float Seconds);
	void WaitForFrame();
	void Open(bool bInHaste);
	void Launch() const { Game->GetControllerGameLaunch()->StartSequence(); }
	void Earn(const FString& Name);
	/** The whole deed is done at once. */
	void Win(int32 Number);
	void Spend(const FString& Name);
	void Box() const;
	void Bell(const FString& Name);
	void SetOffline(bool bOffline);
	static std::set<std::string> GetThings(UPG2PlayerProfile& Profile);
	static void CountPurchases(UPG2PlayerProfile& Profile, FTally& Tally);
	static void CountBouts(UPG2PlayerProfile& Profile, FTally& Tally);
};

bool FDeviceGame::IsWaitingForServer() const
{
	FServerConnection* Connection =
		Game->GetControllerServer() ? Game->GetControllerServer()->GetConnection() : nullptr;
	// After some failures, the game doesn't listen for a while.
	if (!Connection || Connection->GetTimeLocks().IsGlobalLocked())
		return false;
	const EServerConnectionState State = Connection->GetSocket().GetState();
	// True while an answer may still come: a login is under way, a line is being made or requests
	// are in the queue.
	return Game->GetControllerServer()->GetSocialServiceState(SocialNetwork) == ESocialServiceState::ESSS_LoggingIn
		|| State == EServerConnectionState::Connecting || State == EServerConnectionState::Reconnecting
		|| Connection->GetQueue().GetPendingCount() > 0;
}

void FDeviceGame::Wait(float Seconds)
{
	constexpr float MostFrames = 50.0f;
	// At least half a second a frame, and about 50 frames for long waits: 1 second takes two
	// frames of 0.5, an hour takes 50 of 72 seconds.
	const float Frame = FMath::Max(Seconds / MostFrames, 0.5f);
	constexpr int32 MostPatience = 5000;
	for (float Left = Seconds; Left > 0.0f; Left -= Frame)
	{
		// The clock is stopped, so it has to be moved by hand, as far as the frame ticks.
		FClock::Advance(FTimespan::FromSeconds(Frame));
		Fixture.Tick(Frame);
		// The server answers in real time. Up to 5000 naps of a millisecond let it, while the
		// clock stands and the ticks are tiny, so that waiting hardly counts as game time. After
		// that the game goes on without an answer.
		for (int32 Patience = MostPatience; Patience > 0 && IsWaitingForServer(); --Patience)
		{
			std::this_thread::sleep_for(std::chrono::milliseconds(1));
			Fixture.Tick(0.0001f);
		}
	}
}

void FDeviceGame::WaitForFrame()
{
	constexpr float Frame = 0.1f;
	FClock::Advance(FTimespan::FromSeconds(Frame));
	Fixture.Tick(Frame);
	// What it has just said has arrived before anybody does something else.
	if (IsWaitingForServer())
		std::this_thread::sleep_for(std::chrono::milliseconds(2));
}

void FDeviceGame::Open(bool bInHaste)
{
	const FString Level = Fixture.WriteLevel(TEXT("Quiet"), "{}");
	Game = Fixture.Start<UPG2GameInstance>(Level);
	GEngine->GameDefaultMap = Level;
	// Its clock runs so fast that no answer to a heartbeat would come in time.
	Game->GetControllerOnlineSettings()->GetStore().SetSectionFromText(TEXT("KELP_Configurations"),
		FString::Printf(
			TEXT("{\"Address_PROD\":\"localhost\",\"Port_PROD\":%s,\"HeartbeatEnabled\":false}"), *Port));
	Launch();
	while (!Game->GetControllerStore())
		WaitForFrame();
	// Nobody plays before the game has seen whether there is a server.
	for (int32 Seconds = 0; !bInHaste && Seconds < 5 && !Game->GetProfilesManager()->IsSynchronized(); ++Seconds)
		Wait(1.0f);
}

void FDeviceGame::Earn(const FString& Name)
{
	// A name that is earned again has a count of 2 and shows up as "twice" in `GetThings`.
	GetProfile().AddOwnedItemCount(Name, 1);
	GetProfile().Save();
}

void FDeviceGame::Win(int32 Number)
{
	// Numbers are split by five: 7 becomes 7 / 5 = 1 and 7 % 5 = 2. `GetThings` splits them the
	// same way and begins at 1; 0 is the stage that `Box` opens.
	GetProfile().SetStageTierProgress(Number / StageCount, Number % StageCount, 0, 1);
	GetProfile().Save();
}

void FDeviceGame::Spend(const FString& Name)
{
	// Without a diamond nothing happens. The name must begin with "gloves" and be new, since the
	// tally takes off one diamond for each such name, however many pieces there are.
	if (GetProfile().SpendGems(1))
		Earn(Name);
}

void FDeviceGame::Box() const
{
	UPG2ControllerCareer& Career = *Game->GetControllerCareer();
	// An open fight is kept, so that `Bell` can follow `Box` or stand alone.
	if (Career.IsFightOpen())
		return;
	Career.GetNewCareerManager()->OpenStage(0, 0, 0);
	Career.OnFightStarting();
	GetProfile().Save();
}

void FDeviceGame::Bell(const FString& Name)
{
	Box();
	const UPG2FighterProfile& Fighter = *GetProfile().GetCurrentFighter();
	// Taken before the fight ends, as `Fighter` is a reference and shows the new values
	// afterwards.
	const int32 Coins = GetProfile().GetCoins(), Points = Fighter.GetModePoints(), Wins = Fighter.GetWins();
	Game->GetControllerCareer()->SetLastFightResult(EFightResult::EFR_WinByKD);
	Game->GetControllerPostFight()->EndFight();
	// No win was counted, so none is noted; otherwise `CountBouts` would find more bouts than
	// wins.
	if (Fighter.GetWins() == Wins)
		return;
	// Notes the gain alone, as two numbers: 500 coins before and 620 after, with 40 more points,
	// give "120 40". `CountBouts` adds these up to explain where coins and experience come from.
	GetProfile()
		.GetNamedRecord(BoutsRecord)
		.Set(Name, FString::Printf(TEXT("%d %d"), GetProfile().GetCoins() - Coins, Fighter.GetModePoints() - Points));
	// Two fights that brought the same are still two.
	Earn(Name);
}

void FDeviceGame::SetOffline(bool bOffline)
{
	if (Game->IsOfflineMode() == bOffline)
		return;
	if (bOffline)
		Game->StartOfflineMode();
	else
		Game->EndOfflineMode();
	// One frame lies between the change and the launch sequence, which then runs again.
	Fixture.Tick(0.1f);
	Launch();
}

void FDeviceGame::Do(std::string Command, const FString& Argument)
{
	// The mark is cut off before the comparisons below. The word is never empty, since `Run` reads
	// it with %63s.
	const bool bInHaste = Command.back() == '!';
	if (bInHaste)
		Command.pop_back();
	// This comes before the game is opened, or closing a closed device would start it first.
	if (Command == "close")
	{
		Fixture.Stop();
		Game = nullptr;
		return;
	}
	if (!Game)
		Open(bInHaste);
	// Nobody makes a boxer before he knows whether he has one.
	const std::set<std::string> Deeds = {"earn", "win", "buy", "box", "bell"};
	if (Deeds.contains(Command) || Game->GetProfilesManager()->IsSynchronized())
		GetProfile().GetMenuMarks().FighterCreatorVisits = 1;
	// "open" and "wait" have no branch here: the first has been done above, the second is done at
	// the end.
	if (Command == "earn")
		Earn(Argument);
	else if (Command == "win")
		Win(FCString::Atoi(*Argument));
	else if (Command == "spend")
		Spend(Argument);
	else if (Command == "box")
		Box();
	else if (Command == "bell")
		Bell(Argument);
	else if (Command == "buy")
		Game->GetControllerStore()->Trigger(Bundle + Argument);
	else if (Command == "login" && Game->GetControllerServer())
		Game->GetControllerServer()->LogIn(SocialNetwork);
	else if (Command == "logout" && Game->GetControllerServer())
		Game->GetControllerServer()->LogOut(SocialNetwork);
	else if (Command == "offline" || Command == "online")
		SetOffline(Command == "offline");
	else if (Command == "look")
		Game->GetProfilesManager()->LookForNews();
	else if (Command == "wake")
		FCoreDelegates::ApplicationHasReactivatedDelegate.Broadcast();
	else if (Command == "keep")
		Game->GetControllerServer()->KeepCurrentProfile();
	else if (Command == "take")
		Game->GetControllerServer()->UseDetectedProfile();
	// In haste there is one short frame, so the answer may describe a game whose requests are
	// still under way.
	if (bInHaste)
		WaitForFrame();
	else
		Wait(Command == "wait" ? FCString::Atof(*Argument) : 1.0f);
}

// Lists what the profile holds, and adds a thing with a telling name wherever coins, diamonds or
// experience don't match their sources. A test that compares the whole set so notices losses and
// surpluses too.
std::set<std::string> FDeviceGame::GetThings(UPG2PlayerProfile& Profile)
{
	FTally Tally;
	std::set<std::string>& Things = Tally.Things;
	for (const FString& Name : Profile.GetOwnedItemKeys())
	{
		// Such a name cost one diamond in `Spend`; subtracting the truth value takes off 1 or 0.
		Tally.Diamonds -= Name.StartsWith(TEXT("gloves"));
		// Cards come with what is bought.
		if (!Name.Equals(TEXT("GOLD")))
			Things.insert(Name.ToUtf8() + (Profile.GetOwnedItemCount(Name) > 1 ? " twice" : ""));
	}
	for (int32 Number = 1; Number < StageCount * StageCount; ++Number)
	{
		if (Profile.GetStageTierProgress(Number / StageCount, Number % StageCount, 0) > 0)
			Things.insert("belt" + std::to_string(Number));
	}
	CountPurchases(Profile, Tally);
	CountBouts(Profile, Tally);
	// Purchases and the login reward, less the gloves, must give exactly what is there, so too few
	// diamonds are reported as well as too many.
	if (Tally.Diamonds != Profile.GetGems())
		Things.insert("diamonds that nobody has paid for");
	if (Tally.Experience != Profile.GetCurrentFighter()->GetModePoints())
		Things.insert("experience from nowhere");
	// Each gift has a digit of its own. In the menu, they are paid out.
	const int32 Given =
		Profile.GetCoins() - Tally.Coins + Profile.GetNamedRecord(TEXT("ServerGrants")).GetInt(TEXT("Coins"));
	// Reads the rest in base 4, gift N being worth 4 to the power of N coins. 18 gives "gift0
	// twice" and "gift2": 18 % 4 is 2, 4 % 4 is 0 and 1 % 4 is 1. Below 0 the loop doesn't run.
	for (int32 Gift = 0, Rest = Given; Rest > 0; ++Gift, Rest /= 4)
	{
		if (Rest % 4 > 0)
			Things.insert("gift" + std::to_string(Gift) + (Rest % 4 > 1 ? " twice" : ""));
	}
	if (Given < 0)
		Things.insert("debts");
	return Things;
}

void FDeviceGame::CountPurchases(UPG2PlayerProfile& Profile, FTally& Tally)
{
	if (Profile.GetFriendsState().bFacebookRewardGiven)
	{
		constexpr int32 ForLogin = 30;
		Tally.Diamonds += ForLogin;
		Tally.Things.insert("friends");
	}
	bool bBoxer = false;
	TArray<FString> Paid;
	// Entries are read as transaction:product, with semicolons between them. The transaction gets
	// the same name as in the store's books, so that `Things` and `Bills` can be compared.
	Profile.GetNamedRecord(TEXT("DeliveredProducts")).Text.ParseIntoArray(Paid, TEXT(";"));
	for (const FString& Entry : Paid)
	{
		FString Transaction, Product;
		Entry.Split(TEXT(":"), &Transaction, &Product);
		Tally.Things.insert("paid" + Transaction.ToUtf8());
		const FProduct Contents = Products.FindRef(Product.Replace(*Bundle, TEXT("")));
		Tally.Diamonds += Contents.Diamonds;
		Tally.Experience += Contents.Experience;
		bBoxer |= Product.EndsWith(TEXT("butcher"));
	}
	// The boxer's own experience counts once, however often he was bought, while the offer's
	// counts each time: one purchase makes 1500 + 1500 = 3000, two make 3000 + 1500 = 4500.
	Tally.Experience += bBoxer * ExperienceOfBoxer;
	if (bBoxer && !Profile.GetCurrentFighter()->HasItem(ECustomizableAppearanceType::ECAT_Body, TEXT("body_24")))
		Tally.Things.insert("a boxer who went away");
}

void FDeviceGame::CountBouts(UPG2PlayerProfile& Profile, FTally& Tally)
{
	TArray<FString> Bouts;
	Profile.GetNamedRecord(BoutsRecord).Text.ParseIntoArray(Bouts, TEXT(";"));
	for (const FString& Bout : Bouts)
	{
		FString Pay, Coins, Experience;
		Bout.Split(TEXT(":"), nullptr, &Pay);
		Pay.Split(TEXT(" "), &Coins, &Experience);
		Tally.Coins += FCString::Atoi(*Coins);
		Tally.Experience += FCString::Atoi(*Experience);
	}
	// Each win needs an entry from `Bell`, and each entry a win.
	if (Profile.GetCurrentFighter()->GetWins() != Bouts.Num())
		Tally.Things.insert("wins without a fight");
}

FTestDeviceState FDeviceGame::GetState() const
{
	FTestDeviceState State;
	State.Time = FClock::GetUtc().ToUnixTimestamp();
	const FString Books = FPaths::ProjectSavedDir() + FString::FromUtf8(StoreBooks);
	// The books are a file, so they are read even while the game is closed. Their keys are the
	// transactions.
	if (const TSharedPtr<FJsonObject> Sold = FPaths::FileExists(Books) ? LoadJsonFile(Books) : nullptr)
	{
		for (const auto& [Id, Entry] : Sold->Values)
			State.Bills.insert("paid" + Id.ToUtf8());
	}
	if (!Game)
		return State;
	UPG2ProfilesManager& Profiles = *Game->GetProfilesManager();
	State.Things = GetThings(GetProfile());
	State.bUploaded = Profiles.IsUploaded();
	const UPG2ControllerServer* Server = Game->GetControllerServer();
	const TSharedPtr<FPG2ServerAccount> Other = Server ? Server->GetProfileConflict() : nullptr;
	State.bAsked = Other.IsValid();
	// A conflict within the same account carries `OtherDevice` in place of another account's
	// number.
	State.bOtherAccount = Other && Other->AccountId != UPG2ProfilesManager::OtherDevice;
	if (Profiles.GetOtherProfile())
		State.OtherThings = GetThings(*Profiles.GetOtherProfile());
	return State;
}

// Writes one line, which `Read` takes apart in the same order: time and three flags, then for each
// set its size and its things, with tabs between. Things may contain spaces, but no tabs or line
// breaks, or the two sides would disagree.
void Write(std::ostream& Out, const FTestDeviceState& State)
{
	Out << State.Time << ' ' << State.bAsked << ' ' << State.bOtherAccount << ' ' << State.bUploaded;
	for (const auto* Things : {&State.Things, &State.OtherThings, &State.Bills})
	{
		Out << '\t' << Things->size();
		for (const std::string& Thing : *Things)
			Out << '\t' << Thing;
	}
	Out << std::endl;
}

FTestDeviceState Read(const std::string& Line)
{
	std::istringstream In(Line);
	FTestDeviceState State;
	In >> State.Time >> State.bAsked >> State.bOtherAccount >> State.bUploaded;
	for (auto* Things : {&State.Things, &State.OtherThings, &State.Bills})
	{
		size_t Count = 0;
		In >> Count;
		// Skips the tab behind the size. The size tells where a set ends, so an empty one needs no
		// mark.
		In.ignore();
		for (std::string Thing; Count > 0 && std::getline(In, Thing, '\t'); --Count)
			Things->insert(Thing);
	}
	return State;
}
}

FTestDevice::FTestDevice(int32 InPort, const std::string& Certificate) : Port(InPort)
{
	std::string Pattern = (std::filesystem::temp_directory_path() / "Pugnar2.XXXXXX").string();
	Folder = mkdtemp(Pattern.data());
	// `Run` makes this folder the one for saved data, where the game looks for the certificate, so
	// it has to lie there before the start.
	std::ofstream(Folder + "/kelpca.pem") << Certificate;
	// A device that has crashed is told from its silence.
	std::signal(SIGPIPE, SIG_IGN);
	Start();
}

FTestDevice::~FTestDevice()
{
	Kill();
	std::filesystem::remove_all(Folder);
}

void FTestDevice::Start()
{
	int ToDevice[2], FromDevice[2];
	// The flag closes these ends in programs started from here. The copies made below don't have
	// it, so the device keeps just its own two.
	verify(pipe2(ToDevice, O_CLOEXEC) == 0 && pipe2(FromDevice, O_CLOEXEC) == 0);
	posix_spawn_file_actions_t Files;
	posix_spawn_file_actions_init(&Files);
	posix_spawn_file_actions_adddup2(&Files, ToDevice[0], CommandPipe);
	posix_spawn_file_actions_adddup2(&Files, FromDevice[1], AnswerPipe);
	std::string Words[] = {"Pugnar2Tests", PlayAsDevice, Folder, std::to_string(Port)};
	char* const Arguments[] = {Words[0].data(), Words[1].data(), Words[2].data(), Words[3].data(), nullptr};
	posix_spawn(&Process, "/proc/self/exe", &Files, nullptr, Arguments, environ);
	posix_spawn_file_actions_destroy(&Files);
	// These ends are the device's. If this process kept the writing end of the answers, a crash
	// wouldn't end the stream, and `Do` would wait forever.
	close(ToDevice[0]);
	close(FromDevice[1]);
	Commands = fdopen(ToDevice[1], "w");
	Answers = fdopen(FromDevice[0], "r");
}

void FTestDevice::Kill()
{
	// The destructor calls this too, perhaps after a test has killed the device already.
	if (Process < 0)
		return;
	// The game gets no chance to save. It is then waited for, so nothing still writes to the
	// folder when the device starts again.
	kill(Process, SIGKILL);
	waitpid(Process, nullptr, 0);
	Process = -1;
	fclose(Commands);
	fclose(Answers);
}

FTestDeviceState FTestDevice::Do(const std::string& Command, int64 Time)
{
	if (Process < 0)
		Start();
	// The command must hold two words, as in "close -", since `Run` reads three fields at a time.
	// With one word less, both sides would wait for each other.
	std::fprintf(Commands, "%lld %s\n", static_cast<long long>(Time), Command.c_str());
	// Without this the line could stay in the buffer, and no answer would come.
	std::fflush(Commands);
	char* Line = nullptr;
	size_t Size = 0;
	const bool bAnswered = getline(&Line, &Size, Answers) > 0;
	const std::string Answer = bAnswered ? std::string(Line, std::strlen(Line) - 1) : "";
	std::free(Line);
	EXPECT_TRUE(bAnswered) << "The game has crashed.";
	return Read(Answer);
}

void FTestDevice::ShareStoreWith(const FTestDevice& Other) const
{
	if (!std::filesystem::exists(Folder + StoreBooks))
		return;
	std::filesystem::create_directories(std::filesystem::path(Other.Folder + StoreBooks).parent_path());
	// Replaces the other device's books rather than joining them, so what stood in those alone is
	// gone.
	std::filesystem::copy_file(
		Folder + StoreBooks, Other.Folder + StoreBooks, std::filesystem::copy_options::overwrite_existing);
}

bool FTestDevice::IsDevice(int32 Count, char** Arguments)
{
	return Count == 4 && Arguments[1] == PlayAsDevice;
}

int32 FTestDevice::Run(char** Arguments)
{
	FLog::SetPrinted(ELogVerbosity::Fatal);
	FAssetFiles::Mount(TEXT("Content"));
	// Must be set before the game is made, which finds its certificate and the store's books
	// there.
	FPaths::SetProjectSavedDir(FString::FromUtf8(Arguments[2]));
	// Who is killed leaves nothing behind elsewhere.
	setenv("TMPDIR", Arguments[2], 1);
	FDeviceGame Game(FString::FromUtf8(Arguments[3]));
	FILE* const Commands = fdopen(CommandPipe, "r");
	FILE* const Answers = fdopen(AnswerPipe, "w");
	char Command[64], Argument[64];
	// Ends when the test closes its pipe or dies, so that a device isn't left behind.
	for (long long Time; std::fscanf(Commands, "%lld %63s %63s", &Time, Command, Argument) == 3;)
	{
		const FDateTime Now = FDateTime::FromUnixTimestamp(Time);
		// The first command stops the clock at the test's time. Later ones move it by the
		// difference, and so it jumps over the time in which the device stood still.
		if (FClock::IsStopped())
			FClock::Advance(Now - FClock::GetUtc());
		else
			FClock::Stop(Now);
		Game.Do(Command, FString::FromUtf8(Argument));
		std::ostringstream Answer;
		Write(Answer, Game.GetState());
		std::fputs(Answer.str().c_str(), Answers);
		std::fflush(Answers);
	}
	return 0;
}
