/*
 * Provides scalar math, easing, angle and random functions, mostly as inline templates and thin
 * wrappers. Functions on vectors and rotators are only declared, so forward declarations of those
 * types suffice. Conversions to int32 end in one helper that handles values out of range. Random
 * numbers come either from the generator shared by the process or from a stream object with a
 * state of its own; both use the same function to pick from a range.
 */
#pragma once

#include "Core/CoreTypes.h"

#include <cmath>

struct FRotator;
struct FVector;
struct FVector2D;

#define PI (3.1415926535897932f)
/* `FInterpTo` compares this with a squared distance, so it snaps at about 0.0001. */
inline constexpr float SMALL_NUMBER = 1.e-8f;
/* Against the squared distances of the vector easing, this means a distance of 0.01. */
inline constexpr float KINDA_SMALL_NUMBER = 1.e-4f;
inline constexpr float BIG_NUMBER = 3.4e+38f;

struct FMath
{
	template <typename T>
	static constexpr T Min(T A, T B)
	{
		return B < A ? B : A;
	}
	template <typename T>
	static constexpr T Max(T A, T B)
	{
		return A < B ? B : A;
	}
	template <typename T>
	static constexpr T Max3(T A, T B, T C)
	{
		return Max(Max(A, B), C);
	}
	template <typename T>
	static constexpr T Min3(T A, T B, T C)
	{
		return Min(Min(A, B), C);
	}
	/** With the limits the wrong way round, the lower one holds. */
	template <typename T>
	static constexpr T Clamp(T Value, std::type_identity_t<T> Low, std::type_identity_t<T> High)
	{
		/* Only `Value` decides the type, so the limits may be written as other number types. NaN
		   fails each comparison and comes out as `High`. */
		return Value < Low || High < Low ? Low : Value < High ? Value : High;
	}
	template <typename T>
	static constexpr T Abs(T Value)
	{
		return Value < T(0) ? -Value : Value;
	}
	template <typename T>
	static constexpr T Sign(T Value)
	{
		return Value > T(0) ? T(1) : Value < T(0) ? T(-1) : T(0);
	}
	template <typename T>
	static constexpr T Square(T Value)
	{
		return Value * Value;
	}
	/* Alpha isn't limited, so values outside 0 to 1 go beyond the ends. Whole numbers are cut off
	   only at the end: a quarter of the way from 0 to 10 is 2. */
	template <typename T, typename U>
	static constexpr T Lerp(const T& A, const T& B, const U& Alpha)
	{
		return static_cast<T>(A + (B - A) * Alpha);
	}
	/* Starts slowly for exponents above 1: with an exponent of 2, halfway in time is a quarter of
	   the way. */
	template <typename T>
	static constexpr T InterpEaseIn(const T& A, const T& B, float Alpha, float Exponent)
	{
		return Lerp(A, B, std::pow(Alpha, Exponent));
	}
	/* The mirror image of `InterpEaseIn`: with an exponent of 2, halfway in time is three quarters
	   of the way. */
	template <typename T>
	static constexpr T InterpEaseOut(const T& A, const T& B, float Alpha, float Exponent)
	{
		return Lerp(A, B, 1.0f - std::pow(1.0f - Alpha, Exponent));
	}
	template <typename T>
	static constexpr T InterpEaseInOut(const T& A, const T& B, float Alpha, float Exponent)
	{
		/* Two mirrored halves that meet in the middle. With an exponent of 2, an alpha of 0.25
		   gives 0.125 and 0.75 gives 0.875. */
		return Lerp(A, B, Alpha < 0.5f ? 0.5f * std::pow(2.0f * Alpha, Exponent) : 1.0f - 0.5f * std::pow(2.0f - 2.0f * Alpha, Exponent));
	}
	/* A Hermite curve from `P0` to `P1` that leaves with slope `T0` and arrives with slope `T1`.
	   Mind the order of the arguments: each slope follows its point. */
	template <typename T>
	static T CubicInterp(const T& P0, const T& T0, const T& P1, const T& T1, float Alpha)
	{
		const float A2 = Alpha * Alpha, A3 = A2 * Alpha;
		return P0 * (2 * A3 - 3 * A2 + 1) + T0 * (A3 - 2 * A2 + Alpha) + T1 * (A3 - A2) + P1 * (3 * A2 - 2 * A3);
	}

	static float Sin(float Value) { return std::sin(Value); }
	static float Cos(float Value) { return std::cos(Value); }
	static float Tan(float Value) { return std::tan(Value); }
	/* Rounding can push a computed sine slightly past 1, for which `asin` would give NaN. */
	static float Asin(float Value) { return std::asin(Clamp(Value, -1.0f, 1.0f)); }
	static float Acos(float Value) { return std::acos(Clamp(Value, -1.0f, 1.0f)); }
	static float Atan(float Value) { return std::atan(Value); }
	static float Atan2(float Y, float X) { return std::atan2(Y, X); }
	static float Sqrt(float Value) { return std::sqrt(Value); }
	static float Pow(float A, float B) { return std::pow(A, B); }
	static float Exp(float Value) { return std::exp(Value); }
	static float Loge(float Value) { return std::log(Value); }
	/* A divisor of 0 gives 0, where `fmod` would give NaN. */
	static float Fmod(float A, float B) { return B == 0.0f ? 0.0f : std::fmod(A, B); }
	/* Counts from the next lower whole number, so it isn't negative: -1.25 gives 0.75. */
	static float Frac(float Value) { return Value - std::floor(Value); }
	/* Keeps the sign: -1.25 gives -0.25. */
	static float Fractional(float Value) { return Value - std::trunc(Value); }

	/** Conversions to whole numbers hold at the limits of 32 bits. */
	static int32 TruncToInt(float Value) { return ToInt(std::trunc(Value)); }
	static int32 FloorToInt(float Value) { return ToInt(std::floor(Value)); }
	static int32 CeilToInt(float Value) { return ToInt(std::ceil(Value)); }
	/* Halves go up, also below zero: 2.5 becomes 3 and -2.5 becomes -2. */
	static int32 RoundToInt(float Value) { return FloorToInt(Value + 0.5f); }
	static float TruncToFloat(float Value) { return std::trunc(Value); }
	static float FloorToFloat(float Value) { return std::floor(Value); }
	static float CeilToFloat(float Value) { return std::ceil(Value); }
	static float RoundToFloat(float Value) { return std::floor(Value + 0.5f); }
	/* For a positive divisor. 7 by 3 is 2 with a remainder, so 3; -7 by 3 stays at -2, because
	   division already cuts towards zero. */
	static int32 DivideAndRoundUp(int32 Value, int32 Divisor) { return Value / Divisor + (Value % Divisor > 0); }

	/* The tolerance is absolute. The default is finer than the spacing of floats around 1, so
	   there it amounts to an exact comparison; pass a larger one for computed values. */
	static bool IsNearlyEqual(float A, float B, float Tolerance = SMALL_NUMBER) { return Abs(A - B) <= Tolerance; }
	static bool IsNearlyZero(float Value, float Tolerance = SMALL_NUMBER) { return Abs(Value) <= Tolerance; }
	static bool IsFinite(float Value) { return std::isfinite(Value); }
	static bool IsNaN(float Value) { return std::isnan(Value); }
	/* The upper limit is excluded, as suits an index and a count. */
	template <typename T>
	static constexpr bool IsWithin(T Value, T Low, T High)
	{
		return Value >= Low && Value < High;
	}
	template <typename T>
	static constexpr bool IsWithinInclusive(T Value, T Low, T High)
	{
		return Value >= Low && Value <= High;
	}

	static constexpr float DegreesToRadians(float Degrees) { return Degrees * (PI / 180.0f); }
	static constexpr float RadiansToDegrees(float Radians) { return Radians * (180.0f / PI); }
	/** The same angle between -180 (excluded) and 180 degrees. */
	static float UnwindDegrees(float Angle);
	/* From 350 to 10 degrees this is 20, not -340. */
	static float FindDeltaAngleDegrees(float From, float To) { return UnwindDegrees(To - From); }

	/** Moves by a share of what is left; a speed of 0 or less jumps to the target. */
	static float FInterpTo(float Current, float Target, float DeltaTime, float Speed);
	/** Moves at most Speed a second. */
	static float FInterpConstantTo(float Current, float Target, float DeltaTime, float Speed);
	static FVector2D Vector2DInterpTo(const FVector2D& Current, const FVector2D& Target, float DeltaTime, float Speed);
	static FVector VInterpTo(const FVector& Current, const FVector& Target, float DeltaTime, float Speed);
	static FVector VInterpConstantTo(const FVector& Current, const FVector& Target, float DeltaTime, float Speed);
	/** Rotators go the short way round. */
	static FRotator RInterpTo(const FRotator& Current, const FRotator& Target, float DeltaTime, float Speed);
	static FRotator RInterpConstantTo(const FRotator& Current, const FRotator& Target, float DeltaTime, float Speed);

	static float GetMappedRangeValueClamped(const FVector2D& From, const FVector2D& To, float Value);
	static float GetMappedRangeValueUnclamped(const FVector2D& From, const FVector2D& To, float Value);

	/** The one generator of the process: 31 bits, and the same row of numbers after the same seed. */
	static void RandInit(int32 Seed);
	static int32 Rand();
	/** At least 0; the largest numbers round up to 1 in single precision. */
	static float FRand() { return static_cast<float>(Rand()) * (1.0f / 2147483648.0f); }
	/** An index below Count; 0 when there is none. */
	static int32 RandHelper(int32 Count);
	/** Both ends are possible. */
	static int32 RandRange(int32 Low, int32 High);
	/* `High` itself can come up, since `FRand` can round up to 1. */
	static float FRandRange(float Low, float High) { return Low + (High - Low) * FRand(); }
	static float RandRange(float Low, float High) { return FRandRange(Low, High); }
	static bool RandBool() { return RandHelper(2) == 1; }
	/** The whole number at this fraction of the way. */
	static int32 PickFrom(int32 Low, int32 High, float Fraction);

private:
	/* The limits are tested before the cast, because casting a float that doesn't fit is
	   undefined. The bound is 2^31, as a float can't hold the largest int32 exactly. NaN fails
	   both comparisons and becomes 0. */
	static int32 ToInt(float Value) { return Value >= 2147483648.0f ? MAX_int32 : Value <= -2147483648.0f ? MIN_int32 : std::isnan(Value) ? 0 : static_cast<int32>(Value); }
};

/** A row of random numbers of its own, which its seed decides alone. */
class FRandomStream
{
public:
	FRandomStream() = default;
	FRandomStream(int32 InSeed) { Initialize(InSeed); }

	void Initialize(int32 InSeed)
	{
		/* Kept apart from the running state, so that `Reset` can start the same row again. */
		InitialSeed = InSeed;
		Seed = static_cast<uint32>(InSeed);
	}
	void Reset() { Seed = static_cast<uint32>(InitialSeed); }
	int32 GetInitialSeed() const { return InitialSeed; }
	/* A stream initialized with this continues the row from here. */
	int32 GetCurrentSeed() const { return static_cast<int32>(Seed); }

	uint32 GetUnsignedInt()
	{
		/* Unsigned arithmetic wraps at 2^32, which this step relies on. */
		Seed = Seed * 196314165u + 907633515u;
		return Seed;
	}
	/* The upper 24 bits fit a float exactly, so the largest result stays just below 1, in contrast
	   to `FMath::FRand`. */
	float GetFraction() { return static_cast<float>(GetUnsignedInt() >> 8) * (1.0f / 16777216.0f); }
	float FRand() { return GetFraction(); }
	/* A large count can round up as a float, hence the minimum. A count of 0 or less takes no
	   number from the row. */
	int32 RandHelper(int32 Count) { return Count > 0 ? FMath::Min(FMath::TruncToInt(GetFraction() * static_cast<float>(Count)), Count - 1) : 0; }
	int32 RandRange(int32 Low, int32 High) { return Low <= High ? FMath::PickFrom(Low, High, GetFraction()) : Low; }
	float FRandRange(float Low, float High) { return Low + (High - Low) * GetFraction(); }

private:
	int32 InitialSeed = 0;
	uint32 Seed = 0;
};
