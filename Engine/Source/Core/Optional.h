#pragma once

#include "Core/CoreTypes.h"

#include <optional>

template <typename T>
class TOptional
{
public:
	TOptional() = default;
	TOptional(const T& InValue) : Value(InValue) {}
	TOptional(T&& InValue) : Value(MoveTemp(InValue)) {}

	bool IsSet() const { return Value.has_value(); }
	explicit operator bool() const { return IsSet(); }
	void Reset() { Value.reset(); }

	T& GetValue()
	{
		check(IsSet());
		return *Value;
	}
	const T& GetValue() const
	{
		check(IsSet());
		return *Value;
	}
	const T& Get(const T& Default) const { return IsSet() ? *Value : Default; }
	T& operator*() { return GetValue(); }
	const T& operator*() const { return GetValue(); }
	T* operator->() { return &GetValue(); }
	const T* operator->() const { return &GetValue(); }
	bool operator==(const TOptional& Other) const { return Value == Other.Value; }

private:
	std::optional<T> Value;
};
