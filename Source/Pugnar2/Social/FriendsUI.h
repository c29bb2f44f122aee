#pragma once

#include "Core/Array.h"
#include "Core/String.h"

class UPG2ControlPlayerAvatarWidget;
class UPG2FighterProfile;
class UPG2PlayerProfile;
class UPG2RhomboidButtonWidget;
class UPG2RhomboidButtonWithIconWidget;
class UPG2TextBlock;
class UTWHUDImage;
class UTWHUDObject;

/** What the screens of friends have in common. */
namespace FriendsUI
{
FString GetText(const TCHAR* Key);
/** With the number in place of "<X>". */
FString GetText(const TCHAR* Key, int64 Number);

/** "30 <diamond_store>": with pictures where there are some. */
FString DescribeRewards(const TArray<FString>& Rewards);
/** "30 DIAMONDS", for texts without pictures. */
FString NameRewards(const TArray<FString>& Rewards);

/** Of the boxer. */
FString GetPlayerName(const UPG2PlayerProfile& Profile);
void ShowPlayer(
	const UPG2PlayerProfile& Profile, UPG2ControlPlayerAvatarWidget* AvatarWidget, UPG2TextBlock* NameBlock);
/** As lists write him. */
void ShowPlayerInCapitals(
	const UPG2PlayerProfile& Profile, UPG2ControlPlayerAvatarWidget* AvatarWidget, UPG2TextBlock* NameBlock);

/** Of the league that his online fights have brought him to. */
void ShowBelt(UTWHUDImage& Image, const UPG2FighterProfile& Fighter);

/** A slanted ground, grey in grey, where a row of a list tells the player's level or has its tick. */
void MakeGreyArea(UTWHUDObject* Row, const FName& Area);

/** At the edge of the screen, for five seconds. */
void TellDevelopers(const FString& Text);

// Buttons may be missing in a design.

void SetCaption(UPG2RhomboidButtonWidget* Button, const TCHAR* Key);
/** With a parcel beside it. */
void SetGiftCaption(UPG2RhomboidButtonWithIconWidget* Button, const TCHAR* Key);
void SetEnabled(UPG2RhomboidButtonWidget* Button, bool bEnabled);
}
