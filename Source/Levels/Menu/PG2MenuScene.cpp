#include "Menu/PG2MenuScene.h"

#include "Animation/AnimMontage.h"
#include "Animation/SkeletalMeshComponent.h"
#include "Customization/PG2BoxerMenuDummy.h"
#include "Fight/PG2Arena.h"
#include "Fight/PG2HostessMenu.h"
#include "Fight/PG2RingGirl.h"
#include "Fight/PlayMontage.h"
#include "Menu/PG2BoxerMenu.h"
#include "Menu/PG2SceneManager.h"
#include "Object/AssetLoading.h"
#include "Scene/SceneView.h"
#include "World/CameraActor.h"
#include "World/Engine.h"
#include "World/GameViewportClient.h"
#include "World/PlayerController.h"
#include "World/World.h"

namespace
{
constexpr float FieldOfView = 48.0f;
const FVector BoxerPlace(0.0f, 0.0f, 70.0f);
/** Towards the camera. */
const FRotator BoxerRotation(0.0f, -12.0f, 0.0f);
/** In his guard he leans away from the point that fingers turn him about close up. This brings his head there. */
const FVector FromGuardToPivot(9.5f, 7.0f, 0.0f);

struct FView
{
	ECameraTarget Type;
	FVector Place;
	FRotator Rotation;
	FVector WideScreenOffset;
};
/** The boxer looks along the X axis. Most menus need the right half of the screen for themselves. */
const FView Views[] = {
	{ECameraTarget::ECT_Main, {255.0f, -61.0f, 100.0f}, {0.0f, 180.0f, 0.0f}},
	{ECameraTarget::ECT_MainCustomization, {275.0f, -65.0f, 104.0f}, {0.0f, 180.0f, 0.0f}},
	{ECameraTarget::ECT_Customization, {290.0f, -86.0f, 102.0f}, {0.0f, 180.0f, 0.0f}},
	{ECameraTarget::ECT_CustomizationFighterCreator, {280.0f, -66.0f, 110.0f}, {0.0f, 180.0f, 0.0f}},
	{ECameraTarget::ECT_Body, {280.0f, -66.0f, 110.0f}, {0.0f, 180.0f, 0.0f}},
	{ECameraTarget::ECT_PlayerVsPlayer, {250.0f, -88.0f, 86.0f}, {0.0f, 180.0f, 0.0f}, {0.0f, -29.0f, 0.0f}},
	{ECameraTarget::ECT_ChooseFighter, {270.0f, 0.0f, 96.0f}, {0.0f, 180.0f, 0.0f}},
	{ECameraTarget::ECT_Face, {110.0f, -26.0f, 140.0f}, {-1.0f, 180.0f, 0.0f}},
	{ECameraTarget::ECT_Face_FC, {110.0f, -26.0f, 144.0f}, {-1.0f, 180.0f, 0.0f}},
	{ECameraTarget::ECT_Personals, {170.0f, -41.0f, 126.0f}, {-1.0f, 180.0f, 0.0f}},
	{ECameraTarget::ECT_LeftTatoo, {-24.0f, -140.0f, 118.0f}, {0.0f, 97.0f, 0.0f}},
	{ECameraTarget::ECT_RightTatoo, {54.0f, 126.0f, 118.0f}, {0.0f, 255.0f, 0.0f}},
	{ECameraTarget::ECT_ChestTatoo, {127.0f, -33.0f, 122.0f}, {-1.0f, 180.0f, 0.0f}},
	{ECameraTarget::ECT_BackTatoo, {-140.0f, 40.0f, 118.0f}, {-1.0f, 0.0f, 0.0f}},
	{ECameraTarget::ECT_CustomizationSkins, {290.0f, 0.0f, 92.0f}, {0.0f, 180.0f, 0.0f}},
};

/** The boxer has the same size and the same place on every screen. */
FCameraTargetMenuItem MakeTarget(UWorld& World, const FView& View)
{
	const FVector Right = View.Rotation.RotateVector(FVector::RightVector);
	FCameraTargetMenuItem Target;
	Target.Type = View.Type;
	Target.CachedLocation = View.Place;
	Target.Offset = View.WideScreenOffset;
	// Two boxers need the room: they step back instead.
	if (View.Type != ECameraTarget::ECT_PlayerVsPlayer)
		Target.Aside = Right * ((View.Place - BoxerPlace) | Right);
	ACameraActor* Camera = World.SpawnActor<ACameraActor>(ACameraActor::StaticClass(), View.Place, View.Rotation);
	Camera->GetCameraComponent()->SetFieldOfView(FieldOfView);
	Target.TargetActor = Camera;
	return Target;
}

/** They show what the player's fighter could look like, and are seen only then. */
const FName SkinBoxers[] = {
	TEXT("MenuBoxerSkin04"), TEXT("MenuBoxerSkin01"), TEXT("MenuBoxerSkin02"), TEXT("MenuBoxerSkin03")};

void AddSkinBoxers(UWorld& World)
{
	for (const FName& Tag : SkinBoxers)
	{
		APG2BoxerMenuDummy* Boxer = World.SpawnActor<APG2BoxerMenuDummy>();
		Boxer->Tags.Add(Tag);
		Boxer->SetShown(false);
	}
}

/** Her card says who is number one. Menus show her with those who are. */
void AddHostess(UWorld& World)
{
	FVector2D Screen;
	if (GEngine->GameViewport)
		GEngine->GameViewport->GetViewportSize(Screen);
	// Wide screens show more beside him.
	const float Widening = FSceneView::GetWidening({FMath::TruncToInt(Screen.X), FMath::TruncToInt(Screen.Y)});
	const FVector BehindTheBoxer(-219.0f, 9.0f + 60.0f * Widening, 0.0f);
	APG2HostessMenu* Hostess =
		World.SpawnActor<APG2HostessMenu>(APG2HostessMenu::StaticClass(), BoxerPlace, BoxerRotation);
	Hostess->SetActorHiddenInGame(true);
	USkeletalMeshComponent& Body = *Hostess->Mesh;
	Body.SetSkeletalMesh(LoadObject<USkeletalMesh>(nullptr, TEXT("/Game/Characters/RingGirl/SK_RingGirl")));
	Body.SetRelativeLocation(Body.RelativeLocation + BehindTheBoxer);
	APG2RingGirl::PrintCard(Body, 1);
	PlayMontage(Hostess, LoadObject<UAnimMontage>(nullptr, TEXT("/Game/Characters/Boxer/Animations/RingGirlShow")));
}
}

void APG2MenuScene::BeginPlay()
{
	Super::BeginPlay();
	UWorld& World = *GetWorld();
	World.SpawnActor<APG2Arena>(APG2Arena::StaticClass(), GetActorLocation());
	APG2BoxerMenu* Boxer = World.SpawnActor<APG2BoxerMenu>(
		APG2BoxerMenu::StaticClass(), BoxerPlace - BoxerRotation.RotateVector(FromGuardToPivot), BoxerRotation);
	Boxer->Mesh->SetRelativeLocation(Boxer->Mesh->RelativeLocation + FromGuardToPivot);
	// The camera stays inside the ropes, so two boxers step back to be seen.
	Boxer->PreFightNarrowScreenOffset = Boxer->PreFightWideScreenOffset = FVector(-50.0f, 0.0f, 0.0f);
	Boxer->PreFightRotation = BoxerRotation;
	Boxer->PlayIdle();
	Boxer->CreateBoxerInputComponent();
	AddSkinBoxers(World);
	AddHostess(World);
	ACameraActor* Camera = World.SpawnActor<ACameraActor>();
	Camera->GetCameraComponent()->PostProcessSettings.DepthOfFieldScale = 1.0f;

	APG2SceneManager* Manager = World.SpawnActor<APG2SceneManager>();
	for (const FView& View : Views)
		Manager->CameraTargets.Add(MakeTarget(World, View));
	Manager->SetBodies(Boxer);
	Manager->SetCamera(Camera);
	if (APlayerController* Player = World.GetFirstPlayerController())
		Player->SetViewTarget(Camera);
}
