#pragma once

#include "Core/Json/JsonObject.h"

class UPG2PlayerProfile;

/** What players know of each other. */
namespace OthersProfile
{
/** Null for what isn't a profile. Whatever is in it can be shown and fought against. */
UPG2PlayerProfile* Read(const TSharedPtr<FJsonObject>& Sent);
/** As another player's game sends it. */
UPG2PlayerProfile* Unpack(const FString& Packed);
/** Of the player: what a fight against his boxer needs, and nothing about accounts, purchases and money. */
TSharedPtr<FJsonObject> MakeOwn(UPG2PlayerProfile& Profile);
}
