#pragma once

#include "Store/PG2StoreItemData.h"

class APG2HUD;
class UPG2GameInstance;

/** Packs of which nobody knows what is in them: eight cards, of which the player picks some face down. */
namespace RandomPacks
{
/** In the order in which they are shown. */
TArray<FStoreItemData> GetPacks(const UPG2GameInstance& Game);
FString GetName(const FStoreItemData& Pack);
/** "PICK 3 OF 8 CARDS" */
FString Describe(const FStoreItemData& Pack);
/** Takes the money and deals the cards. False when the player can't pay. */
bool Buy(APG2HUD& HUD, const FStoreItemData& Pack);
}
