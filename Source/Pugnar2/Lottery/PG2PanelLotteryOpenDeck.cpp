#include "Lottery/PG2PanelLotteryOpenDeck.h"

#include "Controls/PG2ControlTutorialArrow.h"
#include "Controls/PG2ControlTutorialText.h"
#include "Controls/PG2PanelFireworks.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "HUD/InterfaceSound.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTweenManager.h"
#include "Lottery/LotteryLesson.h"
#include "Lottery/LotteryTable.h"
#include "Lottery/PG2ControlCard.h"
#include "Lottery/PG2DailyLotteryManager.h"
#include "Lottery/PG2FrameLotteryTicketsList.h"
#include "Lottery/PG2PanelLottery.h"
#include "Lottery/PG2PopupLotteryCard.h"
#include "Marketing/PG2ControllerAds.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "Marketing/PG2GameEventsList.h"
#include "MenuHUD/PG2HUD.h"
#include "Offers/PG2ControllerOffers.h"
#include "Popups/PG2PopupController.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/GameText.h"
#include "Shared/PG2PlayerParameters.h"
#include "Training/PG2ControllerMenuTutorial.h"

static const FName FanCard(TEXT("area_lottery_card_button"));

static TArray<UTWHUDImage*> GetFanCards(const UTWHUDButton& Fan)
{
	TArray<UTWHUDImage*> Cards;
	for (UTWHUDObject* Child : Fan.Children)
	{
		if (Child->Name == FanCard)
			Cards.Add(CastChecked<UTWHUDImage>(Child));
	}
	return Cards;
}

void UPG2PanelLotteryOpenDeck::Build()
{
	Super::Build();
	GetAssets()->AppendLayoutPanelLottery(LayoutsArray);
	LotteryTable::Make(this, 0.9f);
	TicketsList = UPG2FrameLotteryTicketsList::Create(this, TEXT("area_cards_scrollbox"), false);
	TicketsList->OnTicketSelected.AddUObject(this, &UPG2PanelLotteryOpenDeck::OpenDeck);
	CardsLeftLabel = UTWHUDTextBox::Create(
		this, TEXT("area_text_cards_left"), FString(), {.Font = GetAssets()->FontHandle52, .Alignment = TBA_Centered});
	// From the outer cards to the middle one, which lies on top.
	GetMoreButton = MakeFan({-2.0f, 2.0f, -1.0f, 1.0f, 0.0f}, GetText(TEXT("CAREER"), TEXT("GET_MORE_UPDATE_1_1")));
	GetMoreButton->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { GetMore(); });
	const int32 FreeCards = FPG2PlayerParameters(*GetGameInstance()).GetInt(TEXT("LotteryFreeCard"), 1);
	TArray<float> FreePlaces;
	for (int32 Index = 0; Index < FreeCards; ++Index)
		FreePlaces.Add(static_cast<float>(Index) - static_cast<float>(FreeCards - 1) * 0.5f);
	WatchAdButton = MakeFan(FreePlaces, GetText(TEXT("LOTTERY"), TEXT("FREE")) + TEXT(" <watch_ad>"));
	WatchAdButton->Name = TEXT("watch_ad");
	WatchAdButton->SetPositionX(GetMoreButton->GetPosition().X - GetMoreButton->GetSize().X * 1.15f);
	WatchAdButton->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { WatchAd(); });
	bWantsTick = true;
	MakeBackButton(TEXT("area_btn_back"));
	for (int32 Index = 1; Index <= TableCards; ++Index)
	{
		UPG2ControlCard* Card = UPG2ControlCard::Create(this, FName(FString::Printf(TEXT("area_card_card%d"), Index)));
		Card->OnReleased.AddWeakLambda(this, [this, Card](UTWHUDButton*) { OnCardClicked(Card); });
		Cards.Add(Card);
	}
	// Its cards don't reach under those of the table.
	const float TableEnd = Cards.Last()->GetPosition().Y + Cards.Last()->GetSize().Y;
	for (UTWHUDImage* Card : GetFanCards(*WatchAdButton))
		Card->SetPositionY(FMath::Max(Card->GetPosition().Y, TableEnd - WatchAdButton->GetPosition().Y));
	FirstPlace = UTWHUDObject::Create(this, TEXT("area_card_card1"));
	TutorialArrow = UPG2ControlTutorialArrow::Create(this);
	TutorialText = UPG2ControlTutorialText::Create(this);
	// The cards leave no room for his feet.
	TutorialText->Ground = 1.0f;
	HideLesson();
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

UTWHUDButton* UPG2PanelLotteryOpenDeck::MakeFan(const TArray<float>& Offsets, const FString& Caption)
{
	constexpr float FanAngle = 12.5f, FanStep = 0.05f, Swing = 8.0f;
	UTWHUDButton* Button = UTWHUDButton::Create(this, TEXT("area_get_more_tap"));
	const TCHAR* const Pictures[] = {TEXT("IT_daily_reward_card_gold_back"), TEXT("IT_daily_reward_card_silver_back"),
		TEXT("IT_daily_reward_card_bronze_back")};
	for (const float Offset : Offsets)
	{
		const int32 FromMiddle = FMath::Min(FMath::TruncToInt(FMath::Abs(Offset)), 2);
		UTWHUDImage* Card = UTWHUDImage::Create(Button, FanCard, GetAssets()->GetImageId(Pictures[FromMiddle]));
		Card->SetPositionX(Card->GetPosition().X + Card->GetSize().X * FanStep * Offset);
		Card->bUseRenderTransform = true;
		Card->Pivot = {0.5f, 0.7f};
		Card->Angle = FanAngle * Offset - Swing;
		Owner->TweenManager->AddTween(Card, TEXT("CardAnim"), &Card->Angle, Card->Angle, FanAngle * Offset + Swing,
			{.Duration = 2.0f,
				.Delay = 1.0f + 0.5f * Offset,
				.Method = InterpolationMethod_Smoothstep,
				.LoopMode = TweenLoopMode_Bounce});
	}
	UTWHUDImage::Create(Button, TEXT("area_round_button"), GetAssets()->GetImageId(TEXT("IT_lottery_round_button")));
	UTWHUDTextBox::Create(
		Button, TEXT("area_text_get_more"), Caption, {.Font = GetAssets()->FontHandle52, .Alignment = TBA_Centered});
	return Button;
}

void UPG2PanelLotteryOpenDeck::GetMore()
{
	// Whoever comes without a card learns it by himself.
	if (GetLessonStep() < LotteryLesson::Finished)
		SetLessonStep(LotteryLesson::Finished);
	HideLesson();
	GetNavigation()->OpenPanel(TEXT("lottery"));
}

void UPG2PanelLotteryOpenDeck::OnShow()
{
	GetHUD()->ChangeTopBarState(true);
	UPG2DailyLotteryManager* Lottery = GetHUD()->GetDailyLotteryManager();
	if (!Lottery)
		return;
	Lottery->ClearUnownedItemMarks(*GetPlayerProfile());
	const bool bPicksPending = Lottery->RestoreSavedState(*GetHUD()->GetPlayerProfileManager());
	const FLotteryDrawState State = GetPlayerProfile()->GetLotteryDrawState();
	TicketsList->Refresh(false);
	UpdateWatchAdButton();
	if (bPicksPending && Lottery->FindDeck(UPG2DailyLotteryManager::GetDeckName(State.DeckName)))
		SelectCard(State.DeckName, State.PicksLeft, true);
	else
		SelectCard(Lottery->GetBestHeldCard(), 0, false);
	if (CurrentCard.IsEmpty())
		GetMore();
	else
		ShowLesson();
	UPG2ControllerOffers* Offers = GetGameInstance()->GetControllerOffers();
	if (Offers && !IsLessonRunning())
		Offers->ShowTriggerOffer(EOfferTrigger::LotteryEnter);
}

void UPG2PanelLotteryOpenDeck::HandleBack()
{
	if (!IsLessonRunning())
		Super::HandleBack();
}

bool UPG2PanelLotteryOpenDeck::LeadsBackTo(const UTWHUDObject& Panel) const
{
	return GetNavigation()->GetMenuName(&Panel) != TEXT("lottery");
}

void UPG2PanelLotteryOpenDeck::Tick(float DeltaSeconds)
{
	Super::Tick(DeltaSeconds);
	if (WatchAdButton->bVisible != !GetVideoDeck().IsEmpty())
		UpdateWatchAdButton();
}

void UPG2PanelLotteryOpenDeck::OnHide()
{
	GetHUD()->GetPopupController()->ClosePopup(Popup);
	PickedCard = nullptr;
	GetHUD()->GetWorldTimerManager().ClearTimer(DealTimer);
	HideLesson();
}

void UPG2PanelLotteryOpenDeck::OnProfileReplaced()
{
	// The cards on the table may have been opened there.
	OnHide();
	OnShow();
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
	{
		if (UPG2PanelLottery* Shop = GetNavigation()->FindPanel<UPG2PanelLottery>())
			Shop->ScrollToDeck(Deck);
		GetMore();
	}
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
	UpdateCardsLeft();
}

void UPG2PanelLotteryOpenDeck::Deal()
{
	constexpr float GatherSeconds = 0.3f;
	CardsTaken = 0;
	bool bOnTable = false;
	for (UPG2ControlCard* Card : Cards)
	{
		if (!Card->bVisible)
			continue;
		bOnTable = true;
		Card->SetBusy(true);
		Card->FlyToCentre(GatherSeconds, 1.0f);
	}
	if (!bOnTable)
		return DealNew();
	InterfaceSound::Play(TEXT("CUE_LOTTERY_CardSlideInFor8"));
	GetHUD()->GetWorldTimerManager().SetTimer(DealTimer, this, &UPG2PanelLotteryOpenDeck::DealNew, GatherSeconds);
}

void UPG2PanelLotteryOpenDeck::DealNew()
{
	constexpr float DelayStep = 0.05f;
	if (!CurrentCard.IsEmpty())
		InterfaceSound::Play(TEXT("CUE_LOTTERY_CardSlideIn"));
	for (int32 Index = 0; Index < Cards.Num(); ++Index)
	{
		if (CurrentCard.IsEmpty())
			Cards[Index]->SetActive(false);
		else
			Cards[Index]->ResetCard(CurrentCard, DelayStep * static_cast<float>(Index));
	}
}

void UPG2PanelLotteryOpenDeck::UpdateCardsLeft()
{
	CardsLeftLabel->SetText(GetText(TEXT("STORE"), TEXT("CARDS LEFT")) + TEXT(": ") + FString::FromInt(PicksLeft));
	CardsLeftLabel->SetActive(GetPickCount() > 1);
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
	++CardsTaken;
	--PicksLeft;
	// Whoever learns it doesn't pay.
	const bool bLesson = GetLessonStep() == LotteryLesson::PickCard;
	if (!std::exchange(bPaid, true) && !bLesson)
		Lottery->GiveReward(CurrentCard, -1, TEXT("LotteryDraw"));
	if (!bLesson)
		SaveState(Card->GetRewardId());
	ReportPick(*Card);
	UpdateCardsLeft();
	TutorialArrow->SetActive(false);
	TutorialText->SetActive(false);

	constexpr float FlySeconds = 0.35f, Growth = 1.35f;
	Card->FlyToCentre(FlySeconds, Growth);
	Card->Flip(FSimpleDelegate::CreateUObject(this, &UPG2PanelLotteryOpenDeck::ShowPrize));
}

void UPG2PanelLotteryOpenDeck::ReportPick(const UPG2ControlCard& Card) const
{
	UPG2ControllerGameEvents& Events = *GetGameInstance()->GetControllerGameEvents();
	// A drawing like that of a pack, where the prizes stand in one text.
	TArray<FGameEventParam> Drawing = {{.Name = TEXT("Reward")}};
	Drawing.Append(UPG2GameEventsList::DescribePlayer(*GetPlayerProfile()));
	Events.RegisterEventOccurrence(EGameEvent::CardPackOpened, Drawing);
	const auto* Cards = dynamic_cast<const FDailyLotteryRewardCards*>(Card.GetReward().Get());
	Events.RegisterEventOccurrence(EGameEvent::LotteryCardTurned,
		{{.Name = TEXT("Luck"), .StringValue = Card.GetRewardId()},
			{.Name = TEXT("Used card"), .StringValue = CurrentCard},
			{.Name = TEXT("Number of trials"), .IntValue = FMath::Max(GetPickCount() - PicksLeft, 1)},
			{.Name = TEXT("Day"), .IntValue = static_cast<int32>(GetPlayerProfile()->GetLastLocalDay())},
			{.Name = TEXT("Deck of cards"), .StringValue = Cards ? Cards->CardName : FString(TEXT("None"))}});
	if (Card.GetReward()->Kind == EDailyLotteryRewardKind::Pack)
		GetGameInstance()->GetControllerAnalytics()->LogEvent(TEXT("[CARDS] Won Mystery Box"));
}

void UPG2PanelLotteryOpenDeck::ShowPrize()
{
	// The player may have left meanwhile; he gets it when he comes back.
	if (!PickedCard || GetNavigation()->GetCurrentPanel() != this)
		return;
	const FDailyLotteryDeckConfig* Deck =
		GetHUD()->GetDailyLotteryManager()->FindDeck(UPG2DailyLotteryManager::GetDeckName(CurrentCard));
	Popup->SetReward(PickedCard->GetReward(), CurrentCard, Deck->ThirdPrice.Amount, Deck->ThirdPrice.Currency,
		PickedCard->HasRibbon());
	GetHUD()->GetPopupController()->ShowPopup(Popup, false);
	if (PickedCard->HasRibbon())
		UPG2PanelFireworks::Celebrate(*Owner);
}

void UPG2PanelLotteryOpenDeck::OnCardClaimed()
{
	if (PickedCard)
		PickedCard->Leave();
	PickedCard = nullptr;
	if (PicksLeft > 0)
	{
		SaveState(FString());
		DealIfEmpty();
	}
	else
		TakeNextCard();
	if (GetLessonStep() == LotteryLesson::TakePrize)
	{
		const UPG2ControllerMenuTutorial* Lessons = GetGameInstance()->GetMenuTutorialController();
		SetLessonStep(Lessons && Lessons->LotteryPartBuyMoreCards ? LotteryLesson::GetMore : LotteryLesson::Finished);
		ShowLesson();
	}
	else if (CurrentCard.IsEmpty())
		GetMore();
	if (GetLessonStep() >= LotteryLesson::Finished)
		OfferCards();
}

void UPG2PanelLotteryOpenDeck::TakeNextCard()
{
	GetPlayerProfile()->ClearLotteryDrawState();
	GetPlayerProfile()->Save();
	const UPG2DailyLotteryManager* Lottery = GetHUD()->GetDailyLotteryManager();
	const FString Next = Lottery->FindHeldCardOfDeck(UPG2DailyLotteryManager::GetDeckName(CurrentCard));
	SelectCard(Next.IsEmpty() ? Lottery->GetBestHeldCard() : Next, 0, false);
}

void UPG2PanelLotteryOpenDeck::OfferCards()
{
	const UPG2DailyLotteryManager& Lottery = *GetHUD()->GetDailyLotteryManager();
	for (const TCHAR* Deck : {TEXT("GOLD"), TEXT("SILVER"), TEXT("BRONZE")})
	{
		if (Lottery.GetCardCount(Deck) > 0)
			return;
	}
	const FString Offer = FPG2PlayerParameters(*GetGameInstance()).GetText(TEXT("LotteryNoCardsOffer"));
	UPG2ControllerOffers* Offers = GetGameInstance()->GetControllerOffers();
	if (Offers && !Offer.IsEmpty())
		Offers->ShowOfferIfAllowed(Offer, EOfferTrigger::LotteryNoCards);
}

void UPG2PanelLotteryOpenDeck::DealIfEmpty()
{
	if (CardsTaken >= TableCards)
		Deal();
}

void UPG2PanelLotteryOpenDeck::OnCardRepicked()
{
	if (PickedCard)
		PickedCard->Leave();
	PickedCard = nullptr;
	++PicksLeft;
	SaveState(FString());
	UpdateCardsLeft();
	DealIfEmpty();
}

// --- Cards for videos

FString UPG2PanelLotteryOpenDeck::GetVideoDeck() const
{
	const UPG2DailyLotteryManager* Lottery = GetHUD()->GetDailyLotteryManager();
	FString Found;
	if (!Lottery || !GetGameInstance()->GetControllerAds()->CanShowAd(ERVPlacement::ERV_Card))
		return Found;
	for (const FString& Deck : Lottery->GetDeckNames())
	{
		if (Lottery->FindDeck(Deck)->bEnabled && Lottery->FindDeck(Deck)->FirstSinglePrice.IsVideo())
			Found = Deck;
	}
	return Found;
}

void UPG2PanelLotteryOpenDeck::UpdateWatchAdButton()
{
	const FString Deck = GetVideoDeck();
	WatchAdButton->SetActive(!Deck.IsEmpty());
	const int32 Picture = GetAssets()->GetImageId(TEXT("IT_daily_reward_card_") + Deck.ToLower() + TEXT("_back"));
	for (UTWHUDImage* Card : Picture > 0 ? GetFanCards(*WatchAdButton) : TArray<UTWHUDImage*>())
		Card->SetImageIndex(Picture);
}

void UPG2PanelLotteryOpenDeck::WatchAd()
{
	const FString Deck = GetVideoDeck();
	if (Deck.IsEmpty() || bVideoRuns)
		return;
	bVideoRuns = true;
	const auto OnDone = [this, Deck](ERVPlacement, bool bWatched)
	{
		bVideoRuns = false;
		if (!bWatched)
			return UpdateWatchAdButton();
		const int32 Count = FPG2PlayerParameters(*GetGameInstance()).GetInt(TEXT("LotteryFreeCard"), 1);
		GetGameInstance()->GetControllerGameEvents()->SendEvent(EGameEvent::CardVideo);
		GetHUD()->GetDailyLotteryManager()->GiveCardsForVideos(Deck, Count);
		GetPlayerProfile()->Save();
		UpdateWatchAdButton();
	};
	GetGameInstance()->GetControllerAds()->ShowRewardedVideo(
		ERVPlacement::ERV_Card, FOnRewardedVideoFinished::CreateWeakLambda(this, OnDone));
}

// --- The first visit

int32 UPG2PanelLotteryOpenDeck::GetLessonStep() const
{
	// As on the map, there is nobody to teach without a connection.
	return GetGameInstance()->IsOfflineMode() ? static_cast<int32>(LotteryLesson::Finished)
											  : GetPlayerProfile()->GetServerValue(EPlayerStep::LotteryLesson);
}

void UPG2PanelLotteryOpenDeck::SetLessonStep(int32 Step)
{
	GetPlayerProfile()->SetServerValue(EPlayerStep::LotteryLesson, Step);
}

bool UPG2PanelLotteryOpenDeck::IsLessonRunning() const
{
	return GetLessonStep() > LotteryLesson::NotStarted && GetLessonStep() < LotteryLesson::Finished;
}

void UPG2PanelLotteryOpenDeck::ShowLesson()
{
	if (GetLessonStep() >= LotteryLesson::Finished)
		return;
	const UPG2ControllerMenuTutorial* Lessons = GetGameInstance()->GetMenuTutorialController();
	if (!Lessons || !Lessons->LotterySegment)
		return SetLessonStep(LotteryLesson::Finished);
	if (GetLessonStep() == LotteryLesson::GetMore)
		return PointAt(GetMoreButton, TEXT("BUY MORE DECKS_1_3"));
	if (GetLessonStep() == LotteryLesson::NotStarted)
		GetGameInstance()->GetControllerAnalytics()->LogDesignEvent(TEXT("[Tutorial menu] Lottery"));
	// One that was interrupted begins anew.
	SetLessonStep(LotteryLesson::PickCard);
	PointAt(FirstPlace, TEXT("TUTORIAL_MENU_21_1_3"));
	for (UPG2ControlCard* Card : Cards)
		GetHUD()->AddToNavigation(Card);
}

void UPG2PanelLotteryOpenDeck::PointAt(UTWHUDObject* Target, const TCHAR* Key)
{
	GetHUD()->RemoveRootFromNavigation();
	GetHUD()->AddToNavigation(Target);
	GetHUD()->RestrictNavigation(this);
	TutorialText->ShowAt(GetText(TEXT("ONBOARDING 1.3"), Key), {0.56f, 0.945f}, {0.42f, 0.09f});
	TutorialText->SetTapHintVisible(false);
	TutorialArrow->PointAt(Target, Target == GetMoreButton ? ETutorialArrowSide::Top : ETutorialArrowSide::Bottom);
	TutorialText->BringToFront();
	TutorialArrow->BringToFront();
}

void UPG2PanelLotteryOpenDeck::HideLesson()
{
	GetHUD()->FreeNavigation(this);
	TutorialArrow->SetActive(false);
	TutorialText->SetActive(false);
}
