#pragma once

#include "Boxer/PG2Boxer.h"
#include "Core/Optional.h"
#include "World/TimerManager.h"
#include "PG2BoxerMenu.generated.h"

class APG2HostessMenu;
class UAnimSequence;
class UPG2InputComponent;
class UWidget;

DECLARE_DELEGATE_OneParam(FPG2MenuTouchDelegate, FVector);

UENUM()
enum class EMenuBoxerIdle : uint8
{
	EMBI_Guard,
	EMBI_Relaxed
};

UENUM()
enum class EMenuBoxerType : uint8
{
	EMBT_None,
	/** The one that menus are about. */
	EMBT_Player,
	EMBT_Opponent,
	EMBT_Still
};

/** How he stands while a menu shows him. */
UENUM()
enum class EMenuBoxerIdleAnim : uint8
{
	MBIA_IdleDefault,
	MBIA_TattooLeft,
	MBIA_TattooRight,
	MBIA_TattooChest,
	MBIA_TattooBack,
	MBIA_Beaten
};

/** The player's fighter as the menus show him. He turns with the finger. */
UCLASS()
class APG2BoxerMenu : public APG2Boxer
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY(EditAnywhere) EMenuBoxerIdle IdleState = EMenuBoxerIdle::EMBI_Guard;
	UPROPERTY(EditAnywhere) FVector OffsetPosition;
	UPROPERTY(EditAnywhere) FVector ChooseFighterOffset;
	UPROPERTY(EditAnywhere) FVector PreFightWideScreenOffset;
	UPROPERTY(EditAnywhere) FVector PreFightNarrowScreenOffset;
	UPROPERTY(EditAnywhere) FRotator PreFightRotation;
	UPROPERTY(EditAnywhere) FVector CustomizationOffset;
	UPROPERTY(EditAnywhere) EMenuBoxerType MenuBoxerType = EMenuBoxerType::EMBT_Player;
	UPROPERTY(EditAnywhere) FRotator ChooseFighterRotation;
	UPROPERTY() APG2HostessMenu* Hostess;
	UPROPERTY(EditAnywhere) UAnimSequence* UniqueBossAnim;
	UPROPERTY() UPG2InputComponent* InputComponentForMenuBoxer;
	// clang-format on

	/** Where the finger is, as a share of the gesture; nothing when it is gone. */
	FPG2MenuTouchDelegate OnTouchDrag;
	FPG2MenuTouchDelegate OnTouchRelease;
	/** On the touch area. A finger that leaves it isn't heard of when it goes. */
	FSimpleDelegate OnTouchPress;

	/** Null when no menu shows a boxer. */
	static APG2BoxerMenu* GetInstance();
	static void SetInstance(APG2BoxerMenu* Boxer);

	UFUNCTION(BlueprintCallable)
	void CreateBoxerInputComponent();
	void ResetToInitialTransform();
	void MoveToPreFightPlace();
	/** One of his animations, by its name; afterwards he stands as before. */
	void PlayGesture(const TCHAR* AnimationName);
	/** Only fingers on the widget count; without one, those on the left half of the screen. */
	void SetTouchArea(bool bRestrict, const UWidget* Area);
	/** On the screen, while two fingers are on it. */
	TOptional<FVector2D> GetPinchCentre() const;

	void PlayIdle(EMenuBoxerIdleAnim NewIdle = EMenuBoxerIdleAnim::MBIA_IdleDefault);

	virtual void BeginPlay() override;
	virtual void EndPlay(const EEndPlayReason::Type Reason) override;
	virtual UInputComponent* CreatePlayerInputComponent() override;
	virtual void SetupPlayerInputComponent(UInputComponent* Input) override;

private:
	FVector InitialLocation;
	FRotator InitialRotation;
	TWeakObjectPtr<const UWidget> TouchArea;
	FTimerHandle GestureTimer;
	EMenuBoxerIdleAnim Idle = EMenuBoxerIdleAnim::MBIA_IdleDefault;
	bool bTouchBegan = false;
	bool bRestrictToTouchArea = false;

	float PlayMove(const TCHAR* AnimationName);
	void OnDragged(FVector Movement);
	void OnReleased();
	void OnPressed();
	bool IsFirstTouchMeant() const;
};
