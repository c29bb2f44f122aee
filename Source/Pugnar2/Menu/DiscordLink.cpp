#include "Menu/DiscordLink.h"

#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Platform/PlatformProcess.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"

/** Empty for anything that isn't a page. */
static FString GetAddress(const UPG2GameInstance& GameInstance)
{
	const FString Address = GameInstance.GetControllerOnlineSettings()->GetString(TEXT("Url"), TEXT("Discord"));
	return Address.StartsWith(TEXT("https://")) ? Address : FString();
}

bool DiscordLink::IsKnown(const UPG2GameInstance& GameInstance)
{
	return !GetAddress(GameInstance).IsEmpty();
}

void DiscordLink::Open(const UPG2GameInstance& GameInstance, const TCHAR* Where)
{
	const FString Address = GetAddress(GameInstance);
	if (Address.IsEmpty())
		return;
	FPlatformProcess::LaunchURL(*Address);
	if (UPG2ControllerAnalytics* Analytics = GameInstance.GetControllerAnalytics())
		Analytics->LogEvent(TEXT("discord_visit"), {.Texts = {{TEXT("where"), Where}}});
	GameInstance.GetPlayerProfile()->GetMenuMarks().bDiscordVisited = true;
	GameInstance.GetPlayerProfile()->Save();
}
