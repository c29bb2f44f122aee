#include "Boxer/PG2BoxerFight.h"

#include "Animation/CurveFloat.h"
#include "Animation/SkeletalMeshComponent.h"
#include "Boxer/PG2BoxerGloveHandle.h"
#include "Core/OnScreenMessages.h"
#include "FightTuning/FightFormulas.h"
#include "FightTuning/FightTuning.h"
#include "World/GameplayStatics.h"
#include "World/ParticleSystemComponent.h"

static constexpr float SlowestPlayRate = 0.01f;

void APG2BoxerFight::UpdateHaymakerCharge(float DeltaTime)
{
	if (Haymaker.State == EHaymaker::HS_None || Haymaker.State == EHaymaker::HS_Charged)
		return;
	const float Speed = GetModifiers().HaymakerChargeTimePercent;
	if (Stamina > STAMINA_HAYMAKER_REQ * TotalStamina)
	{
		const int32 Stat = bFocusActive ? SPEED_STAT_MAXIMAL : SpeedStat;
		HaymakerChargeTime += (1.0f + GetHaymakerChargeTimeReduction(Stat)) * Speed * DeltaTime;
	}
	else
	{
		HaymakerChargeTime = FMath::Max(HaymakerChargeTime - Speed * DeltaTime, 0.0f);
	}
	if (HaymakerChargeTime < HAYMAKER_CHARGE_TIME)
		return;
	HaymakerChargeTime = HAYMAKER_CHARGE_TIME;
	Haymaker.State = EHaymaker::HS_Charged;
	OnRep_Haymaker();
}

void APG2BoxerFight::OnRep_Haymaker()
{
	if (Haymaker.State != EHaymaker::HS_None)
		return;
	// The punch that was held goes on.
	AttackPlayRate = 1.0f;
	if (bAttackWindowWaits)
		SetAttackWindow(true, true);
}

// --- The glove shows it

void APG2BoxerFight::UpdateHaymakerEffects()
{
	if (Haymaker.State == EHaymaker::HS_None)
	{
		// Where the rules run, the next punch brings its own.
		if (!HasAuthority())
			bHaymakerChargingActive = false;
		return;
	}
	if (Haymaker.State == EHaymaker::HS_Charged)
	{
		bHaymakerChargingActive = false;
		if (bHaymakerChargedActive)
			return;
		DeactivateGloveEffect(EParticleEffect::PE_HaymakerCharged);
		HaymakerCharged = SpawnGloveEffect(HaymakerChargedTemplate, Action);
		bHaymakerChargedActive = true;
		return;
	}
	bHaymakerChargedActive = false;
	if (bHaymakerChargingActive)
		return;
	DeactivateGloveEffect(EParticleEffect::PE_HaymakerCharging);
	HaymakerCharging = SpawnGloveEffect(HaymakerChargingTemplate, Action);
	bHaymakerChargingActive = true;
}

UParticleSystemComponent* APG2BoxerFight::SpawnGloveEffect(UParticleSystem* Template, EActionType OfAction)
{
	const UPG2BoxerGloveHandle* Glove = GetAttackHandleGlove(OfAction);
	if (!Template || !Glove || !Mesh)
		return nullptr;
	const FTransform Hand = Mesh->GetSocketTransform(Glove->GetHandBoneName());
	const FVector Place = Hand.GetLocation() + Hand.GetRotation().RotateVector(FVector(8.0f, -2.0f, 0.0f));
	return UGameplayStatics::SpawnEmitterAttached(
		Template, Mesh, Glove->GetHandBoneName(), Place, FRotator::ZeroRotator, EAttachLocation::KeepWorldPosition);
}

void APG2BoxerFight::MultiDeactivateGloveParticleEffect_Implementation(uint8 Effect)
{
	DeactivateGloveEffect(static_cast<EParticleEffect>(Effect));
}

void APG2BoxerFight::DeactivateGloveEffect(EParticleEffect Effect)
{
	const auto Remove = [](UParticleSystemComponent*& Component)
	{
		if (IsValid(Component))
			Component->DestroyComponent();
		Component = nullptr;
	};
	switch (Effect)
	{
	case EParticleEffect::PE_HaymakerTrail:
		Remove(HaymakerTrail);
		break;
	case EParticleEffect::PE_HaymakerCharged:
		bHaymakerChargedActive = false;
		Remove(HaymakerCharged);
		break;
	case EParticleEffect::PE_HaymakerCharging:
		if (HaymakerCharging)
			FOnScreenMessages::Get().Add(2.0f, FColor::Red, TEXT("DEACTIVATE:  EParticleEffect::PE_HaymakerCharging:"));
		bHaymakerChargingActive = false;
		Remove(HaymakerCharging);
		break;
	}
}

// --- The part of the animation in which a punch can be held

void APG2BoxerFight::BeginHaymakerWindow(float TotalDuration)
{
	if (Haymaker.State == EHaymaker::HS_Pending)
		Haymaker.State = EHaymaker::HS_Active;
	AttackDuration = TotalDuration;
	AttackElapsed = 0.0f;
	AttackProgress = 0.0f;
}

void APG2BoxerFight::AdvanceHaymakerWindow(float DeltaTime)
{
	if (Haymaker.State == EHaymaker::HS_Active)
	{
		AttackElapsed += DeltaTime * AttackPlayRate;
		const float Progress = AttackDuration > 0.0f ? AttackElapsed / AttackDuration : 1.0f;
		const float Rate = AttackPlayRateCurve ? AttackPlayRateCurve->GetFloatValue(Progress) : 1.0f;
		AttackPlayRate = FMath::Max(Rate, SlowestPlayRate);
	}
	AttackProgress += GetAttackRate() * DeltaTime * AttackPlayRate;
}

void APG2BoxerFight::EndHaymakerWindow()
{
	// Held until the finger goes.
	if (Haymaker.State == EHaymaker::HS_Active || Haymaker.State == EHaymaker::HS_Charged)
		AttackPlayRate = 0.0f;
	AttackDuration = 1.0f;
	AttackElapsed = 0.0f;
	AttackProgress = 0.0f;
}
