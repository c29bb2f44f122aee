#pragma once

#include "Animation/AnimMontage.h"
#include "Animation/AnimPlayback.h"
#include "Animation/RootMotion.h"
#include "Object/DelegateMacros.h"
#include "AnimInstance.generated.h"

class AActor;
class APawn;
class UAnimNotifyState;
class UAnimSequence;
class USkeletalMeshComponent;

/** A montage that plays, and how much of it is seen. */
USTRUCT()
struct FAnimMontageInstance
{
	GENERATED_BODY()

	UPROPERTY()
	FAnimPlayback Playback;
	int32 PlaysLeft = 0;
	/** Seconds that the blend takes from nothing to everything. */
	float BlendTime = 0.0f;
	/** It only fades out any more. */
	bool bStopping = false;
	bool bInterrupted = false;

	UAnimMontage* GetMontage() const { return static_cast<UAnimMontage*>(Playback.Animation); }
};

/** A window of an animation that is open now, with this mesh's own object for it. */
USTRUCT()
struct FAnimNotifyWindow
{
	GENERATED_BODY()

	UPROPERTY()
	UAnimNotifyState* Shared = nullptr;
	UPROPERTY()
	UAnimNotifyState* Own = nullptr;
	UPROPERTY()
	UAnimSequenceBase* Animation = nullptr;
};

/** The animation that just ended, and whether something else cut it off. */
DECLARE_MULTICAST_DELEGATE_TwoParams(FOnMontageEndedMCDelegate, UAnimMontage*, bool);

/**
 * Moves the bones of one mesh. Children add what a character does by itself: they step their animations with Advance in
 * NativeUpdateAnimation and lay them over each other in EvaluatePose.
 */
UCLASS()
class UAnimInstance : public UObject
{
	GENERATED_BODY()

public:
	FOnMontageEndedMCDelegate OnMontageEnded;
	ERootMotionMode::Type RootMotionMode = ERootMotionMode::RootMotionFromMontagesOnly;

	USkeletalMeshComponent* GetSkelMeshComponent() const;
	USkeletalMeshComponent* GetOwningComponent() const { return GetSkelMeshComponent(); }
	AActor* GetOwningActor() const;
	APawn* TryGetPawnOwner() const;

	/** The mesh is complete. */
	virtual void NativeInitializeAnimation() {}
	virtual void NativeUpdateAnimation(float DeltaSeconds) {}
	/** Begins with what the bones are at rest. Montages come on top. */
	virtual void EvaluatePose(FBonePose& Pose) const {}

	/** Returns the length, or 0 when there is nothing to play. */
	float Montage_Play(
		UAnimMontage* Montage, float PlayRate = 1.0f, float StartAt = 0.0f, bool bStopAllMontages = true);
	/** Without a montage, each of these is about the one that plays. */
	void Montage_Stop(float BlendOutTime, const UAnimMontage* Montage = nullptr);
	void Montage_JumpToSection(const FName& SectionName, const UAnimMontage* Montage = nullptr);
	void Montage_SetPlayRate(const UAnimMontage* Montage, float PlayRate);
	void Montage_SetPosition(const UAnimMontage* Montage, float Position);
	float Montage_GetPosition(const UAnimMontage* Montage) const;
	float Montage_GetPlayRate(const UAnimMontage* Montage) const;
	FName Montage_GetCurrentSection(const UAnimMontage* Montage = nullptr) const;
	/** Not while it only fades out. */
	bool Montage_IsPlaying(const UAnimMontage* Montage) const;
	/** Also while it fades out. */
	bool Montage_IsActive(const UAnimMontage* Montage) const;
	bool IsAnyMontagePlaying() const { return GetCurrentActiveMontage() != nullptr; }
	UAnimMontage* GetCurrentActiveMontage() const;
	/** Plays any animation as a montage that is made for it. */
	UAnimMontage* PlaySlotAnimationAsDynamicMontage(UAnimSequenceBase* Animation, const FName& SlotName,
		float BlendInTime = 0.25f, float BlendOutTime = 0.25f, float PlayRate = 1.0f, int32 LoopCount = 1,
		float BlendOutTriggerTime = -1.0f, float StartAt = 0.0f);

	/** What the curve said in the last update; 0 when no animation has it. */
	float GetCurveValue(const FName& CurveName) const { return CurveValues.FindRef(CurveName); }

	bool IsPlayingRootMotion() const;
	/** How far the animations want to move the actor since somebody last asked. */
	FRootMotionMovementParams ConsumeExtractedRootMotion(float Alpha = 1.0f);

	/** The angle between a velocity and where somebody looks: -180 to 180, to the right above 0. */
	static float CalculateDirection(const FVector& Velocity, const FRotator& BaseRotation);

	/** The mesh calls these. */
	void UpdateAnimation(float DeltaSeconds);
	void ApplyMontages(FBonePose& Pose) const;
	void UninitializeAnimation();

protected:
	/**
	 * Steps an animation, up to the given second of it. Its notifies happen at the end of the update, and its curves
	 * can be read from then on.
	 */
	void Advance(FAnimPlayback& Playback, float DeltaSeconds, float End = MAX_FLT);

private:
	/** What the animations of this update passed. */
	struct FPassedNotify
	{
		const FAnimNotifyEvent* Event;
		UAnimSequenceBase* Animation;
		bool bStaysOpen;
	};

	/** The newest is the last. */
	UPROPERTY()
	TArray<FAnimMontageInstance> Montages;
	UPROPERTY()
	TArray<FAnimNotifyWindow> OpenWindows;
	/** Each mesh has its own copies of the windows that it met. */
	UPROPERTY()
	TMap<UAnimNotifyState*, UAnimNotifyState*> OwnWindows;
	TArray<FPassedNotify> PassedNotifies;
	TMap<FName, float> CurveValues;
	/** What the animations of this update say. */
	TMap<FName, float> NewCurveValues;
	FRootMotionMovementParams ExtractedRootMotion;

	const FAnimMontageInstance* FindMontage(const UAnimMontage* Montage) const;
	FAnimMontageInstance* FindMontage(const UAnimMontage* Montage)
	{
		return const_cast<FAnimMontageInstance*>(std::as_const(*this).FindMontage(Montage));
	}
	void UpdateMontages(float DeltaSeconds);
	/** Says which ones are gone. */
	void EndMontages();
	void StepMontage(FAnimMontageInstance& Instance, float DeltaSeconds);
	static void StopMontage(FAnimMontageInstance& Instance, float BlendOutTime, bool bInterrupted);

	void Pass(UAnimSequenceBase& Animation, float From, float To);
	void TriggerNotifies(float DeltaSeconds);
	void OpenWindow(const FPassedNotify& Passed);
	void CloseWindows(const TFunction<bool(const FAnimNotifyWindow&)>& IsOver);
	UAnimNotifyState* GetOwnWindow(UAnimNotifyState* Shared);
};
