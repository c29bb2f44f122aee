#include "Popups/PG2PopupDoubleOffer.h"

#include "Controls/PG2ControlButtonDiamond.h"
#include "Controls/PG2ControlButtonRhomboidPriceLoader.h"
#include "Controls/PG2ControlRectangle.h"
#include "Controls/PG2ControlTimer.h"
#include "Controls/PG2SnowEffect.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "Items/PG2ControllerItems.h"
#include "Marketing/PG2ControllerAds.h"
#include "Menu/PG2ControllerOptions.h"
#include "MenuHUD/PG2HUD.h"
#include "OfferScreens/PG2OfferBaseWidget.h"
#include "Offers/PG2ControllerOffers.h"
#include "Popups/HolidayLights.h"
#include "Popups/PG2PopupController.h"
#include "Popups/PopupReport.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/CurrencyLook.h"
#include "Store/PG2ControllerStore.h"

namespace
{
const TCHAR* const Section = TEXT("DoubleOffer");
}

void UPG2PopupDoubleOffer::OpenPopup(UPG2GameInstance& Game, const FString& Where)
{
	APG2HUD* HUD = Game.GetMenuHUD();
	if (!HUD || HUD->GetPopupController()->IsPopupOfClassShown(StaticClass()))
		return;
	UPG2PopupDoubleOffer* Popup = NewObject<UPG2PopupDoubleOffer>();
	Popup->Where = Where;
	Popup->Init(HUD->GetPopupController());
	Popup->Open();
}

UPG2ControllerDoubleOffer& UPG2PopupDoubleOffer::GetOffers() const
{
	return *GetGame().GetControllerDoubleOffer();
}

UPG2ControllerStore& UPG2PopupDoubleOffer::GetStore() const
{
	return *GetGame().GetControllerStore();
}

FString UPG2PopupDoubleOffer::GetSetting(const TCHAR* Key, const TCHAR* Default) const
{
	return GetGame().GetControllerOnlineSettings()->GetString(Key, Section, Default);
}

void UPG2PopupDoubleOffer::Init(UTWHUDObject* NewParent)
{
	Super::Init(NewParent);
	bFullScreen = true;
	GetAssets().FillLayoutPopupDoubleOffer(LayoutsArray);
	UTWHUDImage* Ground = MakeImage(this, TEXT("area_background"), TEXT("IT_Tournaments_BG"));
	Ground->SetPosition(FVector2D());
	Ground->SetSize(Size);
	Frame = UTWHUDObject::Create(this);
	Frame->SetSize(Size);
	MakeImage(Frame, TEXT("double_offer_bar_bg"));
	OffersHolder = UTWHUDObject::Create(Frame, TEXT("area_background"));
	if (GetGame().GetOptionsController()->GetConfiguration().ChristmasTheme)
		AddHolidayDecoration();
	MakeNoAdsRibbon();
	MakeButtons();
	RefreshOffers();
	GetStore().TriggerQuery();
}

void UPG2PopupDoubleOffer::MakeButtons()
{
	constexpr float LastHours = 6.0f * 3600.0f;
	BuyBothGroup = UTWHUDObject::Create(Frame, TEXT("btn_buy_both_price"));
	MakeText(BuyBothGroup, TEXT("area_text_buy_both"), GetText(TEXT("DOUBLEOFFER"), TEXT("BUY BOTH")),
		GetAssets().FontHandle40);
	BuyBothPriceButton =
		UPG2ControlButtonRhomboidPriceLoader::Create(BuyBothGroup, TEXT("btn_buy_both_price"), FString());
	BuyBothPriceButton->SetColor(PaletteRed);
	BuyBothPriceButton->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { Purchase(GetBothProductId()); });
	RerollButton =
		MakeButton(Frame, TEXT("btn_double_offer_reroll"), FString(), PaletteMidGrey, [this] { OnRerollClicked(); });
	UPG2ControlButtonDiamond* Label = UPG2ControlButtonDiamond::Create(Frame, TEXT("area_text_time"), FString());
	Label->bTouchable = false;
	Label->SetFaceColor(PaletteMidGrey);
	UPG2ControlTimer* Timer = UPG2ControlTimer::Create(Frame, TEXT("area_text_time"), PaletteWhite, true, TBA_Centered,
		static_cast<float>(GetOffers().GetSecondsToDayEnd()));
	Timer->SetTextStyle(LastHours, true, FLinearColor(1.0f, 0.0f, 0.0f));
	Timer->OnTimerFinished.AddWeakLambda(this, [this](UPG2ControlTimer*) { CloseWithDecision(TEXT("Exit")); });
	CloseButton = MakeCross(this, TEXT("area_touch_icon_x"), TEXT("icon_x"), [this] { OnCloseRequested(); });
}

void UPG2PopupDoubleOffer::AddHolidayDecoration()
{
	for (const TCHAR* Area :
		{TEXT("holiday_lights_double_offer_1"), TEXT("holiday_lights_double_offer_2"), TEXT("holiday_decoration_2")})
		MakeImage(Frame, Area);
	HolidayLights::Hang(*this);
	UPG2SnowEffect::Create(Frame);
}

// --- The two boxers

void UPG2PopupDoubleOffer::RefreshOffers()
{
	if (OffersGroup)
		OffersGroup->Destroy();
	OffersGroup = UTWHUDObject::Create(OffersHolder, TEXT("area_background"));
	const TArray<int32> Levels = GetOffers().GetShownLevels();
	const TArray<FString> Today = GetOffers().GetTodayOffers();
	if (Today.Num() > 0)
		Left.Offer = GetOffers().BuildOfferInfo(Today[0], Levels[0]);
	if (Today.Num() > 1)
		Right.Offer = GetOffers().BuildOfferInfo(Today[1], Levels[1]);
	MakeBoxers();
	LeftPriceButton = BuildOfferSide(Left, true);
	RightPriceButton = BuildOfferSide(Right, false);
	const FString Both = GetBothProductId();
	BuyBothPriceButton->SetProductId(Both);
	BuyBothGroup->SetActive(!Both.IsEmpty() && Left.bOffered && Right.bOffered);
	RefreshReroll();
}

FString UPG2PopupDoubleOffer::GetBothProductId() const
{
	return GetOffers().FindPair(Left.Offer.OfferName, Right.Offer.OfferName).PairId;
}

void UPG2PopupDoubleOffer::MakeBoxers()
{
	for (const auto& [Area, Side] : {std::pair(TEXT("metal_boxer"), &Left), std::pair(TEXT("golem_boxer"), &Right)})
		MakeImage(OffersGroup, Area)
			->SetImageIndex(UPG2ControllerDoubleOffer::GetSkinIconAsset(Side->Offer.OfferName), false, true);
	// The texts stand before them. From edge to edge, wherever the group is.
	UPG2ControlRectangle* Shade = UPG2ControlRectangle::Create(OffersGroup, TEXT("area_offer_1"), PaletteBlack);
	Shade->SetVerticalGradient({0.0f, 0.0f, 0.0f, 0.0f}, {0.0f, 0.0f, 0.0f, 0.95f});
	// It is dark already where they begin.
	Shade->SetPosition({-OffersGroup->GetAbsolutePosition().X, 0.7f * Shade->GetPosition().Y});
	Shade->SetSize({Size.X, Size.Y - Shade->GetPosition().Y});
}

UPG2ControlButtonRhomboidPriceLoader* UPG2PopupDoubleOffer::BuildOfferSide(FSide& Side, bool bLeft)
{
	const int32 Number = bLeft ? 1 : 2;
	Side.bOffered = !GetOffers().IsOfferOwned(Side.Offer.OfferName);
	if (!Side.bOffered)
		return nullptr;

	BuildOfferRewards(Side.Offer, bLeft);
	if (Side.Offer.BonusXPPercentage > 0)
		BuildBonusBadge(Side, Number);
	if (GetOffers().IsPairMode())
		return nullptr;
	UPG2ControlButtonRhomboidPriceLoader* Price = UPG2ControlButtonRhomboidPriceLoader::Create(
		OffersGroup, *FString::Printf(TEXT("btn_double_offer_price_%d"), Number), FString());
	Price->SetColor(PaletteRed);
	Price->SetProductId(Side.Offer.ProductId);
	Price->OnReleased.AddWeakLambda(
		this, [this, ProductId = Side.Offer.ProductId](UTWHUDButton*) { Purchase(ProductId); });
	if (Side.Offer.DiscountIndex == 0)
		return Price;
	Price->SetColor(PaletteGold);
	Price->SetCaptionColor(PaletteBlack);
	BuildOldPrice(Side, Number);
	return Price;
}

static FName GetArea(const TCHAR* Area, int32 Number)
{
	return FName(*FString::Printf(TEXT("%s_%d"), Area, Number));
}

void UPG2PopupDoubleOffer::BuildBonusBadge(const FSide& Side, int32 Number)
{
	MakeImage(OffersGroup, GetArea(TEXT("discount_label"), Number));
	MakeText(OffersGroup, GetArea(TEXT("area_text_discount"), Number),
		FString::Printf(TEXT("+%d%%"), Side.Offer.BonusXPPercentage), GetAssets().FontHandle40);
}

void UPG2PopupDoubleOffer::BuildOldPrice(const FSide& Side, int32 Number)
{
	const FString OldProduct = GetOffers().BuildOfferInfo(Side.Offer.OfferName, 0).ProductId;
	const FString Old = GetStore().GetProductDisplayPrice(OldProduct);
	if (Old.IsEmpty() || Old == GetStore().GetProductDisplayPrice(Side.Offer.ProductId))
		return;
	MakeText(OffersGroup, GetArea(TEXT("area_text_price_old"), Number), Old, GetAssets().FontHandle40);
	MakeImage(OffersGroup, GetArea(TEXT("img_nope"), Number))->SetColor({1.0f, 1.0f, 1.0f, 0.8f});
}

void UPG2PopupDoubleOffer::AddRewardRow(int32 Slot, const TCHAR* Picture, int32 Amount)
{
	MakeImage(OffersGroup, *FString::Printf(TEXT("area_reward_icon_%d"), Slot))
		->SetImageIndex(GetAssets().GetImageId(Picture), false, true);
	MakeText(OffersGroup, *FString::Printf(TEXT("area_text_value_of_rewards_%d"), Slot), FString::FromInt(Amount),
		GetAssets().FontHandle52, PaletteWhite, TBA_Right | TBA_Middle);
}

void UPG2PopupDoubleOffer::BuildOfferRewards(const FDoubleOfferInfo& Offer, bool bLeft)
{
	const int32 Number = bLeft ? 1 : 2, Font = GetAssets().FontHandle52;
	int32 Slot = bLeft ? 1 : 4;
	// There is room for three.
	const bool bNoBronze = Offer.Diamonds > 0 && Offer.GoldCards > 0 && Offer.SilverCards > 0;
	for (const auto& [Picture, Amount] : {std::pair(TEXT("IT_hard_currency"), Offer.Diamonds),
			 std::pair(TEXT("IT_icon_carsds_bronze"), bNoBronze ? 0 : Offer.BronzeCards),
			 std::pair(TEXT("IT_icon_carsds_silver"), Offer.SilverCards),
			 std::pair(TEXT("IT_icon_carsds_gold"), Offer.GoldCards)})
	{
		if (Amount > 0)
			AddRewardRow(Slot++, Picture, Amount);
	}
	const FCustomizable* Skin = GetGame().GetControllerItems()->FindItem(Offer.SkinUID);
	const int32 XP = Offer.XP * (Offer.BonusXPPercentage + 100) / 100 + (Skin ? Skin->ExperienceOnPurchase : 0);
	for (const int32 Leaves : {2 * Number - 1, 2 * Number})
		MakeImage(OffersGroup, *FString::Printf(TEXT("icon_prize_leaves_gold_%d"), Leaves));
	MakeText(OffersGroup, bLeft ? TEXT("area_text_boxer_name_offer1") : TEXT("area_text_boxer_name_offer_2"),
		GetGame().GetControllerOnlineSettings()->GetGlossetText(TEXT("SKINS"), Offer.SkinUID), GetAssets().FontHandle72,
		PaletteLightOrange);
	if (Skin && GetGame().GetControllerItems()->GetWithClothes(*Skin).Num() > 1)
		MakeText(OffersGroup, *FString::Printf(TEXT("area_text_set_of_clothes_offer_%d"), Number),
			GetText(TEXT("WELCOMEOFFER"), TEXT("WLK_OFFR_SET")), Font);
	MakeText(OffersGroup, *FString::Printf(TEXT("area_text_xp_points_offer_%d"), Number),
		UPG2OfferBaseWidget::FormatXPText(XP), Font, PalettePaleGold);
}

// --- Others

void UPG2PopupDoubleOffer::RefreshReroll()
{
	FString Caption = TEXT("<icon_retry>") + GetText(TEXT("INGAME"), TEXT("REROLL")) + TEXT(" ");
	const FString Price = GetSetting(TEXT("RerollCost"), TEXT("14"));
	TArray<FString> Words;
	Price.ParseIntoArrayWS(Words);
	RerollCost = !Words.IsEmpty() && Words[0].IsNumeric() ? FCString::Atoi(*Words[0]) : 0;
	RerollCurrency = FCurrencyLook::FindInPrice(Price, ECurrencyType::ECT_Gems);
	UPG2ControllerAds* Ads = GetGame().GetControllerAds();
	if (GetGame().GetControllerOnlineSettings()->GetBool(TEXT("RerollForRV"), Section) && Ads
		&& Ads->CanShowAd(ERVPlacement::ERV_DoubleOfferReroll))
	{
		RerollCurrency = ECurrencyType::ECT_Ad;
		RerollCost = 0;
		Caption += TEXT("<icon_watch_ad_bigger>");
	}
	else
		Caption += FString::FromInt(RerollCost) + FCurrencyLook::Find(RerollCurrency).SmallTag;
	RerollButton->SetCaption(Caption);
	RerollButton->SetActive(GetOffers().CanReroll() && GetGame().GetControllerOffers()->CanBeTaken(Section)
		&& (RerollCost > 0 || RerollCurrency == ECurrencyType::ECT_Ad));
}

void UPG2PopupDoubleOffer::OnRerollClicked()
{
	if (RerollCurrency == ECurrencyType::ECT_Ad)
	{
		SetLocked(true);
		const auto OnWatched = [this](ERVPlacement, bool bRewarded)
		{
			SetLocked(false);
			if (bRewarded)
				Reroll();
		};
		return GetGame().GetControllerAds()->ShowRewardedVideo(
			ERVPlacement::ERV_DoubleOfferReroll, FOnRewardedVideoFinished::CreateWeakLambda(this, OnWatched));
	}
	if (GetHUD().GetPlayerProfileManager()->SpendCurrencyWithEvent(
			RerollCost, RerollCurrency, TEXT("DoubleOffer Reroll")))
		Reroll();
}

void UPG2PopupDoubleOffer::Reroll()
{
	GetOffers().RerollRandomSide();
	RefreshOffers();
	bRerolled = true;
}

// --- Buying

void UPG2PopupDoubleOffer::SetLocked(bool bNewLocked)
{
	bLocked = bNewLocked;
	for (UTWHUDButton* Button :
		{static_cast<UTWHUDButton*>(LeftPriceButton), static_cast<UTWHUDButton*>(RightPriceButton),
			static_cast<UTWHUDButton*>(BuyBothPriceButton), static_cast<UTWHUDButton*>(RerollButton), CloseButton})
	{
		// One that isn't shown can't be pressed either.
		if (Button)
			Button->bInputEnabled = Button->bActive && !bLocked;
	}
}

void UPG2PopupDoubleOffer::Purchase(const FString& ProductId)
{
	if (bLocked || GetStore().IsPurchaseRunning() || !GetStore().ContainsProductId(ProductId))
		return;
	SetLocked(true);
	GetStore().AddPurchaseListener(ProductId, Section);
	GetStore().Trigger(ProductId);
}

void UPG2PopupDoubleOffer::OnPurchaseResult(EStoreResult Result, const FStorePurchase& Purchase, bool bRestored)
{
	SetLocked(false);
	if (!Purchase.ProductId.Contains(TEXT("double_offer")))
		return;
	// The store has given everything by now, and others are on offer tomorrow.
	if (Result == EStoreResult::Restored || bRestored)
		CloseWithDecision(TEXT("Restore"), Purchase.ProductId);
	else if (Result == EStoreResult::Success)
		CloseWithDecision(
			Purchase.ProductId.Contains(TEXT("pack")) ? TEXT("BuyBoth") : TEXT("Buy"), Purchase.ProductId);
	else if (Result == EStoreResult::Cancelled)
		CloseWithDecision(TEXT("Exit"));
}

void UPG2PopupDoubleOffer::OnShow()
{
	GetStore().OnPurchaseResult.RemoveAll(this);
	GetStore().OnPurchaseResult.AddUObject(this, &UPG2PopupDoubleOffer::OnPurchaseResult);
	// What it cost before is known by then.
	GetStore().OnPricesReceived.RemoveAll(this);
	GetStore().OnPricesReceived.AddUObject(this, &UPG2PopupDoubleOffer::RefreshOffers);
	if (!GetProfile().GetDoubleOfferNotice())
		return;
	GetProfile().SetDoubleOfferNotice(false);
	GetProfile().Save();
	// Its button on the map has a sign for it.
	GetOffers().OnOffersChanged.Broadcast();
}

void UPG2PopupDoubleOffer::OnHide()
{
	Super::OnHide();
	GetStore().OnPurchaseResult.RemoveAll(this);
	GetStore().OnPricesReceived.RemoveAll(this);
}

void UPG2PopupDoubleOffer::OnCloseRequested()
{
	if (!bLocked)
		CloseWithDecision(TEXT("Exit"));
}

void UPG2PopupDoubleOffer::CloseWithDecision(const TCHAR* Decision, const FString& ProductId)
{
	const FString OfferId = UPG2ControllerDoubleOffer::ExtractOfferName(ProductId);
	FPG2EventParameters Parameters{
		.Texts = {{TEXT("offerName"), Section}, {TEXT("offerProductId"), ProductId}, {TEXT("decision"), Decision},
			{TEXT("offerId"), OfferId}, {TEXT("where"), Where}}};
	FDoubleOfferInfo Offer = Left.Offer.OfferName == OfferId ? Left.Offer : Right.Offer;
	// Statistics compare offers, whatever the day adds to them.
	Offer.BonusXPPercentage = 0;
	Parameters.Texts.Append(UPG2ControllerOffers::DescribeContents(Offer.GetRewards()));
	PopupReport::Send(GetGame(), TEXT("popup_Offer"), Parameters);
	if (bRerolled)
		PopupReport::Send(GetGame(), TEXT("popup.doubleOfferReroll"),
			{.Texts = {{TEXT("decision"), Decision}, {TEXT("offerId"), OfferId},
				 {TEXT("currency"), FCurrencyLook::Find(RerollCurrency).Word}},
				.Integers = {{TEXT("cost"), RerollCost}}});
	Dismiss();
}
