#include "HUD/TWHUDTouch.h"

#include "HUD/TWHUDObject.h"

namespace
{
bool KeepsTouch(const UTWHUDObject* Object)
{
	return Object && (Object->bKeepsTouch || Object->bSharesTouch);
}
}

bool FTouchRouter::Handle(
	UTWHUDObject& Root, ETouchRouting Routing, int32 TouchIndex, ETouchType::Type Type, const FVector2D& Location)
{
	if (Type == ETouchType::Began)
		return Begin(Root, Routing, TouchIndex, Location);
	FFocusHandle* Touch = Find(TouchIndex);
	if (!Touch)
		return false;
	if (Type == ETouchType::Moved)
		return Move(Root, Routing, *Touch, Location);
	return Type == ETouchType::Ended && End(Root, Routing, *Touch, Location);
}

bool FTouchRouter::Begin(UTWHUDObject& Root, ETouchRouting Routing, int32 TouchIndex, const FVector2D& Location)
{
	// Menus swallow further fingers; in a fight they may still be for the boxer.
	if (LastTouched && !LastTouched->bSharesTouch)
		return Routing == ETouchRouting::Menu;
	if (Find(TouchIndex))
		return true;
	FFocusHandle* Touch = Find(INDEX_NONE);
	UTWHUDObject* Target = FindTarget(Root, Location);
	if (!Touch || !Target)
		return false;
	if (Routing == ETouchRouting::Menu && IsHeld(Target))
		return true;

	*Touch = {TouchIndex, Target, Location, Location};
	LastTouched = Target;
	Target->OnTouchBegan(*Touch);
	return true;
}

bool FTouchRouter::Move(UTWHUDObject& Root, ETouchRouting Routing, FFocusHandle& Touch, const FVector2D& Location)
{
	UTWHUDObject* Held = Touch.Object.Get();
	if (Held && (KeepsTouch(Held) || Held == FindTarget(Root, Location)))
	{
		Touch.Position = Location;
		Held->OnTouchMoved(Touch);
		return true;
	}

	if (Routing == ETouchRouting::Menu)
	{
		// Whoever pulls at a town on a map pulls at the map.
		UTWHUDObject* Ground = Held ? FindTarget(Root, Location) : nullptr;
		if (KeepsTouch(Ground) && Ground->HasDescendant(Held))
		{
			Held->OnTouchCancelled(Touch);
			Touch.Object = LastTouched = Ground;
			return Move(Root, Routing, Touch, Location);
		}
		// The finger may come back. What else it slides over meanwhile hears nothing: who slides from NO to YES hasn't
		// said it.
		return true;
	}
	if (!Held)
		return false;
	Touch.Object.Reset();
	LastTouched.Reset();
	Held->OnTouchCancelled(Touch);
	return false;
}

bool FTouchRouter::End(UTWHUDObject& Root, ETouchRouting Routing, FFocusHandle& Touch, const FVector2D& Location)
{
	// A quick finger jumps to its last place. In a fight that doesn't cost it the button.
	if (Location != Touch.Position && (Routing == ETouchRouting::Menu || KeepsTouch(Touch.Object.Get())))
		Move(Root, Routing, Touch, Location);

	const FFocusHandle Ended = Touch;
	Touch = {};
	UTWHUDObject* Held = Ended.Object.Get();
	if (!Held)
		return Routing == ETouchRouting::Menu;
	LastTouched.Reset();
	// The menu that the finger was in may be closed by now.
	const bool bThere =
		Routing == ETouchRouting::Direct ? Held->IsInputEnabledInTree() : FindTarget(Root, Location) == Held;
	if (bThere || KeepsTouch(Held))
		Held->OnTouchEnded(Ended);
	else
		Held->OnTouchCancelled(Ended);
	return true;
}

void FTouchRouter::LetGo()
{
	for (FFocusHandle& Touch : Touches)
	{
		UTWHUDObject* Held = Touch.Object.Get();
		if (!Held || Held->bSharesTouch)
			continue;
		Touch.Object.Reset();
		LastTouched.Reset();
		Held->OnTouchCancelled(Touch);
	}
}

void FTouchRouter::Hold(float DeltaSeconds)
{
	for (FFocusHandle& Touch : Touches)
	{
		UTWHUDObject* Held = Touch.Object.Get();
		if (!Held || !Held->IsInputEnabledInTree())
			continue;
		Touch.DeltaSeconds = DeltaSeconds;
		Held->OnTouchHeld(Touch);
	}
}

UTWHUDObject* FTouchRouter::FindTarget(UTWHUDObject& Root, const FVector2D& Location) const
{
	UTWHUDObject* Target = Root.bInputEnabled ? Root.FindTouchTarget(Location) : nullptr;
	return IsAllowed(Target) ? Target : nullptr;
}

void FTouchRouter::Free(const UTWHUDObject* Screen)
{
	if (Restricting == Screen)
		Restricting.Reset();
}

bool FTouchRouter::IsRestricted() const
{
	return Restricting && Restricting->bActive && Restricting->AreAncestorsEnabled();
}

bool FTouchRouter::IsAllowed(const UTWHUDObject* Object) const
{
	return !IsRestricted() || (Popups && Popups->HasDescendant(Object))
		|| Allowed.ContainsByPredicate([Object](const TWeakObjectPtr<UTWHUDObject>& Known)
			{ return Known && (Known == Object || Known->HasDescendant(Object)); });
}

bool FTouchRouter::IsLocked(const UTWHUDObject* Object) const
{
	return !IsAllowed(Object)
		&& !Allowed.ContainsByPredicate([Object](const TWeakObjectPtr<UTWHUDObject>& Known)
			{ return Known && Object->HasDescendant(Known.Get()); });
}

FFocusHandle* FTouchRouter::Find(int32 TouchIndex)
{
	for (FFocusHandle& Touch : Touches)
	{
		if (Touch.TouchIndex == TouchIndex)
			return &Touch;
	}
	return nullptr;
}

bool FTouchRouter::IsHeld(const UTWHUDObject* Object) const
{
	for (const FFocusHandle& Touch : Touches)
	{
		if (Touch.Object == Object)
			return true;
	}
	return false;
}
