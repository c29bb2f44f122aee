#pragma once

#include "Core/Array.h"

class UClass;

/** Every class of the program that derives from this one, and that one as well. Classes are made when first asked for,
 * so that an iterator over objects doesn't meet them all. */
TArray<UClass*> GetDerivedClasses(const UClass* Base);
