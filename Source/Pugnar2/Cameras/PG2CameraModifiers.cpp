#include "Cameras/PG2CameraModifiers.h"

#include "Animation/CurveFloat.h"
#include "Core/Rotator.h"

// --- Combo

void FPG2ComboChannel::GoTo(int32 Combo, bool bMirrored, float Duration)
{
	const float Target = Deviation ? Deviation->GetFloatValue(static_cast<float>(Combo)) : 0.0f;
	const float Side = bMirrored ? -Target : Target;
	Interpolator.Init(&Value, InterpolationMethod, Value, Side, Side, Duration);
	WearOffTimer = AlterationWearOffDelay;
}

void FPG2ComboChannel::Trigger(int32 Combo, bool bMirrored)
{
	GoTo(Combo, bMirrored, Combo == 0 ? InterpolationOutDuration : InterpolationInDuration);
}

void FPG2ComboChannel::Tick(float DeltaTime, bool bMirrored)
{
	Interpolator.Tick(DeltaTime);
	if (!Interpolator.IsFinished())
		return;
	WearOffTimer -= DeltaTime;
	if (WearOffTimer <= 0.0f)
		GoTo(0, bMirrored, InterpolationOutDuration);
}

// --- Idle

void FPG2IdleCameraModifier::Reset()
{
	IdleTime = 0.0f;
	if (!std::exchange(bActive, false))
		return;
	Blend.Init(&BlendAlpha, EffectBlendOutMethod, BlendAlpha, 0.0f, 0.0f, EffectBlendOutTime);
}

void FPG2IdleCameraModifier::Tick(float DeltaTime)
{
	IdleTime += DeltaTime;
	WobbleClock += DeltaTime;
	if (!bActive && IdleTime >= EffectDelay)
	{
		bActive = true;
		Blend.Init(&BlendAlpha, EffectBlendInMethod, BlendAlpha, 1.0f, 1.0f, EffectBlendInTime);
	}
	Blend.Tick(DeltaTime);
}

void FPG2IdleCameraModifier::Apply(FVector& Eye, FVector& Target) const
{
	if (BlendAlpha <= 0.0f)
		return;
	const float Phase = WobbleClock * WobbleSpeed;
	const float Side = -FMath::Sin(Phase) * FMath::Sin(Phase * WobbleSpeedHorizontalToVerticalRatio);
	const FVector Sway(0.0f, WobbleWidth * Side, WobbleHeigth * FMath::Cos(Phase));
	const FVector Offset = (Target - Eye).Rotation().RotateVector(Sway) * BlendAlpha;
	Eye += Offset * StillPointDistance;
	Target += Offset * (1.0f - StillPointDistance);
}
