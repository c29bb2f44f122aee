#include "Boxer/PG2BoxerFight.h"

#include "Animation/SkeletalMeshComponent.h"
#include "Boxer/PG2BoxerFighterAnimInstance.h"
#include "Boxer/PG2BoxerGloveHandle.h"
#include "Fight/PG2GameStateFight.h"
#include "Fight/PG2PawnMovementComponent.h"
#include "Fight/PG2Ring.h"
#include "World/GameplayStatics.h"
#include "World/ParticleSystemComponent.h"
#include "World/PlayerController.h"

namespace
{
/** Farther away, a boxer doesn't follow the other one. */
constexpr float FollowDistance = 500.0f;
constexpr float FullTurnSpeed = 40.0f;
constexpr float TurnAcceleration = 0.5f;
/** How far the facing may lag behind, in degrees, and what evading adds. */
constexpr float MaxLag = 40.0f;
constexpr float EvadeLag = 10.0f;

constexpr float EvadeSpeed = 12.0f;
/** In front of the chest, where a punch meets nobody. */
const FVector EvadePoint(13.0f, 0.0f, 77.0f);

bool IsStepping(EMovementType Movement)
{
	return Movement == EMovementType::MT_DodgeJump || Movement == EMovementType::MT_AttackJump || IsDodgeMove(Movement);
}

FVector Flat(const FVector& Vector)
{
	return FVector(Vector.X, Vector.Y, 0.0f);
}
}

void APG2BoxerFight::TurnToFall(float DeltaSeconds)
{
	constexpr float LyingLength = 110.0f;
	constexpr float DegreesPerSecond = 260.0f;
	const APG2GameStateFight* Fight = GetGameStateFight(this);
	if (Action != EActionType::AT_KnockdownRagdoll || !Fight || !Fight->Ring)
		return;
	const float Step = DegreesPerSecond * DeltaSeconds;
	const float Yaw = GetActorRotation().Yaw;
	for (float Turn = 0.0f; Turn < 180.0f; Turn += 5.0f)
	{
		for (const float Way : {Turn, -Turn})
		{
			const FTransform Lying(FRotator(0.0f, Yaw + Way, 0.0f), GetActorLocation());
			if (Fight->Ring->IsRoomBehind(Lying, LyingLength))
			{
				SetActorRotation(FRotator(0.0f, Yaw + FMath::Clamp(Way, -Step, Step), 0.0f));
				return;
			}
		}
	}
}

void APG2BoxerFight::UpdateFacing(float DeltaSeconds)
{
	UPG2BoxerFighterAnimInstance* Anim = GetBoxerFightAnimInstance();
	if (bKnockedDown)
		return TurnToFall(DeltaSeconds);
	if (!Opponent || !Anim)
		return;

	const FVector ToOpponent = Flat(Opponent->GetActorLocation() - GetActorLocation());
	Anim->DirectionToOpponent = ToOpponent;
	Anim->DistanceToOpponent = ToOpponent.Size();
	if (Anim->IsAnyMontagePlaying())
		return;

	const FRotator Target = ToOpponent.Rotation();
	FRotator Rotation = GetActorRotation();
	const bool bOpponentSlipsAway = IsStepping(Opponent->Movement)
		&& (Action == EActionType::AT_AttackSpecial || Action == EActionType::AT_AttackClinch);
	if (Anim->DistanceToOpponent <= FollowDistance && Opponent->EvadeWeight <= 0.01f && !bOpponentSlipsAway)
	{
		TurnInterpSpeed = FMath::FInterpTo(TurnInterpSpeed, FullTurnSpeed, DeltaSeconds, TurnAcceleration);
		Rotation = FMath::RInterpTo(Rotation, Target, DeltaSeconds, TurnInterpSpeed);
	}
	else
	{
		TurnInterpSpeed = 0.0f;
	}

	const float Lag = FMath::FindDeltaAngleDegrees(Target.Yaw, Rotation.Yaw);
	const float Limit = MaxLag + EvadeLag * EvadeWeight;
	if (FMath::Abs(Lag) > 0.5f)
		Rotation.Yaw = Target.Yaw + FMath::Clamp(Lag, -Limit, Limit);
	SetActorRotation(Rotation);
}

bool APG2BoxerFight::IsSidesteppingPunch() const
{
	if (!IsAttackAction(Opponent->Action) || Haymaker.State != EHaymaker::HS_None)
		return false;
	return Movement
		== (IsAttackLeft(Opponent->Action) ? EMovementType::MT_DodgeMoveRight : EMovementType::MT_DodgeMoveLeft);
}

FVector APG2BoxerFight::GetAimPoint(float Alpha, float DeltaSeconds)
{
	if (!Opponent)
		return FVector::ZeroVector;

	const FVector Spine = GetSpineLocation();
	const FVector Head = GetHeadLocation();
	const bool bSidestepping = IsSidesteppingPunch();
	const bool bHeadPunch = IsAttackAction(Opponent->Action) && IsAttackHead(Opponent->Action);
	EvadeWeight = FMath::FInterpTo(EvadeWeight, bSidestepping && bHeadPunch ? 1.0f : 0.0f, DeltaSeconds, EvadeSpeed);

	const FVector Evaded = GetActorTransform().TransformPosition(EvadePoint);
	if (EvadeWeight > 0.0f)
		return Evaded;
	if (bSidestepping && !bHeadPunch)
		return Head;

	const FVector Aim = FMath::Lerp(Spine, Head, Alpha);
	if (DodgeDirection.SizeSquared() <= 0.01f)
		return Aim;
	return FMath::Lerp(Aim, Evaded, DodgeDirection.Size() * Alpha);
}

void APG2BoxerFight::PlaceForSyncAction(EActionType SyncAction, bool bSkipMontage)
{
	UPG2BoxerFighterAnimInstance* Anim = GetBoxerFightAnimInstance();
	if (!IsSyncAction(SyncAction) || !Opponent || !Anim)
		return;

	SyncPlacementTime = 0.0f;
	const FActionDescription Own = GetActionDescription(SyncAction);
	PG2MovementComponent->ResetRootMotionTracking();
	if (!bSkipMontage && !PlaySyncMontage(*Anim, SyncAction, Own.Montage))
		return;

	const float PartnerDistance = GetActionDescription(GetOppositeActionSyncAction(SyncAction)).Distance;
	Anim->SyncSetAttackAction(SyncAction);
	const FVector ToOpponent = Flat(Opponent->GetActorLocation() - GetActorLocation());
	SyncOffset = ToOpponent.GetSafeNormal() * (Own.Distance + PartnerDistance);
	SyncShare = Own.Distance + PartnerDistance > 0.0f ? Own.Distance / (Own.Distance + PartnerDistance) : 0.5f;
	bSyncPlacementActive = true;
	SetActorRotation(ToOpponent.Rotation());
}

bool APG2BoxerFight::PlaySyncMontage(
	UPG2BoxerFighterAnimInstance& Anim, EActionType SyncAction, UAnimMontage* Montage) const
{
	if (Anim.Montage_Play(Montage, 1.0f) <= 0.0f)
		return false;
	if (IsSpecialMoveAction(SyncAction))
	{
		const APG2BoxerFight& Attacker = IsAttackerAction(SyncAction) ? *this : *Opponent;
		const int32 Part = FMath::Clamp(Attacker.SpecialMovePart, 0, 2) + 1;
		Anim.Montage_JumpToSection(FName(*FString::Printf(TEXT("SMPart_%d"), Part)), Montage);
	}
	return true;
}

void APG2BoxerFight::EndSyncPlacement()
{
	bSyncPlacementActive = false;
	if (Opponent)
		Opponent->bSyncPlacementActive = false;
}

bool APG2BoxerFight::GetExtraMotion(float DeltaTime, FTransform& OutMotion, float& OutWeight)
{
	const UPG2BoxerFighterAnimInstance* Anim = GetBoxerFightAnimInstance();
	if (!bSyncPlacementActive || !Opponent || !Anim || !IsSyncAction(Anim->Action))
		return Super::GetExtraMotion(DeltaTime, OutMotion, OutWeight);

	SyncPlacementTime += DeltaTime;
	OutWeight = SyncPlacementTime;
	const FVector Wanted = SyncOffset + Opponent->PG2MovementComponent->GetAccumulatedRootMotion()
		- PG2MovementComponent->GetAccumulatedRootMotion();
	OutMotion = FTransform(FRotator(), (Opponent->GetActorLocation() - GetActorLocation() - Wanted) * SyncShare);
	return true;
}

bool APG2BoxerFight::HasRagdollPhysics() const
{
	const UPhysicsAsset* Asset = Mesh ? Mesh->GetPhysicsAsset() : nullptr;
	return Asset && (Asset == FullBodyPhysicsAsset || RagdollPhysicAssets.Contains(const_cast<UPhysicsAsset*>(Asset)));
}

void APG2BoxerFight::UpdatePhysicsBlend(float DeltaSeconds)
{
	if (UPG2BoxerFighterAnimInstance* Anim = GetBoxerFightAnimInstance())
	{
		Anim->RootBoneTransformOverride = HasRagdollPhysics();
		if (Anim->RootBoneTransformOverride)
		{
			const FRotator Pelvis = KnockdownPelvisRotation.Rotator();
			const float Height = Mesh->GetSocketLocation(TEXT("b_root")).Z;
			Anim->RootBoneTransform = FTransform(FRotator(0.0f, Pelvis.Yaw - 180.0f, 0.0f),
				FVector(KnockdownPelvisLocation.X, KnockdownPelvisLocation.Y, Height));
		}
	}

	FPG2PhysicsBlend& Blend = PelvisPhysicsBlend;
	if (!Blend.bActive)
		return;
	Blend.Delay -= DeltaSeconds;
	if (Blend.Delay > 0.0f)
		return;
	if (Blend.BlendTime > 0.0f)
		Blend.Weight = FMath::FInterpConstantTo(Blend.Weight, Blend.TargetWeight, DeltaSeconds, 1.0f / Blend.BlendTime);
	else
		Blend.Weight = Blend.TargetWeight;
	if (FMath::Abs(Blend.Weight - Blend.TargetWeight) <= 0.01f)
	{
		Blend.Weight = Blend.TargetWeight;
		Blend.bActive = false;
	}
	if (Mesh)
		Mesh->SetAllBodiesBelowPhysicsBlendWeight(TEXT("b_pelvis"), Blend.Weight);
}

FVector APG2BoxerFight::GetStunStarsLocation() const
{
	if (!Mesh)
		return GetHeadLocation();
	const FTransform Nose = Mesh->GetSocketTransform(TEXT("b_nose"));
	return Nose.GetLocation() + Nose.GetRotation().RotateVector(FVector(-10.0f, 0.0f, 0.0f));
}

void APG2BoxerFight::UpdateStunStars(float DeltaSeconds)
{
	if (!bStunned)
	{
		if (StunStars)
			StunStars->DestroyComponent();
		StunStars = nullptr;
		return;
	}
	if (!StunStars)
	{
		StunStars = UGameplayStatics::SpawnEmitterAttached(
			P_StunEffect_01, Mesh, NAME_None, GetStunStarsLocation(), FRotator(), EAttachLocation::KeepWorldPosition);
		return;
	}

	// The stars go out one by one as the boxer comes to.
	StunStars->SetWorldLocation(GetStunStarsLocation());
	const int32 StarCount = StunStars->Template ? StunStars->Template->Emitters.Num() : 0;
	if (Consciousness > 0.16f * MaxConsciousness && StarCount >= 3)
		StunStars->SetEmitterEnable(TEXT("star_01"), false);
	if (Consciousness > 0.32f * MaxConsciousness && StarCount >= 4)
		StunStars->SetEmitterEnable(TEXT("star_02"), false);
}

UPG2BoxerGloveHandle* APG2BoxerFight::GetAttackHandleGlove(EActionType Attack) const
{
	if (IsClinchAction(Attack))
	{
		const UPG2BoxerFighterAnimInstance* Anim = Opponent ? Opponent->GetBoxerFightAnimInstance() : nullptr;
		return Anim && IsAttackLeft(Anim->OpponentSyncAttackAction) ? HandleGloveLeft : HandleGloveRight;
	}
	if (Attack == EActionType::AT_AttackSpecial)
		return HandleGloveLeft;
	if (!IsAttackAction(Attack))
		return nullptr;
	return IsAttackLeft(Attack) ? HandleGloveLeft : HandleGloveRight;
}

void APG2BoxerFight::SetOpponent(APG2BoxerFight* NewOpponent, int32 Index)
{
	Opponent = NewOpponent;
	BoxerIndex = Index;
	if (!Cast<APlayerController>(GetController()) && HasAuthority())
		AISetMode(EAIMode::AILM_Play, true);
}
