/*
 * Conversions between the kinds of JSON values, and the reading and printing of their numbers. A
 * value keeps its kind for life, and each `TryGet` switches on it, converting or refusing. The
 * `As` methods start from a default and let `TryGet` overwrite it, which works because a refusal
 * leaves the target alone.
 */
#include "Core/Json/JsonValue.h"

#include "Core/Json/JsonObject.h"

#include <charconv>

namespace
{
template <typename T>
bool ReadsWhole(std::string_view Text, T& Out)
{
	const auto Result = std::from_chars(Text.data(), Text.data() + Text.size(), Out);
	// `from_chars` stops at the first character that doesn't fit, so "12abc" would pass as 12
	// without the check of the end.
	return Result.ec == std::errc() && Result.ptr == Text.data() + Text.size();
}

template <typename T>
FString ShortestText(T Number)
{
	// Enough for the longest results: 20 characters for a whole number, 24 for a double such as
	// -1.7976931348623157e+308.
	char Buffer[32];
	return FString::FromUtf8({Buffer, std::to_chars(Buffer, Buffer + sizeof(Buffer), Number).ptr});
}
}

bool FJsonNumber::Parse(std::string_view Text, FJsonNumber& Out)
{
	while (!Text.empty() && FChar::IsWhitespace(Text.front()))
		Text.remove_prefix(1);
	while (!Text.empty() && FChar::IsWhitespace(Text.back()))
		Text.remove_suffix(1);
	// `from_chars` knows no plus sign. "+5" becomes 5, while "+-5" keeps its plus and is refused.
	if (Text.size() > 1 && Text[0] == '+' && Text[1] != '-')
		Text.remove_prefix(1);
	const auto Read = [&]<typename T>(T Number)
	{
		if (!ReadsWhole(Text, Number))
			return false;
		Out = Number;
		return true;
	};
	// The order keeps whole numbers exact: "42" is signed, "18446744073709551615" is too large for
	// that and becomes unsigned, and "2.5" is left to double.
	return Read(int64()) || Read(uint64()) || Read(double());
}

FString FJsonNumber::ToString() const
{
	// Printed as a double, 100000.0 would come out as "1e+05"; this way it is "100000".
	if (Kind == EKind::Real && IsWhole())
		return ShortestText(static_cast<int64>(Real));
	return Visit([](auto Value) { return ShortestText(Value); });
}

const TSharedPtr<FJsonValue>& FJsonValue::Null()
{
	static const TSharedPtr<FJsonValue> Value = MakeShared<FJsonValueNull>();
	return Value;
}

FJsonValue::~FJsonValue()
{
	// A union doesn't destroy its members, so the one that Type names is destroyed by hand.
	// Booleans and numbers need nothing.
	if (Type == EJson::String)
		Utf8.~basic_string();
	else if (Type == EJson::Array)
		Elements.~FArray();
	else if (Type == EJson::Object)
		Object.~TSharedPtr();
}

bool FJsonValue::ToNumber(FJsonNumber& Out) const
{
	switch (Type)
	{
	case EJson::Number:
		Out = Number;
		return true;
	case EJson::Boolean:
		Out = bBoolean ? 1 : 0;
		return true;
	case EJson::String:
		return FJsonNumber::Parse(Utf8, Out);
	default:
		return false;
	}
}

bool FJsonValue::TryGetBool(bool& Out) const
{
	switch (Type)
	{
	case EJson::Boolean:
		Out = bBoolean;
		return true;
	case EJson::Number:
		// Compared as a double, since 0.5 cut to a whole number would count as false.
		Out = Number.Get<double>() != 0.0;
		return true;
	case EJson::String:
		// Succeeds for whatever text there is; `ToBool` alone decides the result.
		Out = FString::FromUtf8(Utf8).ToBool();
		return true;
	default:
		return false;
	}
}

bool FJsonValue::TryGetString(FString& Out) const
{
	switch (Type)
	{
	case EJson::String:
		Out = FString::FromUtf8(Utf8);
		return true;
	case EJson::Number:
		Out = Number.ToString();
		return true;
	case EJson::Boolean:
		Out = LexToString(bBoolean);
		return true;
	default:
		return false;
	}
}

bool FJsonValue::TryGetArray(const FArray*& Out) const
{
	if (Type != EJson::Array)
		return false;
	// Points into this value, so it can be used only as long as the value lives.
	Out = &Elements;
	return true;
}

bool FJsonValue::TryGetObject(const TSharedPtr<FJsonObject>*& Out) const
{
	// Refusing a missing object lets callers use the result without a check for null.
	if (Type != EJson::Object || !Object)
		return false;
	Out = &Object;
	return true;
}

bool FJsonValue::AsBool() const
{
	bool bResult = false;
	TryGetBool(bResult);
	return bResult;
}

FString FJsonValue::AsString() const
{
	FString Result;
	TryGetString(Result);
	return Result;
}

const FJsonValue::FArray& FJsonValue::AsArray() const
{
	// Static, because the caller gets a reference that must outlast this call.
	static const FArray Nothing;
	const FArray* Result = &Nothing;
	TryGetArray(Result);
	return *Result;
}

const TSharedPtr<FJsonObject>& FJsonValue::AsObject() const
{
	// It stays, because `for (const auto& Member : Value.AsObject()->Values)` needs it longer than the call.
	static TSharedPtr<FJsonObject> Nothing = MakeShared<FJsonObject>();
	const TSharedPtr<FJsonObject>* Result = &Nothing;
	if (!TryGetObject(Result) && !Nothing->Values.IsEmpty())
		Nothing = MakeShared<FJsonObject>(); // Somebody has filled it.
	return *Result;
}
