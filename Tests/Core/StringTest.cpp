#include "Support/Test.h"

#include <clocale>

namespace
{
TArray<FString> Split(const TCHAR* Text, const TCHAR* Marker, bool bDropEmpty)
{
	TArray<FString> Pieces;
	FString(Text).ParseIntoArray(Pieces, Marker, bDropEmpty);
	return Pieces;
}
}

TEST(String, FormatsAsPrintfDoes)
{
	const std::pair<FString, const TCHAR*> Cases[] = {
		{FString::Printf(TEXT("%.2d|%.3d|%.0d"), 3, -7, 0), TEXT("03|-007|")},
		{FString::Printf(TEXT("%5.1f%%"), 12.34f), TEXT(" 12.3%")},
		{FString::Printf(TEXT("%05d|%-5d|%+d|% d"), 42, 42, 42, 42), TEXT("00042|42   |+42| 42")},
		{FString::Printf(TEXT("%lld|%llu"), MIN_int64, MAX_uint64), TEXT("-9223372036854775808|18446744073709551615")},
		{FString::Printf(TEXT("%u|%x|%08X"), -1, 255, 0xBEEFu), TEXT("4294967295|ff|0000BEEF")},
		{FString::Printf(TEXT("%s|%6s|%-6s|%.2s"), TEXT("\u00e9t\u00e9"), TEXT("ab"), TEXT("ab"), TEXT("abc")),
			TEXT("\u00e9t\u00e9|    ab|ab    |ab")},
		{FString::Printf(TEXT("%c%c"), 'A', TEXT('\u0416')), TEXT("A\u0416")},
		{FString::Printf(TEXT("%*d|%.*f"), 4, 7, 2, 1.005), TEXT("   7|1.00")},
		{FString::Printf(TEXT("%g|%e"), 0.0001, 12345.678), TEXT("0.0001|1.234568e+04")},
		{FString::Printf(TEXT("%f"), 0.1), TEXT("0.100000")},
		// A text from a translation may not fit its arguments.
		{FString::PrintfRuntime(TEXT("%d of %s, %d"), TEXT("a"), 3), TEXT("%d of a, 3")},
	};
	for (const auto& [Actual, Expected] : Cases)
		EXPECT_TEXT(Actual, Expected);
}

TEST(String, ReadsNumbers)
{
	const struct
	{
		const TCHAR* Text;
		int64 Whole;
		double Real;
		bool bNumeric;
		bool bTrue;
	} Cases[] = {
		{TEXT("42"), 42, 42.0, true, true},
		{TEXT("  -7.5kg"), -7, -7.5, false, true},
		{TEXT("+3"), 3, 3.0, true, true},
		{TEXT(".5"), 0, 0.5, true, true},
		{TEXT("1.2.3"), 1, 1.2, false, true},
		{TEXT("2e3"), 2, 2000.0, false, true},
		{TEXT("2em"), 2, 2.0, false, true},
		{TEXT("1,5"), 1, 1.0, false, true},
		{TEXT("- 5"), 0, 0.0, false, false},
		{TEXT("0.0"), 0, 0.0, true, false},
		{TEXT("99999999999999999999"), MAX_int64, 1e20, true, true},
		{TEXT("Yes"), 0, 0.0, false, true},
		{TEXT("ON"), 0, 0.0, false, true},
		{TEXT("no"), 0, 0.0, false, false},
		{TEXT("-"), 0, 0.0, false, false},
		{TEXT(""), 0, 0.0, false, false},
	};
	// Some countries write a comma, but files don't.
	const std::string OldLocale = setlocale(LC_NUMERIC, nullptr);
	setlocale(LC_NUMERIC, "de_DE.UTF-8");
	for (const auto& Case : Cases)
	{
		SCOPED_TRACE(FString(Case.Text).ToUtf8());
		EXPECT_EQ(FCString::Atoi64(Case.Text), Case.Whole);
		EXPECT_EQ(FCString::Atod(Case.Text), Case.Real);
		EXPECT_EQ(FString(Case.Text).IsNumeric(), Case.bNumeric);
		EXPECT_EQ(FString(Case.Text).ToBool(), Case.bTrue);
	}
	EXPECT_EQ(FCString::Atoi(TEXT("3000000000")), MAX_int32);
	EXPECT_EQ(FCString::Atoi(TEXT("-3000000000")), MIN_int32);
	EXPECT_EQ(FCString::Atod(TEXT("-1e999")), -std::numeric_limits<double>::max());
	EXPECT_EQ(FCString::Atod(TEXT("1e-999")), 0.0);
	EXPECT_EQ(FCString::Atof(TEXT("1e99")), std::numeric_limits<float>::max());
	EXPECT_TEXT(FString::SanitizeFloat(2.0), TEXT("2.0"));
	EXPECT_TEXT(FString::SanitizeFloat(-0.1234567), TEXT("-0.123457"));
	EXPECT_TEXT(FString::SanitizeFloat(3.0, 0), TEXT("3"));
	setlocale(LC_NUMERIC, OldLocale.c_str());
}

TEST(String, SplitsWithoutTrimming)
{
	using FPieces = TArray<FString>;
	EXPECT_EQ(Split(TEXT("a, b,,c,"), TEXT(","), true), FPieces({TEXT("a"), TEXT(" b"), TEXT("c")}));
	EXPECT_EQ(
		Split(TEXT("a, b,,c,"), TEXT(","), false), FPieces({TEXT("a"), TEXT(" b"), TEXT(""), TEXT("c"), TEXT("")}));
	EXPECT_EQ(Split(TEXT(""), TEXT(","), false), FPieces({TEXT("")}));
	EXPECT_EQ(Split(TEXT(""), TEXT(","), true), FPieces());
	EXPECT_EQ(Split(TEXT("a--b-c"), TEXT("--"), true), FPieces({TEXT("a"), TEXT("b-c")}));

	FPieces Lines, Words;
	FString(TEXT("one\r\ntwo\n\nthree\rfour")).ParseIntoArrayLines(Lines, false);
	EXPECT_EQ(Lines, FPieces({TEXT("one"), TEXT("two"), TEXT(""), TEXT("three"), TEXT("four")}));
	FString(TEXT(" one\t two\nthree ")).ParseIntoArrayWS(Words);
	EXPECT_EQ(Words, FPieces({TEXT("one"), TEXT("two"), TEXT("three")}));

	FString Left = TEXT("a=b=c"), Right = TEXT("kept");
	EXPECT_TRUE(Left.Split(TEXT("="), &Left, &Right, ESearchCase::IgnoreCase, ESearchDir::FromEnd));
	EXPECT_TEXT(Left + TEXT("|") + Right, TEXT("a=b|c"));
	EXPECT_TRUE(Left.Split(TEXT("="), &Left, &Right));
	EXPECT_TEXT(Left + TEXT("|") + Right, TEXT("a|b"));
	EXPECT_FALSE(Left.Split(TEXT("="), &Left, &Right));
	EXPECT_TEXT(Left + TEXT("|") + Right, TEXT("a|b"));
}

TEST(String, IgnoresTheCaseOfPlainLettersOnly)
{
	const FString Text = TEXT("Left HOOK, left \u00c9tage");
	EXPECT_TRUE(Text == TEXT("LEFT hook, LEFT \u00c9TAGE"));
	EXPECT_FALSE(Text == TEXT("LEFT hook, LEFT \u00e9TAGE"));
	EXPECT_FALSE(Text.Equals(TEXT("LEFT hook, LEFT \u00c9TAGE")));
	EXPECT_TRUE(Text.StartsWith(TEXT("LEFT")) && !Text.StartsWith(TEXT("LEFT"), ESearchCase::CaseSensitive));
	EXPECT_EQ(Text.Find(TEXT("LEFT"), ESearchCase::IgnoreCase, ESearchDir::FromEnd), 11);
	EXPECT_EQ(Text.Find(TEXT("left"), ESearchCase::CaseSensitive), 11);
	EXPECT_EQ(Text.Find(TEXT("left"), ESearchCase::IgnoreCase, ESearchDir::FromStart, 1), 11);
	EXPECT_TEXT(Text.Replace(TEXT("LEFT"), TEXT("x")), TEXT("x HOOK, x \u00c9tage"));
	EXPECT_TEXT(FString(TEXT("a.b")).Replace(TEXT("."), TEXT("..")), TEXT("a..b"));
	EXPECT_TRUE(FString(TEXT("LBC_12.sav")).MatchesWildcard(TEXT("lbc_*.?av")));
	EXPECT_FALSE(FString(TEXT("LBC_12.save")).MatchesWildcard(TEXT("lbc_*.?av")));
}

TEST(String, ChangesTheCaseOfAllLetters)
{
	EXPECT_TEXT(FString(TEXT("Jos\u00e9 N\u00fa\u00f1ez")).ToUpper(), TEXT("JOS\u00c9 N\u00da\u00d1EZ"));
	EXPECT_TEXT(FString(TEXT("\u0418\u0432\u0430\u043d")).ToUpper(), TEXT("\u0418\u0412\u0410\u041d"));
	EXPECT_TEXT(FString(TEXT("\u00c9TAGE 9")).ToLower(), TEXT("\u00e9tage 9"));
}

TEST(String, SurvivesWhatIsNoUtf8)
{
	const std::pair<const char*, const TCHAR*> Cases[] = {
		{"caf\xC3\xA9 \xF0\x9F\xA5\x8A", TEXT("caf\u00e9 \U0001F94A")},
		{"a\xC3", TEXT("a\uFFFD")},
		{"\xC0\xAF|\xED\xA0\x80|\xFF", TEXT("\uFFFD\uFFFD|\uFFFD|\uFFFD")},
	};
	for (const auto& [Utf8, Expected] : Cases)
		EXPECT_TEXT(FString::FromUtf8(Utf8), Expected);
	EXPECT_EQ(FString(TEXT("caf\u00e9 \U0001F94A")).ToUtf8(), Cases[0].first);
}

TEST(Name, KeepsItsFirstSpelling)
{
	const FName First = TEXT("Test_Mask_01");
	EXPECT_EQ(FName(TEXT("test_mask_01")), First);
	EXPECT_NE(FName(TEXT("Test_Mask_1")), First);
	EXPECT_TEXT(FName(TEXT("TEST_MASK_01")).ToString(), TEXT("Test_Mask_01"));
	EXPECT_TEXT(FName(TEXT("4_dots")).ToString(), TEXT("4_dots"));
	for (const FName& None : {FName(), FName(TEXT("")), FName(TEXT("none")), NAME_None})
	{
		EXPECT_TRUE(None.IsNone());
		EXPECT_TEXT(None.ToString(), TEXT("None"));
	}
}
