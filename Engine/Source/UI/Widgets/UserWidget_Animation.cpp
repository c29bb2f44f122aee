#include "UI/Widgets/UserWidget.h"

#include "Object/Function.h"
#include "UI/Widgets/WidgetScreen.h"

void UUserWidget::OnAnimationStarted_Implementation(const UWidgetAnimation* Animation) {}

void UUserWidget::OnAnimationFinished_Implementation(const UWidgetAnimation* Animation) {}

int32 UUserWidget::FindRunning(const UWidgetAnimation* Animation) const
{
	return Running.IndexOfByPredicate(
		[Animation](const FRunningAnimation& Other) { return Other.Animation == Animation; });
}

bool UUserWidget::IsAnimationPlaying(const UWidgetAnimation* InAnimation) const
{
	return InAnimation && FindRunning(InAnimation) != INDEX_NONE;
}

void UUserWidget::PlayAnimation(UWidgetAnimation* InAnimation, float StartAtTime, int32 NumLoopsToPlay,
	EUMGSequencePlayMode::Type PlayMode, float PlaybackSpeed)
{
	if (!InAnimation)
		return;
	FRunningAnimation Started;
	Started.Animation = InAnimation;
	for (const FWidgetTrack& Track : InAnimation->Tracks)
		Started.Targets.Add(GetWidgetFromName(Track.Widget));
	Started.Player = {InAnimation->Length, PlaybackSpeed, PlayMode, NumLoopsToPlay};
	Started.Player.Start(StartAtTime);
	// Shown at once, or everything would stand somewhere else for one frame.
	Started.Pose();

	const int32 Present = FindRunning(InAnimation);
	if (Present == INDEX_NONE)
		Running.Add(MoveTemp(Started));
	else
		Running[Present] = MoveTemp(Started);
	FWidgetScreen::Get().AddAnimated(this);
	OnAnimationStarted(InAnimation);
}

void UUserWidget::PlayAnimationForward(UWidgetAnimation* InAnimation, float PlaybackSpeed)
{
	PlayAnimation(InAnimation, 0.0f, 1, EUMGSequencePlayMode::Forward, PlaybackSpeed);
}

void UUserWidget::PlayAnimationReverse(UWidgetAnimation* InAnimation, float PlaybackSpeed)
{
	PlayAnimation(InAnimation, 0.0f, 1, EUMGSequencePlayMode::Reverse, PlaybackSpeed);
}

void UUserWidget::StopAnimation(UWidgetAnimation* InAnimation)
{
	if (!IsAnimationPlaying(InAnimation))
		return;
	Running.RemoveAt(FindRunning(InAnimation));
	OnAnimationFinished(InAnimation);
}

void UUserWidget::StopAllAnimations()
{
	while (IsAnyAnimationPlaying())
		StopAnimation(Running[0].Animation);
}

bool UUserWidget::TickAnimations(float DeltaTime)
{
	// Hooks may start and stop any of them.
	TArray<UWidgetAnimation*> Animations;
	for (const FRunningAnimation& Current : Running)
		Animations.Add(Current.Animation);
	for (UWidgetAnimation* Animation : Animations)
		AdvanceAnimation(Animation, DeltaTime);
	return IsAnyAnimationPlaying();
}

void UUserWidget::AdvanceAnimation(UWidgetAnimation* Animation, float DeltaTime)
{
	while (DeltaTime > 0.0f && IsAnimationPlaying(Animation))
	{
		const int32 Index = FindRunning(Animation);
		FWidgetAnimationPlayer& Player = Running[Index].Player;
		const float Left = Player.Advance(DeltaTime);
		const float Step = (DeltaTime - Left) * Player.Speed;
		const float Time = Player.Time;
		const float Before = Player.bForward ? Time - Step : Time + Step;
		const bool bFinished = Player.IsFinished();
		Running[Index].Pose();
		if (bFinished)
			Running.RemoveAt(Index);

		CallHooks(*Animation, Before, Time);
		if (bFinished)
			return OnAnimationFinished(Animation);
		DeltaTime = Left;
	}
}

void UUserWidget::CallHooks(const UWidgetAnimation& Animation, float From, float To)
{
	for (const UWidgetAnimation::FHook& Hook : Animation.Hooks)
	{
		const bool bPassed = From < To ? From < Hook.Time && Hook.Time <= To : To <= Hook.Time && Hook.Time < From;
		if (bPassed)
			CallFunctionByName(this, Hook.Function);
	}
}
