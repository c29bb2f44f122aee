#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2NewProfileBoxerStatsAndSkinsInfoWidget.generated.h"

class UHorizontalBox;
class UPG2LoaderWidget;
class UPG2RhomboidButtonWidget;
class UPG2StatsBar;
class UPG2TextBlock;

/**
 * The boxer beside the profile and what he can do. Players who own other bodies can look at those, too; a
 * visitor may be able to buy the boxer whom he sees.
 */
UCLASS()
class UPG2NewProfileBoxerStatsAndSkinsInfoWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2TextBlock* BoxerInfoNameTextRef;
	UPROPERTY() UPG2Button* PreviousBoxerButtonRef;
	UPROPERTY() UPG2Button* NextBoxerButtonRef;
	UPROPERTY() UHorizontalBox* BoxerInfoDotsContainerRef;
	/** In place of the name, where there is an offer. */
	UPROPERTY() UPG2RhomboidButtonWidget* SkinOfferButtonRef;
	/** Before the boxer, until he has what he wears. */
	UPROPERTY() UPG2LoaderWidget* SkinLoaderRef;
	/** What he can do; it hides his legs. */
	UPROPERTY() UWidget* StatsRef;
	UPROPERTY() UPG2Button* ShowStatsButtonRef;
	UPROPERTY() UPG2Button* HideStatsButtonRef;
	UPROPERTY() UPG2StatsBar* StrengthBarRef;
	UPROPERTY() UPG2StatsBar* StaminaBarRef;
	UPROPERTY() UPG2StatsBar* SpeedBarRef;
	UPROPERTY() UPG2StatsBar* HealthBarRef;
	// clang-format on
	int32 SelectedBoxerIndex = 0;

	void Refresh();
	UFUNCTION()
	void PreviousBoxerButtonReleased() { Step(-1); }
	UFUNCTION()
	void NextBoxerButtonReleased() { Step(1); }
	UFUNCTION()
	void OnSkinOfferButtonReleased();
	UFUNCTION()
	void OnShowStatsButtonReleased();
	UFUNCTION()
	void OnHideStatsButtonReleased() { SetStatsShown(false); }

protected:
	virtual void NativeOnInitialized() override;

private:
	void Step(int32 Direction);
	void ShowStats();
	void SetStatsShown(bool bShown);
	void ShowLoader() const;
};
