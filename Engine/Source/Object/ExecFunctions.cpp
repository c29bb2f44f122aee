/*
 * Runs a typed line as a function call on an object. TakeWord eats the line from the front, first
 * for the function's name and then for each parameter, whose property turns the text into a value.
 * The function is invoked only once every argument has been read.
 */
#include "Core/Log.h"
#include "Object/Function.h"
#include "Object/TemporaryValue.h"

#include <memory>

// Functions that are typed into the console.

DEFINE_LOG_CATEGORY_STATIC(LogConsole, Log, All);

/** Cuts the next word off the line. A word in quotes may have blanks. */
static FString TakeWord(FString& Line)
{
	// With `"Red Corner" 3` the opening quote goes, End stops at 10 on the closing one, and Line
	// keeps ` 3`. The + 1 below drops that quote or blank. Without a closing quote the word runs
	// to the end.
	Line = Line.TrimStart();
	const bool bQuoted = Line.StartsWith(TEXT("\""));
	FString Word = bQuoted ? Line.RightChop(1) : Line;
	int32 End = 0;
	while (End < Word.Len() && !(bQuoted ? Word[End] == '"' : FChar::IsWhitespace(Word[End])))
		++End;
	Line = Word.RightChop(End + 1);
	return Word.Left(End);
}

bool UObject::CallFunctionByNameWithArguments(const TCHAR* Command)
{
	FString Line = Command;
	const FString FunctionName = TakeWord(Line);
	const UFunction* Function = FindFunction(FName(FunctionName));
	if (!Function || !Function->HasAnyFunctionFlags(FUNC_Exec))
		return false;

	// Held by pointer, so the values stay where they are while the array grows; Arguments has
	// their addresses until Invoke is done.
	TArray<std::unique_ptr<FTemporaryValue>> Values;
	TArray<void*> Arguments;
	for (const FProperty* Parameter : Function->GetParameters())
	{
		const bool bTakesRest = Parameter->NeedsQuotes() && Parameter == Function->GetParameters().Last();
		const FString Text = bTakesRest ? Line.TrimStartAndEnd() : TakeWord(Line);
		Values.Add(std::make_unique<FTemporaryValue>(*Parameter));
		Arguments.Add(Values.Last()->Get());
		if (Parameter->ImportText(Text, Arguments.Last()))
			continue;
		PG_LOG(LogConsole, Error, TEXT("%s: \"%s\" is no value for %s."), *FunctionName, *Text, *Parameter->GetName());
		// True although nothing ran: the function was found, only its argument was bad.
		return true;
	}
	Function->Invoke(this, Arguments.GetData());
	return true;
}
