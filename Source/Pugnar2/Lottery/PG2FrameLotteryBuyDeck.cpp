#include "Lottery/PG2FrameLotteryBuyDeck.h"

#include "Controls/ControlAssets.h"
#include "Game/PG2GameInstance.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "Lottery/LotteryTable.h"
#include "Lottery/PG2FrameLotteryCard.h"
#include "MenuHUD/PG2MenuPanel.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/PG2Palette.h"

using FPrice = FDailyLotteryDeckConfig::FPrice;

static constexpr float BestRewardSeconds = 2.0f;

UPG2FrameLotteryBuyDeck* UPG2FrameLotteryBuyDeck::Create(
	UTWHUDObject* Parent, const FName& LayoutName, const FString& DeckName)
{
	UPG2FrameLotteryBuyDeck* Tile = NewObject<UPG2FrameLotteryBuyDeck>();
	Tile->Init(Parent, LayoutName, DeckName);
	return Tile;
}

const FPrice* UPG2FrameLotteryBuyDeck::GetPrice(bool bSingle) const
{
	const FDailyLotteryDeckConfig* Deck = UPG2DailyLotteryManager::Get()->FindDeck(DeckId);
	// Without videos to watch the next price counts.
	const auto CanBePaid = [](const FPrice& Price)
	{ return Price.Amount > 0 && (Price.Currency == TEXT("COINS") || Price.Currency == TEXT("DIAMONDS")); };
	if (!bSingle)
		return Deck->DeckPurchaseCount > 0 && CanBePaid(Deck->DeckPrice) ? &Deck->DeckPrice : nullptr;
	const UPG2PlayerProfile* Profile = Owner->GetGameInstance<UPG2GameInstance>()->GetPlayerProfile();
	if (!Profile->GetLotteryFlag(DeckId) && CanBePaid(Deck->FirstSinglePrice))
		return &Deck->FirstSinglePrice;
	return CanBePaid(Deck->SinglePrice) ? &Deck->SinglePrice : nullptr;
}

void UPG2FrameLotteryBuyDeck::Init(UTWHUDObject* NewParent, const FName& LayoutName, const FString& DeckName)
{
	Super::Init(NewParent, LayoutName);
	DeckId = DeckName;
	UPG2MenuPanel::MakeTileFace(this);
	CardFrame = UPG2FrameLotteryCard::Create(this, TEXT("area_card_icon"), DeckName, true);
	UTWHUDButton* CardTouch = UTWHUDButton::Create(this, TEXT("area_card_icon"));
	CardTouch->bAnimateOnTouch = false;
	CardTouch->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { ShowBestReward(0.0f); });
	CardPriceText = MakeBuyButton(TEXT("button1"), TEXT("IT_lottery_round_button"), 1, true);
	const UPG2DailyLotteryManager* Lottery = UPG2DailyLotteryManager::Get();
	MakeBuyButton(
		TEXT("button2"), TEXT("IT_lottery_round_button_gray"), Lottery->FindDeck(DeckName)->DeckPurchaseCount, false);
	UpdatePriceButtons();
}

UTWHUDTextBox* UPG2FrameLotteryBuyDeck::MakeBuyButton(
	const FName& Area, const TCHAR* Picture, int32 Count, bool bSingle)
{
	const FPrice* Price = GetPrice(bSingle);
	if (!Price)
		return nullptr;
	constexpr float PressedButtonScale = 0.93f;
	UTWHUDButton* Button = UTWHUDButton::Create(this, Area);
	Button->PressedScale = PressedButtonScale;
	Button->Name = FName(TEXT("buy_") + DeckId.ToLower() + (bSingle ? TEXT("_card") : TEXT("_deck")));
	UTWHUDImage::Create(Button, NAME_None, ControlAssets::FindImage(Picture))->SetSize(Button->GetSize());
	const auto MakeText = [Button](float Left, float Width, const FString& Text, int32 Font)
	{
		UTWHUDTextBox* Box = UTWHUDTextBox::Create(Button, NAME_None, Text, Font, false, TBA_Centered);
		Box->SetPosition({Button->GetSize().X * Left, 0.0f});
		Box->SetSize({Button->GetSize().X * Width, Button->GetSize().Y});
		return Box;
	};
	const FString Buy = FText::FromStringTable(TEXT("STORE"), TEXT("BUY")).ToString();
	MakeText(0.08f, 0.38f, Buy + TEXT(" x") + FString::FromInt(Count), ControlAssets::GetSecondMenuFont());
	UTWHUDTextBox* PriceText = MakeText(
		0.48f, 0.45f, LotteryTable::GetPriceText(Price->Amount, Price->Currency), ControlAssets::GetMenuFont());
	Button->OnReleased.AddWeakLambda(this, [this, bSingle](UTWHUDButton*) { OnBuy.Broadcast(DeckId, bSingle); });
	return PriceText;
}

void UPG2FrameLotteryBuyDeck::UpdatePriceButtons()
{
	const FPrice* Price = GetPrice(true);
	if (CardPriceText && Price)
		CardPriceText->SetText(LotteryTable::GetPriceText(Price->Amount, Price->Currency));
}

void UPG2FrameLotteryBuyDeck::ShowBestReward(float Delay)
{
	CardFrame->ShowBestReward(BestRewardSeconds, Delay);
}
