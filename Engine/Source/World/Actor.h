#pragma once

#include "Core/Rotator.h"
#include "Net/NetRole.h"
#include "World/ActorComponent.h"
#include "World/SceneComponent.h"
#include "Actor.generated.h"

class APlayerController;
class FTimerManager;
class UGameInstance;
class UPrimitiveComponent;
struct FHitResult;
struct FMinimalViewInfo;

/** Anything that stands in a level or has a say in it. Its place is that of its root component. */
UCLASS()
class AActor : public UObject
{
	GENERATED_BODY()

public:
	FTickFunction PrimaryActorTick;

	/** Speeds up or slows down this actor alone, on top of its world. */
	UPROPERTY()
	float CustomTimeDilation = 1.0f;

	UPROPERTY()
	TArray<FName> Tags;

	UGameInstance* GetGameInstance() const;
	template <typename T>
	T* GetGameInstance() const
	{
		return Cast<T>(GetGameInstance());
	}
	FTimerManager& GetWorldTimerManager() const;

	AActor* GetOwner() const { return Owner; }
	void SetOwner(AActor* NewOwner) { Owner = NewOwner; }
	bool ActorHasTag(const FName& Tag) const { return Tags.Contains(Tag); }

	/** All components are there, and so is the game state. */
	virtual void PostInitializeComponents() {}
	virtual void BeginPlay() {}
	virtual void Tick(float DeltaSeconds) {}
	virtual void EndPlay(const EEndPlayReason::Type Reason) {}
	virtual void Destroyed() {}

	/** Ends the actor now. Its memory stays readable until the frame is over. */
	void Destroy();
	bool IsActorBeingDestroyed() const { return bBeingDestroyed; }
	bool IsInitialized() const { return bInitialized; }
	bool HasActorBegunPlay() const { return bHasBegunPlay; }

	void SetActorTickEnabled(bool bEnabled) { PrimaryActorTick.SetTickFunctionEnable(bEnabled); }
	bool IsActorTickEnabled() const { return PrimaryActorTick.IsTickFunctionEnabled(); }

	USceneComponent* GetRootComponent() const { return RootComponent; }
	void SetRootComponent(USceneComponent* NewRoot) { RootComponent = NewRoot; }
	const TArray<UActorComponent*>& GetComponents() const { return Components; }
	/** The first one of that class, or null. */
	template <typename T>
	T* FindComponentByClass() const
	{
		for (UActorComponent* Component : Components)
		{
			if (T* Found = Cast<T>(Component))
				return Found;
		}
		return nullptr;
	}

	// Without a root component an actor is nowhere: it answers with zeros and can't be moved.
	FTransform GetActorTransform() const
	{
		return RootComponent ? RootComponent->GetComponentTransform() : FTransform();
	}
	FVector GetActorLocation() const { return GetActorTransform().GetLocation(); }
	FRotator GetActorRotation() const { return GetActorTransform().Rotator(); }
	FVector GetActorScale3D() const { return GetActorTransform().GetScale3D(); }
	FVector GetActorForwardVector() const
	{
		return GetActorTransform().GetRotation().RotateVector(FVector::ForwardVector);
	}
	FVector GetActorRightVector() const { return GetActorTransform().GetRotation().RotateVector(FVector::RightVector); }
	bool SetActorTransform(const FTransform& Transform);
	bool SetActorLocation(const FVector& Location);
	bool SetActorRotation(const FRotator& Rotation);
	bool SetActorLocationAndRotation(const FVector& Location, const FRotator& Rotation);
	void SetActorScale3D(const FVector& Scale);
	/** Places it there, whatever stands in the way. */
	virtual bool TeleportTo(const FVector& Location, const FRotator& Rotation)
	{
		return SetActorLocationAndRotation(Location, Rotation);
	}
	FVector GetVelocity() const { return RootComponent ? RootComponent->ComponentVelocity : FVector(); }

	void AttachToActor(AActor* Parent, FAttachmentTransformRules Rules, const FName& SocketName = NAME_None);
	void AttachToComponent(
		USceneComponent* Parent, FAttachmentTransformRules Rules, const FName& SocketName = NAME_None);

	void SetActorHiddenInGame(bool bNewHidden) { bHidden = bNewHidden; }
	bool IsHidden() const { return bHidden; }

	/** One of its bodies touched another's. The hit has this actor's component, and the material of what was touched.
	 */
	virtual void NotifyHit(UPrimitiveComponent* MyComponent, AActor* Other, UPrimitiveComponent* OtherComponent,
		bool bSelfMoved, FVector HitLocation, FVector HitNormal, FVector NormalImpulse, const FHitResult& Hit)
	{
	}

	/** What a camera at this actor sees: through its camera component, or from its own place. */
	virtual void CalcCamera(float DeltaTime, FMinimalViewInfo& OutView);
	virtual void BecomeViewTarget(APlayerController* Viewer) {}
	virtual void EndViewTarget(APlayerController* Viewer) {}

	// --- On two machines, see FNetDriver

	/** The other machine sees it, too: its Replicated members and its remote calls travel. */
	void SetReplicates(bool bNewReplicates) { bReplicates = bNewReplicates; }
	bool GetIsReplicated() const { return bReplicates; }
	/** So does its place. */
	void SetReplicateMovement(bool bNewReplicate) { bReplicateMovement = bNewReplicate; }
	bool IsReplicatingMovement() const { return bReplicateMovement; }
	/** Members that aren't due keep the value over there that they had. */
	virtual bool IsDueForReplication(const FName& Member) const { return true; }
	virtual void PostNetReceiveMovement(const FVector& Location, const FRotator& Rotation, const FVector& Velocity);

	ENetRole GetLocalRole() const { return LocalRole; }
	void SetRole(ENetRole NewRole) { LocalRole = NewRole; }
	/** This machine decides what becomes of it. */
	bool HasAuthority() const { return LocalRole == ROLE_Authority; }
	ENetMode GetNetMode() const;

protected:
	UPROPERTY()
	USceneComponent* RootComponent;

	UPROPERTY()
	bool bHidden = false;

private:
	friend class UActorComponent;
	friend class UWorld;

	UPROPERTY()
	AActor* Owner;
	UPROPERTY()
	TArray<UActorComponent*> Components;

	bool bInitialized = false;
	bool bHasBegunPlay = false;
	bool bBeingDestroyed = false;
	bool bReplicates = false;
	bool bReplicateMovement = false;
	ENetRole LocalRole = ROLE_Authority;

	void RouteInitialize();
	void RouteBeginPlay();
	void RouteTick(ETickingGroup Group, float DeltaTime, bool bPaused);
	void RouteEnd(EEndPlayReason::Type Reason);
};
