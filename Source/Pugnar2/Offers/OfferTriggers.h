#pragma once

#include "CoreMinimal.h"
#include "OfferTriggers.generated.h"

/** Where, and on what occasion, the player may be offered something. The settings know most of them by their names. */
UENUM()
enum class EOfferTrigger : uint8
{
	CareerMap,
	ChapterSelect,
	CareerEvents,
	CareerNightMap,
	CareerNightChapterSelect,
	CareerNightEvents,
	CareerNightMapStageUnlocked,
	Customization,
	Gym,
	DailyTasks,
	Tournament,
	LotteryEnter,
	LotteryNoCards,
	CareerMapTutorial,
	CareerMapStageUnlocked,
	Interstitial,
	NoAdsStoreButton,
	AppLaunch,
	OffersAggregator,
	FighterCreator,
	BeforeTutorial,
	MainMenu,
	TileTutorials,
	/** The boxing nights: on coming there, each night, and each that was won. */
	BN,
	BN1,
	BN2,
	BN3,
	BN4,
	BN5,
	BN6,
	BN1Win,
	BN2Win,
	BN3Win,
	BN4Win,
	BN5Win,
	BN6Win,
	LiveOpsMainScreen,
	Deeplink,
	SeasonThemeBlackFriday,
	OnlineFight,
	PlayerProfile,
	BoxingPass,
	// Nothing is offered here but what the player asks for.
	StarChampionship,
	RoadToGlory,
	Count
};
