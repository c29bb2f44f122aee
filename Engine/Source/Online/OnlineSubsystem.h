#pragma once

#include "Core/Name.h"
#include "Core/SharedPointer.h"

/** The services of one provider outside the game. */
class IOnlineSubsystem
{
public:
	virtual ~IOnlineSubsystem() = default;

	/** Null when there is none of that name. Callers ask each time, because one may come and go. */
	static IOnlineSubsystem* Get(const FName& Name);
	/** Takes the place of one that had the name; null leaves it empty. */
	static void Register(const FName& Name, TSharedPtr<IOnlineSubsystem> Subsystem);
};
