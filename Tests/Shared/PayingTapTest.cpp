#include "Core/Clock.h"
#include "Shared/PayingTap.h"

/** Each tap may change what the player sees, if it counts. */
class PayingTap : public testing::Test
{
protected:
	static constexpr double TouchTime = 0.08;
	const FVector2D Here{0.0f, 0.0f}, Elsewhere{300.0f, 0.0f};

	PayingTap() { FClock::Stop(FClock::GetUtc()); }
	~PayingTap() override { FClock::Restart(); }

	static void ChangeNothing() {}
	static void Wait(double Seconds) { FClock::Advance(FTimespan::FromSeconds(Seconds)); }
	/** Until nobody remembers a tap. */
	static void Rest() { Wait(3.0); }

	/** False if it doesn't count. */
	static bool Tap(const FVector2D& Place, void (*Change)())
	{
		FPayingTap::Touch(Place, true);
		Wait(TouchTime);
		const FPayingTap Tap(Place);
		if (!Tap.IsRepeated())
			Change();
		return !Tap.IsRepeated();
	}
	/** Whether such a tap would buy what came up at that time. */
	static bool DoesTapMean(double ShownTime, const FVector2D& Place)
	{
		EXPECT_TRUE(Tap(Place, ChangeNothing));
		const FPayingTap Tap(Place);
		return FPayingTap::IsMeantFor(ShownTime);
	}
};

TEST_F(PayingTap, CountsAsOftenAsItIsMeant)
{
	const struct
	{
		const char* What;
		void (*Change)();
		int32 Taps;
		double Interval;
		int32 Counted;
	} Cases[] = {
		{"buys three cards", FPayingTap::Note, 3, 0.4, 3},
		{"taps twice and pays once", FPayingTap::Note, 2, 0.2, 1},
		{"hammers and pays once", FPayingTap::Note, 40, 0.125, 1},
		{"knows his way", FPayingTap::NoteView, 3, 0.4, 3},
		{"opens with a double tap", FPayingTap::NoteView, 2, 0.2, 1},
		{"hammers his way through", FPayingTap::NoteView, 16, 0.125, 6},
	};
	for (const auto& Case : Cases)
	{
		Rest();
		int32 Counted = 0;
		for (int32 Index = 0; Index < Case.Taps; ++Index)
		{
			Counted += Tap(Here, Case.Change);
			Wait(Case.Interval - TouchTime);
		}
		EXPECT_EQ(Counted, Case.Counted) << Case.What;
	}
}

TEST_F(PayingTap, OpensClosesAndOpensAgain)
{
	for (const FVector2D& Place : {Here, Elsewhere, Here})
	{
		EXPECT_TRUE(Tap(Place, FPayingTap::NoteView));
		Wait(0.2);
	}
}

TEST_F(PayingTap, IsNotMeantForWhatTheOtherThumbHasOpened)
{
	for (void (*Change)() : {&ChangeNothing, &ChangeNothing, &FPayingTap::NoteView})
	{
		EXPECT_TRUE(Tap(Elsewhere, ChangeNothing));
		EXPECT_TRUE(Tap(Here, Change));
	}
	EXPECT_FALSE(Tap(Elsewhere, FPayingTap::Note));
}

TEST_F(PayingTap, IsNotMeantForWhatComesUpUnderAFinger)
{
	for (const double Held : {0.0, 2.0})
	{
		Rest();
		FPayingTap::Touch(Here, true);
		Wait(Held);
		FPayingTap::Note();
		FPayingTap::Touch(Here, false);
		EXPECT_FALSE(Tap(Here, FPayingTap::Note));
	}
}

TEST_F(PayingTap, IsNotMeantForWhatComesUpWhileBothThumbsTap)
{
	for (const FVector2D& Thumb : {Here, Elsewhere})
		EXPECT_FALSE(FPayingTap(Thumb).IsRepeated());
	Wait(0.4);
	FPayingTap::Note();
	Wait(0.4);
	for (const FVector2D& Thumb : {Here, Elsewhere})
		EXPECT_TRUE(FPayingTap(Thumb).IsRepeated());
	EXPECT_FALSE(FPayingTap(FVector2D(0.0f, 300.0f)).IsRepeated());
}

TEST_F(PayingTap, MeansWhatWasThereBeforeUntilTheFingerHasRested)
{
	Tap(Here, ChangeNothing);
	const double ShownTime = FPayingTap::GetTime();
	const struct
	{
		double Pause;
		FVector2D Place;
		bool bMeant;
	} Taps[] = {
		{0.2, Elsewhere, false},
		{0.3, Here, false},
		{0.5, Here, false},
		{0.5, Elsewhere, true},
		{1.0, Here, true},
		{0.5, Here, true},
	};
	for (const auto& Each : Taps)
	{
		Wait(Each.Pause);
		EXPECT_EQ(DoesTapMean(ShownTime, Each.Place), Each.bMeant) << Each.Pause;
	}
}

TEST_F(PayingTap, ThatComesTooEarlyIsOnlyToBeRepeated)
{
	const double ShownTime = FPayingTap::GetTime();
	for (const bool bMeant : {false, false, true, true})
	{
		Wait(0.3);
		EXPECT_EQ(DoesTapMean(ShownTime, Here), bMeant);
	}
}

TEST_F(PayingTap, CountsOnceWhileTheGameHangs)
{
	FClock::Restart();
	FPayingTap::PassFrame();
	{
		const FPayingTap Tap(Here);
		FPayingTap::Note();
	}
	FClock::Stop(FClock::GetUtc());
	Wait(0.5);
	FClock::Restart();
	FPayingTap::PassFrame();
	EXPECT_TRUE(FPayingTap(Here).IsRepeated());
}
