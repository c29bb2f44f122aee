#pragma once

class UPG2FighterProfile;
struct FCustomizable;

/** An item that the fighter wears for some fights before he buys it. Then he has on again what he wore before. */
namespace ItemTrial
{
/** Each item once, but he may take it off and go on. Another one ends the trial before. The caller saves. */
void Start(UPG2FighterProfile& Fighter, const FCustomizable& Item, int32 Fights);
bool CanStart(const UPG2FighterProfile& Fighter, const FCustomizable& Item);
/** 0 for an item that isn't being tried. */
int32 GetFightsLeft(const UPG2FighterProfile& Fighter, const FCustomizable& Item);
/** After each fight. The caller saves. */
void CountFight(UPG2FighterProfile& Fighter);
}
