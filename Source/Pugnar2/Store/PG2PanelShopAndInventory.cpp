#include "Store/PG2PanelShopAndInventory.h"

#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "HUD/TWHUDImage.h"
#include "Menu/PG2BoxerMenu.h"
#include "MenuHUD/PG2HUD.h"
#include "Store/PG2ControllerShopInventory.h"
#include "Store/PG2PanelSpecialOffer.h"
#include "Store/PG2PanelVip.h"
#include "Store/PG2ShopAndInventoryBaseWidget.h"

void UPG2PanelShopAndInventory::Open(APG2HUD& HUD, int32 Tab, const FString& Item, const FSimpleDelegate& OnLeft)
{
	UPG2HUDNavigation* Navigation = HUD.GetNavigation();
	const bool bInventory = HUD.GetGameInstance<UPG2GameInstance>()->IsShopInventoryEnabled();
	const TCHAR* const Menu = bInventory ? TEXT("shopAndInventory") : TEXT("store");
	UPG2PanelShopAndInventory* Shop = Cast<UPG2PanelShopAndInventory>(Navigation->FindPanelByMenuName(Menu));
	if (!Shop)
		return Navigation->OpenPanel(Menu);
	Shop->SetRequestedTab(Tab);
	Shop->SetRequestedItem(Item);
	// Who only turns to another page leaves as he would have.
	if (Navigation->GetCurrentPanel() == Shop)
		return Shop->OnShow();
	Navigation->ShowPanel(Shop);
	if (OnLeft.IsBound())
		Shop->OnLeft = OnLeft;
}

void UPG2PanelShopAndInventory::Build()
{
	Super::Build();
	// The level may have a real ring, with the player's own fighter in it.
	if (!APG2BoxerMenu::GetInstance())
		ShowBackdrop(UTWHUDImage::Create(this, NAME_None), TEXT("MenuBackground"));
	// Whoever looks at what else is sold comes back to the same visit.
	GetNavigation()->OnPanelChanged.AddWeakLambda(this,
		[this](UTWHUDObject*, UTWHUDObject*)
		{
			if (!GetNavigation()->GetWay().Contains(this))
				OnLeft.Unbind();
		});
}

bool UPG2PanelShopAndInventory::LeadsBackTo(const UTWHUDObject& Panel) const
{
	// All that sells leads to each other, and from here out of it.
	return !Panel.IsA<UPG2PanelVip>() && !Panel.IsA<UPG2PanelSpecialOffer>();
}

int32 UPG2PanelShopAndInventory::GetFirstTab() const
{
	const int32 Last = GetGameInstance()->GetControllerShopInventory()->GetCurrentSection();
	return Last == ESIS_NONE ? ESIS_SHOP_EQUIPMENT : Last;
}

void UPG2PanelShopAndInventory::OnShow()
{
	UPG2ControllerShopInventory* Shop = GetGameInstance() ? GetGameInstance()->GetControllerShopInventory() : nullptr;
	UPG2ShopAndInventoryBaseWidget* Widget = Shop ? Shop->ShowShopWidget() : nullptr;
	if (!Widget)
		return;
	GetHUD()->ChangeTopBarState(true);
	Widget->OnBack.BindUObject(this, &UPG2PanelShopAndInventory::HandleBack);
	const int32 Tab = std::exchange(RequestedTab, INDEX_NONE);
	Widget->SetSection(Tab == INDEX_NONE ? GetFirstTab() : Tab);
	Widget->ShowItem(std::exchange(RequestedItem, FString()));
	Widget->BeginLessons(Tab != INDEX_NONE);
}

void UPG2PanelShopAndInventory::OnHide()
{
	if (GetGameInstance() && GetGameInstance()->GetControllerShopInventory())
		GetGameInstance()->GetControllerShopInventory()->HideShopWidget();
}

void UPG2PanelShopAndInventory::HandleBack()
{
	if (OnLeft.IsBound())
		return std::exchange(OnLeft, {}).Execute();
	Super::HandleBack();
}
