#pragma once

#include "Popups/PG2PopupUpgraded.h"
#include "PG2PopupDiamondOfferwall.generated.h"

class APG2HUD;

/** What the player has earned on the wall of offers. */
UCLASS()
class UPG2PopupDiamondOfferwall : public UPG2PopupUpgraded
{
	GENERATED_BODY()

public:
	/** Rewards are texts such as "Diamonds 50". Without any, nothing comes up. */
	static void Open(APG2HUD& HUD, const TArray<FString>& Rewards);

	virtual void OnShow() override;
	virtual void OnCloseRequested() override { Dismiss(); }

private:
	void ShowRewards(const TArray<FString>& Rewards);
};
