#pragma once

#include "Core/CoreTypes.h"

#include <string>

/** What an argument of `Printf` is; the conversions of the format text must agree with it. */
enum class EFormatKind : uint8
{
	Whole32,
	Whole64,
	Real,
	Text,
	Pointer
};

struct FFormatArgument
{
	EFormatKind Kind;
	union
	{
		int64 Whole;
		double Real;
		const TCHAR* Text;
		const void* Pointer;
	};

	template <typename T>
	static constexpr bool IsAllowed = std::is_arithmetic_v<T> || std::is_enum_v<T> || std::is_pointer_v<T> || std::is_null_pointer_v<T>;

	template <typename T>
	static constexpr EFormatKind KindOf()
	{
		if constexpr (std::is_floating_point_v<T>)
			return EFormatKind::Real;
		else if constexpr (std::is_same_v<T, const TCHAR*> || std::is_same_v<T, TCHAR*>)
			return EFormatKind::Text;
		else if constexpr (std::is_pointer_v<T> || std::is_null_pointer_v<T>)
			return EFormatKind::Pointer;
		else
			return sizeof(T) == 8 ? EFormatKind::Whole64 : EFormatKind::Whole32;
	}

	template <typename T>
	FFormatArgument(T Value) : Kind(KindOf<T>())
	{
		if constexpr (KindOf<T>() == EFormatKind::Real)
			Real = Value;
		else if constexpr (KindOf<T>() == EFormatKind::Text)
			Text = Value;
		else if constexpr (KindOf<T>() == EFormatKind::Pointer)
			Pointer = Value;
		else
			Whole = static_cast<int64>(Value);
	}
};

/** One conversion of a format text, such as `%-8.2f`. */
struct FFormatConversion
{
	TCHAR Letter = 0;
	bool bLong = false;
	bool bStarWidth = false;
	bool bStarPrecision = false;
	bool bLeft = false;
	int32 Width = 0;
	int32 Precision = -1;
	char Flags[6] = {};

	/** Reads the conversion that begins behind a '%' and returns the place behind it. */
	constexpr const TCHAR* Read(const TCHAR* Format)
	{
		int32 FlagCount = 0;
		for (; *Format == '-' || *Format == '+' || *Format == ' ' || *Format == '#' || *Format == '0'; ++Format)
		{
			bLeft |= *Format == '-';
			if (FlagCount < 5)
				Flags[FlagCount++] = static_cast<char>(*Format);
		}
		Format = ReadNumber(Format, Width, bStarWidth);
		if (*Format == '.')
		{
			Precision = 0;
			Format = ReadNumber(Format + 1, Precision, bStarPrecision);
		}
		for (; *Format == 'l' || *Format == 'h' || *Format == 'z'; ++Format)
			bLong |= *Format != 'h';
		Letter = *Format;
		return *Format ? Format + 1 : Format;
	}

	constexpr bool Accepts(EFormatKind Kind) const
	{
		switch (Letter)
		{
		case 'd':
		case 'i':
		case 'u':
		case 'x':
		case 'X':
		case 'o':
			return Kind == (bLong ? EFormatKind::Whole64 : EFormatKind::Whole32);
		case 'c':
			return Kind == EFormatKind::Whole32;
		case 'f':
		case 'F':
		case 'e':
		case 'E':
		case 'g':
		case 'G':
			return Kind == EFormatKind::Real;
		case 's':
			return Kind == EFormatKind::Text;
		case 'p':
			return Kind == EFormatKind::Pointer;
		default:
			return false;
		}
	}

private:
	static constexpr const TCHAR* ReadNumber(const TCHAR* Format, int32& Number, bool& bStar)
	{
		if (*Format == '*')
		{
			bStar = true;
			return Format + 1;
		}
		for (; *Format >= '0' && *Format <= '9'; ++Format)
			Number = Number < 10000 ? Number * 10 + (*Format - '0') : Number;
		return Format;
	}
};

/** A format text that was compared with its arguments when the program was compiled. */
template <typename... Arguments>
class TCheckedFormat
{
public:
	template <size_t Length>
	consteval TCheckedFormat(const TCHAR (&Format)[Length]) : Text(Format)
	{
		static_assert((FFormatArgument::IsAllowed<Arguments> && ...), "Printf takes numbers and texts: write *String, *Name.ToString()");
		constexpr int32 Count = sizeof...(Arguments);
		const EFormatKind Kinds[Count + 1] = {FFormatArgument::KindOf<Arguments>()...};
		int32 Used = 0;
		const auto Take = [&](bool bAccepted) {
			if (Used >= Count || !bAccepted)
				throw "The format text and its arguments don't agree";
			++Used;
		};
		for (const TCHAR* Place = Format; *Place;)
		{
			if (*Place++ != '%')
				continue;
			if (*Place == '%')
			{
				++Place;
				continue;
			}
			FFormatConversion Conversion;
			Place = Conversion.Read(Place);
			if (Conversion.bStarWidth)
				Take(Used < Count && Kinds[Used] == EFormatKind::Whole32);
			if (Conversion.bStarPrecision)
				Take(Used < Count && Kinds[Used] == EFormatKind::Whole32);
			Take(Used < Count && Conversion.Accepts(Kinds[Used]));
		}
		if (Used != Count)
			throw "Printf has more arguments than its format text uses";
	}

	const TCHAR* const Text;
};

/** Appends the formatted text. A conversion without a fitting argument stays as it stands. */
void AppendFormatted(std::wstring& Out, const TCHAR* Format, const FFormatArgument* Arguments, int32 Count);
