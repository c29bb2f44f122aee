#pragma once

#include "FightHUD/PG2FightDisplay.h"
#include "PG2PanelTVStripe.generated.h"

class UTWHUDImage;
class UTWHUDTextBox;
struct FFightStatistic;

/** What a television would show between the rounds: who fights, and how often they have hit each other. */
UCLASS()
class UPG2PanelTVStripe : public UPG2FightDisplay
{
	GENERATED_BODY()

public:
	virtual void Build() override;
	/** The break begins. */
	virtual void OnShow() override;

private:
	static constexpr int32 TextsPerBoxer = 4;

	UPROPERTY()
	UTWHUDTextBox* RoundTextBox;
	/** The player's, then the opponent's. */
	UPROPERTY()
	TArray<UTWHUDImage*> Flags;
	/** Name, landed and thrown punches and level of the player, then of the opponent. */
	UPROPERTY()
	TArray<UTWHUDTextBox*> BoxerTexts;

	void ShowBoxer(int32 Side, const APG2BoxerFight* Boxer, const TArray<FFightStatistic>& Rounds, int32 Round);
	UTWHUDTextBox* MakeText(const TCHAR* Area, const FString& Text = FString());
};
