#pragma once

#include "Controls/RewardLook.h"
#include "UMG/Common/PG2UserWidget.h"
#include "PG2ControlRewardWidget.generated.h"

class UPG2ControlImage3d;
class UPG2Image;
class UPG2TextBlock;
class UScaleBox;
class UTWHUDObject;

/** Shows one reward in a widget: its picture, and two lines of text. It may be set up again and again. */
UCLASS()
class UPG2ControlRewardWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2Image* RewardIconRef;
	/** Light behind the picture. */
	UPROPERTY() UPG2Image* RewardIconEffectRef;
	UPROPERTY() UScaleBox* RewardIconParentScaleBoxRef;
	UPROPERTY() UPG2TextBlock* DescriptionLine1Ref;
	UPROPERTY() UPG2TextBlock* DescriptionLine2Ref;
	UPROPERTY() UPG2Image* LoadingCircleIconImageRef;
	// clang-format on

	/** "Coins 50", "Item normal_gloves_5". An empty text changes nothing. */
	void SetupRewardFromString(const FString& Reward);
	void SetupReward(EPG2RewardType Type, const FString& Amount) { Show(FRewardLook::Find(Type, Amount)); }

protected:
	virtual void NativeOnInitialized() override;
	virtual void NativeDestruct() override;
	/** "\n" written out breaks the line. */
	virtual void ApplyTexts(const FString& Title, const FString& Description);

private:
	/** Takes the picture of an item. It isn't seen itself. */
	UPROPERTY()
	UPG2ControlImage3d* RewardRender;
	FRewardLook Look{};
	FVector2D IconSize;

	void Show(const FRewardLook& NewLook);
	void ShowItem();
	void OnItemImageReady(bool bReady);
	void ReleaseItem();
};
