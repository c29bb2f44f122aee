#include "Lottery/PG2PanelLotteryOpenDeck.h"

#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTweenManager.h"
#include "Lottery/LotteryTable.h"
#include "Lottery/PG2ControlCard.h"
#include "Lottery/PG2DailyLotteryManager.h"
#include "Lottery/PG2FrameLotteryTicketsList.h"
#include "Lottery/PG2PopupLotteryCard.h"
#include "MenuHUD/PG2HUD.h"
#include "Popups/PG2PopupController.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/PG2Palette.h"

void UPG2PanelLotteryOpenDeck::Build()
{
	GetAssets()->AppendLayoutPanelLottery(LayoutsArray);
	LotteryTable::Make(this);
	TicketsList = UPG2FrameLotteryTicketsList::Create(this, TEXT("area_cards_scrollbox"), false);
	TicketsList->OnTicketSelected.AddUObject(this, &UPG2PanelLotteryOpenDeck::OpenDeck);
	HintText = UTWHUDTextBox::Create(
		this, TEXT("area_text_pick_one_card"), FString(), GetAssets()->FontHandle72, false, TBA_Centered, PaletteGold);
	HintText->SetSize({Size.X * 0.78f, HintText->GetSize().Y});
	CardsLeftLabel = UTWHUDTextBox::Create(
		this, TEXT("area_text_cards_left"), FString(), GetAssets()->FontHandle52, false, TBA_Centered);
	MakeGetMore();
	MakeBackButton(TEXT("area_btn_back"));
	for (int32 Index = 1; Index <= TableCards; ++Index)
	{
		UPG2ControlCard* Card = UPG2ControlCard::Create(this, FName(FString::Printf(TEXT("area_card_card%d"), Index)));
		Card->OnReleased.AddWeakLambda(this, [this, Card](UTWHUDButton*) { OnCardClicked(Card); });
		Cards.Add(Card);
	}
	Popup = UPG2PopupLotteryCard::Create(GetHUD()->RootObject);
	Popup->OnClaimed.BindUObject(this, &UPG2PanelLotteryOpenDeck::OnCardClaimed);
	Popup->OnRepicked.BindUObject(this, &UPG2PanelLotteryOpenDeck::OnCardRepicked);
}

void UPG2PanelLotteryOpenDeck::Destroy()
{
	if (Popup)
		Popup->Destroy();
	Super::Destroy();
}

void UPG2PanelLotteryOpenDeck::MakeGetMore()
{
	constexpr int32 FanSize = 5;
	constexpr float FanAngle = 12.5f, FanStep = 0.14f;
	UTWHUDButton* Button = UTWHUDButton::Create(this, TEXT("area_get_more_tap"));
	const int32 Picture = GetAssets()->GetImageId(TEXT("IT_daily_reward_card_gold_back"));
	for (int32 Index = 0; Index < FanSize; ++Index)
	{
		const float Offset = static_cast<float>(Index - FanSize / 2);
		UTWHUDImage* Card = UTWHUDImage::Create(Button, TEXT("area_lottery_card_button"), Picture);
		Card->SetPositionX(Card->GetPosition().X + Card->GetSize().X * FanStep * Offset);
		Card->bUseRenderTransform = true;
		Card->Pivot = {0.5f, 0.9f};
		constexpr float Swing = 3.0f;
		Owner->TweenManager->AddTween(Card, TEXT("CardAnim"), &Card->Angle, FanAngle * Offset - Swing,
			FanAngle * Offset + Swing,
			{.Duration = 2.0f, .Method = InterpolationMethod_Smoothstep, .LoopMode = TweenLoopMode_Bounce});
	}
	UTWHUDImage::Create(Button, TEXT("area_round_button"), GetAssets()->GetImageId(TEXT("IT_lottery_round_button")));
	UTWHUDTextBox::Create(Button, TEXT("area_text_get_more"),
		FText::FromStringTable(TEXT("CAREER"), TEXT("GET_MORE_UPDATE_1_1")).ToString(), GetAssets()->FontHandle52,
		false, TBA_Centered);
	Button->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { GetMore(); });
}

void UPG2PanelLotteryOpenDeck::GetMore()
{
	GetNavigation()->OpenPanel(TEXT("lottery"));
}

void UPG2PanelLotteryOpenDeck::OnShow()
{
	GetHUD()->ChangeTopBarState(true);
	UPG2DailyLotteryManager* Lottery = GetHUD()->GetDailyLotteryManager();
	if (!Lottery)
		return;
	const bool bPicksPending = Lottery->RestoreSavedState(*GetHUD()->GetPlayerProfileManager());
	const FLotteryDrawState State = GetPlayerProfile()->GetLotteryDrawState();
	TicketsList->Refresh(false);
	if (bPicksPending && Lottery->FindCard(State.DeckName))
		SelectCard(State.DeckName, State.PicksLeft, true);
	else
		SelectCard(Lottery->GetBestHeldCard(), 0, false);
}

void UPG2PanelLotteryOpenDeck::OnHide()
{
	GetHUD()->GetPopupController()->ClosePopup(Popup);
	PickedCard = nullptr;
}

int32 UPG2PanelLotteryOpenDeck::GetPickCount() const
{
	const FDailyLotteryDeckConfig* Deck =
		GetHUD()->GetDailyLotteryManager()->FindDeck(UPG2DailyLotteryManager::GetDeckName(CurrentCard));
	return Deck ? Deck->PickCount : 1;
}

void UPG2PanelLotteryOpenDeck::OpenDeck(const FString& Deck)
{
	// One after the other.
	if (bPaid || PickedCard)
		return;
	const FString Card = GetHUD()->GetDailyLotteryManager()->FindHeldCardOfDeck(Deck);
	if (Card.IsEmpty())
		GetMore();
	else if (Card != CurrentCard)
		SelectCard(Card, 0, false);
}

void UPG2PanelLotteryOpenDeck::SelectCard(const FString& Card, int32 Picks, bool bAlreadyPaid)
{
	CurrentCard = Card;
	bPaid = bAlreadyPaid;
	PicksLeft = Picks > 0 ? Picks : GetPickCount();
	PickedCard = nullptr;
	Deal();
	UpdateTexts();
}

void UPG2PanelLotteryOpenDeck::Deal()
{
	constexpr float DelayStep = 0.05f;
	for (int32 Index = 0; Index < Cards.Num(); ++Index)
	{
		if (CurrentCard.IsEmpty())
			Cards[Index]->SetActive(false);
		else
			Cards[Index]->ResetCard(CurrentCard, DelayStep * static_cast<float>(Index));
	}
}

void UPG2PanelLotteryOpenDeck::UpdateTexts()
{
	const bool bNone = CurrentCard.IsEmpty();
	HintText->SetText(
		FText::FromStringTable(TEXT("LOTTERY"), bNone ? TEXT("NO_CARDS_LEFT") : TEXT("PICK_A_CARD")).ToString());
	CardsLeftLabel->SetText(FText::FromStringTable(TEXT("STORE"), TEXT("CARDS LEFT")).ToString() + TEXT(": ")
		+ FString::FromInt(PicksLeft));
	CardsLeftLabel->SetActive(!bNone && GetPickCount() > 1);
}

void UPG2PanelLotteryOpenDeck::SaveState(const FString& PendingReward) const
{
	GetPlayerProfile()->SetLotteryDrawState({PendingReward, CurrentCard, PicksLeft});
	GetPlayerProfile()->Save();
}

void UPG2PanelLotteryOpenDeck::OnCardClicked(UPG2ControlCard* Card)
{
	UPG2DailyLotteryManager* Lottery = GetHUD()->GetDailyLotteryManager();
	if (PickedCard || !Card->CanPick() || PicksLeft < 1)
		return;
	const TSharedPtr<FDailyLotteryReward> Reward = Card->DrawReward(EDailyLotteryDraw::OpenCard);
	// The player has everything that this card could give, and keeps it.
	if (!Reward)
		return;
	PickedCard = Card;
	if (!std::exchange(bPaid, true))
	{
		Lottery->GiveReward(CurrentCard, -1, TEXT("LotteryDraw"));
		TicketsList->Refresh(true);
	}
	--PicksLeft;
	SaveState(Card->GetRewardId());
	UpdateTexts();

	constexpr float FlySeconds = 0.35f, Growth = 1.35f;
	Card->FlyToCentre(FlySeconds, Growth);
	Card->Flip(FSimpleDelegate::CreateUObject(this, &UPG2PanelLotteryOpenDeck::ShowPrize));
}

void UPG2PanelLotteryOpenDeck::ShowPrize()
{
	// The player may have left meanwhile; he gets it when he comes back.
	if (!PickedCard || GetNavigation()->GetCurrentPanel() != this)
		return;
	const FDailyLotteryDeckConfig* Deck =
		GetHUD()->GetDailyLotteryManager()->FindDeck(UPG2DailyLotteryManager::GetDeckName(CurrentCard));
	Popup->SetReward(PickedCard->GetReward(), Deck->ThirdPrice.Amount, Deck->ThirdPrice.Currency);
	GetHUD()->GetPopupController()->ShowPopup(Popup, false);
}

void UPG2PanelLotteryOpenDeck::OnCardClaimed()
{
	if (PickedCard)
		PickedCard->Leave();
	PickedCard = nullptr;
	SaveState(FString());
	if (PicksLeft > 0)
		return;
	GetPlayerProfile()->ClearLotteryDrawState();
	GetPlayerProfile()->Save();
	UPG2DailyLotteryManager* Lottery = GetHUD()->GetDailyLotteryManager();
	const FString Next = Lottery->FindHeldCardOfDeck(UPG2DailyLotteryManager::GetDeckName(CurrentCard));
	TicketsList->Refresh(true);
	SelectCard(Next.IsEmpty() ? Lottery->GetBestHeldCard() : Next, 0, false);
}

void UPG2PanelLotteryOpenDeck::OnCardRepicked()
{
	if (PickedCard)
		PickedCard->Leave();
	PickedCard = nullptr;
	++PicksLeft;
	SaveState(FString());
	UpdateTexts();
}
