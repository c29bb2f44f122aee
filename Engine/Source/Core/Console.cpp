/*
 * Holds console variables and commands by name and runs typed lines against them. Registration and
 * lookup share the one manager from Get, which is made at the first call, so static objects can
 * register in whatever order they are constructed.
 */
#include "Core/Console.h"

#include "Core/Forever.h"
#include "Core/Log.h"

DEFINE_LOG_CATEGORY_STATIC(LogConsole, Display, All);

IConsoleManager& IConsoleManager::Get()
{
	static auto& Manager = MakeForever<IConsoleManager>();
	return Manager;
}

IConsoleVariable* IConsoleManager::RegisterConsoleVariable(const FName& Name, const FString& Default, const TCHAR* Help)
{
	// A reference to the map's own slot, null for a new name, so the assignment below stores the
	// variable. A later registration gets the same object and its Default is ignored.
	IConsoleVariable*& Variable = Variables.FindOrAdd(Name);
	if (!Variable)
		Variable = new IConsoleVariable(Default);
	return Variable;
}

void IConsoleManager::RegisterConsoleCommand(const FName& Name, FCommand Command, const TCHAR* Help)
{
	Commands.Add(Name, MoveTemp(Command));
}

int32 IConsoleManager::GetInt(const FName& Name) const
{
	const IConsoleVariable* Variable = FindConsoleVariable(Name);
	return Variable ? Variable->GetInt() : 0;
}

float IConsoleManager::GetFloat(const FName& Name) const
{
	const IConsoleVariable* Variable = FindConsoleVariable(Name);
	return Variable ? Variable->GetFloat() : 0.0f;
}

bool IConsoleManager::ProcessUserConsoleInput(const FString& Line)
{
	TArray<FString> Words;
	if (Line.ParseIntoArrayWS(Words) == 0)
		return false;
	const FName Name(Words[0]);
	Words.RemoveAt(0);

	// Commands are looked up first, so one hides a variable of the same name.
	if (const FCommand* Command = Commands.Find(Name))
	{
		const FCommand Running = *Command; // It may unregister itself.
		Running(Words);
		return true;
	}
	IConsoleVariable* Variable = FindConsoleVariable(Name);
	if (!Variable)
		return false;
	// "r.IsLowEnd 1" sets "1"; further words are ignored. The log comes after, so it shows the new
	// value.
	if (Words.Num() > 0)
		Variable->Set(Words[0]);
	PG_LOG(LogConsole, Display, TEXT("%s = %s"), *Name.ToString(), *Variable->GetString());
	return true;
}
