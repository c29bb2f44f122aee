#pragma once

#include "Core/Array.h"
#include "Core/SharedPointer.h"

/** A plug-in as a whole, from the game's start to its end. */
class IModuleInterface : FNoncopyable
{
public:
	virtual ~IModuleInterface() = default;
	virtual void StartupModule() {}
	/** Nothing may be under way afterwards. */
	virtual void ShutdownModule() {}
};

/** The plug-ins that the program was built with. They start with the game, or when somebody needs one earlier. */
class FModuleManager : FNoncopyable
{
public:
	using FMaker = IModuleInterface* (*)();

	static FModuleManager& Get();

	void Register(const TCHAR* Name, FMaker Maker);
	void StartModules();
	void ShutdownModules();

	/** Null for a module that hasn't started. */
	IModuleInterface* GetModule(const TCHAR* Name) const;
	/** Starts it if necessary. The program must have been built with it. */
	template <typename T>
	T& LoadModuleChecked(const TCHAR* Name)
	{
		return static_cast<T&>(LoadModule(Name));
	}

private:
	struct FModule
	{
		const TCHAR* Name;
		FMaker Maker;
		IModuleInterface* Instance = nullptr;
	};

	TArray<FModule> Modules;

	IModuleInterface& LoadModule(const TCHAR* Name);
	static void Start(FModule& Module);
};

#define IMPLEMENT_MODULE(Class, Name) \
	static const bool b##Name##Registered = \
		(FModuleManager::Get().Register(TEXT(#Name), []() -> IModuleInterface* { return new Class; }), true)
