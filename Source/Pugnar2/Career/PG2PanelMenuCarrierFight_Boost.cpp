#include "Career/PG2PanelMenuCarrierFight.h"

#include "Career/PG2ControllerCareer.h"
#include "Career/PG2PanelMenuCarrierPlayerStats.h"
#include "Controls/PG2ControlButtonRhomboidCash.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "MenuHUD/PG2HUD.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"

namespace
{
const TCHAR* const ConfigSection = TEXT("BaseStatsBoostBonus");
constexpr int32 DefaultGems = 15;
constexpr int32 DefaultCoins = 3500;
constexpr int32 DefaultPercent = 25;
}

void UPG2PanelMenuCarrierFight::BuildBoostOffer()
{
	BaseStatsPercentBoostArea = UTWHUDObject::Create(PanelStatsP1);
	const auto MakeButton = [this](ECurrencyType Currency)
	{
		UPG2ControlButtonRhomboidCash* Button = UPG2ControlButtonRhomboidCash::Create(BaseStatsPercentBoostArea,
			TEXT("area_btn_boost_stats"), FText::FromStringTable(TEXT("CAREER"), TEXT("BOOST YOUR STATS")).ToString(),
			FString(), {0}, {Currency});
		Button->OnReleased.AddWeakLambda(this, [this, Currency](UTWHUDButton*) { BuyBoost(Currency); });
		return Button;
	};
	BaseStatsPercentBoostBuyWithHCButton = MakeButton(ECurrencyType::ECT_Gems);
	BaseStatsPercentBoostBuyWithSCButton = MakeButton(ECurrencyType::ECT_Coins);
	BaseStatsPercentBoostAreaPercentBadgeImage = UTWHUDImage::Create(
		PanelStatsP1, TEXT("area_boost_badge_stats"), GetAssets()->GetImageId(TEXT("IT_boost_badge")));
	BaseStatsPercentBoostAreaPercentBadgeText = UTWHUDTextBox::Create(
		PanelStatsP1, TEXT("area_text_boost_value_stats"), FString(), GetAssets()->FontHandle40, false, TBA_Centered);
}

int32 UPG2PanelMenuCarrierFight::GetStageId() const
{
	const int32 Stage = GetCareer()->GetCurrentStageProgressNumber();
	return Stage > 0 ? Stage : INDEX_NONE;
}

int32 UPG2PanelMenuCarrierFight::ReadBoostSetting(const TCHAR* End, int32 Default) const
{
	const FString Key = FString::Printf(TEXT("S%d%s"), GetStageId(), End);
	const int32 Value = GetGameInstance()->GetControllerOnlineSettings()->GetInt(Key, ConfigSection);
	return Value > 0 ? Value : Default;
}

bool UPG2PanelMenuCarrierFight::IsBaseStatsBoostBought() const
{
	return Fight.EventType == ECareerEventType::CareerEventType_StoryBoss
		&& GetPlayerProfile()->IsBaseStatsBoostBought(GetStageId());
}

bool UPG2PanelMenuCarrierFight::IsBaseStatsBoostOffered() const
{
	return Fight.EventType == ECareerEventType::CareerEventType_StoryBoss
		&& GetGameInstance()->GetControllerOnlineSettings()->GetBool(TEXT("Enabled"), ConfigSection)
		&& ReadBoostSetting(TEXT("_Bonus"), 0) > 0 && GetPlayerProfile()->IsBaseStatsBoostStage(GetStageId())
		&& !IsBaseStatsBoostBought();
}

void UPG2PanelMenuCarrierFight::RefreshBaseStatsBoost()
{
	const bool bBought = IsBaseStatsBoostBought();
	bBoostOffered = IsBaseStatsBoostOffered();
	// Only this one fight is fought with it.
	GetPlayerFighter()->SetStatMultiplier(bBought ? GetPlayerProfile()->GetBaseStatsBoostMultiplier() : 1.0f);

	// Whoever pays sees what it really costs.
	const bool bCoins = GetGameInstance()->GetControllerOnlineSettings()->GetString(
							TEXT("BaseStatPercentBoost"), ConfigSection, TEXT("HC"))
		== TEXT("SC");
	BaseStatsPercentBoostBuyWithHCButton->SetPrice(ReadBoostSetting(TEXT("_HC"), DefaultGems));
	BaseStatsPercentBoostBuyWithSCButton->SetPrice(ReadBoostSetting(TEXT("_SC"), DefaultCoins));
	BaseStatsPercentBoostBuyWithHCButton->SetActive(bBoostOffered && !bCoins);
	BaseStatsPercentBoostBuyWithSCButton->SetActive(bBoostOffered && bCoins);
	BaseStatsPercentBoostArea->SetActive(bBoostOffered);
	BaseStatsPercentBoostAreaPercentBadgeImage->SetActive(bBoostOffered || bBought);
	BaseStatsPercentBoostAreaPercentBadgeText->SetActive(bBoostOffered || bBought);
	const int32 Percent = bBought
		? FMath::RoundToInt((GetPlayerProfile()->GetBaseStatsBoostMultiplier() - 1.0f) * 100.0f)
		: ReadBoostSetting(TEXT("_Bonus"), DefaultPercent);
	BaseStatsPercentBoostAreaPercentBadgeText->SetText(FString::Printf(TEXT("+%d%%"), Percent));
	RefreshTiles();
}

void UPG2PanelMenuCarrierFight::BuyBoost(ECurrencyType Currency)
{
	if (!bBoostOffered || bLeaving)
		return;
	const bool bGems = Currency == ECurrencyType::ECT_Gems;
	const int32 Price =
		bGems ? ReadBoostSetting(TEXT("_HC"), DefaultGems) : ReadBoostSetting(TEXT("_SC"), DefaultCoins);
	const TCHAR* const Reason =
		bGems ? TEXT("Base Stats Boost For Boss Fight for HC") : TEXT("Base Stats Boost For Boss Fight for SC");
	// What is missing, the menu tells by itself.
	if (!GetHUD()->GetPlayerProfileManager()->SpendCurrencyWithEvent(Price, Currency, Reason))
		return;
	UPG2PlayerProfile& Profile = *GetPlayerProfile();
	Profile.SetBaseStatsBoostBoughtStage(GetStageId());
	Profile.SetBaseStatsBoostMultiplier(
		1.0f + static_cast<float>(ReadBoostSetting(TEXT("_Bonus"), DefaultPercent)) / 100.0f);
	Profile.Save();
	RefreshBaseStatsBoost();
}
