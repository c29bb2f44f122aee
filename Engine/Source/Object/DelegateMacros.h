/*
 * Gives the game its words for declaring delegate types. Each macro is a plain alias for one of
 * four templates: TDelegate for one handler, TMulticastDelegate for many, and a dynamic form of
 * either. No new class is made, so two declarations with the same signature name the same type and
 * can be assigned to one another. The plain families take their argument types as an open list,
 * while the dynamic ones take pairs of type and name and keep the types.
 */
#pragma once

#include "Object/DynamicDelegate.h"

// How the game names its events.

#define DECLARE_DELEGATE(Name) using Name = TDelegate<void()>;
// DECLARE_DELEGATE_OneParam(FOnCount, int32) becomes using FOnCount = TDelegate<void(int32)>. The
// open list also lets a type with a comma through: TMap<FName, int32> is split in two by the
// preprocessor and put together again by __VA_ARGS__.
#define DECLARE_DELEGATE_OneParam(Name, ...) using Name = TDelegate<void(__VA_ARGS__)>;
// The expansion is the same for every count, so the number in the name isn't compared with the
// list. Keep the two in step by hand.
#define DECLARE_DELEGATE_TwoParams(Name, ...) using Name = TDelegate<void(__VA_ARGS__)>;
// An argument declared by value, such as FString, is copied when Execute is called and then handed
// to the binding by reference. A handler that takes it by value makes a copy of its own.
#define DECLARE_DELEGATE_ThreeParams(Name, ...) using Name = TDelegate<void(__VA_ARGS__)>;
#define DECLARE_DELEGATE_FourParams(Name, ...) using Name = TDelegate<void(__VA_ARGS__)>;
#define DECLARE_DELEGATE_FiveParams(Name, ...) using Name = TDelegate<void(__VA_ARGS__)>;
#define DECLARE_DELEGATE_SixParams(Name, ...) using Name = TDelegate<void(__VA_ARGS__)>;
#define DECLARE_DELEGATE_SevenParams(Name, ...) using Name = TDelegate<void(__VA_ARGS__)>;
// A ninth parameter would need just one more line of this shape.
#define DECLARE_DELEGATE_EightParams(Name, ...) using Name = TDelegate<void(__VA_ARGS__)>;

// Result is a single macro parameter, so a type with a bare comma, such as TMap<FName, int32>,
// needs an alias first. With CreateUFunction the answer starts as Result{}, so the type must then
// be default constructible.
#define DECLARE_DELEGATE_RetVal(Result, Name) using Name = TDelegate<Result()>;
// To get the result, call Execute, which requires a bound handler. ExecuteIfBound only says
// whether one was called.
#define DECLARE_DELEGATE_RetVal_OneParam(Result, Name, ...) using Name = TDelegate<Result(__VA_ARGS__)>;
#define DECLARE_DELEGATE_RetVal_TwoParams(Result, Name, ...) using Name = TDelegate<Result(__VA_ARGS__)>;
#define DECLARE_DELEGATE_RetVal_ThreeParams(Result, Name, ...) using Name = TDelegate<Result(__VA_ARGS__)>;
#define DECLARE_DELEGATE_RetVal_FourParams(Result, Name, ...) using Name = TDelegate<Result(__VA_ARGS__)>;
#define DECLARE_DELEGATE_RetVal_FiveParams(Result, Name, ...) using Name = TDelegate<Result(__VA_ARGS__)>;
#define DECLARE_DELEGATE_RetVal_SixParams(Result, Name, ...) using Name = TDelegate<Result(__VA_ARGS__)>;
#define DECLARE_DELEGATE_RetVal_SevenParams(Result, Name, ...) using Name = TDelegate<Result(__VA_ARGS__)>;
#define DECLARE_DELEGATE_RetVal_EightParams(Result, Name, ...) using Name = TDelegate<Result(__VA_ARGS__)>;

// There is no RetVal form for these, since several handlers would give several answers.
#define DECLARE_MULTICAST_DELEGATE(Name) using Name = TMulticastDelegate<void()>;
#define DECLARE_MULTICAST_DELEGATE_OneParam(Name, ...) using Name = TMulticastDelegate<void(__VA_ARGS__)>;
#define DECLARE_MULTICAST_DELEGATE_TwoParams(Name, ...) using Name = TMulticastDelegate<void(__VA_ARGS__)>;
#define DECLARE_MULTICAST_DELEGATE_ThreeParams(Name, ...) using Name = TMulticastDelegate<void(__VA_ARGS__)>;
#define DECLARE_MULTICAST_DELEGATE_FourParams(Name, ...) using Name = TMulticastDelegate<void(__VA_ARGS__)>;
#define DECLARE_MULTICAST_DELEGATE_FiveParams(Name, ...) using Name = TMulticastDelegate<void(__VA_ARGS__)>;
#define DECLARE_MULTICAST_DELEGATE_SixParams(Name, ...) using Name = TMulticastDelegate<void(__VA_ARGS__)>;
#define DECLARE_MULTICAST_DELEGATE_SevenParams(Name, ...) using Name = TMulticastDelegate<void(__VA_ARGS__)>;
#define DECLARE_MULTICAST_DELEGATE_EightParams(Name, ...) using Name = TMulticastDelegate<void(__VA_ARGS__)>;

// Owner is taken but not used. The type is the one that DECLARE_MULTICAST_DELEGATE gives, and
// nothing is reserved for the owning class.
#define DECLARE_EVENT(Owner, Name) using Name = TMulticastDelegate<void()>;
// DECLARE_EVENT_OneParam(UShop, FOnSold, int32) becomes TMulticastDelegate<void(int32)>, with no
// trace of UShop.
#define DECLARE_EVENT_OneParam(Owner, Name, ...) using Name = TMulticastDelegate<void(__VA_ARGS__)>;
#define DECLARE_EVENT_TwoParams(Owner, Name, ...) using Name = TMulticastDelegate<void(__VA_ARGS__)>;
#define DECLARE_EVENT_ThreeParams(Owner, Name, ...) using Name = TMulticastDelegate<void(__VA_ARGS__)>;
#define DECLARE_EVENT_FourParams(Owner, Name, ...) using Name = TMulticastDelegate<void(__VA_ARGS__)>;
#define DECLARE_EVENT_FiveParams(Owner, Name, ...) using Name = TMulticastDelegate<void(__VA_ARGS__)>;
#define DECLARE_EVENT_SixParams(Owner, Name, ...) using Name = TMulticastDelegate<void(__VA_ARGS__)>;
#define DECLARE_EVENT_SevenParams(Owner, Name, ...) using Name = TMulticastDelegate<void(__VA_ARGS__)>;
#define DECLARE_EVENT_EightParams(Owner, Name, ...) using Name = TMulticastDelegate<void(__VA_ARGS__)>;

// Dynamic ones also name their parameters.

#define DECLARE_DYNAMIC_DELEGATE(Name) using Name = TDynamicDelegate<void()>;
// N1 is dropped and serves only the reader. As T1 is a macro parameter of its own, a type with a
// bare comma would shift everything after it and needs an alias.
#define DECLARE_DYNAMIC_DELEGATE_OneParam(Name, T1, N1) using Name = TDynamicDelegate<void(T1)>;
// DECLARE_DYNAMIC_DELEGATE_TwoParams(FOnHit, float, Damage, int32, Count) becomes
// TDynamicDelegate<void(float, int32)>. Here the count is enforced: any number of macro arguments
// but five fails to compile.
#define DECLARE_DYNAMIC_DELEGATE_TwoParams(Name, T1, N1, T2, N2) using Name = TDynamicDelegate<void(T1, T2)>;
#define DECLARE_DYNAMIC_DELEGATE_ThreeParams(Name, T1, N1, T2, N2, T3, N3) \
	using Name = TDynamicDelegate<void(T1, T2, T3)>;
#define DECLARE_DYNAMIC_DELEGATE_FourParams(Name, T1, N1, T2, N2, T3, N3, T4, N4) \
	using Name = TDynamicDelegate<void(T1, T2, T3, T4)>;
#define DECLARE_DYNAMIC_DELEGATE_FiveParams(Name, T1, N1, T2, N2, T3, N3, T4, N4, T5, N5) \
	using Name = TDynamicDelegate<void(T1, T2, T3, T4, T5)>;
#define DECLARE_DYNAMIC_DELEGATE_SixParams(Name, T1, N1, T2, N2, T3, N3, T4, N4, T5, N5, T6, N6) \
	using Name = TDynamicDelegate<void(T1, T2, T3, T4, T5, T6)>;
#define DECLARE_DYNAMIC_DELEGATE_SevenParams(Name, T1, N1, T2, N2, T3, N3, T4, N4, T5, N5, T6, N6, T7, N7) \
	using Name = TDynamicDelegate<void(T1, T2, T3, T4, T5, T6, T7)>;
// Seventeen macro arguments: the name and eight pairs.
#define DECLARE_DYNAMIC_DELEGATE_EightParams(Name, T1, N1, T2, N2, T3, N3, T4, N4, T5, N5, T6, N6, T7, N7, T8, N8) \
	using Name = TDynamicDelegate<void(T1, T2, T3, T4, T5, T6, T7, T8)>;

#define DECLARE_DYNAMIC_DELEGATE_RetVal(Result, Name) using Name = TDynamicDelegate<Result()>;
// DECLARE_DYNAMIC_DELEGATE_RetVal_OneParam(bool, FCanBuy, int32, Price) becomes
// TDynamicDelegate<bool(int32)>. As in the plain family, the result comes before the name.
#define DECLARE_DYNAMIC_DELEGATE_RetVal_OneParam(Result, Name, T1, N1) using Name = TDynamicDelegate<Result(T1)>;
#define DECLARE_DYNAMIC_DELEGATE_RetVal_TwoParams(Result, Name, T1, N1, T2, N2) \
	using Name = TDynamicDelegate<Result(T1, T2)>;
#define DECLARE_DYNAMIC_DELEGATE_RetVal_ThreeParams(Result, Name, T1, N1, T2, N2, T3, N3) \
	using Name = TDynamicDelegate<Result(T1, T2, T3)>;
#define DECLARE_DYNAMIC_DELEGATE_RetVal_FourParams(Result, Name, T1, N1, T2, N2, T3, N3, T4, N4) \
	using Name = TDynamicDelegate<Result(T1, T2, T3, T4)>;
#define DECLARE_DYNAMIC_DELEGATE_RetVal_FiveParams(Result, Name, T1, N1, T2, N2, T3, N3, T4, N4, T5, N5) \
	using Name = TDynamicDelegate<Result(T1, T2, T3, T4, T5)>;
#define DECLARE_DYNAMIC_DELEGATE_RetVal_SixParams(Result, Name, T1, N1, T2, N2, T3, N3, T4, N4, T5, N5, T6, N6) \
	using Name = TDynamicDelegate<Result(T1, T2, T3, T4, T5, T6)>;
#define DECLARE_DYNAMIC_DELEGATE_RetVal_SevenParams( \
	Result, Name, T1, N1, T2, N2, T3, N3, T4, N4, T5, N5, T6, N6, T7, N7) \
	using Name = TDynamicDelegate<Result(T1, T2, T3, T4, T5, T6, T7)>;
// Eighteen macro arguments: the result, the name and eight pairs.
#define DECLARE_DYNAMIC_DELEGATE_RetVal_EightParams( \
	Result, Name, T1, N1, T2, N2, T3, N3, T4, N4, T5, N5, T6, N6, T7, N7, T8, N8) \
	using Name = TDynamicDelegate<Result(T1, T2, T3, T4, T5, T6, T7, T8)>;

// Without a result too, for the same reason as the plain multicast ones.
#define DECLARE_DYNAMIC_MULTICAST_DELEGATE(Name) using Name = TDynamicMulticastDelegate<void()>;
// Parameter names aren't part of the type, so two declarations that differ only in them can't tell
// two overloads apart.
#define DECLARE_DYNAMIC_MULTICAST_DELEGATE_OneParam(Name, T1, N1) using Name = TDynamicMulticastDelegate<void(T1)>;
#define DECLARE_DYNAMIC_MULTICAST_DELEGATE_TwoParams(Name, T1, N1, T2, N2) \
	using Name = TDynamicMulticastDelegate<void(T1, T2)>;
#define DECLARE_DYNAMIC_MULTICAST_DELEGATE_ThreeParams(Name, T1, N1, T2, N2, T3, N3) \
	using Name = TDynamicMulticastDelegate<void(T1, T2, T3)>;
#define DECLARE_DYNAMIC_MULTICAST_DELEGATE_FourParams(Name, T1, N1, T2, N2, T3, N3, T4, N4) \
	using Name = TDynamicMulticastDelegate<void(T1, T2, T3, T4)>;
#define DECLARE_DYNAMIC_MULTICAST_DELEGATE_FiveParams(Name, T1, N1, T2, N2, T3, N3, T4, N4, T5, N5) \
	using Name = TDynamicMulticastDelegate<void(T1, T2, T3, T4, T5)>;
#define DECLARE_DYNAMIC_MULTICAST_DELEGATE_SixParams(Name, T1, N1, T2, N2, T3, N3, T4, N4, T5, N5, T6, N6) \
	using Name = TDynamicMulticastDelegate<void(T1, T2, T3, T4, T5, T6)>;
#define DECLARE_DYNAMIC_MULTICAST_DELEGATE_SevenParams(Name, T1, N1, T2, N2, T3, N3, T4, N4, T5, N5, T6, N6, T7, N7) \
	using Name = TDynamicMulticastDelegate<void(T1, T2, T3, T4, T5, T6, T7)>;
// The order within a pair matters: a name given before its type would land in the signature, where
// a type is expected.
#define DECLARE_DYNAMIC_MULTICAST_DELEGATE_EightParams( \
	Name, T1, N1, T2, N2, T3, N3, T4, N4, T5, N5, T6, N6, T7, N7, T8, N8) \
	using Name = TDynamicMulticastDelegate<void(T1, T2, T3, T4, T5, T6, T7, T8)>;
