#include "EventScreens/PG2PopupBoxingNight.h"

#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlButtonRhomboidCashWithSkewLeft.h"
#include "EventScreens/PG2PanelBoxingNight.h"
#include "Events/PG2ControllerBoxingNight.h"
#include "Game/PG2ControllerSound.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDTextBox.h"
#include "Marketing/PG2ControllerAds.h"
#include "MenuHUD/PG2HUD.h"
#include "MenuHUD/PG2MenuPanel.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "Shared/CurrencyLook.h"
#include "Shared/GameText.h"
#include "Shared/PG2PlayerParameters.h"

namespace
{
/** The last one is 0. */
constexpr float SecondsToDecide = 11.0f;

FString GetText(const TCHAR* Key)
{
	return ::GetText(TEXT("POPUPS"), Key);
}
}

void UPG2PopupBoxingNight::Init(UTWHUDObject* NewParent)
{
	Super::Init(NewParent, false);
	const UPG2HUDAssets& Assets = *UPG2HUDAssets::Get();
	bWantsTick = true;
	ReadPrice();
	MakeText(
		TEXT("area_text_retry_last_fight"), GetText(TEXT("POP RETRY LAST FIGHT")), Assets.FontHandle72, PaletteWhite);
	MakeText(TEXT("area_text_under_graphic"), GetText(TEXT("POP OR START")), Assets.FontHandle52, PaletteWhite);
	CounterText = MakeText(TEXT("area_text_counter"), FString(), Assets.FontHandle100, PaletteGold);
	UPG2MenuPanel::MarkAsWayBack(
		MakeButton(TEXT("area_btn_back"), TEXT("BtnGiveUpNight"), FString(), PaletteGrey24, [this] { Exit(); }));
	UPG2ControlButtonRhomboidCashWithSkewLeft* Retry = UPG2ControlButtonRhomboidCashWithSkewLeft::Create(
		this, TEXT("area_btn_prize"), GetText(TEXT("POP RETRY FIGHT")), FString(), Price, PriceCurrency);
	Retry->Name = TEXT("BtnRetryFight");
	Retry->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { PrizeClicked(); });
}

void UPG2PopupBoxingNight::ReadPrice()
{
	constexpr int32 UsualPrice = 1000;
	const TCHAR* const Key = TEXT("BoxingNightRestore");
	const FPG2PlayerParameters Parameters(*Owner->GetGameInstance<UPG2GameInstance>());
	const FString Kind = Parameters.GetElement(Key, 0, TEXT("COINS"));
	const bool bDiamonds = Kind.Contains(TEXT("HC")) || Kind.Contains(TEXT("GEM"));
	const bool bVideo = Kind.Contains(TEXT("RV"))
		&& Owner->GetGameInstance<UPG2GameInstance>()->GetControllerAds()->CanShowAd(ERVPlacement::ERV_BoxingNight);
	PriceCurrency = bVideo ? ECurrencyType::ECT_Ad : bDiamonds ? ECurrencyType::ECT_Gems : ECurrencyType::ECT_Coins;
	const FString Amount = Parameters.GetElement(Key, 1);
	Price = bVideo ? 1 : Amount.IsNumeric() ? FCString::Atoi(*Amount) : UsualPrice;
}

void UPG2PopupBoxingNight::OnShow()
{
	SecondsLeft = SecondsToDecide;
	ShowCounter();
}

void UPG2PopupBoxingNight::ShowCounter()
{
	CounterText->SetText(FString::FromInt(FMath::CeilToInt(SecondsLeft) - 1) + TEXT("s"));
}

void UPG2PopupBoxingNight::Tick(float DeltaSeconds)
{
	if (SecondsLeft <= 0.0f || bVideoRuns)
		return;
	const int32 Before = FMath::CeilToInt(SecondsLeft);
	SecondsLeft = FMath::Max(SecondsLeft - DeltaSeconds, 0.0f);
	ShowCounter();
	if (SecondsLeft == 0.0f)
		return Exit();
	if (FMath::CeilToInt(SecondsLeft) < Before)
		Owner->GetGameInstance<UPG2GameInstance>()->GetControllerSound()->PlaySound2D(ESounds::SecondsLeft);
}

void UPG2PopupBoxingNight::PrizeClicked()
{
	UPG2PlayerProfileManager* Purse = GetHUD()->GetPlayerProfileManager();
	if (PriceCurrency == ECurrencyType::ECT_Ad)
		WatchVideo();
	else if (Purse->SpendCurrencyWithEvent(Price, PriceCurrency, TEXT("Boxing Night Continue")))
		GoOn();
}

void UPG2PopupBoxingNight::WatchVideo()
{
	if (std::exchange(bVideoRuns, true))
		return;
	const auto OnFinished = [this](ERVPlacement, bool bWatched)
	{
		bVideoRuns = false;
		if (bWatched)
			GoOn();
	};
	Owner->GetGameInstance<UPG2GameInstance>()->GetControllerAds()->ShowRewardedVideo(
		ERVPlacement::ERV_BoxingNight, FOnRewardedVideoFinished::CreateWeakLambda(this, OnFinished));
}

void UPG2PopupBoxingNight::GoOn()
{
	LogDecision(TEXT("retry"));
	SecondsLeft = 0.0f;
	GetBoxingNight()->ContinueRun();
	Dismiss();
}

void UPG2PopupBoxingNight::Exit()
{
	LogDecision(TEXT("exit"));
	SecondsLeft = 0.0f;
	GetBoxingNight()->GiveUpRun();
	Leave();
}

void UPG2PopupBoxingNight::OnProfileReplaced()
{
	// A run that went on elsewhere isn't given up here, nor paid for.
	if (GetBoxingNight()->GetLastChanceFightCount() < 1)
		Leave();
}

void UPG2PopupBoxingNight::Leave()
{
	Dismiss();
	if (!UPG2PanelBoxingNight::ShowNight(GetHUD(), GetBoxingNight()->GetCurrentNightIndex()))
		GetHUD()->GetNavigation()->OpenPanel(TEXT("mainHub"));
}

void UPG2PopupBoxingNight::LogDecision(const TCHAR* Decision) const
{
	const UPG2ControllerBoxingNight& Night = *GetBoxingNight();
	FPG2EventParameters Parameters;
	Parameters.Texts.Add(TEXT("priceType"), FCurrencyLook::Find(PriceCurrency).Word);
	Parameters.Integers.Add(TEXT("currentStage"), Night.GetCurrentNightIndex() + 1);
	Parameters.Integers.Add(TEXT("currentFight"), Night.GetLastChanceFightCount() + 1);
	Parameters.Texts.Add(TEXT("decision"), Decision);
	Night.OnReport.Broadcast(TEXT("popup_lostBoxingNight"), Parameters);
}
