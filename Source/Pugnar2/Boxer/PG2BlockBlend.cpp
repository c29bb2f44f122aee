#include "Boxer/PG2BlockBlend.h"

#include "Boxer/PG2BoxerFight.h"

/** Before the face. */
static constexpr FVector2D RestPosition(0.0f, 1.0f);

void FBlockBlend::Tick(const APG2Boxer& Boxer, FVector2D& HandsPosition, float DeltaTime)
{
	if (Boxer.Action != EActionType::AT_Block)
	{
		if (bActive)
			HandsPosition = RestPosition;
		bActive = false;
		return;
	}

	const FVector2D Target = FindTarget(Boxer);
	const float NewSide = FMath::IsNearlyZero(Target.X) ? 0.0f : FMath::Sign(Target.X);
	const float NewHeight = FMath::Sign(Target.Y);
	if (!bActive || NewSide != Side)
		Horizontal.Init(
			&HandsPosition.X, HorizontalBlendMethod, HandsPosition.X, Target.X, Target.X, HorizontalBlendTime);
	if (!bActive || NewHeight != Height)
		Vertical.Init(&HandsPosition.Y, VerticalBlendMethod, HandsPosition.Y, Target.Y, Target.Y, VerticalBlendTime);
	bActive = true;
	Side = NewSide;
	Height = NewHeight;
	Horizontal.Tick(DeltaTime);
	Vertical.Tick(DeltaTime);
}

FVector2D FBlockBlend::FindTarget(const APG2Boxer& Boxer) const
{
	const APG2BoxerFight* Fighter = Cast<APG2BoxerFight>(&Boxer);
	const EActionType Punch = Fighter && Fighter->Opponent ? Fighter->Opponent->Action : EActionType::AT_ActionNone;
	if (!IsAttackAction(Punch))
		return RestPosition;
	return FVector2D(GetWeight(Punch) * (IsAttackLeft(Punch) ? -1.0f : 1.0f), IsAttackBody(Punch) ? -1.0f : 1.0f);
}

float FBlockBlend::GetWeight(EActionType Punch) const
{
	if (IsAttackBody(Punch))
		return BlendWeightBodyHit;
	if (IsAttackJab(Punch))
		return BlendWeightHeadJabHit;
	return IsAttackHook(Punch) ? BlendWeightHeadHookHit : BlendWeightHeadUppercutHit;
}
