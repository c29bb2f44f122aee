#pragma once

#include "Core/Input.h"
#include "Core/Set.h"
#include "Object/Delegate.h"
#include "World/ActorComponent.h"
#include "InputComponent.generated.h"

/** What happens when a key with that action is pressed or released. */
struct FInputActionBinding
{
	FName ActionName;
	EInputEvent KeyEvent = IE_Pressed;
	FSimpleDelegate ActionDelegate;
};

/** Hears how far the keys of an axis are pushed, from -1 to 1. */
struct FInputAxisBinding
{
	FName AxisName;
	TDelegate<void(float)> AxisDelegate;
	float AxisValue = 0.0f;
};

/**
 * Turns keys into the named actions and axes of a pawn. `Input.ini` says which key is which:
 *
 *     [/Script/Engine.InputSettings]
 *     +ActionMappings=SpaceBar:Jump
 *     +AxisMappings=A:Turn:-1
 */
UCLASS()
class UInputComponent : public UActorComponent
{
	GENERATED_BODY()

public:
	const TArray<FInputActionBinding>& GetActionBindings() const { return ActionBindings; }

	void BindAction(const FName& ActionName, EInputEvent Event, const FSimpleDelegate& Handler)
	{
		ActionBindings.Add({ActionName, Event, Handler});
	}
	void BindAxis(const FName& AxisName, const TDelegate<void(float)>& Handler)
	{
		AxisBindings.Add({AxisName, Handler});
	}
	void ClearBindings();

	/** Runs the first handler of that action. False without one. */
	bool RunAction(const FString& ActionName, EInputEvent Event) const;
	/** False for a key that means nothing here. */
	bool InputKey(const FKey& Key, EInputEvent Event);
	/** Once a frame: an axis is heard of while it is pushed, and once more when it is let go. */
	void TickAxes();

private:
	TArray<FInputActionBinding> ActionBindings;
	TArray<FInputAxisBinding> AxisBindings;
	TSet<FKey> HeldKeys;
};
