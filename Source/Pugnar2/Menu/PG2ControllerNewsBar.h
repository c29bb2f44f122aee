#pragma once

#include "Controllers/PG2Controller.h"
#include "Menu/PG2NewsBarConfiguration.h"
#include "PG2ControllerNewsBar.generated.h"

class UPG2ControllerOnlineSettings;
class UPG2PlayerProfile;

/** Reads from the configuration what is in the news, and says whether this player shall see it now. */
UCLASS()
class UPG2ControllerNewsBar : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	/** Over the game modes. Nothing happens without news. */
	void ShowNewsBar(const FString& ScreenName);
	void HideNewsBar(bool bAnimated);
	bool IsNewsBarShown() const { return bNewsBarShown; }
	/** Dark and deaf, while the player learns something about the screen below. */
	bool IsNewsBarDimmed() const;
	const FNewsBarConfiguration& GetConfiguration() const { return Configuration; }
	/** There is nothing more to read: the button leads to what the news are about. */
	bool LeadsElsewhere() const;
	/** False, and nothing happens, where the player can't go now. */
	bool FollowLink(bool bDryRun) const;
	/** The popup has something for this player today. */
	bool IsItemOfTheDayPopupAvailable() const;

	/** NONE for anything else. */
	static ENewsBarEntryType ParseEntryType(const FString& Text);
	static FString EntryTypeToString(ENewsBarEntryType Type);
	/** "5 HC" or "300 SC"; any other text leaves both as they are. */
	static void ParsePrice(const FString& Text, ECurrencyType& OutCurrency, int32& OutAmount);

private:
	bool bEnabled = false;
	bool bNewsBarShown = false;
	/** Seconds since 1970; 0 for no limit. */
	int64 StartTime = 0;
	int64 EndTime = 0;
	FNewsBarConfiguration Configuration;

	void LoadConfiguration();
	void ReadTexts(const UPG2ControllerOnlineSettings& Settings);
	void ReadClaimPrice(const FString& Price);
	/** New news bring their gift to everybody again. */
	void BeginCampaign(UPG2PlayerProfile& Profile) const;
	bool IsNow() const;
	bool IsEntryValid() const;
	bool IsItemValid() const;
};
