#pragma once

#include "Core/Array.h"
#include "Core/Format.h"
#include "Core/Hash.h"

#include <string>
#include <string_view>

namespace ESearchCase
{
enum Type { CaseSensitive, IgnoreCase };
}

namespace ESearchDir
{
enum Type { FromStart, FromEnd };
}

struct FChar
{
	static constexpr TCHAR ToLower(TCHAR Char) { return Char >= 'A' && Char <= 'Z' ? Char + 32 : Char; }
	static constexpr TCHAR ToUpper(TCHAR Char) { return Char >= 'a' && Char <= 'z' ? Char - 32 : Char; }
	static constexpr bool IsDigit(TCHAR Char) { return Char >= '0' && Char <= '9'; }
	static constexpr bool IsWhitespace(TCHAR Char)
	{
		return Char == ' ' || (Char >= '\t' && Char <= '\r') || Char == 0xA0 || Char == 0x3000 || (Char >= 0x2000 && Char <= 0x200A);
	}
	static bool IsAlpha(TCHAR Char);
	static bool IsAlnum(TCHAR Char) { return IsAlpha(Char) || IsDigit(Char); }
	static bool IsPunct(TCHAR Char);
	/** Or what such a picture is put together from. Digits don't count. */
	static bool IsEmoji(TCHAR Char);
};

/** A text. Comparing and searching ignore the case of A to Z unless told otherwise. */
class FString
{
public:
	FString() = default;
	FString(const TCHAR* InText) : Text(InText ? InText : L"") {}
	FString(int32 Length, const TCHAR* InText) : Text(InText, static_cast<size_t>(Length)) {}
	explicit FString(std::wstring InText) : Text(MoveTemp(InText)) {}
	explicit FString(std::wstring_view InText) : Text(InText) {}
	/** From UTF-8; what isn't UTF-8 becomes the replacement character. */
	FString(const char* Utf8);
	static FString FromUtf8(std::string_view Utf8);
	std::string ToUtf8() const;

	const TCHAR* operator*() const { return Text.c_str(); }
	std::wstring_view View() const { return Text; }
	int32 Len() const { return static_cast<int32>(Text.size()); }
	bool IsEmpty() const { return Text.empty(); }
	bool IsValidIndex(int32 Index) const { return Index >= 0 && Index < Len(); }
	void Empty(int32 Room = 0) { Text.clear(); }
	void Reset(int32 Room = 0) { Text.clear(); }
	void Reserve(int32 Room) { Text.reserve(static_cast<size_t>(Room)); }

	TCHAR& operator[](int32 Index)
	{
		check(IsValidIndex(Index));
		return Text[static_cast<size_t>(Index)];
	}
	TCHAR operator[](int32 Index) const
	{
		check(IsValidIndex(Index));
		return Text[static_cast<size_t>(Index)];
	}
	auto begin() { return Text.begin(); }
	auto end() { return Text.end(); }
	auto begin() const { return Text.begin(); }
	auto end() const { return Text.end(); }

	FString& operator+=(const FString& Other) { return Append(Other); }
	FString& operator+=(const TCHAR* Other) { return Append(Other); }
	FString& operator+=(TCHAR Char) { return AppendChar(Char); }
	FString& Append(const FString& Other)
	{
		Text += Other.Text;
		return *this;
	}
	FString& Append(const TCHAR* Other)
	{
		Text += Other;
		return *this;
	}
	FString& Append(std::wstring_view Other)
	{
		Text += Other;
		return *this;
	}
	FString& AppendChar(TCHAR Char)
	{
		Text += Char;
		return *this;
	}
	void AppendInt(int32 Number) { *this += FromInt(Number); }
	void InsertAt(int32 Index, const FString& Other) { Text.insert(static_cast<size_t>(Index), Other.Text); }
	void RemoveAt(int32 Index, int32 Count = 1) { Text.erase(static_cast<size_t>(Index), static_cast<size_t>(Count)); }

	friend FString operator+(FString A, const FString& B) { return MoveTemp(A += B); }
	friend FString operator+(FString A, const TCHAR* B) { return MoveTemp(A += B); }
	friend FString operator+(const TCHAR* A, const FString& B) { return MoveTemp(FString(A) += B); }
	friend FString operator+(FString A, TCHAR B) { return MoveTemp(A += B); }
	/** Joins two parts of a path with exactly one slash. */
	friend FString operator/(const FString& A, const FString& B);

	bool Equals(const FString& Other, ESearchCase::Type Case = ESearchCase::CaseSensitive) const;
	int32 Compare(const FString& Other, ESearchCase::Type Case = ESearchCase::CaseSensitive) const;
	bool operator==(const FString& Other) const { return Equals(Other, ESearchCase::IgnoreCase); }
	bool operator==(const TCHAR* Other) const { return Compare(std::wstring_view(Other), ESearchCase::IgnoreCase) == 0; }
	bool operator<(const FString& Other) const { return Compare(Other, ESearchCase::IgnoreCase) < 0; }
	bool operator>(const FString& Other) const { return Other < *this; }

	int32 Find(const FString& Wanted, ESearchCase::Type Case = ESearchCase::IgnoreCase,
		ESearchDir::Type Direction = ESearchDir::FromStart, int32 Start = INDEX_NONE) const;
	bool FindChar(TCHAR Wanted, int32& OutIndex) const;
	bool FindLastChar(TCHAR Wanted, int32& OutIndex) const;
	bool Contains(const FString& Wanted, ESearchCase::Type Case = ESearchCase::IgnoreCase,
		ESearchDir::Type Direction = ESearchDir::FromStart) const
	{
		return Find(Wanted, Case, Direction) != INDEX_NONE;
	}
	/** Whether a part, which isn't empty, stands at this place. */
	bool HasAt(int32 Place, const FString& Part, ESearchCase::Type Case = ESearchCase::IgnoreCase) const;
	bool StartsWith(const FString& Start, ESearchCase::Type Case = ESearchCase::IgnoreCase) const
	{
		return HasAt(0, Start, Case);
	}
	bool EndsWith(const FString& End, ESearchCase::Type Case = ESearchCase::IgnoreCase) const
	{
		return HasAt(Len() - End.Len(), End, Case);
	}
	/** `*` stands for any text, `?` for one character. */
	bool MatchesWildcard(const FString& Pattern, ESearchCase::Type Case = ESearchCase::IgnoreCase) const;

	FString Left(int32 Count) const { return Mid(0, Count); }
	FString LeftChop(int32 Count) const { return Mid(0, Len() - Count); }
	FString Right(int32 Count) const { return Mid(Len() - std::clamp(Count, 0, Len())); }
	FString RightChop(int32 Count) const { return Mid(Count); }
	FString Mid(int32 Start, int32 Count = MAX_int32) const;

	FString Replace(const TCHAR* From, const TCHAR* To, ESearchCase::Type Case = ESearchCase::IgnoreCase) const;
	int32 ReplaceInline(const TCHAR* From, const TCHAR* To, ESearchCase::Type Case = ESearchCase::IgnoreCase);
	bool RemoveFromStart(const FString& Start, ESearchCase::Type Case = ESearchCase::IgnoreCase);
	bool RemoveFromEnd(const FString& End, ESearchCase::Type Case = ESearchCase::IgnoreCase);

	FString ToUpper() const;
	FString ToLower() const;
	FString TrimStart() const;
	FString TrimEnd() const;
	FString TrimStartAndEnd() const { return TrimStart().TrimEnd(); }
	void TrimStartAndEndInline();
	FString TrimQuotes() const;
	FString Reverse() const { return FString(std::wstring(Text.rbegin(), Text.rend())); }
	FString LeftPad(int32 Length) const;
	FString RightPad(int32 Length) const;

	/** Splits once. The two results may be this text itself; both stay as they are when the marker is missing. */
	bool Split(const FString& Marker, FString* OutLeft, FString* OutRight, ESearchCase::Type Case = ESearchCase::IgnoreCase,
		ESearchDir::Type Direction = ESearchDir::FromStart) const;
	/** Pieces are never trimmed. An empty delimiter gives the whole text as one piece. */
	int32 ParseIntoArray(TArray<FString>& OutPieces, const TCHAR* Delimiter, bool bDropEmpty = true) const;
	int32 ParseIntoArrayLines(TArray<FString>& OutLines, bool bDropEmpty = true) const;
	int32 ParseIntoArrayWS(TArray<FString>& OutWords) const;
	static FString Join(const TArray<FString>& Pieces, const TCHAR* Separator);

	bool IsNumeric() const;
	bool ToBool() const;

	static FString Chr(TCHAR Char) { return FString(1, &Char); }
	static FString ChrN(int32 Count, TCHAR Char) { return FString(std::wstring(static_cast<size_t>(Count), Char)); }
	static FString FromInt(int64 Number);
	/** Six decimals at most, one at least: "2.0". */
	static FString SanitizeFloat(double Number, int32 MinDecimals = 1);
	/** With a comma between thousands. */
	static FString FormatAsNumber(int64 Number);

	/** C's meaning in full; the compiler refuses arguments that don't fit. */
	template <typename... Arguments>
	static FString Printf(TCheckedFormat<std::type_identity_t<std::decay_t<Arguments>>...> Format, Arguments... Values)
	{
		return PrintfRuntime(Format.Text, Values...);
	}
	template <typename... Arguments>
	FString& Appendf(TCheckedFormat<std::type_identity_t<std::decay_t<Arguments>>...> Format, Arguments... Values)
	{
		return *this += PrintfRuntime(Format.Text, Values...);
	}
	/** For formats that come from data, such as translations. A conversion that doesn't fit its argument stays as text. */
	template <typename... Arguments>
	static FString PrintfRuntime(const TCHAR* Format, Arguments... Values)
	{
		const FFormatArgument Given[sizeof...(Arguments) + 1] = {FFormatArgument(Values)..., FFormatArgument(0)};
		FString Result;
		AppendFormatted(Result.Text, Format, Given, sizeof...(Arguments));
		return Result;
	}

private:
	std::wstring Text;

	int32 Compare(std::wstring_view Other, ESearchCase::Type Case) const;
};

uint32 GetTypeHash(std::wstring_view Text);
inline uint32 GetTypeHash(const FString& Text) { return GetTypeHash(Text.View()); }
inline uint32 GetTypeHash(const TCHAR* Text) { return GetTypeHash(std::wstring_view(Text)); }

/** Reading numbers from text: leading blanks and sign, digits up to the first other character, nothing readable is 0. */
struct FCString
{
	/** Beyond the limits of the type, the limit. */
	static int32 Atoi(const TCHAR* Text);
	static int64 Atoi64(const TCHAR* Text);
	static uint64 Strtoui64(const TCHAR* Text, TCHAR** End, int32 Base);
	static double Atod(const TCHAR* Text);
	static float Atof(const TCHAR* Text);
	static int32 Strlen(const TCHAR* Text) { return static_cast<int32>(std::wstring_view(Text).size()); }
	static int32 Stricmp(const TCHAR* A, const TCHAR* B) { return FString(A).Compare(FString(B), ESearchCase::IgnoreCase); }
	static int32 Strcmp(const TCHAR* A, const TCHAR* B) { return std::wstring_view(A).compare(B); }
};

#define TCHAR_TO_UTF8(Text) FString(Text).ToUtf8().c_str()
#define UTF8_TO_TCHAR(Text) *FString(static_cast<const char*>(Text))
#define TCHAR_TO_ANSI(Text) TCHAR_TO_UTF8(Text)
#define ANSI_TO_TCHAR(Text) UTF8_TO_TCHAR(Text)

inline FString LexToString(const FString& Value) { return Value; }
inline FString LexToString(bool bValue) { return bValue ? TEXT("true") : TEXT("false"); }
template <typename T>
	requires std::is_integral_v<T>
FString LexToString(T Value)
{
	return FString::FromInt(static_cast<int64>(Value));
}
inline FString LexToString(double Value) { return FString::SanitizeFloat(Value); }
