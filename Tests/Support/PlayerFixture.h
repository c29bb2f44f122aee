#pragma once

#include "Core/Clock.h"
#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Support/GameFixture.h"

/** The game before its controllers are made, so that a test can still give it settings. */
class FPlayerFixture : public testing::Test
{
protected:
	FGameFixture Game;
	UPG2GameInstance* GameInstance = nullptr;

	void SetUp() override { GameInstance = Game.Start<UPG2GameInstance>(); }
	void TearDown() override
	{
		Game.Stop();
		FClock::Restart();
	}

	void SetSection(const TCHAR* Name, const TCHAR* Json) const
	{
		GameInstance->GetControllerOnlineSettings()->GetStore().SetSectionFromText(Name, Json);
	}
};
