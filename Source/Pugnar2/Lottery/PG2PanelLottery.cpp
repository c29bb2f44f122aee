#include "Lottery/PG2PanelLottery.h"

#include "Controls/PG2ControlStandardScrollbox.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "HUD/PG2HUDAssets.h"
#include "Lottery/LotteryTable.h"
#include "Lottery/PG2FrameLotteryBuyDeck.h"
#include "Lottery/PG2FrameLotteryTicketsList.h"
#include "MenuHUD/PG2HUD.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"

void UPG2PanelLottery::Build()
{
	GetAssets()->AppendLayoutPanelLottery(LayoutsArray);
	bWantsTick = true;
	LotteryTable::Make(this);
	TicketsList = UPG2FrameLotteryTicketsList::Create(this, TEXT("area_cards_h_scrollbox"), true);
	TicketsList->OnTicketSelected.AddUObject(this, &UPG2PanelLottery::ScrollToDeck);
	MakeDecks();
	MakeBackButton(TEXT("area_btn_back"));
}

void UPG2PanelLottery::MakeDecks()
{
	const UPG2DailyLotteryManager* Lottery = GetHUD()->GetDailyLotteryManager();
	const TArray<FLayoutData>& Areas = LayoutsArray;
	const FLayoutData First = UTWHUDAssets::FindLayout(Areas, TEXT("area_card_big_tile_1"));
	const float Step = UTWHUDAssets::FindLayout(Areas, TEXT("area_card_big_tile_2")).Position.X - First.Position.X;
	DeckScrollbox = UPG2ControlStandardScrollbox::Create(this, TEXT("area_big_cards_h_scrollbox"), true);
	DeckScrollbox->SetPosition({0.0f, First.Position.Y + First.Size.Y * 0.05f});
	DeckScrollbox->SetSize({Size.X, First.Size.Y});
	DeckScrollbox->SetGradientsHidden(true);
	for (int32 Index = Lottery ? Lottery->GetDeckNames().Num() - 1 : -1; Index >= 0; --Index)
	{
		const FString& Deck = Lottery->GetDeckNames()[Index];
		if (!Lottery->FindDeck(Deck)->bEnabled)
			continue;
		UPG2FrameLotteryBuyDeck* Tile =
			UPG2FrameLotteryBuyDeck::Create(DeckScrollbox->ScrollArea, TEXT("area_card_big_tile_1"), Deck);
		Tile->OnBuy.AddUObject(this, &UPG2PanelLottery::Buy);
		DeckFrames.Add(Tile);
	}
	const float Length = FMath::Max(Step * static_cast<float>(DeckFrames.Num()), Size.X);
	const float Start = (Length - Step * static_cast<float>(DeckFrames.Num()) + Step - First.Size.X) * 0.5f;
	for (int32 Index = 0; Index < DeckFrames.Num(); ++Index)
		DeckFrames[Index]->SetPosition({Start + Step * static_cast<float>(Index), 0.0f});
	DeckScrollbox->SetPageSize(FMath::TruncToInt(Step));
	DeckScrollbox->ScrollArea->SetSize({Length, First.Size.Y});
}

void UPG2PanelLottery::OnShow()
{
	GetHUD()->ChangeTopBarState(true);
	TicketsList->Refresh(false);
	for (UPG2FrameLotteryBuyDeck* Tile : DeckFrames)
		Tile->UpdatePriceButtons();
	ShowBestRewards(0.67f);
}

void UPG2PanelLottery::Tick(float DeltaSeconds)
{
	Super::Tick(DeltaSeconds);
	constexpr float Pause = 10.0f;
	BestRewardTimer += DeltaSeconds;
	if (BestRewardTimer >= Pause)
		ShowBestRewards(0.0f);
}

void UPG2PanelLottery::ShowBestRewards(float FirstDelay)
{
	constexpr float DelayStep = 0.33f;
	BestRewardTimer = 0.0f;
	for (int32 Index = 0; Index < DeckFrames.Num(); ++Index)
		DeckFrames[Index]->ShowBestReward(FirstDelay + DelayStep * static_cast<float>(Index));
}

void UPG2PanelLottery::ScrollToDeck(const FString& Deck)
{
	for (int32 Index = 0; Index < DeckFrames.Num(); ++Index)
	{
		if (DeckFrames[Index]->GetDeck() == Deck)
			DeckScrollbox->ScrollToIndex(FMath::Max(Index - 1, 0));
	}
}

void UPG2PanelLottery::Buy(const FString& Deck, bool bSingle)
{
	constexpr int32 MostCards = 999;
	UPG2DailyLotteryManager* Lottery = GetHUD()->GetDailyLotteryManager();
	UPG2FrameLotteryBuyDeck* const* Tile =
		DeckFrames.FindByPredicate([&Deck](const UPG2FrameLotteryBuyDeck* Each) { return Each->GetDeck() == Deck; });
	const FDailyLotteryDeckConfig::FPrice* Price = Tile ? (*Tile)->GetPrice(bSingle) : nullptr;
	const int32 Count = bSingle ? 1 : Lottery->FindDeck(Deck)->DeckPurchaseCount;
	if (!Price || Lottery->GetCardCount(Deck) + Count > MostCards)
		return;
	const ECurrencyType Currency =
		Price->Currency == TEXT("COINS") ? ECurrencyType::ECT_Coins : ECurrencyType::ECT_Gems;
	const FString Item = Deck + (bSingle ? TEXT(" CARD") : TEXT(" DECK"));
	if (!GetHUD()->GetPlayerProfileManager()->SpendCurrencyWithEvent(Price->Amount, Currency, Item, Count))
		return;
	if (bSingle)
		GetPlayerProfile()->SetLotteryFlag(Deck, true);
	Lottery->GiveReward(Deck, Count, TEXT("LotteryPurchase"));
	GetPlayerProfile()->Save();
	(*Tile)->UpdatePriceButtons();
	TicketsList->Refresh(true);
}

void UPG2PanelLottery::HandleBack()
{
	const UPG2DailyLotteryManager* Lottery = GetHUD()->GetDailyLotteryManager();
	UPG2MenuPanel* Cards = GetNavigation()->FindPanelByMenuName(TEXT("lotteryDeck"));
	if (Cards && Lottery && !Lottery->GetBestHeldCard().IsEmpty())
		GetNavigation()->ShowPanel(Cards);
	else
		Super::HandleBack();
}
