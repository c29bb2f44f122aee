#pragma once

#include "CoreMinimal.h"

class UPG2GameInstance;

/**
 * Asks players whether their data may be used, and whether they may be recognised in other apps. The configuration says
 * which questions are due and when. The first is a message of ours or the form of the adverts' companies; for the
 * second the system has a dialog of its own. When both are due, one follows the other.
 */
namespace PG2Consent
{
/** All that is due when the game has loaded. */
void AskAtStart(UPG2GameInstance& Game);
/** The menu has to wait for the player. */
bool IsAnswerMissing(UPG2GameInstance& Game);
/** Or there is no question. */
bool IsConsentAnswered(UPG2GameInstance& Game);
/** Not before the player has answered, if there is a question. */
bool IsDataUseAllowed(UPG2GameInstance& Game);
/** The companies' form says which of them have the player's consent. */
bool IsConsentGrantedForVendor(UPG2GameInstance& Game, const FString& VendorId);
/** "2~1046.2878~dv.9": the format, who has consent, and who was only named. */
bool IsVendorInList(const FString& AdditionalConsent, const FString& VendorId);

bool ShouldShowFromGUMP(UPG2GameInstance& Game);
bool ShouldShowGdprOnStartup(UPG2GameInstance& Game);
void RequestConsentInfoUpdate(UPG2GameInstance& Game, bool bChain);
void ShowGdprPopup(UPG2GameInstance& Game, bool bChain);
/** For the options, where players change their minds. */
void ShowPrivacyOptions(UPG2GameInstance& Game);
void OnConsentAccepted(UPG2GameInstance& Game);
void OnConsentDeclined(UPG2GameInstance& Game);

/** The stage is that of the career which was just unlocked, or 0 at the start. */
bool ShouldShowIdfaDialog(UPG2GameInstance& Game, int32 Stage);
void ShowIdfaDialog(UPG2GameInstance& Game, int32 Stage, bool bChain);
}
