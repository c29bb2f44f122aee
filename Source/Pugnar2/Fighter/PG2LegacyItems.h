#pragma once

#include "CoreMinimal.h"

/** What a new fighter wears; also what takes the place of clothes that no longer exist. */
inline constexpr const TCHAR* DefaultHairItemUID = TEXT("hair_16");
inline constexpr const TCHAR* DefaultGlovesItemUID = TEXT("normal_gloves_5");
inline constexpr const TCHAR* DefaultPantsItemUID = TEXT("normal_pants_5");
inline constexpr const TCHAR* DefaultShoesItemUID = TEXT("normal_shoes_5");

/** The item that took the place of a retired one; empty when nothing did. Any other item stays as it is. */
FString FixLegacyItemUID(const FString& ItemUID);
