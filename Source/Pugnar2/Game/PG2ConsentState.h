#pragma once

#include "CoreMinimal.h"
#include "TWSaveRecord.h"

/** What the player answered when asked for consent. Kept in "Saved/Consent.sav". */
struct FPG2ConsentState : public FTWSaveRecord
{
	static constexpr const TCHAR* FileName = TEXT("Saved/Consent.sav");
	static constexpr uint8 FileVersion = 1;

	bool bConsentDecided = false;
	bool bConsentAccepted = true;
	/** Always written together with bConsentAccepted. */
	bool bConsentDataUse = true;

	// All of these are forgotten when the game ends.

	/** The file is missing or unreadable. */
	bool bNoConsentFile = false;
	/** The question couldn't be put. */
	bool bConsentPutOff = false;
	/** The player has heard the question about tracking, and maybe left it for later. */
	bool bTrackingAsked = false;
	/** The other question, if it is due, comes after this one. */
	bool bConsentChainActive = false;

	virtual void SerializeRecord(FArchive& Archive) override;
};
