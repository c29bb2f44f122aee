#pragma once

#include "Core/String.h"

#include <cmath>
#include <limits>

/** A number as it stood in the text: whole ones keep all their 64 bits. */
class FJsonNumber
{
public:
	FJsonNumber() = default;
	template <typename T>
		requires std::is_arithmetic_v<T> FJsonNumber(T Value)
		{
			if constexpr (std::is_floating_point_v<T>)
			{
				Kind = EKind::Real;
				Real = Value;
			}
			else
			{
				Kind = std::is_signed_v<T> ? EKind::Signed : EKind::Unsigned;
				Whole = static_cast<int64>(Value);
			}
		}

	/** Reads a text that is a number as a whole. */
	static bool Parse(std::string_view Text, FJsonNumber& Out);

	template <typename T>
	bool TryGet(T& Out) const
	{
		if (!Fits<T>())
			return false;
		Out = Visit([](auto Value) { return static_cast<T>(Value); });
		return true;
	}
	template <typename T>
	T Get() const
	{
		T Result = Visit([](auto Value) { return Value > 0; }) ? std::numeric_limits<T>::max()
															   : std::numeric_limits<T>::lowest();
		return TryGet(Result) || !IsNaN() ? Result : T(0);
	}

	/** A real number that has no fraction counts as whole, too. */
	bool IsWhole() const { return Kind != EKind::Real || (std::trunc(Real) == Real && Fits<int64>()); }
	bool IsFinite() const { return Kind != EKind::Real || std::isfinite(Real); }
	bool IsUnsigned() const { return Kind == EKind::Unsigned; }
	/** The shortest text that reads back as the same number. */
	FString ToString() const;
	bool operator==(const FJsonNumber& Other) const;

private:
	enum class EKind : uint8
	{
		Signed,
		Unsigned,
		Real
	};

	EKind Kind = EKind::Signed;
	union
	{
		int64 Whole = 0;
		double Real;
	};

	bool IsNaN() const { return Kind == EKind::Real && Real != Real; }

	template <typename Visitor>
	auto Visit(const Visitor& Call) const
	{
		return Kind == EKind::Real	? Call(Real)
			: Kind == EKind::Signed ? Call(Whole)
									: Call(static_cast<uint64>(Whole));
	}

	template <typename T>
	bool Fits() const
	{
		if constexpr (std::is_floating_point_v<T>)
			return true;
		else if (Kind == EKind::Real)
			return std::trunc(Real) >= static_cast<double>(std::numeric_limits<T>::min())
				&& std::trunc(Real) < std::ldexp(1.0, std::numeric_limits<T>::digits);
		else
			return Kind == EKind::Signed ? std::in_range<T>(Whole) : std::in_range<T>(static_cast<uint64>(Whole));
	}
};
