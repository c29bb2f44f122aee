#include "Social/PG2ControllerSocialConfig.h"

#include "Game/PG2GameInstance.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"

void UPG2ControllerSocialConfig::Init(UPG2GameInstance* InGameInstance)
{
	IPG2Controller::Init(InGameInstance);
	for (const FPG2ConfigRow& Row : GameInstance->GetControllerOnlineSettings()->GetRows(TEXT("SocialConfig")))
		Data = FControllerSocialConfigData(Row);
}
