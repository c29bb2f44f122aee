#pragma once

#include "Core/Map.h"
#include "Core/String.h"

/** Somebody at a provider, with whatever that tells of him. */
struct FOnlineUser
{
	FString Id;
	FString Name;
	TMap<FString, FString> Attributes;

	FString GetAttribute(const TCHAR* Key) const { return Attributes.FindRef(Key); }
};
