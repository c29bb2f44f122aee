#include "Boxer/PG2BoxerFight.h"

#include "Core/OnScreenMessages.h"
#include "Events/Deeds.h"
#include "Fight/PG2GameStateFight.h"
#include "FightTuning/FightFormulas.h"
#include "FightTuning/FightTuning.h"
#include "FightTuning/PG2ControllerGameVisuals.h"
#include "FightHUD/PG2IngameHUD.h"
#include "FightHUD/PG2PanelIngameBarHP.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2ControllerSound.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "MenuHUD/PG2HUD.h"
#include "Profile/PG2PlayerProfile.h"
#include "Training/PG2TutorialManager.h"
#include "World/CameraShake.h"
#include "World/GameplayStatics.h"
#include "World/ParticleSystemComponent.h"
#include "World/PlayerController.h"
#include "World/World.h"
#include "World/WorldSettings.h"
#include "Animation/SkeletalMeshComponent.h"

namespace
{
const TCHAR* const EffectBone = TEXT("b_spine02");
constexpr float FirmTouch = 0.8f;

bool IsStepping(EMovementType Movement)
{
	return Movement == EMovementType::MT_DodgeJump || Movement == EMovementType::MT_AttackJump || IsDodgeMove(Movement);
}

/** Only these punches throw blood towards the viewer, who stands behind the left shoulder of his boxer. */
bool DoesPunchReachScreen(EActionType Punch, bool bPlayerHit)
{
	return IsAttackHook(Punch) && IsAttackLeft(Punch) != bPlayerHit;
}

/** False when nobody watches. */
bool SplashScreen(const UWorld& World)
{
	const APlayerController* Viewer = World.GetFirstPlayerController();
	const APG2HUD* HUD = Viewer ? Cast<APG2HUD>(Viewer->GetHUD()) : nullptr;
	const UPG2HUDNavigation* Navigation = HUD ? HUD->GetNavigation() : nullptr;
	if (!Navigation || !Navigation->IngameHUD)
		return false;
	Navigation->IngameHUD->GetBars()->SplashBlood();
	return true;
}
}

const UPG2ControllerGameVisuals* APG2BoxerFight::GetActiveVisuals() const
{
	const UPG2ControllerGameVisuals* Visuals = GetGameVisuals();
	return Visuals && Visuals->GameVisualsEnabled ? Visuals : nullptr;
}

bool APG2BoxerFight::ShowsBlood() const
{
	const UPG2GameInstance* GameInstance = GetPG2GameInstance();
	UPG2PlayerProfile* Profile = GameInstance ? GameInstance->GetPlayerProfile() : nullptr;
	return !Profile || Profile->GetOptions().bBloodShown;
}

void APG2BoxerFight::PlayHitEffects(EActionResultType Kind, EActionType AttackerAction, const FVector& HitLocation)
{
	if (Kind == EActionResultType::AR_Unknown || !Opponent)
		return;
	if (IsAttackAction(AttackerAction))
		GainFocusFromPunch(Kind, AttackerAction);

	switch (Kind)
	{
	case EActionResultType::AR_ReceiveHit:
	case EActionResultType::AR_HaymakerReceiveHit:
		ShowLandedPunch(Kind == EActionResultType::AR_HaymakerReceiveHit, AttackerAction, HitLocation);
		break;
	case EActionResultType::AR_Block:
		ShowBlockedPunch(HitLocation);
		[[fallthrough]];
	case EActionResultType::AR_PerfectBlock:
		ShowGuardShake();
		break;
	case EActionResultType::AR_Dodge:
		PraiseDodge();
		break;
	case EActionResultType::AR_PerfectDodge:
		PraisePerfectDodge();
		break;
	default:
		break;
	}
}

void APG2BoxerFight::GainFocusFromPunch(EActionResultType Kind, EActionType AttackerAction)
{
	if (Opponent->FighterProfile)
		Opponent->FighterProfile->OnPunchLanded(AttackerAction, GetWorld());
	// In a live fight both are players, and the rules run at one of them.
	const bool bPlayer = IsPlayerControlled();
	if (bPlayer)
		ChangeFocus(true, static_cast<float>(GetFocusBonusPlayer(Kind)));
	if (!bPlayer || Opponent->IsPlayerControlled())
		Opponent->ChangeFocus(true, static_cast<float>(GetFocusBonusOpponent(Kind)));

	if (Kind == EActionResultType::AR_ReceiveHit)
		return Opponent->ChangeFocus(true, static_cast<float>(GetFocusBonusAttack(AttackerAction)));
	FightStatistic.AddEvent(Opponent, EStatisticAction::ESA_Block);
	Opponent->ChangeFocus(true, static_cast<float>(GetFocusBonusOpponent(Kind)));
}

void APG2BoxerFight::ShowLandedPunch(bool bStrong, EActionType AttackerAction, const FVector& HitLocation)
{
	APG2BoxerFight& Attacker = *Opponent;
	FTimerManager& Timers = GetWorldTimerManager();
	Timers.ClearTimer(DodgeTextTimer);
	Timers.ClearTimer(SlowMotionWindowTimer);
	Timers.ClearTimer(Attacker.GuardFreezeTimer);
	Timers.ClearTimer(BlockPointsTimer);
	BlockHits = 0;
	Attacker.OnShowOff.Broadcast(
		&Attacker, bStrong ? EBoxerShowOffType::EBSOT_HaymakerHit : EBoxerShowOffType::EBSOT_Hit);

	if (const UPG2ControllerGameVisuals* Visuals = GetActiveVisuals())
	{
		if (!bStrong)
			PlayCameraShake(0.4f, HitCameraShake);
		else
			PlayCameraShake(
				0.6f * Visuals->GetHaymakerChargeCameraShakeMultiplier() * HaymakerChargeTime, HitCameraShake);
		if (bStrong && IsLocalPlayer() && Visuals->IsHaymakerSoundEnabled() && GetSound())
			GetSound()->PlaySound2D(ESounds::Flashbulb, 0.6f);
	}

	SpillBlood(bStrong, AttackerAction, HitLocation);
	const bool bFocusPunch = Attacker.bFocusActive && !IsClinchActive();
	AddFaceDamage(bStrong, AttackerAction, bFocusPunch);
	if (bFocusPunch)
		ShowFocusPunch(HitLocation, Attacker.IsLocalPlayer());
	PlayCameraShake(bStrong ? 1.4f : 0.4f, HitCameraShake);

	if (Attacker.PerfectDodgeState == EPerfectDodge::PD_Active)
	{
		Attacker.FightStatistic.AddEvent(this, EStatisticAction::ESA_CounterAttack);
		PlaySoundHere(ESounds::CounterAttackLands);
	}
}

void APG2BoxerFight::SpillBlood(bool bStrong, EActionType AttackerAction, const FVector& HitLocation)
{
	const float Condition = MaxHealth > 0.0f ? Health / MaxHealth : 0.0f;
	const float Force = Opponent->MaxStamina > 0.0f ? Opponent->Stamina / Opponent->MaxStamina : 0.0f;
	const float Chance = (Condition * 0.7f + (bEscapeState ? 0.1f : 0.0f)) * Force + 0.2f;
	if ((!bStrong && FMath::FRand() >= Chance) || !IsBloodEnabled)
		return;
	SpawnHitParticles(bStrong, AttackerAction, HitLocation);
	const UPG2GameInstance* Game = GetPG2GameInstance();
	const bool bScreen = IsScreenBloodEnabled && ShowsBlood() && Game && !Game->GetIsLowEndDevice();
	if (bScreen && DoesPunchReachScreen(AttackerAction, IsLocalPlayer()) && SplashScreen(*GetWorld()))
		PlaySoundHere(GetWorld()->GetWorldSettings()->TimeDilation < 1.0f ? ESounds::LiquidSlow : ESounds::Liquid);
}

void APG2BoxerFight::SpawnHitParticles(bool bStrong, EActionType AttackerAction, const FVector& HitLocation)
{
	const FVector Direction = GloveContact.bTouched ? GloveContact.Velocity * 100.0f : FVector::ZeroVector;
	const bool bBody = IsAttackBody(AttackerAction);
	UParticleSystem* Template = bStrong ? HitHaymakerTemplate : HitBloodTemplate;
	if (!ShowsBlood())
		Template = bStrong ? HitHaymakerTemplateNoBlood : HitBloodTemplateNoBlood;
	if (bBody)
		Template = HitBloodTemplateNoBlood;

	if (const UPG2ControllerGameVisuals* Visuals = GetActiveVisuals())
	{
		SpawnSweatEmitter(Template, HitLocation, Direction, GetBloodIntensityScale());
		if (Visuals->IsNewSweatEnabled())
			SpawnSweatSpray(HitLocation, Direction);
	}
	else
	{
		UGameplayStatics::SpawnEmitterAttached(Template, Mesh, bBody ? TEXT("b_head") : EffectBone, HitLocation,
			FRotator(), EAttachLocation::KeepWorldPosition);
	}

	if (!bBody && bStrong && !bPowerHitShown && Opponent->ForceTouchValue > FirmTouch && IsAttackHook(AttackerAction))
		ShowPowerHit(AttackerAction, HitLocation);
	if (bStrong)
		UGameplayStatics::SpawnEmitterAtLocation(
			this, HitHaymakerAdditionalEffectTemplate, bBody ? HitLocation - FVector(7.5f, 7.5f, 0.0f) : HitLocation);
}

void APG2BoxerFight::ShowPowerHit(EActionType AttackerAction, const FVector& HitLocation)
{
	const FVector ToNose = Mesh ? Mesh->GetSocketLocation(TEXT("b_nose")) - HitLocation : FVector::ForwardVector;
	FRotator Rotation = ToNose.Rotation();
	Rotation.Pitch += 25.0f;
	Rotation.Yaw += IsAttackLeft(AttackerAction) ? -75.0f : 75.0f;
	UGameplayStatics::SpawnEmitterAttached(
		ProtectorHit, Mesh, EffectBone, HitLocation, Rotation, EAttachLocation::KeepWorldPosition);
	bPowerHitShown = true;
	FOnScreenMessages::Get().Add(1.0f, FColor::Red, TEXT("Feel the powah!"));
}

void APG2BoxerFight::ShowFocusPunch(const FVector& HitLocation, bool bAudible)
{
	if (!HitFocusTemplate)
		return;
	FocusEffect = UGameplayStatics::SpawnEmitterAtLocation(this, HitFocusTemplate, HitLocation);
	if (FocusEffect)
		FocusEffect->Activate();
	if (bAudible)
		PlaySoundHere(ESounds::SuperFocusHitLands);
}

void APG2BoxerFight::ShowBlockedPunch(const FVector& HitLocation)
{
	if (Opponent->bFocusActive && !IsClinchActive())
		ShowFocusPunch(HitLocation, IsLocalPlayer());
	SpawnBlockHitEffect(HitLocation);
	const UPG2ControllerGameVisuals* Visuals = GetGameVisuals();
	if (!Visuals)
		return;
	PlayCameraShake(Visuals->GetGuardingCameraShakeMultiplier(), HitCameraShake);
	if (GetActiveVisuals() && Visuals->IsNewSweatEnabled())
		SpawnSweatSpray(HitLocation, GloveContact.bTouched ? GloveContact.Velocity * 100.0f : FVector::ZeroVector);
}

void APG2BoxerFight::ShowGuardShake()
{
	if (IsLocalPlayer())
		Opponent->FightStatistic.AddEvent(this, EStatisticAction::ESA_PunchBlocked);
	if (!HitBlockCameraShake)
		return;
	if (const UPG2ControllerGameVisuals* Visuals = GetActiveVisuals())
		PlayCameraShake(Visuals->GetGuardingCameraShakeMultiplier(), HitCameraShake);
	else
		PlayCameraShake(1.0f, HitBlockCameraShake);
}

void APG2BoxerFight::PraiseDodge()
{
	const UPG2ControllerGameVisuals* Visuals = GetGameVisuals();
	GetWorldTimerManager().SetTimer(DodgeTextTimer, this, &APG2BoxerFight::MultiAddHUDActionTextDodge,
		Visuals ? Visuals->GetPerfectDodgeWindow() : PERFECT_DODGE_HIT_WINDOW);
	Opponent->FreezeBlockFor(FREEZE_BLOCK_AFTER_OPP_DODGE);
	// Who learns to dodge can strike back after every dodge, not only after a perfect one.
	if (IsInLesson(APG2TutorialManager::DodgeType))
		RunTimer(SlowMotionWindowTimer, 0.9f * GetPerfectDodgeWindow());
	ClientCountDefence(true);
}

void APG2BoxerFight::ClientCountDefence_Implementation(bool bDodge)
{
	Deeds::Tell(*this, bDodge ? EDeed::DodgePraised : EDeed::GuardLeant);
}

void APG2BoxerFight::PraisePerfectDodge()
{
	if (!IsStepping(Movement))
		GetWorldTimerManager().SetTimer(
			DodgeTextTimer, this, &APG2BoxerFight::MultiAddHUDActionTextPerfectDodge, PERFECT_DODGE_HIT_WINDOW);
	Opponent->Freeze(Opponent->DodgeFreezeTimer, FREEZE_DODGE_AFTER_OPP_PERFECT_DODGE);
	Opponent->FreezeBlockFor(FREEZE_BLOCK_AFTER_OPP_PERFECT_DODGE);
	ClientCountDefence(true);
}

void APG2BoxerFight::PlayCameraShake(
	float Scale, TSubclassOf<UCameraShake> ShakeClass, int32 Combo, bool bByCombo) const
{
	APlayerController* Player = Cast<APlayerController>(GetController());
	if (!ShakeClass || !Player)
		return;
	if (const UPG2ControllerGameVisuals* Visuals = GetActiveVisuals())
		Scale =
			bByCombo ? Scale + Visuals->GetComboCameraShakeScale(Combo) : Scale * Visuals->GetCameraShakeMultiplier();
	Player->ClientPlayCameraShake(ShakeClass, Scale);
}

void APG2BoxerFight::SpawnBlockHitEffect(const FVector& HitLocation)
{
	if (!HitBlockTemplate || !Mesh || !Opponent || !Opponent->Mesh)
		return;
	const float ToLeft = FVector::Dist(HitLocation, Mesh->GetSocketLocation(TEXT("b_l_hand")));
	const float ToRight = FVector::Dist(HitLocation, Mesh->GetSocketLocation(TEXT("b_r_hand")));
	const bool bRight = ToRight < ToLeft;

	const FTransform Nose = Opponent->Mesh->GetSocketTransform(TEXT("b_nose"));
	const FVector Front = Nose.GetLocation() + Nose.GetRotation().RotateVector(FVector(10.0f, 0.0f, 0.0f));
	const FRotator Direction = (Front - HitLocation).Rotation();
	const FVector Offset = bRight ? BlockHitParticleRightHandOffset : BlockHitParticleLeftHandOffset;
	const FRotator Turn = bRight ? BlockHitParticleRightHandRotation : BlockHitParticleLeftHandRotation;
	UParticleSystemComponent* Sparks = UGameplayStatics::SpawnEmitterAttached(HitBlockTemplate, Mesh, EffectBone,
		HitLocation + Direction.RotateVector(Offset), Turn + Direction, EAttachLocation::KeepWorldPosition);
	if (!Sparks)
		return;
	const FLinearColor Color = GetBlockHitColor();
	Sparks->SetFloatParameter(TEXT("Alpha"), Color.A);
	Sparks->SetVectorParameter(TEXT("Color"), FVector(Color.R, Color.G, Color.B));
}

FLinearColor APG2BoxerFight::GetBlockHitColor() const
{
	if (BlockHitColorPerBlockPoint.IsEmpty())
		return FLinearColor::White;
	return BlockHitColorPerBlockPoint[FMath::Clamp(
		HITS_TO_BREAK_BLOCK - BlockHits, 0, BlockHitColorPerBlockPoint.Num() - 1)];
}

float APG2BoxerFight::GetBloodIntensityScale() const
{
	const UPG2ControllerGameVisuals* Visuals = GetGameVisuals();
	return Visuals ? static_cast<float>(Visuals->GetBloodIntensity()) / 3.0f : 0.0f;
}

UParticleSystemComponent* APG2BoxerFight::SpawnSweatEmitter(
	UParticleSystem* Template, const FVector& Location, const FVector& Velocity, float Intensity)
{
	UParticleSystemComponent* Emitter =
		UGameplayStatics::SpawnEmitterAtLocation(this, Template, Location, Velocity.Rotation());
	if (!Emitter)
		return nullptr;
	Emitter->SetFloatParameter(TEXT("Intensity"), Intensity);
	Emitter->SetFloatParameter(TEXT("Speed"), Velocity.Size());
	Emitter->SetVectorParameter(TEXT("Velocity"), Velocity);
	return Emitter;
}

void APG2BoxerFight::SpawnSweatSpray(const FVector& Location, const FVector& Direction)
{
	if (FMath::RandBool())
		return;
	const UPG2ControllerGameVisuals* Visuals = GetGameVisuals();
	const float Intensity = Visuals ? static_cast<float>(Visuals->GetSweatIntensity()) / 3.0f : 0.0f;
	for (const FVector& Axis : {FVector::UpVector, -FVector::UpVector})
		SpawnSweatEmitter(HitSweatTemplate, Location, FVector::CrossProduct(Direction, Axis), Intensity);
}
