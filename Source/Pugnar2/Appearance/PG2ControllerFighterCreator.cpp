#include "Appearance/PG2ControllerFighterCreator.h"

#include "RemoteConfig/PG2ControllerOnlineSettings.h"

void UPG2ControllerFighterCreator::ReadConfig(const UPG2ControllerOnlineSettings& Settings)
{
	for (const FPG2ConfigRow& Row : Settings.GetRows(TEXT("FighterCreatorConfig")))
		Config = FFighterCreatorConfig(Row);
}
