#include "HUD/TWHUDMaterialImage.h"

#include "HUD/TWDraw.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDAssets.h"
#include "UI/Canvas/MaterialInstanceDynamic.h"
#include "UI/Canvas/Texture2D.h"

static const FName TimeParameter(TEXT("Time"));

void UTWHUDMaterialImage::Init(UTWHUDObject* NewParent, const FName& LayoutName, int32 NewMaterialIndex,
	int32 ImageIndex, bool bUseImageSize, EHudObjectAdjustPosition AdjustPosition)
{
	InitFromLayout(NewParent, LayoutName);
	SetMaterialIndex(NewMaterialIndex);
	if (ImageIndex >= 0)
		SetImageIndex(ImageIndex, bUseImageSize);
	Adjust(AdjustPosition);
}

void UTWHUDMaterialImage::SetMaterialIndex(int32 Index)
{
	MaterialIndex = Index;
	MaterialToDraw = nullptr;
	if (Owner && Owner->Images && Owner->Images->MaterialsData.IsValidIndex(Index))
		TextureParamName = Owner->Images->MaterialsData[Index].TextureParamName;
}

void UTWHUDMaterialImage::SetVectorParameter(const FName& ParameterName, const FLinearColor& Value)
{
	VectorParameters.Add(ParameterName, Value);
	if (MaterialToDraw)
		MaterialToDraw->SetVectorParameterValue(ParameterName, Value);
}

void UTWHUDMaterialImage::SetMaterial(UMaterialInterface* Material)
{
	MaterialToDraw = UMaterialInstanceDynamic::Create(Material, this);
	if (!MaterialToDraw)
		return;
	for (const auto& [ParameterName, Value] : VectorParameters)
		MaterialToDraw->SetVectorParameterValue(ParameterName, Value);
	float Unused;
	bWantsTick |= MaterialToDraw->GetScalarParameterValue(TimeParameter, Unused);
}

UMaterialInstanceDynamic* UTWHUDMaterialImage::GetMaterialToDraw()
{
	if (!MaterialToDraw && HasMaterialIndex() && Owner && Owner->Images)
		SetMaterial(Owner->Images->GetMaterial(MaterialIndex));
	return MaterialToDraw;
}

UTexture* UTWHUDMaterialImage::GetMaterialPicture()
{
	return GetTexture();
}

void UTWHUDMaterialImage::UpdatePicture()
{
	static const FName ClipParameters[] = {TEXT("ClipX"), TEXT("ClipY"), TEXT("ClipWidth"), TEXT("ClipHeight")};
	static const FName DefaultTexture(TEXT("Texture"));
	UTexture* Texture = GetMaterialPicture();
	if (!Texture)
		return;
	MaterialToDraw->SetTextureParameterValue(TextureParamName.IsNone() ? DefaultTexture : TextureParamName, Texture);
	const FVector2D Texels(FMath::Max(Texture->GetSurfaceWidth(), 1.0f), FMath::Max(Texture->GetSurfaceHeight(), 1.0f));
	const FVector2D From = SourceUV / Texels, Part = SourceSize / Texels;
	const float Values[] = {From.X, From.Y, Part.X, Part.Y};
	for (int32 Index = 0; Index < 4; ++Index)
		MaterialToDraw->SetScalarParameterValue(ClipParameters[Index], Values[Index]);
}

void UTWHUDMaterialImage::Tick(float DeltaSeconds)
{
	Super::Tick(DeltaSeconds);
	Time += DeltaSeconds;
	if (MaterialToDraw)
		MaterialToDraw->SetScalarParameterValue(TimeParameter, Time);
}

void UTWHUDMaterialImage::Draw(UTWDraw& Drawer, const FVector2D& DrawPosition, float DrawAlpha)
{
	if (DrawAlpha <= 0.0f)
		return;
	if (!GetMaterialToDraw())
		return Super::Draw(Drawer, DrawPosition, DrawAlpha);
	UpdatePicture();
	MaterialToDraw->SetScalarParameterValue(TEXT("Alpha"), DrawAlpha);
	Drawer.DrawMaterial(
		MaterialToDraw, DrawPosition + Size / 2.0f, Size * ImageScale, {0.5f, 0.5f}, {bFlipX, bFlipY, BlendMode});
}

void UTWHUDMaterialImage::LoadResources(bool bImmediate)
{
	Super::LoadResources(bImmediate);
	if (bImmediate)
		GetMaterialToDraw();
}

void UTWHUDMaterialImage::ReleaseResources()
{
	Super::ReleaseResources();
	if (HasMaterialIndex())
		MaterialToDraw = nullptr;
}
