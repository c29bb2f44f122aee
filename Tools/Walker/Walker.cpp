#include "Walker.h"

#include "Company.h"
#include "Core/Clock.h"
#include "Core/Log.h"
#include "Earned.h"
#include "Game/PG2GameInstance.h"
#include "Host/Play/ValuePath.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "Profile/PG2ProfilesManager.h"
#include "Profile/PlayerPurse.h"
#include "World/Engine.h"

#include <mutex>
#include <regex>

namespace
{
/** Other threads have something to complain about, too. */
std::mutex ComplaintLock;
TArray<FString> Complaints;

void Listen(void*, const FLogCategory&, ELogVerbosity::Type Verbosity, const FString& Line)
{
	if (Verbosity > ELogVerbosity::Warning)
		return;
	std::lock_guard Guard(ComplaintLock);
	Complaints.Add(Line);
}
}

FWalker::FWalker(const FString& Folder, int32 Seed, int32 Steps, bool bInCompany)
	: Play((Folder / TEXT("Walk.play")).ToUtf8(), std::ios::app), Notes((Folder / TEXT("Notes.txt")).ToUtf8()),
	  Luck(static_cast<uint32>(Seed)), StepsLeft(Steps), bHasCompany(bInCompany)
{
	FLog::AddListener(&Listen, this);
}

FWalker::~FWalker()
{
	FLog::RemoveListener(this);
}

TArray<FString> FWalker::GoOn()
{
	// He chooses what he has, and pays nothing for it.
	if (Before.Place.IsEmpty())
		CastChecked<UPG2GameInstance>(GEngine->GameInstance)
			->GetProfilesManager()
			->OnProfileGivenUp.AddLambda([this](UPG2PlayerProfile&) { CoinsBefore = DiamondsBefore = 0; });
	const FSight Now = FSight::Look();
	Judge(Now);
	if (StepsLeft-- <= 0 && (!bHasCompany || StepsLeft < -1))
		return {};
	Tapped.Empty();
	const TArray<FString> Lines = StepsLeft < 0 ? FCompany::MakePeace(Roll(2) == 0) : Choose(Now);
	if (Now.Place != Before.Place)
		Play << "# " << Now.Place.ToUtf8() << std::endl;
	for (const FString& Line : Lines)
		Play << Line.ToUtf8() << std::endl;
	Before = Now;
	return Lines;
}

TArray<FString> FWalker::LookAgain()
{
	const FString Had = Has;
	Tapped.Empty();
	Before = {};
	Judge(FSight::Look());
	if (Had != Has)
		Note(TEXT("after a restart he has ") + Earned::TellDifference(Had, Has));
	return {};
}

void FWalker::Note(const FString& Text)
{
	Notes << "! " << Before.Place.ToUtf8() << ", after \"" << Tapped.ToUtf8() << "\", " << StepsLeft
		  << " steps before the end: " << Text.ToUtf8() << std::endl;
}

void FWalker::Judge(const FSight& Now)
{
	{
		std::lock_guard Guard(ComplaintLock);
		for (const FString& Complaint : Complaints)
			Note(Complaint);
		Complaints.Empty();
	}
	for (const FString& Thing : Now.Behind)
		Note(TEXT("a finger reaches \"") + Thing + TEXT("\" behind ") + Now.Place);
	for (const FString& Thing : Now.Unseen)
		Note(TEXT("a finger presses \"") + Thing + TEXT("\", which isn't shown, in ") + Now.Place);
	JudgeWords(Now);
	Has = Earned::Read(*CastChecked<UPG2GameInstance>(GEngine->GameInstance)->GetPlayerProfile());
	JudgeMoney(Now, ECurrencyType::ECT_Coins, CoinsBefore);
	JudgeMoney(Now, ECurrencyType::ECT_Gems, DiamondsBefore);
	if (Tapped.IsEmpty())
		return;

	constexpr int32 MostPatience = 60;
	const bool bAnswered = !Now.IsSameAs(Before);
	Unanswered = bAnswered ? 0 : Unanswered + 1;
	if (Unanswered == MostPatience)
		Note(TEXT("nothing leads on from here"));
	Notes << (bAnswered ? "+ " : "- ") << Before.Place.ToUtf8() << ": " << Tapped.ToUtf8() << std::endl;
}

void FWalker::JudgeWords(const FSight& Now)
{
	static const std::regex Odd(
		"[A-Z0-9]+_[A-Z0-9_]+|(^|[^0-9])-[0-9]+:|:-[0-9]|<[xXnN][ A-Z]*>|%[ds]|\\b(nan|inf)\\b");
	for (const FString& Text : Now.Words)
	{
		if (std::regex_search(Text.ToUtf8(), Odd) && OddWords.insert(Text.ToUtf8()).second)
			Note(TEXT("it reads \"") + Text + TEXT("\" in ") + Now.Place);
	}
}

void FWalker::JudgeMoney(const FSight& Now, ECurrencyType Currency, int32& Known)
{
	const UPG2PlayerProfileManager& Purse = GetPlayerPurse(*Cast<UPG2GameInstance>(GEngine->GameInstance));
	const int32 Had = std::exchange(Known, Purse.GetCurrencyAmount(Currency));
	if (Known < Had && !Before.Shows(Had - Known) && !Now.Shows(Had - Known))
		Note(FString::Printf(TEXT("%d coins or diamonds went without a price"), Had - Known));
}

TArray<FString> FWalker::GoHome(const FSight& Now)
{
	// Some lessons take their time.
	constexpr int32 MostPatience = 300;
	if (Now.Place == TEXT("mainHub"))
		StepsHome = 0;
	else if (++StepsHome > MostPatience)
	{
		Note(TEXT("there is no way home"));
		StepsHome = 0;
	}
	if (StepsHome % 3 == 2)
		return TapSomething(Now);
	Tapped = TEXT("Escape");
	return {TEXT("press Escape"), TEXT("pause 0.8")};
}

TArray<FString> FWalker::Choose(const FSight& Now)
{
	// Nearly all of them are taps.
	constexpr int32 Deeds = 60;
	const TCHAR* const Pause = TEXT("pause 0.8");
	if (!Now.bMenu && Roll(2) == 0)
		return Box();
	constexpr int32 Quiet = 8;
	if (bHasCompany && Roll(Quiet) == 0)
		return {FCompany::ThinkOf(Roll(MAX_int32)), Pause};
	constexpr int32 HomeSickness = 80;
	if (Now.bMenu && (StepsHome > 0 || Roll(HomeSickness) == 0))
		return GoHome(Now);
	switch (Roll(Deeds))
	{
	case 0:
	case 1:
	case 2:
		Tapped = TEXT("Escape");
		return {TEXT("press Escape"), Pause};
	case 3:
		return {
			FString::Printf(TEXT("drag %d%% %d%% to %d%% %d%%"), Roll(100), Roll(100), Roll(100), Roll(100)), Pause};
	case 4:
		return {FString::Printf(TEXT("resize %d %d"), 600 + Roll(1000), 500 + Roll(600)), Pause};
	case 5:
		return {TEXT("leave"), TEXT("pause 1"), TEXT("return"), Pause};
	case 6:
		return {FString::Printf(TEXT("console \"ads.Available %d\""), Roll(2)), Pause};
	case 7:
		return {TEXT("clock \"")
				+ (FClock::GetUtc() + FTimespan::FromHours(1 + Roll(60))).ToString(TEXT("%Y-%m-%d %H:%M")) + TEXT("\""),
			Pause};
	case 8:
		return {FString::Printf(TEXT("console \"store.Answer %d\""), 1 + Roll(3)), Pause};
	case 9:
		// It comes back sooner than it goes.
		return {FString::Printf(TEXT("console \"net.Status %d\""), Roll(4) != 0), Pause};
	case 10:
		// On another device.
		return {TEXT("console \"WinCareerStages 2\""), TEXT("console ReloadPlayerProfile"), Pause};
	default:
		return TapSomething(Now);
	}
}

TArray<FString> FWalker::Box()
{
	static const TCHAR* const Keys[] = {TEXT("T"), TEXT("Y"), TEXT("U"), TEXT("G"), TEXT("H"), TEXT("J"), TEXT("I"),
		TEXT("O"), TEXT("P"), TEXT("K"), TEXT("L"), TEXT("M"), TEXT("Z"), TEXT("F"), TEXT("1"), TEXT("C"),
		TEXT("Enter"), TEXT("Left"), TEXT("SpaceBar")};
	constexpr int32 Patience = 25;
	const TOptional<FString> State = FValuePath::Read(TEXT("GameState.FightState"));
	if (State && *State == TEXT("FS_Fight") && Roll(Patience) == 0)
		return {Roll(2) == 0 ? TEXT("console PG2WinByKd") : TEXT("console PG2LoseByKd"), TEXT("pause 5")};
	return {FString(TEXT("press ")) + Keys[Roll(ARRAY_COUNT(Keys))], TEXT("pause 0.3")};
}

/** It stays the same thing when its price changes or its time passes. Pictures are known by their place. */
static std::string GetKey(const FSight& Now, const FSight::FThing& Thing)
{
	std::string Key = (Now.Place + Thing.Label).ToUtf8();
	std::erase_if(Key, [](char Letter) { return Letter >= '0' && Letter <= '9'; });
	return Thing.Label.IsEmpty() ? Key + Thing.Place.ToString().ToUtf8() : Key;
}

TArray<FString> FWalker::TapSomething(const FSight& Now)
{
	if (Now.Things.IsEmpty())
		return {TEXT("tap 50% 50%"), TEXT("pause 1")};
	// What is new draws the eye.
	const FSight::FThing* Chosen = nullptr;
	int32 FewestTaps = MAX_int32;
	const int32 First = Roll(Now.Things.Num());
	for (int32 Glance = 0; Glance < Now.Things.Num(); ++Glance)
	{
		const FSight::FThing& Thing = Now.Things[(First + Glance) % Now.Things.Num()];
		const int32 Count = Taps[GetKey(Now, Thing)];
		if (Count >= FewestTaps)
			continue;
		FewestTaps = Count;
		Chosen = &Thing;
	}
	++Taps[GetKey(Now, *Chosen)];
	Tapped = Chosen->Label;
	const FString Tap = FString::Printf(TEXT("tap %.1f %.1f"), Chosen->Place.X, Chosen->Place.Y);
	// Some people click everything twice, and some pictures want to be held.
	constexpr int32 RareHabit = 10;
	if (Roll(RareHabit) == 0)
		return {Tap, Tap, TEXT("pause 1")};
	if (Tapped.IsEmpty() && Roll(StepsHome > 0 ? 2 : RareHabit) == 0)
	{
		const FString Hold = Tap.Replace(TEXT("tap"), TEXT("drag")) + TEXT(" by 0 0");
		return {Hold, Hold, Hold, Hold, Hold, Hold, TEXT("pause 1")};
	}
	return {Tap + TEXT(" # ") + Tapped, TEXT("pause 0.8")};
}
