#pragma once

#include "Core/Optional.h"
#include "Customization/PG2FighterCreatorPage.h"
#include "Fighter/PG2FighterAppearance.h"
#include "PG2PanelSurgeon.generated.h"

class UPG2ControlButtonRhomboid;
class UPG2ControlButtonRhomboidCash;
class UPG2ControlNavigationBar;
class UPG2FighterCreatorStatsManager;
class UPG2PanelFighterCreatorBody;
class UPG2PanelFighterCreatorFace;

/** What the surgeon takes for each part of his work. */
struct FSurgeonBill
{
	int32 Race = 0;
	int32 Body = 0;
	int32 Face = 0;

	int32 GetTotal() const { return Race + Body + Face; }
	/** Origin and skin tone cost the same. Whatever is as it was before costs nothing. */
	static FSurgeonBill Make(const FFighterAppearance& Before, const FFighterAppearance& Now,
		const UPG2FighterCreatorStatsManager& Prices, int32 ChangedHairColors = 0);
};

/** Gives an existing fighter other looks. They are his own once they are paid for. */
UCLASS()
class UPG2PanelSurgeon : public UPG2FighterCreatorPage
{
	GENERATED_BODY()

public:
	virtual void Build() override;
	virtual void OnShow() override;
	virtual void OnHide() override;
	virtual void HandleBack() override;

	/** 0 origin, 1 body, 2 face, 3 what it costs. */
	void SelectTab(int32 Tab);
	void Randomize();
	/** Everything as it was. */
	void Reset();
	void Pay();
	FSurgeonBill GetBill() const;
	/** Something is there to be kept, if only for nothing. */
	bool IsChanged() const;

private:
	// clang-format off
	UPROPERTY() UPG2ControlNavigationBar* TabBar;
	UPROPERTY() UPG2PanelFighterCreatorBody* RacePanel;
	UPROPERTY() UPG2PanelFighterCreatorFace* FacePanel;
	UPROPERTY() UTWHUDObject* BodyPanel;
	UPROPERTY() UPG2ControlSlider* MassSlider;
	UPROPERTY() UPG2ControlSlider* MuscleSlider;
	UPROPERTY() UTWHUDObject* SummaryPanel;
	/** Origin, body, face, and all together. */
	UPROPERTY() TArray<UTWHUDTextBox*> PriceTexts;
	UPROPERTY() UPG2ControlButtonRhomboidCash* PayButton;
	UPROPERTY() UPG2ControlButtonRhomboid* ExitButton;
	/** In place of the exit while a part of the face is open. */
	UPROPERTY() UPG2ControlButtonRhomboid* BackButton;
	UPROPERTY() UPG2ControlButtonRhomboid* NextButton;
	UPROPERTY() UPG2ControlButtonRhomboid* RandomButton;
	// clang-format on

	struct FLooks
	{
		FFighterAppearance Appearance;
		/** Of hair, beard and moustache. */
		TArray<FColor> HairColors;
	};

	FFighterAppearance Before;
	/** Of hair, beard and moustache. */
	TArray<FColor> HairColorsBefore;
	int32 CurrentTab = 0;
	/** Which of the first three were left to chance. */
	TArray<bool> RandomTabs;
	bool bPaid = false;
	bool bGivenUp = false;
	/** Who only fetches diamonds finds it again when he comes back. */
	TOptional<FLooks> Wanted;

	void MakeTabs();
	void MakeBodyPanel();
	void MakeSummary();
	void MakeButtons();
	void ShowBill();
	void ResetPressed();
	/** On the way to the bill. */
	void ReportChanges() const;
	void Report(const TCHAR* Event, const TMap<FString, FString>& Attributes = {}) const;
	void LoadSliders();
	FLooks GetLooks() const;
	void SetLooks(const FLooks& Looks);
	TArray<FColor> GetHairColors() const;
};
