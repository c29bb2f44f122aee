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
	uint8 EventId;
	const TCHAR* Name;
	/** Stands in the name, and then not among the values. */
	const TCHAR* NameParam = nullptr;
	/** All parameters go along as they are. */
	bool bAllParams = false;
	std::initializer_list<FValueRow> Values = {};
};

// clang-format off
const FEventRow EventRows[] = {
	{5, TEXT("[Store] IAP Special Offer"), nullptr, false, {{TEXT("Type Of Trial"), TEXT("TrialType"), EValue::Given}}},
	{6, TEXT("[Store] IAP Special Offer"), nullptr, false, {{TEXT("Type Of Trial"), TEXT("TrialType"), EValue::Given}}},
	{8, TEXT("[Cards] Cards Drawing"), nullptr, false, {{TEXT("Reward"), TEXT("Reward"), EValue::Text}}},
	{9, TEXT("[Cards] Card Drawing Summary Popup"), nullptr, false, {{TEXT("Button Chosen"), TEXT("Button Chosen"), EValue::Given}}},
	{14, TEXT("[Monetization] Soft currency action failed"), nullptr, false, {{TEXT("Missing amount"), TEXT("Amount"), EValue::Number}}},
	{15, TEXT("[Monetization] Hard currency action failed"), nullptr, false, {{TEXT("Missing amount"), TEXT("Amount"), EValue::Number}}},
	{16, TEXT("[Cards] Daily Lottery"), nullptr, false, {{TEXT("Day"), TEXT("Day"), EValue::NextNumber}, {TEXT("Luck"), TEXT("Luck"), EValue::Text}, {TEXT("Deck of cards"), TEXT("Deck of cards"), EValue::Text}, {TEXT("Used card"), TEXT("Used card"), EValue::Text}, {TEXT("Number of trials"), TEXT("Number of trials"), EValue::Number}}},
	{17, TEXT("[Ads] Watched reward video card"), nullptr, false, {{TEXT("CardType"), TEXT("CardType"), EValue::Text}, {TEXT("Count"), TEXT("Count"), EValue::Number}}},
	{18, TEXT("[Cards] Popup Repick"), nullptr, false, {{TEXT("Decision"), TEXT("Decision"), EValue::Given}}},
	{19, TEXT("[Cards] Popup More Cards"), nullptr, false, {{TEXT("Decision"), TEXT("Decision"), EValue::Given}}},
	{20, TEXT("[Cards] Buy more cards")},
	{21, TEXT("[Profile] Buying Stats %s"), TEXT("StatName"), false, {{TEXT("Stat Value"), TEXT("Stat Value"), EValue::Number}}},
	{24, TEXT("[Profile] Buying Perk Slot")},
	{25, TEXT("[Profile] Buying Perk"), nullptr, false, {{TEXT("Type of bought perk"), TEXT("Type of bought perk"), EValue::Given}}},
	{26, TEXT("[Profile] Buying %s"), TEXT("ItemType"), false, {{TEXT("Type"), TEXT("Type"), EValue::Given}}},
	{27, TEXT("[Profile] Buying Hairiness Sets"), nullptr, false, {{TEXT("Type"), TEXT("Type"), EValue::Given}}},
	{28, TEXT("[Profile] Buying Special Items"), nullptr, false, {{TEXT("Type"), TEXT("Type"), EValue::Given}}},
	{29, TEXT("[Profile] Buying Packs")},
	{32, TEXT("[Career] End Chapter %s"), TEXT("Chapter"), false, {{TEXT("Number of stars"), TEXT("Number of stars"), EValue::Text}}},
	{35, TEXT("[Ingame] Player Won Fight General"), nullptr, false, {{TEXT("Class of player"), TEXT("Class of player"), EValue::Text}, {TEXT("Rare item gloves"), TEXT("Rare item gloves"), EValue::Text}, {TEXT("Rare item trunks"), TEXT("Rare item trunks"), EValue::Text}, {TEXT("Rare item boots"), TEXT("Rare item boots"), EValue::Text}, {TEXT("Number of created player"), TEXT("Number of created player"), EValue::Number}}},
	{36, TEXT("[Ingame] Player Lost Fight General"), nullptr, false, {{TEXT("Class of player"), TEXT("Class of player"), EValue::Text}}},
	{37, TEXT("[Ingame] Player Tied Fight General")},
	{39, TEXT("[Ingame] Player Won Fight by KO")},
	{40, TEXT("[Ingame] Player Lost Fight by KO")},
	{41, TEXT("[Ingame] Start Fight Story")},
	{42, TEXT("[Ingame] End Fight Story Won")},
	{43, TEXT("[Ingame] End Fight Story Lost")},
	{44, TEXT("[Ingame] End Fight Story Tied")},
	{45, TEXT("[Ingame] Start Fight Story Boss in Chapter %s"), TEXT("Chapter")},
	{46, TEXT("[Ingame] Won Fight Story Boss in Chapter %s"), TEXT("Chapter")},
	{47, TEXT("[Ingame] Start Fight Reward")},
	{48, TEXT("[Ingame] End Fight Reward Won")},
	{49, TEXT("[Ingame] End Fight Reward Lost")},
	{50, TEXT("[Ingame] End Fight Reward Tied")},
	{52, TEXT("[Ingame] Player Won PvP Fight")},
	{53, TEXT("[Ingame] Player Lost PvP Fight")},
	{54, TEXT("[Ingame] Player Tied PvP Fight")},
	{57, TEXT("[Ingame] Start Fight PvP Success"), nullptr, true},
	{58, TEXT("[Ingame] Start Fight PvP Success with ghost"), nullptr, true},
	{59, TEXT("[Ingame] Player Canceled PvP Fight"), nullptr, true},
	{60, TEXT("[Ingame] Multiplayer lost connection")},
	{61, TEXT("[Ingame] Player Won PvP Fight by KO")},
	{62, TEXT("[Ingame] Player Lost PvP Fight by KO")},
	{63, TEXT("[Ingame] Player Start PvP Fight with Friend")},
	{64, TEXT("[Ingame] Player Won PvP Fight with Friend")},
	{65, TEXT("[Ingame] Player Lost PvP Fight with Friend")},
	{66, TEXT("[Ingame] Player Tied PvP Fight with Friend")},
	{69, TEXT("[Ingame] Player Canceled PvP Fight with Friend"), nullptr, true},
	{70, TEXT("[Ingame] Start Fight PvP Success with Friend"), nullptr, true},
	{71, TEXT("[Ingame] PvP Mode"), nullptr, false, {{TEXT("Type of player"), TEXT("Type of player"), EValue::Text}, {TEXT("Type of league"), TEXT("Type of league"), EValue::Text}}},
	{72, TEXT("[Ingame] Player Won %s fights in a session"), TEXT("Number of fights")},
	{73, TEXT("[Ingame] Player Lost %s fights in a session"), TEXT("Number of fights")},
	{74, TEXT("[Achievement] %s"), TEXT("Achievement name")},
	{77, TEXT("[Ads] Watched reward video energy")},
	{80, TEXT("[Ads] Watched reward video card")},
	{81, TEXT("[Ads] Watched MainMapCurrency ad")},
	{82, TEXT("[Ads] Watched Ingame Boosts ad")},
	{83, TEXT("[Ads] Watched Ingame Instant Stand Up ad")},
	{84, TEXT("[Ads] Watched Gym Stats Strength Add by ad")},
	{85, TEXT("[Ads] Watched Gym Stats Stamina Add by ad")},
	{86, TEXT("[Ads] Watched Gym Stats Speed Add by ad")},
	{87, TEXT("[Ads] Watched Gym Stats Health Add by ad")},
	{96, TEXT("[Boxers Presentation] Enter SpecialMove Section")},
	{97, TEXT("[Career] Start Stage 01")},
	{98, TEXT("[Career] End Stage 01")},
	{99, TEXT("[Profile] Fighter Creator Enter"), nullptr, true},
	{100, TEXT("[Profile] Fighter Creator Race Choice"), nullptr, true},
	{101, TEXT("[Profile] Fighter Creator Class %s"), TEXT("Class")},
	{102, TEXT("[Profile] Fighter Creator Face"), nullptr, true},
	{103, TEXT("[Profile] Fighter Creator Hairstyles"), nullptr, true},
	{104, TEXT("[Profile] Fighter Creator Hairstyles %s"), TEXT("Item"), false, {{TEXT("Type of item"), TEXT("Type of item"), EValue::Text}}},
	{105, TEXT("[Profile] Fighter Creator Boxer Information"), nullptr, true},
	{106, TEXT("[Profile] Fighter Creator Reward"), nullptr, true},
	{107, TEXT("[Profile] Fighter Creator Boxer Name"), nullptr, true},
	{115, TEXT("[Profile] Vip account lvl %s"), TEXT("VipLevel"), true},
	{122, TEXT("[Ingame] End of round %s"), TEXT("RoundIndex"), true},
	{123, TEXT("[Ads] Offerwall")},
	{124, TEXT("[ADS] Rewarded video tutorial reward")},
	{125, TEXT("[ADS] Click on double coins on postfight")},
	{126, TEXT("[Gym] %s Minigame"), TEXT("MinigameType"), true},
	{127, TEXT("[Ingame] KD minigame lvl %s"), TEXT("Minigame Level"), true},
	{128, TEXT("[Gym] Unlock %s Minigame"), TEXT("MinigameType"), true},
	{129, TEXT("[Career] Start stage 0")},
	{130, TEXT("[Career] End stage 0 Round 1")},
	{131, TEXT("[Career] End stage 0 Round 2")},
	{132, TEXT("[Career] End stage 0"), nullptr, true},
	{133, TEXT("[Context tutorial] BoostShop")},
	{134, TEXT("[Context tutorial] KD")},
	{135, TEXT("[Context tutorial] Stamina")},
	{136, TEXT("[Social] Facebook Check in")},
	{137, TEXT("[Social] Player Invited Friend")},
	{138, TEXT("[Social] Sending Gifts"), nullptr, true},
	{141, TEXT("[Social] Enter to friends Section")},
	{142, TEXT("[Menu] Enter to Sales Section")},
	{143, TEXT("[Profile] Buying Sales  "), nullptr, true},
	{144, TEXT("[MENU] Entered to Main Map")},
	{145, TEXT("[MENU] Entered to Stage")},
	{146, TEXT("[MENU] Entered to Boxer Presentation")},
	{147, TEXT("[MENU] Entered to Post Fight")},
	{148, TEXT("[MENU] Entered to Main Hub")},
	{149, TEXT("[MENU] Entered to Store Main")},
	{150, TEXT("[MENU] Entered to Soft Currency Packs ")},
	{151, TEXT("[MENU] Entered to Hard Currency Packs")},
	{152, TEXT("[MENU] Entered to Random Packs")},
	{153, TEXT("[MENU] Entered to Customization main")},
	{154, TEXT("[MENU] Entered to Gear")},
	{155, TEXT("[MENU] Entered to Special Items")},
	{156, TEXT("[MENU] Entered to Tattoos")},
	{157, TEXT("[MENU] Entered to Hairiness")},
	{158, TEXT("[MENU] Entered to Gym")},
	{159, TEXT("[MENU] Entered to Stats")},
	{160, TEXT("[MENU] Entered to Special Moves")},
	{161, TEXT("[MENU] Entered to Lottery Main")},
	{162, TEXT("[MENU] Entered Buy More Cards")},
	{163, TEXT("[MENU] Entered to VIP details")},
	{164, TEXT("[MENU] Entered to Stats")},
	{165, TEXT("[Ingame] Multiplayer NAT disconnect")},
	{172, TEXT("[Ingame] Surrender fight")},
	{175, TEXT("[Ingame] End PVP Fight"), nullptr, false, {{TEXT("Type of player"), TEXT("Type of player"), EValue::Text}}},
	{176, TEXT("[Ingame] End PVP Fight with Friend"), nullptr, false, {{TEXT("Type of player"), TEXT("Type of player"), EValue::Text}}},
	{177, TEXT("[MENU] Entered to Skins")},
	{178, TEXT("[Profile] Buying Skins"), nullptr, false, {{TEXT("Type of bought skin"), TEXT("Type of bought skin"), EValue::LowerText}}},
	{179, TEXT("[Profile] Equipping Skins"), nullptr, false, {{TEXT("Type of equipped skin"), TEXT("Type of equipped skin"), EValue::LowerText}}},
	{180, TEXT("[Popup] Entered Leaderboard Season End Popup")},
	{181, TEXT("[Popup] Reward after reset of leaderboards"), nullptr, false, {{TEXT("Ended group"), TEXT("Ended group"), EValue::LowerText}}},
	{184, TEXT("[Profile] Click Next in Pre Boxers Presentation without purchase")},
	{185, TEXT("[Ingame] Start Fight PvP Success"), nullptr, true},
	{186, TEXT("[Ingame] Start Fight PvP Success with ghost"), nullptr, true},
	{187, TEXT("[Ingame] Player Canceled PvP Fight"), nullptr, true},
	{188, TEXT("[MENU] Entered to Tournament")},
	{189, TEXT("[Popup] Join the tournament"), nullptr, false, {{TEXT("Decision"), TEXT("Decision"), EValue::LowerText}}},
	{190, TEXT("[Popup] Join the alternative tournament"), nullptr, false, {{TEXT("Decision"), TEXT("Decision"), EValue::LowerText}}},
	{192, TEXT("[MENU] Click on Leaderboards in Tournaments")},
	{193, TEXT("[Tournaments] Player start fight in tournament"), nullptr, true},
	{196, TEXT("[Tournaments] Player claimed reward in tournament"), nullptr, false, {{TEXT("Group"), TEXT("RewardGroup"), EValue::LowerText}}},
	{198, TEXT("[Profile] Subscription Rewards Claimed"), nullptr, false, {{TEXT("Type"), TEXT("Type"), EValue::LowerText}, {TEXT("Day"), TEXT("Day"), EValue::LowerText}}},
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

TArray<FDesignEvent> DescribeGameEvent(uint8 EventId, const FGameEventParams& Params)
{
	constexpr uint8 PerkSlotEvent = 24, PerkEvent = 25;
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
		if (EventId == PerkSlotEvent)
			Events.Append(DescribeGameEvent(PerkEvent, Params));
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
			Moves.Values.Add(Move + TEXT("_") + Part,
				Params.GetText(*(FString(TEXT("Special Moves ")) + Part + TEXT(" Count"))));
	}
	if (GetCount(TEXT("Super Focus used")) > 0)
		Events.Add({TEXT("[Ingame] End Fight General Focus")});
	if (GetCount(TEXT("Boost Used")) > 0)
		Events.Add({TEXT("[Ingame] End Fight General Boost")});
	return Events;
}
