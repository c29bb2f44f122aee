#pragma once

#include "Controllers/PG2Controller.h"
#include "Profile/PG2EconomyEvent.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/PG2GameEventParam.h"
#include "PG2ControllerAnalytics.generated.h"

class FGameEventParams;
class IAnalyticsService;
enum class EStoreResult : int32;
struct FPG2CareerReport;
struct FStorePurchase;

DECLARE_MULTICAST_DELEGATE_TwoParams(FPG2OnEventLogged, const FString&, const FPG2EventParameters&);

/**
 * The one way by which the game tells its makers what happens in it. Nothing leaves the device without the player's
 * leave; what comes before the answer, or before the service is ready, waits. It also measures how long the player is
 * in menus and in fights.
 */
UCLASS()
class UPG2ControllerAnalytics : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	/** After each event that went out, under the name that it had there. */
	FPG2OnEventLogged OnEventLogged;
	/** Events for the design of the game, with names such as "[Gym] HeavyBag Minigame". No service counts them. */
	FPG2OnEventLogged OnDesignEvent;

	virtual void Init(UPG2GameInstance* InGameInstance) override;
	virtual void Tick(float DeltaTime) override { UpdateTimeTracking(DeltaTime); }
	/** Once all other controllers are there: many of them only say what happened, for whoever wants to know. */
	void ListenToGame();

	/** Full stops in the name become underscores. */
	void LogEvent(const FString& EventName, const FPG2EventParameters& Parameters = {});
	void SetUserProperty(const FString& Name, const FString& Value);
	void ResetUserProperties();
	void LogDesignEvent(const FString& EventName, const TMap<FString, FString>& Values = {});
	/** How far the lessons of the menus have come. */
	void LogTutorialStep(EPlayerStep Step, int32 State);
	/** What the game's events mean outside. */
	void OnGameEventOccurred(EGameEvent EventId, const TArray<FGameEventParam>& Params);

	// The player's leave

	void SetAnalyticsCollectionEnabled(bool bEnabled);
	void FlushPendingCalls();
	void ClearPendingCalls() { PendingCalls.Empty(); }

	// Money

	void LogCurrencySpent(const FString& Item, const FString& Currency, int32 Cost, int32 Quantity,
		const FPG2EventParameters& Extra = {});
	/** By the number of the currency. Experience is 11. */
	void LogCurrencyGiven(int32 CurrencyType, int32 Amount, const FString& Source, const FString& SubSource = {});

	/** Does what a screen's or a message's text asks for, such as "link : web : https://...". Kind is always 1. */
	void HandleRateUsAction(int32 Kind, const FString& Action);

	// Time

	void StartMenuTimeTracking();
	void StartGameTimeTracking();
	void PauseTimeTracking() { bTimeTrackingPaused = true; }
	void ResumeTimeTracking();

private:
	/** A user property when there is no event's name. */
	struct FPendingCall
	{
		FString EventName;
		FPG2EventParameters Parameters;
		FString PropertyName;
		FString PropertyValue;
	};
	enum class ETimeTracking : uint8
	{
		None,
		Menu,
		Game
	};

	TSharedPtr<IAnalyticsService> AnalyticsProvider;
	bool bProviderReady = false;
	TArray<FPendingCall> PendingCalls;
	/** Before it, the player had never played. */
	bool bFirstSession = false;
	ETimeTracking TimeTracking = ETimeTracking::None;
	bool bTimeTrackingPaused = false;

	UPG2PlayerProfile& GetProfile() const;
	void StartProvider();
	void OnProviderReady(bool bSuccess);
	void SendSessionProperties();
	void LogFirstSession();
	bool HasConsent() const;

	void OnEconomyEvent(const FPG2EconomyEvent& Event);
	/** Without a currency it is energy. */
	void LogGiven(const FPG2EconomyEvent& Event, const struct FPG2CurrencyInfo* Currency);
	void OnPurseEvent(EGameEvent Event, int32 Amount);
	void OnPurchaseResult(EStoreResult Result, const FStorePurchase& Purchase, bool bRestored);
	void OnCareerReport(const FPG2CareerReport& Report);

	void LogStageEvent(bool bEnd, const FGameEventParams& Params);
	void LogCustomizationEntered();
	void LogTournamentFight(const FGameEventParams& Params);
	void LogTournamentEnd(const FGameEventParams& Params);
	/** The running one, and what the player has to show for himself. */
	FPG2EventParameters DescribeTournament() const;

	void UpdateTimeTracking(float DeltaTime);
	void ChooseTimeTracking();

	void OpenWebAddress(const TArray<FString>& Parts) const;
	void HandleAdAction(const TArray<FString>& Parts) const;
	void GiveVipClubGift();
};
