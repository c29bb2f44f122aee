#include "Fight/PG2PlayerController.h"

#include "Boxer/PG2BoxerFight.h"
#include "Cameras/PG2CameraFight.h"
#include "Cameras/PG2CameraFightKD.h"
#include "Core/Json/JsonObject.h"
#include "Debug/PG2CheatManager.h"
#include "Fight/PG2EntranceManager.h"
#include "Fight/PG2GameStateFight.h"
#include "Fight/PG2InputComponent.h"
#include "Fight/PG2PlayerCameraManager.h"
#include "Fight/PG2WorldSettings.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "Menu/PG2BoxerMenu.h"
#include "MenuHUD/PG2HUD.h"
#include "Profile/OthersProfile.h"
#include "Profile/PG2PlayerProfile.h"
#include "Server/PG2ServerAccount.h"
#include "World/CameraActor.h"
#include "World/Engine.h"
#include "World/GameViewportClient.h"
#include "World/World.h"

APG2PlayerController::APG2PlayerController()
{
	PlayerCameraManagerClass = APG2PlayerCameraManager::StaticClass();
	CheatClass = UPG2CheatManager::StaticClass();
}

APG2HUD* APG2PlayerController::GetGameHUD() const
{
	return Cast<APG2HUD>(GetHUD());
}

// --- Input

UPG2InputComponent* APG2PlayerController::GetGestures() const
{
	if (UPG2InputComponent* Own = GetPawn() ? Cast<UPG2InputComponent>(GetPawn()->InputComponent) : nullptr)
		return Own;
	// In menus nobody is moved, but the boxer can be turned.
	const APG2BoxerMenu* Shown = APG2BoxerMenu::GetInstance();
	return Shown ? Shown->InputComponentForMenuBoxer : nullptr;
}

bool APG2PlayerController::InputTouch(int32 FingerIndex, ETouchType::Type Type, const FVector2D& Location, float Force)
{
	APG2BoxerFight* Boxer = GetPawn<APG2BoxerFight>();
	if (Boxer && !IsPaused())
		Boxer->OnClinchMinigameTouch(Type);

	APG2HUD* GameHUD = GetGameHUD();
	if (GameHUD && GameHUD->HandleTouch(FingerIndex, Type, Location))
		return true;
	const APG2GameStateFight* Fight = GetGameStateFight(this);
	if (Fight && Fight->EntrancesManager && !Fight->IsRoundInProgress() && Type == ETouchType::Began)
		Fight->EntrancesManager->OnTapToSkip();
	UPG2InputComponent* Gestures = GetGestures();
	if (!Gestures)
		return false;
	if (Boxer && Type == ETouchType::Began)
	{
		Boxer->FitSwipesToScreen();
		// Gestures wait for what the finger will do. The mark over a boxer who is down doesn't.
		Boxer->TapKDMinigame();
		// Whoever is stunned hammers with both thumbs, and one is down before the other is up.
		if (Boxer->ConsumeTap())
			return true;
	}
	const EInputEvent Event = Type == ETouchType::Began ? IE_Pressed
		: Type == ETouchType::Ended						? IE_Released
														: IE_Repeat;
	Gestures->OnTouch(Event, FingerIndex, FVector(Location.X, Location.Y, 0.0f), Force);
	return true;
}

bool APG2PlayerController::InputKey(const FKey& Key, EInputEvent Event)
{
	APG2HUD* GameHUD = GetGameHUD();
	if (GameHUD && Key == EKeys::Android_Back && Event == IE_Pressed)
		return GameHUD->HandleBackButton();
	if (GameHUD && Key == EKeys::Enter && Event == IE_Pressed && GameHUD->HandleEnterKey())
		return true;
	if (GameHUD && (Key == EKeys::MouseScrollUp || Key == EKeys::MouseScrollDown))
		return GameHUD->TurnMouseWheel(
			GEngine->GameViewport->GetWheelPosition(), Key == EKeys::MouseScrollUp ? 1.0f : -1.0f);
	return Super::InputKey(Key, Event);
}

void APG2PlayerController::TickPlayerInput(float DeltaTime, bool bGamePaused)
{
	Super::TickPlayerInput(DeltaTime, bGamePaused);
	if (UPG2InputComponent* Gestures = GetGestures())
		Gestures->TickTouches(DeltaTime, bGamePaused);
}

bool APG2PlayerController::SetPause(bool bPause)
{
	// A video that covers the game may end before the player is back. A fight that he can't pause doesn't wait for him.
	UPG2GameInstance* Game = GetGameInstance<UPG2GameInstance>();
	if (Game && Game->IsInBackground() && Game->CanPauseFight() && IsPaused())
	{
		Game->PauseAfterBackground(bPause);
		return true;
	}
	const bool bDone = Super::SetPause(bPause);
	APG2WorldSettings* Settings = Cast<APG2WorldSettings>(GetWorld()->GetWorldSettings());
	// A guest's time passes as the host says.
	if (Settings && GetNetMode() != NM_Client)
	{
		Settings->SlowMotion.ForcedDilation = bPause ? 1.0f : -1.0f;
		Settings->TimeDilation = bPause ? 1.0f : Settings->SlowMotion.Dilation;
	}
	return bPause && bDone;
}

void APG2PlayerController::SynchronizeLoading()
{
	if (const APG2GameStateFight* Fight = GetGameStateFight(this))
		ServerSynchronizeLoading(Fight->FightState);
}

void APG2PlayerController::ServerSynchronizeLoading_Implementation(EFightState Phase)
{
	APG2GameStateFight* Fight = GetGameStateFight(this);
	if (!Fight || Phase != Fight->FightState || !Fight->TakeReadiness(*this))
		return;
	if (!IsLocalController() && Fight->FightState == EFightState::FS_Entrance)
		GetGameInstance<UPG2GameInstance>()->PrintMessage(TEXT("Server received: Client want to skip"));
	Fight->ServerSynchronizeLoading();
}

static FString DescribePlayer(const UPG2GameInstance& Game)
{
	return PackJson(OthersProfile::MakeOwn(*Game.GetPlayerProfile()));
}

void APG2PlayerController::IntroduceFighter()
{
	ServerIntroduceFighter(DescribePlayer(*GetGameInstance<UPG2GameInstance>()));
}

void APG2PlayerController::ServerIntroduceFighter_Implementation(const FString& Fighter)
{
	if (APG2GameStateFight* Fight = GetGameStateFight(this))
		Fight->SetOpponentFighter(Fighter);
	ClientIntroduceFighter(DescribePlayer(*GetGameInstance<UPG2GameInstance>()));
}

void APG2PlayerController::ClientIntroduceFighter_Implementation(const FString& Fighter)
{
	if (APG2GameStateFight* Fight = GetGameStateFight(this))
		Fight->SetOpponentFighter(Fighter);
}

void APG2PlayerController::OpenMenu(const FString& MenuName)
{
	if (UPG2HUDNavigation* Navigation = GetGameHUD() ? GetGameHUD()->GetNavigation() : nullptr)
		Navigation->OpenPanel(*MenuName);
}

// --- Cameras

float APG2PlayerController::GetCameraFOV() const
{
	constexpr float UsualFOV = 55.0f;
	return PlayerCameraManager ? PlayerCameraManager->GetFOVAngle() : UsualFOV;
}

void APG2PlayerController::SetCameraState(
	AActor* Target, ECameraState CameraState, const FViewTargetTransitionParams& TransitionParams)
{
	if (CurrentCameraState == ECameraState::CS_CameraReplay && CameraState != ECameraState::CS_ReplayEnd)
		return;

	const APG2GameStateFight* Fight = GetGameStateFight(this);
	switch (CameraState)
	{
	case ECameraState::CS_Camera1:
	case ECameraState::CS_Camera2:
		CurrentCameraState = CameraState;
		return SetViewTarget(GetPawn(), TransitionParams);
	case ECameraState::CS_CameraReplay:
		if (!Fight || !Fight->ReplayCamera)
			return;
		CurrentCameraState = CameraState;
		return SetViewTarget(Fight->ReplayCamera, TransitionParams);
	case ECameraState::CS_ReplayEnd:
		return ViewFight(nullptr, TransitionParams);
	case ECameraState::CS_CameraFight:
		return ViewFight(Target, TransitionParams);
	case ECameraState::CS_Falling:
		return ViewFall(Target, TransitionParams);
	default:
		return;
	}
}

void APG2PlayerController::ViewFight(const AActor* Target, const FViewTargetTransitionParams& Transition)
{
	const APG2BoxerFight* Boxer = Cast<APG2BoxerFight>(Target);
	if (Boxer && CurrentCameraState == ECameraState::CS_Falling && Boxer->IsInKnockdown())
		return;
	CurrentCameraState = ECameraState::CS_CameraFight;
	const APG2GameStateFight* Fight = GetGameStateFight(this);
	if (!Fight || !Fight->DefaultCamera)
		return;
	Fight->DefaultCamera->ResetView();
	SetViewTarget(Fight->DefaultCamera, Transition);
}

void APG2PlayerController::ViewFall(AActor* Target, const FViewTargetTransitionParams& Transition)
{
	CurrentCameraState = ECameraState::CS_Falling;
	const APG2GameStateFight* Fight = GetGameStateFight(this);
	if (!Fight || !Fight->FallingCamera)
		return;
	// It starts from what the player sees.
	FMinimalViewInfo View;
	if (AActor* Current = GetViewTarget())
		Current->CalcCamera(0.0f, View);
	Fight->FallingCamera->SetFallenBoxer(Cast<APG2BoxerFight>(Target));
	Fight->FallingCamera->ResetView();
	Fight->FallingCamera->SetActorLocationAndRotation(View.Location, View.Rotation);
	SetViewTarget(Fight->FallingCamera, Transition);
}
