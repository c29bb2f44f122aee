#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2BoxingPassFrame.generated.h"

class UPG2RhomboidButtonWidget;
class UPG2ScrollBox;
class UPG2TextBlock;

/** The levels of the boxing pass as a list, and the way to the premium pass. */
UCLASS()
class UPG2BoxingPassFrame : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2TextBlock* PremiumPassBlockRef;
	UPROPERTY() UPG2TextBlock* FreePassBlockRef;
	UPROPERTY() UPG2ScrollBox* RewardsScrollBoxRef;
	UPROPERTY() UPG2RhomboidButtonWidget* UnlockPremiumButtonRef;
	// clang-format on

	/** Makes all rows anew. */
	void RefreshRewards();
	/** He has come farther, or has the premium pass now. */
	void FollowPlayer() const;
	/** Also called by the locks of the rows. */
	UFUNCTION()
	void OnUnlockButtonReleased();

protected:
	virtual void NativeOnInitialized() override;
};
