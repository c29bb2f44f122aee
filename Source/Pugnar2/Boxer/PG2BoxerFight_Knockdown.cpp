#include "Boxer/PG2BoxerFight.h"

#include "Animation/SkeletalMeshComponent.h"
#include "Boxer/PG2BoxerFighterAnimInstance.h"
#include "Boxer/PG2BoxerGloveHandle.h"
#include "Core/OnScreenMessages.h"
#include "Fight/PG2FightKDMinigame.h"
#include "Fight/PG2GameStateFight.h"
#include "FightTuning/FightTuning.h"
#include "Game/PG2ControllerSound.h"
#include "World/CapsuleComponent.h"
#include "World/PhysicalMaterial.h"
#include "Fight/PG2PlayerController.h"
#include "World/World.h"
#include "World/WorldSettings.h"

namespace
{
const TCHAR* const Pelvis = TEXT("b_pelvis");
constexpr int32 CelebrationCount = 8;
/** Seconds from the fall to the count. */
constexpr float FallTime = 2.5f;
constexpr float CameraDelay = 0.3f;

/** Two of the celebrations are for other occasions. */
int32 ChooseCelebration()
{
	int32 Celebration;
	do
		Celebration = FMath::RandHelper(CelebrationCount);
	while (Celebration == 3 || Celebration == 7);
	return Celebration;
}

void SetGravity(const UWorld& World, int32 Gravity)
{
	if (AWorldSettings* Settings = World.GetWorldSettings())
	{
		Settings->bGlobalGravitySet = true;
		Settings->GlobalGravityZ = static_cast<float>(Gravity);
	}
}
}

bool APG2BoxerFight::IsFalling() const
{
	const UPG2BoxerAnimInstance* Anim = GetBoxerAnimInstance();
	return Anim && Anim->bIsFalling;
}

bool APG2BoxerFight::IsInKnockdown() const
{
	return bKnockedDown || SpecialMoveKD || (Opponent && Opponent->SpecialMoveKD);
}

void APG2BoxerFight::StartKnockdownFromNotify()
{
	KnockdownAttackerAction = EActionType::AT_ActionNone;
	ServerSetKnockdownHit(FVector::ZeroVector, SurfaceType1, false, false);
}

void APG2BoxerFight::ServerSetKnockdownHit_Implementation(
	FVector HitLocation, uint8 SurfaceType, bool bGetupFailed, bool bSkipRagdoll)
{
	const bool bBody = SurfaceType == SurfaceType2;
	const float Strength = bBody ? KNOCKDOWN_PHYSICS_BODY_FORCE_STRENGTH : KNOCKDOWN_PHYSICS_FORCE_STRENGTH;
	const float Radius = bBody ? KNOCKDOWN_PHYSICS_BODY_FORCE_RADIUS : KNOCKDOWN_PHYSICS_FORCE_RADIUS;
	ServerSetEscapeState(false);
	ServerSetStunState(false);
	if (!bSkipRagdoll)
	{
		UPhysicsAsset* Asset =
			RagdollPhysicAssets.IsEmpty() ? nullptr : RagdollPhysicAssets[FMath::RandHelper(RagdollPhysicAssets.Num())];
		MultiSetKnockdown(Asset ? Asset : FullBodyPhysicsAsset, HitLocation, Radius, Strength, bGetupFailed);
		SetNextAction(EActionType::AT_KnockdownRagdoll);
	}
	if (bKnockdownPowerPunchEnabled && KNOCKDOWN_POWER_PUNCH_ENABLED != 0)
		MultiSetPowerPunchKnockdownForce();
	if (!Opponent)
		return;

	const int32 Celebration = ChooseCelebration();
	FOnScreenMessages::Get().Add(
		30.0f, FColor::Green, FString::Printf(TEXT("CELEBRATION ANIMATION NUMBER %d"), Celebration + 1));
	Opponent->SetNextAction(
		static_cast<EActionType>(static_cast<int32>(EActionType::AT_KnockdownSpectator1) + Celebration));
	Opponent->InputLock = 1.0f;
}

void APG2BoxerFight::MultiSetKnockdown_Implementation(
	UPhysicsAsset* PhysicsAsset, FVector Origin, float Radius, float Strength, bool bSkipCameraChange)
{
	UPG2BoxerFighterAnimInstance* Anim = GetBoxerFightAnimInstance();
	FTimerManager& Timers = GetWorldTimerManager();
	if (!bSkipCameraChange)
	{
		if (Anim && Anim->IsAnyMontagePlaying())
			SetKnockdownCamera();
		else
			Timers.SetTimer(KnockdownCameraTimer, this, &APG2BoxerFight::SetKnockdownCamera, CameraDelay);
	}
	OnBoxerFightEvent.Broadcast(this, EBoxerFightEvent::WentDown);

	if (CapsuleComponent)
		CapsuleComponent->SetCollisionEnabled(ECollisionEnabled::NoCollision);
	if (Mesh)
	{
		Mesh->SetPhysicsAsset(PhysicsAsset);
		Mesh->SetAllBodiesBelowSimulatePhysics(Pelvis, true);
		Mesh->SetAllBodiesBelowPhysicsBlendWeight(Pelvis, 1.0f);
		Mesh->SetCollisionProfileName(TEXT("BlockAll"));
	}
	SetGravity(*GetWorld(), RagdollGravity);
	bKnockedDown = true;
	ReadPelvis();
	if (Anim)
		Anim->Montage_Stop(1.0f);
	if (IsLocalPlayer())
		PlaySoundHere(ESounds::BreathingKnockedOut);

	if (Action == EActionType::AT_KnockdownGetUp)
		return;
	OnBoxerActionEvent.Broadcast(this, EActionType::AT_Knockdown);
	Timers.SetTimer(KnockdownTimer, this, &APG2BoxerFight::OnKnockdownTimer, FallTime);
}

void APG2BoxerFight::ReadPelvis()
{
	if (!Mesh)
		return;
	const FTransform Pose = Mesh->GetSocketTransform(Pelvis);
	KnockdownPelvisLocation = Pose.GetLocation();
	KnockdownPelvisRotation = Pose.GetRotation();
}

void APG2BoxerFight::MultiSetPowerPunchKnockdownForce_Implementation()
{
	if (!bKnockdownPowerPunchEnabled || KNOCKDOWN_POWER_PUNCH_ENABLED == 0 || !Mesh || !Opponent)
		return;
	bKnockdownPowerPunchEnabled = false;

	FVector Direction = GetActorLocation() - Opponent->GetActorLocation();
	Direction.Z = 0.0f;
	Direction = Direction.GetSafeNormal();
	// A hook throws him to the side.
	if (IsAttackHook(KnockdownAttackerAction))
		Direction =
			FRotator(0.0f, IsAttackLeft(KnockdownAttackerAction) ? 45.0f : -45.0f, 0.0f).RotateVector(Direction);
	Mesh->AddImpulse(
		Direction * KNOCKDOWN_POWER_PUNCH_STRENGTH, KnockdownSurfaceType == SurfaceType1 ? TEXT("b_head") : Pelvis);
}

void APG2BoxerFight::OnKnockdownTimer()
{
	const APG2GameStateFight* Fight = GetGameStateFight(this);
	// A boxer who lost lies there, and nobody counts any more.
	if (Action != EActionType::AT_KnockdownRagdoll || (Fight && Fight->FightState == EFightState::FS_Summary))
		return;
	ServerSetKnockdownGetUp(this);
}

void APG2BoxerFight::ServerSetKnockdownGetUp_Implementation(APG2BoxerFight* fallingBoxer)
{
	MultiStartKD();
	if (MaxKD > static_cast<float>(KDcounter))
		SetNextAction(EActionType::AT_KnockdownGetUp);
}

void APG2BoxerFight::MultiStartKD_Implementation()
{
	// He would stand before the eye.
	if (Opponent)
		Opponent->SetActorHiddenInGame(true);
	if (APG2FightKDMinigame* Minigame = GetKDMinigame())
		Minigame->StartMinigame(this);
	if (IsLocalPlayer())
		PlaySoundHere(ESounds::HeartBeat);
}

void APG2BoxerFight::StartAIKnockdownTimer(float delay)
{
	GetWorldTimerManager().SetTimer(KnockdownTimer, this, &APG2BoxerFight::OnAIKnockdownTimer, delay);
}

void APG2BoxerFight::OnAIKnockdownTimer()
{
	APG2FightKDMinigame* Minigame = GetKDMinigame();
	if (!Minigame || !Minigame->IsActive())
		return;
	// He decides once: who made up his mind to stay down doesn't get up because nobody wants to wait for him.
	const bool bGetsUp = !Minigame->HasAIDecided() && AIShouldGetUp(KDcounter);
	Minigame->SetAIDecided();
	APG2GameStateFight* Fight = GetGameStateFight(this);
	if (bGetsUp && Fight)
		Fight->AddRoundTime(FMath::TruncToInt(FMath::FRandRange(0.5f, 1.0f) * APG2FightKDMinigame::GetCountTime()));
	Minigame->FinishMinigame(bGetsUp);
}

void APG2BoxerFight::ServerFinishKnockdownGetUp_Implementation(bool Success, bool bSkipRagdoll)
{
	if (Success)
		ChangeHealth(true, MaxHealth);
	bKnockedDown = false;
	if (Opponent)
		Opponent->bKnockedDown = false;
	if (!bSkipRagdoll)
		MultiFinishKnockdownGetUp(Success);
	FadeHeartBeat();
}

void APG2BoxerFight::FadeHeartBeat() const
{
	if (UPG2ControllerSound* Sound = IsLocalPlayer() ? GetSound() : nullptr)
		Sound->QueueSound(ESounds::HeartBeat, 0.5f, 0.01f, 0.0f);
}

void APG2BoxerFight::MultiFinishKnockdownGetUp_Implementation(bool Success)
{
	if (UPG2BoxerFighterAnimInstance* Anim = GetBoxerFightAnimInstance())
	{
		Anim->KnockdownGetUpFinish(Success);
		Anim->bIsFalling = false;
	}
	if (UPG2ControllerSound* Sound = GetSound())
		Sound->QueueSound(ESounds::BreathingKnockedOut, 1.0f, 0.01f, 0.0f);
	if (HasRagdollPhysics())
		LeaveRagdoll();
	FadeHeartBeat();
}

void APG2BoxerFight::LeaveRagdoll()
{
	Mesh->SetPhysicsAsset(DefaultPhysicsAsset);
	Mesh->SetAllBodiesBelowSimulatePhysics(Pelvis, false);
	Mesh->SetCollisionProfileName(TEXT("BlockAll"));
	SetGravity(*GetWorld(), DefaultGravity);
	if (CapsuleComponent)
		CapsuleComponent->SetCollisionEnabled(ECollisionEnabled::QueryAndPhysics);
}

void APG2BoxerFight::FinishKnockdownRecovery()
{
	MultiSetAction(EActionType::AT_ActionNone);
	ServerFinishKnockdownGetUp(true, false);
}

void APG2BoxerFight::BlendPhysicsToAnim(float BlendTime, float BlendInactiveTime)
{
	PelvisPhysicsBlend = {true, 1.0f, 0.0f, BlendTime, BlendInactiveTime};
}

void APG2BoxerFight::RestoreDefaultPhysics()
{
	if (!DefaultPhysicsAsset || !Mesh)
		return;
	Mesh->SetPhysicsAsset(DefaultPhysicsAsset, true);
	Mesh->SetCollisionProfileName(TEXT("BlockAll"));
	HandleGloveLeft->ReturnToHand();
	HandleGloveRight->ReturnToHand();
}

void APG2BoxerFight::SetKnockdownCamera()
{
	APG2PlayerController* Player = Cast<APG2PlayerController>(GetWorld()->GetFirstPlayerController());
	if (!Player)
		return;
	const UPG2BoxerFighterAnimInstance* Anim = GetBoxerFightAnimInstance();
	FViewTargetTransitionParams Transition;
	Transition.BlendTime = Anim && Anim->IsAnyMontagePlaying() ? 0.0f : 0.4f;
	Transition.BlendFunction = VTBlend_EaseInOut;
	Transition.BlendExp = 2.0f;
	Player->SetCameraState(this, ECameraState::CS_Falling, Transition);
}
