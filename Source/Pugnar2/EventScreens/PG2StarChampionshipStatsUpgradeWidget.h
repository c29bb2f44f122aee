#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2StarChampionshipStatsUpgradeWidget.generated.h"

class UPG2StarChampionshipStatsGrouped;
class UPG2TextBlock;

/** The player makes his boxer in the star championship better, for tokens and for money. */
UCLASS()
class UPG2StarChampionshipStatsUpgradeWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2TextBlock* UpgradeChampionTextboxRef;
	UPROPERTY() UPG2TextBlock* AvaiableTokensTextBoxRef;
	UPROPERTY() UPG2TextBlock* TokenAmountTextBlockRef;
	UPROPERTY() UPG2StarChampionshipStatsGrouped* StatsGrouped;
	// clang-format on

	/** Who is out can only be looked at. */
	void ShowChampion(bool bOut);
	UFUNCTION()
	void RefreshTokens();

protected:
	virtual void NativeOnInitialized() override;
};
