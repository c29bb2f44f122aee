#include "Net/NetUrl.h"

#include "Core/Array.h"

namespace
{
/** "Listen" and its value. */
TArray<TPair<FString, FString>> Read(const FString& Options)
{
	TArray<FString> Words;
	Options.ParseIntoArray(Words, TEXT("?"));
	TArray<TPair<FString, FString>> Pairs;
	for (const FString& Word : Words)
	{
		const FString Whole = FNetUrl::TakeWord(Word);
		FString Name, Value;
		if (!Whole.Split(TEXT("="), &Name, &Value))
			Name = Whole;
		Pairs.Add({Name, Value});
	}
	return Pairs;
}
}

FString FNetUrl::TakeWord(const FString& Text)
{
	FString Word = Text, Rest;
	Text.Split(TEXT(" "), &Word, &Rest);
	return Word;
}

bool FNetUrl::IsAddress(const FString& Name)
{
	const FString Whole = TakeWord(Name);
	FString Machine = Whole, Port;
	const bool bPort = Whole.Split(TEXT(":"), &Machine, &Port) && Port.IsNumeric();
	if (bPort || Machine == TEXT("localhost"))
		return !Machine.IsEmpty();
	TArray<FString> Words;
	Machine.ParseIntoArray(Words, TEXT("."));
	// "gamebox.local" is a machine, "/Game/Maps/Ring.Ring" isn't.
	if (Words.ContainsByPredicate([](const FString& Word) { return !Word.IsNumeric(); }))
		return Words.Num() > 1 && !Machine.Contains(TEXT("/"));
	return Words.Num() == 4;
}

bool FNetUrl::HasOption(const FString& Options, const FString& Name)
{
	return Read(Options).ContainsByPredicate([&](const auto& Pair) { return Pair.Key == Name; });
}

FString FNetUrl::GetOption(const FString& Options, const FString& Name)
{
	for (const auto& [Key, Value] : Read(Options))
	{
		if (Key == Name)
			return Value;
	}
	return FString();
}
