#pragma once

#include "Popups/PG2ComposedPopup.h"
#include "PG2PopupFighterCreatorReward.generated.h"

/** The new fighter is ready, and this is what he begins with. */
UCLASS()
class UPG2PopupFighterCreatorReward : public UPG2ComposedPopup
{
	GENERATED_BODY()

public:
	static UPG2PopupFighterCreatorReward* Create(UTWHUDObject* Parent)
	{
		return Make<UPG2PopupFighterCreatorReward>(Parent);
	}
	void Init(UTWHUDObject* NewParent);

	FSimpleDelegate OnThanks;

	virtual void OnShow() override;
	virtual void OnCloseRequested() override { Close(); }
	void Close();

private:
	void ShowRewards(UTWHUDObject* Frame, const FString& Diamonds, const FString& Coins);
	void ShowReward(UTWHUDObject* Frame, const FString& Reward);
};
