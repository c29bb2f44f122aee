#include "Server/PG2StateManager.h"

#include "Game/PG2GameInstance.h"
#include "Server/PG2ControllerServer.h"
#include "Server/PG2ServerConnection.h"
#include "Shared/PG2Constants.h"

void UPG2StateManager::Init(UPG2ControllerServer* InServer)
{
	Server = InServer;
	SetState(InMenuState);
}

void UPG2StateManager::SetState(const FString& NewState)
{
	const FString Shown = Server->GetGameInstance()->GetIsLowEndDevice() ? FString(LowEndTag) : NewState;
	if (Shown == State)
		return;
	State = Shown;
	bChanged = true;
}

void UPG2StateManager::Tick()
{
	if (!bChanged)
		return;
	const auto OnAnswer = [this](const FString&, bool bSuccess)
	{
		// Only silence leaves it open whether friends have heard.
		bChanged |= !bSuccess && !Server->GetConnection()->GetQueue().HasAnswered();
	};
	bChanged =
		!Server->GetServerApi()->SetState(TEXT("State"), FOnServerRequestDone::CreateWeakLambda(this, OnAnswer), State);
}
