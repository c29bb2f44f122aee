#pragma once

#include "Boxer/BoxerPose.h"

/** What a boxer does by himself: he breathes, bounces, and puts one foot after the other. */
class FBoxerFootwork
{
public:
	/** Centimetres a second, degrees clockwise from where he looks, degrees a second. */
	void Tick(float DeltaSeconds, float Speed, float Direction, float TurnSpeed);
	void ApplyTo(FBoxerPose& Pose) const;

private:
	/** Of a pair of steps, from 0 to 1. */
	float StepPhase = 0.0f;
	float IdleTime = 0.0f;
	/** How much of a step is seen, so that standing still comes softly. */
	float Stride = 0.0f;
	FVector Way{1.0f, 0.0f, 0.0f};

	void MoveFoot(FVector& Foot, float Phase) const;
};
