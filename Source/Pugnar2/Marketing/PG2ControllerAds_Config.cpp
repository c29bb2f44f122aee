#include "Marketing/PG2ControllerAds.h"

#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Segmentation/PG2ControllerSegmentation.h"
#include "Shared/PG2Constants.h"
#include "Store/PG2ControllerStore.h"

namespace
{
/** A row leaves alone what it doesn't say. */
void ReadInt(const FPG2ConfigRow& Row, const TCHAR* Key, int32& Value)
{
	if (const FString Text = Row.Get(Key); !Text.IsEmpty())
		Value = FCString::Atoi(*Text);
}

void ReadInt(const FPG2ConfigRow& Row, const TCHAR* Key, uint8& Value)
{
	int32 Number = Value;
	ReadInt(Row, Key, Number);
	Value = static_cast<uint8>(Number);
}

/** Only 1 is true. */
void ReadFlag(const FPG2ConfigRow& Row, const TCHAR* Key, bool& bValue)
{
	if (const FString Text = Row.Get(Key); !Text.IsEmpty())
		bValue = FCString::Atoi(*Text) == 1;
}

void ReadRow(const FPG2ConfigRow& Row, FAdsConfigInterstitials& Config)
{
	ReadFlag(Row, TEXT("interstitial_mainMenuOnFirstLoad"), Config.mainMenuOnFirstLoad);
	ReadInt(Row, TEXT("interstitial_afterXFights"), Config.afterXFights);
	ReadInt(Row, TEXT("interstitial_activeAfterFinishingChapterX"), Config.activeAfterFinishingChapterX);
	ReadInt(Row, TEXT("interstitial_activeAfterFinishingXFights"), Config.activeAfterFinishingXFights);
	ReadFlag(Row, TEXT("interstitial_tryPreload"), Config.interstitial_tryPreload);
	ReadFlag(Row, TEXT("interstitial_checkIngame"), Config.interstitial_checkIngame);
}

void ReadRow(const FPG2ConfigRow& Row, FAdsConfigVideo& Config)
{
	ReadFlag(Row, TEXT("video_energy_recovery"), Config.EnergyRecovery.bEnabled);
	ReadInt(Row, TEXT("video_energy_recovery_max"), Config.EnergyRecovery.Max);
	ReadInt(Row, TEXT("video_energy_recovery_interval"), Config.EnergyRecovery.Interval);
	ReadFlag(Row, TEXT("video_store_button"), Config.StoreButton.bEnabled);
	ReadInt(Row, TEXT("video_store_button_max"), Config.StoreButton.Max);
	ReadInt(Row, TEXT("video_store_button_interval"), Config.StoreButton.Interval);
	ReadFlag(Row, TEXT("offerwall_store_button"), Config.bOfferwallStoreButton);
	ReadFlag(Row, TEXT("video_main_map_currency_button"), Config.MainMapCurrency.bEnabled);
	ReadInt(Row, TEXT("video_main_map_currency_max"), Config.MainMapCurrency.Max);
	ReadInt(Row, TEXT("video_main_map_currency_interval"), Config.MainMapCurrency.Interval);
	ReadInt(Row, TEXT("video_main_map_currency_value"), Config.MainMapCurrencyValue);
	ReadInt(Row, TEXT("video_boosts_max"), Config.BoostsMax);
	ReadInt(Row, TEXT("video_boosts_trigger_each_time"), Config.BoostsTriggerEachTime);
	ReadInt(Row, TEXT("video_boosts_max_on_one_screen"), Config.BoostsMaxOnOneScreen);
}

void ReadRow(const FPG2ConfigRow& Row, FAdsConfigPostFight& Config)
{
	ReadFlag(Row, TEXT("PostFightAdsEnabled"), Config.PostFightAdsEnabled);
	ReadFlag(Row, TEXT("ShowAdAfterWin"), Config.ShowAdAfterWin);
	ReadFlag(Row, TEXT("ShowAdEachFight"), Config.ShowAdEachFight);
	ReadInt(Row, TEXT("NumberofFightsToShowAd"), Config.NumberofFightsToShowAd);
	ReadInt(Row, TEXT("AdditionalRewardMultiplyer"), Config.AdditionalRewardMultiplyer);
	ReadInt(Row, TEXT("ButtonVisualPresetNumber"), Config.ButtonVisualPresetNumber);
}
}

void UPG2ControllerAds::ReadAdsConfig()
{
	InterstitialsConfig = {};
	VideoConfig = {};
	PostFightConfig = {};
	const UPG2ControllerOnlineSettings& Settings = *GameInstance->GetControllerOnlineSettings();
	const auto ReadList = [&Settings](const TCHAR* List, auto& Config)
	{
		for (const FPG2ConfigRow& Row : Settings.GetRows(List))
			ReadRow(Row, Config);
	};
	const int32 PayerTier = GetProfile().GetProgressTier();
	ReadList(PayerTier == 0 ? TEXT("AdsConfigInterstitials.nonpaying") : TEXT("AdsConfigInterstitials.paying"),
		InterstitialsConfig);
	static const TCHAR* const VideoLists[] = {TEXT("AdsConfigVideos.nonpaying"), TEXT("AdsConfigVideos.minnows"),
		TEXT("AdsConfigVideos.dolphins"), TEXT("AdsConfigVideos.whales")};
	ReadList(VideoLists[PayerTier], VideoConfig);
	GameInstance->PrintMessage(FString::Printf(TEXT("PayingProfile: %d"), PayerTier));
	ReadList(TEXT("AdsConfigPostFight"), PostFightConfig);

	if (const UPG2ControllerStore* Store = GameInstance->GetControllerStore())
	{
		const FInstantStandUpConfig& StandUp = Store->GetInstantStandUp();
		VideoConfig.InstantStandUp = {
			StandUp.CanStandUpForAds, StandUp.NrAdsPerDay, StandUp.AdsFrequencyInMinutes * 60};
	}
	const FString Gym = TEXT("GymStatsConfig");
	VideoConfig.GymStats = {Settings.GetBool(TEXT("GymStatsAdsIsEnable"), Gym),
		Settings.GetInt(TEXT("AdsMaxPerDay"), Gym, 2), Settings.GetInt(TEXT("AdsInterval"), Gym, 3600)};
	VideoConfig.bGymStatsHC = Settings.GetBool(TEXT("GymStatsHCIsEnable"), Gym);
	ReadSegmentationOverrides();
}

void UPG2ControllerAds::ReadSegmentationOverrides()
{
	const UPG2ControllerSegmentation& Segmentation = *GameInstance->GetControllerSegmentation();
	static const FString Section = SegmentationFeaturesGroup;
	const auto GetInt = [&](const TCHAR* Key, int32 Default)
	{ return Segmentation.GetIntParameter(Key, Default, Section); };
	const auto GetElement = [&](const TCHAR* Key, int32 Index, int32 Default)
	{ return Segmentation.GetParamListInt(Key, Index, Default, Section); };
	FAdsConfigVideo& Videos = VideoConfig;

	PostFightConfig.AdditionalRewardMultiplyer =
		static_cast<uint8>(GetInt(TEXT("DoubleCoins"), PostFightConfig.AdditionalRewardMultiplyer));
	if (!Segmentation.GetParam(TEXT("BoostsForAds")).IsEmpty())
	{
		Videos.BoostsMaxOnOneScreen = GetInt(TEXT("BoostsForAds"), Videos.BoostsMaxOnOneScreen);
		Videos.BoostsTriggerEachTime = 1;
	}
	Videos.InstantStandUp.Max = GetInt(TEXT("KnockdownAdsPerDay"), Videos.InstantStandUp.Max);
	ReadInterstitialOverride();

	const auto ReadRefill = [&](const TCHAR* Key, FVideoRule& Rule)
	{
		Rule.Interval = GetElement(Key, 2, 3);
		Rule.Max = GetElement(Key, 3, 0);
	};
	const TCHAR* const Refill = TEXT("ConditionRefill");
	const FString Ways =
		Segmentation.GetParamString(Refill, Videos.EnergyRecovery.bEnabled ? TEXT("HC, RV") : TEXT("HC"), Section);
	Videos.EnergyRecovery.bEnabled = Ways.Contains(TEXT("RV"));
	ReadRefill(Refill, Videos.EnergyRecovery);
	ReadRefill(TEXT("EnergyCostBase"), Videos.EnergyRecoverySingle);
	ReadRefill(TEXT("EnergyCostFull"), Videos.EnergyRecoveryFull);

	const TCHAR* const Map = TEXT("MainMapConfigRV");
	if (!Segmentation.GetParam(Map).IsEmpty())
	{
		// What the list leaves out is as its first number.
		int32& Value = Videos.MainMapCurrencyValue;
		Value = GetElement(Map, 0, Value);
		Videos.MainMapCurrency = {true, GetElement(Map, 2, Value), GetElement(Map, 1, Value)};
	}
	const TArray<float> Gym = Segmentation.GetParamFloatArray(TEXT("GymStats"), FString(), Section);
	if (Gym.Num() >= 2)
	{
		Videos.GymStatsValue = Gym[0];
		Videos.bGymStatsHC = Gym[0] > 0.0f;
		Videos.GymStats.Max = static_cast<int32>(Gym[1]);
		Videos.GymStats.bEnabled = Videos.GymStats.Max > 0;
	}
	Videos.StoreButton.Max = GetInt(TEXT("MaxRVforLotteryCards"), 0);
	Videos.StoreButton.Interval = GetInt(TEXT("CooldownRVforLotteryCards"), 0);
}

void UPG2ControllerAds::ReadInterstitialOverride()
{
	FAdsConfigInterstitials& Config = InterstitialsConfig;
	// Four digits, for those who test the game.
	const FString& Override = GetProfile().GetInterstitialOverride();
	TArray<int32> Values;
	if (Override.IsNumeric())
	{
		const int32 Number = FCString::Atoi(*Override);
		Values = {Number / 1000 % 10, Number / 100 % 10, Number / 10 % 10, Number % 10};
	}
	else
		Values = GameInstance->GetControllerSegmentation()->GetParamIntArray(
			TEXT("InterstitialsConfig"), FString(), SegmentationFeaturesGroup);
	if (Values.Num() >= 4)
	{
		Config.activeAfterFinishingChapterX = Values[0];
		Config.activeAfterFinishingXFights = Values[1];
		Config.afterXFights = Values[2];
		Config.mainMenuOnFirstLoad = Values[3] > 0;
	}
	if (Values.Num() >= 6)
	{
		Config.activeAfterXMinuteSessionTime = Values[4];
		Config.activeAfterXMinuteApplicationTime = Values[5];
	}
}
