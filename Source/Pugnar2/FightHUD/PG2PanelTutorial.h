#pragma once

#include "FightHUD/PG2FightDisplay.h"
#include "PG2PanelTutorial.generated.h"

class APG2TutorialManager;
class UPG2ControlButtonRhomboid;
class UPG2ControlRectangle;
class UTWHUDButton;
class UTWHUDImage;
class UTWHUDTextBox;
enum class ETutorialGesture : uint8;

/** Shows a lesson during a fight: what there is to learn, and a hand that does it. */
UCLASS()
class UPG2PanelTutorial : public UPG2FightDisplay
{
	GENERATED_BODY()

public:
	virtual void Build() override;
	virtual void Tick(float DeltaSeconds) override;

	/** Whether there is something to learn. */
	bool IsUseful() const;

private:
	// clang-format off
	/** Over the half of the screen that isn't needed. */
	UPROPERTY() UPG2ControlRectangle* Backgrounds[2] = {};
	UPROPERTY() UPG2ControlRectangle* TextFrame;
	UPROPERTY() UTWHUDTextBox* Text;
	UPROPERTY() UTWHUDImage* Dot;
	UPROPERTY() UTWHUDImage* Hand;
	UPROPERTY() UTWHUDButton* TapToContinueButton;
	UPROPERTY() UPG2ControlButtonRhomboid* SkipButton;
	// clang-format on

	int32 ShownState = INDEX_NONE;
	float Clock = 0.0f;
	/** Where the hand begins. */
	FVector2D HandStart;

	void MakeBackgrounds();
	void MakeText();
	void MakeButtons();
	APG2TutorialManager* GetManager() const;
	void ShowState(const APG2TutorialManager& Manager);
	FVector2D FindHandStart(ETutorialGesture Gesture, bool bLeft) const;
	void MoveHand(ETutorialGesture Gesture, bool bLeft);
	void FadeBackgrounds(ETutorialGesture Gesture, bool bLeft, float DeltaSeconds);
	void AskToSkip();
	void EndQuestion(bool bSkip);
};
