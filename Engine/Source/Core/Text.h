#pragma once

#include "Core/DateTime.h"
#include "Core/Function.h"
#include "Core/Map.h"
#include "Core/Name.h"
#include "Core/SharedPointer.h"

struct FDateTime;
struct FFormatArgumentValue;
using FFormatOrderedArguments = TArray<FFormatArgumentValue>;
using FFormatNamedArguments = TMap<FString, FFormatArgumentValue>;

template <typename T>
concept CFormatArguments = std::is_same_v<T, FFormatOrderedArguments> || std::is_same_v<T, FFormatNamedArguments>;

struct FNumberFormattingOptions
{
	bool UseGrouping = true;
	int32 MinimumIntegralDigits = 1;
	int32 MinimumFractionalDigits = 0;
	int32 MaximumFractionalDigits = 3;
};

enum class EDateTimeStyle
{
	Short,
	Medium,
	Long,
	Full
};

/**
 * A text that the player reads. It remembers how it was made, so it speaks the language that holds when it is asked.
 * Texts made by `FromString` are the same in every language.
 */
class FText
{
public:
	FText() = default;

	static const FText& GetEmpty();
	static FText FromString(const FString& Text);
	static FText FromName(const FName& Name) { return FromString(Name.ToString()); }
	/** A translated text; the source shows as long as there is no translation. */
	static FText FromKey(const FString& Namespace, const FString& Key, const FString& Source);
	/** A text of the translation tables that has no source of its own; without an entry, the key shows. */
	static FText FromStringTable(const FString& Namespace, const FString& Key);

	// As people write them where the current language is spoken.
	template <typename T>
		requires std::is_arithmetic_v<T>
	static FText AsNumber(T Number, const FNumberFormattingOptions& Options = {})
	{
		return FromNumber(std::conditional_t<std::is_integral_v<T>, int64, double>(Number), Options);
	}
	/** 0.25 is 25%. */
	static FText AsPercent(double Fraction, const FNumberFormattingOptions& Options = {true, 1, 0, 0});
	/** With as many decimals as the currency has. */
	static FText AsCurrency(double Amount, const FString& CurrencyCode);
	static FText AsDate(FDateTime Date, EDateTimeStyle Style = EDateTimeStyle::Medium);
	static FText AsTime(FDateTime Date, EDateTimeStyle Style = EDateTimeStyle::Medium);

	/** Replaces {0}, {1} and so on, or {Name}. Unknown places stay as they stand. */
	static FText Format(const FText& Pattern, const FFormatOrderedArguments& Arguments);
	static FText Format(const FText& Pattern, const FFormatNamedArguments& Arguments);
	template <typename... Arguments>
		requires(sizeof...(Arguments) > 0 && !(CFormatArguments<Arguments> || ...))
	static FText Format(const FText& Pattern, const Arguments&... Values);

	/** Holds until the language changes. */
	const FString& ToString() const;
	bool IsEmpty() const { return ToString().IsEmpty(); }
	bool EqualTo(const FText& Other) const { return ToString().Equals(Other.ToString()); }
	int32 CompareTo(const FText& Other) const { return ToString().Compare(Other.ToString()); }
	bool IsFromStringTable() const;

	/** By the rules of the current language. */
	FText ToUpper() const;
	FText ToLower() const;

private:
	struct FData;
	TSharedPtr<FData> Data;

	static FText Make(TFunction<FString()> Write);
	static FText FromNumber(int64 Number, const FNumberFormattingOptions& Options);
	static FText FromNumber(double Number, const FNumberFormattingOptions& Options);
};

/** What stands in a formatted text: another text, or a number as the language writes it. */
struct FFormatArgumentValue
{
	FText Text;

	FFormatArgumentValue() = default;
	FFormatArgumentValue(const FText& InText) : Text(InText) {}
	template <typename T>
		requires std::is_arithmetic_v<T>
	FFormatArgumentValue(T Number) : Text(FText::AsNumber(Number))
	{
	}
};

template <typename... Arguments>
	requires(sizeof...(Arguments) > 0 && !(CFormatArguments<Arguments> || ...))
FText FText::Format(const FText& Pattern, const Arguments&... Values)
{
	return Format(Pattern, FFormatOrderedArguments{FFormatArgumentValue(Values)...});
}

#define NSLOCTEXT(Namespace, Key, Source) FText::FromKey(TEXT(Namespace), TEXT(Key), TEXT(Source))
#define LOCTEXT(Key, Source) NSLOCTEXT(LOCTEXT_NAMESPACE, Key, Source)
#define INVTEXT(Source) FText::FromString(TEXT(Source))

inline FString LexToString(const FText& Text)
{
	return Text.ToString();
}
