#include "Popups/PG2PopupMonetizationResult.h"

#include "Controls/PG2ControlRewardWidget.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2Customizable.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"
#include "Store/PG2ControllerShopInventory.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/PG2RhomboidButtonWidget.h"
#include "UMG/Common/PG2TextBlock.h"
#include "UMG/Common/WidgetHelpers.h"

void UPG2PopupMonetizationResult::Open(APG2HUD& HUD, const FCustomizable* Item, const FString& Picture)
{
	auto* Popup = Make<UPG2PopupMonetizationResult>(&HUD);
	if (!Popup)
		return;
	Popup->SetItem(Item);
	if (!Picture.IsEmpty())
		Popup->PictureRef->ShowAtlasItem(Picture);
	Popup->Present();
}

void UPG2PopupMonetizationResult::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	HeaderTextRef->SetString(GetText(TEXT("POPUPS"), TEXT("CONGRATULATIONS_HEADER")));
	OnRelease(NoButtonRef, &UPG2PopupMonetizationResult::OnNoClicked);
	OnRelease(YesButtonRef, &UPG2PopupMonetizationResult::OnEquipClicked);
	YesButtonRef->SetButtonText(GetText(TEXT("CUSTOMIZATION"), TEXT("EQUIP")));
}

void UPG2PopupMonetizationResult::SetItem(const FCustomizable* NewItem)
{
	Item = NewItem;
	Description1Ref->SetString(GetText(TEXT("POPUPS"), Item ? TEXT("BGHT_ITM_1_2") : TEXT("PRCH_CMP_1_2")));
	Description2Ref->SetString(GetText(TEXT("POPUPS"), Item ? TEXT("WLD_EQ_1_2") : TEXT("YR_ITM_1_2")));
	WidgetHelpers::Show(PictureFrameRef, !Item);
	WidgetHelpers::Show(ItemRef, Item != nullptr);
	if (Item)
		ItemRef->SetupRewardFromString(TEXT("Item ") + Item->ItemUID);
	YesButtonRef->SetVisibility(Item ? ESlateVisibility::SelfHitTestInvisible : ESlateVisibility::Collapsed);
	NoButtonRef->SetButtonText(
		Item ? GetText(TEXT("PAUSE"), TEXT("PAUSE NO")) : GetText(TEXT("ERRORMESSAGES"), TEXT("EMSG OK")));
	NoButtonRef->SetButtonColor(Item ? PaletteSlate : PaletteRed);
}

void UPG2PopupMonetizationResult::OnEquipClicked()
{
	if (UPG2ControllerShopInventory* Shop = GetPG2GameInstance()->GetControllerShopInventory())
		Shop->EquipItem(Item);
	OnNoClicked();
}

void UPG2PopupMonetizationResult::OnNoClicked()
{
	Dismiss();
}
