#pragma once

#include "CoreMinimal.h"

/** What the player answered when asked for consent. Kept in "Saved/Consent.sav". */
struct FPG2ConsentState
{
	/** The file is missing or unreadable. Not saved. */
	bool bNoConsentFile = false;
	bool bConsentDecided = false;
	bool bConsentAccepted = true;
	/** Always written together with bConsentAccepted. */
	bool bConsentDataUse = true;
};
