#include "Club/PG2PopupSubscriptionWidget.h"

#include "Game/PG2GameInstance.h"
#include "Club/PG2PopupSubscriptionWidgetDailyParamLine.h"
#include "Club/PG2PopupSubscriptionWidgetElement.h"
#include "Items/PG2ControllerItems.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/CurrencyLook.h"
#include "Shared/GameText.h"
#include "Store/PG2ControllerStore.h"
#include "Store/SubscriptionTexts.h"
#include "UMG/Common/PG2ControlTimerWidget.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/PG2RhomboidButtonWidget.h"
#include "UMG/Common/WidgetHelpers.h"

// The plans and what is in them.

void UPG2PopupSubscriptionWidget::RefreshOffers()
{
	ShowDailyLines();
	const int32 BestValue = FindPeriod(GetConfig().BestValueBadge);
	const int32 MostPopular = FindPeriod(GetConfig().MostPopularBadge);
	for (int32 Index = 0; Index < SubscriptionElements.Num(); ++Index)
	{
		UPG2PopupSubscriptionWidgetElement* Element = SubscriptionElements[Index];
		const bool bShown =
			ElementPeriods.IsValidIndex(Index) && GetStore().IsPlanOnSale(GroupType, ElementPeriods[Index]);
		WidgetHelpers::Show(Element, bShown);
		if (!bShown)
			continue;
		const int32 Period = ElementPeriods[Index];
		const FSubscriptionPlanOffer Offer = MakeOffer(Period);
		Element->SetDiscount(Offer.Discount);
		Element->SetMostPopular(Period == MostPopular);
		Element->SetBestValue(Period == BestValue);
		Element->SetOfferData(Offer);
		Element->SetSelected(Period == SelectedPeriod);
	}
	ShowLegalText();
	ShowLimitedBonus();
}

bool UPG2PopupSubscriptionWidget::GivesPointsEveryDay() const
{
	return GroupType == StoreSubscription_A;
}

void UPG2PopupSubscriptionWidget::ShowDailyLines()
{
	using EKind = ESubscriptionWidgetDailyParamLineRewardType;
	const FStoreSubscriptionConfig& Config = GetConfig();
	const FString Percent = FString::FromInt(Config.RewardXPandCoinsPercentageBonus);
	TArray<std::pair<EKind, FString>> Lines = {
		{EKind::ESWDPLRT_GEMS,
			FString::Printf(TEXT("+%d %s"), Config.RewardDiamondsCount, *SubscriptionTexts::Get(TEXT("DIAMONDS")))},
		{EKind::ESWDPLRT_CARDS,
			FString::Printf(TEXT("+%d %s"), Config.RewardCardsCount,
				*GetCountedText(TEXT("STORE"), TEXT("GOLD_CARDS"), Config.RewardCardsCount))}};
	if (GivesPointsEveryDay())
		Lines.Emplace(EKind::ESWDPLRT_VIP_POINTS,
			FString::Printf(
				TEXT("+%d %s"), Config.GetVipPoints(SelectedPeriod), *GetText(TEXT("CAREER"), TEXT("CAREER_POINTS"))));
	Lines.Emplace(EKind::ESWDPLRT_COINS, SubscriptionTexts::Get(TEXT("GAIN_Xp_MORE")).Replace(TEXT("<X>"), *Percent));
	Lines.Emplace(EKind::ESWDPLRT_XP, SubscriptionTexts::Get(TEXT("GAIN_Xp_EXTRA")).Replace(TEXT("<X>"), *Percent));
	for (int32 Index = 0; Index < DailyParamLines.Num(); ++Index)
	{
		WidgetHelpers::Show(DailyParamLines[Index], Lines.IsValidIndex(Index));
		if (Lines.IsValidIndex(Index))
			DailyParamLines[Index]->SetParam(Lines[Index].first, Lines[Index].second);
	}
}

void UPG2PopupSubscriptionWidget::ShowEquipment() const
{
	const UPG2ControllerItems& Items = *GetPG2GameInstance()->GetControllerItems();
	const FCustomizable* Boxer = Items.FindItem(GetConfig().BoxerBodyId);
	const FCustomizableSet* Set =
		Boxer && !Boxer->SetUID.IsEmpty() ? Items.FindCustomizableSet(Boxer->SetUID[0]) : nullptr;
	WidgetHelpers::Show(BoxerAssetsCanvasPanelRef, Set != nullptr);
	WidgetHelpers::Show(FighterTextAddRef, Set != nullptr);
	if (!Set)
		return;
	const auto ShowStat = [](UPG2Image* Icon, UPG2TextBlock* Value, EFighterStat Stat, int32 Bonus)
	{
		if (Icon)
			Icon->ShowAtlasItem(GetStatIconName(Stat));
		WidgetHelpers::SetText(Value, FString::Printf(TEXT("+%d"), Bonus));
	};
	const auto ShowItem = [&](ECustomizableAppearanceType Category, UPG2Image* Icon, UPG2TextBlock* Value)
	{
		for (const FCustomizable* Item : Set->Items)
		{
			if (Item && Item->Category == Category)
				ShowStat(Icon, Value, Item->GetMainStat(), Item->GetStatBonusAtLevel(Item->GetMainStat(), 0));
		}
	};
	ShowItem(ECustomizableAppearanceType::ECAT_Gloves, GlovesStatsIconImageRef, GlovesStatsValueTextRef);
	ShowItem(ECustomizableAppearanceType::ECAT_Pants, PantsStatsIconImageRef, PantsStatsValueTextRef);
	ShowItem(ECustomizableAppearanceType::ECAT_Boots, ShoesStatsIconImageRef, ShoesStatsValueTextRef);
	ShowStat(SetStatsIconImageRef, SetStatsValueTextRef, Set->BonusType, Set->BonusValue);
}

FSubscriptionPlanOffer UPG2PopupSubscriptionWidget::MakeOffer(int32 Period) const
{
	constexpr int32 Whole = 100;
	constexpr float Days[] = {7.0f, 30.0f, 365.0f};
	const int32 Type = PG2StoreSubscriptions::GetTypeForPeriod(GroupType, Period);
	const FStoreSubscriptionProduct Product = GetStore().GetSubscriptionProduct(Type);
	const FString Price = GetStore().GetSubscriptionPrice(Type);
	FSubscriptionPlanOffer Offer;
	Offer.Period = static_cast<uint8>(Period);
	Offer.Discount = Product.DiscountPercent;
	Offer.bFreeTrial = !Product.FreeTrial.IsEmpty();
	Offer.TrialText = Product.FreeTrialIntroduction;
	Offer.PeriodText = SubscriptionTexts::GetPeriodName(Period);
	if (Offer.bFreeTrial && !PreBuyCanvasPanelRef)
		Offer.PeriodText = SubscriptionTexts::Get(TEXT("TEXT_FREE_TRIAL")) + TEXT(" / ") + Offer.PeriodText;
	const int32 FakeOff = GetPG2GameInstance()->GetControllerOnlineSettings()->GetIntFromList(
		TEXT("FakeOffWMY"), PG2StoreSubscriptions::GetConfigSection(GroupType), Period, 0);
	if (FakeOff > 0)
		Offer.FakeOffText =
			SubscriptionTexts::Get(TEXT("TEXT_SHOP_OFF")).Replace(TEXT("_N_"), *FString::FromInt(FakeOff));
	if (Price.IsEmpty())
	{
		Offer.CurrentPrice = GetStore().GetMissingPriceText();
		return Offer;
	}

	Offer.bOnSale = true;
	const int32 Paid = Whole - Offer.Discount;
	const float Factor = Paid > 0 ? static_cast<float>(Whole) / static_cast<float>(Paid) : 1.0f;
	const bool bWeek = Period == 0;
	Offer.CurrentPrice = SubscriptionTexts::GetPricePerPeriod(Price, Period);
	Offer.RegularPrice = SubscriptionTexts::GetPricePerPeriod(GetStore().GetSubscriptionPrice(Type, Factor), Period);
	Offer.OnlyPerText = FString::Printf(TEXT("(%s %s %s)"), *SubscriptionTexts::Get(TEXT("TEXT_ONLY")),
		*GetStore().GetSubscriptionPrice(Type, (bWeek ? 1.0f : Days[0]) / Days[Period]),
		*SubscriptionTexts::Get(bWeek ? TEXT("PER_DAY") : TEXT("PER_WEEK")));
	return Offer;
}

void UPG2PopupSubscriptionWidget::ShowLegalText()
{
	static constexpr const TCHAR* Placeholders[] = {
		TEXT("PRICE_PLACEHOLDER_WEEK"), TEXT("PRICE_PLACEHOLDER_MON"), TEXT("PRICE_PLACEHOLDER_YEAR")};
	const auto GetPrice = [this](int32 Period)
	{ return GetStore().GetSubscriptionPrice(PG2StoreSubscriptions::GetTypeForPeriod(GroupType, Period)); };
	const bool bKnown = !GetPrice(SelectedPeriod).IsEmpty();
	WidgetHelpers::Show(TermsOfServiceDescriptionTextRef, bKnown && !bOwned);
	if (BuyButtonWidgetRef)
		BuyButtonWidgetRef->SetIsEnabled(bKnown);
	if (!bKnown)
		return;
	FString Text = SubscriptionTexts::Get(TEXT("TEXT_SUBS_LEGAL_TEXT_NEW"))
					   .Replace(TEXT("_STORE_"), TEXT("APP STORE"))
					   .Replace(TEXT("\n"), TEXT(" "))
					   .Replace(TEXT("_PRICE_"), *GetPrice(SelectedPeriod))
					   .Replace(TEXT("_PERIOD_"), *SubscriptionTexts::GetPeriodName(SelectedPeriod));
	for (int32 Period = 0; Period < GetArrayCount(Placeholders); ++Period)
		Text = Text.Replace(Placeholders[Period], *GetPrice(Period));
	WidgetHelpers::SetText(TermsOfServiceDescriptionTextRef, Text);
	WidgetHelpers::SetText(PreBuyFullTextRef, Text);
}

void UPG2PopupSubscriptionWidget::ShowLimitedBonus()
{
	constexpr float GlowSpeed = 0.75f;
	const int32 Amount = bOwned ? 0 : GetStore().GetSubscriptionBonus(SelectedPeriod);
	WidgetHelpers::Show(LimitedBonusCanvasRef, Amount > 0);
	if (Amount < 1)
		return StopAnimation(BonusGlowAnimationRef);
	if (BonusTimerRef)
		BonusTimerRef->StartTimer(static_cast<float>(GetProfile().GetSubscriptionBonusRemaining(SelectedPeriod)));
	WidgetHelpers::SetText(BonusRewardAmountTextRef, FString::Printf(TEXT("+%d"), Amount));
	if (BonusIconImageRef)
	{
		const bool bDiamonds = GetProfile().IsSubscriptionBonusHardCurrency(SelectedPeriod);
		BonusIconImageRef->ShowAtlasItem(
			FCurrencyLook::Find(bDiamonds ? ECurrencyType::ECT_Gems : ECurrencyType::ECT_Coins).Icon);
	}
	if (!IsAnimationPlaying(BonusGlowAnimationRef))
		PlayAnimation(BonusGlowAnimationRef, 0.0f, 0, EUMGSequencePlayMode::Forward, GlowSpeed);
}
