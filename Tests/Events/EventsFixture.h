#pragma once

#include "Career/PG2ControllerCareer.h"
#include "Career/PG2NewCareer.h"
#include "Core/Clock.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Support/GameFixture.h"

/** A game at noon of 1 March 2026, with a career of one chapter and two stages. */
class FEventsFixture : public testing::Test
{
protected:
	static constexpr int64 Noon = 1772366400;

	FGameFixture Game;
	UPG2GameInstance* GameInstance = nullptr;
	UPG2ControllerCareer* Career = nullptr;
	UPG2PlayerProfile* Profile = nullptr;

	void SetSection(const TCHAR* Name, const TCHAR* Json) const
	{
		GameInstance->GetControllerOnlineSettings()->GetStore().SetSectionFromText(Name, Json);
	}

	void SetUp() override
	{
		FClock::Stop(FDateTime::FromUnixTimestamp(Noon));
		FClock::SetUtcOffset(FTimespan());
		GameInstance = Game.Start<UPG2GameInstance>();
		// A point of training is a level.
		SetSection(TEXT("XPConfig"), TEXT(R"({"Enabled": true, "Default": "power,1,1,0"})"));
		SetSection(TEXT("NewCareer"), TEXT(R"({"NewCampaignEnabled": true})"));
		SetSection(TEXT("Chapter1"), TEXT(R"({"MapPos": "0.1,0.2",
			"S01_Config": "First", "S01_T2_Config": "main", "S01_T2_B1": "PL,Carl",
			"S02_Config": "Second", "S02_T2_Config": "BossFight", "S02_T2_B1": "PL,Fred"})"));
	}
	void TearDown() override { FClock::Restart(); }

	void Start()
	{
		GameInstance->InitControllers();
		Career = GameInstance->GetControllerCareer();
		Profile = GameInstance->GetPlayerProfile();
		// The map's tutorial is behind the player.
		Profile->SetServerValue(4, 4);
	}
	static void PassHours(double Hours) { FClock::Advance(FTimespan::FromHours(Hours)); }

	void SetStats(int32 Level) const
	{
		for (int32 Stat = 0; Stat < TrainedStatCount; ++Stat)
			Profile->GetCurrentFighter()->SetStat(static_cast<EFighterStat>(Stat), Level);
	}
};
