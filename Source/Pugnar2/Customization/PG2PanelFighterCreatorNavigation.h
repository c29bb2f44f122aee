#pragma once

#include "Core/Set.h"
#include "Customization/PG2FighterCreatorPage.h"
#include "PG2PanelFighterCreatorNavigation.generated.h"

class UPG2ControlButtonArrow;
class UPG2ControlButtonRhomboid;

DECLARE_DELEGATE_OneParam(FPG2OnCreatorTab, int32);

/** The fighter creator's buttons: its steps at the top, and the ways on and back at the bottom. */
UCLASS()
class UPG2PanelFighterCreatorNavigation : public UPG2FighterCreatorPage
{
	GENERATED_BODY()

public:
	FPG2OnCreatorTab OnTabPressed;
	FSimpleDelegate OnNextPressed;
	FSimpleDelegate OnBackPressed;
	FSimpleDelegate OnFinishPressed;
	FSimpleDelegate OnRandomPressed;
	FSimpleDelegate OnChangeColourPressed;
	FSimpleDelegate OnAcceptPressed;

	UPROPERTY()
	UPG2ControlButtonRhomboid* NextButton;
	UPROPERTY()
	UPG2ControlButtonRhomboid* FinishButton;
	UPROPERTY()
	UPG2ControlButtonRhomboid* RandomButton;
	UPROPERTY()
	UPG2ControlButtonRhomboid* ChangeColourButton;
	UPROPERTY()
	UPG2ControlButtonRhomboid* AcceptButton;

	virtual void Build() override;
	virtual void HandleBack() override;

	/** One for each name; with fewer than three there is no row of tabs. */
	void SetSectionTabs(const TArray<FString>& Names);
	/** A tab can be pressed once its step was seen. */
	void SelectTab(int32 Index);
	void SetFinishEnabled(bool bEnabled);
	/** The last step has no next one. */
	void ShowFinish(bool bLast);
	/** While a colour is chosen, the only way is back to what it is for. */
	void ShowColourButtons(bool bCanChange, bool bChoosing);
	bool WasVisited(int32 Tab) const { return VisitedTabs.Contains(Tab); }

private:
	UPROPERTY()
	TArray<UPG2ControlButtonArrow*> Tabs;
	TSet<int32> VisitedTabs;
	bool bLastStep = false;

	UPG2ControlButtonRhomboid* MakeButton(
		const FName& Area, const TCHAR* TextKey, FSimpleDelegate UPG2PanelFighterCreatorNavigation::*Event);
};
