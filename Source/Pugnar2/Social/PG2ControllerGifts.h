#pragma once

#include "Controllers/PG2Controller.h"
#include "Social/PG2GiftData.h"
#include "PG2ControllerGifts.generated.h"

/** The gifts of friends that the player hasn't taken yet. His profile holds them. */
UCLASS()
class UPG2ControllerGifts : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	using FGifts = TArray<TSharedPtr<FPG2GiftData>>;

	/** One came, or went. */
	FSimpleMulticastDelegate OnGiftsChanged;

	virtual void Init(UPG2GameInstance* InGameInstance) override;
	virtual void ReadConfig(const UPG2ControllerOnlineSettings& Settings) override;
	virtual void OnProfileReplaced() override { OnGiftsChanged.Broadcast(); }

	/** The newest last. */
	const FGifts& GetGifts();
	/** Lost without a server. */
	void SendGiftMessage(int32 AccountId, const FString& Reward) const;
	/** Another device may have taken it. */
	bool HasGift(const FPG2GiftData& Gift) { return FindGift(Gift) != INDEX_NONE; }
	/** False when it isn't there any more. */
	bool RemoveGift(const FPG2GiftData& Gift);

	void OnGiftReceived(int64 Time, int32 SenderId, int32 Granted, const FString& Reward);

private:
	FGifts Gifts;
	/** What they were read from. The server may have another profile. */
	FString LoadedText;
	int32 MaxPendingGifts = 0;

	int32 FindGift(const FPG2GiftData& Gift);
	/** Of the day on which the gift was sent. And counts it. */
	bool IsWithinLimits(const FPG2GiftData& Gift) const;
	/** For one from that moment. */
	bool MakeRoom(int64 Time);
	void SaveGifts();
};
