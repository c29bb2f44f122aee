#include "HUD/PG2HUDAssets.h"

#include "HUD/HUDTables.h"
#include "HUD/TWHUD.h"
#include "Object/AssetLoading.h"

static TWeakObjectPtr<UPG2HUDAssets> Current;

UPG2HUDAssets* UPG2HUDAssets::Get()
{
	return Current.Get();
}

UPG2HUDAssets* UPG2HUDAssets::Create(ATWHUD* OwnerHUD)
{
	UPG2HUDAssets* Assets = NewObject<UPG2HUDAssets>();
	Assets->OwnerHUD = OwnerHUD;
	Current = Assets;
	return Assets;
}

void UPG2HUDAssets::RegisterMenuAtlases(
	const FString& Prefix, const FString& Suffix, bool bHolidayTheme, bool bNewCampaign)
{
	const TPair<const TCHAR*, bool> Conditions[] = {
		{TEXT("holiday"), !bHolidayTheme}, {TEXT("new-campaign"), !bNewCampaign}, {TEXT("old-campaign"), bNewCampaign}};
	const auto IsLeftOut = [&](const FHUDTables::FMenuAtlas& Atlas)
	{
		for (const auto& Condition : Conditions)
		{
			if (Atlas.Condition == Condition.Key)
				return Condition.Value;
		}
		return false;
	};
	for (const FHUDTables::FMenuAtlas& Atlas : FHUDTables::GetMenuAtlases())
	{
		if (!IsLeftOut(Atlas))
			RegisterAtlas(FName(Prefix / Atlas.Folder + Suffix), Atlas.Name);
	}
}

void UPG2HUDAssets::RegisterResources()
{
	for (const FHUDTables::FResource& Resource : FHUDTables::GetResources())
	{
		int32 Handle = 0;
		if (Resource.Kind == TEXT("sound"))
			AddSound(Handle, Resource.Folder, Resource.Name);
		else
			AddMaterial(Handle, Resource.Folder, Resource.Name);
	}
}

template <typename T>
static int32 FindAsset(const TArray<T>& Data, const FName& AssetName)
{
	const FString Name = AssetName.ToString();
	return FMath::Max(
		Data.IndexOfByPredicate([&Name](const T& Asset) { return Asset.AssetRef.GetAssetName() == Name; }), 0);
}

int32 UPG2HUDAssets::FindSound(const FName& SoundName) const
{
	return FindAsset(SoundsData, SoundName);
}

int32 UPG2HUDAssets::FindMaterial(const FName& MaterialName) const
{
	return FindAsset(MaterialsData, MaterialName);
}

void UPG2HUDAssets::AddAtlasItem(int32& Handle, const FString& ItemName, const FName& Folder, const FName& Atlas,
	float X, float Y, float Width, float Height)
{
	const float Scale = OwnerHUD ? OwnerHUD->TextureScale : 1.0f;
	Super::AddAtlasItem(Handle, ItemName, Folder, Atlas, X * Scale, Y * Scale, Width * Scale, Height * Scale);
}

FLayoutData UPG2HUDAssets::AddLayoutArea(const FLayoutData& Design) const
{
	const float Scale = OwnerHUD ? OwnerHUD->UIScale : 1.0f;
	const float Stretch = OwnerHUD ? OwnerHUD->HorizontalStretch : 1.0f;
	FLayoutData Scaled = Design;
	Scaled.Size = Design.Size * Scale;
	// Wide screens move the centres apart; things keep their shape.
	Scaled.Position = {Scale * (Stretch * Design.Position.X) + 0.5f * std::fma(Stretch, Scaled.Size.X, -Scaled.Size.X),
		Scale * Design.Position.Y};

	FLayoutData Area = Super::AddLayoutArea(Scaled);
	Area.UnstretchedPosition = Design.Position * Scale;
	return Area;
}

float UPG2HUDAssets::GetFontSize(int32 FontHandle) const
{
	// Until the fonts are there, all handles are 0, and the first size counts.
	const TPair<int32, float> Sizes[] = {{FontHandle52, 52.0f}, {FontHandle40, 40.0f}, {FontHandle32, 32.0f},
		{FontHandle200, 200.0f}, {FontHandle100, 100.0f}, {FontHandle52Second, 52.0f}, {FontHandle72, 72.0f}};
	const float Scale = OwnerHUD ? OwnerHUD->UIScale : 1.0f;
	for (const auto& Size : Sizes)
	{
		if (Size.Key == FontHandle)
			return Size.Value * Scale;
	}
	return 1.0f;
}
