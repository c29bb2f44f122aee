#include "Core/Log.h"
#include "Object/AssetFiles.h"
#include "Object/GarbageCollection.h"
#include "UI/Widgets/EditableTextBox.h"
#include "UI/Widgets/ScrollBox.h"
#include "UI/Widgets/WidgetFixture.h"

#include <filesystem>
#include <fstream>

class WidgetTest : public FWidgetFixture
{
};

static const TCHAR* const StartScreen = TEXT(R"(
CanvasPanel
	TextBlock TitleRef     [Offsets=10,10,500,50]     Text="Two words" Font.Size=30
	Button StartButtonRef  [Offsets=100,100,200,80]
		TextBlock          Text="Go"

animation SlideRef 1
	StartButtonRef Translation linear 0:0,0 1:100,0
	StartButtonRef Opacity     0:1 1:0
	at 0.5 HalfWay
)");

TEST_F(WidgetTest, LivesAsLongAsItIsShown)
{
	Widget = Make(StartScreen);
	EXPECT_EQ(Widget->TakeEvents(), TArray<FString>{TEXT("initialized with members")});
	EXPECT_EQ(Widget->MissingRef, nullptr);
	EXPECT_EQ(Widget->MadeLater, nullptr);
	EXPECT_TRUE(Widget->StartButtonRef->GetCachedGeometry().Size.IsZero());

	for (int32 Time = 0; Time < 2; ++Time)
	{
		Widget->AddToViewport();
		EXPECT_TRUE(Widget->IsInViewport());
		Screen.Tick(0.1f);
		EXPECT_EQ(Widget->LastGeometry.Size, FVector2D(1920, 1080));
		EXPECT_EQ(Widget->StartButtonRef->GetCachedGeometry().GetAbsolutePosition(), FVector2D(100, 100));
		Widget->RemoveFromParent();
		EXPECT_EQ(Widget->TakeEvents(), (TArray<FString>{TEXT("construct"), TEXT("destruct")}));
	}
	EXPECT_FALSE(Widget->IsInViewport());

	const TWeakObjectPtr<UTestScreen> Weak = Widget;
	CollectGarbage();
	EXPECT_FALSE(Weak.IsValid());
}

TEST_F(WidgetTest, NullClassesGiveNoWidget)
{
	EXPECT_EQ(CreateWidget<UUserWidget>(GetTransientPackage(), nullptr), nullptr);
	EXPECT_EQ(CreateWidget<UTestScreen>(GetTransientPackage(), UUserWidget::StaticClass()), nullptr);
}

TEST_F(WidgetTest, BadDesignsSayWhereAndTheRestWorks)
{
	TArray<FString> Lines;
	FLog::AddListener([](void* Context, const FLogCategory&, ELogVerbosity::Type, const FString& Line)
		{ static_cast<TArray<FString>*>(Context)->Add(Line); },
		&Lines);
	Show(TEXT(R"(
CanvasPanel
	Unknown Thing          [Offsets=0,0,1,1 Foo=1]    Visibility=Sideways
		TextBlock Inside   Text="still here"
	TestScreen
)"));
	Make(TEXT("CanvasPanel Root\n\t\tButton\n\tButton [Size]\nButton\nanimation\n\tRoot Opacity 0\n\tRoot Size 0:1"));
	FLog::RemoveListener(&Lines);

	EXPECT_EQ(Lines,
		(TArray<FString>{
			TEXT("Test.widget:3: There is no kind of widget called 'Unknown'."),
			TEXT("Test.widget:3: 'Sideways' is no value for 'Visibility'."),
			TEXT("Test.widget:3: 'CanvasPanelSlot' has no property 'Foo'."),
			TEXT("Test.widget:5: 'TestScreen' can't contain itself."),
			TEXT("Test.widget:2: This line is indented by more than one tab more than the one above it."),
			TEXT("Test.widget:3: 'Size' isn't of the form Property=Value."),
			TEXT("Test.widget:4: A design has one widget that holds all others."),
			TEXT("Test.widget:5: This should be: animation Name Seconds."),
			TEXT("Test.widget:6: '0' isn't of the form Time:Value."),
			TEXT("Test.widget:7: An animation can't change 'Size'."),
		}));
	EXPECT_TEXT(Find<UTextBlock>(TEXT("Inside"))->GetText().ToString(), "still here");
}

TEST_F(WidgetTest, DesignsLieBesideTheirClasses)
{
	const std::filesystem::path Folder =
		std::filesystem::temp_directory_path() / ("Widgets" + std::to_string(getpid()));
	std::filesystem::create_directories(Folder / "Classes");
	std::ofstream(Folder / "Popup.class.json") << R"({"parent": "TestUndesigned", "defaults": {}})";
	std::ofstream(Folder / "Popup.widget") << "Overlay\n\tButton CloseButtonRef\n";
	std::ofstream(Folder / "Classes/TestListed.widget") << "Overlay\n\t/Game/Popup.Popup_C ListRef\n";
	FAssetFiles::Mount(FString(Folder.c_str()));

	const UTestListed* Listed = CreateWidget<UTestListed>(GetTransientPackage());
	ASSERT_NE(Listed->ListRef, nullptr);
	EXPECT_NE(Listed->ListRef->CloseButtonRef, nullptr);
	EXPECT_EQ(Listed->ListRef->NameRef, nullptr);
	FAssetFiles::Unmount(FString(Folder.c_str()));
	std::filesystem::remove_all(Folder);
}

TEST_F(WidgetTest, ClassesWithoutDesignHaveAllTheirMembers)
{
	UTestUndesigned* Undesigned = CreateWidget<UTestUndesigned>(GetTransientPackage());
	ASSERT_NE(Undesigned->CloseButtonRef, nullptr);
	EXPECT_TEXT(Cast<UTextBlock>(Undesigned->CloseButtonRef->GetContent())->GetText().ToString(), "Close Button");
	EXPECT_NE(Undesigned->NameRef, nullptr);
	EXPECT_NE(Undesigned->PlaceRef, nullptr);
	EXPECT_GT(Undesigned->FadeRef->GetEndTime(), 0.0f);
	EXPECT_EQ(Undesigned->ListRef, nullptr);
	EXPECT_EQ(Undesigned->MadeLater, nullptr);

	Undesigned->AddToViewport();
	Screen.Tick(0.0f);
	EXPECT_GT(Undesigned->CloseButtonRef->GetCachedGeometry().GetAbsolutePosition().X, 500.0f);
}

TEST_F(WidgetTest, ButtonsFireInOrderAndOnlyWhenTheyCan)
{
	Show(StartScreen);
	const TArray<FString> All{TEXT("pressed"), TEXT("released"), TEXT("clicked")};
	const TArray<FString> Nothing;
	UButton* Button = Widget->StartButtonRef;

	Tap({150, 150});
	EXPECT_EQ(Widget->TakeEvents(), All);
	Tap({50, 150});
	EXPECT_EQ(Widget->TakeEvents(), Nothing);

	Screen.PressPointer(3, {150, 150});
	Screen.MovePointer(3, {50, 150});
	EXPECT_FALSE(Button->IsPressed());
	Screen.ReleasePointer(3, {50, 150});
	EXPECT_EQ(Widget->TakeEvents(), TArray<FString>{TEXT("pressed")});

	struct
	{
		ESlateVisibility Visibility;
		TArray<FString> Events;
	} const Cases[] = {
		{ESlateVisibility::Collapsed, Nothing},
		{ESlateVisibility::Hidden, Nothing},
		{ESlateVisibility::HitTestInvisible, Nothing},
		{ESlateVisibility::SelfHitTestInvisible, Nothing},
		{ESlateVisibility::Visible, All},
	};
	for (const auto& Case : Cases)
	{
		Button->SetVisibility(Case.Visibility);
		Tap({150, 150});
		EXPECT_EQ(Widget->TakeEvents(), Case.Events) << static_cast<int>(Case.Visibility);
	}

	Widget->SetIsEnabled(false);
	EXPECT_TRUE(Screen.PressPointer(0, {150, 150})) << "It reaches nothing behind the screen either.";
	Screen.ReleasePointer(0, {150, 150});
	EXPECT_EQ(Widget->TakeEvents(), Nothing);
	Widget->SetIsEnabled(true);

	Screen.PressPointer(0, {150, 150});
	Button->SetVisibility(ESlateVisibility::Collapsed);
	Screen.ReleasePointer(0, {150, 150});
	EXPECT_EQ(Widget->TakeEvents(), TArray<FString>{TEXT("pressed")});
}

TEST_F(WidgetTest, TouchesGoToTheWidgetInFront)
{
	Show(StartScreen);
	UTestScreen* Behind = Widget;
	UTestScreen* Front = Make(TEXT(
		"CanvasPanel\n\tImage Blocker [Anchors=0,0,1,1 Offsets=0]\n\tButton StartButtonRef [Offsets=0,0,50,50]\n"));
	Front->AddToViewport(-1);
	Front->TakeEvents();
	Tap({150, 150});
	EXPECT_EQ(Behind->TakeEvents().Num(), 3);

	Front->RemoveFromParent();
	Front->AddToViewport(1);
	Front->GetWidgetFromName(TEXT("Blocker"))->SetVisibility(ESlateVisibility::Visible);
	Tap({150, 150});
	EXPECT_EQ(Behind->TakeEvents().Num(), 0);
	Front->GetWidgetFromName(TEXT("Blocker"))->SetVisibility(ESlateVisibility::HitTestInvisible);
	Tap({150, 150});
	EXPECT_EQ(Behind->TakeEvents().Num(), 3);
}

TEST_F(WidgetTest, OnlyWhatFillsTheScreenIsTouchedBesideIt)
{
	Screen.SetSize({1440, 2000});
	Show(TEXT("CanvasPanel\n\tButton StartButtonRef [Anchors=0,0,1,0 Offsets=0,0,0,80]\n"));
	EXPECT_FALSE(Screen.PressPointer(0, {700, 100}));
	Show(TEXT("CanvasPanel\n\tButton StartButtonRef [Anchors=0,0,1,1 Offsets=0]\n"));
	for (const float Y : {100.0f, 1900.0f})
	{
		Tap({700, Y});
		EXPECT_EQ(Widget->TakeEvents().Num(), 3);
	}
}

TEST_F(WidgetTest, AnimationsMoveWidgetsCallHooksAndEnd)
{
	Show(StartScreen);
	const UButton* Button = Widget->StartButtonRef;
	const TArray<FString> HalfWay{TEXT("half way")};
	const TArray<FString> End{TEXT("finished SlideRef")};

	Widget->PlayAnimation(Widget->SlideRef, 0.2f, 1, EUMGSequencePlayMode::Forward, 0.5f);
	EXPECT_EQ(Button->RenderTransform.Translation, FVector2D(20, 0));
	Screen.Tick(0.8f);
	EXPECT_EQ(Widget->TakeEvents(), HalfWay);
	EXPECT_NEAR(Button->RenderTransform.Translation.X, 60.0f, 0.01f);
	EXPECT_NEAR(Button->GetCachedGeometry().GetAbsolutePosition().X, 160.0f, 0.01f);
	Screen.Tick(1.0f);
	EXPECT_EQ(Widget->TakeEvents(), End);
	EXPECT_FALSE(Widget->IsAnimationPlaying(Widget->SlideRef));
	EXPECT_EQ(Button->GetRenderOpacity(), 0.0f);

	Widget->PlayAnimation(Widget->SlideRef, 0.0f, 3, EUMGSequencePlayMode::PingPong);
	Screen.Tick(2.75f);
	EXPECT_EQ(Widget->TakeEvents(), (TArray<FString>{TEXT("half way"), TEXT("half way"), TEXT("half way")}));
	EXPECT_NEAR(Button->RenderTransform.Translation.X, 75.0f, 0.01f);

	// Nobody who waits for the end waits for ever.
	Widget->StopAnimation(Widget->SlideRef);
	EXPECT_EQ(Widget->TakeEvents(), End);
	Widget->PlayAnimationReverse(Widget->SlideRef);
	Widget->RemoveFromParent();
	Widget->TakeEvents();
	Screen.Tick(5.0f);
	EXPECT_EQ(Widget->TakeEvents(), (TArray<FString>{TEXT("half way"), TEXT("finished SlideRef")}));
	EXPECT_EQ(Button->RenderTransform.Translation, FVector2D(0, 0));

	Widget->PlayAnimation(nullptr);
	Widget->PlayAnimation(Widget->SlideRef, 0.0f, 0);
	Screen.Tick(100.25f);
	EXPECT_TRUE(Widget->IsAnimationPlaying(Widget->SlideRef));
}

TEST_F(WidgetTest, OnlyChangesAreLaidOut)
{
	Show(TEXT(
		"VerticalBox\n\tTextBlock TitleRef Text=\"a\"\n\tButton StartButtonRef\n\t\tTextBlock Caption Text=\"b\"\n"));
	UWidget* Button = Widget->StartButtonRef;
	UWidget* Root = Screen.GetRoot();
	const float Before = Button->GetCachedGeometry().GetAbsolutePosition().Y;

	Find<UTextBlock>(TEXT("Caption"))->SetText(FText::FromString(TEXT("b")));
	Button->SetRenderTranslation({5, 0});
	Button->SetVisibility(ESlateVisibility::Hidden);
	EXPECT_FALSE(Root->NeedsLayout());
	Widget->TitleRef->SetText(FText::FromString(TEXT("a\nb")));
	EXPECT_TRUE(Root->NeedsLayout());
	Screen.Tick(0.0f);
	EXPECT_GT(Button->GetCachedGeometry().GetAbsolutePosition().Y, Before);

	Widget->TitleRef->SetVisibility(ESlateVisibility::Collapsed);
	Screen.Tick(0.0f);
	EXPECT_EQ(Button->GetCachedGeometry().GetAbsolutePosition().Y, 0.0f);
	Widget->TitleRef->SetText(FText::FromString(TEXT("a\nb\nc")));
	EXPECT_FALSE(Root->NeedsLayout());
}

TEST_F(WidgetTest, WhatFillsABoxKeepsItsShapeAndTheSideItIsAlignedWith)
{
	const std::pair<const TCHAR*, float> Cases[] = {{TEXT("Left"), 0}, {TEXT("Center"), -50}, {TEXT("Right"), -100}};
	for (const auto& [Side, Start] : Cases)
	{
		Show(*FString::Printf(TEXT("CanvasPanel\n\tScaleBox [Offsets=0,0,300,200]  Stretch=ScaleToFill\n"
								   "\t\tImage Picture [HorizontalAlignment=HAlign_%s]  Brush.ImageSize=200,100\n"),
			Side));
		const FGeometry& Picture = Find(TEXT("Picture"))->GetCachedGeometry();
		EXPECT_EQ(Picture.GetAbsolutePosition(), FVector2D(Start, 0));
		EXPECT_EQ(Picture.GetAbsoluteSize(), FVector2D(400, 200));
	}
}

TEST_F(WidgetTest, ListsMoveWithTheFingerAndKeepItsTouchFromTheButtons)
{
	Show(TEXT(R"(
CanvasPanel
	ScrollBox List [Offsets=0,0,200,100]
		Button StartButtonRef
			SizeBox HeightOverride=84
		Button
			SizeBox HeightOverride=84
		Button LastButton
			SizeBox HeightOverride=84
)"));
	UScrollBox* List = Find<UScrollBox>(TEXT("List"));
	EXPECT_EQ(List->GetScrollOffsetOfEnd(), 200.0f);
	Tap({100, 50});
	EXPECT_EQ(Widget->TakeEvents().Num(), 3);

	Screen.PressPointer(0, {100, 90});
	Screen.MovePointer(0, {100, 70});
	EXPECT_EQ(List->GetScrollOffset(), 0.0f);
	for (float Y = 60; Y >= 30; Y -= 10)
	{
		Screen.MovePointer(0, {100, Y});
		Screen.Tick(0.016f);
	}
	EXPECT_EQ(List->GetScrollOffset(), 40.0f);
	EXPECT_EQ(Widget->StartButtonRef->GetCachedGeometry().GetAbsolutePosition().Y, -40.0f);
	Screen.ReleasePointer(0, {100, 30});
	EXPECT_EQ(Widget->TakeEvents(), TArray<FString>{TEXT("pressed")});
	// It goes on by itself, and comes to rest at last.
	Screen.Tick(0.016f);
	EXPECT_GT(List->GetScrollOffset(), 40.0f);
	for (int32 Frame = 0; Frame < 300; ++Frame)
		Screen.Tick(0.016f);
	const float AtRest = List->GetScrollOffset();
	Screen.Tick(0.016f);
	EXPECT_EQ(List->GetScrollOffset(), AtRest);

	// A finger that stops it presses nothing.
	List->ScrollToStart();
	Screen.PressPointer(0, {100, 90});
	for (float Y = 80; Y >= 30; Y -= 10)
	{
		Screen.MovePointer(0, {100, Y});
		Screen.Tick(0.016f);
	}
	Screen.ReleasePointer(0, {100, 30});
	Widget->TakeEvents();
	Tap({100, 20});
	EXPECT_EQ(Widget->TakeEvents().Num(), 0);
	const float Stopped = List->GetScrollOffset();
	Screen.Tick(0.016f);
	EXPECT_EQ(List->GetScrollOffset(), Stopped);
	Tap({100, 20});
	EXPECT_EQ(Widget->TakeEvents().Num(), 3);

	List->ScrollWidgetIntoView(Find(TEXT("LastButton")), false);
	Screen.Tick(0.016f);
	EXPECT_EQ(List->GetScrollOffset(), 200.0f);
	// What is scrolled away can't be touched.
	Tap({100, 250});
	EXPECT_EQ(Widget->TakeEvents().Num(), 0);
}

TEST_F(WidgetTest, TypedTextGoesToTheBoxThatWasTapped)
{
	Show(TEXT(
		"CanvasPanel\n\tEditableTextBox Name [Offsets=0,0,300,50]\n\tEditableTextBox Other [Offsets=0,100,300,50]\n"));
	UEditableTextBox* Name = Find<UEditableTextBox>(TEXT("Name"));
	Name->OnTextChanged.AddDynamic(Widget, &UTestScreen::OnTextChanged);
	Name->OnTextCommitted.AddDynamic(Widget, &UTestScreen::OnTextCommitted);

	EXPECT_FALSE(Screen.TypeText(TEXT("lost")));
	Tap({50, 25});
	Screen.TypeText(TEXT("Jox"));
	Screen.PressKey(TEXT("BackSpace"));
	Screen.TypeText(TEXT("e"));
	Screen.PressKey(TEXT("Enter"));
	EXPECT_FALSE(Screen.TypeText(TEXT("lost")));
	Tap({50, 25});
	Tap({50, 125});
	EXPECT_EQ(Widget->TakeEvents(),
		(TArray<FString>{TEXT("Jox"), TEXT("Jo"), TEXT("Joe"), TEXT("Joe by Enter"), TEXT("Joe by leaving")}));
}

TEST_F(WidgetTest, KeysMoveInATextAndChangeIt)
{
	Show(TEXT("CanvasPanel\n\tEditableTextBox Name [Offsets=0,0,300,50]\n"));
	UEditableTextBox* Name = Find<UEditableTextBox>(TEXT("Name"));
	Name->SetText(FText::FromString(TEXT("abc")));
	Tap({50, 25});
	const struct
	{
		const TCHAR* Key;
		const TCHAR* Typed;
		const TCHAR* Expected;
	} Steps[] = {
		{TEXT("Left"), TEXT("x"), TEXT("abxc")},
		{TEXT("Delete"), TEXT(""), TEXT("abx")},
		{TEXT("Delete"), TEXT(""), TEXT("abx")},
		{TEXT("Home"), TEXT("ü"), TEXT("üabx")},
		{TEXT("BackSpace"), TEXT(""), TEXT("abx")},
		{TEXT("BackSpace"), TEXT(""), TEXT("abx")},
		{TEXT("End"), TEXT("y"), TEXT("abxy")},
		{TEXT("SelectAll"), TEXT("new"), TEXT("new")},
		{TEXT("SelectAll"), TEXT(""), TEXT("new")},
		{TEXT("BackSpace"), TEXT(""), TEXT("")},
		{TEXT("End"), TEXT("copied\r\n"), TEXT("copied")},
	};
	for (const auto& Step : Steps)
	{
		Screen.PressKey(Step.Key);
		if (*Step.Typed)
			Screen.TypeText(Step.Typed);
		EXPECT_TEXT(Name->GetText().ToString(), Step.Expected);
	}
	EXPECT_TRUE(Screen.PressKey(TEXT("Android_Back")));
	EXPECT_EQ(Screen.GetFocus(), nullptr);
	EXPECT_FALSE(Screen.PressKey(TEXT("Android_Back")));
}
