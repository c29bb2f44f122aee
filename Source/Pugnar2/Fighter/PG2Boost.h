#pragma once

#include "Fighter/PG2BoostEffect.h"
#include "RemoteConfig/PG2ConfigRow.h"
#include "PG2Boost.generated.h"

/** A named bundle of effects. The catalogue's boosts belong to nobody; fighters get copies of their own. */
USTRUCT(BlueprintType)
struct FBoostBase
{
	GENERATED_BODY()

	UPROPERTY()
	FString BoostUID;
	UPROPERTY()
	TArray<UPG2BoostEffect*> Effects;
	/** It isn't offered on its own. */
	UPROPERTY()
	bool OnlyForItems = false;

	/** With effects of its own, none of them active. */
	FBoostBase CopyFor(UPG2FighterProfile* Owner) const;
	void SetOwner(UPG2FighterProfile* Owner);
	void AddEffect(EBoostEffect Effect, UPG2FighterProfile* Owner, bool bOnHitReset, float Time, float Value);

	/** Effects that already wait for their time are left alone. */
	void StartEffects(UWorld* World);
	void StopEffects();
};

/** A boost as the catalogue describes it and the boost shop offers it. */
USTRUCT(BlueprintType)
struct FBoost : public FBoostBase
{
	GENERATED_BODY()

	static constexpr int32 SampleCount = 3;
	static constexpr int32 RerollCount = 10;

	/** What makes the boost more or less likely to be offered. */
	struct FShopSample
	{
		FString Condition;
		/** Upper ends of the bands in which the condition's value may lie. */
		TArray<int32> Range;
		/** A weight for each band, by how often the offer was drawn again. */
		TArray<int32> Rerolls[RerollCount];
	};

	UPROPERTY()
	FString Name;
	UPROPERTY()
	int32 Cost = 0;
	UPROPERTY()
	FString Description;
	UPROPERTY()
	FString HudDescription;
	FColor HudGlowColour{244, 0, 0};
	UPROPERTY()
	FString IconID;
	UPROPERTY()
	bool EnableInFirstRound = false;
	UPROPERTY()
	bool UpIcon = false;
	int32 AvailableFromStage = 0;
	FShopSample BoostShopSamples[SampleCount];

	FBoost() = default;
	FBoost(const FBoostBase& Base) : FBoostBase(Base) {}
	/** From one row of the configuration. */
	explicit FBoost(const FPG2ConfigRow& Row);
	/** The atlas item for what the settings call an icon; empty for one that no boost has. */
	static FString FindPicture(const FString& IconName);
};
