#pragma once

#include "Core/String.h"

/**
 * What the game counts to foresee that a player leaves, unless the configuration says otherwise: for each event the
 * rules by which its occurrences are chosen and summed up. Misspelt values are spelt as the events send them.
 */
inline constexpr const TCHAR* ChurnCollectorDefaultRules = LR"RULES(
{
    'boxingNight_endFight': [{'filter': {}, 'agg': {'global': ['count']}}],
    'ads_watch': [
        {'filter': {'success': ['true'], 'type': ['Interstital']}, 'agg': {'global': ['count']}},
        {'filter': {'success': ['true'], 'type': ['RewardedVideo']}, 'agg': {'global': ['count']}}
    ],
    'ads_offerWatched': [{'filter': {}, 'agg': {'success': ['max']}}],
    'economy_currencyGiven': [
        {'filter': {'currency': ['Coins']}, 'agg': {'currentBalance': ['last']}},
        {'filter': {'currency': ['Diamonds']}, 'agg': {'currentBalance': ['last']}},
        {'filter': {}, 'agg': {'amount': ['max']}}
    ],
    'popup_Offer': [
        {'filter': {'paymentScheme': ['IAP']}, 'agg': {'global': ['count']}},
        {'filter': {'paymentScheme': ['IAP/RV']}, 'agg': {'global': ['count']}},
        {'filter': {'paymentScheme': ['IAP'], 'decision': ['Buy']}, 'agg': {'global': ['count']}},
        {'filter': {'paymentScheme': ['IAP/RV'], 'decision': ['BuyForRV']}, 'agg': {'global': ['count']}}
    ],
    'popup_dailyReward': [{'filter': {'decision': ['Claim']}, 'agg': {'global': ['count']}}],
    'popup_careerBoxingNight': [{'filter': {'decision': ['fight']}, 'agg': {'global': ['count']}}],
    'popup_lostBoxingNight': [
        {'filter': {'decision': ['retry']}, 'agg': {'global': ['count']}},
        {'filter': {'decision': ['exit']}, 'agg': {'global': ['count']}}
    ],
    'popup_careerPremiumStageEnter': [
        {'filter': {'decision': ['fight'], 'priceType': ['HC']}, 'agg': {'global': ['count']}},
        {'filter': {'decision': ['fight'], 'priceType': ['SC']}, 'agg': {'global': ['count']}},
        {'filter': {'decision': ['fight'], 'priceType': ['RV']}, 'agg': {'global': ['count']}}
    ],
    'menu_enterDaily': [{'filter': {}, 'agg': {'global': ['count']}, 'target': ['menu__global_count']}],
    'menu_enterGym': [{'filter': {}, 'agg': {'global': ['count']}, 'target': ['menu__global_count']}],
    'menu_enterFight': [{'filter': {}, 'agg': {'global': ['count']}, 'target': ['menu__global_count']}],
    'menu_enterCustomization': [{'filter': {}, 'agg': {'global': ['count']}, 'target': ['menu__global_count']}],
    'menu_enterLottery': [{'filter': {}, 'agg': {'global': ['count']}, 'target': ['menu__global_count']}],
    'menu_enterTournament': [{'filter': {}, 'agg': {'global': ['count']}, 'target': ['menu__global_count']}],
    'menu_enterLevel': [{'filter': {}, 'agg': {'global': ['count']}, 'target': ['menu__global_count']}],
    'menu_enterCondition': [{'filter': {}, 'agg': {'global': ['count']}, 'target': ['menu__global_count']}],
    'menu_enterShop': [{'filter': {}, 'agg': {'global': ['count']}, 'target': ['menu__global_count']}],
    'menu_enterFacebook': [{'filter': {}, 'agg': {'global': ['count']}, 'target': ['menu__global_count']}],
    'menu_enterOptions': [{'filter': {}, 'agg': {'global': ['count']}, 'target': ['menu__global_count']}],
    'menu_offerwall': [{'filter': {}, 'agg': {'global': ['count']}, 'target': ['menu__global_count']}],
    'menu_enterOffersAggregator': [{'filter': {}, 'agg': {'global': ['count']}, 'target': ['menu__global_count']}],
    'menu_enterCareer': [{'filter': {}, 'agg': {'global': ['count']}, 'target': ['menu__global_count']}],
    'menu_enterBoxingNight': [{'filter': {}, 'agg': {'global': ['count']}, 'target': ['menu__global_count']}],
    'menu_enterTutorials': [{'filter': {}, 'agg': {'global': ['count']}, 'target': ['menu__global_count']}],
    'menu_enterTutorial1': [{'filter': {}, 'agg': {'global': ['count']}, 'target': ['menu__global_count']}],
    'menu_enterTutorial2': [{'filter': {}, 'agg': {'global': ['count']}, 'target': ['menu__global_count']}],
    'menu_enterTutorial3': [{'filter': {}, 'agg': {'global': ['count']}, 'target': ['menu__global_count']}],
    'menu_enterTutorial4': [{'filter': {}, 'agg': {'global': ['count']}, 'target': ['menu__global_count']}],
    'menu_enterTutorial5': [{'filter': {}, 'agg': {'global': ['count']}, 'target': ['menu__global_count']}],
    'menu_backFromCareerMap': [{'filter': {}, 'agg': {'global': ['count']}, 'target': ['menu__global_count']}],
    'tasks_claimReward': [{'filter': {}, 'agg': {'global': ['count']}}],
    'career_statsBoost': [{'filter': {'decision': ['True']}, 'agg': {'global': ['count']}}],
    'career_startFight': [{'filter': {}, 'agg': {'global': ['count']}}],
    'segmentation_sessionStart': [{'filter': {}, 'agg': {'global': ['count']}}],
    'career_giveUp': [{'filter': {}, 'agg': {'currentFight': ['max', 'avg'], 'round': ['max', 'avg']}}],
    'condition_refill': [
        {'filter': {'refillType': ['FreeRefill', 'FreeFullRefill']}, 'agg': {'currentCondition': ['max', 'last']}},
        {'filter': {'refillType': ['Refill', 'FullRefill']}, 'agg': {'currentCondition': ['max', 'last']}},
        {'filter': {'refillType': ['WatchAdSuccess']}, 'agg': {'currentCondition': ['max', 'last']}}
    ],
    'profile_stageUnlock': [{'filter': {}, 'agg': {'unlockStage': ['last']}}],
    'lottery_cardsDrawing': [{'filter': {}, 'agg': {'global': ['count']}, 'target': ['lottery__global_count']}],
    'iap_info': [{'filter': {}, 'agg': {'Count': ['last'], 'USDSum': ['last'], 'USDSingle': ['max', 'last'], 'LocalSum': ['last'], 'LocalSingle': ['max', 'last']}}]
}
)RULES";
