#include "Online/OnlineSubsystem.h"

#include "Core/Map.h"

namespace
{
TMap<FName, TSharedPtr<IOnlineSubsystem>>& GetSubsystems()
{
	static TMap<FName, TSharedPtr<IOnlineSubsystem>> Subsystems;
	return Subsystems;
}
}

IOnlineSubsystem* IOnlineSubsystem::Get(const FName& Name)
{
	return GetSubsystems().FindRef(Name).Get();
}

TSharedPtr<IOnlineSubsystem> IOnlineSubsystem::Register(const FName& Name, TSharedPtr<IOnlineSubsystem> Subsystem)
{
	return std::exchange(GetSubsystems().FindOrAdd(Name), MoveTemp(Subsystem));
}
