#pragma once

#include "Object/DynamicDelegate.h"
#include "UMG/Common/PG2UserWidget.h"
#include "World/TimerManager.h"
#include "PG2PostFightWidget.generated.h"

class UCanvasPanel;
class UPG2BoxingNightTutorial;
class UPG2Button;
class UPG2Image;
class UPG2PostFightRankingWidget;
class UPG2PostFightSmallReward;
class UPG2RhomboidButtonWidget;
class UPG2TextBlock;
class UPG2UMGSpecialFXWidget;
class UTWHUDObject;
class UVerticalBox;
class UWidgetAnimation;
struct FPostFightSummaryData;

DECLARE_DYNAMIC_MULTICAST_DELEGATE(FPG2OnPostFightAnimationFinished);

/** What a fight brought: the result, how it was fought, and the rewards, which count up. */
UCLASS()
class UPG2PostFightWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2Button* NextButtonRef;
	UPROPERTY() UPG2TextBlock* NextButtonTextRef;
	UPROPERTY() UPG2Image* BackgroundImageRef;
	UPROPERTY() UPG2TextBlock* VictoryTextRef;
	UPROPERTY() UWidget* StarCanvasPanelRef;
	UPROPERTY() UPG2TextBlock* FightStatisticsHeaderTextRef;
	UPROPERTY() UVerticalBox* StatLinesVerticalBoxRef;
	UPROPERTY() UPG2TextBlock* FightAwardsHeaderTextRef;
	UPROPERTY() UWidget* CoinsRef;
	UPROPERTY() UPG2TextBlock* AllCoinsValueTextRef;
	UPROPERTY() UPG2TextBlock* CoinsMultiplierTextRef;
	UPROPERTY() UPG2TextBlock* CoinsMultiplierPercentBoostTextRef;
	// More of them for a video, and what came of it.
	UPROPERTY() UWidget* CoinsMultiplierElementsCanvasPanelRef;
	UPROPERTY() UPG2RhomboidButtonWidget* CoinMultiplyForAdButtonRef;
	UPROPERTY() UPG2TextBlock* CoinMultiplierInfoTextRef;
	// What a series of wins has added.
	UPROPERTY() UPG2Button* WinStreakButtonRef;
	UPROPERTY() UPG2TextBlock* WinStreakPercentValueTextRef;
	UPROPERTY() UPG2TextBlock* WinStreakXpValueTextRef;
	// What the club adds to both, or would add.
	UPROPERTY() UWidget* BoxingClubRef;
	UPROPERTY() UPG2TextBlock* BoxingClubInfoTextRef;
	UPROPERTY() UPG2TextBlock* BoxingClubCoinValueTextRef;
	UPROPERTY() UPG2TextBlock* BoxingClubXpValueTextRef;
	UPROPERTY() UPG2Button* GoToSubscriptionButtonRef;
	UPROPERTY() UWidget* RTGButtonRef;
	/** Points on the road to glory. */
	UPROPERTY() UPG2TextBlock* RTGPtsRef;
	/** What they become with the boxer. */
	UPROPERTY() UPG2TextBlock* RTGNameTextRef;
	UPROPERTY() UVerticalBox* SmallRewardsVerticalBoxRef;
	UPROPERTY() TArray<UPG2PostFightSmallReward*> SmallRewards;
	UPROPERTY() UWidget* MainRewardCanvasPanelRef;
	/** Leads to the player's things, when it is one of them. */
	UPROPERTY() UPG2Button* RewardButtonRef;
	UPROPERTY() UPG2Image* MainRewardImageRef;
	UPROPERTY() UPG2TextBlock* MainRewardTextRef;
	/** After an online fight. */
	UPROPERTY() UWidget* OnlineFightPanelRef;
	UPROPERTY() UPG2PostFightRankingWidget* RegionalRankingRef;
	UPROPERTY() UPG2PostFightRankingWidget* GlobalRankingRef;
	UPROPERTY() UPG2UMGSpecialFXWidget* SpecialFXRef;
	UPROPERTY() UPG2BoxingNightTutorial* TutorialLayerRef;
	/** The way to the shop. Nothing else can be touched meanwhile. */
	UPROPERTY() UWidget* TutorialStepCanvasPanelRef;
	UPROPERTY() UPG2RhomboidButtonWidget* TutorialStepButtonRef;
	UPROPERTY() UWidgetAnimation* ShowAnimationRef;
	UPROPERTY() UWidgetAnimation* RewardsAnimationRef;
	UPROPERTY() UWidgetAnimation* StarAnimationRef;
	UPROPERTY() UWidgetAnimation* GlowAnimationRef;
	UPROPERTY() UWidgetAnimation* NextAnimationRef;
	// clang-format on

	UPROPERTY(BlueprintAssignable)
	FPG2OnPostFightAnimationFinished OnPostFightAnimationFinished;

	/** The host is the panel behind the widget. */
	void Setup(UTWHUDObject* InHudParent, const FPostFightSummaryData* InSummary);

	UFUNCTION()
	void NextClicked();
	UFUNCTION()
	void RewardItemClicked();
	UFUNCTION()
	void MultiplyCoinsClicked();
	UFUNCTION()
	void GoToSubscriptionClicked();
	/** Those that are added first show the first rewards. */
	UFUNCTION(BlueprintCallable)
	void AddSmallRewardReference(UPG2PostFightSmallReward* SmallRewardRef) { SmallRewards.AddUnique(SmallRewardRef); }
	UFUNCTION(BlueprintCallable)
	void PlayCheerOrBooDependingOnResult();
	UFUNCTION(BlueprintCallable)
	void AnimationOnBPFinished() { OnPostFightAnimationFinished.Broadcast(); }

protected:
	virtual void NativeOnInitialized() override;
	virtual void NativeConstruct() override;
	virtual void NativeDestruct() override;

private:
	UPROPERTY()
	UTWHUDObject* HudParent;
	/** The post-fight controller's. */
	const FPostFightSummaryData* Summary = nullptr;
	FTimerHandle FollowUpTimer;

	void ShowTitle();
	void ShowStatistics();
	void ShowCoins();
	/** With a video there are more of them. */
	void ShowCoinsName(int32 Multiplier);
	/** The message stands in the offer's place. */
	void OnMultiplyCoinsDecided(const TCHAR* Decision, const FString& Message);
	void ShowEventBonuses();
	void ShowSubscriptionBonus();
	void ShowMainReward();
	void ShowOnlineRankings();
	void ShowSmallRewards();
	/** Counts up to the amount. */
	void ShowReward(UPG2Image* Picture, UPG2TextBlock* Value, const FString& Reward, float Delay);
	void CountUp(UPG2TextBlock* Value, int32 Amount, float Delay);
	void SetupAndStartAnimations();
	/** The player has seen everything by now. */
	void FollowUp();
	/** Whoever has lost his first great fight learns where there is better gear. */
	bool TeachToShop();
	UFUNCTION()
	void ShopLessonTapped();
	/** Who leaves it goes on, as after a look at the results. */
	void OpenShop(int32 Section, const FString& Item);
};
