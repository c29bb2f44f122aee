#include "World/SceneComponent.h"

#include "World/Actor.h"

void USceneComponent::SetupAttachment(USceneComponent* Parent, const FName& SocketName)
{
	AttachToComponent(Parent, FAttachmentTransformRules::KeepRelativeTransform, SocketName);
}

void USceneComponent::AttachToComponent(
	USceneComponent* Parent, FAttachmentTransformRules Rules, const FName& SocketName)
{
	for (const USceneComponent* Component = Parent; Component; Component = Component->AttachParent)
	{
		if (!ensureMsgf(Component != this, "A component can't be attached to itself"))
			return;
	}

	const FTransform Before = GetComponentTransform();
	LeaveParent();
	AttachParent = Parent;
	AttachSocketName = SocketName;
	if (Parent)
		Parent->AttachChildren.Add(this);

	if (Rules == FAttachmentTransformRules::KeepWorldTransform)
		SetWorldTransform(Before);
	if (Rules == FAttachmentTransformRules::SnapToTargetNotIncludingScale)
		SetWorldTransform(
			FTransform(GetParentTransform().GetRotation(), GetParentTransform().GetLocation(), Before.GetScale3D()));
}

void USceneComponent::DetachFromComponent()
{
	if (AttachParent)
		AttachToComponent(nullptr, FAttachmentTransformRules::KeepWorldTransform);
}

void USceneComponent::DestroyComponent()
{
	DetachFromComponent();
	while (!AttachChildren.IsEmpty())
		AttachChildren.Last()->DetachFromComponent();
	Super::DestroyComponent();
}

void USceneComponent::SetRelativeTransform(const FTransform& Transform)
{
	RelativeLocation = Transform.GetLocation();
	RelativeRotation = Transform.Rotator();
	RelativeScale3D = Transform.GetScale3D();
}

FTransform USceneComponent::GetRelativeTransform() const
{
	// Many ask in every frame, and few components turn. The angles take several sines.
	if (KnownRotation != RelativeRotation)
	{
		KnownRotation = RelativeRotation;
		KnownTurn = RelativeRotation.Quaternion();
	}
	return FTransform(KnownTurn, RelativeLocation, RelativeScale3D);
}

FTransform USceneComponent::GetComponentTransform() const
{
	return AttachParent ? GetRelativeTransform() * GetParentTransform() : GetRelativeTransform();
}

void USceneComponent::SetWorldTransform(const FTransform& Transform)
{
	SetRelativeTransform(AttachParent ? Transform.GetRelativeTransform(GetParentTransform()) : Transform);
}

void USceneComponent::SetWorldLocation(const FVector& Location)
{
	RelativeLocation = AttachParent ? GetParentTransform().InverseTransformPosition(Location) : Location;
}

void USceneComponent::SetWorldRotation(const FRotator& Rotation)
{
	RelativeRotation =
		AttachParent ? (GetParentTransform().GetRotation().Inverse() * Rotation.Quaternion()).Rotator() : Rotation;
}

void USceneComponent::SetWorldLocationAndRotation(const FVector& Location, const FRotator& Rotation)
{
	SetWorldLocation(Location);
	SetWorldRotation(Rotation);
}

void USceneComponent::SetVisibility(bool bNewVisible, bool bPropagateToChildren)
{
	bVisible = bNewVisible;
	if (!bPropagateToChildren)
		return;
	for (USceneComponent* Child : AttachChildren)
		Child->SetVisibility(bNewVisible, true);
}

bool USceneComponent::IsVisible() const
{
	const AActor* Owner = GetOwner();
	return bVisible && !(Owner && Owner->IsHidden());
}

FTransform USceneComponent::GetParentTransform() const
{
	return AttachParent ? AttachParent->GetSocketTransform(AttachSocketName) : FTransform();
}

void USceneComponent::LeaveParent()
{
	if (AttachParent)
		AttachParent->AttachChildren.Remove(this);
	AttachParent = nullptr;
	AttachSocketName = NAME_None;
}
