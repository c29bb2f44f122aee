#pragma once

#include "CoreMinimal.h"
#include "PG2CareerCarouselMenuSlotInterface.generated.h"

/** What a card of the career's carousel leads to. */
UENUM(BlueprintType)
enum ECareerCarouselMenuSlotType : uint8
{
	/** Keeps room at the ends. */
	ECCMST_EMPTY,
	ECCMST_DUMMY,
	ECCMST_TUTORIALS,
	ECCMST_TUTORIAL,
	ECCMST_CAREER,
	ECCMST_CAREERNIGHT,
	ECCMST_TOURNAMENT,
	ECCMST_BOXINGNIGHT,
	ECCMST_LIVEOPS,
	ECCMST_ONLINEFIGHTS,
	ECCMST_STARCHAMPIONSHIP,
	ECCMST_ROADTOGLORY
};

UINTERFACE()
class UPG2CareerCarouselMenuSlotInterface : public UInterface
{
	GENERATED_BODY()
};

/** What the carousel asks of the content of a card. */
class IPG2CareerCarouselMenuSlotInterface
{
	GENERATED_BODY()

public:
	/** Once, when the content lies on its card. Cards count from 1. */
	virtual void SetUpContent(int32 SlotIndex) {}
	/** Then a tap leads nowhere. */
	virtual bool IsLocked() const { return false; }
	virtual void OnClickedWhileLocked() {}
};
