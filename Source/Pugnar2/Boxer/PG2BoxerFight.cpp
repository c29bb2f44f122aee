#include "Boxer/PG2BoxerFight.h"

#include "Animation/CurveFloat.h"
#include "Animation/PhysicsAsset.h"
#include "Animation/SkeletalMeshComponent.h"
#include "Boxer/PG2BoxerFighterAnimInstance.h"
#include "Boxer/PG2BoxerFightSteering.h"
#include "Boxer/PG2BoxerGloveHandle.h"
#include "Boxer/PG2GloveContactComponent.h"
#include "Career/FightMode.h"
#include "Career/PG2ControllerCareer.h"
#include "Fight/PG2ControllerCurrentFight.h"
#include "Fight/PG2FightClinchMinigame.h"
#include "Fight/PG2GameStateFight.h"
#include "Fight/PG2PawnMovementComponent.h"
#include "Fight/PG2PlayerController.h"
#include "Fight/PG2WorldSettings.h"
#include "FightTuning/FightFormulas.h"
#include "FightTuning/FightTuning.h"
#include "FightTuning/PG2ControllerGameVisuals.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2ControllerSound.h"
#include "Game/PG2GameInstance.h"
#include "Object/AssetLoading.h"
#include "Object/PropertyKinds.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "World/World.h"

static constexpr int32 KnockdownGravity = -460;

APG2BoxerFight::APG2BoxerFight()
{
	PrimaryActorTick.bCanEverTick = true;
	SetReplicates(true);
	CreateDefaultSubobject<UPG2GloveContactComponent>(TEXT("PG2GloveContact"));
	SteeringTemplate = UPG2BoxerFightSteering::StaticClass();
	SteeringTutorialTemplate = UPG2BoxerFightSteering::StaticClass();
	bKnockdownPowerPunchEnabled = KNOCKDOWN_POWER_PUNCH_ENABLED != 0;
	if (HasAnyFlags(RF_ClassDefaultObject))
		return;
	AttackPlayRateCurve = LoadObject<UCurveFloat>(nullptr, TEXT("/Game/Characters/Boxer/Curves/Curve_AttackPlayRate"));
	FullBodyPhysicsAsset =
		LoadObject<UPhysicsAsset>(nullptr, TEXT("/Game/Characters/Boxer/Customization/Body/BoxerBodyWhiteFullPhysics"));
	DefaultPhysicsAsset =
		LoadObject<UPhysicsAsset>(nullptr, TEXT("/Game/Characters/Boxer/Customization/Body/BoxerBodyWhitePhysics"));
}

void APG2BoxerFight::PostInitializeComponents()
{
	Super::PostInitializeComponents();
	CreateSteering();
	PG2MovementComponent->OnDoubleMove.AddUObject(this, &APG2BoxerFight::OnDoubleMove);
	CreateMind();
}

void APG2BoxerFight::CreateSteering()
{
	const UPG2CurrentFightController* Fight = UPG2CurrentFightController::Get();
	const bool bLesson = Fight && Fight->ServerFightConfig.TutorialNumber != 0;
	const TSubclassOf<UPG2BoxerFightSteering>& Template = bLesson ? SteeringTutorialTemplate : SteeringTemplate;
	if (!Template)
		return;
	Steering = NewObject<UPG2BoxerFightSteering>(this, Template);
	Steering->SetBoxer(this);
}

void APG2BoxerFight::CreateMind()
{
	static const TCHAR* const Parts[] = {TEXT("AICore"), TEXT("AIDefense"), TEXT("AIAttack"), TEXT("AIMovement"),
		TEXT("AISpecialMove"), TEXT("AIFocus"), TEXT("AIClinch"), TEXT("AIClinchMinigame"), TEXT("AIKDMinigame")};
	for (const TCHAR* Part : Parts)
	{
		const FObjectProperty* Property = CastField<FObjectProperty>(GetClass()->FindPropertyByName(Part));
		UObject*& Value = *Property->ContainerPtrToValuePtr<UObject*>(this);
		if (!Value && Property->GetPropertyClass())
			Value = NewObject<UObject>(this, Property->GetPropertyClass());
	}
}

void APG2BoxerFight::BeginPlay()
{
	Super::BeginPlay();
	if (Mesh)
	{
		Mesh->SetCollisionProfileName(TEXT("BlockAll"));
		DefaultPhysicsAsset = Mesh->GetPhysicsAsset();
	}
	StartTransfromation = GetActorTransform();
	ResetBoxer();

	const UPG2GameInstance* Game = GetPG2GameInstance();
	if (const UPG2ControllerCareer* Career = Game ? Game->GetControllerCareer() : nullptr)
		CareerEventType = Career->GetCurrentStageTier().EventType;
	const UPG2ControllerOnlineSettings* Settings = Game ? Game->GetControllerOnlineSettings() : nullptr;
	if (!Settings)
		return;
	const TCHAR* Section = TEXT("GameplaySettings");
	AITickTimeMin = DefaultAITickTimeMin =
		Settings->GetFloat(TEXT("DefaultAITickTimeMin"), Section, DefaultAITickTimeMin);
	AITickTimeMax = DefaultAITickTimeMax =
		Settings->GetFloat(TEXT("DefaultAITickTimeMax"), Section, DefaultAITickTimeMax);
}

void APG2BoxerFight::ResetBoxer()
{
	Super::ResetBoxer();
	ResetNumbers();
	ResetStates();
	MultiSetFocusState(false);
	TeleportTo(StartTransfromation.GetLocation(), StartTransfromation.Rotator());
	if (Mesh)
	{
		Mesh->SetPhysicsAsset(DefaultPhysicsAsset);
		Mesh->SetCollisionProfileName(TEXT("BlockAll"));
	}
	ResetGloves();
	ResetAnimation();
	// The last fall may have left the player with the view of it.
	if (APG2PlayerController* Player = Cast<APG2PlayerController>(GetController()))
		Player->SetCameraState(nullptr, ECameraState::CS_CameraFight, {.BlendTime = 1.0f});
	UpdateMaxSpeed();
	DeactivateGloveEffect(EParticleEffect::PE_HaymakerCharged);
	DeactivateGloveEffect(EParticleEffect::PE_HaymakerTrail);
	if (UPG2ControllerSound* Sound = GetSound())
		Sound->MuteSounds(0.5f, false);
}

void APG2BoxerFight::ResetNumbers()
{
	RagdollGravity = DefaultGravity = KnockdownGravity;
	bSpecialMoveBoostReady = false;
	RepeatCostMultiplier = 1.0f;
	LastCostAction = EActionType::AT_TPose;

	Stamina = MaxStamina;
	Consciousness = MaxConsciousness = StartConsciousness =
		FMath::Clamp(static_cast<float>(HealthStat) * CONSCIOUSNESS_HEALTH_WEIGHT
				+ static_cast<float>(StaminaStat) * CONSCIOUSNESS_STAMINA_WEIGHT,
			static_cast<float>(CONSCIOUSNESS_MIN), static_cast<float>(CONSCIOUSNESS_MAX));
	TotalFocus = 100.0f;
	Focus = FighterProfile ? static_cast<float>(FighterProfile->FocusPoints) : 0.0f;

	ComboDamageSum = 0.0f;
	ComboCounter = 0;
	SameHandCount = 0;
	bLastAttackLeft = bLastAttackRight = false;
	HealthRegenCooldown = StaminaRegenCooldown = ConsciousnessRegenCooldown = 0.0f;
	AttackClock = IdleClock = SecondIdleClock = PassiveTime = 0.0f;
	TotalAttackTime = TotalIdleTime = 0.0f;
	ClinchTapCount = ClinchTapAverage = ClinchTapTotal = ClinchTime = 0.0f;
	bWasHit = false;
	HitsTaken = 0.0f;
	BlockHits = BlocksMade = BlocksHeld = ParryBlocksMade = PerfectBlocks = 0;
	DodgesMade = DodgesSucceeded = PerfectDodgesMade = 0;
}

void APG2BoxerFight::ResetStates()
{
	AttackPlayRate = 1.0f;
	// How fast a punch goes is known when it leaves. One that is held before any other shall be seen, too.
	AttackDetail.Rate = AttackDetail.Rate_1_3 = AttackDetail.Rate_2_3 = AttackDetail.Rate_3_3 = 1.0f;
	Haymaker = FHaymakerHandler();
	HaymakerChargeTime = 0.0f;
	BlockDirection = FVector2D();
	BlockActionPending = EActionType::AT_ActionNone;
	bBlockHeld = false;
	PerfectDodgeState = EPerfectDodge::PD_Open;
	PerfectBlockState = EPerfectBlock::PB_Open;
	DodgeInput = DodgeDirection = FVector2D();
	DodgeActive = DodgeAutoActive = DodgeLowStamina = false;
	PelvisPhysicsBlend.bActive = false;
	InputLock = 0.0f;
	Movement = EMovementType::MT_MovementNone;
	NextAction = EActionType::AT_ActionNone;
	bStunned = bEscapeState = bFocusActive = bKnockedDown = SpecialMoveKD = false;
	ParrySide = 0.0f;
}

void APG2BoxerFight::ResetAnimation()
{
	UPG2BoxerFighterAnimInstance* Anim = GetBoxerFightAnimInstance();
	if (Anim)
	{
		Anim->SyncAttackAction = EActionType::AT_ActionNone;
		Anim->EscapeStatus = Anim->StunStatus = false;
		Anim->EscapeStatusAlpha = Anim->StunStatusAlpha = 0.0f;
		Anim->Movement = EMovementType::MT_MovementNone;
		Anim->SetAttackBlendOut(0.0f, 1.0f);
		Anim->HitReactionSpeedMultipler = HIT_REACTION_ANIM_SPEED_MULTIPLER;
		Anim->Montage_Stop(0.0f);
	}
	// Not through the queue: nothing of the last fight may follow.
	APG2Boxer::MultiSetAction_Implementation(EActionType::AT_TPose);
}

void APG2BoxerFight::ResetGloves()
{
	for (UPG2BoxerGloveHandle* Glove : {HandleGloveLeft, HandleGloveRight})
		Glove->ReturnToHand();
}

void APG2BoxerFight::EndPlay(const EEndPlayReason::Type Reason)
{
	SpecialMoveBoost.StopEffects();
	FocusBoost.StopEffects();
	Super::EndPlay(Reason);
}

void APG2BoxerFight::PossessedBy(AController* NewController)
{
	Super::PossessedBy(NewController);
	if (Cast<APG2PlayerController>(NewController))
		AISetMode(EAIMode::AILM_None, true);
}

bool APG2BoxerFight::TeleportTo(const FVector& Location, const FRotator& Rotation)
{
	const bool bMoved = Super::TeleportTo(Location, Rotation);
	if (UPG2BoxerFighterAnimInstance* Animation = GetBoxerFightAnimInstance())
		Animation->ForgetWay();
	// He would be led back.
	if (Steering)
		Steering->ResetCorrection(true);
	if (Mesh)
		Mesh->SetAllBodiesBelowPhysicsBlendWeight(TEXT("b_pelvis"), 0.01f);
	const APG2GameStateFight* Fight = GetGameStateFight(this);
	if (Mesh && Fight && Fight->IsRoundInProgress())
		PelvisPhysicsBlend = {true, 0.0f, 1.0f, 1.0f, 0.0f};
	ResetGloves();
	return bMoved;
}

void APG2BoxerFight::OnDoubleMove()
{
	// Where the player wants to go, without what steers him besides.
	if (HasAuthority())
		DodgeJump(PG2MovementComponent->PendingMoveInput);
}

void APG2BoxerFight::UpdateMaxSpeed()
{
	if (!FighterProfile)
		return;
	const float Speed = static_cast<float>(bFocusActive ? SPEED_STAT_MAXIMAL : SpeedStat);
	const UPG2GameInstance* Game = GetPG2GameInstance();
	// From the side, every step is seen in full.
	const bool bFromTheSide = Game && Game->GetControllerCareer() && FFightMode::Chosen(*Game).IsSeenFromTheSide(*Game);
	const float ViewFactor = bFromTheSide ? 0.5f : 1.0f;
	PG2MovementComponent->MaxSpeed =
		bStunned ? 0.0f : ViewFactor * static_cast<float>(GetWalkingSpeed(bEscapeState, Speed));
}

// --- What others ask

const FFightModifier& APG2BoxerFight::GetModifiers() const
{
	static const FFightModifier Neutral;
	return FighterProfile ? FighterProfile->GetModifiers() : Neutral;
}

bool APG2BoxerFight::IsLocalPlayer() const
{
	const APlayerController* First = GetWorld()->GetFirstPlayerController();
	return Cast<APG2PlayerController>(GetController()) ? GetController() == First : !First;
}

UPG2BoxerFighterAnimInstance* APG2BoxerFight::GetBoxerFightAnimInstance() const
{
	return Cast<UPG2BoxerFighterAnimInstance>(GetBoxerAnimInstance());
}

float APG2BoxerFight::GetDistanceToOpponent() const
{
	const UPG2BoxerAnimInstance* Anim = Opponent ? GetBoxerAnimInstance() : nullptr;
	return Anim ? Anim->DistanceToOpponent : 0.0f;
}

void APG2BoxerFight::SetBloodEnabled(bool Active)
{
	IsBloodEnabled = Active;
	if (Opponent)
		Opponent->IsBloodEnabled = Active;
}

void APG2BoxerFight::SetScreenBloodEnabled(bool Active)
{
	IsScreenBloodEnabled = Active;
	if (Opponent)
		Opponent->IsScreenBloodEnabled = Active;
}

void APG2BoxerFight::SetDamageMultiplier(float multiplier, bool bOpponentAswell)
{
	DamageMultiplier = multiplier;
	if (bOpponentAswell && Opponent)
		Opponent->DamageMultiplier = multiplier;
}

void APG2BoxerFight::PlaySoundHere(ESounds Sound) const
{
	if (UPG2ControllerSound* Sounds = GetSound())
		Sounds->PlaySoundAtLocation(Sound, GetActorLocation());
}

UPG2ControllerGameVisuals* APG2BoxerFight::GetGameVisuals() const
{
	const UPG2GameInstance* Game = GetPG2GameInstance();
	return Game ? Game->GetControllerGameVisuals() : nullptr;
}

bool APG2BoxerFight::IsClinchActive() const
{
	const APG2FightClinchMinigame* Clinch = GetClinchMinigame();
	return Clinch && Clinch->IsActive();
}

APG2WorldSettings* APG2BoxerFight::GetFightWorldSettings() const
{
	return Cast<APG2WorldSettings>(GetWorld()->GetWorldSettings());
}

float APG2BoxerFight::GetPerfectDodgeWindow() const
{
	const UPG2ControllerGameVisuals* Visuals = GetGameVisuals();
	return Visuals ? Visuals->GetPerfectDodgeWindow() : PERFECT_DODGE_SLOMO_DURATION;
}

void APG2BoxerFight::StartSlowMotion(float Dilation, float HoldTime, float BlendTime, int32 Id) const
{
	if (APG2WorldSettings* Settings = GetFightWorldSettings())
		Settings->SlowMotion.Start(
			{.Dilation = Dilation, .Hold = HoldTime, .BlendIn = BlendTime, .BlendOut = 0.05f}, Id);
}

void APG2BoxerFight::RunTimer(FTimerHandle& Timer, float Seconds) const
{
	GetWorldTimerManager().SetTimer(
		Timer, [] {}, Seconds);
}
