#include "Online/OnlineSubsystem.h"

#include "Core/Map.h"

namespace
{
struct FService
{
	TSharedPtr<IOnlineSubsystem> Subsystem;
	IOnlineSubsystem::FFactory Factory;
};

TMap<FName, FService>& GetServices()
{
	static TMap<FName, FService> Services;
	return Services;
}
}

IOnlineSubsystem* IOnlineSubsystem::Get(const FName& Name)
{
	FService* Service = GetServices().Find(Name);
	if (!Service)
		return nullptr;
	if (!Service->Subsystem && Service->Factory)
	{
		// Making it may ask for others.
		const TSharedPtr<IOnlineSubsystem> Made = FFactory(Service->Factory)();
		GetServices().FindOrAdd(Name).Subsystem = Made;
		return Made.Get();
	}
	return Service->Subsystem.Get();
}

TSharedPtr<IOnlineSubsystem> IOnlineSubsystem::Register(const FName& Name, TSharedPtr<IOnlineSubsystem> Subsystem)
{
	return std::exchange(GetServices().FindOrAdd(Name).Subsystem, MoveTemp(Subsystem));
}

void IOnlineSubsystem::RegisterPlatformService(const FName& Name, FFactory Factory)
{
	GetServices().Add(Name, {nullptr, MoveTemp(Factory)});
}
