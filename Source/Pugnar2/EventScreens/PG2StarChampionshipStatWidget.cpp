#include "EventScreens/PG2StarChampionshipStatWidget.h"

#include "Events/PG2ControllerStarChampionship.h"
#include "EventScreens/PG2ControllerStarChampionshipWidgets.h"
#include "EventScreens/PG2StarChampionshipMainWidget.h"
#include "Fighter/PG2FighterTypes.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "Marketing/PG2ControllerAds.h"
#include "Menu/PG2TopBarWidget.h"
#include "MenuHUD/PG2HUD.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/CurrencyLook.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2RhomboidPriceButtonWidget.h"
#include "UMG/Common/PG2StatImageWidget.h"
#include "UMG/Common/WidgetHelpers.h"

using namespace WidgetHelpers;

// Of a point, where the settings have no price for the day.
static constexpr int32 StandardCoins = 400, StandardGems = 2;
static const TCHAR* const VideoDimReason = TEXT("StarChampionshipRV");

UPG2ControllerStarChampionship& UPG2StarChampionshipStatWidget::GetChampionship() const
{
	return *GetPG2GameInstance()->GetControllerStarChampionshipOpenClass();
}

void UPG2StarChampionshipStatWidget::Setup(EFighterStat InStat, int32 Value, bool bShowUpgrade)
{
	static const TCHAR* const Keys[] = {TEXT("STRENGTH"), TEXT("STAMINA"), TEXT("SPEED"), TEXT("HEALTH")};
	StatType = InStat;
	SetText(StatTypeTextBlock, GetText(TEXT("CAREER"), Keys[static_cast<int32>(StatType)]));
	if (StatWidget)
		StatWidget->SetStat(StatType, Value);
	Show(UpgradeVertiacalBox, bShowUpgrade);
	SetText(AddPointTextRef, GetText(TEXT("STAR_CHAMPIONSHIP"), TEXT("ADD_POINT")).Replace(TEXT("<x>"), TEXT("1")));
	if (!bShowUpgrade || !UpgradeSCButton || !UpgradeTokkenButton)
		return;
	OnClick(UpgradeTokkenButton, &UPG2StarChampionshipStatWidget::OnUpgradeTokkenButtonRealeased);
	OnClick(UpgradeSCButton, &UPG2StarChampionshipStatWidget::OnUpgradeCurrencyButtonRealeased);
	RefreshCosts();
}

ECurrencyType UPG2StarChampionshipStatWidget::GetPayment() const
{
	return GetChampionship().CanUpgradeStat(ECurrencyType::ECT_Coins, static_cast<int32>(StatType))
		? ECurrencyType::ECT_Coins
		: ECurrencyType::ECT_Gems;
}

FCustomizable::FPrice UPG2StarChampionshipStatWidget::GetPrice() const
{
	const ECurrencyType Payment = GetPayment();
	const bool bCoins = Payment == ECurrencyType::ECT_Coins;
	const int32 Cost = GetPG2GameInstance()->GetControllerOnlineSettings()->GetIntFromList(
		bCoins ? TEXT("StatUpgradeScCost") : TEXT("StatUpgradeHcCost"), TEXT("StarChampionship"),
		GetChampionship().GetCurrentDayIndex());
	return {Cost >= 1 ? Cost : bCoins ? StandardCoins : StandardGems, Payment};
}

void UPG2StarChampionshipStatWidget::RefreshCosts()
{
	if (!UpgradeSCButton || !UpgradeTokkenButton)
		return;
	ShownPrice = GetPrice();
	UpgradeSCButton->SetPrice(FCurrencyLook::Find(ShownPrice.Currency).Icon, FString::FromInt(ShownPrice.Amount));
	UpgradeSCButton->SetIsEnabled(GetChampionship().CanUpgradeStat(ShownPrice.Currency, static_cast<int32>(StatType)));
	RefreshTokenButton();
}

void UPG2StarChampionshipStatWidget::RefreshTokenButton()
{
	const bool bToken = GetPG2GameInstance()->GetPlayerProfile()->GetStarChampionshipTokens() > 0;
	UpgradeTokkenButton->SetPrice(bToken ? TEXT("IT_star_champ_token") : TEXT("IT_icon_watch_ad"), TEXT("1"));
	UpgradeTokkenButton->SetIsEnabled(bToken ? GetChampionship().CanBoxerImprove() : CanWatchVideo());
}

void UPG2StarChampionshipStatWidget::NativeTick(const FGeometry& MyGeometry, float InDeltaTime)
{
	Super::NativeTick(MyGeometry, InDeltaTime);
	AdCheckCountdown -= InDeltaTime;
	if (AdCheckCountdown > 0.0f || !UpgradeTokkenButton || !UpgradeVertiacalBox || !UpgradeVertiacalBox->IsVisible())
		return;
	AdCheckCountdown = 1.0f;
	RefreshTokenButton();
}

bool UPG2StarChampionshipStatWidget::CanWatchVideo() const
{
	return GetChampionship().CanUpgradeStat(ECurrencyType::ECT_Ad, static_cast<int32>(StatType))
		&& GetPG2GameInstance()->GetControllerAds()->CanShowAd(ERVPlacement::ERV_StarChampionship);
}

void UPG2StarChampionshipStatWidget::WatchVideo()
{
	if (!CanWatchVideo())
		return;
	UPG2TopBarWidget* TopBar = GetHUD()->GetNavigation()->TopBar;
	const auto SetBlocked = [Game = GetPG2GameInstance(), TopBar = TWeakObjectPtr<UPG2TopBarWidget>(TopBar)](
								bool bBlocked)
	{
		if (TopBar.IsValid())
			TopBar->SetDimRequest(bBlocked, VideoDimReason);
		if (auto* Screen = Game->GetControllerStarChampionshipWidgets()->StarChampionshipMainWidget)
			Screen->SetWaiting(bBlocked);
	};
	SetBlocked(true);
	const auto OnFinished = [this, SetBlocked](ERVPlacement, bool bWatched)
	{
		SetBlocked(false);
		if (bWatched)
			AddPoint(ECurrencyType::ECT_Ad);
		OnStatUpgraded.ExecuteIfBound();
	};
	GetPG2GameInstance()->GetControllerAds()->ShowRewardedVideo(
		ERVPlacement::ERV_StarChampionship, FOnRewardedVideoFinished::CreateWeakLambda(this, OnFinished));
}

void UPG2StarChampionshipStatWidget::Upgrade(ECurrencyType Payment, int32 Cost)
{
	const FStarChampionshipState& State = GetChampionship().GetState();
	const FString Reason = FString::Printf(
		TEXT("%s, %d, %d, %d, %d"), *State.Boxer, State.Stats[0], State.Stats[1], State.Stats[2], State.Stats[3]);
	if (GetPG2GameInstance()->GetPlayerProfileManager()->SpendCurrencyWithEvent(Cost, Payment, Reason))
		AddPoint(Payment);
	OnStatUpgraded.ExecuteIfBound();
}

void UPG2StarChampionshipStatWidget::AddPoint(ECurrencyType Payment)
{
	const int32 Stat = static_cast<int32>(StatType);
	GetChampionship().ApplyStatUpgrade(Stat, 1, Payment);
	GetChampionship().BuildStateJson(false);
	if (StatWidget)
		StatWidget->SetStat(StatType, GetChampionship().GetBoxerStat(Stat));
}

void UPG2StarChampionshipStatWidget::OnUpgradeTokkenButtonRealeased()
{
	if (GetPG2GameInstance()->GetPlayerProfile()->GetStarChampionshipTokens() > 0)
		Upgrade(ECurrencyType::ECT_StarChampionshipToken, 1);
	else
		WatchVideo();
}

void UPG2StarChampionshipStatWidget::OnUpgradeCurrencyButtonRealeased()
{
	const FCustomizable::FPrice Price = GetPrice();
	// A new day has other prices, and coins count again. Nobody pays what he hasn't read.
	if (Price.Amount != ShownPrice.Amount || Price.Currency != ShownPrice.Currency)
		return RefreshCosts();
	if (GetChampionship().CanUpgradeStat(Price.Currency, static_cast<int32>(StatType)))
		Upgrade(Price.Currency, Price.Amount);
}
