#pragma once

#include "Core/Input.h"
#include "Object/SubclassOf.h"
#include "World/CameraTypes.h"
#include "World/Controller.h"
#include "PlayerController.generated.h"

class AHUD;
class APlayerCameraManager;
class UCameraShake;
class UCheatManager;
class UInputComponent;

/** The person at the screen: fingers and keys in, view and HUD out. */
UCLASS()
class APlayerController : public AController
{
	GENERATED_BODY()

public:
	APlayerController();

	UPROPERTY()
	TSubclassOf<APlayerCameraManager> PlayerCameraManagerClass;
	UPROPERTY()
	APlayerCameraManager* PlayerCameraManager;

	/** Whose functions the console finds, too. */
	UPROPERTY()
	TSubclassOf<UCheatManager> CheatClass;
	UPROPERTY()
	UCheatManager* CheatManager;

	/** He sits at this machine. */
	bool IsLocalController() const { return bLocal; }
	void SetIsLocal(bool bNewLocal) { bLocal = bNewLocal; }
	/** The host has given him a pawn. */
	UFUNCTION(Client, Reliable)
	void ClientRestart(APawn* NewPawn);

	AHUD* GetHUD() const { return HUD; }
	/** Replaces the HUD; null leaves none. */
	void SetHUD(TSubclassOf<AHUD> HUDClass);

	virtual void SetViewTarget(AActor* NewTarget, const FViewTargetTransitionParams& Transition = {});
	void SetViewTargetWithBlend(AActor* NewTarget, float BlendTime = 0.0f,
		EViewTargetBlendFunction BlendFunction = VTBlend_Linear, float BlendExp = 0.0f, bool bLockOutgoing = false);
	AActor* GetViewTarget() const;
	void ClientPlayCameraShake(TSubclassOf<UCameraShake> Shake, float Scale = 1.0f);

	virtual bool SetPause(bool bPause);
	bool IsPaused() const;

	/** Opens another level when the frame is over: "/Game/Maps/Name?Option=1". */
	void ClientTravel(const FString& Url);
	/** Runs a typed line. False when nothing knows it. */
	bool ConsoleCommand(const FString& Command);

	/** A finger on the screen, in pixels. True when it was for somebody. */
	virtual bool InputTouch(int32 FingerIndex, ETouchType::Type Type, const FVector2D& Location, float Force)
	{
		return false;
	}
	/** The pawn hears of it, unless the game is paused. */
	virtual bool InputKey(const FKey& Key, EInputEvent Event);
	/** Every frame after the fingers and keys, also while the game is paused. */
	virtual void TickPlayerInput(float DeltaTime, bool bGamePaused);

	virtual void PostInitializeComponents() override;
	virtual void Tick(float DeltaSeconds) override;
	virtual void Destroyed() override;

protected:
	virtual void OnPossess(APawn* NewPawn) override;

private:
	UPROPERTY()
	AHUD* HUD;
	bool bLocal = true;

	UInputComponent* GetPawnInput() const;
};
