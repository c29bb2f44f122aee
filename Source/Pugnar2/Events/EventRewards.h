#pragma once

class FString;
class UPG2GameInstance;

/** Gives the player a reward such as "Coins 50", wherever in the game he is. The caller saves the profile. */
void GrantEventReward(const UPG2GameInstance& Game, const FString& Reward, const FString& Source);
