#include "Boxer/PG2BoxerFighterAnimInstance.h"

#include "Animation/CurveFloat.h"
#include "Animation/SkeletalMeshComponent.h"
#include "Boxer/PG2BoxerFight.h"
#include "Boxer/PG2BoxerGloveHandle.h"
#include "Fight/PG2FightKDMinigame.h"
#include "Fight/PG2GameStateFight.h"
#include "Fight/PG2Ring.h"

namespace
{
constexpr float StatusFadeSpeed = 5.0f;
constexpr float GreetingStiffness = 0.02f;

constexpr float UsualLean = 0.3f;
constexpr float RopeLean = -0.6f;
/** So close behind him are the ropes when he leans against them. */
constexpr float RopeDistance = 30.0f;
/** Centimetres a second: slower, he leans. */
constexpr float RopeLeanSpeed = 10.0f;
constexpr float GuardLean = -0.65f;

/** How far a punch reaches without leaning, by its kind, and how much farther the other's guard is. */
constexpr float JabReach = 55.0f;
constexpr float HookReach = 52.0f;
constexpr float UppercutReach = 48.0f;
constexpr float GuardReach = 10.0f;
constexpr float MaxReachLean = 0.9f;

float Evaluate(const UCurveFloat* Curve, float At, float Default)
{
	return Curve ? Curve->GetFloatValue(At) : Default;
}
}

void UPG2BoxerFighterAnimInstance::AnimNotify_AttackRelease()
{
	if (APG2BoxerFight* Boxer = Cast<APG2BoxerFight>(TryGetPawnOwner()))
		Boxer->OnHaymakerReleased();
}

void UPG2BoxerFighterAnimInstance::AnimNotify_FinishBlockParry()
{
	if (APG2BoxerFight* Boxer = Cast<APG2BoxerFight>(TryGetPawnOwner()))
		Boxer->ResendPendingBlock();
}

void UPG2BoxerFighterAnimInstance::SyncSetAttackAction(EActionType SyncAction)
{
	if (Fighter)
		Fighter->MultiSyncSetAttack_Implementation(static_cast<uint8>(SyncAction));
}

void UPG2BoxerFighterAnimInstance::KnockdownFinished(int32 Result)
{
	if (APG2FightKDMinigame* Minigame = Fighter ? Fighter->GetKDMinigame() : nullptr)
		Minigame->FinishMinigame(Result);
}

void UPG2BoxerFighterAnimInstance::SwapAttackSlot()
{
	(SwapAttackAnim ? Attack2Action : Attack1Action) = Action;
	SwapAttackAnim = !SwapAttackAnim;
}

void UPG2BoxerFighterAnimInstance::SetAttackBlendOut(float BlendOutTime, float PlayRate)
{
	(SwapAttackAnim ? Attack1BlendOutTime : Attack2BlendOutTime) = BlendOutTime;
	(SwapAttackAnim ? Attack1BlendOutFullTime : Attack2BlendOutFullTime) = BlendOutTime;
	(SwapAttackAnim ? Attack1BlendOutPlayRate : Attack2BlendOutPlayRate) = PlayRate;
}

void UPG2BoxerFighterAnimInstance::NativeInitializeAnimation()
{
	Super::NativeInitializeAnimation();
	Fighter = Cast<APG2BoxerFight>(TryGetPawnOwner());
}

void UPG2BoxerFighterAnimInstance::NativeUpdateAnimation(float DeltaSeconds)
{
	Super::NativeUpdateAnimation(DeltaSeconds);
	if (!StunStatus)
		StunStatusAlpha = FMath::FInterpTo(StunStatusAlpha, 0.0f, DeltaSeconds, StatusFadeSpeed);
	if (!EscapeStatus)
		EscapeStatusAlpha = FMath::FInterpTo(EscapeStatusAlpha, 0.0f, DeltaSeconds, StatusFadeSpeed);
	Attack1BlendOutTime = FMath::Max(Attack1BlendOutTime - DeltaSeconds, 0.0f);
	Attack2BlendOutTime = FMath::Max(Attack2BlendOutTime - DeltaSeconds, 0.0f);
}

void UPG2BoxerFighterAnimInstance::UpdateFight(float DeltaSeconds)
{
	if (!Fighter || !Fighter->HandleGloveLeft || !Fighter->HandleGloveRight)
		return;
	LowerBodyActive = !IsDodgeMove(Movement);
	GloveStiffnessScale = IsGreeting(Action) || IsRoundEnd(Action)
		? GreetingStiffness
		: Evaluate(SpeedPhysicsCurve, Fighter->GetVelocity().SizeSquared() / 100.0f, 1.0f);

	float Lean = UpdateRopeLean(DeltaSeconds);
	if (Lean >= 0.0f)
		Lean *= Evaluate(LeanBaseCurve, Fighter->GetDistanceToOpponent(), 1.0f);
	Aim(*Fighter->HandleGloveLeft, DeltaSeconds, IkLeftAlpha, IkLeftRotation, Lean);
	Aim(*Fighter->HandleGloveRight, DeltaSeconds, IkRightAlpha, IkRightRotation, Lean);
	// Where they aim is known to the gloves themselves.
	IkLeftTarget = IkRightTarget = FVector::ZeroVector;
	UpdateLean(Lean, DeltaSeconds);
}

/** Tired boxers with the ropes behind them lean against them. */
float UPG2BoxerFighterAnimInstance::UpdateRopeLean(float DeltaSeconds)
{
	const APG2GameStateFight* Fight = GetGameStateFight(this);
	const APG2Ring* Ring = Fight ? Fight->GetRing() : nullptr;
	const bool bMayLean =
		Action == EActionType::AT_Block || Action == EActionType::AT_BlockOut || Action == EActionType::AT_ActionNone;
	if (!Ring || !bMayLean)
		return UsualLean;

	IsBlockedByLines = !Ring->IsRoomBehind(Fighter->GetActorTransform(), RopeDistance);
	const FVector Velocity = Fighter->GetVelocity();
	const bool bGoesBack = (Velocity.GetSafeNormal() | Fighter->GetActorForwardVector()) < -0.5f;
	if (!IsBlockedByLines)
		LineLeanTimer = 0.0f;
	else if (bGoesBack)
		LineLeanTimer = 1.0f;
	else
		LineLeanTimer = Velocity.Size() <= RopeLeanSpeed ? FMath::Min(LineLeanTimer + DeltaSeconds, 1.0f) : 0.0f;
	return LineLeanTimer >= 0.5f ? RopeLean : UsualLean;
}

void UPG2BoxerFighterAnimInstance::UpdateLean(float Lean, float DeltaSeconds)
{
	const float Distance = Fighter->GetDistanceToOpponent();
	const float Nod = HeadSpring.Position.Z;
	const float Hit = Nod * Evaluate(LeanHitCurve, Distance, 0.2f) * HeadSpring.ReactionFactor;
	float Wanted = Lean + Hit * (Nod > 0.0f ? 0.25f : 2.0f);
	if (Action == EActionType::AT_Block)
		Wanted += GuardLean;
	Wanted = FMath::Clamp(Wanted, -1.0f, 1.0f);

	const float Target = Lean + Evaluate(LeanAttackCurve, Distance, 1.0f) * (Wanted - Lean);
	const float Speed = LeanDirection > Target && AttackJumpActive ? 18.0f : 8.0f;
	LeanDirection = FMath::FInterpTo(LeanDirection, Target, DeltaSeconds, Speed);
}

void UPG2BoxerFighterAnimInstance::Aim(
	UPG2BoxerGloveHandle& Glove, float DeltaSeconds, float& Alpha, FRotator& OutRotation, float& Lean)
{
	if (Glove.bRegrab)
	{
		Lean = 0.0f;
		Glove.Stiffness = Glove.StiffnessGoal;
		return;
	}
	if (!Fighter->Opponent)
	{
		OutRotation = FRotator::ZeroRotator;
		return;
	}

	const EActionType Punch = Fighter->Action;
	const bool bPunches = Glove.GetMode() >= EPhysicsState::PS_StartAttack
		&& Glove.GetMode() <= EPhysicsState::PS_AfterHit && IsAttackAction(Punch);
	Alpha = FMath::FInterpTo(Alpha, bPunches ? 1.0f : 0.0f, DeltaSeconds, bPunches ? 14.0f : 7.0f);
	Glove.HeadWeight = FMath::FInterpTo(Glove.HeadWeight, IsAttackHead(Punch) ? 1.0f : 0.0f, DeltaSeconds, 20.0f);

	// He aims as if he looked straight at the other one.
	const FVector Root = Fighter->GetActorLocation();
	const FVector Offset = Fighter->Opponent->GetAimPoint(Glove.HeadWeight, DeltaSeconds) - Root;
	const FQuat Facing = Fighter->GetActorRotation().Quaternion();
	const FQuat ToOpponent = DirectionToOpponent.Rotation().Quaternion();
	Glove.AimPoint = Root + (ToOpponent.Inverse() * Facing).RotateVector(Offset);

	const FVector Shoulder = Fighter->Mesh->GetSocketLocation(Glove.GetTargetingBoneName());
	OutRotation = (Glove.AimPoint - Shoulder).GetSafeNormal().Rotation();
	OutRotation.Roll = 90.0f * static_cast<float>(Glove.GetSide()) + 90.0f - GetSpineRollCorrection();

	const bool bThisHand = IsAttackLeft(Punch) == (Glove.GetSide() < 0);
	if (bPunches && bThisHand && Fighter->Haymaker.State == EHaymaker::HS_None)
		Lean = GetReachLean(Glove, Lean);
}

float UPG2BoxerFighterAnimInstance::GetSpineRollCorrection() const
{
	static const FName Spine = TEXT("b_spine03Socket");
	const USkeletalMesh* Mesh = Fighter->Mesh->SkeletalMesh;
	const FMeshSocket* Socket = Mesh ? Mesh->FindSocket(Spine) : nullptr;
	return Socket ? Socket->Rotation.Roll : 0.0f;
}

float UPG2BoxerFighterAnimInstance::GetReachLean(const UPG2BoxerGloveHandle& Glove, float Lean) const
{
	const EActionType Punch = Fighter->Action;
	const float Reach = (IsAttackJab(Punch)			  ? JabReach
								: IsAttackHook(Punch) ? HookReach
													  : UppercutReach)
		+ (Fighter->Opponent->IsBlocking(0.0f) ? GuardReach : 0.0f);
	const float Distance = FVector::Dist2D(Fighter->GetActorLocation(), Glove.AimPoint);
	return FMath::Clamp((Distance - (Lean * 10.0f + Reach)) / 10.0f, -MaxReachLean, MaxReachLean);
}
