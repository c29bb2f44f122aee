#pragma once

#include "Items/PG2Customizable.h"
#include "Profile/PG2EconomyEvent.h"

class UPG2FighterProfile;
class UPG2PlayerProfileManager;
struct FSpecialMove;

/** What may differ from one purchase to the next. */
struct FPurchaseTerms
{
	/** Where purchases are counted; usually that of the thing. */
	FString Name;
	FPG2EventParameters Parameters;
	/** Puts it on at once. A new boxer always is. */
	bool bWear = false;
	/** From whoever has one, whether or not it has made this cheaper. */
	bool bTakesDiscountToken = false;
};

/**
 * Buys and improves what a fighter has, for every screen that sells something: takes the money, gives the thing with
 * its experience, and tells the tasks. All of them answer false, and have changed nothing, when it can't be done.
 */
namespace ItemTrade
{
/** Not what can only be won, or is for members of a club that the player isn't in. */
bool IsForSale(const FCustomizable& Thing);
/** Today's, with everything that is taken off. */
FCustomizable::FPrice GetPrice(const FCustomizable& Thing);
/** For today's price. The shop takes a discount token with it. Saves. */
bool Buy(UPG2PlayerProfileManager& Purse, const FCustomizable& Thing, FPurchaseTerms Terms = {});
/** For a price of their own, all of them together. Saves. */
bool BuyFor(const FCustomizable::FPrice& Price, UPG2PlayerProfileManager& Purse,
	const TArray<const FCustomizable*>& Things, const FPurchaseTerms& Terms = {});

/** Nothing for what can't get better, or isn't the fighter's. */
FCustomizable::FPrice GetUpgradePrice(const UPG2FighterProfile& Fighter, const FCustomizable& Thing);
/** Also nothing while the fighter is still learning it. */
FCustomizable::FPrice GetUpgradePrice(const UPG2FighterProfile& Fighter, const FSpecialMove& Move);
/** Saves. */
bool Upgrade(UPG2PlayerProfileManager& Purse, const FCustomizable& Thing);
/** The fighter has to learn it first. The place is for reports. Saves. */
bool Upgrade(UPG2PlayerProfileManager& Purse, const FSpecialMove& Move, const TCHAR* Place);

/** How a fighter comes by a thing that isn't bought here: paid for elsewhere, won, or a gift. */
struct FGift
{
	bool bWear = false;
	/** It brings its experience, and a boxer counts as bought. */
	bool bPaid = false;
};
/** A boxer brings his clothes, and a new one is shown at once. Saves. */
void Give(UPG2PlayerProfileManager& Purse, const FCustomizable& Thing, const FGift& Gift);
/** What he wears after he has taken it: a new boxer comes in his clothes. */
TArray<const FCustomizable*> GetPutOnWith(const UPG2FighterProfile& Fighter, const FCustomizable& Thing);
/** Some clothes come by themselves once a whole set is the fighter's: also for sets that he had before them. */
void GiveRewardsOfSets(UPG2FighterProfile& Fighter);
}
