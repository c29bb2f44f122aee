#include "Store/PG2PanelSpecialOffer.h"

#include "Controls/KeepSlantsInside.h"
#include "Controls/PG2ControlButtonRhomboidPriceLoader.h"
#include "Controls/PG2ControlRectangle.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "Lottery/PG2PanelPacksLottery.h"
#include "MenuHUD/PG2HUD.h"
#include "Offers/PG2ControllerSpecialOffer.h"
#include "Popups/PG2PopupController.h"
#include "Shared/GameText.h"
#include "Store/PG2ControllerShopMicropayments.h"
#include "Store/PG2ControllerStore.h"
#include "Store/PG2FrameStoreSpecialOffer.h"
#include "Store/PG2PanelShopAndInventory.h"
#include "Store/PG2PopupRandomPack.h"
#include "Store/PG2ShopInventoryTypes.h"
#include "Store/RandomPacks.h"

static constexpr int32 TileCount = 3;

void UPG2PanelSpecialOffer::Build()
{
	Super::Build();
	GetAssets()->AppendLayoutPanelSpecialOffer(LayoutsArray);
	GetAssets()->FillLayoutTopBar(LayoutsArray);
	ShowBackdrop(UTWHUDImage::Create(this, NAME_None), TEXT("MenuBackground"));
	UPG2ControlRectangle::Create(this, NAME_None, FLinearColor(0.0f, 0.0f, 0.0f, 0.4f))->SetSize(Size);
	Page = UTWHUDObject::Create(this);
	MakeBackButton(TEXT("area_btn_back"));
}

void UPG2PanelSpecialOffer::OnShow()
{
	GetHUD()->ChangeTopBarState(true);
	bRandomPacks = bRandomPacks && Cast<UPG2PanelPacksLottery>(GetNavigation()->GetPreviousPanel());
	for (const int32 Type : {SMBT_Coins, SMBT_Diamonds})
		GetGameInstance()->GetControllerShopMicropayments()->RequestPrices(Type);
	Refresh();
}

void UPG2PanelSpecialOffer::HandleBack()
{
	if (std::exchange(bRandomPacks, false))
		Refresh();
	else
		Super::HandleBack();
}

bool UPG2PanelSpecialOffer::LeadsBackTo(const UTWHUDObject& Panel) const
{
	return !Panel.IsA<UPG2PanelPacksLottery>();
}

void UPG2PanelSpecialOffer::ShowRandomPacks()
{
	bRandomPacks = true;
	Refresh();
}

void UPG2PanelSpecialOffer::Refresh()
{
	Page->Destroy();
	Page = UTWHUDObject::Create(this);
	Page->SetSize(Size);
	const UPG2ControllerSpecialOffer* Offers = GetGameInstance()->GetControllerSpecialOffer();
	if (Offers->HasActiveOffer() && !GetGameInstance()->GetControllerStore()->GetSettings().ShowVipOffer)
		UPG2FrameStoreSpecialOffer::Create(Page, *Offers->GetActiveOffer())
			->OnEnded.BindUObject(this, &UPG2PanelSpecialOffer::Refresh);
	else
		ShowVip();
	ShowTiles();
}

/** There isn't always an item at a special price. */
void UPG2PanelSpecialOffer::ShowVip()
{
	MakeWideFace(Page, TEXT("area_tile_time_offer"));
	const auto Write = [this](const TCHAR* Area, const TCHAR* Key, int32 Font)
	{
		UTWHUDTextBox::Create(Page, Area, GetText(TEXT("VIP"), Key),
			{.Font = Font, .bWraps = true, .Alignment = TBA_Centered, .Color = PaletteGold});
	};
	Write(TEXT("area_text_time_offer_header"), TEXT("VIP_BECOME"), GetAssets()->FontHandle100);
	Write(TEXT("area_text_time_offer_description"), TEXT("VIP_HOW"), GetAssets()->FontHandle52);
	UTWHUDImage::Create(Page, TEXT("area_item_preview"), GetAssets()->GetImageId(TEXT("IT_vip_logo_crown")));
	UPG2ControlButtonRhomboid* Button =
		UPG2ControlButtonRhomboid::Create(Page, TEXT("area_btn_read_more"), GetText(TEXT("VIP"), TEXT("VMORE")));
	KeepSlantsInside(Button);
	Button->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { GetNavigation()->OpenPanel(TEXT("vip")); });
}

// --- Packs

void UPG2PanelSpecialOffer::ShowTiles()
{
	const FStoreSettings& Settings = GetGameInstance()->GetControllerStore()->GetSettings();
	const TArray<FStoreItemData> Packs = RandomPacks::GetPacks(*GetGameInstance());
	if (bRandomPacks)
	{
		for (int32 Index = 0; Index < FMath::Min(Packs.Num(), TileCount); ++Index)
			MoveToPlace(MakeRandomTile(Packs[Index], nullptr), Index);
		return;
	}
	MoveToPlace(MakeMoneyTile(SMBT_Coins, Settings.DisplayedSoftOffer), 0);
	MoveToPlace(MakeMoneyTile(SMBT_Diamonds, Settings.DisplayedHardOffer), 1);
	if (!Packs.IsValidIndex(Settings.DisplayedPacksOffer))
		return;
	MoveToPlace(MakeRandomTile(Packs[Settings.DisplayedPacksOffer], [this] { ShowRandomPacks(); }), 2);
}

void UPG2PanelSpecialOffer::MoveToPlace(UTWHUDObject* Tile, int32 Index) const
{
	const auto GetPlace = [this](int32 Place)
	{ return GetLayoutPosition(LayoutsArray, *FString::Printf(TEXT("area_tile_%d"), Place + 1)); };
	if (Tile)
		Tile->SetPosition(GetPlace(Index) - GetPlace(0));
}

UTWHUDObject* UPG2PanelSpecialOffer::MakeTile(const FString& Title, const FString& Text, const TFunction<void()>& More)
{
	UTWHUDObject* Tile = UTWHUDObject::Create(Page);
	GetAssets()->AppendLayoutPanelStoreTiles(Tile->LayoutsArray);
	MakeWideFace(Tile, TEXT("area_tile_1"));
	UTWHUDTextBox::Create(Tile, TEXT("area_text_name"), Title,
		{.Font = GetAssets()->FontHandle72, .bWraps = true, .Alignment = TBA_Left | TBA_Middle, .Color = PaletteGold});
	UTWHUDTextBox::Create(Tile, TEXT("area_text_name_pck_name"), Text,
		{.Font = GetAssets()->FontHandle52, .bWraps = true, .Alignment = TBA_Left | TBA_Middle, .Color = PaletteWhite});
	if (!More)
		return Tile;
	UPG2ControlButtonRhomboid* Button =
		UPG2ControlButtonRhomboid::Create(Tile, TEXT("area_btn_more_offers"), GetText(TEXT("VIP"), TEXT("VMORE")));
	KeepSlantsInside(Button);
	Button->SetColor(PaletteSlate);
	Button->OnReleased.AddWeakLambda(this, [More](UTWHUDButton*) { More(); });
	return Tile;
}

UTWHUDObject* UPG2PanelSpecialOffer::MakeMoneyTile(int32 Type, int32 Shown)
{
	constexpr const TCHAR* Sizes[] = {TEXT("XS"), TEXT("S"), TEXT("M"), TEXT("L"), TEXT("XL"), TEXT("XXL")};
	UPG2ControllerShopMicropayments* Shop = GetGameInstance()->GetControllerShopMicropayments();
	const TArray<FStoreItemData> Packs = Shop->GetPacks(Type);
	if (!Packs.IsValidIndex(Shown))
		return nullptr;
	const FStoreItemData& Pack = Packs[Shown];
	const bool bDiamonds = Type == SMBT_Diamonds;
	UTWHUDObject* Tile = MakeTile(FString::FormatAsNumber(Pack.GetFullAmount()),
		GetText(TEXT("SHOP_AND_INVENTORY"), bDiamonds ? TEXT("DIAMONDS") : TEXT("COINS")),
		[this, bDiamonds]
		{ UPG2PanelShopAndInventory::Open(*GetHUD(), bDiamonds ? ESIS_SHOP_DIAMONDS : ESIS_SHOP_COINS); });
	UTWHUDImage::Create(Tile,
		FName(FString(bDiamonds ? TEXT("img_diamonds_") : TEXT("img_coins_"))
			+ Sizes[FMath::Min(Shown, GetArrayCount(Sizes) - 1)]));
	UPG2ControlButtonRhomboidPriceLoader* Button =
		UPG2ControlButtonRhomboidPriceLoader::Create(Tile, TEXT("area_btn_price"), FString());
	Button->SetColor(PaletteRed);
	if (Pack.IsSoldForGameMoney())
		Button->SetCaption(Pack.GetGamePriceText());
	else
		Button->SetProductId(Pack.GetProductId());
	Button->OnReleased.AddWeakLambda(this, [Shop, Pack](UTWHUDButton*) { Shop->BuyOnceKnown(Pack); });
	ShowBargain(Tile, Pack);
	return Tile;
}

void UPG2PanelSpecialOffer::ShowBargain(UTWHUDObject* Tile, const FStoreItemData& Pack) const
{
	if (Pack.IsBestValue || Pack.IsMostPopular)
	{
		const TCHAR* const Label = Pack.IsBestValue ? TEXT("label_best_offer") : TEXT("label_top_1");
		UTWHUDImage::Create(Tile, Label);
		UTWHUDTextBox::Create(Tile, Label,
			GetText(TEXT("SHOP_AND_INVENTORY"), Pack.IsBestValue ? TEXT("BEST_VALUE") : TEXT("MOST_POPULAR")),
			{.Font = GetAssets()->FontHandle32, .bWraps = true, .Alignment = TBA_Centered});
	}
	const FString OldPrice = GetGameInstance()->GetControllerShopMicropayments()->GetOldPrice(Pack);
	if (OldPrice.IsEmpty())
		return;
	UTWHUDTextBox::Create(Tile, TEXT("area_text_price_old"), OldPrice, {.Font = GetAssets()->FontHandle52});
	UTWHUDImage::Create(Tile, TEXT("img_nope_2"));
	UTWHUDImage::Create(Tile, TEXT("discount_label"));
	UTWHUDTextBox::Create(Tile, TEXT("area_text_discount"),
		FString::Printf(TEXT("-%d%%"), Pack.PriceReductionPercentage), {.Font = GetAssets()->FontHandle52});
}

UTWHUDObject* UPG2PanelSpecialOffer::MakeRandomTile(const FStoreItemData& Pack, const TFunction<void()>& More)
{
	UTWHUDObject* Tile = MakeTile(RandomPacks::GetName(Pack), RandomPacks::Describe(Pack), More);
	UTWHUDImage::Create(Tile, TEXT("img_upgrade_pack"), GetAssets()->GetImageId(TEXT("IT_lottery_cards_pack")));
	UPG2ControlButtonRhomboid* Button =
		UPG2ControlButtonRhomboid::Create(Tile, TEXT("area_btn_price"), Pack.GetGamePriceText());
	Button->SetColor(PaletteRed);
	Button->OnReleased.AddWeakLambda(this,
		[this, Pack](UTWHUDButton*)
		{ GetHUD()->GetPopupController()->ShowPopup(UPG2PopupRandomPack::Create(GetHUD()->RootObject, Pack), false); });
	return Tile;
}
