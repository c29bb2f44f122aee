#pragma once

#include "Object/DelegateMacros.h"

DECLARE_MULTICAST_DELEGATE(FApplicationLifetimeDelegate);
DECLARE_MULTICAST_DELEGATE_OneParam(FOpenUrlDelegate, const FString& Url);

/** What happens to the application as a whole. The host reports it, on the game thread. */
struct FCoreDelegates
{
	/** Another window covers the game, or it is about to go to the background. */
	static inline FApplicationLifetimeDelegate ApplicationWillDeactivateDelegate;
	static inline FApplicationLifetimeDelegate ApplicationHasReactivatedDelegate;
	static inline FApplicationLifetimeDelegate ApplicationWillEnterBackgroundDelegate;
	static inline FApplicationLifetimeDelegate ApplicationHasEnteredForegroundDelegate;
	/** An address, tapped somewhere else, has opened the game. */
	static inline FOpenUrlDelegate OnOpenURL;
};
