#include "Boxer/Notifies/PG2TimedMoveCurve.h"

#include "Animation/CurveFloat.h"
#include "Animation/SkeletalMeshComponent.h"
#include "Boxer/PG2BoxerFight.h"
#include "Fight/PG2PawnMovementComponent.h"

void UPG2TimedMoveCurve::NotifyBegin(
	USkeletalMeshComponent* MeshComp, UAnimSequenceBase* Animation, float TotalDuration)
{
	ElapsedTime = 0.0f;
	LastValue = 0.0f;
	if (const APG2BoxerFight* Boxer = Cast<APG2BoxerFight>(MeshComp->GetOwner()))
		Boxer->PG2MovementComponent->MoveMode = EPG2MoveMode::Displacement;
}

void UPG2TimedMoveCurve::NotifyTick(
	USkeletalMeshComponent* MeshComp, UAnimSequenceBase* Animation, float FrameDeltaTime)
{
	const APG2BoxerFight* Boxer = Cast<APG2BoxerFight>(MeshComp->GetOwner());
	if (!Boxer || !MovementCurve)
		return;
	ElapsedTime += FrameDeltaTime;
	const float Way = MovementCurve->GetFloatValue(ElapsedTime) - LastValue;
	LastValue += Way;
	const FVector Facing = Boxer->GetActorForwardVector();
	Boxer->PG2MovementComponent->PendingDisplacement += MovementOrientation * Way * Facing;
}

void UPG2TimedMoveCurve::NotifyEnd(USkeletalMeshComponent* MeshComp, UAnimSequenceBase* Animation)
{
	if (const APG2BoxerFight* Boxer = Cast<APG2BoxerFight>(MeshComp->GetOwner()))
		Boxer->PG2MovementComponent->MoveMode = EPG2MoveMode::Velocity;
}
