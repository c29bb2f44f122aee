#include "Fight/PG2GameModeControllerFactory.h"

#include "Fight/PG2FightTypes.h"
#include "Fight/PG2GameModeControllerPvP.h"
#include "Game/PG2GameInstance.h"

void UPG2GameModeControllerFactory::Init(UPG2GameInstance* InGameInstance)
{
	IPG2Controller::Init(InGameInstance);
	Create(EFightMode::EFM_Career);
}

void UPG2GameModeControllerFactory::Create(EFightMode Mode)
{
	UClass* Class = Mode == EFightMode::EFM_Multi ? UPG2GameModeControllerPvP::StaticClass()
												  : UPG2GameModeController::StaticClass();
	UPG2GameModeController* Controller = NewObject<UPG2GameModeController>(GameInstance.Get(), Class);
	Controller->Init(GameInstance.Get());
	GameInstance->SetGameModeController(Controller);
}
