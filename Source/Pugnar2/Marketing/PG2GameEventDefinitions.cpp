#include "Marketing/PG2GameEvent.h"

namespace
{
struct FDefinitionRow
{
	uint8 EventId;
	std::initializer_list<const TCHAR*> Params;
};

// clang-format off
const FDefinitionRow RowsWithParams[] = {
	{1, {TEXT("ScreenName"), TEXT("PromoType"), TEXT("PackId"), TEXT("Price")}},
	{2, {TEXT("ScreenName"), TEXT("PromoType"), TEXT("PackId"), TEXT("Price")}},
	{4, {TEXT("ScreenName"), TEXT("PromoType"), TEXT("PackId"), TEXT("Price")}},
	{5, {TEXT("TrialType")}},
	{6, {TEXT("TrialType")}},
	{8, {TEXT("Reward")}},
	{9, {TEXT("Button Chosen")}},
	{11, {TEXT("Amount")}},
	{12, {TEXT("Amount")}},
	{16, {TEXT("Day"), TEXT("Luck"), TEXT("Deck of cards"), TEXT("Used card"), TEXT("Number of trials")}},
	{17, {TEXT("CardType"), TEXT("Count")}},
	{18, {TEXT("Button Chosen")}},
	{19, {TEXT("Decision")}},
	{21, {TEXT("StatName"), TEXT("Stat Value")}},
	{24, {TEXT("Number of fights global")}},
	{25, {TEXT("Type of bought perk")}},
	{26, {TEXT("ItemType"), TEXT("Type")}},
	{27, {TEXT("Type")}},
	{28, {TEXT("Type")}},
	{29, {TEXT("Type")}},
	{30, {TEXT("Chapter"), TEXT("Stage")}},
	{31, {TEXT("Chapter"), TEXT("Stage"), TEXT("Number of stars"), TEXT("Item reward"), TEXT("Result of  fight"), TEXT("Number of created player"), TEXT("Matchmaking")}},
	{32, {TEXT("Chapter"), TEXT("Number of stars")}},
	{33, {TEXT("Chapter"), TEXT("Stage"), TEXT("Number of stars")}},
	{34, {TEXT("Type of fight"), TEXT("Class of player"), TEXT("Rare item gloves"), TEXT("Rare item trunks"), TEXT("Rare item boots"), TEXT("Number of created player")}},
	{35, {TEXT("Class of player"), TEXT("Rare item gloves"), TEXT("Rare item trunks"), TEXT("Rare item boots"), TEXT("Number of created player")}},
	{36, {TEXT("Class of player")}},
	{38, {TEXT("Result of  fight"), TEXT("Type of hit"), TEXT("Chance of hit"), TEXT("Chance of parry"), TEXT("Chance of dodge"), TEXT("Number of used Super Focus"), TEXT("Used Special Moves"), TEXT("Number of rounds"), TEXT("Type of advanced skill")}},
	{45, {TEXT("Chapter")}},
	{46, {TEXT("Chapter")}},
	{71, {TEXT("Type of player")}},
	{72, {TEXT("Number of fights")}},
	{73, {TEXT("Number of fights")}},
	{74, {TEXT("Achievement name"), TEXT("Level")}},
	{99, {TEXT("Decision")}},
	{100, {TEXT("Decision"), TEXT("Race"), TEXT("Class")}},
	{101, {TEXT("Class")}},
	{102, {TEXT("Decision"), TEXT("Face elements")}},
	{103, {TEXT("Decision"), TEXT("Items")}},
	{104, {TEXT("Item"), TEXT("Type of item")}},
	{105, {TEXT("Country")}},
	{107, {TEXT("Decision")}},
	{122, {TEXT("RoundIndex"), TEXT("Health of player"), TEXT("Number of KD"), TEXT("Type of bought boost")}},
	{138, {TEXT("Type of gift")}},
	{139, {TEXT("Number of  fight")}},
	{140, {TEXT("Number of any fight")}},
	{143, {TEXT("Type of Sales")}},
	{175, {TEXT("Type of player")}},
	{176, {TEXT("Type of player")}},
	{178, {TEXT("Type of bought skin")}},
	{179, {TEXT("Type of equipped skin")}},
	{181, {TEXT("Ended group")}},
	{198, {TEXT("Type"), TEXT("Day")}},
};

struct FIdRange
{
	uint8 First;
	uint8 Last;
};

const FIdRange IdsWithoutParams[] = {{0, 0}, {7, 7}, {10, 10}, {20, 20}, {22, 23}, {37, 37}, {39, 44}, {47, 70}, {76, 87}, {89, 93},
	{96, 98}, {106, 106}, {108, 115}, {123, 123}, {125, 137}, {141, 142}, {144, 173}, {177, 177}, {180, 180}, {182, 196}, {199, 200}};
// clang-format on
}

TArray<FGameEventDefinition> BuildGameEventDefinitions()
{
	TArray<FGameEventDefinition> Definitions;
	for (const FDefinitionRow& Row : RowsWithParams)
	{
		FGameEventDefinition& Definition = Definitions.AddDefaulted_GetRef();
		Definition.EventId = static_cast<EGameEvent>(Row.EventId);
		for (const TCHAR* Name : Row.Params)
			Definition.DeclaredParams.Add(Name);
	}
	for (const FIdRange& Range : IdsWithoutParams)
	{
		for (int32 Id = Range.First; Id <= Range.Last; ++Id)
			Definitions.AddDefaulted_GetRef().EventId = static_cast<EGameEvent>(Id);
	}
	for (FGameEventDefinition& Definition : Definitions)
		Definition.DeclaredParams.Append(
			{TEXT("PlayerLevel"), TEXT("NumberOfFights"), TEXT("NumberOfMicrotransactions")});
	return Definitions;
}
