#include "Core/Culture/Internationalization.h"
#include "Core/DateTime.h"
#include "Core/Files/FileHelper.h"
#include "Core/Files/Paths.h"
#include "Support/Test.h"

namespace
{
/** A project of its own with a few translations. */
class FTextTest : public testing::Test
{
protected:
	const FString OldProject = FPaths::ProjectDir();

	void SetUp() override
	{
		const FString Project = FPaths::ProjectSavedDir() + TEXT("Project/");
		const auto AddTexts = [&Project](const TCHAR* File, const TCHAR* Json)
		{ ASSERT_TRUE(FFileHelper::SaveStringToFile(Json, *(Project + TEXT("Content/Localization/") + File))); };
		AddTexts(TEXT("en/Menu.json"),
			TEXT("{\"MENU\":{\"FIGHT\":\"Fight!\",\"WINS\":\"{Name} won {Count}\",\"QUIT\":\"Quit\"}}"));
		AddTexts(TEXT("de/Menu.json"),
			TEXT("{\"MENU\":{\"FIGHT\":\"Stra\u00dfe\",\"WINS\":\"{Count} Siege f\u00fcr {Name}\"}}"));
		AddTexts(TEXT("de-CH/Menu.json"), TEXT("{\"MENU\":{\"FIGHT\":\"Strasse\"}}"));
		FPaths::SetProjectDir(Project);
		FInternationalization::Get().SetCurrentCulture(TEXT("en"));
	}
	void TearDown() override
	{
		FPaths::SetProjectDir(OldProject);
		FInternationalization::Get().SetCurrentCulture(TEXT("en"));
	}
};
}

TEST_F(FTextTest, FollowsTheLanguage)
{
	const FText Fight = NSLOCTEXT("MENU", "FIGHT", "source");
	const FText Loud = Fight.ToUpper();
	const FText Wins = FText::Format(FText::FromStringTable(TEXT("MENU"), TEXT("WINS")),
		FFormatNamedArguments{{TEXT("Name"), INVTEXT("Ann")}, {TEXT("Count"), 1234567}});
	const struct
	{
		const TCHAR* Culture;
		const TCHAR* Fight;
		const TCHAR* Loud;
		const TCHAR* Wins;
		const TCHAR* Price;
		const TCHAR* Share;
	} Cases[] = {
		{TEXT("en"), TEXT("Fight!"), TEXT("FIGHT!"), TEXT("Ann won 1,234,567"), TEXT("\u20ac1,299.50"), TEXT("25%")},
		{TEXT("de-DE"), TEXT("Stra\u00dfe"), TEXT("STRASSE"), TEXT("1.234.567 Siege f\u00fcr Ann"),
			TEXT("1.299,50\u00a0\u20ac"), TEXT("25\u00a0%")},
		{TEXT("de-CH"), TEXT("Strasse"), TEXT("STRASSE"), TEXT("1\u2019234\u2019567 Siege f\u00fcr Ann"),
			TEXT("EUR\u00a01\u2019299.50"), TEXT("25%")},
	};
	const FText Price = FText::AsCurrency(1299.5, TEXT("EUR"));
	const FText Share = FText::AsPercent(0.25);
	for (const auto& Case : Cases)
	{
		ASSERT_TRUE(FInternationalization::Get().SetCurrentCulture(Case.Culture));
		EXPECT_TEXT(Fight.ToString(), Case.Fight);
		EXPECT_TEXT(Loud.ToString(), Case.Loud);
		EXPECT_TEXT(Wins.ToString(), Case.Wins);
		EXPECT_TEXT(Price.ToString(), Case.Price);
		EXPECT_TEXT(Share.ToString(), Case.Share);
	}
	EXPECT_TEXT(NSLOCTEXT("MENU", "QUIT", "source").ToString(), TEXT("Quit"));
	EXPECT_TEXT(NSLOCTEXT("MENU", "NONE", "source").ToString(), TEXT("source"));
	EXPECT_TEXT(FText::FromStringTable(TEXT("MENU"), TEXT("NONE")).ToString(), TEXT("NONE"));
}

TEST_F(FTextTest, FillsPatterns)
{
	EXPECT_TEXT(
		FText::Format(INVTEXT("{1} {0} {1} {2} {x} {"), INVTEXT("a"), 2.5f).ToString(), TEXT("2.5 a 2.5 {2} {x} {"));
	EXPECT_TEXT(FText::AsNumber(7, {false, 3, 2}).ToString(), TEXT("007.00"));
}

TEST_F(FTextTest, KnowsCultures)
{
	FInternationalization& Languages = FInternationalization::Get();
	ASSERT_TRUE(Languages.SetCurrentCulture(TEXT("zh-Hant-TW")));
	EXPECT_TEXT(Languages.GetCurrentCulture()->GetName(), TEXT("zh-Hant-TW"));
	EXPECT_TEXT(Languages.GetCurrentCulture()->GetTwoLetterISOLanguageName(), TEXT("zh"));
	EXPECT_TEXT(Languages.GetCurrentCulture()->GetRegion(), TEXT("TW"));
	EXPECT_FALSE(Languages.SetCurrentCulture(TEXT("no culture at all")));
	EXPECT_TEXT(Languages.GetCurrentCulture()->GetName(), TEXT("zh-Hant-TW"));
	EXPECT_TEXT(FText::AsDate(FDateTime(2024, 2, 29, 23, 59)).ToString(), TEXT("2024\u5e742\u670829\u65e5"));
}
