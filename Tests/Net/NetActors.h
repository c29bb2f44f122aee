#pragma once

#include "World/GameMode.h"
#include "World/Pawn.h"
#include "NetActors.generated.h"

/** Shown on both machines, and steered by whoever owns it. */
UCLASS()
class ANetPawn : public APawn
{
	GENERATED_BODY()

public:
	ANetPawn() { SetReplicates(true); }

	UPROPERTY(Replicated)
	int32 Points = 0;
	UPROPERTY(ReplicatedUsing = OnRep_Motto)
	FString Motto;
	UPROPERTY(Replicated)
	ANetPawn* Rival;
	UPROPERTY(Replicated)
	TArray<FVector> Steps;
	/** Stays at home. */
	UPROPERTY()
	int32 Secret = 0;

	/** What was called here. */
	TArray<FString> Journal;

	UFUNCTION()
	void OnRep_Motto() { Journal.Add(TEXT("motto ") + Motto); }

	UFUNCTION(Server, Reliable, WithValidation)
	void ServerAsk(int32 Number, const FString& Words);
	UFUNCTION(Server, Reliable, BlueprintAuthorityOnly)
	void ServerRule();
	UFUNCTION(Client, Reliable)
	void ClientHear(ANetPawn* From, float Loudness);
	UFUNCTION(NetMulticast, Reliable)
	void MultiShout(int32 Number);
	UFUNCTION(NetMulticast, Unreliable)
	void MultiWhisper();
};

UCLASS()
class ANetGameMode : public AGameMode
{
	GENERATED_BODY()

public:
	ANetGameMode() { DefaultPawnClass = ANetPawn::StaticClass(); }
	virtual bool IsOpenToGuests() const override { return true; }
};
