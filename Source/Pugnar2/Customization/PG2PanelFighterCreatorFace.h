#pragma once

#include "Appearance/FaceSliders.h"
#include "Customization/PG2FighterCreatorPage.h"
#include "PG2PanelFighterCreatorFace.generated.h"

class UPG2PanelFighterCreatorFaceCategories;
class UPG2PanelFighterCreatorFaceDetail;
class UPG2PanelFighterCreatorHairColorPicker;
enum class ECustomizableAppearanceType : uint8;
struct FFighterMorphs;

/** The fighter's face: a tile for each part of it, behind which are its sliders, and the colours of his hair. */
UCLASS()
class UPG2PanelFighterCreatorFace : public UPG2FighterCreatorPage
{
	GENERATED_BODY()

public:
	virtual void Build() override;
	virtual void OnSectionShown() override;

	/** For the colour of the eyes it is its number. */
	float GetFaceAttributeSliderValue(EFighterCreatorAttribute Attribute) const;
	/** Changes only the slider. */
	void SetFaceAttributeSliderValue(EFighterCreatorAttribute Attribute, float Value);
	void LoadFromMorphs(const FFighterMorphs& Morphs);
	/** Shows what he looks like now, also in a part that is open. */
	void LoadFromFighter();
	void RandomizeEyeColor();

	/** A part of the face is opened or left. */
	FSimpleDelegate OnSectionChanged;
	bool HasOpenSection() const;
	/** Null for the tiles. */
	void ShowSection(UPG2FighterCreatorPage* Section);
	/** The way back from a part of the face. False when the tiles are shown already. */
	bool CloseSection();
	void OpenColorPicker(ECustomizableAppearanceType Category);
	bool IsItemEquipped(ECustomizableAppearanceType Category) const;

	/** "Eyes, Jaw", or "None". */
	FString ChangedSectionsText() const;
	/** By hand, since the flags were cleared. */
	bool IsChanged() const { return bEyeColorChanged || SectionChanged.Contains(true); }
	void ClearChangedFlags();

private:
	UPROPERTY()
	UPG2PanelFighterCreatorFaceCategories* Categories;
	UPROPERTY()
	TArray<UPG2PanelFighterCreatorFaceDetail*> Sections;
	UPROPERTY()
	UPG2PanelFighterCreatorHairColorPicker* ColorPicker;
	UPROPERTY()
	UPG2FighterCreatorPage* CurrentSection;
	/** By attribute; null for what has no slider. */
	UPROPERTY()
	TArray<UPG2ControlSlider*> Sliders;
	TArray<bool> SectionChanged;
	/** Not one of the parts that are named. */
	bool bEyeColorChanged = false;

	void MakeSection(int32 Index);
	UPG2PanelFighterCreatorFaceDetail* GetEyes() const { return Sections[0]; }
};
