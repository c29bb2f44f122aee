#include "HUD/InterfaceSound.h"

#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"

USoundBase* InterfaceSound::Find(const TCHAR* Name)
{
	UPG2HUDAssets* Assets = UPG2HUDAssets::Get();
	return Assets ? Assets->GetSound(Assets->FindSound(Name)) : nullptr;
}

void InterfaceSound::Play(const TCHAR* Name)
{
	if (const UPG2HUDAssets* Assets = UPG2HUDAssets::Get(); Assets && Assets->OwnerHUD)
		Assets->OwnerHUD->PlayUISound(Find(Name));
}
