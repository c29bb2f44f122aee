#include "Customization/PG2PanelFighterCreatorCustomization.h"

#include "Controls/PG2ControlStandardScrollbox.h"
#include "Customization/PG2FrameFighterCreatorCustomization.h"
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
	const TCHAR* TextKey;
	const TCHAR* Icon;
	ECameraTarget Camera;
};
/** In two columns. */
constexpr FCategoryTile CategoryTiles[] = {
	{ECAT_Hair, TEXT("HAIR"), TEXT("IT_icon_haircut"), ECameraTarget::ECT_Face_FC},
	{ECAT_Gloves, TEXT("FCGLOVES"), TEXT("IT_Premium_gloves"), ECameraTarget::ECT_CustomizationFighterCreator},
	{ECAT_Moustache, TEXT("MUSTACHE"), TEXT("IT_icon_mustache"), ECameraTarget::ECT_Face_FC},
	{ECAT_Pants, TEXT("FCPANTS"), TEXT("IT_Premium_shorts"), ECameraTarget::ECT_CustomizationFighterCreator},
	{ECAT_Beard, TEXT("BEARD"), TEXT("IT_icon_beard"), ECameraTarget::ECT_Face_FC},
	{ECAT_Boots, TEXT("FCSHOES"), TEXT("IT_Premium_shoes"), ECameraTarget::ECT_CustomizationFighterCreator},
};
constexpr int32 ColumnCount = 2;

bool IsOnHead(ECustomizableAppearanceType Category)
{
	return Category <= ECAT_Moustache;
}
}

void UPG2PanelFighterCreatorCustomization::Build()
{
	GetAssets()->FillLayoutPanelFighterCreatorCustomizationScrollBox(LayoutsArray);
	GetAssets()->FillLayoutPanelFighterCreatorCustomizationCategories(LayoutsArray);
	MakeCategories();
	ScrollBox = UPG2ControlStandardScrollbox::Create(this, TEXT("area_tiles"));
	ScrollBox->ScaleWidthByHUDFactor();
	ScrollBox->SetActive(false);
}

void UPG2PanelFighterCreatorCustomization::MakeCategories()
{
	Categories = UTWHUDObject::Create(this, TEXT("area_tiles"));
	Categories->ScaleWidthByHUDFactor();
	constexpr int32 RowCount = GetArrayCount(CategoryTiles) / ColumnCount;
	const float Gap = 16.0f * Owner->UIScale;
	const FVector2D Cell = (Categories->GetSize() + FVector2D(Gap)) / FVector2D(ColumnCount, RowCount);
	for (int32 Index = 0; Index < GetArrayCount(CategoryTiles); ++Index)
	{
		const FCategoryTile& Row = CategoryTiles[Index];
		UTWHUDButton* Tile = UTWHUDButton::Create(Categories);
		Tile->PressedScale = 0.97f;
		Tile->SetSize(Cell - FVector2D(Gap));
		Tile->SetPosition(Cell * FVector2D(Index % ColumnCount, Index / ColumnCount));
		MakeTileFace(Tile);
		UTWHUDTextBox* Text = UTWHUDTextBox::Create(
			Tile, NAME_None, GetCreatorText(Row.TextKey), GetAssets()->FontHandle52, false, TBA_Left | TBA_Middle);
		Text->SetSize(Tile->GetSize() * FVector2D(0.55f, 1.0f));
		Text->SetPositionX(0.08f * Tile->GetSize().X);
		UTWHUDImage* Icon = UTWHUDImage::Create(Tile, NAME_None);
		Icon->SetSize(Tile->GetSize() * FVector2D(0.34f, 0.6f));
		Icon->AlignToParent({0.8f, 0.5f}, {0.5f, 0.5f});
		Icon->SetImageIndex(GetAssets()->GetImageId(Row.Icon), false, true);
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
	Categories->SetActive(false);
	ScrollBox->SetActive(true);
	MakeFrames(Category);
	for (const FCategoryTile& Row : CategoryTiles)
	{
		if (APG2SceneManager* Scene = Row.Category == Category ? APG2SceneManager::Get() : nullptr)
			Scene->ChangeCamera(Row.Camera, true);
	}
}

void UPG2PanelFighterCreatorCustomization::MakeFrames(ECustomizableAppearanceType Category)
{
	for (UPG2FrameFighterCreatorCustomization* Frame : Frames)
		Frame->Destroy();
	Frames.Empty();
	float Y = 0.0f;
	for (const FCustomizable* Item : GetItems(Category))
	{
		UPG2FrameFighterCreatorCustomization* Frame =
			UPG2FrameFighterCreatorCustomization::Create(ScrollBox->ScrollArea, *Item);
		Frame->SetPosition({0.0f, Y});
		Y += Frame->GetSize().Y + 12.0f * Owner->UIScale;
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
	Categories->SetActive(true);
	ScrollBox->SetActive(false);
	return true;
}

void UPG2PanelFighterCreatorCustomization::OnFramePressed(const FCustomizable& Item)
{
	UPG2FighterProfile* Fighter = GetFighter();
	if (!Fighter)
		return;
	const bool bTakeOff = IsOnHead(Item.Category) && Fighter->IsItemEquipped(Item.Category, Item.ItemUID);
	Fighter->SetEquippedItem(Item.Category, bTakeOff ? FString() : Item.ItemUID);
	DressBoxer();
	RefreshFrames();
}

void UPG2PanelFighterCreatorCustomization::RefreshFrames()
{
	const UPG2FighterProfile* Fighter = GetFighter();
	for (UPG2FrameFighterCreatorCustomization* Frame : Frames)
		Frame->UpdateLabels(Fighter && Fighter->IsItemEquipped(Frame->Item->Category, Frame->Item->ItemUID));
}

void UPG2PanelFighterCreatorCustomization::Randomize()
{
	UPG2FighterProfile* Fighter = GetFighter();
	if (!Fighter)
		return;
	for (const FCategoryTile& Row : CategoryTiles)
	{
		const TArray<const FCustomizable*> Items = GetItems(Row.Category);
		// Most young boxers shave.
		const bool bShaved = Row.Category != ECAT_Hair && IsOnHead(Row.Category) && FMath::RandBool();
		if (!Items.IsEmpty())
			Fighter->SetEquippedItem(
				Row.Category, bShaved ? FString() : Items[FMath::RandHelper(Items.Num())]->ItemUID);
	}
	DressBoxer();
	RefreshFrames();
}

void UPG2PanelFighterCreatorCustomization::GrantChosenItems()
{
	UPG2FighterProfile* Fighter = GetFighter();
	for (const FCategoryTile& Row : CategoryTiles)
	{
		if (Fighter && Fighter->GetEquippedItem(Row.Category))
			Fighter->EquipItem(Row.Category, Fighter->GetEquippedItemUID(Row.Category));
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
	CloseCategory();
	if (APG2SceneManager* Scene = APG2SceneManager::Get())
		Scene->ChangeCamera(ECameraTarget::ECT_CustomizationFighterCreator, true);
}
