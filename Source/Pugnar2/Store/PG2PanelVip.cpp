#include "Store/PG2PanelVip.h"

#include "Appearance/PG2CustomizationComponent.h"
#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlFillBar.h"
#include "Controls/PG2ControlPlayerAvatar.h"
#include "Controls/PG2ControlRectangle.h"
#include "Customization/PG2FrameCustomization.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "Items/PG2ControllerItems.h"
#include "Menu/PG2BoxerMenu.h"
#include "MenuHUD/PG2HUD.h"
#include "Offers/PG2ControllerOffers.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"
#include "Store/ItemTrade.h"
#include "Store/PG2PanelShopAndInventory.h"
#include "Store/PG2ShopInventoryTypes.h"
#include "Store/PG2VipManager.h"

namespace
{
const TCHAR* const NoAdsOffer = TEXT("NoAdsOffer");

FString GetText(const TCHAR* Key)
{
	return ::GetText(TEXT("VIP"), Key);
}

/** "10% SHORTER WAITS" from "<X>% SHORTER WAITS"; nothing for what a level doesn't bring. */
void AddGift(TArray<FString>& Gifts, const TCHAR* Key, int32 Amount)
{
	if (Amount > 0)
		Gifts.Add(GetText(Key).Replace(TEXT("<X>"), *FString::FromInt(Amount)));
}
}

FString UPG2PanelVip::GetLevelName(int32 Level)
{
	static constexpr const TCHAR* Keys[] = {
		TEXT("VIP_BECOME"), TEXT("VIP_LEVEL_1"), TEXT("VIP_LEVEL_2"), TEXT("VIP_LEVEL_3")};
	return GetText(Keys[FMath::Clamp(Level, 0, GetArrayCount(Keys) - 1)]);
}

const UPG2VipManager& UPG2PanelVip::GetVips() const
{
	return *GetHUD()->GetVipManager();
}

void UPG2PanelVip::Build()
{
	Super::Build();
	GetAssets()->AppendLayoutPanelVipItems(LayoutsArray);
	ShowBackdrop(UTWHUDImage::Create(this, NAME_None), TEXT("MenuBackground"));
	UPG2ControlRectangle::Create(this, NAME_None, FLinearColor(0.0f, 0.0f, 0.0f, 0.4f))->SetSize(Size);
	Page = UTWHUDObject::Create(this);
	MakeBackButton(TEXT("area_btn_button_back"));
}

void UPG2PanelVip::OnShow()
{
	GetHUD()->ChangeTopBarState(true);
	ShowPage(false);
}

void UPG2PanelVip::OnHide()
{
	ReleaseClothes();
}

void UPG2PanelVip::OnProfileChanged()
{
	// What he wears, the tiles know themselves.
	if (ShownPoints != GetPlayerProfile()->GetVipPoints() || bAdvertsShown != AreAdvertsOffered())
		ShowPage(!Clothes.IsEmpty());
}

void UPG2PanelVip::ShowPage(bool bClothes)
{
	ShownPoints = GetPlayerProfile()->GetVipPoints();
	bAdvertsShown = AreAdvertsOffered();
	GetPlayerProfile()->GetCurrentFighter()->RefreshVipItems(GetVips().IsProfileVip());
	ReleaseClothes();
	Page->Destroy();
	Page = UTWHUDObject::Create(this);
	Page->SetSize(Size);
	ShowStatus();
	ShowProgress();
	ShowAdverts();
	if (bClothes)
		ShowClothes();
	else
		ShowLevels();

	UTWHUDObject* Side = UTWHUDObject::Create(Page, TEXT("area_vip_main_frame_right"));
	Side->ScaleWidthByHUDFactor();
	UPG2ControlButtonRhomboid* Other = UPG2ControlButtonRhomboid::Create(
		Page, TEXT("area_btn_button_back"), GetText(bClothes ? TEXT("VIP_LEVELS") : TEXT("VIP_CLOTHES")));
	Other->SetColor(PaletteRed);
	Other->AlignToX(Side, 1.0f, 1.1f);
	Other->OnReleased.AddWeakLambda(this, [this, bClothes](UTWHUDButton*) { ShowPage(!bClothes); });
}

void UPG2PanelVip::MakeRow(const UTWHUDObject& Tile, UTWHUDObject& Text, const TCHAR* ButtonArea,
	const FString& Caption, const TFunction<void()>& Action)
{
	const float Gap = 0.04f * Tile.GetSize().X, Right = Tile.GetPosition().X + Tile.GetSize().X - Gap;
	UPG2ControlButtonRhomboid* Button = UPG2ControlButtonRhomboid::Create(Page, ButtonArea, Caption);
	Button->SetColor(PaletteRed);
	Button->SetPositionX(Right - Button->GetSize().X);
	Text.SetPositionX(Tile.GetPosition().X + Gap);
	Text.SetSize({Button->GetPosition().X - Text.GetPosition().X - Gap, Text.GetSize().Y});
	Button->OnReleased.AddWeakLambda(this, [Action](UTWHUDButton*) { Action(); });
}

void UPG2PanelVip::ShowAvatar(UTWHUDObject* Parent, const TCHAR* Area, int32 Level) const
{
	UPG2ControlPlayerAvatar* Avatar = UPG2ControlPlayerAvatar::Create(Parent, Area);
	Avatar->SetPlayer(GetPlayerProfile());
	Avatar->SetVipLevel(Level);
	if (Level < 1)
		return;
	if (Level <= GetVips().GetVipLevel())
		return;
	Avatar->Alpha = 0.4f;
	UTWHUDImage::Create(Parent, NAME_None, GetAssets()->GetImageId(TEXT("IT_icon_lock_golden")))
		->AlignTo(Avatar, {0.5f, 0.5f}, {0.5f, 0.5f});
}

void UPG2PanelVip::ShowStatus()
{
	StatusTile = MakeWideFace(Page, TEXT("area_vip_main_frame_left"));
	const UTWHUDImage* Crown = UTWHUDImage::Create(Page, TEXT("vip_logo_crown_1"));
	for (const TCHAR* Name : {TEXT("vip_splendor_big_1"), TEXT("vip_splendor_big_2"), TEXT("vip_splendor_small_3"),
			 TEXT("vip_splendor_small_4")})
	{
		// They come from the face in the middle, also where a wide screen moves other things apart.
		UTWHUDImage* Ray = UTWHUDImage::Create(Page, Name);
		Ray->SetPositionX(
			Crown->GetPosition().X + Ray->Layout.UnstretchedPosition.X - Crown->Layout.UnstretchedPosition.X);
	}
	const int32 Level = GetVips().GetVipLevel();
	UTWHUDTextBox::Create(Page, TEXT("area_text_become"), GetLevelName(Level),
		{.Font = GetAssets()->FontHandle72, .Alignment = TBA_Centered, .Color = PaletteGold});
	ShowAvatar(Page, TEXT("area_icon_avatar_vip_main"), Level);
}

UPG2ControlFillBar* UPG2PanelVip::MakeProgressBar(UTWHUDObject* Parent) const
{
	const int32 Points = GetPlayerProfile()->GetVipPoints(), Goal = GetVips().GetPointsForNextLevel();
	UPG2ControlFillBar* Bar = UPG2ControlFillBar::Create(Parent, TEXT("area_progress_bar"), true);
	Bar->SetFillValue(0, Goal > 0 ? static_cast<float>(Points) / static_cast<float>(Goal) : UPG2ControlFillBar::Full);
	return Bar;
}

void UPG2PanelVip::ShowProgress()
{
	const int32 Points = GetPlayerProfile()->GetVipPoints(), Level = GetVips().GetVipLevel();
	const int32 Goal = GetVips().GetPointsForNextLevel();
	UTWHUDTextBox::Create(Page, TEXT("area_text_description3"), FString::FormatAsNumber(Points) + TEXT(" <icon_vip>"),
		{.Font = GetAssets()->FontHandle72, .Alignment = TBA_Centered});
	MakeProgressBar(Page);
	const FString Missing = FString::FormatAsNumber(FMath::Max(Goal - Points, 0));
	UTWHUDTextBox* Text = UTWHUDTextBox::Create(Page, TEXT("area_text_description4"),
		Goal > 0 ? GetText(TEXT("VIP_MISSING"))
					   .Replace(TEXT("<X>"), *Missing)
					   .Replace(TEXT("<LEVEL>"), *GetLevelName(Level + 1))
				 : GetText(TEXT("VIP_TOP")),
		{.Font = GetAssets()->FontHandle52, .bWraps = true, .Alignment = TBA_Centered});
	MakeRow(*StatusTile, *Text, TEXT("area_btn_more"), GetText(TEXT("VIP_POINTS")),
		[this] { UPG2PanelShopAndInventory::Open(*GetHUD(), ESIS_SHOP_DIAMONDS, TEXT("vip")); });
}

bool UPG2PanelVip::AreAdvertsOffered() const
{
	const UPG2ControllerOffers* Offers = GetGameInstance()->GetControllerOffers();
	return Offers && Offers->IsOfferAvailable(NoAdsOffer);
}

void UPG2PanelVip::ShowAdverts()
{
	if (!bAdvertsShown)
		return;
	const UTWHUDObject* Tile = MakeWideFace(Page, TEXT("area_tile_no_ads"));
	for (const auto& [Area, Picture] : {std::pair(TEXT("area_fight_pack"), TEXT("IT_fight_pack")),
			 std::pair(TEXT("area_no_ads_icon"), TEXT("IT_no_ads_big")),
			 std::pair(TEXT("area_icon_button_plus_big"), TEXT("IT_icon_button_plus_big"))})
		UTWHUDImage::Create(Page, Area, GetAssets()->GetImageId(Picture));
	UTWHUDTextBox* Text = UTWHUDTextBox::Create(Page, TEXT("area_text_remove_ads"), GetText(TEXT("VIP_NO_ADS")),
		{.Font = GetAssets()->FontHandle52, .Alignment = TBA_Centered});
	MakeRow(*Tile, *Text, TEXT("area_btn_read_more"), GetText(TEXT("VMORE")),
		[this]
		{
			GetGameInstance()->GetControllerOffers()->TryShowOffer(
				{NoAdsOffer, EOfferTrigger::NoAdsStoreButton}, true, false);
		});
}

void UPG2PanelVip::ShowWayUp(UTWHUDObject* Parent) const
{
	const int32 Goal = GetVips().GetPointsForNextLevel();
	FString Text = FString::FormatAsNumber(GetPlayerProfile()->GetVipPoints());
	if (Goal > 0)
		Text += TEXT(" / ") + FString::FormatAsNumber(Goal);
	UTWHUDImage::Create(Parent, TEXT("vip_points_1"));
	UPG2ControlFillBar* Bar = MakeProgressBar(Parent);
	Bar->ScaleWidthByHUDFactor();
	UTWHUDTextBox::Create(
		Parent, TEXT("area_value_progress_bar"), Text, {.Font = GetAssets()->FontHandle52, .Alignment = TBA_Centered})
		->AlignToX(Bar, 0.5f, 0.5f);
	if (Goal > 0)
		UTWHUDTextBox::Create(Parent, TEXT("area_vip_logo_small_gold"), GetLevelName(GetVips().GetVipLevel() + 1),
			{.Font = GetAssets()->FontHandle40, .Alignment = TBA_Centered, .Color = PaletteGold})
			->ScaleWidthByHUDFactor();
}

void UPG2PanelVip::ShowLevels()
{
	UTWHUDObject* Right = UTWHUDObject::Create(Page);
	GetAssets()->AppendLayoutPanelVipLevels(Right->LayoutsArray);
	MakeWideFace(Right, TEXT("area_platinum_vip"));
	for (const TCHAR* Part : {TEXT("vip_splendor_big_1"), TEXT("vip_splendor_big_2"), TEXT("vip_logo_crown_1")})
		UTWHUDImage::Create(Right, Part);
	UTWHUDTextBox::Create(Right, TEXT("vip_logo_main_1"), GetLevelName(1),
		{.Font = GetAssets()->FontHandle200, .Alignment = TBA_Centered, .Color = PaletteGold});
	ShowWayUp(Right);
	for (int32 Level = 1; Level <= UPG2VipManager::LastLevel; ++Level)
	{
		const FVipLevel Gifts = GetVips().DescribeLevel(Level);
		ShowAvatar(Right, *FString::Printf(TEXT("area_frame_locked_%d"), Level), Level);
		UTWHUDObject* Row = UTWHUDObject::Create(Right, TEXT("area_frame_vip"));
		Row->SetPositionY(Row->GetPosition().Y + static_cast<float>(Level - 1) * Row->GetSize().Y * 1.04f);
		Row->ScaleWidthByHUDFactor();
		MakeTileFace(Row);
		TArray<FString> Lines;
		AddGift(Lines, TEXT("VIP_WAITS"), Gifts.ShorterWaits);
		AddGift(Lines, TEXT("VIP_SLOTS"), Gifts.ConditionSlots);
		AddGift(Lines, TEXT("VIP_EXPERIENCE"), Gifts.Experience);
		const auto Write = [&](const FString& Text, float Top, float Height, int32 Font, const FLinearColor& Color)
		{
			UTWHUDTextBox* Box = UTWHUDTextBox::Create(
				Row, NAME_None, Text, {.Font = Font, .bWraps = true, .Alignment = TBA_Centered, .Color = Color});
			Box->SetSize(Row->GetSize() * FVector2D(0.96f, Height));
			Box->SetPosition(Row->GetSize() * FVector2D(0.02f, Top));
		};
		Write(GetLevelName(Level) + TEXT("  ") + FString::FormatAsNumber(Gifts.Points) + TEXT(" <icon_vip_small>"),
			0.08f, 0.36f, GetAssets()->FontHandle52, PaletteGold);
		Write(FString::Join(Lines, TEXT(", ")), 0.46f, 0.46f, GetAssets()->FontHandle32, FLinearColor::White);
	}
}

// --- Only for members

void UPG2PanelVip::ShowClothes()
{
	constexpr float Gap = 12.0f;
	UTWHUDObject* List = UTWHUDObject::Create(Page, TEXT("area_vip_main_frame_right"));
	List->ScaleWidthByHUDFactor();
	GetAssets()->FillLayoutItemTile(List->LayoutsArray);
	const UPG2ControllerItems& Catalogue = *GetGameInstance()->GetControllerItems();
	float Y = 0.0f;
	for (const FString& ItemUID : Catalogue.GetItemsOfCategory(ECustomizableAppearanceType::ECAT_Max))
	{
		const FCustomizable* Item = Catalogue.FindItem(ItemUID);
		if (!Item || !Item->IsForVips())
			continue;
		UPG2FrameCustomization* Tile = UPG2FrameCustomization::Create(List, *Item);
		Tile->ScaleBy(FVector2D(List->GetSize().X / Tile->GetSize().X));
		Tile->SetPosition({0.0f, Y});
		Y += Tile->GetSize().Y + Gap * Owner->UIScale;
		Tile->OnEquip.BindUObject(this, &UPG2PanelVip::Wear);
		Tile->OnUpgrade.BindUObject(this, &UPG2PanelVip::Improve);
		Tile->Refresh();
		Tile->ShowPicture();
		Clothes.Add(Tile);
	}
}

void UPG2PanelVip::ReleaseClothes()
{
	for (UPG2FrameCustomization* Tile : Clothes)
		Tile->ReleaseScene();
	Clothes.Empty();
}

void UPG2PanelVip::Wear(UPG2FrameCustomization* Tile)
{
	GetPlayerProfile()->GetCurrentFighter()->SetEquippedItem(Tile->GetItem().Category, Tile->GetItemUID());
	GetPlayerProfile()->Save();
	RefreshClothes();
}

void UPG2PanelVip::Improve(UPG2FrameCustomization* Tile)
{
	if (ItemTrade::Upgrade(*GetHUD()->GetPlayerProfileManager(), Tile->GetItem()))
		RefreshClothes();
}

void UPG2PanelVip::RefreshClothes()
{
	if (const APG2BoxerMenu* Boxer = APG2BoxerMenu::GetInstance())
		Boxer->CustomizationComponent->LoadFromProfile(GetPlayerProfile()->GetCurrentFighter(), true);
	for (UPG2FrameCustomization* Tile : Clothes)
		Tile->Refresh();
}
