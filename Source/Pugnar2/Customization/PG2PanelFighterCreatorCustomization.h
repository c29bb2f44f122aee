#pragma once

#include "Customization/PG2FighterCreatorPage.h"
#include "PG2PanelFighterCreatorCustomization.generated.h"

class UPG2ControlStandardScrollbox;
class UPG2FrameFighterCreatorCustomization;
enum class ECustomizableAppearanceType : uint8;
struct FCustomizable;

/** Hair and clothes for a new fighter: a tile for each kind, and behind it what there is of it. */
UCLASS()
class UPG2PanelFighterCreatorCustomization : public UPG2FighterCreatorPage
{
	GENERATED_BODY()

public:
	virtual void Build() override;
	virtual void OnSectionShown() override;

	void OpenCategory(ECustomizableAppearanceType Category);
	/** Back to the tiles. False when they are shown already. */
	bool CloseCategory();
	/** Puts it on; hair and beard come off again when they are pressed a second time. */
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

	void MakeCategories();
	void MakeFrames(ECustomizableAppearanceType Category);
	void RefreshFrames();
	static TArray<const FCustomizable*> GetItems(ECustomizableAppearanceType Category);
};
