#include "World/CameraShake.h"

void UCameraShake::PlayShake(float Scale)
{
	ShakeScale = Scale;
	Elapsed = 0.0f;
}

void UCameraShake::UpdateAndApply(float DeltaTime, FMinimalViewInfo& View)
{
	Elapsed += DeltaTime;
	if (IsFinished())
		return;
	const float Swing = GetStrength() * FMath::Sin(2.0f * PI * Frequency * Elapsed);
	View.Location = View.Location + View.Rotation.RotateVector(LocationAmplitude * Swing);
	View.Rotation = View.Rotation + RotationAmplitude * Swing;
}

float UCameraShake::GetStrength() const
{
	const float In = OscillationBlendInTime > 0.0f ? Elapsed / OscillationBlendInTime : 1.0f;
	const float Out = OscillationBlendOutTime > 0.0f ? (OscillationDuration - Elapsed) / OscillationBlendOutTime : 1.0f;
	return ShakeScale * FMath::Min3(In, Out, 1.0f);
}
