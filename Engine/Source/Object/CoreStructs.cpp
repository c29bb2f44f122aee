/*
 * Describes the core's vector, rotator and colour structs to reflection by hand. For each of them
 * CORE_STRUCT specialises TReflection with a registration and a function that adds the members by
 * type, name and offset. The table at the end lists the same types by name.
 */
#include "Object/Reflection.h"
#include "Object/ScriptStruct.h"

// The header tool doesn't read the core's headers, because those know nothing of reflection.

#define MEMBER(Name) AddProperty<decltype(T::Name)>(Struct, TEXT(#Name), offsetof(T, Name))

// MEMBER works only in here, since it needs T and Struct. The commas between members become comma
// operators, so they are added from left to right.
#define CORE_STRUCT(Type, ...) \
	template <> \
	struct TReflection<Type> \
	{ \
		using T = Type; \
		static void Describe(UScriptStruct& Struct) { __VA_ARGS__; } \
		inline static constinit FStructRegistration Registration{ \
			TEXT("Core"), TEXT(#Type), nullptr, &Describe, &ValueOperations<T>}; \
		static UObject* Get() { return Registration.Get(); } \
	};

// A new struct needs a line here and one in the table.
CORE_STRUCT(FVector, MEMBER(X), MEMBER(Y), MEMBER(Z))
CORE_STRUCT(FVector2D, MEMBER(X), MEMBER(Y))
CORE_STRUCT(FIntPoint, MEMBER(X), MEMBER(Y))
CORE_STRUCT(FRotator, MEMBER(Pitch), MEMBER(Yaw), MEMBER(Roll))
CORE_STRUCT(FColor, MEMBER(R), MEMBER(G), MEMBER(B), MEMBER(A))
CORE_STRUCT(FLinearColor, MEMBER(R), MEMBER(G), MEMBER(B), MEMBER(A))

static const FReflectedModule Types({
	ReflectedType<FVector>(TEXT("FVector")),
	ReflectedType<FVector2D>(TEXT("FVector2D")),
	ReflectedType<FIntPoint>(TEXT("FIntPoint")),
	ReflectedType<FRotator>(TEXT("FRotator")),
	ReflectedType<FColor>(TEXT("FColor")),
	ReflectedType<FLinearColor>(TEXT("FLinearColor")),
});
