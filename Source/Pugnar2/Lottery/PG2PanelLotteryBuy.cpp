#include "Lottery/PG2PanelLotteryBuy.h"

#include "Controllers/PG2ControllerWidgets.h"
#include "Controls/PG2ControlStandardScrollbox.h"
#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "Lottery/PG2FrameLotteryBuyDeck.h"
#include "Lottery/PG2FrameLotteryTicketsList.h"
#include "Marketing/PG2ControllerAds.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "MenuHUD/PG2HUD.h"
#include "OfferScreens/PG2PopupRvWidget.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"

void UPG2PanelLotteryBuy::Init(UTWHUDObject* NewParent)
{
	Super::Init(NewParent);
	UPG2HUDAssets::Get()->AppendLayoutPanelLottery(LayoutsArray);
	SetSize(Owner->GetScreenSize());
	bWantsTick = true;
	TicketsList = UPG2FrameLotteryTicketsList::Create(this, TEXT("area_cards_h_scrollbox"), true);
	TicketsList->OnTicketSelected.AddUObject(this, &UPG2PanelLotteryBuy::ScrollToDeck);
	MakeDecks();
}

APG2HUD* UPG2PanelLotteryBuy::GetHUD() const
{
	return Cast<APG2HUD>(Owner);
}

void UPG2PanelLotteryBuy::MakeDecks()
{
	const UPG2DailyLotteryManager* Lottery = GetHUD()->GetDailyLotteryManager();
	const TArray<FLayoutData>& Areas = LayoutsArray;
	const FLayoutData First = UTWHUDAssets::FindLayout(Areas, TEXT("area_card_big_tile_1"));
	const float Step = UTWHUDAssets::FindLayout(Areas, TEXT("area_card_big_tile_2")).Position.X - First.Position.X;
	DeckScrollbox = UPG2ControlStandardScrollbox::Create(this, TEXT("area_big_cards_h_scrollbox"), true);
	DeckScrollbox->SetPosition({0.0f, First.Position.Y});
	DeckScrollbox->SetSize({Size.X, First.Size.Y});
	DeckScrollbox->SetGradientsHidden(true);
	for (int32 Index = Lottery ? Lottery->GetDeckNames().Num() - 1 : -1; Index >= 0; --Index)
	{
		const FString& Deck = Lottery->GetDeckNames()[Index];
		if (!Lottery->FindDeck(Deck)->bEnabled)
			continue;
		UPG2FrameLotteryBuyDeck* Tile =
			UPG2FrameLotteryBuyDeck::Create(DeckScrollbox->ScrollArea, TEXT("area_card_big_tile_1"), Deck);
		Tile->OnBuy.AddUObject(this, &UPG2PanelLotteryBuy::Buy);
		DeckFrames.Add(Tile);
	}
	const float Length = FMath::Max(Step * static_cast<float>(DeckFrames.Num()), Size.X);
	const float Start = (Length - Step * static_cast<float>(DeckFrames.Num()) + Step - First.Size.X) * 0.5f;
	for (int32 Index = 0; Index < DeckFrames.Num(); ++Index)
		DeckFrames[Index]->SetPosition({Start + Step * static_cast<float>(Index), 0.0f});
	TicketsList->SetStep(Step);
	DeckScrollbox->SetPageSize(FMath::TruncToInt(Step));
	DeckScrollbox->ScrollArea->SetSize({Length, First.Size.Y});
}

UPG2FrameLotteryBuyDeck* UPG2PanelLotteryBuy::FindTile(const FString& DeckName) const
{
	UPG2FrameLotteryBuyDeck* const* Found = DeckFrames.FindByPredicate(
		[&DeckName](const UPG2FrameLotteryBuyDeck* Tile) { return Tile->GetDeck() == DeckName; });
	return Found ? *Found : nullptr;
}

UPG2GameInstance* UPG2PanelLotteryBuy::GetGameInstance() const
{
	return Owner->GetGameInstance<UPG2GameInstance>();
}

void UPG2PanelLotteryBuy::OnShow()
{
	TicketsList->Refresh(false);
	UpdateButtons();
	ShowBestRewards(0.67f);
}

void UPG2PanelLotteryBuy::UpdateButtons()
{
	for (UPG2FrameLotteryBuyDeck* Tile : DeckFrames)
		Tile->UpdatePriceButtons();
}

void UPG2PanelLotteryBuy::Tick(float DeltaSeconds)
{
	Super::Tick(DeltaSeconds);
	constexpr float Pause = 10.0f;
	BestRewardTimer += DeltaSeconds;
	if (BestRewardTimer >= Pause)
	{
		BestRewardTimer = 0.0f;
		if (!GetTilesInView().ContainsByPredicate(
				[](const UPG2FrameLotteryBuyDeck* Tile) { return Tile->IsShowingBestReward(); }))
			ShowBestRewards(0.0f);
	}
	if (DeckFrames.ContainsByPredicate([](const UPG2FrameLotteryBuyDeck* Tile) { return Tile->HasNewPrice(); }))
		UpdateButtons();
}

TArray<UPG2FrameLotteryBuyDeck*> UPG2PanelLotteryBuy::GetTilesInView() const
{
	constexpr int32 MostTiles = 4;
	TArray<UPG2FrameLotteryBuyDeck*> Tiles;
	for (int32 Index = DeckScrollbox->GetPageIndex(); Index < DeckFrames.Num() && Tiles.Num() < MostTiles; ++Index)
		Tiles.Add(DeckFrames[Index]);
	return Tiles;
}

void UPG2PanelLotteryBuy::ShowBestRewards(float FirstDelay)
{
	constexpr float DelayStep = 0.33f;
	float Delay = FirstDelay;
	for (UPG2FrameLotteryBuyDeck* Tile : GetTilesInView())
	{
		Tile->HideBestReward();
		Tile->ShowBestReward(Delay);
		Delay += DelayStep;
	}
}

void UPG2PanelLotteryBuy::ScrollToDeck(const FString& DeckName)
{
	const int32 Index = DeckFrames.IndexOfByKey(FindTile(DeckName));
	if (Index != INDEX_NONE)
		DeckScrollbox->ScrollToIndex(FMath::Max(Index - 1, 0));
}

void UPG2PanelLotteryBuy::Buy(const FString& DeckName, bool bSingle)
{
	constexpr int32 MostCards = 999;
	UPG2FrameLotteryBuyDeck* Tile = FindTile(DeckName);
	const FDailyLotteryDeckConfig::FPrice* Price = Tile ? Tile->GetPrice(bSingle) : nullptr;
	if (!Price || bVideoRuns)
		return;
	// Nobody pays what he hasn't read.
	if (Tile->HasNewPrice())
		return UpdateButtons();
	const int32 Count = Tile->GetCardCount(bSingle);
	if (GetHUD()->GetDailyLotteryManager()->GetCardCount(DeckName) + Count > MostCards)
		return;
	if (Price->IsVideo())
	{
		bVideoRuns = true;
		const auto OnDone = [=, this](ERVPlacement, bool bWatched)
		{
			bVideoRuns = false;
			if (bWatched)
				OnVideoWatched(Tile, *Price, bSingle);
		};
		return GetGameInstance()->GetControllerAds()->ShowRewardedVideo(
			ERVPlacement::ERV_Card, FOnRewardedVideoFinished::CreateWeakLambda(this, OnDone));
	}
	const FString Item = DeckName + (bSingle ? TEXT(" CARD") : TEXT(" DECK"));
	if (GetHUD()->GetPlayerProfileManager()->SpendCurrencyWithEvent(
			Price->Amount, Price->GetCurrencyType(), Item, Count))
		GiveCards(*Tile, *Price, bSingle);
}

void UPG2PanelLotteryBuy::OnVideoWatched(
	UPG2FrameLotteryBuyDeck* Tile, const FDailyLotteryDeckConfig::FPrice& Price, bool bSingle)
{
	GetGameInstance()->GetControllerGameEvents()->SendEvent(EGameEvent::CardVideo);
	if (Tile->CountVideo(Price, bSingle))
		return GiveCards(*Tile, Price, bSingle);
	GetHUD()->GetPlayerProfileManager()->GetPlayerProfile()->Save();
	Tile->UpdatePriceButtons();
}

void UPG2PanelLotteryBuy::GiveCards(
	UPG2FrameLotteryBuyDeck& Tile, const FDailyLotteryDeckConfig::FPrice& Price, bool bSingle)
{
	Tile.MarkSold(Price);
	GetGameInstance()->GetControllerGameEvents()->SendEvent(EGameEvent::LotteryCardsBought);
	UPG2DailyLotteryManager& Lottery = *GetHUD()->GetDailyLotteryManager();
	if (Price.IsVideo())
	{
		Lottery.GiveCardsForVideos(Tile.GetDeck(), Tile.GetCardCount(bSingle));
		// After a whole series it is worth saying what it was for.
		const TCHAR* Word = FDailyLotteryRewardCards::FindTicketWord(Tile.GetDeck());
		if (Price.Amount > 1 && Word && GetGameInstance()->GetControllerWidgets()->IsRVPopupEnabled())
			UPG2PopupRvWidget::Open(*GetHUD(), {FString::Printf(TEXT("%s %d"), Word, Tile.GetCardCount(bSingle))});
	}
	else
		Lottery.GiveReward(Tile.GetDeck(), Tile.GetCardCount(bSingle), TEXT("LotteryPurchase"));
	GetHUD()->GetPlayerProfileManager()->GetPlayerProfile()->Save();
	Tile.UpdatePriceButtons();
}
