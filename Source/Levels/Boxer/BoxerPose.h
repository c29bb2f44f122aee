#pragma once

#include "CoreMinimal.h"

/**
 * How a boxer stands, told by what matters: where the hips, hands and feet are. The rig finds the bones. Places are
 * centimetres forward, to the left and up; turns are degrees forward, to the left and clockwise as seen from above.
 */
struct FBoxerPose
{
	/** From where they are when the boxer stands upright. */
	FVector Hips;
	FVector HipTurn;
	/** Of the chest against the hips. */
	FVector Spine;
	FVector Head;
	/** From the neck to the wrists. */
	FVector LeftHand{20.0f, 14.0f, -10.0f};
	FVector RightHand{20.0f, -14.0f, -10.0f};
	/** How far the elbow is lifted to the side, and how far the palm is turned down. */
	FVector LeftArm;
	FVector RightArm;
	/** Of the ankles, from the middle of the floor below the boxer. */
	FVector LeftFoot;
	FVector RightFoot;
	/** Toes down, unused, clockwise. */
	FVector LeftToes;
	FVector RightToes;
	/** How far the hands are drawn to what they aim at: left, right. How far head and hands go with the chest. */
	FVector Aim;

	static constexpr int32 PartCount = 13;
	FVector* GetParts() { return &Hips; }
	const FVector* GetParts() const { return &Hips; }

	void BlendTo(const FBoxerPose& Other, float Alpha);
	/** Moves on by so much of the way from one pose to another. */
	void AddWay(const FBoxerPose& From, const FBoxerPose& To, float Share);
	/** No part is more than a hair's breadth away. */
	bool IsNear(const FBoxerPose& Other) const;
	/** Left and right change places. */
	FBoxerPose GetMirrored() const;
};
static_assert(sizeof(FBoxerPose) == FBoxerPose::PartCount * sizeof(FVector));

/**
 * Poses by name, from `Boxer.poses`:
 *
 *	pose Guard
 *	hips -2 0 -9  spine 12 0 0
 *	pose Jab like Guard
 *	lhand 60 0 8
 *
 * A pose that isn't like another one leaves the parts that it doesn't name as they are.
 */
class FBoxerPoses
{
public:
	static const FBoxerPoses& Get();

	/** How a boxer stands who does nothing else. */
	const FBoxerPose& GetGuard() const { return Guard; }
	/** Puts the named pose over what is there. "Name'" is its mirror image. */
	void ApplyTo(FBoxerPose& Pose, const FName& Name) const;
	/** Also for mirror images. */
	bool Contains(const FName& Name) const { return Entries.Contains(Name); }

private:
	struct FEntry
	{
		FBoxerPose Pose;
		/** A bit for each part that it has. */
		uint32 Parts = 0;
	};
	/** With the mirror image of each. */
	TMap<FName, FEntry> Entries;
	FBoxerPose Guard;

	explicit FBoxerPoses(const FString& File);
	void AddMirrorImages();
	void ReadWords(const TArray<FString>& Words, const FString& Place, FEntry*& Entry);
};
