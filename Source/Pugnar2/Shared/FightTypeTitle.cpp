/*
 * Looks a kind of fight up in a fixed table and turns its title into a text, either through the
 * translations or exactly as written. Some kinds have two spellings, each with a row of its own.
 */
#include "Shared/FightTypeTitle.h"

#include "Shared/FindRow.h"

namespace
{
struct FFightTypeTitle
{
	const TCHAR* FightType;
	const TCHAR* Title;
	// Rows that leave this out are translated; the boss, super and legendary titles turn it off.
	bool bTranslated = true;
};

constexpr FFightTypeTitle Titles[] = {
	{TEXT("boss"), TEXT("BOSS FIGHT"), false},
	{TEXT("bossfight"), TEXT("BOSS FIGHT"), false},
	{TEXT("super"), TEXT("SUPER FIGHT"), false},
	{TEXT("superfight"), TEXT("SUPER FIGHT"), false},
	{TEXT("legendary"), TEXT("LEGENDARY FIGHT"), false},
	{TEXT("story"), TEXT("STORY")},
	{TEXT("regular"), TEXT("REGULAR")},
	{TEXT("standard"), TEXT("STANDARD")},
	{TEXT("classic"), TEXT("CLASSIC")},
	{TEXT("extra"), TEXT("EXTRA")},
	{TEXT("main"), TEXT("MAIN")},
	{TEXT("nightmare"), TEXT("NIGHTMARE")},
	{TEXT("hardcore"), TEXT("HARDCORE")},
	{TEXT("ultimate"), TEXT("ULTIMATE")},
	{TEXT("contender"), TEXT("CONTENDER")},
	{TEXT("champion"), TEXT("CHAMPION")},
	{TEXT("eliminator"), TEXT("ELIMINATOR")},
	{TEXT("preliminary"), TEXT("PRELIMINARY")},
	{TEXT("boxingbout"), TEXT("BOXING BOUT")},
	{TEXT("premium"), TEXT("PREMIUM FIGHT")},
};
}

FText FightTypeTitle(const FString& FightType)
{
	const FFightTypeTitle* Entry = FindRow(Titles, &FFightTypeTitle::FightType, FightType);
	if (!Entry)
		return FText();
	// The English title is itself the key in the "CAREER" table, so rewording a translated title
	// also changes its key.
	return Entry->bTranslated ? FText::FromKey(TEXT("CAREER"), Entry->Title, Entry->Title)
							  : FText::FromString(Entry->Title);
}
