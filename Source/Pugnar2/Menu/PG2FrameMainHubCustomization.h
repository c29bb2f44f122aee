#pragma once

#include "Controls/PG2ControlFrame.h"
#include "PG2FrameMainHubCustomization.generated.h"

class UPG2ControlReward;
class UPG2ControlTimer;
class UTWHUDImage;
struct FCustomizable;

/** The hub's tile that leads to the player's clothes. It shows one that he doesn't have yet, or a special offer. */
UCLASS()
class UPG2FrameMainHubCustomization : public UPG2ControlFrame
{
	GENERATED_BODY()

public:
	static UPG2FrameMainHubCustomization* Create(UTWHUDObject* Parent, const FName& LayoutName)
	{
		return Make<UPG2FrameMainHubCustomization>(Parent, LayoutName);
	}
	void Init(UTWHUDObject* NewParent, const FName& LayoutName);

	/** Each time the hub opens. */
	void Refresh();
	/** The player may have got what it shows. */
	void LeaveOutOwned();
	/** Null changes nothing. */
	void SetRewardItem(const FCustomizable* Item);
	void SetNotification(bool bShown);

private:
	UPROPERTY()
	UPG2ControlReward* RewardPreview;
	/** Only seen while there is an offer. */
	UPROPERTY()
	UTWHUDObject* SpecialOfferGroup;
	UPROPERTY()
	UPG2ControlTimer* OfferTimer;
	UPROPERTY()
	UTWHUDImage* Notification;
	const FCustomizable* ShownItem = nullptr;
	/** The special offer comes up every other time. */
	int32 RefreshCount = 0;

	/** Null when none runs. Sets the time that it has left. */
	const FCustomizable* ShowSpecialOffer();
};
