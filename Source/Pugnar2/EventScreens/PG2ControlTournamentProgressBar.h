#pragma once

#include "HUD/TWHUDObject.h"
#include "PG2ControlTournamentProgressBar.generated.h"

class UPG2ControlFillBar;
class UPG2ControlRectangle;
class UPG2ControlTournamentPlayerPlaceBox;
class UPG2PlayerProfile;
class UTWHUDTextBox;

/**
 * How far up the player is in a tournament. The bar has a quarter for each reward, the best one on the right, however
 * many places share it.
 */
UCLASS()
class UPG2ControlTournamentProgressBar : public UTWHUDObject
{
	GENERATED_BODY()

public:
	static UPG2ControlTournamentProgressBar* Create(UTWHUDObject* Parent)
	{
		return Make<UPG2ControlTournamentProgressBar>(Parent);
	}
	void Init(UTWHUDObject* NewParent);

	/** The last place of each quarter, from the worst reward to the best. */
	void SetPlaceThresholds(int32 All, int32 Third, int32 Second, int32 First);
	void Reset();
	/** Places count from 1. */
	void SetProgress(int32 Place, int32 Points, float Duration);
	void SetAvatar(const UPG2PlayerProfile* Player);

	/** The quarter that the player is in, from 0 to 3. */
	int32 GetSegment() const { return Segment; }

private:
	static constexpr int32 SegmentCount = 4;

	UPROPERTY()
	UPG2ControlFillBar* Bar;
	UPROPERTY()
	UPG2ControlRectangle* Progress;
	UPROPERTY()
	UPG2ControlTournamentPlayerPlaceBox* PlaceBox;
	UPROPERTY()
	TArray<UTWHUDTextBox*> Labels;
	int32 Thresholds[SegmentCount] = {};
	int32 Widths[SegmentCount] = {};
	int32 Segment = 0;

	float ComputeFraction(int32 Place) const;
};
