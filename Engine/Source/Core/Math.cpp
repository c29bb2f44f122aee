/*
 * Moves values towards targets, maps ranges, draws random numbers and converts between directions,
 * rotators and quaternions. Scalar and vector easing share one template, while rotators unwind
 * their differences first. Rotators turn vectors by way of a quaternion, and a quaternion becomes
 * a rotator again by looking at where it takes the forward and right axes. The signs and the order
 * of turns in those two conversions must match.
 */
#include "Core/Math.h"

#include "Core/Rotator.h"

#include <atomic>

namespace
{
// Atomic, so that threads drawing at the same time get different counter values.
std::atomic<uint64> RandomState{1};

// With 0 as current value, 10 as target, 0.1 seconds and a speed of 5, the share is 0.5 and the
// result 5. The clamp keeps a long frame from overshooting. A tiny rest snaps to the target, which
// shares alone might never reach.
template <typename T>
T InterpTo(const T& Current, const T& Target, const T& Rest, bool bTinyRest, float DeltaTime, float Speed)
{
	if (Speed <= 0.0f || bTinyRest)
		return Target;
	return Current + Rest * FMath::Clamp(DeltaTime * Speed, 0.0f, 1.0f);
}

// From 170 to -170 the difference of -340 unwinds to 20, so a step of 5 gives 175. The result may
// pass 180, which is why the caller normalizes it.
float ConstantStep(float From, float To, float MaxStep)
{
	return From + FMath::Clamp(FMath::UnwindDegrees(To - From), -MaxStep, MaxStep);
}
}

float FMath::UnwindDegrees(float Angle)
{
	// `fmod` of an infinite angle would give NaN.
	if (!std::isfinite(Angle))
		return 0.0f;
	// The remainder keeps its sign and stays within one turn, so a single correction is enough:
	// 190 becomes -170, and -180 becomes 180.
	const float Turned = std::fmod(Angle, 360.0f);
	return Turned > 180.0f ? Turned - 360.0f : Turned <= -180.0f ? Turned + 360.0f : Turned;
}

float FMath::FInterpTo(float Current, float Target, float DeltaTime, float Speed)
{
	const float Rest = Target - Current;
	return InterpTo(Current, Target, Rest, Rest * Rest < SMALL_NUMBER, DeltaTime, Speed);
}

float FMath::FInterpConstantTo(float Current, float Target, float DeltaTime, float Speed)
{
	const float Rest = Target - Current;
	const float Step = DeltaTime * Speed;
	return Rest * Rest < SMALL_NUMBER ? Target : Current + Clamp(Rest, -Step, Step);
}

FVector2D FMath::Vector2DInterpTo(const FVector2D& Current, const FVector2D& Target, float DeltaTime, float Speed)
{
	const FVector2D Rest = Target - Current;
	return InterpTo(Current, Target, Rest, Rest.SizeSquared() < KINDA_SMALL_NUMBER, DeltaTime, Speed);
}

FVector FMath::VInterpTo(const FVector& Current, const FVector& Target, float DeltaTime, float Speed)
{
	const FVector Rest = Target - Current;
	return InterpTo(Current, Target, Rest, Rest.SizeSquared() < KINDA_SMALL_NUMBER, DeltaTime, Speed);
}

FVector FMath::VInterpConstantTo(const FVector& Current, const FVector& Target, float DeltaTime, float Speed)
{
	const FVector Rest = Target - Current;
	const float Distance = Rest.Size();
	const float Step = Max(DeltaTime * Speed, 0.0f);
	// The first test also covers a distance of 0 and so prevents a division by it. With a distance
	// of 10 and a step of 2, a fifth of the rest is added. A speed of 0 or less stands still here,
	// unlike in `VInterpTo`.
	return Distance <= Step || Distance < KINDA_SMALL_NUMBER ? Target : Current + Rest * (Step / Distance);
}

FRotator FMath::RInterpTo(const FRotator& Current, const FRotator& Target, float DeltaTime, float Speed)
{
	const FRotator Rest = (Target - Current).GetNormalized();
	if (Speed <= 0.0f || Rest.IsNearlyZero())
		return Target;
	// Normalized again, since the sum can leave the range even if both ends are within it.
	return (Current + Rest * Clamp(DeltaTime * Speed, 0.0f, 1.0f)).GetNormalized();
}

// Each axis has the full step to itself, so they may arrive at different times.
FRotator FMath::RInterpConstantTo(const FRotator& Current, const FRotator& Target, float DeltaTime, float Speed)
{
	const float Step = Max(DeltaTime * Speed, 0.0f);
	return FRotator(ConstantStep(Current.Pitch, Target.Pitch, Step), ConstantStep(Current.Yaw, Target.Yaw, Step),
		ConstantStep(Current.Roll, Target.Roll, Step))
		.GetNormalized();
}

float FMath::GetMappedRangeValueClamped(const FVector2D& From, const FVector2D& To, float Value)
{
	const float Width = From.Y - From.X;
	// A range without width acts as a threshold: from `From.Y` on, the share is 1. Otherwise 2.5
	// in 0 to 10 is a share of 0.25, which maps to 125 in 100 to 200.
	const float Share = Width == 0.0f ? (Value >= From.Y ? 1.0f : 0.0f) : (Value - From.X) / Width;
	return Lerp(To.X, To.Y, Clamp(Share, 0.0f, 1.0f));
}

// Goes on beyond the ends: 15 in 0 to 10, mapped to 100 to 200, gives 250.
float FMath::GetMappedRangeValueUnclamped(const FVector2D& From, const FVector2D& To, float Value)
{
	const float Width = From.Y - From.X;
	return Width == 0.0f ? To.X : Lerp(To.X, To.Y, (Value - From.X) / Width);
}

void FMath::RandInit(int32 Seed)
{
	RandomState = static_cast<uint32>(Seed);
}

int32 FMath::Rand()
{
	// A counter whose bits are mixed: every seed gives a long row without a bad start.
	uint64 Mixed = RandomState.fetch_add(0x9E3779B97F4A7C15ull) + 0x9E3779B97F4A7C15ull;
	Mixed = (Mixed ^ (Mixed >> 30)) * 0xBF58476D1CE4E5B9ull;
	Mixed = (Mixed ^ (Mixed >> 27)) * 0x94D049BB133111EBull;
	// Shifting 64 bits by 33 leaves 31, so the result is never negative.
	return static_cast<int32>((Mixed ^ (Mixed >> 31)) >> 33);
}

// `FRand` can return 1, which for a count of 6 would give index 6. The minimum makes it 5.
int32 FMath::RandHelper(int32 Count)
{
	return Count > 0 ? Min(TruncToInt(FRand() * static_cast<float>(Count)), Count - 1) : 0;
}

int32 FMath::RandRange(int32 Low, int32 High)
{
	// A fraction has 24 bits: beyond that many numbers it would leave some out.
	constexpr int64 Finest = 1 << 24;
	// In 64 bits, because the full range of int32 holds 2^32 numbers.
	const int64 Count = static_cast<int64>(High) - Low + 1;
	// Scales with whole numbers instead. The random number is below 2^31 and the count at most
	// 2^32, so the product stays below 2^63.
	if (Count > Finest)
		return static_cast<int32>(Low + (static_cast<int64>(Rand()) * Count >> 31));
	return Count > 0 ? PickFrom(Low, High, FRand()) : Low;
}

int32 FMath::PickFrom(int32 Low, int32 High, float Fraction)
{
	const int64 Count = static_cast<int64>(High) - Low + 1; // Up to 2^32.
	const int64 Index = static_cast<int64>(Fraction * static_cast<float>(Count));
	return static_cast<int32>(Low + Min(Index, Count - 1));
}

// Turns from X towards Y: (1, 0) by 90 degrees becomes (0, 1), apart from rounding.
FVector2D FVector2D::GetRotated(float Degrees) const
{
	const float Angle = FMath::DegreesToRadians(Degrees);
	const float Sine = std::sin(Angle), Cosine = std::cos(Angle);
	return {Cosine * X - Sine * Y, Sine * X + Cosine * Y};
}

// The tolerance is compared with the squared length. A vector that is too short stays unchanged.
bool FVector::Normalize(float Tolerance)
{
	if (SizeSquared() <= Tolerance)
		return false;
	*this = *this / Size();
	return true;
}

FVector FVector::GetClampedToMaxSize(float MaxSize) const
{
	const float Length = Size();
	// The length is tested first, so a zero vector never reaches the division unless the limit is
	// negative, and then the middle case catches it.
	return Length <= MaxSize ? *this : MaxSize <= 0.0f ? FVector() : *this * (MaxSize / Length);
}

FVector FVector::RotateAngleAxis(float Degrees, const FVector& Axis) const
{
	return FQuat(Axis, FMath::DegreesToRadians(Degrees)).RotateVector(*this);
}

// A direction says nothing about roll, so that stays 0. The pitch lies between -90 and 90 degrees
// because `Size2D` isn't negative.
FRotator FVector::Rotation() const
{
	return {FMath::RadiansToDegrees(std::atan2(Z, Size2D())), FMath::RadiansToDegrees(std::atan2(Y, X)), 0.0f};
}

FRotator FVector::ToOrientationRotator() const
{
	return Rotation();
}

// Compares the angles as they are: 360 degrees doesn't count as zero unless it was normalized
// before.
bool FRotator::IsNearlyZero(float Tolerance) const
{
	return FMath::Max3(FMath::Abs(Pitch), FMath::Abs(Yaw), FMath::Abs(Roll)) <= Tolerance;
}

// The forward axis after the turn, with length 1. Roll turns around that axis and has no effect.
FVector FRotator::Vector() const
{
	const float PitchAngle = FMath::DegreesToRadians(Pitch), YawAngle = FMath::DegreesToRadians(Yaw);
	return {std::cos(PitchAngle) * std::cos(YawAngle), std::cos(PitchAngle) * std::sin(YawAngle), std::sin(PitchAngle)};
}

FVector FRotator::RotateVector(const FVector& V) const
{
	return Quaternion().RotateVector(V);
}

FVector FRotator::UnrotateVector(const FVector& V) const
{
	return Quaternion().UnrotateVector(V);
}

FQuat FRotator::Quaternion() const
{
	// Positive pitch lifts the nose and positive roll lowers the right side, both against the axes' own sense of
	// turning.
	const FQuat Turn(FVector::UpVector, FMath::DegreesToRadians(Yaw));
	const FQuat Lift(FVector::RightVector, FMath::DegreesToRadians(-Pitch));
	const FQuat Tilt(FVector::ForwardVector, FMath::DegreesToRadians(-Roll));
	// The rightmost turn comes first: roll, then pitch, then yaw. `FQuat::Rotator` relies on this
	// order.
	return Turn * Lift * Tilt;
}

// The axis may have a length other than 1, since it is normalized here. Quaternions hold half the
// angle.
FQuat::FQuat(const FVector& Axis, float Radians)
{
	const FVector Direction = Axis.GetSafeNormal() * std::sin(Radians * 0.5f);
	*this = FQuat(Direction.X, Direction.Y, Direction.Z, std::cos(Radians * 0.5f));
}

FRotator FQuat::Rotator() const
{
	const FVector Forward = RotateVector(FVector::ForwardVector);
	FRotator Result = Forward.Rotation();
	// Roll is still 0 in `Result`, so this takes back only yaw and pitch. What still tilts the
	// right axis is the roll, with the sign that `Quaternion` gives it.
	const FVector Right = Result.UnrotateVector(RotateVector(FVector::RightVector));
	Result.Roll = FMath::RadiansToDegrees(std::atan2(-Right.Z, Right.Y));
	return Result;
}

FQuat FQuat::Slerp(const FQuat& A, const FQuat& B, float Alpha)
{
	float Cosine = A.X * B.X + A.Y * B.Y + A.Z * B.Z + A.W * B.W;
	const float Side = Cosine < 0.0f ? -1.0f : 1.0f; // Both ends of an axis mean the same rotation: take the near one.
	Cosine = FMath::Min(Cosine * Side, 1.0f);
	float First = 1.0f - Alpha, Second = Alpha;
	// For nearly equal rotations the sine comes close to 0 and can't be divided by. The plain
	// shares are good enough there, and the result is brought to length 1 below.
	if (Cosine < 0.9999f)
	{
		const float Angle = std::acos(Cosine);
		First = std::sin(First * Angle) / std::sin(Angle);
		Second = std::sin(Second * Angle) / std::sin(Angle);
	}
	Second *= Side;
	FQuat Result(
		A.X * First + B.X * Second, A.Y * First + B.Y * Second, A.Z * First + B.Z * Second, A.W * First + B.W * Second);
	const float Length =
		std::sqrt(Result.X * Result.X + Result.Y * Result.Y + Result.Z * Result.Z + Result.W * Result.W);
	return {Result.X / Length, Result.Y / Length, Result.Z / Length, Result.W / Length};
}

// Takes off translation, rotation and scale in this order. An axis scaled by 0 can't be recovered
// and gives 0 instead of infinity.
FVector FTransform::InverseTransformPosition(const FVector& V) const
{
	const auto SafeInverse = [](float Value) { return Value == 0.0f ? 0.0f : 1.0f / Value; };
	return Rotation.UnrotateVector(V - Translation)
		* FVector(SafeInverse(Scale3D.X), SafeInverse(Scale3D.Y), SafeInverse(Scale3D.Z));
}

// Expresses this transform in the parent's space: a scale of 6 under a parent's 2 becomes 3, and
// under 0 it becomes 0.
FTransform FTransform::GetRelativeTransform(const FTransform& Parent) const
{
	const auto Divide = [](float A, float B) { return B == 0.0f ? 0.0f : A / B; };
	const FVector Scale(
		Divide(Scale3D.X, Parent.Scale3D.X), Divide(Scale3D.Y, Parent.Scale3D.Y), Divide(Scale3D.Z, Parent.Scale3D.Z));
	return FTransform(Parent.Rotation.Inverse() * Rotation, Parent.InverseTransformPosition(Translation), Scale);
}
