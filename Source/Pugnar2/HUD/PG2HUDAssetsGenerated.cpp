#include "HUD/PG2HUDAssetsGenerated.h"

#include "HUD/HUDTables.h"

void UPG2HUDAssetsGenerated::FillLayout(const FName& LayoutName, TArray<FLayoutData>& Areas) const
{
	const TArray<FHUDTables::FArea>& Table = FHUDTables::GetLayout(LayoutName);
	Areas.Reserve(Areas.Num() + Table.Num());
	for (const FHUDTables::FArea& Area : Table)
	{
		FLayoutData Design = Area.Design;
		Design.ImageId = GetImageId(Area.Image);
		Areas.Add(AddLayoutArea(Design));
	}
}

void UPG2HUDAssetsGenerated::RegisterAtlas(const FName& Folder, const FName& Atlas)
{
	for (const FHUDTables::FAtlasItem& Item : FHUDTables::GetAtlas(Atlas))
	{
		// Some names differ only in case, and mean different pictures.
		int32 Handle = GetImageId(Item.Name);
		if (!ImagesData[Handle].ItemName.Equals(Item.Name))
			Handle = 0;
		AddAtlasItem(Handle, Item.Name, Folder, Atlas, Item.X, Item.Y, Item.Width, Item.Height);
	}
}
