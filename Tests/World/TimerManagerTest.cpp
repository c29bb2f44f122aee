#include "Support/Test.h"
#include "World/TestActors.h"
#include "World/TimerManager.h"

TEST(TimerManager, FiresAtTheRightFrames)
{
	struct FCase
	{
		const char* Name;
		float Rate;
		bool bLoop;
		float FirstDelay;
		/** Of half a second each. */
		const char* Frames;
	};
	const FCase Cases[] = {
		{"once", 1.0f, false, -1.0f, ".x......"},
		{"looping", 1.0f, true, -1.0f, ".x.x.x.x"},
		{"with a first delay", 1.0f, true, 1.5f, "..x.x.x."},
		{"at once, then looping", 1.0f, true, 0.0f, "xx.x.x.x"},
		{"once, at the next update", 1.0f, false, 0.0f, "x......."},
		{"twice a frame", 0.25f, true, -1.0f, "22222222"},
		{"no rate", 0.0f, true, 0.5f, "........"},
		{"negative rate", -1.0f, false, -1.0f, "........"},
	};
	for (const FCase& Case : Cases)
	{
		FTimerManager Timers;
		FTimerHandle Handle;
		int32 Count = 0;
		Timers.SetTimer(
			Handle, [&Count] { ++Count; }, Case.Rate, Case.bLoop, Case.FirstDelay);

		std::string Frames;
		for (int32 Frame = 0; Frame < 8; ++Frame)
		{
			Count = 0;
			Timers.Tick(0.5f);
			Frames += Count == 0 ? '.' : Count == 1 ? 'x' : static_cast<char>('0' + Count);
		}
		EXPECT_EQ(Frames, Case.Frames) << Case.Name;
	}
}

TEST(TimerManager, CountsSecondsWhateverTheStep)
{
	for (const int32 FramesASecond : {10, 30, 50, 60, 120})
	{
		FTimerManager Timers;
		FTimerHandle Handle;
		int32 Count = 0;
		Timers.SetTimer(
			Handle, [&Count] { ++Count; }, 1.0f, true);
		for (int32 Frame = 0; Frame < FramesASecond * 60; ++Frame)
			Timers.Tick(1.0f / FramesASecond);
		EXPECT_EQ(Count, 60) << FramesASecond;
	}
}

TEST(TimerManager, CallbacksMaySetAndClearTimers)
{
	FTimerManager Timers;
	FTimerHandle Own, Other;
	FString Order;

	// One that starts itself anew runs once an update, however short its time.
	TFunction<void()> Restart = [&]
	{
		Order += TEXT("a");
		EXPECT_FALSE(Timers.IsTimerActive(Own));
		Timers.SetTimer(Own, Restart, 0.001f, false, 0.0f);
	};
	Timers.SetTimer(Own, Restart, 0.5f);
	Timers.SetTimer(
		Other,
		[&]
		{
			Order += TEXT("b");
			Timers.ClearTimer(Other);
			Timers.SetTimerForNextTick([&] { Order += TEXT("n"); });
		},
		0.25f, true);

	Timers.Tick(1.0f);
	EXPECT_TEXT(Order, TEXT("ba"));
	EXPECT_FALSE(Other.IsValid());
	Timers.Tick(1.0f);
	EXPECT_TEXT(Order, TEXT("bana"));
}

TEST(TimerManager, AHandleNamesOneTimer)
{
	FTimerManager OldLevel, NewLevel;
	FTimerHandle Handle, Other;
	FString Order;
	OldLevel.SetTimer(
		Handle, [&] { Order += TEXT("1"); }, 1.0f);
	OldLevel.SetTimer(
		Handle, [&] { Order += TEXT("2"); }, 1.0f);
	OldLevel.Tick(1.0f);
	EXPECT_TEXT(Order, TEXT("2"));

	OldLevel.SetTimer(
		Handle, [&] { Order += TEXT("3"); }, 1.0f);
	NewLevel.SetTimer(
		Other, [&] { Order += TEXT("4"); }, 1.0f);
	EXPECT_FALSE(NewLevel.IsTimerActive(Handle));
	NewLevel.ClearTimer(Handle);
	NewLevel.Tick(1.0f);
	EXPECT_TEXT(Order, TEXT("24"));
}

TEST(TimerManager, DeadObjectsAreLeftAlone)
{
	FTimerManager Timers;
	FTimerHandle Handle;
	UTestGameInstance* Object = NewObject<UTestGameInstance>();
	Timers.SetTimer(Handle, Object, &UTestGameInstance::Note, 1.0f, true);
	Timers.Tick(1.0f);
	EXPECT_EQ(Object->Journal.Num(), 1);

	Object->MarkPendingKill();
	Timers.Tick(1.0f);
	EXPECT_EQ(Object->Journal.Num(), 1);
	EXPECT_FALSE(Timers.IsTimerActive(Handle));
}
