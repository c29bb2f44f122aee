#include "Menu/PG2ControllerOptions.h"

#include "Support/Test.h"

TEST(OptionsConfiguration, UnderstandsOnlyPlainAnswers)
{
	const FPG2OptionsConfiguration Default;
	const FPG2OptionsConfiguration Set({{TEXT("SupportURL"), TEXT("https://help")},
		{TEXT("ShowResetProfileButton"), TEXT("TRUE")}, {TEXT("ChristmasTheme"), TEXT("1")}});
	EXPECT_TEXT(Set.SupportURL, TEXT("https://help"));
	EXPECT_TEXT(Set.TermsOfServiceURL, Default.TermsOfServiceURL);
	EXPECT_TRUE(Set.ShowResetProfileButton);
	EXPECT_FALSE(Set.ChristmasTheme);

	const std::pair<const TCHAR*, int32> TieIn[] = {
		{TEXT("FALSE"), 0}, {TEXT("0"), 0}, {TEXT("true"), 1}, {TEXT("2"), 2}, {TEXT("3"), 1}};
	for (const auto& [Text, State] : TieIn)
		EXPECT_EQ(FPG2OptionsConfiguration({{TEXT("NoTavroPopupActive"), Text}}).TieInPopupState, State)
			<< FString(Text).ToUtf8();
}
