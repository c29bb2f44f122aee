#include "PostFight/PG2PostFightWidget.h"

#include "Career/FightMode.h"
#include "Career/PG2CareerTypes.h"
#include "Career/PG2ControllerCareer.h"
#include "Career/PG2NewCareer.h"
#include "Career/PG2ControllerCareerWidgets.h"
#include "Controls/RewardLook.h"
#include "EventScreens/PG2BoxingNightTutorial.h"
#include "Events/EventRewards.h"
#include "Events/PG2ControllerWinStreak.h"
#include "Game/PG2GameInstance.h"
#include "HUD/InterfaceSound.h"
#include "HUD/PG2HUDAssets.h"
#include "Items/PG2ControllerItems.h"
#include "Marketing/PG2ControllerAds.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "MenuHUD/PG2HUD.h"
#include "Online/PG2ControllerOnlineFight.h"
#include "PostFight/PG2ControllerPostFight.h"
#include "PostFight/PG2PostFightRankingWidget.h"
#include "PostFight/PG2PostFightSmallReward.h"
#include "PostFight/PG2PostFightStatLine.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "Shared/PG2Palette.h"
#include "Store/PG2ControllerShopInventory.h"
#include "Store/PG2ControllerStore.h"
#include "Store/PG2PanelShopAndInventory.h"
#include "Store/PG2ShopInventoryTypes.h"
#include "Store/PG2StoreUtils.h"
#include "UI/Widgets/VerticalBox.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/PG2RhomboidButtonWidget.h"
#include "UMG/Common/PG2UMGSpecialFXWidget.h"
#include "UMG/Common/WidgetHelpers.h"

using WidgetHelpers::SetText;
using WidgetHelpers::Show;

namespace
{
constexpr float CountingSeconds = 1.0f;

enum class EOutcome
{
	Victory,
	Defeat,
	Draw
};

EOutcome GetOutcome(EFightResult Result)
{
	if (IsWin(Result))
		return EOutcome::Victory;
	return Result == EFightResult::EFR_Lose || Result == EFightResult::EFR_LoseByKD ? EOutcome::Defeat : EOutcome::Draw;
}

constexpr struct
{
	const TCHAR* Title;
	const TCHAR* Sound;
	FLinearColor Color;
} Outcomes[] = {
	{TEXT("VICTORY"), TEXT("CUE_Crowd_Cheering"), {0.905f, 0.565f, 0.102f}},
	{TEXT("DEFEAT"), TEXT("CUE_Crowd_OOHing"), {0.8f, 0.84f, 0.92f}},
	{TEXT("FIGHT DRAWN"), TEXT("CUE_Crowd_Applause"), PaletteWhite},
};
}

void UPG2PostFightWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	for (int32 Index = 0; SmallRewardsVerticalBoxRef && Index < SmallRewardsVerticalBoxRef->GetChildrenCount(); ++Index)
	{
		if (auto* Reward = Cast<UPG2PostFightSmallReward>(SmallRewardsVerticalBoxRef->GetChildAt(Index)))
			AddSmallRewardReference(Reward);
	}
	SetText(NextButtonTextRef, GetText(TEXT("FIGHTER_CREATOR"), TEXT("NEXT")));
	SetText(FightStatisticsHeaderTextRef, GetText(TEXT("POSTFIGHT"), TEXT("FIGHT_STATISTICS")));
	SetText(FightAwardsHeaderTextRef, GetText(TEXT("POSTFIGHT"), TEXT("FIGHT_AWARDS")));
}

void UPG2PostFightWidget::NativeConstruct()
{
	Super::NativeConstruct();
	if (!NextButtonRef)
		return;
	OnClick(NextButtonRef, &UPG2PostFightWidget::NextClicked);
	NextButtonRef->SetIsEnabled(false);
	NextButtonRef->SetRenderOpacity(0.0f);
	OnClick(RewardButtonRef, &UPG2PostFightWidget::RewardItemClicked);
	OnClick(GoToSubscriptionButtonRef, &UPG2PostFightWidget::GoToSubscriptionClicked);
	if (!CoinMultiplyForAdButtonRef)
		return;
	CoinMultiplyForAdButtonRef->SetButtonColor(PaletteGreen);
	OnClick(CoinMultiplyForAdButtonRef, &UPG2PostFightWidget::MultiplyCoinsClicked);
}

void UPG2PostFightWidget::NativeDestruct()
{
	if (UPG2GameInstance* Game = GetPG2GameInstance())
		Game->GetTimerManager().ClearTimer(FollowUpTimer);
	if (GetHUD() && NextButtonRef)
		GetHUD()->RemoveOpenWidget(NextButtonRef);
	Super::NativeDestruct();
}

void UPG2PostFightWidget::Setup(UTWHUDObject* InHudParent, const FPostFightSummaryData* InSummary)
{
	constexpr float SecondsToFollowUp = 4.0f;
	HudParent = InHudParent;
	Summary = InSummary;
	if (BackgroundImageRef)
		BackgroundImageRef->ShowAtlasItem(
			GetPG2GameInstance()->GetControllerCareer()->GetNewCareerManager()->GetStageBackground(
				Summary->Chapter, Summary->Stage));
	ShowTitle();
	ShowStatistics();
	ShowCoins();
	ShowEventBonuses();
	ShowSubscriptionBonus();
	ShowMainReward();
	ShowOnlineRankings();
	ShowSmallRewards();
	SetupAndStartAnimations();
	GetPG2GameInstance()->GetTimerManager().SetTimer(
		FollowUpTimer, this, &UPG2PostFightWidget::FollowUp, SecondsToFollowUp);
}

void UPG2PostFightWidget::ShowTitle()
{
	const auto& Outcome = Outcomes[static_cast<int32>(GetOutcome(Summary->FightResult))];
	const bool bLesson = FFightMode::Of(Summary->EventType).bLesson;
	SetText(VictoryTextRef,
		bLesson ? GetText(TEXT("ONBOARDING&TUTORIALS"), TEXT("TUTORIAL_COMPLETED"))
				: GetText(TEXT("POSTFIGHT"), Outcome.Title));
	if (Summary->bIsMinigame)
	{
		if (GetOutcome(Summary->FightResult) == EOutcome::Defeat)
			SetText(VictoryTextRef, GetText(TEXT("POSTFIGHT"), TEXT("YOU LOSE!")));
		SetText(FightStatisticsHeaderTextRef, GetText(TEXT("DAILY TASKS"), TEXT("DT_TITLE_STAT")));
		SetText(FightAwardsHeaderTextRef, GetText(TEXT("ONLINE FIGHTS"), TEXT("AWARDS")));
	}
	if (VictoryTextRef)
		VictoryTextRef->SetColorAndOpacity(Outcome.Color);
	Show(StarCanvasPanelRef, Summary->bStageProgressed);
}

void UPG2PostFightWidget::ShowOnlineRankings()
{
	const bool bOnline = FFightMode::Of(Summary->EventType).bRanked;
	Show(OnlineFightPanelRef, bOnline);
	if (!bOnline || !RegionalRankingRef || !GlobalRankingRef)
		return;
	const UPG2ControllerOnlineFight& OnlineFight = *GetPG2GameInstance()->GetControllerOnlineFight();
	const FOnlineFightRankingRecord Record = OnlineFight.GetRankingRecord();
	RegionalRankingRef->ShowPlace(OnlineFight.GetRegionalRankingName(), Record.Regional, Record.LastRegional);
	GlobalRankingRef->ShowPlace(
		GetText(TEXT("ONLINE FIGHTS"), TEXT("GLOBAL_RANKING")), Record.Global, Record.LastGlobal);
}

void UPG2PostFightWidget::ShowStatistics()
{
	UPG2PostFightStatLine::Fill(StatLinesVerticalBoxRef, Summary->Statistics,
		GetPG2GameInstance()->GetControllerCareerWidgets()->PostFightStatLineWidgetClass);
}

void UPG2PostFightWidget::ShowCoins()
{
	constexpr float Delay = 0.8f;
	// The gym pays with training, and lessons with something else.
	const bool bPaid = !Summary->bIsMinigame && Summary->CoinsOfFight > 0;
	Show(CoinsRef, bPaid);
	Show(CoinsMultiplierTextRef, bPaid);
	if (bPaid)
		CountUp(AllCoinsValueTextRef, Summary->CoinsOfFight, Delay);

	// Whether there is a video turns out when he asks for it.
	const bool bOffered = Summary->CoinMultiplier > 1 && Summary->CoinsOfFight > 0;
	ShowCoinsName(bOffered ? Summary->CoinMultiplier : 1);
	Show(CoinMultiplierInfoTextRef, false);
	Show(CoinsMultiplierElementsCanvasPanelRef, bOffered);
	constexpr int32 Whole = 100;
	Show(CoinsMultiplierPercentBoostTextRef, bOffered);
	SetText(CoinsMultiplierPercentBoostTextRef, FString::Printf(TEXT("x%d%%"), Summary->CoinMultiplier * Whole));
	if (CoinMultiplyForAdButtonRef)
		CoinMultiplyForAdButtonRef->SetButtonText(GetText(TEXT("POPUPS"), TEXT("CLAIM_BUTTON")));
}

void UPG2PostFightWidget::ShowCoinsName(int32 Multiplier)
{
	constexpr const TCHAR* Keys[] = {TEXT("DC_DCOINS"), TEXT("DC_TCOINS"), TEXT("DC_QCOINS")};
	const bool bMany = Multiplier >= 2 && Multiplier < GetArrayCount(Keys) + 2;
	SetText(CoinsMultiplierTextRef,
		bMany ? GetText(TEXT("DOUBLECOINS"), Keys[Multiplier - 2]) : GetText(TEXT("STORE"), TEXT("COINS")));
}

void UPG2PostFightWidget::MultiplyCoinsClicked()
{
	UPG2GameInstance& Game = *GetPG2GameInstance();
	const auto Fail = [this](const TCHAR* Decision, const FString& Message)
	{
		ShowCoinsName(1);
		Show(CoinsMultiplierPercentBoostTextRef, false);
		OnMultiplyCoinsDecided(Decision, Message);
	};
	CoinMultiplyForAdButtonRef->SetIsEnabled(false);
	Game.GetControllerGameEvents()->SendEvent(EGameEvent::CoinsMultiplied);
	if (!Game.GetControllerAds()->CanShowAd(ERVPlacement::ERV_PostFight))
		return Fail(TEXT("ClaimNoVideo"), GetText(TEXT("POPUPS"), TEXT("NO_VIDEO_MESSAGE")));
	const auto OnFinished = [this, Fail](ERVPlacement, bool bWatched)
	{
		if (!bWatched)
			return Fail(TEXT("ClaimFailed"), GetText(TEXT("ERRORMESSAGES"), TEXT("ERR_SRY_ERR")));
		GetPG2GameInstance()->GetControllerPostFight()->MultiplyCoins();
		if (SpecialFXRef)
			SpecialFXRef->CountTo(AllCoinsValueTextRef, Summary->CoinsOfFight, CountingSeconds, 1.0f, 0.0f);
		else
			SetText(AllCoinsValueTextRef, FString::FromInt(Summary->CoinsOfFight));
		OnMultiplyCoinsDecided(TEXT("ClaimSuccess"), GetText(TEXT("DOUBLECOINS"), TEXT("DC_CONREW")));
	};
	Game.GetControllerAds()->ShowRewardedVideo(
		ERVPlacement::ERV_DoubleCoins, FOnRewardedVideoFinished::CreateWeakLambda(this, OnFinished));
}

void UPG2PostFightWidget::OnMultiplyCoinsDecided(const TCHAR* Decision, const FString& Message)
{
	Show(CoinsMultiplierElementsCanvasPanelRef, false);
	Show(CoinMultiplierInfoTextRef, true);
	SetText(CoinMultiplierInfoTextRef, Message);
	GetPG2GameInstance()->GetControllerAnalytics()->LogEvent(TEXT("popup.doubleCoins"),
		{.Texts = {{TEXT("decision"), Decision},
			 {TEXT("gameMode"), UPG2ControllerCareer::GetCareerEventTypeName(Summary->EventType)}}});
}

void UPG2PostFightWidget::ShowEventBonuses()
{
	const UPG2ControllerWinStreak& Streak = *GetPG2GameInstance()->GetControllerWinStreak();
	if (WinStreakButtonRef)
		WinStreakButtonRef->SetVisibility(
			Streak.IsActive() ? ESlateVisibility::HitTestInvisible : ESlateVisibility::Collapsed);
	SetText(WinStreakXpValueTextRef, FString::Printf(TEXT("+%d"), Summary->WinStreakCoins));
	Show(WinStreakPercentValueTextRef, Summary->WinStreakCoins > 0);
	SetText(WinStreakPercentValueTextRef, FString::Printf(TEXT("%d%%"), Streak.GetProgressPercent()));
	Show(RTGButtonRef, Summary->RoadPoints > 0);
	const int32 RoadPoints = Summary->bRoadPointsDoubled ? Summary->RoadPoints / 2 : Summary->RoadPoints;
	SetText(RTGPtsRef, FString::Printf(TEXT("+%d"), RoadPoints));
	Show(RTGNameTextRef, Summary->RoadPoints > 0 && Summary->bRoadPointsDoubled);
	SetText(
		RTGNameTextRef, GetText(TEXT("ROAD TO GLORY"), TEXT("BOXER BONUS +")) + FString::FromInt(Summary->RoadPoints));
}

void UPG2PostFightWidget::ShowSubscriptionBonus()
{
	const UPG2ControllerStore* Store = GetPG2GameInstance()->GetControllerStore();
	const bool bMember = Summary->bSubscriptionActive;
	Show(BoxingClubRef, Summary->SubscriptionCoins > 0 && (bMember || (Store && Store->IsClubOpen())));
	SetText(
		BoxingClubInfoTextRef, GetText(TEXT("POSTFIGHT"), bMember ? TEXT("VIP_BONUS_ADDED") : TEXT("JOIN_VIP_CLUB")));
	SetText(BoxingClubCoinValueTextRef, FString::Printf(TEXT("+%d"), Summary->SubscriptionCoins));
	SetText(BoxingClubXpValueTextRef, FString::Printf(TEXT("+%d"), Summary->SubscriptionExperience));
	if (GoToSubscriptionButtonRef)
		GoToSubscriptionButtonRef->SetVisibility(
			bMember ? ESlateVisibility::HitTestInvisible : ESlateVisibility::Visible);
}

void UPG2PostFightWidget::GoToSubscriptionClicked()
{
	// Who has joined meanwhile sees what he has.
	if (UPG2ControllerStore* Store = GetPG2GameInstance()->GetControllerStore())
		Store->ShowSubscriptionPopup(TEXT("PostFight"));
}

void UPG2PostFightWidget::ShowReward(UPG2Image* Picture, UPG2TextBlock* Value, const FString& Reward, float Delay)
{
	const FRewardLook Look = FRewardLook::Find(Reward);
	if (Picture)
		Picture->ShowAtlasItem(Look.SmallIcon);
	if (!Look.GetCaption().IsNumeric())
		return SetText(Value, Look.GetCaption());
	CountUp(Value, FCString::Atoi(*Look.GetCaption()), Delay);
}

void UPG2PostFightWidget::CountUp(UPG2TextBlock* Value, int32 Amount, float Delay)
{
	constexpr float SlowStart = 0.5f;
	SetText(Value, FString::FromInt(SpecialFXRef ? 0 : Amount));
	if (!SpecialFXRef || !Value)
		return;
	SpecialFXRef->CountFromTo(Value, 0, Amount, CountingSeconds, SlowStart, Delay);
	FTimerHandle Beginning;
	GetPG2GameInstance()->GetTimerManager().SetTimer(
		Beginning, FTimerDelegate::CreateWeakLambda(this, [this] { PlaySound(TEXT("CUE_GUI_FlyingStars")); }), Delay);
}

void UPG2PostFightWidget::ShowMainReward()
{
	constexpr float Delay = 2.4f;
	const bool bReward = !Summary->RewardItemText.IsEmpty();
	const bool bItem = !PG2StoreUtils::GetRewardItem(Summary->RewardItemText).IsEmpty();
	Show(MainRewardCanvasPanelRef, bReward);
	if (RewardButtonRef)
		RewardButtonRef->SetVisibility(bItem ? ESlateVisibility::Visible
				: bReward					 ? ESlateVisibility::HitTestInvisible
											 : ESlateVisibility::Collapsed);
	if (bReward)
		ShowReward(MainRewardImageRef, MainRewardTextRef, Summary->RewardItemText, Delay);
}

void UPG2PostFightWidget::ShowSmallRewards()
{
	constexpr float FirstDelay = 1.3f, DelayStep = 0.4f;
	TArray<FString> Rewards;
	if (Summary->Experience > 0)
		Rewards.Add(FString::Printf(TEXT("XP %d"), Summary->Experience));
	// There is little room.
	for (const FString& Reward : Summary->Rewards)
		AddUpReward(Rewards, Reward);
	for (int32 Index = 0; Index < SmallRewards.Num(); ++Index)
	{
		UPG2PostFightSmallReward* Widget = SmallRewards[Index];
		Show(Widget, Rewards.IsValidIndex(Index));
		if (!Rewards.IsValidIndex(Index))
			continue;
		Widget->Initialize();
		ShowReward(Widget->RewardImageRef, Widget->RewardValueTextRef, Rewards[Index], FirstDelay + DelayStep * Index);
	}
}

void UPG2PostFightWidget::SetupAndStartAnimations()
{
	constexpr int32 WithoutEnd = 0;
	PlayAnimation(ShowAnimationRef);
	PlayAnimation(RewardsAnimationRef);
	if (!Summary->bStageProgressed)
		return;
	PlayAnimation(StarAnimationRef);
	PlayAnimation(GlowAnimationRef, 0.0f, WithoutEnd);
}

void UPG2PostFightWidget::PlayCheerOrBooDependingOnResult()
{
	const APG2HUD* HUD = GetHUD();
	if (!HUD || !Summary)
		return;
	const EOutcome Outcome = GetOutcome(Summary->FightResult);
	// There is no crowd in the gym.
	const TCHAR* const InGym = Outcome == EOutcome::Defeat ? TEXT("CUE_miniGameFailure") : TEXT("CUE_miniGameSuccess");
	InterfaceSound::Play(Summary->bIsMinigame ? InGym : Outcomes[static_cast<int32>(Outcome)].Sound);
}

void UPG2PostFightWidget::OpenShop(int32 Section, const FString& Item)
{
	UPG2ControllerPostFight* PostFight = GetPG2GameInstance()->GetControllerPostFight();
	UPG2PanelShopAndInventory::Open(
		*GetHUD(), Section, Item, FSimpleDelegate::CreateUObject(PostFight, &UPG2ControllerPostFight::OnPostFightNext));
}

void UPG2PostFightWidget::FollowUp()
{
	UPG2ControllerShopInventory* Shop = GetPG2GameInstance()->GetControllerShopInventory();
	// Only the lesson's own button leads on.
	if (Shop && Summary && TeachToShop())
		return;
	bool bReminded = false;
	// Who keeps losing should look for better gear. Exercises don't count.
	if (Shop && Summary && !Summary->bIsMinigame)
	{
		Shop->CountReminderEvent(static_cast<int32>(Summary->FightResult), FFightMode::Of(Summary->EventType).bBoss);
		// A lost streak is bad enough.
		bReminded = !Summary->bStreakLost && !GetHUD()->CheckPopupVisible() && Shop->ShowReminderIfDue(0) != nullptr;
	}
	if (!bReminded)
		GetPG2GameInstance()->GetControllerAds()->TryShowInterstitial(EInterstisialPlacement::EI_AfterFight);
	if (!NextButtonRef)
		return;
	NextButtonRef->SetIsEnabled(true);
	PlayAnimation(NextAnimationRef);
	if (GetHUD())
		GetHUD()->PushOpenWidget(NextButtonRef);
}

bool UPG2PostFightWidget::TeachToShop()
{
	UPG2ControllerShopInventory& Shop = *GetPG2GameInstance()->GetControllerShopInventory();
	const bool bWaits = Shop.IsStoreTutorialActive() && Shop.GetStoreTutorialStep() == ESITS_00_WaitForLegendaryFight
		&& Shop.GetConfig().TutorialStepLegendaryFightLostEnabled;
	if (!bWaits || Summary->Tier != MainTier || GetOutcome(Summary->FightResult) != EOutcome::Defeat
		|| !TutorialLayerRef || !TutorialStepButtonRef)
		return false;
	Show(TutorialStepCanvasPanelRef, true);
	TutorialStepButtonRef->SetButtonText(GetText(TEXT("SHOP_AND_INVENTORY"), TEXT("GO_TO_SHOP")));
	OnClick(TutorialStepButtonRef, &UPG2PostFightWidget::ShopLessonTapped);
	TutorialLayerRef->ShowOverScreen(*this,
		GetText(TEXT("SHOP_AND_INVENTORY"), TEXT("ESITS_00_WaitForLegendaryFightLost")), {TutorialStepButtonRef});
	constexpr float UntilLaidOut = 0.1f;
	TutorialLayerRef->SetFingerToButton(
		TutorialStepButtonRef->ButtonRef, ETutorialFingerDirection::UpLeft, UntilLaidOut);
	return true;
}

void UPG2PostFightWidget::ShopLessonTapped()
{
	GetPG2GameInstance()->GetControllerShopInventory()->SetStoreTutorialStep(ESITS_02_Gift);
	OpenShop(ESIS_SHOP_EQUIPMENT, TEXT("LegendaryFightLost"));
}

void UPG2PostFightWidget::NextClicked()
{
	if (!NextButtonRef || !NextButtonRef->GetIsEnabled())
		return;
	NextButtonRef->SetIsEnabled(false);
	GetPG2GameInstance()->GetControllerPostFight()->OnPostFightNext();
}

void UPG2PostFightWidget::RewardItemClicked()
{
	const FString Reward = PG2StoreUtils::GetRewardItem(Summary->RewardItemText);
	const FCustomizableSet* Set = GetPG2GameInstance()->GetControllerItems()->FindCustomizableSet(Reward);
	OpenShop(ESIS_INVENTORY_GEAR, Set && Set->Items[0] ? Set->Items[0]->ItemUID : Reward);
}
