#include "Platform/SeenText.h"
#include "Support/Test.h"

TEST(SeenText, StandsAsItIsReadInItsLanguage)
{
	const struct
	{
		const TCHAR* Written;
		const TCHAR* Seen;
	} Cases[] = {
		{TEXT("Żółć 王 5"), TEXT("Żółć 王 5")},
		// Only the name is turned round, not the number behind it.
		{TEXT("1. \u05DE\u05E9\u05D4 (KO)\n25"), TEXT("1. \u05D4\u05E9\u05DE (KO)\n25")},
		// Each letter has the form that suits its neighbours, and two of them become one.
		{TEXT("\u0633\u0644\u0627\u0645"), TEXT("\uFEE1\uFEFC\uFEB3")},
		// The short i comes before its letter, and before two that are joined.
		{TEXT("\u0905\u092E\u093F\u0924 \u092A\u094D\u0930\u093F\u092F\u093E"),
			TEXT("\u0905\u093F\u092E\u0924 \u093F\u092A\u094D\u0930\u092F\u093E")},
	};
	for (const auto& Case : Cases)
	{
		FString Buffer;
		EXPECT_TEXT(GetSeenText(Case.Written, Buffer), Case.Seen);
	}
}
