#pragma once

#include "Core/Clock.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2ControllerItems.h"
#include "Online/PlatformStore.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Store/PG2ControllerShopInventory.h"
#include "Store/PG2ControllerStore.h"
#include "Support/GameFixture.h"

/** The game with its own catalogue, and a player with money. It begins at noon on New Year's Eve. */
class FShopFixture : public testing::Test
{
protected:
	FGameFixture Game;
	UPG2GameInstance* GameInstance = nullptr;
	UPG2ControllerItems* Items = nullptr;
	UPG2ControllerShopInventory* Shop = nullptr;
	UPG2ControllerStore* Store = nullptr;

	void SetSection(const TCHAR* Name, const TCHAR* Json) const
	{
		GameInstance->GetControllerOnlineSettings()->GetStore().SetSectionFromText(Name, Json);
	}

	void SetUp() override
	{
		FClock::Stop(FDateTime(2026, 12, 31, 12));
		FMath::RandInit(7);
		FScriptedStore::Get().Reset();
		GameInstance = Game.Start<UPG2GameInstance>();
		Game.Tick(0.5f, 0.1f);
	}
	void TearDown() override
	{
		Game.Stop();
		FClock::Restart();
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
