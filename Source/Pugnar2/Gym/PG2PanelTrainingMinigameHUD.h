#pragma once

#include "FightHUD/PG2FightDisplay.h"
#include "PG2PanelTrainingMinigameHUD.generated.h"

class APG2MinigameTraining;
class UPG2ControlFillBar;
class UPG2ControlIngameButtonFillUp;
class UPG2PanelTrainingMinigameChallengeStarsHUD;
class UPG2PanelTutorial;
class UTWHUDButton;
class UTWHUDImage;
class UTWHUDTextBox;
enum class EInitializeHUD : uint8;
enum class EFailReason : uint8;
enum class EMinigameBonus : uint8;
enum class EMinigameInput : uint8;

/** What is seen during a minigame of the gym: score, clock, the trained statistic, and how well the last answer was. */
UCLASS(Abstract)
class UPG2PanelTrainingMinigameHUD : public UPG2FightDisplay
{
	GENERATED_BODY()

public:
	/** Null in levels of other kinds. */
	static UPG2PanelTrainingMinigameHUD* MakeFor(EInitializeHUD Level, UTWHUDObject* Parent);

	virtual void Build() override;
	virtual void Tick(float DeltaSeconds) override;

	/** What a bonus looks like in texts. */
	static FString GetBonusText(EMinigameBonus Bonus);
	/** On the HUD's atlases; 0 for none. */
	static int32 GetBonusPicture(EMinigameBonus Bonus);

protected:
	/** Null before the level has it. */
	APG2MinigameTraining* GetMinigame() const { return Minigame.Get(); }
	/** Once, as soon as it is there. */
	virtual void OnMinigameFound() {}
	/** A picture of the HUD's atlases by its name. */
	int32 GetPicture(const TCHAR* PictureName) const;
	/** While somebody teaches, other texts are quiet. */
	bool IsTaught() const;
	void ShowMessage(const FString& Text, const FLinearColor& Color);
	virtual void ShowGrade(EMinigameInput Grade);
	virtual void ShowFailure(EFailReason Reason);
	/** Of the picture of what he trains with. */
	virtual const TCHAR* GetIconArea() const = 0;
	/** Where messages are seen without hiding what the player looks at; a part of the screen's height. */
	virtual float GetMessageHeight() const { return 0.23f; }

private:
	// clang-format off
	UPROPERTY() UTWHUDTextBox* ScoreText;
	UPROPERTY() UTWHUDTextBox* MultiplierText;
	UPROPERTY() UTWHUDTextBox* TimeText;
	UPROPERTY() UTWHUDTextBox* StatisticText;
	UPROPERTY() UPG2ControlFillBar* StatisticBar;
	/** In the place of both during an exercise of the career. */
	UPROPERTY() UTWHUDObject* CareerScore;
	UPROPERTY() UTWHUDTextBox* CareerScoreText;
	UPROPERTY() UTWHUDImage* CareerStar;
	UPROPERTY() UTWHUDTextBox* MessageText;
	UPROPERTY() UPG2ControlIngameButtonFillUp* FocusButton;
	/** Around the focus that waits to be used. */
	UPROPERTY() UTWHUDImage* FocusPulse;
	UPROPERTY() UTWHUDButton* StartButton;
	/** Below the clock. The pause menu has its headline there. */
	UPROPERTY() UTWHUDImage* PauseMark;
	UPROPERTY() UPG2PanelTrainingMinigameChallengeStarsHUD* ChallengeHUD;
	UPROPERTY() UPG2PanelTutorial* MinigameTutorialHUD;
	// clang-format on
	TWeakObjectPtr<APG2MinigameTraining> Minigame;

	void MakeTile(const TCHAR* Area);
	void MakeScore();
	void MakeTimeFrame();
	void MakeStatistic();
	void ShowStatistic();
	void MakeButtons();
	void MakeStartButton();
	void MakeFocusPulse();
	void Connect();
};
