#include "Core/Clock.h"
#include "Core/Console.h"
#include "Net/NetActors.h"
#include "Net/NetDriver.h"
#include "Net/NetMessage.h"
#include "Net/NetUrl.h"
#include "Object/StrongObjectPtr.h"
#include "Support/GameFixture.h"
#include "Support/LocalPort.h"
#include "World/EngineUtils.h"
#include "World/LevelFile.h"
#include "World/PlayerController.h"
#include "World/WorldSettings.h"

#include <random>

/** A host and a guest in one program, each in his own world. */
class TwoMachines : public testing::Test
{
protected:
	static constexpr float FrameTime = 0.01f;

	FGameFixture Game;
	const uint16 Port = FLocalPort::FindFree();
	const FString Address = FString::Printf(TEXT("127.0.0.1:%d"), Port);
	FString Level;
	UWorld* Host = nullptr;
	TStrongObjectPtr<UWorld> Guest;
	TSharedPtr<FNetDriver> Knocking;

	void SetUp() override
	{
		FClock::Stop(FClock::GetUtc());
		Level = Game.WriteLevel(TEXT("Hall"), R"({ "gameMode": "NetGameMode" })");
		Game.Start(Level + FString::Printf(TEXT("?Listen?Port=%d"), Port));
		Host = Game.GetWorld();
	}
	void TearDown() override
	{
		IConsoleManager::Get().FindConsoleVariable(TEXT("net.Loss"))->Set(0);
		IConsoleManager::Get().FindConsoleVariable(TEXT("net.Delay"))->Set(0);
		if (Guest)
			Guest->Close(EEndPlayReason::Quit);
		FClock::Restart();
	}

	bool RunUntil(TFunctionRef<bool()> IsDone, int32 MostFrames = 5000)
	{
		for (int32 Frame = 0; Frame < MostFrames && !IsDone(); ++Frame)
		{
			Host->Tick(FrameTime);
			if (Guest)
				Guest->Tick(FrameTime);
			else if (Knocking)
				Knocking->Receive();
			FClock::Advance(FTimespan::FromSeconds(FrameTime));
		}
		return IsDone();
	}
	void PassFrames(int32 Count)
	{
		RunUntil([] { return false; }, Count);
	}

	bool Join(int32 LoadingFrames = 0)
	{
		Knocking = FNetDriver::Join(Address);
		FLevelFile File;
		if (!RunUntil([this] { return Knocking->IsReady(); }) || !File.Load(Knocking->GetLevel()))
			return false;
		const TSharedPtr<FNetDriver> Loading = std::exchange(Knocking, nullptr);
		PassFrames(LoadingFrames);
		EXPECT_NEAR(Host->GetNetDriver()->GetLoadingTime(), LoadingFrames * FrameTime, 0.1);
		UGameInstance* Instance = NewObject<UGameInstance>();
		UWorld* World = NewObject<UWorld>(Instance);
		World->Open(Instance, File, FString(), Loading);
		Guest.Reset(World);
		return true;
	}

	/** In the language of these machines. */
	void TalkNonsense(FNetSocket& Liar)
	{
		std::mt19937 Random(5);
		for (int32 Message = 0; Message < 2000; ++Message)
		{
			FNetEvent Event;
			while (Liar.Poll(Event))
			{
			}
			TArray<uint8> Bytes;
			Bytes.SetNum(static_cast<int32>(1 + Random() % 60));
			for (uint8& Byte : Bytes)
				Byte = static_cast<uint8>(Random());
			Bytes[0] %= 6;
			Liar.Send(0, Bytes, Message % 2 == 0);
			if (Message % 50 == 0)
				PassFrames(2);
		}
	}

	/** The pawn of the host's player comes first. */
	static ANetPawn* FindPawn(const UWorld* World, int32 Index)
	{
		TArray<ANetPawn*> Pawns;
		for (TActorIterator<ANetPawn> Pawn(World); Pawn; ++Pawn)
			Pawns.Add(*Pawn);
		return Pawns.IsValidIndex(Index) ? Pawns[Index] : nullptr;
	}
};

TEST_F(TwoMachines, TheGuestSeesWhatTheHostDecides)
{
	FindPawn(Host, 0)->Points = 5;
	ASSERT_TRUE(Join());
	ANetPawn* Theirs = FindPawn(Guest.Get(), 0);
	ANetPawn* Own = FindPawn(Guest.Get(), 1);
	ASSERT_TRUE(Theirs && Own);
	EXPECT_EQ(Theirs->Points, 5);
	EXPECT_EQ(Host->GetNetMode(), NM_ListenServer);
	EXPECT_EQ(Guest->GetNetMode(), NM_Client);
	EXPECT_EQ(Theirs->GetLocalRole(), ROLE_SimulatedProxy);
	EXPECT_EQ(Own->GetLocalRole(), ROLE_AutonomousProxy);
	EXPECT_EQ(Own->GetController(), Guest->GetFirstPlayerController());

	ANetPawn* Decided = FindPawn(Host, 0);
	Decided->Motto = TEXT("Never down");
	Decided->Rival = FindPawn(Host, 1);
	Decided->Steps = {FVector(1.0f, 2.0f, 3.0f)};
	Decided->Secret = 7;
	Host->GetWorldSettings()->TimeDilation = 0.5f;
	EXPECT_TRUE(RunUntil([&] { return Theirs->Steps.Num() == 1 && Theirs->Rival == Own; }));
	EXPECT_TEXT(Theirs->Motto, TEXT("Never down"));
	EXPECT_EQ(Theirs->Journal.Num(), 1);
	EXPECT_EQ(Theirs->Secret, 0);
	EXPECT_EQ(Guest->GetWorldSettings()->TimeDilation, 0.5f);

	Theirs->Points = 100;
	Theirs->Motto = TEXT("Down");
	EXPECT_TRUE(RunUntil([&] { return Theirs->Points == 5; }));
	EXPECT_EQ(Theirs->Journal.Num(), 2) << "Whoever follows the motto has to hear that it is the old one.";

	Host->SpawnActor<ANetPawn>();
	EXPECT_TRUE(RunUntil([&] { return FindPawn(Guest.Get(), 2) != nullptr; }));
	FindPawn(Host, 2)->Destroy();
	EXPECT_TRUE(RunUntil([&] { return FindPawn(Guest.Get(), 2) == nullptr; }));
}

TEST_F(TwoMachines, CallsRunWhereTheyBelong)
{
	ASSERT_TRUE(Join());
	ANetPawn* const HostsOwn = FindPawn(Host, 0);
	ANetPawn* const GuestsAtHost = FindPawn(Host, 1);
	ANetPawn* const HostsAtGuest = FindPawn(Guest.Get(), 0);
	ANetPawn* const GuestsOwn = FindPawn(Guest.Get(), 1);

	GuestsOwn->ServerAsk(3, TEXT("please"));
	GuestsOwn->ServerAsk(-1, TEXT("what nobody may"));
	GuestsOwn->ServerRule();
	GuestsOwn->MultiShout(9);
	HostsAtGuest->ServerAsk(4, TEXT("for somebody else"));
	HostsOwn->Points = 2;
	GuestsAtHost->ClientHear(HostsOwn, 0.5f);
	HostsOwn->ClientHear(nullptr, 1.0f);
	HostsOwn->MultiShout(1);
	HostsOwn->ServerRule();
	EXPECT_TRUE(RunUntil([&] { return HostsAtGuest->Journal.Num() == 1 && GuestsAtHost->Journal.Num() == 1; }));
	PassFrames(100);

	const auto Read = [](const ANetPawn* Pawn) { return FString::Join(Pawn->Journal, TEXT(", ")); };
	EXPECT_TEXT(Read(GuestsAtHost), TEXT("ask 3 please"));
	EXPECT_TEXT(Read(HostsOwn), TEXT("hear -1 1.0, shout 1, rule"));
	EXPECT_TEXT(Read(HostsAtGuest), TEXT("shout 1"));
	EXPECT_TRUE(Read(GuestsOwn).StartsWith(TEXT("hear "))) << Read(GuestsOwn).ToUtf8();
	EXPECT_EQ(GuestsOwn->Journal.Num(), 1);
}

TEST_F(TwoMachines, ABadLineLosesNoCallAndMixesNone)
{
	ASSERT_TRUE(Join());
	IConsoleManager::Get().FindConsoleVariable(TEXT("net.Loss"))->Set(20);
	IConsoleManager::Get().FindConsoleVariable(TEXT("net.Delay"))->Set(30);
	ANetPawn* Shown = FindPawn(Guest.Get(), 0);
	constexpr int32 Calls = 200;
	for (int32 Number = 0; Number < Calls; ++Number)
	{
		FindPawn(Host, 0)->MultiShout(Number);
		PassFrames(1);
	}
	ASSERT_TRUE(RunUntil([&] { return Shown->Journal.Num() >= Calls; }));
	for (int32 Number = 0; Number < Calls; ++Number)
		EXPECT_TEXT(Shown->Journal[Number], FString::Printf(TEXT("shout %d"), Number));
}

TEST_F(TwoMachines, ALineThatIsBackWithinTenSecondsHasLostNobody)
{
	ASSERT_TRUE(Join());
	ANetPawn* Shown = FindPawn(Guest.Get(), 0);
	IConsoleVariable& Loss = *IConsoleManager::Get().FindConsoleVariable(TEXT("net.Loss"));
	constexpr int32 Calls = 19, FramesBetween = 50;
	Loss.Set(100);
	for (int32 Number = 0; Number < Calls; ++Number)
	{
		FindPawn(Host, 0)->MultiShout(Number);
		PassFrames(FramesBetween);
	}
	Loss.Set(0);
	EXPECT_TRUE(RunUntil([&] { return Shown->Journal.Num() == Calls; }));
	EXPECT_TRUE(FindPawn(Host, 1)->GetController());
}

TEST_F(TwoMachines, WhoLoadsSlowlyIsWaitedForAndStays)
{
	constexpr int32 SlowLoading = 1500, LongPlay = 6000, FramesBetween = 50;
	ASSERT_TRUE(Join(SlowLoading));
	IConsoleManager::Get().FindConsoleVariable(TEXT("net.Loss"))->Set(20);
	ANetPawn* Shown = FindPawn(Guest.Get(), 0);
	constexpr int32 Calls = LongPlay / FramesBetween;
	for (int32 Number = 0; Number < Calls; ++Number)
	{
		FindPawn(Host, 0)->MultiShout(Number);
		PassFrames(FramesBetween);
	}
	EXPECT_TRUE(RunUntil([&] { return Shown->Journal.Num() == Calls; }));
	EXPECT_TRUE(FindPawn(Host, 1)->GetController());
	EXPECT_EQ(Host->GetNetDriver()->GetLoadingTime(), 0.0);
}

TEST_F(TwoMachines, StrangersAndRandomBytesChangeNothing)
{
	ASSERT_TRUE(Join());
	ANetPawn* Own = FindPawn(Guest.Get(), 1);
	const int32 Actors = Host->GetActors().Num();

	const TSharedPtr<FNetDriver> Third = FNetDriver::Join(Address);
	EXPECT_TRUE(RunUntil(
		[&]
		{
			Third->Receive();
			return Third->HasFailed();
		}));
	FLocalPort::SendRandomBytes(Port, 2000);
	const TUniquePtr<FNetSocket> Liar = FNetSocket::Connect(Address);
	TalkNonsense(*Liar);

	Own->ServerAsk(1, TEXT("still here"));
	EXPECT_TRUE(RunUntil([&] { return FindPawn(Host, 1)->Journal.Num() == 1; }));
	EXPECT_EQ(Host->GetActors().Num(), Actors);
}

TEST_F(TwoMachines, AGuestWhoTalksNonsenseHarmsNobody)
{
	FindPawn(Host, 0)->Points = 5;
	TUniquePtr<FNetSocket> Liar = FNetSocket::Connect(Address);
	FNetMessage Greeting(ENetMessage::Greeting);
	FString Text = FNetDriver::GetGreeting();
	Greeting << Text;
	bool bConnected = false;
	ASSERT_TRUE(RunUntil(
		[&]
		{
			FNetEvent Event;
			bConnected |= Liar->Poll(Event);
			return bConnected;
		}));
	Liar->Send(0, Greeting, true);
	ASSERT_TRUE(RunUntil(
		[&]
		{
			FNetEvent Event;
			Liar->Poll(Event);
			return FindPawn(Host, 1) != nullptr;
		}));

	TalkNonsense(*Liar);
	EXPECT_EQ(FindPawn(Host, 0)->Points, 5);
	EXPECT_TRUE(FindPawn(Host, 0)->Journal.IsEmpty());
	Liar.Reset();
	EXPECT_TRUE(RunUntil([&] { return !FindPawn(Host, 1)->GetController(); }));
	EXPECT_TRUE(Join());
}

TEST_F(TwoMachines, WhoSpeaksAnotherLanguageStaysOutside)
{
	const FNetClass& Spoken = FNetClass::Of(ANetPawn::StaticClass());
	FNetClass Other = Spoken;
	EXPECT_EQ(Other.GetChecksum(), Spoken.GetChecksum());
	Other.Calls.RemoveAt(0);
	EXPECT_NE(Other.GetChecksum(), Spoken.GetChecksum());
	Other = Spoken;
	std::swap(Other.Members[0], Other.Members[1]);
	EXPECT_NE(Other.GetChecksum(), Spoken.GetChecksum());

	const TUniquePtr<FNetSocket> Stranger = FNetSocket::Connect(Address);
	FNetMessage Greeting(ENetMessage::Greeting);
	FString Text = FNetDriver::GetGreeting() + TEXT("0");
	Greeting << Text;
	bool bAnswered = false;
	const auto Speak = [&]
	{
		FNetEvent Event;
		while (Stranger->Poll(Event))
		{
			if (Event.Kind == FNetEvent::Connected)
				Stranger->Send(0, Greeting, true);
			bAnswered |= Event.Kind == FNetEvent::Message;
		}
		return bAnswered;
	};
	ASSERT_TRUE(RunUntil(Speak));
	EXPECT_EQ(FindPawn(Host, 1), nullptr);
}

TEST_F(TwoMachines, WhoIsLeftAloneKeepsTheLevel)
{
	ASSERT_TRUE(Join());
	bool bTold = false;
	Host->OnConnectionLost.AddLambda([&] { bTold = true; });
	Guest->LeaveNetGame();
	EXPECT_TRUE(FindPawn(Guest.Get(), 0)->HasAuthority());
	EXPECT_EQ(Guest->GetNetMode(), NM_Standalone);
	EXPECT_TRUE(RunUntil([&] { return bTold; }));
	EXPECT_FALSE(FindPawn(Host, 1) && FindPawn(Host, 1)->GetController());
	// There is room for the next one.
	Guest->Close(EEndPlayReason::Quit);
	Guest.Reset();
	EXPECT_TRUE(Join());
}

TEST_F(TwoMachines, NobodyWaitsWhereNobodyCanJoin)
{
	GEngine->SetClientTravel(Host, *(Level + TEXT("?Listen?Port=0")));
	Game.Tick(FrameTime);
	EXPECT_NE(Game.GetWorld()->GetMapName(), Level);
}

TEST(NetUrl, TellsMachinesFromLevels)
{
	const TPair<const TCHAR*, bool> Cases[] = {{TEXT("127.0.0.1"), true}, {TEXT("192.168.0.5:7777"), true},
		{TEXT("localhost"), true}, {TEXT("ring.example:80"), true}, {TEXT("gamebox.local"), true},
		{TEXT("/Game/Maps/Ring.Ring"), false}, {TEXT("0.0.0.0 -game"), true}, {TEXT("Level04GymLow__p"), false},
		{TEXT("/Game/Maps/Menu_Back"), false}, {TEXT(""), false}, {TEXT("1.2.3"), false}};
	for (const auto& [Name, bMachine] : Cases)
		EXPECT_EQ(FNetUrl::IsAddress(Name), bMachine) << FString(Name).ToUtf8();
	const FString Options = TEXT("Round=3?Listen= -game");
	EXPECT_TRUE(FNetUrl::HasOption(Options, TEXT("Listen")));
	EXPECT_FALSE(FNetUrl::HasOption(Options, TEXT("game")));
	EXPECT_TEXT(FNetUrl::GetOption(Options, TEXT("Round")), TEXT("3"));
}
