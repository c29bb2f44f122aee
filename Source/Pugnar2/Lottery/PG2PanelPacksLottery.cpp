#include "Lottery/PG2PanelPacksLottery.h"

#include "Controls/PG2ControlFrameHeader.h"
#include "Controls/PG2ControlRectangle.h"
#include "Controls/PG2ControlShadowText.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "HUD/InterfaceSound.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDTextBox.h"
#include "Lottery/PG2ControlCard.h"
#include "Lottery/PG2DailyLotteryManager.h"
#include "Lottery/PG2PopupRandomPrizes.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "Marketing/PG2GameEventsList.h"
#include "Menu/PG2TopBarWidget.h"
#include "MenuHUD/PG2HUD.h"
#include "Popups/PG2PopupController.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"
#include "Store/DueGifts.h"
#include "Store/PG2ControllerStore.h"

/** A pack is paid for, whatever becomes of the game. */
static const TCHAR* const DueName = TEXT("StorePack");

static const TCHAR* const ShuffleSound = TEXT("CUE_LOTTERY_CardShuffle_LOOP");

/** Until all cards are on the table. */
static constexpr float DealSeconds = 1.2f;

void UPG2PanelPacksLottery::Build()
{
	GetAssets()->AppendLayoutPanelPacksLottery(LayoutsArray);
	UPG2ControlRectangle::Create(this, NAME_None, PaletteBlack.CopyWithNewOpacity(0.4f))->SetSize(Size);
	for (int32 Index = 1; Index <= TableCards; ++Index)
	{
		UPG2ControlCard* Card = UPG2ControlCard::Create(this, FName(FString::Printf(TEXT("area_card_card%d"), Index)));
		Card->OnReleased.AddWeakLambda(this, [this, Card](UTWHUDButton*) { OnCardClicked(Card); });
		Cards.Add(Card);
	}
	// It is as large as the line below the cards.
	UPG2ControlFrameHeader* Header = UPG2ControlFrameHeader::Create(
		this, TEXT("shadow_adjustable_2"), 2, GetText(TEXT("STORE"), TEXT("PICK YOUR PRIZE")));
	Header->SetPositionY(Cards[0]->GetPosition().Y - Header->GetSize().Y);
	CardsLeftLabel = UPG2ControlShadowText::Create(
		this, TEXT("shadow_adjustable_2"), FString(), GetAssets()->FontHandle72, TBA_Centered, PaletteGold);
}

void UPG2PanelPacksLottery::OnShow()
{
	// It would lead away from what is paid for. Leaving the menu frees it again.
	if (UPG2TopBarWidget* TopBar = GetNavigation()->TopBar)
		TopBar->SetDimRequest(true, DueName);
	// He may come back, with the coins for another try.
	if (PickedCards.Num() == PickCount)
		ShowPrizePopup();
	else if (PackTitle.IsEmpty())
		Close();
	else if (!GetHUD()->GetWorldTimerManager().IsTimerActive(StepTimer))
		StartPick();
}

TArray<FString> UPG2PanelPacksLottery::GiveUnclaimedPrizes() const
{
	return DueGifts::Give(*GetHUD()->GetPlayerProfileManager(), DueName, DueName);
}

void UPG2PanelPacksLottery::OnHide()
{
	GetHUD()->GetWorldTimerManager().ClearTimer(StepTimer);
	Owner->StopUISound(InterfaceSound::Find(ShuffleSound), 0.1f);
	bPicking = false;
}

void UPG2PanelPacksLottery::OnProfileReplaced()
{
	// In that profile, nobody has paid for these cards.
	if (!DueGifts::Find(*GetPlayerProfile(), DueName).IsEmpty())
		return;
	PickedCards.Empty();
	Close();
}

void UPG2PanelPacksLottery::After(float Seconds, void (UPG2PanelPacksLottery::*Step)())
{
	GetHUD()->GetWorldTimerManager().SetTimer(StepTimer, this, Step, Seconds);
}

void UPG2PanelPacksLottery::StartPick()
{
	UPG2DailyLotteryManager* Lottery = GetHUD()->GetDailyLotteryManager();
	Lottery->ClearUnownedItemMarks(*GetPlayerProfile());
	const FString CardName = Lottery->GetCurrentCardName(TEXT("RANDOMPACK"));
	bPicking = false;
	PickedCards.Empty();
	// Things aren't there twice.
	TArray<TSharedPtr<FDailyLotteryReward>> Things;
	constexpr float DealStep = 0.08f;
	for (int32 Index = 0; Index < Cards.Num(); ++Index)
	{
		Cards[Index]->ResetCard(CardName, DealStep * static_cast<float>(Index));
		const TSharedPtr<FDailyLotteryReward> Reward = Cards[Index]->DrawReward(EDailyLotteryDraw::StorePack, Things);
		if (Reward
			&& (Reward->Kind == EDailyLotteryRewardKind::Item || Reward->Kind == EDailyLotteryRewardKind::SpecialMove))
			Things.Add(Reward);
	}
	RecordPrizes();
	UpdateCardsLeft();
	After(DealSeconds, &UPG2PanelPacksLottery::TurnAll);
}

void UPG2PanelPacksLottery::TurnAll()
{
	constexpr float LookSeconds = 5.0f;
	for (UPG2ControlCard* Card : Cards)
		Card->Flip();
	After(LookSeconds - DealSeconds, &UPG2PanelPacksLottery::Gather);
}

void UPG2PanelPacksLottery::Gather()
{
	constexpr float GatherSeconds = 0.5f;
	for (UPG2ControlCard* Card : Cards)
	{
		Card->Flip();
		Card->FlyToCentre(GatherSeconds, 1.0f);
	}
	InterfaceSound::Play(TEXT("CUE_LOTTERY_CardSlideInFor8"));
	Owner->PlayUISound(InterfaceSound::Find(ShuffleSound));
	After(GatherSeconds, &UPG2PanelPacksLottery::Spread);
}

void UPG2PanelPacksLottery::Spread()
{
	// Each goes to the place of another one.
	for (int32 Index = Cards.Num() - 1; Index > 0; --Index)
		Cards[Index]->SwapHomes(*Cards[FMath::RandHelper(Index + 1)]);
	constexpr float SpreadSeconds = 0.5f;
	for (UPG2ControlCard* Card : Cards)
		Card->FlyHome(SpreadSeconds);
	After(SpreadSeconds, &UPG2PanelPacksLottery::BeginPicking);
}

void UPG2PanelPacksLottery::BeginPicking()
{
	bPicking = true;
	Owner->StopUISound(InterfaceSound::Find(ShuffleSound), 0.1f);
	UpdateCardsLeft();
}

void UPG2PanelPacksLottery::UpdateCardsLeft()
{
	CardsLeftLabel->SetText(GetText(TEXT("STORE"), TEXT("CARDS LEFT"))
		+ FString::Printf(TEXT(": <cards_gold_big> %d / %d"), PickCount - PickedCards.Num(), PickCount));
}

void UPG2PanelPacksLottery::OnCardClicked(UPG2ControlCard* Card)
{
	if (!bPicking || !Card->CanPick() || PickedCards.Num() >= PickCount)
		return;
	Card->Flip();
	PickedCards.Add(Card);
	RecordPrizes();
	UpdateCardsLeft();
	constexpr float LastLook = 2.0f;
	if (PickedCards.Num() < PickCount)
		return;
	ReportPrizes();
	After(LastLook, &UPG2PanelPacksLottery::ShowPrizePopup);
}

TArray<TSharedPtr<FDailyLotteryReward>> UPG2PanelPacksLottery::GetPrizes() const
{
	TArray<TSharedPtr<FDailyLotteryReward>> Prizes;
	for (const UPG2ControlCard* Card : PickedCards)
	{
		if (Card->GetReward())
			Prizes.Add(Card->GetReward());
	}
	return Prizes;
}

/** Those of a pack one by one. */
static void AddRewardTexts(const FDailyLotteryReward& Reward, TArray<FString>& Texts)
{
	const auto* Pack = dynamic_cast<const FDailyLotteryRewardPack*>(&Reward);
	if (!Pack)
		return static_cast<void>(Texts.Add(Reward.GetRewardText()));
	for (const FDailyLotteryRewardPack::FMember& Member : Pack->Members)
		AddRewardTexts(*Member.Reward, Texts);
}

void UPG2PanelPacksLottery::RecordPrizes() const
{
	TArray<UPG2ControlCard*> Prizes = PickedCards;
	// For those that he hasn't picked yet, any others will do.
	for (UPG2ControlCard* Card : Cards)
	{
		if (Prizes.Num() < PickCount)
			Prizes.AddUnique(Card);
	}
	TArray<FString> Texts;
	for (const UPG2ControlCard* Card : Prizes)
	{
		if (Card->GetReward())
			AddRewardTexts(*Card->GetReward(), Texts);
	}
	DueGifts::Set(*GetPlayerProfile(), DueName, Texts);
}

void UPG2PanelPacksLottery::ReportChoice(const TCHAR* Choice) const
{
	GetGameInstance()->GetControllerGameEvents()->RegisterEventOccurrence(
		EGameEvent::CardPackAnswered, {{.Name = TEXT("Button Chosen"), .StringValue = Choice}});
}

void UPG2PanelPacksLottery::ReportPrizes() const
{
	TArray<FString> Ids;
	for (const UPG2ControlCard* Card : PickedCards)
		Ids.Add(Card->GetRewardId());
	TArray<FGameEventParam> Params = {{.Name = TEXT("Reward"), .StringValue = FString::Join(Ids, TEXT(", "))}};
	Params.Append(UPG2GameEventsList::DescribePlayer(*GetPlayerProfile()));
	GetGameInstance()->GetControllerGameEvents()->RegisterEventOccurrence(EGameEvent::CardPackOpened, Params);
}

void UPG2PanelPacksLottery::ShowPrizePopup()
{
	InterfaceSound::Play(TEXT("CUE_PrizeGiven"));
	const bool bRepick = GetGameInstance()->GetControllerStore()->GetSettings().PackRepickEnabled;
	Popup = UPG2PopupRandomPrizes::Create(GetHUD()->RootObject, PackTitle, GetPrizes(),
		bRepick ? GetHUD()->GetDailyLotteryManager()->GetConfig().RepickStoreCost : 0);
	Popup->OnRepickClicked.BindUObject(this, &UPG2PanelPacksLottery::OnRepickClicked);
	Popup->OnClaimClicked.BindUObject(this, &UPG2PanelPacksLottery::OnClaimClicked);
	GetHUD()->GetPopupController()->ShowPopup(Popup, false);
}

void UPG2PanelPacksLottery::OnRepickClicked()
{
	const int32 Price = GetHUD()->GetDailyLotteryManager()->GetConfig().RepickStoreCost;
	if (!GetHUD()->GetPlayerProfileManager()->SpendCurrencyWithEvent(
			Price, ECurrencyType::ECT_Coins, TEXT("STORE PACK REPICK")))
		return;
	GetHUD()->GetPopupController()->ClosePopup(std::exchange(Popup, nullptr));
	ReportChoice(TEXT("Try again"));
	StartPick();
}

void UPG2PanelPacksLottery::OnClaimClicked()
{
	if (!Popup)
		return;
	GetHUD()->GetPopupController()->ClosePopup(std::exchange(Popup, nullptr));
	ReportChoice(TEXT("Thanks"));
	DueGifts::Set(*GetPlayerProfile(), DueName, {});
	for (const TSharedPtr<FDailyLotteryReward>& Reward : GetPrizes())
		GetHUD()->GetDailyLotteryManager()->ApplyReward(*GetHUD()->GetPlayerProfileManager(), Reward);
	PickedCards.Empty();
	Close();
}

void UPG2PanelPacksLottery::Close()
{
	// Whoever comes back finds no cards that he hasn't paid for.
	PackTitle.Empty();
	GetNavigation()->OpenPanel(TEXT("specialOffer"));
}
