#pragma once

#include "Core/CoreTypes.h"

/** Spreads the bits of a whole number, so that neighbours land far apart. */
constexpr uint32 MixBits(uint64 Value)
{
	Value *= 0x9E3779B97F4A7C15ull;
	return static_cast<uint32>(Value ^ (Value >> 32));
}

template <typename T>
	requires std::is_integral_v<T> || std::is_enum_v<T>
constexpr uint32 GetTypeHash(T Value)
{
	return MixBits(static_cast<uint64>(Value));
}

template <typename T>
uint32 GetTypeHash(T* Pointer)
{
	return MixBits(reinterpret_cast<uintptr_t>(Pointer) >> 4);
}

inline uint32 GetTypeHash(float Value)
{
	uint32 Bits;
	Value += 0.0f; // Both zeros are equal, so they hash alike.
	std::memcpy(&Bits, &Value, sizeof(Bits));
	return MixBits(Bits);
}

constexpr uint32 HashCombine(uint32 A, uint32 B)
{
	return MixBits((static_cast<uint64>(A) << 32) | B);
}
