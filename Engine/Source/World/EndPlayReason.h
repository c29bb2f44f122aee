#pragma once

#include "Core/CoreTypes.h"

namespace EEndPlayReason
{
enum Type : uint8
{
	Destroyed,
	LevelTransition,
	Quit
};
}
