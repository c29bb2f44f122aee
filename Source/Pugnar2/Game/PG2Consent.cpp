#include "Game/PG2Consent.h"

#include "AdConsentForm.h"
#include "Core/App.h"
#include "Core/Archive/Archive.h"
#include "Core/Config/ConfigCache.h"
#include "Core/Console.h"
#include "Core/Log.h"
#include "Debug/PG2ControllerAutomation.h"
#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Marketing/PG2ControllerMarketingAnalyticsAttribution.h"
#include "MenuHUD/PG2HUD.h"
#include "OnlineSubsystemExtendedFacebook.h"
#include "Platform/PlatformProcess.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Segmentation/PG2ControllerSegmentation.h"
#include "Shared/GameText.h"
#include "TWTrackingPermission.h"

DEFINE_LOG_CATEGORY_STATIC(LogConsent, Log, All);

namespace
{
const TCHAR* const ConsentSection = TEXT("GDPR");
const TCHAR* const TrackingSection = TEXT("IDFA");
constexpr int32 StartStage = 0;

TAutoConsoleVariable<int32> CVarAskForConsent(
	TEXT("pg2.AskForConsent"), 0, TEXT("A play is asked about its data, too."));

struct FPopupButton
{
	ESimpleMessagePopupElementKind Kind;
	const TCHAR* TextKey;
	TFunction<void()> Action;
};

/** False when there is nobody to show it. */
bool ShowPopup(UPG2GameInstance& Game, const TCHAR* Table, const TCHAR* TitleKey, const TCHAR* MessageKey,
	const TArray<FPopupButton>& Buttons, bool bMustBeAnswered = true)
{
	const auto GetText = [Table](const TCHAR* Key) { return ::GetText(Table, Key); };
	TArray<FSimpleMessagePopupElement> Elements = {{SMK_Title, GetText(TitleKey)}, {SMK_Message, GetText(MessageKey)}};
	for (const FPopupButton& Button : Buttons)
		Elements.Add({Button.Kind, GetText(Button.TextKey), FSimpleDelegate::CreateWeakLambda(&Game, Button.Action)});
	APG2HUD* HUD = Game.GetMenuHUD();
	return HUD && HUD->ShowMessagePopup(bMustBeAnswered, Elements);
}

/** The game runs by itself, to be tested. */
bool IsNobodyThere(const UPG2GameInstance& Game)
{
	return Game.GetControllerAutomation() && Game.GetControllerAutomation()->IsTestActive();
}

bool IsConsentOpen(UPG2GameInstance& Game)
{
	return !Game.GetConsentState().bConsentDecided && !Game.GetConsentState().bConsentPutOff;
}

bool IsTrackingDueAtStart(UPG2GameInstance& Game)
{
	return !IsNobodyThere(Game) && !Game.GetConsentState().bTrackingAsked
		&& PG2Consent::ShouldShowIdfaDialog(Game, StartStage);
}

void LogEvent(const UPG2GameInstance& Game, const TCHAR* Name, const FPG2EventParameters& Parameters)
{
	if (UPG2ControllerAnalytics* Analytics = Game.GetControllerAnalytics())
		Analytics->LogEvent(Name, Parameters);
}

void LogTrackingDecision(const UPG2GameInstance& Game, const TCHAR* Name, int32 Stage, bool bAccepted)
{
	LogEvent(Game, Name,
		{.Texts = {{TEXT("decision"), bAccepted ? TEXT("accept") : TEXT("decline")}},
			.Integers = {{TEXT("where"), Stage}}});
}

/** With what the companies' form says of the game's own use of data. */
void LogAcceptance(UPG2GameInstance& Game)
{
	const auto GetAnswer = [bForm = PG2Consent::ShouldShowFromGUMP(Game)](const TCHAR* Key)
	{ return bForm ? FAdConsentForm::GetAnswer(Key, TEXT("0")) : FString(); };
	const FString Consent = GetAnswer(TEXT("IABTCF_PublisherConsent"));
	const FString Interests = GetAnswer(TEXT("IABTCF_PublisherLegitimateInterests"));
	FPG2EventParameters Parameters;
	if (Consent != TEXT("0") || Interests != TEXT("0"))
		Parameters.Texts = {{TEXT("pc"), Consent}, {TEXT("pcli"), Interests}};
	LogEvent(Game, TEXT("consent.accept"), Parameters);
}

void ContinueWithTracking(UPG2GameInstance& Game)
{
	if (Game.GetConsentState().bConsentChainActive && IsTrackingDueAtStart(Game))
		PG2Consent::ShowIdfaDialog(Game, StartStage, false);
}

void ContinueWithConsent(UPG2GameInstance& Game, int32 Stage)
{
	Game.GetConsentState().bTrackingAsked = true;
	if (Stage == StartStage && Game.GetConsentState().bConsentChainActive && IsConsentOpen(Game)
		&& PG2Consent::ShouldShowGdprOnStartup(Game))
		PG2Consent::ShowGdprPopup(Game, false);
}

/** The game mustn't wait for an answer that can't come. It asks again when it starts the next time. */
void PutConsentOff(UPG2GameInstance& Game)
{
	Game.GetConsentState().bConsentPutOff = true;
	ContinueWithTracking(Game);
}

void Decide(UPG2GameInstance& Game, bool bAccepted)
{
	FPG2ConsentState& State = Game.GetConsentState();
	UPG2ControllerAnalytics* Analytics = Game.GetControllerAnalytics();
	State.bConsentDecided = true;
	if (!bAccepted)
	{
		// That he says no is the last that is heard of him.
		if (Analytics)
			Analytics->ClearPendingCalls();
		LogEvent(Game, TEXT("consent.decline"), {});
	}
	State.bConsentAccepted = State.bConsentDataUse = bAccepted;
	Game.SaveConsentState();
	if (bAccepted && Analytics)
	{
		Analytics->SetAnalyticsCollectionEnabled(true);
		Analytics->FlushPendingCalls();
		LogAcceptance(Game);
	}
	if (UPG2ControllerMarketingAnalyticsAttribution* Attribution = Game.GetControllerMarketingAnalyticsAttribution())
		Attribution->ApplyTrackingConsent(bAccepted);
	if (!bAccepted && Analytics)
		Analytics->SetAnalyticsCollectionEnabled(false);
	Game.ApplyAdConsent(bAccepted);
	// What he does decides over his settings only with his leave.
	if (UPG2ControllerSegmentation* Segmentation = Game.GetControllerSegmentation();
		Segmentation && Segmentation->IsInitialized())
		Segmentation->OnGroupChanged.Broadcast();
	ContinueWithTracking(Game);
}

void OnConsentFormClosed(UPG2GameInstance& Game, const FString& Error)
{
	if (!Error.IsEmpty())
	{
		PG_LOG(LogConsent, Warning, TEXT("No consent: %s"), *Error);
		return PutConsentOff(Game);
	}
	const auto IsGiven = [](const TCHAR* Key) { return FAdConsentForm::GetAnswer(Key, TEXT("0")) != TEXT("0"); };
	const bool bGiven =
		IsGiven(TEXT("IABTCF_PublisherConsent")) || IsGiven(TEXT("IABTCF_PublisherLegitimateInterests"));
	Decide(Game, bGiven && FAdConsentForm::CanRequestAds());
}

FOnAdConsentFormClosed MakeFormHandler(UPG2GameInstance& Game)
{
	return FOnAdConsentFormClosed::CreateWeakLambda(
		&Game, [&Game](const FString& Error) { OnConsentFormClosed(Game, Error); });
}

/** The player comes back to where the page was opened. */
FPopupButton MakePrivacyButton(UPG2GameInstance& Game, void (*ShowAgain)(UPG2GameInstance&))
{
	const auto Open = [&Game, ShowAgain]
	{
		FString Address;
		GConfig->GetString(TEXT("GameInfo"), TEXT("PrivacyPolicy"), Address, GGameIni);
		FPlatformProcess::LaunchURL(*Address);
		ShowAgain(Game);
	};
	return {SMK_LeftButton, TEXT("PRIVACY"), Open};
}

void ShowGdprOptions(UPG2GameInstance& Game)
{
	const bool bShown = ShowPopup(Game, ConsentSection, TEXT("HEADER"), TEXT("GDPRTEXT2_IOS"),
		{MakePrivacyButton(Game, &ShowGdprOptions),
			{SMK_CenterButton, TEXT("DECLINE"), [&Game] { PG2Consent::OnConsentDeclined(Game); }},
			{SMK_RightButton, TEXT("CONTINUE"), [&Game] { PG2Consent::OnConsentAccepted(Game); }}});
	if (!bShown)
		PutConsentOff(Game);
}
}

void PG2Consent::AskAtStart(UPG2GameInstance& Game)
{
	if (ShouldShowFromGUMP(Game))
	{
		if (!IsNobodyThere(Game))
			RequestConsentInfoUpdate(Game, true);
		return;
	}

	const bool bConsentDue = ShouldShowGdprOnStartup(Game) && IsConsentOpen(Game);
	const bool bTrackingDue = IsTrackingDueAtStart(Game);
	const bool bConsentFirst =
		Game.GetControllerOnlineSettings()->GetBool(TEXT("ShowIdfaAfterGdpr"), TrackingSection, true);
	if (bConsentDue && (bConsentFirst || !bTrackingDue))
		ShowGdprPopup(Game, true);
	else if (bTrackingDue)
		ShowIdfaDialog(Game, StartStage, true);
}

bool PG2Consent::IsAnswerMissing(UPG2GameInstance& Game)
{
	if (IsNobodyThere(Game))
		return false;
	const bool bConsentDue = ShouldShowFromGUMP(Game) || ShouldShowGdprOnStartup(Game);
	return (bConsentDue && IsConsentOpen(Game)) || IsTrackingDueAtStart(Game);
}

bool PG2Consent::IsConsentAnswered(UPG2GameInstance& Game)
{
	return Game.GetConsentState().bConsentDecided || (!ShouldShowFromGUMP(Game) && !ShouldShowGdprOnStartup(Game));
}

bool PG2Consent::IsDataUseAllowed(UPG2GameInstance& Game)
{
	return Game.GetConsentState().bConsentDataUse && IsConsentAnswered(Game);
}

bool PG2Consent::IsConsentGrantedForVendor(UPG2GameInstance& Game, const FString& VendorId)
{
	return !ShouldShowFromGUMP(Game)
		|| IsVendorInList(FAdConsentForm::GetAnswer(TEXT("IABTCF_AddtlConsent")), VendorId);
}

bool PG2Consent::IsVendorInList(const FString& AdditionalConsent, const FString& VendorId)
{
	FString Consented = AdditionalConsent;
	AdditionalConsent.Split(TEXT("dv"), &Consented, nullptr);
	FString(Consented).Split(TEXT("~"), nullptr, &Consented);
	TArray<FString> Vendors;
	Consented.Replace(TEXT("~"), TEXT(".")).ParseIntoArray(Vendors, TEXT("."));
	return Vendors.Contains(VendorId);
}

bool PG2Consent::ShouldShowFromGUMP(UPG2GameInstance& Game)
{
	return Game.GetControllerOnlineSettings()->GetBool(TEXT("ShowFromGUMP"), ConsentSection);
}

bool PG2Consent::ShouldShowGdprOnStartup(UPG2GameInstance& Game)
{
	const bool bAsks = !FApp::IsUnattended() || CVarAskForConsent.GetValueOnGameThread() != 0;
	return bAsks && Game.GetControllerOnlineSettings()->GetBool(TEXT("ShowOnStartup"), ConsentSection);
}

void PG2Consent::RequestConsentInfoUpdate(UPG2GameInstance& Game, bool bChain)
{
	Game.GetConsentState().bConsentChainActive = bChain;
	FAdConsentForm::ShowIfRequired(MakeFormHandler(Game));
}

void PG2Consent::ShowGdprPopup(UPG2GameInstance& Game, bool bChain)
{
	Game.GetConsentState().bConsentChainActive = bChain;
	if (IsNobodyThere(Game))
		return OnConsentAccepted(Game);
	const bool bShown = ShowPopup(Game, ConsentSection, TEXT("HEADER"), TEXT("GDPRTEXT1_IOS"),
		{{SMK_LeftButton, TEXT("OPTIONS"), [&Game] { ShowGdprOptions(Game); }},
			{SMK_RightButton, TEXT("CONTINUE"), [&Game] { OnConsentAccepted(Game); }}});
	if (!bShown)
		PutConsentOff(Game);
}

void PG2Consent::ShowPrivacyOptions(UPG2GameInstance& Game)
{
	Game.GetConsentState().bConsentChainActive = false;
	if (ShouldShowFromGUMP(Game))
	{
		if (FAdConsentForm::ArePrivacyOptionsRequired())
			FAdConsentForm::ShowPrivacyOptions(MakeFormHandler(Game));
		return;
	}
	const bool bAccepted = Game.GetConsentState().bConsentAccepted;
	ShowPopup(Game, ConsentSection, TEXT("HEADER"), bAccepted ? TEXT("IFACCEPTED_IOS") : TEXT("IFDECLINED_IOS"),
		{MakePrivacyButton(Game, &ShowPrivacyOptions),
			{SMK_CenterButton, TEXT("DECLINE"), [&Game] { OnConsentDeclined(Game); }},
			{SMK_RightButton, bAccepted ? TEXT("OK") : TEXT("ACCEPT"), [&Game] { OnConsentAccepted(Game); }}},
		// He has answered before, and may leave it at that.
		false);
}

void PG2Consent::OnConsentAccepted(UPG2GameInstance& Game)
{
	Decide(Game, true);
}

void PG2Consent::OnConsentDeclined(UPG2GameInstance& Game)
{
	Decide(Game, false);
}

bool PG2Consent::ShouldShowIdfaDialog(UPG2GameInstance& Game, int32 Stage)
{
	const UPG2ControllerOnlineSettings* Settings = Game.GetControllerOnlineSettings();
	if (!FTWTrackingPermission::IsAvailable() || FTWTrackingPermission::GetStatus() != ETrackingStatus::NotDetermined
		|| !Settings->GetBool(TEXT("ShowIdfaSystemDialog"), TrackingSection, true))
		return false;
	const TArray<FString> Stages =
		Settings->GetStringArray(TEXT("ShowIdfaAfterUnlockStage"), TrackingSection, TEXT("0,3,5"));
	return Stages.ContainsByPredicate(
		[Stage](const FString& Entry) { return Entry.IsNumeric() && FCString::Atoi(*Entry) == Stage; });
}

void PG2Consent::ShowIdfaDialog(UPG2GameInstance& Game, int32 Stage, bool bChain)
{
	if (!FTWTrackingPermission::IsAvailable())
		return;
	Game.GetConsentState().bConsentChainActive = bChain;
	const auto Request = [&Game, Stage]
	{
		FTWTrackingPermission::Request(FOnTrackingAnswered::CreateWeakLambda(&Game,
			[&Game, Stage](ETrackingStatus Status)
			{
				const bool bAllowed = Status == ETrackingStatus::Authorized;
				LogTrackingDecision(Game, TEXT("idfa.systemPopup"), Stage, bAllowed);
				FOnlineSubsystemExtendedFacebook::SetAdvertiserIDCollectionEnabled(bAllowed);
				FOnlineSubsystemExtendedFacebook::SetAdvertiserTrackingEnabled(bAllowed);
				ContinueWithConsent(Game, Stage);
			}));
	};
	if (!Game.GetControllerOnlineSettings()->GetBool(TEXT("ShowIdfaGameDialog"), TrackingSection))
		return Request();

	const auto Later = [&Game, Stage]
	{
		LogTrackingDecision(Game, TEXT("idfa.gamePopup"), Stage, false);
		ContinueWithConsent(Game, Stage);
	};
	const auto Accept = [&Game, Stage, Request]
	{
		LogTrackingDecision(Game, TEXT("idfa.gamePopup"), Stage, true);
		Request();
	};
	if (!ShowPopup(Game, TrackingSection, TEXT("IDFA_POPUP_TITLE"), TEXT("IDFA_POPUP_DESCRIPTION"),
			{{SMK_LeftButton, TEXT("IDFA_LATER"), Later}, {SMK_RightButton, TEXT("ACCEPT"), Accept}}))
		ContinueWithConsent(Game, Stage);
}

void FPG2ConsentState::SerializeRecord(FArchive& Archive)
{
	Archive << bConsentAccepted << bConsentDataUse << bConsentDecided;
}
