#include "Core/IntRect.h"
#include "Core/Transform2D.h"
#include "Platform/DrawTexture.h"
#include "Platform/FontFace.h"
#include "Platform/GraphicsCard.h"
#include "Platform/ScreenPainter.h"
#include "Object/NewObject.h"
#include "Support/Test.h"
#include "UI/Canvas/Canvas.h"
#include "UI/Canvas/TriangleCanvas.h"
#include "UI/Canvas/TestCard.h"

namespace
{
const FVector2D Zero = FVector2D::ZeroVector;
const FVector2D One = FVector2D::UnitVector;

/** Whatever a canvas collected looks the same from a card's driver and from the processor. */
class CanvasTest : public testing::TestWithParam<EPainter>
{
protected:
	CanvasTest() { FGraphicsCard::Want(GetParam()); }
	~CanvasTest() override { FGraphicsCard::Want(EPainter::Best); }

	FScreenPainter Painter{FIntPoint(100, 100)};
	FDrawList List;
	FTriangleCanvas Canvas{List, Painter.GetSize()};

	/** Red and green above, blue and white below. */
	static FTextureRef MakeQuarters()
	{
		FPicture Picture({20, 20});
		for (int32 Y = 0; Y < 20; ++Y)
		{
			for (int32 X = 0; X < 20; ++X)
				Picture.Pixels[Y * 20 + X] =
					Y < 10 ? (X < 10 ? FColor::Red : FColor::Green) : (X < 10 ? FColor::Blue : FColor::White);
		}
		return FTextureResource::FromPicture(TEXT("Quarters"), Picture);
	}

	FPicture Draw()
	{
		Painter.Draw(List);
		List.Reset();
		return Painter.TakePicture();
	}
};
}

INSTANTIATE_TEST_SUITE_P(Painters, CanvasTest, testing::Values(EPainter::Card, EPainter::Processor));

TEST(ScreenPainter, DrawsOnlyWhatHasChanged)
{
	FGraphicsCard::Want(EPainter::Processor);
	FPicture Screen({100, 100});
	FScreenPainter Painter;
	Painter.SetScreen({.Size = Screen.Size, .Pixels = Screen.Pixels.GetData()});
	const auto DrawAt = [&](float Y)
	{
		FDrawList List;
		FTriangleCanvas Canvas(List, Screen.Size);
		Canvas.DrawRect(Zero, One * 100.0f, FLinearColor::Blue);
		Canvas.DrawRect({10.0f, Y}, One * 20.0f, FLinearColor::Red);
		return Painter.Draw(List);
	};
	EXPECT_TRUE(DrawAt(10.0f));
	EXPECT_FALSE(DrawAt(10.0f));

	FColor& Untouched = Screen.Pixels[99 * 100];
	Untouched = FColor::White;
	EXPECT_TRUE(DrawAt(40.5f));
	EXPECT_EQ(Untouched, FColor::White);
	EXPECT_EQ(Screen.At(15, 10), FColor::Blue);
	EXPECT_EQ(Screen.At(15, 59), FColor::Red);

	Painter.Forget();
	EXPECT_TRUE(DrawAt(40.5f));
	EXPECT_EQ(Untouched, FColor::Blue);
	FGraphicsCard::Want(EPainter::Best);
}

TEST(ScreenPainter, DrawsOnlyThePartOfATextureThatHasChanged)
{
	FGraphicsCard::Want(EPainter::Processor);
	FPicture Screen({100, 100});
	FScreenPainter Painter;
	Painter.SetScreen({.Size = Screen.Size, .Pixels = Screen.Pixels.GetData()});
	const FTextureRef Texture = FTextureResource::FromPicture(TEXT("Changing"), FPicture({50, 50}, FColor::Blue));
	const auto Draw = [&]
	{
		FDrawList List;
		FTriangleCanvas Canvas(List, Screen.Size);
		Canvas.DrawTile(Texture, Zero, One * 100.0f, Zero, One, FLinearColor::White, SE_BLEND_Opaque);
		return Painter.Draw(List);
	};
	EXPECT_TRUE(Draw());
	EXPECT_FALSE(Draw());
	FColor& Untouched = Screen.Pixels[50 * 100 + 50];
	Untouched = FColor::White;
	Texture->Update({10, 10}, FPicture({5, 5}, FColor::Red));
	EXPECT_TRUE(Draw());
	EXPECT_EQ(Screen.At(25, 25), FColor::Red);
	EXPECT_EQ(Untouched, FColor::White);

	// Twice since the last picture: nobody remembers both parts.
	for (const int32 Place : {0, 40})
	{
		Texture->Update({Place, Place}, FPicture({5, 5}, FColor::Red));
		FDrawTexture::Prepare(*Texture);
	}
	EXPECT_TRUE(Draw());
	EXPECT_EQ(Screen.At(5, 5), FColor::Red);
	EXPECT_EQ(Screen.At(85, 85), FColor::Red);
	FGraphicsCard::Want(EPainter::Best);
}

TEST(CanvasPainters, DrawTheSame)
{
	const FIntPoint Size(640, 480);
	FPicture Pictures[2];
	for (const int32 Index : {0, 1})
	{
		FGraphicsCard::Want(Index == 0 ? EPainter::Card : EPainter::Processor);
		FScreenPainter Painter(Size);
		FDrawList List;
		NewObject<UCanvas>()->Draw(List, Size, [](UCanvas* Canvas) { FTestCard::Draw(Canvas); });
		Painter.Draw(List);
		Pictures[Index] = Painter.TakePicture();
	}
	FGraphicsCard::Want(EPainter::Best);
	int32 Different = 0;
	for (int32 Pixel = 0; Pixel < Pictures[0].Pixels.Num(); ++Pixel)
	{
		const FColor &A = Pictures[0].Pixels[Pixel], &B = Pictures[1].Pixels[Pixel];
		for (uint8 FColor::*Channel : {&FColor::R, &FColor::G, &FColor::B})
			Different += FMath::Abs(A.*Channel - B.*Channel) > 6;
	}
	// Pixels that an edge runs through may fall to either side.
	EXPECT_LT(Different, 200);
}

TEST_P(CanvasTest, PlacesAndMirrorsTiles)
{
	const FTextureRef Quarters = MakeQuarters();
	struct
	{
		FVector2D Position, Size, UV0, UV1;
		FColor TopLeft, BottomRight;
	} const Cases[] = {
		{{40, 40}, {20, 20}, Zero, One, FColor::Red, FColor::White},
		{{60, 40}, {-20, 20}, Zero, One, FColor::Green, FColor::Blue},
		{{60, 40}, {-19, 20}, Zero, One, FColor::Green, FColor::Blue},
		{{40, 60}, {20, -20}, Zero, One, FColor::Blue, FColor::Green},
		{{40, 40}, {20, 20}, One, Zero, FColor::White, FColor::Red},
		{{40, 40}, {20, 20}, {0.5f, 0.0f}, {1.0f, 0.5f}, FColor::Green, FColor::Green},
	};
	for (const auto& Case : Cases)
	{
		Canvas.DrawTile(Quarters, Case.Position, Case.Size, Case.UV0, Case.UV1, FLinearColor::White);
		const FPicture Picture = Draw();
		EXPECT_EQ(Picture.At(41, 41), Case.TopLeft);
		EXPECT_EQ(Picture.At(58, 58), Case.BottomRight);
		EXPECT_EQ(Picture.At(39, 50), FColor::Black);
		EXPECT_EQ(Picture.At(60, 50), FColor::Black);
	}
}

TEST_P(CanvasTest, MagnifiedPartsShowNothingOfTheirNeighbours)
{
	Canvas.DrawTile(MakeQuarters(), {0, 0}, {100, 100}, {0.5f, 0.0f}, {1.0f, 0.5f}, FLinearColor::White);
	const FPicture Picture = Draw();
	EXPECT_EQ(Picture.At(0, 50), FColor::Green);
	EXPECT_EQ(Picture.At(50, 99), FColor::Green);
}

TEST_P(CanvasTest, TurnsAboutAPivotAndRestoresTheTransform)
{
	Canvas.PushRelativeTransform(FTransform2D::Translation({10.0f, 0.0f}));
	Canvas.PushRelativeTransform(FTransform2D::Rotation(90.0f).About({40.0f, 50.0f}));
	Canvas.DrawTile(MakeQuarters(), {30.0f, 40.0f}, {20.0f, 20.0f}, Zero, One, FLinearColor::White);
	Canvas.PopTransform();
	Canvas.DrawRect({0.0f, 0.0f}, {5.0f, 5.0f}, FLinearColor::Yellow);
	const FPicture Picture = Draw();
	EXPECT_EQ(Picture.At(45, 45), FColor::Blue);
	EXPECT_EQ(Picture.At(55, 45), FColor::Red);
	EXPECT_EQ(Picture.At(55, 55), FColor::Green);
	EXPECT_EQ(Picture.At(12, 2), FColor::Yellow);
}

TEST_P(CanvasTest, StaysInsideTheScissor)
{
	Canvas.SetScissor({20, 20, 200, 40});
	Canvas.DrawRect({0.0f, 0.0f}, {100.0f, 100.0f}, FLinearColor::Red);
	Canvas.ClearScissor();
	Canvas.DrawRect({0.0f, 90.0f}, {100.0f, 10.0f}, FLinearColor::Blue);
	const FPicture Picture = Draw();
	EXPECT_EQ(Picture.At(19, 30), FColor::Black);
	EXPECT_EQ(Picture.At(20, 20), FColor::Red);
	EXPECT_EQ(Picture.At(99, 39), FColor::Red);
	EXPECT_EQ(Picture.At(50, 40), FColor::Black);
	EXPECT_EQ(Picture.At(50, 95), FColor::Blue);
}

TEST_P(CanvasTest, HidesWhatLiesBehindEvenInLessLight)
{
	Canvas.DrawRect({0.0f, 0.0f}, {100.0f, 100.0f}, FLinearColor::White);
	Canvas.SetLight(0.2f);
	Canvas.DrawRect({0.0f, 0.0f}, {50.0f, 100.0f}, FLinearColor::Red);
	Canvas.SetLight(1.0f);
	Canvas.DrawRect({0.0f, 50.0f}, {50.0f, 50.0f}, FLinearColor::Red);
	const FPicture Picture = Draw();
	EXPECT_EQ(Picture.At(10, 10), FColor(51, 0, 0));
	EXPECT_EQ(Picture.At(10, 60), FColor::Red);
}

TEST_P(CanvasTest, TargetsKeepTheirColoursWhenDrawn)
{
	const FTextureRef Target = FTextureResource::MakeTarget(TEXT("Target"), {50, 50});
	FDrawList Content;
	FTriangleCanvas Inner(Content, Target->GetSize());
	Inner.DrawRect({0.0f, 0.0f}, {25.0f, 50.0f}, {1.0f, 1.0f, 1.0f, 0.5f});
	Target->SetContent(Content);

	Canvas.DrawRect({0.0f, 0.0f}, {100.0f, 100.0f}, FLinearColor::White);
	Canvas.DrawTile(Target, {0.0f, 0.0f}, {50.0f, 50.0f}, Zero, One, FLinearColor::White);
	const FPicture Picture = Draw();
	// Half-transparent white on white is white; a target blended twice would be grey.
	EXPECT_GE(Picture.At(10, 10).R, 253);
	EXPECT_EQ(Picture.At(40, 10), FColor::White);
}

TEST_P(CanvasTest, PaintsNothingThatIsHidden)
{
	for (const bool bHidden : {false, true})
	{
		bool bPainted = false;
		const FTextureRef Level = FTextureResource::MakeTarget(TEXT("Level"), {50, 50});
		Level->SetPainter([&bPainted](FDrawTexture&) { bPainted = true; });
		Canvas.DrawTile(Level, {0.0f, 0.0f}, {100.0f, 100.0f}, Zero, One, FLinearColor::White);
		Canvas.DrawRect({0.0f, 0.0f}, {100.0f, 100.0f}, {1.0f, 0.0f, 0.0f, bHidden ? 1.0f : 0.9f});
		Canvas.DrawRect({10.0f, 10.0f}, {10.0f, 10.0f}, FLinearColor::Green);
		const FPicture Picture = Draw();
		EXPECT_NE(bPainted, bHidden);
		EXPECT_GT(Picture.At(5, 5).R, 200);
		EXPECT_EQ(Picture.At(15, 15), FColor::Green);
	}
}

TEST_P(CanvasTest, ShowsMissingTexturesByName)
{
	const FTextureRef Missing = FTextureResource::MakeMissing(TEXT("Belt"), {64, 64});
	Canvas.DrawTile(Missing, {0.0f, 0.0f}, {100.0f, 50.0f}, Zero, One, FLinearColor::White);
	const FPicture Picture = Draw();
	const FColor Flat = Picture.At(1, 1);
	EXPECT_NE(Flat.ToPackedARGB(), FColor::Black.ToPackedARGB());
	int32 Ink = 0;
	for (int32 X = 0; X < 100; ++X)
		Ink += Picture.At(X, 25) != Flat;
	EXPECT_GT(Ink, 5);
	EXPECT_EQ(Picture.At(50, 51), FColor::Black);
}

TEST_P(CanvasTest, NamesCanBeReadInAnyScript)
{
	FFontFace& Face = FFontFace::Find(TEXT("RobotoCondensed-Bold"));
	const auto Write = [&](const TCHAR* Letter)
	{
		Canvas.DrawText(Face, 32, Letter, {10.0f, 10.0f}, FLinearColor::White);
		return Draw().Pixels;
	};
	// Letters that nobody knows all look the same.
	const TCHAR* const Letters[][2] = {{TEXT("拳"), TEXT("王")}, {TEXT("か"), TEXT("な")}, {TEXT("김"), TEXT("철")},
		{TEXT("ก"), TEXT("ม")}, {TEXT("ש"), TEXT("ם")}, {TEXT("ع"), TEXT("د")}, {TEXT("र"), TEXT("म")}};
	for (const auto& [One, Other] : Letters)
		EXPECT_FALSE(Write(One) == Write(Other)) << FString(One).ToUtf8();
}

TEST_P(CanvasTest, TextStaysInItsMeasuredBox)
{
	FFontFace& Face = FFontFace::Find(TEXT("RobotoCondensed-Bold"));
	// The last one comes from another face.
	for (const TCHAR* Text : {TEXT("Wy"), TEXT("Łj"), TEXT("拳")})
	{
		const int32 Right = 10 + FMath::CeilToInt(Face.GetWidth(Text, 32));
		const int32 Bottom = 10 + FMath::CeilToInt(Face.GetLineHeight(32));
		Canvas.DrawText(Face, 32, Text, {10.0f, 10.0f}, FLinearColor::White);
		const FPicture Picture = Draw();
		int32 Inside = 0, Outside = 0;
		for (int32 Y = 0; Y < 100; ++Y)
		{
			for (int32 X = 0; X < 100; ++X)
				(FIntRect(9, 9, Right + 1, Bottom + 1).Contains({X, Y}) ? Inside : Outside) += Picture.At(X, Y).R > 100;
		}
		EXPECT_GT(Inside, 100) << FString(Text).ToUtf8();
		EXPECT_EQ(Outside, 0) << FString(Text).ToUtf8();
	}
	EXPECT_FLOAT_EQ(Face.GetWidth(TEXT("ab"), 20), Face.GetWidth(TEXT("a"), 20) + Face.GetWidth(TEXT("b"), 20));
}
