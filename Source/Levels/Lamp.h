#pragma once

#include "Core/Color.h"
#include "Core/Vector.h"

class AActor;

/** A spotlight of a room. */
struct FLamp
{
	const TCHAR* Name;
	FVector Place;
	/** On the floor. */
	FVector Target;
	FLinearColor Color;
	float Cone;
	bool bCastsShadow;

	/** Called by the room's constructor. The inner part of the cone is fully lit. */
	void AddTo(AActor& Room, float InnerPart) const;
};
