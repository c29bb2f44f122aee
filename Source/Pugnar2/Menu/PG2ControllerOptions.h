#pragma once

#include "Controllers/PG2Controller.h"
#include "PG2ControllerOptions.generated.h"

struct FPG2OptionsConfiguration
{
	FString TermsOfServiceURL = TEXT("https://pugnar2.example/terms");
	FString SupportURL = TEXT("https://pugnar2.example/support");
	bool ShowResetProfileButton = false;
	bool ChristmasTheme = false;
	/** 0 to 2. */
	int32 TieInPopupState = 1;
	bool AppleIDLogin = false;

	FPG2OptionsConfiguration() = default;
	/** What is missing or makes no sense keeps its default. */
	explicit FPG2OptionsConfiguration(const TMap<FString, FString>& Values);
};

/** What the configuration says about the options screen and a few popups. */
UCLASS()
class UPG2ControllerOptions : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	/** Of several rows the last one counts, as a whole. */
	virtual void ReadConfig(const UPG2ControllerOnlineSettings& Settings) override;
	const FPG2OptionsConfiguration& GetConfiguration() const { return Configuration; }

private:
	FPG2OptionsConfiguration Configuration;
};
