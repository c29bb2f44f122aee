#pragma once

#include "Popups/PG2ComposedPopup.h"
#include "PG2PopupRateUs.generated.h"

/**
 * Asks whether the player likes the game so much that he would say so in the store. He is asked when his boxer has
 * grown, and never again once he has answered. With stars to choose from, those who don't like it are led to support.
 */
UCLASS()
class UPG2PopupRateUs : public UPG2ComposedPopup
{
	GENERATED_BODY()

public:
	/** He is asked when he next comes to the career map. */
	static void RequestRateUs(UPG2PlayerProfile& Profile);
	/** What he has bought made him a veteran, who likes the game. */
	static void RequestAfterPurchase(UPG2PlayerProfile& Profile, int32 LevelBefore);
	/** If the boxer has grown enough; once only. */
	static void RequestAfterFight(UPG2PlayerProfile& Profile);
	static bool ShouldShow(UPG2PlayerProfile& Profile);
	/** False when there is nothing to ask. */
	static bool OpenIfDue(APG2HUD& HUD);

	void Init(UTWHUDObject* NewParent);
	virtual void OnCloseRequested() override;

private:
	bool bFiveStarMode = false;

	void MakeButtons(UTWHUDObject* Frame);
	void OnRate();
	/** He doesn't like it, and may tell us why. */
	void OnFeedback();
	void OnLater();
	void OnClose();
	void SendDecision(const TCHAR* Decision) const;
	/** Through the service that counts it. */
	void Act(const FString& Command) const;
	void DeclineForGood();
	void SetFlag(uint64 Flag) const;
};
