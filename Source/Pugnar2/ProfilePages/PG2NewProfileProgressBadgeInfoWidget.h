#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2NewProfileProgressBadgeInfoWidget.generated.h"

class UHorizontalBox;
class UPG2TextBlock;

/** Wins, losses and knockouts of one mode after the other. */
UCLASS()
class UPG2NewProfileProgressBadgeInfoWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2TextBlock* FightsInfoNameTextRef;
	UPROPERTY() UPG2TextBlock* FightsInfoWinsCountTextRef;
	UPROPERTY() UPG2TextBlock* FightsInfoWinsTextRef;
	UPROPERTY() UPG2TextBlock* FightsInfoLostCountTextRef;
	UPROPERTY() UPG2TextBlock* FightsInfoLostTextRef;
	UPROPERTY() UPG2TextBlock* FightsInfoKoCountTextRef;
	UPROPERTY() UPG2TextBlock* FightsInfoKOTextRef;
	UPROPERTY() UPG2Button* PreviousFightInfoButtonRef;
	UPROPERTY() UPG2Button* NextFightInfoButtonRef;
	UPROPERTY() UHorizontalBox* FightsInfoDotsContainerRef;
	// clang-format on
	int32 FightRecordIndex = 0;

	void Refresh();
	UFUNCTION()
	void PreviousFightButtonReleased() { Step(-1); }
	UFUNCTION()
	void NextFightButtonReleased() { Step(1); }

protected:
	virtual void NativeOnInitialized() override;

private:
	void Step(int32 Direction);
};
