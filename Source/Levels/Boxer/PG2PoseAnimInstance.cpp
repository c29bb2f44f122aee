#include "Boxer/PG2PoseAnimInstance.h"

#include "Boxer/BoxerRig.h"

void UPG2PoseAnimInstance::EvaluatePose(FBonePose& Bones) const
{
	FBoxerPose Shown;
	FBoxerPoses::Get().ApplyTo(Shown, TEXT("Guard"));
	FBoxerPoses::Get().ApplyTo(Shown, Pose);
	FBoxerRig(Bones, Shown, {}).Solve();
}
