#pragma once

#include "Popups/PG2ComposedPopup.h"
#include "PG2PopupSubscription.generated.h"

class UPG2ControllerStore;
class UPG2ControlTimer;
enum class EStoreResult : int32;
struct FStorePurchase;
struct FStoreSubscriptionConfig;

/** One plan. Period 0 is the week, 1 the month and 2 the year. */
USTRUCT()
struct FSubscriptionTile
{
	GENERATED_BODY()

	// clang-format off
	UPROPERTY() UPG2ControlRectangle* Tile = nullptr;
	UPROPERTY() UTWHUDButton* StartButton = nullptr;
	UPROPERTY() UTWHUDTextBox* NameText = nullptr;
	UPROPERTY() UTWHUDTextBox* PriceText = nullptr;
	/** What it costs each week. */
	UPROPERTY() UTWHUDTextBox* SecondPriceText = nullptr;
	/** What it costs once it isn't new any more. */
	UPROPERTY() UTWHUDTextBox* OldPriceText = nullptr;
	/** There only while the plan is the chosen one. */
	UPROPERTY() TArray<UTWHUDObject*> SelectedOnly;
	UPROPERTY() TArray<UTWHUDObject*> UnselectedOnly;
	// clang-format on
};

/**
 * The boxing club. It shows what members get each day, and the plans by which one joins; members take here what they
 * get today. The settings choose between a layout with the plans in the middle, and three with a boxer at one side.
 */
UCLASS()
class UPG2PopupSubscription : public UPG2ComposedPopup
{
	GENERATED_BODY()

public:
	/** The place is for statistics. */
	static UPG2PopupSubscription* Create(UTWHUDObject* Parent, int32 Group, const FString& Where);
	void Init(UTWHUDObject* NewParent, int32 Group);

	virtual void OnHide() override;
	virtual void OnCloseRequested() override;

	/** Four numbers of 0 to 255, with commas between them. False, and the colour stays, for anything else. */
	static bool ParseColor(const FString& Text, FLinearColor& Colour);

private:
	// clang-format off
	/** By period. */
	UPROPERTY() TArray<FSubscriptionTile> Tiles;
	UPROPERTY() UTWHUDObject* ContentList;
	UPROPERTY() UTWHUDObject* PlanList;
	UPROPERTY() UTWHUDTextBox* DiamondsLine;
	UPROPERTY() UTWHUDTextBox* CardsLine;
	UPROPERTY() UTWHUDTextBox* VipLine;
	UPROPERTY() UTWHUDTextBox* LegalText;
	UPROPERTY() UTWHUDObject* BonusGroup;
	UPROPERTY() UTWHUDTextBox* BonusValueText;
	UPROPERTY() UPG2ControlTimer* BonusTimer;
	// clang-format on

	int32 GroupType = 2;
	FString Where;
	/** A member of the club. */
	bool bOwned = false;
	bool bPurchasePending = false;
	bool bDecisionSent = false;
	int32 SelectedPeriod = 0;

	int32 LayoutNumber = 0;
	/** Where the offers stand in the layouts with a boxer. */
	bool bLeftSide = true;
	FLinearColor Color1;
	FLinearColor Color2;

	UPG2ControllerStore& GetStore() const;
	const FStoreSubscriptionConfig& GetConfig() const;

	// What it looks like

	void ReadLayoutStyle();
	/** "[SIDE]" becomes "_L", "_R" or nothing. */
	FName ResolveSideAreaName(const FString& Name) const;
	void MakeBackground();
	/** Those of the screen, however wide it is. */
	void MakeCorners();
	void MakeLogo();
	void MakeLimitedBonus();
	void MakeContentList();
	void MakeMemberList();
	UTWHUDTextBox* MakeContentLine(const FString& Area, const FString& Text) const;
	void MakeDot(const FString& Area) const;
	FString GetBonusLine() const;
	FString GetAmountLine(int32 Amount, const TCHAR* Icon) const;
	void MakeBottom();
	void MakeClaimButton();

	// Plans

	void MakeTile(int32 Period);
	void FillClassicTile(FSubscriptionTile& Tile, int32 Period);
	void FillSideTile(FSubscriptionTile& Tile, int32 Period);
	FString GetBadge(int32 Period) const;
	void ArrangePlanTiles();
	void SetTileSelected(const FSubscriptionTile& Tile, bool bSelected) const;
	void SelectTile(int32 Period);
	void ShowPrices();
	/** The first months may be cheaper; empty if not. */
	FString GetFirstMonthsPrice() const;
	void ShowInfo() const;
	void UpdateLimitedBonus() const;
	void OnTextColorTween(FLinearColor Colour);

	// Buying and claiming

	void Buy(int32 Period);
	void SetPurchasePending(bool bPending);
	void OnPurchaseResult(EStoreResult Result, const FStorePurchase& Purchase, bool bRestored);
	void ClaimDailyReward(bool bNewMember = false);
	void SendDecisionEvent(const FString& Decision);
	void Leave();
};
