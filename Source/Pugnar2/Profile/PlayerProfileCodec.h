#pragma once

#include "Fighter/PG2RecordJson.h"
#include "Profile/PlayerProfileData.h"
#include "Profile/ProfileText.h"

/** How each kind of member of the player's data stands in JSON. Reading never fails; see FPlayerProfileKeys::Read. */
struct FPlayerProfileCodec
{
	using FValue = TSharedPtr<FJsonValue>;
	using FServerValues = int32[FPlayerProfileData::ServerValueCount];

	static FValue Write(bool bValue) { return MakeShared<FJsonValueBoolean>(bValue); }
	template <typename T>
		requires std::is_arithmetic_v<T>
	static FValue Write(T Value) { return MakeShared<FJsonValueNumber>(Value); }
	static FValue Write(const FString& Value) { return MakeShared<FJsonValueString>(Value); }
	static FValue Write(const FKeyedRecord& Value) { return Write(Value.Text); }
	static FValue Write(const TArray<FString>& Value) { return Write(ProfileText::JoinStrings(Value)); }
	static FValue Write(const TArray<int32>& Value) { return Write(ProfileText::JoinInts(Value)); }
	static FValue Write(const TArray<uint8>& Value) { return Write(ProfileText::JoinBytes(Value)); }
	static FValue Write(const FLotteryDrawState& Value);
	static FValue Write(const FServerValues& Value);

	template <typename T>
		requires std::is_arithmetic_v<T>
	static void Read(const FJsonValue& Saved, T& Value)
	{
		if constexpr (std::is_same_v<T, bool>)
			Value = Saved.AsBool();
		else
			Value = Saved.AsNumber<T>();
	}
	static void Read(const FJsonValue& Saved, FString& Value) { Value = Saved.AsString(); }
	static void Read(const FJsonValue& Saved, FKeyedRecord& Value) { Value.Text = Saved.AsString(); }
	static void Read(const FJsonValue& Saved, TArray<FString>& Value)
	{
		Value = ProfileText::ParseStrings(Saved.AsString());
	}
	static void Read(const FJsonValue& Saved, TArray<int32>& Value)
	{
		Value = ProfileText::ParseInts(Saved.AsString());
	}
	static void Read(const FJsonValue& Saved, TArray<uint8>& Value)
	{
		Value = ProfileText::ParseBools(Saved.AsString());
	}
	static void Read(const FJsonValue& Saved, FLotteryDrawState& Value);
	static void Read(const FJsonValue& Saved, FServerValues& Value);

	template <typename Record>
		requires requires(Record& Value, FRecordJson& Json)
		{
			Value.MapJson(Json);
		}
	static FValue Write(const Record& Value) { return MakeShared<FJsonValueObject>(FRecordJson::Write(Value)); }
	template <typename Record>
		requires requires(Record& Value, FRecordJson& Json)
		{
			Value.MapJson(Json);
		}
	static void Read(const FJsonValue& Saved, Record& Value) { FRecordJson::Read(Saved.AsObject(), Value); }

	/** A record comes into being when somebody first looks for it. */
	static bool IsUnused(const FKeyedRecord& Value) { return Value.Text.IsEmpty(); }
	static bool IsUnused(const auto&) { return false; }

	template <typename T>
	static FValue Write(const TMap<FString, T>& Map)
	{
		const TSharedPtr<FJsonObject> Object = MakeShared<FJsonObject>();
		for (const auto& [Name, Value] : Map)
		{
			if constexpr (std::is_same_v<T, bool>)
				Object->SetField(Name, Write(Value ? 1 : 0));
			else if (!IsUnused(Value))
				Object->SetField(Name, Write(Value));
		}
		return MakeShared<FJsonValueObject>(Object);
	}

	/** Adds to what the map holds. */
	template <typename T>
	static void Read(const FJsonValue& Saved, TMap<FString, T>& Map)
	{
		const TSharedPtr<FJsonObject> Object = Saved.AsObject();
		Map.Reserve(Map.Num() + Object->Values.Num());
		for (const auto& [Name, Value] : Object->Values)
			Read(*Value, Map.FindOrAdd(Name));
	}

	/** A missing value changes nothing. */
	static void ReadField(const FJsonObject& Saved, const TCHAR* Key, auto& Value)
	{
		if (const FValue Found = Saved.TryGetField(Key); Found && !Found->IsNull())
			Read(*Found, Value);
	}
};
