#pragma once

#include "Core/Name.h"

/** What a finger on the screen does. The mouse is finger 0. */
namespace ETouchType
{
enum Type : uint8
{
	Began,
	Moved,
	Stationary,
	ForceChanged,
	FirstMove,
	Ended
};
}

enum EInputEvent : uint8
{
	IE_Pressed,
	IE_Released,
	/** Goes on while the key or finger is down. */
	IE_Repeat
};

/** A key by its name, such as "A", "F1", "Enter" or "Escape". */
using FKey = FName;

struct EKeys
{
	/** The back key of a phone; Escape on a keyboard is the same. */
	static inline const FKey Android_Back{TEXT("Android_Back")};
	static inline const FKey Enter{TEXT("Enter")};
	static inline const FKey BackSpace{TEXT("BackSpace")};
	/** The mouse wheel: pressed once for each notch. */
	static inline const FKey MouseScrollUp{TEXT("MouseScrollUp")};
	static inline const FKey MouseScrollDown{TEXT("MouseScrollDown")};
};
