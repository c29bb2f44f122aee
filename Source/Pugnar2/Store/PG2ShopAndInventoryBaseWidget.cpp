#include "Store/PG2ShopAndInventoryBaseWidget.h"

#include "Controllers/PG2ControllerWidgets.h"
#include "EventScreens/PG2BoxingNightTutorial.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "Items/PG2ControllerItems.h"
#include "MenuHUD/PG2HUD.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2ProfilesManager.h"
#include "Store/ItemTrade.h"
#include "Store/PG2ControllerShopInventory.h"
#include "Store/PG2ControllerShopMicropayments.h"
#include "Store/PG2ControllerStore.h"
#include "Store/PG2ShopIndexedButtonsWidget.h"
#include "Store/PG2ShopItemWidget.h"
#include "UI/Widgets/GridPanel.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2ControllButtonRhomboidCash.h"
#include "UMG/Common/PG2ScrollBox.h"
#include "UMG/Common/PG2TextBlock.h"
#include "UMG/Common/WidgetHelpers.h"

using WidgetHelpers::SetText;

namespace
{
using EPlace = ECustomizableAppearanceType;

constexpr int32 Columns = 3;

struct FPage
{
	int32 Section;
	const TCHAR* Key;
};
const TArray<FPage> ShopPages = {{ESIS_SHOP_EQUIPMENT, TEXT("GEAR")}, {ESIS_SHOP_APPEARANCE, TEXT("STYLE")},
	{ESIS_SHOP_BOXERS, TEXT("BOXERS")}, {ESIS_SHOP_COINS, TEXT("COINS")}, {ESIS_SHOP_DIAMONDS, TEXT("DIAMONDS")}};
const TArray<FPage> InventoryPages = {{ESIS_INVENTORY_GEAR, TEXT("GEAR")}, {ESIS_INVENTORY_HEAD, TEXT("HEAD")},
	{ESIS_INVENTORY_TATTOO, TEXT("TATTOOS")}, {ESIS_INVENTORY_BOXERS, TEXT("BOXERS")}};

const TArray<FPage>& GetPages(int32 Section)
{
	return Section >= ESIS_INVENTORY_GEAR ? InventoryPages : ShopPages;
}

TArray<EPlace> GetOwnedCategories(int32 Section)
{
	switch (Section)
	{
	case ESIS_INVENTORY_GEAR:
		return {EPlace::ECAT_Gloves, EPlace::ECAT_Pants, EPlace::ECAT_Boots, EPlace::ECAT_Cloak};
	case ESIS_INVENTORY_HEAD:
		return {EPlace::ECAT_Hair, EPlace::ECAT_Beard, EPlace::ECAT_Moustache};
	case ESIS_INVENTORY_TATTOO:
		return {EPlace::ECAT_ChestTattoo, EPlace::ECAT_BackTattoo, EPlace::ECAT_RightTattoo};
	default:
		return {EPlace::ECAT_Body};
	}
}

FString GetText(const TCHAR* Key)
{
	return ::GetText(TEXT("SHOP_AND_INVENTORY"), Key);
}
}

UPG2ControllerShopInventory* UPG2ShopAndInventoryBaseWidget::GetShop() const
{
	return GetPG2GameInstance()->GetControllerShopInventory();
}

UPG2ControllerShopMicropayments* UPG2ShopAndInventoryBaseWidget::GetMicropayments() const
{
	return GetPG2GameInstance()->GetControllerShopMicropayments();
}

void UPG2ShopAndInventoryBaseWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	OnRelease(BuyButtonRef, &UPG2ShopAndInventoryBaseWidget::BuyReleased);
	OnRelease(EquipButtonRef, &UPG2ShopAndInventoryBaseWidget::EquipReleased);
	OnRelease(UpgradeButtonRef, &UPG2ShopAndInventoryBaseWidget::UpgradeReleased);
	OnRelease(SellButtonRef, &UPG2ShopAndInventoryBaseWidget::SellReleased);
	OnRelease(RefreshButtonRef, &UPG2ShopAndInventoryBaseWidget::RefreshReleased);
	OnRelease(BackButtonRef, &UPG2ShopAndInventoryBaseWidget::BackReleased);
	OnRelease(VipButtonRef, &UPG2ShopAndInventoryBaseWidget::VipReleased);
	OnClick(TutorialLayerRef->ButtonAllRef, &UPG2ShopAndInventoryBaseWidget::LessonTapped);
	OnRelease(OffersButtonRef, &UPG2ShopAndInventoryBaseWidget::OffersReleased);
	MainSectionsRef->OnIndexSelected.AddUniqueDynamic(this, &UPG2ShopAndInventoryBaseWidget::MainSectionSelected);
	SectionsRef->OnIndexSelected.AddUniqueDynamic(this, &UPG2ShopAndInventoryBaseWidget::SectionSelected);
	MainSectionsRef->SetButtons({GetText(TEXT("SHOP")), GetText(TEXT("INVENTORY"))});
	SetText(BackTextRef, GetText(TEXT("MAIN_MENU"), TEXT("MM BACK")));
	SetText(VipTextRef, GetText(TEXT("VIP"), TEXT("VIP_LEVEL_1")));
	SetText(OffersTextRef, GetText(TEXT("OFFERS")));
}

void UPG2ShopAndInventoryBaseWidget::NativeConstruct()
{
	Super::NativeConstruct();
	GetPG2GameInstance()->GetProfilesManager()->OnProfileChanged.AddUObject(
		this, &UPG2ShopAndInventoryBaseWidget::Refresh);
	GetShop()->OnShopRefreshed.AddUObject(this, &UPG2ShopAndInventoryBaseWidget::Refresh);
	GetShop()->OnSectionHasNewItems.AddUObject(this, &UPG2ShopAndInventoryBaseWidget::MarkNewItems);
	if (UPG2ControllerStore* Store = GetPG2GameInstance()->GetControllerStore())
	{
		Store->OnPricesReceived.AddUObject(this, &UPG2ShopAndInventoryBaseWidget::Refresh);
		Store->OnPurchaseResult.AddUObject(this, &UPG2ShopAndInventoryBaseWidget::OnPurchaseResult);
	}
	if (GetMicropayments())
		GetMicropayments()->OnAdResult.AddUObject(this, &UPG2ShopAndInventoryBaseWidget::Refresh);
}

void UPG2ShopAndInventoryBaseWidget::NativeDestruct()
{
	TryOn(nullptr);
	GetPG2GameInstance()->GetProfilesManager()->OnProfileChanged.RemoveAll(this);
	GetShop()->OnShopRefreshed.RemoveAll(this);
	GetShop()->OnSectionHasNewItems.RemoveAll(this);
	if (UPG2ControllerStore* Store = GetPG2GameInstance()->GetControllerStore())
	{
		Store->OnPricesReceived.RemoveAll(this);
		Store->OnPurchaseResult.RemoveAll(this);
	}
	if (GetMicropayments())
		GetMicropayments()->OnAdResult.RemoveAll(this);
	// The next list takes the cards over.
	HideCardsFrom(0);
	if (UPG2ControllerWidgets* Widgets = GetPG2GameInstance()->GetControllerWidgets())
		Widgets->ScheduleItemWidgetsRelease();
	Super::NativeDestruct();
}

void UPG2ShopAndInventoryBaseWidget::NativeTick(const FGeometry& MyGeometry, float InDeltaTime)
{
	Super::NativeTick(MyGeometry, InDeltaTime);
	const int64 Seconds = FMath::Max<int64>(GetShop()->GetSecondsToRefresh(), 0);
	if (Seconds == ShownSeconds)
		return;
	ShownSeconds = Seconds;
	if (IsMoneySection())
		UpdateVideoPacks();
	if (Section > ESIS_SHOP_APPEARANCE)
		return;
	SetText(RefreshTextRef,
		FString::Printf(TEXT("%s %d:%.2d:%.2d"), *GetText(TEXT("NEW_ITEMS_IN")), static_cast<int32>(Seconds / 3600),
			static_cast<int32>(Seconds / 60 % 60), static_cast<int32>(Seconds % 60)));
}

void UPG2ShopAndInventoryBaseWidget::OpenMenu(const TCHAR* MenuName) const
{
	if (GetHUD() && GetHUD()->GetNavigation())
		GetHUD()->GetNavigation()->OpenPanel(MenuName);
}

// --- Pages

void UPG2ShopAndInventoryBaseWidget::SetSection(int32 NewSection)
{
	const bool bKnown =
		GetPages(NewSection)
			.ContainsByPredicate([NewSection](const FPage& Page) { return Page.Section == NewSection; });
	Section = bKnown ? NewSection : ESIS_SHOP_EQUIPMENT;
	GetShop()->SetCurrentSection(Section);
	ShowSectionButtons();
	for (UPG2Button* Button : {VipButtonRef, OffersButtonRef})
		Button->SetVisibility(IsMoneySection() ? ESlateVisibility::Visible : ESlateVisibility::Collapsed);
	Selected = INDEX_NONE;
	ItemsScrollBoxRef->ScrollToStart();
	if (IsMoneySection() && GetMicropayments())
		GetMicropayments()->RequestPrices(Section == ESIS_SHOP_DIAMONDS ? SMBT_Diamonds : SMBT_Coins);
	Refresh();
}

void UPG2ShopAndInventoryBaseWidget::ShowSectionButtons()
{
	MainSectionsRef->SetSelectedIndex(IsInventory() ? ESIMS_INVENTORY : ESIMS_SHOP);
	const TArray<FPage>& Pages = GetPages(Section);
	TArray<FString> Texts;
	for (const FPage& Page : Pages)
		Texts.Add(GetText(Page.Key));
	SectionsRef->SetButtons(Texts);
	SectionsRef->SetSelectedIndex(
		Pages.IndexOfByPredicate([this](const FPage& Page) { return Page.Section == Section; }));
	MarkNewItems();
}

void UPG2ShopAndInventoryBaseWidget::MarkNewItems()
{
	const TArray<FPage>& Pages = GetPages(Section);
	for (int32 Index = 0; Index < Pages.Num(); ++Index)
		SectionsRef->SetButtonNew(
			Index, Pages[Index].Section <= ESIS_SHOP_APPEARANCE && GetShop()->HasSectionsWithNewItems());
}

void UPG2ShopAndInventoryBaseWidget::MainSectionSelected(int32 Index)
{
	SetSection(Index == ESIMS_INVENTORY ? ESIS_INVENTORY_GEAR : ESIS_SHOP_EQUIPMENT);
	ContinueLessonOfPage();
}

void UPG2ShopAndInventoryBaseWidget::SectionSelected(int32 Index)
{
	SetSection(GetPages(Section)[Index].Section);
	ContinueLessonOfPage();
}

TArray<FShopInventoryItem> UPG2ShopAndInventoryBaseWidget::GetItems() const
{
	UPG2ControllerShopInventory& Shop = *GetShop();
	if (IsInventory())
		return Shop.GetOwnedItemsPage(GetOwnedCategories(Section));
	if (Section != ESIS_SHOP_BOXERS)
		return Shop.GetShopItems(Section);
	TArray<FShopInventoryItem> Boxers;
	for (const FString& UID : GetPG2GameInstance()->GetControllerItems()->GetItemsOfCategory(EPlace::ECAT_Body))
	{
		const FShopInventoryItem Boxer = Shop.GetItemShopInfo(UID, Shop.GetItemPromotion(UID));
		if (!Boxer.bOwned && Boxer.Price > 0 && ItemTrade::IsForSale(*Boxer.Item))
			Boxers.Add(Boxer);
	}
	Boxers.Sort([](const FShopInventoryItem& A, const FShopInventoryItem& B) { return A.Price < B.Price; });
	return Boxers;
}

void UPG2ShopAndInventoryBaseWidget::ShowItem(const FString& ItemUID)
{
	// On the map, a video promises diamonds.
	if (ItemUID == TEXT("careerMapDiamondButton"))
		return ShowVideoPack();
	const FCustomizable* Item = GetPG2GameInstance()->GetControllerItems()->FindItem(ItemUID);
	if (!Item)
		return;
	const bool bOwned = GetShop()->IsItemOwned(Item);
	for (const FPage& Page : bOwned ? InventoryPages : ShopPages)
	{
		const TArray<EPlace> Categories = bOwned ? GetOwnedCategories(Page.Section)
			: Page.Section == ESIS_SHOP_BOXERS	 ? TArray<EPlace>{EPlace::ECAT_Body}
												 : UPG2ControllerShopInventory::GetSectionCategories(Page.Section);
		if (!Categories.Contains(Item->Category))
			continue;
		SetSection(Page.Section);
		for (UPG2ShopItemWidget* Card : Cards)
		{
			if (Card->GetItem().ItemUID != ItemUID)
				continue;
			ItemsScrollBoxRef->ScrollWidgetIntoView(Card, false);
			return Select(Card);
		}
	}
}

void UPG2ShopAndInventoryBaseWidget::ShowVideoPack()
{
	const int32 Index = Packs.IndexOfByPredicate([](const FStoreItemData& Pack) { return Pack.IsAds; });
	if (!IsMoneySection() || Index == INDEX_NONE)
		return;
	ItemsScrollBoxRef->ScrollWidgetIntoView(Cards[Index], false);
	Select(Cards[Index]);
}

// --- Cards

void UPG2ShopAndInventoryBaseWidget::Refresh()
{
	if (Section == ESIS_NONE)
		return;
	const bool bShelf = Section <= ESIS_SHOP_APPEARANCE;
	const FString Chosen = GetSelectedId();
	// Also what came just now has been seen.
	for (int32 Shelf = 0; bShelf && Shelf < UPG2ControllerShopInventory::SectionCount; ++Shelf)
		GetShop()->ClearSectionNew(Shelf);
	RefreshRef->SetVisibility(bShelf ? ESlateVisibility::SelfHitTestInvisible : ESlateVisibility::Collapsed);
	RefreshButtonRef->SetButtonText(GetText(TEXT("NEW_NOW")));
	RefreshButtonRef->SetupCurrency(GetShop()->GetRefreshCurrency(), GetShop()->GetRefreshPrice());
	UpdateRefreshButton();
	if (IsMoneySection())
		ShowPacks();
	else
		ShowItems(GetItems());
	// What is chosen may have another place now. Nobody buys what came into its own while he made up his mind.
	Selected = Chosen.IsEmpty() ? INDEX_NONE : ItemsGridRef->GetChildrenCount() - 1;
	while (Selected != INDEX_NONE && GetSelectedId() != Chosen)
		--Selected;
	ShowDetails();
}

/** Nobody pays for items that stay as they are. */
void UPG2ShopAndInventoryBaseWidget::UpdateRefreshButton() const
{
	WidgetHelpers::Show(RefreshButtonRef, GetShop()->CanBeRefreshed());
}

UPG2ShopItemWidget* UPG2ShopAndInventoryBaseWidget::GetCard(int32 Index)
{
	if (!Cards.IsValidIndex(Index))
	{
		UPG2ShopItemWidget* Card = CastChecked<UPG2ShopItemWidget>(
			GetPG2GameInstance()->GetControllerWidgets()->GetItemWidgets(Index + 1)[Index]);
		Card->OnSelected.BindUObject(this, &UPG2ShopAndInventoryBaseWidget::Select);
		Cards.Add(Card);
	}
	if (!Cards[Index]->GetParent())
		ItemsGridRef->AddChildToGrid(Cards[Index], Index / Columns, Index % Columns)->SetPadding(FMargin(4.0f, 3.0f));
	return Cards[Index];
}

void UPG2ShopAndInventoryBaseWidget::HideCardsFrom(int32 Index)
{
	for (int32 Unused = Index; Unused < Cards.Num(); ++Unused)
		Cards[Unused]->RemoveFromParent();
	EmptyTextRef->SetVisibility(Index == 0 ? ESlateVisibility::HitTestInvisible : ESlateVisibility::Collapsed);
	EmptyTextRef->SetString(GetText(IsInventory()	   ? TEXT("NOTHING_OWNED")
			: GetShop()->IsSectionUnavailable(Section) ? TEXT("NOTHING_YET")
													   : TEXT("SOLD_OUT")));
}

void UPG2ShopAndInventoryBaseWidget::ShowItems(const TArray<FShopInventoryItem>& Items)
{
	for (int32 Index = 0; Index < Items.Num(); ++Index)
	{
		const FShopInventoryItem& Item = Items[Index];
		const bool bWorn = Item.Item && GetShop()->IsItemWorn(*Item.Item);
		GetCard(Index)->Setup(IsInventory() ? EShopItemMode::Inventory : EShopItemMode::Shop, Item, bWorn);
	}
	// Three that go together.
	for (const int32 First : {0, 3})
	{
		const bool bSet = Section == ESIS_SHOP_EQUIPMENT && GetShop()->IsSetOfferShown(First == 0, Items);
		for (int32 Index = First; bSet && Index < First + 3; ++Index)
			Cards[Index]->SetBadge(GetText(TEXT("SET")));
	}
	HideCardsFrom(Items.Num());
}

void UPG2ShopAndInventoryBaseWidget::ShowPacks()
{
	const bool bDiamonds = Section == ESIS_SHOP_DIAMONDS;
	Packs = GetMicropayments() ? GetMicropayments()->GetPacks(bDiamonds ? SMBT_Diamonds : SMBT_Coins)
							   : TArray<FStoreItemData>();
	Packs.RemoveAll([](const FStoreItemData& Pack) { return Pack.bUnavailable && !Pack.IsAds; });
	// A video brings the smallest heap.
	for (int32 Index = 0; Index < Packs.Num(); ++Index)
		GetCard(Index)->SetupPack(Packs[Index], bDiamonds, Packs[Index].IsAds ? 0 : Index);
	HideCardsFrom(Packs.Num());
}

void UPG2ShopAndInventoryBaseWidget::UpdateVideoPacks()
{
	for (int32 Index = 0; Index < Packs.Num(); ++Index)
	{
		if (!Packs[Index].IsAds)
			continue;
		const int32 Slot = Section == ESIS_SHOP_DIAMONDS ? SMBT_Diamonds : SMBT_Coins;
		if (GetMicropayments()->CanWatchAd(Slot) == Packs[Index].bUnavailable)
			return Refresh();
		Cards[Index]->ShowVideos(Slot);
	}
}
