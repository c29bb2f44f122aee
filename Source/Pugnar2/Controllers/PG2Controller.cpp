#include "Controllers/PG2Controller.h"

#include "Game/PG2GameInstance.h"

void IPG2Controller::Init(UPG2GameInstance* InGameInstance)
{
	GameInstance = InGameInstance;
	if (const UPG2ControllerOnlineSettings* Settings =
			InGameInstance ? InGameInstance->GetControllerOnlineSettings() : nullptr)
		ReadConfig(*Settings);
}
