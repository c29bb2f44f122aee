#include "Fight/PG2Pawn.h"

#include "Animation/AnimInstance.h"
#include "Animation/SkeletalMeshComponent.h"
#include "Fight/PG2GameStateFight.h"
#include "Fight/PG2PawnMovementComponent.h"
#include "Net/RemoteCall.h"
#include "World/CapsuleComponent.h"
#include "World/PlayerCameraManager.h"
#include "World/PlayerController.h"

/** Centimetres. */
static constexpr float HalfHeight = 70.0f;
static constexpr float Radius = 28.0f;

APG2Pawn::APG2Pawn()
{
	PrimaryActorTick.bCanEverTick = true;

	CapsuleComponent = CreateDefaultSubobject<UCapsuleComponent>(TEXT("PG2Collision"));
	CapsuleComponent->InitCapsuleSize(Radius, HalfHeight);
	CapsuleComponent->SetCollisionProfileName(TEXT("PAWN"));
	RootComponent = CapsuleComponent;

	// Meshes look along their Y axis and stand on their origin.
	Mesh = CreateDefaultSubobject<USkeletalMeshComponent>(TEXT("PG2SkeletalMesh"));
	Mesh->SetupAttachment(CapsuleComponent);
	Mesh->SetRelativeLocation(FVector(0.0f, 0.0f, -HalfHeight));
	Mesh->SetRelativeRotation(FRotator(0.0f, -90.0f, 0.0f));

	PG2MovementComponent = CreateDefaultSubobject<UPG2PawnMovementComponent>(TEXT("PG2Movement"));
	PG2MovementComponent->SetUpdatedComponent(CapsuleComponent);
}

UPawnMovementComponent* APG2Pawn::GetMovementComponent() const
{
	return PG2MovementComponent;
}

bool APG2Pawn::IsPlayingRootMotion() const
{
	const UAnimInstance* Animation = Mesh ? Mesh->GetAnimInstance() : nullptr;
	return Animation && Animation->IsPlayingRootMotion();
}

FRotator APG2Pawn::GetViewRotation() const
{
	const APlayerController* Player = Cast<APlayerController>(GetController());
	const FRotator View = Player && Player->PlayerCameraManager ? Player->PlayerCameraManager->GetCameraRotation()
																: GetController()->GetActorRotation();
	return FRotator(0.0f, View.Yaw, 0.0f);
}

void APG2Pawn::MoveAlongFacing(float Value)
{
	if (!GetController())
		return;
	const FVector Direction =
		bUseViewForMovement ? (GetViewRotation() + FRotator(0.0f, 90.0f, 0.0f)).Vector() : GetActorForwardVector();
	ServerMoveVector(Direction * Value);
}

void APG2Pawn::MoveAcrossFacing(float Value)
{
	if (!GetController())
		return;
	const FVector Direction = bUseViewForMovement ? GetViewRotation().Vector() : -GetActorRightVector();
	ServerMoveVector(Direction * Value);
}

bool APG2Pawn::ServerMoveVector_Validate(FVector Move)
{
	// Two directions at once are the most that fingers and keys give.
	return !FRemoteCalls::IsFromAfar() || Move.SizeSquared() <= 2.01f;
}

void APG2Pawn::ServerMoveVector_Implementation(FVector Move)
{
	PG2MovementComponent->bGuestSpoke |= FRemoteCalls::IsFromAfar();
	if (!IsMovementEnabled())
		return;
	PG2MovementComponent->PendingMoveInput += Move;
	MoveVector = Move;
	OnRep_MoveVector();
}

void APG2Pawn::MultiRestart_Implementation() {}

bool APG2Pawn::TeleportTo(const FVector& Location, const FRotator& Rotation)
{
	PG2MovementComponent->CorrectPlace(FVector::ZeroVector, FRotator::ZeroRotator);
	return Super::TeleportTo(Location, Rotation);
}

void APG2Pawn::PostNetReceiveMovement(const FVector& Location, const FRotator& Rotation, const FVector& Velocity)
{
	// Between the rounds each machine shows its own scenes.
	const APG2GameStateFight* Fight = GetGameStateFight(this);
	if (Fight && !Fight->IsRoundInProgress())
		return;
	PG2MovementComponent->Velocity = Velocity;
	PG2MovementComponent->CorrectPlace(Location - GetActorLocation(), (Rotation - GetActorRotation()).GetNormalized());
}
