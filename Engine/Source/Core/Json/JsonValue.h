#pragma once

#include "Core/Array.h"
#include "Core/Json/JsonNumber.h"
#include "Core/SharedPointer.h"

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

	FJsonValue(const FJsonValue&) = delete;
	FJsonValue& operator=(const FJsonValue&) = delete;
	~FJsonValue();

	EJson GetType() const { return Type; }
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

	/** Calls with what is kept: a null pointer, a bool, a number, UTF-8, an array or an object. */
	template <typename Visitor>
	void Visit(const Visitor& Call) const
	{
		switch (Type)
		{
		case EJson::Boolean:
			return Call(bBoolean);
		case EJson::Number:
			return Call(Number);
		case EJson::String:
			return Call(Utf8);
		case EJson::Array:
			return Call(Elements);
		case EJson::Object:
			return Call(Object);
		default:
			return Call(nullptr);
		}
	}

protected:
	FJsonValue() : Type(EJson::Null), bBoolean(false) {}
	explicit FJsonValue(bool Value) : Type(EJson::Boolean), bBoolean(Value) {}
	explicit FJsonValue(const FJsonNumber& Value) : Type(EJson::Number), Number(Value) {}
	explicit FJsonValue(std::string&& Value) : Type(EJson::String), Utf8(MoveTemp(Value)) {}
	explicit FJsonValue(FArray&& Value) : Type(EJson::Array), Elements(MoveTemp(Value)) {}
	explicit FJsonValue(TSharedPtr<FJsonObject>&& Value) : Type(EJson::Object), Object(MoveTemp(Value)) {}

private:
	const EJson Type;
	union
	{
		bool bBoolean;
		FJsonNumber Number;
		/** Texts wait until somebody asks for them: most of them never are, or only to be written again. */
		std::string Utf8;
		FArray Elements;
		TSharedPtr<FJsonObject> Object;
	};

	bool ToNumber(FJsonNumber& Out) const;
};

/** The kinds differ only in how they are made. */
struct FJsonValueNull : FJsonValue
{
	FJsonValueNull() = default;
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
