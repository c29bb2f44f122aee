#pragma once

#include "Core/CoreTypes.h"

/** What this machine has to say about an actor. */
enum ENetRole : uint8
{
	ROLE_None,
	/** The host decides, and this machine shows it. */
	ROLE_SimulatedProxy,
	/** The host decides, but the player at this machine says what he wants. */
	ROLE_AutonomousProxy,
	ROLE_Authority
};

/** How a level is played. */
enum ENetMode : uint8
{
	NM_Standalone,
	/** Somebody plays here and lets another one in. */
	NM_ListenServer,
	/** The level is another machine's. */
	NM_Client
};
