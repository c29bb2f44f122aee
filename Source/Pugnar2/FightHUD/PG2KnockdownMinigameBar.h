#pragma once

#include "FightHUD/PG2FightDisplay.h"
#include "PG2KnockdownMinigameBar.generated.h"

class APG2FightKDMinigame;
class UPG2ControlButtonRhomboid;
class UPG2ControlButtonRhomboidCash;
class UPG2ControlPurse;
class UPG2ControlRectangle;
class UTWHUDButton;
class UTWHUDImage;
class UTWHUDTextBox;
enum class ECurrencyType : uint8;

/**
 * How long the player's boxer may still lie there. The player taps while the indicator is in the bright part of the
 * bar, or pays to stand up at once.
 */
UCLASS()
class UPG2KnockdownMinigameBar : public UPG2FightDisplay
{
	GENERATED_BODY()

public:
	virtual void Build() override;
	/** One more knockdown. */
	void Start();
	virtual void Tick(float DeltaSeconds) override;

private:
	static constexpr int32 DotCount = 5;

	UPROPERTY()
	UPG2ControlRectangle* Bar;
	UPROPERTY()
	UPG2ControlRectangle* GetUpArea;
	UPROPERTY()
	UTWHUDImage* Indicator;
	/** One for each point that it takes. */
	UPROPERTY()
	TArray<UTWHUDImage*> Dots;
	UPROPERTY()
	TArray<UTWHUDImage*> Lines;
	UPROPERTY()
	UPG2ControlPurse* Purse;
	UPROPERTY()
	UTWHUDTextBox* CountText;
	UPROPERTY()
	UPG2ControlButtonRhomboidCash* StandUpButton;
	UPROPERTY()
	UPG2ControlButtonRhomboid* AdButton;

	/** Of the player in this fight: later ones cost more. */
	int32 Knockdowns = 0;
	bool bVideoRuns = false;
	/** From 1 to 0, once there is nothing left to tap for. */
	float Fade = 1.0f;

	void MakePurse();
	void MakeDots();
	void OfferStandUp();
	void StandUp();
	void StandUpForVideo();
	void TapOn();
	void Report(const FString& Decision, bool bSuccess, const TCHAR* Currency, int32 Cost) const;
	void SetGamePaused(bool bPaused) const;
	void ShowGame(const APG2FightKDMinigame& Game, float DeltaSeconds);
	void FadeOut(const APG2FightKDMinigame& Game, float DeltaSeconds);
	void ShowDots(const APG2FightKDMinigame& Game);
};
