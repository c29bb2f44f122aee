#pragma once

#include "Events/PG2StarChampionshipTypes.h"
#include "UMG/Common/PG2UserWidget.h"
#include "PG2StarChampionshipBoxerScreenWidget.generated.h"

class UPG2TextBlock;

/** Who stands in the middle of the star championship. The menu's boxer wears his body, and this says his name. */
UCLASS()
class UPG2StarChampionshipBoxerScreenWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2TextBlock* BoxerNameTextBox;
	UPROPERTY() UPG2TextBlock* WeightClassTextBox;
	// clang-format on

	/** Who is out stands there like it. */
	void SetBoxer(const FStarChampionshipBoxer& Boxer, bool bBeaten = false);

protected:
	/** The player's own boxer comes back. */
	virtual void NativeDestruct() override;
};
