#include "Appearance/PG2ControllerFighterCreator.h"

#include "Game/PG2GameInstance.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"

void UPG2ControllerFighterCreator::Init(UPG2GameInstance* InGameInstance)
{
	IPG2Controller::Init(InGameInstance);
	ReadConfig();
}

void UPG2ControllerFighterCreator::ReadConfig()
{
	const UPG2ControllerOnlineSettings* Online = GameInstance->GetControllerOnlineSettings();
	if (!Online)
		return;
	for (const FPG2ConfigRow& Row : Online->GetRows(TEXT("FighterCreatorConfig")))
		Config = FFighterCreatorConfig(Row);
}
