#include "Object/AssetLoading.h"
#include "Object/ObjectFile.h"
#include "UI/Canvas/Font.h"
#include "UI/Canvas/Material.h"
#include "UI/Canvas/Texture2D.h"

/** The pixels are read when they are first drawn. */
static UObject* LoadPicture(const FAssetFile& File, UPackage* Package, const FName& Name)
{
	const FTextureRef Resource = FTextureResource::FromFile(File.File);
	if (Resource->IsMissing())
		return nullptr;
	UTexture2D* Texture = NewObject<UTexture2D>(Package, Name);
	Texture->Resource = Resource;
	return Texture;
}

/** It counts as half as wide and high. */
static UObject* LoadFinePicture(const FAssetFile& File, UPackage* Package, const FName& Name)
{
	UObject* Picture = LoadPicture(File, Package, Name);
	if (Picture)
		static_cast<UTexture2D*>(Picture)->Density = 2;
	return Picture;
}

static const FAssetKind Pictures(TEXT("png"), &LoadPicture);
static const FAssetKind FinePictures(TEXT("2x.png"), &LoadFinePicture);
static const FAssetKind Photos(TEXT("jpg"), &LoadPicture);
static const FAssetKind Fonts(TEXT("font.json"), ObjectFileLoader<UFont>());
static const FAssetKind Materials(TEXT("material.json"), ObjectFileLoader<UMaterial>());
