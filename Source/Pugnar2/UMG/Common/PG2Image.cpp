#include "UMG/Common/PG2Image.h"

#include "HUD/PG2HUDAssets.h"
#include "UI/Canvas/MaterialInstanceDynamic.h"
#include "UI/Canvas/Texture2D.h"
#include "UI/Widgets/Layout.h"
#include "UI/Widgets/WidgetPainter.h"

void UPG2Image::RebuildWidget()
{
	Super::RebuildWidget();
	// What has been shown instead since then stays.
	ApplyTWImageAtlas();
}

void UPG2Image::ShowAtlasItem(const FString& Name)
{
	SetTWImageAtlasName(Name);
	ApplyTWImageAtlas();
}

void UPG2Image::ApplyTWImageAtlas(bool bForce)
{
	UPG2HUDAssets* Assets = UPG2HUDAssets::Get();
	if (TWImageAtlasName.IsEmpty() || !Assets || (!bForce && TWImageAtlasName.Equals(AppliedName)))
		return;
	AppliedName = TWImageAtlasName;
	const int32 Id = Assets->GetImageId(TWImageAtlasName);
	UTexture2D* Texture = Assets->GetTexture(Id);
	FSlateBrush Atlas = Brush;
	// A white area would say more than no picture.
	Atlas.DrawAs = Texture ? ESlateBrushDrawType::Image : ESlateBrushDrawType::NoDrawType;
	if (!Texture)
		return SetBrush(Atlas);

	const FImageData& Item = Assets->ImagesData[Id];
	const FVector2D TextureSize(Texture->GetSurfaceWidth(), Texture->GetSurfaceHeight());
	const FVector2D Start = Item.GetUV() / TextureSize, Size = Item.GetUVSize() / TextureSize;
	if (bOverrideSize)
		Atlas.ImageSize = Item.GetSize();

	UMaterialInterface* Material = CustomMaterialToUseWithTWImageAtlas;
	if (bConvertToSRGB && !Material)
		Material = Assets->GetMaterial(Assets->FindMaterial(TEXT("AtlasMaterial")));
	Atlas.ResourceObject = Material ? static_cast<UObject*>(Material) : Texture;
	Atlas.UVStart = Material ? FVector2D() : Start;
	Atlas.UVSize = Material ? FVector2D(1.0f, 1.0f) : Size;
	SetBrush(Atlas);
	if (!Material)
		return;
	SetCustomMaterialVector4AtRuntime(TEXT("WHUV"), FLinearColor(Size.X, Size.Y, Start.X, Start.Y));
	SetCustomMaterialTextureAtRuntime(TEXT("Texture"), Texture);
}

void UPG2Image::Paint(FWidgetPainter& Painter) const
{
	const UTexture2D* Texture = Cast<UTexture2D>(Brush.ResourceObject);
	if (Stretch == EStretch::Fill || !Texture)
		return Super::Paint(Painter);
	const FVector2D Room = Painter.GetSize();
	const FVector2D Picture = FVector2D(Texture->GetSurfaceWidth(), Texture->GetSurfaceHeight()) * Brush.UVSize;
	const FVector2D Whole = Picture * GetStretchScale(Stretch, EStretchDirection::Both, Picture, Room);
	const FVector2D Shown(FMath::Min(Whole.X, Room.X), FMath::Min(Whole.Y, Room.Y));
	FSlateBrush Part = Brush;
	Part.UVSize = Brush.UVSize * Shown / Whole;
	Part.UVStart += (Brush.UVSize - Part.UVSize) * 0.5f;
	Painter.DrawBrush(Part, (Room - Shown) * 0.5f, Shown, ColorAndOpacity, bGrey);
}

void UPG2Image::SetCustomMaterialTextureAtRuntime(FName InParameterName, UTexture2D* InTexture)
{
	if (UMaterialInstanceDynamic* Material = GetDynamicMaterial())
		Material->SetTextureParameterValue(InParameterName, InTexture);
}

void UPG2Image::SetCustomMaterialScalarAtRuntime(FName InParameterName, float InScalar)
{
	if (UMaterialInstanceDynamic* Material = GetDynamicMaterial())
		Material->SetScalarParameterValue(InParameterName, InScalar);
}

void UPG2Image::SetCustomMaterialVector4AtRuntime(FName InParameterName, FLinearColor InVector4)
{
	if (UMaterialInstanceDynamic* Material = GetDynamicMaterial())
		Material->SetVectorParameterValue(InParameterName, InVector4);
}
