#pragma once

#include "Core/Array.h"
#include "Core/Json/JsonNumber.h"
#include "Core/SharedPointer.h"

#include <variant>

class FJsonObject;

enum class EJson
{
	None,
	Null,
	String,
	Number,
	Boolean,
	Array,
	Object
};

/**
 * One value of a JSON text. Texts, numbers and booleans turn into each other where they can.
 * `As…` gives 0, false, "" or something empty where they can't; `TryGet…` then answers false and leaves its target
 * alone.
 */
class FJsonValue
{
public:
	using FArray = TArray<TSharedPtr<FJsonValue>>;
	/** Texts wait as UTF-8 until somebody asks for them: most of them never are, or only to be written again. */
	using FContent = std::variant<std::monostate, bool, FJsonNumber, std::string, FArray, TSharedPtr<FJsonObject>>;

	EJson GetType() const;
	const FContent& GetContent() const { return Content; }
	bool IsNull() const { return GetType() == EJson::Null; }

	bool TryGetBool(bool& Out) const;
	bool TryGetString(FString& Out) const;
	bool TryGetArray(const FArray*& Out) const;
	bool TryGetObject(const TSharedPtr<FJsonObject>*& Out) const;
	/** A fraction is cut off for a whole number; one beyond its limits is refused. */
	template <typename T>
		requires std::is_arithmetic_v<T>
	bool TryGetNumber(T& Out) const
	{
		FJsonNumber Number;
		return ToNumber(Number) && Number.TryGet(Out);
	}

	bool AsBool() const;
	FString AsString() const;
	double AsNumber() const { return AsNumber<double>(); }
	/** Beyond the limits of a whole number, the limit. */
	template <typename T>
	T AsNumber() const
	{
		FJsonNumber Number;
		return ToNumber(Number) ? Number.Get<T>() : T(0);
	}
	const FArray& AsArray() const;
	const TSharedPtr<FJsonObject>& AsObject() const;

	/** The one null value, which stands for everything that is missing. */
	static const TSharedPtr<FJsonValue>& Null();

protected:
	explicit FJsonValue(FContent&& InContent) : Content(MoveTemp(InContent)) {}

private:
	FContent Content;

	bool ToNumber(FJsonNumber& Out) const;
};

/** The kinds differ only in how they are made. */
struct FJsonValueNull : FJsonValue
{
	FJsonValueNull() : FJsonValue(std::monostate()) {}
};

struct FJsonValueBoolean : FJsonValue
{
	explicit FJsonValueBoolean(bool Value) : FJsonValue(Value) {}
};

struct FJsonValueNumber : FJsonValue
{
	explicit FJsonValueNumber(FJsonNumber Value) : FJsonValue(Value) {}
};

struct FJsonValueString : FJsonValue
{
	explicit FJsonValueString(const FString& Value) : FJsonValue(Value.ToUtf8()) {}
	explicit FJsonValueString(std::string_view Utf8) : FJsonValue(std::string(Utf8)) {}
};

struct FJsonValueArray : FJsonValue
{
	explicit FJsonValueArray(FArray Value) : FJsonValue(MoveTemp(Value)) {}
};

struct FJsonValueObject : FJsonValue
{
	explicit FJsonValueObject(TSharedPtr<FJsonObject> Value) : FJsonValue(MoveTemp(Value)) {}
};
