#pragma once

#include "Core/CoreTypes.h"

class USoundBase;

/** The sounds that all screens share, by the names of their assets (`Content/HUD/Interface.table`). */
namespace InterfaceSound
{
/** Null for an unknown one, and without a HUD. */
USoundBase* Find(const TCHAR* Name);
void Play(const TCHAR* Name);
}
