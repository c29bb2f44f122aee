#pragma once

#include "CoreMinimal.h"
#include "TWHUDTweenManager.generated.h"

class UTWHUDObject;

UENUM()
enum EInterpolationMethod : uint8
{
	InterpolationMethod_Linear,
	InterpolationMethod_SmoothstepIn,
	InterpolationMethod_SmoothstepOut,
	InterpolationMethod_Smoothstep,
	/** Bounces at the end like a ball. */
	InterpolationMethod_Bounce
};

UENUM()
enum ETweenLoopMode : uint8
{
	TweenLoopMode_Once,
	/** There and back. */
	TweenLoopMode_BounceOnce,
	TweenLoopMode_Repeat,
	/** There and back without end. */
	TweenLoopMode_Bounce
};

DECLARE_DELEGATE_TwoParams(FTWHUDTweenFinished, UObject*, FName);

/** How a tween runs, once it is known what it changes. */
struct FTWHUDTweenRun
{
	/** Seconds. */
	float Duration = 0.0f;
	float Delay = 0.0f;
	EInterpolationMethod Method = InterpolationMethod_Linear;
	ETweenLoopMode LoopMode = TweenLoopMode_Once;
	/** Not for tweens that loop or whose target has gone. */
	FTWHUDTweenFinished OnFinished;
	/** The groups that the tween belongs to, one bit each. */
	int32 Group = -1;
};

/**
 * Moves numbers, vectors and colours from one value to another: those at an address, or those that a delegate takes.
 * The address belongs to the target; once the target has gone, nothing is written any more.
 *
 *	TweenManager->AddTween(Image, TEXT("FadeIn"), &Image->Alpha, 0.0f, 1.0f, {.Duration = 0.5f});
 */
UCLASS()
class UTWHUDTweenManager : public UObject
{
	GENERATED_BODY()

public:
	/** Tweens of other groups stand still. */
	int32 ActiveGroups = -1;

	/** The value takes the start at once, or when the delay is over. Without a duration and delay it takes the end. */
	template <typename T>
	void AddTween(UObject* Target, const FName& Name, T* Value, const std::type_identity_t<T>& From,
		const std::type_identity_t<T>& To, const FTWHUDTweenRun& Run)
	{
		Add(
			Target, Name, Value, [=](float Part) { *Value = From * (1.0f - Part) + To * Part; }, Run);
	}
	template <typename T>
	void AddTween(UObject* Target, const FName& Name, const TDelegate<void(T)>& OnUpdate,
		const std::type_identity_t<T>& From, const std::type_identity_t<T>& To, const FTWHUDTweenRun& Run,
		float StartTime = 0.0f)
	{
		Add(
			Target, Name, nullptr, [=](float Part) { OnUpdate.ExecuteIfBound(From * (1.0f - Part) + To * Part); }, Run,
			StartTime);
	}
	/** Ends those that change the same value under the same name. */
	template <typename T>
	void AddOrReplaceTween(UObject* Target, const FName& Name, T* Value, const std::type_identity_t<T>& From,
		const std::type_identity_t<T>& To, const FTWHUDTweenRun& Run)
	{
		Remove([&](const FTween& Tween) { return Tween.Is(Target, Name) && Tween.Value == Value; });
		AddTween(Target, Name, Value, From, To, Run);
	}

	/** Without a target, any of that name. */
	bool FindTween(const UObject* Target, const FName& Name) const;
	/** The values stay where they are. Without a target, all of that name. */
	void RemoveTweens(const UObject* Target, const FName& Name);
	/** And those whose target has gone. */
	void RemoveTweensOf(const UTWHUDObject* Target);
	void RemoveAllTweens();

	void Tick(float DeltaSeconds);

private:
	struct FTween
	{
		TWeakObjectPtr<UObject> Target;
		FName Name;
		/** Null when a delegate takes the value. */
		const void* Value;
		/** Takes the part of the way, from 0 to 1. */
		TFunction<void(float)> Apply;
		FTWHUDTweenRun Run;
		float Elapsed;
		/** On its way back. */
		bool bBackwards = false;
		bool bRemoved = false;

		bool Is(const UObject* Object, const FName& WantedName) const
		{
			return !bRemoved && Name == WantedName && (!Object || Target == Object);
		}
		void Update(float DeltaSeconds);
		bool IsOver() const { return !bRemoved && Run.Delay <= 0.0f && Elapsed >= Run.Duration; }
	};

	/** In the order in which they came. Removed ones leave with the next tick, since this may be one. */
	TArray<TUniquePtr<FTween>> Tweens;

	void Add(UObject* Target, const FName& Name, const void* Value, TFunction<void(float)> Apply,
		const FTWHUDTweenRun& Run, float StartTime = 0.0f);
	void Remove(TFunctionRef<bool(const FTween&)> IsMeant);
	void EndRun(FTween& Tween);
};
