#include "UI/Widgets/WidgetDesign.h"

#include "Core/Log.h"

DEFINE_LOG_CATEGORY_STATIC(LogWidgets, Log, All);

namespace
{

/** Cuts a line into words. Blanks inside quotes or brackets don't part them. */
TArray<FString> SplitWords(const FString& Line)
{
	TArray<FString> Words;
	FString Word;
	int32 Depth = 0;
	bool bQuoted = false;
	TCHAR Before = 0;
	for (const TCHAR Char : Line)
	{
		bQuoted ^= Char == '"' && Before != '\\';
		Before = Char;
		if (!bQuoted)
			Depth += (Char == '(' || Char == '[') - (Char == ')' || Char == ']');
		if (bQuoted || Depth > 0 || !FChar::IsWhitespace(Char))
			Word += Char;
		else if (!Word.IsEmpty())
			Words.Add(MoveTemp(Word));
	}
	if (!Word.IsEmpty())
		Words.Add(MoveTemp(Word));
	return Words;
}

/** `"one\n\"two\""` without its quotes, as it is meant. */
FString ReadQuoted(const FString& Value)
{
	return Value.Mid(1, Value.Len() - 2).Replace(TEXT("\\n"), TEXT("\n")).Replace(TEXT("\\\""), TEXT("\""));
}

class FDesignParser
{
public:
	explicit FDesignParser(FWidgetDesign& InDesign) : Design(InDesign) {}

	void ParseLine(const FString& Line, int32 InNumber)
	{
		Number = InNumber;
		Words = SplitWords(Line);
		if (Words.IsEmpty() || Words[0].StartsWith(TEXT("#")))
			return;
		int32 Depth = 0;
		while (Line[Depth] == '\t')
			++Depth;

		if (Depth == 0)
			bInAnimation = Words[0].Equals(TEXT("animation"));
		if (!bInAnimation)
			ParseWidget(Depth);
		else if (Depth == 0)
			ParseAnimation();
		else if (Words[0].Equals(TEXT("at")))
			ParseHook();
		else
			ParseTrack();
	}

private:
	FWidgetDesign& Design;
	TArray<FString> Words;
	int32 Number = 0;
	bool bInAnimation = false;
	/** The nodes around the next one, from the root down. */
	TArray<int32> Path;

	void Report(const FString& Sentence) const { Design.Report(Number, Sentence); }

	void ParseWidget(int32 Depth)
	{
		if (Depth > Path.Num())
			return Report(TEXT("This line is indented by more than one tab more than the one above it."));
		if (Depth == 0 && !Path.IsEmpty())
			return Report(TEXT("A design has one widget that holds all others."));
		Path.SetNum(Depth);

		FWidgetDesign::FNode Node;
		Node.Line = Number;
		Node.Parent = Depth > 0 ? Path.Last() : INDEX_NONE;
		Node.Type = Words[0];
		for (int32 Index = 1; Index < Words.Num(); ++Index)
		{
			const FString& Word = Words[Index];
			if (Word.StartsWith(TEXT("[")))
				ParseSettings(SplitWords(Word.Mid(1, Word.Len() - 2)), Node.SlotSettings);
			else if (Index == 1 && !Word.Contains(TEXT("=")))
				Node.Name = FName(Word);
			else
				ParseSettings({Word}, Node.Settings);
		}
		Path.Add(Design.Nodes.Add(MoveTemp(Node)));
	}

	void ParseSettings(const TArray<FString>& Given, TArray<FWidgetDesign::FSetting>& Settings)
	{
		for (const FString& Word : Given)
		{
			FWidgetDesign::FSetting Setting;
			if (!Word.Split(TEXT("="), &Setting.Property, &Setting.Value))
				Report(FString::Printf(TEXT("'%s' isn't of the form Property=Value."), *Word));
			else if (Setting.Value.StartsWith(TEXT("\"")))
				Setting.Value = ReadQuoted(Setting.Value);
			if (!Setting.Property.IsEmpty())
				Settings.Add(MoveTemp(Setting));
		}
	}

	void ParseAnimation()
	{
		if (Words.Num() != 3 || !Words[2].IsNumeric())
			Report(TEXT("This should be: animation Name Seconds."));
		FWidgetDesign::FAnimation& Animation = Design.Animations.AddDefaulted_GetRef();
		Animation.Line = Number;
		Animation.Name = Words.Num() > 1 ? FName(Words[1]) : NAME_None;
		Animation.Length = Words.Num() > 2 ? FCString::Atof(*Words[2]) : 0.0f;
	}

	void ParseHook()
	{
		if (Words.Num() != 3 || !Words[1].IsNumeric())
			return Report(TEXT("This should be: at Seconds Function."));
		Design.Animations.Last().Hooks.Add({Words[2], Words[1]});
	}

	void ParseTrack()
	{
		if (Words.Num() < 3)
			return Report(TEXT("This should be: Widget Property Time:Value Time:Value ..."));
		FWidgetDesign::FTrack Track{Number, FName(Words[0]), Words[1], Words[2].Equals(TEXT("linear"))};
		for (int32 Index = Track.bLinear ? 3 : 2; Index < Words.Num(); ++Index)
		{
			FWidgetDesign::FSetting Key;
			if (!Words[Index].Split(TEXT(":"), &Key.Property, &Key.Value))
				return Report(FString::Printf(TEXT("'%s' isn't of the form Time:Value."), *Words[Index]));
			Track.Keys.Add(MoveTemp(Key));
		}
		Design.Animations.Last().Tracks.Add(MoveTemp(Track));
	}
};

}

FWidgetDesign FWidgetDesign::Parse(const FString& Text, const FString& File)
{
	FWidgetDesign Design;
	Design.File = File;
	FDesignParser Parser(Design);
	TArray<FString> Lines;
	Text.ParseIntoArrayLines(Lines, false);
	for (int32 Index = 0; Index < Lines.Num(); ++Index)
		Parser.ParseLine(Lines[Index], Index + 1);
	return Design;
}

void FWidgetDesign::Report(int32 Line, const FString& Sentence) const
{
	const FString Warning = FString::Printf(TEXT("%s:%d: %s"), *File, Line, *Sentence);
	if (Reported.Contains(Warning))
		return;
	Reported.Add(Warning);
	PG_LOG(LogWidgets, Warning, TEXT("%s"), *Warning);
}
