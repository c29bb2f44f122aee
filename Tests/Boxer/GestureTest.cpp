#include "Fight/PG2InputComponent.h"
#include "Support/GameFixture.h"
#include "World/GameViewportClient.h"

namespace
{

/** A screen of 1000 by 1000 and a journal of what was bound. */
class GestureTest : public testing::Test
{
protected:
	FGameFixture Game;
	UPG2InputComponent* Input = nullptr;
	FString Journal;

	virtual void SetUp() override
	{
		Game.Start();
		GEngine->GameViewport = NewObject<UGameViewportClient>();
		GEngine->GameViewport->SetViewportSize(FVector2D(1000.0f, 1000.0f));
		Input = NewObject<UPG2InputComponent>(Game.GetWorld());
		Input->SetGestureSettings(0.2f, 0.5f, 0.6f, 0.45f, 0.45f, 0.45f, 50.0f, -50.0f, 50.0f);
	}

	void Bind(const TCHAR* Name, EGestureValue Kind, EInputEvent Event, ETouchZone Zone = ETouchZone::Anywhere,
		int32 Fingers = 1)
	{
		FPG2TouchBinding Binding;
		Binding.KeyEvent = Event;
		Binding.ValueKind = Kind;
		Binding.Zone = Zone;
		Binding.FingerCount = Fingers;
		Binding.ActionDelegate.BindLambda([this, Name] { Journal += FString(Name) + TEXT(" "); });
		const auto Note = [this, Name](FVector Value)
		{ Journal += FString::Printf(TEXT("%s(%.1f,%.1f,%.1f) "), Name, Value.X, Value.Y, Value.Z); };
		Binding.SwipeDelegate.BindLambda(Note);
		Binding.DragDelegate.BindLambda(Note);
		Input->BindTouchGesture(Binding);
	}
	void BindPunches()
	{
		Bind(TEXT("press"), EGestureValue::Action, IE_Pressed, ETouchZone::LeftHalf);
		Bind(TEXT("release"), EGestureValue::Action, IE_Released, ETouchZone::LeftHalf);
		Bind(TEXT("swipe"), EGestureValue::Swipe, IE_Pressed, ETouchZone::LeftHalf);
		Bind(TEXT("swiped"), EGestureValue::Swipe, IE_Released, ETouchZone::LeftHalf);
	}

	void Touch(EInputEvent Event, float X, float Y, int32 Finger = 0)
	{
		Input->OnTouch(Event, Finger, FVector(X, Y, 0.0f), 1.0f);
	}
	FString TakeJournal() { return std::exchange(Journal, FString()); }
};

}

TEST_F(GestureTest, TapIsPressedAndReleasedAtOnce)
{
	BindPunches();
	Touch(IE_Pressed, 100.0f, 100.0f);
	EXPECT_TEXT(TakeJournal(), TEXT(""));
	Touch(IE_Released, 100.0f, 100.0f);
	EXPECT_TEXT(TakeJournal(), TEXT("press release "));
	EXPECT_EQ(Input->GetTouchCount(), 0);
}

TEST_F(GestureTest, HeldFingerIsPressedAfterAWhile)
{
	BindPunches();
	Touch(IE_Pressed, 100.0f, 100.0f);
	Input->TickTouches(0.15f, false);
	Input->TickTouches(10.0f, true);
	EXPECT_TEXT(TakeJournal(), TEXT(""));
	Input->TickTouches(0.1f, false);
	Input->TickTouches(0.1f, false);
	EXPECT_TEXT(TakeJournal(), TEXT("press "));
	Touch(IE_Released, 100.0f, 100.0f);
	EXPECT_TEXT(TakeJournal(), TEXT("release "));
}

TEST_F(GestureTest, SwipeGoesUpAndIsNoTap)
{
	BindPunches();
	Touch(IE_Pressed, 100.0f, 500.0f);
	Touch(IE_Repeat, 110.0f, 485.0f);
	EXPECT_TEXT(TakeJournal(), TEXT(""));
	Touch(IE_Repeat, 105.0f, 460.0f);
	EXPECT_TEXT(TakeJournal(), TEXT("swipe(0.1,0.8,0.0) "));
	Touch(IE_Released, 105.0f, 100.0f);
	EXPECT_TEXT(TakeJournal(), TEXT("swiped(0.1,0.8,0.0) "));
}

TEST_F(GestureTest, EachHalfHasItsOwn)
{
	BindPunches();
	Touch(IE_Pressed, 900.0f, 100.0f);
	Touch(IE_Released, 900.0f, 100.0f);
	EXPECT_TEXT(TakeJournal(), TEXT(""));
}

TEST_F(GestureTest, TwoFingersBlockAndPinch)
{
	BindPunches();
	Bind(TEXT("drag"), EGestureValue::Drag, IE_Repeat, ETouchZone::Anywhere, 2);
	Touch(IE_Pressed, 100.0f, 100.0f, 0);
	Touch(IE_Pressed, 300.0f, 100.0f, 1);
	Touch(IE_Pressed, 500.0f, 100.0f, 2);
	EXPECT_EQ(Input->GetTouchCount(), 2);
	Touch(IE_Repeat, 250.0f, 100.0f, 1);
	// Both fingers tell of it: one stays, the other comes nearer.
	EXPECT_TEXT(TakeJournal(), TEXT("drag(0.0,-0.0,1.0) drag(-1.0,-0.0,1.0) "));
	Input->ResetDeltas();
}

TEST_F(GestureTest, TwoFingersAtOnceAreNoTaps)
{
	BindPunches();
	Touch(IE_Pressed, 100.0f, 100.0f, 0);
	Touch(IE_Pressed, 300.0f, 100.0f, 1);
	Touch(IE_Released, 100.0f, 100.0f, 0);
	Touch(IE_Released, 300.0f, 100.0f, 1);
	EXPECT_TEXT(TakeJournal(), TEXT(""));
}

// A handler may choose another way of playing.
TEST_F(GestureTest, HandlerMayClearTheBindings)
{
	FPG2TouchBinding Binding;
	Binding.ActionDelegate.BindLambda([this] { Input->ClearTouchBindings(); });
	Input->BindTouchGesture(Binding);
	Input->BindTouchGesture(Binding);
	Touch(IE_Pressed, 100.0f, 100.0f);
	Touch(IE_Released, 100.0f, 100.0f);
	EXPECT_EQ(Input->GetTouchCount(), 0);
}

TEST_F(GestureTest, AThirdFingerChangesNothing)
{
	BindPunches();
	Bind(TEXT("guard"), EGestureValue::Action, IE_Pressed, ETouchZone::Anywhere, 2);
	Bind(TEXT("lower"), EGestureValue::Action, IE_Released, ETouchZone::Anywhere, 2);
	Touch(IE_Pressed, 100.0f, 100.0f, 0);
	Touch(IE_Repeat, 150.0f, 100.0f, 0);
	Touch(IE_Pressed, 800.0f, 100.0f, 1);
	TakeJournal();
	Touch(IE_Pressed, 300.0f, 100.0f, 2);
	Touch(IE_Released, 800.0f, 100.0f, 1);
	TakeJournal();
	Touch(IE_Released, 300.0f, 100.0f, 2);
	EXPECT_TEXT(Journal, "");
	EXPECT_EQ(Input->GetLastFingerIndex(), 1);
}
