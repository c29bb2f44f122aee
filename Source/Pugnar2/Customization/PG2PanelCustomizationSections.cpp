#include "Customization/PG2PanelCustomizationSections.h"

#include "Controls/PG2ControlImage3d.h"
#include "Controls/PG2ControlStandardScrollbox.h"
#include "Core/DateTime.h"
#include "Core/OnScreenMessages.h"
#include "Customization/PG2FrameCustomization.h"
#include "Fighter/PG2FighterProfile.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDTextBox.h"
#include "Items/PG2ControllerItems.h"
#include "Shared/GameText.h"

namespace
{
struct FGroupButton
{
	const TCHAR* Area;
	const TCHAR* TextKey;
	/** What the fighter wears of it stands for the group. */
	ECustomizableAppearanceType Category;
	FString FCustomizationApperance::*Fallback;
};
/** From group 1 on. */
const FGroupButton GroupButtons[] = {
	{TEXT("area_tile_1"), TEXT("SKINS"), ECustomizableAppearanceType::ECAT_Body,
		&FCustomizationApperance::SpecialItemsItemUID},
	{TEXT("area_tile_2"), TEXT("CLOTHES"), ECustomizableAppearanceType::ECAT_Gloves,
		&FCustomizationApperance::ClothesItemUID},
	{TEXT("area_tile_3"), TEXT("HAIRNESS"), ECustomizableAppearanceType::ECAT_Hair,
		&FCustomizationApperance::HairnessItemUID},
	{TEXT("area_tile_4"), TEXT("TATTOOS"), ECustomizableAppearanceType::ECAT_ChestTattoo,
		&FCustomizationApperance::TattoosItemUID},
};
}

void UPG2PanelCustomizationSections::Build()
{
	GetAssets()->FillLayoutCustomizationTiles(LayoutsArray);
	Overview = UTWHUDObject::Create(this);
	for (int32 Group = 0; Group < GetArrayCount(GroupButtons); ++Group)
		MakePreviewButton(Group);

	UTWHUDObject* List = UTWHUDObject::Create(this);
	GetAssets()->FillLayoutItemTile(List->LayoutsArray);
	ScrollBox = UPG2ControlStandardScrollbox::Create(List, TEXT("area_scrollist"));
	ScrollBox->ScaleWidthByHUDFactor();
	// Below the tabs.
	const float Top = 300.0f * Owner->UIScale;
	ScrollBox->SetSize({ScrollBox->GetSize().X, ScrollBox->GetSize().Y - (Top - ScrollBox->GetPosition().Y)});
	ScrollBox->SetPosition({ScrollBox->GetPosition().X, Top});
}

void UPG2PanelCustomizationSections::MakePreviewButton(int32 Group)
{
	const FGroupButton& Row = GroupButtons[Group];
	UTWHUDButton* Button = UTWHUDButton::Create(Overview, Row.Area);
	Button->PressedScale = 0.97f;
	Button->ScaleWidthByHUDFactor();
	MakeTileFace(Button);
	const FVector2D ButtonSize = Button->GetSize();
	UTWHUDTextBox* Text = UTWHUDTextBox::Create(Button, NAME_None, GetText(TEXT("CUSTOMIZATION"), Row.TextKey),
		{.Font = GetAssets()->FontHandle72, .Alignment = TBA_Left | TBA_Middle});
	Text->SetSize(ButtonSize * FVector2D(0.85f, 0.2f));
	Text->SetPositionX(0.06f * ButtonSize.X);
	UPG2ControlImage3d* Preview = UPG2ControlImage3d::Create(Button, NAME_None);
	Preview->SetSize(FVector2D(0.74f * ButtonSize.Y));
	Preview->AlignToParent({0.5f, 0.96f}, {0.5f, 1.0f});
	PreviewImages.Add(Preview);
	UTWHUDImage* Badge = UTWHUDImage::Create(Button, NAME_None, GetAssets()->GetImageId(TEXT("IT_icon_notification")));
	Badge->AlignToParent({0.95f, 0.04f}, {1.0f, 0.0f});
	Badges.Add(Badge);
	Button->OnReleased.AddWeakLambda(this,
		[this, Group](UTWHUDButton*)
		{
			if (UPG2ControllerItems* Catalogue = UPG2ControllerItems::Get();
				Catalogue && GroupButtons[Group].Category == ECustomizableAppearanceType::ECAT_Body)
				++Catalogue->CustomizationApperance.SkinsButtonPresses;
			OnGroupPressed.ExecuteIfBound(Group + 1);
		});
}

void UPG2PanelCustomizationSections::SetBadges(const TArray<bool>& HasNew)
{
	for (int32 Group = 0; Group < Badges.Num(); ++Group)
		Badges[Group]->SetActive(HasNew.IsValidIndex(Group) && HasNew[Group]);
}

void UPG2PanelCustomizationSections::ShowOverview(const FCustomizable* SpecialOffer, const FCustomizableSet* HairSet)
{
	ReleaseTiles();
	ScrollBox->SetActive(false);
	Overview->SetActive(true);
	constexpr int32 ClothesButton = 1, HairButton = 2;
	for (int32 Group = 0; Group < PreviewImages.Num(); ++Group)
		PreviewImages[Group]->SetItem(Group == ClothesButton && SpecialOffer ? SpecialOffer : FindPreview(Group), 1);
	if (HairSet)
		PreviewImages[HairButton]->SetItems({HairSet->Items[0], HairSet->Items[1], HairSet->Items[2]}, 1);
}

const FCustomizable* UPG2PanelCustomizationSections::FindPreview(int32 Group) const
{
	const UPG2ControllerItems* Catalogue = UPG2ControllerItems::Get();
	const FGroupButton& Row = GroupButtons[Group];
	if (!Catalogue)
		return nullptr;
	// Boxers take turns; for the rest stands what the fighter wears.
	const FCustomizationApperance& Settings = Catalogue->CustomizationApperance;
	const FCustomizable* Shown = nullptr;
	if (Row.Category != ECustomizableAppearanceType::ECAT_Body)
		Shown = GetFighter() ? GetFighter()->GetEquippedItem(Row.Category) : nullptr;
	else
	{
		TArray<const FCustomizable*> Skins;
		for (const FCustomizable& Skin : Catalogue->Bodies)
		{
			if (!Skin.HiddenIfNotBought && !Skin.TavonItem && !Skin.LuskoItem)
				Skins.Add(&Skin);
		}
		Shown = Catalogue->FindItem(ChooseSkinUID(Settings.SkinsButtonCycle, Settings.SkinsButtonPresses, Skins));
	}
	return Shown ? Shown : Catalogue->FindItem(Settings.*Row.Fallback);
}

FString UPG2PanelCustomizationSections::ChooseSkinUID(
	const FString& Rules, int32 Turn, const TArray<const FCustomizable*>& Skins)
{
	// One that was chosen by chance stays until the next turn.
	static FString ChosenUID;
	static int32 ChosenTurn = INDEX_NONE;
	if (Turn == ChosenTurn && !ChosenUID.IsEmpty())
		return ChosenUID;
	ChosenTurn = Turn;
	ChosenUID.Empty();

	TArray<FString> Entries;
	Rules.ParseIntoArray(Entries, TEXT(","));
	const FString Rule = Entries.IsEmpty() ? FString(TEXT("Random")) : Entries[Turn % Entries.Num()].TrimStartAndEnd();
	if (Rule == TEXT("Random") && !Skins.IsEmpty())
		ChosenUID = Skins[FMath::RandHelper(Skins.Num())]->ItemUID;
	else if (Rule == TEXT("HighestPrice"))
	{
		int32 Highest = 0;
		for (const FCustomizable* Skin : Skins)
		{
			const int32 Price = Skin->GetPriceAtLevel(0).Amount;
			if (Price < Highest)
				continue;
			Highest = Price;
			ChosenUID = Skin->ItemUID;
		}
	}
	// It may also name one that isn't for sale.
	const UPG2ControllerItems* Catalogue = UPG2ControllerItems::Get();
	if (Skins.ContainsByPredicate([&](const FCustomizable* Skin) { return Skin->ItemUID == Rule; })
		|| (Catalogue && Catalogue->FindItem(Rule)))
		ChosenUID = Rule;
	FOnScreenMessages::Get().Add(5.0f, FColor::Green, TEXT("ButtonSkinUID=") + ChosenUID);
	return ChosenUID;
}

// --- The list

void UPG2PanelCustomizationSections::SortItems(TArray<FListedItem>& Items, const UPG2FighterProfile& Fighter)
{
	struct FPlace
	{
		int32 Group;
		int64 Time;
	};
	const auto FindPlace = [&](const FListedItem& Entry) -> FPlace
	{
		enum EGroup
		{
			Available,
			LockedMarked,
			Owned,
			Career,
			Locked
		};
		const FFighterInventoryItem* Record = Fighter.Inventory.FindItem(Entry.Item->Category, Entry.Item->ItemUID);
		if (!Record)
			return {Available, 0};
		if (Record->IsOwned())
			return {Owned, Record->AcquiredTime};
		if (Record->bMarked)
			return {Available, Record->MarkedTime};
		// The next stages first.
		const FString Kind = TEXT("CAREER");
		if (Record->MarkExtra.StartsWith(Kind))
			return {Career, -FCString::Atoi(*Record->MarkExtra.Mid(Kind.Len()))};
		return {Entry.Item->ShowNotification ? LockedMarked : Locked, Record->MarkedTime};
	};
	Items.Sort(
		[&](const FListedItem& A, const FListedItem& B)
		{
			const FPlace First = FindPlace(A), Second = FindPlace(B);
			return First.Group != Second.Group ? First.Group < Second.Group : First.Time > Second.Time;
		});
}

const TArray<UPG2FrameCustomization*>& UPG2PanelCustomizationSections::ShowItems(TArray<FListedItem> Items)
{
	Overview->SetActive(false);
	ScrollBox->SetActive(true);
	ReleaseTiles();
	if (GetFighter())
		SortItems(Items, *GetFighter());
	float Y = 0.0f;
	int32 Target = 0;
	for (const FListedItem& Entry : Items)
	{
		UPG2FrameCustomization* Tile = UPG2FrameCustomization::Create(ScrollBox->ScrollArea, *Entry.Item, Entry.Set);
		Tile->ListSlot = Entry.Slot;
		Tile->SetPosition({0.0f, Y});
		Y += Tile->GetSize().Y + 12.0f * Owner->UIScale;
		Tile->Refresh();
		Tile->ShowPicture();
		if (Tile->UpdateEquipped())
			Target = Tiles.Num();
		Tiles.Add(Tile);
	}
	ScrollBox->ScrollArea->SetSize({ScrollBox->GetSize().X, Y});
	ScrollBox->SetDragEnabled(Y > ScrollBox->GetSize().Y);
	ScrollBox->ScrollToDistance(0.0f);
	if (Target > 0)
		ScrollToItem(Tiles[Target]->GetItemUID());
	return Tiles;
}

UPG2FrameCustomization* UPG2PanelCustomizationSections::ScrollToItem(const FString& ItemUID)
{
	for (UPG2FrameCustomization* Tile : Tiles)
	{
		if (Tile->GetItemUID() != ItemUID)
			continue;
		const float Range = ScrollBox->ScrollArea->GetSize().Y - ScrollBox->GetSize().Y;
		// The one before it stays in sight.
		const float Wanted = Tile->GetPosition().Y - Tile->GetSize().Y;
		ScrollBox->SetScrollFraction(Range > 0.0f ? FMath::Clamp(Wanted / Range, 0.0f, 1.0f) : 0.0f);
		return Tile;
	}
	return nullptr;
}

void UPG2PanelCustomizationSections::ReleaseTiles()
{
	for (UPG2FrameCustomization* Tile : Tiles)
	{
		Tile->ReleaseScene();
		Tile->Destroy();
	}
	Tiles.Empty();
}
