#include "FightHUD/PG2FightDisplay.h"

#include "Boxer/PG2BoxerFight.h"
#include "Fight/PG2GameStateFight.h"
#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "MenuHUD/PG2HUD.h"

void UPG2FightDisplay::Init(UTWHUDObject* NewParent)
{
	Super::Init(NewParent);
	SetSize(Owner->GetScreenSize());
	bWantsTick = true;
	Build();
}

void UPG2FightDisplay::AddArea(const TCHAR* Name, const FVector2D& Position, const FVector2D& AreaSize)
{
	LayoutsArray.Add(GetAssets()->AddLayoutArea({.Name = Name, .Position = Position, .Size = AreaSize}));
}

APG2HUD* UPG2FightDisplay::GetHUD() const
{
	return Cast<APG2HUD>(Owner);
}

UPG2HUDAssets* UPG2FightDisplay::GetAssets() const
{
	return Cast<UPG2HUDAssets>(Owner->Images);
}

UPG2GameInstance* UPG2FightDisplay::GetGameInstance() const
{
	return Owner->GetGameInstance<UPG2GameInstance>();
}

APG2GameStateFight* UPG2FightDisplay::GetFight() const
{
	return GetGameStateFight(Owner);
}

APG2BoxerFight* UPG2FightDisplay::GetBoxer() const
{
	const APG2GameStateFight* Fight = GetFight();
	return Fight ? Fight->GetBoxerPlayer() : nullptr;
}
