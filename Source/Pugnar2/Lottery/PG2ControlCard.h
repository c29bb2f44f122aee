#pragma once

#include "HUD/TWHUDButton.h"
#include "Lottery/PG2DailyLotteryManager.h"
#include "PG2ControlCard.generated.h"

class UPG2ControlRectangle;
class UPG2ControlReward;
class UPG2FrameLotteryCard;
class UTWHUDImage;
class UTWHUDTextBox;

/** A card on the table. It is dealt face down, draws its prize when it is picked, and turns over. */
UCLASS()
class UPG2ControlCard : public UTWHUDButton
{
	GENERATED_BODY()

public:
	static UPG2ControlCard* Create(UTWHUDObject* Parent, const FName& LayoutName)
	{
		return Make<UPG2ControlCard>(Parent, LayoutName);
	}
	void Init(UTWHUDObject* NewParent, const FName& LayoutName);

	/** Comes from below after that many seconds, and lies face down. */
	void ResetCard(const FString& NewCardName, float Delay);
	/** Null when there is nothing left to win. */
	TSharedPtr<FDailyLotteryReward> DrawReward(
		EDailyLotteryDraw Draw, const TArray<TSharedPtr<FDailyLotteryReward>>& Excluded = {});
	const TSharedPtr<FDailyLotteryReward>& GetReward() const { return Reward; }
	/** A prize that is something special. */
	bool HasRibbon() const;
	/** By which the save knows the prize. */
	const FString& GetRewardId() const { return RewardId; }
	/** Not while it moves, and not once it is turned. */
	bool CanPick() const { return !bBusy && !bFaceUp; }
	void SetBusy(bool bNewBusy) { bBusy = bNewBusy; }
	/** Turns over. */
	void Flip(const FSimpleDelegate& OnDone = {});
	/** To the middle of the screen, as large as that. */
	void FlyToCentre(float Seconds, float Growth);
	/** Back to its place, or to that of another card. */
	void FlyHome(float Seconds);
	void SwapHomes(UPG2ControlCard& Other) { std::swap(HomePosition, Other.HomePosition); }
	/** Away from the table. */
	void Leave();

private:
	/** All that turns and grows. */
	UPROPERTY()
	UTWHUDObject* Body;
	UPROPERTY()
	UPG2FrameLotteryCard* BackFrame;
	/** Every few seconds a light runs over the back. */
	UPROPERTY()
	UTWHUDObject* Shine;
	UPROPERTY()
	UTWHUDObject* FrontGroup;
	UPROPERTY()
	UPG2ControlRectangle* FrontEdge;
	UPROPERTY()
	UTWHUDTextBox* PrizeText;
	UPROPERTY()
	TArray<UTWHUDImage*> Leaves;
	UPROPERTY()
	UTWHUDImage* Ribbon;
	/** Across the corner. */
	UPROPERTY()
	UTWHUDImage* Banderola;
	UPROPERTY()
	UPG2ControlReward* RewardControl;
	FVector2D HomePosition;
	FString CardName;
	TSharedPtr<FDailyLotteryReward> Reward;
	FString RewardId;
	bool bBusy = true;
	bool bFaceUp = false;

	void MakeFront();
	void PlaceOnFront(UTWHUDObject* Part, const TCHAR* Area) const;
	void MakeShine();
	/** Bronze, silver or gold. */
	void TakeColorsOf(const FString& Deck);
	void ShowSide(bool bFront);
	void OnFlipStep(float Angle);
};
