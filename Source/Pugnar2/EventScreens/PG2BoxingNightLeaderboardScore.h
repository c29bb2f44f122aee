#pragma once

#include "HUD/TWHUDObject.h"
#include "PG2BoxingNightLeaderboardScore.generated.h"

class UPG2ControlPlayerAvatar;
class UPG2ControlRectangle;
class UTWHUDTextBox;
struct FPG2Standing;

/** One line of a boxing night's leaderboard. A touch shows the player's profile. */
UCLASS()
class UPG2BoxingNightLeaderboardScore : public UTWHUDObject
{
	GENERATED_BODY()

public:
	static UPG2BoxingNightLeaderboardScore* Create(UTWHUDObject* Parent)
	{
		return Make<UPG2BoxingNightLeaderboardScore>(Parent);
	}
	void Init(UTWHUDObject* NewParent);

	void SetEntry(const FPG2Standing& Entry);

private:
	UPROPERTY()
	UPG2ControlRectangle* Highlight;
	UPROPERTY()
	UPG2ControlPlayerAvatar* Avatar;
	UPROPERTY()
	UTWHUDTextBox* PositionText;
	UPROPERTY()
	UTWHUDTextBox* NameText;
	UPROPERTY()
	UTWHUDTextBox* LevelText;
	UPROPERTY()
	UTWHUDTextBox* TimeText;
	int32 AccountId = 0;

	UTWHUDTextBox* MakeText(const TCHAR* Area, const TCHAR* Column);
	void ShowProfile() const;
};
