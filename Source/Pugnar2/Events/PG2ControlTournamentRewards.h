#pragma once

#include "Controls/PG2ControlFrame.h"
#include "PG2ControlTournamentRewards.generated.h"

class UTWHUDImage;
class UTWHUDTextBox;

/** What one quarter of a tournament's places wins: a column with a head and up to three rewards. */
UCLASS()
class UPG2ControlTournamentRewards : public UPG2ControlFrame
{
	GENERATED_BODY()

public:
	/** From 0 for the worst places to 3 for the best. */
	static UPG2ControlTournamentRewards* Create(UTWHUDObject* Parent, int32 NewTier);
	void Init(UTWHUDObject* NewParent, int32 NewTier);

	/** Such as "XP 7000;Coins 500". */
	void SetRewards(const FString& Rewards);
	/** The player's own. */
	void SetHighlighted(bool bHighlighted);

private:
	static constexpr int32 LineCount = 3;
	struct FLine
	{
		UTWHUDImage* Icon = nullptr;
		UTWHUDTextBox* Value = nullptr;
		UTWHUDImage* Laurels[2] = {};
	};

	int32 Tier = 0;
	/** The head, and one for each reward. */
	UPROPERTY()
	TArray<UPG2ControlRectangle*> Sectors;
	/** Their objects belong to the tree. */
	TArray<FLine> Lines;

	FLine MakeLine(int32 Number);
};
