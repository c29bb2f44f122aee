#pragma once

#include "Boxer/PG2BoxerTypes.h"

/** A part of the body that a punch pushes away and that comes back. Places are degrees. */
struct FSpringPhysics
{
	/** Pulls all the time. */
	FVector Force;
	FVector Position;
	FVector Velocity;
	float Damping = -10.5f;
	float Stiffness = -127.0f;
	float ImpulseScale = 15.0f;
	EActionType LastAction = EActionType::AT_ActionNone;
	/** How much the last punch bends the whole body. */
	float ReactionFactor = 1.0f;
	/** What holds it when it hardly moves, and what slows it down with its speed. */
	float FrictionStatic = 0.0f;
	float FrictionLinear = 0.0f;
	/** Turns the limits. */
	FRotator Frame;
	FVector MinPosition{-999999.0f};
	FVector MaxPosition{999999.0f};
	/** The way back doesn't get stronger beyond this; below 0 it always does. */
	float ForceLimit = -1.0f;

	void Step(float DeltaTime);

private:
	FVector GetFriction(const FVector& Acceleration) const;
	void KeepWithinLimits();
};
