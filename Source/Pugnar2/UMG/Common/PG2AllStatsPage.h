#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2AllStatsPage.generated.h"

class UPG2StatsBar;
class UPG2TextBlock;
class UPG2FighterProfile;
struct FCustomizable;

/** The four statistics of a fighter, and how they would change with an item, or are with somebody else. */
UCLASS()
class UPG2AllStatsPage : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2TextBlock* StatsImpactTextRef;
	UPROPERTY() UPG2StatsBar* StrengthBarRef;
	UPROPERTY() UPG2StatsBar* StaminaBarRef;
	UPROPERTY() UPG2StatsBar* SpeedBarRef;
	UPROPERTY() UPG2StatsBar* HealthBarRef;
	// clang-format on

	/** Each bar once, in the order of the statistics. */
	UFUNCTION(BlueprintCallable)
	void AddStatWidgetToArray(UPG2StatsBar* StatBar);

	/** Hides the page for no item, and for one that can't be had. */
	void Show(const FCustomizable* Item);
	/** The other one's, and by how much he is better or worse. */
	void Compare(const UPG2FighterProfile& Fighter, const UPG2FighterProfile& Other);

protected:
	virtual void NativeOnInitialized() override;
	virtual void ReleaseSlateResources(bool bReleaseChildren) override;

private:
	UPROPERTY()
	TArray<UPG2StatsBar*> StatBars;

	/** One value for each bar. */
	void ShowBars(const int32* Old, const int32* New);
};
