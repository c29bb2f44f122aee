#include "Menu/PG2ControllerOptions.h"

#include "RemoteConfig/PG2ControllerOnlineSettings.h"

void UPG2ControllerOptions::ReadConfig(const UPG2ControllerOnlineSettings& Settings)
{
	for (const FPG2ConfigRow& Row : Settings.GetRows(TEXT("OptionsConfiguration")))
		Configuration = FOptionsControllerData(Row);
}
