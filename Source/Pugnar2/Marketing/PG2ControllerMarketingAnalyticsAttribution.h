#pragma once

#include "Controllers/PG2Controller.h"
#include "World/TimerManager.h"
#include "PG2ControllerMarketingAnalyticsAttribution.generated.h"

struct FAdImpression;

/**
 * Tells services outside which campaign a player came from, and what he did then. A link that led to the game, or to
 * its installation, is reported a moment after it was found.
 */
UCLASS()
class UPG2ControllerMarketingAnalyticsAttribution : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	virtual void Init(UPG2GameInstance* InGameInstance) override;
	/** Once. Nobody's name goes out without the player's leave. */
	void Initialize(const FString& InCustomUserId);
	void ApplyTrackingConsent(bool bConsented);

	void SendEvent(const FString& EventName);
	void SendEventWithArgs(const FString& EventName, const TMap<FString, FString>& Arguments);
	void ReportPurchaseRevenue(const FString& ProductId, const FString& CurrencyCode, int32 Quantity, float Price);
	void ReportAdRevenue(const FString& CurrencyCode, const FAdImpression& Impression);
	void SendPendingDeepLink();
	/** By which the service finds out that the game was removed. */
	void SetUninstallToken(const FString& Token);

	/** The service has found out where a link leads. Called through its delegate. */
	UFUNCTION()
	void SingularLinksResolved(const TMap<FString, FString>& Params);

private:
	bool bLinkPending = false;
	FString Deeplink;
	FString Passthrough;
	FString IsDeferred;
	FString CustomUserId;
	FTimerHandle LinkTimer;

	bool HasConsent() const;
};
