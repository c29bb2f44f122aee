#pragma once

#include "Object/Cast.h"
#include "Object/Enum.h"

/** The UClass, UScriptStruct or UEnum of that C++ type, or null. */
UObject* FindReflectedType(const FTypeTag* Tag);
/** With or without its prefix letter: "UBoxer" or "Boxer". */
UObject* FindReflectedType(const FString& Name);

/** `FindType<UClass>(TEXT("Boxer"))`: a class, struct or enum by its name, or null. */
template <typename T>
T* FindType(const FString& Name)
{
	return Cast<T>(FindReflectedType(Name));
}

template <typename T>
UEnum* StaticEnum()
{
	static UEnum* const Enum = Cast<UEnum>(FindReflectedType(&TypeTag<T>));
	return Enum;
}
