#include "HUD/TWHUDObject.h"

#include "Core/OnScreenMessages.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDAssets.h"

void UTWHUDObject::LoadResourcesInSubtree(UTWHUDObject* Object, bool bImmediate)
{
	Object->LoadResources(bImmediate);
	for (UTWHUDObject* Child : Object->Children)
		LoadResourcesInSubtree(Child, bImmediate);
}

bool UTWHUDObject::AreAllChildrenReady() const
{
	return !Children.ContainsByPredicate(
		[](const UTWHUDObject* Child) { return Child->IsContentPending() || !Child->AreAllChildrenReady(); });
}

void UTWHUDObject::SetHideLevel(int32 Level)
{
	if (Level == HideLevel)
		return;
	HideLevel = Level;
	PropagateHideLevel(Parent ? Parent->GetAccumulatedHideLevel() : 0);
}

void UTWHUDObject::SetKeepLevel(int32 Level)
{
	KeepLevel = Level;
	UpdateResourcesWanted(GetAccumulatedHideLevel());
}

int32 UTWHUDObject::GetAccumulatedHideLevel() const
{
	return HideLevel + (Parent ? Parent->GetAccumulatedHideLevel() : 0);
}

void UTWHUDObject::PropagateHideLevel(int32 ParentSum)
{
	const int32 Sum = ParentSum + HideLevel;
	for (UTWHUDObject* Child : Children)
	{
		if (IsValid(Child))
			Child->PropagateHideLevel(Sum);
	}
	UpdateResourcesWanted(Sum);
}

void UTWHUDObject::UpdateResourcesWanted(int32 HideSum)
{
	const bool bWanted = HideSum <= KeepLevel;
	if (bWanted == bResourcesWanted)
		return;
	bResourcesWanted = bWanted;
	if (bWanted)
		LoadResources(true);
	else
		ReleaseResources();
}
