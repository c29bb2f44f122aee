#include "AdConsentForm.h"

#include "Core/Config/ConfigCache.h"
#include "Core/Console.h"
#include "World/Ticker.h"

namespace
{
enum class EFormEnd : int32
{
	NeverDue,
	Agreed,
	Refused,
	Error
};

TAutoConsoleVariable<int32> CVarForm(
	TEXT("ads.ConsentForm"), 0, TEXT("0: never due, 1: the player agrees, 2: refuses, 3: the form can't be shown"));

const TCHAR* const Section = TEXT("UserDefaults");

EFormEnd GetEnd()
{
	return static_cast<EFormEnd>(CVarForm.GetValueOnGameThread());
}

void SaveAnswers(bool bAgreed)
{
	const std::pair<const TCHAR*, const TCHAR*> Answers[] = {
		{TEXT("IABTCF_PublisherConsent"), bAgreed ? TEXT("1") : TEXT("0")},
		{TEXT("IABTCF_PublisherLegitimateInterests"), TEXT("0")},
		{TEXT("IABTCF_AddtlConsent"), bAgreed ? TEXT("2~1046.2878~dv.") : TEXT("2~~dv.1046.2878")},
	};
	for (const auto& [Key, Value] : Answers)
		GConfig->SetString(Section, Key, Value, GGameUserSettingsIni);
}
}

void FAdConsentForm::ShowIfRequired(const FOnAdConsentFormClosed& OnClosed)
{
	const auto Close = [OnClosed]
	{
		const EFormEnd End = GetEnd();
		if (End == EFormEnd::Agreed || End == EFormEnd::Refused)
			SaveAnswers(End == EFormEnd::Agreed);
		OnClosed.ExecuteIfBound(End == EFormEnd::Error ? TEXT("The form can't be shown.") : TEXT(""));
	};
	FTicker::GetCoreTicker().ExecuteNextTick(Close);
}

void FAdConsentForm::ShowPrivacyOptions(const FOnAdConsentFormClosed& OnClosed)
{
	ShowIfRequired(OnClosed);
}

bool FAdConsentForm::ArePrivacyOptionsRequired()
{
	return GetEnd() != EFormEnd::NeverDue;
}

bool FAdConsentForm::CanRequestAds()
{
	return GetEnd() != EFormEnd::Error;
}

FString FAdConsentForm::GetAnswer(const TCHAR* Key, const FString& Default)
{
	FString Answer = Default;
	GConfig->GetString(Section, Key, Answer, GGameUserSettingsIni);
	return Answer;
}
