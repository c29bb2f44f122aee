#pragma once

#include "CoreMinimal.h"
#include "PG2ProfileFixer.generated.h"

class UPG2GameInstance;

/** Keeps what the server grants until the profile may change. */
UCLASS()
class UPG2ProfileFixer : public UObject
{
	GENERATED_BODY()

public:
	// Nothing can be taken away this way.
	void AddCoins(int32 Amount) { Add(PendingCoins, Amount); }
	void AddGems(int32 Amount) { Add(PendingGems, Amount); }
	void AddVipPoints(int32 Amount) { Add(PendingVipPoints, Amount); }

	/** True when the profile has got something; it is saved then. */
	bool ApplyPending(UPG2GameInstance& GameInstance);

private:
	int32 PendingCoins = 0;
	int32 PendingGems = 0;
	int32 PendingVipPoints = 0;

	static void Add(int32& Pending, int32 Amount)
	{
		Pending = static_cast<int32>(FMath::Min<int64>(int64(Pending) + FMath::Max(Amount, 0), MAX_int32));
	}
};
