#pragma once

#include "World/Pawn.h"
#include "PG2Pawn.generated.h"

class UCapsuleComponent;
class UPG2PawnMovementComponent;
class USkeletalMeshComponent;

/** A person in a level: a body that takes up room and walks. */
UCLASS()
class APG2Pawn : public APawn
{
	GENERATED_BODY()

public:
	APG2Pawn();

	UPROPERTY(BlueprintReadOnly)
	USkeletalMeshComponent* Mesh;
	/** The root. */
	UPROPERTY(BlueprintReadOnly)
	UCapsuleComponent* CapsuleComponent;
	UPROPERTY(BlueprintReadOnly)
	UPG2PawnMovementComponent* PG2MovementComponent;
	/** The last wish to go somewhere. */
	UPROPERTY(ReplicatedUsing = OnRep_MoveVector)
	FVector MoveVector;

	/** Animations don't move him. */
	bool bIgnoreRootMotion = false;
	/** Directions are those of the player's view, not his own. */
	bool bUseViewForMovement = false;

	// Without a controller nobody goes anywhere.
	void MoveAlongFacing(float Value);
	void MoveAcrossFacing(float Value);
	UFUNCTION(Server, Unreliable, WithValidation)
	void ServerMoveVector(FVector Move);
	UFUNCTION()
	void OnRep_MoveVector() { AddMovementInput(MoveVector); }

	/** Begins anew, as before the fight. */
	UFUNCTION(NetMulticast, Reliable)
	void MultiRestart();

	/** What moves him besides his will and his animation. False when there is nothing. */
	virtual bool GetExtraMotion(float DeltaTime, FTransform& OutMotion, float& OutWeight)
	{
		OutMotion = FTransform();
		OutWeight = 0.0f;
		return false;
	}
	UFUNCTION(BlueprintPure)
	virtual bool IsMovementEnabled() const { return true; }
	/** A tap that meant him and nothing else. */
	virtual bool ConsumeTap() { return false; }
	UFUNCTION(BlueprintPure)
	bool IsPlayingRootMotion() const;

	virtual UPawnMovementComponent* GetMovementComponent() const override;
	virtual bool TeleportTo(const FVector& Location, const FRotator& Rotation) override;
	/** He glides to where he is at the host's machine. */
	virtual void PostNetReceiveMovement(
		const FVector& Location, const FRotator& Rotation, const FVector& Velocity) override;

private:
	FRotator GetViewRotation() const;
};
