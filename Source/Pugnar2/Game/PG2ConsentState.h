#pragma once

#include "CoreMinimal.h"
#include "TWSaveRecord.h"

/** What the player answered when asked for consent. Kept in "Saved/Consent.sav". */
struct FPG2ConsentState : public FTWSaveRecord
{
	static constexpr const TCHAR* FileName = TEXT("Saved/Consent.sav");

	/** The file is missing or unreadable. Not saved. */
	bool bNoConsentFile = false;
	bool bConsentDecided = false;
	bool bConsentAccepted = true;
	/** Always written together with bConsentAccepted. */
	bool bConsentDataUse = true;

	static constexpr uint8 FileVersion = 1;

	virtual void SerializeRecord(FArchive& Archive) override { Archive << bConsentAccepted << bConsentDataUse << bConsentDecided; }
};
