#pragma once

#include "Core/Function.h"
#include "Core/Map.h"
#include "Core/Name.h"

/** A setting that developers can change while the game runs. It holds a whole number, a fraction or a text. */
class IConsoleVariable : FNoncopyable
{
public:
	explicit IConsoleVariable(const FString& InValue) : Value(InValue) {}

	int32 GetInt() const { return FCString::Atoi(*Value); }
	float GetFloat() const { return FCString::Atof(*Value); }
	bool GetBool() const { return Value.ToBool(); }
	const FString& GetString() const { return Value; }
	void Set(const FString& NewValue) { Value = NewValue; }
	void Set(int32 NewValue) { Value = FString::FromInt(NewValue); }
	void Set(float NewValue) { Value = FString::SanitizeFloat(NewValue); }

private:
	FString Value;
};

/** Console variables and the commands that belong to no object. Both are made before `main`. */
class IConsoleManager : FNoncopyable
{
public:
	using FCommand = TFunction<void(const TArray<FString>& Arguments)>;

	static IConsoleManager& Get();

	/** An existing variable of that name keeps its value. */
	IConsoleVariable* RegisterConsoleVariable(const FName& Name, const FString& Default, const TCHAR* Help = TEXT(""));
	void RegisterConsoleCommand(const FName& Name, FCommand Command, const TCHAR* Help = TEXT(""));
	void UnregisterConsoleCommand(const FName& Name) { Commands.Remove(Name); }

	/** Null for an unknown one. */
	IConsoleVariable* FindConsoleVariable(const FName& Name) const { return Variables.FindRef(Name); }
	/** Zero for an unknown one. */
	int32 GetInt(const FName& Name) const;
	float GetFloat(const FName& Name) const;

	/** "name" shows a variable, "name value" sets it; a command gets the words behind its name. False when nobody knows it. */
	bool ProcessUserConsoleInput(const FString& Line);

private:
	TMap<FName, IConsoleVariable*> Variables;
	TMap<FName, FCommand> Commands;
};

template <typename T>
class TAutoConsoleVariable
{
public:
	TAutoConsoleVariable(const TCHAR* Name, T Default, const TCHAR* Help = TEXT(""))
		: Variable(IConsoleManager::Get().RegisterConsoleVariable(Name, LexToString(Default), Help))
	{
	}

	T GetValueOnGameThread() const
	{
		if constexpr (std::is_floating_point_v<T>)
			return Variable->GetFloat();
		else
			return static_cast<T>(Variable->GetInt());
	}
	IConsoleVariable* operator->() const { return Variable; }

private:
	IConsoleVariable* Variable;
};

struct FAutoConsoleCommand
{
	FAutoConsoleCommand(const TCHAR* Name, const TCHAR* Help, IConsoleManager::FCommand Command)
	{
		IConsoleManager::Get().RegisterConsoleCommand(Name, MoveTemp(Command), Help);
	}
};
