#include "Boxer/BoxerFlinch.h"

#include "Boxer/PG2BoxerTypes.h"

namespace
{
/** Seconds. The way there is quick, or nobody sees that the fist did it. */
constexpr float WayThere = 0.05f;
constexpr float Stay = 0.05f;

struct FReaction
{
	const TCHAR* Pose;
	float Length;
};

FReaction GetReaction(EActionType Punch)
{
	const bool bLeft = IsAttackLeft(Punch);
	if (IsAttackBody(Punch))
		return {IsAttackHook(Punch) ? (bLeft ? TEXT("FeltRibsRight") : TEXT("FeltRibsLeft")) : TEXT("FeltBelly"), 0.5f};
	if (IsAttackHook(Punch))
		return {bLeft ? TEXT("FeltHookLeft") : TEXT("FeltHookRight"), 0.42f};
	return IsAttackUppercut(Punch) ? FReaction{TEXT("FeltUppercut"), 0.45f} : FReaction{TEXT("FeltJab"), 0.3f};
}
}

void FBoxerFlinch::Start(EActionType Punch, float NewStrength)
{
	const FReaction Reaction = GetReaction(Punch);
	Bent = FName(Reaction.Pose);
	Length = Reaction.Length;
	Strength = NewStrength;
	Time = 0.0f;
}

float FBoxerFlinch::GetWeight() const
{
	if (Time < WayThere)
		return Time / WayThere;
	const float Back = FMath::Clamp((Time - WayThere - Stay) / FMath::Max(Length - WayThere - Stay, 0.01f), 0.0f, 1.0f);
	return 1.0f - Back * Back * (3.0f - 2.0f * Back);
}

void FBoxerFlinch::ApplyTo(FBoxerPose& Pose) const
{
	const float Weight = Time < Length ? GetWeight() * Strength : 0.0f;
	if (Weight <= 0.0f)
		return;
	const FBoxerPose& Upright = FBoxerPoses::Get().GetGuard();
	FBoxerPose Hit = Upright;
	FBoxerPoses::Get().ApplyTo(Hit, Bent);
	Pose.AddWay(Upright, Hit, Weight);
}
