#pragma once

#include "FightHUD/PG2FightDisplay.h"
#include "PG2PanelIngameBarHP.generated.h"

class UPG2ControlRectangle;
class UPG2IngameBoxerPanel;
class UTWHUDImage;
class UTWHUDTextBox;
enum class EBoxerShowOffType : uint8;
enum class EPG2ActionText : uint8;

/** What stays on the screen during a fight: both boxers' bars, the clock and the round. Blood and darkness cover it. */
UCLASS()
class UPG2PanelIngameBarHP : public UPG2FightDisplay
{
	GENERATED_BODY()

public:
	virtual void Build() override;
	virtual void Tick(float DeltaSeconds) override;
	/** Nothing is left of the last round. */
	virtual void OnShow() override;

	/** In place of the boxers' own. */
	void SetNames(const FString& Player, const FString& Opponent);
	/** Up to 1; it gets light again by itself. */
	void DarkenScreen(float Degree);
	/** Drops on the screen that soon run off. There are a few splashes, and they take turns. */
	void SplashBlood();

	/** How red the screen gets when he loses his senses. A boxer who was dazed sees red until he is well again. */
	static float GetBloodAlpha(float ConsciousnessRatio, bool bDazed, bool& bWasDazed);
	/** "1:05" */
	static FString FormatTime(int32 Seconds);

private:
	UPROPERTY()
	UPG2IngameBoxerPanel* PlayerPanel;
	UPROPERTY()
	UPG2IngameBoxerPanel* OpponentPanel;
	UPROPERTY()
	UTWHUDTextBox* TimeText;
	UPROPERTY()
	UTWHUDTextBox* RoundText;
	/** In place of a clock that stands still. */
	UPROPERTY()
	UTWHUDImage* EndlessIcon;
	/** Below the clock. The pause menu has its headline there. */
	UPROPERTY()
	UTWHUDImage* PauseMark;
	UPROPERTY()
	UPG2ControlRectangle* DarkRectangle;
	/** At the four edges of the screen. */
	UPROPERTY()
	TArray<UPG2ControlRectangle*> Blood;
	UPROPERTY()
	TArray<UTWHUDObject*> Splashes;
	int32 LastSplash = 0;

	TWeakObjectPtr<APG2BoxerFight> KnownBoxer;
	int32 ShownSeconds = INDEX_NONE;
	int32 ShownRound = INDEX_NONE;
	float Darkness = 0.0f;
	float HitPulse = 0.0f;
	float LastHealth = 0.0f;
	bool bWasDazed = false;

	void MakeGround();
	void MakeOverlays();
	void MakeSplashes();
	void MakePauseButton();
	void MeetBoxers(APG2BoxerFight& Boxer);
	void OnActionText(APG2BoxerFight* Boxer, const FString& Text, EPG2ActionText Kind);
	void OnGuardLeaked(APG2BoxerFight* Boxer, float Damage);
	void OnShowOff(APG2BoxerFight* Boxer, EBoxerShowOffType Type);
	/** Hard punches make it dark for a moment. */
	void DarkenByHit(const APG2BoxerFight& Opponent, EBoxerShowOffType Type);
	UPG2IngameBoxerPanel* GetPanel(const APG2BoxerFight* Boxer) const;
	void ShowTime(const APG2GameStateFight& Fight);
	void ShowBlood(const APG2BoxerFight& Boxer, float DeltaSeconds);
};
