/*
 * Formats numbers, dates and letters with ICU. The public functions build a formatter for the
 * current culture, run it through FormatNumber or FormatDate and turn ICU's UTF-16 text into an
 * FString by way of UTF-8. The locale is looked up at each call, so a change of culture shows at
 * the next one.
 */
#include "Core/Culture/CultureFormat.h"

#include "Core/Culture/Internationalization.h"
#include "Core/Math.h"

#include <unicode/datefmt.h>
#include <unicode/numberformatter.h>
#include <unicode/timezone.h>

namespace
{
icu::Locale GetLocale()
{
	UErrorCode Status = U_ZERO_ERROR;
	return icu::Locale::forLanguageTag(FInternationalization::Get().GetCurrentCulture()->GetName().ToUtf8(), Status);
}

FString FromUnicode(const icu::UnicodeString& Text)
{
	std::string Utf8;
	Text.toUTF8String(Utf8);
	return FString::FromUtf8(Utf8);
}

// The upper limit of decimals is raised to the lower one if needed, because ICU rejects a range
// that is upside down: 2 and 0 become 2 and 2. Halves go to the even neighbour, so without
// decimals 2.5 gives 2 and 3.5 gives 4.
icu::number::LocalizedNumberFormatter GetFormatter(const FNumberFormattingOptions& Options)
{
	using namespace icu::number;
	return NumberFormatter::withLocale(GetLocale())
		.grouping(Options.UseGrouping ? UNUM_GROUPING_AUTO : UNUM_GROUPING_OFF)
		.integerWidth(IntegerWidth::zeroFillTo(Options.MinimumIntegralDigits))
		.precision(Precision::minMaxFraction(Options.MinimumFractionalDigits,
			FMath::Max(Options.MinimumFractionalDigits, Options.MaximumFractionalDigits)))
		.roundingMode(UNUM_ROUND_HALFEVEN);
}

template <typename T>
FString FormatNumber(const icu::number::LocalizedNumberFormatter& Formatter, T Value)
{
	UErrorCode Status = U_ZERO_ERROR;
	// Whole numbers keep their own path, because a double can't hold each of them:
	// 9007199254740993 would come out as 9007199254740992.
	if constexpr (std::is_integral_v<T>)
		return FromUnicode(Formatter.formatInt(Value, Status).toString(Status));
	else
		return FromUnicode(Formatter.formatDouble(Value, Status).toString(Status));
}

// Takes ownership of Made. Where ICU could make no format, the date's own plain text is returned.
FString FormatDate(FDateTime Date, icu::DateFormat* Made)
{
	const std::unique_ptr<icu::DateFormat> Format(Made);
	if (!Format)
		return Date.ToString();
	Format->setTimeZone(*icu::TimeZone::getGMT()); // The date is meant as it stands.
	icu::UnicodeString Text;
	// ICU counts milliseconds from the start of 1970, so 2 January 1970 is 86400000.
	return FromUnicode(
		Format->format(static_cast<UDate>((Date - FDateTime::FromUnixTimestamp(0)).GetTotalMilliseconds()), Text));
}

icu::DateFormat::EStyle GetStyle(EDateTimeStyle Style)
{
	// Picked by number, so the order must match EDateTimeStyle: 0 is short, 3 is full.
	constexpr icu::DateFormat::EStyle Styles[] = {
		icu::DateFormat::kShort, icu::DateFormat::kMedium, icu::DateFormat::kLong, icu::DateFormat::kFull};
	return Styles[static_cast<int32>(Style)];
}
}

FString FCultureFormat::Number(int64 Value, const FNumberFormattingOptions& Options)
{
	return FormatNumber(GetFormatter(Options), Value);
}

FString FCultureFormat::Number(double Value, const FNumberFormattingOptions& Options)
{
	return FormatNumber(GetFormatter(Options), Value);
}

FString FCultureFormat::Percent(double Fraction, const FNumberFormattingOptions& Options)
{
	using namespace icu::number;
	// The unit just adds the sign; the scale multiplies by 100. It works before rounding, so 0.256
	// without decimals becomes 26 percent.
	return FormatNumber(GetFormatter(Options).unit(icu::NoUnit::percent()).scale(Scale::powerOfTen(2)), Fraction);
}

FString FCultureFormat::Currency(double Amount, const FString& Code)
{
	UErrorCode Status = U_ZERO_ERROR;
	const icu::CurrencyUnit Unit(icu::StringPiece(Code.ToUtf8()), Status);
	if (U_FAILURE(Status)) // Not three letters.
		return Number(Amount, {true, 1, 2, 2}) + TEXT(" ") + Code;
	// No decimals are set here, so the currency decides: two for USD, none for JPY.
	return FormatNumber(icu::number::NumberFormatter::withLocale(GetLocale()).unit(Unit), Amount);
}

FString FCultureFormat::Date(FDateTime Value, EDateTimeStyle Style)
{
	return FormatDate(Value, icu::DateFormat::createDateInstance(GetStyle(Style), GetLocale()));
}

FString FCultureFormat::Time(FDateTime Value, EDateTimeStyle Style)
{
	return FormatDate(Value, icu::DateFormat::createTimeInstance(GetStyle(Style), GetLocale()));
}

// The language matters: a Turkish "i" becomes a dotted capital. The length may change, as the
// German "ß" becomes "SS".
FString FCultureFormat::ToUpper(const FString& Text)
{
	return FromUnicode(icu::UnicodeString::fromUTF8(Text.ToUtf8()).toUpper(GetLocale()));
}

FString FCultureFormat::ToLower(const FString& Text)
{
	return FromUnicode(icu::UnicodeString::fromUTF8(Text.ToUtf8()).toLower(GetLocale()));
}
