#include "Segmentation/PG2ControllerRemoteML.h"

#include "Game/PG2GameInstance.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/PG2Constants.h"

bool UPG2ControllerRemoteML::IsMLEnabled() const
{
	return GameInstance->GetControllerOnlineSettings()->GetBool(TEXT("MLEnabled"), RemoteMLSection);
}
