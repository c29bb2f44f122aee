#pragma once

#include "Scene/SceneFrame.h"

class UWorld;

/** False for levels that are nothing but menus. */
bool HasScene(const UWorld& World);
/** Everything in the level that can be seen now. */
FSceneFrame GatherScene(const UWorld& World, const FMinimalViewInfo& View);
