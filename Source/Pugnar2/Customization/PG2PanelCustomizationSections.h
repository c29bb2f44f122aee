#pragma once

#include "Customization/PG2FighterCreatorPage.h"
#include "Fighter/PG2FighterTypes.h"
#include "PG2PanelCustomizationSections.generated.h"

class UPG2ControlImage3d;
class UPG2ControlStandardScrollbox;
class UPG2FrameCustomization;
struct FCustomizable;
struct FCustomizableSet;

/** An item of a list, or one that stands for its set. */
struct FListedItem
{
	const FCustomizable* Item = nullptr;
	const FCustomizableSet* Set = nullptr;
	/** Where the list puts it, for what fits more than one place. */
	ECustomizableAppearanceType Slot = ECustomizableAppearanceType::ECAT_Max;
};

DECLARE_DELEGATE_OneParam(FPG2OnCustomizationGroup, int32);

/** What the customization screen shows: a button for each group of items, or the list of one section. */
UCLASS()
class UPG2PanelCustomizationSections : public UPG2FighterCreatorPage
{
	GENERATED_BODY()

public:
	/** 1 skins, 2 clothes, 3 hair, 4 tattoos. */
	FPG2OnCustomizationGroup OnGroupPressed;

	virtual void Build() override;

	/** Either may be null: what is on offer these days, and hair that goes together. */
	void ShowOverview(const FCustomizable* SpecialOffer, const FCustomizableSet* HairSet);
	/** By group, from the first on. */
	void SetBadges(const TArray<bool>& HasNew);
	/** The tiles stand in the list in the order in which they matter to the player. */
	const TArray<UPG2FrameCustomization*>& ShowItems(TArray<FListedItem> Items);
	/** Null for an item that isn't shown. */
	UPG2FrameCustomization* ScrollToItem(const FString& ItemUID);
	const TArray<UPG2FrameCustomization*>& GetTiles() const { return Tiles; }
	void ReleaseTiles();

	/** What can be had now, what will be soon, what is owned, what the career holds, and the rest. */
	static void SortItems(TArray<FListedItem>& Items, const UPG2FighterProfile& Fighter);
	/** The rules take turns: "Random", "HighestPrice" or an item. */
	static FString ChooseSkinUID(const FString& Rules, int32 Turn, const TArray<const FCustomizable*>& Skins);

private:
	UPROPERTY()
	UTWHUDObject* Overview;
	UPROPERTY()
	TArray<UPG2ControlImage3d*> PreviewImages;
	UPROPERTY()
	TArray<UTWHUDImage*> Badges;
	UPROPERTY()
	UPG2ControlStandardScrollbox* ScrollBox;
	UPROPERTY()
	TArray<UPG2FrameCustomization*> Tiles;

	void MakePreviewButton(int32 Group);
	const FCustomizable* FindPreview(int32 Group) const;
};
