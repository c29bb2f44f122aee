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
	const TCHAR* TextKey;
	const TCHAR* Icon;
};
/** Clothes are bought later. */
constexpr FCategoryTile CategoryTiles[] = {
	{ECAT_Hair, TEXT("HAIR"), TEXT("IT_icon_haircut")},
	{ECAT_Moustache, TEXT("MUSTACHE"), TEXT("IT_icon_mustache")},
	{ECAT_Beard, TEXT("BEARD"), TEXT("IT_icon_beard")},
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
	Categories = UTWHUDObject::Create(this, TEXT("area_tiles"));
	Categories->ScaleWidthByHUDFactor();
	constexpr int32 RowCount = GetArrayCount(CategoryTiles);
	const float Gap = 16.0f * Owner->UIScale;
	const FVector2D Cell = (Categories->GetSize() + FVector2D(Gap)) / FVector2D(1.0f, RowCount);
	for (int32 Index = 0; Index < GetArrayCount(CategoryTiles); ++Index)
	{
		const FCategoryTile& Row = CategoryTiles[Index];
		UTWHUDButton* Tile = UTWHUDButton::Create(Categories);
		Tile->PressedScale = 0.97f;
		Tile->SetSize(Cell - FVector2D(Gap));
		Tile->SetPosition(Cell * FVector2D(0.0f, Index));
		MakeTileFace(Tile);
		UTWHUDTextBox* Text = UTWHUDTextBox::Create(Tile, NAME_None, GetCreatorText(Row.TextKey),
			{.Font = GetAssets()->FontHandle52, .Alignment = TBA_Left | TBA_Middle});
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
	OpenedCategory = Category;
	Categories->SetActive(false);
	ScrollBox->SetActive(true);
	MakeFrames(Category);
	if (APG2SceneManager* Scene = APG2SceneManager::Get())
		Scene->ChangeCamera(ECameraTarget::ECT_Face_FC, true);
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
	if (IsColorPickerShown())
	{
		SetColorPickerShown(false);
		return true;
	}
	Categories->SetActive(true);
	ScrollBox->SetActive(false);
	if (APG2SceneManager* Scene = APG2SceneManager::Get())
		Scene->ChangeCamera(ECameraTarget::ECT_CustomizationFighterCreator, true);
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
		if (Fighter->GetEquippedItem(Category))
			Fighter->EquipItem(Category, Fighter->GetEquippedItemUID(Category));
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
		Scene->ChangeCamera(ECameraTarget::ECT_CustomizationFighterCreator, true);
}
