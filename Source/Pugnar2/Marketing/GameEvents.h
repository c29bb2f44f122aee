#pragma once

#include "CoreMinimal.h"

/**
 * What UPG2ControllerGameEvents counts. Saved games and the settings of achievements know them by their numbers, so a
 * new one takes a free number.
 */
enum class EGameEvent : uint8
{
	Purchase = 0,
	CoinPackBought = 1,
	DiamondPackBought = 2,
	CardPackBought = 4,
	OfferTried = 5,
	TrialStarted = 6,
	CardPackOpened = 8,
	CardPackAnswered = 9,

	CoinsAdded = 11,
	GemsAdded = 12,

	LotteryCardTurned = 16,
	LotteryCardsEarned = 17,
	LotteryCardAnswered = 18,
	MoreCardsAnswered = 19,
	LotteryCardsBought = 20,

	StatisticRaised = 21,
	/** For condition, or for a statistic. */
	WaitSkipped = 22,
	SpecialMoveReady = 23,
	PerkSlotBought = 24,
	PerkBought = 25,
	ItemBought = 26,
	HairBought = 27,
	SpecialItemBought = 28,
	CardPackKind = 29,

	StageStarted = 30,
	StageEnded = 31,
	ChapterStars = 32,

	FightStarted = 34,
	FightWon = 35,
	FightLost = 36,
	FightDrawn = 37,
	FightEnded = 38,
	FightWonByKnockout = 39,
	FightLostByKnockout = 40,

	StoryFightStarted = 41,
	StoryFightWon = 42,
	StoryFightLost = 43,
	StoryFightDrawn = 44,
	BossFightStarted = 45,
	BossFightWon = 46,
	SpecialFightStarted = 47,
	SpecialFightWon = 48,
	SpecialFightLost = 49,
	SpecialFightDrawn = 50,

	OnlineFightStarted = 51,
	OnlineFightWon = 52,
	OnlineFightLost = 53,
	OnlineFightDrawn = 54,
	OnlineLossInRow = 55,
	OnlineWinInRow = 56,
	OpponentFound = 57,
	GhostFound = 58,
	SearchCancelled = 59,
	ConnectionLost = 60,
	OnlineFightWonByKnockout = 61,
	OnlineFightLostByKnockout = 62,
	FriendInvited = 63,
	FriendFightWon = 64,
	FriendFightLost = 65,
	FriendFightDrawn = 66,
	FriendFightWonByKnockout = 67,
	FriendFightLostByKnockout = 68,
	FriendFightCancelled = 69,
	FriendFightFound = 70,
	/** With the league. */
	LeagueFight = 71,

	/** These two say how many, the second and the third time. */
	WinsInRow = 72,
	LossesInRow = 73,

	AchievementReached = 74,
	FirstMenu = 76,

	/** Also with one of the next two. */
	EnergyVideo = 77,
	EnergyPointVideo = 78,
	FullEnergyVideo = 79,
	CardVideo = 80,
	MapVideo = 81,
	BoostVideo = 82,
	StandUpVideo = 83,
	StrengthVideo = 84,
	StaminaVideo = 85,
	SpeedVideo = 86,
	HealthVideo = 87,

	ChapterWinInRow = 89,
	ChapterLossInRow = 90,
	ChapterDrawInRow = 91,

	/** A fight of this kind begins: */
	RegularStageFight = 92,
	ChapterBossFight = 93,
	SpecialMovesBeforeFight = 96,

	SecondLessonStarted = 97,
	FirstStepsDone = 98,

	CreatorEntered = 99,
	CreatorRace = 100,
	CreatorClass = 101,
	CreatorFace = 102,
	CreatorItems = 103,
	CreatorHair = 104,
	CreatorCountry = 105,
	CreatorReward = 106,
	CreatorName = 107,

	SpecialMoveChosen = 110,
	SpecialMoveTrained = 111,
	/** In a row. */
	SameBoostChosen = 112,
	BoostsRerolled = 113,
	FightSettled = 114,
	VipLevel = 115,
	RoundEnded = 122,
	OfferwallOpened = 123,
	CoinsMultiplied = 125,
	MinigamePlayed = 126,
	KnockdownGame = 127,
	MinigameUnlocked = 128,

	FirstFightStarted = 129,
	FirstFightRound1Ended = 130,
	FirstFightRound2Ended = 131,
	FirstFightEnded = 132,

	BoostShopLesson = 133,
	KnockdownLesson = 134,
	StaminaLesson = 135,

	SocialLogin = 136,
	FriendsInvited = 137,
	GiftSent = 138,
	/** Since the game was started. */
	FightOfThisRun = 140,

	FriendsEntered = 141,
	SalesEntered = 142,
	SaleBought = 143,
	MapEntered = 144,
	StageEntered = 145,
	FightOffered = 146,
	PostFightEntered = 147,
	HubEntered = 148,
	StoreEntered = 149,
	CoinPacksEntered = 150,
	DiamondPacksEntered = 151,
	CardPacksEntered = 152,
	CustomizationEntered = 153,
	ClothesEntered = 154,
	SpecialItemsEntered = 155,
	TattoosEntered = 156,
	HairEntered = 157,
	GymEntered = 158,
	StatisticsEntered = 159,
	SpecialMovesEntered = 160,
	LotteryEntered = 161,
	LotteryShopEntered = 162,
	VipEntered = 163,
	OffersEntered = 164,

	AddressLost = 165,
	OnlineLossToBetter = 166,
	OnlineWinOverBetter = 167,
	FriendLossToBetter = 168,
	FriendWinOverBetter = 169,
	InvitationsEntered = 171,
	FightGivenUp = 172,
	/** What kind of player he was: */
	OnlineOpponent = 175,
	FriendOpponent = 176,
	SkinsEntered = 177,
	BoxerBought = 178,
	BoxerWorn = 179,
	SeasonEndShown = 180,
	SeasonReward = 181,
	SuggestionBought = 182,
	SuggestionWorn = 183,
	SuggestionsSkipped = 184,
	TournamentOpponentFound = 185,
	TournamentGhostFound = 186,
	TournamentSearchCancelled = 187,
	TournamentEntered = 188,
	TournamentAnswered = 189,
	ArcadeTournamentAnswered = 190,
	TournamentJoined = 191,
	TournamentStandings = 192,
	TournamentFightStarted = 193,
	TournamentFightEnded = 194,
	TournamentEnded = 195,
	TournamentReward = 196,
	SubscriptionReward = 198,
	VideoWatched = 199,
	/** Begins anew after a while without one. */
	FightSinceAdvert = 200,

	/** Nothing is counted. */
	None = 255
};
