#pragma once

#include "Core/Input.h"
#include "Core/Set.h"
#include "Core/Vector.h"
#include "Object/DelegateMacros.h"
#include "Object/Object.h"
#include "Scene/SceneView.h"
#include "GameViewportClient.generated.h"

class APlayerController;
class FCameraFade;
class FTriangleCanvas;
class UCanvas;

DECLARE_MULTICAST_DELEGATE_OneParam(FViewportDrawnEvent, UCanvas*);

/** The picture that the host shows: fingers and keys come in through it, and the game is drawn into it. */
UCLASS()
class UGameViewportClient : public UObject
{
	GENERATED_BODY()

public:
	void SetViewportSize(const FVector2D& NewSize);
	void GetViewportSize(FVector2D& OutSize) const { OutSize = Size; }

	/** May come at any time; the game hears of it in the input step of the next frame. */
	void InputTouch(int32 FingerIndex, ETouchType::Type Type, const FVector2D& Location, float Force = 1.0f);
	void InputKey(const FKey& Key, EInputEvent Event);
	/** Of the mouse, in notches: up and away from the player is positive. What no widget takes becomes keys. */
	void InputWheel(const FVector2D& Location, float Notches);
	/** Where the wheel was turned last. */
	const FVector2D& GetWheelPosition() const { return WheelPosition; }
	/** What was typed, as letters. */
	void InputText(const FString& Text);
	void ProcessInput(APlayerController* Player);
	/** Something is about to cover the game: nothing new is pressed, and what is held can be let go. */
	void SetInputHeld(bool bHeld) { bInputHeld = bHeld; }
	/** A finger or the mouse's button is down. */
	bool IsTouched() const { return !Fingers.IsEmpty(); }
	/** Whether anything took the finger that was put down last. */
	bool WasTouchTaken() const { return bTouchTaken; }

	/** The level and its fade, then the HUD, then the widgets. */
	void Draw(UCanvas* Canvas, APlayerController* Player);
	/** For what the system shows above the game. */
	FViewportDrawnEvent OnDrawn;

private:
	struct FInput
	{
		/** None for a finger. */
		FKey Key;
		EInputEvent KeyEvent = IE_Pressed;
		int32 FingerIndex = 0;
		ETouchType::Type TouchType = ETouchType::Began;
		FVector2D Location;
		float Force = 0.0f;
		FString Text;
	};

	FVector2D Size;
	FVector2D WheelPosition;
	/** A fine wheel turns by less than a notch. */
	float WheelRest = 0.0f;
	TArray<FInput> Waiting;
	TSet<int32> Fingers;
	FSceneView Scene;
	bool bTouchTaken = false;
	bool bInputHeld = false;
	/** Fingers that came down meanwhile do nothing until they are lifted. */
	TSet<int32> HeldFingers;

	bool IsHeldBack(const FInput& Input);
	static bool PassToWidgets(const FInput& Input);
	static bool PassToPlayer(const FInput& Input, APlayerController& Player);
	static void DrawFade(FTriangleCanvas& Canvas, const FCameraFade& Fade);
};
