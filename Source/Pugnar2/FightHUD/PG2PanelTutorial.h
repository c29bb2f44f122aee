#pragma once

#include "FightHUD/PG2PanelTutorialBaseHUD.h"
#include "PG2PanelTutorial.generated.h"

class APG2TutorialBase;
class UPG2ControlButtonRhomboid;
class UPG2ControlParticleEmitter;
class UPG2ControlRectangle;
class UPG2ControlTutorialTextIngame;
class UPG2ControlTutorialHand;
class UTWHUDButton;
class UTWHUDImage;
class UTWHUDTextBox;
struct FTutorialView;

/** Shows a lesson, in the ring and in the gym: what there is to learn, and a hand that does it. */
UCLASS()
class UPG2PanelTutorial : public UPG2PanelTutorialBaseHUD
{
	GENERATED_BODY()

public:
	virtual void Build() override;
	virtual void Tick(float DeltaSeconds) override;

	/** Whether there is something to learn. */
	bool IsUseful() const;

	void ShowHint(const FString& Text);
	/** On the way to the first boxer of one's own. */
	UFUNCTION(BlueprintCallable)
	void ShowHintFC();
	void HideHint();
	/** The player has done it. */
	void SetHintChecked(bool bChecked);

private:
	// clang-format off
	UPROPERTY() UPG2ControlTutorialHand* AnimatedHand;
	UPROPERTY() UPG2ControlTutorialHand* AnimatedHandSecond;
	UPROPERTY() UPG2ControlTutorialTextIngame* TutorialText;
	UPROPERTY() UTWHUDImage* ImageArrowStamina;
	UPROPERTY() UPG2ControlRectangle* TutorialCompleteFrame;
	UPROPERTY() UTWHUDTextBox* TutorialCompleteText;
	UPROPERTY() UPG2ControlParticleEmitter* Confetti;
	/** Around the player's bars. */
	UPROPERTY() UTWHUDObject* BarsFrame;
	UPROPERTY() UPG2ControlRectangle* HintsContainer;
	UPROPERTY() UTWHUDTextBox* HintsTextBox;
	UPROPERTY() UTWHUDImage* HintsCheckmark;
	UPROPERTY() UTWHUDButton* TapToContinueButton;
	/** Where no hint lies below the text. */
	UPROPERTY() UPG2ControlRectangle* TapToContinueGround;
	UPROPERTY() UTWHUDTextBox* TapToContinueText;
	UPROPERTY() UPG2ControlButtonRhomboid* FirstTutorialSkipButton;
	// clang-format on

	TWeakObjectPtr<APG2TutorialBase> Tutorial;
	int32 ShownNumber = INDEX_NONE;
	bool bShownDone = false;
	float SecondsShown = 0.0f;

	void MakeHint();
	void MakeTapToContinue();
	void MakeSkipButton();
	void ShowView(const FTutorialView& View);
	void MakeCompleteFrame();
	void ShowHands(const FTutorialView& View);
	/** The player sees the control that the hint is about. */
	void MoveHintBesideControl();
	/** A bubble beside what the lesson talks about; false when it talks of nothing that can be seen. */
	bool ShowBubble(const FTutorialView& View);
	void ShowStaminaArrow(const UTWHUDObject& Bar);
	void MakeBarsFrame();
	void HighlightBars();
	void DimHalves(const FTutorialView& View);

	void OnSkipTutorialPressed();
	void OnSkipConfirmed();
	void FinishSkip();
	void SetGamePaused(bool bPaused) const;
};
