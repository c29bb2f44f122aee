#pragma once

#include "Object/ObjectMacros.h"
#include "VolumeClass.generated.h"

/** Songs whose volume is set together. */
UENUM()
enum class EVolumeClass : uint8
{
	VolumeMusic,
	VolumeSFX,
	VolumeAmbient
};
