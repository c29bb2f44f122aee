#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2BoxingNightMenuList.generated.h"

class UPG2BottomButtonsWidget;
class UPG2BoxingNightMenu;
class UPG2BoxingNightMenuListElement;
class UPG2BoxingNightTutorial;
class UPG2TextBlock;
enum EBottomButtonElement : uint8;

/** All boxing nights, with what there is to win and what keeps the player away. Nights count from 0. */
UCLASS()
class UPG2BoxingNightMenuList : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// The cards have the names of the regions that they had in the first campaign.
	// clang-format off
	UPROPERTY() UPG2TextBlock* TextBoxingNightRef;
	UPROPERTY() UPG2BoxingNightMenuListElement* ContinentWorldRef;
	UPROPERTY() UPG2BoxingNightMenuListElement* ContinentEuropeRef;
	UPROPERTY() UPG2BoxingNightMenuListElement* ContinentAsiaRef;
	UPROPERTY() UPG2BoxingNightMenuListElement* ContinentAustraliaRef;
	UPROPERTY() UPG2BoxingNightMenuListElement* ContinentAmericaSouthRef;
	UPROPERTY() UPG2BoxingNightMenuListElement* ContinentAmericaNorthRef;
	UPROPERTY() UPG2BoxingNightTutorial* TutorialLayerRef;
	UPROPERTY() UPG2BottomButtonsWidget* BottomButtonsRef;
	// clang-format on

	void SetUp(UPG2BoxingNightMenu* InMenu);
	bool IsTutorialActive() const { return bTutorialActive; }

protected:
	virtual void NativeOnInitialized() override;
	virtual void NativeTick(const FGeometry& MyGeometry, float InDeltaTime) override;

private:
	UPROPERTY()
	UPG2BoxingNightMenu* Menu;
	/** The player is told to choose the first night, and can do nothing else. */
	bool bTutorialActive = false;

	UPG2BoxingNightMenuListElement* GetCard(int32 Night) const;
	void SetupContinents();
	void SetupContinentElement(int32 Night) const;
	void ApplyContinentState(int32 Night) const;
	void OnBottomButton(EBottomButtonElement Element);
	void ButtonPlayClicked(int32 Night);

	void TryShowTutorial();
	void CompleteTutorialStep();
	void UpdateTutorialFinger();
};
