/*
 * Gives the rest of the code its basic vocabulary: integer types of fixed size, wide text
 * literals, checks, moving and forwarding, and helpers for flags. The checks come in two kinds:
 * check and its relatives end the program, while ensure reports, goes on and yields a bool to
 * branch on.
 */
#pragma once

#include <cassert>
#include <cstddef>
#include <cstdint>
#include <cstring>
#include <new>
#include <type_traits>
#include <utility>

using int8 = std::int8_t;
using int16 = std::int16_t;
using int32 = std::int32_t;
using int64 = std::int64_t;
using uint8 = std::uint8_t;
using uint16 = std::uint16_t;
using uint32 = std::uint32_t;
using uint64 = std::uint64_t;

using ANSICHAR = char;
using TCHAR = wchar_t;

#define TEXT_JOIN(Literal) L##Literal
/* The extra step lets a macro argument expand before L is put in front: TEXT(__FILE__) becomes a
   wide file name instead of L__FILE__. */
#define TEXT(Literal) TEXT_JOIN(Literal)

#define FORCEINLINE inline __attribute__((always_inline))
#define FORCENOINLINE __attribute__((noinline))

inline constexpr int32 INDEX_NONE = -1;
inline constexpr int32 MAX_int32 = INT32_MAX;
inline constexpr int32 MIN_int32 = INT32_MIN;
inline constexpr int64 MAX_int64 = INT64_MAX;
inline constexpr int64 MIN_int64 = INT64_MIN;
inline constexpr uint8 MAX_uint8 = UINT8_MAX;
inline constexpr uint16 MAX_uint16 = UINT16_MAX;
inline constexpr uint32 MAX_uint32 = UINT32_MAX;
inline constexpr uint64 MAX_uint64 = UINT64_MAX;
inline constexpr float MAX_FLT = 3.402823466e+38f;

enum EForceInit { ForceInit, ForceInitToZero };

/** Reports a broken assumption of the program itself and ends it. */
[[noreturn]] void CheckFailed(const char* Expression, const char* File, int Line);
/** Reports a broken assumption once for each place and goes on. Always false. */
bool EnsureFailed(const char* Expression, const char* File, int Line);

/* The expression is evaluated in every build, so it may have effects that the program needs. A
   comma outside round brackets splits the argument, so a template with two parameters needs
   brackets of its own. */
#define check(Expression) ((Expression) ? (void)0 : CheckFailed(#Expression, __FILE__, __LINE__))
/* The message and its arguments are dropped unevaluated, so they must have no needed effects. */
#define checkf(Expression, ...) check(Expression)
#define verify(Expression) check(Expression)
/* Gives true or false, so it can stand in a condition: `if (!ensure(Pointer)) return;`. */
#define ensure(Expression) ((Expression) || EnsureFailed(#Expression, __FILE__, __LINE__))
#define ensureMsgf(Expression, ...) ensure(Expression)
#define checkNoEntry() CheckFailed("this place is never reached", __FILE__, __LINE__)

/* Refuses a constant at compile time, where a plain cast would quietly end in a copy. */
template <typename T>
constexpr std::remove_reference_t<T>&& MoveTemp(T&& Value) noexcept
{
	static_assert(!std::is_const_v<std::remove_reference_t<T>>, "A constant can't be moved from");
	return static_cast<std::remove_reference_t<T>&&>(Value);
}

/* T has to be written out, since it can't be deduced here. With T as `X&` the result is an lvalue,
   with T as `X` an rvalue. */
template <typename T>
constexpr T&& Forward(std::remove_reference_t<T>& Value) noexcept
{
	return static_cast<T&&>(Value);
}

template <typename T>
constexpr T&& Forward(std::remove_reference_t<T>&& Value) noexcept
{
	return static_cast<T&&>(Value);
}

template <typename T>
void Swap(T& A, T& B)
{
	T Kept = MoveTemp(A);
	A = MoveTemp(B);
	B = MoveTemp(Kept);
}

/* Takes a real array by reference, so a pointer fails to compile instead of giving a wrong count. */
template <typename T, size_t Count>
constexpr int32 GetArrayCount(const T (&)[Count])
{
	return static_cast<int32>(Count);
}
#define ARRAY_COUNT(Array) GetArrayCount(Array)

/** Bit operators for an `enum class` that is a set of flags. */
#define ENUM_CLASS_FLAGS(Enum) \
	constexpr Enum operator|(Enum A, Enum B) { return Enum(std::underlying_type_t<Enum>(A) | std::underlying_type_t<Enum>(B)); } \
	constexpr Enum operator&(Enum A, Enum B) { return Enum(std::underlying_type_t<Enum>(A) & std::underlying_type_t<Enum>(B)); } \
	constexpr Enum operator^(Enum A, Enum B) { return Enum(std::underlying_type_t<Enum>(A) ^ std::underlying_type_t<Enum>(B)); } \
	constexpr Enum operator~(Enum A) { return Enum(~std::underlying_type_t<Enum>(A)); } \
	constexpr Enum& operator|=(Enum& A, Enum B) { return A = A | B; } \
	constexpr Enum& operator&=(Enum& A, Enum B) { return A = A & B; } \
	constexpr bool operator!(Enum A) { return !std::underlying_type_t<Enum>(A); }

template <typename Enum>
constexpr bool EnumHasAnyFlags(Enum Flags, Enum Wanted)
{
	return (Flags & Wanted) != Enum(0);
}

/* With Flags 0101 and Wanted 0011 the common part is 0001: EnumHasAnyFlags is true, this is false.
   With Wanted 0 it is the other way round. */
template <typename Enum>
constexpr bool EnumHasAllFlags(Enum Flags, Enum Wanted)
{
	return (Flags & Wanted) == Wanted;
}

class FNoncopyable
{
protected:
	FNoncopyable() = default;
	/* Declaring the copies also suppresses the implicit moves, so a derived class can't be moved
	   by default either. */
	FNoncopyable(const FNoncopyable&) = delete;
	FNoncopyable& operator=(const FNoncopyable&) = delete;
};
