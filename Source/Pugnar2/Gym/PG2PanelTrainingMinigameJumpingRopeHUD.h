#pragma once

#include "Gym/PG2PanelTrainingMinigameHUD.h"
#include "PG2PanelTrainingMinigameJumpingRopeHUD.generated.h"

class APG2MinigameJumpingRope;
class UTWHUDImage;
class UTWHUDTextBox;

/** Rings that close around a target on either half of the screen. Each half can be touched as a whole. */
UCLASS()
class UPG2PanelTrainingMinigameJumpingRopeHUD : public UPG2PanelTrainingMinigameHUD
{
	GENERATED_BODY()

public:
	virtual void Build() override;
	virtual void Tick(float DeltaSeconds) override;
	virtual void Draw(UTWDraw& Drawer, const FVector2D& DrawPosition, float DrawAlpha) override;

protected:
	virtual const TCHAR* GetIconArea() const override { return TEXT("icon_rope"); }

private:
	/** What the next ring brings, or what to do. */
	UPROPERTY()
	UTWHUDTextBox* CommentText;
	UPROPERTY()
	UTWHUDImage* BonusIcon;

	void Comment(EMinigameBonus Bonus);
	APG2MinigameJumpingRope* GetRope() const;
	void MakeHalf(bool bLeftHalf);
	FVector2D GetTarget(bool bLeftHalf) const;
};
