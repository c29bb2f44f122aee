#pragma once

#include "CoreMinimal.h"
#include "PG2BottomBarOfferSlotInterface.generated.h"

/** An offer without a time stays until somebody takes it away. */
UENUM(BlueprintType)
enum BottomBarOfferSlotType : uint8
{
	BBOST_Static,
	BBOST_Timer
};

UINTERFACE()
class UPG2BottomBarOfferSlotInterface : public UInterface
{
	GENERATED_BODY()
};

/** An offer beside the bottom bar's buttons. */
class IPG2BottomBarOfferSlotInterface
{
	GENERATED_BODY()

public:
	/** Without seconds, only the text is shown. */
	virtual void SetUp(const FString& FirstImageAtlasName, const FString& SecondImageAtlasName,
		const FString& ButtonText, int32 ButtonTime)
	{
	}
};
