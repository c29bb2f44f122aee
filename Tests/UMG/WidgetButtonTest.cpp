/*
 * Checks when a sliding finger loses its button: the button begins at 50, so a press at 52 holds,
 * but moving to 48 ends it.
 */
#include "UI/Widgets/WidgetFixture.h"
#include "UMG/Common/PG2Button.h"

using WidgetButtonTest = FWidgetFixture;

TEST_F(WidgetButtonTest, AFingerOnItsEdgeKeepsIt)
{
	Show(TEXT(R"(
CanvasPanel
	PG2Button Button  [Offsets=50,0,300,100]
)"));
	Screen.PressPointer(0, {52, 50});
	Screen.Tick(0.01f);
	Screen.MovePointer(0, {52, 51});
	EXPECT_TRUE(Find<UPG2Button>(TEXT("Button"))->IsPressed());
	Screen.MovePointer(0, {48, 51});
	EXPECT_FALSE(Find<UPG2Button>(TEXT("Button"))->IsPressed());
}
