/*
 * Finds what the striking bodies of a mesh touch on other actors and tells the owner. FindContacts
 * remembers where each striking body was and passes the way since then to Strike, which samples
 * it. StrikeAt tests one place against the bodies of other meshes and reports the contacts. The
 * first place that touches something ends the way.
 */
#include "Animation/PhysicsAsset.h"
#include "Animation/SkeletalMeshComponent.h"
#include "World/HitResult.h"
#include "World/World.h"

namespace
{
FVector GetNearestPoint(const FVector& From, const FVector& To, const FVector& Point)
{
	const FVector Line = To - From;
	const float Length = Line.SizeSquared();
	// Length is squared, so the division gives a share of the line: on a line from 0 to 10, a
	// point at 15 gives 1.5, clamped to 1. A line without length counts as its start.
	const float Share = Length > SMALL_NUMBER ? FMath::Clamp(((Point - From) | Line) / Length, 0.0f, 1.0f) : 0.0f;
	return From + Line * Share;
}

struct FContact
{
	USkeletalMeshComponent* Mesh;
	const FPhysicsBody* Body;
	FVector Point;
	/** How far the bodies are into each other. */
	float Depth;
};

void AddContacts(USkeletalMeshComponent& Mesh, const FVector& Location, float Radius, TArray<FContact>& OutContacts)
{
	// The mesh must have a physics asset; StrikeAt checks that.
	for (const FPhysicsBody& Body : Mesh.GetPhysicsAsset()->Bodies)
	{
		const FTransform Bone = Mesh.GetSocketTransform(Body.Bone);
		const FVector Point =
			GetNearestPoint(Bone.TransformPosition(Body.From), Bone.TransformPosition(Body.To), Location);
		// Radii of 5 and 10 with centres 12 apart overlap by 3. Bodies that merely touch give 0
		// and don't count.
		const float Depth = Radius + Body.Radius - (Location - Point).Size();
		if (Depth > 0.0f)
			OutContacts.Add({&Mesh, &Body, Point, Depth});
	}
}
}

void USkeletalMeshComponent::FindContacts()
{
	const UPhysicsAsset* Asset = GetPhysicsAsset();
	if (!Asset || !GetWorld() || GetCollisionEnabled() == ECollisionEnabled::NoCollision)
		return;
	// Counts striking bodies only and is the index into LastStrikes, which therefore relies on
	// their order staying the same.
	int32 Strike = 0;
	for (const FPhysicsBody& Body : Asset->Bodies)
	{
		if (!Body.bStrikes)
			continue;
		const FVector Location = GetSocketTransform(Body.Bone).TransformPosition((Body.From + Body.To) * 0.5f);
		// The first time there is no earlier place, so the way has no length and only the present
		// place is tested.
		if (!LastStrikes.IsValidIndex(Strike))
			LastStrikes.Add(Location);
		const FVector From = LastStrikes[Strike];
		LastStrikes[Strike++] = Location;
		// The local counter hides the method of the same name, hence the this.
		this->Strike(Body, From, Location);
	}
}

/** A fast fist goes through a guard within a frame, so its whole way counts, and the first thing on it. */
void USkeletalMeshComponent::Strike(const FPhysicsBody& Body, const FVector& From, const FVector& To)
{
	// Steps are about a radius long: 50 units with a radius of 10 make 5. The minimum of 1 keeps a
	// tiny radius from dividing by zero, and more than 16 steps are never taken, so very long ways
	// get wider gaps.
	const int32 StepCount = FMath::Clamp(FMath::CeilToInt((To - From).Size() / FMath::Max(Body.Radius, 1.0f)), 1, 16);
	// Step 0 is left out, as From is where the previous way ended.
	for (int32 Step = 1; Step <= StepCount; ++Step)
	{
		const FVector Location = FMath::Lerp(From, To, static_cast<float>(Step) / static_cast<float>(StepCount));
		if (StrikeAt(Body, Location, (To - From).GetSafeNormal()))
			return;
	}
}

bool USkeletalMeshComponent::StrikeAt(const FPhysicsBody& Body, const FVector& Location, const FVector& Direction)
{
	TArray<FContact> Contacts;
	for (const AActor* Actor : GetWorld()->GetActors())
	{
		USkeletalMeshComponent* Mesh =
			Actor == GetOwner() ? nullptr : Actor->FindComponentByClass<USkeletalMeshComponent>();
		if (Mesh && Mesh->GetPhysicsAsset() && Mesh->GetCollisionEnabled() != ECollisionEnabled::NoCollision)
			AddContacts(*Mesh, Location, Body.Radius, Contacts);
	}
	// The deepest contact is reported first. Reports wait until the loop over the actors is done,
	// so whatever they set off can't disturb it.
	Contacts.Sort([](const FContact& A, const FContact& B) { return A.Depth > B.Depth; });

	for (const FContact& Contact : Contacts)
	{
		FHitResult Hit;
		Hit.bBlockingHit = true;
		Hit.Location = Location;
		Hit.ImpactPoint = Contact.Point;
		Hit.Normal = (Location - Contact.Point).GetSafeNormal();
		Hit.BoneName = Contact.Body->Bone;
		Hit.Actor = GetOwner();
		Hit.Component = this;
		Hit.PhysMaterial = UPhysicalMaterial::Get(Contact.Body->Surface);
		GetOwner()->NotifyHit(
			this, Contact.Mesh->GetOwner(), Contact.Mesh, true, Hit.ImpactPoint, Hit.Normal, Direction, Hit);
	}
	return !Contacts.IsEmpty();
}
