#include "HUD/TWHUDMaterialImage.h"

#include "HUD/TWDraw.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDAssets.h"
#include "Object/AssetLoading.h"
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

void UTWHUDMaterialImage::SetMaterialTexture(const FString& Path)
{
	if (Path.Equals(MaterialTexturePath))
		return;
	MaterialTexturePath = Path;
	FStreamableManager().RequestAsyncLoad(
		Path, FStreamableDelegate::CreateUObject(this, &UTWHUDMaterialImage::OnMaterialTextureLoaded, Path));
}

void UTWHUDMaterialImage::OnMaterialTextureLoaded(FString Path)
{
	UObject* Loaded = Path.Equals(MaterialTexturePath) ? FSoftObjectPath(Path).ResolveObject() : nullptr;
	if (UMaterialInterface* Material = Cast<UMaterialInterface>(Loaded))
		SetMaterial(Material);
	else if (UTexture2D* Texture = Cast<UTexture2D>(Loaded))
		SetTexture(Texture, false, false, FVector2D(), {Texture->GetSurfaceWidth(), Texture->GetSurfaceHeight()});
}

void UTWHUDMaterialImage::SetScalarParameter(const FName& ParameterName, float Value)
{
	ScalarParameters.Add(ParameterName, Value);
	if (MaterialToDraw)
		MaterialToDraw->SetScalarParameterValue(ParameterName, Value);
}

void UTWHUDMaterialImage::SetVectorParameter(const FName& ParameterName, const FLinearColor& Value)
{
	VectorParameters.Add(ParameterName, Value);
	if (MaterialToDraw)
		MaterialToDraw->SetVectorParameterValue(ParameterName, Value);
}

void UTWHUDMaterialImage::ClearParameters()
{
	ScalarParameters.Empty();
	VectorParameters.Empty();
	if (MaterialToDraw)
		MaterialToDraw->ClearParameterValues();
}

void UTWHUDMaterialImage::SetMaterial(UMaterialInterface* Material)
{
	MaterialToDraw = UMaterialInstanceDynamic::Create(Material, this);
	if (!MaterialToDraw)
		return;
	for (const auto& [ParameterName, Value] : VectorParameters)
		MaterialToDraw->SetVectorParameterValue(ParameterName, Value);
	for (const auto& [ParameterName, Value] : ScalarParameters)
		MaterialToDraw->SetScalarParameterValue(ParameterName, Value);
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
