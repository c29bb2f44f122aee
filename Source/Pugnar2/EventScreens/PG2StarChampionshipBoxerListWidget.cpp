#include "EventScreens/PG2StarChampionshipBoxerListWidget.h"

#include "EventScreens/PG2ControllerStarChampionshipWidgets.h"
#include "Events/EventOffers.h"
#include "Events/PG2ControllerStarChampionship.h"
#include "Events/PG2ControllerStarChampionshipMaster.h"
#include "EventScreens/PG2StarChampionshipBoxerEntryWidget.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2ControllerItems.h"
#include "MenuHUD/PG2HUD.h"
#include "Store/PG2PanelShopAndInventory.h"
#include "Store/PG2ShopInventoryTypes.h"
#include "UI/Widgets/ScrollBox.h"
#include "UI/Widgets/WidgetSwitcher.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2RhomboidButtonWidget.h"
#include "UMG/Common/WidgetHelpers.h"

void UPG2StarChampionshipBoxerListWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	const TCHAR* const Texts = TEXT("STARCHAMPIONSHIP");
	WidgetHelpers::SetText(SelectChampionTextBoxRef, GetText(TEXT("STAR_CHAMPIONSHIP"), TEXT("SELECT_CHAMPION")));
	if (SelectBoxerButtonRef)
	{
		SelectBoxerButtonRef->SetButtonText(GetText(Texts, TEXT("SELECT")));
		OnClick(SelectBoxerButtonRef, &UPG2StarChampionshipBoxerListWidget::OnSelectBoxerButtonReleased);
	}
	if (BuyBoxerButtonRef)
	{
		BuyBoxerButtonRef->SetButtonText(GetText(Texts, TEXT("BUY")));
		OnClick(BuyBoxerButtonRef, &UPG2StarChampionshipBoxerListWidget::OnBuyBoxerButtonReleased);
	}
}

void UPG2StarChampionshipBoxerListWidget::FillBoxerList()
{
	const UPG2ControllerStarChampionshipMaster& Master = *GetPG2GameInstance()->GetControllerStarChampionshipMaster();
	TArray<FStarChampionshipBoxer> Boxers;
	for (const FString& Name : GetPG2GameInstance()->GetControllerStarChampionshipOpenClass()->GetAvailableBoxers())
	{
		const FStarChampionshipBoxer Boxer = Master.FindSCBoxer(Name);
		if (!Boxer.Name.IsEmpty())
			Boxers.Add(Boxer);
	}
	std::stable_partition(Boxers.begin(), Boxers.end(),
		[&Master](const FStarChampionshipBoxer& Boxer) { return Master.IsBoxerOwned(Boxer); });

	if (BoxerScrollBox)
		BoxerScrollBox->ClearChildren();
	Entries.Empty();
	for (const FStarChampionshipBoxer& Boxer : Boxers)
		AddEntry(Boxer);
	// Who has just been bought is still the one that the player looks at.
	const auto IsShown = [this](const FStarChampionshipBoxer& Boxer) { return Boxer.Name == ShownBoxer.Name; };
	const FString OwnBoxer = TEXT("default");
	if (Boxers.ContainsByPredicate(IsShown))
		ShowBoxer(FString(ShownBoxer.Name));
	else if (Boxers.ContainsByPredicate([&](const FStarChampionshipBoxer& Boxer) { return Boxer.Name == OwnBoxer; }))
		ShowBoxer(OwnBoxer);
}

void UPG2StarChampionshipBoxerListWidget::OnProfileChanged()
{
	if (Entries.ContainsByPredicate(
			[](const UPG2StarChampionshipBoxerEntryWidget* Entry) { return Entry->IsLockOutdated(); }))
		FillBoxerList();
}

void UPG2StarChampionshipBoxerListWidget::AddEntry(const FStarChampionshipBoxer& Boxer)
{
	auto* Entry = CreateWidget<UPG2StarChampionshipBoxerEntryWidget>(
		this, GetPG2GameInstance()->GetControllerStarChampionshipWidgets()->StarChampBoxerEntryClass);
	if (!Entry || !BoxerScrollBox)
		return;
	Entry->SetBoxer(Boxer);
	Entry->OnBoxerSelected.BindUObject(this, &UPG2StarChampionshipBoxerListWidget::ShowBoxer);
	BoxerScrollBox->AddChild(Entry);
	Entries.Add(Entry);
}

void UPG2StarChampionshipBoxerListWidget::ShowBoxer(const FString& Name)
{
	const UPG2ControllerStarChampionshipMaster& Master = *GetPG2GameInstance()->GetControllerStarChampionshipMaster();
	ShownBoxer = Master.FindSCBoxer(Name);
	const bool bOwned = Master.IsBoxerOwned(ShownBoxer);
	// One that nobody offers can only be looked at.
	if (bOwned || !FindOffer().IsEmpty())
	{
		SelectedBoxer = ShownBoxer;
		if (ButtonsSwitcherRef)
			ButtonsSwitcherRef->SetActiveWidgetIndex(bOwned ? 1 : 0);
	}
	if (SelectBoxerButtonRef)
		SelectBoxerButtonRef->SetIsEnabled(true);
	if (IsShownBoxerKnown())
	{
		for (UPG2StarChampionshipBoxerEntryWidget* Entry : Entries)
			Entry->SetButtonActive(Entry->GetBoxerName() == Name);
	}
	OnBoxerShown.ExecuteIfBound(ShownBoxer);
}

void UPG2StarChampionshipBoxerListWidget::OnSelectBoxerButtonReleased()
{
	// Once is enough.
	SelectBoxerButtonRef->SetIsEnabled(false);
	if (GetPG2GameInstance()->GetControllerStarChampionshipOpenClass()->JoinWith(SelectedBoxer))
		OnBoxerConfirmed.ExecuteIfBound();
	else
		GetHUD()->HandleBackButton();
}

bool UPG2StarChampionshipBoxerListWidget::IsShownBoxerKnown() const
{
	return ShownBoxer.ItemUID.IsEmpty() || GetPG2GameInstance()->GetControllerItems()->FindItem(ShownBoxer.ItemUID);
}

FString UPG2StarChampionshipBoxerListWidget::FindOffer() const
{
	return FEventOffers::FindForItem ? FEventOffers::FindForItem(ShownBoxer.ItemUID) : FString();
}

void UPG2StarChampionshipBoxerListWidget::OnBuyBoxerButtonReleased()
{
	if (!GetPG2GameInstance()->GetControllerItems()->FindItem(ShownBoxer.ItemUID))
		return;
	const FString Offer = FindOffer();
	if (Offer.IsEmpty() || !FEventOffers::Show(Offer, EOfferTrigger::StarChampionship, {}))
		UPG2PanelShopAndInventory::Open(*GetHUD(), ESIS_SHOP_BOXERS, ShownBoxer.ItemUID);
}
