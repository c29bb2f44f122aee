#pragma once

class FString;
class UPG2GameInstance;

/** Gives the player a reward such as "Coins 50", wherever in the game he is. The caller saves the profile. */
void GrantEventReward(const UPG2GameInstance& Game, const FString& Reward, const FString& Source,
	const FString& Detail = FString(), bool bWear = false);

/** Of "Item A/Item B", the first that the fighter doesn't have, or else something for his trouble. */
FString ChooseReward(const UPG2GameInstance& Game, const FString& Alternatives);
