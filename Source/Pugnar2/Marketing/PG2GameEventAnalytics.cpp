#include "Marketing/PG2GameEventAnalytics.h"

namespace
{
/** What becomes of a parameter. */
enum class EValue : uint8
{
	Text,
	LowerText,
	/** A text, only when there is one. */
	Given,
	Number,
	/** Counts from 1 what the game counts from 0. */
	NextNumber
};

struct FValueRow
{
	const TCHAR* Key;
	const TCHAR* Param;
	EValue Kind;
};

struct FEventRow
{
	EGameEvent EventId;
	const TCHAR* Name;
	/** Stands in the name, and then not among the values. */
	const TCHAR* NameParam = nullptr;
	/** All parameters go along as they are. */
	bool bAllParams = false;
	std::initializer_list<FValueRow> Values = {};
};

// clang-format off
const FEventRow EventRows[] = {
	{EGameEvent::Purchase, TEXT("[Store] IAP Microtransactions")},
	{EGameEvent::OfferTried, TEXT("[Store] IAP Special Offer"), nullptr, false, {{TEXT("Type Of Trial"), TEXT("TrialType"), EValue::Given}}},
	{EGameEvent::TrialStarted, TEXT("[Store] IAP Special Offer"), nullptr, false, {{TEXT("Type Of Trial"), TEXT("TrialType"), EValue::Given}}},
	{EGameEvent::CardPackOpened, TEXT("[Cards] Cards Drawing"), nullptr, false, {{TEXT("Reward"), TEXT("Reward"), EValue::Text}}},
	{EGameEvent::CardPackAnswered, TEXT("[Cards] Card Drawing Summary Popup"), nullptr, false, {{TEXT("Button Chosen"), TEXT("Button Chosen"), EValue::Given}}},
	{EGameEvent::LotteryCardTurned, TEXT("[Cards] Daily Lottery"), nullptr, false, {{TEXT("Day"), TEXT("Day"), EValue::NextNumber}, {TEXT("Luck"), TEXT("Luck"), EValue::Text}, {TEXT("Deck of cards"), TEXT("Deck of cards"), EValue::Text}, {TEXT("Used card"), TEXT("Used card"), EValue::Text}, {TEXT("Number of trials"), TEXT("Number of trials"), EValue::Number}}},
	{EGameEvent::LotteryCardsEarned, TEXT("[Ads] Watched reward video card"), nullptr, false, {{TEXT("CardType"), TEXT("CardType"), EValue::Text}, {TEXT("Count"), TEXT("Count"), EValue::Number}}},
	{EGameEvent::LotteryCardAnswered, TEXT("[Cards] Popup Repick"), nullptr, false, {{TEXT("Decision"), TEXT("Decision"), EValue::Given}}},
	{EGameEvent::MoreCardsAnswered, TEXT("[Cards] Popup More Cards"), nullptr, false, {{TEXT("Decision"), TEXT("Decision"), EValue::Given}}},
	{EGameEvent::LotteryCardsBought, TEXT("[Cards] Buy more cards")},
	{EGameEvent::StatisticRaised, TEXT("[Profile] Buying Stats %s"), TEXT("StatName"), false, {{TEXT("Stat Value"), TEXT("Stat Value"), EValue::Number}}},
	{EGameEvent::PerkSlotBought, TEXT("[Profile] Buying Perk Slot")},
	{EGameEvent::PerkBought, TEXT("[Profile] Buying Perk"), nullptr, false, {{TEXT("Type of bought perk"), TEXT("Type of bought perk"), EValue::Given}}},
	{EGameEvent::ItemBought, TEXT("[Profile] Buying %s"), TEXT("ItemType"), false, {{TEXT("Type"), TEXT("Type"), EValue::Given}}},
	{EGameEvent::HairBought, TEXT("[Profile] Buying Hairiness Sets"), nullptr, false, {{TEXT("Type"), TEXT("Type"), EValue::Given}}},
	{EGameEvent::SpecialItemBought, TEXT("[Profile] Buying Special Items"), nullptr, false, {{TEXT("Type"), TEXT("Type"), EValue::Given}}},
	{EGameEvent::CardPackKind, TEXT("[Profile] Buying Packs")},
	{EGameEvent::ChapterStars, TEXT("[Career] End Chapter %s"), TEXT("Chapter"), false, {{TEXT("Number of stars"), TEXT("Number of stars"), EValue::Text}}},
	{EGameEvent::FightWon, TEXT("[Ingame] Player Won Fight General"), nullptr, false, {{TEXT("Class of player"), TEXT("Class of player"), EValue::Text}, {TEXT("Rare item gloves"), TEXT("Rare item gloves"), EValue::Text}, {TEXT("Rare item trunks"), TEXT("Rare item trunks"), EValue::Text}, {TEXT("Rare item boots"), TEXT("Rare item boots"), EValue::Text}, {TEXT("Number of created player"), TEXT("Number of created player"), EValue::Number}}},
	{EGameEvent::FightLost, TEXT("[Ingame] Player Lost Fight General"), nullptr, false, {{TEXT("Class of player"), TEXT("Class of player"), EValue::Text}}},
	{EGameEvent::FightDrawn, TEXT("[Ingame] Player Tied Fight General")},
	{EGameEvent::FightWonByKnockout, TEXT("[Ingame] Player Won Fight by KO")},
	{EGameEvent::FightLostByKnockout, TEXT("[Ingame] Player Lost Fight by KO")},
	{EGameEvent::StoryFightStarted, TEXT("[Ingame] Start Fight Story")},
	{EGameEvent::StoryFightWon, TEXT("[Ingame] End Fight Story Won")},
	{EGameEvent::StoryFightLost, TEXT("[Ingame] End Fight Story Lost")},
	{EGameEvent::StoryFightDrawn, TEXT("[Ingame] End Fight Story Tied")},
	{EGameEvent::BossFightStarted, TEXT("[Ingame] Start Fight Story Boss in Chapter %s"), TEXT("Chapter")},
	{EGameEvent::BossFightWon, TEXT("[Ingame] Won Fight Story Boss in Chapter %s"), TEXT("Chapter")},
	{EGameEvent::SpecialFightStarted, TEXT("[Ingame] Start Fight Reward")},
	{EGameEvent::SpecialFightWon, TEXT("[Ingame] End Fight Reward Won")},
	{EGameEvent::SpecialFightLost, TEXT("[Ingame] End Fight Reward Lost")},
	{EGameEvent::SpecialFightDrawn, TEXT("[Ingame] End Fight Reward Tied")},
	{EGameEvent::OnlineFightWon, TEXT("[Ingame] Player Won PvP Fight")},
	{EGameEvent::OnlineFightLost, TEXT("[Ingame] Player Lost PvP Fight")},
	{EGameEvent::OnlineFightDrawn, TEXT("[Ingame] Player Tied PvP Fight")},
	{EGameEvent::OpponentFound, TEXT("[Ingame] Start Fight PvP Success"), nullptr, true},
	{EGameEvent::GhostFound, TEXT("[Ingame] Start Fight PvP Success with ghost"), nullptr, true},
	{EGameEvent::SearchCancelled, TEXT("[Ingame] Player Canceled PvP Fight"), nullptr, true},
	{EGameEvent::ConnectionLost, TEXT("[Ingame] Multiplayer lost connection")},
	{EGameEvent::OnlineFightWonByKnockout, TEXT("[Ingame] Player Won PvP Fight by KO")},
	{EGameEvent::OnlineFightLostByKnockout, TEXT("[Ingame] Player Lost PvP Fight by KO")},
	{EGameEvent::FriendInvited, TEXT("[Ingame] Player Start PvP Fight with Friend")},
	{EGameEvent::FriendFightWon, TEXT("[Ingame] Player Won PvP Fight with Friend")},
	{EGameEvent::FriendFightLost, TEXT("[Ingame] Player Lost PvP Fight with Friend")},
	{EGameEvent::FriendFightDrawn, TEXT("[Ingame] Player Tied PvP Fight with Friend")},
	{EGameEvent::FriendFightCancelled, TEXT("[Ingame] Player Canceled PvP Fight with Friend"), nullptr, true},
	{EGameEvent::FriendFightFound, TEXT("[Ingame] Start Fight PvP Success with Friend"), nullptr, true},
	{EGameEvent::LeagueFight, TEXT("[Ingame] PvP Mode"), nullptr, false, {{TEXT("Type of player"), TEXT("Type of player"), EValue::Text}, {TEXT("Type of league"), TEXT("Type of league"), EValue::Text}}},
	{EGameEvent::WinsInRow, TEXT("[Ingame] Player Won %s fights in a session"), TEXT("Number of fights")},
	{EGameEvent::LossesInRow, TEXT("[Ingame] Player Lost %s fights in a session"), TEXT("Number of fights")},
	{EGameEvent::AchievementReached, TEXT("[Achievement] %s"), TEXT("Achievement name")},
	{EGameEvent::EnergyVideo, TEXT("[Ads] Watched reward video energy")},
	{EGameEvent::CardVideo, TEXT("[Ads] Watched reward video card")},
	{EGameEvent::MapVideo, TEXT("[Ads] Watched MainMapCurrency ad")},
	{EGameEvent::BoostVideo, TEXT("[Ads] Watched Ingame Boosts ad")},
	{EGameEvent::StandUpVideo, TEXT("[Ads] Watched Ingame Instant Stand Up ad")},
	{EGameEvent::StrengthVideo, TEXT("[Ads] Watched Gym Stats Strength Add by ad")},
	{EGameEvent::StaminaVideo, TEXT("[Ads] Watched Gym Stats Stamina Add by ad")},
	{EGameEvent::SpeedVideo, TEXT("[Ads] Watched Gym Stats Speed Add by ad")},
	{EGameEvent::HealthVideo, TEXT("[Ads] Watched Gym Stats Health Add by ad")},
	{EGameEvent::SpecialMovesBeforeFight, TEXT("[Boxers Presentation] Enter SpecialMove Section")},
	{EGameEvent::SecondLessonStarted, TEXT("[Career] Start Stage 01")},
	{EGameEvent::FirstStepsDone, TEXT("[Career] End Stage 01")},
	{EGameEvent::CreatorEntered, TEXT("[Profile] Fighter Creator Enter"), nullptr, true},
	{EGameEvent::CreatorRace, TEXT("[Profile] Fighter Creator Race Choice"), nullptr, true},
	{EGameEvent::CreatorClass, TEXT("[Profile] Fighter Creator Class %s"), TEXT("Class")},
	{EGameEvent::CreatorFace, TEXT("[Profile] Fighter Creator Face"), nullptr, true},
	{EGameEvent::CreatorItems, TEXT("[Profile] Fighter Creator Hairstyles"), nullptr, true},
	{EGameEvent::CreatorHair, TEXT("[Profile] Fighter Creator Hairstyles %s"), TEXT("Item"), false, {{TEXT("Type of item"), TEXT("Type of item"), EValue::Text}}},
	{EGameEvent::CreatorCountry, TEXT("[Profile] Fighter Creator Boxer Information"), nullptr, true},
	{EGameEvent::CreatorReward, TEXT("[Profile] Fighter Creator Reward"), nullptr, true},
	{EGameEvent::CreatorName, TEXT("[Profile] Fighter Creator Boxer Name"), nullptr, true},
	{EGameEvent::VipLevel, TEXT("[Profile] Vip account lvl %s"), TEXT("VipLevel"), true},
	{EGameEvent::RoundEnded, TEXT("[Ingame] End of round %s"), TEXT("RoundIndex"), true},
	{EGameEvent::OfferwallOpened, TEXT("[Ads] Offerwall")},
	{EGameEvent::CoinsMultiplied, TEXT("[ADS] Click on double coins on postfight")},
	{EGameEvent::MinigamePlayed, TEXT("[Gym] %s Minigame"), TEXT("MinigameType"), true},
	{EGameEvent::KnockdownGame, TEXT("[Ingame] KD minigame lvl %s"), TEXT("Minigame Level"), true},
	{EGameEvent::MinigameUnlocked, TEXT("[Gym] Unlock %s Minigame"), TEXT("MinigameType"), true},
	{EGameEvent::FirstFightStarted, TEXT("[Career] Start stage 0")},
	{EGameEvent::FirstFightRound1Ended, TEXT("[Career] End stage 0 Round 1")},
	{EGameEvent::FirstFightRound2Ended, TEXT("[Career] End stage 0 Round 2")},
	{EGameEvent::FirstFightEnded, TEXT("[Career] End stage 0"), nullptr, true},
	{EGameEvent::BoostShopLesson, TEXT("[Context tutorial] BoostShop")},
	{EGameEvent::KnockdownLesson, TEXT("[Context tutorial] KD")},
	{EGameEvent::StaminaLesson, TEXT("[Context tutorial] Stamina")},
	{EGameEvent::SocialLogin, TEXT("[Social] Facebook Check in")},
	{EGameEvent::FriendsInvited, TEXT("[Social] Player Invited Friend")},
	{EGameEvent::GiftSent, TEXT("[Social] Sending Gifts"), nullptr, true},
	{EGameEvent::FriendsEntered, TEXT("[Social] Enter to friends Section")},
	{EGameEvent::SalesEntered, TEXT("[Menu] Enter to Sales Section")},
	{EGameEvent::SaleBought, TEXT("[Profile] Buying Sales  "), nullptr, true},
	{EGameEvent::MapEntered, TEXT("[MENU] Entered to Main Map")},
	{EGameEvent::StageEntered, TEXT("[MENU] Entered to Stage")},
	{EGameEvent::FightOffered, TEXT("[MENU] Entered to Boxer Presentation")},
	{EGameEvent::PostFightEntered, TEXT("[MENU] Entered to Post Fight")},
	{EGameEvent::HubEntered, TEXT("[MENU] Entered to Main Hub")},
	{EGameEvent::StoreEntered, TEXT("[MENU] Entered to Store Main")},
	{EGameEvent::CoinPacksEntered, TEXT("[MENU] Entered to Soft Currency Packs ")},
	{EGameEvent::DiamondPacksEntered, TEXT("[MENU] Entered to Hard Currency Packs")},
	{EGameEvent::CardPacksEntered, TEXT("[MENU] Entered to Random Packs")},
	{EGameEvent::CustomizationEntered, TEXT("[MENU] Entered to Customization main")},
	{EGameEvent::ClothesEntered, TEXT("[MENU] Entered to Gear")},
	{EGameEvent::SpecialItemsEntered, TEXT("[MENU] Entered to Special Items")},
	{EGameEvent::TattoosEntered, TEXT("[MENU] Entered to Tattoos")},
	{EGameEvent::HairEntered, TEXT("[MENU] Entered to Hairiness")},
	{EGameEvent::GymEntered, TEXT("[MENU] Entered to Gym")},
	{EGameEvent::StatisticsEntered, TEXT("[MENU] Entered to Stats")},
	{EGameEvent::SpecialMovesEntered, TEXT("[MENU] Entered to Special Moves")},
	{EGameEvent::LotteryEntered, TEXT("[MENU] Entered to Lottery Main")},
	{EGameEvent::LotteryShopEntered, TEXT("[MENU] Entered Buy More Cards")},
	{EGameEvent::VipEntered, TEXT("[MENU] Entered to VIP details")},
	{EGameEvent::OffersEntered, TEXT("[MENU] Entered to Stats")},
	{EGameEvent::AddressLost, TEXT("[Ingame] Multiplayer NAT disconnect")},
	{EGameEvent::FightGivenUp, TEXT("[Ingame] Surrender fight")},
	{EGameEvent::OnlineOpponent, TEXT("[Ingame] End PVP Fight"), nullptr, false, {{TEXT("Type of player"), TEXT("Type of player"), EValue::Text}}},
	{EGameEvent::FriendOpponent, TEXT("[Ingame] End PVP Fight with Friend"), nullptr, false, {{TEXT("Type of player"), TEXT("Type of player"), EValue::Text}}},
	{EGameEvent::SkinsEntered, TEXT("[MENU] Entered to Skins")},
	{EGameEvent::BoxerBought, TEXT("[Profile] Buying Skins"), nullptr, false, {{TEXT("Type of bought skin"), TEXT("Type of bought skin"), EValue::LowerText}}},
	{EGameEvent::BoxerWorn, TEXT("[Profile] Equipping Skins"), nullptr, false, {{TEXT("Type of equipped skin"), TEXT("Type of equipped skin"), EValue::LowerText}}},
	{EGameEvent::SeasonEndShown, TEXT("[Popup] Entered Leaderboard Season End Popup")},
	{EGameEvent::SeasonReward, TEXT("[Popup] Reward after reset of leaderboards"), nullptr, false, {{TEXT("Ended group"), TEXT("Ended group"), EValue::LowerText}}},
	{EGameEvent::SuggestionsSkipped, TEXT("[Profile] Click Next in Pre Boxers Presentation without purchase")},
	{EGameEvent::TournamentOpponentFound, TEXT("[Ingame] Start Fight PvP Success"), nullptr, true},
	{EGameEvent::TournamentGhostFound, TEXT("[Ingame] Start Fight PvP Success with ghost"), nullptr, true},
	{EGameEvent::TournamentSearchCancelled, TEXT("[Ingame] Player Canceled PvP Fight"), nullptr, true},
	{EGameEvent::TournamentEntered, TEXT("[MENU] Entered to Tournament")},
	{EGameEvent::TournamentAnswered, TEXT("[Popup] Join the tournament"), nullptr, false, {{TEXT("Decision"), TEXT("Decision"), EValue::LowerText}}},
	{EGameEvent::ArcadeTournamentAnswered, TEXT("[Popup] Join the alternative tournament"), nullptr, false, {{TEXT("Decision"), TEXT("Decision"), EValue::LowerText}}},
	{EGameEvent::TournamentStandings, TEXT("[MENU] Click on Leaderboards in Tournaments")},
	{EGameEvent::TournamentFightStarted, TEXT("[Tournaments] Player start fight in tournament"), nullptr, true},
	{EGameEvent::TournamentReward, TEXT("[Tournaments] Player claimed reward in tournament"), nullptr, false, {{TEXT("Group"), TEXT("RewardGroup"), EValue::LowerText}}},
	{EGameEvent::SubscriptionReward, TEXT("[Profile] Subscription Rewards Claimed"), nullptr, false, {{TEXT("Type"), TEXT("Type"), EValue::LowerText}, {TEXT("Day"), TEXT("Day"), EValue::LowerText}}},
};
// clang-format on

void AddValue(TMap<FString, FString>& Values, const FValueRow& Row, const FGameEventParams& Params)
{
	if (Row.Kind == EValue::Given && !Params.Find(Row.Param))
		return;
	FString Value = Params.GetText(Row.Param);
	if (Row.Kind == EValue::LowerText)
		Value = Value.ToLower();
	else if (Row.Kind == EValue::Number)
		Value = Params.GetNumber(Row.Param);
	else if (Row.Kind == EValue::NextNumber)
		Value = FString::FromInt(FCString::Atoi(*Params.GetNumber(Row.Param)) + 1);
	Values.Add(Row.Key, Value);
}

/** Texts under their own names, from the first values that are empty. */
FDesignEvent MakeEvent(const TCHAR* Name, const FGameEventParams& Params, std::initializer_list<const TCHAR*> Texts)
{
	FDesignEvent Event{.Name = Name};
	for (const TCHAR* Text : Texts)
		Event.Values.Add(Text, Params.GetText(Text));
	return Event;
}
}

const FGameEventParam* FGameEventParams::Find(const FName& Name) const
{
	return Params.FindByPredicate([&Name](const FGameEventParam& Param) { return Param.Name == Name; });
}

FString FGameEventParams::GetText(const FName& Name) const
{
	const FGameEventParam* Param = Find(Name);
	return Param ? Param->StringValue : FString();
}

FString FGameEventParams::GetNumber(const FName& Name) const
{
	const FGameEventParam* Param = Find(Name);
	return FString::FromInt(Param ? Param->IntValue : 0);
}

TMap<FString, FString> FGameEventParams::GetCommonValues() const
{
	TMap<FString, FString> Values;
	for (const TCHAR* Name : {TEXT("PlayerLevel"), TEXT("NumberOfFights"), TEXT("NumberOfMicrotransactions")})
	{
		if (Find(Name))
			Values.Add(Name, GetNumber(Name));
	}
	return Values;
}

TArray<FDesignEvent> DescribeGameEvent(EGameEvent EventId, const FGameEventParams& Params)
{
	for (const FEventRow& Row : EventRows)
	{
		if (Row.EventId != EventId)
			continue;
		FDesignEvent Event{.Name = Row.Name, .Values = Params.GetCommonValues()};
		if (Row.bAllParams)
		{
			for (const FGameEventParam& Param : Params.Params)
				Event.Values.Add(Param.Name.ToString(), Param.StringValue);
		}
		for (const FValueRow& Value : Row.Values)
			AddValue(Event.Values, Value, Params);
		if (Row.NameParam)
		{
			Event.Name = Event.Name.Replace(TEXT("%s"), *Params.GetText(Row.NameParam));
			Event.Values.Remove(Row.NameParam);
		}
		TArray<FDesignEvent> Events = {Event};
		// A place for a perk is bought with the perk that fills it.
		if (EventId == EGameEvent::PerkSlotBought)
			Events.Append(DescribeGameEvent(EGameEvent::PerkBought, Params));
		return Events;
	}
	return {};
}

TArray<FDesignEvent> DescribeFightStart(const FGameEventParams& Params)
{
	FDesignEvent General = MakeEvent(TEXT("[Ingame] Start Fight General"), Params,
		{TEXT("Type of fight"), TEXT("Class of player"), TEXT("Rare item gloves"), TEXT("Rare item trunks"),
			TEXT("Rare item boots")});
	General.Values.Append(Params.GetCommonValues());
	General.Values.Add(TEXT("Number of created player"), Params.GetNumber(TEXT("Number of created player")));
	return {General,
		{TEXT("[Ingame] Start Fight General Gloves"), {{TEXT("Type of Gloves"), Params.GetText(TEXT("Item gloves"))}}},
		{TEXT("[Ingame] Start Fight General Trunks"), {{TEXT("Type of Trunks"), Params.GetText(TEXT("Item trunks"))}}},
		{TEXT("[Ingame] Start Fight General Shoes"), {{TEXT("Type of Shoes"), Params.GetText(TEXT("Item Boots"))}}}};
}

TArray<FDesignEvent> DescribeFightEnd(const FGameEventParams& Params)
{
	const auto GetCount = [&Params](const TCHAR* Name) { return FCString::Atoi(*Params.GetText(Name)); };
	TArray<FDesignEvent> Events = {
		MakeEvent(TEXT("[Ingame] End Fight General Part 1"), Params,
			{TEXT("Result of fight"), TEXT("Thrown Jab"), TEXT("Thrown Hook"), TEXT("Thrown Uppercut"),
				TEXT("Thrown Body"), TEXT("Hit Jab"), TEXT("Hit Hook"), TEXT("Hit Uppercut"), TEXT("Hit Body"),
				TEXT("Missed Jab"), TEXT("Missed Hook"), TEXT("Missed Uppercut"), TEXT("Missed Body")}),
		MakeEvent(TEXT("[Ingame] End Fight General Part 2"), Params,
			{TEXT("Parry succeeded"), TEXT("Parry failed"), TEXT("Super Focus used"), TEXT("Number of rounds"),
				TEXT("Number of blocks"), TEXT("Duration of block"), TEXT("Number of haymakers"),
				TEXT("Number of dashes"), TEXT("Number of sidesteps")}),
		MakeEvent(TEXT("[Ingame] End Fight General Part 3"), Params,
			{TEXT("Missed Jab by physics"), TEXT("Missed Hook by physics"), TEXT("Missed Uppercut by physics"),
				TEXT("Missed Body by physics")})};
	Events[0].Values.Append(Params.GetCommonValues());
	Events[1].Values.Add(TEXT("Perfect dodge"), Params.GetText(TEXT("Dodge succeeded")));
	Events[1].Values.Add(TEXT("Basic dodge"), Params.GetText(TEXT("Dodge failed")));
	if (GetCount(TEXT("Special Moves Count")) > 0)
	{
		FDesignEvent& Moves = Events.Add_GetRef({TEXT("[Ingame] End Fight General Special Move")});
		const FString Move = Params.GetText(TEXT("Special Move Type"));
		for (const TCHAR* Part : {TEXT("01"), TEXT("02"), TEXT("03")})
			Moves.Values.Add(
				Move + TEXT("_") + Part, Params.GetText(*(FString(TEXT("Special Moves ")) + Part + TEXT(" Count"))));
	}
	if (GetCount(TEXT("Super Focus used")) > 0)
		Events.Add({TEXT("[Ingame] End Fight General Focus")});
	if (GetCount(TEXT("Boost Used")) > 0)
		Events.Add({TEXT("[Ingame] End Fight General Boost")});
	return Events;
}
