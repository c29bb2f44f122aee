#include "Items/PG2ControllerItems.h"

#include "Core/Json/JsonObject.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"

namespace
{

struct FItemTable
{
	const TCHAR* Table;
	/** Items that only the shop sells; there may be none. */
	const TCHAR* ShopSection;
	ECustomizableAppearanceType Category;
};

constexpr FItemTable ItemTables[] = {
	{TEXT("Items.Pants"), TEXT("Shop_Pants"), ECustomizableAppearanceType::ECAT_Pants},
	{TEXT("Items.Gloves"), TEXT("Shop_Gloves"), ECustomizableAppearanceType::ECAT_Gloves},
	{TEXT("Items.Boots"), TEXT("Shop_Boots"), ECustomizableAppearanceType::ECAT_Boots},
	{TEXT("Items.Hairs"), TEXT("Shop_Hairs"), ECustomizableAppearanceType::ECAT_Hair},
	{TEXT("Items.Beards"), TEXT("Shop_Beards"), ECustomizableAppearanceType::ECAT_Beard},
	{TEXT("Items.Moustaches"), TEXT("Shop_Moustaches"), ECustomizableAppearanceType::ECAT_Moustache},
	{TEXT("Items.Tattoos.Arm"), TEXT("Shop_ArmTattoos"), ECustomizableAppearanceType::ECAT_RightTattoo},
	{TEXT("Items.Tattoos.Back"), TEXT("Shop_BackTattoos"), ECustomizableAppearanceType::ECAT_BackTattoo},
	{TEXT("Items.Tattoos.Chest"), TEXT("Shop_ChestTattoos"), ECustomizableAppearanceType::ECAT_ChestTattoo},
	{TEXT("Items.Bodies"), TEXT(""), ECustomizableAppearanceType::ECAT_Body},
	{TEXT("Items.Cloaks"), TEXT(""), ECustomizableAppearanceType::ECAT_Cloak},
};

template <typename RecordType>
void ReadTable(const UPG2ControllerOnlineSettings& Settings, const TCHAR* Table, TArray<RecordType>& OutRecords)
{
	for (const FPG2ConfigRow& Row : Settings.GetRows(Table))
		OutRecords.Emplace(Row);
}

/** What the shop sells is named by its identifier, whatever else the section says. */
TArray<FPG2ConfigRow> GetShopRows(const UPG2ControllerOnlineSettings& Settings, const FString& Section)
{
	TArray<TSharedPtr<FJsonObject>> Objects;
	Settings.CollectSectionItems(Section, Objects);
	TArray<FPG2ConfigRow> Rows;
	for (const TSharedPtr<FJsonObject>& Object : Objects)
	{
		FPG2ConfigRow& Row = Rows.AddDefaulted_GetRef();
		Row.AddFields(*Object);
		const FString UID = Row.Get(TEXT("ItemUID"));
		if (UID.IsEmpty())
			continue;
		Row.Values.Add(TEXT("ResourceUID"), UID);
		Row.Values.Add(TEXT("Name"), UID);
	}
	return Rows;
}

}

void UPG2ControllerItems::ReadCatalogue(const UPG2ControllerOnlineSettings& Settings, bool bWithShop)
{
	ReadTable(Settings, TEXT("Boost"), BoostsData);
	ReadTable(Settings, TEXT("Perks"), Perks);
	ReadTable(Settings, TEXT("SpecialMoves"), SpecialMoves);

	for (const FItemTable& Table : ItemTables)
	{
		TArray<FPG2ConfigRow> Rows = Settings.GetRows(Table.Table);
		if (bWithShop)
			Rows.Append(GetShopRows(Settings, Table.ShopSection));
		for (FPG2ConfigRow& Row : Rows)
		{
			// One section reprices items wherever they are described.
			Settings.TryGetString(Row.Get(TEXT("ItemUID")), TEXT("Shop_Prices"), Row.Values.FindOrAdd(TEXT("PriCur")));
			GetListToFill(Table.Category).Emplace_GetRef(Row).SetCategory(Table.Category);
		}
	}

	TArray<FPG2ConfigRow> Sets = Settings.GetRows(TEXT("Items.Sets"));
	if (bWithShop)
		Sets.Append(GetShopRows(Settings, TEXT("Shop_ItemsSets")));
	for (FPG2ConfigRow& Row : Sets)
	{
		// Sets of the catalogue go by their name alone.
		Row.Values.Remove(TEXT("ItemSetUID"));
		ItemSets.Emplace(Row);
	}
	LinkRecords();

	for (const FPG2ConfigRow& Row : Settings.GetRows(TEXT("CustomizationApperance")))
		CustomizationApperance = FCustomizationApperance(Row);
}
