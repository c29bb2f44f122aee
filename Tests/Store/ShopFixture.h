#pragma once

#include "Fighter/PG2FighterProfile.h"
#include "Items/PG2ControllerItems.h"
#include "Online/PlatformStore.h"
#include "Store/PG2ControllerShopInventory.h"
#include "Store/PG2ControllerStore.h"
#include "Support/PlayerFixture.h"

/** The game with its own catalogue, and a player with money. It begins at noon on New Year's Eve. */
class FShopFixture : public FPlayerFixture
{
protected:
	UPG2ControllerItems* Items = nullptr;
	UPG2ControllerShopInventory* Shop = nullptr;
	UPG2ControllerStore* Store = nullptr;

	void SetUp() override
	{
		FClock::Stop(FDateTime(2026, 12, 31, 12));
		FMath::RandInit(7);
		FScriptedStore::Get().Reset();
		FPlayerFixture::SetUp();
		Game.Tick(0.5f, 0.1f);
	}
	void TearDown() override
	{
		FPlayerFixture::TearDown();
		FScriptedStore::Get().Reset();
	}

	void Open()
	{
		GameInstance->InitControllers();
		Items = GameInstance->GetControllerItems();
		Shop = GameInstance->GetControllerShopInventory();
		Store = GameInstance->GetControllerStore();
		GetFighter()->ValidateInventory();
		GetProfile()->AddCoins(10000);
		GetProfile()->AddGems(1000);
		Wait(2.0f);
	}

	void Wait(float Seconds)
	{
		FClock::Advance(FTimespan::FromSeconds(Seconds));
		Game.Tick(Seconds, 0.4f);
	}

	UPG2PlayerProfile* GetProfile() const { return GameInstance->GetPlayerProfile(); }
	UPG2FighterProfile* GetFighter() const { return GetProfile()->GetCurrentFighter(); }
};
