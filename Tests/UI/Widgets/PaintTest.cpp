#include "Core/IntRect.h"
#include "Platform/ScreenPainter.h"
#include "UI/Canvas/TriangleCanvas.h"
#include "UI/Widgets/EditableTextBox.h"
#include "UI/Widgets/TextBlock.h"
#include "UI/Widgets/WidgetFixture.h"

class PaintTest : public FWidgetFixture
{
protected:
	FPicture Draw()
	{
		FScreenPainter Painter(FIntPoint(960, 540));
		Screen.SetSize(Painter.GetSize());
		Screen.Tick(0.0f);
		FDrawList List;
		FTriangleCanvas Canvas(List, Painter.GetSize());
		Screen.Draw(Canvas);
		Painter.Draw(List);
		return Painter.TakePicture();
	}

	/** The smallest rectangle with all pixels of this place that are at least so bright. */
	static FIntRect FindBright(const FPicture& Picture, const FIntRect& Place, uint8 Least = 128)
	{
		FIntRect Found(Place.Max, Place.Min);
		for (int32 Y = Place.Min.Y; Y < Place.Max.Y; ++Y)
		{
			for (int32 X = Place.Min.X; X < Place.Max.X; ++X)
			{
				if (Picture.At(X, Y).G < Least)
					continue;
				Found.Min = {FMath::Min(Found.Min.X, X), FMath::Min(Found.Min.Y, Y)};
				Found.Max = {FMath::Max(Found.Max.X, X + 1), FMath::Max(Found.Max.Y, Y + 1)};
			}
		}
		return Found;
	}
};

TEST_F(PaintTest, ColoursAndOpacitiesMultiply)
{
	Show(TEXT(R"(
Overlay RenderOpacity=0.5
	Image ColorAndOpacity=1,0.5,1,1 Brush.TintColor=1,0.5,0,1
)"));
	Widget->SetColorAndOpacity({0.5f, 1.0f, 1.0f, 1.0f});
	const FColor Color = Draw().At(100, 100);
	EXPECT_NEAR(Color.R, 64, 1);
	EXPECT_NEAR(Color.G, 32, 1);
	EXPECT_EQ(Color.B, 0);
}

TEST_F(PaintTest, ButtonsThatCantBePressedAreFaint)
{
	Show(TEXT(R"(
CanvasPanel
	Button [Offsets=200,200,400,200] BackgroundColor=0,0,0,1
		Image Brush.ImageSize=100,100
)"));
	EXPECT_EQ(Draw().At(200, 150).G, 255);
	// Also when it is only what stands around it.
	Widget->SetIsEnabled(false);
	EXPECT_LT(Draw().At(200, 150).G, 128);
}

TEST_F(PaintTest, CentresTextAndCutsNothing)
{
	Show(TEXT(R"(
CanvasPanel
	Button [Offsets=200,200,400,200]
		TextBlock Text="HOH" Font.Size=40
)"));
	const FIntRect Text = FindBright(Draw(), {100, 100, 300, 200});
	EXPECT_GT(Text.Width(), 40);
	EXPECT_NEAR((Text.Min.X + Text.Max.X) * 0.5f, 200.0f, 2.0f);
	EXPECT_NEAR((Text.Min.Y + Text.Max.Y) * 0.5f, 150.0f, 4.0f);
}

TEST_F(PaintTest, LongLabelsShrinkToTheirRoom)
{
	Show(TEXT("CanvasPanel\n\tTextBlock [Offsets=100,100,200,100] Text=\"HOHOHOHOHOHOHOHO\" Font.Size=60 "
			  "bShrinkToFit=true\n"));
	const FIntRect Text = FindBright(Draw(), {0, 0, 960, 300});
	EXPECT_GT(Text.Width(), 70);
	EXPECT_LE(Text.Max.X, 152);
}

TEST_F(PaintTest, NoLabelIsWiderThanItsRoom)
{
	for (int32 Room = 150; Room < 250; Room += 5)
	{
		Show(*FString::Printf(
			TEXT("CanvasPanel\n\tTextBlock [Offsets=100,20,%d,50] Text=\"Little Illustrious Bartholomew "
				 "Featherstone\" Font.Size=28 bShrinkToFit=true\n"),
			Room));
		EXPECT_LE(FindBright(Draw(), {0, 0, 960, 300}).Max.X, 51 + Room / 2) << Room;
	}
}

TEST_F(PaintTest, TextsWithRoomForAllStayOnOneLine)
{
	for (int32 Size = 12; Size < 60; ++Size)
	{
		Show(*FString::Printf(TEXT("CanvasPanel\n\tVerticalBox [Offsets=33.3,20,900,100]\n\t\tTextBlock Words "
								   "[HorizontalAlignment=HAlign_Center] Text=\"GET BOOSTS\" Font.Size=%d "
								   "AutoWrapText=true Justification=Center\n"),
			Size));
		Screen.Tick(0.0f);
		UTextBlock* Words = Find<UTextBlock>(TEXT("Words"));
		EXPECT_LT(Words->GetDesiredSize().Y, Words->Font.GetLineHeight() * 1.5f) << Size;
	}
}

TEST_F(PaintTest, SmallLettersNeedNoMoreThanTheyWereMeasured)
{
	Show(TEXT("CanvasPanel\n\tTextBlock Small [Offsets=20,20,900,50] Text=\"HUNDREDS OF SMALL LETTERS\"\n"));
	UTextBlock* Small = Find<UTextBlock>(TEXT("Small"));
	for (int32 Size = 12; Size < 24; ++Size)
	{
		FSlateFontInfo Font = Small->Font;
		Font.Size = Size;
		Small->SetFont(Font);
		// A unit is half a pixel here.
		EXPECT_LE(
			FindBright(Draw(), {0, 0, 960, 60}, 32).Width(), Font.GetWidth(Small->GetText().ToString()) / 2.0f + 1.0f)
			<< Size;
	}
}

TEST_F(PaintTest, LongTextsStayInTheirBox)
{
	Show(TEXT("CanvasPanel\n\tEditableTextBox Box [Offsets=800,200,200,50]\n"));
	Find<UEditableTextBox>(TEXT("Box"))->SetText(FText::FromString(FString::ChrN(40, 'H')));
	const FIntRect Text = FindBright(Draw(), {0, 0, 960, 540});
	EXPECT_TRUE(Text.Min.X >= 400 && Text.Max.X <= 500) << Text.Min.X << " to " << Text.Max.X;
}

TEST_F(PaintTest, ListsHideWhatHangsOver)
{
	Show(TEXT(R"(
CanvasPanel
	ScrollBox [Offsets=100,100,200,100]
		Image Brush.ImageSize=200,1000
)"));
	EXPECT_EQ(FindBright(Draw(), {0, 0, 960, 540}), FIntRect(50, 50, 150, 100));
}
