/*
 * Loads animations from their JSON files and works out where they put bones and the root at a
 * given time. ApplyTo lets a borrowed movement go first, then lays its own tracks over the pose,
 * so it changes only bones that have keys. Rotations, locations and root motion all go through
 * Evaluate.
 */
#include "Animation/AnimSequenceBase.h"

#include "Animation/AnimMontage.h"
#include "Animation/AnimNotify.h"
#include "Animation/AnimNotifyState.h"
#include "Animation/AnimSequence.h"
#include "Animation/BonePose.h"
#include "Core/Log.h"
#include "Core/Json/JsonFile.h"
#include "Object/PropertyJson.h"
#include "Object/AssetLoading.h"

namespace
{
UObject* LoadAnimation(const FAssetFile& File, UPackage* Package, const FName& Name)
{
	const TSharedPtr<FJsonObject> Json = LoadJsonFile(File.File);
	if (!Json)
		return nullptr;
	// A file without a class gets one before MakeObject reads it, as the base class is abstract.
	if (!Json->HasField(TEXT("class")))
		Json->SetStringField(TEXT("class"), TEXT("AnimSequence"));
	return MakeObject(*UAnimSequenceBase::StaticClass(), *Json, File.File, Package, Name);
}

const FAssetKind Animations(TEXT("anim.json"), &LoadAnimation);

/** Moves softly from key to key. */
template <typename Key, typename T>
T Evaluate(const TArray<Key>& Keys, T Key::*Value, float Time, T (*Between)(const T& From, const T& To, float Alpha))
{
	// Keys must not be empty; the callers check that. Next is the first key after Time, so
	// From.Time <= Time < To.Time and the division below never gets a zero. With pitch 0 at 0 s
	// and 80 at 0.15 s, 0.0375 s gives an Alpha of 0.25, which softens to 0.156 and a pitch of
	// 12.5.
	const int32 Next = Keys.IndexOfByPredicate([Time](const Key& Candidate) { return Candidate.Time > Time; });
	if (Next == 0)
		return Keys[0].*Value;
	if (Next == INDEX_NONE)
		return Keys.Last().*Value;
	const Key& From = Keys[Next - 1];
	const Key& To = Keys[Next];
	const float Alpha = (Time - From.Time) / (To.Time - From.Time);
	return Between(From.*Value, To.*Value, Alpha * Alpha * (3.0f - 2.0f * Alpha));
}

FVector BetweenLocations(const FVector& From, const FVector& To, float Alpha)
{
	return FMath::Lerp(From, To, Alpha);
}

FRotator BetweenRotations(const FRotator& From, const FRotator& To, float Alpha)
{
	return FQuat::Slerp(From.Quaternion(), To.Quaternion(), Alpha).Rotator();
}
}

void UAnimSequenceBase::ApplyTo(FBonePose& Pose, float Time, float Weight) const
{
	// Time is stretched to the other length: 0.25 of 0.5 seconds becomes 1.0 of 2 seconds.
	if (Movement && Movement != this)
		Movement->ApplyTo(Pose, Length > 0.0f ? Time / Length * Movement->Length : 0.0f, Weight);
	for (const auto& [BoneName, Track] : Bones)
	{
		FTransform* Bone = Pose.Find(BoneName);
		if (!Bone)
			continue;
		FTransform Moved = *Bone;
		if (!Track.Rotations.IsEmpty())
			Moved.SetRotation(Evaluate(Track.Rotations, &FRotationKey::Rotation, Time, &BetweenRotations).Quaternion());
		if (!Track.Locations.IsEmpty())
			Moved.SetLocation(Evaluate(Track.Locations, &FLocationKey::Location, Time, &BetweenLocations));
		*Bone = Weight >= 1.0f ? Moved : Blend(*Bone, Moved, Weight);
	}
}

FVector UAnimSequenceBase::GetRootLocation(float Time) const
{
	return RootMotion.IsEmpty() ? FVector() : Evaluate(RootMotion, &FLocationKey::Location, Time, &BetweenLocations);
}
