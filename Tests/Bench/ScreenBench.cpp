#include "Platform/FontFace.h"
#include "Platform/ScreenPainter.h"
#include "UI/Canvas/TriangleCanvas.h"

#include <benchmark/benchmark.h>

/** A full menu: 300 tinted pictures of mixed sizes from one atlas, half of them with a caption. */
static void DrawMenu(FTriangleCanvas& Canvas, const FTextureRef& Atlas)
{
	constexpr int32 Columns = 20;
	constexpr int32 Rows = 15;
	FFontFace& Face = FFontFace::Find(TEXT("RobotoCondensed-Bold"));
	const FVector2D Cell(Canvas.GetSize().X / Columns, Canvas.GetSize().Y / Rows);
	for (int32 Index = 0; Index < Columns * Rows; ++Index)
	{
		const FVector2D Position = Cell * FVector2D(Index % Columns, Index / Columns);
		const FVector2D UV(Index % 8 / 8.0f, Index % 5 / 8.0f);
		Canvas.DrawTile(Atlas, Position, Cell * (1.0f + Index % 3 * 0.3f), UV, UV + FVector2D(0.125f, 0.125f),
			FLinearColor(1.0f, 0.9f, 0.8f, 0.9f));
		if (Index % 2)
			Canvas.DrawText(Face, 20, TEXT("Round 3"), Position, FLinearColor::White);
	}
}

static FTextureRef MakeAtlas()
{
	FPicture Picture({1024, 1024});
	for (int32 Index = 0; Index < Picture.Pixels.Num(); ++Index)
		Picture.Pixels[Index] = FColor(Index & 255, Index >> 8 & 255, 128, 200 + Index % 56);
	return FTextureResource::FromPicture(TEXT("Atlas"), Picture);
}

/** What every frame of the game costs, with or without a window. */
static void CanvasOf300Rectangles(benchmark::State& State)
{
	const FTextureRef Atlas = MakeAtlas();
	FDrawList List;
	for (auto _ : State)
	{
		List.Reset();
		FTriangleCanvas Canvas(List, {2048, 1536});
		DrawMenu(Canvas, Atlas);
	}
}
BENCHMARK(CanvasOf300Rectangles)->Unit(benchmark::kMicrosecond);

/** What a picture costs without a window. */
static void PictureOf300Rectangles(benchmark::State& State)
{
	const FTextureRef Atlas = MakeAtlas();
	FScreenPainter Painter({static_cast<int32>(State.range(0)), static_cast<int32>(State.range(0) * 3 / 4)});
	FDrawList List;
	FTriangleCanvas Canvas(List, Painter.GetSize());
	DrawMenu(Canvas, Atlas);
	for (auto _ : State)
	{
		Painter.Draw(List);
		// The card works on its own until somebody wants to see the result.
		benchmark::DoNotOptimize(Painter.TakePicture());
	}
}
BENCHMARK(PictureOf300Rectangles)->Arg(1024)->Arg(2048)->Unit(benchmark::kMillisecond)->UseRealTime();
