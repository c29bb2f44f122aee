#pragma once

#include "Object/DelegateMacros.h"

/** What went wrong; empty when nothing did. */
DECLARE_DELEGATE_OneParam(FOnAdConsentFormClosed, const FString& Error);

/**
 * One form in which the player answers all companies behind the adverts at once. Its answers lie where each of them can
 * read them. Nobody has to fill it in on the machines that this runs on, unless "ads.ConsentForm" says how it ends.
 */
struct FAdConsentForm
{
	/** Shows the form if this player still has to fill it in. Ends on a later frame in any case. */
	static void ShowIfRequired(const FOnAdConsentFormClosed& OnClosed);
	/** For players who want to change their minds. */
	static void ShowPrivacyOptions(const FOnAdConsentFormClosed& OnClosed);
	static bool ArePrivacyOptionsRequired();
	static bool CanRequestAds();

	/** One of the answers, by the name that all companies have agreed on. */
	static FString GetAnswer(const TCHAR* Key, const FString& Default = FString());
};
