#include "Menu/PG2ControllerOptions.h"

#include "RemoteConfig/PG2ControllerOnlineSettings.h"

static const TCHAR* const Keys[] = {TEXT("TermsOfServiceURL"), TEXT("SupportURL"), TEXT("ShowResetProfileButton"),
	TEXT("ChristmasTheme"), TEXT("NoTavroPopupActive"), TEXT("AppleIDLogin")};

FPG2OptionsConfiguration::FPG2OptionsConfiguration(const TMap<FString, FString>& Values)
{
	const auto IsTrue = [&Values](const TCHAR* Key) { return Values.FindRef(Key) == TEXT("true"); };
	if (const FString* Url = Values.Find(TEXT("TermsOfServiceURL")))
		TermsOfServiceURL = *Url;
	if (const FString* Url = Values.Find(TEXT("SupportURL")))
		SupportURL = *Url;
	ShowResetProfileButton = IsTrue(TEXT("ShowResetProfileButton"));
	ChristmasTheme = IsTrue(TEXT("ChristmasTheme"));
	AppleIDLogin = IsTrue(TEXT("AppleIDLogin"));
	const FString TieIn = Values.FindRef(TEXT("NoTavroPopupActive"));
	if (TieIn == TEXT("0") || TieIn == TEXT("false"))
		TieInPopupState = 0;
	else if (TieIn == TEXT("2"))
		TieInPopupState = 2;
}

void UPG2ControllerOptions::ReadConfig(const UPG2ControllerOnlineSettings& Settings)
{
	for (const FString& Row : Settings.GetResourceUIDs(TEXT("OptionsConfiguration")))
	{
		TMap<FString, FString> Values;
		for (const TCHAR* Key : Keys)
		{
			const FString Value = Settings.GetString(Key, Row);
			if (!Value.IsEmpty())
				Values.Add(Key, Value);
		}
		Configuration = FPG2OptionsConfiguration(Values);
	}
}
