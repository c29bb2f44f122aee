#include "Boxer/PG2BoxerFight.h"
#include "Career/PG2ControllerCareer.h"
#include "Fight/PG2FightClinchMinigame.h"
#include "Fight/PG2FightKDMinigame.h"
#include "Fight/PG2GameStateFight.h"
#include "Fight/PG2IngameInteractions.h"
#include "Fight/PG2PlayerController.h"
#include "Fight/PG2Ring.h"
#include "Fight/PG2WorldSettings.h"
#include "FightTuning/FightTuning.h"
#include "Core/Clock.h"
#include "Core/Console.h"
#include "Core/Json/JsonObject.h"
#include "Game/PG2GameInstance.h"
#include "Profile/OthersProfile.h"
#include "Profile/PG2PlayerProfile.h"
#include "Server/PG2ServerAccount.h"
#include "Support/GameFixture.h"
#include "Support/Liar.h"
#include "Support/LocalPort.h"

#include <thread>

/** One machine boxes, and the other one says anything that it can. */
class LyingPartner : public testing::Test
{
protected:
	static constexpr float Step = 0.05f;
	FGameFixture Game;
	uint16 Port = 0;
	FString Ring;

	void SetUp() override
	{
		Ring = Game.WriteLevel(TEXT("Ring"), R"({ "gameMode": "PG2GameFight",
			"worldSettings": "PG2WorldSettings", "actors": [{ "class": "PG2FightLevel" }] })");
	}
	void TearDown() override
	{
		SetDelay(0);
		FClock::Restart();
	}
	static void SetDelay(int32 Milliseconds)
	{
		IConsoleManager::Get().FindConsoleVariable(TEXT("net.Delay"))->Set(Milliseconds);
	}
	/** SOAK=500 takes its time. */
	static int32 GetSessions()
	{
		const char* const Soak = std::getenv("SOAK");
		return Soak ? std::atoi(Soak) : 12;
	}
	void PassFrames(FLiar& Liar, int32 Count, const FString& Level = FString())
	{
		for (; Count > 0; --Count)
		{
			Liar.Poll(Level);
			Liar.Send();
			Game.Tick(Step);
		}
	}
	/** Packets take a moment, however fast the frames are. */
	template <typename T>
	bool WaitFor(FLiar& Liar, const FString& Level, T IsDone)
	{
		for (int32 Frame = 0; Frame < 2000 && !IsDone(); ++Frame)
		{
			PassFrames(Liar, 1, Level);
			std::this_thread::sleep_for(std::chrono::milliseconds(1));
		}
		return IsDone();
	}
	APG2GameStateFight* GetFight() const { return GetGameStateFight(Game.GetWorld()); }
	bool IsBoxing() const { return GetFight() && GetFight()->FightState >= EFightState::FS_Fight; }

	/** All that a host has to tell, and it is true. */
	static void Describe(FLiar& Host, bool bBoxers = true)
	{
		for (UClass* Class :
			{APG2GameStateFight::StaticClass(), APG2BoxerFight::StaticClass(), APG2BoxerFight::StaticClass(),
				APG2FightClinchMinigame::StaticClass(), APG2FightKDMinigame::StaticClass(),
				APG2WorldSettings::StaticClass(), APG2IngameInteractions::StaticClass()})
			Host.Introduce(Class);
		Host.TellPlayer();
		if (!bBoxers)
			return Host.Enter();
		Host.TellObject(APG2GameStateFight::StaticClass(), TEXT("Boxer1"), 2);
		Host.TellObject(APG2GameStateFight::StaticClass(), TEXT("Boxer2"), 3);
		Host.Enter();
	}
	/** As the host has numbered them. */
	void LearnActors(FLiar& Guest) const
	{
		for (AActor* Actor : Game.GetWorld()->GetActors())
		{
			if (Actor->GetIsReplicated() && !Actor->IsA<APlayerController>())
				Guest.Actors.Add({static_cast<uint16>(Guest.Actors.Num() + 1), Actor->GetClass()});
		}
	}
	static void ChangeState(FLiar& Host, EFightState State)
	{
		Host.Call(APG2GameStateFight::StaticClass(), TEXT("MultiChangeFightState"),
			[State](FArchive& Arguments)
			{
				EFightState Next = State;
				uint8 bForce = 0;
				Arguments << Next << bForce;
			});
	}
	bool JoinLiar(FLiar& Host)
	{
		Game.Stop();
		Port = FLocalPort::FindFree();
		Game.Start<UPG2GameInstance>(Game.WriteLevel(TEXT("Outside"), "{}"));
		if (!Host.Listen(Port))
			return false;
		GEngine->SetClientTravel(Game.GetWorld(), *FString::Printf(TEXT("127.0.0.1:%d"), Port));
		return WaitFor(Host, Ring, [&] { return Host.IsHeard(); });
	}
	bool BeginRound(FLiar& Host)
	{
		if (!JoinLiar(Host))
			return false;
		Describe(Host);
		if (!WaitFor(Host, Ring, [this] { return GetFight() && GetFight()->IsFightPossible(); }))
			return false;
		ChangeState(Host, EFightState::FS_Fight);
		return WaitFor(Host, Ring, [this] { return IsBoxing(); });
	}
	bool InviteLiar(FLiar& Guest)
	{
		Game.Stop();
		Port = FLocalPort::FindFree();
		Game.Start<UPG2GameInstance>(Ring + FString::Printf(TEXT("?Listen?Port=%d"), Port));
		return Guest.Connect(Port) && WaitFor(Guest, FString(), [&] { return Guest.IsHeard(); });
	}
};

TEST_F(LyingPartner, AGuestGoesOnWhateverHisHostSays)
{
	for (int32 Session = 0; Session < GetSessions(); ++Session)
	{
		SCOPED_TRACE(Session);
		FLiar Host(Session);
		ASSERT_TRUE(JoinLiar(Host));
		Describe(Host);
		ASSERT_TRUE(WaitFor(Host, Ring, [this] { return GetFight() != nullptr; }));
		for (const EFightState State : {EFightState::FS_Entrance, EFightState::FS_Greeting, EFightState::FS_Fight})
		{
			ChangeState(Host, State);
			PassFrames(Host, 10, Ring);
		}
		for (int32 Moment = 0; Moment < 100; ++Moment)
		{
			Host.LieAboutMembers(Host.Random.RandHelper(8));
			Host.LieAboutCalls(Host.Random.RandHelper(3));
			if (Moment % 10 == 0)
				Host.LieAboutActors();
			PassFrames(Host, 3, Ring);
		}
	}
}

TEST_F(LyingPartner, AHostGoesOnWhateverHisGuestSays)
{
	for (int32 Session = std::getenv("FIRST") ? std::atoi(std::getenv("FIRST")) : 0; Session < GetSessions(); ++Session)
	{
		SCOPED_TRACE(Session);
		FLiar Guest(Session);
		ASSERT_TRUE(InviteLiar(Guest));
		LearnActors(Guest);
		GetFight()->ChangeFightState(EFightState::FS_Greeting);
		for (int32 Moment = 0; Moment < 100; ++Moment)
		{
			Guest.LieAboutCalls(Guest.Random.RandHelper(5));
			PassFrames(Guest, 3);
			// Whoever has given up ends the fight, and the host goes home.
			if (!GetFight())
				break;
			const FVector Place = GetFight()->GetBoxerOpponent()->GetActorLocation();
			if (GetFight()->FightState == EFightState::FS_Fight)
				EXPECT_LT(FVector::Dist(Place, GetFight()->GetRing()->GetNearestPointInside(Place)), 1.0f);
		}
	}
}

TEST_F(LyingPartner, AGuestEntersNothingButFights)
{
	const FString Hall = Game.WriteLevel(TEXT("Hall"), R"({ "gameMode": "GameMode" })");
	FLiar Host(1);
	ASSERT_TRUE(JoinLiar(Host));
	Host.Enter();
	PassFrames(Host, 200, Hall);
	EXPECT_NE(Game.GetWorld()->GetMapName(), Hall);

	FLiar Empty(2);
	ASSERT_TRUE(JoinLiar(Empty));
	Describe(Empty, false);
	ASSERT_TRUE(WaitFor(Empty, Ring, [this] { return GetFight() != nullptr; }));
	EXPECT_EQ(Game.GetWorld()->GetNetMode(), NM_Standalone);
	EXPECT_TRUE(GetFight()->IsFightPossible());
}

TEST_F(LyingPartner, WhoeverSaysTooMuchIsDismissed)
{
	FLiar Host(3);
	ASSERT_TRUE(JoinLiar(Host));
	constexpr int32 Bytes = 100 << 10;
	for (int32 Command = 0; Command < 12; ++Command)
		Host.Say(Bytes);
	EXPECT_TRUE(WaitFor(Host, Ring, [&] { return !Host.IsHeard(); }));
}

TEST_F(LyingPartner, NobodyIsReadyTwice)
{
	Port = FLocalPort::FindFree();
	Game.Start<UPG2GameInstance>(Ring + FString::Printf(TEXT("?Listen?Port=%d"), Port));
	{
		// Whoever only looks in leaves his place.
		FLiar Stranger(4);
		ASSERT_TRUE(Stranger.Connect(Port));
		ASSERT_TRUE(WaitFor(Stranger, FString(), [&] { return Stranger.IsHeard(); }));
	}
	FLiar Guest(5);
	Game.Tick(1.0f, Step);
	ASSERT_TRUE(Guest.Connect(Port));
	ASSERT_TRUE(WaitFor(Guest, FString(), [&] { return Guest.IsHeard(); }));
	GetFight()->ChangeFightState(EFightState::FS_PreFight);
	APG2PlayerController* const Player = Cast<APG2PlayerController>(GetFight()->GetBoxerOpponent()->GetController());
	ASSERT_TRUE(Player);
	Player->ServerSynchronizeLoading(EFightState::FS_PreFight);
	Player->ServerSynchronizeLoading(EFightState::FS_PreFight);
	PassFrames(Guest, 40);
	EXPECT_EQ(GetFight()->FightState, EFightState::FS_PreFight);

	// His word was on its way when the next phase came.
	GetFight()->ChangeFightState(EFightState::FS_Break);
	Player->ServerSynchronizeLoading(EFightState::FS_PreFight);
	GetFight()->RequestSkip();
	PassFrames(Guest, 40);
	EXPECT_EQ(GetFight()->FightState, EFightState::FS_Break);
}

TEST_F(LyingPartner, AGuestWhoHasPaidGetsUp)
{
	FLiar Guest(6);
	ASSERT_TRUE(InviteLiar(Guest));
	LearnActors(Guest);
	GetFight()->ChangeFightState(EFightState::FS_Fight);
	APG2FightKDMinigame* const Knockdown = GetFight()->Knockdown;
	const auto SayPaid = [&]
	{
		Guest.Call(APG2FightKDMinigame::StaticClass(), TEXT("ServerInstantWin"),
			[&](FArchive& Arguments)
			{
				uint16 Loser = static_cast<uint16>(1
					+ Guest.Actors.IndexOfByPredicate(
						[](const FLiar::FActor& Actor) { return Actor.Class == APG2BoxerFight::StaticClass(); }));
				Loser += 1; // The second boxer is his.
				FString Asset;
				Arguments << Loser << Asset;
			});
		PassFrames(Guest, 20);
	};
	Knockdown->StartMinigame(GetFight()->GetBoxerPlayer());
	SayPaid();
	EXPECT_TRUE(Knockdown->IsActive());
	Knockdown->StartMinigame(GetFight()->GetBoxerOpponent());
	SayPaid();
	EXPECT_FALSE(Knockdown->IsActive());
}

/** The host's word may come before the guest's own clock says so. */
TEST_F(LyingPartner, NobodyStandsBeforeAGuestWhoIsCounted)
{
	FLiar Host(11);
	ASSERT_TRUE(BeginRound(Host));
	Host.Call(APG2BoxerFight::StaticClass(), TEXT("MultiStartKD"), [](FArchive&) {});
	const auto IsHidden = [](const APG2BoxerFight* Boxer) { return Boxer && Boxer->IsHidden(); };
	EXPECT_TRUE(WaitFor(Host, Ring, [&] { return IsHidden(GetFight()->Boxer1) != IsHidden(GetFight()->Boxer2); }));
}

/** The next punch may only be late. */
TEST_F(LyingPartner, AGuestsComboEndsWhenHisHostSaysSo)
{
	FLiar Host(13);
	ASSERT_TRUE(BeginRound(Host));
	const auto GetCombo = [this]
	{ return FMath::Max(GetFight()->Boxer1->ComboCounter, GetFight()->Boxer2->ComboCounter); };
	Host.Call(APG2BoxerFight::StaticClass(), TEXT("MultiExtendCombo"), [](FArchive&) {});
	ASSERT_EQ(GetCombo(), 0);
	ASSERT_TRUE(WaitFor(Host, Ring, [&] { return GetCombo() == 1; }));
	PassFrames(Host, FMath::CeilToInt(2.0f * TIME_TO_BREAK_COMBO / Step), Ring);
	EXPECT_EQ(GetCombo(), 1);
	Host.Call(APG2BoxerFight::StaticClass(), TEXT("EndCombo"), [](FArchive&) {});
	EXPECT_TRUE(WaitFor(Host, Ring, [&] { return GetCombo() == 0; }));
}

/** He may have seen a guard that was down already. */
TEST_F(LyingPartner, AGuestsComboIsAsLongAsHisHostSays)
{
	FLiar Host(14);
	ASSERT_TRUE(BeginRound(Host));
	const APG2BoxerFight& Boxer = *GetFight()->Boxer1;
	Host.Tell(APG2BoxerFight::StaticClass(), TEXT("ComboCounter"),
		[](FArchive& Value)
		{
			int32 Punches = 4;
			Value << Punches;
		});
	ASSERT_TRUE(WaitFor(Host, Ring, [&] { return Boxer.ComboCounter == 4; }));
	Host.Call(APG2BoxerFight::StaticClass(), TEXT("MultiExtendCombo"), [](FArchive&) {});
	PassFrames(Host, 20, Ring);
	EXPECT_EQ(Boxer.ComboCounter, 4);
}

TEST_F(LyingPartner, WhatAHostPressesCountsAtOnce)
{
	SetDelay(100);
	FLiar Guest(9);
	ASSERT_TRUE(InviteLiar(Guest));
	GetFight()->ChangeFightState(EFightState::FS_Greeting);
	GetFight()->ChangeFightState(EFightState::FS_Fight);
	APlayerController& Player = *Game.GetWorld()->GetFirstPlayerController();
	const APG2BoxerFight& Boxer = *GetFight()->GetBoxerPlayer();
	ASSERT_TRUE(WaitFor(Guest, FString(), [&] { return Boxer.Action == EActionType::AT_ActionNone; }));
	Player.InputKey(TEXT("U"), IE_Pressed);
	Player.InputKey(TEXT("U"), IE_Released);
	Game.Tick(Step);
	EXPECT_GT(Boxer.Action, EActionType::AT_AttackBegin);

	APG2FightKDMinigame& Knockdown = *GetFight()->Knockdown;
	Knockdown.StartMinigame(GetFight()->GetBoxerPlayer());
	ASSERT_TRUE(Knockdown.CanTap());
	Player.InputKey(TEXT("Enter"), IE_Pressed);
	Game.Tick(Step);
	EXPECT_FALSE(Knockdown.CanTap());
}

TEST_F(LyingPartner, WhoeverSaysNothingKeepsNobodyInTheRing)
{
	const auto IsOver = [this] { return !GetFight() || GetFight()->FightState == EFightState::FS_Summary; };
	FLiar Host(7);
	ASSERT_TRUE(JoinLiar(Host));
	Describe(Host);
	ASSERT_TRUE(WaitFor(Host, Ring, [this] { return GetFight() != nullptr; }));
	ChangeState(Host, EFightState::FS_Fight);
	ASSERT_TRUE(WaitFor(Host, Ring, [this] { return IsBoxing(); }));
	GetFight()->Surrender();
	EXPECT_TRUE(WaitFor(Host, Ring, IsOver));

	FLiar Guest(8);
	ASSERT_TRUE(InviteLiar(Guest));
	GetFight()->ChangeFightState(EFightState::FS_Entrance);
	EFightState Last = EFightState::FS_Loading;
	constexpr int32 LongestFight = 30000;
	for (int32 Frame = 0; Frame < LongestFight && !IsOver(); ++Frame)
	{
		if (std::exchange(Last, GetFight()->FightState) != GetFight()->FightState)
			GetFight()->RequestSkip();
		PassFrames(Guest, 1);
	}
	EXPECT_TRUE(IsOver());
}

TEST_F(LyingPartner, WhoeverDoesntListenKeepsNobodyWaiting)
{
	FClock::Stop(FClock::GetUtc());
	FLiar Guest(10);
	ASSERT_TRUE(InviteLiar(Guest));
	GetFight()->ChangeFightState(EFightState::FS_Fight);
	PassFrames(Guest, 10);
	Guest.bListens = false;
	const auto PassSeconds = [&](int32 Seconds)
	{
		for (int32 Frame = 0; Frame < 20 * Seconds; ++Frame)
		{
			FClock::Advance(FTimespan::FromSeconds(Step));
			PassFrames(Guest, 1);
		}
	};
	{
		// He who takes his leave now isn't the one who doesn't listen.
		FLiar Stranger(12);
		ASSERT_TRUE(Stranger.Connect(Port));
		ASSERT_TRUE(WaitFor(Stranger, FString(), [&] { return Stranger.IsHeard(); }));
	}
	PassSeconds(5);
	EXPECT_TRUE(Game.GetWorld()->IsPaused());
	EXPECT_EQ(GetFight()->FightState, EFightState::FS_Fight);
	PassSeconds(10);
	EXPECT_FALSE(Game.GetWorld()->IsPaused());
	EXPECT_EQ(GetFight()->FightState, EFightState::FS_Summary);
	EXPECT_EQ(GetFight()->GetGameInstance<UPG2GameInstance>()->GetControllerCareer()->GetLastFightResult(),
		EFightResult::EFR_Draw);
}

/** Any number in it may be any other. */
static FString Exaggerate(const FString& Json, FRandomStream& Random)
{
	const TCHAR* const Numbers[] = {
		TEXT("0"), TEXT("-1"), TEXT("255"), TEXT("2147483647"), TEXT("-2147483648"), TEXT("1e30"), TEXT("null")};
	FString Result;
	for (int32 Index = 0; Index < Json.Len(); ++Index)
	{
		const bool bBegins = Index > 0 && FString(TEXT(":[,")).Find(Json.Mid(Index - 1, 1)) != INDEX_NONE;
		int32 End = Index;
		while (bBegins && FString(TEXT("-.0123456789")).Find(Json.Mid(End, 1)) != INDEX_NONE)
			++End;
		if (End == Index || Random.RandHelper(4) > 0)
		{
			Result += Json.Mid(Index, 1);
			continue;
		}
		Result += Numbers[Random.RandHelper(std::size(Numbers))];
		Index = End - 1;
	}
	return Result;
}

TEST_F(LyingPartner, AnybodyCanBoxWhateverIsToldOfHim)
{
	for (int32 Session = 0; Session < GetSessions(); ++Session)
	{
		SCOPED_TRACE(Session);
		Game.Stop();
		Port = FLocalPort::FindFree();
		const UPG2GameInstance& Instance =
			*Game.Start<UPG2GameInstance>(Ring + FString::Printf(TEXT("?Listen?Port=%d"), Port));
		FLiar Guest(Session);
		ASSERT_TRUE(Guest.Connect(Port));
		ASSERT_TRUE(WaitFor(Guest, FString(), [&] { return Guest.IsHeard(); }));
		LearnActors(Guest);
		const FString True = WriteJsonObjectText(OthersProfile::MakeOwn(*Instance.GetPlayerProfile()));
		GetFight()->SetOpponentFighter(PackJson(ParseJsonObjectText(Exaggerate(True, Guest.Random))));
		GetFight()->ChangeFightState(EFightState::FS_Greeting);
		for (int32 Moment = 0; Moment < 50 && GetFight(); ++Moment)
		{
			Guest.LieAboutCalls(1);
			PassFrames(Guest, 3);
		}
	}
}
