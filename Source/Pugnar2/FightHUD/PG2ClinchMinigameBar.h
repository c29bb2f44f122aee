#pragma once

#include "FightHUD/PG2FightDisplay.h"
#include "PG2ClinchMinigameBar.generated.h"

class APG2FightClinchMinigame;
class UPG2ControlRhomboid;
class UPG2ControlTutorialHand;
class UTWHUDImage;
class UTWHUDTextBox;

/** The clinch as a tug of war: the icon lies where both parts of the bar meet, and arrows tell who taps faster. */
UCLASS()
class UPG2ClinchMinigameBar : public UPG2FightDisplay
{
	GENERATED_BODY()

public:
	virtual void Build() override;
	/** Begins with the next clinch. */
	void Start();
	virtual void Tick(float DeltaSeconds) override;

	/** 0 to 3. */
	static int32 GetArrowCount(float TapDifference);

private:
	static constexpr int32 ArrowsPerSide = 3;

	UPROPERTY()
	UPG2ControlRhomboid* Bar;
	/** Shows the player's part of his own bar, which lies over the opponent's. */
	UPROPERTY()
	UTWHUDObject* Fill;
	UPROPERTY()
	UPG2ControlRhomboid* PlayersBar;
	UPROPERTY()
	UTWHUDImage* Icon;
	/** The opponent's, then the player's. */
	UPROPERTY()
	TArray<UTWHUDImage*> Arrows;
	UPROPERTY()
	UTWHUDTextBox* TipText;
	UPROPERTY()
	UTWHUDTextBox* TapText;
	/** Shows how he is punched. */
	UPROPERTY()
	UPG2ControlTutorialHand* PunchHand;

	float Phase = 0.0f;
	/** What the player does here; takes turns with a hint. */
	FString RoleText;
	float TipClock = 0.0f;
	bool bTipShowsHint = false;

	UPG2ControlRhomboid* MakeBar(UTWHUDObject* Parent, const FName& Area) const;
	bool MayPunch() const;
	void ShowBalance(const APG2FightClinchMinigame& Clinch, const APG2BoxerFight& Boxer);
	void AlternateTips(float DeltaSeconds);
	void ShowArrows(float PlayersLead, const APG2BoxerFight& Boxer);
	float GetPulse(int32 Step) const;
};
