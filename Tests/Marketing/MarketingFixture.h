#pragma once

#include "Marketing/PG2ControllerAnalytics.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "Support/PlayerFixture.h"

/** A game without a window, whose events are written down. */
class FMarketingFixture : public FPlayerFixture
{
protected:
	struct FSent
	{
		FString Name;
		FPG2EventParameters Parameters;
	};

	TArray<FSent> Sent;

	void SetUp() override
	{
		FClock::Stop(FDateTime(2026, 12, 31, 12));
		FPlayerFixture::SetUp();
	}
	void Open()
	{
		GameInstance->InitControllers();
		GameInstance->GetControllerAnalytics()->OnEventLogged.AddLambda(
			[this](const FString& Name, const FPG2EventParameters& Parameters) { Sent.Add({Name, Parameters}); });
	}
	UPG2PlayerProfile& GetProfile() const { return *GameInstance->GetPlayerProfile(); }
	UPG2ControllerGameEvents& GetEvents() const { return *GameInstance->GetControllerGameEvents(); }

	int32 CountSent(const TCHAR* Name) const
	{
		int32 Count = 0;
		for (const FSent& Event : Sent)
			Count += Event.Name == Name;
		return Count;
	}
	const FPG2EventParameters* FindSent(const TCHAR* Name) const
	{
		const FSent* Found = Sent.FindByPredicate([Name](const FSent& Event) { return Event.Name == Name; });
		return Found ? &Found->Parameters : nullptr;
	}
	/** Time passes for the player, too. */
	void Play(float Minutes)
	{
		FClock::Advance(FTimespan::FromMinutes(Minutes));
		GetProfile().AddMenuTime(Minutes * 60.0);
		Game.Tick(61.0f, 20.0f);
	}
};
