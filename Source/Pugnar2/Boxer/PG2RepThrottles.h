#pragma once

#include "CoreMinimal.h"

/**
 * A boxer's numbers change with every frame. The other machine hears of each of them after a while, and at once when it
 * was set anew. The times are the settings REP_VALUE_...
 */
class FPG2RepThrottles
{
public:
	FPG2RepThrottles();

	void Advance(float DeltaTime);
	void Force(const FName& Member);
	/** Members that aren't held back always are. */
	bool IsDue(const FName& Member) const;

private:
	struct FStatRepThrottle
	{
		FName Member;
		/** Seconds. */
		const float* Interval;
		bool bRepActive = false;
		bool bForceRep = true;
		float Left = 0.0f;
	};

	TArray<FStatRepThrottle> Throttles;
};
