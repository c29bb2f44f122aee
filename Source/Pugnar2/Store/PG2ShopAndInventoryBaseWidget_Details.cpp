#include "Store/PG2ShopAndInventoryBaseWidget.h"

#include "Appearance/PG2CustomizationComponent.h"
#include "Customization/PG2PanelCustomization.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "HUD/InterfaceSound.h"
#include "HUD/PG2HUDAssets.h"
#include "Items/ItemKinds.h"
#include "Items/PG2ControllerItems.h"
#include "Menu/PG2BoxerMenu.h"
#include "Menu/PG2MenuBoxerReaction.h"
#include "Menu/PG2SceneManager.h"
#include "MenuHUD/PG2HUD.h"
#include "Popups/PG2PopupMonetizationResult.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/PG2Palette.h"
#include "Shared/PayingTap.h"
#include "Store/ItemTrade.h"
#include "Store/PG2ControllerShopInventory.h"
#include "Store/PG2ControllerShopMicropayments.h"
#include "Store/PG2ControllerStore.h"
#include "Store/PG2ShopItemWidget.h"
#include "UI/Widgets/HorizontalBox.h"
#include "UI/Widgets/SizeBox.h"
#include "UI/Widgets/Spacer.h"
#include "UMG/Common/PG2AllStatsPage.h"
#include "UMG/Common/PG2ControllButtonRhomboidCash.h"
#include "UMG/Common/PG2PriceLoaderWidget.h"
#include "UMG/Common/PG2TextBlock.h"
#include "UMG/Common/WidgetHelpers.h"

// What is chosen, and what can be done with it.

using WidgetHelpers::Show;

namespace
{
FString GetText(const TCHAR* Key)
{
	return ::GetText(TEXT("SHOP_AND_INVENTORY"), Key);
}

/** Without an amount there is only the caption. */
void SetUpButton(UPG2ControllButtonRhomboidCash* Button, const TCHAR* Key, const FLinearColor& Color,
	const FCustomizable::FPrice& Price = {})
{
	Show(Button, true);
	Button->SetIsEnabled(true);
	Button->SetButtonText(GetText(Key));
	Button->SetButtonColor(Color);
	Button->SetupCurrency(Price.Currency, Price.Amount);
	Button->SetCurrencyText(FString());
	Show(Button->PriceLoader, false);
	const bool bPrice = Price.Amount > 0;
	Show(Button->IconBgHorizontalBox, false);
	Show(Button->CurrencySB, bPrice);
	Show(Button->ValueTextBlockRef, bPrice);
}

/** From where the boxer is seen best in what he tries on. */
ECameraTarget GetView(const FCustomizable* Item)
{
	using EPlace = ECustomizableAppearanceType;
	switch (Item ? Item->Category : EPlace::ECAT_Max)
	{
	case EPlace::ECAT_Hair:
	case EPlace::ECAT_Beard:
	case EPlace::ECAT_Moustache:
		return ECameraTarget::ECT_Face;
	case EPlace::ECAT_ChestTattoo:
		return ECameraTarget::ECT_ChestTatoo;
	case EPlace::ECAT_BackTattoo:
		return ECameraTarget::ECT_BackTatoo;
	default:
		return ECameraTarget::ECT_Main;
	}
}
}

void UPG2ShopAndInventoryBaseWidget::Select(UPG2ShopItemWidget* Card)
{
	Selected = Cards.Find(Card);
	ShowDetails();
	if (const FShopInventoryItem* Item = GetSelectedItem())
	{
		AskToSee(*Item->Item);
		FMenuBoxerReactionKey::Play(Item->Item, false);
	}
	if (Card)
		FollowChoice();
}

void UPG2ShopAndInventoryBaseWidget::AskToSee(const FCustomizable& Item) const
{
	if (!GetHUD() || !(IsHair(Item.Category) || IsTattoo(Item.Category)))
		return;
	// What is chosen is tried on again as soon as the profile has changed.
	UPG2PlayerProfile* Profile = GetPG2GameInstance()->GetPlayerProfile();
	GetHUD()->GetNavigation()->FindPanel<UPG2PanelCustomization>()->AskForOwnBody(
		FSimpleDelegate::CreateWeakLambda(Profile, [Profile] { Profile->Save(); }));
}

const FShopInventoryItem* UPG2ShopAndInventoryBaseWidget::GetSelectedItem() const
{
	return Cards.IsValidIndex(Selected) && Cards[Selected]->GetItem().Item ? &Cards[Selected]->GetItem() : nullptr;
}

FString UPG2ShopAndInventoryBaseWidget::GetSelectedId() const
{
	if (IsMoneySection())
		return Packs.IsValidIndex(Selected) ? Packs[Selected].StoreItemId : FString();
	const FShopInventoryItem* Item = GetSelectedItem();
	return Item ? Item->ItemUID : FString();
}

void UPG2ShopAndInventoryBaseWidget::ShowDetails()
{
	for (int32 Index = 0; Index < Cards.Num(); ++Index)
		Cards[Index]->SetSelected(Index == Selected);
	HideDetails();
	const FShopInventoryItem* Item = GetSelectedItem();
	TryOn(Item ? Item->Item : nullptr);
	if (Item)
		ShowItemDetails(*Item);
	else if (IsMoneySection() && Packs.IsValidIndex(Selected))
		ShowPackDetails(Packs[Selected]);
}

void UPG2ShopAndInventoryBaseWidget::HideDetails()
{
	Show(DetailsRef, Selected != INDEX_NONE);
	Show(StatsRef, false);
	for (UWidget* Button : {BuyButtonRef, EquipButtonRef, UpgradeButtonRef, SellButtonRef})
		Show(Button, false);
}

void UPG2ShopAndInventoryBaseWidget::ShowItemDetails(const FShopInventoryItem& Item)
{
	const UPG2PlayerProfile& Profile = *GetPG2GameInstance()->GetPlayerProfile();
	ItemNameTextRef->SetString(Item.DisplayName);
	const FString Description = GetPG2GameInstance()->GetControllerItems()->GetItemDescription(*Item.Item);
	Show(ItemDescriptionTextRef, !Description.IsEmpty());
	WidgetHelpers::SetText(ItemDescriptionTextRef, Description);
	const bool bStats = Item.Item->GetMainStat() != EFighterStat::EFS_Max;
	Show(StatsRef, bStats);
	StatsPageRef->Show(bStats ? Item.Item : nullptr);
	if (!Item.bOwned)
	{
		SetUpButton(BuyButtonRef, TEXT("BUY"), PaletteRed, {Item.Price, Item.Currency});
		// Contracts are few, and the top bar doesn't count them.
		if (Item.Currency == ECurrencyType::ECT_BoxerContract)
			WidgetHelpers::SetText(BuyButtonRef->ValueTextBlockRef,
				FString::Printf(TEXT("%d/%d"), Profile.GetBoxerContracts(), Item.Price));
		return;
	}
	const bool bWorn = GetShop()->IsItemWorn(*Item.Item);
	if (!bWorn || UPG2ControllerShopInventory::CanBeTakenOff(*Item.Item))
		SetUpButton(EquipButtonRef, bWorn ? TEXT("TAKE_OFF") : TEXT("WEAR"), bWorn ? PaletteSlate : PaletteRed);
	const FCustomizable::FPrice Upgrade = Item.GetPriceAtLevel(Item.OwnedLevel + 1);
	if (Upgrade.Amount > 0)
		SetUpButton(UpgradeButtonRef, TEXT("UPGRADE"), PaletteGreen, Upgrade);
	if (Item.SellValue > 0)
		SetUpButton(SellButtonRef, TEXT("SELL"), PaletteSlate, {Item.SellValue, ECurrencyType::ECT_Coins});
}

void UPG2ShopAndInventoryBaseWidget::ShowPackDetails(const FStoreItemData& Pack)
{
	const bool bDiamonds = Section == ESIS_SHOP_DIAMONDS;
	ItemNameTextRef->SetString(FString::FormatAsNumber(Pack.GetFullAmount()) + TEXT(" ")
		+ GetText(bDiamonds ? TEXT("DIAMONDS") : TEXT("COINS")));
	Show(ItemDescriptionTextRef, false);
	if (Pack.bUnavailable)
		return;
	SetUpButton(BuyButtonRef, TEXT("BUY"), PaletteRed, {Pack.GetGamePrice(), Pack.GetGameCurrency()});
	if (Pack.IsAds)
		BuyButtonRef->SetButtonText(GetText(TEXT("WATCH")));
	else if (!Pack.IsSoldForGameMoney())
		ShowStorePrice(Pack.GetProductId());
}

void UPG2ShopAndInventoryBaseWidget::ShowStorePrice(const FString& ProductId) const
{
	const UPG2ControllerStore& Store = *GetPG2GameInstance()->GetControllerStore();
	if (!Store.IsProductMissing(ProductId))
		return BuyButtonRef->SetupPriceFromStore(ProductId);
	BuyButtonRef->SetButtonText(Store.GetMissingPriceText());
	BuyButtonRef->SetIsEnabled(false);
}

void UPG2ShopAndInventoryBaseWidget::TryOn(const FCustomizable* Item) const
{
	const APG2BoxerMenu* Boxer = APG2BoxerMenu::GetInstance();
	if (!Boxer || !Boxer->CustomizationComponent)
		return;
	UPG2FighterProfile* Fighter = GetPG2GameInstance()->GetPlayerProfile()->GetCurrentFighter();
	Boxer->CustomizationComponent->LoadFromProfile(Fighter, true);
	if (Item)
	{
		for (const FCustomizable* Each : ItemTrade::GetPutOnWith(*Fighter, *Item))
			Boxer->CustomizationComponent->EquipItem(Each, true);
		if (Item->Category == ECustomizableAppearanceType::ECAT_RightTattoo)
			Boxer->CustomizationComponent->EquipItemInSlot(Item, ECustomizableAppearanceType::ECAT_LeftTattoo, true);
	}
	if (APG2SceneManager* Scene = APG2SceneManager::Get())
		Scene->ChangeCamera(GetView(Item), true);
}

// --- Buttons

void UPG2ShopAndInventoryBaseWidget::BuyReleased()
{
	if (const FShopInventoryItem* Item = GetSelectedItem())
	{
		const FCustomizable* Bought = Item->Item;
		if (!GetShop()->BuyItem(Bought))
			return;
		PlaySound(TEXT("CUE_PrizeGiven"));
		FMenuBoxerReactionKey::Play(Bought, true);
		Refresh();
		// Whoever learns puts it on himself.
		if (IsLearning())
			return FinishLesson(EShopLessonAction::Buy);
		const UPG2FighterProfile* Fighter = GetPG2GameInstance()->GetPlayerProfile()->GetCurrentFighter();
		if (GetHUD() && !Fighter->IsItemEquipped(Bought->Category, Bought->ItemUID))
			UPG2PopupMonetizationResult::Open(*GetHUD(), Bought);
		return;
	}
	if (!Packs.IsValidIndex(Selected))
		return;
	const FStoreItemData Pack = Packs[Selected];
	if (GetMicropayments()->Buy(Pack) && Pack.IsSoldForGameMoney())
		PlaySound(TEXT("CUE_PrizeGiven"));
}

void UPG2ShopAndInventoryBaseWidget::OnPurchaseResult(
	EStoreResult Result, const FStorePurchase& Purchase, bool bRestored)
{
	if (!IsStoreSuccess(Result))
		return;
	PlaySound(TEXT("CUE_PrizeGiven"));
	if (!GetHUD())
		return;
	GetPG2GameInstance()->GetControllerStore()->bArrivedLate = false;
	FString Picture;
	for (const int32 Type : {SMBT_Coins, SMBT_Diamonds})
	{
		if (GetMicropayments()->GetPacks(Type).ContainsByPredicate([&Purchase](const FStoreItemData& Pack)
				{ return UPG2ControllerStore::IsSameProduct(Pack.GetProductId(), Purchase.ProductId); }))
			Picture = UPG2ControllerShopMicropayments::GetTreasure(Type);
	}
	UPG2PopupMonetizationResult::Open(*GetHUD(), nullptr, Picture);
}

void UPG2ShopAndInventoryBaseWidget::EquipReleased()
{
	const FShopInventoryItem* Item = GetSelectedItem();
	if (!Item)
		return;
	const FCustomizable* Changed = Item->Item;
	if (GetShop()->IsItemWorn(*Changed))
	{
		GetShop()->UnequipItem(Changed, true);
		// What is chosen is tried on.
		Selected = INDEX_NONE;
		Refresh();
		return FollowChoice();
	}
	// TAKE OFF stands where WEAR was.
	FPayingTap::NoteView();
	if (GetShop()->EquipItem(Changed))
	{
		FMenuBoxerReactionKey::Play(Changed, false);
		FinishLesson(EShopLessonAction::Wear);
	}
	Refresh();
	if (Selected != INDEX_NONE)
		FollowChoice();
}

void UPG2ShopAndInventoryBaseWidget::UpgradeReleased()
{
	const FShopInventoryItem* Item = GetSelectedItem();
	if (!Item || !GetShop()->UpgradeItem(Item->Item))
		return;
	PlaySound(TEXT("CUE_PrizeGiven"));
	Refresh();
}

void UPG2ShopAndInventoryBaseWidget::SellReleased()
{
	const FShopInventoryItem* Item = GetSelectedItem();
	if (!Item || !GetHUD())
		return;
	const FString Question = GetText(TEXT("SELL_QUESTION"))
								 .Replace(TEXT("<ITEM>"), *Item->DisplayName)
								 .Replace(TEXT("<COINS>"), *FString::FormatAsNumber(Item->SellValue));
	GetHUD()->ShowMessagePopup(false,
		{{SMK_Title, GetText(TEXT("SELL"))}, {SMK_Message, Question},
			{SMK_LeftButton, GetText(TEXT("PAUSE"), TEXT("PAUSE NO")), {}, PaletteSlate},
			{SMK_RightButton, GetText(TEXT("PAUSE"), TEXT("YES")),
				FSimpleDelegate::CreateWeakLambda(this, [this] { SellSelected(); })}});
}

void UPG2ShopAndInventoryBaseWidget::SellSelected()
{
	const FShopInventoryItem* Item = GetSelectedItem();
	if (!Item || !GetShop()->SellItem(Item->Item))
		return;
	Selected = INDEX_NONE;
	Refresh();
}

void UPG2ShopAndInventoryBaseWidget::RefreshReleased()
{
	const int32 Before = std::exchange(Selected, INDEX_NONE);
	// Whoever can't pay still looks at the same thing.
	if (!GetShop()->BuyRefresh(Section))
		Selected = Before;
}
