#pragma once

#include "Items/PG2Customizable.h"
#include "PreFight/PG2ControlSuggestion.h"
#include "PG2ControlSuggestionCustomizable.generated.h"

class UPG2ControlItemLevel;
class UPG2ControlItemSet;
struct FSpecialOfferConfig;

/** Clothes to put on, to improve or to buy. */
UCLASS()
class UPG2ControlSuggestionCustomizable : public UPG2ControlSuggestion
{
	GENERATED_BODY()

protected:
	virtual void Fill() override;
	virtual bool Act() override;
	virtual FString GetActionText() const override;
	virtual bool IsFree() const override { return IsOwned() && !IsEquipped(); }

private:
	UPROPERTY()
	UPG2ControlItemLevel* LevelMarks;
	UPROPERTY()
	UPG2ControlItemSet* SetRow;
	/** What the button says. */
	FCustomizable::FPrice ShownPrice;
	bool bUpgrade = false;

	bool IsOwned() const;
	/** What the fighter only tries on isn't. */
	bool IsEquipped() const;
	/** 0 for what the fighter doesn't have yet. */
	int32 GetLevel() const;
	/** Of the item, or of its next level. */
	FCustomizable::FPrice GetPrice() const;
	/** The special offer that sells it, as long as that runs. */
	const FSpecialOfferConfig* FindOffer() const;
	void ShowPrice();
	/** The price on the button, for the item or its next level. */
	bool Pay() const;
	/** What the fighter gains and loses, statistic by statistic. False when it is only for the eye. */
	bool ShowChanges();
	/** Who wears two things of a set gets more for the third one. */
	bool CompletesSet() const;
	void ShowSet();
	/** How far it is improved. */
	void ShowLevel();
	/** The boxer is glad of it, and somebody counts it. */
	void Celebrate(bool bBought) const;
	/** True when the player is asked to take somebody else's body off first. */
	bool AskToSee() const;
};
