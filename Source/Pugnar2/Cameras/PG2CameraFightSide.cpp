#include "Cameras/PG2CameraFightSide.h"

#include "Animation/CurveFloat.h"
#include "Boxer/PG2BoxerFight.h"

UPG2CameraFightSide::UPG2CameraFightSide()
{
	ActionSpring.Damping = -15.0f;
	ActionSpring.FrictionStatic = ActionSpring.FrictionLinear = 0.0f;
	CameraAttackScale = 0.8f;
	HaymakerForceScale = -0.5f;
	RingCollisionScale = 0.05f;
	ForceJab = FVector(-1200.0f, 400.0f, -400.0f);
	ForceHook = FVector(-2000.0f, 500.0f, -580.0f);
	ForceUppercut = FVector(-1000.0f, 500.0f, 1800.0f);
	ForceDistance = FVector(20.0f, -2.0f, -2.0f);
	ForceBlock = FVector(0.0f, 2300.0f, 300.0f);
	ForceDodge = FVector(1300.0f, -1000.0f, 0.0f);
	ForceClinch = FVector(0.0f, 1300.0f, -500.0f);
}

void UPG2CameraFightSide::TurnTo(float Yaw, float Distance, float DeltaTime)
{
	if (bSnap)
	{
		SideYaw = Yaw;
		return;
	}
	const float DeadZone =
		AngleCurve ? AngleCurve->GetFloatValue(Distance) : FMath::Clamp((Distance - MinDistance) * 0.8f, 0.0f, 50.0f);
	const float Angle = FMath::FindDeltaAngleDegrees(SideYaw, Yaw);
	const float Beyond = FMath::Max(FMath::Abs(Angle) - DeadZone, 0.0f) * FMath::Sign(Angle);
	SideYaw = FMath::UnwindDegrees(SideYaw + Beyond * FMath::Min(DeltaTime * RotationSpeed * 0.5f, 1.0f));
}

void UPG2CameraFightSide::UpdateView(const APG2BoxerFight& Player, const APG2BoxerFight& Opponent, float DeltaTime)
{
	constexpr float UsualDistance = 150.0f;
	const FVector Between = Player.GetActorLocation() - Opponent.GetActorLocation();
	const float Distance = Between.Size2D();
	TurnTo(Between.Rotation().Yaw, Distance, DeltaTime);
	const float Scale = FMath::Clamp(1.0f - (Distance - 60.0f) * 0.005f, 0.0f, 1.0f);
	PushByAction(Player, DeltaTime, Scale * CameraAttackScale, 0.0f);

	const FRotator Frame(0.0f, SideYaw, 0.0f);
	const FVector Middle = (Player.GetActorLocation() + Opponent.GetActorLocation()) * 0.5f;
	const float Away = DistanceCurve ? DistanceCurve->GetFloatValue(Distance) : UsualDistance;
	FVector Look =
		Middle + Frame.RotateVector(ActionSpring.Position * 0.5f + FVector(0.5f * ComboLookAt.Value, 0.0f, 0.0f));
	Look.Z += TergetHeight;
	// Whoever goes round his opponent draws the look to himself.
	constexpr float LookAhead = 0.2f;
	const float Aside = LookAhead * (GetWalk(Player) | Player.GetActorRightVector());
	Look += Frame.RotateVector(FVector(FMath::Abs(Aside), Aside, 0.0f));
	FVector Eye = Middle + Frame.RotateVector(FVector(0.0f, ActionSpring.Position.Y - Away, TergetHeight + EyeHeight));
	LiftOverRopes(Eye);

	FRotator Rotation = (Look - Eye).Rotation();
	Stagger(Rotation, Player.IsInEscapeState(), DeltaTime);
	SetOutput(Eye, Rotation, DeltaTime);
}

void UPG2CameraFightSide::Stagger(FRotator& Rotation, bool bDazed, float DeltaTime)
{
	constexpr float Angle = 3.25f;
	StaggerWeight = FMath::FInterpConstantTo(StaggerWeight, bDazed ? 1.0f : 0.0f, DeltaTime, bDazed ? 2.0f : 1.0f);
	if (StaggerWeight <= 0.0f)
		return;
	StaggerPhase += 2.0f * DeltaTime;
	Rotation.Pitch += FMath::Cos(StaggerPhase) * Angle * StaggerWeight;
	Rotation.Yaw += FMath::Sin(StaggerPhase) * Angle * StaggerWeight;
}
