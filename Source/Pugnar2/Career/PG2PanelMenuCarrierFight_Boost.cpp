#include "Career/PG2PanelMenuCarrierFight.h"

#include "Career/FightMode.h"
#include "Career/PG2ControllerCareer.h"
#include "Career/PG2PanelMenuCarrierPlayerStats.h"
#include "Controls/PG2ControlButtonRhomboidCash.h"
#include "Shared/CurrencyLook.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"
#include "Shared/PG2PlayerParameters.h"
#include "Shared/ServerTime.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTweenManager.h"
#include "Marketing/PG2ControllerAds.h"
#include "MenuHUD/PG2HUD.h"
#include "Platform/DrawList.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Store/PG2PanelShopAndInventory.h"
#include "Store/PG2ShopInventoryTypes.h"

namespace
{
const TCHAR* const ConfigSection = TEXT("BaseStatsBoostBonus");
constexpr int32 DefaultGems = 15;
constexpr int32 DefaultCoins = 3500;
constexpr int32 DefaultPercent = 25;

/** It flashes up now and then. */
UTWHUDImage* MakeBadge(UTWHUDObject* On, const TCHAR* Area)
{
	constexpr float Pause = 3.0f;
	const int32 Picture = UPG2HUDAssets::Get()->GetImageId(TEXT("IT_boost_badge"));
	UTWHUDImage* Badge = UTWHUDImage::Create(On, Area, Picture);
	UTWHUDImage* Light = UTWHUDImage::Create(Badge, NAME_None, Picture);
	Light->SetSize(Badge->GetSize());
	Light->BlendMode = SE_BLEND_Additive;
	const auto Flash = [Light](float Seconds) { Light->Alpha = FMath::Sin(PI * FMath::Min(Seconds, 1.0f)); };
	On->Owner->TweenManager->AddTween(Light, TEXT("Blink"), TDelegate<void(float)>::CreateWeakLambda(Light, Flash),
		0.0f, Pause, {.Duration = Pause, .LoopMode = TweenLoopMode_Repeat});
	return Badge;
}
}

void UPG2PanelMenuCarrierFight::BuildBoostOffer()
{
	BaseStatsPercentBoostArea = UTWHUDObject::Create(PanelStatsP1);
	const auto MakeButton = [this](ECurrencyType Currency)
	{
		UPG2ControlButtonRhomboidCash* Button =
			UPG2ControlButtonRhomboidCash::Create(BaseStatsPercentBoostArea, TEXT("area_btn_boost_stats"),
				GetText(TEXT("CAREER"), TEXT("BOOST YOUR STATS")), FString(), {0}, {Currency});
		Button->bCollapseWhenBought = false;
		Button->OnReleased.AddWeakLambda(this, [this, Currency](UTWHUDButton*) { BuyBoost(Currency); });
		return Button;
	};
	BaseStatsPercentBoostBuyWithHCButton = MakeButton(ECurrencyType::ECT_Gems);
	BaseStatsPercentBoostBuyWithSCButton = MakeButton(ECurrencyType::ECT_Coins);
	BaseStatsPercentBoostBuyWithAdButton = MakeButton(ECurrencyType::ECT_Ad);
	// Dark, for gold that flashes.
	const auto MakeBadgeText = [this](UTWHUDObject* On, const TCHAR* Area)
	{
		return UTWHUDTextBox::Create(
			On, Area, FString(), {.Font = GetAssets()->FontHandle40, .Alignment = TBA_Centered, .Color = PaletteBlack});
	};
	BaseStatsPercentBoostAreaPercentBadgeImage = MakeBadge(BaseStatsPercentBoostArea, TEXT("area_boost_badge"));
	BaseStatsPercentBoostAreaPercentBadgeText = MakeBadgeText(BaseStatsPercentBoostArea, TEXT("area_text_boost_value"));
	// Its caption goes as far as the button does.
	for (UTWHUDObject* Button : {BaseStatsPercentBoostBuyWithHCButton, BaseStatsPercentBoostBuyWithSCButton,
			 BaseStatsPercentBoostBuyWithAdButton})
		Button->AlignToX(BaseStatsPercentBoostAreaPercentBadgeImage, 0.0f, 1.0f);
	BaseStatsPercentBoostBoughtPercentBadgeImage = MakeBadge(PanelStatsP1, TEXT("area_boost_badge_stats"));
	BaseStatsPercentBoostBoughtPercentBadgeText = MakeBadgeText(PanelStatsP1, TEXT("area_text_boost_value_stats"));
	// Above the player's name, which may be long.
	const float HeaderHeight = PanelStatsP1->NameText->Parent->GetSize().Y;
	for (UTWHUDObject* Part :
		{BaseStatsPercentBoostArea, Cast<UTWHUDObject>(BaseStatsPercentBoostBoughtPercentBadgeImage),
			Cast<UTWHUDObject>(BaseStatsPercentBoostBoughtPercentBadgeText)})
		Part->SetPositionY(Part->GetPosition().Y - HeaderHeight);
}

int32 UPG2PanelMenuCarrierFight::GetStageId() const
{
	// By night, the same towns have other numbers.
	const int32 Stage = FCString::Atoi(*GetCareer()->GetCurrentStageId());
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
	return GetMode().bBoss && GetPlayerProfile()->IsBaseStatsBoostBought(GetStageId());
}

bool UPG2PanelMenuCarrierFight::IsBaseStatsBoostOffered() const
{
	return GetMode().bBoss && GetGameInstance()->GetControllerOnlineSettings()->GetBool(TEXT("Enabled"), ConfigSection)
		&& ReadBoostSetting(TEXT("_Bonus"), 0) > 0 && GetPlayerProfile()->IsBaseStatsBoostStage(GetStageId())
		&& !IsBaseStatsBoostBought();
}

ECurrencyType UPG2PanelMenuCarrierFight::ChooseBoostPayment() const
{
	const FString Word = FPG2PlayerParameters(*GetGameInstance()).GetText(TEXT("BaseStatPercentBoost"), TEXT("HC"));
	return Word == TEXT("AD") && IsBoostVideoAvailable() ? ECurrencyType::ECT_Ad
														 : FCurrencyLook::FindInPrice(Word, ECurrencyType::ECT_Gems);
}

bool UPG2PanelMenuCarrierFight::IsBoostVideoAvailable() const
{
	constexpr int64 SecondsOfDay = 86400;
	UPG2PlayerProfile& Profile = *GetPlayerProfile();
	const int64 Now = ServerTime::GetNow();
	const int64 Today = Now - Now % SecondsOfDay;
	if (ServerTime::GetPast(Profile.GetBoostVideoDayStamp(), Now) < Today)
	{
		Profile.ResetBoostVideoCount();
		Profile.SetBoostVideoDayStamp(Today);
	}
	// The first one of a day is always there.
	else if (Profile.GetBoostVideoCount()
		>= GetGameInstance()->GetControllerOnlineSettings()->GetInt(TEXT("AdsPerDay"), ConfigSection))
		return false;
	return GetGameInstance()->GetControllerAds()->CanShowAd(ERVPlacement::ERV_BaseStatsBossFightBoost);
}

int32 UPG2PanelMenuCarrierFight::GetBoostPrice(ECurrencyType Currency) const
{
	if (Currency == ECurrencyType::ECT_Ad)
		return 1;
	return Currency == ECurrencyType::ECT_Gems ? ReadBoostSetting(TEXT("_HC"), DefaultGems)
											   : ReadBoostSetting(TEXT("_SC"), DefaultCoins);
}

void UPG2PanelMenuCarrierFight::RefreshBaseStatsBoost()
{
	const bool bBought = IsBaseStatsBoostBought();
	OfferedBoost.Reset();
	if (IsBaseStatsBoostOffered())
		OfferedBoost = ChooseBoostPayment();
	// Only this one fight is fought with it.
	GetPlayerFighter()->SetStatMultiplier(bBought ? GetPlayerProfile()->GetBaseStatsBoostMultiplier() : 1.0f);

	const auto ShowButton = [this](UPG2ControlButtonRhomboidCash* Button, ECurrencyType Currency)
	{
		Button->SetActive(OfferedBoost && *OfferedBoost == Currency);
		// Whoever pays sees what it really costs.
		Button->SetPriceList({GetBoostPrice(Currency)}, {Currency});
	};
	ShowButton(BaseStatsPercentBoostBuyWithHCButton, ECurrencyType::ECT_Gems);
	ShowButton(BaseStatsPercentBoostBuyWithSCButton, ECurrencyType::ECT_Coins);
	ShowButton(BaseStatsPercentBoostBuyWithAdButton, ECurrencyType::ECT_Ad);
	BaseStatsPercentBoostArea->SetActive(OfferedBoost.IsSet());
	BaseStatsPercentBoostAreaPercentBadgeText->SetText(
		FString::Printf(TEXT("+%d%%"), ReadBoostSetting(TEXT("_Bonus"), DefaultPercent)));
	BaseStatsPercentBoostBoughtPercentBadgeImage->SetActive(bBought);
	BaseStatsPercentBoostBoughtPercentBadgeText->SetActive(bBought);
	BaseStatsPercentBoostBoughtPercentBadgeText->SetText(FString::Printf(
		TEXT("+%d%%"), FMath::RoundToInt((GetPlayerProfile()->GetBaseStatsBoostMultiplier() - 1.0f) * 100.0f)));
	RefreshTiles();
}

void UPG2PanelMenuCarrierFight::BuyBoost(ECurrencyType Currency)
{
	if (!OfferedBoost || bLeaving)
		return;
	if (Currency == ECurrencyType::ECT_Ad)
		return BuyBoostWithVideo();
	const bool bGems = Currency == ECurrencyType::ECT_Gems;
	UPG2PlayerProfileManager& Purse = *GetHUD()->GetPlayerProfileManager();
	// New settings may have come since the button was shown.
	const int32 Price =
		(bGems ? BaseStatsPercentBoostBuyWithHCButton : BaseStatsPercentBoostBuyWithSCButton)->GetPrice();
	if (Purse.GetCurrencyAmount(Currency) < Price)
		return UPG2PanelShopAndInventory::Open(
			*GetHUD(), bGems ? ESIS_SHOP_DIAMONDS : ESIS_SHOP_COINS, TEXT("BaseStatBoostBonus"));
	if (Purse.SpendCurrencyWithEvent(Price, Currency,
			bGems ? TEXT("Base Stats Boost For Boss Fight for HC") : TEXT("Base Stats Boost For Boss Fight for SC")))
		GrantBaseStatsBoost(Currency);
}

void UPG2PanelMenuCarrierFight::BuyBoostWithVideo()
{
	const auto OnFinished = [this](ERVPlacement, bool bSuccess)
	{
		if (!bSuccess)
			return RefreshBaseStatsBoost();
		GetPlayerProfile()->IncrementBoostVideoCount();
		GetPlayerProfile()->SetBoostVideoDayStamp(ServerTime::GetNow());
		GrantBaseStatsBoost(ECurrencyType::ECT_Ad);
	};
	GetGameInstance()->GetControllerAds()->ShowRewardedVideo(
		ERVPlacement::ERV_BaseStatsBossFightBoost, FOnRewardedVideoFinished::CreateWeakLambda(this, OnFinished));
}

void UPG2PanelMenuCarrierFight::GrantBaseStatsBoost(ECurrencyType PaidWith)
{
	ReportBoost(true, PaidWith);
	UPG2PlayerProfile& Profile = *GetPlayerProfile();
	Profile.SetBaseStatsBoostBoughtStage(GetStageId());
	Profile.SetBaseStatsBoostMultiplier(
		1.0f + static_cast<float>(ReadBoostSetting(TEXT("_Bonus"), DefaultPercent)) / 100.0f);
	Profile.Save();
	RefreshBaseStatsBoost();
}
