#pragma once

#include "Core/Rotator.h"
#include "World/ActorComponent.h"
#include "SceneComponent.generated.h"

/** What becomes of a component's place when it gets another parent. */
enum class FAttachmentTransformRules : uint8
{
	/** The same numbers, now seen from the new parent. */
	KeepRelativeTransform,
	/** It stays where it is. */
	KeepWorldTransform,
	/** It goes to where the parent is. */
	SnapToTargetNotIncludingScale
};

/** A part of an actor that has a place, relative to the component it is attached to. */
UCLASS()
class USceneComponent : public UActorComponent
{
	GENERATED_BODY()

public:
	UPROPERTY()
	FVector RelativeLocation;
	UPROPERTY()
	FRotator RelativeRotation;
	UPROPERTY()
	FVector RelativeScale3D{1.0f};

	/** How fast it moves, as whoever moves it says. */
	FVector ComponentVelocity;

	USceneComponent* GetAttachParent() const { return AttachParent; }
	FName GetAttachSocketName() const { return AttachSocketName; }
	const TArray<USceneComponent*>& GetAttachChildren() const { return AttachChildren; }
	/** In constructors, where nothing has a place yet. */
	void SetupAttachment(USceneComponent* Parent, const FName& SocketName = NAME_None);
	void AttachToComponent(
		USceneComponent* Parent, FAttachmentTransformRules Rules, const FName& SocketName = NAME_None);
	/** Stays where it is. */
	void DetachFromComponent();
	virtual void DestroyComponent() override;

	FTransform GetRelativeTransform() const;
	void SetRelativeTransform(const FTransform& Transform);
	void SetRelativeLocation(const FVector& Location) { RelativeLocation = Location; }
	void SetRelativeRotation(const FRotator& Rotation) { RelativeRotation = Rotation; }
	void SetRelativeScale3D(const FVector& Scale) { RelativeScale3D = Scale; }

	FTransform GetComponentTransform() const;
	FVector GetComponentLocation() const { return GetComponentTransform().GetLocation(); }
	FRotator GetComponentRotation() const { return GetComponentTransform().Rotator(); }
	FVector GetComponentScale() const { return GetComponentTransform().GetScale3D(); }
	FVector GetForwardVector() const
	{
		return GetComponentTransform().GetRotation().RotateVector(FVector::ForwardVector);
	}
	FVector GetRightVector() const { return GetComponentTransform().GetRotation().RotateVector(FVector::RightVector); }
	FVector GetUpVector() const { return GetComponentTransform().GetRotation().RotateVector(FVector::UpVector); }
	void SetWorldTransform(const FTransform& Transform);
	void SetWorldLocation(const FVector& Location);
	void SetWorldRotation(const FRotator& Rotation);
	void SetWorldLocationAndRotation(const FVector& Location, const FRotator& Rotation);

	/** The place of a socket or bone; the component's own for one that it doesn't know. */
	virtual FTransform GetSocketTransform(const FName& SocketName) const { return GetComponentTransform(); }
	FVector GetSocketLocation(const FName& SocketName) const { return GetSocketTransform(SocketName).GetLocation(); }
	FRotator GetSocketRotation(const FName& SocketName) const { return GetSocketTransform(SocketName).Rotator(); }
	virtual bool DoesSocketExist(const FName& SocketName) const { return false; }

	void SetVisibility(bool bNewVisible, bool bPropagateToChildren = false);
	/** Neither it nor its actor is hidden. */
	bool IsVisible() const;
	/** It is shown as soon as its actor is. */
	bool GetVisibleFlag() const { return bVisible; }

protected:
	UPROPERTY()
	bool bVisible = true;

private:
	UPROPERTY()
	USceneComponent* AttachParent;
	UPROPERTY()
	FName AttachSocketName;
	UPROPERTY()
	TArray<USceneComponent*> AttachChildren;

	/** The last rotation that somebody asked for, and what it is as a quaternion. */
	mutable FRotator KnownRotation;
	mutable FQuat KnownTurn;

	FTransform GetParentTransform() const;
	void LeaveParent();
};
