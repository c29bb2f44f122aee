#include "Menu/PG2BoxerMenu.h"

#include "Animation/AnimInstance.h"
#include "Animation/SkeletalMeshComponent.h"
#include "Appearance/PG2CustomizationComponent.h"
#include "Core/Forever.h"
#include "Fight/PG2InputComponent.h"
#include "Game/PG2GameInstance.h"
#include "MenuHUD/PG2HUD.h"
#include "Object/AssetLoading.h"
#include "Profile/PG2PlayerProfile.h"
#include "UI/Widgets/Widget.h"
#include "World/Engine.h"
#include "World/GameViewportClient.h"
#include "World/PlayerController.h"
#include "World/World.h"

namespace
{
TWeakObjectPtr<APG2BoxerMenu>& Instance()
{
	static auto& Boxer = MakeForever<TWeakObjectPtr<APG2BoxerMenu>>();
	return Boxer;
}

APG2HUD* GetMenuHUD(const AActor& Actor)
{
	const APlayerController* Player = Actor.GetWorld()->GetFirstPlayerController();
	return Player ? Cast<APG2HUD>(Player->GetHUD()) : nullptr;
}

FVector2D GetScreenSize()
{
	FVector2D Size;
	if (GEngine->GameViewport)
		GEngine->GameViewport->GetViewportSize(Size);
	return Size;
}
}

APG2BoxerMenu* APG2BoxerMenu::GetInstance()
{
	return Instance().Get();
}

void APG2BoxerMenu::SetInstance(APG2BoxerMenu* Boxer)
{
	Instance() = Boxer;
}

void APG2BoxerMenu::BeginPlay()
{
	Super::BeginPlay();
	InitialLocation = GetActorLocation();
	InitialRotation = GetActorRotation();
	if (Mesh)
		Mesh->SetVisibility(true, true);
	if (MenuBoxerType != EMenuBoxerType::EMBT_Player)
		return;
	if (GetMenuHUD(*this))
		SetInstance(this);
	const UPG2GameInstance* Game = GetPG2GameInstance();
	if (!Game || !Game->GetPlayerProfile())
		return;
	SetProfile(Game->GetPlayerProfile()->GetCurrentFighter(), false);
	// What comes for videos or from a link, he has on whichever screen is open.
	Game->GetPlayerProfile()->OnProfileChanged.AddWeakLambda(this,
		[this](const FProfileChangedEventArgs& Change)
		{
			if (Change.ChangeType == EProfileChangeType::EPCT_AppearanceSlotChanged && CustomizationComponent)
				CustomizationComponent->LoadFromProfile(FighterProfile, true);
		});
}

void APG2BoxerMenu::EndPlay(const EEndPlayReason::Type Reason)
{
	if (GetInstance() == this)
		SetInstance(nullptr);
	Super::EndPlay(Reason);
}

void APG2BoxerMenu::ResetToInitialTransform()
{
	SetActorLocationAndRotation(InitialLocation, InitialRotation);
}

void APG2BoxerMenu::MoveToPreFightPlace()
{
	const APG2HUD* HUD = GetMenuHUD(*this);
	const bool bWide = HUD && HUD->IsWideScreen();
	SetActorLocationAndRotation(
		InitialLocation + (bWide ? PreFightWideScreenOffset : PreFightNarrowScreenOffset), PreFightRotation);
}

void APG2BoxerMenu::PlayIdle(EMenuBoxerIdleAnim NewIdle)
{
	static constexpr const TCHAR* Moves[] = {TEXT("MenuIdle"), TEXT("MenuTattooLeft"), TEXT("MenuTattooRight"),
		TEXT("MenuTattooChest"), TEXT("MenuTattooBack"), TEXT("WaitLost")};
	Idle = NewIdle;
	GetWorldTimerManager().ClearTimer(GestureTimer);
	PlayMove(Moves[static_cast<int32>(Idle)]);
}

float APG2BoxerMenu::PlayMove(const TCHAR* AnimationName)
{
	UAnimInstance* Animation = Mesh ? Mesh->GetAnimInstance() : nullptr;
	const FString Path = FString(TEXT("/Game/Characters/Boxer/Animations/")) + AnimationName;
	return Animation ? Animation->Montage_Play(LoadObject<UAnimMontage>(nullptr, *Path)) : 0.0f;
}

void APG2BoxerMenu::PlayGesture(const TCHAR* AnimationName)
{
	if (const float Seconds = PlayMove(AnimationName); Seconds > 0.0f)
		GetWorldTimerManager().SetTimer(
			GestureTimer, FTimerDelegate::CreateWeakLambda(this, [this] { PlayIdle(Idle); }), Seconds);
}

// --- Fingers

UInputComponent* APG2BoxerMenu::CreatePlayerInputComponent()
{
	return NewObject<UPG2InputComponent>(this);
}

void APG2BoxerMenu::CreateBoxerInputComponent()
{
	InputComponent = CreatePlayerInputComponent();
	SetupPlayerInputComponent(InputComponent);
	InputComponent->RegisterComponent();
}

void APG2BoxerMenu::SetupPlayerInputComponent(UInputComponent* Input)
{
	Super::SetupPlayerInputComponent(Input);
	UPG2InputComponent* Touch = Cast<UPG2InputComponent>(Input);
	if (!Touch)
		return;
	InputComponentForMenuBoxer = Touch;
	Touch->ClearTouchBindings();
	Touch->SetGestureSettings(0.2f, 0.43f, 1.0f, 0.01f, 0.01f, 0.01f, 500.0f, -500.0f, 500.0f);

	FPG2TouchBinding Drag;
	Drag.KeyEvent = IE_Repeat;
	Drag.Zone = ETouchZone::LeftHalf;
	Drag.ValueKind = EGestureValue::Drag;
	Drag.DragDelegate = FPG2GestureDelegate::CreateUObject(this, &APG2BoxerMenu::OnDragged);
	Touch->BindTouchGesture(Drag);
	Drag.FingerCount = 2;
	Touch->BindTouchGesture(Drag);
	FPG2TouchBinding Release;
	Release.KeyEvent = IE_Released;
	Release.Zone = ETouchZone::LeftHalf;
	Release.ActionDelegate = FSimpleDelegate::CreateUObject(this, &APG2BoxerMenu::OnReleased);
	Touch->BindTouchGesture(Release);
}

void APG2BoxerMenu::SetTouchArea(bool bRestrict, const UWidget* Area)
{
	CreateBoxerInputComponent();
	bRestrictToTouchArea = bRestrict && Area;
	if (!Area)
		return;
	TouchArea = Area;

	const FVector2D Screen = GetScreenSize();
	InputComponentForMenuBoxer->SetGestureSettings(
		0.2f, Screen.X / 2.0f, Screen.Y / 2.0f, 0.2f, 0.2f, 0.2f, 150.0f, 150.0f, 150.0f);
	FPG2TouchBinding Press;
	Press.ActionDelegate = FSimpleDelegate::CreateUObject(this, &APG2BoxerMenu::OnPressed);
	InputComponentForMenuBoxer->BindTouchGesture(Press);
	FPG2TouchBinding Release;
	Release.KeyEvent = IE_Released;
	Release.ActionDelegate = FSimpleDelegate::CreateUObject(this, &APG2BoxerMenu::OnReleased);
	InputComponentForMenuBoxer->BindTouchGesture(Release);
}

TOptional<FVector2D> APG2BoxerMenu::GetPinchCentre() const
{
	EGestureState State;
	const TArray<FPG2TouchRecord> Touches =
		InputComponentForMenuBoxer ? InputComponentForMenuBoxer->GetTouches(State) : TArray<FPG2TouchRecord>();
	if (Touches.Num() < 2)
		return {};
	return (Touches[0].Location + Touches[1].Location) * 0.5f;
}

bool APG2BoxerMenu::IsFirstTouchMeant() const
{
	EGestureState State;
	const TArray<FPG2TouchRecord> Touches = InputComponentForMenuBoxer->GetTouches(State);
	if (Touches.IsEmpty())
		return true;
	const FVector2D Place = Touches[0].Location;
	if (!bRestrictToTouchArea)
		return Place.X <= GetScreenSize().X / 2.0f;
	if (!TouchArea.IsValid())
		return false;
	// A finger on its edge counts.
	const FGeometry Area = TouchArea->GetCachedGeometry();
	const FVector2D Local = Area.AbsoluteToLocal(Place);
	return FMath::IsWithinInclusive(Local.X, 0.0f, Area.GetLocalSize().X)
		&& FMath::IsWithinInclusive(Local.Y, 0.0f, Area.GetLocalSize().Y);
}

void APG2BoxerMenu::OnDragged(FVector Movement)
{
	if (IsFirstTouchMeant())
		OnTouchDrag.ExecuteIfBound(Movement);
}

void APG2BoxerMenu::OnPressed()
{
	bTouchBegan = bRestrictToTouchArea;
	OnTouchPress.ExecuteIfBound();
}

void APG2BoxerMenu::OnReleased()
{
	if (bRestrictToTouchArea && bTouchBegan && !IsFirstTouchMeant())
		return;
	OnTouchRelease.ExecuteIfBound(FVector());
	bTouchBegan = false;
}
