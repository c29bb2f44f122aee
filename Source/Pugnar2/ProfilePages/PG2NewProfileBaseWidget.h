#pragma once

#include "ProfilePages/PG2NewProfileBottomButtonsWidget.h"
#include "PG2NewProfileBaseWidget.generated.h"

class UPG2ControllerProfileInfo;
class UPG2NewProfileAchievementsSectionWidget;
class UPG2NewProfileInfoSectionWidget;
class UPG2NewProfileTrophiesSectionWidget;
class UPG2TouchGestureAreaWidget;
class UWidgetAnimation;

/** The profile screen. It waits until there is a profile, and shows who that is. */
UCLASS()
class UPG2NewProfileBaseWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2NewProfileInfoSectionWidget* InfoSectionWidgetRef;
	UPROPERTY() UPG2NewProfileAchievementsSectionWidget* AchievementsSectionWidgetRef;
	UPROPERTY() UPG2NewProfileTrophiesSectionWidget* TrophiesSectionWidgetRef;
	UPROPERTY() UPG2NewProfileBottomButtonsWidget* NewProfileBottomButtonsRef;
	/** Where fingers turn the boxer. */
	UPROPERTY() UPG2TouchGestureAreaWidget* TouchAreaWidget;
	UPROPERTY() UWidget* LoadingDataCanvasPanelRef;
	UPROPERTY() UWidgetAnimation* LoadingArrowsRotatorAnimationRef;
	// clang-format on

	/** From tells where the player came from. */
	void Open(int32 AccountId, const FString& From);
	UFUNCTION()
	void ProfileInfoReceived(int32 AccountId);
	/** The player has changed something about himself. */
	UFUNCTION()
	void RefreshContent();

protected:
	virtual void NativeOnInitialized() override;
	virtual void NativeDestruct() override;

private:
	FString OpenedFrom;
	ENewProfileSection CurrentSection = ENPS_NONE;
	/** It was told that the profile is open. */
	bool bEnterEventSent = false;

	UPG2ControllerProfileInfo* GetController() const;
	void ShowSection(ENewProfileSection Section);
	void LetFingersTurnBoxer(bool bTurn) const;
};
