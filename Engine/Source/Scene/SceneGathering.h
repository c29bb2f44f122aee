#pragma once

#include "Scene/SceneFrame.h"

class USkeletalMeshComponent;
class UWorld;

/** False for levels that are nothing but menus. */
bool HasScene(const UWorld& World);
/** Everything in the level that can be seen now. */
FSceneFrame GatherScene(const UWorld& World, const FMinimalViewInfo& View);
/** One body or piece of clothes, for pictures of single things. The component needn't be in a level. */
bool AddToScene(FSceneFrame& Frame, const USkeletalMeshComponent& Component);
