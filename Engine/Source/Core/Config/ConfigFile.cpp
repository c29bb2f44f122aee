/*
 * Reads `.ini` text into sections and writes them back as text that gives the same values when
 * read again. Combine cuts the text into lines and hands them to CombineLine, which remembers the
 * current section through a pointer owned by Combine. WriteValue and ReadValue are a pair: a
 * change to the form of one needs the same change in the other.
 */
#include "Core/Config/ConfigFile.h"

#include "Core/Log.h"

DEFINE_LOG_CATEGORY_STATIC(LogConfig, Log, All);

namespace
{
// Texts of several lines. They have a form of their own, because everywhere else a backslash is only a backslash.

const TCHAR* const LinesMark = TEXT("\\\"");

// Four characters are the two marks with nothing between. A shorter text, such as one mark alone,
// would otherwise count as both its own start and end.
bool IsMarked(const FString& Written)
{
	return Written.Len() >= 4 && Written.StartsWith(LinesMark) && Written.EndsWith(LinesMark);
}

FString WriteValue(const FString& Value)
{
	int32 Place;
	if (!Value.FindChar('\n', Place) && !Value.FindChar('\r', Place) && !IsMarked(Value))
		return TEXT("\"") + Value + TEXT("\"");
	// Backslashes go first. Done last, they would double the one in a fresh "\n", which would then
	// read back as a backslash and an n.
	const FString Escaped =
		Value.Replace(TEXT("\\"), TEXT("\\\\")).Replace(TEXT("\n"), TEXT("\\n")).Replace(TEXT("\r"), TEXT("\\r"));
	return LinesMark + Escaped + LinesMark;
}

FString ReadValue(const FString& Written)
{
	if (!IsMarked(Written))
		return Written.TrimQuotes();
	FString Value;
	for (int32 Index = 2; Index < Written.Len() - 2; ++Index)
	{
		// A backslash right before the closing mark has nothing to escape and stands for itself.
		const bool bEscape = Written[Index] == '\\' && Index + 1 < Written.Len() - 2;
		const TCHAR Char = Written[bEscape ? ++Index : Index];
		Value += bEscape && Char == 'n' ? TEXT('\n') : bEscape && Char == 'r' ? TEXT('\r') : Char;
	}
	return Value;
}
}

void FConfigFile::Combine(const FString& Text, const FString& FileName)
{
	TArray<FString> Lines;
	// Empty lines are kept, so that Index + 1 is the line's number in the file.
	Text.ParseIntoArrayLines(Lines, false);
	FConfigSection* Section = nullptr;
	for (int32 Index = 0; Index < Lines.Num(); ++Index)
	{
		const FString Line = Lines[Index].TrimStartAndEnd();
		if (!CombineLine(Line, Section))
			PG_LOG(LogConfig, Warning, TEXT("%s:%d: neither \"[Section]\" nor \"Key=Value\" below one: %s"), *FileName,
				Index + 1, *Line);
	}
}

bool FConfigFile::CombineLine(const FString& Line, FConfigSection*& Section)
{
	if (Line.IsEmpty() || Line.StartsWith(TEXT(";")) || Line.StartsWith(TEXT("#")))
		return true;
	if (Line.StartsWith(TEXT("[")) && Line.EndsWith(TEXT("]")) && Line.Len() > 2)
	{
		Section = &Sections.FindOrAdd(Line.Mid(1, Line.Len() - 2));
		return true;
	}

	const TCHAR Change = Line[0];
	const bool bChanges = Change == '+' || Change == '-' || Change == '!' || Change == '.';
	FString Key = Line, Value;
	// Splits at the first "=", so `+CVars=r.IsLowEnd=1` gives the key `+CVars` and the value
	// `r.IsLowEnd=1`.
	const bool bHasValue = Line.Split(TEXT("="), &Key, &Value);
	Key = Key.Mid(bChanges).TrimStartAndEnd();
	Value = ReadValue(Value.TrimStartAndEnd());
	if (!Section || Key.IsEmpty() || (!bHasValue && Change != '!'))
		return false;

	TArray<FString>& Values = Section->FindOrAdd(Key);
	// `Key=a`, `+Key=b`, `+Key=b` and `.Key=a` give a, b, a: "+" skips a value that is there, "."
	// doesn't.
	if (Change == '+')
		Values.AddUnique(Value);
	else if (Change == '.')
		Values.Add(Value);
	else if (Change == '-')
		Values.Remove(Value);
	else
		Values = Change == '!' ? TArray<FString>() : TArray<FString>{Value};
	return true;
}

FString FConfigFile::ToString() const
{
	FString Text;
	for (const auto& [Name, Section] : Sections)
	{
		Text += TEXT("[") + Name + TEXT("]\n");
		for (const auto& [Key, Values] : Section)
		{
			// A list is cleared first and then filled with "." lines, which keep duplicates. An
			// empty list leaves just `!Key`, which still clears the values of a layer below.
			if (Values.Num() != 1)
				Text += TEXT("!") + Key + TEXT("\n");
			for (const FString& Value : Values)
				Text.Appendf(
					TEXT("%s%s=%s\n"), Values.Num() == 1 ? TEXT("") : TEXT("."), *Key, *WriteValue(Value));
		}
		Text += TEXT("\n");
	}
	return Text;
}

const TArray<FString>* FConfigFile::Find(const TCHAR* Section, const TCHAR* Key) const
{
	const FConfigSection* Found = Sections.Find(Section);
	return Found ? Found->Find(Key) : nullptr;
}
