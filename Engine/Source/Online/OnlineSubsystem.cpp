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

void IOnlineSubsystem::Register(const FName& Name, TSharedPtr<IOnlineSubsystem> Subsystem)
{
	GetSubsystems().Add(Name, MoveTemp(Subsystem));
}
