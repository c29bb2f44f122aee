#include "Customization/PG2PanelFighterCreatorCustomization.h"

#include "Controls/PG2ControlStandardScrollbox.h"
#include "Customization/PG2FrameFighterCreatorCustomization.h"
#include "Customization/PG2PanelFighterCreatorHairColorPicker.h"
#include "Fighter/PG2FighterProfile.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "Items/PG2ControllerItems.h"
#include "Menu/PG2SceneManager.h"

namespace
{
using enum ECustomizableAppearanceType;

struct FCategoryTile
{
	ECustomizableAppearanceType Category;
	const TCHAR* Area;
	const TCHAR* TextKey;
	const TCHAR* Icon;
};
/** Clothes are bought later. */
constexpr FCategoryTile CategoryTiles[] = {
	{ECAT_Hair, TEXT("area_tile_customization_2"), TEXT("HAIR"), TEXT("IT_icon_haircut")},
	{ECAT_Moustache, TEXT("area_tile_customization_4"), TEXT("MUSTACHE"), TEXT("IT_icon_mustache")},
	{ECAT_Beard, TEXT("area_tile_customization_6"), TEXT("BEARD"), TEXT("IT_icon_beard")},
};
}

void UPG2PanelFighterCreatorCustomization::Build()
{
	GetAssets()->FillLayoutPanelFighterCreatorCustomizationScrollBox(LayoutsArray);
	GetAssets()->FillLayoutPanelFighterCreatorCustomizationCategories(LayoutsArray);
	MakeCategories();
	ScrollBox = UPG2ControlStandardScrollbox::Create(this, TEXT("area_tiles"));
	ScrollBox->ScaleWidthByHUDFactor();
	ScrollBox->SetActive(false);
	ColorPicker = Make<UPG2PanelFighterCreatorHairColorPicker>(this);
}

void UPG2PanelFighterCreatorCustomization::MakeCategories()
{
	constexpr FTilePattern Pattern = {
		TEXT("area_tile_customization_1"), TEXT("area_text_customization_menu_gloves"), TEXT("area_icon_gloves")};
	Categories = UTWHUDObject::Create(this);
	for (const FCategoryTile& Row : CategoryTiles)
	{
		UTWHUDButton* Tile = MakeTile(Pattern, Row.Area, GetCreatorText(Row.TextKey), Row.Icon);
		Tile->SetParent(Categories);
		Tile->OnReleased.AddWeakLambda(
			this, [this, Category = Row.Category](UTWHUDButton*) { OpenCategory(Category); });
	}
}

TArray<const FCustomizable*> UPG2PanelFighterCreatorCustomization::GetItems(ECustomizableAppearanceType Category)
{
	TArray<const FCustomizable*> Items;
	const UPG2ControllerItems* Catalogue = UPG2ControllerItems::Get();
	for (const FString& ItemUID : Catalogue ? Catalogue->GetItemsOfCategory(Category) : TArray<FString>())
	{
		const FCustomizable* Item = Catalogue->FindItemInCategory(Category, ItemUID);
		if (Item && Item->FighterCreator)
			Items.Add(Item);
	}
	return Items;
}

void UPG2PanelFighterCreatorCustomization::OpenCategory(ECustomizableAppearanceType Category)
{
	OpenedCategory = Category;
	Categories->SetActive(false);
	ScrollBox->SetActive(true);
	MakeFrames(Category);
	if (APG2SceneManager* Scene = APG2SceneManager::Get())
		Scene->ShowBoxer(ECameraTarget::ECT_Face_FC);
	OnChanged.ExecuteIfBound();
}

bool UPG2PanelFighterCreatorCustomization::CanChangeColor() const
{
	return !Categories->bVisible && GetFighter() && GetFighter()->GetEquippedItem(OpenedCategory);
}

bool UPG2PanelFighterCreatorCustomization::IsColorPickerShown() const
{
	return ColorPicker->bVisible;
}

void UPG2PanelFighterCreatorCustomization::SetColorPickerShown(bool bShown)
{
	ColorPicker->SetActive(bShown);
	ColorPicker->SetCategory(OpenedCategory);
	ScrollBox->SetActive(!bShown);
	OnChanged.ExecuteIfBound();
}

void UPG2PanelFighterCreatorCustomization::MakeFrames(ECustomizableAppearanceType Category)
{
	for (UPG2FrameFighterCreatorCustomization* Frame : Frames)
		Frame->Destroy();
	Frames.Empty();
	const float Gap = UTWHUDAssets::FindLayout(LayoutsArray, TEXT("area_distance_between_tiles")).Size.Y;
	float Y = 0.0f;
	for (const FCustomizable* Item : GetItems(Category))
	{
		UPG2FrameFighterCreatorCustomization* Frame =
			UPG2FrameFighterCreatorCustomization::Create(ScrollBox->ScrollArea, *Item);
		Frame->SetPosition({0.0f, Y});
		Y += Frame->GetSize().Y + Gap;
		Frame->OnPressed.BindUObject(this, &UPG2PanelFighterCreatorCustomization::OnFramePressed);
		Frame->ShowItem();
		Frames.Add(Frame);
	}
	ScrollBox->ScrollArea->SetSize({ScrollBox->GetSize().X, Y});
	ScrollBox->ScrollToDistance(0.0f);
	RefreshFrames();
}

bool UPG2PanelFighterCreatorCustomization::CloseCategory()
{
	if (Categories->bVisible)
		return false;
	if (IsColorPickerShown())
	{
		SetColorPickerShown(false);
		return true;
	}
	Categories->SetActive(true);
	ScrollBox->SetActive(false);
	if (APG2SceneManager* Scene = APG2SceneManager::Get())
		Scene->ShowBoxer(ECameraTarget::ECT_CustomizationFighterCreator);
	OnChanged.ExecuteIfBound();
	return true;
}

void UPG2PanelFighterCreatorCustomization::OnFramePressed(const FCustomizable& Item)
{
	UPG2FighterProfile* Fighter = GetFighter();
	if (!Fighter)
		return;
	const bool bTakeOff = Fighter->IsItemEquipped(Item.Category, Item.ItemUID);
	Fighter->SetEquippedItem(Item.Category, bTakeOff ? FString() : Item.ItemUID);
	DressBoxer();
	RefreshFrames();
	SetColorPickerShown(!bTakeOff);
}

void UPG2PanelFighterCreatorCustomization::RefreshFrames()
{
	const UPG2FighterProfile* Fighter = GetFighter();
	for (UPG2FrameFighterCreatorCustomization* Frame : Frames)
		Frame->UpdateLabels(Fighter && Fighter->IsItemEquipped(Frame->Item->Category, Frame->Item->ItemUID));
}

void UPG2PanelFighterCreatorCustomization::Randomize()
{
	// Who chooses a colour wants another colour.
	if (IsColorPickerShown())
		return ColorPicker->Randomize();
	UPG2FighterProfile* Fighter = GetFighter();
	if (!Fighter)
		return;
	const FColor HairColor = UPG2PanelFighterCreatorHairColorPicker::DrawColor();
	for (const FCategoryTile& Row : CategoryTiles)
	{
		const TArray<const FCustomizable*> Items = GetItems(Row.Category);
		// Most young boxers shave.
		const bool bShaved = Row.Category != ECAT_Hair && FMath::RandBool();
		if (!Items.IsEmpty())
			Fighter->SetEquippedItem(
				Row.Category, bShaved ? FString() : Items[FMath::RandHelper(Items.Num())]->ItemUID);
		// Beards have the colour of the hair.
		Fighter->SetItemPrimaryColor(Row.Category, Fighter->GetEquippedItemUID(Row.Category), HairColor);
	}
	DressBoxer();
	RefreshFrames();
}

void UPG2PanelFighterCreatorCustomization::GrantChosenItems()
{
	UPG2FighterProfile* Fighter = GetFighter();
	for (int32 Slot = 0; Fighter && Slot < static_cast<int32>(ECAT_Max); ++Slot)
	{
		const ECustomizableAppearanceType Category = static_cast<ECustomizableAppearanceType>(Slot);
		const FString Worn = Fighter->GetEquippedItemUID(Category);
		if (!Fighter->GetEquippedItem(Category))
			continue;
		Fighter->AddInventoryItem(Category, Worn);
		Fighter->SetEquippedItem(Category, Worn);
	}
}

FString UPG2PanelFighterCreatorCustomization::SelectedItemsText() const
{
	TArray<FString> Names;
	for (const FCategoryTile& Row : CategoryTiles)
	{
		if (GetFighter() && GetFighter()->GetEquippedItem(Row.Category))
			Names.Add(GetFighter()->GetEquippedItemUID(Row.Category));
	}
	return FString::Join(Names, TEXT(", "));
}

void UPG2PanelFighterCreatorCustomization::OnSectionShown()
{
	while (CloseCategory())
	{
	}
	if (APG2SceneManager* Scene = APG2SceneManager::Get())
		Scene->ShowBoxer(ECameraTarget::ECT_CustomizationFighterCreator);
}
