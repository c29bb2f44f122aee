#include "Core/Json/JsonValue.h"

#include "Core/Json/JsonObject.h"

#include <charconv>

namespace
{
template <typename T>
bool ReadsWhole(std::string_view Text, T& Out)
{
	const auto Result = std::from_chars(Text.data(), Text.data() + Text.size(), Out);
	return Result.ec == std::errc() && Result.ptr == Text.data() + Text.size();
}

template <typename T>
FString ShortestText(T Number)
{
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
	if (Text.size() > 1 && Text[0] == '+' && Text[1] != '-')
		Text.remove_prefix(1);
	const auto Read = [&]<typename T>(T Number)
	{
		if (!ReadsWhole(Text, Number))
			return false;
		Out = Number;
		return true;
	};
	return Read(int64()) || Read(uint64()) || Read(double());
}

FString FJsonNumber::ToString() const
{
	if (Kind == EKind::Real && IsWhole())
		return ShortestText(static_cast<int64>(Real));
	return Visit([](auto Value) { return ShortestText(Value); });
}

const TSharedPtr<FJsonValue>& FJsonValue::Null()
{
	static const TSharedPtr<FJsonValue> Value = MakeShared<FJsonValueNull>();
	return Value;
}

EJson FJsonValue::GetType() const
{
	constexpr EJson Types[] = {EJson::Null, EJson::Boolean, EJson::Number, EJson::String, EJson::Array, EJson::Object};
	return Types[Content.index()];
}

bool FJsonValue::ToNumber(FJsonNumber& Out) const
{
	if (const FJsonNumber* Number = std::get_if<FJsonNumber>(&Content))
		Out = *Number;
	else if (const bool* bValue = std::get_if<bool>(&Content))
		Out = *bValue ? 1 : 0;
	else if (const std::string* Text = std::get_if<std::string>(&Content))
		return FJsonNumber::Parse(*Text, Out);
	else
		return false;
	return true;
}

bool FJsonValue::TryGetBool(bool& Out) const
{
	if (const bool* bValue = std::get_if<bool>(&Content))
		Out = *bValue;
	else if (const FJsonNumber* Number = std::get_if<FJsonNumber>(&Content))
		Out = Number->Get<double>() != 0.0;
	else if (const std::string* Text = std::get_if<std::string>(&Content))
		Out = FString::FromUtf8(*Text).ToBool();
	else
		return false;
	return true;
}

bool FJsonValue::TryGetString(FString& Out) const
{
	if (const std::string* Text = std::get_if<std::string>(&Content))
		Out = FString::FromUtf8(*Text);
	else if (const FJsonNumber* Number = std::get_if<FJsonNumber>(&Content))
		Out = Number->ToString();
	else if (const bool* bValue = std::get_if<bool>(&Content))
		Out = LexToString(*bValue);
	else
		return false;
	return true;
}

bool FJsonValue::TryGetArray(const FArray*& Out) const
{
	const FArray* Elements = std::get_if<FArray>(&Content);
	if (Elements)
		Out = Elements;
	return Elements != nullptr;
}

bool FJsonValue::TryGetObject(const TSharedPtr<FJsonObject>*& Out) const
{
	const TSharedPtr<FJsonObject>* Object = std::get_if<TSharedPtr<FJsonObject>>(&Content);
	if (!Object || !*Object)
		return false;
	Out = Object;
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
	static const FArray Nothing;
	const FArray* Result = &Nothing;
	TryGetArray(Result);
	return *Result;
}

const TSharedPtr<FJsonObject>& FJsonValue::AsObject() const
{
	// It stays, because `for (const auto& Member : Value.AsObject()->Values)` needs it longer than the call.
	static TSharedPtr<FJsonObject> Nothing = MakeShared<FJsonObject>();
	const TSharedPtr<FJsonObject>* Object = &Nothing;
	if (!TryGetObject(Object) && !Nothing->Values.IsEmpty())
		Nothing = MakeShared<FJsonObject>(); // Somebody has filled it.
	return *Object;
}
