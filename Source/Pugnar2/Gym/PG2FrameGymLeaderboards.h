#pragma once

#include "HUD/TWHUDObject.h"
#include "ServerData/PG2LeaderboardEntry.h"
#include "PG2FrameGymLeaderboards.generated.h"

class UPG2ControlPlayerAvatar;
class UPG2ControlRectangle;
class UPG2CustomDataManager;
class UTWHUDTextBox;

/** A player's line on a leaderboard of the gym. A tap shows who he is. */
UCLASS()
class UPG2FrameGymLeaderboards : public UTWHUDObject
{
	GENERATED_BODY()

public:
	static UPG2FrameGymLeaderboards* Create(UTWHUDObject* Parent);

	void SetData(const TSharedPtr<FLeaderboardEntry>& Entry, const UPG2CustomDataManager& Facts);

private:
	// clang-format off
	UPROPERTY() UPG2ControlPlayerAvatar* Avatar;
	UPROPERTY() UPG2ControlRectangle* Highlight;
	UPROPERTY() UTWHUDTextBox* PlaceText;
	UPROPERTY() UTWHUDTextBox* NameText;
	UPROPERTY() UTWHUDTextBox* ValueText;
	UPROPERTY() UTWHUDTextBox* ScoreText;
	// clang-format on
	int32 AccountId = 0;

	UTWHUDTextBox* MakeText(const TCHAR* Area, int32 Alignment);
	void ShowProfile() const;
};
