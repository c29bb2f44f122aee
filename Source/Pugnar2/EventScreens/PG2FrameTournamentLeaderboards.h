#pragma once

#include "HUD/TWHUDObject.h"
#include "PG2FrameTournamentLeaderboards.generated.h"

class UPG2Border;
class UPG2ControlPlayerAvatar;
class UPG2ControlRectangle;
class UTWHUDTextBox;
struct FPG2Standing;

/** One line of a tournament's standings. A touch shows the player's profile. */
UCLASS()
class UPG2FrameTournamentLeaderboards : public UTWHUDObject
{
	GENERATED_BODY()

public:
	static UPG2FrameTournamentLeaderboards* Create(UTWHUDObject* Parent)
	{
		return Make<UPG2FrameTournamentLeaderboards>(Parent);
	}
	void Init(UTWHUDObject* NewParent);

	/** The first places, so many, are golden. */
	void SetData(const FPG2Standing& Entry, int32 FirstPlaceRange);

private:
	// clang-format off
	UPROPERTY() UPG2ControlRectangle* PlaceSector;
	UPROPERTY() UPG2ControlRectangle* PlayerSector;
	UPROPERTY() UPG2ControlRectangle* PointsSector;
	UPROPERTY() UTWHUDTextBox* PlaceText;
	UPROPERTY() UTWHUDTextBox* NameText;
	UPROPERTY() UTWHUDTextBox* PointsText;
	UPROPERTY() UPG2ControlPlayerAvatar* Avatar;
	/** Around the player's own line. */
	UPROPERTY() UPG2Border* Border;
	// clang-format on
	int32 AccountId = 0;

	UTWHUDTextBox* MakeText(const TCHAR* Area);
	void OnClicked() const;
};
