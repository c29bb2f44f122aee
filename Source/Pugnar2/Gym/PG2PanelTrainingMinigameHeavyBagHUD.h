#pragma once

#include "Gym/PG2PanelTrainingMinigameHUD.h"
#include "PG2PanelTrainingMinigameHeavyBagHUD.generated.h"

class APG2MinigameHeavybag;
class UPG2ControlRectangle;
class UTWHUDImage;
class UTWHUDTextBox;

/** The punches to throw, in a row, above the time that is left for them. */
UCLASS()
class UPG2PanelTrainingMinigameHeavyBagHUD : public UPG2PanelTrainingMinigameHUD
{
	GENERATED_BODY()

public:
	virtual void Build() override;
	virtual void Tick(float DeltaSeconds) override;

protected:
	/** Of a whole sequence. */
	virtual void ShowGrade(EMinigameInput Grade) override;
	virtual void ShowFailure(EFailReason Reason) override;
	virtual const TCHAR* GetIconArea() const override { return TEXT("icon_heavy_bag_big"); }
	virtual float GetMessageHeight() const override { return 0.4f; }
	virtual void OnMinigameFound() override;

private:
	// clang-format off
	UPROPERTY() UTWHUDObject* Row;
	UPROPERTY() TArray<UTWHUDImage*> Moves;
	/** Over those that are done. */
	UPROPERTY() TArray<UTWHUDImage*> Checks;
	/** Both halves of the light behind the next one. */
	UPROPERTY() TArray<UTWHUDImage*> Underlight;
	UPROPERTY() TArray<UTWHUDTextBox*> Bonuses;
	UPROPERTY() UPG2ControlRectangle* TimeBar;
	UPROPERTY() UTWHUDTextBox* InfoText;
	/** At both ends of the row; says how a sequence ended. */
	UPROPERTY() TArray<UTWHUDImage*> Glows;
	UPROPERTY() UTWHUDTextBox* PointsText;
	// clang-format on
	float TimeBarWidth = 0.0f;

	void MakeCorners();
	void MakeGlows();
	void FlashGlows(const FLinearColor& Color);
	void ShowPoints(int32 Points, bool bLeft, EMinigameInput Grade);
	void ShowSequence(const APG2MinigameHeavybag& Minigame);
};
