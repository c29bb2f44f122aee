#include "Social/PG2ControllerSocialConfig.h"

#include "Game/PG2GameInstance.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"

void UPG2ControllerSocialConfig::ReadConfig(const UPG2ControllerOnlineSettings& Settings)
{
	for (const FPG2ConfigRow& Row : Settings.GetRows(TEXT("SocialConfig")))
		Data = FControllerSocialConfigData(Row);
}
