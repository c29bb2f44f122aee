/*
 * Fills one card either with an item, through Setup, or with a pack of coins or diamonds, through
 * SetupPack. An item is drawn from up to three pictures, for the thing itself, its trim and its
 * metal, tinted in the wearer's colours. Hair and tattoos first get a general drawing, which gives
 * way to a photograph once an unseen 3D image reports that it is ready. Whatever the card has to
 * say about money, levels or videos ends in ShowPrice.
 */
#include "Store/PG2ShopItemWidget.h"

#include "Controls/PG2ControlImage3d.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "Items/ItemKinds.h"
#include "MenuHUD/PG2HUD.h"
#include "Profile/PG2PlayerProfile.h"
#include "ProfilePages/PG2ControllerProfileInfo.h"
#include "Shared/CurrencyLook.h"
#include "Shared/GameText.h"
#include "Shared/PG2Utils.h"
#include "Store/PG2ControllerShopMicropayments.h"
#include "Store/PG2ControllerStore.h"
#include "Store/PG2StoreItemData.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2ControllButtonRhomboidCash.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/PG2TextBlock.h"
#include "UMG/Common/WidgetHelpers.h"

using WidgetHelpers::Show;

namespace
{
using EPlace = ECustomizableAppearanceType;

// By tier, from 0 to 3. Packs have no tier and borrow 0, 2 and 3.
const TCHAR* const Frames[] = {TEXT("IT_store_frame_common"), TEXT("IT_store_frame_uncommon"),
	TEXT("IT_store_frame_rare"), TEXT("IT_store_frame_legendary")};
const TCHAR* const PackSizes[] = {TEXT("XS"), TEXT("S"), TEXT("M"), TEXT("L"), TEXT("XL"), TEXT("XXL")};

/** By category. Clothes have a second picture for what is sewn onto them. */
const TCHAR* const Pictures[] = {TEXT("IT_icon_hair_reward"), TEXT("IT_icon_beard_reward"),
	TEXT("IT_icon_mustache_reward"), TEXT("IT_cloth_gloves_main"), TEXT("IT_cloth_pants_main"),
	TEXT("IT_cloth_boots_main"), TEXT("IT_icon_tattoo_chest_reward"), TEXT("IT_icon_tattoo_back_reward"),
	TEXT("IT_icon_tattoo_side_reward"), TEXT("IT_icon_tattoo_side_reward"), TEXT("IT_img_boxer_pose"),
	TEXT("IT_cloth_cloak_main")};

/** What shines on precious clothes; white for all others. */
FLinearColor GetMetal(const FString& Mesh)
{
	// Only the end of the mesh's name counts. White also tells ShowPicture that there is no metal
	// to draw.
	constexpr FLinearColor Silver(0.8f, 0.85f, 0.9f), Gold(0.96f, 0.76f, 0.27f);
	return Mesh.EndsWith(TEXT("_01")) ? Silver : Mesh.EndsWith(TEXT("_02")) ? Gold : FLinearColor::White;
}

/** No text, no room. */
void SetText(UPG2TextBlock* Block, const FString& Text)
{
	Show(Block, !Text.IsEmpty());
	WidgetHelpers::SetText(Block, Text);
}

void SetPicture(UPG2Image* Image, const FString& Name, const FLinearColor& Color = FLinearColor::White)
{
	// An empty name is how callers hide a picture that doesn't apply.
	Show(Image, !Name.IsEmpty());
	if (!Image || Name.IsEmpty())
		return;
	Image->ShowAtlasItem(Name);
	Image->SetColorAndOpacity(Color);
}

FLinearColor ToTint(const FColor& Color)
{
	// A plain division, without the sRGB conversion that FLinearColor does when it is made from an
	// FColor: 128 becomes about 0.5 here, not about 0.22. The colour's own alpha is dropped.
	return {Color.R / 255.0f, Color.G / 255.0f, Color.B / 255.0f, 1.0f};
}
}

FString UPG2ShopItemWidget::FindBoxerPicture(const FCustomizable& Boxer)
{
	const FString Picture = TEXT("IT_boxer_") + Boxer.ItemUID;
	const UPG2HUDAssets* Assets = UPG2HUDAssets::Get();
	// Boxers that the game doesn't ship with have no picture of their own.
	return Assets && Assets->GetImageId(Picture) != 0 ? Picture : Pictures[static_cast<int32>(EPlace::ECAT_Body)];
}

void UPG2ShopItemWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	OnRelease(ButtonRef, &UPG2ShopItemWidget::ButtonReleased);
}

// OnSelected has to be bound before this call, because only here does the card look whether anyone
// listens.
void UPG2ShopItemWidget::Setup(EShopItemMode Mode, const FShopInventoryItem& InItem, bool bWorn)
{
	Initialize();
	Item = InItem;
	// Where nothing comes of it, the card doesn't give way under a finger.
	if (ButtonRef)
		ButtonRef->SetVisibility(OnSelected.IsBound() ? ESlateVisibility::Visible : ESlateVisibility::HitTestInvisible);
	SetSelected(false);
	// Three bands make a tier, so band 7 gives 7 / 3 = 2, the rare frame. The clamp keeps a band
	// beyond the twelve from reading past the four frames.
	SetPicture(FrameImageRef, Frames[FMath::Clamp(Item.GetTier(), 0, 3)]);
	SetText(NameTextRef, Item.DisplayName);
	Show(BadgeTextRef, false);
	const UPG2GameInstance& Game = *GetPG2GameInstance();
	// On somebody else's profile the clothes have that player's colours, everywhere else the
	// player's own.
	const UPG2PlayerProfile* Wearer = Mode == EShopItemMode::OtherProfile
		? Game.GetControllerProfileInfo()->GetShownProfile()
		: Game.GetPlayerProfile();
	ShowPicture(*Wearer->GetCurrentFighter());
	// EFS_Max means that there is no main statistic, which also holds for an item that doesn't
	// exist. The statistic is then hidden.
	const EFighterStat Stat = Item.Item ? Item.Item->GetMainStat() : EFighterStat::EFS_Max;
	Show(StatRef, Stat != EFighterStat::EFS_Max);
	SetPicture(StatImageRef, GetStatIconName(Stat));
	SetText(StatTextRef, FString::Printf(TEXT("+%d"), Item.GetStatBonus(Stat)));

	// In the shop an owned item has the mark in place of a price. In the other modes the mark says
	// that it is worn.
	const bool bPrice = Mode == EShopItemMode::Shop && !Item.bOwned;
	// What he only tries on is still for sale.
	Show(WornImageRef, Mode == EShopItemMode::Shop ? Item.bOwned : bWorn);
	if (bPrice)
		ShowPrice(UPG2ControllButtonRhomboidCash::GetCurrencyIcon(Item.Currency), FString::FromInt(Item.Price),
			Item.Price != Item.BasePrice ? FString::FromInt(Item.BasePrice) : FString(), Item.Promotion);
	else
	{
		// How far it is upgraded.
		const int32 Levels = Item.Item ? Item.Item->GetLevelCount() : 0;
		// Levels count from 0, so a thing with five levels that stands at level 2 shows 2/4. With
		// a single level there is nothing to upgrade and nothing is shown.
		const bool bLevels = Mode == EShopItemMode::Inventory && Levels > 1;
		ShowPrice(bLevels ? TEXT("IT_store_icon_update") : TEXT(""),
			bLevels ? FString::Printf(TEXT("%d/%d"), Item.OwnedLevel, Levels - 1) : FString(), FString(), 0);
	}
}

void UPG2ShopItemWidget::NativeDestruct()
{
	// The photographer has to be destroyed by hand, or it would be left behind when the card goes.
	ForgetPhotograph();
	Super::NativeDestruct();
}

void UPG2ShopItemWidget::ShowPicture(const UPG2FighterProfile& Wearer)
{
	// Comes first, so that a photograph of the former item can't turn up on the new one.
	ForgetPhotograph();
	if (!Item.Item)
		return;
	const EPlace Category = Item.Item->Category;
	// Cloaks are coloured and trimmed like clothes, but the metal further down asks for IsClothing
	// alone and leaves them out.
	const bool bClothes = IsClothing(Category) || Category == EPlace::ECAT_Cloak;
	const UPG2FighterProfile::FItemColors Colors = Wearer.GetItemColors(Category, Item.ItemUID);
	// The category is the index, so Pictures has to keep the order of ECustomizableAppearanceType.
	const FString Picture =
		Category == EPlace::ECAT_Body ? FindBoxerPicture(*Item.Item) : FString(Pictures[static_cast<int32>(Category)]);
	SetPicture(PictureImageRef, Picture, bClothes ? ToTint(Colors.Primary) : FLinearColor::White);
	// The second name comes from the first: IT_cloth_pants_main becomes IT_cloth_pants_trim.
	// Anything but clothes gets an empty name, which hides the trim.
	SetPicture(
		TrimImageRef, bClothes ? Picture.Replace(TEXT("_main"), TEXT("_trim")) : FString(), ToTint(Colors.Secondary));
	const FLinearColor Metal = GetMetal(Item.Item->Asset);
	SetPicture(MetalImageRef,
		IsClothing(Category) && Metal != FLinearColor::White ? Picture.Replace(TEXT("_main"), TEXT("_metal"))
															 : FString(),
		Metal);
	if (IsHair(Category) || IsTattoo(Category))
		TakePhotograph();
}

void UPG2ShopItemWidget::TakePhotograph()
{
	const APG2HUD* HUD = GetHUD();
	if (!HUD || !PhotographImageRef)
		return;
	Photographer = UPG2ControlImage3d::CreateUnseen(*HUD);
	// Bound before the item is set, so that an image which is ready at once isn't missed.
	Photographer->OnImageReady.AddUObject(this, &UPG2ShopItemWidget::OnPhotographReady);
	Photographer->SetItem(Item.Item);
}

void UPG2ShopItemWidget::OnPhotographReady(bool bReady)
{
	// After a failure the drawing simply stays. The photograph's image needs no check here,
	// because without it no photograph is taken.
	if (!bReady || !Photographer)
		return;
	PhotographImageRef->SetBrushFromTexture(Photographer->GetIconTexture());
	Show(PhotographImageRef, true);
	Show(PictureImageRef, false);
}

void UPG2ShopItemWidget::ForgetPhotograph()
{
	Show(PhotographImageRef, false);
	if (Photographer)
		Photographer->Destroy();
	// Cleared so that a second call destroys nothing twice and OnPhotographReady turns away a late
	// report.
	Photographer = nullptr;
}

void UPG2ShopItemWidget::ShowPrice(const FString& Icon, const FString& Text, const FString& OldPrice, int32 Discount)
{
	SetPicture(PriceImageRef, Icon);
	SetText(PriceTextRef, Text);
	SetText(OldPriceTextRef, OldPrice);
	Show(DiscountRef, Discount > 0);
	if (DiscountTextRef)
		DiscountTextRef->SetString(FString::Printf(TEXT("-%d%%"), Discount));
}

void UPG2ShopItemWidget::SetupPack(const FStoreItemData& Pack, bool bDiamonds, int32 PictureSize)
{
	Initialize();
	// Otherwise GetItem would still return what the card showed before.
	Item = {};
	ForgetPhotograph();
	SetSelected(false);
	// Best value wins over most popular if a pack is both. The badge below follows the same order,
	// so frame and text agree.
	SetPicture(FrameImageRef, Frames[Pack.IsBestValue ? 3 : Pack.IsMostPopular ? 2 : 0]);
	SetPicture(PictureImageRef,
		FString(bDiamonds ? TEXT("IT_shop_diamonds_") : TEXT("IT_shop_coins_"))
			+ PackSizes[FMath::Clamp(PictureSize, 0, 5)]);
	Show(TrimImageRef, false);
	Show(MetalImageRef, false);
	Show(StatRef, false);
	Show(WornImageRef, false);
	SetText(NameTextRef, FString::FormatAsNumber(Pack.GetFullAmount()));
	const TCHAR* const Badge = Pack.IsBestValue ? TEXT("BEST_VALUE")
		: Pack.IsMostPopular					? TEXT("MOST_POPULAR")
												: nullptr;
	SetText(BadgeTextRef, Badge ? GetText(TEXT("SHOP_AND_INVENTORY"), Badge) : FString());
	UPG2ControllerShopMicropayments* Packs = GetPG2GameInstance()->GetControllerShopMicropayments();
	// Packs for game money and packs for videos return early, so only what is sold for real money
	// gets as far as the store's price.
	if (Pack.IsSoldForGameMoney())
		return ShowPrice(
			FCurrencyLook::Find(Pack.GetGameCurrency()).Icon, FString::FromInt(Pack.GetGamePrice()), FString(), 0);
	if (Pack.IsAds)
		return ShowVideos(bDiamonds ? SMBT_Diamonds : SMBT_Coins);
	FString Price = Packs->GetPrice(Pack);
	const UPG2ControllerStore& Store = *GetPG2GameInstance()->GetControllerStore();
	// An empty price alone doesn't mean that the product is missing. Until the store says so, dots
	// stand in for it.
	if (Price.IsEmpty())
		Price = Store.IsProductMissing(Pack.GetProductId()) ? Store.GetMissingPriceText() : TEXT("...");
	ShowPrice(FString(), Price, Packs->GetOldPrice(Pack), Pack.PriceReductionPercentage);
}

void UPG2ShopItemWidget::ShowVideos(int32 Slot)
{
	UPG2ControllerShopMicropayments& Packs = *GetPG2GameInstance()->GetControllerShopMicropayments();
	// Above 0 this is a countdown in seconds, at 0 a video can be watched now, and below 0 the
	// dots remain.
	const int64 Wait = Packs.GetSecondsUntilAvailable(Slot);
	// There may be none to watch for now, and nobody knows for how long.
	FString Price = TEXT("...");
	if (Wait > 0)
		Price = PG2Utils::FormatTimeSpan(false, false, TEXT(" : "), static_cast<float>(Wait));
	else if (Wait == 0)
		Price = FString::Printf(TEXT("%s (%d)"), *GetText(TEXT("LOTTERY"), TEXT("FREE")), Packs.GetRemainingAds(Slot));
	ShowPrice(TEXT("IT_icon_watch_ad"), Price, FString(), 0);
}

void UPG2ShopItemWidget::SetBadge(const FString& Text)
{
	SetText(BadgeTextRef, Text);
}

void UPG2ShopItemWidget::SetSelected(bool bSelected)
{
	Show(SelectionImageRef, bSelected);
}
