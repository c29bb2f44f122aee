#include "Fight/PG2GameMode.h"

#include "Boxer/PG2BoxerFight.h"
#include "Fight/PG2PlayerController.h"

APG2GameMode::APG2GameMode()
{
	PlayerControllerClass = APG2PlayerController::StaticClass();
}

void APG2GameMode::PostLogin(APlayerController* NewPlayer)
{
	Super::PostLogin(NewPlayer);
	APG2PlayerController* Player = Cast<APG2PlayerController>(NewPlayer);
	if (!Player)
		return;
	PlayersLogged.Add(Player);
	if (HasMatchStarted())
		AssignBoxer(*Player);
}

void APG2GameMode::Logout(APlayerController* Player)
{
	PlayersLogged.RemoveAll([Player](const APG2PlayerController* Other) { return Other == Player; });
	Super::Logout(Player);
}

void APG2GameMode::AssignAllPlayersBoxers()
{
	for (APG2PlayerController* Player : PlayersLogged)
		AssignBoxer(*Player);
}

void APG2GameMode::AssignBoxer(APG2PlayerController& Player)
{
	APG2BoxerFight* First = nullptr;
	APG2BoxerFight* Second = nullptr;
	GetBoxers(First, Second);
	if (!First || !Second)
		return;
	APG2BoxerFight* Free = !First->GetController() ? First : !Second->GetController() ? Second : nullptr;
	if (!Free)
		return;
	Player.Possess(Free);
	OnAssignPlayerBoxer(&Player);
}

void APG2GameMode::SetAllPlayerCamera(AActor* Camera)
{
	for (APG2PlayerController* Player : PlayersLogged)
		Player->SetViewTargetWithBlend(Camera, 1.0f, VTBlend_Linear);
}
