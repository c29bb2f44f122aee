#pragma once

#include "Animation/Easing.h"
#include "CoreMinimal.h"
#include "World/Actor.h"

class APG2WorldSettings;
enum class ESounds : uint8;

/** How slow, and for how many seconds of the real world. */
struct FSlowMotionTimes
{
	float Dilation;
	/** Below 0 for as long as nobody ends it. */
	float Hold;
	float BlendIn;
	float BlendOut;
};

/** Slows the world of a level down and brings it back, all but a few actors. */
class FPG2SlowMotion
{
public:
	explicit FPG2SlowMotion(APG2WorldSettings& InOwner) : Owner(InOwner) {}

	enum class EState : uint8
	{
		Idle,
		BlendIn,
		Hold,
		BlendOut,
		Fixed,
		Reset
	};

	/** From 0 up, time passes at this speed whatever else happens. */
	float ForcedDilation = -1.0f;
	float Dilation = 1.0f;
	EState State = EState::Idle;
	/** Who started the present one; 0 for nobody. */
	int32 SlowMotionId = 0;

	/** It goes back to the usual speed by itself. */
	void Start(const FSlowMotionTimes& NewTimes, int32 Id = 0);
	/** Changes the speed for good. */
	void BlendTo(float NewDilation, float BlendTime, EEasingFunc Easing);
	void SetFixed(float NewDilation);

	/** This one doesn't slow down. */
	void AddExemptActor(AActor* Actor);
	/** Null is for all of them. */
	void RemoveExemptActor(AActor* Actor);
	/** How much faster than the world somebody must be to seem as fast as always. */
	float GetCompensation() const { return Dilation > 0.001f ? 1.0f / Dilation : 1.0f; }

	void Tick(float DeltaTime);

private:
	APG2WorldSettings& Owner;
	float From = 1.0f;
	float End = 1.0f;
	float Target = 1.0f;
	float Timer = 0.0f;
	float HoldTime = 0.0f;
	float BlendInTime = 0.0f;
	float BlendOutTime = 0.0f;
	EEasingFunc BlendFunc = EEasingFunc::Linear;
	TArray<TWeakObjectPtr<AActor>> ExemptActors;

	void Advance(float DeltaTime);
	/** What is left of the time goes to the next phase. */
	bool EndPhase(float PhaseTime, EState Next);
	void PlaySound(ESounds Sound) const;
};
