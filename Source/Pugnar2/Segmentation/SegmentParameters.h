#pragma once

#include "Core/String.h"

class UPG2GameInstance;

/** Settings that may differ between groups of players. Their texts may be lists with "," between the elements. */
namespace SegmentParameters
{
FString GetText(const UPG2GameInstance* GameInstance, const FString& Key, const FString& Default = FString());
float GetFloat(const UPG2GameInstance* GameInstance, const FString& Key, float Default);
int32 GetInt(const UPG2GameInstance* GameInstance, const FString& Key, int32 Default);
/** One element. */
FString GetElement(
	const UPG2GameInstance* GameInstance, const FString& Key, int32 Index, const FString& Default = FString());
}
