#pragma once

#include "CoreMinimal.h"
#include "PG2AdsConfig.generated.h"

/** Where an advert comes between two screens. */
UENUM()
enum class EInterstisialPlacement : uint8
{
	EI_OnFirsMenuLaunch,
	EI_AfterFight,
	EI_AQATest
};

/** What the player gets for watching a video. */
UENUM()
enum class ERVPlacement : uint8
{
	ERV_PostFight,
	ERV_Recovery,
	ERV_RecoverySingle,
	ERV_RecoveryFull,
	ERV_Card,
	ERV_DoubleCoins,
	ERV_DailyReward,
	ERV_IngameBoost,
	ERV_MainMapCurrency,
	ERV_AQATest,
	ERV_GymStatsAddStrength,
	ERV_GymStatsAddStamina,
	ERV_GymStatsAddSpeed,
	ERV_GymStatsAddHealth,
	ERV_InstantStandUp,
	ERV_BaseStatsBossFightBoost,
	ERV_DoubleOfferReroll,
	ERV_OfferAd,
	ERV_TutorialSkip,
	ERV_BoxingNight,
	ERV_ShopMicropaymentsSC,
	ERV_ShopMicropaymentsHC,
	ERV_OnlineFightMenu,
	ERV_LiveEventHostFee,
	ERV_LiveEventSkipTask,
	ERV_LiveEventRefreshOffer,
	ERV_LiveEventDoubleReward,
	ERV_NewsBar,
	ERV_StarChampionship
};

/** When an advert may come between two screens. */
USTRUCT()
struct FAdsConfigInterstitials
{
	GENERATED_BODY()

	bool mainMenuOnFirstLoad = true;
	/** Below 1 the time that was played decides alone. */
	int32 afterXFights = 2;
	int32 activeAfterFinishingChapterX = 0;
	int32 activeAfterFinishingXFights = 3;
	int32 activeAfterXMinuteSessionTime = 0;
	int32 activeAfterXMinuteApplicationTime = 0;
	/** Has one ready before it is needed. */
	bool interstitial_tryPreload = false;
	/** Not over a fight. */
	bool interstitial_checkIngame = false;
};

/** How often a video may be watched for something, and how many seconds lie between two. */
struct FVideoRule
{
	bool bEnabled = true;
	int32 Max = 2;
	int32 Interval = 1800;
};

USTRUCT()
struct FAdsConfigVideo
{
	GENERATED_BODY()

	FVideoRule EnergyRecovery;
	FVideoRule EnergyRecoverySingle;
	FVideoRule EnergyRecoveryFull{.Max = 0};
	FVideoRule StoreButton;
	FVideoRule MainMapCurrency{.Max = 4, .Interval = 5400};
	FVideoRule InstantStandUp;
	FVideoRule GymStats{.Interval = 3600};
	int32 MainMapCurrencyValue = 1;
	int32 BoostsMax = 4;
	int32 BoostsMaxOnOneScreen = 1;
	int32 BoostsTriggerEachTime = 3;
	bool bOfferwallStoreButton = false;
	/** Statistics can be bought with diamonds, too. */
	bool bGymStatsHC = false;
	float GymStatsValue = 1.0f;
};

USTRUCT()
struct FAdsConfigPostFight
{
	GENERATED_BODY()

	bool PostFightAdsEnabled = false;
	bool ShowAdAfterWin = true;
	bool ShowAdEachFight = false;
	uint8 NumberofFightsToShowAd = 2;
	uint8 AdditionalRewardMultiplyer = 1;
	uint8 ButtonVisualPresetNumber = 1;
};
