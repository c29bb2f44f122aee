#pragma once

#include "Career/PG2ControllerCareer.h"
#include "Career/PG2NewCareer.h"
#include "Events/PG2ControllerTimedEvents.h"
#include "Fighter/PG2FighterProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "Store/DueGifts.h"
#include "Support/PlayerFixture.h"

/** A game at noon of 1 March 2026, with a career of one chapter and two stages. */
class FEventsFixture : public FPlayerFixture
{
protected:
	static constexpr int64 Noon = 1772366400;

	UPG2ControllerCareer* Career = nullptr;
	UPG2PlayerProfile* Profile = nullptr;

	void SetUp() override
	{
		FClock::Stop(FDateTime::FromUnixTimestamp(Noon));
		FClock::SetUtcOffset(FTimespan());
		FMath::RandInit(1);
		FPlayerFixture::SetUp();
		// A point of training is a level.
		SetSection(TEXT("XPConfig"), TEXT(R"({"Enabled": true, "Default": "power,1,1,0"})"));
		SetSection(TEXT("NewCareer"), TEXT(R"({"NewCampaignEnabled": true})"));
		SetSection(TEXT("Chapter1"), TEXT(R"({"MapPos": "0.1,0.2",
			"S01_Config": "First", "S01_T2_Config": "main", "S01_T2_B1": "PL,Carl",
			"S02_Config": "Second", "S02_T2_Config": "BossFight", "S02_T2_B1": "PL,Fred"})"));
	}

	void Start()
	{
		GameInstance->InitControllers();
		Career = GameInstance->GetControllerCareer();
		Profile = GameInstance->GetPlayerProfile();
		// The map's tutorial is behind the player.
		Profile->SetServerValue(EPlayerStep::MapLesson, 4);
	}
	/** As the menu does, when it begins. */
	void TakeForgottenGifts() const
	{
		DueGifts::GiveForgotten(*UPG2PlayerProfileManager::Create(GetTransientPackage(), Profile));
	}
	/** It lasts until the menu takes its price. */
	void EnterRing() const
	{
		GameInstance->GetControllerTimedEvents()->AddTimedEvent(
			{.Type = ETimedEvent::Fight, .StartTime = FClock::GetUtc().ToUnixTimestamp()});
	}
	void LeaveRing() const
	{
		GameInstance->GetControllerTimedEvents()->RemoveTimedEvents(ETimedEvent::Fight);
		GameInstance->GetControllerTimedEvents()->OnBackFromFight.Broadcast();
	}
	static void PassHours(double Hours) { FClock::Advance(FTimespan::FromHours(Hours)); }

	void SetStats(int32 Level) const
	{
		for (int32 Stat = 0; Stat < TrainedStatCount; ++Stat)
			Profile->GetCurrentFighter()->SetStat(static_cast<EFighterStat>(Stat), Level);
	}
};
