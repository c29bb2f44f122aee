#pragma once

#include "HUD/TWHUDObject.h"
#include "PG2ControlTournamentPlayerPlaceBox.generated.h"

class UPG2ControlFrame;
class UPG2ControlPlayerAvatar;
class UPG2ControlRectangle;
class UPG2PlayerProfile;
class UTWHUDImage;
class UTWHUDTextBox;

/** The player's place in a tournament, in a box that points to where it is on a bar. */
UCLASS()
class UPG2ControlTournamentPlayerPlaceBox : public UTWHUDObject
{
	GENERATED_BODY()

public:
	static UPG2ControlTournamentPlayerPlaceBox* Create(UTWHUDObject* Parent, bool bNewPointerOnTop)
	{
		return Make<UPG2ControlTournamentPlayerPlaceBox>(Parent, bNewPointerOnTop);
	}
	void Init(UTWHUDObject* NewParent, bool bPointerOnTop);

	/** "PLACE: 3" */
	static FString DescribePlace(int32 Place);
	/** "POINTS: 120" */
	static FString DescribePoints(int32 Points);

	virtual void SetActive(bool bNewActive) override;
	void SetPlaceAndPoints(int32 Place, int32 Points);
	/** The pointer comes to that point of the parent, the box as near as it can. */
	void MoveTo(int32 Place, int32 Points, float X, float Duration);
	void SetAvatar(const UPG2PlayerProfile* Player);

private:
	UPROPERTY()
	UPG2ControlFrame* Frame;
	UPROPERTY()
	UPG2ControlRectangle* Rectangle;
	UPROPERTY()
	UTWHUDTextBox* PlaceText;
	UPROPERTY()
	UTWHUDTextBox* PointsText;
	UPROPERTY()
	UTWHUDImage* Triangle;
	UPROPERTY()
	UPG2ControlPlayerAvatar* Avatar;

	void Slide(UTWHUDObject* Object, const TCHAR* TweenName, float X, float Duration) const;
};
