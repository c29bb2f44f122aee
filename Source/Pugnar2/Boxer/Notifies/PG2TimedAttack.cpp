#include "Boxer/Notifies/PG2TimedAttack.h"

#include "Animation/AnimInstance.h"
#include "Animation/SkeletalMeshComponent.h"
#include "Boxer/PG2BoxerFight.h"
#include "FightTuning/FightTuning.h"
#include "World/GameplayStatics.h"

void UPG2TimedAttack::NotifyBegin(USkeletalMeshComponent* MeshComp, UAnimSequenceBase* Animation, float TotalDuration)
{
	APG2BoxerFight* Boxer = Cast<APG2BoxerFight>(MeshComp->GetOwner());
	if (!Boxer)
		return;
	isHaymaker = Boxer->GetPunchChargeTime() >= HAYMAKER_CHARGE_TIME;
	bTimedEventDone = false;
	if (TimedAction == ETimedAttack::TA_Attack)
		Boxer->SetAttackWindow(true, true);
	if (PSTemplate && !FindTrail(*MeshComp))
		UGameplayStatics::SpawnEmitterAttached(PSTemplate, MeshComp);
	UpdateTrail(*MeshComp);
}

void UPG2TimedAttack::NotifyTick(USkeletalMeshComponent* MeshComp, UAnimSequenceBase* Animation, float FrameDeltaTime)
{
	APG2BoxerFight* Boxer = Cast<APG2BoxerFight>(MeshComp->GetOwner());
	if (!Boxer)
		return;
	isHaymaker = isHaymaker || Boxer->GetPunchChargeTime() >= HAYMAKER_CHARGE_TIME;
	bTimedEventDone = bTimedEventDone || TryTimedEvent(*Boxer);
	UpdateTrail(*MeshComp);
}

void UPG2TimedAttack::NotifyEnd(USkeletalMeshComponent* MeshComp, UAnimSequenceBase* Animation)
{
	APG2BoxerFight* Boxer = Cast<APG2BoxerFight>(MeshComp->GetOwner());
	if (!Boxer)
		return;
	if (TimedAction == ETimedAttack::TA_Attack)
		Boxer->SetAttackWindow(false, true);
	bTimedEventDone = false;
	if (UParticleSystemComponent* Trail = FindTrail(*MeshComp))
		Trail->EndTrail(this);
}

bool UPG2TimedAttack::TryTimedEvent(APG2BoxerFight& Boxer) const
{
	if (TimedAction == ETimedAttack::TA_Dodge)
		return Boxer.TrySidestepPerfectDodge();
	return TimedAction == ETimedAttack::TA_Clinch && Boxer.TryStartClinch();
}

UParticleSystemComponent* UPG2TimedAttack::FindTrail(const USkeletalMeshComponent& MeshComp) const
{
	for (USceneComponent* Child : MeshComp.GetAttachChildren())
	{
		UParticleSystemComponent* Effect = Cast<UParticleSystemComponent>(Child);
		if (PSTemplate && Effect && Effect->Template == PSTemplate)
			return Effect;
	}
	return nullptr;
}

void UPG2TimedAttack::UpdateTrail(USkeletalMeshComponent& MeshComp)
{
	UParticleSystemComponent* Effect = FindTrail(MeshComp);
	if (!Effect)
		return;
	const float Width = WidthScaleCurve.IsNone() || !MeshComp.GetAnimInstance()
		? 1.0f
		: MeshComp.GetAnimInstance()->GetCurveValue(WidthScaleCurve);
	// An ordinary punch has its trail, too, but nobody sees it.
	Effect->SetTrail({this, FirstSocketName, SecondSocketName, WidthScaleMode, Width, isHaymaker});
}
