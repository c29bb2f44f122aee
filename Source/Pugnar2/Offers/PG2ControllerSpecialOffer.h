#pragma once

#include "Controllers/PG2Controller.h"
#include "RemoteConfig/PG2ConfigRow.h"
#include "PG2ControllerSpecialOffer.generated.h"

/** One item at a price of its own, for some days. */
USTRUCT()
struct FSpecialOfferConfig
{
	GENERATED_BODY()

	// clang-format off
	UPROPERTY() FString BackgroundAsset;
	UPROPERTY() FString ItemUID;
	UPROPERTY() FString StartTime;
	UPROPERTY() FString EndTime;
	UPROPERTY() int32 PriceHard = 0;
	UPROPERTY() int32 PriceSoft = 0;
	/** Fights in which the item may be worn before it is bought. */
	UPROPERTY() int32 TryOutNumber = 1;
	// clang-format on
	/** Seconds since 1970. */
	int64 StartTimestamp = 0;
	int64 EndTimestamp = 0;

	FSpecialOfferConfig() = default;
	explicit FSpecialOfferConfig(const FPG2ConfigRow& Row) { Row.ReadRecord(*this); }
};

/** The offers that are planned, in their order. */
struct FSpecialOfferConfigList
{
	TArray<FString> SpecialOffersList;
	TArray<FSpecialOfferConfig> Offers;

	FSpecialOfferConfigList() = default;
	explicit FSpecialOfferConfigList(const FPG2ConfigRow& Row)
	{
		Row.Get(TEXT("SpecialOffersList")).ParseIntoArray(SpecialOffersList, TEXT(","));
	}
};

/** Knows which special offer runs now. */
UCLASS()
class UPG2ControllerSpecialOffer : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	virtual void ReadConfig(const UPG2ControllerOnlineSettings& Settings) override;

	/** Null when none runs. */
	const FSpecialOfferConfig* GetActiveOffer() const;
	/** One that the fighter has no use for any more doesn't count. */
	bool HasActiveOffer() const;
	/** 0 when none runs. */
	int64 GetSecondsLeft() const;

private:
	FSpecialOfferConfigList Config;

	/** Offers begin and end by the player's own clock. */
	int64 GetNow() const;
};
