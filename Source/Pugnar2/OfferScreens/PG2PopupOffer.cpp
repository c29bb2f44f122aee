#include "OfferScreens/PG2PopupOffer.h"

#include "Controls/RewardLook.h"
#include "Fighter/PG2Boost.h"
#include "OfferScreens/PG2ControllerOfferWidgets.h"
#include "Controls/PG2ControlButtonRhomboidPriceLoader.h"
#include "Controls/PG2ControlRectangle.h"
#include "Controls/PG2ControlShadowText.h"
#include "Controls/PG2ControlTimer.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTweenManager.h"
#include "Items/BoostText.h"
#include "Items/PG2ControllerItems.h"
#include "MenuHUD/PG2HUD.h"
#include "Offers/PG2ControllerOffers.h"
#include "Offers/PG2ControllerOffersExtraElements.h"
#include "Offers/PG2PanelBoosts.h"
#include "OfferScreens/PG2OfferBaseWidget.h"
#include "OfferScreens/PG2OfferSale.h"
#include "Shared/FindRow.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"
#include "Store/PG2ControllerStore.h"
#include "Store/PG2ShopItemWidget.h"
#include "Store/PG2StoreUtils.h"

namespace
{
using FFillLayout = void (UPG2HUDAssets::*)(TArray<FLayoutData>&) const;

const TMap<FString, FFillLayout>& GetLayouts()
{
	using A = UPG2HUDAssets;
	static const TMap<FString, FFillLayout> Layouts = {{TEXT("BoostsOffer"), &A::FillLayoutOfferBoostsPack},
		{TEXT("ButcherOffer"), &A::AppendLayoutOfferButcher},
		{TEXT("Fighter002Offer"), &A::AppendLayoutOfferFighter002},
		{TEXT("FightPackOffer"), &A::AppendLayoutOfferFightPack}, {TEXT("InstantOffer"), &A::AppendLayoutOfferWelcome},
		{TEXT("IrishmanOffer"), &A::AppendLayoutOfferBoxerGoldCards},
		{TEXT("JaxStoneOffer"), &A::AppendLayoutOfferJaxStone},
		{TEXT("LordMayWinnerOffer"), &A::AppendLayoutOfferLordMaywinner},
		{TEXT("LotteryNewPrizes"), &A::AppendLayoutOfferLotteryNewPrizes},
		{TEXT("LotteryCardsOffer"), &A::AppendLayoutOfferLotteryPack}, {TEXT("MarloOffer"), &A::AppendLayoutOfferMarlo},
		{TEXT("MasaruOffer"), &A::AppendLayoutOfferMasaru}, {TEXT("NoAdsOffer"), &A::AppendLayoutOfferNoAds},
		{TEXT("TripleOffer"), &A::AppendLayoutOfferTriple}, {TEXT("WelcomeOffer"), &A::AppendLayoutOfferWelcome}};
	return Layouts;
}

const FFillLayout* FindLayout(const FString& OfferName)
{
	return GetLayouts().Find(UPG2ControllerOfferWidgets::GetLookName(OfferName));
}

/** What the areas of the layouts hold: a text of the offer's look, or always the same one, or a kind of reward. */
struct FAreaRow
{
	const TCHAR* Areas;
	const TCHAR* Text = nullptr;
	const TCHAR* Reward = nullptr;
};
constexpr const TCHAR* BoxerNames = TEXT("Names");
constexpr FAreaRow AreaRows[] = {
	{TEXT("jax_stone_set|fighter_002_set"), TEXT("POPUPS/SET_BONUS")},
	{TEXT("big_butcher|text_irishman|text_lord_maywinner|text_marlo_varela|text_masaru|text_jax_stone|text_fighter_002|"
		  "boxer_names"),
		BoxerNames},
	{TEXT("text_fight_pack|get_boosts|win_more_rewards|text_header|need_some_help|remove_ads"),
		TEXT("NameTextBlockRef")},
	{TEXT("text_new_prizes"), TEXT("POPUPS/NEW_PRIZES")},
	{TEXT("text_description"), TEXT("POPUPS/LOTTERY_NEW_PRIZES_DESC")},
	{TEXT("boxer_name"), TEXT("BoxerNameFrameRef")},
	{TEXT("set_bonus"), TEXT("POPUPS/SET_BONUS")},
	{TEXT("new_ability"), TEXT("DescriptionLine1TextBlockRef")},
	{TEXT("text_smashing|faster_health"), TEXT("DescriptionLine2TextBlockRef")},
	{TEXT("opponents_faces"), TEXT("DescriptionLine3TextBlockRef")},
	{TEXT("like_never_before|regeneration_speed"), TEXT("DescriptionLine4TextBlockRef")},
	{TEXT("set_of_clothes"), TEXT("DiscriptionFrameTextBlockRef")},
	{TEXT("text_bottom|reward_description|come_back_later|get_lottery_cards"), TEXT("DescTextBlockRef")},
	{TEXT("rewards_1|rewards_hc|hc_reward"), nullptr, TEXT("Diamonds")},
	{TEXT("rewards_sc"), nullptr, TEXT("Coins")},
	{TEXT("rewards_2"), nullptr, TEXT("GoldTicket|Coins")},
	{TEXT("cards_offer"), nullptr, TEXT("GoldTicket|SilverTicket|BronzeTicket")},
	{TEXT("area_reward_1"), nullptr, TEXT("GoldTicket")},
	{TEXT("area_reward_2"), nullptr, TEXT("SilverTicket")},
	{TEXT("area_reward_3"), nullptr, TEXT("BronzeTicket")},
};

/** Areas with a picture that every offer has. */
constexpr std::pair<const TCHAR*, const TCHAR*> Pictures[] = {
	{TEXT("area_no_ads_ribbon_icon"), TEXT("IT_no_ads_ribbon")}, {TEXT("area_pugnar_2_logo"), TEXT("IT_pugnar_2_logo")},
	{TEXT("area_50percent"), TEXT("IT_img_50percent")}, {TEXT("area_set_stats_line"), TEXT("IT_offer_stats_line_2")}};

bool IsOneOf(const FString& Area, const TCHAR* Names)
{
	TArray<FString> Parts;
	FString(Names).ParseIntoArray(Parts, TEXT("|"));
	return Parts.ContainsByPredicate(
		[&Area](const FString& Part) { return Area.EndsWith(Part) || Area.Contains(Part + TEXT("_")); });
}
}

bool UPG2PopupOffer::HasLayout(const FString& OfferName)
{
	return FindLayout(OfferName) != nullptr;
}

UPG2PopupOffer* UPG2PopupOffer::Create(UTWHUDObject* Parent, const FOfferRequest& Request)
{
	if (!HasLayout(Request.Offer))
		return nullptr;
	UPG2PopupOffer* Popup = NewObject<UPG2PopupOffer>();
	Popup->Init(Parent, Request);
	return Popup;
}

void UPG2PopupOffer::Init(UTWHUDObject* NewParent, const FOfferRequest& Request)
{
	Super::Init(NewParent);
	UPG2GameInstance* Game = Owner->GetGameInstance<UPG2GameInstance>();
	Look = Game->GetControllerOfferWidgets()->GetOfferLook(Request.Offer);
	Game->GetControllerOffers()->StartOffer(Request.Offer);
	Sale = UPG2OfferSale::Create(Game, Request.Offer, ESearchCase::IgnoreCase);
	Sale->ExitDecision = TEXT("ExitBuy");
	Sale->Place = Request.Place;
	Sale->OnChanged.AddUObject(this, &UPG2PopupOffer::RefreshAdState);
	Sale->OnSold.AddUObject(this, &UPG2PopupOffer::CloseWithDecision);
	OnOfferClosed = Request.OnClosed;
	(UPG2HUDAssets::Get()->**FindLayout(Request.Offer))(LayoutsArray);
	KeepTogether();
	SetSize(Owner->GetScreenSize());
	bWantsTick = true;
	// Not every offer has a picture behind it.
	UPG2ControlRectangle::Create(this, NAME_None, PaletteBlack.CopyWithNewOpacity(0.92f))->SetSize(Size);
	UTWHUDImage* Background =
		UTWHUDImage::Create(this, NAME_None, UPG2HUDAssets::Get()->GetImageId(Look->Pictures.FindRef(TEXT("BGImage"))));
	Background->SetSize(Size);
	// What stands first lies in front.
	for (int32 Index = LayoutsArray.Num() - 1; Index >= 0; --Index)
		MakeArea(FLayoutData(LayoutsArray[Index]));
	CreateButtons();
	RefreshAdState();
}

void UPG2PopupOffer::MakeArea(const FLayoutData& Area)
{
	using T = UPG2PopupOffer;
	struct FKind
	{
		const TCHAR* Names;
		/** Without it nothing is there. */
		void (T::*Make)(const FName& Area) = nullptr;
	};
	static constexpr FKind Kinds[] = {
		// It has been drawn, over the whole screen.
		{TEXT("*_offer_background")},
		// They come last.
		{TEXT("btn_*")},
		{TEXT("img_nope*")},
		{TEXT("icon_x")},
		// The rewards have their pictures within the text.
		{TEXT("*value_of_rewards*")},
		{TEXT("area_stats_line*"), &T::MakeStatArea},
		{TEXT("area_icon_stats*"), &T::MakeStatArea},
		{TEXT("area_text_stats_bonus*"), &T::MakeStatArea},
		{TEXT("*stats_plus_small*"), &T::MakeStatArea},
		{TEXT("area_*boost_*"), &T::MakeBoostArea},
		{TEXT("area_lord_maywinner_rewards_offer"), &T::MakeGarments},
		{TEXT("area_lord_offer"), &T::MakeBoxer},
		{TEXT("area_no_ads_icon"), &T::MakeBoxer},
		{TEXT("marlo_boxer"), &T::MakeBoxer},
		{TEXT("santa_devil_chief"), &T::MakeBoxers},
		{TEXT("img_boxer_pose"), &T::MakeBoxers},
		// Two offers share a layout, which has a place for either one's boxer.
		{TEXT("*_pose")},
	};
	const FString Name = Area.Name.ToString();
	// His layout has a place for it, but his offer doesn't speak of the set's bonus.
	if (Sale->GetOfferName() == TEXT("ButcherOffer")
		&& (Name.EndsWith(TEXT("_set")) || Name.EndsWith(TEXT("set_bonus"))))
		return;
	for (const FKind& Kind : Kinds)
	{
		if (Name.MatchesWildcard(Kind.Names))
			return Kind.Make ? (this->*Kind.Make)(Area.Name) : void();
	}
	if (const auto* Picture = FindRow(Pictures, &std::pair<const TCHAR*, const TCHAR*>::first, Name))
		UTWHUDImage::Create(this, Area.Name, UPG2HUDAssets::Get()->GetImageId(Picture->second));
	else if (Area.ImageId > 0)
		UTWHUDImage::Create(this, Area.Name);
	else
		MakeText(Area.Name);
}

void UPG2PopupOffer::MakeText(const FName& Area)
{
	const FString Text = GetAreaText(Area.ToString());
	const bool bGold = Area == TEXT("area_text_bottom") || Area == TEXT("area_text_get_lottery_cards");
	if (!Text.IsEmpty())
		UPG2ControlShadowText::Create(
			this, Area, Text, UPG2HUDAssets::Get()->FontHandle72, TBA_Centered, bGold ? PaletteOchre : PaletteWhite)
			->SetWordWrap(true);
}

void UPG2PopupOffer::MakeBoxer(const FName& Area)
{
	UTWHUDImage* Boxer =
		UTWHUDImage::Create(this, Area, UPG2HUDAssets::Get()->GetImageId(Look->Pictures.FindRef(TEXT("AlterImage"))));
	// This layout only says that he stands in the middle.
	if (Area != TEXT("area_lord_offer"))
		return;
	Boxer->SetSize(FVector2D(0.65f, 0.84f) * Size.Y);
	Boxer->SetPosition((Size - Boxer->GetSize()) * 0.5f);
}

void UPG2PopupOffer::MakeBoxers(const FName& Area)
{
	const TArray<const FCustomizable*>& Boxers = Sale->GetBoxers();
	const UTWHUDObject* Room = UTWHUDObject::Create(this, Area);
	const float Width = Room->GetSize().X / static_cast<float>(FMath::Max(Boxers.Num(), 1));
	for (int32 Index = 0; Index < Boxers.Num(); ++Index)
	{
		UTWHUDImage* Boxer = UTWHUDImage::Create(
			this, NAME_None, UPG2HUDAssets::Get()->GetImageId(UPG2ShopItemWidget::FindBoxerPicture(*Boxers[Index])));
		constexpr float Share = 0.9f;
		Boxer->SetSize(Boxer->GetSize() * (Width * Share / Boxer->GetSize().X));
		Boxer->AlignTo(
			Room, {(static_cast<float>(Index) + 0.5f) / static_cast<float>(Boxers.Num()), 0.5f}, {0.5f, 0.5f});
	}
}

void UPG2PopupOffer::MakeBoostArea(const FName& Area)
{
	const FString Name = Area.ToString();
	const UPG2GameInstance* Game = Owner->GetGameInstance<UPG2GameInstance>();
	for (const TCHAR* Light : {TEXT("boost_inner_glow"), TEXT("boost_lighting_bg")})
	{
		if (Name.Contains(Light))
			UTWHUDImage::Create(this, Area, UPG2HUDAssets::Get()->GetImageId(FString(TEXT("IT_")) + Light));
	}
	const int32 Index = FCString::Atoi(*Name.Right(1)) - 1;
	const TArray<FString> Boosts = Sale->GetRewards().FilterByPredicate(
		[](const FString& Reward) { return PG2StoreUtils::ParseRewardType(Reward) == EPG2RewardType::Boost; });
	FString Kind, Amount;
	if (Boosts.IsValidIndex(Index))
		Boosts[Index].Split(TEXT(" "), &Kind, &Amount);
	const FBoost* Boost = Game->GetControllerItems()->FindBoostByUID(Kind);
	if (!Boost)
		return;
	if (Name.StartsWith(TEXT("area_boost_icon")))
		UTWHUDImage::Create(this, Area, UPG2PanelBoosts::GetBoostIconAsset(Boost->IconID));
	else if (Name.StartsWith(TEXT("area_reward_boost")))
		UTWHUDTextBox::Create(
			this, Area, Amount, {.Font = UPG2HUDAssets::Get()->FontHandle52, .Alignment = TBA_Centered});
	else if (Name.StartsWith(TEXT("area_text_boost")))
		UTWHUDTextBox::Create(this, Area, FillIn(Game->GetControllerItems()->GetBoostDisplayName(*Boost), *Boost),
			{.Font = UPG2HUDAssets::Get()->FontHandle52, .bWraps = true, .Alignment = TBA_Centered});
}

FString UPG2PopupOffer::GetRewardText(const TCHAR* Kinds) const
{
	TArray<FString> Parts, Texts;
	FString(Kinds).ParseIntoArray(Parts, TEXT("|"));
	for (const FString& Kind : Parts)
	{
		for (const FString& Reward : Sale->GetRewards())
		{
			const FRewardLook Shown = FRewardLook::Find(Reward);
			if (Shown.Type == PG2StoreUtils::ParseRewardType(Kind + TEXT(" 1")))
				Texts.Add(Shown.Amount + TEXT(" ") + Shown.Tag);
		}
	}
	return FString::Join(Texts, TEXT(" "));
}

FString UPG2PopupOffer::GetAreaText(const FString& Area) const
{
	if (const FString* Own = Look->Texts.Find(Area))
		return UPG2OfferBaseWidget::GetLookText(*Own, *Sale);
	for (const TCHAR* Name : {TEXT("XIA"), TEXT("ZHIANSHI"), TEXT("ZHOU")})
	{
		if (Area.EndsWith(FString(TEXT("_")) + Name))
			return Name;
	}
	const FBoost* Ability = Sale->GetAbility();
	if (Ability && Area.EndsWith(TEXT("reward_description")))
		return DescribeBoost(*Ability, *Owner->GetGameInstance<UPG2GameInstance>()->GetControllerOnlineSettings());
	if (Area.EndsWith(TEXT("all_stats")))
		return UPG2OfferBaseWidget::GetLookText(TEXT("CAREER/ALL_STATS+"), *Sale);
	if (Area.Contains(TEXT("xp_point")))
		return UPG2OfferBaseWidget::FormatXPText(Sale->GetTotalXP());
	for (const FAreaRow& Row : AreaRows)
	{
		if (!IsOneOf(Area, Row.Areas))
			continue;
		if (Row.Reward)
			return GetRewardText(Row.Reward);
		if (Row.Text == BoxerNames)
			return Sale->GetBoxerNames();
		const FString* Text = Look->Texts.Find(Row.Text);
		return UPG2OfferBaseWidget::GetLookText(Text ? *Text : FString(Row.Text), *Sale);
	}
	return FString();
}

void UPG2PopupOffer::CreateButtons()
{
	const FName VisitArea(TEXT("btn_visit_lottery"));
	if (LayoutsArray.ContainsByPredicate([&](const FLayoutData& Area) { return Area.Name == VisitArea; }))
	{
		const FString Caption = GetText(TEXT("POPUPS"), TEXT("VISIT_LOTTERY"));
		UPG2ControlButtonRhomboid* VisitButton = UPG2ControlButtonRhomboid::Create(this, VisitArea, Caption);
		VisitButton->SetColor(PaletteRed);
		VisitButton->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { VisitLottery(); });
	}
	const EOfferPaymentScheme Scheme = Sale->GetPaymentScheme();
	const bool bBoth = Scheme == EOfferPaymentScheme::IAPRV;
	if (bBoth || Scheme == EOfferPaymentScheme::IAP)
	{
		BuyButton = UPG2ControlButtonRhomboidPriceLoader::Create(
			this, bBoth ? TEXT("btn_buy_adoffer") : TEXT("btn_buy"), FString());
		BuyButton->SetColor(PaletteRed);
		BuyButton->SetProductId(Sale->GetProductId());
		BuyButton->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { Sale->Buy(); });
		ShowDiscount();
	}
	if (bBoth || Scheme == EOfferPaymentScheme::RV)
	{
		WatchAdButton =
			UPG2ControlButtonRhomboid::Create(this, bBoth ? TEXT("btn_watch_ad") : TEXT("btn_watch_ad_2"), FString());
		WatchAdButton->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { Sale->WatchVideo(); });
		TimerText =
			UPG2ControlTimer::Create(this, bBoth ? TEXT("area_text_timer_adoffer") : TEXT("area_text_timer_adoffer_2"),
				PaletteWhite, true, TBA_Centered, 0.0f);
		// The videos count from the start again.
		TimerText->OnTimerFinished.AddWeakLambda(this, [this](UPG2ControlTimer*) { OnCloseRequested(); });
	}
	if (bBoth)
		UTWHUDTextBox::Create(this, TEXT("area_text_or"), GetText(TEXT("POPUPS"), TEXT("OR")),
			{.Font = UPG2HUDAssets::Get()->FontHandle52, .Alignment = TBA_Centered});
	UTWHUDButton* CloseButton = UTWHUDButton::Create(this, TEXT("area_touch_icon_x"));
	UTWHUDImage::Create(CloseButton, TEXT("icon_x"), UPG2HUDAssets::Get()->GetImageId(TEXT("IT_icon_x")));
	CloseButton->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { OnCloseRequested(); });
	BusyOverlay = UPG2ControlRectangle::Create(this, NAME_None, FLinearColor(0.0f, 0.0f, 0.0f, 0.5f));
	BusyOverlay->SetSize(Size);
	BusyOverlay->bTouchable = true;
}

void UPG2PopupOffer::ShowDiscount()
{
	constexpr float Larger = 1.3f, TurnSeconds = 8.0f;
	const UPG2ControllerOffersExtraElements* Discounts =
		Owner->GetGameInstance<UPG2GameInstance>()->GetControllerOffersExtraElements();
	FString Group;
	if (!Discounts || !Discounts->FindDiscountGroup(Sale->GetOfferName(), Group))
		return;
	const int32 Percent = Discounts->GetPriceReductionPercentage(Sale->GetOfferName(), Group);
	if (Percent < 1)
		return;
	BuyButton->OnPriceLoaded.AddWeakLambda(this, [this, Percent] { ShowOldPrice(Percent); });
	if (!Discounts->IsBadgeEnabled())
		return;
	BuyButton->bUseRenderTransform = true;
	BuyButton->Scale = FVector2D(Larger);
	UTWHUDImage* Ring = UTWHUDImage::Create(this, NAME_None, UPG2HUDAssets::Get()->GetImageId(TEXT("IT_light_round")));
	Ring->SetSize(FVector2D(BuyButton->GetSize().Y * 1.6f));
	Ring->SetColor(PaletteGold);
	Ring->AlignTo(BuyButton, {1.0f, 0.5f}, {0.0f, 0.5f});
	// Beside a button for videos there may be no room left.
	if (Ring->GetPosition().X + Ring->GetSize().X > Size.X)
		Ring->AlignTo(BuyButton, {0.0f, 0.0f}, {0.5f, 0.75f});
	Ring->bUseRenderTransform = true;
	Owner->TweenManager->AddOrReplaceTween(Ring, TEXT("Discount"), &Ring->Angle, 0.0f, 360.0f,
		{.Duration = TurnSeconds, .LoopMode = TweenLoopMode_Repeat});
	UTWHUDTextBox* Text = UTWHUDTextBox::Create(this, NAME_None, FString::Printf(TEXT("-%d%%"), Percent),
		{.Font = UPG2HUDAssets::Get()->FontHandle52, .Alignment = TBA_Centered});
	Text->SetSize(Ring->GetSize());
	Text->SetPosition(Ring->GetPosition());
}

void UPG2PopupOffer::ShowOldPrice(int32 Percent)
{
	const FString Price =
		Owner->GetGameInstance<UPG2GameInstance>()->GetControllerStore()->GetProductDisplayPrice(Sale->GetProductId());
	UTWHUDTextBox* OldPrice = UTWHUDTextBox::Create(this, TEXT("area_text_price_old"),
		UPG2ControllerOffersExtraElements::GetPriceBeforeDiscount(Price, Percent),
		{.Font = UPG2HUDAssets::Get()->FontHandle52});
	// The videos have their button there.
	if (WatchAdButton)
		OldPrice->AlignTo(BuyButton, {0.5f, 0.0f}, {0.5f, 1.0f});
	else
		OldPrice->SetPositionX(OldPrice->GetPosition().X - (BuyButton->Scale.X - 1.0f) * 0.5f * BuyButton->GetSize().X);
	UTWHUDImage::Create(this, TEXT("img_nope"))->AlignTo(OldPrice, {0.5f, 0.5f}, {0.5f, 0.5f});
}

void UPG2PopupOffer::RefreshAdState()
{
	constexpr float Faint = 0.25f;
	BusyOverlay->SetActive(IsBusy());
	if (!WatchAdButton)
		return;
	WatchAdButton->Alpha = Sale->CanWatchVideo() ? 1.0f : Faint;
	WatchAdButton->SetCaption(
		FString::Printf(TEXT("<icon_watch_ad_bigger> %d / %d"), Sale->GetAdCounter(), Sale->GetMaxAds()));
	TimerText->SetActive(Sale->GetAdCounter() > 0);
	if (Sale->GetAdCounter() > 0)
		TimerText->SetTime(static_cast<int32>(Sale->GetSecondsUntilReset()));
}

void UPG2PopupOffer::Tick(float DeltaSeconds)
{
	Super::Tick(DeltaSeconds);
	RefreshCountdown -= DeltaSeconds;
	if (RefreshCountdown > 0.0f)
		return;
	RefreshCountdown = 1.0f;
	RefreshAdState();
}

bool UPG2PopupOffer::IsBusy() const
{
	return Sale->IsBusy();
}

void UPG2PopupOffer::OnCloseRequested()
{
	if (!IsBusy())
		CloseWithDecision(Sale->ExitDecision);
}

void UPG2PopupOffer::VisitLottery()
{
	OnCloseRequested();
	CastChecked<APG2HUD>(Owner)->GetNavigation()->OpenPanel(TEXT("lottery"));
}

void UPG2PopupOffer::CloseWithDecision(const TCHAR* Decision)
{
	Sale->OnSold.RemoveAll(this);
	Sale->ReportDecision(Decision);
	// Whoever waits for it may close what lies behind it.
	const FSimpleDelegate Closed = std::exchange(OnOfferClosed, {});
	Dismiss();
	Closed.ExecuteIfBound();
}

void UPG2PopupOffer::OnPopupClosed()
{
	std::exchange(OnOfferClosed, {}).ExecuteIfBound();
}

void UPG2PopupOffer::SetPopupActive(bool bNewActive)
{
	Super::SetPopupActive(bNewActive);
	CastChecked<APG2HUD>(Owner)->GetNavigation()->SetTopBarShown(!bNewActive);
}
