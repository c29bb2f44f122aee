/*
 * A JSON object as the game uses it: named values with typed getters and setters. Getters find the
 * value in `Values` and let it convert itself, so a text "5" can be read as a number. Setters wrap
 * what they get in a new value and replace the member of exactly that name.
 */
#pragma once

#include "Core/Json/JsonMembers.h"

/** The getters without `Try` never fail: they give 0, false, "" or something empty. */
class FJsonObject
{
public:
	FJsonMembers Values;

	bool HasField(const FString& Name) const { return Values.Contains(Name); }
	/* Asks for the kind that is kept, not for what it converts to: a text "5" is a String here,
	   though `TryGetNumberField` reads 5 from it. */
	template <EJson Type>
	bool HasTypedField(const FString& Name) const
	{
		const TSharedPtr<FJsonValue> Value = TryGetField(Name);
		return Value && Value->GetType() == Type;
	}
	/** Null when there is none. */
	TSharedPtr<FJsonValue> TryGetField(const FString& Name) const { return Values.FindRef(Name); }

	template <typename T>
	bool TryGetNumberField(const FString& Name, T& Out) const
	{
		const TSharedPtr<FJsonValue> Value = TryGetField(Name);
		return Value && Value->TryGetNumber(Out);
	}
	bool TryGetBoolField(const FString& Name, bool& Out) const;
	bool TryGetStringField(const FString& Name, FString& Out) const;
	bool TryGetStringArrayField(const FString& Name, TArray<FString>& Out) const;
	bool TryGetArrayField(const FString& Name, const FJsonValue::FArray*& Out) const;
	bool TryGetObjectField(const FString& Name, const TSharedPtr<FJsonObject>*& Out) const;

	/** Never null: without such a member, a null value. */
	TSharedPtr<FJsonValue> GetField(const FString& Name) const;
	double GetNumberField(const FString& Name) const { return GetField(Name)->AsNumber(); }
	/* Fractions are cut and the limits hold: 3.9 gives 3, and 5000000000 gives 2147483647. */
	int32 GetIntegerField(const FString& Name) const { return GetField(Name)->AsNumber<int32>(); }
	int64 GetInt64Field(const FString& Name) const { return GetField(Name)->AsNumber<int64>(); }
	bool GetBoolField(const FString& Name) const { return GetField(Name)->AsBool(); }
	FString GetStringField(const FString& Name) const { return GetField(Name)->AsString(); }
	const FJsonValue::FArray& GetArrayField(const FString& Name) const;
	/* The reference outlasts the temporary pointer, since it leads into the kept value or to the
	   shared empty object of `AsObject`. What is set on that empty one doesn't reach this object. */
	const TSharedPtr<FJsonObject>& GetObjectField(const FString& Name) const { return GetField(Name)->AsObject(); }

	void SetField(const FString& Name, const TSharedPtr<FJsonValue>& Value)
	{
		/* A null pointer is stored as a null value, so `HasField` is true afterwards. */
		Values.Add(Name, Value ? Value : FJsonValue::Null());
	}
	void SetNumberField(const FString& Name, FJsonNumber Value);
	void SetBoolField(const FString& Name, bool bValue);
	void SetStringField(const FString& Name, const FString& Value);
	void SetArrayField(const FString& Name, const FJsonValue::FArray& Value);
	void SetObjectField(const FString& Name, const TSharedPtr<FJsonObject>& Value);
	/* Without the exact name, this removes one that differs only in case. */
	void RemoveField(const FString& Name) { Values.Remove(Name); }
};
