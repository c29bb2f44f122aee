#pragma once

#include "AnalyticsService.h"
#include "Profile/PG2CurrencyTypes.h"

/** More to say about an event, by name. */
using FPG2EventParameters = FAnalyticsEventValues;

enum class EPG2EconomyEvent : uint8
{
	Given,
	Spent,
	/** The player wanted to spend more than there is; the amount is what was missing. */
	Missing
};

/** A change of what the player can spend, as analytics, tasks, the top bar and sounds need to know it. */
struct FPG2EconomyEvent
{
	EPG2EconomyEvent Kind = EPG2EconomyEvent::Given;
	/** ECT_None for refills of energy, which aren't a currency. */
	ECurrencyType Currency = ECurrencyType::ECT_None;
	int32 Amount = 0;
	int32 Balance = 0;
	/** Where it came from, or what it went for. */
	FString Source;
	FString Detail;
	int32 Quantity = 1;
	/** Changes that are only book-keeping aren't reported outside the game. */
	bool bReported = true;
	FPG2EventParameters Parameters;
};

DECLARE_MULTICAST_DELEGATE_OneParam(FPG2OnEconomyEvent, const FPG2EconomyEvent&);
