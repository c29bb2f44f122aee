#pragma once

#include "Core/Name.h"
#include "Core/SharedPointer.h"

class IOnlineSession;

/** The services of one provider outside the game. */
class IOnlineSubsystem
{
public:
	virtual ~IOnlineSubsystem() = default;

	/** Null for a provider without matches. */
	virtual IOnlineSession* GetSessionInterface() { return nullptr; }

	/** Null when there is none of that name. Callers ask each time, because one may come and go. */
	static IOnlineSubsystem* Get(const FName& Name);
	/** Gives back the one whose place it takes. Null leaves the place empty. */
	static TSharedPtr<IOnlineSubsystem> Register(const FName& Name, TSharedPtr<IOnlineSubsystem> Subsystem);
};
