#include "Fight/PG2HostessMenu.h"

#include "Menu/PG2BoxerMenu.h"
#include "MenuHUD/PG2HUD.h"
#include "World/PlayerController.h"
#include "World/World.h"

void APG2HostessMenu::BeginPlay()
{
	Super::BeginPlay();
	const APlayerController* Player = GetWorld()->GetFirstPlayerController();
	if (APG2HUD* HUD = Player ? Cast<APG2HUD>(Player->GetHUD()) : nullptr)
		HUD->Hostesses.AddUnique(this);
	JoinSoon();
}

void APG2HostessMenu::JoinSoon()
{
	GetWorldTimerManager().SetTimer(PlacementTimer, this, &APG2HostessMenu::JoinBoxer, 1.0f, false);
}

void APG2HostessMenu::JoinBoxer()
{
	Boxer = APG2BoxerMenu::GetInstance();
	if (!Boxer)
		return JoinSoon();
	SetActorLocationAndRotation(Boxer->GetActorLocation(), Boxer->GetActorRotation());
	Boxer->Hostess = this;
}
