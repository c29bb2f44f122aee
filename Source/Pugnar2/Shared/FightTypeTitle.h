#pragma once

#include "Core/Text.h"

/** The title of a career stage for the kind of fight its configuration names. Empty for an unknown kind. */
FText FightTypeTitle(const FString& FightType);
