#include "Core/Transform2D.h"
#include "Support/Test.h"
#include "UI/Widgets/Geometry.h"
#include "UI/Widgets/Layout.h"
#include "UI/Widgets/TextLines.h"
#include "UI/Widgets/WidgetTransform.h"

static void PrintTo(const FLayoutArea& Area, std::ostream* Out)
{
	PrintTo(Area.Position, Out);
	PrintTo(Area.Size, Out);
}

TEST(Layout, PlacesOnACanvas)
{
	const FVector2D Panel(1000, 500);
	const FVector2D Child(100, 40);
	struct
	{
		FAnchorData Layout;
		FLayoutArea Expected;
	} const Cases[] = {
		{{{20, 10, 100, 40}, {0, 0}, {0, 0}}, {{20, 10}, Child}},
		{{{-20, -10, 100, 40}, {1, 1}, {1, 1}}, {{880, 450}, Child}},
		{{{0, 0, 100, 40}, {0.5f, 0.5f}, {0.5f, 0.5f}}, {{450, 230}, Child}},
		{{{20, 10, 30, 5}, {0, 0, 1, 1}, {0.5f, 0.5f}}, {{20, 10}, {950, 485}}},
		{{{20, 10, 30, 40}, {0, 1, 1, 1}, {0.5f, 1}}, {{20, 470}, {950, 40}}},
		{{{600, 0, 600, 40}, {0, 0, 1, 0}, {0, 0}}, {{600, 0}, {0, 40}}},
	};
	for (const auto& Case : Cases)
		EXPECT_EQ(PlaceOnCanvas(Case.Layout, Child, Panel), Case.Expected);
}

TEST(Layout, AlignsInASlot)
{
	const FLayoutArea Slot{{100, 100}, {200, 50}};
	const FVector2D Wanted(60, 20);
	struct
	{
		FMargin Padding;
		EHorizontalAlignment Horizontal;
		EVerticalAlignment Vertical;
		FLayoutArea Expected;
	} const Cases[] = {
		{0, HAlign_Fill, VAlign_Fill, Slot},
		{{10, 5, 30, 15}, HAlign_Fill, VAlign_Fill, {{110, 105}, {160, 30}}},
		{10, HAlign_Left, VAlign_Top, {{110, 110}, Wanted}},
		{{10, 0, 30, 0}, HAlign_Center, VAlign_Center, {{160, 115}, Wanted}},
		{0, HAlign_Right, VAlign_Bottom, {{240, 130}, Wanted}},
		{{90, 20}, HAlign_Center, VAlign_Center, {{190, 120}, {20, 10}}},
		{150, HAlign_Center, VAlign_Fill, {{250, 250}, {0, 0}}},
	};
	for (const auto& Case : Cases)
		EXPECT_EQ(AlignInSlot(Slot, Case.Padding, Case.Horizontal, Case.Vertical, Wanted), Case.Expected);
}

TEST(Layout, SharesALengthByWeight)
{
	struct
	{
		TArray<FLengthShare> Shares;
		TArray<float> Lengths;
	} const Cases[] = {
		{{{20}, {30}}, {20, 30}},
		{{{20}, {0, 1}, {0, 3}}, {20, 20, 60}},
		{{{0, 0.25f}, {0, 0}}, {100, 0}},
		{{{0, 2.5f}, {0, 0}, {0, 2.5f}}, {50, 0, 50}},
		{{{10, 1}, {30, 1}}, {40, 60}},
		{{{90}, {30}, {0, 1}}, {90, 30, 0}},
		{{{0, 1}, {0, -0.2f}}, {125, -25}},
		{{{90, 0, true}, {30}, {0, 1}}, {70, 30, 0}},
		{{{40, 0, true}, {30}}, {40, 30}},
		{{{0, -1}}, {0}},
	};
	for (const auto& Case : Cases)
	{
		TArray<FLengthShare> Shares = Case.Shares;
		ShareLength(100.0f, Shares);
		float Start = 0.0f;
		for (int32 Index = 0; Index < Shares.Num(); ++Index)
		{
			EXPECT_NEAR(Shares[Index].Length, Case.Lengths[Index], 0.001f);
			EXPECT_NEAR(Shares[Index].Start, Start, 0.001f);
			Start += Shares[Index].Length;
		}
	}
}

TEST(Layout, ScalesContentToFit)
{
	const FVector2D Box(400, 100);
	const FVector2D Wide(200, 100), Large(800, 400), Nothing(0, 0);
	struct
	{
		EStretch::Type Stretch;
		EStretchDirection::Type Direction;
		FVector2D Content;
		FVector2D Expected;
	} const Cases[] = {
		{EStretch::None, EStretchDirection::Both, Large, {1, 1}},
		{EStretch::Fill, EStretchDirection::Both, Wide, {2, 1}},
		{EStretch::ScaleToFit, EStretchDirection::Both, Large, {0.25f, 0.25f}},
		{EStretch::ScaleToFill, EStretchDirection::Both, Large, {0.5f, 0.5f}},
		{EStretch::ScaleToFitX, EStretchDirection::Both, Wide, {2, 2}},
		{EStretch::ScaleToFitX, EStretchDirection::DownOnly, Wide, {1, 1}},
		{EStretch::ScaleToFitY, EStretchDirection::UpOnly, Large, {1, 1}},
		{EStretch::ScaleToFit, EStretchDirection::Both, Nothing, {1, 1}},
	};
	for (const auto& Case : Cases)
		EXPECT_EQ(GetStretchScale(Case.Stretch, Case.Direction, Case.Content, Box), Case.Expected);
}

TEST(Layout, GeometryConvertsThereAndBack)
{
	const FGeometry Screen = FGeometry().MakeChild({960, 540}, {0, 0}, {2, 2});
	FGeometry Child = Screen.MakeChild({100, 50}, {30, 20});
	EXPECT_EQ(Child.GetAbsolutePosition(), FVector2D(60, 40));
	EXPECT_EQ(Child.GetAbsoluteSize(), FVector2D(200, 100));
	EXPECT_TRUE(Child.IsUnderLocation({60, 40}));
	EXPECT_FALSE(Child.IsUnderLocation({260, 40}));

	FWidgetTransform Transform;
	Transform.Translation = {10, 0};
	Transform.Scale = {2, 1};
	Transform.Angle = 90.0f;
	Child.ToScreen = Transform.ToTransform2D().About(Child.Size * 0.5f) * Child.ToScreen;
	// The middle only moves; the right edge now looks down, twice as far away.
	EXPECT_TRUE(Child.LocalToAbsolute({50, 25}).Equals({180, 90}));
	EXPECT_TRUE(Child.LocalToAbsolute({100, 25}).Equals({180, 290}, 0.01f));
	EXPECT_TRUE(Child.AbsoluteToLocal({180, 290}).Equals({100, 25}, 0.01f));

	Child.ToScreen = FTransform2D::Scale({0, 1}) * Child.ToScreen;
	EXPECT_FALSE(Child.IsUnderLocation(Child.GetAbsolutePosition()));
}

TEST(Layout, BreaksTextIntoLines)
{
	const auto Measure = [](const FString& Line) { return static_cast<float>(Line.Len()); };
	struct
	{
		const TCHAR* Text;
		float Width;
		TArray<FString> Lines;
	} const Cases[] = {
		{TEXT(""), 5, {TEXT("")}},
		{TEXT("one two\n\nthree"), 0, {TEXT("one two"), TEXT(""), TEXT("three")}},
		{TEXT("one two three"), 7, {TEXT("one two"), TEXT("three")}},
		{TEXT("one two three"), 6, {TEXT("one"), TEXT("two"), TEXT("three")}},
		{TEXT("incomparable is"), 5, {TEXT("incom"), TEXT("parab"), TEXT("le is")}},
		{TEXT("\x62F3\x6483\x4E4B\x738B"), 2, {TEXT("\x62F3\x6483"), TEXT("\x4E4B\x738B")}},
		{TEXT("ab"), 0.5f, {TEXT("a"), TEXT("b")}},
	};
	for (const auto& Case : Cases)
		EXPECT_EQ(BreakIntoLines(Case.Text, Case.Width, Measure), Case.Lines) << FString(Case.Text).ToUtf8();
}

TEST(TextLines, NoWordStandsAloneBelowALongLine)
{
	const auto Measure = [](const FString& Line) { return static_cast<float>(Line.Len()); };
	const FString Text = TEXT("one two three four five");
	const auto Break = [&](float Width) { return BreakIntoLines(Text, Width, Measure); };
	EXPECT_TEXT(Break(20.0f)[1], "five");
	const float Width = FindEvenWidth(20.0f, [&](float Tried) { return Break(Tried).Num(); });
	EXPECT_EQ(Break(Width), (TArray<FString>{TEXT("one two three"), TEXT("four five")}));
}

TEST(TextLines, NoWordIsTornForTheSakeOfEvenLines)
{
	const auto Measure = [](const FString& Line) { return static_cast<float>(Line.Len()); };
	const FString Text = TEXT("premium pass");
	const float Width = FindEvenWidth(
		8.0f, [&](float Tried) { return BreakIntoLines(Text, Tried, Measure).Num(); }, GetWidestWord(Text, Measure));
	EXPECT_EQ(BreakIntoLines(Text, Width, Measure), (TArray<FString>{TEXT("premium"), TEXT("pass")}));
}
