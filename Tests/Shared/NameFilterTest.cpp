#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/PG2NameFilter.h"
#include "Support/Test.h"

TEST(NameFilter, SeesThroughDisguises)
{
	const struct
	{
		const TCHAR* Name;
		const TCHAR* Reason;
		const TCHAR* AggressiveReason;
	} Cases[] = {
		{TEXT("Foo"), TEXT("foo"), TEXT("foo")},
		{TEXT("F00"), TEXT("foo"), TEXT("foo")},
		{TEXT("f-o-o"), TEXT("foo"), TEXT("foo")},
		{TEXT("xfoox"), TEXT(""), TEXT("foo")},
		{TEXT("foofoo"), TEXT("[MANY WORDS]"), TEXT("foo")},
		{TEXT("baaad wooord"), TEXT("badword"), TEXT("badword")},
		{TEXT("Foolia"), TEXT(""), TEXT("")},
		{TEXT("Foolia2"), TEXT(""), TEXT("foo")},
		{TEXT("--"), TEXT("[MANY WORDS]"), TEXT("")},
		{TEXT(""), TEXT(""), TEXT("")},
		{TEXT("Marlo"), TEXT(""), TEXT("")},
	};
	UPG2ControllerOnlineSettings* Settings = NewObject<UPG2ControllerOnlineSettings>();
	for (const bool bAggressive : {false, true})
	{
		Settings->GetStore().SetSectionFromText(TEXT("ProfanityFilter"),
			FString::Printf(
				TEXT("{\"Aggressive\":%d,\"Whitelist\":\"foolia\",\"Blacklist\":\"foo, bad word\"}"), bAggressive));
		const FPG2NameFilter Filter(Settings);
		for (const auto& Case : Cases)
			EXPECT_TEXT(Filter.FindReason(Case.Name), bAggressive ? Case.AggressiveReason : Case.Reason);
	}
}

TEST(NameFilter, KnowsWordsOfOtherLanguages)
{
	UPG2ControllerOnlineSettings* Settings = NewObject<UPG2ControllerOnlineSettings>();
	EXPECT_TEXT(FPG2NameFilter(Settings).FindReason(TEXT("Stronzo")), TEXT(""));
	Settings->GetStore().SetSectionFromText(TEXT("ProfanityFilter"), TEXT("{\"EnglishOnly\":false}"));
	EXPECT_TEXT(FPG2NameFilter(Settings).FindReason(TEXT("Str0nz0")), TEXT("stronzo"));
	EXPECT_TEXT(FPG2NameFilter(nullptr).FindReason(TEXT("Fanny")), TEXT(""));
}
