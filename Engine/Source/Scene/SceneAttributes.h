#pragma once

#include "Core/CoreTypes.h"

/** What the scene's programs know of a vertex, by the numbers that their texts give it. */
enum ESceneAttribute : uint32
{
	SA_Position,
	SA_Normal,
	SA_Indices,
	SA_Shares,
	SA_Swelling,
	SA_Place,
	SA_Way
};
