#include "Animation/Curve.h"

/** How steep the curve is at a key. At peaks it is flat, so that it doesn't go beyond them. */
static float GetSlope(const TArray<FVector2D>& Keys, int32 Index)
{
	if (Index == 0 || Index == Keys.Num() - 1)
		return 0.0f;
	const FVector2D Before = Keys[Index] - Keys[Index - 1];
	const FVector2D After = Keys[Index + 1] - Keys[Index];
	if (Before.Y * After.Y <= 0.0f || Before.X <= 0.0f || After.X <= 0.0f)
		return 0.0f;
	// The harmonic mean keeps the curve between its keys.
	const float First = Before.Y / Before.X, Second = After.Y / After.X;
	return 2.0f * First * Second / (First + Second);
}

float FFloatCurve::Eval(float At, float Default) const
{
	if (Keys.IsEmpty())
		return Default;
	const int32 Next = Keys.IndexOfByPredicate([At](const FVector2D& Key) { return Key.X > At; });
	if (Next == 0)
		return Keys[0].Y;
	if (Next == INDEX_NONE)
		return Keys.Last().Y;

	const FVector2D& From = Keys[Next - 1];
	const FVector2D& To = Keys[Next];
	const float Length = To.X - From.X;
	const float Alpha = (At - From.X) / Length;
	switch (Interpolation)
	{
	case ECurveInterpolation::Constant:
		return From.Y;
	case ECurveInterpolation::Linear:
		return FMath::Lerp(From.Y, To.Y, Alpha);
	case ECurveInterpolation::Smooth:
		return FMath::CubicInterp(
			From.Y, GetSlope(Keys, Next - 1) * Length, To.Y, GetSlope(Keys, Next) * Length, Alpha);
	}
	return From.Y;
}
