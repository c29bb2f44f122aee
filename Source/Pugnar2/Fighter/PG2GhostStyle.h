#pragma once

#include "CoreMinimal.h"

/**
 * How a player fights, in shares of what could have been done; -1 where nothing was measured. Whoever meets the
 * player's ghost meets this style.
 */
struct FGhostStyle
{
	float Aggression = -1.0f;
	float Block = -1.0f;
	float Dodge = -1.0f;
	float Parry = -1.0f;
	float BlockedShare = -1.0f;
	float AvoidedShare = -1.0f;
	float ParriedShare = -1.0f;
	float ClinchTaps = -1.0f;

	/** Half of the new value is what the last fight showed. */
	void Add(const FGhostStyle& Fight);
	/** For the opponent's mind: names and levels, as in "Core=5; Aggression=8". */
	FString ToAIPersonality() const;
};
