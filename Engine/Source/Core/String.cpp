#include "Core/String.h"

#include <charconv>
#include <cmath>
#include <unicode/uchar.h>

namespace
{
constexpr std::wstring_view Blanks = L" \t\n\v\f\r\u00A0\u3000";
constexpr TCHAR ReplacementCharacter = 0xFFFD;

bool SameIgnoringCase(TCHAR A, TCHAR B)
{
	return A == B || FChar::ToLower(A) == FChar::ToLower(B);
}

int32 Sign(int32 Value)
{
	return (Value > 0) - (Value < 0);
}

int32 CompareIgnoringCase(std::wstring_view A, std::wstring_view B)
{
	const size_t Common = std::min(A.size(), B.size());
	for (size_t Index = 0; Index < Common; ++Index)
	{
		const TCHAR Left = FChar::ToLower(A[Index]);
		const TCHAR Right = FChar::ToLower(B[Index]);
		if (Left != Right)
			return Left < Right ? -1 : 1;
	}
	return A.size() == B.size() ? 0 : (A.size() < B.size() ? -1 : 1);
}

size_t FindIn(std::wstring_view Text, std::wstring_view Wanted, size_t Start, ESearchCase::Type Case)
{
	if (Start > Text.size())
		return std::wstring_view::npos;
	if (Case == ESearchCase::CaseSensitive)
		return Text.find(Wanted, Start);
	const auto Found = std::search(Text.begin() + Start, Text.end(), Wanted.begin(), Wanted.end(), SameIgnoringCase);
	return Found == Text.end() && !Wanted.empty() ? std::wstring_view::npos : static_cast<size_t>(Found - Text.begin());
}

size_t FindLastIn(std::wstring_view Text, std::wstring_view Wanted, size_t End, ESearchCase::Type Case)
{
	if (Wanted.size() > Text.size())
		return std::wstring_view::npos;
	for (size_t Place = std::min(End, Text.size() - Wanted.size()) + 1; Place-- > 0;)
	{
		if (FindIn(Text.substr(Place, Wanted.size()), Wanted, 0, Case) == 0)
			return Place;
	}
	return std::wstring_view::npos;
}

/** The readable number at the start of a text, as plain characters. */
std::string NumberPrefix(const TCHAR* Text, bool bReal)
{
	while (FChar::IsWhitespace(*Text))
		++Text;
	std::string Digits;
	if (*Text == '-')
		Digits += '-';
	if (*Text == '-' || *Text == '+')
		++Text;
	for (; *Text && *Text < 128; ++Text)
	{
		const char Char = static_cast<char>(*Text);
		const bool bSignOfExponent =
			(Char == '-' || Char == '+') && !Digits.empty() && (Digits.back() == 'e' || Digits.back() == 'E');
		if (!FChar::IsDigit(Char) && !(bReal && (Char == '.' || Char == 'e' || Char == 'E' || bSignOfExponent)))
			break;
		Digits += Char;
	}
	return Digits;
}

/** Whether all characters are ASCII, as in almost every text. Looks at all of them, because that needs no branches. */
template <typename Texts>
bool IsPlain(const Texts& Text)
{
	std::make_unsigned_t<typename Texts::value_type> Bits = 0;
	for (const auto Char : Text)
		Bits |= Char;
	return Bits < 0x80;
}

/** How many bytes follow this one in UTF-8, which begins a character beyond ASCII; 0 if none can begin with it. */
int32 CountFollowing(uint8 First)
{
	if (First < 0xC2 || First > 0xF4)
		return 0;
	if (First < 0xE0)
		return 1;
	return First < 0xF0 ? 2 : 3;
}
}

bool FChar::IsAlpha(TCHAR Char)
{
	return u_isalpha(static_cast<UChar32>(Char));
}

bool FChar::IsPunct(TCHAR Char)
{
	return u_ispunct(static_cast<UChar32>(Char));
}

bool FChar::IsEmoji(TCHAR Char)
{
	const UChar32 Code = static_cast<UChar32>(Char);
	return Code > 0x7F && (u_hasBinaryProperty(Code, UCHAR_EMOJI) || u_hasBinaryProperty(Code, UCHAR_EMOJI_COMPONENT));
}

FString::FString(const char* Utf8) : FString(FromUtf8(Utf8 ? Utf8 : "")) {}

FString FString::FromUtf8(std::string_view Utf8)
{
	if (IsPlain(Utf8))
		return FString(std::wstring(Utf8.begin(), Utf8.end()));
	FString Result;
	Result.Text.reserve(Utf8.size());
	for (size_t Place = 0; Place < Utf8.size();)
	{
		const uint8 First = static_cast<uint8>(Utf8[Place++]);
		if (First < 0x80)
		{
			Result.Text += static_cast<TCHAR>(First);
			continue;
		}
		const int32 Following = CountFollowing(First);
		uint32 Char = First & (0x3F >> Following);
		int32 Read = 0;
		for (; Read < Following && Place < Utf8.size() && (Utf8[Place] & 0xC0) == 0x80; ++Read)
			Char = (Char << 6) | (Utf8[Place++] & 0x3F);
		constexpr uint32 Smallest[] = {0, 0x80, 0x800, 0x10000};
		const bool bWhole = Following > 0 && Read == Following && Char >= Smallest[Following] && Char <= 0x10FFFF
			&& (Char < 0xD800 || Char > 0xDFFF);
		Result.Text += bWhole ? static_cast<TCHAR>(Char) : ReplacementCharacter;
	}
	return Result;
}

std::string FString::ToUtf8() const
{
	if (IsPlain(Text))
		return std::string(Text.begin(), Text.end());
	std::string Result;
	Result.reserve(Text.size());
	for (const TCHAR Wide : Text)
	{
		uint32 Char = static_cast<uint32>(Wide);
		if (Char < 0x80)
		{
			Result += static_cast<char>(Char);
			continue;
		}
		if (Char > 0x10FFFF || (Char >= 0xD800 && Char <= 0xDFFF))
			Char = ReplacementCharacter;
		if (Char < 0x800)
			Result += static_cast<char>(0xC0 | (Char >> 6));
		else
		{
			if (Char < 0x10000)
				Result += static_cast<char>(0xE0 | (Char >> 12));
			else
			{
				Result += static_cast<char>(0xF0 | (Char >> 18));
				Result += static_cast<char>(0x80 | ((Char >> 12) & 0x3F));
			}
			Result += static_cast<char>(0x80 | ((Char >> 6) & 0x3F));
		}
		Result += static_cast<char>(0x80 | (Char & 0x3F));
	}
	return Result;
}

FString operator/(const FString& A, const FString& B)
{
	if (A.IsEmpty() || B.IsEmpty())
		return A + B;
	const bool bEnds = A.Text.back() == '/';
	const bool bStarts = B.Text.front() == '/';
	if (bEnds && bStarts)
		return A + B.Mid(1);
	return bEnds || bStarts ? A + B : A + TEXT("/") + B;
}

bool FString::Equals(const FString& Other, ESearchCase::Type Case) const
{
	// Equal texts are mostly spelled alike, which is quicker to see.
	if (Text == Other.Text)
		return true;
	return Case == ESearchCase::IgnoreCase && Text.size() == Other.Text.size()
		&& CompareIgnoringCase(Text, Other.Text) == 0;
}

int32 FString::Compare(const FString& Other, ESearchCase::Type Case) const
{
	return Compare(Other.View(), Case);
}

int32 FString::Compare(std::wstring_view Other, ESearchCase::Type Case) const
{
	return Case == ESearchCase::CaseSensitive ? Sign(View().compare(Other)) : CompareIgnoringCase(Text, Other);
}

int32 FString::Find(const FString& Wanted, ESearchCase::Type Case, ESearchDir::Type Direction, int32 Start) const
{
	size_t Found;
	if (Direction == ESearchDir::FromStart)
		Found = FindIn(Text, Wanted.Text, static_cast<size_t>(std::max(Start, 0)), Case);
	else
		Found = FindLastIn(
			Text, Wanted.Text, Start == INDEX_NONE ? Text.size() : static_cast<size_t>(std::max(Start, 0)), Case);
	return Found == std::wstring::npos ? INDEX_NONE : static_cast<int32>(Found);
}

bool FString::FindChar(TCHAR Wanted, int32& OutIndex) const
{
	OutIndex = static_cast<int32>(Text.find(Wanted)); // "Not found" is all ones, which is INDEX_NONE.
	return OutIndex != INDEX_NONE;
}

bool FString::FindLastChar(TCHAR Wanted, int32& OutIndex) const
{
	OutIndex = static_cast<int32>(Text.rfind(Wanted));
	return OutIndex != INDEX_NONE;
}

bool FString::HasAt(int32 Place, const FString& Part, ESearchCase::Type Case) const
{
	return Place >= 0 && Place < Len() && !Part.IsEmpty()
		&& Part.Compare(View().substr(static_cast<size_t>(Place), Part.Text.size()), Case) == 0;
}

bool FString::MatchesWildcard(const FString& Pattern, ESearchCase::Type Case) const
{
	int32 At = 0, AtPattern = 0, Star = INDEX_NONE, AfterStar = 0;
	const auto Fits = [&](TCHAR A, TCHAR B)
	{ return B == '?' || A == B || (Case == ESearchCase::IgnoreCase && SameIgnoringCase(A, B)); };
	while (At < Len())
	{
		if (AtPattern < Pattern.Len() && Pattern[AtPattern] == '*')
		{
			Star = AtPattern++;
			AfterStar = At;
		}
		else if (AtPattern < Pattern.Len() && Fits((*this)[At], Pattern[AtPattern]))
		{
			++At;
			++AtPattern;
		}
		else if (Star != INDEX_NONE)
		{
			AtPattern = Star + 1;
			At = ++AfterStar;
		}
		else
			return false;
	}
	while (AtPattern < Pattern.Len() && Pattern[AtPattern] == '*')
		++AtPattern;
	return AtPattern == Pattern.Len();
}

FString FString::Mid(int32 Start, int32 Count) const
{
	const int32 First = std::clamp(Start, 0, Len());
	return Count <= 0 ? FString() : FString(Text.substr(static_cast<size_t>(First), static_cast<size_t>(Count)));
}

FString FString::Replace(const TCHAR* From, const TCHAR* To, ESearchCase::Type Case) const
{
	FString Result = *this;
	Result.ReplaceInline(From, To, Case);
	return Result;
}

int32 FString::ReplaceInline(const TCHAR* From, const TCHAR* To, ESearchCase::Type Case)
{
	const std::wstring_view Wanted = From;
	if (Wanted.empty())
		return 0;
	std::wstring Result;
	int32 Replaced = 0;
	size_t Copied = 0;
	for (size_t Found; (Found = FindIn(Text, Wanted, Copied, Case)) != std::wstring::npos; ++Replaced)
	{
		Result.append(Text, Copied, Found - Copied);
		Result += To;
		Copied = Found + Wanted.size();
	}
	if (Replaced > 0)
	{
		Result.append(Text, Copied);
		Text = MoveTemp(Result);
	}
	return Replaced;
}

bool FString::RemoveFromStart(const FString& Start, ESearchCase::Type Case)
{
	if (!StartsWith(Start, Case))
		return false;
	Text.erase(0, Start.Text.size());
	return true;
}

bool FString::RemoveFromEnd(const FString& End, ESearchCase::Type Case)
{
	if (!EndsWith(End, Case))
		return false;
	Text.resize(Text.size() - End.Text.size());
	return true;
}

FString FString::ToUpper() const
{
	FString Result = *this;
	for (TCHAR& Char : Result)
		Char = static_cast<TCHAR>(u_toupper(Char));
	return Result;
}

FString FString::ToLower() const
{
	FString Result = *this;
	for (TCHAR& Char : Result)
		Char = static_cast<TCHAR>(u_tolower(Char));
	return Result;
}

FString FString::TrimStart() const
{
	const size_t First = Text.find_first_not_of(Blanks);
	return First == std::wstring::npos ? FString() : FString(Text.substr(First));
}

FString FString::TrimEnd() const
{
	return FString(Text.substr(0, Text.find_last_not_of(Blanks) + 1));
}

void FString::TrimStartAndEndInline()
{
	Text.erase(Text.find_last_not_of(Blanks) + 1);
	Text.erase(0, Text.find_first_not_of(Blanks));
}

FString FString::TrimQuotes() const
{
	const bool bStart = !IsEmpty() && Text.front() == '"';
	const bool bEnd = Len() > (bStart ? 1 : 0) && Text.back() == '"';
	return Mid(bStart, Len() - bStart - bEnd);
}

FString FString::LeftPad(int32 Length) const
{
	return ChrN(std::max(Length - Len(), 0), ' ') + *this;
}

FString FString::RightPad(int32 Length) const
{
	return *this + ChrN(std::max(Length - Len(), 0), ' ');
}

bool FString::Split(const FString& Marker, FString* OutLeft, FString* OutRight, ESearchCase::Type Case,
	ESearchDir::Type Direction) const
{
	const int32 Found = Find(Marker, Case, Direction);
	if (Found == INDEX_NONE || Marker.IsEmpty())
		return false;
	FString LeftPart = Left(Found);
	FString RightPart = Mid(Found + Marker.Len());
	if (OutLeft)
		*OutLeft = MoveTemp(LeftPart);
	if (OutRight)
		*OutRight = MoveTemp(RightPart);
	return true;
}

int32 FString::ParseIntoArray(TArray<FString>& OutPieces, const TCHAR* Delimiter, bool bDropEmpty) const
{
	OutPieces.Reset();
	const std::wstring_view Marker = Delimiter;
	const std::wstring_view Whole = Text;
	for (size_t Start = 0; Start <= Whole.size();)
	{
		const size_t End = Marker.empty()
			? Whole.size()
			: std::min(FindIn(Whole, Marker, Start, ESearchCase::CaseSensitive), Whole.size());
		if (End > Start || !bDropEmpty)
			OutPieces.Emplace(Whole.substr(Start, End - Start));
		if (End == Whole.size())
			break;
		Start = End + Marker.size();
	}
	return OutPieces.Num();
}

int32 FString::ParseIntoArrayLines(TArray<FString>& OutLines, bool bDropEmpty) const
{
	return Replace(TEXT("\r\n"), TEXT("\n"))
		.Replace(TEXT("\r"), TEXT("\n"))
		.ParseIntoArray(OutLines, TEXT("\n"), bDropEmpty);
}

int32 FString::ParseIntoArrayWS(TArray<FString>& OutWords) const
{
	FString Spaced = *this;
	std::replace_if(Spaced.begin(), Spaced.end(), FChar::IsWhitespace, L' ');
	return Spaced.ParseIntoArray(OutWords, TEXT(" "));
}

FString FString::Join(const TArray<FString>& Pieces, const TCHAR* Separator)
{
	FString Result;
	for (const FString& Piece : Pieces)
	{
		if (&Piece != Pieces.GetData())
			Result += Separator;
		Result += Piece;
	}
	return Result;
}

bool FString::IsNumeric() const
{
	const size_t First = !IsEmpty() && (Text[0] == '-' || Text[0] == '+') ? 1 : 0;
	if (Text.size() == First)
		return false;
	bool bPoint = false;
	for (size_t Index = First; Index < Text.size(); ++Index)
	{
		if (Text[Index] == '.' && !bPoint)
			bPoint = true;
		else if (!FChar::IsDigit(Text[Index]))
			return false;
	}
	return true;
}

bool FString::ToBool() const
{
	return *this == TEXT("true") || *this == TEXT("yes") || *this == TEXT("on") || FCString::Atod(Text.c_str()) != 0.0;
}

FString FString::FromInt(int64 Number)
{
	return FString(std::to_wstring(Number));
}

FString FString::SanitizeFloat(double Number, int32 MinDecimals)
{
	FString Result = Printf(TEXT("%f"), Number);
	int32 Point;
	if (!Result.FindChar('.', Point))
		return Result; // Infinite, or not a number.
	const int32 Shortest = Point + 1 + MinDecimals;
	while (Result.Len() > Shortest && Result.Text.back() == '0')
		Result.Text.pop_back();
	if (Result.Text.back() == '.')
		Result.Text.pop_back();
	return Result == TEXT("-0.0") ? FString(TEXT("0.0")) : Result;
}

FString FString::FormatAsNumber(int64 Number)
{
	FString Result = FromInt(Number);
	for (int32 Place = Result.Len() - 3; Place > (Number < 0 ? 1 : 0); Place -= 3)
		Result.InsertAt(Place, TEXT(","));
	return Result;
}

uint32 GetTypeHash(std::wstring_view Text)
{
	// Two characters a step. A letter's case is one bit, so letters are lowered without a branch.
	constexpr uint64 Factor = 0x9E3779B97F4A7C15ull;
	const auto Lower = [](uint32 Char) { return Char | ((Char - 'A' < 26u) << 5); };
	uint64 Hash = Text.size();
	size_t Index = 0;
	for (; Index + 1 < Text.size(); Index += 2)
	{
		const uint64 Pair = Lower(Text[Index]) | static_cast<uint64>(Lower(Text[Index + 1])) << 32;
		Hash = (Hash ^ Pair) * Factor;
		Hash ^= Hash >> 32;
	}
	if (Index < Text.size())
		Hash = (Hash ^ Lower(Text[Index])) * Factor;
	return static_cast<uint32>(Hash ^ (Hash >> 32));
}

int32 FCString::Atoi(const TCHAR* Text)
{
	return static_cast<int32>(std::clamp<int64>(Atoi64(Text), MIN_int32, MAX_int32));
}

int64 FCString::Atoi64(const TCHAR* Text)
{
	const std::string Digits = NumberPrefix(Text, false);
	int64 Number = 0;
	const auto Result = std::from_chars(Digits.data(), Digits.data() + Digits.size(), Number);
	if (Result.ec == std::errc::result_out_of_range)
		return Digits[0] == '-' ? MIN_int64 : MAX_int64;
	return Number;
}

uint64 FCString::Strtoui64(const TCHAR* Text, TCHAR** End, int32 Base)
{
	return std::wcstoull(Text, End, Base);
}

double FCString::Atod(const TCHAR* Text)
{
	const std::string Digits = NumberPrefix(Text, true);
	double Number = 0.0;
	const auto Result = std::from_chars(Digits.data(), Digits.data() + Digits.size(), Number);
	if (Result.ec != std::errc::result_out_of_range)
		return Number;
	const size_t Exponent = Digits.find_first_of("eE");
	const bool bTiny = Exponent == std::string::npos ? Digits.find_first_of("123456789") > Digits.find('.')
													 : Digits[Exponent + 1] == '-';
	constexpr double Limit = std::numeric_limits<double>::max();
	return bTiny ? 0.0 : Digits[0] == '-' ? -Limit : Limit;
}

float FCString::Atof(const TCHAR* Text)
{
	constexpr double Limit = std::numeric_limits<float>::max();
	return static_cast<float>(std::clamp(Atod(Text), -Limit, Limit));
}
