#pragma once

#include "Controls/RewardLook.h"
#include "HUD/TWHUDObject.h"
#include "PG2ControlReward.generated.h"

class UPG2ControlImage3d;
class UPG2FrameLotteryCard;
class UTWHUDImage;
class UTWHUDTextBox;
struct FDailyLotteryReward;

/**
 * Shows one reward: a picture in a square, and what it is in text boxes that the screen has made. Rewards are written
 * as everywhere, such as "Coins 50" or "Item normal_gloves_5". Items are shown as they are.
 */
UCLASS()
class UPG2ControlReward : public UTWHUDObject
{
	GENERATED_BODY()

public:
	/** Any of the boxes may be missing. */
	static UPG2ControlReward* Create(UTWHUDObject* Parent, const FName& LayoutName, UTWHUDTextBox* TitleText = nullptr,
		UTWHUDTextBox* DescriptionLine1 = nullptr, UTWHUDTextBox* DescriptionLine2 = nullptr)
	{
		return Make<UPG2ControlReward>(Parent, LayoutName, TitleText, DescriptionLine1, DescriptionLine2);
	}
	void Init(UTWHUDObject* NewParent, const FName& LayoutName, UTWHUDTextBox* NewTitleText = nullptr,
		UTWHUDTextBox* NewDescriptionLine1 = nullptr, UTWHUDTextBox* NewDescriptionLine2 = nullptr);

	/** An empty text changes nothing. */
	void SetRewardFromCode(const FString& Code);
	/** A prize of the lottery has texts of its own. Null shows nothing. */
	void SetReward_NEW(const FDailyLotteryReward* Reward);

	/** "50", or the name of a thing. */
	FString GetRewardText() const { return Look.Amount.IsEmpty() ? Look.Title : Look.Amount; }
	/** Light behind it. */
	void SetHighlighted(bool bOn);

	virtual void SetSize(const FVector2D& NewSize) override;
	virtual void SetActive(bool bNewActive) override;

private:
	UPROPERTY()
	UTWHUDImage* Icon;
	UPROPERTY()
	UPG2ControlImage3d* ItemRender;
	/** The back of a lottery card, in the colours of its deck. */
	UPROPERTY()
	UPG2FrameLotteryCard* LotteryCard;
	UPROPERTY()
	UTWHUDImage* Glow;
	UPROPERTY()
	UTWHUDTextBox* TitleText;
	UPROPERTY()
	UTWHUDTextBox* DescriptionLine1;
	UPROPERTY()
	UTWHUDTextBox* DescriptionLine2;

	FString RewardCode;
	FRewardLook Look{};
	bool bHighlighted = false;

	void Show(const FRewardLook& NewLook);
	void PlaceParts();
	void ShowParts();
	void ShowDescription(const FString& Text);
};
