#pragma once

#include "CoreMinimal.h"
#include "PG2CurrencyTypes.generated.h"

/** Everything that a price or a reward can be in. */
UENUM(BlueprintType)
enum class ECurrencyType : uint8
{
	ECT_None,
	ECT_Coins,
	ECT_Gems,
	ECT_Hard,
	ECT_Ad,
	ECT_StandUpTicket,
	ECT_DiscountTokens,
	ECT_BoxerContract,
	ECT_StarChampionshipToken,
	ECT_RoadToGloryToken
};
