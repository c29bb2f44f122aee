#include "EventScreens/PG2LiveOpsWidget.h"

#include "EventScreens/PG2ControllerLiveOpsWidgets.h"
#include "Core/Clock.h"
#include "Events/EventRewards.h"
#include "Events/PG2ControllerLiveOps.h"
#include "EventScreens/PG2BoxingNightTutorial.h"
#include "EventScreens/PG2LiveOpsBannerOfferWidget.h"
#include "EventScreens/PG2LiveOpsRewardSummary.h"
#include "EventScreens/PG2LiveOpsRulesLine.h"
#include "EventScreens/PG2LiveOpsTask.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "Menu/PG2TopBarWidget.h"
#include "Items/PG2ControllerItems.h"
#include "Items/PG2Customizable.h"
#include "Marketing/PG2ControllerAds.h"
#include "MenuHUD/PG2HUD.h"
#include "Popups/PG2PopupController.h"
#include "Popups/PG2PopupDoubleRewardWidget.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/CurrencyLook.h"
#include "Shared/PG2Palette.h"
#include "Shared/PG2Utils.h"
#include "Shared/PayingTap.h"
#include "Shared/PriceText.h"
#include "Store/PG2PanelShopAndInventory.h"
#include "Store/PG2ShopInventoryTypes.h"
#include "UI/Widgets/SizeBox.h"
#include "UI/Widgets/WidgetSwitcher.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2ControlTimerWidget.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/PG2RhomboidButtonWithIconWidget.h"
#include "UMG/Common/PG2ScrollBox.h"
#include "UMG/Common/WidgetHelpers.h"

using WidgetHelpers::SetText;
using WidgetHelpers::Show;

namespace
{
const TCHAR* const VideoDimReason = TEXT("LiveOpsRV");
const TCHAR* const VideoKind = TEXT("RV");

enum EFightPage : int32
{
	FP_Fight,
	FP_Fee,
	FP_Over
};

/** One that the settings may have in other words. */
FString GetEventText(const UPG2GameInstance& Game, const TCHAR* Key)
{
	return Game.GetControllerOnlineSettings()->GetGlossetText(TEXT("LIVEOPS"), Key);
}
}

// --- Set-up

void UPG2LiveOpsWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	OnClick(RulesOpenButtonRef, &UPG2LiveOpsWidget::ShowRulesPopup);
	OnClick(RulesBlockingButtonRef, &UPG2LiveOpsWidget::CloseRulesPopup);
	OnClick(RulesOkRhomboidButtonWidgetRef, &UPG2LiveOpsWidget::CloseRulesPopup);
	OnClick(FightButtonRef, &UPG2LiveOpsWidget::FightButtonReleased);
	OnClick(FeeFightButtonRef, &UPG2LiveOpsWidget::OnFeeFightButtonReleased);
	if (HintLayerRef)
		OnClick(HintLayerRef->ButtonAllRef, &UPG2LiveOpsWidget::HideTip);
	if (TimerWidgetRef)
		TimerWidgetRef->OnTimerFinished.AddUObject(this, &UPG2LiveOpsWidget::OnTimerFinished);
	SetTexts();
	Show(RulesFullCanvasPanelRef, false);
	Show(InputBlockerRef, false);
}

void UPG2LiveOpsWidget::SetTexts() const
{
	SetText(EndsInTextRef, GetText(TEXT("TOURNAMENTS"), TEXT("TOUR_TIMER")));
	SetText(RulesTextRef,
		GetPG2GameInstance()->GetControllerOnlineSettings()->GetGlossetText(TEXT("IDLEMODE"), TEXT("ST_INF_RULES")));
	SetText(FinishAllTasksTextBlockRef, GetText(TEXT("POPUPS"), TEXT("FINISH_ALL_TASKS")));
	SetText(OrTextBlockRef, GetText(TEXT("POPUPS"), TEXT("OR")));
	SetText(MainRewardClaimedTextBlockRef, GetText(TEXT("CAREER"), TEXT("COMPLETED_POST")));
	if (RulesOkRhomboidButtonWidgetRef)
		RulesOkRhomboidButtonWidgetRef->SetButtonText(GetText(TEXT("POPUPS"), TEXT("OK_BUTTON")));
	if (FightButtonRef)
		FightButtonRef->SetButtonText(GetText(TEXT("MAIN_MENU"), TEXT("MM FIGHT")));
}

void UPG2LiveOpsWidget::Setup(const FString& Source)
{
	constexpr int32 WarningSeconds = 3600;
	// After a fight its price stands where NEXT was.
	FPayingTap::Note();
	ShownTime = FPayingTap::GetTime();
	UPG2ControllerLiveOps& LiveOps = *GetPG2GameInstance()->GetControllerLiveOps();
	const FLiveOpsEvent& Event = LiveOps.GetEvent();
	ShownEnd = Event.EndTimestamp;
	LiveOps.MarkShown();
	LiveOps.OnTaskProgress.AddWeakLambda(this, [this](const FLiveOpsEvent&, int32) { RefreshTasks(); });
	OpenedAt = FClock::GetSeconds();
	ShowArt(Event);
	SetText(TitleTextRef, Event.GetTitleInOneLine());
	if (ControlRewardWidgetRef)
		ControlRewardWidgetRef->SetReward(
			Event.bMainRewardClaimed ? Event.ClaimedMainReward : ChooseReward(*GetPG2GameInstance(), Event.MainReward));
	if (TimerWidgetRef)
	{
		TimerWidgetRef->StartTimer(static_cast<float>(LiveOps.GetSecondsLeft()));
		TimerWidgetRef->SetTimerParams(WarningSeconds, FLinearColor::Red);
	}
	// Once a task has been shown, it isn't new any more.
	const int32 News = FindNews();
	ShowTasks();
	ShowRules();
	RefreshFightAccess();
	SetOfferLook();
	ShowNews(News);
	ExplainContracts();
	LiveOps.SendEventAnalytics(TEXT("liveOps_popup"), Source);
}

void UPG2LiveOpsWidget::ShowTasks()
{
	if (!TasksScrollBoxRef)
		return;
	const int32 Count = GetPG2GameInstance()->GetControllerLiveOps()->GetEvent().Tasks.Num();
	TasksScrollBoxRef->ClearChildren();
	Tasks.Empty();
	for (int32 Index = 0; Index < Count; ++Index)
	{
		auto* Tile = CreateWidget<UPG2LiveOpsTask>(
			GetPG2GameInstance(), GetPG2GameInstance()->GetControllerLiveOpsWidgets()->LiveOpsSingleTaskWidgetClass);
		if (!Tile)
			return;
		TasksScrollBoxRef->AddChild(Tile);
		Tasks.Add(Tile);
		Tile->Setup(this, Index);
	}
	ShowScrollFurniture(Count);
}

void UPG2LiveOpsWidget::ShowNews(int32 News)
{
	constexpr float Seconds = 0.5f;
	if (Tasks.IsEmpty())
		return;
	// The player sees that there is more to both sides.
	TasksScrollBoxRef->ScrollWidgetIntoView(Tasks[Tasks.Num() / 2], false, EDescendantScrollDestination::TopOrLeft);
	const auto Glide = [this, News]
	{
		if (Tasks.IsValidIndex(News))
			TasksScrollBoxRef->ScrollWidgetIntoView(Tasks[News], true, EDescendantScrollDestination::TopOrLeft);
	};
	GetPG2GameInstance()->GetTimerManager().SetTimer(
		ScrollTimer, FTimerDelegate::CreateWeakLambda(this, Glide), Seconds);
}

int32 UPG2LiveOpsWidget::FindNews() const
{
	const TArray<FLiveOpsTask>& All = GetPG2GameInstance()->GetControllerLiveOps()->GetEvent().Tasks;
	const int32 News = All.IndexOfByPredicate([](const FLiveOpsTask& Task)
		{ return (Task.bCompleted && !Task.bClaimed) || (Task.bUnlocked && !Task.bUnlockFlagWU); });
	return News == INDEX_NONE ? All.IndexOfByPredicate([](const FLiveOpsTask& Task) { return !Task.bCompleted; })
							  : News;
}

bool UPG2LiveOpsWidget::HasAnotherEventBegun() const
{
	return GetPG2GameInstance()->GetControllerLiveOps()->GetEvent().EndTimestamp != ShownEnd;
}

void UPG2LiveOpsWidget::RefreshTasks()
{
	if (HasAnotherEventBegun())
		return ClosePopup();
	for (UPG2LiveOpsTask* Tile : Tasks)
		Tile->RefreshLook();
	RefreshFightAccess();
}

FLinearColor UPG2LiveOpsWidget::GetRewardGlowColor() const
{
	return ReadColor(GetPG2GameInstance()->GetControllerLiveOps()->GetEvent().RewardGlowColor, PaletteGold);
}

void UPG2LiveOpsWidget::NativeTick(const FGeometry& MyGeometry, float InDeltaTime)
{
	Super::NativeTick(MyGeometry, InDeltaTime);
	TickCountdown -= InDeltaTime;
	if (TickCountdown > 0.0f)
		return;
	TickCountdown = 1.0f;
	if (HasAnotherEventBegun())
		return ClosePopup();
	for (UPG2LiveOpsTask* Tile : Tasks)
		Tile->RefreshWaiting();
	// What costs a video can be had as soon as there is one.
	RefreshFightAccess();
	RefreshOfferPrice();
}

void UPG2LiveOpsWidget::OnTimerFinished()
{
	// Whoever is watching a video gets first what he watches it for.
	if (GetPG2GameInstance()->GetControllerAds()->IsVideoRunning())
		TimerWidgetRef->StartTimer(1.0f);
	else
		ClosePopup();
}

void UPG2LiveOpsWidget::ClosePopup()
{
	UPG2ControllerLiveOpsWidgets& Widgets = *GetPG2GameInstance()->GetControllerLiveOpsWidgets();
	if (Widgets.LiveOpsMainWidget != this)
		return;
	// A reward of this event may be offered above it.
	IPG2PopupInterface* Above = GetHUD()->GetPopupController()->GetTopPopup();
	if (auto* Doubling = Above ? Cast<UPG2PopupDoubleRewardWidget>(Above->GetPopupObject()) : nullptr)
		Doubling->Dismiss();
	Dismiss();
	if (GetPG2GameInstance()->GetControllerLiveOps()->IsFinished())
		Widgets.ShowCompletedWidget(TEXT("LiveOpsPopup"));
}

void UPG2LiveOpsWidget::OnCloseRequested()
{
	if (HintLayerRef && HintLayerRef->ButtonAllRef && HintLayerRef->ButtonAllRef->IsVisible())
		HideTip();
	else if (RulesFullCanvasPanelRef && RulesFullCanvasPanelRef->IsVisible())
		CloseRulesPopup();
	else
		Super::OnCloseRequested();
}

void UPG2LiveOpsWidget::OnPopupClosed()
{
	Super::OnPopupClosed();
	GetPG2GameInstance()->GetControllerLiveOpsWidgets()->LiveOpsMainWidget = nullptr;
	FPG2EventParameters Parameters;
	Parameters.Floats.Add(TEXT("displayTime"), static_cast<float>(FClock::GetSeconds() - OpenedAt));
	GetPG2GameInstance()->GetControllerLiveOps()->OnReport.Broadcast(TEXT("liveOps_popupDisplayTime"), Parameters);
}

// --- Rules and hints

void UPG2LiveOpsWidget::ShowRules()
{
	TArray<FString> Rules = GetPG2GameInstance()->GetControllerLiveOps()->GetEvent().RulesTexts;
	Rules.RemoveAll([](const FString& Rule) { return Rule.IsEmpty(); });
	UPG2LiveOpsRulesLine* const Lines[] = {RulesLine1Ref, RulesLine2Ref, RulesLine3Ref, RulesLine4Ref, RulesLine5Ref};
	for (int32 Index = 0; Index < static_cast<int32>(std::size(Lines)); ++Index)
	{
		Show(Lines[Index], Rules.IsValidIndex(Index));
		if (Lines[Index] && Rules.IsValidIndex(Index))
			SetText(Lines[Index]->TextRef, Rules[Index]);
	}
}

void UPG2LiveOpsWidget::ShowRulesPopup()
{
	Show(RulesFullCanvasPanelRef, true);
}

void UPG2LiveOpsWidget::CloseRulesPopup()
{
	Show(RulesFullCanvasPanelRef, false);
}

void UPG2LiveOpsWidget::ShowHint(const FString& Text)
{
	HintLayerRef->ShowOverScreen(*this, Text);
	if (HintLayerRef->ButtonAllRef)
		HintLayerRef->ButtonAllRef->SetVisibility(ESlateVisibility::Visible);
}

void UPG2LiveOpsWidget::ExplainContracts()
{
	const FLiveOpsEvent& Event = GetPG2GameInstance()->GetControllerLiveOps()->GetEvent();
	const auto IsContract = [](const FString& Reward) { return Reward.Contains(TEXT("BoxerContract")); };
	const bool bContracts = IsContract(Event.MainReward)
		|| Event.Tasks.ContainsByPredicate([&](const FLiveOpsTask& Task) { return IsContract(Task.Reward); });
	if (!bContracts || !HintLayerRef
		|| GetPG2GameInstance()->GetPlayerProfile()->GetServerValue(EPlayerStep::ContractsLesson) != 0)
		return;
	bContractsHintShown = true;
	ShowHint(GetText(TEXT("TUTORIAL"), TEXT("TUTORIAL_CONTRACTS")));
}

void UPG2LiveOpsWidget::HideTip()
{
	HintLayerRef->HideTutorialHighlights();
	if (!std::exchange(bContractsHintShown, false))
		return;
	GetPG2GameInstance()->GetPlayerProfile()->SetServerValue(EPlayerStep::ContractsLesson, 1);
	const UPG2ControllerItems* Items = GetPG2GameInstance()->GetControllerItems();
	const FCustomizable* Boxer = Items ? Items->GetNextBoxerToUnlock() : nullptr;
	APG2HUD* HUD = GetHUD();
	if (!Boxer || !HUD)
		return;
	ClosePopup();
	UPG2PanelShopAndInventory::Open(*HUD, ESIS_SHOP_BOXERS, Boxer->ItemUID);
}

// --- The fight with the host

bool UPG2LiveOpsWidget::IsHostWaiting() const
{
	const FLiveOpsEvent& Event = GetPG2GameInstance()->GetControllerLiveOps()->GetEvent();
	return Event.AreAllTasksCompleted() || Event.bFightFeePaid;
}

UPG2LiveOpsWidget::FFee UPG2LiveOpsWidget::GetFightFee() const
{
	const FLiveOpsEvent& Event = GetPG2GameInstance()->GetControllerLiveOps()->GetEvent();
	const TArray<FString> Parts = PG2Utils::SplitString(Event.FightFee, TEXT(" "), true, true);
	const int32 Amount = Parts.IsEmpty() ? 0 : FCString::Atoi(*Parts[0]);
	if (Parts.Num() < 2 || Amount < 1)
		return {};
	if (Parts.Num() < 3 || Parts[2] != TEXT("true") || Event.Tasks.IsEmpty())
		return {Amount, Parts[1]};
	// Who has done most of the tasks pays less, and a small fee may vanish. As a fraction, two fifths of 10 would be 3.
	return {Amount * (Event.Tasks.Num() - Event.CountCompletedTasks()) / Event.Tasks.Num(), Parts[1]};
}

void UPG2LiveOpsWidget::RefreshFightAccess()
{
	constexpr FLinearColor Closed(0.2f, 0.22f, 0.28f), Open(0.72f, 0.063f, 0.11f);
	const FLiveOpsEvent& Event = GetPG2GameInstance()->GetControllerLiveOps()->GetEvent();
	const FFee Fee = GetFightFee();
	const bool bKnown = Fee.Kind == VideoKind || Fee.Kind == TEXT("SC") || Fee.Kind == TEXT("HC");
	const bool bFee = !IsHostWaiting() && bKnown;
	if (FightWidgetSwitcherRef)
		FightWidgetSwitcherRef->SetActiveWidgetIndex(Event.bMainRewardClaimed ? FP_Over : bFee ? FP_Fee : FP_Fight);
	SetText(FinalPrizeTextRef,
		GetEventText(*GetPG2GameInstance(),
			Event.bMainRewardClaimed || Event.bFightFeePaid || bFee ? TEXT("HOST_PRIZE") : TEXT("FINAL_PRIZE")));
	Show(FightButtonRef, !Event.bMainRewardClaimed);
	if (FightButtonRef)
	{
		FightButtonRef->SetButtonColor(IsHostWaiting() ? Open : Closed);
		FightButtonRef->ButtonRef->bDisableTWSounds = !IsHostWaiting();
	}
	if (!FeeFightButtonRef || !bFee)
		return;
	const bool bVideo = Fee.Kind == VideoKind;
	FeeFightButtonRef->SetButtonText(bVideo ? FString::Printf(TEXT("%d/%d"), Event.FightFeeWatchedAds,
										 FMath::Max(Fee.Amount, Event.FightFeeWatchedAds + 1))
											: FString::FromInt(Fee.Amount));
	if (FeeFightButtonRef->IconImageRef)
		FeeFightButtonRef->IconImageRef->ShowAtlasItem(GetPricePicture(Fee.Kind));
	FeeFightButtonRef->SetRenderOpacity(!bVideo || CanShowVideo() ? 1.0f : 0.25f);
}

void UPG2LiveOpsWidget::FightButtonReleased()
{
	UPG2ControllerLiveOps& LiveOps = *GetPG2GameInstance()->GetControllerLiveOps();
	const bool bWaiting = IsHostWaiting();
	FPG2EventParameters Parameters;
	Parameters.Texts.Add(TEXT("title"), LiveOps.GetEvent().Title);
	Parameters.Texts.Add(TEXT("ButtonDisabled"), LexToString(!bWaiting));
	Parameters.Texts.Add(TEXT("is_skipped"), LexToString(LiveOps.GetEvent().bFightFeePaid));
	LiveOps.OnReport.Broadcast(TEXT("liveOps_fightbuttonclicked"), Parameters);
	if (bWaiting)
	{
		ClosePopup();
		return LiveOps.StartLiveOpsFight();
	}
	if (HintLayerRef)
		ShowHint(PG2Utils::ToSentenceCase(GetEventText(*GetPG2GameInstance(), TEXT("LIVEOPS_RULES_1_4"))));
}

void UPG2LiveOpsWidget::OnFeeFightButtonReleased()
{
	const FFee Fee = GetFightFee();
	if (Fee.Kind != VideoKind)
	{
		if (Pay(Fee.Amount, Fee.Kind, TEXT("Host Fight fee")))
			OnFightFeePaid();
		return;
	}
	ShowVideo(ERVPlacement::ERV_LiveEventHostFee,
		[this]
		{
			UPG2ControllerLiveOps& LiveOps = *GetPG2GameInstance()->GetControllerLiveOps();
			LiveOps.OnFightFeeVideoWatched();
			if (LiveOps.GetEvent().FightFeeWatchedAds >= GetFightFee().Amount)
				OnFightFeePaid();
		});
}

void UPG2LiveOpsWidget::OnFightFeePaid()
{
	GetPG2GameInstance()->GetControllerLiveOps()->SetFightFeePaid();
	RefreshFightAccess();
}

// --- The offer

void UPG2LiveOpsWidget::SetOfferLook()
{
	UPG2ControllerLiveOps& LiveOps = *GetPG2GameInstance()->GetControllerLiveOps();
	if (!BannerSizeBoxRef)
		return;
	const FString Offer = LiveOps.GetCurrentOffer();
	Show(BannerSizeBoxRef, !Offer.IsEmpty());
	if (Offer.IsEmpty())
		return;
	LiveOpsBannerOffer = CreateWidget<UPG2LiveOpsBannerOfferWidget>(
		GetPG2GameInstance(), GetPG2GameInstance()->GetControllerLiveOpsWidgets()->GetBannerClass(Offer));
	if (!LiveOpsBannerOffer)
		return;
	LiveOpsBannerOffer->LiveOpsWidget = this;
	BannerSizeBoxRef->SetContent(LiveOpsBannerOffer);
	LiveOpsBannerOffer->ShowOffer(Offer);
	LiveOpsBannerOffer->SetAvailable(LiveOps.GetAvailableOfferCount() > 0);
	RefreshOfferPrice();
}

void UPG2LiveOpsWidget::RefreshOfferPrice()
{
	const FFee Price = ShownRefreshPrice = GetRefreshPrice();
	if (LiveOpsBannerOffer)
		LiveOpsBannerOffer->ShowRefreshPrice(Price.Amount, GetPricePicture(Price.Kind), Price.Kind == VideoKind,
			GetPG2GameInstance()->GetControllerLiveOps()->HasNextOffer());
}

UPG2LiveOpsWidget::FFee UPG2LiveOpsWidget::GetRefreshPrice() const
{
	const UPG2ControllerLiveOps& LiveOps = *GetPG2GameInstance()->GetControllerLiveOps();
	const FPriceText Price(LiveOps.GetEvent().RefreshOfferPrice);
	const bool bVideo = Price.Word == VideoKind;
	if (!LiveOps.CanRefreshOffer() || (!bVideo && Price.GetCurrency() == ECurrencyType::ECT_None))
		return {};
	if (CanShowVideo())
		return {1, VideoKind};
	constexpr int32 CoinsForVideo = 500;
	return bVideo ? FFee{CoinsForVideo, TEXT("SC")} : FFee{Price.Amount, Price.Word};
}

void UPG2LiveOpsWidget::RefreshOffer()
{
	// The last video may have gone since, and whoever wants to watch one pays nothing else.
	const FFee Price = ShownRefreshPrice;
	const auto ShowNext = [this]
	{
		GetPG2GameInstance()->GetControllerLiveOps()->RefreshOffer();
		SetOfferLook();
	};
	if (Price.Amount < 1)
		return;
	if (Price.Kind == VideoKind)
		ShowVideo(ERVPlacement::ERV_LiveEventRefreshOffer, ShowNext);
	else if (Pay(Price.Amount, Price.Kind, TEXT("LiveOpsOfferRefresh")))
		ShowNext();
}

// --- Paying

const TCHAR* UPG2LiveOpsWidget::GetPricePicture(const FString& Kind)
{
	const FCurrencyLook& Look = FCurrencyLook::Find(Kind);
	return *Look.Icon ? Look.Icon : nullptr;
}

bool UPG2LiveOpsWidget::Pay(int32 Amount, const FString& Kind, const TCHAR* What) const
{
	return FPayingTap::IsMeantFor(ShownTime)
		&& GetHUD()->GetPlayerProfileManager()->SpendCurrencyWithEvent(
			Amount, FCurrencyLook::FindInPrice(Kind, ECurrencyType::ECT_Gems), What);
}

void UPG2LiveOpsWidget::SkipTask(int32 TaskIndex)
{
	UPG2ControllerLiveOps& LiveOps = *GetPG2GameInstance()->GetControllerLiveOps();
	const FLiveOpsTask& Task = LiveOps.GetEvent().Tasks[TaskIndex];
	if (Task.SkipCurrency != VideoKind)
	{
		if (Pay(Task.SkipPrice, Task.SkipCurrency, TEXT("Skip Task Price")))
			LiveOps.SkipTask(TaskIndex);
		return RefreshTasks();
	}
	ShowVideo(ERVPlacement::ERV_LiveEventSkipTask,
		[this, TaskIndex]
		{
			UPG2ControllerLiveOps& Controller = *GetPG2GameInstance()->GetControllerLiveOps();
			Controller.OnSkipVideoWatched(TaskIndex);
			if (Controller.GetEvent().Tasks[TaskIndex].SkipVideoCount <= 0)
				Controller.SkipTask(TaskIndex);
		});
}

bool UPG2LiveOpsWidget::CanShowVideo() const
{
	// The event's videos may all be watched as often as one likes.
	return GetPG2GameInstance()->GetControllerAds()->CanShowAd(ERVPlacement::ERV_LiveEventSkipTask);
}

void UPG2LiveOpsWidget::ShowVideo(ERVPlacement Placement, TFunction<void()> OnWatched)
{
	if (!CanShowVideo())
		return RefreshTasks();
	SetVideoRunning(true);
	const TCHAR* const ReportName = Placement == ERVPlacement::ERV_LiveEventSkipTask ? TEXT("LiveOpsSkipTaskRV")
		: Placement == ERVPlacement::ERV_LiveEventRefreshOffer						 ? TEXT("LiveOpsRefreshOfferRV")
																					 : TEXT("LiveOpsRV");
	const UPG2ControllerLiveOps& LiveOps = *GetPG2GameInstance()->GetControllerLiveOps();
	const auto OnEnded = [this, OnWatched, ReportName, &LiveOps, End = LiveOps.GetEvent().EndTimestamp](
							 ERVPlacement, bool bWatched)
	{
		SetVideoRunning(false);
		// Another event may have begun meanwhile.
		if (bWatched && LiveOps.GetEvent().EndTimestamp == End)
			OnWatched();
		RefreshTasks();
		GetPG2GameInstance()->GetControllerLiveOps()->OnReport.Broadcast(
			ReportName, {.Texts = {{TEXT("success"), LexToString(bWatched)}}});
	};
	GetPG2GameInstance()->GetControllerAds()->ShowRewardedVideo(
		Placement, FOnRewardedVideoFinished::CreateWeakLambda(this, OnEnded));
}

void UPG2LiveOpsWidget::SetVideoRunning(bool bRunning) const
{
	if (InputBlockerRef)
		InputBlockerRef->SetVisibility(bRunning ? ESlateVisibility::Visible : ESlateVisibility::Collapsed);
	if (GetHUD() && GetHUD()->GetNavigation() && GetHUD()->GetNavigation()->TopBar)
		GetHUD()->GetNavigation()->TopBar->SetDimRequest(bRunning, VideoDimReason);
}
