#pragma once

#include "Core/Math.h"
#include "Core/String.h"

struct FVector2D
{
	float X = 0.0f;
	float Y = 0.0f;

	static const FVector2D ZeroVector;
	static const FVector2D UnitVector;

	constexpr FVector2D() = default;
	constexpr FVector2D(EForceInit) {}
	constexpr FVector2D(float InX, float InY) : X(InX), Y(InY) {}
	constexpr explicit FVector2D(float Both) : X(Both), Y(Both) {}

	constexpr FVector2D operator+(const FVector2D& V) const { return {X + V.X, Y + V.Y}; }
	constexpr FVector2D operator-(const FVector2D& V) const { return {X - V.X, Y - V.Y}; }
	constexpr FVector2D operator*(const FVector2D& V) const { return {X * V.X, Y * V.Y}; }
	constexpr FVector2D operator/(const FVector2D& V) const { return {X / V.X, Y / V.Y}; }
	constexpr FVector2D operator*(float Scale) const { return {X * Scale, Y * Scale}; }
	constexpr FVector2D operator/(float Scale) const { return {X / Scale, Y / Scale}; }
	friend constexpr FVector2D operator*(float Scale, const FVector2D& V) { return V * Scale; }
	constexpr FVector2D operator-() const { return {-X, -Y}; }
	FVector2D& operator+=(const FVector2D& V) { return *this = *this + V; }
	FVector2D& operator-=(const FVector2D& V) { return *this = *this - V; }
	FVector2D& operator*=(const FVector2D& V) { return *this = *this * V; }
	FVector2D& operator*=(float Scale) { return *this = *this * Scale; }
	FVector2D& operator/=(float Scale) { return *this = *this / Scale; }
	constexpr bool operator==(const FVector2D&) const = default;

	void Set(float InX, float InY) { *this = {InX, InY}; }
	constexpr float SizeSquared() const { return X * X + Y * Y; }
	float Size() const { return std::sqrt(SizeSquared()); }
	bool IsZero() const { return X == 0.0f && Y == 0.0f; }
	bool IsNearlyZero(float Tolerance = KINDA_SMALL_NUMBER) const { return FMath::Abs(X) <= Tolerance && FMath::Abs(Y) <= Tolerance; }
	bool Equals(const FVector2D& V, float Tolerance = KINDA_SMALL_NUMBER) const { return (*this - V).IsNearlyZero(Tolerance); }
	/** Zero when there is no direction. */
	FVector2D GetSafeNormal(float Tolerance = SMALL_NUMBER) const { return SizeSquared() > Tolerance ? *this / Size() : FVector2D(); }
	FVector2D GetRotated(float Degrees) const;
	FVector2D IntPoint() const { return {std::trunc(X), std::trunc(Y)}; }
	float GetMax() const { return FMath::Max(X, Y); }
	float GetMin() const { return FMath::Min(X, Y); }
	FString ToString() const { return FString::Printf(TEXT("X=%3.3f Y=%3.3f"), X, Y); }

	static constexpr float DotProduct(const FVector2D& A, const FVector2D& B) { return A.X * B.X + A.Y * B.Y; }
	static constexpr float CrossProduct(const FVector2D& A, const FVector2D& B) { return A.X * B.Y - A.Y * B.X; }
	static float Distance(const FVector2D& A, const FVector2D& B) { return (A - B).Size(); }
	static constexpr float DistSquared(const FVector2D& A, const FVector2D& B) { return (A - B).SizeSquared(); }
};
inline const FVector2D FVector2D::ZeroVector{0.0f, 0.0f};
inline const FVector2D FVector2D::UnitVector{1.0f, 1.0f};

struct FRotator;

/** Centimetres: X forward, Y right, Z up. */
struct FVector
{
	float X = 0.0f;
	float Y = 0.0f;
	float Z = 0.0f;

	static const FVector ZeroVector;
	static const FVector OneVector;
	static const FVector UpVector;
	static const FVector ForwardVector;
	static const FVector RightVector;

	constexpr FVector() = default;
	constexpr FVector(EForceInit) {}
	constexpr explicit FVector(float All) : X(All), Y(All), Z(All) {}
	constexpr FVector(float InX, float InY, float InZ) : X(InX), Y(InY), Z(InZ) {}
	constexpr FVector(const FVector2D& V, float InZ) : X(V.X), Y(V.Y), Z(InZ) {}

	constexpr FVector operator+(const FVector& V) const { return {X + V.X, Y + V.Y, Z + V.Z}; }
	constexpr FVector operator-(const FVector& V) const { return {X - V.X, Y - V.Y, Z - V.Z}; }
	constexpr FVector operator*(const FVector& V) const { return {X * V.X, Y * V.Y, Z * V.Z}; }
	constexpr FVector operator*(float Scale) const { return {X * Scale, Y * Scale, Z * Scale}; }
	constexpr FVector operator/(float Scale) const { return {X / Scale, Y / Scale, Z / Scale}; }
	friend constexpr FVector operator*(float Scale, const FVector& V) { return V * Scale; }
	constexpr FVector operator-() const { return {-X, -Y, -Z}; }
	FVector& operator+=(const FVector& V) { return *this = *this + V; }
	FVector& operator-=(const FVector& V) { return *this = *this - V; }
	FVector& operator*=(float Scale) { return *this = *this * Scale; }
	FVector& operator/=(float Scale) { return *this = *this / Scale; }
	constexpr bool operator==(const FVector&) const = default;
	/** Dot and cross product. */
	constexpr float operator|(const FVector& V) const { return X * V.X + Y * V.Y + Z * V.Z; }
	constexpr FVector operator^(const FVector& V) const { return {Y * V.Z - Z * V.Y, Z * V.X - X * V.Z, X * V.Y - Y * V.X}; }

	void Set(float InX, float InY, float InZ) { *this = {InX, InY, InZ}; }
	constexpr float SizeSquared() const { return *this | *this; }
	float Size() const { return std::sqrt(SizeSquared()); }
	constexpr float SizeSquared2D() const { return X * X + Y * Y; }
	float Size2D() const { return std::sqrt(SizeSquared2D()); }
	bool IsZero() const { return X == 0.0f && Y == 0.0f && Z == 0.0f; }
	bool IsNearlyZero(float Tolerance = KINDA_SMALL_NUMBER) const { return FMath::Max3(FMath::Abs(X), FMath::Abs(Y), FMath::Abs(Z)) <= Tolerance; }
	bool Equals(const FVector& V, float Tolerance = KINDA_SMALL_NUMBER) const { return (*this - V).IsNearlyZero(Tolerance); }
	/** Zero when there is no direction. */
	FVector GetSafeNormal(float Tolerance = SMALL_NUMBER) const { return SizeSquared() > Tolerance ? *this / Size() : FVector(); }
	FVector GetSafeNormal2D(float Tolerance = SMALL_NUMBER) const { return FVector(X, Y, 0.0f).GetSafeNormal(Tolerance); }
	/** Stays as it is when there is no direction; false then. */
	bool Normalize(float Tolerance = SMALL_NUMBER);
	FVector GetClampedToMaxSize(float MaxSize) const;
	FVector RotateAngleAxis(float Degrees, const FVector& Axis) const;
	FRotator Rotation() const;
	FRotator ToOrientationRotator() const;
	FString ToString() const { return FString::Printf(TEXT("X=%3.3f Y=%3.3f Z=%3.3f"), X, Y, Z); }

	static constexpr float DotProduct(const FVector& A, const FVector& B) { return A | B; }
	static constexpr FVector CrossProduct(const FVector& A, const FVector& B) { return A ^ B; }
	static float Dist(const FVector& A, const FVector& B) { return (A - B).Size(); }
	static float Distance(const FVector& A, const FVector& B) { return (A - B).Size(); }
	static constexpr float DistSquared(const FVector& A, const FVector& B) { return (A - B).SizeSquared(); }
	static float Dist2D(const FVector& A, const FVector& B) { return (A - B).Size2D(); }
};
inline const FVector FVector::ZeroVector{0.0f, 0.0f, 0.0f};
inline const FVector FVector::OneVector{1.0f, 1.0f, 1.0f};
inline const FVector FVector::UpVector{0.0f, 0.0f, 1.0f};
inline const FVector FVector::ForwardVector{1.0f, 0.0f, 0.0f};
inline const FVector FVector::RightVector{0.0f, 1.0f, 0.0f};

struct FIntPoint
{
	int32 X = 0;
	int32 Y = 0;

	constexpr FIntPoint() = default;
	constexpr FIntPoint(int32 InX, int32 InY) : X(InX), Y(InY) {}
	constexpr FIntPoint operator+(const FIntPoint& P) const { return {X + P.X, Y + P.Y}; }
	constexpr FIntPoint operator-(const FIntPoint& P) const { return {X - P.X, Y - P.Y}; }
	constexpr bool operator==(const FIntPoint&) const = default;
};
inline uint32 GetTypeHash(const FIntPoint& Point) { return HashCombine(static_cast<uint32>(Point.X), static_cast<uint32>(Point.Y)); }
