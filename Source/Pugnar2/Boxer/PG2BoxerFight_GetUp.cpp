#include "Boxer/PG2BoxerFight.h"

#include "Animation/SkeletalMeshComponent.h"
#include "Boxer/PG2BoxerFighterAnimInstance.h"
#include "Boxer/PG2BoxerGloveHandle.h"
#include "Fight/PG2FightKDMinigame.h"
#include "Fight/PG2GameStateFight.h"
#include "Fight/PG2Ring.h"
#include "FightTuning/FightTuning.h"
#include "Training/PG2FightHints.h"
#include "Training/PG2TutorialManager.h"

namespace
{
/** A boxer needs so much room before the ropes to get up. */
constexpr float RoomOnTheBack = 60.0f;
constexpr float RoomFaceDown = 90.0f;
/** From this on he lies on his back. */
constexpr float BackAlignment = 0.5071f;

float GetShareAbove(float Value, float Full, float Cut)
{
	return Full > 0.0f ? FMath::Max(Value / Full - Cut, 0.0f) : 0.0f;
}
}

void APG2BoxerFight::StartGettingUp()
{
	ReadPelvis();
	const uint8 Fall = ComeInsideTheRing();
	if (APG2FightKDMinigame* Minigame = GetKDMinigame())
	{
		Minigame->SetFall(static_cast<APG2FightKDMinigame::EFall>(Fall));
		const APG2TutorialManager* Lesson = GetLesson();
		if (!Lesson || !Lesson->TeachesToGetUp())
			Minigame->SetDifficulty(ComputeKnockdownDifficulty());
	}

	HandleGloveLeft->ReturnToHand();
	HandleGloveRight->ReturnToHand();
	if (Mesh)
		Mesh->SetCollisionProfileName(TEXT("BlockAll"));
	bKnockdownPowerPunchEnabled = KNOCKDOWN_POWER_PUNCH_ENABLED != 0;
	if (UPG2BoxerFighterAnimInstance* Anim = GetBoxerFightAnimInstance())
	{
		Anim->bIsFalling = false;
		Anim->KnockdownGetUpStart(Fall);
	}
}

uint8 APG2BoxerFight::ComeInsideTheRing()
{
	const APG2GameStateFight* Fight = GetGameStateFight(this);
	const APG2Ring* Ring = Fight ? Fight->GetRing() : nullptr;
	if (!Mesh || !Ring)
		return APG2FightKDMinigame::OnTheBack;

	const FVector Center = Ring->GetActorLocation();
	// From the hips to the head.
	const FVector Spine = Mesh->GetSocketTransform(TEXT("b_spine02")).GetRotation().RotateVector(FVector::UpVector);
	const FVector Backwards = FRotator(0.0f, GetActorRotation().Yaw + 180.0f, 0.0f).Vector();
	const float HalfSize = Ring->GetExtent().X;
	FVector Place = GetActorLocation() - Center;

	if ((Spine | Backwards) >= BackAlignment)
	{
		const float Limit = HalfSize - RoomOnTheBack;
		float& Larger = FMath::Abs(Place.X) > FMath::Abs(Place.Y) ? Place.X : Place.Y;
		if (FMath::Abs(Larger) <= Limit)
			return APG2FightKDMinigame::OnTheBack;
		Larger = Limit * FMath::Sign(Larger);
		const float Yaw = static_cast<float>(FMath::RoundToInt(GetActorRotation().Yaw / 90.0f)) * 90.0f;
		TeleportTo(Center + Place, FRotator(0.0f, Yaw, 0.0f));
		ReadPelvis();
		return APG2FightKDMinigame::OnTheBack;
	}

	const float Distance = FVector2D(Place.X, Place.Y).Size();
	if (Distance > HalfSize - RoomOnTheBack)
	{
		const float Share = FMath::Max(HalfSize - RoomFaceDown, 0.0f) / Distance;
		TeleportTo(Center + FVector(Place.X * Share, Place.Y * Share, Place.Z), GetActorRotation());
		ReadPelvis();
	}
	return Spine.Z < 0.0f ? APG2FightKDMinigame::FaceDown : APG2FightKDMinigame::OnTheSide;
}

int32 APG2BoxerFight::ComputeKnockdownDifficulty() const
{
	const APG2FightKDMinigame* Minigame = GetKDMinigame();
	const APG2GameStateFight* Fight = GetGameStateFight(this);
	const APG2FightHints* Hints = Cast<APG2FightHints>(APG2TutorialBase::Find(this));
	// Whoever falls for the first time shall get up and hear what happened to him.
	if (!Minigame || !Fight || (Hints && Hints->WillExplainKnockdown(*this)))
		return 0;
	const FFightMinigameKdParams& Params = Minigame->GetParams();
	const float StaminaWeight = Params.ConscStaminaWeight;
	float HealthLeft = GetShareAbove(MaxHealth, TotalHealth, Params.ConscHealthCut);
	const float StaminaLeft = GetShareAbove(Stamina, TotalStamina, Params.ConscStaminaCut);

	// Late in the fight health counts less.
	if (Fight->FightConfig.RoundsCount >= 2)
	{
		const float Progress =
			static_cast<float>(Fight->RoundIndex - 1) / static_cast<float>(Fight->FightConfig.RoundsCount - 1);
		HealthLeft *= 1.0f - Progress * Params.DifficultyRoundInfluence;
	}
	const float Best =
		(1.0f - Params.ConscHealthCut) * (1.0f - StaminaWeight) + (1.0f - Params.ConscStaminaCut) * StaminaWeight;
	const float Condition =
		Best > 0.0f ? (StaminaLeft * StaminaWeight + (1.0f - StaminaWeight) * HealthLeft) / Best : 0.0f;

	int32 Level = 0;
	for (const float Threshold : {Params.Difficulty1Thereshold, Params.Difficulty2Thereshold,
			 Params.Difficulty3Thereshold, Params.Difficulty4Thereshold})
	{
		if (Condition >= Threshold)
			break;
		++Level;
	}
	return FMath::Clamp(Level + KDcounter, 0, FFightMinigameKdParams::DifficultyCount - 1);
}
