/*
 * Builds the ring, the hall and four sides of ropes, and hides the ropes that are close to the
 * camera. The constructor creates the lamps and empty components; the meshes follow in BeginPlay,
 * since most of their names end in Place, which is set after construction. From then on Tick
 * compares the camera's position with each side.
 */
#include "Fight/PG2Arena.h"

#include "Lamp.h"
#include "Object/AssetLoading.h"
#include "World/PlayerCameraManager.h"
#include "World/PlayerController.h"
#include "World/StaticMeshActor.h"
#include "World/StaticMeshComponent.h"
#include "World/World.h"

APG2Arena::APG2Arena()
{
	// Warm from one side and cool from the other, so that both boxers have a bright and a dark edge from everywhere.
	static const FLamp Lamps[] = {
		{TEXT("WarmLamp"), {150.0f, -110.0f, 470.0f}, {0.0f, 0.0f, 60.0f}, {1.02f, 0.9f, 0.74f}, 52.0f, true},
		{TEXT("CoolLamp"), {-150.0f, 130.0f, 470.0f}, {0.0f, 0.0f, 60.0f}, {0.62f, 0.72f, 0.95f}, 52.0f, true},
		{TEXT("FrontLamp"), {200.0f, 300.0f, 330.0f}, {0.0f, 0.0f, 80.0f}, {0.34f, 0.31f, 0.29f}, 50.0f, false},
		{TEXT("BackLamp"), {-200.0f, -300.0f, 330.0f}, {0.0f, 0.0f, 80.0f}, {0.29f, 0.31f, 0.35f}, 50.0f, false},
	};
	RootComponent = CreateDefaultSubobject<USceneComponent>(TEXT("Place"));
	Ring = AddThing(TEXT("Ring"));
	Hall = AddThing(TEXT("Hall"));
	static const TCHAR* const Sides[] = {TEXT("FrontRopes"), TEXT("RightRopes"), TEXT("BackRopes"), TEXT("LeftRopes")};
	for (const TCHAR* Side : Sides)
	{
		// Counts the sides added so far, so it must come before Add: 0, 90, 180 and 270 degrees.
		// One mesh thus serves all four sides.
		const float Yaw = 90.0f * static_cast<float>(Ropes.Num());
		Ropes.Add(AddThing(Side));
		Ropes.Last()->SetRelativeRotation(FRotator(0.0f, Yaw, 0.0f));
	}
	PrimaryActorTick.bCanEverTick = true;
	for (const FLamp& Lamp : Lamps)
		Lamp.AddTo(*this, 0.7f);
}

void APG2Arena::BeginPlay()
{
	Super::BeginPlay();
	Ring->SetStaticMesh(LoadThing(TEXT("Ring")));
	Hall->SetStaticMesh(LoadThing(TEXT("Hall")));
	for (UStaticMeshComponent* Side : Ropes)
		Side->SetStaticMesh(LoadThing(TEXT("Ropes")));
	// Whoever sends the people home looks for this name.
	AStaticMeshActor* Crowd = GetWorld()->SpawnActor<AStaticMeshActor>(
		AStaticMeshActor::StaticClass(), GetActorLocation(), GetActorRotation(), {.Name = TEXT("Crowd")});
	Crowd->GetStaticMeshComponent()->SetStaticMesh(LoadObject<UStaticMesh>(nullptr, TEXT("/Game/Arena/Crowd")));
}

void APG2Arena::Tick(float DeltaSeconds)
{
	constexpr float RopeDistance = 291.0f;
	// As the camera sways, ropes don't come and go.
	constexpr float RoomToStay = 25.0f;
	// A visible side goes once the eye is within 25 of it, but a hidden one returns only when the
	// eye is more than 50 inside. At 260 from the middle, Outside is -31: a visible side stays,
	// and a hidden one stays hidden.
	constexpr float RoomToReturn = 50.0f;
	constexpr float FarOutside = 300.0f;
	Super::Tick(DeltaSeconds);
	const APlayerController* Player = GetWorld()->GetFirstPlayerController();
	if (!Player || !Player->PlayerCameraManager)
		return;
	const FVector Eye = Player->PlayerCameraManager->GetCameraLocation() - GetActorLocation();
	for (UStaticMeshComponent* Side : Ropes)
	{
		// The dot product is how far the eye lies from the middle in this side's direction. More
		// than 300 past the ropes, that is beyond 591, they show again.
		const float Outside = (Eye | Side->GetForwardVector()) - RopeDistance;
		const float LeastRoom = Side->IsVisible() ? RoomToStay : RoomToReturn;
		Side->SetVisibility(Outside < -LeastRoom || Outside > FarOutside);
	}
}

// For the constructor alone, as CreateDefaultSubobject demands, and after RootComponent is set.
UStaticMeshComponent* APG2Arena::AddThing(const TCHAR* Name)
{
	UStaticMeshComponent* Thing = CreateDefaultSubobject<UStaticMeshComponent>(Name);
	Thing->SetupAttachment(RootComponent);
	Thing->SetCollisionEnabled(ECollisionEnabled::NoCollision);
	return Thing;
}

UStaticMesh* APG2Arena::LoadThing(const TCHAR* Name) const
{
	return LoadObject<UStaticMesh>(nullptr, *(FString(TEXT("/Game/Arena/")) + Name + Place));
}
