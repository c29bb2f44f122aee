#pragma once

#include "Object/Object.h"
#include "World/EndPlayReason.h"
#include "World/TickFunction.h"
#include "ActorComponent.generated.h"

class AActor;

/** A part of an actor. It comes and goes with it. */
UCLASS()
class UActorComponent : public UObject
{
	GENERATED_BODY()

public:
	UActorComponent();

	FTickFunction PrimaryComponentTick;

	AActor* GetOwner() const;

	void SetComponentTickEnabled(bool bEnabled) { PrimaryComponentTick.SetTickFunctionEnable(bEnabled); }
	bool IsComponentTickEnabled() const { return PrimaryComponentTick.IsTickFunctionEnabled(); }

	/** Lets a component that was made later than its actor catch up with it. */
	void RegisterComponent();
	bool HasBegunPlay() const { return bHasBegunPlay; }
	virtual void DestroyComponent();

	/** The actor has all its components and its place. */
	virtual void InitializeComponent() {}
	virtual void BeginPlay() {}
	virtual void TickComponent(float DeltaTime) {}
	virtual void EndPlay(const EEndPlayReason::Type Reason) {}

private:
	friend class AActor;

	bool bInitialized = false;
	bool bHasBegunPlay = false;

	void RouteInitialize();
	void RouteBeginPlay();
	void RouteEndPlay(EEndPlayReason::Type Reason);
};
