#include "Controls/PG2ControlAnalogCounter.h"
#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlButtonArrow.h"
#include "Controls/PG2ControlButtonRhomboidCash.h"
#include "Controls/PG2ControlButtonToggle.h"
#include "Controls/PG2ControlColorPicker.h"
#include "Controls/PG2ControlLevelBar.h"
#include "Controls/PG2ControlNavigationBar.h"
#include "Controls/PG2ControlRectangle.h"
#include "Controls/PG2ControlSlider.h"
#include "Controls/PG2ControlTimer.h"
#include "Controls/PG2ControlTinyMessageFrame.h"
#include "Controls/PG2ControlTutorialText.h"
#include "Controls/PG2ControlVirtualStick.h"
#include "Core/Clock.h"
#include "FightHUD/PG2ControlDodgeVirtualStick.h"
#include "FightHUD/PG2ControlIngameButtonFillUp.h"
#include "HUD/HUDFixture.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWTextField.h"
#include "Profile/PG2CurrencyTypes.h"
#include "Shared/PayingTap.h"

namespace
{
/** A finger that touches, moves and leaves without the HUD. */
struct FFinger : FFocusHandle
{
	void Press(UTWHUDObject* Object, const FVector2D& Place)
	{
		Position = StartPosition = Place;
		Object->OnTouchBegan(*this);
	}
	void Move(UTWHUDObject* Object, const FVector2D& Place)
	{
		Position = Place;
		Object->OnTouchMoved(*this);
	}
	void Click(UTWHUDObject* Object)
	{
		Press(Object, Object->GetAbsolutePosition());
		Object->OnTouchEnded(*this);
	}
};
}

TEST(Controls, RectanglesMixTheirGradients)
{
	UPG2ControlRectangle* Rectangle = UPG2ControlRectangle::Create(nullptr, NAME_None, FLinearColor::White);
	Rectangle->SetVerticalShade(FLinearColor::White, 0.5f);
	EXPECT_EQ(Rectangle->GetVertexColor({0.0f, 0.0f}, 1.0f), FLinearColor(0.5f, 0.5f, 0.5f));
	Rectangle->SetHorizontalGradient(FLinearColor::Red, FLinearColor::Black);
	Rectangle->SetVerticalGradient(FLinearColor::Blue, FLinearColor::Black);
	EXPECT_EQ(Rectangle->GetVertexColor({0.0f, 0.0f}, 0.5f), FLinearColor(0.5f, 0.0f, 0.5f, 0.5f));
}

TEST(Controls, BarsFillOverSeveralLevels)
{
	FHUDFixture Game;
	UPG2ControlLevelBar* Bar = UPG2ControlLevelBar::Create(Game.Root, NAME_None, true);
	Bar->SetSize({200.0f, 10.0f});
	const UTWHUDObject* Fill = Bar->GetChild(3);
	Bar->SetFillValue(7, 2.25f);
	EXPECT_EQ(Bar->GetLevel(), 5);
	EXPECT_EQ(Fill->GetSize().X, 50.0f);

	Bar->SetFillValue(7, 2.5f, 1.0f);
	Game.Tick(1.5f, 0.05f);
	EXPECT_EQ(Bar->GetLevel(), 6);
	Game.Tick(2.0f, 0.05f);
	EXPECT_EQ(Bar->GetLevel(), 7);
	EXPECT_EQ(Fill->GetSize().X, 100.0f);
	EXPECT_FALSE(Bar->IsFilling());

	Bar->SetFillValue(8, 0.5f);
	EXPECT_EQ(Bar->GetLevel(), 8);
}

TEST(Controls, CountersStayInRangeAndArrive)
{
	FHUDFixture Game;
	UPG2ControlAnalogCounter* Counter = UPG2ControlAnalogCounter::Create(Game.Root, NAME_None, 0, -5);
	EXPECT_EQ(Counter->GetValue(), 0);
	Counter->SetValue(123456789);
	EXPECT_EQ(Counter->GetValue(), 99999999);
	Counter->AddValue(MAX_int32);
	EXPECT_EQ(Counter->GetValue(), 99999999);

	Counter->SetSize({300.0f, Counter->GetSize().Y});
	const auto IsRolling = [&]
	{
		const FPicture Before = Game.Frame(0.05f);
		return !(Game.Frame(0.05f).Pixels == Before.Pixels);
	};
	EXPECT_TRUE(IsRolling());
	Game.Tick(1.1f, 0.05f);
	EXPECT_FALSE(IsRolling());

	// The rich also see their first digits, and the coin before them.
	UPG2ControlAnalogCounter* Purse = UPG2ControlAnalogCounter::Create(Game.Root, NAME_None, 0, 1234567, true, 1);
	Purse->SetSize({50.0f, Purse->GetSize().Y});
	Game.Frame(0.05f);
	EXPECT_GE(Purse->GetChild(0)->GetPosition().X, -0.01f);
}

TEST(Controls, SticksPointWhereTheFingerIs)
{
	UPG2ControlVirtualStick* Stick = UPG2ControlVirtualStick::Create(nullptr, NAME_None);
	Stick->SetSize({200.0f, 100.0f});
	const float Diagonal = FMath::Sqrt(0.5f);
	const struct
	{
		/** From the middle, in radii. */
		FVector2D Place;
		bool bLockX;
		FVector2D Expected;
	} Cases[] = {
		{{0.0f, 0.0f}, false, {0.0f, 0.0f}},
		{{1.0f, 0.0f}, false, {1.0f, 0.0f}},
		{{0.5f, -0.5f}, false, {0.5f, 0.5f}},
		{{2.0f, 2.0f}, false, {Diagonal, -Diagonal}},
		{{0.1f, 0.0f}, false, {0.0f, 0.0f}},
		{{1.0f, 1.0f}, true, {0.0f, -1.0f}},
	};
	FFinger Finger;
	for (const auto& Case : Cases)
	{
		Stick->SetAxisLocks(Case.bLockX, false);
		Finger.Press(Stick, FVector2D(100.0f, 50.0f) + Case.Place * FVector2D(60.0f, 30.0f));
		EXPECT_TRUE(Stick->GetOutput().Equals(Case.Expected)) << testing::PrintToString(Stick->GetOutput());
	}
	Stick->OnTouchEnded(Finger);
	EXPECT_TRUE(Stick->GetOutput().IsZero());

	Stick->bRelativeGrab = true;
	Stick->SetAxisLocks(false, false);
	Finger.Press(Stick, {10.0f, 10.0f});
	EXPECT_TRUE(Stick->GetOutput().IsZero());
	Finger.Move(Stick, {70.0f, 10.0f});
	EXPECT_TRUE(Stick->GetOutput().Equals({1.0f, 0.0f}));
}

TEST(Controls, SticksThatAnswerBesideThemArePushedAsMuchFurther)
{
	UTWHUDObject* Panel = UTWHUDObject::Create(nullptr);
	Panel->LayoutsArray.AddDefaulted_GetRef().Name = TEXT("space");
	Panel->LayoutsArray[0].Position = {-50.0f, 0.0f};
	Panel->LayoutsArray[0].Size = {200.0f, 100.0f};
	UPG2ControlVirtualStick* Stick = UPG2ControlVirtualStick::Create(Panel, NAME_None);
	Stick->SetSize({100.0f, 100.0f});
	FFinger Finger;
	const auto Press = [&](const FName& Space)
	{
		Stick->SetTouchSpace(Space);
		Finger.Press(Stick, {80.0f, 50.0f});
		return Stick->GetOutput().X;
	};
	EXPECT_NEAR(Press(NAME_None), 1.0f, 0.001f);
	EXPECT_FALSE(Stick->ContainsPoint({140.0f, 50.0f}));
	EXPECT_NEAR(Press(TEXT("space")), 0.5f, 0.001f);
	EXPECT_TRUE(Stick->ContainsPoint({140.0f, 50.0f}));
}

TEST(Controls, TheDodgeButtonCanBePulledInOneFrame)
{
	FHUDFixture Game;
	Game.HUD->Images = UPG2HUDAssets::Create(Game.HUD);
	UPG2ControlDodgeVirtualStick* Stick = UPG2ControlDodgeVirtualStick::Create(Game.Root, NAME_None);
	Stick->SetSize({100.0f, 100.0f});
	FVector2D Pull;
	Stick->OnStickReleased.AddLambda([&Pull](UPG2ControlVirtualStick* Pulled) { Pull = Pulled->GetOutput(); });
	FFinger Finger;
	Finger.Press(Stick, {50.0f, 50.0f});
	Finger.Position.Y = 120.0f;
	Stick->OnTouchEnded(Finger);
	EXPECT_EQ(Pull, FVector2D(0.0f, -1.0f));

	// Or it stays there, and doesn't stir any more.
	Finger.Press(Stick, {50.0f, 50.0f});
	Finger.Move(Stick, {50.0f, 120.0f});
	Stick->Tick(0.2f);
	Stick->OnTouchHeld(Finger);
	EXPECT_EQ(Stick->GetOutput(), FVector2D(0.0f, -1.0f));
}

TEST(Controls, OneThumbOnARoundButtonLeavesTheSticksToTheOther)
{
	FHUDFixture Game;
	Game.HUD->Images = UPG2HUDAssets::Create(Game.HUD);
	const FVector2D Size(100.0f, 100.0f), OnButton(50.0f, 50.0f), OnStick(250.0f, 50.0f), Beside(150.0f, 50.0f);
	UPG2ControlVirtualStick* Stick = UPG2ControlVirtualStick::Create(Game.Root, NAME_None);
	Stick->SetSize(Size);
	Stick->SetPosition({200.0f, 0.0f});
	auto* Button = UPG2ControlIngameButtonFillUp::Create(
		Game.Root, NAME_None, NAME_None, UPG2ControlIngameButtonFillUp::FocusColor);
	Button->SetSize(Size);
	int32 Uses = 0;
	Button->OnReleased.AddLambda([&Uses](UTWHUDButton*) { ++Uses; });
	FTouchRouter Router;
	const auto Touch = [&](int32 Finger, ETouchType::Type Type, const FVector2D& Place)
	{ return Router.Handle(*Game.Root, ETouchRouting::Direct, Finger, Type, Place); };

	Touch(0, ETouchType::Began, OnButton);
	EXPECT_TRUE(Touch(1, ETouchType::Began, OnStick));
	EXPECT_TRUE(Stick->IsPressed());
	Touch(0, ETouchType::Ended, OnButton);
	EXPECT_EQ(Uses, 1);

	// Whoever slides off has thought better of it.
	Touch(0, ETouchType::Began, OnButton);
	Touch(0, ETouchType::Moved, Beside);
	Touch(0, ETouchType::Ended, Beside);
	EXPECT_EQ(Uses, 1);
}

TEST(Controls, SlidersFollowTheFinger)
{
	UPG2ControlSlider* Slider =
		UPG2ControlSlider::Create(nullptr, NAME_None, {.Maximum = {10.0f, 10.0f}, .InitialValue = {5.0f, 0.0f}});
	Slider->SetSize({100.0f, 20.0f});
	int32 Changes = 0;
	Slider->OnValueChanged.AddLambda([&](UPG2ControlSlider*, float, float) { ++Changes; });
	FFinger Finger;
	Finger.Press(Slider, {20.0f, 10.0f});
	Finger.Move(Slider, {30.0f, 10.0f});
	EXPECT_EQ(Slider->GetValue(), FVector2D(3.0f, 0.0f));
	Finger.Move(Slider, {30.0f, 90.0f});
	EXPECT_EQ(Changes, 1);
	Finger.Move(Slider, {500.0f, 10.0f});
	EXPECT_EQ(Slider->GetValue().X, 10.0f);
	EXPECT_EQ(Slider->GetPreviousValue().X, 5.0f);

	// Half of the thumb stands over the end, and can be taken there.
	Slider->Thumb->SetSize({20.0f, 20.0f});
	Slider->SetValueX(0.0f);
	EXPECT_EQ(Slider->FindTouchTarget({-8.0f, 10.0f}), Slider);
	EXPECT_EQ(Slider->FindTouchTarget({108.0f, 10.0f}), nullptr);

	Slider->SetRange({4.0f, 4.0f}, {4.0f, 4.0f}, {4.0f, 4.0f});
	Finger.Move(Slider, {50.0f, 10.0f});
	EXPECT_EQ(Slider->GetValue().X, 4.0f);
}

TEST(Controls, ColourWheelsGiveBackWhatTheyWereGiven)
{
	UPG2ControlColorPicker* Picker = UPG2ControlColorPicker::Create(nullptr, NAME_None, 0, 0);
	Picker->SetSize({100.0f, 100.0f});
	for (const FLinearColor& Color :
		{FLinearColor(0.8f, 0.2f, 0.4f, 0.5f), FLinearColor(0.3f, 0.3f, 0.3f), FLinearColor::Black, FLinearColor::Blue})
	{
		Picker->SetColor(Color);
		EXPECT_TRUE(Picker->GetColor().Equals(Color)) << Color.ToString().ToUtf8();
	}
}

TEST(Controls, TimersTellTheRest)
{
	FHUDFixture Game;
	FClock::Stop(FDateTime(2024, 1, 1));
	UPG2ControlTimer* Timer =
		UPG2ControlTimer::Create(Game.Root, NAME_None, FLinearColor::White, true, TBA_Centered, 1.5f);
	int32 Finished = 0;
	Timer->OnTimerFinished.AddLambda([&](UPG2ControlTimer*) { ++Finished; });

	const auto Format = [&](float Seconds) {
		return Timer->FormatTime(Seconds).Replace(TEXT("<color=b0b0b0>"), TEXT("")).Replace(TEXT("</color>"), TEXT(""));
	};
	EXPECT_TEXT(Format(59.9f), TEXT("00H : 00M : 59S"));
	EXPECT_TEXT(Format(90061.0f), TEXT("1D : 01H : 01M"));
	Timer->bSecondsWithDays = true;
	EXPECT_TEXT(Format(90061.0f), TEXT("1D : 01H : 01M : 01S"));

	Timer->Pause();
	FClock::Advance(FTimespan::FromSeconds(5.0));
	EXPECT_EQ(Timer->GetRemainingSeconds(), 1);
	Timer->Resume();
	FClock::Advance(FTimespan::FromSeconds(2.0));
	Timer->Tick(0.0f);
	Timer->Tick(0.0f);
	EXPECT_EQ(Finished, 1);
	FClock::Restart();
}

TEST(Controls, ClicksCountOnlyWhereTheyMay)
{
	FHUDFixture Game;
	FFinger Finger;

	UPG2ControlButtonArrow* Arrow = UPG2ControlButtonArrow::Create(Game.Root, NAME_None, TEXT("Step"));
	int32 Clicks = 0;
	Arrow->OnReleased.AddLambda([&](UTWHUDButton*) { ++Clicks; });
	for (int32 State = 0; State <= 2; ++State)
	{
		Arrow->SetArrowState(State);
		Finger.Click(Arrow);
	}
	EXPECT_EQ(Clicks, 1);

	UPG2ControlButtonToggle* Toggle = UPG2ControlButtonToggle::Create(Game.Root, NAME_None, TEXT("On"), TEXT("Off"));
	bool bAllowed = false;
	Toggle->MaySwitch.Add(FToggleMaySwitch::CreateLambda([&](UPG2ControlButtonToggle*) { return bAllowed; }));
	Finger.Click(Toggle->GetChild(0));
	EXPECT_EQ(Toggle->GetState(), 0);
	bAllowed = true;
	Finger.Click(Toggle->GetChild(0));
	EXPECT_EQ(Toggle->GetState(), 1);

	UPG2ControlNavigationBar* Bar = UPG2ControlNavigationBar::Create(Game.Root, TEXT("One"), FString(), TEXT("Two"));
	FString Changes;
	Bar->OnTabChanged.AddLambda([&](FName Tab) { Changes += Tab.ToString() + TEXT(" "); });
	Bar->Select(TEXT("One"));
	for (const TCHAR* Tab : {TEXT("One"), TEXT("Two"), TEXT("Two"), TEXT("One")})
		Finger.Click(Bar->FindButton(Tab));
	EXPECT_TEXT(Changes, TEXT("Two One "));
}

TEST(Controls, BuyingGoesOnOnlyForWhoCanPay)
{
	FHUDFixture Game;
	UPG2ControlButtonRhomboidCash* Button = UPG2ControlButtonRhomboidCash::Create(Game.Root, NAME_None, TEXT("Buy"),
		TEXT("Bought"), {0, 0, 50}, {ECurrencyType::ECT_Coins, ECurrencyType::ECT_Ad, ECurrencyType::ECT_Coins});
	FString Prices;
	Button->OnReleased.AddLambda([&](UTWHUDButton*) { Prices.Appendf(TEXT("%d "), Button->GetPrice()); });
	FFinger Finger;
	for (int32 Click = 0; Click < 4; ++Click)
		Finger.Click(Button);
	// Nobody has 50 coins here.
	EXPECT_TEXT(Prices, TEXT("0 0 50 50 "));
	EXPECT_FALSE(Button->CanAfford());
	Button->SetPrice(0);
	Finger.Click(Button);
	EXPECT_EQ(Button->GetPrice(), 0);
	Game.Tick(0.5f, 0.05f);
	EXPECT_EQ(Button->GetChild(0)->Alpha, 0.0f);

	// There is more to buy: the next price may come with the click itself, in a currency without a picture.
	Button->OnReleased.AddLambda(
		[&](UTWHUDButton*) { Button->SetPriceList({0}, {ECurrencyType::ECT_DiscountTokens}); });
	Button->SetPriceList({0}, {ECurrencyType::ECT_Coins});
	Finger.Click(Button);
	Game.Tick(0.5f, 0.05f);
	EXPECT_EQ(Button->GetChild(0)->Alpha, 1.0f);
	EXPECT_EQ(Button->GetCurrency(), ECurrencyType::ECT_DiscountTokens);
}

TEST(Controls, WhoTapsTwicePaysOnce)
{
	FHUDFixture Game;
	FClock::Stop(FClock::GetUtc());
	int32 Bought = 0;
	const auto MakeButton = [&](float X)
	{
		UTWHUDButton* Button = UTWHUDButton::Create(Game.Root);
		Button->SetPositionX(X);
		Button->OnReleased.AddLambda(
			[&](UTWHUDButton*)
			{
				++Bought;
				FPayingTap::Note();
			});
		return Button;
	};
	UTWHUDButton* const Button = MakeButton(0.0f);
	UTWHUDButton* const InItsPlace = MakeButton(5.0f);
	UTWHUDButton* const Elsewhere = MakeButton(300.0f);
	FFinger Finger;
	Finger.Click(Button);
	Finger.Click(Button);
	Finger.Click(InItsPlace);
	EXPECT_EQ(Bought, 1);
	EXPECT_EQ(Button->GetStatus(), BS_Released);
	Finger.Click(Elsewhere);
	EXPECT_EQ(Bought, 2);
	FClock::Advance(FTimespan::FromSeconds(0.6));
	Finger.Click(Elsewhere);
	EXPECT_EQ(Bought, 3);
	FClock::Restart();
}

TEST(Controls, NamesMayNotHaveEverything)
{
	const struct
	{
		const TCHAR* Text;
		bool bExpected;
	} Cases[] = {{TEXT(""), true}, {TEXT("Exactly fifteen"), true}, {TEXT("Exactly sixteen!"), false},
		{TEXT("O'Hara"), false}, {TEXT("<b>"), false}, {TEXT("Łukasz Żółć"), true}, {TEXT("\U0001F94A"), false},
		{TEXT("\u2B50"), false}};
	for (const auto& Case : Cases)
		EXPECT_EQ(UTWTextField::IsAcceptable(Case.Text), Case.bExpected) << FString(Case.Text).ToUtf8();
}

TEST(Controls, MessagesComeOneAfterTheOther)
{
	FHUDFixture Game;
	Game.HUD->Images = UPG2HUDAssets::Create(Game.HUD);
	UPG2ControlTinyMessageFrame* Messages = UPG2ControlTinyMessageFrame::Create(Game.Root);
	Messages->AddMessage(TEXT("First"), TEXT("1"), 0, 1.0f);
	Messages->AddMessage(TEXT("Second"), TEXT("2"), 0, 1.0f);

	const UTWHUDObject* Frame = Messages->GetChild(0);
	const UTWHUDTextBox* Header = CastChecked<UTWHUDTextBox>(Frame->GetChild(3));
	const auto IsSeen = [Frame] { return Frame->GetPosition().X + Frame->GetSize().X > 1.0f; };
	for (const TCHAR* Expected : {TEXT("First"), TEXT("Second")})
	{
		Game.Tick(1.0f, 0.05f);
		EXPECT_TRUE(IsSeen());
		EXPECT_TEXT(Header->GetText(), Expected);
		Game.Tick(1.4f, 0.05f);
	}
	EXPECT_FALSE(IsSeen());
}

TEST(Controls, TheTrainerStaysOnTheScreenBesideHisWords)
{
	FHUDFixture Game({1024.0f, 768.0f});
	UPG2HUDAssets* Assets = UPG2HUDAssets::Create(Game.HUD);
	Game.HUD->Images = Assets;
	Assets->RegisterMenuAtlases(TEXT("/Game/GUI/Atlases"), FString(), true, false);
	Assets->AddFont(Assets->FontHandle40, TEXT("/Game/GUI/Fonts"), Assets->DefaultFontName);

	const FVector2D Centers[] = {{0.35f, 0.86f}, {0.0f, 0.1f}, {1.0f, 0.1f}, {0.0f, 0.95f}, {1.0f, 0.95f}};
	for (const FVector2D& Center : Centers)
	{
		UPG2ControlTutorialText* Hint = UPG2ControlTutorialText::Create(Game.Root);
		Hint->ShowAt(TEXT("Win here, and the next town opens its doors to you."), Center, {0.4f, 0.28f});
		Hint->SetTapHintVisible(true);

		const UTWHUDObject* Bubble = Hint->GetChild(0);
		const UTWHUDObject* Portrait = Hint->GetChild(2);
		for (const UTWHUDObject* Part : {Bubble, Portrait})
		{
			const FVector2D Start = Part->GetPosition(), End = Start + Part->GetSize();
			EXPECT_GT(Part->GetSize().X, 50.0f);
			EXPECT_TRUE(Start.X > -1.0f && Start.Y > -1.0f && End.X < 1025.0f && End.Y < 769.0f);
		}
		EXPECT_LT(Portrait->GetPosition().X + Portrait->GetSize().X, Bubble->GetPosition().X);
		EXPECT_LT(Hint->TapToSkip->GetPosition().Y + Hint->TapToSkip->GetSize().Y, 768.0f);
	}
}
