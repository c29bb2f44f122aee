/*
 * Reduces a name to plain lower-case letters and digits, then compares it with lists of words from
 * files and settings. Each name is tried in two forms, as normalized and with repeated characters
 * collapsed. Allowed names are checked first and win over every word. What is left after cutting
 * out the listed words shows whether the name consists of nothing else.
 */
#include "Shared/PG2NameFilter.h"

#include "Core/Files/FileHelper.h"
#include "Core/Files/Paths.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"

namespace
{
const TCHAR* const SettingsSection = TEXT("ProfanityFilter");

struct FLookAlike
{
	const TCHAR* Sequence;
	const TCHAR* Letter;
};

/** In this order, since some are part of others. */
constexpr FLookAlike LookAlikes[] = {
	{TEXT("@"), TEXT("A")},
	{TEXT("4"), TEXT("A")},
	{TEXT("/\\"), TEXT("A")},
	{TEXT("^"), TEXT("A")},
	{TEXT("13"), TEXT("B")},
	{TEXT("/3"), TEXT("B")},
	{TEXT("\\3"), TEXT("B")},
	{TEXT("><"), TEXT("X")},
	{TEXT("<"), TEXT("C")},
	{TEXT("("), TEXT("C")},
	{TEXT("|)"), TEXT("D")},
	{TEXT("|>"), TEXT("D")},
	{TEXT("I)"), TEXT("D")},
	{TEXT("I>"), TEXT("D")},
	{TEXT("3"), TEXT("E")},
	{TEXT("6"), TEXT("G")},
	{TEXT("/-/"), TEXT("H")},
	{TEXT("[-]"), TEXT("H")},
	{TEXT("]-["), TEXT("H")},
	{TEXT("\\-\\"), TEXT("H")},
	{TEXT("!"), TEXT("I")},
	{TEXT("|"), TEXT("I")},
	{TEXT("1"), TEXT("I")},
	{TEXT("_/"), TEXT("J")},
	{TEXT("_|"), TEXT("J")},
	{TEXT("0"), TEXT("O")},
	{TEXT("5"), TEXT("S")},
	{TEXT("$"), TEXT("S")},
	{TEXT("7"), TEXT("T")},
	{TEXT("\\/\\/"), TEXT("W")},
	{TEXT("\\/"), TEXT("V")},
	{TEXT("2"), TEXT("Z")},
};

FString CollapseRepeatedChars(const FString& Text)
{
	FString Result;
	for (const TCHAR Char : Text)
	{
		if (Result.IsEmpty() || Result[Result.Len() - 1] != Char)
			Result += Char;
	}
	return Result;
}

/** As it is read: signs that look like letters are letters, and nothing but letters and digits counts. */
FString Normalize(FString Text)
{
	// Longer signs must come before their parts: "13" becomes "B" here, but would end as "IE" if
	// "3" and "1" were replaced first.
	for (const FLookAlike& Pair : LookAlikes)
		Text.ReplaceInline(Pair.Sequence, Pair.Letter);
	FString Result;
	for (const TCHAR Char : Text)
	{
		if (FChar::IsAlnum(Char))
			Result += FChar::ToLower(Char);
	}
	return Result;
}

void AddWords(TArray<FString>& Words, const TCHAR* FileName)
{
	TArray<FString> Lines;
	FFileHelper::LoadFileToStringArray(Lines, *(FPaths::ProjectContentDir() + TEXT("NameFilter/") + FileName));
	// An empty word would equal a name that has no letters or digits left.
	Lines.RemoveAll([](const FString& Line) { return Line.IsEmpty(); });
	Words.Append(Lines);
}
}

FPG2NameFilter::FPG2NameFilter(const UPG2ControllerOnlineSettings* Settings)
{
	AddWords(AllowedNames, TEXT("AllowedNames.txt"));
	AddWords(Words, TEXT("English.txt"));
	if (!Settings)
		return;

	bAggressive = Settings->GetBool(TEXT("Aggressive"), SettingsSection, false);
	if (!Settings->GetBool(TEXT("EnglishOnly"), SettingsSection, true))
		AddWords(Words, TEXT("OtherLanguages.txt"));
	AllowedNames.Append(Settings->GetStringArray(TEXT("Whitelist"), SettingsSection));
	Words.Append(Settings->GetStringArray(TEXT("Blacklist"), SettingsSection));
}

FString FPG2NameFilter::FindReason(const FString& Name) const
{
	const FString Plain = Normalize(Name);
	// "fuuuck" is found as well as "boob".
	const FString Collapsed = CollapseRepeatedChars(Plain);
	if (AllowedNames.Contains(Name) || AllowedNames.Contains(Plain) || AllowedNames.Contains(Collapsed))
		return FString();

	const auto Matches = [this, &Plain, &Collapsed](const FString& Word)
	{ return bAggressive ? Plain.Contains(Word) || Collapsed.Contains(Word) : Plain == Word || Collapsed == Word; };
	FString PlainRest = Plain;
	FString CollapsedRest = Collapsed;
	for (const FString& Entry : Words)
	{
		// Normalized names have no spaces, so a phrase can only match without its own.
		const FString Word = Entry.Replace(TEXT(" "), TEXT(""));
		// Short words aren't collapsed, since little would remain: "xxx" would become "x" and
		// refuse that single letter.
		if (Matches(Word) || (Word.Len() > 3 && Matches(CollapseRepeatedChars(Word))))
			return Word;
		PlainRest.ReplaceInline(*Entry, TEXT(""));
		CollapsedRest.ReplaceInline(*Entry, TEXT(""));
	}
	// Two listed words joined together match neither one as a whole name, but leave nothing after
	// the cuts. A name of signs only, such as "***", is empty from the start and is refused here
	// too. In aggressive mode this doesn't apply, as containing a word is already enough there.
	const bool bNothingElse = PlainRest.IsEmpty() || CollapsedRest.IsEmpty();
	return bNothingElse && !bAggressive && !Name.IsEmpty() ? TEXT("[MANY WORDS]") : FString();
}
