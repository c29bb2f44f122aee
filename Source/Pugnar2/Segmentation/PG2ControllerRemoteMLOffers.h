#pragma once

#include "Controllers/PG2Controller.h"
#include "Offers/OfferTriggers.h"
#include "PG2ControllerRemoteMLOffers.generated.h"

class UPG2PlayerProfile;

/**
 * Chooses offers by how likely the player is to buy something. Each place where offers come up may have timelines: who
 * sees which offers, from which minute of his play, and how often.
 */
UCLASS()
class UPG2ControllerRemoteMLOffers : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	/** While it is on, it also decides over the settings that differ between players. */
	bool IsEnabled();
	/** -100 while nobody has guessed. */
	int32 GetIAPProbabilityPercent();
	void SetIAPProbabilityPercent(int32 Percent);

	/** The next offer of a place; empty when it isn't time for one. */
	FString GetTimelineOffer(EOfferTrigger Trigger);
	/** A setting of an offer may have a variant for players like this one. */
	FString ResolveOfferParameterKey(const FString& Name);
	FString GetOfferParameter(const FString& Name);
	bool HasOfferParameterVariant(const FString& Name);

private:
	struct FTimelineEntry
	{
		int32 MinPercent = 0;
		int32 MaxPercent = 0;
		float StartMinute = 0.0f;
		/** 0 for one without end. */
		float EndMinute = 0.0f;
		float CooldownMinutes = 0.0f;
		/** A name, and maybe more behind it. */
		TArray<FString> Offers;

		bool IsFor(int32 Percent) const { return MinPercent <= Percent && Percent <= MaxPercent; }
	};

	bool bIAPProbabilityKnown = false;
	int32 IAPProbabilityPercent = 0;
	bool bTimelinesLoaded = false;
	TMap<EOfferTrigger, TArray<FTimelineEntry>> Timelines;

	UPG2PlayerProfile& GetProfile() const;
	void ReportPercent(const TCHAR* Source) const;
	void LoadTimelines();
	static bool ReadTimeline(const FString& Line, FTimelineEntry& OutEntry);
	FTimelineEntry* FindEntry(EOfferTrigger Trigger, double Minutes, double NextShowMinutes);
};
