#include "UI/Widgets/TextLines.h"

/** How many characters from there fit, one at least. */
static int32 CountFitting(const FString& Line, float MaxWidth, TFunctionRef<float(const FString&)> Measure)
{
	int32 Fitting = 1;
	int32 TooMany = Line.Len() + 1;
	while (TooMany - Fitting > 1)
	{
		const int32 Middle = (Fitting + TooMany) / 2;
		(Measure(Line.Left(Middle)) <= MaxWidth ? Fitting : TooMany) = Middle;
	}
	return Fitting;
}

static void BreakLine(FString Line, float MaxWidth, TFunctionRef<float(const FString&)> Measure, TArray<FString>& Lines)
{
	while (Measure(Line) > MaxWidth && Line.Len() > 1)
	{
		const int32 Fitting = CountFitting(Line, MaxWidth, Measure);
		// The blank itself may hang over.
		const int32 Blank = Line.Left(Fitting + 1).Find(TEXT(" "), ESearchCase::CaseSensitive, ESearchDir::FromEnd);
		const bool bAtBlank = Blank > 0;
		Lines.Add(Line.Left(bAtBlank ? Blank : Fitting));
		Line = Line.Mid(bAtBlank ? Blank + 1 : Fitting);
	}
	Lines.Add(Line);
}

TArray<FString> BreakIntoLines(const FString& Text, float MaxWidth, TFunctionRef<float(const FString&)> Measure)
{
	TArray<FString> Given;
	Text.ParseIntoArray(Given, TEXT("\n"), false);
	if (MaxWidth <= 0.0f)
		return Given;

	TArray<FString> Lines;
	for (const FString& Line : Given)
		BreakLine(Line, MaxWidth, Measure, Lines);
	return Lines;
}

float GetWidestWord(const FString& Text, TFunctionRef<float(const FString&)> Measure)
{
	TArray<FString> Words;
	Text.Replace(TEXT("\n"), TEXT(" ")).ParseIntoArray(Words, TEXT(" "));
	float Widest = 0.0f;
	for (const FString& Word : Words)
		Widest = FMath::Max(Widest, Measure(Word));
	return Widest;
}

float FindEvenWidth(float MaxWidth, TFunctionRef<int32(float Width)> CountLines, float MinWidth)
{
	constexpr float Accuracy = 0.01f;
	const int32 Fewest = CountLines(MaxWidth);
	if (Fewest < 2)
		return MaxWidth;
	float TooNarrow = MinWidth, Enough = MaxWidth;
	while (Enough - TooNarrow > MaxWidth * Accuracy)
	{
		const float Middle = (TooNarrow + Enough) / 2.0f;
		(CountLines(Middle) > Fewest ? TooNarrow : Enough) = Middle;
	}
	return Enough;
}
