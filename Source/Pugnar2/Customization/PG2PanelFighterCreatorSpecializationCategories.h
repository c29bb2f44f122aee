#pragma once

#include "Customization/PG2FighterCreatorPage.h"
#include "PG2PanelFighterCreatorSpecializationCategories.generated.h"

class UPG2PanelSingleFighterStat;
class UTWHUDImage;

/** What the fighter is best at, what comes with it, and how he is built. */
UCLASS()
class UPG2PanelFighterCreatorSpecializationCategories : public UPG2FighterCreatorPage
{
	GENERATED_BODY()

public:
	virtual void Build() override;
	virtual void OnSectionShown() override;

	/** From 1 to 4. A reset gives the fighter the class's usual build and statistics. */
	void SelectClass(int32 Class, bool bReset);
	int32 GetSelectedClass() const { return SelectedClass; }
	void Randomize();
	void ApplyStartStats();

private:
	UPROPERTY()
	TArray<UTWHUDButton*> ClassTiles;
	UPROPERTY()
	UPG2ControlSlider* MassSlider;
	UPROPERTY()
	UPG2ControlSlider* MuscleSlider;
	/** Seen for a moment after every choice. */
	UPROPERTY()
	UTWHUDObject* StatsPanel;
	UPROPERTY()
	TArray<UPG2PanelSingleFighterStat*> StatRows;
	/** The special move, then the perk. */
	UPROPERTY()
	TArray<UTWHUDImage*> SkillIcons;
	UPROPERTY()
	TArray<UTWHUDTextBox*> SkillNames;
	UPROPERTY()
	TArray<UTWHUDTextBox*> SkillDescriptions;
	int32 SelectedClass = 0;
	TArray<int32> StartStats;
	TArray<int32> EndStats;

	void MakeClassTiles();
	void MakeSkills();
	void MakeSliders();
	void MakeStatsPanel();
	void SetMass(float Value);
	void SetMuscles(float Value);
	void ShowSkills();
	void ShowStats();
	void FadeStatsTo(float TargetAlpha);
};
