#include "Boxer/PG2BoxerAnimInstance.h"

#include "Boxer/PG2Boxer.h"
#include "Fight/PG2GameStateFight.h"
#include "Fight/PG2Ring.h"
#include "Fight/PG2TWUberPostProcessComponent.h"
#include "Fight/PG2WorldSettings.h"
#include "World/CameraComponent.h"
#include "World/World.h"

namespace
{
/** How fast the seen speed follows the real one, which jumps from frame to frame. */
constexpr float SmoothingSpeed = 6.0f;
/** Less than this a second is standing still: centimetres, degrees. */
constexpr float LeastWalking = 2.0f;
constexpr float LeastTurning = 0.5f;
constexpr float UsualFieldOfView = 45.0f;
constexpr float SpringStep = 1.0f / 60.0f;
constexpr float LongestSpringTime = 1.0f / 30.0f;
/** Somebody with so much room behind him staggers all the way. */
constexpr float StaggerRoom = 60.0f;

template <typename T>
const T& ChooseByPunch(EActionType Punch, const T& Jab, const T& Hook, const T& Uppercut)
{
	return IsAttackJab(Punch) ? Jab : IsAttackHook(Punch) ? Hook : Uppercut;
}

FRotator ToRotator(const FVector& Degrees)
{
	return FRotator(Degrees.X, Degrees.Y, Degrees.Z);
}

void Configure(FSpringPhysics& Spring, float Stiffness, float FrictionStatic, float FrictionLinear,
	const FVector& MinPosition, const FVector& MaxPosition)
{
	Spring.Damping = 0.0f;
	Spring.Stiffness = -Stiffness;
	Spring.FrictionStatic = FrictionStatic;
	Spring.FrictionLinear = FrictionLinear;
	Spring.MinPosition = MinPosition;
	Spring.MaxPosition = MaxPosition;
}

/** The strong reactions follow the plain ones, and those of the body those of the head. */
EActionType Shift(EActionType Reaction, int32 Places)
{
	return static_cast<EActionType>(static_cast<int32>(Reaction) + Places);
}
constexpr int32 ToStrong = 3;
constexpr int32 ToBody = 6;

/** How many animations there are besides the first, for each reaction from AT_HitHeadLeft on. */
constexpr int32 MoreReactions[] = {3, 2, 3, 3, 3, 3, 1, 1, 1, 1, 3, 1};
}

void UPG2BoxerAnimInstance::AnimNotify_FinishAction()
{
	if (APG2Boxer* Boxer = Cast<APG2Boxer>(TryGetPawnOwner()))
		Boxer->FinishAction(0.0f, 0.2f);
}

void UPG2BoxerAnimInstance::PostInitProperties()
{
	Super::PostInitProperties();
	Configure(HeadSpring, HeadSpringStiffness, HeadSpringFrictionStatic, HeadSpringFrictionLinear,
		MinHeadPhysicsDeviation, MaxHeadPhysicsDeviation);
	Configure(BodySpring, BodySpringStiffness, BodySpringFrictionStatic, BodySpringFrictionLinear,
		MinBodyPhysicsDeviation, MaxBodyPhysicsDeviation);
}

void UPG2BoxerAnimInstance::NativeInitializeAnimation()
{
	Super::NativeInitializeAnimation();
	ForgetWay();
}

void UPG2BoxerAnimInstance::ForgetWay()
{
	const APawn* Pawn = TryGetPawnOwner();
	if (!Pawn)
		return;
	LastLocation = Pawn->GetActorLocation();
	LastRotation = Pawn->GetActorRotation();
	SmoothedVelocity = FVector::ZeroVector;
	SmoothedTurning = FRotator();
	WalkSpeed = RotationSpeed = 0.0f;
}

void UPG2BoxerAnimInstance::NativeUpdateAnimation(float DeltaSeconds)
{
	Super::NativeUpdateAnimation(DeltaSeconds);
	const APG2Boxer* Boxer = Cast<APG2Boxer>(TryGetPawnOwner());
	if (!Boxer || DeltaSeconds <= 0.0f)
		return;

	BlockDirectionBlending.Tick(*Boxer, BlockHandsPosition, DeltaSeconds);
	if (IsAnyMontagePlaying() && IsSpecialMoveAction(Boxer->Action))
		DirectCamera(*Boxer);
	UpdateWalking(*Boxer, DeltaSeconds);
	UpdateTurning(*Boxer, DeltaSeconds);
	if (bUpdated)
	{
		UpdateFight(DeltaSeconds);
		UpdateSprings(DeltaSeconds);
	}
	bUpdated = true;
}

void UPG2BoxerAnimInstance::DirectCamera(const APG2Boxer& Boxer)
{
	const float FieldOfView = GetCurveValue(TEXT("CameraFovCurve"));
	if (Boxer.PlayerCamera)
		Boxer.PlayerCamera->SetFieldOfView(FieldOfView > 0.0f ? FieldOfView : UsualFieldOfView);
	if (UPG2TWUberPostProcessComponent* PostProcess = Boxer.UberPostProcess)
	{
		// Some animations have the second spelling.
		const float Aberration = GetCurveValue(TEXT("CameraAberrationCurve"));
		PostProcess->SetBackgroundDistance(GetCurveValue(TEXT("CameraBackgroundDistanceCurve")));
		PostProcess->SetChromaticAberration(
			Aberration != 0.0f ? Aberration : GetCurveValue(TEXT("CameraAbberationCurve")), 0.0f);
		PostProcess->Desaturate(GetCurveValue(TEXT("CameraDesaturationScaleCurve")));
	}

	const float Dilation = GetCurveValue(TEXT("CameraSlomoCurve"));
	APG2WorldSettings* Settings = Cast<APG2WorldSettings>(GetWorld()->GetWorldSettings());
	if (Settings && Dilation > 0.0f && Dilation < 2.0f)
		Settings->SlowMotion.SetFixed(Dilation);
}

void UPG2BoxerAnimInstance::UpdateWalking(const APG2Boxer& Boxer, float DeltaSeconds)
{
	const FVector Location = Boxer.GetActorLocation();
	if (Movement == EMovementType::MT_DodgeJump)
		SmoothedVelocity = FVector::ZeroVector;
	else
		SmoothedVelocity =
			FMath::VInterpTo(SmoothedVelocity, (Location - LastLocation) / DeltaSeconds, DeltaSeconds, SmoothingSpeed);
	LastLocation = Location;

	if (SmoothedVelocity.IsNearlyZero(LeastWalking))
	{
		WalkSpeed = 0.0f;
		return;
	}
	WalkSpeed = SmoothedVelocity.Size();
	WalkDirection = CalculateDirection(SmoothedVelocity, Boxer.GetActorRotation());
}

void UPG2BoxerAnimInstance::UpdateTurning(const APG2Boxer& Boxer, float DeltaSeconds)
{
	const FRotator Rotation = Boxer.GetActorRotation();
	const FRotator Turning = (Rotation - LastRotation).GetNormalized() * (1.0f / DeltaSeconds);
	SmoothedTurning = FMath::RInterpTo(SmoothedTurning, Turning, DeltaSeconds, SmoothingSpeed);
	LastRotation = Rotation;
	RotationSpeed = SmoothedTurning.IsNearlyZero(LeastTurning) ? 0.0f : SmoothedTurning.Yaw;
}

void UPG2BoxerAnimInstance::UpdateSprings(float DeltaSeconds)
{
	const float Time = FMath::Clamp(DeltaSeconds, 0.000001f, LongestSpringTime);
	if (Time <= SpringStep)
	{
		SpringTime = 0.0f;
		StepSprings(Time);
	}
	else
	{
		for (SpringTime += Time; SpringTime > SpringStep; SpringTime -= SpringStep)
		{
			HeadSpring.Frame = Spine3HitRotation;
			BodySpring.Frame = Spine1HitRotation;
			StepSprings(SpringStep);
		}
	}

	const FVector& Head = HeadSpring.Position;
	const FVector& Body = BodySpring.Position;
	HeadHitRotation = ToRotator(Head);
	Spine1HitRotation = ToRotator(Body * 0.2f);
	Spine2HitRotation = ToRotator(Body * -0.5f);
	const FRotator WithHead = FRotator(-0.2f * Head.Y, -0.2f * Head.X, -0.2f * Head.Z).Quaternion().Inverse().Rotator();
	Spine3HitRotation = WithHead - ToRotator(Body);
}

void UPG2BoxerAnimInstance::StepSprings(float DeltaSeconds)
{
	HeadSpring.Step(DeltaSeconds);
	BodySpring.Step(DeltaSeconds);
}

void UPG2BoxerAnimInstance::ApplyHitImpulse(EHitSpring Spring, EActionType Punch, float Strength)
{
	const bool bBody = Spring == EHitSpring::Body;
	FVector Impulse = bBody
		? ChooseByPunch(Punch, BodyPhysicsImpulseJab, BodyPhysicsImpulseHook, BodyPhysicsImpulseUppercut) * 2.0f
		: ChooseByPunch(Punch, HeadPhysicsImpulseJab, HeadPhysicsImpulseHook, HeadPhysicsImpulseUppercut);
	if (IsAttackRight(Punch))
		Impulse = FVector(-Impulse.X, -Impulse.Y, Impulse.Z);

	FSpringPhysics& Hit = bBody ? BodySpring : HeadSpring;
	Hit.ForceLimit = bBody
		? ChooseByPunch(Punch, BodyPhysicsReactionJab, BodyPhysicsReactionHook, BodyPhysicsReactionUppercut)
		: ChooseByPunch(Punch, HeadPhysicsReactionJab, HeadPhysicsReactionHook, HeadPhysicsReactionUppercut);
	if (!bBody)
		Hit.ReactionFactor = ChooseByPunch(Punch, 0.8f, 1.0f, 0.6f);
	Hit.LastAction = Punch;
	Hit.Velocity += Impulse * (Strength * Hit.ImpulseScale);
}

EActionType UPG2BoxerAnimInstance::ChooseHitReaction(const FTransform& Transform, EActionType Punch, bool bIntoDodge)
{
	if (IsAttackBody(Punch) && bIntoDodge)
		return IsAttackLeft(Punch) ? EActionType::AT_HitDodgeLeft : EActionType::AT_HitDodgeRight;

	const EActionType Reaction = Shift(ChooseHeadReaction(Transform, Punch), IsAttackBody(Punch) ? ToBody : 0);
	const int32 Index = static_cast<int32>(Reaction) - static_cast<int32>(EActionType::AT_HitHeadLeft);
	const int32 Chosen = FMath::RandHelper(MoreReactions[Index] + 1);
	RandomHitAnim = Chosen != RandomHitAnim ? Chosen : Chosen > 0 ? Chosen - 1 : 1;
	return Reaction;
}

EActionType UPG2BoxerAnimInstance::ChooseHeadReaction(const FTransform& Transform, EActionType Punch) const
{
	// The head flies away from the fist, and the body follows it if there is room.
	const bool bHook = IsAttackHook(Punch);
	const EActionType Reaction = !bHook ? EActionType::AT_HitHeadFront
		: IsAttackLeft(Punch)			? EActionType::AT_HitHeadLeft
										: EActionType::AT_HitHeadRight;
	const FVector Away = !bHook ? -FVector::ForwardVector
		: IsAttackLeft(Punch)	? -FVector::RightVector
								: FVector::RightVector;
	const APG2GameStateFight* Fight = GetGameStateFight(this);
	const APG2Ring* Ring = Fight ? Fight->GetRing() : nullptr;
	const FVector Goal = Transform.GetLocation() + Transform.GetRotation().RotateVector(Away) * StaggerRoom;
	return Ring && Ring->IsPointInside(Goal) ? Shift(Reaction, ToStrong) : Reaction;
}
