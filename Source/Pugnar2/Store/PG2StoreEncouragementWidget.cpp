/*
 * Fills a popup with gear from the shop that beats what the fighter has on, one piece at most for
 * each of gloves, pants and boots. Setup looks for the gear first and returns false without
 * presenting anything if there is none. The shop button closes the popup and opens the equipment
 * page at the first card's item, handing over the next step after the fight as a delegate. Once
 * the popup is closed, the shop controller's reference to it is cleared.
 */
#include "Store/PG2StoreEncouragementWidget.h"

#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "MenuHUD/PG2HUD.h"
#include "Popups/PG2PopupController.h"
#include "PostFight/PG2ControllerPostFight.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"
#include "Store/PG2ControllerShopInventory.h"
#include "Store/PG2PanelShopAndInventory.h"
#include "Store/PG2ShopItemWidget.h"
#include "UI/Widgets/HorizontalBox.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2RhomboidButtonWidget.h"
#include "UMG/Common/PG2TextBlock.h"

namespace
{
/** Of what he has on, as far as he has improved it. */
int32 GetValue(UPG2FighterProfile& Fighter, ECustomizableAppearanceType Place)
{
	const FCustomizable* Worn = Fighter.GetEquippedItem(Place);
	const FFighterInventoryItem* Entry = Worn ? Fighter.FindInventoryItem(Worn) : nullptr;
	// An empty place, or a worn thing that isn't in the inventory, is worth 0, so anything with
	// statistics beats it. A level below 0 counts as 0.
	return Entry ? Worn->GetTotalStatAtLevel(FMath::Max<int32>(Entry->Level, 0)) : 0;
}

/** For each place, something a little better than what the fighter has on, of what the shop sells at the moment. */
TArray<FShopInventoryItem> FindBetterGear(UPG2ControllerShopInventory& Shop, UPG2FighterProfile& Fighter)
{
	using EPlace = ECustomizableAppearanceType;
	const TArray<FShopInventoryItem> Shelf = Shop.GetShopItems(ESIS_SHOP_EQUIPMENT);
	TArray<FShopInventoryItem> Found;
	for (const EPlace Place : {EPlace::ECAT_Gloves, EPlace::ECAT_Pants, EPlace::ECAT_Boots})
	{
		TArray<FShopInventoryItem> Candidates;
		// Four tiers of three bands, as FShopInventoryItem describes them. If the bands change,
		// this has to follow.
		constexpr int32 Bands = 12;
		const int32 Worn = Shop.GetItemStatBand(Fighter.GetEquippedItem(Place));
		const int32 Value = GetValue(Fighter, Place);
		// Starts in the band of the worn item and stops after the first one with a hit, which
		// keeps the step up small. If he wears band 4 and there are hits in 6 and 9, only those of
		// band 6 are candidates.
		for (int32 Band = Worn; Band < Bands && Candidates.IsEmpty(); ++Band)
		{
			for (const FString& UID : Shop.CollectCategoryItems({Place}, {Band}))
			{
				const FShopInventoryItem* Sold =
					Shelf.FindByPredicate([&UID](const FShopInventoryItem& Item) { return Item.ItemUID == UID; });
				// The new item counts as it is bought, at level 0, the worn one with its upgrades.
				// If that one is worth 40, an item of 40 is left out and one of 41 is taken. What
				// isn't on the shelf now drops out as well.
				if (Sold && Sold->Item->GetTotalStatAtLevel(0) > Value)
					Candidates.Add(*Sold);
			}
		}
		// Chance picks among equals, so the popup can differ from one time to the next. A place
		// without candidates adds nothing.
		if (!Candidates.IsEmpty())
			Found.Add(Candidates[FMath::RandHelper(Candidates.Num())]);
	}
	return Found;
}
}

bool UPG2StoreEncouragementWidget::Setup(int32 Argument)
{
	constexpr int32 MostItems = 3, TitleCount = 3;
	Initialize();
	UPG2ControllerShopInventory* Shop = GetPG2GameInstance()->GetControllerShopInventory();
	TArray<FShopInventoryItem> Items =
		FindBetterGear(*Shop, *GetPG2GameInstance()->GetPlayerProfile()->GetCurrentFighter());
	if (Items.IsEmpty() || !GetHUD())
		return false;
	const auto GetText = [](const FString& Key) { return ::GetText(TEXT("SHOP_AND_INVENTORY"), Key); };
	// Both ends belong to the range, so the texts 1 to 3 all have to exist.
	TitleTextRef->SetString(GetText(TEXT("REMINDER_POPUP_TITLE_") + FString::FromInt(FMath::RandRange(1, TitleCount))));
	CloseButtonRef->SetButtonText(GetText(TEXT("LATER")));
	CloseButtonRef->SetButtonColor(PaletteSlate);
	ShopButtonRef->SetButtonText(GetText(TEXT("SHOP")));
	OnRelease(CloseButtonRef, &UPG2StoreEncouragementWidget::CloseReleased);
	OnRelease(ShopButtonRef, &UPG2StoreEncouragementWidget::ShopReleased);
	ItemsBoxRef->ClearChildren();
	for (int32 Index = 0; Index < FMath::Min(Items.Num(), MostItems); ++Index)
	{
		UPG2ShopItemWidget* Card = CreateWidget<UPG2ShopItemWidget>(GetPG2GameInstance());
		// Nobody is bound to OnSelected, so Setup lets touches pass through the card's button.
		Card->Setup(EShopItemMode::Shop, Items[Index]);
		ItemsBoxRef->AddChildToHorizontalBox(Card)->SetPadding(FMargin(6.0f, 0.0f));
	}
	Present();
	return true;
}

void UPG2StoreEncouragementWidget::CloseReleased()
{
	Dismiss();
}

void UPG2StoreEncouragementWidget::OnPopupClosed()
{
	Super::OnPopupClosed();
	// Without this the controller would go on pointing to a popup that is closed.
	GetPG2GameInstance()->GetControllerShopInventory()->ShopEncouragementWidget = nullptr;
}

void UPG2StoreEncouragementWidget::ShopReleased()
{
	// There is a first card, because Setup presents nothing when it has found no items.
	const UPG2ShopItemWidget* First = CastChecked<UPG2ShopItemWidget>(ItemsBoxRef->GetChildAt(0));
	APG2HUD& HUD = *GetHUD();
	// Copied before the popup closes, so that opening the shop doesn't depend on the card any
	// more.
	const FString Item = First->GetItem().ItemUID;
	CloseReleased();
	UPG2ControllerPostFight* PostFight = GetPG2GameInstance()->GetControllerPostFight();
	UPG2PanelShopAndInventory::Open(HUD, ESIS_SHOP_EQUIPMENT, Item,
		FSimpleDelegate::CreateUObject(PostFight, &UPG2ControllerPostFight::OnPostFightNext));
}
