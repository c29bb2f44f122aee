#pragma once

#include "Customization/PG2FighterCreatorPage.h"
#include "PG2PanelCustomization.generated.h"

class UPG2ControlButtonRhomboid;
class UPG2ControlNavigationBar;
class UPG2ControlTutorialText;
class UPG2CustomizationFilteringManager;
class UPG2FrameCustomization;
class UPG2PanelCustomizationColorPicker;
class UPG2PanelCustomizationFilters;
class UPG2PanelCustomizationSections;
class UPG2PanelCustomizationSkins;
enum class ECustomizableAppearanceType : uint8;
enum class EItemRarity : uint8;
struct FCustomizable;
struct FCustomizableSet;
struct FListedItem;

/** Where the player buys clothes, hair and tattoos for his fighter, and sees them on him at once. */
UCLASS()
class UPG2PanelCustomization : public UPG2FighterCreatorPage
{
	GENERATED_BODY()

public:
	/** What the screen shows. All but the first and second have four sections. */
	enum EGroup
	{
		Overview,
		Skins,
		Clothes,
		Hair,
		Tattoos
	};
	static constexpr int32 SectionCount = 12;

	virtual void Build() override;
	virtual void OnShow() override;
	virtual void OnHide() override;
	/** First back to the overview. */
	virtual void HandleBack() override;
	/** He goes on in the same list. */
	virtual void OnProfileReplaced() override;
	virtual void OnProfileChanged() override;

	void SetGroup(int32 NewGroup);
	/** From 0 to 11, four to a group. */
	void SelectSection(int32 NewSection);
	/** Opens the list that has the item. Does nothing for an unknown one. */
	void ShowItemCategory(const FString& ItemUID);
	/** The fighter has changed. */
	void RefreshTiles();
	void UpdateNewBadges();
	/** Null when the fighter has none. */
	const FCustomizableSet* PickRandomCompleteHairSet() const;
	/** Hair and tattoos aren't seen on somebody else's body. True when the player is asked to take that off first. */
	bool AskToSee(const FCustomizable& Item);

	int32 GetGroup() const { return Group; }
	int32 GetSection() const { return Section; }

private:
	// clang-format off
	UPROPERTY() UPG2PanelCustomizationSections* SectionsPanel;
	UPROPERTY() UPG2PanelCustomizationSkins* SkinsPanel;
	UPROPERTY() UPG2PanelCustomizationFilters* FiltersPanel;
	UPROPERTY() UPG2PanelCustomizationColorPicker* ColorPicker;
	UPROPERTY() UPG2CustomizationFilteringManager* FilteringManager;
	/** One for each group with sections. */
	UPROPERTY() TArray<UPG2ControlNavigationBar*> TabBars;
	UPROPERTY() UPG2ControlButtonRhomboid* ColorButton;
	UPROPERTY() UPG2ControlButtonRhomboid* FiltersButton;
	UPROPERTY() UPG2ControlButtonRhomboid* SurgeonButton;
	/** What is to be had for a few days at a price of its own. */
	UPROPERTY() UPG2ControlButtonRhomboid* SpecialOfferButton;
	UPROPERTY() UPG2ControlTutorialText* HintText;
	/** About which the trainer speaks; null while he is silent. */
	UPROPERTY() UPG2FrameCustomization* HintTile;
	// clang-format on

	int32 Group = Overview;
	int32 Section = 0;

	void MakeTabBars();
	void MakeButtons();
	/** The fighter gets what he is entitled to by now. */
	void PrepareFighter();
	void UpdateButtons();
	void SelectTab(int32 NewSection);
	TArray<FListedItem> GetItems(int32 OfSection) const;
	/** Nobody is to know of it yet. */
	bool IsLocked(const FCustomizable* Item) const;
	bool IsListed(const FCustomizable& Item) const;
	bool HasNewItems(int32 OfSection) const;
	ECustomizableAppearanceType GetSectionCategory() const;
	const FCustomizable* FindSpecialOffer() const;

	/** At most one of them, and each only once. */
	void ShowHint();
	void CloseHint();
	UPG2FrameCustomization* FindHintTile(EItemRarity Rarity) const;

	// What the tiles' buttons do

	void TryOn(UPG2FrameCustomization* Tile);
	void Buy(UPG2FrameCustomization* Tile);
	void Equip(UPG2FrameCustomization* Tile);
	void Upgrade(UPG2FrameCustomization* Tile);
	void FinishChange();
	void OpenColorPicker();
};
