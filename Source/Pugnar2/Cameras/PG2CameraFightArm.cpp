#include "Cameras/PG2CameraFightArm.h"

#include "Animation/CurveFloat.h"
#include "Boxer/PG2BoxerFight.h"
#include "Cameras/PG2CameraFight.h"
#include "Fight/PG2PlayerController.h"
#include "Game/PG2GameInstance.h"
#include "RemoteConfig/ConfigSection.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"

UPG2CameraFightArm::UPG2CameraFightArm()
{
	SmoothMin = 0.1f;
	SmoothSpeed = 0.05f;
	CameraAttackScale = 0.8f;
	AttackForceMirroring = true;
	ForceJab = FVector(-1400.0f, -400.0f, -400.0f);
	ForceHook = FVector(-2000.0f, -500.0f, -580.0f);
	ForceUppercut = FVector(-1000.0f, -500.0f, -1800.0f);
	ForceDistance = FVector(20.0f, 2.0f, -2.0f);
	ForceBlock = ForceBlockDistance = FVector(-700.0f, 1850.0f, -300.0f);
	ForceBlockClose = FVector(700.0f, -4300.0f, -1500.0f);
	ForceDodge = FVector(1300.0f, -1300.0f, -1500.0f);
	ForceClinch = FVector(0.0f, 500.0f, 2000.0f);
}

void UPG2CameraFightArm::Activate()
{
	Super::Activate();
	EyeSpring = FSpringPhysics();
	EyeSpring.Damping = 0.0f;
	const UPG2GameInstance* Game = Camera->GetGameInstance<UPG2GameInstance>();
	const UPG2ControllerOnlineSettings* Settings = Game ? Game->GetControllerOnlineSettings() : nullptr;
	static const FString Section = TEXT("Camera");
	if (Settings && Settings->HasConfigSection(Section))
		return ReadEyeSpring(FConfigSection(*Settings, Section));
	EyeSpring.MinPosition = MinPositionConstraint;
	EyeSpring.MaxPosition = MaxPositionConstraint;
	EyeSpring.Stiffness = SpringStiffness;
	EyeSpring.FrictionStatic = SpringFrictionStatic;
	EyeSpring.FrictionLinear = SpringFrictionLinear;
	EyeSpring.ForceLimit = SpringPosForceLimit;
}

void UPG2CameraFightArm::ReadEyeSpring(const FConfigSection& Settings)
{
	const auto ReadVector = [&Settings](const TCHAR* Key)
	{
		FVector Value;
		UPG2ControllerOnlineSettings::ParseVectorText(Settings.GetString(Key), Value);
		return Value;
	};
	EyeSpring.MinPosition = ReadVector(TEXT("MinPositionConstraint"));
	EyeSpring.MaxPosition = ReadVector(TEXT("MaxPositionConstraint"));
	EyeSpring.Stiffness = Settings.GetFloat(TEXT("SpringStiffness"));
	EyeSpring.FrictionStatic = Settings.GetFloat(TEXT("SpringFrictionStatic"));
	EyeSpring.FrictionLinear = Settings.GetFloat(TEXT("SpringFrictionLinear"));
	EyeSpring.ForceLimit = Settings.GetFloat(TEXT("SpringPosForceLimit"));
}

/** The view doesn't jump, whatever the boxers do. */
void UPG2CameraFightArm::HoldEye(FVector& Eye, float DeltaTime)
{
	// Without any room it couldn't follow anybody.
	if (bSnap || EyeSpring.MinPosition == EyeSpring.MaxPosition)
		return;
	const FVector Last = Camera->GetActorLocation();
	EyeSpring.Position = Eye - Last;
	EyeSpring.Step(DeltaTime);
	Eye = Last + EyeSpring.Position;
}

void UPG2CameraFightArm::FollowOpponent(const APG2BoxerFight& Opponent, float DeltaTime)
{
	FVector Point = Opponent.GetHeadLocation();
	if (bSnap)
	{
		OpponentPoint = FVector(Point.X, Point.Y, Opponent.GetActorLocation().Z);
		return;
	}
	if (IsAttackAction(Opponent.Action))
	{
		const FVector Glove =
			IsAttackLeft(Opponent.Action) ? Opponent.GetLeftHandLocation() : Opponent.GetRightHandLocation();
		Point = FMath::Lerp(Glove, Point, OpponentAttackScale);
	}
	Point.Z = OpponentPoint.Z;
	OpponentPoint = FMath::VInterpTo(OpponentPoint, Point, DeltaTime, OpponentAttackSpeed);
}

void UPG2CameraFightArm::UpdateView(const APG2BoxerFight& Player, const APG2BoxerFight& Opponent, float DeltaTime)
{
	FollowOpponent(Opponent, DeltaTime);
	const FVector Root = Player.GetActorLocation();
	const FVector FromOpponent = Root - OpponentPoint;
	const FRotator Frame(0.0f, FromOpponent.Rotation().Yaw, 0.0f);
	PushByAction(Player, DeltaTime, CameraAttackScale, FromOpponent.Size());

	FVector EyeOffset = Frame.RotateVector(EyeTranform + FVector(0.0f, 0.0f, TergetHeight));
	FVector Target = FMath::Lerp(Root, FVector(OpponentPoint.X, OpponentPoint.Y, Root.Z), CameraTergetCenter);
	Target.Z += TergetHeight * 0.5f;
	// The player sees where he goes.
	constexpr float LookAhead = 0.3f;
	Target += GetWalk(Player) * LookAhead;
	PullToPunch(EyeOffset, Target, Root, FromOpponent, DeltaTime);
	const float EyeWay = bSnap ? 1.0f : FMath::Clamp(SmoothSpeedEye * DeltaTime, 0.0f, 1.0f);
	const float TargetWay = bSnap ? 1.0f : FMath::Clamp(SmoothSpeedTarget * DeltaTime, 0.0f, 1.0f);
	SmoothedEyeOffset = FMath::Lerp(SmoothedEyeOffset, EyeOffset, EyeWay);
	SmoothedTarget = FMath::Lerp(SmoothedTarget, Target, TargetWay);

	FVector Eye = Root + Frame.RotateVector(ActionSpring.Position) + SmoothedEyeOffset;
	FVector Look = SmoothedTarget;
	const FVector Closer = FromOpponent * (-0.5f * ComboLookAt.Value);
	if (FocusTimer > 0.0f)
		BlendToFocus(Eye, Look, Frame.RotateVector(FocusBlendEye) + Closer, DeltaTime);
	else
		Look += Closer;
	IdleModifier.Apply(Eye, Look);
	LiftOverRopes(Eye);
	HoldEye(Eye, DeltaTime);

	FRotator Rotation = (Look - Eye).Rotation();
	Rotation.Roll += TiltAmplitude * TiltTimer;
	TiltTimer = FMath::FInterpConstantTo(TiltTimer, 0.0f, DeltaTime, 4.0f);
	SetOutput(Eye, Rotation, DeltaTime);
}

void UPG2CameraFightArm::PullToPunch(
	FVector& EyeOffset, FVector& Target, const FVector& Root, const FVector& FromOpponent, float DeltaTime)
{
	constexpr float PulseSpeed = 6.0f;
	constexpr float Pull = 0.3f;
	if (PulsePhase <= 0.0f)
		return;
	PulsePhase = FMath::Max(PulsePhase - PulseSpeed * DeltaTime, 0.0f);
	const float Weight = FMath::Sin(PulsePhase);
	Target -= FromOpponent * (Pull * Weight);
	EyeOffset = FMath::Lerp(EyeOffset, Target - Root, Pull * Weight);
}

void UPG2CameraFightArm::BlendToFocus(FVector& Eye, FVector& Target, const FVector& EyeOffset, float DeltaTime)
{
	FocusTimer = FMath::Max(FocusTimer - DeltaTime / FocusBlendDuration, 0.0f);
	float Way = 1.0f - FocusTimer;
	if (FocusBlend)
		Way = FocusBlend->GetFloatValue(Way);
	Target = FMath::Lerp(Target, FocusPoint, Way);
	Eye = FMath::Lerp(Eye, FocusPoint + EyeOffset, Way);
}

void UPG2CameraFightArm::StartTiltImpulse(bool bNegative, bool bSmall)
{
	TiltAmplitude = (bSmall ? 4.0f : 8.0f) * (bNegative ? -1.0f : 1.0f);
	TiltTimer = 1.0f;
}

void UPG2CameraFightArm::StartPunchPulse()
{
	const APG2BoxerFight* Player = Camera->GetViewer() ? Camera->GetViewer()->GetPawn<APG2BoxerFight>() : nullptr;
	if (Player && (IsAttackHook(Player->Action) || IsAttackUppercut(Player->Action)))
		PulsePhase = PI;
}
