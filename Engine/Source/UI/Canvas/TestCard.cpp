#include "UI/Canvas/TestCard.h"

#include "Core/Console.h"
#include "Core/Forever.h"
#include "UI/Canvas/CanvasItem.h"
#include "UI/Canvas/Canvas.h"
#include "UI/Canvas/TriangleCanvas.h"

static TAutoConsoleVariable<int32> ShowTestCard(
	TEXT("r.TestCard"), 0, TEXT("1 lays a picture over the game that tests the canvas"));

namespace
{
/** A chess board with a red top edge and a green left one, so that every turn and mirroring can be told. */
const FTextureRef& GetBoard()
{
	static auto& Board = MakeForever<FTextureRef>();
	if (Board)
		return Board;
	constexpr int32 Side = 64, Field = 8;
	FPicture Picture({Side, Side});
	for (int32 Y = 0; Y < Side; ++Y)
	{
		for (int32 X = 0; X < Side; ++X)
		{
			FColor& Pixel = Picture.Pixels[Y * Side + X];
			Pixel = (X / Field + Y / Field) % 2 ? FColor(230, 200, 120) : FColor(60, 70, 90);
			if (X < 3)
				Pixel = FColor::Green;
			if (Y < 3)
				Pixel = FColor::Red;
		}
	}
	return Board = FTextureResource::FromPicture(TEXT("Test board"), Picture);
}

void DrawLabel(UCanvas* Canvas, const TCHAR* Text, const FVector2D& Position)
{
	FCanvasTextItem Label(Position, FText::FromString(Text), nullptr, FLinearColor::White);
	Label.bCentreX = true;
	Canvas->DrawItem(Label);
}
}

bool FTestCard::IsShown()
{
	return ShowTestCard.GetValueOnGameThread() != 0;
}

void FTestCard::Draw(UCanvas* Canvas)
{
	const FVector2D Cell(Canvas->SizeX / 4.0f, Canvas->SizeY / 2.0f);
	const FVector2D Side(FMath::Min(Cell.X, Cell.Y) * 0.6f);
	const FVector2D BelowCentre(0.0f, Side.Y * 0.75f);
	const auto GetCentre = [&Cell](int32 Index) { return Cell * FVector2D(Index % 4 + 0.5f, Index / 4 + 0.4f); };

	FCanvasTileItem Ground({}, FVector2D(Canvas->SizeX, Canvas->SizeY), {0.1f, 0.12f, 0.2f, 0.9f});
	Canvas->DrawItem(Ground);

	FCanvasTileItem Board({}, GetBoard(), Side, FLinearColor::White);
	Canvas->DrawItem(Board, GetCentre(0) - Side / 2.0f);
	DrawLabel(Canvas, TEXT("Plain"), GetCentre(0) + BelowCentre);

	Board.Rotation.Yaw = 30.0f;
	Board.PivotPoint = {0.5f, 0.5f};
	Canvas->DrawItem(Board, GetCentre(1) - Side / 2.0f);
	DrawLabel(Canvas, TEXT("Turned clockwise by 30°"), GetCentre(1) + BelowCentre);
	Board.Rotation.Yaw = 0.0f;

	const FVector2D Corner = GetCentre(2);
	Canvas->Triangles->SetScissor({FMath::TruncToInt(Corner.X - Side.X / 4), FMath::TruncToInt(Corner.Y - Side.Y / 2),
		FMath::TruncToInt(Corner.X + Side.X / 4), FMath::TruncToInt(Corner.Y + Side.Y / 4)});
	Canvas->DrawItem(Board, Corner - Side / 2.0f);
	Canvas->Triangles->ClearScissor();
	DrawLabel(Canvas, TEXT("Clipped"), GetCentre(2) + BelowCentre);

	Board.Size = -Side;
	Board.SetColor({1.0f, 0.5f, 0.5f, 0.6f});
	Canvas->DrawItem(Board, GetCentre(3) + Side / 2.0f);
	DrawLabel(Canvas, TEXT("Mirrored, red, see-through"), GetCentre(3) + BelowCentre);

	FCanvasTileItem Missing(
		{}, FTextureResource::MakeMissing(TEXT("No such picture"), {64, 64}), Side, FLinearColor::White);
	Canvas->DrawItem(Missing, GetCentre(4) - Side / 2.0f);
	DrawLabel(Canvas, TEXT("Missing"), GetCentre(4) + BelowCentre);

	for (int32 Thickness = 1; Thickness <= 5; ++Thickness)
		Canvas->K2_DrawLine(
			GetCentre(5) - Side / 2.0f, GetCentre(5) + Side * FVector2D(0.5f, Thickness * 0.2f - 0.5f), Thickness);
	Canvas->K2_DrawBox(GetCentre(5) - Side / 2.0f, Side, 2.0f, FLinearColor::Yellow);
	DrawLabel(Canvas, TEXT("Lines"), GetCentre(5) + BelowCentre);

	FCanvasTextItem Letters(GetCentre(6) - FVector2D(0.0f, Side.Y / 2.0f), FText::FromString(TEXT("ŁÓDŹ 拳击 Ёж")),
		nullptr, FLinearColor::White);
	Letters.bCentreX = true;
	Letters.EnableShadow(FLinearColor::Black, {3.0f, 3.0f});
	for (const float Scale : {0.6f, 1.0f, 1.6f, 2.2f})
	{
		Letters.Scale = FVector2D(Scale);
		Canvas->DrawItem(Letters);
		Letters.Position.Y += 36.0f * Scale;
	}
	DrawLabel(Canvas, TEXT("Letters"), GetCentre(6) + BelowCentre);
}
