#pragma once

#include "CoreMinimal.h"

/**
 * Small values of one feature in one text, "Wins:3;Losses:1;", so that a feature can keep something with the player
 * without a member of its own. Keys ignore case. A value may hold ":" but is cut at ";".
 */
struct FKeyedRecord
{
	FString Text;

	FString Get(const FString& Key, const FString& Default = {}) const;
	/** The default also stands in for a value that isn't a number. */
	int32 GetInt(const FString& Key, int32 Default = 0) const;
	float GetFloat(const FString& Key, float Default = 0.0f) const;

	void Set(const FString& Key, const FString& Value);
	void SetInt(const FString& Key, int32 Value) { Set(Key, FString::FromInt(Value)); }
	void SetFloat(const FString& Key, float Value) { Set(Key, FString::SanitizeFloat(Value)); }

	void Remove(const FString& Key);
	void Clear() { Text.Empty(); }
};
