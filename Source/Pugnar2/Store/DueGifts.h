#pragma once

#include "Core/Array.h"
#include "Core/String.h"

class UPG2PlayerProfile;
class UPG2PlayerProfileManager;

/**
 * What the player has coming to him but hasn't taken yet: the prize behind a card that he has turned, what a link
 * brings. It stands in his profile, so that it outlives the game. All rewards are texts such as "Coins 50".
 */
namespace DueGifts
{
/** Saves. Names have neither ":" nor ";" in them. */
void Add(UPG2PlayerProfile& Profile, const FString& Name, const TArray<FString>& Rewards);
/** Others instead of those that were due under this name. Saves. */
void Set(UPG2PlayerProfile& Profile, const FString& Name, const TArray<FString>& Rewards);
TArray<FString> Find(UPG2PlayerProfile& Profile, const FString& Name);
/** Once. Saves, and answers what he has got. */
TArray<FString> Give(UPG2PlayerProfileManager& Purse, const FString& Name, const FString& Source);
/** Hours of something, which begin when somebody knows the time. */
void AddHours(UPG2PlayerProfile& Profile, const FString& Reward);
/**
 * All of them but those that a screen is about to hand over. Each level's menu begins with it: what else is due by
 * then, nobody would ask for any more.
 */
TArray<FString> GiveForgotten(UPG2PlayerProfileManager& Purse, const TArray<FString>& Expected = {});
}
