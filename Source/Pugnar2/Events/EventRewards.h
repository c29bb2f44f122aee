#pragma once

class FString;
class UPG2GameInstance;

/** Gives the player a reward such as "Coins 50", wherever in the game he is. The caller saves the profile. */
void GrantEventReward(
	const UPG2GameInstance& Game, const FString& Reward, const FString& Source, const FString& Detail = FString());

/** Of "Item A/Item B", the first that the fighter doesn't have, or else something for his trouble. */
FString ChooseReward(const UPG2GameInstance& Game, const FString& Alternatives);

/** Its name on an atlas; a parcel for what has none of its own. */
FString GetRewardPicture(const FString& Reward);
/** What a thing is called, or how many there are. */
FString GetRewardCaption(const FString& Reward);
/** The picture of a boxing night's belt; null for other rewards. */
const TCHAR* GetBeltPicture(const FString& Reward);
FString GetBeltTitle();
