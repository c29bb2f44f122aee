#pragma once

#include "Core/String.h"

/** The atlas item with the flag of a country, by its code of two letters. That of the United States for any other. */
FString GetCountryFlag(const FString& CountryCode);
