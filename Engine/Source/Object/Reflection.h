/*
 * Maps C++ types to the property objects that describe them, and wraps functions so that they can
 * be called through untyped pointers. NewPropertyOf picks the kind of property, and the Add
 * functions hand the results to the type being described, the same object that a registration
 * passes to its Describe. Registrations make their type on the first Get and return the same one
 * afterwards.
 */
#pragma once

#include "Core/Color.h"
#include "Core/Set.h"
#include "Core/Vector.h"
#include "Object/Cast.h"
#include "Object/DynamicDelegate.h"
#include "Object/Enum.h"
#include "Object/Function.h"
#include "Object/NewObject.h"
#include "Object/PropertyKinds.h"
#include "Object/ScriptInterface.h"
#include "Object/ScriptStruct.h"
#include "Object/SoftObjectPtr.h"
#include "Object/SubclassOf.h"
#include "Object/WeakObjectPtr.h"

// What the code written by the header tool is made of. The compiler works out the types; the tool only knows the names.

/** Structs of the core, which are reflected in CoreStructs.cpp. */
template <typename T>
inline constexpr bool bIsCoreStruct = false;
template <>
inline constexpr bool bIsCoreStruct<FVector> = true;
template <>
inline constexpr bool bIsCoreStruct<FVector2D> = true;
template <>
inline constexpr bool bIsCoreStruct<FIntPoint> = true;
template <>
inline constexpr bool bIsCoreStruct<FRotator> = true;
template <>
inline constexpr bool bIsCoreStruct<FColor> = true;
template <>
inline constexpr bool bIsCoreStruct<FLinearColor> = true;

template <typename T>
concept CReflectedStruct = bIsCoreStruct<T> || requires
{
	T::StaticStruct();
};

// True when T is an instance of Template. TArray<int32> is made from TArray, but a class derived
// from it isn't, since a specialization matches the exact type.
template <typename T, template <typename...> typename Template>
inline constexpr bool bIsMadeFrom = false;
template <template <typename...> typename Template, typename... Parameters>
inline constexpr bool bIsMadeFrom<Template<Parameters...>, Template> = true;

template <typename T, template <typename...> typename... Templates>
inline constexpr bool bIsMadeFromAny = (bIsMadeFrom<T, Templates> || ...);

template <typename T>
inline constexpr bool bIsDelegate =
	bIsMadeFromAny<T, TDelegate, TMulticastDelegate, TDynamicDelegate, TDynamicMulticastDelegate>;

template <typename T>
inline constexpr bool bIsContainer = bIsMadeFromAny<T, TArray, TMap, TSet> || std::is_array_v<T>;

// Gives null for structs and containers, even if they have an ==, and for types that can't be
// compared, so whoever uses the result must expect null.
template <typename T>
constexpr auto EqualityOf() -> bool (*)(const void*, const void*)
{
	if constexpr (CReflectedStruct<T> || bIsContainer<T>)
		return nullptr;
	else if constexpr (std::is_same_v<T, FText>)
		return [](const void* A, const void* B)
		{ return static_cast<const T*>(A)->EqualTo(*static_cast<const T*>(B)); };
	else if constexpr (std::is_same_v<T, FString>)
		return [](const void* A, const void* B) { return static_cast<const T*>(A)->Equals(*static_cast<const T*>(B)); };
	else if constexpr (requires(const T& Value) {
						   {
							   Value == Value
							   } -> std::convertible_to<bool>;
					   })
		return [](const void* A, const void* B) -> bool
		{ return *static_cast<const T*>(A) == *static_cast<const T*>(B); };
	else
		return nullptr;
}

// Lets code that has only a void pointer handle a T. Copying assigns, so the target must already
// hold a constructed value. A type without a default constructor is left unconstructed, and one
// that can't be assigned isn't copied.
template <typename T>
inline constexpr FValueOperations ValueOperations{sizeof(T),
	[](void* Memory)
	{
		if constexpr (std::is_default_constructible_v<T>)
			new (Memory) T();
	},
	[](void* Value) { std::destroy_at(static_cast<T*>(Value)); },
	[](void* Target, const void* Source)
	{
		// C++ can't assign one built-in array to another, so the elements are copied one by one.
		if constexpr (std::is_array_v<T>)
			std::copy(std::begin(*static_cast<const T*>(Source)), std::end(*static_cast<const T*>(Source)),
				std::begin(*static_cast<T*>(Target)));
		else if constexpr (std::is_copy_assignable_v<T>)
			*static_cast<T*>(Target) = *static_cast<const T*>(Source);
	},
	EqualityOf<T>()};

// The type inside a pointer or a template with one parameter: UObject* and TSubclassOf<UObject>
// both give UObject, while int32 gives void.
template <typename T>
struct TPropertyClass
{
	using Type = void;
};
template <typename T>
struct TPropertyClass<T*>
{
	using Type = T;
};
template <template <typename> typename Template, typename T>
struct TPropertyClass<Template<T>>
{
	using Type = T;
};

/** The kind of property that a C++ type calls for. Only a function's parameter may have a type that isn't reflected. */
template <typename T, bool bParameter = false>
FProperty* NewPropertyOf()
{
	const FTypeTag* Type = &TypeTag<T>;
	const FValueOperations* Operations = &ValueOperations<T>;
	const FTypeTag* Class = &TypeTag<typename TPropertyClass<T>::Type>;

	// The first match wins, so narrow cases stand before wide ones: bool is also arithmetic, and
	// UClass* is also a pointer. Containers ask for their elements' properties in turn: for
	// TMap<FName, TArray<float>> the key gets an FNameProperty and the value an array property,
	// which holds a TNumericProperty<float>.
	if constexpr (std::is_same_v<T, bool>)
		return new FBoolProperty(Type, Operations);
	else if constexpr (std::is_enum_v<T>)
		return new FEnumProperty(Type, Operations);
	else if constexpr (std::is_arithmetic_v<T>)
		return new TNumericProperty<T>(Type, Operations);
	else if constexpr (std::is_same_v<T, FString>)
		return new FStrProperty(Type, Operations);
	else if constexpr (std::is_same_v<T, FName>)
		return new FNameProperty(Type, Operations);
	else if constexpr (std::is_same_v<T, FText>)
		return new FTextProperty(Type, Operations);
	else if constexpr (std::is_same_v<T, UClass*>)
		return new FClassProperty(Type, Operations, &TypeTag<UObject>);
	else if constexpr (bIsMadeFrom<T, TSubclassOf>)
		return new FClassProperty(Type, Operations, Class);
	else if constexpr (std::is_pointer_v<T>)
		return new FObjectProperty(Type, Operations, Class);
	else if constexpr (bIsMadeFrom<T, TWeakObjectPtr>)
		return new FWeakObjectProperty(Type, Operations, Class);
	else if constexpr (bIsMadeFrom<T, TSoftObjectPtr> || bIsMadeFrom<T, TSoftClassPtr>)
		return new FSoftObjectProperty(Type, Operations, Class);
	else if constexpr (std::is_base_of_v<FSoftObjectPath, T>)
		return new FSoftPathProperty(Type, Operations);
	else if constexpr (bIsMadeFrom<T, TScriptInterface>)
		return new FInterfaceProperty(Type, Operations);
	else if constexpr (bIsMadeFrom<T, TArray>)
		return new TArrayProperty<T>(Type, Operations, NewPropertyOf<typename T::ElementType, bParameter>());
	else if constexpr (std::is_array_v<T>)
		return new TFixedArrayProperty<T>(Type, Operations, NewPropertyOf<std::remove_extent_t<T>, bParameter>());
	else if constexpr (bIsMadeFrom<T, TMap>)
	{
		using FKey = decltype(T::ElementType::Key);
		return new TMapProperty<T, FKey>(Type, Operations, NewPropertyOf<FKey, bParameter>(),
			NewPropertyOf<decltype(T::ElementType::Value), bParameter>());
	}
	else if constexpr (bIsMadeFrom<T, TSet>)
	{
		using FKey = typename TPropertyClass<T>::Type;
		return new TSetProperty<T, FKey>(Type, Operations, NewPropertyOf<FKey, bParameter>(), nullptr);
	}
	else if constexpr (bIsDelegate<T>)
		return new FDelegateProperty(Type, Operations);
	else if constexpr (CReflectedStruct<T>)
		return new FStructProperty(Type, Operations);
	else
	{
		// Fails the build only where a type that isn't a parameter gets this far. Containers pass
		// bParameter on, so a parameter may also be an array of such a type.
		static_assert(
			bParameter, "The type of this UPROPERTY isn't reflected: make it a USTRUCT, or leave the UPROPERTY out");
		return new FProperty(Type, Operations);
	}
}

template <typename T>
void AddProperty(UStruct& Owner, const TCHAR* Name, size_t Offset, EPropertyFlags Flags = CPF_None,
	std::initializer_list<UStruct::FMetaData> MetaData = {})
{
	// A const member would otherwise miss the exact comparisons in NewPropertyOf, since const bool
	// isn't the same type as bool.
	Owner.AddProperty(NewPropertyOf<std::remove_cv_t<T>>(), Name, Offset, Flags, MetaData);
}

/** Nobody can ask a bit field for its place, so this sets it in empty memory and looks where the bit went. */
template <typename T>
void AddBitField(UStruct& Owner, const TCHAR* Name, void (*Set)(T&), EPropertyFlags Flags = CPF_None,
	std::initializer_list<UStruct::FMetaData> MetaData = {})
{
	alignas(T) static uint8 Memory[sizeof(T)];
	// Calls for the same T share the memory, and a bit left from the last call could be found
	// first.
	std::memset(Memory, 0, sizeof(T));
	Set(reinterpret_cast<T&>(Memory));
	// Set must turn the bit on, or there is no byte to find. If byte 5 becomes 4, the property
	// gets offset 5 and mask 4.
	const uint8* Byte = std::find_if(Memory, Memory + sizeof(T), [](uint8 Value) { return Value != 0; });
	FBoolProperty* Property = new FBoolProperty(&TypeTag<bool>, &ValueOperations<bool>);
	Property->SetMask(*Byte);
	Owner.AddProperty(Property, Name, static_cast<size_t>(Byte - Memory), Flags, MetaData);
}

template <typename Class, typename Base>
void AddInterface(UClass& Type)
{
	if constexpr (CInterface<Base>)
	{
		// The address can't be null, because a cast keeps null as it is and the offset would come
		// out as 0. With Base 40 bytes into Class, address 16 becomes 56, and the offset is 40.
		Class* const Object = reinterpret_cast<Class*>(alignof(std::max_align_t));
		const size_t Offset = reinterpret_cast<uint8*>(static_cast<Base*>(Object)) - reinterpret_cast<uint8*>(Object);
		Type.AddInterface(Base::UClassType::StaticClass(), Offset);
	}
}

// Method is part of the type, so Call needs no state and fits a plain function pointer. A void
// Class stands for a function that takes no object.
template <auto Method, typename Class, typename Result, typename... Parameters>
struct TThunk
{
	// Each entry of Arguments must point to a value of the parameter's decayed type, such as an
	// FString for a const FString&. The method gets that very value, so it can write back through
	// a reference that isn't const. Object must really be a Class, as static_cast doesn't check.
	template <size_t... Indices>
	static Result CallWith(UObject* Object, void* const* Arguments, std::index_sequence<Indices...>)
	{
		if constexpr (std::is_void_v<Class>)
			return Method(*static_cast<std::decay_t<Parameters>*>(Arguments[Indices])...);
		else
			return (static_cast<Class*>(Object)->*Method)(
				*static_cast<std::decay_t<Parameters>*>(Arguments[Indices])...);
	}

	// The result is assigned to Out, which must already hold a constructed value. With a null Out
	// the call still happens and the result is dropped.
	static void Call(UObject* Object, void* const* Arguments, void* Out)
	{
		constexpr std::index_sequence_for<Parameters...> Indices;
		if constexpr (std::is_void_v<Result>)
			CallWith(Object, Arguments, Indices);
		else if (Out)
			*static_cast<std::decay_t<Result>*>(Out) = CallWith(Object, Arguments, Indices);
		else
			CallWith(Object, Arguments, Indices);
	}

	static UFunction* New(const TCHAR* Name, EFunctionFlags Flags)
	{
		FProperty* ResultProperty = nullptr;
		if constexpr (!std::is_void_v<Result>)
			ResultProperty = NewPropertyOf<std::decay_t<Result>, true>();
		return new UFunction(Name, Flags, &Call, {NewPropertyOf<std::decay_t<Parameters>, true>()...}, ResultProperty);
	}
};

template <auto Method, typename Class, typename Result, typename... Parameters>
UFunction* NewFunction(const TCHAR* Name, EFunctionFlags Flags, Result (Class::*)(Parameters...))
{
	return TThunk<Method, Class, Result, Parameters...>::New(Name, Flags);
}

template <auto Method, typename Class, typename Result, typename... Parameters>
UFunction* NewFunction(const TCHAR* Name, EFunctionFlags Flags, Result (Class::*)(Parameters...) const)
{
	return TThunk<Method, Class, Result, Parameters...>::New(Name, Flags);
}

// A static member function has an ordinary function pointer type, so it lands here, and its thunk
// ignores Object.
template <auto Method, typename Result, typename... Parameters>
UFunction* NewFunction(const TCHAR* Name, EFunctionFlags Flags, Result (*)(Parameters...))
{
	return TThunk<Method, void, Result, Parameters...>::New(Name, Flags | FUNC_Static);
}

template <auto Method>
void AddFunction(
	UClass& Owner, const TCHAR* Name, EFunctionFlags Flags, std::initializer_list<const TCHAR*> ParameterNames)
{
	// Method goes in twice: as a template argument for the thunk, and as a value from which the
	// overload and the parameter types are deduced.
	UFunction* Function = NewFunction<Method>(Name, Flags, Method);
	Function->NameParameters(ParameterNames);
	Owner.AddFunction(Function);
}

/** A class of C++, from which its UClass is made when somebody first asks for it. */
struct FClassRegistration
{
	const TCHAR* Module;
	const TCHAR* Name;
	const TCHAR* Config;
	EClassFlags Flags;
	UClass* (*GetSuper)();
	void (*Describe)(UClass& Class);
	void (*Construct)(void* Memory);
	size_t Size;
	// Set at the start of Make, so Get may hand out a class that is still being filled in.
	UClass* Class = nullptr;

	UClass* Get() { return Class ? Class : Make(); }

private:
	UClass* Make();
};

struct FStructRegistration
{
	const TCHAR* Module;
	const TCHAR* Name;
	UScriptStruct* (*GetSuper)();
	void (*Describe)(UScriptStruct& Struct);
	// The UScriptStruct keeps this pointer, so the operations must live as long as it does.
	const FValueOperations* Operations;
	UScriptStruct* Struct = nullptr;

	UScriptStruct* Get() { return Struct ? Struct : Make(); }

private:
	UScriptStruct* Make();
};

// Makes a new enum on each call and keeps no pointer for a later one, so the caller must hold on
// to the result.
UEnum* NewEnum(const TCHAR* Module, const TCHAR* Name, std::initializer_list<UEnum::FEntry> Entries);

/** Finds types by name and by tag, without making them all at the start. */
struct FReflectedType
{
	const TCHAR* Name;
	const FTypeTag* Tag;
	UObject* (*Get)();
};

template <typename T>
constexpr FReflectedType ReflectedType(const TCHAR* Name)
{
	return {Name, &TypeTag<T>, &TReflection<T>::Get};
}

// Constructing one enters its types into the table that FindReflectedType searches; it calls none
// of their Get functions.
struct FReflectedModule
{
	FReflectedModule(std::initializer_list<FReflectedType> Types);
};
