/*
 * Builds a boxer's pose anew with each update and lets the rig put it on the bones. The update
 * compares counters with those it last played, starts and advances the moves, and leaves the
 * result in Shown; EvaluatePose only reads that, the targets and the hit rotations. MakePose
 * stacks the layers, from guard and footwork up to the flinch. When an action, a step or a montage
 * changes, the gap between Shown and the new pose is kept in Difference, and UpdateShown adds it
 * back with a shrinking weight. Moves must therefore be started before UpdateShown runs.
 */
#include "Boxer/PG2BoxerAnimGraph.h"

#include "Animation/SkeletalMeshComponent.h"
#include "Boxer/BoxerRig.h"
#include "Boxer/PG2BoxerFight.h"
#include "Boxer/PG2BoxerGloveHandle.h"
#include "Boxer/PG2BoxerMove.h"
#include "FightTuning/FightFormulas.h"
#include "Object/AssetLoading.h"

namespace
{
constexpr float UsualFade = 0.14f;
/** A fist stays where it hit for a moment, and comes back softly. */
constexpr float PunchStay = 0.05f;
constexpr float PunchFade = 0.25f;
/** From the floor to the feet. */
constexpr float GettingUpFade = 0.9f;
/** A punch that is thrown from further away takes the boxer with it. */
constexpr float LungeDistance = 88.0f;
/** Of the reactions that the fight asks for, the one to a plain punch. */
constexpr float PlainStrength = 1.7f;

// Parts that the named pose doesn't have stay as they are, since the blend's goal begins as a
// copy. An Alpha of 0 or less does nothing, so callers can pass one value with both signs to a
// pair of opposite poses.
void BlendToNamed(FBoxerPose& Pose, const TCHAR* Name, float Alpha)
{
	if (Alpha <= 0.0f)
		return;
	FBoxerPose Other = Pose;
	FBoxerPoses::Get().ApplyTo(Other, Name);
	Pose.BlendTo(Other, FMath::Min(Alpha, 1.0f));
}

/** A blow to the body folds him up, and a hook throws him to the side. All others throw him on his back. */
const TCHAR* GetFall(const APG2Boxer& Boxer)
{
	const APG2BoxerFight* Fighter = Cast<APG2BoxerFight>(&Boxer);
	const EActionType Punch = Fighter ? Fighter->GetFellingPunch() : EActionType::AT_ActionNone;
	if (IsAttackBody(Punch))
		return TEXT("Folded");
	// With an empty name ChooseActionMove keeps the usual montage. The body was checked first, so
	// a hook to the body folds him too.
	if (!IsAttackHook(Punch))
		return TEXT("");
	return IsAttackLeft(Punch) ? TEXT("Left") : TEXT("Right");
}

// Anything but a UPG2BoxerMove, null included, leaves the pose as it is.
void ApplyMove(FBoxerPose& Pose, const UAnimSequenceBase* Animation, float At)
{
	if (const UPG2BoxerMove* Move = Cast<UPG2BoxerMove>(Animation))
		Move->ApplyPoses(Pose, At);
}
} // namespace

void UPG2BoxerAnimGraph::NativeUpdateAnimation(float DeltaSeconds)
{
	Super::NativeUpdateAnimation(DeltaSeconds);
	if (const APG2Boxer* Boxer = Cast<APG2Boxer>(TryGetPawnOwner()))
	{
		Footwork.Tick(
			DeltaSeconds, Boxer->GetActorLocation(), Boxer->GetActorRotation().Yaw, FBoxerPoses::Get().GetGuard());
		StartAction(*Boxer);
		UpdateCharge(*Boxer, DeltaSeconds);
		// Comes after StartAction, because it looks at the fade that the end of a punch has just
		// begun.
		UpdateTargets(*Boxer);
	}
	StartStep();
	StartLunge();
	StartClinchPunch();

	// Set after the starts, so that a move which began in this update already advances at its own
	// rate.
	ActionMove.PlayRate = GetActionRate();
	StepMove.PlayRate = SidestepsPlayRateSpeed;
	for (FAnimPlayback* Playback : {&ActionMove, &StepMove, &LungeMove, &ClinchPunch})
	{
		if (!Playback->IsOver())
			Advance(*Playback, DeltaSeconds);
	}
	Flinch.Tick(DeltaSeconds);
	EscapeStatusAlpha =
		EscapeStatus ? FMath::FInterpTo(EscapeStatusAlpha, 1.0f, DeltaSeconds, 4.0f) : EscapeStatusAlpha;
	StunStatusAlpha = StunStatus ? FMath::FInterpTo(StunStatusAlpha, 1.0f, DeltaSeconds, 6.0f) : StunStatusAlpha;
	UpdateShown(DeltaSeconds);
}

void UPG2BoxerAnimGraph::EvaluatePose(FBonePose& Bones) const
{
	FBoxerRigInput Input;
	ReadAim(Input);
	Input.HeadHit = HeadHitRotation;
	Input.SpineHits[0] = Spine1HitRotation;
	Input.SpineHits[1] = Spine2HitRotation;
	Input.SpineHits[2] = Spine3HitRotation;
	FBoxerRig(Bones, Shown, Input).Solve();
}

void UPG2BoxerAnimGraph::StartAction(const APG2Boxer& Boxer)
{
	// The count is compared and not the action, so the same punch twice in a row starts twice.
	if (ActionCount == PlayedActions)
		return;
	// Both flags are about the action before this one and must be read before PlayedAction is
	// overwritten.
	const bool bWasDown = IsKnockdownAction(PlayedAction) && !IsKnockdownSpectatorAction(PlayedAction);
	const bool bWasPunch = IsAttackAction(PlayedAction);
	PlayedAction = Action;
	PlayedActions = ActionCount;
	const bool bGotUp = bWasDown && !IsKnockdownAction(Action);
	// Who takes his fist back to guard himself doesn't admire it, nor does whoever is hit.
	const bool bFollowsThrough = bWasPunch && Action != EActionType::AT_Block && !DodgeActive && !IsHitAction(Action);
	Fade(bGotUp				  ? GettingUpFade
			: bFollowsThrough ? PunchFade
							  : UsualFade,
		bFollowsThrough ? PunchStay : 0.0f,
		[&]
		{
			// Scenes of both boxers are montages that the boxer starts himself.
			ActionMove.Start(IsSyncAction(Action) ? nullptr : ChooseActionMove(Boxer));
			// A new action also ends a punch from the clinch, within the same fade.
			ClinchPunch.Start(nullptr);
		});
}

// Variants are found by name: if the usual montage is called M, a RandomHitAnim of 1 gives M2 and
// 2 gives M3, while 0 keeps M. Without a usual montage there is no variant either.
UAnimMontage* UPG2BoxerAnimGraph::ChooseActionMove(const APG2Boxer& Boxer) const
{
	UAnimMontage* Usual = Boxer.GetActionDescription(Action).Montage;
	FString Way;
	if (IsActionBetween(Action, EActionType::AT_HitHeadLeft, EActionType::AT_HitBodyRightStrong) && RandomHitAnim > 0)
		Way = FString::FromInt(RandomHitAnim + 1);
	else if (Action == EActionType::AT_KnockdownRagdoll || Action == EActionType::AT_KnockdownGetUp)
		Way = GetFall(Boxer);
	return Usual && !Way.IsEmpty() ? FindMove(*(Usual->GetName() + Way)) : Usual;
}

void UPG2BoxerAnimGraph::StartStep()
{
	// A new count repeats the same step; a new Movement alone also gets through, so that the end
	// of a step is faded as well.
	if (Movement == PlayedMovement && StepCount == PlayedSteps)
		return;
	PlayedMovement = Movement;
	PlayedSteps = StepCount;
	const TCHAR* Name = GetStepName();
	Fade(UsualFade, 0.0f, [&] { StepMove.Start(Name ? FindMove(Name) : nullptr); });
	if (Name)
		RootMotionMode = ERootMotionMode::RootMotionFromEverything;
}

const TCHAR* UPG2BoxerAnimGraph::GetStepName() const
{
	switch (Movement)
	{
	case EMovementType::MT_DodgeMoveLeft:
		return TEXT("DodgeMoveLeft");
	case EMovementType::MT_DodgeMoveRight:
		return TEXT("DodgeMoveRight");
	case EMovementType::MT_AttackJump:
		return TEXT("DodgeJumpForward");
	case EMovementType::MT_RotationJump:
		return TEXT("RotationJump");
	case EMovementType::MT_DodgeJump:
		// Degrees from straight ahead: up to 45 to either side is forward, from 135 on is back,
		// and between them the sign decides, so 90 is right and -90 is left.
		if (FMath::Abs(DodgeJumpDirection) <= 45.0f)
			return TEXT("DodgeJumpForward");
		if (FMath::Abs(DodgeJumpDirection) >= 135.0f)
			return TEXT("DodgeJumpBack");
		return DodgeJumpDirection > 0.0f ? TEXT("DodgeJumpRight") : TEXT("DodgeJumpLeft");
	default:
		return nullptr;
	}
}

void UPG2BoxerAnimGraph::StartLunge()
{
	// The count is taken over even if no lunge is active, so a lunge that was passed over doesn't
	// start later. No fade is needed, as MakePose doesn't use LungeMove.
	const bool bNew = std::exchange(PlayedLunges, AttackJumpCount) != AttackJumpCount;
	if (bNew && AttackJumpActive)
		LungeMove.Start(FindMove(AttackJumpDistance > LungeDistance ? TEXT("AttackJump") : TEXT("AttackJumpShort")));
}

void UPG2BoxerAnimGraph::StartClinchPunch()
{
	// Taking the request clears it, so it is played once at most, and a refused one doesn't wait
	// for the next clinch.
	const EActionType Punch = std::exchange(SyncAttackAction, EActionType::AT_ActionNone);
	// Who has let go hits nobody any more.
	if (!IsAttackAction(Punch) || Action != EActionType::AT_ClinchAttacker)
		return;
	const bool bLeft = IsAttackLeft(Punch);
	ClinchPunch.Start(FindMove(bLeft ? TEXT("ClinchPunchLeft") : TEXT("ClinchPunchRight")));
}

UAnimMontage* UPG2BoxerAnimGraph::FindMove(const TCHAR* Name)
{
	return LoadObject<UAnimMontage>(nullptr, *(FString(TEXT("/Game/Characters/Boxer/Animations/")) + Name));
}

float UPG2BoxerAnimGraph::GetActionRate() const
{
	// The slot that isn't in use stands still.
	if (IsAttackAction(Action))
		return FMath::Max(Attack1AnimPlayRate, Attack2AnimPlayRate);
	// The lower limit keeps a reaction moving even if the multiplier is 0.
	return IsHitAction(Action) ? FMath::Max(HitReactionSpeedMultipler, 0.1f) : 1.0f;
}

void UPG2BoxerAnimGraph::Fade(float Seconds, float Stay, TFunctionRef<void()> Change)
{
	// Before is made from the present state and is not what is seen. The guard follows Action
	// itself and so is already in both poses; that is why a fade begins even between like poses
	// when none is running.
	const FBoxerPose Before = MakePose();
	Change();
	const FBoxerPose Next = MakePose();
	// From one rest to another: what fades already goes on as it did.
	if (FadeLeft <= 0.0f || !Next.IsNear(Before))
		StartFade(Next, Seconds, Stay);
}

void UPG2BoxerAnimGraph::StartFade(const FBoxerPose& Next, float Seconds, float Stay)
{
	// The new pose plus this difference is exactly what is seen now, so nothing jumps, even if
	// another fade was halfway. A hand seen at 60 whose new place is 20 keeps a difference of 40.
	// Seconds must be above 0, as UpdateShown divides by it.
	Difference = Shown;
	for (int32 Part = 0; Part < FBoxerPose::PartCount; ++Part)
		Difference.GetParts()[Part] -= Next.GetParts()[Part];
	FadeTime = Seconds;
	FadeLeft = Seconds + Stay;
}

void UPG2BoxerAnimGraph::UpdateShown(float DeltaSeconds)
{
	const FBoxerPose Next = MakePose();
	// Montages are started and stopped elsewhere, so a change is only noticed here; one that ends,
	// leaving null, fades too.
	if (UAnimMontage* Montage = GetCurrentActiveMontage(); Montage != SeenMontage)
	{
		SeenMontage = Montage;
		StartFade(Next, UsualFade);
	}
	// Nothing leads to the first pose.
	if (!std::exchange(bPosed, true))
		FadeLeft = 0.0f;
	Shown = Next;
	FadeLeft = FMath::Max(FadeLeft - DeltaSeconds, 0.0f);
	if (FadeLeft > 0.0f)
	{
		// A punch fades with 0.3 seconds left in all: the share is held at 1 until only 0.25 are
		// left. With 0.125 left the share and the weight are 0.5, with 0.0625 the share is 0.25
		// and the weight about 0.16.
		const float Share = FMath::Min(FadeLeft / FadeTime, 1.0f);
		const float Weight = Share * Share * (3.0f - 2.0f * Share);
		for (int32 Part = 0; Part < FBoxerPose::PartCount; ++Part)
			Shown.GetParts()[Part] += Difference.GetParts()[Part] * Weight;
	}
}

// Each layer works on the result of those before it, so their order decides what covers what.
// Nothing is changed but the returned pose, which lets Fade call this twice within one update.
FBoxerPose UPG2BoxerAnimGraph::MakePose() const
{
	FBoxerPose Pose = FBoxerPoses::Get().GetGuard();
	Footwork.ApplyTo(Pose);
	Pose.Spine.X += LeanDirection * 7.0f;
	Pose.Hips.X += LeanDirection * 4.0f;
	AddDaze(Pose);
	AddGuard(Pose);
	AddDodge(Pose);
	ApplyMove(Pose, StepMove.IsOver() ? nullptr : StepMove.Animation, StepMove.Position);
	// An action without a movement of its own, or one that holds its last pose until somebody ends it.
	const FBoxerPose Rest = Pose;
	ApplyMove(Pose, ActionMove.Animation, ActionMove.Position);
	AddCharge(Pose, Rest);
	if (const UAnimMontage* Montage = GetCurrentActiveMontage())
		ApplyMove(Pose, Montage, Montage_GetPosition(Montage));
	ApplyMove(Pose, ClinchPunch.IsOver() ? nullptr : ClinchPunch.Animation, ClinchPunch.Position);
	if (!IsKnockdownAction(Action))
		Flinch.ApplyTo(Pose);
	return Pose;
}

void UPG2BoxerAnimGraph::ApplyHitImpulse(EHitSpring Spring, EActionType Punch, float Strength)
{
	Super::ApplyHitImpulse(Spring, Punch, Strength);
	// Scaled so that a plain punch gives 1; a strength of 3.4 gives 2.
	Flinch.Start(Punch, Strength / PlainStrength);
}

void UPG2BoxerAnimGraph::UpdateCharge(const APG2Boxer& Boxer, float DeltaSeconds)
{
	constexpr float Speed = 14.0f;
	const APG2BoxerFight* Fighter = Cast<APG2BoxerFight>(&Boxer);
	// States that come after HS_Active in the enum count as well. Once this is false the shown
	// charge sinks back gradually.
	const bool bHolds = Fighter && IsAttackAction(Action) && Fighter->Haymaker.State >= EHaymaker::HS_Active;
	const float Charge = bHolds ? GetHaymakerCharge(Fighter->HaymakerChargeTime) : 0.0f;
	ShownCharge = FMath::FInterpTo(ShownCharge, Charge, DeltaSeconds, Speed);
	ChargeTime += DeltaSeconds;
}

void UPG2BoxerAnimGraph::AddCharge(FBoxerPose& Pose, const FBoxerPose& Rest) const
{
	constexpr float FurtherBack = 0.55f;
	constexpr float Tremble = 0.9f;
	if (ShownCharge <= 0.01f || !IsAttackAction(Action))
		return;
	// Goes on beyond the action's pose, away from Rest. A hand that the action draws from 20 back
	// to 0 ends at -11 with a full charge. The copy keeps the goal apart from the pose being
	// changed.
	Pose.AddWay(Rest, FBoxerPose(Pose), FurtherBack * ShownCharge);
	FVector& Hand = IsAttackLeft(Action) ? Pose.LeftHand : Pose.RightHand;
	// Three different speeds keep the axes out of step; none moves the hand by more than 0.9 cm.
	Hand += FVector(FMath::Sin(ChargeTime * 71.0f), FMath::Sin(ChargeTime * 57.0f), FMath::Sin(ChargeTime * 83.0f))
		* (Tremble * ShownCharge);
}

void UPG2BoxerAnimGraph::AddGuard(FBoxerPose& Pose) const
{
	if (Action != EActionType::AT_Block && Action != EActionType::AT_ParryIdle)
		return;
	BlendToNamed(Pose, TEXT("BlockLow"), 1.0f);
	// From -1 to 1: low at -1, halfway at 0, high at 1.
	BlendToNamed(Pose, TEXT("BlockHigh"), (BlockHandsPosition.Y + 1.0f) * 0.5f);
	// Y is to the left in a pose, so a positive X takes both hands to the right, 5 cm at 1.
	for (FVector* Hand : {&Pose.LeftHand, &Pose.RightHand})
		Hand->Y -= BlockHandsPosition.X * 5.0f;
	BlendToNamed(Pose, TEXT("ParryLeft"), -BlockDirection.X);
	BlendToNamed(Pose, TEXT("ParryRight"), BlockDirection.X);
}

// One of each pair has an alpha of 0 or less and drops out: an X of -0.4 is 0.4 of SlipLeft and
// nothing of SlipRight.
void UPG2BoxerAnimGraph::AddDodge(FBoxerPose& Pose) const
{
	BlendToNamed(Pose, TEXT("SlipLeft"), -DodgeVector.X);
	BlendToNamed(Pose, TEXT("SlipRight"), DodgeVector.X);
	BlendToNamed(Pose, TEXT("LeanBack"), -DodgeVector.Y);
	BlendToNamed(Pose, TEXT("Duck"), DodgeVector.Y);
}

void UPG2BoxerAnimGraph::AddDaze(FBoxerPose& Pose) const
{
	// The larger one counts and not the sum, so both together look no worse than the stronger.
	BlendToNamed(Pose, TEXT("Dazed"), FMath::Max(EscapeStatusAlpha * 0.6f, StunStatusAlpha));
}

void UPG2BoxerAnimGraph::UpdateTargets(const APG2Boxer& Boxer)
{
	if (IsSpecialMoveAction(Action) && IsAttackerAction(Action))
		return AimSpecialMove(Boxer);
	const bool bPunches = IsAttackAction(Action) || Action == EActionType::AT_AttackSpecial;
	// After a punch the old targets stay until the fade is over. Clearing them at once would pull
	// the fist off its mark while it should still be there.
	if (!bPunches && FadeLeft > 0.0f)
		return;
	const UPG2BoxerGloveHandle* const Gloves[] = {Boxer.HandleGloveLeft, Boxer.HandleGloveRight};
	for (int32 Side = 0; Side < 2; ++Side)
		Targets[Side] = bPunches && Gloves[Side] ? Gloves[Side]->AimPoint : FVector::ZeroVector;
}

void UPG2BoxerAnimGraph::AimSpecialMove(const APG2Boxer& Boxer)
{
	constexpr float BelowTheChin = -8.0f;
	constexpr float HeadHeight = 6.0f, HeadDepth = 7.0f, BodyDepth = 10.0f;
	const APG2BoxerFight* Fighter = Cast<APG2BoxerFight>(&Boxer);
	const APG2BoxerFight* Opponent = Fighter ? Fighter->Opponent : nullptr;
	if (!Opponent)
		return;
	const FVector Towards = Boxer.GetActorForwardVector();
	const FVector Head = Opponent->GetHeadLocation() - Towards * HeadDepth + FVector(0.0f, 0.0f, HeadHeight);
	const FVector Body = Opponent->GetSpineLocation() - Towards * BodyDepth;
	// Hand heights are measured from the neck: one at -10 aims at the body, one at 0 at the head.
	// Shown is still the pose of the update before, as UpdateShown runs later.
	Targets[0] = Shown.LeftHand.Z > BelowTheChin ? Head : Body;
	Targets[1] = Shown.RightHand.Z > BelowTheChin ? Head : Body;
}

void UPG2BoxerAnimGraph::ReadAim(FBoxerRigInput& Input) const
{
	const USkeletalMeshComponent* Body = GetSkelMeshComponent();
	for (int32 Side = 0; Side < 2 && Body; ++Side)
	{
		// Zero stands for no target and must not be transformed, or it would turn into a real
		// point for the rig to aim at.
		if (!Targets[Side].IsZero())
			Input.AimPoints[Side] = Body->GetComponentTransform().InverseTransformPosition(Targets[Side]);
	}
}
