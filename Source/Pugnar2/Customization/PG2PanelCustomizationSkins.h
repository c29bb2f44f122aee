#pragma once

#include "Customization/PG2FighterCreatorPage.h"
#include "PG2PanelCustomizationSkins.generated.h"

class APG2BoxerMenuDummy;
class UPG2ControlButtonRhomboid;
class UPG2ControlButtonRhomboidCash;
class UPG2ControlScrollboxDots;
class UPG2ControlSkinDescription;
class UTWHUDImage;
class UTWHUDScrollbox;
class UTWHUDTextBox;
struct FCustomizable;

/**
 * All boxers whose looks there are, in a row. The one in the middle can be bought and put on. Those that can be seen
 * stand in the ring behind the screen.
 */
UCLASS()
class UPG2PanelCustomizationSkins : public UPG2FighterCreatorPage
{
	GENERATED_BODY()

public:
	virtual void Build() override;
	virtual void OnShow() override;
	virtual void OnHide() override;
	virtual void SetActive(bool bNewActive) override;
	virtual void Tick(float DeltaSeconds) override;

	/** The player's own fighter comes behind them. */
	void SetItems(const TArray<const FCustomizable*>& Items);
	UPG2ControlSkinDescription* GetCentredCard() const;

	/** The player may have got some of them, or what he can pay with. */
	void RefreshCards();
	void Buy(bool bWithContracts);
	void Equip();
	void ShowDefault();
	/** Cards to the right. */
	void Move(int32 Steps);

private:
	/** As it was when the screen got its areas. */
	bool bWithShop = false;
	UPROPERTY()
	UTWHUDScrollbox* ScrollBox;
	UPROPERTY()
	UPG2ControlScrollboxDots* Dots;
	UPROPERTY()
	TArray<UPG2ControlSkinDescription*> Cards;
	int32 LastCentredCard = INDEX_NONE;
	/** Each one serves a card near the middle, and another when the row moves on. */
	UPROPERTY()
	TArray<APG2BoxerMenuDummy*> SceneBoxers;
	/** The card that each of them is dressed for. */
	TArray<int32> BoxerCards;
	/** Whose looks didn't come at once. */
	TArray<int32> ReloadedCards;
	UPROPERTY()
	UPG2ControlButtonRhomboidCash* BuyButton;
	/** For contracts. */
	UPROPERTY()
	UPG2ControlButtonRhomboidCash* ExchangeButton;
	UPROPERTY()
	UTWHUDImage* DiscountLabel;
	UPROPERTY()
	UTWHUDTextBox* DiscountText;
	UPROPERTY()
	UPG2ControlButtonRhomboid* EquipButton;
	/** For those that nobody can buy. */
	UPROPERTY()
	UPG2ControlButtonRhomboid* LotteryButton;
	/** For those that come with the club. */
	UPROPERTY()
	UPG2ControlButtonRhomboid* SubscriptionButton;
	/** Whom the player wants to have once he is a member. */
	const FCustomizable* WantedSkin = nullptr;

	void MakeButtons();
	UPG2ControlButtonRhomboidCash* MakeCashButton(bool bWithContracts);
	void OpenLottery();
	void JoinClub();
	void OnPurchase(bool bSuccess);
	void MakeArrow(const FName& Area, int32 Steps);
	void OnScrolled();
	float GetOffset(const UPG2ControlSkinDescription& Card) const;
	void FindSceneBoxers();
	void AssignBoxers();
	void DressSceneBoxer(int32 Slot, int32 Card);
	void ReloadSceneBoxer(int32 Slot);
	/** Where the window shows their cards. */
	void PlaceBoxers();
	void RefreshAfterChange();
	void UpdateButtons();
};
