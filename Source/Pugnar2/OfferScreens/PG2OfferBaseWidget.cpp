#include "OfferScreens/PG2OfferBaseWidget.h"

#include "Fighter/PG2Boost.h"
#include "Controls/RewardLook.h"
#include "Game/PG2GameInstance.h"
#include "Items/BoostText.h"
#include "Items/PG2ControllerItems.h"
#include "Menu/PG2ControllerArenasIntroduction.h"
#include "OfferScreens/PG2ArenaIntroductionBadgeWidget.h"
#include "OfferScreens/PG2NoAdsBadgeWidget.h"
#include "Offers/PG2ControllerOffers.h"
#include "OfferScreens/PG2BonusesFrameWidget.h"
#include "OfferScreens/PG2BuyButtonWithDiscount.h"
#include "OfferScreens/PG2OfferBoxerSingleWidget.h"
#include "OfferScreens/PG2OfferSale.h"
#include "Popups/PG2PopupController.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Store/PG2ControllerShopInventory.h"
#include "Store/PG2ShopItemWidget.h"
#include "Store/PG2StoreUtils.h"
#include "UI/Widgets/GridPanel.h"
#include "UI/Widgets/SizeBox.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2ControlButtonRhomboidPriceLoaderWidget.h"
#include "UMG/Common/PG2OfferTimerWidget.h"
#include "UMG/Common/PG2StatImageWidget.h"
#include "UMG/Common/PG2ControlTimerWidget.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/PG2RhomboidButtonWithIconWidget.h"
#include "UMG/Common/WidgetHelpers.h"

namespace
{
/** Condition without end is counted in hours, but nobody plans by them. */
FString DescribeAmount(const FRewardLook& Look)
{
	constexpr int32 Day = 24;
	if (Look.Type != EPG2RewardType::UnlimitedEnergy)
		return Look.Amount;
	const int32 Number = FCString::Atoi(*Look.Amount);
	return Number > Day ? GetCountedText(TEXT("STORE"), TEXT("X_DAYS"), Number / Day)
						: GetCountedText(TEXT("STORE"), TEXT("X_HOURS"), Number);
}
}

FString UPG2OfferBaseWidget::FormatXPText(int32 Amount)
{
	constexpr int32 Thousand = 1000;
	return Amount < Thousand ? FString::Printf(TEXT("+%d XP"), Amount)
							 : FString::Printf(TEXT("+%d,%03d XP"), Amount / Thousand, Amount % Thousand);
}

FString UPG2OfferBaseWidget::GetLookText(const FString& Text, const UPG2OfferSale& Sale)
{
	FString Table, Key;
	if (!Text.Split(TEXT("/"), &Table, &Key))
		return FString();
	if (Key.RemoveFromEnd(TEXT("+")))
		return GetText(Table, Key) + FString::Printf(TEXT(" +%d"), Sale.GetBonusOnAllStats());
	if (!Key.EndsWith(TEXT(":")))
		return GetText(Table, Key);
	const FString Label = GetText(Table, Key.LeftChop(1)), Name = Sale.GetBoxerNames();
	return Name.IsEmpty() ? Label : Label + TEXT(": ") + Name;
}

void UPG2OfferBaseWidget::SetupOffer(const FOfferRequest& Request)
{
	OfferId = Request.Offer;
	OnClosed = Request.OnClosed;
	Place = Request.Place;
	bClosableByBack = true;
	GetPG2GameInstance()->GetControllerOffers()->StartOffer(Request.Offer);
	Sale = UPG2OfferSale::Create(GetPG2GameInstance(), Request.Offer);
	Sale->Place = Request.Place;
	Sale->OnChanged.AddUObject(this, &UPG2OfferBaseWidget::UpdateButtons);
	Sale->OnSold.AddUObject(this, &UPG2OfferBaseWidget::CloseOffer);

	ShowBoxers();
	for (const auto& [Block, Text] : Texts)
		ShowText(Block, GetLookText(Text, *Sale));
	for (const auto& [Image, Picture] : Pictures)
		ShowPicture(Image, Picture.Replace(TEXT("<deck>"), *GetBestDeck().ToLower()));
	ShowClothes();
	ShowItemStats();
	ShowRewards();
	ShowTimeLeft();
	BindButtons();
	UpdateButtons();
}

FString UPG2OfferBaseWidget::GetBestDeck() const
{
	for (const EPG2RewardType Cards :
		{EPG2RewardType::GoldTicket, EPG2RewardType::SilverTicket, EPG2RewardType::BronzeTicket})
	{
		const auto IsOfDeck = [Cards](const FString& Reward)
		{ return PG2StoreUtils::ParseRewardType(Reward) == Cards; };
		if (Sale->GetRewards().ContainsByPredicate(IsOfDeck))
			return PG2StoreUtils::GetCardDeck(Cards);
	}
	return TEXT("GOLD");
}

void UPG2OfferBaseWidget::ShowTimeLeft()
{
	const int64 Seconds = Sale->GetSecondsLeft();
	WidgetHelpers::Show(LimitedOfferTimerRef, Seconds > 0);
	if (!LimitedOfferTimerRef || Seconds < 1)
		return;
	LimitedOfferTimerRef->OnOfferTimerFinished.AddWeakLambda(this, [this] { CloseOffer(TEXT("Exit")); });
	LimitedOfferTimerRef->SetOfferTimer(
		GetPG2GameInstance()->GetControllerOffers()->GetRules(Sale->GetOfferName()).Variant);
}

void UPG2OfferBaseWidget::ShowText(const FString& BlockName, const FString& Text) const
{
	UPG2TextBlock* Block = Cast<UPG2TextBlock>(GetWidgetFromName(*BlockName));
	WidgetHelpers::Show(Block, !Text.IsEmpty());
	WidgetHelpers::SetText(Block, Text);
}

void UPG2OfferBaseWidget::ShowPicture(const FString& ImageName, const FString& Picture) const
{
	UPG2Image* Image = Cast<UPG2Image>(GetWidgetFromName(*ImageName));
	WidgetHelpers::Show(Image, !Picture.IsEmpty());
	if (Image && !Picture.IsEmpty())
		Image->ShowAtlasItem(Picture);
}

// --- What is in it

void UPG2OfferBaseWidget::ShowBoxers() const
{
	const TArray<const FCustomizable*>& Boxers = Sale->GetBoxers();
	const TArray<UWidget*> Places = BoxersBoxRef ? BoxersBoxRef->GetAllChildren() : TArray<UWidget*>();
	for (int32 Index = 0; Index < Places.Num(); ++Index)
	{
		WidgetHelpers::Show(Places[Index], Boxers.IsValidIndex(Index));
		if (Boxers.IsValidIndex(Index))
			CastChecked<UPG2OfferBoxerSingleWidget>(Places[Index])->SetBoxer(*Boxers[Index]);
	}
	if (Boxers.Num() == 1)
		ShowText(TEXT("NameTextBlockRef"), Sale->GetBoxerNames());
	if (const FBoost* Ability = Sale->GetAbility())
		ShowAbility(*Ability);
}

void UPG2OfferBaseWidget::ShowAbility(const FBoost& Boost) const
{
	const UPG2ControllerOnlineSettings& Settings = *GetPG2GameInstance()->GetControllerOnlineSettings();
	ShowText(TEXT("DescriptionLine1TextBlockRef"), GetText(TEXT("POPUPS"), TEXT("SPECIAL_ABILITY")));
	ShowText(
		TEXT("DescriptionLine2TextBlockRef"), GetPG2GameInstance()->GetControllerItems()->GetBoostDisplayName(Boost));
	ShowText(TEXT("DescriptionLine3TextBlockRef"), DescribeBoost(Boost, Settings));
}

void UPG2OfferBaseWidget::ShowClothes() const
{
	constexpr int32 RowLength = 3;
	constexpr float RowHeight = 220.0f;
	const UPG2ControllerShopInventory* Shop = GetPG2GameInstance()->GetControllerShopInventory();
	const TArray<const FCustomizable*>& Clothes = Sale->GetClothes();
	WidgetHelpers::Show(ItemsSizeBoxRef, !Clothes.IsEmpty());
	if (!ItemsSizeBoxRef || !ItemsGridRef || !Shop)
		return;
	ItemsSizeBoxRef->SetHeightOverride(RowHeight * FMath::DivideAndRoundUp(Clothes.Num(), RowLength));
	for (int32 Index = 0; Index < Clothes.Num(); ++Index)
	{
		UPG2ShopItemWidget* Card = CreateWidget<UPG2ShopItemWidget>(GetPG2GameInstance());
		Card->Setup(EShopItemMode::Reward, Shop->GetItemShopInfo(Clothes[Index]->ItemUID));
		ItemsGridRef->AddChildToGrid(Card, Index / RowLength, Index % RowLength)->SetPadding(FMargin(4.0f));
	}
}

TArray<TPair<EFighterStat, int32>> UPG2OfferBaseWidget::GetItemStats() const
{
	using Items = UPG2ControllerItems;
	const UPG2ControllerOffers* Offers = GetPG2GameInstance()->GetControllerOffers();
	const FStoreOfferInfo* Offer = Offers->FindOffer(Sale->GetOfferName());
	const Items::FItemList Things = Offer ? Offers->GetOfferItems(*Offer) : Items::FItemList();
	TArray<TPair<EFighterStat, int32>> Shown;
	if (Stats == EOfferStats::Pieces)
	{
		for (const ECustomizableAppearanceType Place : {ECustomizableAppearanceType::ECAT_Gloves,
				 ECustomizableAppearanceType::ECAT_Pants, ECustomizableAppearanceType::ECAT_Boots})
			Shown.Add({Items::GetBonusStat(Place, Things), Items::GetBonusStatValue(Place, Things)});
		Shown.Add({Items::GetSetBonusStat(Things), Items::GetSetBonusValue(Things)});
	}
	for (int32 Index = TrainedStatCount - 1; Stats == EOfferStats::Totals && Index >= 0; --Index)
	{
		const EFighterStat Stat = static_cast<EFighterStat>(Index);
		if (const int32 Bonus = Items::GetTotalBonus(Stat, Things); Bonus > 0)
			Shown.Add({Stat, Bonus});
	}
	return Shown;
}

void UPG2OfferBaseWidget::ShowItemStats() const
{
	constexpr int32 SetPlace = 3;
	const TArray<TPair<EFighterStat, int32>> Shown = GetItemStats();
	const auto IsShown = [&Shown](int32 Index) { return Shown.IsValidIndex(Index) && Shown[Index].Value > 0; };
	int32 Index = 0;
	for (UWidget* Child : StatWidgetHorizontalBox ? StatWidgetHorizontalBox->GetAllChildren() : TArray<UWidget*>())
	{
		UPG2StatImageWidget* Widget = Cast<UPG2StatImageWidget>(Child);
		if (!Widget)
			continue;
		WidgetHelpers::Show(Widget, IsShown(Index));
		if (IsShown(Index))
			Widget->SetStat(Shown[Index].Key, Shown[Index].Value);
		++Index;
	}
	ShowText(TEXT("StatBonusTextBlockRef"),
		Stats == EOfferStats::Pieces && IsShown(SetPlace) ? GetText(TEXT("POPUPS"), TEXT("SET_BONUS")) : FString());
}

void UPG2OfferBaseWidget::ShowRewards() const
{
	// What needs a name beside its picture has rows of its own.
	TArray<FString> Counted, Named;
	for (const FString& Reward : Sale->GetRewards())
	{
		const FRewardLook Look = FRewardLook::Find(Reward);
		if (Look.Type == EPG2RewardType::Boost || Look.Type == EPG2RewardType::UnlimitedEnergy)
			Named.Add(DescribeAmount(Look) + TEXT("^") + Look.Icon + TEXT("^") + Look.Title);
		else if (Look.Type != EPG2RewardType::XP)
			Counted.Add(DescribeAmount(Look) + TEXT("^") + Look.Icon);
	}
	TArray<FRowContentStruct> Rows;
	for (const TArray<FString>* Things : {&Counted, &Named})
	{
		const int32 RowCount = FMath::DivideAndRoundUp(Things->Num(), RewardsPerRow);
		for (int32 Index = 0; Index < Things->Num(); ++Index)
		{
			if (Index % FMath::DivideAndRoundUp(Things->Num(), RowCount) == 0)
				Rows.AddDefaulted();
			Rows.Last().RowContent.Add((*Things)[Index]);
		}
	}
	if (const int32 XP = Sale->GetTotalXP(); XP > 0)
		Rows.AddDefaulted_GetRef().RowContent.Add(FormatXPText(XP));
	if (BonusFrameWidgetRef)
		BonusFrameWidgetRef->Setup(Rows);
	WidgetHelpers::Show(BonusFrameWidgetRef, !Rows.IsEmpty());
}

// --- Buttons

void UPG2OfferBaseWidget::BindButtons()
{
	const EOfferPaymentScheme Scheme = Sale->GetPaymentScheme();
	const bool bMoney = Scheme == EOfferPaymentScheme::IAP || Scheme == EOfferPaymentScheme::IAPRV;
	const bool bVideos = Sale->IsForVideos();
	WidgetHelpers::Show(DiscountWidget, bMoney);
	WidgetHelpers::Show(NoAdsBadgeRef, bMoney && !GetPG2GameInstance()->GetPlayerProfile()->AreAdsRemoved());
	WidgetHelpers::Show(ArenaIntroductionBadgeWidgetRef,
		bMoney && GetPG2GameInstance()->GetControllerArenasIntroduction()->IsBadgeShownForOffer(OfferId));
	WidgetHelpers::Show(WatchAdButtonRef, bVideos);
	WidgetHelpers::Show(OrTextRef, bMoney && bVideos);
	WidgetHelpers::SetText(OrTextRef, GetText(TEXT("POPUPS"), TEXT("OR")));
	OnClick(CloseButtonRef, &UPG2OfferBaseWidget::OnCloseButtonPressed);
	OnClick(WatchAdButtonRef, &UPG2OfferBaseWidget::OnWatchAdButtonReleased);
	if (const auto* Videos = Cast<UPG2RhomboidButtonWithIconWidget>(WatchAdButtonRef))
		Videos->IconImageRef->ShowAtlasItem(TEXT("IT_icon_watch_ad"));
	if (!DiscountWidget || !DiscountWidget->BuyButtonRef)
		return;
	OnClick(DiscountWidget->BuyButtonRef, &UPG2OfferBaseWidget::OnBuyButtonReleased);
	if (bMoney)
		DiscountWidget->SetupDiscount(Sale->GetOfferName(), Sale->GetProductId());
}

void UPG2OfferBaseWidget::UpdateButtons()
{
	constexpr float Faint = 0.25f;
	// A whole day would look like no time at all.
	constexpr int64 LongestTime = 24 * 3600 - 1;
	WidgetHelpers::Show(InputBlocker, false);
	if (InputBlocker && Sale->IsBusy())
		InputBlocker->SetVisibility(ESlateVisibility::Visible);
	if (WatchAdButtonRef)
	{
		WatchAdButtonRef->SetRenderOpacity(Sale->CanWatchVideo() ? 1.0f : Faint);
		WatchAdButtonRef->SetButtonText(FString::Printf(TEXT("%d / %d"), Sale->GetAdCounter(), Sale->GetMaxAds()));
	}
	const bool bCounting = Sale->GetAdCounter() > 0;
	WidgetHelpers::Show(ControlTimerWidgetRef, bCounting);
	if (ControlTimerWidgetRef && bCounting)
		ControlTimerWidgetRef->StartTimer(static_cast<float>(FMath::Min(Sale->GetSecondsUntilReset(), LongestTime)));
}

void UPG2OfferBaseWidget::NativeTick(const FGeometry& MyGeometry, float InDeltaTime)
{
	Super::NativeTick(MyGeometry, InDeltaTime);
	WatchAdRefreshCountdown -= InDeltaTime;
	if (!Sale || WatchAdRefreshCountdown > 0.0f)
		return;
	WatchAdRefreshCountdown = 1.0f;
	Sale->RefreshVideos();
	UpdateButtons();
}

void UPG2OfferBaseWidget::OnBuyButtonReleased()
{
	Sale->Buy();
}

void UPG2OfferBaseWidget::OnWatchAdButtonReleased()
{
	Sale->WatchVideo();
}

void UPG2OfferBaseWidget::OnCloseRequested()
{
	if (!Sale || !Sale->IsBusy())
		CloseOffer(TEXT("Exit"));
}

void UPG2OfferBaseWidget::CloseOffer(const TCHAR* Decision)
{
	if (std::exchange(bClosed, true))
		return;
	if (Sale)
		Sale->ReportDecision(Decision);
	Dismiss();
	TellClosed();
}

void UPG2OfferBaseWidget::OnPopupClosed()
{
	Super::OnPopupClosed();
	if (!std::exchange(bClosed, true))
		TellClosed();
}

void UPG2OfferBaseWidget::TellClosed() const
{
	GetPG2GameInstance()->GetControllerOffers()->MarkOfferShown();
	OnClosed.ExecuteIfBound();
}
