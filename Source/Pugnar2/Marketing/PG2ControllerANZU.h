#pragma once

#include "Controllers/PG2Controller.h"
#include "PG2ControllerANZU.generated.h"

/** Counts what the service for adverts inside the arenas tells of its channels, fight by fight. */
UCLASS()
class UPG2ControllerANZU : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	UFUNCTION()
	void OnChannelComplete(const FString& ChannelName) { Count(CompleteCounts, ChannelName, 1); }
	UFUNCTION()
	void OnChannelEmpty(const FString& ChannelName, int32 EmptyCount) { Count(EmptyTotals, ChannelName, EmptyCount); }
	UFUNCTION()
	void OnChannelImpression(const FString& ChannelName, int32 ImpressionCount)
	{
		Count(ImpressionTotals, ChannelName, ImpressionCount);
	}
	UFUNCTION()
	void OnChannelProgressComplete(const FString& ChannelName) { Count(ProgressCompleteCounts, ChannelName, 1); }

	/** A new fight begins. */
	void ResetChannelStatistics();

	static bool IsAnzuDevelopment();
	static FString GetAnzuAppKey();

	// By channel
	TMap<FString, int32> CompleteCounts;
	TMap<FString, int32> ProgressCompleteCounts;
	TMap<FString, int32> ImpressionTotals;
	TMap<FString, int32> EmptyTotals;

private:
	static void Count(TMap<FString, int32>& Counts, const FString& ChannelName, int32 Amount)
	{
		Counts.FindOrAdd(ChannelName) += Amount;
	}
};
