#include "Core/Format.h"

#include <algorithm>
#include <clocale>
#include <cstdio>
#include <cwchar>
#include <string_view>

namespace
{
/** So that a broken format from a translation can't fill the memory. */
constexpr int32 MostCharacters = 400;

/** The program may run where people write a comma, but files, servers and screens want a point. */
class FPlainLocale : FNoncopyable
{
public:
	FPlainLocale() : Before(uselocale(GetPlain())) {}
	~FPlainLocale() { uselocale(Before); }

private:
	const locale_t Before;

	static locale_t GetPlain()
	{
		static const locale_t Plain = newlocale(LC_ALL_MASK, "C", nullptr);
		return Plain;
	}
};

void Pad(std::wstring& Out, std::wstring_view Text, const FFormatConversion& Conversion)
{
	const size_t Blank = Text.size() < static_cast<size_t>(Conversion.Width) ? Conversion.Width - Text.size() : 0;
	if (!Conversion.bLeft)
		Out.append(Blank, L' ');
	Out += Text;
	if (Conversion.bLeft)
		Out.append(Blank, L' ');
}

template <typename T>
void AppendNumber(std::wstring& Out, const FFormatConversion& Conversion, const char* TypeLetters, T Number)
{
	const std::string Format =
		std::string("%") + Conversion.Flags + "*.*" + TypeLetters + static_cast<char>(Conversion.Letter);
	const int32 Precision = std::min(Conversion.Precision, MostCharacters);
	char Buffer[512];
	const FPlainLocale Locale;
	const int Length = std::snprintf(Buffer, sizeof(Buffer), Format.c_str(), Conversion.Width, Precision, Number);
	Out.append(Buffer, Buffer + std::clamp<int>(Length, 0, sizeof(Buffer) - 1));
}

/** A number of 32 bits stays one: -1 is 4294967295 without its sign. */
long long Widen(const FFormatConversion& Conversion, const FFormatArgument& Argument)
{
	if (Argument.Kind != EFormatKind::Whole32)
		return Argument.Whole;
	if (Conversion.Letter == 'd' || Conversion.Letter == 'i')
		return static_cast<int32>(Argument.Whole);
	return static_cast<uint32>(Argument.Whole);
}

void AppendArgument(std::wstring& Out, const FFormatConversion& Conversion, const FFormatArgument& Argument)
{
	if (Argument.Kind == EFormatKind::Text)
	{
		const std::wstring_view Text = Argument.Text ? Argument.Text : L"(null)";
		return Pad(Out, Conversion.Precision < 0 ? Text : Text.substr(0, Conversion.Precision), Conversion);
	}
	if (Argument.Kind == EFormatKind::Pointer)
	{
		char Buffer[32];
		const int Length = std::snprintf(Buffer, sizeof(Buffer), "%p", Argument.Pointer);
		return Pad(Out, std::wstring(Buffer, Buffer + Length), Conversion);
	}
	if (Argument.Kind == EFormatKind::Real)
		return AppendNumber(Out, Conversion, "", Argument.Real);
	if (Conversion.Letter == 'c')
		return Pad(Out, std::wstring(1, static_cast<TCHAR>(Argument.Whole)), Conversion);
	AppendNumber(Out, Conversion, "ll", Widen(Conversion, Argument));
}

/** The arguments of one call, taken one after the other. */
class FArgumentReader
{
public:
	FArgumentReader(const FFormatArgument* First, int32 Count) : Next(First), End(First + Count) {}

	/** False when the next argument is of another kind. */
	bool Append(std::wstring& Out, FFormatConversion Conversion)
	{
		TakeStar(Conversion.bStarWidth, Conversion.Width);
		TakeStar(Conversion.bStarPrecision, Conversion.Precision);
		Conversion.bLeft |= Conversion.Width < 0;
		Conversion.Width = std::min(std::abs(Conversion.Width), MostCharacters);
		if (!Fits(Conversion))
			return false;
		AppendArgument(Out, Conversion, *Next++);
		return true;
	}

private:
	const FFormatArgument* Next;
	const FFormatArgument* const End;

	void TakeStar(bool bStar, int32& Value)
	{
		if (bStar && Next != End && Next->Kind == EFormatKind::Whole32)
			Value = static_cast<int32>(Next++->Whole);
	}

	/** Translations needn't know how many bits a whole number has. */
	bool Fits(const FFormatConversion& Conversion) const
	{
		if (Next == End)
			return false;
		if (Next->Kind == EFormatKind::Whole32 || Next->Kind == EFormatKind::Whole64)
			return Conversion.Accepts(EFormatKind::Whole32) || Conversion.Accepts(EFormatKind::Whole64);
		return Conversion.Accepts(Next->Kind);
	}
};
}

void AppendFormatted(std::wstring& Out, const TCHAR* Format, const FFormatArgument* Arguments, int32 Count)
{
	FArgumentReader Reader(Arguments, Count);
	while (const TCHAR* Marker = std::wcschr(Format, L'%'))
	{
		Out.append(Format, Marker);
		FFormatConversion Conversion;
		Format = Conversion.Read(Marker + 1);
		if (Marker[1] == '%')
			Out += L'%';
		else if (!Reader.Append(Out, Conversion))
			Out.append(Marker, Format);
	}
	Out += Format;
}
