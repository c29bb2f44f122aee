#include "Fight/PG2InteractionsManager.h"

static TWeakObjectPtr<UPG2InteractionsManager> Instance;

UPG2InteractionsManager* UPG2InteractionsManager::Get()
{
	return Instance.Get();
}

void UPG2InteractionsManager::Init(UPG2GameInstance* InGameInstance)
{
	IPG2Controller::Init(InGameInstance);
	Instance = this;
}
