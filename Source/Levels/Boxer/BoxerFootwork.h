#pragma once

#include "Boxer/BoxerPose.h"

/**
 * What a boxer does by himself: he breathes, bounces, and puts one foot after the other. A foot stays where it stands
 * until the boxer has left it behind; then it steps to where he is going.
 */
class FBoxerFootwork
{
public:
	/** Where the boxer is and where he looks, in the level. The stance tells where his feet belong. */
	void Tick(float DeltaSeconds, const FVector& NewPlace, float NewYaw, const FBoxerPose& Stance);
	void ApplyTo(FBoxerPose& Pose) const;

private:
	struct FFoot
	{
		/** From where it belongs, as the boxer sees it, and clockwise. */
		FVector Offset;
		float Turn = 0.0f;
		/** Of a step, from 0 to 1; a foot that stands has 1. */
		float Way = 1.0f;
		FVector From;
		float FromTurn = 0.0f;

		bool Steps() const { return Way < 1.0f; }
		/** How badly it stands; from 1 on it has to move. */
		float GetStrain() const;
	};

	float IdleTime = 0.0f;
	FFoot Left;
	FFoot Right;
	FVector Place;
	float Yaw = 0.0f;
	bool bPlaced = false;
	/** Centimetres a second, as the boxer sees it. */
	FVector Velocity;

	void CarryOn(FFoot& Foot, const FVector& Home, const FVector& Moved, float Turned) const;
	void StartSteps();
	void Step(FFoot& Foot, float DeltaSeconds) const;
	static void ApplyFoot(const FFoot& Foot, FVector& Ankle, FVector& Toes);
};
