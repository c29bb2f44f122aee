#include "Game/PG2GameInstance.h"

#include "Marketing/PG2ControllerDeeplinks.h"
#include "Profile/PG2PlayerProfile.h"
#include "Segmentation/PG2ControllerRemoteML.h"
#include "Segmentation/PG2ControllerRemoteMLChurn.h"
#include "Segmentation/PG2ControllerRemoteMLOffers.h"

void UPG2GameInstance::TestDeeplink(const FString& Deeplink)
{
	if (ControllerDeeplinks)
		ControllerDeeplinks->ExecuteCommand(Deeplink);
}

void UPG2GameInstance::TestSecureDeeplink(const FString& Deeplink)
{
	if (ControllerDeeplinks)
		ControllerDeeplinks->ExecuteCommand(Deeplink, true);
}

void UPG2GameInstance::MLReadInt(const FString& Key)
{
	if (ControllerRemoteMl)
		PrintMessage(Key + TEXT(" = ") + FString::FromInt(ControllerRemoteMl->ReadInt(Key, 0)));
}

void UPG2GameInstance::MLReadBool(const FString& Key)
{
	if (ControllerRemoteMl)
		PrintMessage(Key + TEXT(" = ") + LexToString(ControllerRemoteMl->ReadBool(Key, false)));
}

void UPG2GameInstance::MLReadFloat(const FString& Key)
{
	if (ControllerRemoteMl)
		PrintMessage(Key + TEXT(" = ") + FString::SanitizeFloat(ControllerRemoteMl->ReadFloat(Key, 0.0f)));
}

void UPG2GameInstance::MLReadString(const FString& Key)
{
	if (ControllerRemoteMl)
		PrintMessage(Key + TEXT(" = ") + ControllerRemoteMl->ReadString(Key, TEXT("[EMPTY]")));
}

void UPG2GameInstance::MLSetIAPFactor(int32 IAPFactorPercent)
{
	if (ControllerRemoteMlOffers)
		ControllerRemoteMlOffers->SetIAPProbabilityPercent(IAPFactorPercent);
}

void UPG2GameInstance::MLChurnSend()
{
	if (ControllerRemoteMlChurn)
		ControllerRemoteMlChurn->SendChurnRequest();
}

void UPG2GameInstance::MLChurnAction()
{
	if (ControllerRemoteMlChurn)
		ControllerRemoteMlChurn->ApplyPushAction();
}

void UPG2GameInstance::MLChurnInGameAction(bool bRespectLimit)
{
	if (!ControllerRemoteMlChurn)
		return;
	ControllerRemoteMlChurn->TriggerInGameAction(bRespectLimit);
	ControllerRemoteMlChurn->TryShowInGameAction();
}

void UPG2GameInstance::MLChurnFactor(int32 Percent)
{
	if (ControllerRemoteMlChurn)
		ControllerRemoteMlChurn->SetChurnFactorDebug(Percent);
}

void UPG2GameInstance::MLChurnActionsReset()
{
	GetPlayerProfile()->ResetChurnActionCount();
	GetPlayerProfile()->Save();
	PrintMessage(TEXT("MLChurn in game actions was reset"));
}
