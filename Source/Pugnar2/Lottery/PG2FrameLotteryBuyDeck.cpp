#include "Lottery/PG2FrameLotteryBuyDeck.h"

#include "Controls/ControlAssets.h"
#include "Game/PG2GameInstance.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "Lottery/LotteryTable.h"
#include "Lottery/PG2FrameLotteryCard.h"
#include "Marketing/PG2ControllerAds.h"
#include "MenuHUD/PG2MenuPanel.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/GameText.h"

static constexpr float BestRewardSeconds = 2.0f;

void UPG2FrameLotteryBuyDeck::Init(UTWHUDObject* NewParent, const FName& LayoutName, const FString& DeckName)
{
	Super::Init(NewParent, LayoutName);
	DeckId = DeckName;
	// There is no special price for the first card.
	if (GetConfig().FirstSinglePrice.Amount < 0)
		GetProfile()->SetLotteryFlag(DeckId, true);
	UPG2MenuPanel::MakeTileFace(this);
	CardFrame = UPG2FrameLotteryCard::Create(this, TEXT("area_card_icon"), DeckName, true);
	UTWHUDButton* CardTouch = UTWHUDButton::Create(this, TEXT("area_card_icon"));
	CardTouch->bAnimateOnTouch = false;
	CardTouch->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { ShowBestReward(0.0f); });
	CardButton = MakeBuyButton(TEXT("button1"), TEXT("IT_lottery_round_button"), true);
	DeckButton = MakeBuyButton(TEXT("button2"), TEXT("IT_lottery_round_button_gray"), false);
	UpdatePriceButtons();
}

UPG2PlayerProfile* UPG2FrameLotteryBuyDeck::GetProfile() const
{
	return Owner->GetGameInstance<UPG2GameInstance>()->GetPlayerProfile();
}

const FDailyLotteryDeckConfig& UPG2FrameLotteryBuyDeck::GetConfig() const
{
	return *UPG2DailyLotteryManager::Get()->FindDeck(DeckId);
}

int32 UPG2FrameLotteryBuyDeck::GetCardCount(bool bSingle) const
{
	return bSingle ? 1 : FMath::Max(GetConfig().DeckPurchaseCount, 0);
}

const FDailyLotteryDeckConfig::FPrice* UPG2FrameLotteryBuyDeck::GetPrice(bool bSingle) const
{
	const auto CanBePaid = [&](const FPrice& Price)
	{ return Price.Amount > 0 && (Price.IsVideo() ? CanWatchVideo(bSingle) : Price.IsMoney()); };
	const FDailyLotteryDeckConfig& Config = GetConfig();
	if (!bSingle)
		return GetCardCount(false) > 0 && CanBePaid(Config.DeckPrice) ? &Config.DeckPrice : nullptr;
	if (!GetProfile()->GetLotteryFlag(DeckId) && CanBePaid(Config.FirstSinglePrice))
		return &Config.FirstSinglePrice;
	return CanBePaid(Config.SinglePrice) ? &Config.SinglePrice : nullptr;
}

bool UPG2FrameLotteryBuyDeck::CanWatchVideo(bool bSingle) const
{
	UPG2ControllerAds& Ads = *Owner->GetGameInstance<UPG2GameInstance>()->GetControllerAds();
	// Who has begun to watch several needn't wait for the next.
	const bool bBegun = GetProfile()->GetLotteryCounter(GetVideoCounter(bSingle)) > 0;
	return Ads.CanShowAd(ERVPlacement::ERV_Card) || (bBegun && Ads.CanShowAd(ERVPlacement::ERV_Card, true, true));
}

bool UPG2FrameLotteryBuyDeck::CountVideo(const FPrice& Price, bool bSingle)
{
	const int32 Watched = GetProfile()->GetLotteryCounter(GetVideoCounter(bSingle)) + 1;
	const bool bPaid = Watched >= Price.Amount;
	GetProfile()->SetLotteryCounter(GetVideoCounter(bSingle), bPaid ? 0 : Watched);
	return bPaid;
}

void UPG2FrameLotteryBuyDeck::MarkSold(const FPrice& Price)
{
	if (&Price == &GetConfig().FirstSinglePrice)
		GetProfile()->SetLotteryFlag(DeckId, true);
}

UPG2FrameLotteryBuyDeck::FBuyButton UPG2FrameLotteryBuyDeck::MakeBuyButton(
	const FName& Area, const TCHAR* Picture, bool bSingle)
{
	constexpr float PressedButtonScale = 0.85f, PressSeconds = 0.05f;
	UTWHUDButton* Button = UTWHUDButton::Create(this, Area);
	Button->PressedScale = PressedButtonScale;
	Button->AnimationTime = PressSeconds;
	Button->Name = FName(TEXT("buy_") + DeckId.ToLower() + (bSingle ? TEXT("_card") : TEXT("_deck")));
	UTWHUDImage::Create(Button, NAME_None, ControlAssets::FindImage(Picture))->SetSize(Button->GetSize());
	const auto MakeText = [Button](float Left, float Width, int32 Font)
	{
		UTWHUDTextBox* Box =
			UTWHUDTextBox::Create(Button, NAME_None, FString(), {.Font = Font, .Alignment = TBA_Centered});
		Box->SetPosition({Button->GetSize().X * Left, 0.0f});
		Box->SetSize({Button->GetSize().X * Width, Button->GetSize().Y});
		return Box;
	};
	Button->OnReleased.AddWeakLambda(this, [this, bSingle](UTWHUDButton*) { OnBuy.Broadcast(DeckId, bSingle); });
	return {Button, MakeText(0.08f, 0.38f, ControlAssets::GetSecondMenuFont()),
		MakeText(0.48f, 0.45f, ControlAssets::GetMenuFont())};
}

FString UPG2FrameLotteryBuyDeck::GetPriceText(const FPrice& Price, bool bSingle) const
{
	if (!Price.IsVideo())
		return LotteryTable::GetPriceText(Price.Amount, Price.Currency);
	const int32 Watched = GetProfile()->GetLotteryCounter(GetVideoCounter(bSingle));
	return Price.Amount < 2 ? TEXT(" <watch_ad>") : FString::Printf(TEXT(" %d/%d <watch_ad>"), Watched, Price.Amount);
}

void UPG2FrameLotteryBuyDeck::UpdateButton(FBuyButton& Button, bool bSingle) const
{
	const FPrice* Price = Button.Shown = GetPrice(bSingle);
	Button.Button->SetActive(Price != nullptr);
	if (!Price)
		return;
	FString Label =
		GetText(Price->IsVideo() ? TEXT("LOTTERY") : TEXT("STORE"), Price->IsVideo() ? TEXT("FREE") : TEXT("BUY"));
	// Long words leave no room for the blank.
	constexpr int32 ShortWord = 4;
	if (!Price->IsVideo() || !bSingle)
		Label += (Label.Len() > ShortWord ? TEXT("x") : TEXT(" x")) + FString::FromInt(GetCardCount(bSingle));
	Button.Label->SetText(Label);
	Button.Price->SetText(GetPriceText(*Price, bSingle));
}

void UPG2FrameLotteryBuyDeck::UpdatePriceButtons()
{
	UpdateButton(CardButton, true);
	UpdateButton(DeckButton, false);
}

void UPG2FrameLotteryBuyDeck::ShowBestReward(float Delay)
{
	CardFrame->ShowBestReward(BestRewardSeconds, Delay);
}

void UPG2FrameLotteryBuyDeck::HideBestReward()
{
	CardFrame->HideBestReward();
}

bool UPG2FrameLotteryBuyDeck::IsShowingBestReward() const
{
	return CardFrame->IsShowingBestReward();
}
