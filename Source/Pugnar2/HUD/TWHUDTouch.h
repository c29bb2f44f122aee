#pragma once

#include "Core/Input.h"
#include "CoreMinimal.h"

class UTWHUDObject;

/** A finger on the screen and the HUD object that it holds. Positions are in pixels of the screen. */
struct FFocusHandle
{
	/** The finger; -1 while the record is free. */
	int32 TouchIndex = INDEX_NONE;
	/** Null once it has lost the finger. */
	TWeakObjectPtr<UTWHUDObject> Object;
	FVector2D Position;
	FVector2D StartPosition;
	/** How long the latest frame lasted. */
	float DeltaSeconds = 0.0f;
};

enum class ETouchRouting : uint8
{
	/** In fights: what the finger leaves has lost it. */
	Direct,
	/** In menus: only where it has come down the finger presses something. */
	Menu
};

/**
 * Decides which HUD object hears of a finger. There is one finger at a time, unless what was touched last shares its
 * touch. When any finger goes, the next one may come: so a thumb finds the stick again while the other holds a button.
 */
class FTouchRouter
{
public:
	/** False when nobody used the touch. */
	bool Handle(
		UTWHUDObject& Root, ETouchRouting Routing, int32 TouchIndex, ETouchType::Type Type, const FVector2D& Location);
	/** Of all buttons. */
	void LetGo();
	/** Once a frame: the fingers still rest on what they hold. */
	void Hold(float DeltaSeconds);
	/** Whom a finger there would touch. */
	UTWHUDObject* FindTarget(UTWHUDObject& Root, const FVector2D& Location) const;

	/** While a tutorial shows the way, only these can be touched, with everything below them. */
	TArray<TWeakObjectPtr<UTWHUDObject>> Allowed;
	/** No tutorial locks them. */
	TWeakObjectPtr<UTWHUDObject> Popups;
	void Restrict(UTWHUDObject* Screen) { Restricting = Screen; }
	void Free(const UTWHUDObject* Screen);
	/** A tutorial has locked it, and all that is in it. */
	bool IsLocked(const UTWHUDObject* Object) const;

private:
	static constexpr int32 MaxTouches = 10;
	FFocusHandle Touches[MaxTouches];
	/** Null once a finger has gone since. */
	TWeakObjectPtr<UTWHUDObject> LastTouched;
	/** The screen whose tutorial shows the way. */
	TWeakObjectPtr<UTWHUDObject> Restricting;

	bool IsRestricted() const;
	bool IsAllowed(const UTWHUDObject* Object) const;
	FFocusHandle* Find(int32 TouchIndex);
	bool IsHeld(const UTWHUDObject* Object) const;

	bool Begin(UTWHUDObject& Root, ETouchRouting Routing, int32 TouchIndex, const FVector2D& Location);
	bool Move(UTWHUDObject& Root, ETouchRouting Routing, FFocusHandle& Touch, const FVector2D& Location);
	bool End(UTWHUDObject& Root, ETouchRouting Routing, FFocusHandle& Touch, const FVector2D& Location);
};
