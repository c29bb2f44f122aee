#pragma once

#include "Core/Map.h"
#include "Core/String.h"

/** One row of a configuration table as texts by key, for the records that are built from one. It has no empty texts. */
class FPG2ConfigRow
{
public:
	TMap<FString, FString> Values;

	bool Has(const TCHAR* Key) const { return Values.Contains(Key); }
	/** Without such a key, empty. */
	FString Get(const TCHAR* Key) const { return Values.FindRef(Key); }

	// These leave the target as it is when there is no such key.

	void Read(const TCHAR* Key, FString& OutText) const
	{
		ReadAs(Key, OutText, [](const FString& Text) { return Text; });
	}
	/** True for "true" in any letter case, false for anything else. */
	void Read(const TCHAR* Key, bool& bOutValue) const
	{
		ReadAs(Key, bOutValue, [](const FString& Text) { return Text == TEXT("true"); });
	}
	/** Numbers beyond the target's size lose their upper bits, which the game's tables never have. */
	template <typename T>
		requires std::is_arithmetic_v<T>
	void Read(const TCHAR* Key, T& OutNumber) const
	{
		ReadAs(Key, OutNumber,
			[](const FString& Text)
			{
				if constexpr (std::is_floating_point_v<T>)
					return static_cast<T>(FCString::Atod(*Text));
				else
					return static_cast<T>(FCString::Atoi(*Text));
			});
	}

private:
	template <typename T, typename Converter>
	void ReadAs(const TCHAR* Key, T& OutValue, const Converter& Convert) const
	{
		if (const FString* Text = Values.Find(Key))
			OutValue = Convert(*Text);
	}
};
