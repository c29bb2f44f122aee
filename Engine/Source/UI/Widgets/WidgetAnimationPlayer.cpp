#include "UI/Widgets/WidgetAnimationPlayer.h"

#include "Core/Math.h"

void FWidgetAnimationPlayer::Start(float StartAtTime)
{
	const float Passed = FMath::Clamp(StartAtTime, 0.0f, Length);
	bForward = Mode != EUMGSequencePlayMode::Reverse;
	Time = bForward ? Passed : Length - Passed;
}

float FWidgetAnimationPlayer::Advance(float DeltaTime)
{
	if (bAtEnd && Mode == EUMGSequencePlayMode::PingPong)
		bForward = !bForward;
	else if (bAtEnd)
		Time = bForward ? 0.0f : Length;
	bAtEnd = false;

	const float Left = bForward ? Length - Time : Time;
	const float Step = DeltaTime * Speed;
	if (Step < Left)
	{
		Time += bForward ? Step : -Step;
		return 0.0f;
	}
	Time = bForward ? Length : 0.0f;
	bAtEnd = true;
	++LoopsPlayed;
	// An endless animation without any length would never let go.
	return Length > 0.0f ? DeltaTime - Left / Speed : 0.0f;
}
