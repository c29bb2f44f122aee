#pragma once

#include "Core/Json/JsonObject.h"
#include "Profile/PlayerProfileData.h"
#include "Profile/ProfileText.h"

#include <tuple>

template <typename Record, typename Member>
struct TRecordKey
{
	const TCHAR* Key;
	Member Record::*Place;
};

/** The keys of each record that is saved as an object of its own. */
template <typename Record>
constexpr std::nullptr_t RecordKeys = nullptr;

template <>
constexpr std::tuple RecordKeys<FPlayerBasicInfo>{
	TRecordKey{TEXT("I"), &FPlayerBasicInfo::SocialId},
	TRecordKey{TEXT("N"), &FPlayerBasicInfo::SocialName},
	TRecordKey{TEXT("V"), &FPlayerBasicInfo::bVisible},
};

template <>
constexpr std::tuple RecordKeys<FPlayerOptions>{
	TRecordKey{TEXT("S"), &FPlayerOptions::EffectsVolume},
	TRecordKey{TEXT("M"), &FPlayerOptions::MusicVolume},
	TRecordKey{TEXT("B"), &FPlayerOptions::bBloodShown},
	TRecordKey{TEXT("C"), &FPlayerOptions::ParryControls},
};

template <>
constexpr std::tuple RecordKeys<FProgressTier>{
	TRecordKey{TEXT("P"), &FProgressTier::Points},
	TRecordKey{TEXT("L"), &FProgressTier::LifetimePoints},
	TRecordKey{TEXT("M"), &FProgressTier::Minutes},
};

template <>
constexpr std::tuple RecordKeys<FTrainingDay>{
	TRecordKey{TEXT("A"), &FTrainingDay::HeavyBag},
	TRecordKey{TEXT("B"), &FTrainingDay::SpeedBag},
	TRecordKey{TEXT("C"), &FTrainingDay::JumpingRope},
	TRecordKey{TEXT("D"), &FTrainingDay::Day},
};

template <>
constexpr std::tuple RecordKeys<FPurchaseRecord>{
	TRecordKey{TEXT("PID"), &FPurchaseRecord::ProductId},
	TRecordKey{TEXT("Pr"), &FPurchaseRecord::Price},
	TRecordKey{TEXT("Cu"), &FPurchaseRecord::Currency},
	TRecordKey{TEXT("Re"), &FPurchaseRecord::Receipt},
	TRecordKey{TEXT("TID"), &FPurchaseRecord::TransactionId},
	TRecordKey{TEXT("Si"), &FPurchaseRecord::Signature},
	TRecordKey{TEXT("VD"), &FPurchaseRecord::ValidUntil},
	TRecordKey{TEXT("IV"), &FPurchaseRecord::bValid},
	TRecordKey{TEXT("GD"), &FPurchaseRecord::LastGrantDay},
};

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
		requires(!std::is_null_pointer_v<std::remove_const_t<decltype(RecordKeys<Record>)>>)
	static FValue Write(const Record& Value)
	{
		const TSharedPtr<FJsonObject> Object = MakeShared<FJsonObject>();
		std::apply([&](const auto&... Member) { (Object->SetField(Member.Key, Write(Value.*Member.Place)), ...); },
			RecordKeys<Record>);
		return MakeShared<FJsonValueObject>(Object);
	}

	template <typename Record>
		requires(!std::is_null_pointer_v<std::remove_const_t<decltype(RecordKeys<Record>)>>)
	static void Read(const FJsonValue& Saved, Record& Value)
	{
		const TSharedPtr<FJsonObject> Object = Saved.AsObject();
		std::apply([&](const auto&... Member) { (ReadField(*Object, Member.Key, Value.*Member.Place), ...); },
			RecordKeys<Record>);
	}

	template <typename T>
	static FValue Write(const TMap<FString, T>& Map)
	{
		const TSharedPtr<FJsonObject> Object = MakeShared<FJsonObject>();
		for (const auto& [Name, Value] : Map)
		{
			if constexpr (std::is_same_v<T, bool>)
				Object->SetField(Name, Write(Value ? 1 : 0));
			else
				Object->SetField(Name, Write(Value));
		}
		return MakeShared<FJsonValueObject>(Object);
	}

	/** Adds to what the map holds. */
	template <typename T>
	static void Read(const FJsonValue& Saved, TMap<FString, T>& Map)
	{
		for (const auto& [Name, Value] : Saved.AsObject()->Values)
			Read(*Value, Map.FindOrAdd(Name));
	}

	/** A missing value changes nothing. */
	static void ReadField(const FJsonObject& Saved, const TCHAR* Key, auto& Value)
	{
		if (const FValue Found = Saved.TryGetField(Key); Found && !Found->IsNull())
			Read(*Found, Value);
	}
};
