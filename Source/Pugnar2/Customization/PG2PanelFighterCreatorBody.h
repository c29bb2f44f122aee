#pragma once

#include "Customization/PG2FighterCreatorPage.h"
#include "PG2PanelFighterCreatorBody.generated.h"

class UPG2ControlImage3d;

/** Where the fighter comes from, and how dark his skin is. */
UCLASS()
class UPG2PanelFighterCreatorBody : public UPG2FighterCreatorPage
{
	GENERATED_BODY()

public:
	virtual void Build() override;
	virtual void OnSectionShown() override;

	/** Another origin was chosen, and the fighter has its looks. */
	FSimpleDelegate OnSkinTypeSelected;

	/** 0 caucasian, 1 asian, 2 afroamerican, 3 latino. */
	void SelectSkinType(int32 Type);
	void ResetSkinType();
	void Randomize();
	void LoadFromFighter();

	int32 GetSelectedSkinType() const { return SelectedSkinType; }
	float GetSkinToneValue() const;
	/** The player did it himself. */
	bool IsChanged() const { return bChanged; }

private:
	UPROPERTY()
	TArray<UTWHUDButton*> SkinTypeTiles;
	/** What the fighter would look like. */
	UPROPERTY()
	TArray<UPG2ControlImage3d*> Portraits;
	UPROPERTY()
	UPG2ControlSlider* SkinToneSlider;
	int32 SelectedSkinType = 0;
	bool bChanged = false;

	UTWHUDButton* MakeSkinTypeTile(const TCHAR* Area, const TCHAR* TextKey);
	void ShowPortraits();
	void MoveSkinTone(float Value);
};
