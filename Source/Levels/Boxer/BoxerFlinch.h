#pragma once

#include "Boxer/BoxerPose.h"

enum class EActionType : uint8;

/** What is seen of somebody who takes a punch and goes on: head or body give way with the fist, and come back. */
class FBoxerFlinch
{
public:
	/** A strength of 1 is a plain punch. */
	void Start(EActionType Punch, float NewStrength);
	void Tick(float DeltaSeconds) { Time += DeltaSeconds; }
	/** On top of whatever the boxer does himself. */
	void ApplyTo(FBoxerPose& Pose) const;

private:
	FName Bent;
	float Strength = 0.0f;
	/** Seconds since the fist met him, and until he is himself again. */
	float Time = 0.0f;
	float Length = 0.0f;

	float GetWeight() const;
};
