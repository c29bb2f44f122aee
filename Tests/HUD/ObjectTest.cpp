#include "Core/IntRect.h"
#include "HUD/HUDFixture.h"

#include "HUD/TWHUDTweenManager.h"

namespace
{
class ObjectTest : public testing::Test
{
protected:
	const FHUDFixture Game;
	/** From (100, 100) to (200, 200), red, with a child in its lower half. */
	UTestHUDObject* Panel = UTestHUDObject::Create(Game.Root, TEXT("Panel"), {100, 100}, {100, 100});
	UTestHUDObject* Child = UTestHUDObject::Create(Panel, TEXT("Child"), {0, 50}, {100, 100});

	ObjectTest()
	{
		Child->Color = FLinearColor::Green;
		UTestHUDObject::Log.Empty();
	}

	/** What happened since the last time. */
	static std::string TakeLog() { return std::exchange(UTestHUDObject::Log, FString()).ToUtf8(); }
};
}

TEST_F(ObjectTest, KeepsItsPlaceWithANewParent)
{
	UTWHUDObject* Other = UTWHUDObject::Create(Game.Root);
	Other->Position = {30, 30};
	Child->SetParent(Other);
	EXPECT_EQ(Child->Position, FVector2D(70, 120));
	Child->SetParent(nullptr);
	EXPECT_EQ(Child->Position, FVector2D(70, 120));
	EXPECT_TRUE(Other->Children.IsEmpty());

	Panel->SendToBack();
	EXPECT_EQ(Game.Root->Children[0], Panel);
	Panel->BringToFront();
	EXPECT_EQ(Game.Root->Children[1], Panel);
}

TEST_F(ObjectTest, AlignsToOthers)
{
	UTWHUDObject* Object = UTWHUDObject::Create(Panel);
	Object->Size = {11, 11};
	Object->AlignToParent({0.5f, 0.5f}, {0.5f, 0.5f});
	EXPECT_EQ(Object->Position, FVector2D(45, 45));
	Child->bUseRenderTransform = true;
	Child->Scale = {0.5f, 0.5f};
	Object->AlignToX(Child, 1.0f, 0.0f);
	EXPECT_EQ(Object->Position, FVector2D(50, 45));
	Object->AlignToY(Child, 0.0f, 1.0f);
	EXPECT_EQ(Object->Position, FVector2D(50, 39));
	Object->MirrorInParent(true, false);
	EXPECT_EQ(Object->Position, FVector2D(39, 39));
}

TEST(Object, StaysAtTheEdgesOfAWideScreen)
{
	const FHUDFixture Wide({1200.0f, 450.0f});
	UPG2HUDAssets* Assets = UPG2HUDAssets::Create(Wide.HUD);
	UTWHUDObject* Bar = UTWHUDObject::Create(Wide.Root);
	for (const FName& Name : {FName("Bar"), FName("Left"), FName("Right")})
	{
		const bool bBar = Name == TEXT("Bar");
		Bar->LayoutsArray.Add(Assets->AddLayoutArea({.Name = Name,
			.Position = {Name == TEXT("Right") ? 1848.0f : 0.0f, 0.0f},
			.Size = {bBar ? 2048.0f : 200.0f, 100.0f}}));
	}
	// Twice as wide as the design.
	UTWHUDObject* Strip = UTWHUDObject::Create(Bar, TEXT("Bar"));
	EXPECT_EQ(Strip->GetAbsolutePosition().X, 300.0f);
	Strip->ScaleWidthByHUDFactor();
	EXPECT_NEAR(Strip->GetAbsolutePosition().X, 0.0f, 0.01f);
	EXPECT_NEAR(Strip->Size.X, 1200.0f, 1.0f);

	UTWHUDObject* Left = UTWHUDObject::Create(Strip, TEXT("Left"));
	Left->AnchorLeftToParentLayout();
	EXPECT_NEAR(Left->GetAbsolutePosition().X, 0.0f, 1.0f);
	UTWHUDObject* Right = UTWHUDObject::Create(Strip, TEXT("Right"));
	Right->AnchorRightToParentLayout();
	EXPECT_NEAR(Right->GetAbsolutePosition().X + Right->Size.X, 1200.0f, 1.0f);

	Right->PositionFromLayoutArea(TEXT("Bar"));
	EXPECT_NEAR(Right->GetAbsolutePosition().X, 0.0f, 1.0f);
	EXPECT_EQ(Strip->Children.Num(), 2);
}

TEST_F(ObjectTest, GivesItsPicturesBackWhileItIsHidden)
{
	Panel->SetActive(false);
	EXPECT_EQ(TakeLog(), "Child> Panel> ");
	Child->SetActive(false);
	Panel->SetActive(true);
	EXPECT_EQ(TakeLog(), "Panel< ");
	Child->SetActive(true);
	EXPECT_EQ(TakeLog(), "Child< ");
	Child->SetKeepLevel(1);
	Panel->SetActive(false);
	EXPECT_EQ(TakeLog(), "Panel> ");
	Child->SetActive(false);
	EXPECT_EQ(TakeLog(), "Child> ");
}

TEST_F(ObjectTest, TicksChildrenFirst)
{
	Panel->bWantsTick = Child->bWantsTick = true;
	Game.Frame();
	EXPECT_EQ(TakeLog(), "Childt Panelt ");
	Child->bActive = false;
	Game.Frame();
	EXPECT_EQ(TakeLog(), "Panelt ");
	Panel->bActive = false;
	Game.Frame();
	EXPECT_EQ(TakeLog(), "");
}

TEST_F(ObjectTest, DrawsBelowItsChildrenAndInsideItsParent)
{
	EXPECT_EQ(FindInk(Game.Frame()), FIntRect(100, 100, 200, 250));
	EXPECT_EQ(Game.Frame().At(150, 160), FColor::Green);
	Panel->bClipChildren = true;
	EXPECT_EQ(FindInk(Game.Frame()), FIntRect(100, 100, 200, 200));
	Panel->Alpha = 0.5f;
	EXPECT_NEAR(Game.Frame().At(150, 110).R, 128, 2);

	Panel->bClipChildren = false;
	Panel->bUseRenderTransform = true;
	Panel->Scale = {0.5f, 0.5f};
	Panel->Offset = {10.0f, 0.0f};
	EXPECT_EQ(FindInk(Game.Frame()), FIntRect(135, 125, 185, 200));
	Panel->bVisible = false;
	EXPECT_TRUE(FindInk(Game.Frame()).IsEmpty());
}

TEST_F(ObjectTest, KnowsWhetherItIsOnTheScreenAlsoWhenNobodyLooks)
{
	Game.UnseenFrame();
	EXPECT_TRUE(Panel->bOnScreen && Child->bOnScreen);
	Child->Position = {350, 0};
	Game.UnseenFrame();
	EXPECT_TRUE(Panel->bOnScreen);
	EXPECT_FALSE(Child->bOnScreen);
}

TEST_F(ObjectTest, IsDrawnFromAPictureUntilItMoves)
{
	Panel->EnableRenderToTexture();
	EXPECT_EQ(FindInk(Game.Frame()), FIntRect(100, 100, 200, 200)) << "The picture ends at the panel's edge.";
	Child->Color = FLinearColor::Blue;
	EXPECT_EQ(Game.Frame().At(150, 160), FColor::Green);
	Panel->InvalidateRenderTexture();
	EXPECT_EQ(Game.Frame().At(150, 160), FColor::Blue);

	// What a tween moves is drawn by itself, and goes back into the picture when it rests.
	Child->SetDrawEnabled(false);
	Game.HUD->TweenManager->AddTween(Child, TEXT("Move"), &Child->Position, {0, 50}, {50, 0}, {.Duration = 1.0f});
	EXPECT_EQ(FindInk(Game.Frame(0.5f)), FIntRect(100, 100, 225, 225));
	EXPECT_EQ(Game.Frame().At(110, 160), FColor::Red);
	EXPECT_EQ(FindInk(Game.Frame(0.5f)), FIntRect(100, 100, 200, 200));
	EXPECT_TRUE(Child->IsInRenderTexture());
}

TEST(Object, PutsCommasBetweenThousands)
{
	const TPair<int64, const TCHAR*> Cases[] = {{0, TEXT("0")}, {999, TEXT("999")}, {1000, TEXT("1,000")},
		{1234567, TEXT("1,234,567")}, {-123, TEXT("-123")}, {-1234, TEXT("-1,234")}};
	for (const auto& [Value, Text] : Cases)
		EXPECT_TEXT(UTWHUDObject::FormatThousands(Value), Text);
}
