#include "Menu/PG2SceneManager.h"

#include "Core/Forever.h"
#include "Core/OnScreenMessages.h"
#include "Menu/PG2BoxerMenu.h"
#include "Menu/PG2PanelLoadingScreen.h"
#include "MenuHUD/PG2HUD.h"
#include "World/CameraActor.h"
#include "World/Engine.h"
#include "World/EngineUtils.h"
#include "World/GameViewportClient.h"
#include "World/PlayerCameraManager.h"
#include "World/PlayerController.h"
#include "World/World.h"

namespace
{
constexpr float LongestCameraMove = 1.5f;
/** Around which the boxer turns while only a part of him is seen. */
const FVector PivotOffset(5.57f, 8.74f, 54.85f);

bool HasPivot(ECameraTarget Target)
{
	using enum ECameraTarget;
	return (Target >= ECT_Face && Target <= ECT_Body) || Target == ECT_LeftTatoo || Target == ECT_RightTatoo
		|| Target == ECT_LeftTatoo_FC || Target == ECT_RightTatoo_FC;
}

void ShowTarget(ECameraTarget Target, const FTransform& Place)
{
	const auto ToText = [](float X, float Y, float Z)
	{ return FString::Printf(TEXT("%d,%d,%d"), FMath::TruncToInt(X), FMath::TruncToInt(Y), FMath::TruncToInt(Z)); };
	const FVector Location = Place.GetLocation();
	const FRotator Rotation = Place.Rotator();
	FOnScreenMessages::Get().Add(5.0f, FColor::Magenta,
		FString::Printf(TEXT("  Camera%d: %s (rot=%s)"), static_cast<int32>(Target),
			*ToText(Location.X, Location.Y, Location.Z), *ToText(Rotation.Pitch, Rotation.Yaw, Rotation.Roll)));
}

TWeakObjectPtr<APG2SceneManager>& Current()
{
	static auto& Manager = MakeForever<TWeakObjectPtr<APG2SceneManager>>();
	return Manager;
}
}

APG2SceneManager::APG2SceneManager()
{
	PrimaryActorTick.bCanEverTick = true;
	RootComponent = CreateDefaultSubobject<USceneComponent>(TEXT("Arrow"));
}

APG2SceneManager* APG2SceneManager::Get()
{
	UWorld* World = GEngine ? GEngine->GetWorld() : nullptr;
	if (!Current().IsValid() && World)
	{
		if (const TActorIterator<APG2SceneManager> Found(World); Found)
			Current() = *Found;
	}
	return Current().Get();
}

void APG2SceneManager::BeginPlay()
{
	Super::BeginPlay();
	Current() = this;
	for (FCameraTargetMenuItem& Target : CameraTargets)
	{
		if (Target.TargetActor)
			Target.CachedLocation = Target.TargetActor->GetActorLocation();
	}
}

const APG2HUD* APG2SceneManager::GetMenuHUD() const
{
	const APlayerController* Player = GetWorld()->GetFirstPlayerController();
	return Player ? Cast<APG2HUD>(Player->GetHUD()) : nullptr;
}

void APG2SceneManager::SetBodies(APG2BoxerMenu* InBodyCaucasian)
{
	MenuBoxer = InBodyCaucasian;
	if (!MenuBoxer)
		return;
	MenuBoxer->OnTouchDrag.BindWeakLambda(this,
		[this](FVector Movement)
		{
			OnMenuZoom(Movement.Z);
			OnMenuDrag(Movement.X, Movement.Y);
		});
	MenuBoxer->OnTouchRelease.BindWeakLambda(this, [this](FVector) { ForgetGesture(); });
	MenuBoxer->OnTouchPress.BindWeakLambda(this, [this] { ForgetGesture(); });
}

void APG2SceneManager::SetCamera(AActor* InCameraMenu)
{
	MenuCamera = Cast<ACameraActor>(InCameraMenu);
	if (!MenuCamera)
		return;
	SelectTarget(ECameraTarget::ECT_Main);
	UpdateTarget();
	JumpToTarget();
	CameraBaseLocation = MenuCamera->GetActorLocation() - FVector(0.0f, 0.0f, 40.0f);
}

void APG2SceneManager::UpdateTarget()
{
	CameraTargetTransform = GetTargetTransform();
	if (const ACameraActor* Camera = Cast<ACameraActor>(CurrentCameraTarget.TargetActor))
		CameraTargetFieldOfView = Camera->GetCameraComponent()->FieldOfView;
}

void APG2SceneManager::JumpToTarget()
{
	MenuCamera->SetActorTransform(CameraTargetTransform);
	MenuCamera->GetCameraComponent()->SetFieldOfView(CameraTargetFieldOfView);
}

void APG2SceneManager::SelectTarget(ECameraTarget Target)
{
	if (CameraTargets.IsEmpty())
		return;
	const FCameraTargetMenuItem* Found =
		CameraTargets.FindByPredicate([Target](const FCameraTargetMenuItem& Item) { return Item.Type == Target; });
	CurrentCameraTarget = Found ? *Found : CameraTargets[0];
}

FTransform APG2SceneManager::GetTargetTransform() const
{
	AActor* Target = CurrentCameraTarget.TargetActor;
	if (!Target)
	{
		const APlayerController* Player = GetWorld()->GetFirstPlayerController();
		const APlayerCameraManager* Camera = Player ? Player->PlayerCameraManager : nullptr;
		return Camera ? FTransform(Camera->GetCameraRotation(), Camera->GetCameraLocation()) : FTransform();
	}
	const APG2HUD* HUD = GetMenuHUD();
	Target->SetActorLocation(CurrentCameraTarget.CachedLocation
		+ CurrentCameraTarget.Aside * (HUD ? HUD->GetWidening() - 1.0f : 0.0f)
		+ (HUD && HUD->IsWideScreen() ? CurrentCameraTarget.Offset : FVector()));
	return Target->GetActorTransform();
}

void APG2SceneManager::ChangeCamera(ECameraTarget Target, bool bSmooth)
{
	CameraMoveTime = 0.0f;
	if (!MenuCamera)
		return;
	SelectTarget(Target);
	UpdateTarget();
	ShowTarget(Target, CameraTargetTransform);
	bCameraMoving = bSmooth && !IsBoxerInTheWay();
	if (!bCameraMoving)
		JumpToTarget();
}

void APG2SceneManager::ShowBoxer(ECameraTarget Target)
{
	RestoreBoxerPlacement();
	ChangeCamera(Target, true);
}

bool APG2SceneManager::IsBoxerInTheWay() const
{
	if (!IsValid(MenuBoxer))
		return false;
	constexpr float ArmsLength = 60.0f;
	const FVector Flat(1.0f, 1.0f, 0.0f), Camera = MenuCamera->GetActorLocation();
	const FVector From = (Camera - MenuBoxer->GetActorLocation()) * Flat;
	const FVector Way = (CameraTargetTransform.GetLocation() - Camera) * Flat;
	const float Nearest = FMath::Clamp(-(From | Way) / FMath::Max(Way | Way, SMALL_NUMBER), 0.0f, 1.0f);
	return (From + Way * Nearest).Size() < ArmsLength;
}

void APG2SceneManager::Tick(float DeltaSeconds)
{
	Super::Tick(DeltaSeconds);
	FocusOnBoxer();
	if (!bCameraMoving || !MenuCamera)
		return;
	const float Alpha = FMath::Clamp(CameraSpeed * DeltaSeconds, 0.0f, 1.0f);
	CameraMoveTime += DeltaSeconds;
	bCameraMoving = Alpha < 0.99999f && CameraMoveTime < LongestCameraMove;
	if (!bCameraMoving)
		return JumpToTarget();
	const FTransform Now = MenuCamera->GetActorTransform();
	MenuCamera->SetActorTransform(
		FTransform(FQuat::Slerp(Now.GetRotation(), CameraTargetTransform.GetRotation(), Alpha),
			FMath::Lerp(Now.GetLocation(), CameraTargetTransform.GetLocation(), Alpha)));
	UCameraComponent* Lens = MenuCamera->GetCameraComponent();
	Lens->SetFieldOfView(FMath::Lerp(Lens->FieldOfView, CameraTargetFieldOfView, Alpha));
}

void APG2SceneManager::FocusOnBoxer()
{
	if (!IsValid(MenuBoxer) || !MenuCamera)
		return;
	const float Distance = FVector::Dist(MenuBoxer->GetActorLocation(), MenuCamera->GetActorLocation());
	MenuCamera->GetCameraComponent()->PostProcessSettings.DepthOfFieldFocalRegion = CameraDofFactor * Distance;
}

// --- The boxer's place

void APG2SceneManager::PlaceBoxerForNewProfile()
{
	const FBoxerMenuTransform* Place = BoxerTransforms.FindByPredicate(
		[](const FBoxerMenuTransform& Item) { return Item.Type == EMenuBoxerTransform::EMBT_NewProfile; });
	if (!Place && !BoxerTransforms.IsEmpty())
		Place = &BoxerTransforms[0];
	if (MenuBoxer && Place && Place->TargetActor)
		MenuBoxer->SetActorTransform(Place->TargetActor->GetActorTransform());
}

void APG2SceneManager::RestoreBoxerPlacement()
{
	if (MenuBoxer)
		MenuBoxer->ResetToInitialTransform();
}

void APG2SceneManager::ResetBoxerAndCamera()
{
	ShowBoxer(ECameraTarget::ECT_Main);
}

void APG2SceneManager::SetBoxerVisible(bool bVisible)
{
	if (MenuBoxer)
		MenuBoxer->SetActorHiddenInGame(!bVisible);
}

void APG2SceneManager::ClearPreview()
{
	if (APG2SceneManager* Manager = Get())
	{
		Manager->MenuCamera = nullptr;
		Manager->MenuBoxer = nullptr;
		Manager->bCameraMoving = false;
	}
	Current() = nullptr;
	APG2BoxerMenu::SetInstance(nullptr);
	UPG2PanelLoadingScreen::ResetZoomClock();
}

// --- Gestures

void APG2SceneManager::SetInteractionEnabled(bool bZoom, bool bRotate)
{
	ForgetGesture();
	bZoomAllowed = bZoom;
	bRotateAllowed = bRotate;
}

void APG2SceneManager::ForgetGesture()
{
	LastZoomValue = LastDragX = LastDragY = 0.0f;
}

void APG2SceneManager::OnMenuZoom(float ZoomValue)
{
	if (!bZoomAllowed)
		return;
	const float Change = ZoomValue == 0.0f ? 0.0f : ZoomValue - LastZoomValue;
	LastZoomValue = ZoomValue;
	if (Change == 0.0f || bCameraMoving || !MenuCamera || !MenuBoxer)
		return;
	if (Change < 0.0f)
		return ZoomIn();
	const FVector Back = CameraTargetTransform.GetLocation() - MenuCamera->GetActorLocation();
	if (Back.SizeSquared2D() >= 0.5f)
		MenuCamera->SetActorLocation(MenuCamera->GetActorLocation() + Back.GetSafeNormal() * CameraZoomSpeed);
}

void APG2SceneManager::ZoomIn()
{
	const FVector Location = MenuCamera->GetActorLocation();
	const TOptional<FVector2D> Centre = MenuBoxer->GetPinchCentre();
	if (Centre && FVector::Dist2D(Location, MenuBoxer->GetActorLocation()) >= MinCameraDistanceToBoxer)
		SetCameraHeight(Location + GetDirectionThrough(*Centre) * CameraZoomSpeed);
}

FVector APG2SceneManager::GetDirectionThrough(const FVector2D& ScreenPoint) const
{
	FVector2D Size;
	if (GEngine->GameViewport)
		GEngine->GameViewport->GetViewportSize(Size);
	if (Size.X <= 0.0f)
		return MenuCamera->GetActorForwardVector();
	const float HalfAngle = FMath::DegreesToRadians(MenuCamera->GetCameraComponent()->FieldOfView * 0.5f);
	const FVector2D FromMiddle = (ScreenPoint - Size * 0.5f) * (FMath::Tan(HalfAngle) / (Size.X * 0.5f));
	return MenuCamera->GetActorRotation().RotateVector(FVector(1.0f, FromMiddle.X, -FromMiddle.Y)).GetSafeNormal();
}

void APG2SceneManager::SetCameraHeight(FVector Location)
{
	const float Range = CameraMaxVerticalPosition / 2.0f;
	Location.Z = FMath::Clamp(Location.Z, CameraBaseLocation.Z - Range, CameraBaseLocation.Z + Range);
	MenuCamera->SetActorLocation(Location);
}

void APG2SceneManager::OnMenuDrag(float DragX, float DragY)
{
	if (!bRotateAllowed || !MenuBoxer)
		return;
	const float MovedX = DragX == 0.0f ? 0.0f : LastDragX - DragX;
	const float MovedY = DragY == 0.0f || !bZoomAllowed ? 0.0f : LastDragY - DragY;
	LastDragX = DragX;
	LastDragY = DragY;
	if (bCameraMoving || MenuBoxer->GetPinchCentre())
		return;
	if (FMath::Abs(MovedY) < FMath::Abs(MovedX))
		TurnBoxer(MovedX * BoxerRotationSpeed);
	else if (MovedY != 0.0f && MenuCamera)
		SetCameraHeight(MenuCamera->GetActorLocation() + FVector(0.0f, 0.0f, MovedY * CameraVerticalMoveSpeed));
}

void APG2SceneManager::TurnBoxer(float Degrees)
{
	const FRotator Before = MenuBoxer->GetActorRotation();
	const FRotator After(Before.Pitch, Before.Yaw + Degrees, Before.Roll);
	MenuBoxer->SetActorRotation(After);
	if (HasPivot(CurrentCameraTarget.Type))
		MenuBoxer->SetActorLocation(
			MenuBoxer->GetActorLocation() + Before.RotateVector(PivotOffset) - After.RotateVector(PivotOffset));
}
