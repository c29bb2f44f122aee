#include "Club/PG2PopupSubscription.h"

#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlRectangle.h"
#include "Controls/PG2ControlTimer.h"
#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTweenManager.h"
#include "MenuHUD/PG2HUD.h"
#include "Profile/PG2PlayerProfile.h"
#include "Store/PG2ControllerStore.h"
#include "Store/SubscriptionTexts.h"

// The tiles of the plans, and what changes when the player chooses one.

namespace
{
enum EPeriod : int32
{
	Week,
	Month,
	Year
};
constexpr int32 PeriodDays[] = {7, 30, 365};
const FLinearColor StartColor(0.933f, 0.702f, 0.110f, 1.0f);
/** As the store calls it. */
const TCHAR* const ProductName = TEXT("RIDIVU DEDU SUBSCRIPTION");
}

void UPG2PopupSubscription::MakeTile(int32 Period)
{
	static constexpr const TCHAR* Names[] = {TEXT("WeeklyPlan"), TEXT("MonthlyPlan"), TEXT("YearlyPlan")};
	const bool bClassic = LayoutNumber == 0;
	FSubscriptionTile& Tile = Tiles.AddDefaulted_GetRef();
	Tile.Tile = UPG2ControlRectangle::Create(PlanList,
		bClassic ? TEXT("area_tile_subscribtion") : TEXT("area_tile_subscription"),
		bClassic ? FLinearColor(0.02f, 0.025f, 0.05f, 0.85f) : FLinearColor(0.4f, 0.4f, 0.4f, 0.6f));
	UTWHUDButton* Choose = UTWHUDButton::Create(Tile.Tile);
	Choose->Name = Names[Period];
	Choose->SetSize(Tile.Tile->GetSize());
	Choose->bAnimateOnTouch = false;
	Choose->OnReleased.AddWeakLambda(this, [this, Period](UTWHUDButton*) { SelectTile(Period); });
	Tile.NameText = MakeText(Tile.Tile, TEXT("area_text_subscribtion_kind"), FString(), GetAssets().FontHandle52,
		PaletteLightOrange, TBA_Left | TBA_Middle);
	if (bClassic)
		FillClassicTile(Tile, Period);
	else
		FillSideTile(Tile, Period);
}

FString UPG2PopupSubscription::GetBadge(int32 Period) const
{
	if (Period == Week)
		return SubscriptionTexts::Get(TEXT("TEXT_MOST_POPULAR"));
	return SubscriptionTexts::Get(TEXT("TEXT_SHOP_OFF"))
		.Replace(TEXT("_N_"), Period == Month ? TEXT("40") : TEXT("85"));
}

void UPG2PopupSubscription::FillClassicTile(FSubscriptionTile& Tile, int32 Period)
{
	constexpr float LineWidth = 6.0f;
	UTWHUDObject* Holder = Tile.Tile;
	for (const float Edge : {0.0f, 1.0f})
	{
		UPG2ControlRectangle* Line = UPG2ControlRectangle::Create(Holder, NAME_None, PaletteGold);
		Line->SetSize({Holder->GetSize().X, LineWidth * Owner->UIScale});
		Line->AlignToParent({0.5f, Edge}, {0.5f, Edge});
		Tile.SelectedOnly.Add(Line);
	}
	Tile.PriceText = MakeText(Holder, TEXT("area_text_subscribtion_description"), FString(), GetAssets().FontHandle40,
		PaletteWhite, TBA_Left | TBA_Middle);
	MakeText(Holder, TEXT("area_text_descount"), GetBadge(Period), GetAssets().FontHandle40, PaletteLime, TBA_Centered);
	Tile.StartButton = MakeButton(Holder, TEXT("area_btn_start"), SubscriptionTexts::Get(TEXT("TEXT_START")).ToUpper(),
		StartColor, [this, Period] { Buy(Period); });
	Tile.SelectedOnly.Add(Tile.StartButton);
	UTWHUDImage* Arrow = MakeImage(Holder, TEXT("area_button_arrow_white_icon"));
	Arrow->SetImageIndex(GetAssets().GetImageId(TEXT("IT_Subscription_gold_arrow")), false, true);
	Tile.SelectedOnly.Add(Arrow);
	if (Period != Month)
		return;
	Tile.OldPriceText = MakeText(
		Holder, TEXT("area_text_price_old"), FString(), GetAssets().FontHandle32, PaletteGrey70, TBA_Left | TBA_Middle);
	UTWHUDButton* Info = UTWHUDButton::Create(Holder, TEXT("area_button_info"));
	MakeImage(Info, TEXT("area_button_info"))
		->SetImageIndex(GetAssets().GetImageId(TEXT("IT_button_info")), false, true);
	Info->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { ShowInfo(); });
}

void UPG2PopupSubscription::FillSideTile(FSubscriptionTile& Tile, int32 Period)
{
	UTWHUDObject* Holder = Tile.Tile;
	const bool bWeek = Period == Week;
	Tile.PriceText = MakeText(Holder,
		bWeek ? TEXT("area_text_subscription_3days_free_then") : TEXT("area_text_subscription_price_gold_1"), FString(),
		GetAssets().FontHandle52, PaletteWhite, TBA_Left | TBA_Middle);
	Tile.SecondPriceText = MakeText(Holder,
		bWeek ? TEXT("area_text_subscription_price_gold_2") : TEXT("area_text_subscription_only_price_per_week"),
		FString(), GetAssets().FontHandle40, PaletteWhite, TBA_Left | TBA_Middle);
	UPG2ControlRectangle* StartFrame =
		UPG2ControlRectangle::Create(Holder, TEXT("area_tile_subscription_right"), FLinearColor(StartColor));
	StartFrame->SetVerticalShade(StartColor, 0.6f);
	Tile.StartButton = UTWHUDButton::Create(Holder, TEXT("area_btn_start"));
	Tile.StartButton->OnReleased.AddWeakLambda(this, [this, Period](UTWHUDButton*) { Buy(Period); });
	MakeText(Tile.StartButton, TEXT("area_text_subscription_start"),
		SubscriptionTexts::Get(TEXT("TEXT_START")).ToUpper(), GetAssets().FontHandle72, PaletteBlack);
	UTWHUDTextBox* Badge = MakeText(
		Holder, TEXT("area_text_subscription_most_popular"), GetBadge(Period), GetAssets().FontHandle32, PaletteBlack);
	Tile.SelectedOnly = {StartFrame, Tile.StartButton, Badge,
		MakeImage(
			Holder, ResolveSideAreaName(TEXT("area_button_arrow_yellow_icon[SIDE]")), TEXT("IT_arrow_yellow_icon"))};
	Tile.UnselectedOnly = {
		MakeText(Holder, TEXT("area_text_spercent_off"), GetBadge(Period), GetAssets().FontHandle40, PaletteLime)};
}

void UPG2PopupSubscription::ArrangePlanTiles()
{
	// From top to bottom.
	TArray<int32> Shown = {Year, Week, Month};
	Shown.RemoveAll([this](int32 Period) { return !GetStore().IsPlanOnSale(GroupType, Period); });
	const float Distance = (Shown.Num() == 3 ? 1.1f : 1.5f) * Tiles[0].Tile->GetSize().Y;
	const float Middle = Tiles[0].Tile->GetPosition().Y;
	for (int32 Period = 0; Period < Tiles.Num(); ++Period)
	{
		const int32 Place = Shown.Find(Period);
		Tiles[Period].Tile->SetActive(Place != INDEX_NONE);
		Tiles[Period].Tile->SetPositionY(
			Middle + Distance * (static_cast<float>(Place) - 0.5f * static_cast<float>(Shown.Num() - 1)));
	}
	if (Shown.IsEmpty())
		return;
	const bool bYear = Shown.Contains(Year) && Shown.Num() < 3;
	SelectTile(bYear ? Year : Shown.Contains(Week) ? Week : Month);

	if (LayoutNumber != 0)
		Owner->TweenManager->AddTween(this, TEXT("TextColorTween"),
			TDelegate<void(FLinearColor)>::CreateUObject(this, &UPG2PopupSubscription::OnTextColorTween),
			FLinearColor::White, FLinearColor(0.980f, 0.886f, 0.412f, 1.0f),
			{.Duration = 0.75f, .LoopMode = TweenLoopMode_Bounce});
}

void UPG2PopupSubscription::OnTextColorTween(FLinearColor Colour)
{
	for (int32 Period = 0; Period < Tiles.Num(); ++Period)
		(Period == Week ? Tiles[Period].SecondPriceText : Tiles[Period].PriceText)->SetTextColor(Colour);
}

void UPG2PopupSubscription::SetTileSelected(const FSubscriptionTile& Tile, bool bSelected) const
{
	constexpr float SmallScale = 0.85f, Faint = 0.75f;
	Tile.Tile->bUseRenderTransform = true;
	Tile.Tile->Scale = FVector2D(bSelected ? 1.0f : SmallScale);
	Tile.Tile->Alpha = bSelected ? 1.0f : Faint;
	for (UTWHUDObject* Object : Tile.SelectedOnly)
		Object->SetActive(bSelected);
	for (UTWHUDObject* Object : Tile.UnselectedOnly)
		Object->SetActive(!bSelected);
}

FString UPG2PopupSubscription::GetAmountLine(int32 Amount, const TCHAR* Icon) const
{
	return FString::Printf(TEXT("%d %s (%d %s %s)"), Amount, Icon, Amount * PeriodDays[SelectedPeriod], Icon,
		*SubscriptionTexts::Get(TEXT("IN_TOTAL")));
}

void UPG2PopupSubscription::SelectTile(int32 Period)
{
	if (bPurchasePending)
		return;
	SelectedPeriod = Period;
	for (int32 Index = 0; Index < Tiles.Num(); ++Index)
		SetTileSelected(Tiles[Index], Index == Period);
	const FStoreSubscriptionConfig& Config = GetConfig();
	const bool bClassic = LayoutNumber == 0;
	DiamondsLine->SetText(
		GetAmountLine(Config.RewardDiamondsCount, bClassic ? TEXT("<diamond_store>") : TEXT("<diamond_store_small>")));
	CardsLine->SetText(GetAmountLine(
		Config.RewardCardsCount, bClassic ? TEXT("<subscription_cards>") : TEXT("<subscription_cards_small>")));
	VipLine->SetText(FString::Printf(TEXT("%d %s %s"), Config.GetVipPoints(Period),
		bClassic ? TEXT("<icon_vip>") : TEXT("<icon_vip_small>"), *GetText(TEXT("CAREER"), TEXT("CAREER_POINTS"))));
	UpdateLimitedBonus();
}

void UPG2PopupSubscription::ShowPrices()
{
	constexpr float WeekDays = 7.0f;
	const UPG2ControllerStore& Store = GetStore();
	for (int32 Period = 0; Period < Tiles.Num(); ++Period)
	{
		const int32 Type = PG2StoreSubscriptions::GetTypeForPeriod(GroupType, Period);
		const FString Regular = Store.GetSubscriptionPrice(Type);
		FString Price = Period == Month ? GetFirstMonthsPrice() : FString();
		if (Price.IsEmpty())
			Price = SubscriptionTexts::GetPricePerPeriod(Regular, Period);
		FString Second;
		const bool bTrial = Period == Week && !Store.HasBeenMember(Type);
		Tiles[Period].NameText->SetText(
			(bTrial ? SubscriptionTexts::Get(TEXT("TEXT_FREE_TRIAL")) + TEXT(" / ") : FString())
			+ SubscriptionTexts::GetPeriodName(Period));
		if (Price.IsEmpty())
			Price = Store.GetMissingPriceText();
		else if (bTrial)
			SubscriptionTexts::Get(TEXT("TEXT_ROOKIE_3DAYS_FREE_THEN"))
				.Replace(TEXT("_PRICE_"), *Price)
				.Split(TEXT("~"), &Price, &Second);
		else if (Period != Week)
			Second = FString::Printf(TEXT("%s (%s %s)"), *SubscriptionTexts::Get(TEXT("ONLY")),
				*Store.GetSubscriptionPrice(Type, WeekDays / static_cast<float>(PeriodDays[Period])),
				*SubscriptionTexts::Get(TEXT("PER_WEEK")));
		const bool bTwoBoxes = Tiles[Period].SecondPriceText != nullptr;
		Tiles[Period].PriceText->SetText(
			bTwoBoxes || Second.IsEmpty() ? Price : Price + (bTrial ? TEXT(" ") : TEXT("\n")) + Second);
		if (bTwoBoxes)
			Tiles[Period].SecondPriceText->SetText(Second);
		if (Tiles[Period].OldPriceText && !Regular.IsEmpty())
			Tiles[Period].OldPriceText->SetText(Regular + TEXT(" REGULAR PRICE"));
	}
	const int32 Weekly = PG2StoreSubscriptions::GetTypeForPeriod(GroupType, Week);
	LegalText->SetText(SubscriptionTexts::GetLegalText(ProductName, Store.GetSubscriptionPrice(Weekly)));
}

FString UPG2PopupSubscription::GetFirstMonthsPrice() const
{
	const int32 Monthly = PG2StoreSubscriptions::GetTypeForPeriod(GroupType, Month);
	int32 Months = 0;
	const FString Price = GetStore().GetIntroductoryPrice(Monthly, Months);
	if (Price.IsEmpty())
		return FString();
	const FString Times = SubscriptionTexts::Get(Months < 2 ? TEXT("FOR_FIRST_X_MONTH") : TEXT("FOR_FIRST_X_MONTHS"))
							  .Replace(TEXT("<X>"), *FString::FromInt(Months));
	return SubscriptionTexts::GetPricePerPeriod(Price, Month) + TEXT(" ") + Times;
}

void UPG2PopupSubscription::ShowInfo() const
{
	const int32 Monthly = PG2StoreSubscriptions::GetTypeForPeriod(GroupType, Month);
	int32 Months = 0;
	const FString FirstPrice = GetStore().GetIntroductoryPrice(Monthly, Months);
	const FString First = FirstPrice.IsEmpty()
		? FString()
		: GetCountedText(TEXT("STORE"), TEXT("TEXT_SUBS_LEGAL_TEXT_IP"), Months).Replace(TEXT("_PRICE_"), *FirstPrice)
			+ TEXT(" ");
	const FString Terms = SubscriptionTexts::GetLegalText(
		TEXT("\n ") + FString(ProductName), GetStore().GetSubscriptionPrice(Monthly), TEXT("APPSTORE"));
	GetHUD().ShowMessagePopup(true,
		{{SMK_Title, GetText(TEXT("MAIN_MENU"), TEXT("SPECIAL OFFER"))},
			{SMK_MessageSize32, Terms.IsEmpty() ? GetStore().GetMissingPriceText() : First + Terms},
			{.Kind = SMK_CenterButton, .Text = GetText(TEXT("ERRORMESSAGES"), TEXT("EMSG OK")), .bBack = true}});
}

void UPG2PopupSubscription::UpdateLimitedBonus() const
{
	const int32 Amount = GetStore().GetSubscriptionBonus(SelectedPeriod);
	BonusGroup->SetActive(Amount > 0);
	if (Amount < 1)
		return;
	const bool bDiamonds = GetProfile().IsSubscriptionBonusHardCurrency(SelectedPeriod);
	BonusTimer->SetTime(static_cast<float>(GetProfile().GetSubscriptionBonusRemaining(SelectedPeriod)));
	BonusValueText->SetText(
		FString::Printf(TEXT("+%d%s"), Amount, bDiamonds ? TEXT("<diamond_store>") : TEXT("<coin_store>")));
}
