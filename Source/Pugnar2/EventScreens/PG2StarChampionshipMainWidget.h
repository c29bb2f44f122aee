#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2StarChampionshipMainWidget.generated.h"

class UPG2ControlTimerWidget;
class UPG2ControllerStarChampionship;
class UPG2ControllerStarChampionshipMaster;
class UPG2NavBarWidget;
class UPG2StarChampionshipBoxerListWidget;
class UPG2StarChampionshipBoxerScreenWidget;
class UPG2StarChampionshipEnterScreen;
class UPG2StarChampionshipInfoTile;
class UPG2StarChampionshipLastFightTile;
class UPG2StarChampionshipStatsGrouped;
class UPG2StarChampionshipStatsUpgradeWidget;
class UPG2StarChampionshipUpcomingFightTile;
class UPG2TextBlock;
struct FStarChampionshipBoxer;

/**
 * The star championship: who isn't in it chooses a boxer, who is makes him better and sees how he does. The server has
 * the last word on all of that, so the screen waits for it.
 */
UCLASS()
class UPG2StarChampionshipMainWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2NavBarWidget* StarChampNavBarRef;
	UPROPERTY() UPG2StarChampionshipBoxerScreenWidget* BoxerScreenWidget;
	UPROPERTY() UWidget* CurrentPlaceRef;
	UPROPERTY() UPG2TextBlock* CurrentPlaceTextRef;
	UPROPERTY() UPG2Button* RulesButton;
	UPROPERTY() UPG2TextBlock* RulesTextRef;

	/** Before joining. */
	UPROPERTY() UWidget* JoinRef;
	UPROPERTY() UPG2StarChampionshipEnterScreen* EnterScreen;
	UPROPERTY() UPG2StarChampionshipBoxerListWidget* BoxerListWidget;
	UPROPERTY() UPG2StarChampionshipStatsGrouped* StatsGroupedWidget;

	/** And then. */
	UPROPERTY() UWidget* ParticipantRef;
	UPROPERTY() UPG2StarChampionshipStatsUpgradeWidget* BoxerStatsUpgradeWidget;
	UPROPERTY() UPG2StarChampionshipInfoTile* InfoTileWidget;
	/** In its place until the first round. */
	UPROPERTY() UWidget* TimerCanvas;
	UPROPERTY() UPG2TextBlock* RoundTimerTextRef;
	UPROPERTY() UPG2ControlTimerWidget* RoundTimer;
	UPROPERTY() UPG2StarChampionshipUpcomingFightTile* UpcomingFightWidget;
	UPROPERTY() UPG2StarChampionshipLastFightTile* LastFightTileWidget;

	/** While the server is asked. */
	UPROPERTY() UWidget* DimmImage;
	UPROPERTY() UWidget* LoaderImageRef;
	UPROPERTY() UWidgetAnimation* EnterAnimationRef;
	// clang-format on

	void RefreshScreen();
	void RefreshTokens();
	/** Another fight is due. */
	void RestartRoundProcessing();
	/** Nothing can be touched. */
	void SetWaiting(bool bWaiting);

	UFUNCTION()
	void OnBackButtonRealeased();
	/** The round comes in once more. */
	UFUNCTION()
	void OnEnterButtonRealeased();
	UFUNCTION()
	void OnRulesButtonRealeased();

protected:
	virtual void NativeOnInitialized() override;
	virtual void NativeDestruct() override;

private:
	enum class EMenuState
	{
		None,
		Joining,
		Participant,
		Eliminated
	};

	EMenuState MenuState = EMenuState::None;

	UPG2ControllerStarChampionshipMaster& GetMaster() const;
	UPG2ControllerStarChampionship& GetOpenClass() const;
	void ShowNavigation() const;
	void ShowPlace() const;
	void ShowParticipantLayout(bool bEnters);
	void ShowBoxer(const FStarChampionshipBoxer& Boxer);
	/** Once, when there are any. */
	void ShowRewards();
};
