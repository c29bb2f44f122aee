#pragma once

#include "Core/Function.h"
#include "Core/String.h"

/** What the game itself asks of the social network. Its accounts and friends are those of the online subsystem. */
namespace ExtendedFacebook
{
/** The player sees it first. False, and nothing is told, without the network. */
bool ShareLink(const FString& Address, const TFunction<void(bool bShared)>& OnDone);
/** Of anybody there. */
FString GetPictureAddress(const FString& UserId);
}
