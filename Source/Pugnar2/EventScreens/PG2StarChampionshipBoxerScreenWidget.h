#pragma once

#include "Events/PG2StarChampionshipTypes.h"
#include "UMG/Common/PG2UserWidget.h"
#include "PG2StarChampionshipBoxerScreenWidget.generated.h"

class UPG2Button;
class UPG2TextBlock;

/** Who stands in the middle of the star championship. The menu's boxer wears his body, and this says his name. */
UCLASS()
class UPG2StarChampionshipBoxerScreenWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	/** His name, as soon as the player has tapped him. */
	UPROPERTY() UPG2TextBlock* TapToSelectTextBox;
	/** His weight, as far as he has one. */
	UPROPERTY() UPG2TextBlock* BoxerNameTextBox;
	UPROPERTY() UPG2Button* SelectBoxerButton;
	// clang-format on

	/** One whom the player only looks at. He has no name before the first tap. */
	void SetBoxer(const FStarChampionshipBoxer& Boxer);
	/** The player's own. Who is out stands there like it. */
	void SetChampion(const FStarChampionshipBoxer& Boxer, bool bBeaten);
	/** For the next championship, whatever became of him in the last one. */
	void StandReady();
	UFUNCTION()
	void OnSelectButtonReleased();

protected:
	virtual void NativeOnInitialized() override;
	/** The player's own boxer comes back. */
	virtual void NativeDestruct() override;

private:
	FStarChampionshipBoxer ShownBoxer;
	bool bScreenSelected = false;

	void ShowName();
};
