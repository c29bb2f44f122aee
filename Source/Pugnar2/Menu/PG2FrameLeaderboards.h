#pragma once

#include "HUD/TWHUDObject.h"
#include "PG2FrameLeaderboards.generated.h"

class UPG2ControllerServer;
class UTWHUDScrollbox;

/** The lines of a leaderboard, one under the other. Their list gets as long as they need. */
UCLASS()
class UPG2FrameLeaderboards : public UTWHUDObject
{
	GENERATED_BODY()

public:
	static UPG2FrameLeaderboards* Create(UTWHUDScrollbox* List);
	/** The part of the list that moves. */
	void Init(UTWHUDObject* ScrollArea);

	/** Knows the players of the lines; null outside the game. */
	UPROPERTY()
	UPG2ControllerServer* ServerController;
	/** There is something to see. */
	bool bFilled = false;

	/** Makes as many lines as there are entries; each one gets its entry by the function. */
	template <typename RowType, typename EntriesType, typename FunctionType>
	void Fill(const EntriesType& Entries, const FunctionType& SetData)
	{
		while (Children.Num() < Entries.Num())
			RowType::Create(this);
		for (int32 Index = 0; Index < Entries.Num(); ++Index)
			SetData(*static_cast<RowType*>(GetChild(Index)), Entries[Index]);
		ShowRows(Entries.Num());
	}
	float GetRowHeight() const { return Children.IsEmpty() ? 0.0f : Children[0]->GetSize().Y; }

private:
	void ShowRows(int32 Count);
};
