#include "World/CameraTypes.h"

void FMinimalViewInfo::BlendViewInfo(const FMinimalViewInfo& Other, float OtherWeight)
{
	Location = FMath::Lerp(Location, Other.Location, OtherWeight);
	Rotation = Rotation + (Other.Rotation - Rotation).GetNormalized() * OtherWeight;
	FOV = FMath::Lerp(FOV, Other.FOV, OtherWeight);
}

float FViewTargetTransitionParams::GetBlendAlpha(float TimeShare) const
{
	switch (BlendFunction)
	{
	case VTBlend_Linear:
		return TimeShare;
	case VTBlend_Cubic:
		return FMath::CubicInterp(0.0f, 0.0f, 1.0f, 0.0f, TimeShare);
	case VTBlend_EaseIn:
		return FMath::InterpEaseIn(0.0f, 1.0f, TimeShare, BlendExp);
	case VTBlend_EaseOut:
		return FMath::InterpEaseOut(0.0f, 1.0f, TimeShare, BlendExp);
	case VTBlend_EaseInOut:
		return FMath::InterpEaseInOut(0.0f, 1.0f, TimeShare, BlendExp);
	}
	return 1.0f;
}
