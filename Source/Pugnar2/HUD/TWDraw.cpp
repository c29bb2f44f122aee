#include "HUD/TWDraw.h"

#include "Core/OnScreenMessages.h"
#include "HUD/TWHUDObject.h"
#include "HUD/TWTaggedText.h"
#include "TWEHUD.h"
#include "UI/Canvas/Canvas.h"
#include "UI/Canvas/CanvasItem.h"
#include "UI/Canvas/Font.h"
#include "UI/Canvas/TriangleCanvas.h"
#include "UI/Canvas/Texture.h"

void UTWDraw::Init()
{
	TaggedText = NewObject<UTWTaggedText>();
}

void UTWDraw::DrawInto(UCanvas* OtherCanvas, TFunctionRef<void(UTWDraw&)> DrawStep)
{
	UCanvas* const Own = std::exchange(Canvas, OtherCanvas);
	const FTransform2D Place = std::exchange(ClipPlace, {});
	DrawStep(*this);
	Canvas = Own;
	ClipPlace = Place;
}

bool UTWDraw::IsSeen() const
{
	return Canvas && Canvas->Triangles && Canvas->Triangles->IsSeen();
}

void UTWDraw::SetClipRect(const FVector2D& Position, const FVector2D& Size)
{
	if (!IsSeen())
		return;
	if (Size.IsZero())
		return Canvas->Triangles->ClearScissor();
	const FVector2D Start = ClipPlace.TransformPoint(Position), End = ClipPlace.TransformPoint(Position + Size);
	Canvas->Triangles->SetScissor(
		{FMath::TruncToInt(Start.X), FMath::TruncToInt(Start.Y), FMath::TruncToInt(End.X), FMath::TruncToInt(End.Y)});
}

FTransform2D UTWDraw::ComputeTransform(const UTWHUDObject& Object, const FVector2D& DrawPosition)
{
	const FTransform2D Change =
		FTransform2D::Shear(Object.Shear) * FTransform2D::Rotation(Object.Angle) * FTransform2D::Scale(Object.Scale);
	return Change.About(DrawPosition + Object.Pivot * Object.Size) * FTransform2D::Translation(Object.Offset);
}

void UTWDraw::PushTransform(const FTransform2D& Transform)
{
	if (Canvas && Canvas->Triangles)
		Canvas->Triangles->PushRelativeTransform(Transform);
}

void UTWDraw::PopTransform()
{
	if (Canvas && Canvas->Triangles)
		Canvas->Triangles->PopTransform();
}

void UTWDraw::DrawLine(const FLinearColor& Color, float X1, float Y1, float X2, float Y2, float Thickness)
{
	if (Canvas)
		Canvas->K2_DrawLine({X1, Y1}, {X2, Y2}, Thickness, Color);
}

void UTWDraw::DrawBox(const FVector2D& Position, const FVector2D& Size, const FLinearColor& Color, float Thickness)
{
	if (Canvas)
		Canvas->K2_DrawBox(Position, Size, Thickness, Color);
}

void UTWDraw::DrawFilledRect(
	const FVector2D& Position, const FVector2D& Size, const FLinearColor& Color, uint8 BlendMode)
{
	FCanvasTileItem Item(Position, Size, Color);
	Item.BlendMode = static_cast<ESimpleElementBlendMode>(BlendMode);
	DrawItem(Item);
}

static FVector2D GetRimPoint(const FVector2D& Center, float Radius, int32 Index, int32 Segments)
{
	const float Angle = 2.0f * PI * Index / Segments;
	return Center + FVector2D(FMath::Cos(Angle), FMath::Sin(Angle)) * Radius;
}

void UTWDraw::DrawCircle(
	const FVector2D& Center, const FLinearColor& Color, int32 Segments, float Radius, float Thickness)
{
	for (int32 Index = 0; Index < Segments; ++Index)
	{
		const FVector2D From = GetRimPoint(Center, Radius, Index, Segments);
		const FVector2D To = GetRimPoint(Center, Radius, Index + 1, Segments);
		DrawLine(Color, From.X, From.Y, To.X, To.Y, Thickness);
	}
}

void UTWDraw::DrawFilledCircle(const FVector2D& Center, const FLinearColor& Color, int32 Segments, float Radius)
{
	TArray<FCanvasUVTri> Fan;
	for (int32 Index = 0; Index < Segments; ++Index)
		Fan.Add({Center, {}, Color, GetRimPoint(Center, Radius, Index, Segments), {1.0f, 0.0f}, Color,
			GetRimPoint(Center, Radius, Index + 1, Segments), {0.0f, 1.0f}, Color});
	DrawTriangles(nullptr, Fan);
}

void UTWDraw::DrawImage(UTexture* Texture, const FVector2D& Position, const FVector2D& Size, const FVector2D& UV,
	const FVector2D& UVSize, const FVector2D& Pivot, const FLinearColor& Color, const FTWDrawFlags& Flags)
{
	if (!IsSeen())
		return;
	if (!Texture || !Texture->Resource)
		return FOnScreenMessages::Get().Add(5.0f, FColor::Red, TEXT("Try to draw invalid Texture!"));
	if (Size.X == 0.0f || Size.Y == 0.0f)
		return;
	const FVector2D Texels(FMath::Max(Texture->GetSurfaceWidth(), 1.0f), FMath::Max(Texture->GetSurfaceHeight(), 1.0f));
	FVector2D From = UV / Texels;
	FVector2D To = (UV + UVSize) / Texels;
	if (Flags.bFlipX)
		Swap(From.X, To.X);
	if (Flags.bFlipY)
		Swap(From.Y, To.Y);
	Canvas->Triangles->DrawTile(Texture->Resource, Position - Pivot * Size, Size, From, To, Color,
		static_cast<ESimpleElementBlendMode>(Flags.BlendMode));
}

void UTWDraw::DrawMissing(const FString& Name, const FVector2D& Position, const FVector2D& Size, float Alpha)
{
	FCanvasTileItem Item(Position, FTextureResource::MakeMissing(Name, {}), Size, {1.0f, 1.0f, 1.0f, Alpha});
	DrawItem(Item);
}

void UTWDraw::DrawMaterial(UMaterialInterface* Material, const FVector2D& Position, const FVector2D& Size,
	const FVector2D& Pivot, const FTWDrawFlags& Flags)
{
	FCanvasTileItem Item(Position - Pivot * Size, Material, Size);
	Item.BlendMode = static_cast<ESimpleElementBlendMode>(Flags.BlendMode);
	if (Flags.bFlipX)
		Swap(Item.UV0.X, Item.UV1.X);
	if (Flags.bFlipY)
		Swap(Item.UV0.Y, Item.UV1.Y);
	DrawItem(Item);
}

void UTWDraw::DrawTriangles(UTexture* Texture, TArray<FCanvasUVTri>& Triangles, uint8 BlendMode)
{
	if (IsSeen())
		ATWEHUD::DrawCanvasTriangles(Canvas, Texture, Triangles, BlendMode);
}

void UTWDraw::DrawText(const UFont* Font, const FString& Text, const FVector2D& Position, const FLinearColor& Color,
	const FVector2D& Scale)
{
	if (!IsSeen())
		return;
	// Letters are made for the size in which the window shows them, and take the room for which they were measured.
	const float Shown = ClipPlace.TransformVector(FVector2D(1.0f)).Y;
	const float Width = Font && Shown != 1.0f ? Font->GetStringSize(Text, Scale.Y * Shown) : 0.0f;
	FCanvasTextItem Item(Position * Shown, FText::FromString(Text), Font, Color);
	Item.Scale = Scale * Shown;
	if (Width > 0.0f)
		Item.Scale.X *= Font->GetStringSize(Text, Scale.Y) * Shown / Width;
	PushTransform(FTransform2D::Scale(FVector2D(1.0f / Shown)));
	DrawItem(Item);
	PopTransform();
}

void UTWDraw::DrawItem(FCanvasItem& Item)
{
	if (Canvas)
		Canvas->DrawItem(Item);
}

FObjectTransform::FObjectTransform(UTWDraw& Drawer, const UTWHUDObject& Object, const FVector2D& DrawPosition)
	: PushedOn(Object.bUseRenderTransform ? &Drawer : nullptr)
{
	if (PushedOn)
		Drawer.PushTransform(UTWDraw::ComputeTransform(Object, DrawPosition));
}

FObjectTransform::~FObjectTransform()
{
	if (PushedOn)
		PushedOn->PopTransform();
}

FObjectShade::FObjectShade(UTWDraw& Drawer, float Share)
	: Triangles(Drawer.Canvas ? Drawer.Canvas->Triangles : nullptr),
	  LightBefore(Triangles ? Triangles->GetLight() : 1.0f)
{
	if (Triangles)
		Triangles->SetLight(LightBefore * Share);
}

FObjectShade::~FObjectShade()
{
	if (Triangles)
		Triangles->SetLight(LightBefore);
}
