#include "HUD/TWHUDScrollbox.h"
#include "Object/StrongObjectPtr.h"

#include "Core/Clock.h"
#include "HUD/HUDFixture.h"

namespace
{
constexpr float Step = 1.0f / 60.0f;

/** A window of 100 x 300 onto ten items of 100 pixels each, and a finger on it. */
struct FListWithFinger : FNoncopyable
{
	const TStrongObjectPtr<UTWHUDScrollbox> Box{UTWHUDScrollbox::Create(nullptr)};
	FFocusHandle Touch;

	FListWithFinger()
	{
		UTestHUDObject::Log.Empty();
		FClock::Stop(FDateTime(2024, 1, 1));
		Box->SetSize({100.0f, 300.0f});
		Box->ScrollArea->SetSize({100.0f, 1000.0f});
		for (int32 Index = 0; Index < 10; ++Index)
			UTestHUDObject::Create(Box->ScrollArea, *FString::FromInt(Index), {0.0f, Index * 100.0f}, {100.0f, 100.0f});
	}
	~FListWithFinger() { FClock::Restart(); }

	float GetOffset() const { return Box->ScrollArea->GetPosition().Y; }

	void Wait(float Seconds)
	{
		for (float Passed = 0.0f; Passed < Seconds - Step / 2.0f; Passed += Step)
		{
			FClock::Advance(FTimespan::FromSeconds(Step));
			Box->Tick(Step);
		}
	}
	void Press(float Y)
	{
		Touch.Position = Touch.StartPosition = {50.0f, Y};
		Box->OnTouchBegan(Touch);
	}
	/** Moves evenly. */
	void Drag(float Y, float Seconds)
	{
		const float From = Touch.Position.Y;
		const int32 Steps = FMath::Max(1, FMath::RoundToInt(Seconds / Step));
		for (int32 Index = 1; Index <= Steps; ++Index)
		{
			Wait(Step);
			Touch.Position.Y = FMath::Lerp(From, Y, static_cast<float>(Index) / static_cast<float>(Steps));
			Box->OnTouchMoved(Touch);
		}
	}
	void Release() { Box->OnTouchEnded(Touch); }
	FString TakeLog()
	{
		const FString Log = UTestHUDObject::Log.TrimEnd();
		UTestHUDObject::Log.Empty();
		return Log;
	}
};
}

TEST(Scrollbox, ComesToRestWhereItShould)
{
	const struct
	{
		const char* Name;
		TFunction<void(FListWithFinger&)> Play;
		float Expected;
		float Tolerance = 0.0f;
	} Cases[] = {
		{"dragged slowly", [](FListWithFinger& L) { L.Press(250), L.Drag(100, 1), L.Wait(1), L.Release(); }, -150, 1},
		{"thrown", [](FListWithFinger& L) { L.Press(250), L.Drag(150, 0.2f), L.Release(); }, -225, 10},
		{"thrown far", [](FListWithFinger& L) { L.Press(250), L.Drag(50, 0.05f), L.Release(); }, -700},
		{"pulled beyond the start", [](FListWithFinger& L) { L.Press(50), L.Drag(130, 0.5f), L.Release(); }, 0},
		{"pages, released between them",
			[](FListWithFinger& L) { L.Box->SetPageSize(100), L.Press(250), L.Drag(110, 1), L.Wait(1), L.Release(); },
			-100},
		{"pages, the finger is taken away between them",
			[](FListWithFinger& L)
			{ L.Box->SetPageSize(100), L.Press(250), L.Drag(110, 1), L.Box->OnTouchCancelled(L.Touch); },
			-100},
		{"pages that attract, pulled beyond the start",
			[](FListWithFinger& L)
			{ L.Box->SetPageSize(100), L.Box->SetPageMagnet(0.6f), L.Press(50), L.Drag(80, 0.5f), L.Release(); },
			0},
		{"pages that attract, pulled beyond the end",
			[](FListWithFinger& L)
			{
				L.Box->SetPageSize(100), L.Box->SetPageMagnet(0.6f), L.Box->SetScrollFraction(1);
				L.Press(80), L.Drag(50, 0.5f), L.Release();
			},
			-700},
		{"pages, thrown",
			[](FListWithFinger& L) { L.Box->SetPageSize(100), L.Press(250), L.Drag(150, 0.2f), L.Release(); }, -200},
		{"sent to a page", [](FListWithFinger& L) { L.Box->SetPageSize(300), L.Box->ScrollToIndex(2); }, -600},
		{"by the wheel",
			[](FListWithFinger& L) { L.Box->ScrollBy(1), L.Wait(0.05f), L.Box->ScrollBy(1), L.Box->ScrollBy(1); },
			-180},
		{"pages, by the wheel", [](FListWithFinger& L) { L.Box->SetPageSize(100), L.Box->ScrollBy(3); }, -300},
		{"sent beyond the end", [](FListWithFinger& L) { L.Box->AnimateToDistance(5000); }, -700},
		{"set to a part", [](FListWithFinger& L) { L.Box->SetScrollFraction(0.5f); }, -350},
		{"caught on its way",
			[](FListWithFinger& L) { L.Box->AnimateToDistance(400), L.Wait(0.1f), L.Press(100), L.Release(); }, -220,
			5},
		{"dragging is off",
			[](FListWithFinger& L) { L.Box->SetDragEnabled(false), L.Press(250), L.Drag(100, 0.5f), L.Release(); }, 0},
		{"everything fits",
			[](FListWithFinger& L) {
				L.Box->ScrollArea->SetSize({100, 200}), L.Press(250), L.Drag(100, 0.5f), L.Release();
			},
			0},
		{"moves by itself",
			[](FListWithFinger& L) { L.Box->SetAutoScrollSpeed(50), L.Wait(2), L.Box->SetAutoScrollSpeed(0); }, -100,
			0.1f},
	};
	for (const auto& Case : Cases)
	{
		FListWithFinger List;
		Case.Play(List);
		List.Wait(3.0f);
		EXPECT_NEAR(List.GetOffset(), Case.Expected, Case.Tolerance) << Case.Name;
	}
}

TEST(Scrollbox, StretchesAtTheEnds)
{
	FListWithFinger List;
	List.Press(50);
	List.Drag(130, 0.5f);
	EXPECT_NEAR(List.GetOffset(), 20.0f, 0.01f);
	List.Release();
	List.Wait(0.2f);
	EXPECT_EQ(List.GetOffset(), 0.0f);

	List.Box->SetScrollFraction(1.0f);
	List.Press(200);
	List.Drag(120, 0.5f);
	EXPECT_NEAR(List.GetOffset(), -720.0f, 0.01f);
	List.Box->SetElastic(false);
	List.Drag(119, Step);
	EXPECT_EQ(List.GetOffset(), -700.0f);
}

TEST(Scrollbox, PassesTapsOnButNotDrags)
{
	FListWithFinger List;
	List.Press(150);
	EXPECT_TEXT(List.TakeLog(), TEXT(""));
	List.Release();
	EXPECT_TEXT(List.TakeLog(), TEXT("1+ 1-"));

	List.Press(150);
	List.Wait(0.1f);
	EXPECT_TEXT(List.TakeLog(), TEXT("1+"));
	List.Drag(155, Step);
	EXPECT_TEXT(List.TakeLog(), TEXT("1~"));
	List.Drag(144, Step);
	EXPECT_TEXT(List.TakeLog(), TEXT("1x"));
	EXPECT_EQ(List.GetOffset(), -6.0f);
	List.Release();
	EXPECT_TEXT(List.TakeLog(), TEXT(""));

	// Whoever slides off it aside has changed his mind.
	List.Press(150);
	List.Wait(0.1f);
	List.Touch.Position.X = 500.0f;
	List.Release();
	EXPECT_TEXT(List.TakeLog(), TEXT("1+ 1x"));
}

TEST(Scrollbox, PressesNothingThatHasGoneUnderTheFinger)
{
	const struct
	{
		const char* Name;
		void (*Happen)(UTWHUDObject& Screen, UTWHUDScrollbox& Box);
	} Cases[] = {
		{"the item is sold out", [](UTWHUDObject&, UTWHUDScrollbox& Box) { Box.ScrollArea->GetChild(1)->Disable(); }},
		{"the screen is left", [](UTWHUDObject& Screen, UTWHUDScrollbox&) { Screen.bInputEnabled = false; }},
		{"something comes up in front",
			[](UTWHUDObject& Screen, UTWHUDScrollbox&) {
				UTestHUDObject::Create(&Screen, TEXT("Popup"), {0.0f, 0.0f}, {100.0f, 300.0f});
			}},
	};
	for (const auto& Case : Cases)
	{
		for (const bool bHeld : {false, true})
		{
			FListWithFinger List;
			const TStrongObjectPtr<UTWHUDObject> Screen(UTWHUDObject::Create(nullptr));
			List.Box->SetParent(Screen.Get());
			List.Press(150);
			List.Wait(bHeld ? 0.1f : 0.0f);
			Case.Happen(*Screen, *List.Box);
			List.Release();
			EXPECT_TEXT(List.TakeLog(), bHeld ? TEXT("1+ 1x") : TEXT("")) << Case.Name;
		}
	}
}

TEST(Scrollbox, PressesNothingThatRollsBy)
{
	FListWithFinger List;
	const auto ThrowAndTap = [&List](float Way, float SecondsBetween)
	{
		List.Press(150);
		List.Drag(150 + Way, 0.1f);
		List.Release();
		List.Wait(SecondsBetween);
		List.Press(150);
		List.Release();
		return List.TakeLog().Len() > 0;
	};
	EXPECT_FALSE(ThrowAndTap(-100, 0.1f));
	const float Stopped = List.GetOffset();
	List.Wait(1.0f);
	EXPECT_EQ(List.GetOffset(), Stopped);
	EXPECT_TRUE(ThrowAndTap(-100, 1.0f));
	// At its end it stands still at once.
	EXPECT_TRUE(ThrowAndTap(2000, 0.2f));
}

TEST(Scrollbox, TellsOfPages)
{
	FListWithFinger List;
	TArray<int32> Pages;
	List.Box->SetPageSize(300);
	List.Box->OnPageChanged.BindLambda([&](UTWHUDScrollbox*, int32 Page) { Pages.Add(Page); });
	List.Box->ScrollToIndex(2);
	List.Wait(2.0f);
	EXPECT_EQ(Pages, TArray<int32>({1, 2}));
}

TEST(Scrollbox, GoesRoundWithoutEnd)
{
	FListWithFinger List;
	List.Box->SetLooping(true);
	for (int32 Round = 0; Round < 7; ++Round)
	{
		List.Press(250);
		List.Drag(50, 0.5f);
		List.Wait(1.0f);
		List.Release();
		List.Wait(1.0f);
	}
	// 1400 pixels on, it is the same as after 400.
	EXPECT_NEAR(List.GetOffset(), -400.0f, 1.0f);
	for (float Y = 50.0f; Y < 300.0f; Y += 100.0f)
	{
		List.Press(Y);
		List.Release();
	}
	EXPECT_TEXT(List.TakeLog(), TEXT("4+ 4- 5+ 5- 6+ 6-"));
}

TEST(Scrollbox, TheWheelTurnsARingTheShortWay)
{
	FListWithFinger List;
	List.Box->SetLooping(true);
	List.Box->SetPageSize(100);
	int32 Pages = 0;
	List.Box->OnPageChanged.BindLambda([&](UTWHUDScrollbox*, int32) { ++Pages; });
	for (const float Notches : {-1.0f, 1.0f, 1.0f})
	{
		List.Box->ScrollBy(Notches);
		List.Wait(2.0f);
	}
	EXPECT_EQ(List.GetOffset(), -100.0f);
	// The first page is also the one behind the last.
	EXPECT_LE(Pages, 5);
}

TEST(Scrollbox, DrawsAFingerToPages)
{
	const struct
	{
		float Magnet;
		float Drag;
		float Expected;
	} Cases[] = {{0.0f, 120.0f, -120.0f}, {1.0f, 120.0f, -100.0f}, {1.0f, 180.0f, -200.0f}, {2.0f, 120.0f, -100.0f}};
	for (const auto& Case : Cases)
	{
		FListWithFinger List;
		List.Box->SetPageSize(100);
		List.Box->SetPageMagnet(Case.Magnet);
		List.Press(250);
		List.Drag(250 - Case.Drag, 0.5f);
		EXPECT_NEAR(List.GetOffset(), Case.Expected, 0.01f) << Case.Magnet << " " << Case.Drag;
	}
	FListWithFinger List;
	List.Box->SetPageSize(100);
	List.Box->SetPageMagnet(0.5f);
	List.Press(250);
	List.Drag(130, 0.5f);
	EXPECT_GT(List.GetOffset(), -120.0f);
	EXPECT_LT(List.GetOffset(), -100.0f);
}
