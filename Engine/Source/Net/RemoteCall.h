#pragma once

#include "Core/CoreTypes.h"

class UObject;

/**
 * Sends the functions marked Server, Client and NetMulticast across; the header tool writes a call of it into each.
 *
 * A Server function runs at the host. Only the machine whose player owns the actor can ask for it. A Client function
 * runs where that player sits, and a NetMulticast one everywhere. Those that only the host may call, as many of a
 * fight's rules, do nothing elsewhere: what a guest's machine works out by itself never counts.
 */
class FRemoteCalls
{
public:
	/** True when the function runs here, too. */
	template <typename... Arguments>
	static bool Send(UObject* Object, const TCHAR* Function, const Arguments&... Values)
	{
		if (Connections == 0)
			return true;
		void* const Pointers[] = {const_cast<void*>(static_cast<const void*>(&Values))..., nullptr};
		return Route(Object, Function, Pointers);
	}

	/** While a _Validate runs: the other machine asks. */
	static bool IsFromAfar() { return bFromAfar; }

private:
	friend class FNetDriver;

	inline static int32 Connections = 0;
	/** The next call is one that has arrived. */
	inline static bool bArrives = false;
	inline static bool bFromAfar = false;

	static bool Route(UObject* Object, const TCHAR* Function, void* const* Arguments);
};
