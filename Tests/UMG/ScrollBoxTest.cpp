/*
 * Drives the game's scroll box with a pretended finger and checks the offsets and states it
 * reports. The fixture builds four pages side by side, 1200 wide in a view of 300, so the offset
 * ends at 900. Tests press and drag, release the finger themselves and tick the screen by hand,
 * which makes the way per frame exact.
 */
#include "UI/Widgets/WidgetFixture.h"
#include "UMG/Common/PG2ScrollBox.h"

/** Four pages of 300 by 100, of which one is seen. */
class GameScrollBoxTest : public FWidgetFixture
{
protected:
	static constexpr float Frame = 0.01f;
	UPG2ScrollBox* List = nullptr;

	virtual void SetUp() override
	{
		FWidgetFixture::SetUp();
		Show(TEXT(R"(
CanvasPanel
	PG2ScrollBox List  [Offsets=50,0,300,100]  Orientation=Orient_Horizontal
		SizeBox        WidthOverride=300
		SizeBox        WidthOverride=300
		SizeBox        WidthOverride=300
		SizeBox Last   WidthOverride=300
)"));
		List = Find<UPG2ScrollBox>(TEXT("List"));
	}

	// Moves to the left, as X falls by a positive Step with one tick for each place. From 340 to
	// 240 by 20 the finger visits six places, both ends included.
	void MoveFinger(float FromX, float ToX, float Step)
	{
		for (float X = FromX; X >= ToX; X -= Step)
		{
			Screen.MovePointer(0, {X, 50});
			Screen.Tick(Frame);
		}
	}
	// Leaves the finger down; the test has to release it.
	void Drag(float FromX, float ToX, float Step)
	{
		Screen.PressPointer(0, {FromX, 50});
		MoveFinger(FromX, ToX, Step);
	}
};

TEST_F(GameScrollBoxTest, SaysWhereItIsAndHowFarThePlayerMovedIt)
{
	// The list begins at 50 and is 300 wide, so its middle is 50 + 150 = 200 and its right edge
	// 350.
	EXPECT_EQ(List->GetCachedLeftXPosition(), 50.0f);
	EXPECT_EQ(List->GetCachedMiddleXPosition(), 200.0f);
	EXPECT_EQ(List->GetCachedRightXPosition(), 350.0f);
	EXPECT_EQ(List->GetSize(), FVector2D(300, 100));

	Drag(340, 240, 20);
	EXPECT_TRUE(List->GetIsScrolling() && !List->GetIsInertialScrolling());
	// The finger went 340 - 240 = 100 in all and 20 in its last step.
	EXPECT_EQ(List->LastScrollOffset, 100.0f);
	EXPECT_EQ(List->ScrollOffsetDifference, 20.0f);
	Screen.ReleasePointer(0, {240, 50});
	EXPECT_TRUE(List->GetIsInertialScrolling());

	Widget->RemoveFromParent();
	EXPECT_FALSE(List->GetIsScrolling());
	EXPECT_EQ(List->GetSize(), FVector2D(1, 1));
}

TEST_F(GameScrollBoxTest, TheGameMovesItWhateverTheFingerDoes)
{
	List->SetUserDraggable(false);
	Drag(340, 240, 20);
	EXPECT_EQ(List->GetScrollOffset(), 0.0f);
	Screen.ReleasePointer(0, {240, 50});

	// The finger holds the list already when it is forbidden to, and lets go while the game moves it.
	List->SetUserDraggable(true);
	Drag(340, 240, 20);
	List->SetUserDraggable(false);
	List->ScrollWidgetIntoView(Find(TEXT("Last")));
	MoveFinger(240, 140, 20);
	Screen.ReleasePointer(0, {140, 50});
	for (int32 Time = 0; Time < 200; ++Time)
		Screen.Tick(Frame);
	// The last page begins at 900, which is also the furthest offset. The finger's further 100
	// must not disturb the way there.
	EXPECT_NEAR(List->GetScrollOffset(), 900.0f, 0.5f);
	// Still the 100 that the finger had moved it while that was allowed; the game's own scrolling
	// doesn't count.
	EXPECT_EQ(List->LastScrollOffset, 100.0f);
}

TEST_F(GameScrollBoxTest, ASlowGlideEndsQuicklyWhereTheGameWantsIt)
{
	// The part of the way that is left after one frame.
	constexpr TPair<bool, float> Cases[] = {{false, 0.925f}, {true, 0.25f}};
	constexpr float ShortFrame = 0.005f;
	for (const auto& [bEnabled, Left] : Cases)
	{
		List->SetScrollOffset(0.0f);
		Screen.Tick(Frame);
		List->EnableCloseUpInterpSpeedMultiplier = bEnabled;
		// Steps of 4 make a glide five times slower than the steps of 20 in the other tests.
		Drag(340, 240, 4);
		Screen.ReleasePointer(0, {240, 50});
		Screen.Tick(ShortFrame);
		ASSERT_TRUE(List->GetIsInertialScrolling());

		const float Start = List->GetScrollOffset();
		List->ScrollWidgetIntoView(Find(TEXT("Last")));
		Screen.Tick(ShortFrame);
		EXPECT_NEAR(900.0f - List->GetScrollOffset(), (900.0f - Start) * Left, 1.0f);
	}
}
