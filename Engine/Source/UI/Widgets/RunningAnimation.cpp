/*
 * Applies each track to the target with the same index, so there must be a track for every target;
 * null targets are passed over.
 */
#include "UI/Widgets/RunningAnimation.h"

void FRunningAnimation::Pose() const
{
	for (int32 Index = 0; Index < Targets.Num(); ++Index)
	{
		if (Targets[Index])
			Animation->Tracks[Index].Apply(*Targets[Index], Player.Time);
	}
}
