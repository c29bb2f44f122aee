#pragma once

#include "Core/CoreTypes.h"

/** Something outside the levels' actors that has a turn every frame, from its birth to its end. */
class FTickableGameObject : FNoncopyable
{
public:
	FTickableGameObject();
	virtual ~FTickableGameObject();

	virtual void Tick(float DeltaTime) = 0;
	virtual bool IsTickable() const { return true; }
	virtual bool IsTickableWhenPaused() const { return false; }

	/** Those made meanwhile wait for the next frame. */
	static void TickObjects(float DeltaTime, bool bPaused);
};
