#pragma once

#include "Customization/PG2FighterCreatorPage.h"
#include "PG2PanelFighterCreatorCustomization.generated.h"

class UPG2ControlStandardScrollbox;
class UPG2FrameFighterCreatorCustomization;
class UPG2PanelFighterCreatorHairColorPicker;
enum class ECustomizableAppearanceType : uint8;
struct FCustomizable;

/** Hair for a new fighter: a tile for each kind, and behind it what there is of it and its colours. */
UCLASS()
class UPG2PanelFighterCreatorCustomization : public UPG2FighterCreatorPage
{
	GENERATED_BODY()

public:
	/** Another part of the page is shown, or something else is worn. */
	FSimpleDelegate OnChanged;

	virtual void Build() override;
	virtual void OnSectionShown() override;

	void OpenCategory(ECustomizableAppearanceType Category);
	/** What is worn of the open kind can have another colour. */
	bool CanChangeColor() const;
	void SetColorPickerShown(bool bShown);
	bool IsColorPickerShown() const;
	/** One step back, to the tiles at last. False when they are shown already. */
	bool CloseCategory();
	/** Puts it on. It comes off again when it is pressed a second time. */
	void OnFramePressed(const FCustomizable& Item);
	/** One item of every kind. */
	void Randomize();
	/** What the fighter wears becomes his own. */
	void GrantChosenItems();
	/** For the reports. */
	FString SelectedItemsText() const;

private:
	/** The tiles. */
	UPROPERTY()
	UTWHUDObject* Categories;
	UPROPERTY()
	UPG2ControlStandardScrollbox* ScrollBox;
	UPROPERTY()
	TArray<UPG2FrameFighterCreatorCustomization*> Frames;
	UPROPERTY()
	UPG2PanelFighterCreatorHairColorPicker* ColorPicker;
	ECustomizableAppearanceType OpenedCategory;

	void MakeCategories();
	void MakeFrames(ECustomizableAppearanceType Category);
	void RefreshFrames();
	static TArray<const FCustomizable*> GetItems(ECustomizableAppearanceType Category);
};
