#pragma once

#include "Animation/Curve.h"
#include "Core/Map.h"
#include "Core/Rotator.h"
#include "Object/Object.h"
#include "AnimSequenceBase.generated.h"

class FBonePose;
class UAnimNotify;
class UAnimNotifyState;

/** What happens in an animation: one of the three kinds. */
USTRUCT()
struct FAnimNotifyEvent
{
	GENERATED_BODY()

	/** Seconds from the start. */
	UPROPERTY()
	float Time = 0.0f;
	/** Of a window. */
	UPROPERTY()
	float Duration = 0.0f;
	/** Calls `AnimNotify_Name` of the animation instance. */
	UPROPERTY()
	FName Name;
	UPROPERTY()
	UAnimNotify* Notify = nullptr;
	UPROPERTY()
	UAnimNotifyState* Window = nullptr;
};

USTRUCT()
struct FRotationKey
{
	GENERATED_BODY()

	UPROPERTY()
	float Time = 0.0f;
	UPROPERTY()
	FRotator Rotation;
};

USTRUCT()
struct FLocationKey
{
	GENERATED_BODY()

	UPROPERTY()
	float Time = 0.0f;
	UPROPERTY()
	FVector Location;
};

/** How a bone moves, seen from its parent. The keys are in the order of their times. */
USTRUCT()
struct FBoneTrack
{
	GENERATED_BODY()

	UPROPERTY()
	TArray<FRotationKey> Rotations;
	UPROPERTY()
	TArray<FLocationKey> Locations;
};

/**
 * A movement with all that belongs to it. Comes from `Name.anim.json`, which has these properties:
 *
 *     { "Length": 0.5,
 *       "Notifies": [
 *         { "Time": 0.1, "Duration": 0.2, "Window": { "class": "PG2TimedAttack" } },
 *         { "Time": 0.1, "Name": "AttackRelease" },
 *         { "Time": 0.45, "Notify": { "class": "PG2NotifyFinish", "FinishType": "FT_Action" } }],
 *       "Curves": { "CameraFovCurve": { "Keys": [[0, 45], [0.5, 60]] } },
 *       "Bones": { "b_r_upperarm": { "Rotations": [[0, [0, 0, 0]], [0.15, [80, 0, 0]], [0.5, [0, 0, 0]]] } } }
 *
 * Rotations are pitch, yaw and roll. Bones without a track stay as what plays below leaves them. A montage says so with
 * `"class": "AnimMontage"`.
 */
UCLASS(Abstract)
class UAnimSequenceBase : public UObject
{
	GENERATED_BODY()

public:
	/** Seconds. Every animation has a length and ends. */
	UPROPERTY()
	float Length = 1.0f;
	UPROPERTY()
	float RateScale = 1.0f;
	/** Begins anew at its end when nobody says otherwise. */
	UPROPERTY()
	bool bLoop = false;
	UPROPERTY()
	TArray<FAnimNotifyEvent> Notifies;
	UPROPERTY()
	TMap<FName, FFloatCurve> Curves;
	UPROPERTY()
	TMap<FName, FBoneTrack> Bones;
	/** Moves whoever plays it: its place seen from where it was at the start. */
	UPROPERTY()
	TArray<FLocationKey> RootMotion;
	/** Another animation whose bones move here, too, stretched to this length. */
	UPROPERTY()
	UAnimSequenceBase* Movement;

	float GetPlayLength() const { return Length; }
	/** Puts the bones that it moves where they are at that time; a weight below 1 goes a part of the way. */
	void ApplyTo(FBonePose& Pose, float Time, float Weight = 1.0f) const;
	FVector GetRootLocation(float Time) const;
};
