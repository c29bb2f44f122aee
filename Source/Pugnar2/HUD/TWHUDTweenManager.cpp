#include "HUD/TWHUDTweenManager.h"

#include "HUD/TWHUDObject.h"

namespace
{
float Smoothstep(float Time)
{
	return Time * Time * (3.0f - 2.0f * Time);
}

float Bounce(float Time)
{
	constexpr float Steepness = 7.5625f;
	constexpr float Unit = 1.0f / 2.75f;
	// Each jump is a parabola about its middle, and touches the end value where the next one begins.
	constexpr struct
	{
		float End;
		float Middle;
		float Lowest;
	} Jumps[] = {{1.0f, 0.0f, 0.0f}, {2.0f, 1.5f, 0.75f}, {2.5f, 2.25f, 0.9375f}, {2.75f, 2.625f, 0.984375f}};
	for (const auto& Jump : Jumps)
	{
		if (Time < Jump.End * Unit)
			return Steepness * FMath::Square(Time - Jump.Middle * Unit) + Jump.Lowest;
	}
	return 1.0f;
}

float Shape(EInterpolationMethod Method, float Time)
{
	switch (Method)
	{
	case InterpolationMethod_SmoothstepIn:
		return 2.0f * Smoothstep(Time / 2.0f);
	case InterpolationMethod_SmoothstepOut:
		return 2.0f * (Smoothstep((Time + 1.0f) / 2.0f) - 0.5f);
	case InterpolationMethod_Smoothstep:
		return Smoothstep(Time);
	case InterpolationMethod_Bounce:
		return Bounce(Time);
	default:
		return Time;
	}
}
}

void UTWHUDTweenManager::Add(UObject* Target, const FName& Name, const void* Value, TFunction<void(float)> Apply,
	const FTWHUDTweenRun& Run, float StartTime)
{
	if (Run.Duration <= 0.0f && Run.Delay <= 0.0f)
	{
		Apply(1.0f);
		Run.OnFinished.ExecuteIfBound(Target, Name);
		return;
	}
	if (Run.Delay <= 0.0f)
		Apply(0.0f);
	Tweens.Add(MakeUnique<FTween>(FTween{Target, Name, Value, MoveTemp(Apply), Run, StartTime}));
}

void UTWHUDTweenManager::Remove(TFunctionRef<bool(const FTween&)> IsMeant)
{
	for (const TUniquePtr<FTween>& Tween : Tweens)
		Tween->bRemoved |= IsMeant(*Tween);
}

bool UTWHUDTweenManager::FindTween(const UObject* Target, const FName& Name) const
{
	return Tweens.ContainsByPredicate([&](const TUniquePtr<FTween>& Tween) { return Tween->Is(Target, Name); });
}

void UTWHUDTweenManager::RemoveTweens(const UObject* Target, const FName& Name)
{
	Remove([&](const FTween& Tween) { return Tween.Is(Target, Name); });
}

void UTWHUDTweenManager::RemoveTweensOf(const UTWHUDObject* Target)
{
	Remove([&](const FTween& Tween) { return !Tween.Target || Tween.Target == Target; });
}

void UTWHUDTweenManager::RemoveAllTweens()
{
	Remove([](const FTween&) { return true; });
}

void UTWHUDTweenManager::Tick(float DeltaSeconds)
{
	// Whoever is told may add and remove tweens. New ones begin with the next frame.
	const int32 Count = Tweens.Num();
	for (int32 Index = 0; Index < Count; ++Index)
	{
		FTween& Tween = *Tweens[Index];
		if (!Tween.bRemoved && (Tween.Run.Group & ActiveGroups) != 0)
			Tween.Update(DeltaSeconds);
	}
	for (int32 Index = 0; Index < Count; ++Index)
	{
		if (Tweens[Index]->IsOver())
			EndRun(*Tweens[Index]);
	}
	Tweens.RemoveAll([](const TUniquePtr<FTween>& Tween) { return Tween->bRemoved; });
}

void UTWHUDTweenManager::FTween::Update(float DeltaSeconds)
{
	Run.Delay -= DeltaSeconds;
	if (Run.Delay > 0.0f)
		return;
	Run.Delay = 0.0f;
	Elapsed = FMath::Min(Elapsed + DeltaSeconds, Run.Duration);
	if (!Target)
		return;
	// The last step doesn't depend on how exact the curve is.
	const float Part = Elapsed < Run.Duration ? Shape(Run.Method, Elapsed / Run.Duration) : 1.0f;
	Apply(bBackwards ? 1.0f - Part : Part);
}

void UTWHUDTweenManager::EndRun(FTween& Tween)
{
	// Nothing can go round in no time.
	if (Tween.Run.LoopMode != TweenLoopMode_Once && Tween.Run.Duration > 0.0f)
	{
		Tween.Elapsed = 0.0f;
		Tween.bBackwards ^= Tween.Run.LoopMode != TweenLoopMode_Repeat;
		if (Tween.Run.LoopMode == TweenLoopMode_BounceOnce)
			Tween.Run.LoopMode = TweenLoopMode_Once;
		return;
	}

	Tween.bRemoved = true;
	UObject* Target = Tween.Target.Get();
	if (!Target)
		return;
	Tween.Run.OnFinished.ExecuteIfBound(Target, Tween.Name);
	UTWHUDObject* Object = Cast<UTWHUDObject>(Target);
	const bool bMovesOn = Tweens.ContainsByPredicate(
		[Target](const TUniquePtr<FTween>& Other) { return !Other->bRemoved && Other->Target == Target; });
	// At rest, it can be part of a panel's picture again.
	if (Object && !bMovesOn)
		Object->SetDrawEnabled(true);
}
