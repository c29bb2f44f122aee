/*
 * Finds the two keys around a time and lays the blend of their poses over the pose that is passed
 * in.
 */
#include "Boxer/PG2BoxerMove.h"

#include "Boxer/BoxerPose.h"

void UPG2BoxerMove::ApplyPoses(FBoxerPose& Pose, float At) const
{
	if (Poses.IsEmpty())
		return;
	// Keys must be in order of time. Before the first key both ends are that key; after the last
	// one the share is clamped to 1, which holds the last pose.
	int32 Next = Poses.IndexOfByPredicate([At](const FBoxerMoveKey& Key) { return Key.Time > At; });
	if (Next == INDEX_NONE)
		Next = Poses.Num() - 1;
	const FBoxerMoveKey& From = Poses[FMath::Max(Next - 1, 0)];
	const FBoxerMoveKey& To = Poses[Next];

	FBoxerPose Goal = Pose;
	FBoxerPoses::Get().ApplyTo(Pose, From.Pose);
	FBoxerPoses::Get().ApplyTo(Goal, To.Pose);
	const float Share =
		FMath::Clamp((At - From.Time) / FMath::Max(To.Time - From.Time, KINDA_SMALL_NUMBER), 0.0f, 1.0f);
	// Halfway in time, an even or a soft move has covered 0.5 of the way and a hard one 0.25.
	Pose.BlendTo(Goal, To.bEven ? Share : To.bHard ? Share * Share : Share * Share * (3.0f - 2.0f * Share));
}
