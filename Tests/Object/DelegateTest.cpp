#include "Object/StrongObjectPtr.h"
#include "Object/TestObjects.h"

#include <gtest/gtest.h>

/** Handlers add a letter to the log, which then shows who was called in which order. */
class Delegates : public testing::Test
{
protected:
	std::string Log;
	TMulticastDelegate<void(int32)> Event;
	TStrongObjectPtr<UTestListener> Listener{NewObject<UTestListener>()};

	auto Write(char Letter)
	{
		return [this, Letter](int32) { Log += Letter; };
	}
};

TEST_F(Delegates, CallTheNewestFirst)
{
	Event.AddLambda(Write('a'));
	const FDelegateHandle B = Event.AddLambda(Write('b'));
	Event.AddLambda(Write('c'));
	Event.Broadcast(1);
	EXPECT_TRUE(Event.Remove(B));
	EXPECT_FALSE(Event.Remove(B));
	Event.Broadcast(1);
	EXPECT_EQ(Log, "cbaca");
}

TEST_F(Delegates, AllowChangesWhileTheyBroadcast)
{
	FDelegateHandle Self;
	const FDelegateHandle First = Event.AddLambda(Write('a'));
	Event.AddLambda(Write('b'));
	Self = Event.AddLambda(
		[&](int32 Depth)
		{
			Log += 'c';
			Event.Remove(Self);
			Event.Remove(First);
			Event.AddLambda(Write('d'));
			if (Depth > 0)
				Event.Broadcast(Depth - 1);
		});
	Event.Broadcast(0);
	EXPECT_EQ(Log, "cb");
	Event.Broadcast(0);
	EXPECT_EQ(Log, "cbdb");
}

TEST_F(Delegates, BroadcastAgainFromAHandler)
{
	Event.AddLambda(Write('a'));
	Event.AddLambda(
		[&](int32 Depth)
		{
			Log += 'b';
			if (Depth > 0)
				Event.Broadcast(Depth - 1);
		});
	Event.Broadcast(2);
	EXPECT_EQ(Log, "bbbaaa");
}

TEST_F(Delegates, SurviveTheirOwnDestruction)
{
	auto Owned = std::make_unique<TMulticastDelegate<void(int32)>>();
	Owned->AddLambda(Write('a'));
	Owned->AddLambda(
		[&](int32)
		{
			Owned.reset();
			Log += 'b';
		});
	Owned->Broadcast(1);
	EXPECT_EQ(Log, "b");

	FSimpleDelegate Single;
	Single.BindLambda(
		[&, Kept = std::string("still here")]
		{
			Single.BindLambda([&] { Log += 'd'; });
			Log += Kept;
		});
	Single.Execute();
	Single.Execute();
	EXPECT_EQ(Log, "bstill hered");
}

TEST_F(Delegates, SkipAndDropDeadObjects)
{
	UTestListener* Dying = NewObject<UTestListener>();
	Event.AddUObject(Listener.Get(), &UTestListener::Add, 100);
	Event.AddUObject(Dying, &UTestListener::Add, 100);
	Event.AddWeakLambda(Dying, Write('x'));
	// Runs first, and so decides over those before it.
	Event.AddLambda([&](int32) { Dying->MarkPendingKill(); });
	Event.Broadcast(1);
	EXPECT_EQ(Listener->Sum, 101);
	EXPECT_EQ(Dying->Sum, 0);
	EXPECT_EQ(Log, "");
	EXPECT_EQ(Event.RemoveAll(Dying), 0);
	EXPECT_EQ(Event.RemoveAll(Listener.Get()), 1);

	TSharedPtr<FString> Text = MakeShared<FString>();
	TDelegate<int32()> Length;
	Length.BindSP(Text, &FString::Len);
	EXPECT_EQ(Length.Execute(), 0);
	Text.Reset();
	EXPECT_FALSE(Length.IsBound());
	EXPECT_FALSE(Length.ExecuteIfBound());
}

TEST_F(Delegates, ForgetTheDeadThoughNobodyBroadcasts)
{
	constexpr int32 Screens = 1000;
	const auto Kept = std::make_shared<int32>();
	for (int32 Screen = 0; Screen < Screens; ++Screen)
	{
		UTestListener* Dying = NewObject<UTestListener>();
		Event.AddWeakLambda(Dying, [Kept](int32) {});
		Dying->MarkPendingKill();
	}
	EXPECT_LT(Kept.use_count(), Screens / 10);
}

TEST_F(Delegates, BindByNameOnce)
{
	FTestEvent Dynamic;
	Dynamic.AddDynamic(Listener.Get(), &UTestListener::OnEvent);
	Dynamic.AddUniqueDynamic(Listener.Get(), &UTestListener::OnEvent);
	EXPECT_TRUE(Dynamic.IsAlreadyBound(Listener.Get(), &UTestListener::OnEvent));
	Dynamic.Broadcast(3, TEXT("Hook"));
	EXPECT_EQ(Listener->Sum, 3);
	EXPECT_EQ(Listener->Text, TEXT("Hook"));

	Dynamic.RemoveDynamic(Listener.Get(), &UTestListener::OnEvent);
	EXPECT_FALSE(Dynamic.IsBound());

	// Neither is there such a function, nor does the other one take these arguments.
	Dynamic.AddUFunction(Listener.Get(), TEXT("Nothing"));
	Dynamic.AddUFunction(Listener.Get(), TEXT("GetSum"));
	EXPECT_FALSE(Dynamic.IsBound());

	FTestQuestion Question;
	Question.BindDynamic(Listener.Get(), &UTestListener::GetSum);
	EXPECT_EQ(Question.Execute(), 3);
}
