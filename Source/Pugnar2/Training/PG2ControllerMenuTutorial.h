#pragma once

#include "Career/PG2CareerTypes.h"
#include "Controllers/PG2Controller.h"
#include "PG2ControllerMenuTutorial.generated.h"

/** Which lessons the menus give a new player, and where. The members are named like their settings. */
UCLASS()
class UPG2ControllerMenuTutorial : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	/** Three numbers, as the screens understand them; -1 for one that isn't given. */
	using FPosition = TArray<int32>;

	// clang-format off
	UPROPERTY() bool LotteryPartBuyMoreCards = true;
	UPROPERTY() bool LotterySegment = true;
	UPROPERTY() bool ConditionSegment = true;
	UPROPERTY() bool SpecialMovesSegment = true;
	UPROPERTY() bool AddingExperienceSegment = true;
	UPROPERTY() bool UniqueItemSegment = true;
	UPROPERTY() bool PremiumItemSegment = true;
	UPROPERTY() bool RareItemSegment = true;
	UPROPERTY() bool FirstStageBeforeMap = true;
	UPROPERTY() bool FirstBoxersPresentationFightForced = true;
	UPROPERTY() int32 StarsNeededToShowTutorialFinishedPopup = 0;
	UPROPERTY() TArray<int32> PostFightDetailsPosition;
	UPROPERTY() TArray<int32> PostFightCoinsPosition;
	UPROPERTY() TArray<int32> PostFightExperiencePosition;
	UPROPERTY() TArray<int32> EventsScreenTutorialPosition;
	UPROPERTY() TArray<int32> EventsScreenRankingFightPosition;
	UPROPERTY() TArray<int32> EventsScreenBossFightPosition;
	UPROPERTY() TArray<int32> EventsScreenLegendaryFightPosition;
	UPROPERTY() TArray<int32> EventsScreenStoryPosition;
	UPROPERTY() TArray<int32> EventsScreenConditionsPosition;
	UPROPERTY() bool ParryPopupTutorialActive = true;
	UPROPERTY() bool SpecialMovePopupTutorialActive = true;
	UPROPERTY() bool SuperFocusPopupTutorialActive = true;
	UPROPERTY() TArray<int32> ParryPopupTargetEvent;
	UPROPERTY() TArray<int32> SpecialMovePopupTargetEvent;
	UPROPERTY() TArray<int32> SuperFocusPopupTargetEvent;
	UPROPERTY() int32 TutorialFinishedRewardAmount = 10;
	UPROPERTY() int32 StarsNeededToShowPrefightSuggestions = 0;
	// clang-format on
	TMap<ECareerEventType, FPosition> EventsScreenPositions;

	virtual void ReadConfig(const UPG2ControllerOnlineSettings& Settings) override;

	/** "2,5" is 2, 5, -1. */
	static FPosition ParsePosition(const FString& Text);
};
