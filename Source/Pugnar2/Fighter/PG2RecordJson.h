#pragma once

#include "Core/Json/JsonObject.h"

/**
 * Goes with a record through its members and either writes them to a JSON object or reads them from one, so that a
 * record names each member and its key once: in `void MapJson(FRecordJson& Json)`.
 */
class FRecordJson
{
public:
	template <typename T>
	static TSharedPtr<FJsonObject> Write(const T& Record)
	{
		FRecordJson Json(MakeShared<FJsonObject>(), false);
		const_cast<T&>(Record).MapJson(Json);
		return Json.Object;
	}

	/** Members that the object lacks stay as they are. */
	template <typename T>
	static void Read(const TSharedPtr<FJsonObject>& Object, T& Record)
	{
		if (!Object)
			return;
		FRecordJson Json(Object, true);
		Record.MapJson(Json);
	}

	bool IsReading() const { return bReading; }

	template <typename T>
	void Map(const TCHAR* Key, T& Value)
	{
		if (!bReading)
			Object->SetField(Key, ToValue(Value));
		else if (const TSharedPtr<FJsonValue> Found = Object->TryGetField(Key); Found && !Found->IsNull())
			FromValue(*Found, Value);
	}

	/** A record that is read takes the place of this one as a whole: what it lacks is lost. */
	template <typename T>
	void MapWhole(const TCHAR* Key, T& Record)
	{
		const TSharedPtr<FJsonObject>* Found = nullptr;
		if (!bReading)
			Map(Key, Record);
		else if (Object->TryGetObjectField(Key, Found))
			Record = T::FromJson(*Found);
	}

	/** Leaves the member out of the text while it has its usual value. */
	template <typename T>
	void MapUnless(const TCHAR* Key, T& Value, const std::type_identity_t<T>& Usual)
	{
		if (bReading || !(Value == Usual))
			Map(Key, Value);
	}

private:
	TSharedPtr<FJsonObject> Object;
	bool bReading;

	FRecordJson(TSharedPtr<FJsonObject> InObject, bool bInReading) : Object(MoveTemp(InObject)), bReading(bInReading) {}

	static TSharedPtr<FJsonValue> ToValue(bool Value) { return MakeShared<FJsonValueBoolean>(Value); }
	static TSharedPtr<FJsonValue> ToValue(const FString& Value) { return MakeShared<FJsonValueString>(Value); }
	static TSharedPtr<FJsonValue> ToValue(const TSharedPtr<FJsonValue>& Value) { return Value; }
	static TSharedPtr<FJsonValue> ToValue(const TSharedPtr<FJsonObject>& Value)
	{
		return MakeShared<FJsonValueObject>(Value ? Value : MakeShared<FJsonObject>());
	}
	template <typename T>
		requires std::is_arithmetic_v<T>
	static TSharedPtr<FJsonValue> ToValue(T Value) { return MakeShared<FJsonValueNumber>(Value); }
	template <typename T>
		requires std::is_enum_v<T>
	static TSharedPtr<FJsonValue> ToValue(T Value) { return ToValue(static_cast<std::underlying_type_t<T>>(Value)); }
	template <typename T>
		requires requires(T& Record, FRecordJson& Json)
		{
			Record.MapJson(Json);
		}
	static TSharedPtr<FJsonValue> ToValue(const T& Record) { return MakeShared<FJsonValueObject>(Write(Record)); }
	template <typename T>
	static TSharedPtr<FJsonValue> ToValue(const TArray<T>& Values)
	{
		return ToArray(Values.GetData(), Values.Num());
	}
	template <typename T, size_t Count>
	static TSharedPtr<FJsonValue> ToValue(const T (&Values)[Count])
	{
		return ToArray(Values, Count);
	}
	template <typename T>
	static TSharedPtr<FJsonValue> ToArray(const T* Values, int32 Count)
	{
		FJsonValue::FArray Array;
		Array.Reserve(Count);
		for (int32 Index = 0; Index < Count; ++Index)
			Array.Add(ToValue(Values[Index]));
		return MakeShared<FJsonValueArray>(MoveTemp(Array));
	}

	static void FromValue(const FJsonValue& Found, bool& Value) { Value = Found.AsBool(); }
	static void FromValue(const FJsonValue& Found, FString& Value) { Value = Found.AsString(); }
	static void FromValue(const FJsonValue& Found, TSharedPtr<FJsonObject>& Value) { Value = Found.AsObject(); }
	static void FromValue(const FJsonValue& Found, FJsonValue::FArray& Values) { Values = Found.AsArray(); }
	static void FromValue(const FJsonValue& Found, float& Value) { Value = Found.AsNumber<float>(); }
	static void FromValue(const FJsonValue& Found, uint64& Value) { Value = Found.AsNumber<uint64>(); }
	/** Of a number that is too large for its member, the low bits count. */
	template <typename T>
		requires std::is_integral_v<T> || std::is_enum_v<T>
	static void FromValue(const FJsonValue& Found, T& Value) { Value = static_cast<T>(Found.AsNumber<int64>()); }
	template <typename T>
		requires requires(T& Record, FRecordJson& Json)
		{
			Record.MapJson(Json);
		}
	static void FromValue(const FJsonValue& Found, T& Record) { Read(Found.AsObject(), Record); }
	template <typename T>
	static void FromValue(const FJsonValue& Found, TArray<T>& Values)
	{
		Values.Empty();
		for (const TSharedPtr<FJsonValue>& Element : Found.AsArray())
		{
			if (Element && !Element->IsNull())
				FromValue(*Element, Values.AddDefaulted_GetRef());
		}
	}
	/** What is too much for the row is left out. */
	template <typename T, size_t Count>
	static void FromValue(const FJsonValue& Found, T (&Values)[Count])
	{
		size_t Index = 0;
		for (const TSharedPtr<FJsonValue>& Element : Found.AsArray())
		{
			if (Index < Count && Element && !Element->IsNull())
				FromValue(*Element, Values[Index++]);
		}
	}
};
