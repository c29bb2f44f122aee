#pragma once

class APG2HUD;
class UPG2GameInstance;
struct FOfferRequest;

/** Popups that come up by themselves. */
namespace SpecialOfferPopups
{
/** Offers that look like no other. False for all others, and for those that can't be shown now. */
bool Show(UPG2GameInstance& Game, const FOfferRequest& Request);
/** On the career map: the first thing that the player should hear of, if there is any. */
void ShowOnCareerMap(APG2HUD& HUD, bool bJustWon);
}
