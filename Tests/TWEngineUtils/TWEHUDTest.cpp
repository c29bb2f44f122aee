#include "Core/IntRect.h"
#include "TWEHUD.h"

#include "Object/NewObject.h"
#include "Platform/ScreenPainter.h"
#include "Support/Test.h"
#include "UI/Canvas/Canvas.h"

namespace
{
/** The smallest rectangle around everything that isn't black. */
FIntRect Draw(TFunctionRef<void(ATWEHUD&)> DrawStep)
{
	FScreenPainter Painter({200, 200});
	FDrawList List;
	ATWEHUD* HUD = NewObject<ATWEHUD>();
	NewObject<UCanvas>()->Draw(List, Painter.GetSize(),
		[&](UCanvas* Canvas)
		{
			HUD->Canvas = Canvas;
			DrawStep(*HUD);
		});
	Painter.Draw(List);

	const FPicture Picture = Painter.TakePicture();
	FIntRect Ink(200, 200, 0, 0);
	for (int32 Index = 0; Index < Picture.Pixels.Num(); ++Index)
	{
		const int32 X = Index % 200, Y = Index / 200;
		if (Picture.Pixels[Index] != FColor::Black)
			Ink = {FMath::Min(Ink.Min.X, X), FMath::Min(Ink.Min.Y, Y), FMath::Max(Ink.Max.X, X + 1),
				FMath::Max(Ink.Max.Y, Y + 1)};
	}
	return Ink;
}
}

TEST(TWEHUD, ScalesThePositionOfATextOnlyWhenAsked)
{
	const auto DrawText = [](float Scale, bool bScalePosition)
	{
		return Draw([&](ATWEHUD& HUD)
			{ HUD.TWDrawText(TEXT("H"), FLinearColor::White, 30, 30, nullptr, Scale, bScalePosition); });
	};
	const FIntRect Plain = DrawText(1.0f, false), Larger = DrawText(2.0f, false), Moved = DrawText(2.0f, true);
	EXPECT_NEAR(Larger.Height(), Plain.Height() * 2, 2);
	EXPECT_EQ(Moved.Size(), Larger.Size());
	EXPECT_EQ(Moved.Min - Larger.Min, FIntPoint(30, 30));
}

TEST(TWEHUD, DrawsRectanglesLinesAndTriangles)
{
	EXPECT_EQ(Draw([](ATWEHUD& HUD) { HUD.TWDrawRect(FLinearColor::Red, 10, 20, 30, 40); }), FIntRect(10, 20, 40, 60));
	EXPECT_EQ(
		Draw([](ATWEHUD& HUD) { HUD.TWDrawLine(10, 20.5f, 60, 20.5f, FLinearColor::Red); }), FIntRect(10, 20, 60, 21));

	TArray<FCanvasUVTri> Triangles;
	Triangles.AddDefaulted_GetRef();
	Triangles[0].V1_Pos = {50.0f, 0.0f};
	Triangles[0].V2_Pos = {0.0f, 50.0f};
	ATWEHUD::DrawCanvasTriangles(nullptr, nullptr, Triangles, SE_BLEND_Translucent);
	EXPECT_EQ(Triangles.Num(), 1);
	const FIntRect Ink =
		Draw([&](ATWEHUD& HUD) { ATWEHUD::DrawCanvasTriangles(HUD.Canvas, nullptr, Triangles, SE_BLEND_Translucent); });
	EXPECT_EQ(Ink.Min, FIntPoint(0, 0));
	EXPECT_NEAR(Ink.Width(), 50, 1);
	EXPECT_TRUE(Triangles.IsEmpty());
}

TEST(TWEHUD, DrawsNothingOutsideTheDrawStep)
{
	ATWEHUD* HUD = NewObject<ATWEHUD>();
	HUD->TWDrawText(TEXT("Nobody"), FLinearColor::White, 0, 0);
	HUD->TWDrawRect(FLinearColor::White, 0, 0, 10, 10);
	HUD->TWDrawLine(0, 0, 10, 10, FLinearColor::White);
	EXPECT_EQ(HUD->Canvas, nullptr);
}
