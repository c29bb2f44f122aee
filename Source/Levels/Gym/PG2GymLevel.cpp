#include "Gym/PG2GymLevel.h"

#include "Animation/AnimInstance.h"
#include "Animation/SkeletalMeshActor.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2MenuManager.h"
#include "Lamp.h"
#include "Object/AssetLoading.h"
#include "Training/PG2BoxerMinigame.h"
#include "Training/PG2MinigameHeavybag.h"
#include "Training/PG2MinigameJumpingRope.h"
#include "Training/PG2MinigameSpeedbag.h"
#include "Training/PG2TutorialTrainingMinigames.h"
#include "World/CameraActor.h"
#include "World/CapsuleComponent.h"
#include "World/PlayerController.h"
#include "World/StaticMeshActor.h"
#include "World/TargetPoint.h"
#include "World/World.h"

struct APG2GymLevel::FStation
{
	UClass* MinigameClass;
	const TCHAR* Prop;
	/** Where it hangs or is held. */
	FVector PropPlace;
	float BoxerYaw;
	FVector Camera;
	FVector LookAt;
	float FieldOfView;
};

const APG2GymLevel::FStation& APG2GymLevel::GetStation(EMinigameType Type)
{
	static const FStation HeavyBag = {APG2MinigameHeavybag::StaticClass(), TEXT("/Game/Arena/HeavyBag"),
		{81.0f, 0.0f, 302.0f}, 0.0f, {-30.0f, 300.0f, 135.0f}, {28.0f, 0.0f, 128.0f}, 55.0f};
	static const FStation Rope = {APG2MinigameJumpingRope::StaticClass(), TEXT("/Game/Arena/JumpingRope"),
		{0.0f, 12.0f, 104.0f}, 90.0f, {0.0f, 330.0f, 120.0f}, {0.0f, 0.0f, 112.0f}, 55.0f};
	static const FStation SpeedBag = {APG2MinigameSpeedbag::StaticClass(), TEXT("/Game/Arena/SpeedBall"),
		{54.0f, 0.0f, 176.0f}, 0.0f, {-40.0f, 240.0f, 150.0f}, {18.0f, 0.0f, 138.0f}, 55.0f};
	return Type == EMinigameType::MT_HeavyBag ? HeavyBag : Type == EMinigameType::MT_JumpingRope ? Rope : SpeedBag;
}

APG2GymLevel::APG2GymLevel()
{
	// The sun comes in low and warm; lamps on the other side keep the faces readable.
	static const FLamp Lamps[] = {
		{TEXT("SunLamp"), {-260.0f, 120.0f, 300.0f}, {30.0f, 0.0f, 80.0f}, {1.25f, 0.82f, 0.48f}, 62.0f, true},
		{TEXT("CeilingLamp"), {120.0f, 190.0f, 310.0f}, {10.0f, -60.0f, 60.0f}, {0.62f, 0.64f, 0.72f}, 75.0f, false},
		{TEXT("WallLamp"), {0.0f, 60.0f, 300.0f}, {0.0f, -330.0f, 150.0f}, {0.5f, 0.36f, 0.25f}, 80.0f, false},
	};
	PrimaryActorTick.bCanEverTick = true;
	RootComponent = CreateDefaultSubobject<USceneComponent>(TEXT("Place"));
	UStaticMeshComponent* Room = CreateDefaultSubobject<UStaticMeshComponent>(TEXT("Room"));
	Room->SetupAttachment(RootComponent);
	Room->SetStaticMesh(LoadObject<UStaticMesh>(nullptr, TEXT("/Game/Arena/Gym")));
	Room->SetCollisionEnabled(ECollisionEnabled::NoCollision);
	for (const FLamp& Lamp : Lamps)
		Lamp.AddTo(*this, 0.6f);
}

void APG2GymLevel::BeginPlay()
{
	Super::BeginPlay();
	UPG2GameInstance* Game = GetGameInstance<UPG2GameInstance>();
	if (!Game)
		return;
	Game->BeginHere();
	const FStation& Station = GetStation(Game->GetMenuManager()->MinigameType);
	Prop = GetWorld()->SpawnActor<ASkeletalMeshActor>(
		ASkeletalMeshActor::StaticClass(), Station.PropPlace, FRotator(0.0f, Station.BoxerYaw, 0.0f));
	Prop->GetSkeletalMeshComponent()->SetSkeletalMesh(LoadObject<USkeletalMesh>(nullptr, Station.Prop));
	SpawnBoxer(Station);
	SpawnCamera(Station);
	ListenToHits();
}

void APG2GymLevel::SpawnBoxer(const FStation& Station)
{
	const float Height = GetDefault<APG2BoxerMinigame>()->CapsuleComponent->GetScaledCapsuleHalfHeight();
	APG2BoxerMinigame* Boxer = GetWorld()->SpawnActor<APG2BoxerMinigame>(
		APG2BoxerMinigame::StaticClass(), FVector(0.0f, 0.0f, Height), FRotator(0.0f, Station.BoxerYaw, 0.0f));
	Minigame = GetWorld()->SpawnActor<APG2MinigameTraining>(Station.MinigameClass);
	Minigame->Boxer = Boxer;
	Minigame->Prop = Prop;
	Minigame->Initialize();
	APG2TutorialTrainingMinigames::TeachIfNew(*Minigame);
	if (APlayerController* Player = GetWorld()->GetFirstPlayerController())
		Player->Possess(Boxer);
}

void APG2GymLevel::SpawnCamera(const FStation& Station) const
{
	ACameraActor* Camera = GetWorld()->SpawnActor<ACameraActor>(
		ACameraActor::StaticClass(), Station.Camera, (Station.LookAt - Station.Camera).Rotation());
	Camera->GetCameraComponent()->SetFieldOfView(Station.FieldOfView);
	if (APG2MinigameHeavybag* Bag = Cast<APG2MinigameHeavybag>(Minigame))
	{
		// From a little further away it comes to its place.
		AActor* Place = GetWorld()->SpawnActor<ATargetPoint>(ATargetPoint::StaticClass(), Station.Camera);
		Camera->SetActorLocation(Station.Camera + FVector(-40.0f, 60.0f, 0.0f));
		Bag->SetCamera(Camera, Place);
	}
	if (APlayerController* Player = GetWorld()->GetFirstPlayerController())
		Player->SetViewTarget(Camera);
}

// --- What moves

void APG2GymLevel::ListenToHits()
{
	if (APG2MinigameHeavybag* Bag = Cast<APG2MinigameHeavybag>(Minigame))
		Bag->OnBagHit.AddWeakLambda(this, [this](bool bLeft) { Push({18.0f, bLeft ? 6.0f : -6.0f}); });
	if (APG2MinigameSpeedbag* Ball = Cast<APG2MinigameSpeedbag>(Minigame))
	{
		Ball->OnBagHit.AddWeakLambda(this, [this](bool bLeft) { Push({900.0f, bLeft ? 120.0f : -120.0f}); });
		AStaticMeshActor* Platform =
			GetWorld()->SpawnActor<AStaticMeshActor>(AStaticMeshActor::StaticClass(), Prop->GetActorLocation());
		Platform->GetStaticMeshComponent()->SetStaticMesh(
			LoadObject<UStaticMesh>(nullptr, TEXT("/Game/Arena/SpeedPlatform")));
	}
}

void APG2GymLevel::Tick(float DeltaSeconds)
{
	Super::Tick(DeltaSeconds);
	if (!Minigame)
		return;
	if (Cast<APG2MinigameHeavybag>(Minigame))
		SwingBag(DeltaSeconds);
	else if (Cast<APG2MinigameSpeedbag>(Minigame))
		BounceBall(DeltaSeconds);
	else
		TurnRope(DeltaSeconds);
}

void APG2GymLevel::SwingBag(float DeltaSeconds)
{
	// It is so heavy that the next punch of a quick combination reaches it, too.
	constexpr float Stiffness = 30.0f;
	constexpr float Damping = 4.0f;
	SwingSpeed -= (Swing * Stiffness + SwingSpeed * Damping) * DeltaSeconds;
	Swing += SwingSpeed * DeltaSeconds;
	Prop->SetActorRotation(FRotator(Swing.X, 0.0f, Swing.Y));
}

void APG2GymLevel::BounceBall(float DeltaSeconds)
{
	constexpr float Stiffness = 420.0f;
	constexpr float Damping = 2.4f;
	/** There the ball hits the platform. */
	constexpr float MostSwing = 72.0f;
	/** In longer ones the ball would swing further each time, without end. */
	constexpr float LongestStep = 0.035f;
	const int32 Steps = FMath::CeilToInt(DeltaSeconds / LongestStep);
	for (int32 Step = 0; Step < Steps; ++Step)
	{
		const float Time = DeltaSeconds / Steps;
		SwingSpeed -= (Swing * Stiffness + SwingSpeed * Damping) * Time;
		Swing += SwingSpeed * Time;
		if (FMath::Abs(Swing.X) > MostSwing)
		{
			Swing.X = FMath::Clamp(Swing.X, -MostSwing, MostSwing);
			SwingSpeed.X *= -0.85f;
		}
	}
	Prop->SetActorRotation(FRotator(Swing.X, 0.0f, Swing.Y));
}

FVector APG2GymLevel::GetRopePlace() const
{
	/** Of the forearm, from the wrist to the middle of the glove. */
	constexpr float ToGrip = 0.35f;
	const USkeletalMeshComponent& Body = *Minigame->Boxer->Mesh;
	const auto GetGrip = [&Body](const TCHAR* Hand, const TCHAR* Forearm)
	{ return FMath::Lerp(Body.GetBoneLocation(Forearm), Body.GetBoneLocation(Hand), 1.0f + ToGrip); };
	return (GetGrip(TEXT("b_l_hand"), TEXT("b_l_forearm")) + GetGrip(TEXT("b_r_hand"), TEXT("b_r_forearm"))) * 0.5f;
}

void APG2GymLevel::TurnRope(float DeltaSeconds)
{
	/** Behind the heels. */
	constexpr float RestAngle = 28.0f;
	const APG2MinigameJumpingRope* Rope = CastChecked<APG2MinigameJumpingRope>(Minigame);
	const UAnimInstance* Animation = Minigame->Boxer->Mesh->GetAnimInstance();
	const UAnimMontage* Jump = Animation ? Animation->GetCurrentActiveMontage() : nullptr;
	if (Jump && Rope->JumpAnimations.Contains(const_cast<UAnimMontage*>(Jump)))
		RopeAngle = 360.0f * (Animation->Montage_GetPosition(Jump) / Jump->GetPlayLength() - 0.5f);
	else
		RopeAngle = FMath::FInterpTo(RopeAngle, RestAngle, DeltaSeconds, 6.0f);
	Prop->SetActorLocationAndRotation(GetRopePlace(), FRotator(-RopeAngle, 90.0f, 0.0f));
}
