/*
 * Lays one named pose over the guard, then the current montage if it is a UPG2BoxerMove, and has
 * the rig place the bones.
 */
#include "Boxer/PG2PoseAnimInstance.h"

#include "Boxer/BoxerRig.h"
#include "Boxer/PG2BoxerMove.h"

void UPG2PoseAnimInstance::EvaluatePose(FBonePose& Bones) const
{
	FBoxerPose Shown = FBoxerPoses::Get().GetGuard();
	FBoxerPoses::Get().ApplyTo(Shown, Pose);
	if (const UPG2BoxerMove* Move = Cast<UPG2BoxerMove>(GetCurrentActiveMontage()))
		Move->ApplyPoses(Shown, Montage_GetPosition(Move));
	// The rig keeps only a reference to the empty input, which lives until the end of this
	// statement and so through Solve.
	FBoxerRig(Bones, Shown, {}).Solve();
}
