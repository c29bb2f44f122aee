#include "Boxer/PG2BoxerGloveHandle.h"

#include "Animation/SkeletalMeshComponent.h"
#include "Boxer/PG2Boxer.h"
#include "Boxer/PG2BoxerAnimInstance.h"

/** By EPhysicsState. */
static constexpr float ModeStiffness[] = {0.5f, 0.01f, 0.02f, 0.6f, 0.5f, 0.1f, 0.5f, 0.1f, 1.0f, 1.0f, 0.99f, 0.001f};
static constexpr float LooseStiffness = 0.01f;

UPG2BoxerGloveHandle::UPG2BoxerGloveHandle()
{
	PrimaryComponentTick.bCanEverTick = true;
}

void UPG2BoxerGloveHandle::InitSide(int32 NewSide)
{
	Side = NewSide;
	const FString Prefix = Side < 0 ? TEXT("b_l_") : TEXT("b_r_");
	UpperArmBone = FName(Prefix + TEXT("upperarm"));
	HandIkBone = FName(Prefix + TEXT("hand_IK"));
	HandBone = FName(Prefix + TEXT("hand"));
	TargetingBone = FName(Prefix + TEXT("Targeting"));
	Boxer = Cast<APG2Boxer>(GetOwner());
	ReturnToHand();
}

void UPG2BoxerGloveHandle::ReturnToHand()
{
	Grab();
	SetComponentTickEnabled(Boxer && Boxer->Mesh && Boxer->Mesh->GetPhysicsAsset());
}

void UPG2BoxerGloveHandle::Grab()
{
	USkeletalMeshComponent* Mesh = Boxer ? Boxer->Mesh : nullptr;
	if (!Mesh)
		return;
	const FVector Hand = Mesh->GetSocketLocation(HandBone);
	GrabComponentAtLocation(Mesh, HandBone, Hand);
	Mesh->SetAllBodiesBelowSimulatePhysics(UpperArmBone, true);
	Mesh->SetAllBodiesBelowPhysicsBlendWeight(UpperArmBone, 0.1f);
	bRegrab = true;
	Stiffness = 0.1f;
	StiffnessGoal = LooseStiffness;
	Mode = EPhysicsState::PS_Disabled;
	PreviousLocation = Hand;
}

void UPG2BoxerGloveHandle::TickComponent(float DeltaTime)
{
	Super::TickComponent(DeltaTime);
	USkeletalMeshComponent* Mesh = Boxer ? Boxer->Mesh : nullptr;
	if (!Mesh || DeltaTime <= 0.0f)
		return;

	const FVector Hand = Mesh->GetSocketLocation(HandIkBone);
	UpdateStiffness(DeltaTime);
	SetTargetLocation(Hand);
	Mesh->SetAllBodiesBelowPhysicsBlendWeight(UpperArmBone, Stiffness);

	const FVector Velocity = (Hand - PreviousLocation) / DeltaTime;
	HandVelocity += (Velocity - HandVelocity) * 0.05f;
	PreviousLocation = Hand;
	bRegrab = false;
}

void UPG2BoxerGloveHandle::UpdateStiffness(float DeltaTime)
{
	const UPG2BoxerAnimInstance* Anim = Boxer->GetBoxerAnimInstance();
	StiffnessGoal = ModeStiffness[static_cast<int32>(Mode)];
	if (Mode != EPhysicsState::PS_StartAttack && Mode != EPhysicsState::PS_BeforeHit && Anim)
		StiffnessGoal = LooseStiffness + Anim->GloveStiffnessScale * (StiffnessGoal - LooseStiffness);

	// Long frames follow more slowly.
	const float Swiftness = 1.0f + 40.0f * (0.033f - DeltaTime);
	const float Speed = Swiftness < 0.15f ? 4.5f : 30.0f * FMath::Min(Swiftness, 1.0f);
	Stiffness = FMath::FInterpTo(Stiffness, StiffnessGoal, DeltaTime, Speed);
	// Only a falling boxer's arms are left to themselves.
	if (Anim && !Anim->bIsFalling)
		Stiffness = LooseStiffness;
}
