#pragma once

#include "Fight/PG2FightTypes.h"
#include "World/PlayerController.h"
#include "PG2PlayerController.generated.h"

class APG2HUD;
class UPG2InputComponent;

/** Whose eyes the player looks through in a fight. */
UENUM(BlueprintType)
enum class ECameraState : uint8
{
	CS_CameraFight,
	CS_Camera1,
	CS_Camera2,
	CS_CameraReplay,
	CS_ReplayEnd,
	/** After a boxer who goes down. */
	CS_Falling,
	CS_Max
};

/** The player, in menus and fights. Fingers and the back key go to the HUD first, then to the boxer. */
UCLASS()
class APG2PlayerController : public APlayerController
{
	GENERATED_BODY()

public:
	APG2PlayerController();

	/** Null when the level has a HUD of another kind. */
	APG2HUD* GetGameHUD() const;

	/** A replay is only left with CS_ReplayEnd, and a boxer who is still down with his own falling camera. */
	UFUNCTION(BlueprintCallable)
	void SetCameraState(AActor* Target, ECameraState CameraState, const FViewTargetTransitionParams& TransitionParams);
	UFUNCTION(BlueprintPure)
	float GetCameraFOV() const;
	/** One of the menus' screens, by its short name. */
	UFUNCTION(Exec)
	void OpenMenu(const FString& MenuName);
	/** The level is there, or the player has seen enough of what it shows. */
	UFUNCTION(BlueprintCallable)
	void SynchronizeLoading();
	/** A guest may still see a phase that is over for his host, and isn't ready for the next one yet. */
	UFUNCTION(Server, Reliable)
	void ServerSynchronizeLoading(EFightState Phase);
	/** A guest shows his boxer, and sees the host's. */
	void IntroduceFighter();
	UFUNCTION(Server, Reliable)
	void ServerIntroduceFighter(const FString& Fighter);
	UFUNCTION(Client, Reliable)
	void ClientIntroduceFighter(const FString& Fighter);

	virtual bool InputTouch(int32 FingerIndex, ETouchType::Type Type, const FVector2D& Location, float Force) override;
	virtual bool InputKey(const FKey& Key, EInputEvent Event) override;
	virtual void TickPlayerInput(float DeltaTime, bool bGamePaused) override;
	/** Slow motion waits until the game goes on. */
	virtual bool SetPause(bool bPause) override;

	ECameraState CurrentCameraState = ECameraState::CS_CameraFight;

private:
	UPG2InputComponent* GetGestures() const;
	void ViewFight(const AActor* Target, const FViewTargetTransitionParams& Transition);
	void ViewFall(AActor* Target, const FViewTargetTransitionParams& Transition);
};
