#pragma once

#include "Core/Vector.h"

/** Degrees: pitch up, yaw to the right, roll clockwise. */
struct FRotator
{
	float Pitch = 0.0f;
	float Yaw = 0.0f;
	float Roll = 0.0f;

	static const FRotator ZeroRotator;

	constexpr FRotator() = default;
	constexpr FRotator(EForceInit) {}
	constexpr FRotator(float InPitch, float InYaw, float InRoll) : Pitch(InPitch), Yaw(InYaw), Roll(InRoll) {}

	constexpr FRotator operator+(const FRotator& R) const { return {Pitch + R.Pitch, Yaw + R.Yaw, Roll + R.Roll}; }
	constexpr FRotator operator-(const FRotator& R) const { return {Pitch - R.Pitch, Yaw - R.Yaw, Roll - R.Roll}; }
	constexpr FRotator operator*(float Scale) const { return {Pitch * Scale, Yaw * Scale, Roll * Scale}; }
	FRotator& operator+=(const FRotator& R) { return *this = *this + R; }
	constexpr bool operator==(const FRotator&) const = default;

	/** The same rotation with every angle between -180 and 180. */
	FRotator GetNormalized() const { return {FMath::UnwindDegrees(Pitch), FMath::UnwindDegrees(Yaw), FMath::UnwindDegrees(Roll)}; }
	void Normalize() { *this = GetNormalized(); }
	bool IsNearlyZero(float Tolerance = KINDA_SMALL_NUMBER) const;
	bool Equals(const FRotator& R, float Tolerance = KINDA_SMALL_NUMBER) const { return (*this - R).GetNormalized().IsNearlyZero(Tolerance); }
	FVector Vector() const;
	FVector RotateVector(const FVector& V) const;
	FVector UnrotateVector(const FVector& V) const;
	struct FQuat Quaternion() const;
	FString ToString() const { return FString::Printf(TEXT("P=%3.3f Y=%3.3f R=%3.3f"), Pitch, Yaw, Roll); }
};
inline const FRotator FRotator::ZeroRotator{0.0f, 0.0f, 0.0f};

struct FQuat
{
	float X = 0.0f;
	float Y = 0.0f;
	float Z = 0.0f;
	float W = 1.0f;

	static const FQuat Identity;

	constexpr FQuat() = default;
	constexpr FQuat(float InX, float InY, float InZ, float InW) : X(InX), Y(InY), Z(InZ), W(InW) {}
	FQuat(const FVector& Axis, float Radians);

	/** First the right one, then the left one. */
	constexpr FQuat operator*(const FQuat& Q) const
	{
		return {W * Q.X + X * Q.W + Y * Q.Z - Z * Q.Y, W * Q.Y - X * Q.Z + Y * Q.W + Z * Q.X,
			W * Q.Z + X * Q.Y - Y * Q.X + Z * Q.W, W * Q.W - X * Q.X - Y * Q.Y - Z * Q.Z};
	}
	constexpr FQuat Inverse() const { return {-X, -Y, -Z, W}; }
	FVector RotateVector(const FVector& V) const
	{
		const FVector Axis(X, Y, Z);
		const FVector Twice = (Axis ^ V) * 2.0f;
		return V + Twice * W + (Axis ^ Twice);
	}
	FVector UnrotateVector(const FVector& V) const { return Inverse().RotateVector(V); }
	FRotator Rotator() const;
	static FQuat Slerp(const FQuat& A, const FQuat& B, float Alpha);
};
inline const FQuat FQuat::Identity{0.0f, 0.0f, 0.0f, 1.0f};

/** Scale, then rotation, then translation. */
struct FTransform
{
	FQuat Rotation;
	FVector Translation;
	FVector Scale3D{1.0f};

	static const FTransform Identity;

	FTransform() = default;
	explicit FTransform(const FVector& InTranslation) : Translation(InTranslation) {}
	FTransform(const FRotator& InRotation, const FVector& InTranslation = FVector(), const FVector& InScale = FVector(1.0f))
		: Rotation(InRotation.Quaternion()), Translation(InTranslation), Scale3D(InScale)
	{
	}
	FTransform(const FQuat& InRotation, const FVector& InTranslation, const FVector& InScale = FVector(1.0f))
		: Rotation(InRotation), Translation(InTranslation), Scale3D(InScale)
	{
	}

	const FVector& GetLocation() const { return Translation; }
	const FVector& GetTranslation() const { return Translation; }
	const FQuat& GetRotation() const { return Rotation; }
	const FVector& GetScale3D() const { return Scale3D; }
	FRotator Rotator() const { return Rotation.Rotator(); }
	void SetLocation(const FVector& V) { Translation = V; }
	void SetRotation(const FQuat& Q) { Rotation = Q; }
	void SetScale3D(const FVector& V) { Scale3D = V; }

	FVector TransformPosition(const FVector& V) const { return Rotation.RotateVector(V * Scale3D) + Translation; }
	FVector TransformVector(const FVector& V) const { return Rotation.RotateVector(V * Scale3D); }
	FVector InverseTransformPosition(const FVector& V) const;
	/** First this one, then the other. */
	FTransform operator*(const FTransform& Parent) const
	{
		return FTransform(Parent.Rotation * Rotation, Parent.TransformPosition(Translation), Parent.Scale3D * Scale3D);
	}
	FTransform GetRelativeTransform(const FTransform& Parent) const;
};
inline const FTransform FTransform::Identity;
