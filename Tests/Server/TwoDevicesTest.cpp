#include "Profile/PG2PlayerProfile.h"
#include "Support/Test.h"
#include "Support/TestDevice.h"
#include "Support/TestGameServer.h"

#include <algorithm>
#include <cstdlib>
#include <sstream>

namespace
{
using FThings = std::set<std::string>;

FThings Without(const FThings& All, const FThings& Some)
{
	FThings Rest;
	std::set_difference(All.begin(), All.end(), Some.begin(), Some.end(), std::inserter(Rest, Rest.end()));
	return Rest;
}

std::string Join(const FThings& Things)
{
	std::string Text;
	for (const std::string& Thing : Things)
		Text += " " + Thing;
	return Text;
}

/**
 * One player, his two devices A and B, and the server between them. A story is a text such as "A earn, A away, B open":
 * what the player does, and what happens to him. At any time, nothing that he has may disappear unless he gives it up.
 *
 * After "A earn!", B goes on before A has heard from the server. Who "thinks" leaves the choice between two profiles
 * open until he "decides".
 */
class FWorld
{
public:
	explicit FWorld(int32 InLuck) : Luck(InLuck) {}
	~FWorld()
	{
		if (testing::Test::HasFailure())
			std::printf("%s", Diary.c_str());
	}

	void Tell(const std::string& Story);
	/** Everybody has a good line again. What is missing now is lost. */
	void End();
	int32 GetQuestions() const { return Questions; }

private:
	struct FDevice
	{
		FTestGameServer& Server;
		FTestDevice Device;
		FTestDeviceState State;
		/** To the server. */
		bool bKnown = false;
		bool bOpen = false;
		bool bThinks = false;
		/** What the server has of the account in which he plays here. */
		FThings Uploaded;
	};

	const FTestCertificate Certificate;
	FTestGameServer ServerA{&Certificate};
	FTestGameServer ServerB{&Certificate, ServerA};
	FDevice Devices[2] = {
		{ServerA, {ServerA.GetPort(), Certificate.Pem}, {}}, {ServerB, {ServerB.GetPort(), Certificate.Pem}, {}}};
	FRandomStream Luck;
	int64 Time = 1800000000;
	int32 Deeds = 0, Gifts = 0, Questions = 0;
	bool bForgetful = false, bManyAccounts = false, bInHaste = false, bLossesBooked = false;
	FThings Earned = {"friends"};
	/** The player has chosen a profile without them. What the network pays comes with each profile once. */
	FThings GivenUp = {"friends"};
	std::string Diary;

	void Step(const std::string& Who, const std::string& Word);
	bool StepServer(FDevice& Device, const std::string& Word);
	void Do(FDevice& Device, const std::string& Command);
	void Choose(FDevice& Device);
	/** On a third device, where nobody has updated the game. */
	void PlayOlderGame();
};

void FWorld::Tell(const std::string& Story)
{
	std::istringstream In(Story);
	for (std::string Who, Word; In >> Who >> Word && !testing::Test::HasFailure();)
	{
		if (Word.back() == ',')
			Word.pop_back();
		bInHaste = Word.back() == '!';
		if (bInHaste)
			Word.pop_back();
		Step(Who, Word);
	}
	bInHaste = false;
}

void FWorld::Step(const std::string& Who, const std::string& Word)
{
	SCOPED_TRACE(Who + " " + Word);
	FDevice& Device = Devices[Who == "B"];
	if (StepServer(Device, Word))
		return;
	if (Word == "kill")
	{
		Device.Device.Kill();
		Device.bOpen = false;
	}
	else if (Word == "earn")
	{
		const std::string Name = "deed" + std::to_string(++Deeds);
		Earned.insert(Name);
		Do(Device, "earn " + Name);
	}
	else if (Word == "win")
	{
		Earned.insert("belt" + std::to_string(++Deeds));
		Do(Device, "win " + std::to_string(Deeds));
	}
	else if (Word == "box")
	{
		bLossesBooked = true;
		Do(Device, "box -");
	}
	else if (Word == "thinks" || Word == "decides")
	{
		Device.bThinks = Word == "thinks";
		if (Device.bOpen)
			Do(Device, "wait 1");
	}
	else if (Word == "bell" || Word == "spend")
	{
		const std::string Name = (Word == "bell" ? "bout" : "gloves") + std::to_string(++Deeds);
		Earned.insert(Name);
		Do(Device, Word + " " + Name);
		// Offline, he fights for nothing, and he may have been poor.
		if (!Device.State.Things.contains(Name) && !GivenUp.contains(Name))
			Earned.erase(Name);
	}
	else if (Word == "buy" || Word == "offer")
		Do(Device, Word == "buy" ? "buy diamonds_1" : "buy offer_butcher");
	else if (Word == "older")
		PlayOlderGame();
	else
	{
		Do(Device, Word == "wait" ? "wait 10" : Word + " -");
	}
}

bool FWorld::StepServer(FDevice& Device, const std::string& Word)
{
	static const std::map<std::string, ETestServerMood> Moods = {{"fair", ETestServerMood::Fair},
		{"refuses", ETestServerMood::Refuses}, {"breaks", ETestServerMood::IsCutOff},
		{"forgets", ETestServerMood::Forgets}};
	if (Word == "away" || Word == "back")
		Device.Server.SetAway(Word == "away");
	else if (Moods.contains(Word))
	{
		Device.Server.Mood = Moods.at(Word);
		bForgetful |= Word == "forgets";
	}
	else if (Word == "lost")
	{
		bManyAccounts = Device.Server.bHasLostDevice = true;
		// What he hasn't fetched by now stays with an account that nobody may use any more.
		GivenUp.merge(Without(Without(Earned, Devices[0].State.Things), Devices[1].State.Things));
	}
	else if (Word == "gift")
	{
		Earned.insert("gift" + std::to_string(Gifts));
		Device.Server.SendToInbox("{\"md\":true,\"mid\":\"gift" + std::to_string(Gifts)
			+ "\",\"mt\":\"control:profile-update\",\"mb\":{\"op\":\"add-gold\",\"prms\":{\"v\":"
			+ std::to_string(1 << 2 * Gifts) + "}}}");
		++Gifts;
	}
	else
		return false;
	return true;
}

void FWorld::Do(FDevice& Device, const std::string& Command)
{
	const FThings Before = Device.State.Things;
	const FTestDeviceState State =
		Device.Device.Do(bInHaste ? std::string(Command).insert(Command.find(' '), "!") : Command, Time);
	Time = State.Time;
	Device.Device.ShareStoreWith(Devices[&Device == Devices].Device);
	// Whatever happens to the game, what he has paid for is his.
	Earned.insert(State.Bills.begin(), State.Bills.end());
	Diary += std::string(1, "AB"[&Device != Devices]) + " " + Command + (bInHaste ? "!:" : ":") + Join(State.Things)
		+ (State.bUploaded ? ", uploaded" : "") + (State.bAsked ? ", or" + Join(State.OtherThings) : "") + "\n";
	// A closed game has nothing to show, but must still have it.
	Device.bOpen = Command != "close -";
	if (!Device.bOpen)
		return;
	Device.State = State;
	Device.bKnown |= State.bUploaded;
	if (State.bUploaded)
		Device.Uploaded = State.Things;
	FThings Missing = Without(Without(Before, State.Things), GivenUp);
	// In a profile from the other device, the store gives it again within a few frames.
	std::erase_if(Missing, [](const std::string& Thing) { return Thing.starts_with("paid"); });
	EXPECT_EQ(Join(Missing), "") << "It was there before.";
	EXPECT_EQ(Join(Without(State.Things, Earned)), "") << "Nobody has earned it.";
	if (State.bAsked && !Device.bThinks)
		Choose(Device);
}

void FWorld::PlayOlderGame()
{
	// It would stay with an account that the others have left.
	if (bManyAccounts)
		return;
	Diary += "older game\n";
	const bool bAtOnce = std::exchange(bInHaste, false);
	// It checks in, and whoever has a line hears of it before anybody has played.
	const auto WaitUntil = [this](FDevice& Device, TFunctionRef<bool()> IsDone)
	{
		constexpr int32 LongestSeconds = 20;
		for (int32 Second = 0; Second < LongestSeconds && Device.bOpen && !IsDone(); ++Second)
			Do(Device, "wait 1");
	};
	for (FDevice& Device : Devices)
		WaitUntil(Device, [&Device] { return Device.Server.HasLine(); });
	const int32 Asked[] = {
		ServerA.CountRequests(EServerRequest::GetPackages), ServerB.CountRequests(EServerRequest::GetPackages)};
	ServerA.TellDevices();
	for (FDevice& Device : Devices)
	{
		Device.Server.WaitUntilHeard();
		const int32 Before = Asked[&Device - Devices];
		WaitUntil(Device,
			[&]
			{ return !Device.Server.HasLine() || Device.Server.CountRequests(EServerRequest::GetPackages) > Before; });
		// Then he plays for a while.
		for (int32 Time = 0; !bAtOnce && Time < 2 && Device.bOpen; ++Time)
			Do(Device, "wait 10");
	}
	const std::string Name = "deed" + std::to_string(++Deeds);
	const bool bPlayed = Devices[0].Server.ChangeProfile(
		[&](UPG2PlayerProfile& Profile)
		{
			Profile.AddOwnedItemCount(FString::FromUtf8(Name), 1);
			Profile.MarkChanged(Time);
		});
	if (bPlayed)
		Earned.insert(Name);
}

void FWorld::Choose(FDevice& Device)
{
	++Questions;
	bInHaste = false;
	const FTestDeviceState Asked = Device.State;
	const FThings OnlyHere = Without(Asked.Things, Asked.OtherThings),
				  OnlyThere = Without(Asked.OtherThings, Asked.Things);
	// Both may have got the same gift or been paid for the same login, and who the server doesn't know may have made
	// another boxer. A fight that isn't over is lost.
	const bool bPaidTwice = Gifts > 0 || Asked.Things.contains("friends");
	EXPECT_FALSE(!Asked.bOtherAccount && !bPaidTwice && !bForgetful && !bLossesBooked && Device.bKnown
		&& (OnlyHere.empty() || OnlyThere.empty()))
		<< "The answer was clear:" << Join(OnlyHere) << " or" << Join(OnlyThere);
	const bool bKeep = Luck.RandHelper(2) == 0;
	for (const std::string& Thing : bKeep ? OnlyThere : OnlyHere)
	{
		// He has paid for the others. In another account they are still there.
		if (!Thing.starts_with("paid") || (Asked.bOtherAccount && Device.Uploaded.contains(Thing)))
			GivenUp.insert(Thing);
	}
	Do(Device, bKeep ? "keep -" : "take -");
	Do(Device, "wait 10");
}

void FWorld::End()
{
	for (FDevice& Device : Devices)
	{
		Device.Server.SetAway(false);
		Device.Server.Mood = ETestServerMood::Fair;
		Device.bThinks = false;
		Do(Device, "close -");
	}
	// What one of them brings, or what he chooses there, the other one has to fetch. After many failures the game is
	// slow to try again.
	constexpr int32 LeastTurns = 3, MostTurns = 9;
	for (int32 Turn = 0, LastNews = 0; Turn < LeastTurns || (Turn < LastNews + LeastTurns && Turn < MostTurns); ++Turn)
	{
		const int32 Before = Questions;
		Do(Devices[Turn % 2], "wait 200");
		Do(Devices[Turn % 2], "close -");
		if (Questions > Before)
			LastNews = Turn;
	}
	const bool bOneAccount = ServerA.GetAccountId() == ServerB.GetAccountId();
	FThings Left;
	// One that nobody has opened may wait in an account that he has left.
	for (int32 Gift = 0; Gift < Gifts && bManyAccounts; ++Gift)
		Left.insert("gift" + std::to_string(Gift));
	for (const FDevice& Device : Devices)
	{
		Left.insert(Device.State.Things.begin(), Device.State.Things.end());
		EXPECT_TRUE(Device.State.bUploaded);
		// Each start logs in once more.
		EXPECT_TRUE(
			!bOneAccount || Without(Device.State.Things, {"friends"}) == Without(Devices[0].State.Things, {"friends"}));
	}
	EXPECT_EQ(Join(Without(Without(Earned, Left), GivenUp)), "") << "lost";
}
}

TEST(TwoDevices, NothingIsLostThatThePlayerHasNotGivenUp)
{
	const struct
	{
		const char* Story;
		int32 Questions;
	} Cases[] = {
		{"A earn, B earn, A wait, A earn, B wake, B earn", 0},
		{"A earn, A older, B earn, A wait, A earn", 0},
		{"A earn, A older!, A earn", 1},
		{"A earn, B earn, A wait, A wait, B earn, A look, A box, A bell", 0},
		{"B breaks, A open, A wait, B refuses, B login, A offline, A older, A online, A wait, B fair, B older", 1},
		{"A earn, A away, A earn, A older, A back", 1},
		{"A open, A away, A buy, A close, B open, B wait, B close, A back, A open", 0},
		{"A earn, A wait, A away, A buy, A close, B earn, B close, A back, A open", 0},
		{"A earn, A wait, A away, A buy, B earn, B close, A close, B offer, B earn, A back, A open, A spend", 0},
		{"A open, B open, B spend, A breaks!, B buy!, B wait!, B earn!, A fair!, B fair!", 0},
		{"A wait, B buy, A refuses, A open, A offer, A logout, B older, A fair, A older, A online, B offer", 0},
		{"A open, A refuses, A buy, A close, B open, B close, A fair, A open", 0},
		{"A open, A breaks, A buy, A close, B open, B close, A fair, A open", 0},
		{"A open, B buy, B wait, A wake, A earn", 0},
		{"A earn, A close, B open, B away, B earn, B close, A open, A wait, A close, B back, B open", 0},
		{"A earn, A away, A earn, A close, B earn, B close, A back, A open", 1},
		{"A earn, A close, A gift, A open, A away, A close, B open, B wait, B close, A back, A open", 0},
		{"A open, B earn, B close, A away, A back, A wait, A earn", 0},
	};
	for (const auto& Case : Cases)
	{
		SCOPED_TRACE(Case.Story);
		FWorld World(1);
		World.Tell(Case.Story);
		World.End();
		EXPECT_EQ(World.GetQuestions(), Case.Questions);
		if (HasFailure())
			return;
	}
}

static std::string MakeStory(int32 Number)
{
	static const std::vector<const char*> Anything = {"open", "earn", "win", "spend", "buy", "offer", "gift", "wait",
		"look", "wake", "close", "kill", "away", "back", "offline", "online", "older", "login", "logout", "lost",
		"refuses", "breaks", "forgets", "fair", "fair", "box", "bell", "thinks", "decides"};
	// He plays on both at the same time.
	static const std::vector<const char*> Quickly = {"earn", "earn", "bell", "buy", "offer", "gift", "spend", "box",
		"wait", "wait", "look", "wake", "close", "kill", "back", "breaks", "fair", "thinks", "decides"};
	const bool bInHaste = Number % 2 != 0;
	const std::vector<const char*>& Words = bInHaste ? Quickly : Anything;
	FRandomStream Random(Number);
	std::string Story = bInHaste ? "A open, B open" : "A wait";
	for (int32 Steps = bInHaste ? Random.RandRange(8, 24) : Random.RandRange(4, 14); Steps > 0; --Steps)
		Story += std::string(Random.RandHelper(2) ? ", A " : ", B ") + Words[Random.RandHelper(std::size(Words))]
			+ (bInHaste && Random.RandHelper(4) ? "!" : "");
	return Story;
}

/** SOAK=1000 plays that many histories, and SOAK=400-500 those with these numbers. */
TEST(TwoDevices, NothingIsLostWhateverHappens)
{
	int32 First = 1, Last = 3;
	const char* const Soak = std::getenv("SOAK");
	if (Soak && std::sscanf(Soak, "%d-%d", &First, &Last) == 1)
		Last = std::exchange(First, 1);
	for (int32 Number = First; Number <= Last && !HasFailure(); ++Number)
	{
		const std::string Story = MakeStory(Number);
		SCOPED_TRACE(std::to_string(Number) + ": " + Story);
		FWorld World(Number);
		World.Tell(Story);
		World.End();
	}
}
