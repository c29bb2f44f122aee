#pragma once

#include "Object/Class.h"

/** Objects inherit the type from their interfaces, but are none themselves. */
template <typename T>
concept CInterface = requires
{
	typename T::UClassType;
}
&&!std::is_base_of_v<UObject, T>;

/** The object as a T, or null when it isn't one. */
template <typename T, typename From>
T* Cast(From* Object)
{
	if (!Object)
		return nullptr;
	if constexpr (CInterface<From>)
	{
		return Cast<T>(dynamic_cast<UObject*>(Object));
	}
	else
	{
		UObject* Base = const_cast<UObject*>(static_cast<const UObject*>(Object));
		if constexpr (CInterface<T>)
			return static_cast<T*>(Base->GetClass()->GetInterfaceAddress(Base, T::UClassType::StaticClass()));
		else if constexpr (std::is_same_v<T, UObject>)
			return Base;
		else
			return Base->IsA(T::StaticClass()) ? static_cast<T*>(Base) : nullptr;
	}
}

template <typename T, typename From>
const T* Cast(const From* Object)
{
	return Cast<T>(const_cast<From*>(Object));
}

/** Where anything but a T would be a fault of the program. */
template <typename T, typename From>
T* CastChecked(From* Object)
{
	T* Result = Cast<T>(Object);
	check(Result);
	return Result;
}
