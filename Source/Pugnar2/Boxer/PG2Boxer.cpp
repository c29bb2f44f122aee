#include "Boxer/PG2Boxer.h"

#include "Animation/AnimSequence.h"
#include "Animation/SkeletalMesh.h"
#include "Appearance/PG2CustomizationComponent.h"
#include "Boxer/PG2BoxerAnimInstance.h"
#include "Boxer/PG2BoxerGloveHandle.h"
#include "Fight/PG2FightClinchMinigame.h"
#include "Fight/PG2FightKDMinigame.h"
#include "Fight/PG2GameStateFight.h"
#include "Fight/PG2InputComponent.h"
#include "Fight/PG2TWUberPostProcessComponent.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2ControllerSound.h"
#include "Game/PG2GameInstance.h"
#include "MenuHUD/PG2HUD.h"
#include "Object/AssetLoading.h"
#include "Profile/PG2PlayerProfile.h"
#include "World/CameraComponent.h"
#include "World/ParticleSystemComponent.h"
#include "World/PlayerController.h"
#include "Animation/SkeletalMeshComponent.h"
#include "World/World.h"

static constexpr int32 ActionCount = static_cast<int32>(EActionType::AT_Max);

static void WearMesh(USkeletalMeshComponent* Component, const TCHAR* Path)
{
	// The class's own boxer stands in no level.
	if (!Component->HasAnyFlags(RF_ClassDefaultObject) && !Component->GetOuter()->HasAnyFlags(RF_ClassDefaultObject))
		Component->SetSkeletalMesh(LoadObject<USkeletalMesh>(nullptr, Path));
}

APG2Boxer::APG2Boxer()
{
	std::fill(std::begin(ActionDescriptionIndex), std::end(ActionDescriptionIndex), INDEX_NONE);

	PlayerCamera = CreateDefaultSubobject<UCameraComponent>(TEXT("PG2PlayerCamera"));
	PlayerCamera->SetupAttachment(Mesh);
	// Special moves are seen from here: to the right of him, far enough to show where the other one's head goes.
	PlayerCamera->SetRelativeLocation(FVector(-330.0f, 55.0f, 122.0f));
	PlayerCamera->SetRelativeRotation(FRotator(-2.5f, 0.0f, 0.0f));
	UberPostProcess = CreateDefaultSubobject<UPG2TWUberPostProcessComponent>(TEXT("UberPostProcess"));

	MeshBoots = CreateClothes(TEXT("PG2BootsMesh"), 10.0f);
	MeshGloves = CreateClothes(TEXT("PG2GlovesMesh"), 10.0f);
	MeshPants = CreateClothes(TEXT("PG2PantsMesh"), 10.0f);
	MeshBeard = CreateClothes(TEXT("PG2BeardMesh"), 40.0f);
	MeshMustache = CreateClothes(TEXT("PG2MustacheMesh"), 100.0f);
	MeshHairSK = CreateClothes(TEXT("PG2HairMeshSK"), 25.0f);
	MeshCloak = CreateDefaultSubobject<USkeletalMeshComponent>(TEXT("PG2CloakMesh"));
	MeshCloak->SetupAttachment(Mesh);
	MeshCloak->BoundsScale = 10.0f;
	MeshCloak->SetMasterPoseComponent(Mesh);
	MeshCloak->SetVisibility(false);

	WearMesh(Mesh, TEXT("/Game/Characters/Boxer/Customization/Body/SK_BoxerBodyWhite_00"));
	WearMesh(MeshBoots, TEXT("/Game/Characters/Boxer/Customization/Shoes/AlwaysCook/SK_BoxerBoots_00"));
	WearMesh(MeshGloves, TEXT("/Game/Characters/Boxer/Customization/Gloves/AlwaysCook/SK_BoxerGloves_00"));
	WearMesh(MeshPants, TEXT("/Game/Characters/Boxer/Customization/Pants/AlwaysCook/SK_BoxerPants_00"));
	WearMesh(MeshCloak, TEXT("/Game/Characters/Boxer/Customization/Cloaks/AlwaysCook/SK_BossCloak"));

	HandleGloveLeft = CreateDefaultSubobject<UPG2BoxerGloveHandle>(TEXT("PG2HandleGloveLeft"));
	HandleGloveRight = CreateDefaultSubobject<UPG2BoxerGloveHandle>(TEXT("PG2HandleGloveRight"));

	LeftGloveParticle = CreateParticle(TEXT("LeftGloveParticle"), TEXT("b_l_hand_IK"));
	RightGloveParticle = CreateParticle(TEXT("RightGloveParticle"), TEXT("b_r_hand_IK"));
	LeftShoeParticle = CreateParticle(TEXT("LeftShoeParticle"), TEXT("b_l_foot_IK"));
	RightShoeParticle = CreateParticle(TEXT("RightShoeParticle"), TEXT("b_r_foot_IK"));
	PantsParticle = CreateParticle(TEXT("PantsParticle"), TEXT("b_spine02"));
}

USkeletalMeshComponent* APG2Boxer::CreateClothes(const TCHAR* Name, float BoundsScale)
{
	USkeletalMeshComponent* Clothes = CreateDefaultSubobject<USkeletalMeshComponent>(Name);
	Clothes->SetupAttachment(Mesh);
	Clothes->SetMasterPoseComponent(Mesh);
	Clothes->bUseAttachParentBound = true;
	Clothes->BoundsScale = BoundsScale;
	return Clothes;
}

UParticleSystemComponent* APG2Boxer::CreateParticle(const TCHAR* Name, const TCHAR* BoneName)
{
	UParticleSystemComponent* Particle = CreateDefaultSubobject<UParticleSystemComponent>(Name);
	Particle->SetupAttachment(Mesh, BoneName);
	Particle->bAutoActivate = false;
	return Particle;
}

void APG2Boxer::PostInitializeComponents()
{
	Super::PostInitializeComponents();
	if (!FighterProfile)
		FighterProfile = NewObject<UPG2FighterProfile>(this);
	if (!Mesh)
		return;
	const UPG2GameInstance* Game = GetPG2GameInstance();
	CustomizationComponent = NewObject<UPG2CustomizationComponent>(this);
	CustomizationComponent->Initialize(
		Game ? Game->GetContentLoader() : nullptr, Game ? Game->GetControllerItems() : nullptr);
	CustomizationComponent->BindBoxer(this);
	HandleGloveLeft->InitSide(-1);
	HandleGloveRight->InitSide(1);
}

void APG2Boxer::BeginPlay()
{
	Super::BeginPlay();
	for (int32 Index = 0; Index < ActionDescriptions.Num(); ++Index)
	{
		const int32 Described = static_cast<int32>(ActionDescriptions[Index].Action);
		if (Described < ActionCount)
			ActionDescriptionIndex[Described] = Index;
	}
	if (Mesh)
		Mesh->SetCollisionProfileName(TEXT("OverlapAll"));
	if (UberPostProcess && PlayerCamera)
		UberPostProcess->SetCamera(PlayerCamera);
}

void APG2Boxer::EndPlay(const EEndPlayReason::Type Reason)
{
	if (FighterProfile)
		FighterProfile->OnChanged.Remove(ProfileChangedHandle);
	Super::EndPlay(Reason);
}

FActionDescription APG2Boxer::GetActionDescription(EActionType OfAction) const
{
	const int32 Index =
		OfAction < EActionType::AT_Max ? ActionDescriptionIndex[static_cast<int32>(OfAction)] : INDEX_NONE;
	return ActionDescriptions.IsValidIndex(Index) ? ActionDescriptions[Index] : FActionDescription();
}

void APG2Boxer::SetupPlayerInputComponent(UInputComponent* Input)
{
	Super::SetupPlayerInputComponent(Input);
	UPG2InputComponent* Touch = Cast<UPG2InputComponent>(Input);
	if (!Touch)
		return;

	Touch->ClearTouchBindings();
	FitSwipesToScreen();
}

void APG2Boxer::FitSwipesToScreen()
{
	UPG2InputComponent* Touch = Cast<UPG2InputComponent>(InputComponent);
	if (!Touch)
		return;
	const APlayerController* Player = Cast<APlayerController>(GetController());
	const APG2HUD* HUD = Player ? Cast<APG2HUD>(Player->GetHUD()) : nullptr;
	const float ScreenFactor =
		HUD ? HUD->GetPlaceInWindow().TransformVector(HUD->GetScreenSize()).GetMax() / 1280.0f : 1.0f;
	// Up is positive.
	const float Length = 50.0f * ScreenFactor;
	Touch->SetGestureSettings(0.2f, 0.5f, 0.6f, 0.45f, 0.45f, 0.45f, Length, -Length, Length);
}

void APG2Boxer::MultiRestart_Implementation()
{
	Super::MultiRestart_Implementation();
	GetWorldTimerManager().ClearTimer(NextActionTimer);
}

void APG2Boxer::ResetBoxer()
{
	GetWorldTimerManager().ClearTimer(ActionTimer);
}

// --- Actions

void APG2Boxer::MultiSetAction_Implementation(EActionType NewAction)
{
	PreviousAction = Action;
	Action = NewAction;
	if (UPG2BoxerAnimInstance* Anim = GetBoxerAnimInstance())
	{
		Anim->Action = NewAction;
		++Anim->ActionCount;
	}
	SetGloveModes(NewAction);
}

void APG2Boxer::SetGloveModes(EActionType NewAction)
{
	EPhysicsState Mode = EPhysicsState::PS_Default;
	if (IsSpecialMoveAction(NewAction) || NewAction == EActionType::AT_AttackSpecial)
		Mode = EPhysicsState::PS_StartAttack;
	else if (NewAction == EActionType::AT_Dodge)
		Mode = EPhysicsState::PS_Dodge;
	else if (NewAction == EActionType::AT_Block)
		Mode = EPhysicsState::PS_Block;
	else if (IsAttackAction(NewAction))
	{
		// The other hand stays as it was.
		if (UPG2BoxerGloveHandle* Glove = GetAttackHandleGlove(NewAction))
			Glove->SetMode(EPhysicsState::PS_StartAttack);
		return;
	}
	HandleGloveLeft->SetMode(Mode);
	HandleGloveRight->SetMode(Mode);
}

void APG2Boxer::MultiTeleportTo_Implementation(FVector Location, FRotator Rotation)
{
	TeleportTo(Location, Rotation);
}

void APG2Boxer::SetNextAction(EActionType NewAction)
{
	if (IsActionBetween(NewAction, EActionType::AT_HitHeadLeft, EActionType::AT_HitBodyRightStrong))
	{
		const bool bStrong =
			IsActionBetween(NewAction, EActionType::AT_HitHeadLeftStrong, EActionType::AT_HitHeadRightStrong)
			|| NewAction >= EActionType::AT_HitBodyLeftStrong;
		if (UPG2ControllerSound* Sound = GetSound())
			Sound->PlaySoundAtLocation(
				bStrong ? ESounds::HardPunchBlocked : ESounds::LightPunchLands, GetActorLocation());
	}

	if (CanPlayActionNow(Action, NewAction))
	{
		NextAction = NewAction;
		StartNextAction();
		return;
	}
	const float Delay = GetNextActionDelay(NewAction);
	if (Delay == 0.0f)
		return;
	NextAction = NewAction;
	if (Delay > 0.0f)
		GetWorldTimerManager().SetTimer(NextActionTimer, this, &APG2Boxer::ClearNextAction, Delay);
	else
		GetWorldTimerManager().ClearTimer(NextActionTimer);
}

bool APG2Boxer::CanPlayActionNow(EActionType Current, EActionType Requested)
{
	return Current == EActionType::AT_ActionNone || (Requested == EActionType::AT_ActionNone && !IsHitAction(Current));
}

void APG2Boxer::StartNextAction()
{
	GetWorldTimerManager().ClearTimer(ActionTimer);
	MultiSetAction(NextAction);
	ClearNextAction();
}

// --- Who he is and what is near

UPG2BoxerAnimInstance* APG2Boxer::GetBoxerAnimInstance() const
{
	return Mesh ? Cast<UPG2BoxerAnimInstance>(Mesh->GetAnimInstance()) : nullptr;
}

FVector APG2Boxer::GetBoneLocation(const FName& BoneName) const
{
	if (!Mesh)
		return GetActorLocation() + FVector(0.0f, 0.0f, 50.0f);
	return Mesh->GetSocketLocation(BoneName) + FVector(0.0f, 0.0f, 4.0f);
}

FVector APG2Boxer::GetHeadLocation() const
{
	static const FName Head = TEXT("b_head");
	return GetBoneLocation(Head);
}

FVector APG2Boxer::GetSpineLocation() const
{
	static const FName Spine = TEXT("b_spine02");
	return Mesh ? Mesh->GetSocketLocation(Spine) : GetActorLocation();
}

APG2FightKDMinigame* APG2Boxer::GetKDMinigame() const
{
	const APG2GameStateFight* Fight = GetGameStateFight(this);
	return Fight ? Fight->Knockdown : nullptr;
}

APG2FightClinchMinigame* APG2Boxer::GetClinchMinigame() const
{
	const APG2GameStateFight* Fight = GetGameStateFight(this);
	return Fight ? Fight->Clinch : nullptr;
}

UPG2GameInstance* APG2Boxer::GetPG2GameInstance() const
{
	return GetGameInstance<UPG2GameInstance>();
}

UPG2ControllerSound* APG2Boxer::GetSound() const
{
	const UPG2GameInstance* Game = GetPG2GameInstance();
	return Game ? Game->GetControllerSound() : nullptr;
}

UPG2PlayerProfile* APG2Boxer::GetPlayerProfile() const
{
	return FighterProfile ? Cast<UPG2PlayerProfile>(FighterProfile->GetOuter()) : nullptr;
}

UPG2FighterProfile* APG2Boxer::CreateNewFighterProfile()
{
	FighterProfile = NewObject<UPG2PlayerProfile>(this)->GetFighterBySlot(0);
	return FighterProfile;
}
