#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2StarChampionshipLastFightTile.generated.h"

class UPG2Image;
class UPG2PlayerProfile;
class UPG2StarChampionshipStatsGrouped;
class UPG2TextBlock;
class UWidgetSwitcher;
struct FPG2StarChampionshipFightResult;

/**
 * The last fight in the star championship, and who that opponent is. The server is asked for him. Without a fight it
 * says why there is none.
 */
UCLASS()
class UPG2StarChampionshipLastFightTile : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2TextBlock* TitleTextBlock;
	/** The words, or the fight. */
	UPROPERTY() UWidgetSwitcher* ContentSwitcher;
	UPROPERTY() UPG2TextBlock* TitleWaitTextBlock;
	UPROPERTY() UPG2TextBlock* MatchResultTextBlockRef;
	UPROPERTY() UPG2Image* MatchResultBGImageRef;
	UPROPERTY() UPG2Image* BoxerImageRef;
	UPROPERTY() UPG2TextBlock* BoxerNameTextBlock;
	UPROPERTY() UPG2TextBlock* FightRecordTextBlockRef;
	UPROPERTY() UPG2StarChampionshipStatsGrouped* StatsRef;
	UPROPERTY() UPG2Button* FightRecordButton;
	// clang-format on

	/** "WIN" and the like, and its colour. */
	static void ShowResult(int32 Result, UPG2TextBlock* Text, UPG2Image* Background);

	void ShowWaitText(bool bEliminated);
	void ShowLastFight(const FPG2StarChampionshipFightResult& Fight);
	UFUNCTION()
	void OnFightsRecordReleased();

protected:
	virtual void NativeOnInitialized() override;
	virtual void NativeTick(const FGeometry& MyGeometry, float InDeltaTime) override;

private:
	int32 OpponentId = 0;
	/** Seconds until the server is asked again; 0 when it isn't. */
	float RetryCountdown = 0.0f;
	float RetryPause = 0.5f;

	void RequestOpponentProfile();
	void OnOpponentProfileLoaded(UPG2PlayerProfile* Profile, bool bSuccess);
};
