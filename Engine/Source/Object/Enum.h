#pragma once

#include "Core/Text.h"
#include "Object/Object.h"
#include "Enum.generated.h"

/** The names and values of a reflected enum. Only what the header lists is counted: no hidden last entry is added. */
UCLASS()
class UEnum : public UObject
{
	GENERATED_BODY()

public:
	struct FEntry
	{
		const TCHAR* Name;
		int64 Value;
		const TCHAR* DisplayName = nullptr;
	};

	int32 NumEnums() const { return Entries.Num(); }
	int64 GetMaxEnumValue() const;
	bool IsValidEnumValue(int64 Value) const { return GetIndexByValue(Value) != INDEX_NONE; }

	int64 GetValueByIndex(int32 Index) const { return Entries[Index].Value; }
	int32 GetIndexByValue(int64 Value) const;
	int32 GetIndexByName(const FString& EntryName) const;
	/** Takes "Jab" as well as "EPunch::Jab". INDEX_NONE for an unknown name. */
	int64 GetValueByNameString(const FString& EntryName) const;
	int64 GetValueByName(const FName& EntryName) const { return GetValueByNameString(EntryName.ToString()); }

	/** Empty for an unknown value. */
	FString GetNameStringByValue(int64 Value) const { return GetNameStringByIndex(GetIndexByValue(Value)); }
	FString GetNameStringByIndex(int32 Index) const;
	/** The DisplayName of its UMETA, or its name. */
	FText GetDisplayNameTextByValue(int64 Value) const { return GetDisplayNameTextByIndex(GetIndexByValue(Value)); }
	FText GetDisplayNameTextByIndex(int32 Index) const;

	void SetEntries(std::initializer_list<FEntry> NewEntries) { Entries = NewEntries; }

private:
	TArray<FEntry> Entries;
};
