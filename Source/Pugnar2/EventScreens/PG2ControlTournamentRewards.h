#pragma once

#include "Controls/PG2ControlFrame.h"
#include "EventScreens/PG2TournamentRewardLine.h"
#include "PG2ControlTournamentRewards.generated.h"

class UTWHUDTextBox;

/** What one quarter of a tournament's places wins: a column with a head and up to three rewards. */
UCLASS()
class UPG2ControlTournamentRewards : public UPG2ControlFrame
{
	GENERATED_BODY()

public:
	/** From 0 for the worst places to 3 for the best. */
	static UPG2ControlTournamentRewards* Create(UTWHUDObject* Parent, int32 NewTier)
	{
		return Make<UPG2ControlTournamentRewards>(Parent, NewTier);
	}
	void Init(UTWHUDObject* NewParent, int32 NewTier);

	/** Such as "XP 7000;Coins 500". */
	void SetRewards(const FString& Rewards);
	/** Which places these are for, the worst first. */
	void SetPlaceRange(int32 From, int32 To);
	/** The player's own. */
	void SetHighlighted(bool bHighlighted);

private:
	static constexpr int32 LineCount = 3;

	int32 Tier = 0;
	/** The head, and one for each reward. */
	UPROPERTY()
	TArray<UPG2ControlRectangle*> Sectors;
	UPROPERTY()
	UTWHUDTextBox* HeadText;
	TArray<FPG2TournamentRewardLine> Lines;

	/** Whole pixels would leave some between the sectors, and between the columns. */
	void CloseGaps();
};
