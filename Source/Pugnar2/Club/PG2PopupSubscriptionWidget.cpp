#include "Club/PG2PopupSubscriptionWidget.h"

#include "Game/PG2GameInstance.h"
#include "MenuHUD/PG2HUD.h"
#include "Club/PG2PopupSubscriptionCommonClaimWidget.h"
#include "Club/PG2PopupSubscriptionWidgetDailyParamLine.h"
#include "Club/PG2PopupSubscriptionWidgetElement.h"
#include "Popups/PopupReport.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Store/PG2ControllerStore.h"
#include "Store/PG2VipManager.h"
#include "Store/SubscriptionTexts.h"
#include "UI/Widgets/PanelWidget.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2ControlTimerWidget.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/PG2RhomboidButtonWidget.h"
#include "UMG/Common/WidgetHelpers.h"

namespace
{
const TCHAR* const PeriodNames[] = {TEXT("Weekly"), TEXT("Monthly"), TEXT("Yearly")};
constexpr int32 PeriodCount = 3;
}

void UPG2PopupSubscriptionWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	BindButtons();
	if (ElementsVerticalBoxRef)
	{
		for (UWidget* Child : ElementsVerticalBoxRef->GetAllChildren())
		{
			auto* Element = CastChecked<UPG2PopupSubscriptionWidgetElement>(Child);
			Element->OnButtonReleased.AddUniqueDynamic(this, &UPG2PopupSubscriptionWidget::OnElementButtonReleased);
			Element->OnStartButtonReleased.AddUniqueDynamic(this, &UPG2PopupSubscriptionWidget::OnStartButtonReleased);
			SubscriptionElements.Add(Element);
		}
	}
	if (DailyParamLinesRef)
	{
		for (UWidget* Child : DailyParamLinesRef->GetAllChildren())
			DailyParamLines.Add(CastChecked<UPG2PopupSubscriptionWidgetDailyParamLine>(Child));
	}
	if (BonusTimerRef)
		// It also ends when the server tells the time, and then there is some left.
		BonusTimerRef->OnTimerFinished.AddUObject(this, &UPG2PopupSubscriptionWidget::ShowLimitedBonus);
	GetStore().OnPurchaseResult.AddUObject(this, &UPG2PopupSubscriptionWidget::OnPurchaseResult);
	GetStore().OnPricesReceived.AddUObject(this, &UPG2PopupSubscriptionWidget::RefreshOffers);
}

void UPG2PopupSubscriptionWidget::BindButtons()
{
	using F = UPG2PopupSubscriptionWidget;
	OnRelease(CloseButtonRef, &F::CloseButtonReleased);
	OnRelease(ClaimButtonRef, &F::OnClaimReward);
	OnRelease(PreBuyCloseButtonRef, &F::CancelButtonReleased);
	if (CancelButtonWidgetRef)
	{
		OnRelease(CancelButtonWidgetRef, &F::CancelButtonReleased);
		CancelButtonWidgetRef->SetButtonText(GetText(TEXT("ERRORMESSAGES"), TEXT("CANCELERROR")));
		CancelButtonWidgetRef->SetButtonColor(PaletteSlate);
	}
	if (BuyButtonWidgetRef)
	{
		OnRelease(BuyButtonWidgetRef, &F::BuyButtonReleased);
		BuyButtonWidgetRef->SetButtonText(SubscriptionTexts::Get(TEXT("BUY")));
	}
	if (GoToTOSPageButtonWidgetRef)
	{
		OnRelease(GoToTOSPageButtonWidgetRef, &F::TermsOfServiceReleased);
		GoToTOSPageButtonWidgetRef->SetButtonText(SubscriptionTexts::Get(TEXT("ToS_PP")).ToUpper());
		GoToTOSPageButtonWidgetRef->SetButtonColor(PaletteSlate);
	}
}

UPG2ControllerStore& UPG2PopupSubscriptionWidget::GetStore() const
{
	return *GetPG2GameInstance()->GetControllerStore();
}

UPG2PlayerProfile& UPG2PopupSubscriptionWidget::GetProfile() const
{
	return *GetPG2GameInstance()->GetPlayerProfile();
}

const FStoreSubscriptionConfig& UPG2PopupSubscriptionWidget::GetConfig() const
{
	return GetStore().GetSubscriptionConfig(GroupType);
}

void UPG2PopupSubscriptionWidget::Init(int32 Group, bool bNewOwned, const FString& NewWhere)
{
	GroupType = Group;
	Where = NewWhere;
	bOwned = bNewOwned || GetStore().IsSubscriptionActive(GroupType);
	WidgetHelpers::Show(ElementsVerticalBoxRef, !bOwned);
	WidgetHelpers::Show(ClaimBoxRef, bOwned);
	WidgetHelpers::Show(TermsOfServiceDescriptionTextRef, !bOwned);
	WidgetHelpers::Show(DimmingPanelRef, false);
	ShowPreBuy(false);
	SetStaticTexts();
	ShowEquipment();
	ReadPeriodOrder();
	if (bOwned)
	{
		constexpr float RefreshSeconds = 1.0f;
		GetPG2GameInstance()->GetTimerManager().SetTimer(
			ClaimRefreshTimer, this, &UPG2PopupSubscriptionWidget::RefreshClaimState, RefreshSeconds, true);
		RefreshClaimState();
		SelectedPeriod = GetStore().GetMemberPeriod(GroupType);
	}
	else
	{
		GetStore().OpenSubscriptionBonus();
		const TArray<int32> Shown = ElementPeriods.FilterByPredicate(
			[this](int32 Period) { return GetStore().IsPlanOnSale(GroupType, Period); });
		if (!Shown.IsEmpty() && !Shown.Contains(SelectedPeriod))
			SelectedPeriod = Shown[0];
	}
	RefreshOffers();
}

void UPG2PopupSubscriptionWidget::ReleaseSlateResources(bool bReleaseChildren)
{
	GetPG2GameInstance()->GetTimerManager().ClearTimer(ClaimRefreshTimer);
	GetStore().OnPurchaseResult.RemoveAll(this);
	GetStore().OnPricesReceived.RemoveAll(this);
	Super::ReleaseSlateResources(bReleaseChildren);
}

int32 UPG2PopupSubscriptionWidget::FindPeriod(const FString& Letter)
{
	return Letter.Equals(TEXT("W")) ? 0 : Letter.Equals(TEXT("M")) ? 1 : Letter.Equals(TEXT("Y")) ? 2 : INDEX_NONE;
}

void UPG2PopupSubscriptionWidget::ReadPeriodOrder()
{
	ElementPeriods.Empty();
	TArray<FString> Order = GetPG2GameInstance()->GetControllerOnlineSettings()->GetStringArray(
		TEXT("Order"), PG2StoreSubscriptions::GetConfigSection(GroupType), TEXT("Y,W,M"));
	// An unknown letter takes up its place, too.
	Order.SetNum(FMath::Min(Order.Num(), SubscriptionElements.Num()));
	for (const FString& Letter : Order)
	{
		if (FindPeriod(Letter) != INDEX_NONE)
			ElementPeriods.Add(FindPeriod(Letter));
	}
}

void UPG2PopupSubscriptionWidget::SetStaticTexts()
{
	using WidgetHelpers::SetText;
	SetText(MembershipTextRef, SubscriptionTexts::Get(TEXT("TEXT_MEMBERSHIP")));
	SetText(ExclusiveTextRef, SubscriptionTexts::Get(TEXT("TEXT_EXCLUSIVE")));
	SetText(DailyTextRef, SubscriptionTexts::Get(TEXT("TEXT_DAILY")));
	SetText(FighterTextRef,
		GetText(TEXT("STABLES"), TEXT("BOXER")) + TEXT(": ")
			+ GetPG2GameInstance()->GetControllerOnlineSettings()->GetGlossetText(
				TEXT("SKINS"), GetConfig().BoxerBodyId));
	SetText(FighterTextAddRef, SubscriptionTexts::Get(TEXT("WITH_PREMIUM_SET")));
	SetText(EquipmentTextRef, GetText(TEXT("SHOP_AND_INVENTORY"), TEXT("EQUIPMENT")));
	SetText(SetBonusTextRef, GetText(TEXT("POPUPS"), TEXT("SET_BONUS")));
	SetText(EnergySlotsText, TEXT("+2 ") + GetText(TEXT("POPUPS"), TEXT("ENERGY_SLOTS")));
	// Golden VIPs have them already, and get no more.
	const UPG2VipManager* Vips = UPG2VipManager::Find(GetPG2GameInstance());
	for (UPG2TextBlock* Line : {ExclusiveTextRef, EnergySlotsText})
		WidgetHelpers::Show(Line, !Vips || Vips->GetConditionSlots() == 0);
	SetText(LimitedBonusTextRef, SubscriptionTexts::Get(TEXT("LIMITED_BONUS")));
	SetText(ClaimTextRef, SubscriptionTexts::Get(TEXT("CLAIM")));
}

// --- What the player presses

void UPG2PopupSubscriptionWidget::TermsOfServiceReleased()
{
	if (!bPurchasePending)
		SubscriptionTexts::OpenTerms(*GetPG2GameInstance());
}

void UPG2PopupSubscriptionWidget::OnElementButtonReleased(uint8 Period)
{
	if (bPurchasePending)
		return;
	SelectedPeriod = Period;
	RefreshOffers();
	ShowPreBuy(true);
}

void UPG2PopupSubscriptionWidget::OnStartButtonReleased(uint8 Period)
{
	OnElementButtonReleased(Period);
	if (!PreBuyCanvasPanelRef)
		Buy(Period);
}

void UPG2PopupSubscriptionWidget::ShowPreBuy(bool bShown)
{
	WidgetHelpers::Show(PreBuyCanvasPanelRef, bShown && !bPurchasePending);
}

void UPG2PopupSubscriptionWidget::OnCloseRequested()
{
	if (PreBuyCanvasPanelRef && PreBuyCanvasPanelRef->IsVisible())
		ShowPreBuy(false);
	else if (!bPurchasePending)
		Close(0);
}

void UPG2PopupSubscriptionWidget::Close(int32 Result)
{
	if (std::exchange(bClosed, true))
		return;
	if (!bOwned && !bDecisionSent)
		SendDecisionEvent(TEXT("Exit"));
	Dismiss();
	OnSubscriptionPopupWidgetClose.Broadcast(Result);
}

void UPG2PopupSubscriptionWidget::SendDecisionEvent(const FString& Decision)
{
	PopupReport::SendDecision(*GetPG2GameInstance(), TEXT("popup.subscriptionOffer"), Decision, Where);
	bDecisionSent = true;
}

// --- Buying

void UPG2PopupSubscriptionWidget::Buy(int32 Period)
{
	if (bPurchasePending || GetStore().IsPurchaseRunning())
		return;
	SetPurchasePending(true);
	GetStore().BuySubscriptionByType(PG2StoreSubscriptions::GetTypeForPeriod(GroupType, Period));
}

void UPG2PopupSubscriptionWidget::SetPurchasePending(bool bPending)
{
	bPurchasePending = bPending;
	ShowPreBuy(false);
	WidgetHelpers::Show(DimmingPanelRef, bPending);
}

void UPG2PopupSubscriptionWidget::OnPurchaseResult(EStoreResult Result, const FStorePurchase& Purchase, bool bRestored)
{
	const int32 Type = PG2StoreSubscriptions::ParseProduct(Purchase.ProductId).Type;
	if (!IsStoreSuccess(Result) || PG2StoreSubscriptions::GetGroupOfType(Type) != GroupType)
		return SetPurchasePending(false);
	for (int32 Period = 0; Period < PeriodCount; ++Period)
	{
		if (Type == PG2StoreSubscriptions::GetTypeForPeriod(GroupType, Period))
			SendDecisionEvent(FString(TEXT("Purchase")) + PeriodNames[Period]);
	}
	// Who was a member before waits for his day.
	if (!bRestored)
		Claim(true);
	Close(1);
}

// --- What members get today

void UPG2PopupSubscriptionWidget::Claim(bool bNewMember)
{
	const FString Cards = FString::FromInt(GetConfig().RewardCardsCount);
	TArray<FString> Rewards = {TEXT("Diamonds ") + FString::FromInt(GetConfig().RewardDiamondsCount)};
	if (GroupType == StoreSubscription_A)
		Rewards.Add(TEXT("BronzeTicket ") + Cards);
	Rewards.Add(TEXT("GoldTicket ") + Cards);
	// The store has given the points of the purchase itself.
	if (!GetStore().ClaimSubscriptionReward(GroupType, Rewards, bNewMember) || !GivesPointsEveryDay() || bNewMember)
		return;
	UPG2VipManager::GivePoints(*GetPG2GameInstance(), GetConfig().GetVipPoints(GetStore().GetMemberPeriod(GroupType)));
}

void UPG2PopupSubscriptionWidget::OnClaimReward()
{
	if (!bCanClaim)
		return;
	Claim(false);
	Close(0);
}

void UPG2PopupSubscriptionWidget::RefreshClaimState()
{
	constexpr FLinearColor Bright(0.863157f, 0.603827f, 0.090842f, 1.0f), Grey(0.33f, 0.33f, 0.33f, 1.0f);
	bCanClaim = GetStore().CanClaimSubscriptionReward(GroupType);
	if (const UPG2PopupSubscriptionCommonClaimWidget* Art = CommonClaimWidgetRef)
	{
		WidgetHelpers::Show(Art->SaturatedImageRef, bCanClaim);
		WidgetHelpers::Show(Art->ClaimButtonSaturatedImageRef, bCanClaim);
		WidgetHelpers::Show(Art->DesaturatedImageRef, !bCanClaim);
		WidgetHelpers::Show(Art->ClaimButtonDesaturatedImageRef, !bCanClaim);
	}
	if (ClaimTextRef)
		ClaimTextRef->SetColorAndOpacity(bCanClaim ? Bright : Grey);
	if (ClaimButtonRef)
		ClaimButtonRef->SetVisibility(bCanClaim ? ESlateVisibility::Visible : ESlateVisibility::HitTestInvisible);
	const int32 Left = GetStore().GetSecondsToNextReward();
	WidgetHelpers::Show(TimerHorizontalBoxRef, !bCanClaim && Left > 0);
	WidgetHelpers::SetText(
		TimeLeftTextRef, FString::Printf(TEXT("%02d:%02d:%02d"), Left / 3600, Left / 60 % 60, Left % 60));
}
