/*
 * Keeps the registered modules and leads each from creation to deletion. A module starts with all
 * others or at its first request by name, and shutdown follows the order of registration. The
 * entries remain afterwards.
 */
#include "Core/Modules/ModuleManager.h"

#include "Core/Forever.h"
#include "Core/String.h"

FModuleManager& FModuleManager::Get()
{
	static auto& Manager = MakeForever<FModuleManager>(); // What a module holds must not outlive the engine.
	return Manager;
}

void FModuleManager::Register(const TCHAR* Name, FMaker Maker)
{
	Modules.Add({Name, Maker});
}

void FModuleManager::StartModules()
{
	for (FModule& Module : Modules)
		Start(Module);
}

void FModuleManager::ShutdownModules()
{
	for (FModule& Module : Modules)
	{
		if (Module.Instance)
			Module.Instance->ShutdownModule();
		// The entry is already null while the module is being deleted.
		delete std::exchange(Module.Instance, nullptr);
	}
}

IModuleInterface* FModuleManager::GetModule(const TCHAR* Name) const
{
	const FModule* Module =
		Modules.FindByPredicate([Wanted = FString(Name)](const FModule& Entry) { return Wanted == Entry.Name; });
	return Module ? Module->Instance : nullptr;
}

IModuleInterface& FModuleManager::LoadModule(const TCHAR* Name)
{
	FModule* Module =
		Modules.FindByPredicate([Wanted = FString(Name)](const FModule& Entry) { return Wanted == Entry.Name; });
	check(Module);
	Start(*Module);
	return *Module->Instance;
}

void FModuleManager::Start(FModule& Module)
{
	// Already started, perhaps because another module needed it earlier.
	if (Module.Instance)
		return;
	// Stored before the startup call, so that a request for this module during its own startup
	// finds it instead of making a second one.
	Module.Instance = Module.Maker();
	Module.Instance->StartupModule();
}
