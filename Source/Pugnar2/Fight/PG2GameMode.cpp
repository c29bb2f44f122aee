#include "Fight/PG2GameMode.h"

#include "Fight/PG2PlayerController.h"

APG2GameMode::APG2GameMode()
{
	PlayerControllerClass = APG2PlayerController::StaticClass();
}
