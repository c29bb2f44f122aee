#pragma once

#include "FightHUD/PG2FightDisplay.h"
#include "PG2PanelTapToSkip.generated.h"

class UTWHUDButton;
class UTWHUDTextBox;

/**
 * A tap anywhere ends what is only to be watched: an entrance, a break, or the count over the opponent. After the fight
 * it shows the boxers from elsewhere.
 */
UCLASS()
class UPG2PanelTapToSkip : public UPG2FightDisplay
{
	GENERATED_BODY()

public:
	virtual void Build() override;
	virtual void Tick(float DeltaSeconds) override;

	UPROPERTY()
	UTWHUDButton* TapToSkipButton;
	UPROPERTY()
	UTWHUDTextBox* TapToSkipTextBox;

	/** Is there anything to skip now? */
	bool IsUseful() const;

private:
	bool IsOpponentCounted() const;
	FString GetInvitation() const;
	void OnTapToSkip();
};
