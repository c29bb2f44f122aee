#pragma once

#include "UMG/Common/PG2TitledPopupWidget.h"
#include "PG2StarChampionshipRulesPopup.generated.h"

/** How the star championship goes. */
UCLASS()
class UPG2StarChampionshipRulesPopup : public UPG2TitledPopupWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2TextBlock* SelectTextBlock;
	UPROPERTY() UPG2TextBlock* SelectDescTextBlock;
	UPROPERTY() UPG2TextBlock* UpgradeTextBlock;
	UPROPERTY() UPG2TextBlock* UpgradeDescTextBlock;
	UPROPERTY() UPG2TextBlock* DailyTextBlock;
	UPROPERTY() UPG2TextBlock* DailyDescTextBlock;
	UPROPERTY() UPG2TextBlock* NoteDescTextBlock;
	UPROPERTY() UPG2TextBlock* GoodLuckTextBlock;
	// clang-format on

	static void Open(APG2HUD& HUD);

protected:
	virtual void NativeOnInitialized() override;
};
