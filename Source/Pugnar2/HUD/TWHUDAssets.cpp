#include "HUD/TWHUDAssets.h"

#include "Audio/Sound.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDObject.h"
#include "Object/AssetLoading.h"
#include "UI/Canvas/Font.h"
#include "UI/Canvas/MaterialInterface.h"
#include "UI/Canvas/Texture2D.h"

namespace
{
FSoftObjectPath MakePath(const FName& Folder, const FName& Name)
{
	return Folder.ToString() / Name.ToString();
}

template <typename T>
T* Load(const FSoftObjectPath& Path, T*& Loaded)
{
	if (!Loaded)
		Loaded = Cast<T>(Path.TryLoad());
	return Loaded;
}

template <typename T>
bool IsKnown(const TArray<T>& Data, int32 Id)
{
	return Id > 0 && Id < Data.Num();
}
}

UTWHUDAssets::UTWHUDAssets()
{
	ImagesData.AddDefaulted();
	FontsData.AddDefaulted();
	SoundsData.AddDefaulted();
	MaterialsData.AddDefaulted();
}

void UTWHUDAssets::AddAtlasItem(int32& Handle, const FString& ItemName, const FName& Folder, const FName& Atlas,
	float X, float Y, float Width, float Height)
{
	if (Handle != 0)
		return;
	const float TextureScale = OwnerHUD ? OwnerHUD->TextureScale : 1.0f;
	Handle = ImagesData.Add(
		{ItemName, MakePath(Folder, Atlas), nullptr, X, Y, Width, Height, Width / TextureScale, Height / TextureScale});
	ImageIds.Add(ItemName, Handle);
}

void UTWHUDAssets::AddFont(int32& Handle, const FName& Folder, const FName& FontName)
{
	if (Handle == 0)
		Handle = FontsData.Add({MakePath(Folder, FontName)});
}

void UTWHUDAssets::AddSound(int32& Handle, const FName& Folder, const FName& SoundName)
{
	if (Handle == 0)
		Handle = SoundsData.Add({MakePath(Folder, SoundName)});
}

void UTWHUDAssets::AddMaterial(
	int32& Handle, const FName& Folder, const FName& MaterialName, const FName& TextureParamName)
{
	if (Handle == 0)
		Handle = MaterialsData.Add({MakePath(Folder, MaterialName), TextureParamName});
}

int32 UTWHUDAssets::GetImageId(const FString& ItemName) const
{
	const int32 Id = ImageIds.FindRef(ItemName);
	const auto IsExact = [&](const FImageData& Image) { return Image.ItemName.Equals(ItemName); };
	if (Id == 0 || IsExact(ImagesData[Id]))
		return Id;
	const int32 Exact = ImagesData.IndexOfByPredicate(IsExact);
	return Exact == INDEX_NONE ? Id : Exact;
}

UTexture2D* UTWHUDAssets::GetTexture(int32 Id)
{
	return IsKnown(ImagesData, Id) ? Load(ImagesData[Id].AssetRef, ImagesData[Id].Texture) : nullptr;
}

UFont* UTWHUDAssets::GetFont(int32 Id)
{
	return IsKnown(FontsData, Id) ? Load(FontsData[Id].AssetRef, FontsData[Id].Font) : nullptr;
}

USoundBase* UTWHUDAssets::GetSound(int32 Id)
{
	return IsKnown(SoundsData, Id) ? Load(SoundsData[Id].AssetRef, SoundsData[Id].Sound) : nullptr;
}

UMaterialInterface* UTWHUDAssets::GetMaterial(int32 Id)
{
	return IsKnown(MaterialsData, Id) ? Load(MaterialsData[Id].AssetRef, MaterialsData[Id].Material) : nullptr;
}

FLayoutData UTWHUDAssets::AddLayoutArea(const FLayoutData& Design) const
{
	FLayoutData Area = Design;
	Area.Position = {FMath::RoundToFloat(Design.Position.X), FMath::RoundToFloat(Design.Position.Y)};
	Area.Size = {FMath::RoundToFloat(Design.Size.X), FMath::RoundToFloat(Design.Size.Y)};
	return Area;
}

FLayoutData UTWHUDAssets::FindLayout(const TArray<FLayoutData>& Areas, const FName& Name)
{
	const FLayoutData* Found = Areas.FindByPredicate([&](const FLayoutData& Area) { return Area.Name == Name; });
	return Found ? *Found : FLayoutData();
}

void UTWHUDAssets::RequestAsyncImageForObject(UTWHUDObject* Object, const FSoftObjectPath& Path)
{
	FStreamableManager().RequestAsyncLoad(
		Path, FStreamableDelegate::CreateUObject(Object, &UTWHUDObject::ResolveContent));
}

void UTWHUDAssets::ReleaseAll()
{
	for (FImageData& Image : ImagesData)
		Image.Texture = nullptr;
	for (FCFontData& Font : FontsData)
		Font.Font = nullptr;
	for (FSoundData& Sound : SoundsData)
		Sound.Sound = nullptr;
	for (FMaterialData& Material : MaterialsData)
		Material.Material = nullptr;
}
