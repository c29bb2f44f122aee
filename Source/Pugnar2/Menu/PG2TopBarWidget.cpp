#include "Menu/PG2TopBarWidget.h"

#include "Core/Clock.h"
#include "Core/OnScreenMessages.h"
#include "Economy/PG2ControllerPushNotifications.h"
#include "EventScreens/PG2ControllerBoxingPassWidgets.h"
#include "Events/PG2ControllerBoxingPass.h"
#include "Events/PG2ControllerWinStreak.h"
#include "Fighter/ShownName.h"
#include "FirebaseKit.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "Gym/PG2PanelTrainingMain.h"
#include "HUD/TWHUDTweenManager.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Menu/PG2PanelMainHub.h"
#include "Menu/TopBarTexts.h"
#include "MenuHUD/PG2HUD.h"
#include "Platform/PlatformProcess.h"
#include "Popups/PG2PopupWinStreakInfoWidget.h"
#include "ProfilePages/PG2ControllerProfileInfo.h"
#include "ProfilePages/PG2PanelNewProfile.h"
#include "Profile/PG2PlayerProfile.h"
#include "Store/PG2ControllerStore.h"
#include "Store/PG2PanelShopAndInventory.h"
#include "Store/PG2ShopInventoryTypes.h"
#include "Store/PG2VipManager.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Server/PG2ControllerServer.h"
#include "Shared/GameText.h"
#include "Social/PG2ControllerFriends.h"
#include "Social/PG2ControllerGifts.h"
#include "UI/Widgets/HorizontalBox.h"
#include "UI/Widgets/ProgressBar.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2ControlPlayerAvatarWidget.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/PG2RhomboidButtonWidget.h"
#include "UMG/Common/PG2TextBlock.h"
#include "UMG/Common/WidgetHelpers.h"
#include "World/World.h"

namespace
{
/** Condition comes back while the player looks on, and its free time runs out. */
constexpr float ConditionSeconds = 1.0f;

using WidgetHelpers::SetText;
using WidgetHelpers::Show;

/** It has to be touched itself. */
void Show(UPG2Button* Button, bool bShown)
{
	if (Button)
		Button->SetVisibility(bShown ? ESlateVisibility::Visible : ESlateVisibility::Collapsed);
}
}

void UPG2TopBarWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	OnClick(OptionsButtonRef, &UPG2TopBarWidget::ButtonOptionsPressed);
	OnClick(SoftCurrencyButtonRef, &UPG2TopBarWidget::ButtonCoinsPressed);
	OnClick(HardCurrencyButtonRef, &UPG2TopBarWidget::ButtonDiamondsPressed);
	OnClick(LevelButtonRef, &UPG2TopBarWidget::ButtonLevelPressed);
	OnClick(ConditionButtonRef, &UPG2TopBarWidget::ButtonConditionPressed);
	OnClick(WinStreakButtonRef, &UPG2TopBarWidget::ButtonWinStreakPressed);
	OnClick(ProfileButtonRef, &UPG2TopBarWidget::ButtonProfilePressed);
	OnClick(FriendsButtonRef, &UPG2TopBarWidget::ButtonFriendsPressed);
	OnClick(BoxingPassButtonRef, &UPG2TopBarWidget::ButtonBoxingPassPressed);
	OnClick(SubscriptionButtonRef, &UPG2TopBarWidget::ButtonSubscriptionPressed);
	if (BPClaimButton)
	{
		BPClaimButton->SetButtonText(GetText(TEXT("LOTTERY"), TEXT("CLAIM")));
		OnClick(BPClaimButton, &UPG2TopBarWidget::ButtonBoxingPassPressed);
	}
	if (UPG2PlayerProfile* Profile = GetPG2GameInstance() ? GetPG2GameInstance()->GetPlayerProfile() : nullptr)
	{
		ApplyRules();
		SetCoins(Profile->GetCoins(), true);
		SetDiamonds(Profile->GetGems(), true);
		GetPG2GameInstance()->OnPlayerProfileReplaced.AddWeakLambda(this,
			[this]
			{
				ApplyRules();
				Refresh();
			});
	}
	if (UPG2ControllerGifts* Gifts = GetPG2GameInstance() ? GetPG2GameInstance()->GetGiftsController() : nullptr)
		Gifts->OnGiftsChanged.AddUObject(this, &UPG2TopBarWidget::UpdateFriendsNotification);
	UpdateFriendsNotification();
	SetDim(false);
}

void UPG2TopBarWidget::ApplyRules() const
{
	UPG2PlayerProfile& Profile = *GetPG2GameInstance()->GetPlayerProfile();
	// Experience waits until it is spent in the gym; without one, it counts at once.
	Profile.SetFighterValueMode(UPG2HUDNavigation::HasPanelClass(TEXT("gym")));
	const TCHAR* const Section = TEXT("EnergyConfig");
	if (const UPG2ControllerOnlineSettings* Settings = GetPG2GameInstance()->GetControllerOnlineSettings())
		Profile.SetNewEnergySystem(
			Settings->GetBool(TEXT("NewEnergyPopup"), Section) && Settings->GetBool(TEXT("NewEnergySystem"), Section));
}

void UPG2TopBarWidget::NativeConstruct()
{
	Super::NativeConstruct();
	Refresh();
	if (APG2HUD* HUD = GetHUD())
		HUD->GetWorldTimerManager().SetTimer(
			ConditionTimer, this, &UPG2TopBarWidget::UpdateCondition, ConditionSeconds, true);
}

void UPG2TopBarWidget::SetShown(bool bShown)
{
	SetVisibility(bShown ? ESlateVisibility::SelfHitTestInvisible : ESlateVisibility::Collapsed);
}

void UPG2TopBarWidget::Open(const TCHAR* MenuName)
{
	APG2HUD* HUD = GetHUD();
	if (HUD && HUD->GetNavigation() && !HUD->CheckPopupVisible())
		HUD->GetNavigation()->OpenPanel(MenuName);
}

void UPG2TopBarWidget::ButtonLevelPressed()
{
	APG2HUD* HUD = GetHUD();
	if (!HUD || !HUD->GetNavigation() || HUD->CheckPopupVisible())
		return;
	// Experience waits there, also for who is in the gym already.
	if (UPG2PanelTrainingMain* Training = HUD->GetNavigation()->FindPanel<UPG2PanelTrainingMain>())
		Training->OpenStatsTab();
	Open(TEXT("gym"));
}

void UPG2TopBarWidget::ButtonOptionsPressed()
{
	if (!GetHUD() || GetHUD()->CheckPopupVisible())
		return;
	Open(TEXT("options"));
	CountTesterTap();
}

void UPG2TopBarWidget::CountTesterTap()
{
	constexpr int32 EnoughTaps = 11;
	constexpr double LongestPause = 1.0;
	const double Now = FClock::GetSeconds();
	TesterTaps = Now - std::exchange(LastTesterTap, Now) > LongestPause ? 1 : TesterTaps + 1;
	if (TesterTaps < EnoughTaps)
		return;
	TesterTaps = 0;
	if (!GetPG2GameInstance()->GetControllerOnlineSettings()->GetBool(
			TEXT("IsFirebaseTokenCopyEnabled"), TEXT("FirebaseConfig")))
		return;
	FPlatformProcess::CopyToClipboard(*GetPG2GameInstance()->GetControllerPushNotifications()->GetMessagingToken());
	GetPG2GameInstance()->GetControllerAnalytics()->SetUserProperty(TEXT("istester"), TEXT("true"));
	FFirebaseKitCore::Get().DebugTokens();
}

void UPG2TopBarWidget::OpenStore(int32 Section, const TCHAR* Source, const TCHAR* Where, const TCHAR* Click) const
{
	APG2HUD* HUD = GetHUD();
	if (!HUD || !HUD->GetNavigation() || HUD->CheckPopupVisible())
		return;
	Report(TEXT("menu.enterShop"), {.Texts = {{TEXT("where"), Where}}});
	if (UPG2ControllerAnalytics* Analytics = GetPG2GameInstance()->GetControllerAnalytics())
		Analytics->LogDesignEvent(Click);
	UPG2PanelShopAndInventory::Open(*HUD, Section, Source);
}

void UPG2TopBarWidget::Report(const TCHAR* EventName, const FPG2EventParameters& Parameters) const
{
	if (UPG2ControllerAnalytics* Analytics = GetPG2GameInstance()->GetControllerAnalytics())
		Analytics->LogEvent(EventName, Parameters);
}

bool UPG2TopBarWidget::HasProfilePages() const
{
	const UPG2ControllerProfileInfo* Pages = GetPG2GameInstance()->GetControllerProfileInfo();
	return Pages && Pages->IsNewProfileEnabled();
}

void UPG2TopBarWidget::ButtonProfilePressed()
{
	if (!HasProfilePages())
		return ButtonFriendsPressed();
	if (!GetHUD() || !GetHUD()->GetNavigation())
		return;
	Report(TEXT("menu.enterProfile"));
	// He may be looking at somebody else's.
	if (UPG2PanelNewProfile* Profile = GetHUD()->GetNavigation()->FindPanel<UPG2PanelNewProfile>())
		Profile->SetProfile(GetPG2GameInstance()->GetPlayerProfile()->GetAccountId(), TEXT("TopBar"));
	GetHUD()->GetNavigation()->OpenPanel(TEXT("newProfile"));
}

void UPG2TopBarWidget::ButtonConditionPressed()
{
	if (!GetHUD() || GetHUD()->CheckPopupVisible())
		return;
	FOnScreenMessages::Get().Add(5.0f, FColor::Red, TEXT("ButtonConditionPressed"));
	OpenEnergyRefill();
	Report(TEXT("menu.enterCondition"));
}

void UPG2TopBarWidget::ButtonCoinsPressed()
{
	OpenStore(ESIS_SHOP_COINS, TEXT("coinButton"), TEXT("Coins"), TEXT("[Menu] Coins click"));
}

void UPG2TopBarWidget::ButtonDiamondsPressed()
{
	OpenStore(ESIS_SHOP_DIAMONDS, TEXT("diamondButton"), TEXT("Diamonds"), TEXT("[Menu] Diamond click"));
}

void UPG2TopBarWidget::ButtonStoreHUBPressed()
{
	if (!GetHUD() || GetHUD()->CheckPopupVisible())
		return;
	// Only the older store has a first page of its own.
	if (GetPG2GameInstance()->IsShopInventoryEnabled())
		UPG2PanelShopAndInventory::Open(*GetHUD(), ESIS_SHOP_COINS, TEXT("coinButton"));
	else
		OpenStore(ESIS_SHOP_EQUIPMENT, TEXT("storeButton"), TEXT("Basket"), TEXT("[Menu] Basket click"));
}

void UPG2TopBarWidget::ButtonFriendsPressed()
{
	const UPG2ControllerFriends* Friends = GetPG2GameInstance()->GetFriendsController();
	const UPG2ControllerServer* Server = GetPG2GameInstance()->GetControllerServer();
	const bool bUnreachable = Server && Server->IsServerEnabled() && !Server->IsCheckedIn();
	if (!GetHUD() || !GetHUD()->GetNavigation() || bUnreachable || Friends->ShowReceivedGifts())
		return;
	UPG2PanelMainHub* Hub = GetHUD()->GetNavigation()->FindPanel<UPG2PanelMainHub>();
	if (Friends->IsNewFriendsFeatureEnabled() || !Hub)
		return GetHUD()->GetNavigation()->OpenPanel(TEXT("friends"));
	Hub->PressFriends();
	Report(TEXT("menu.enterFacebook"));
}

void UPG2TopBarWidget::UpdateFriendsNotification()
{
	UPG2GameInstance* GameInstance = GetPG2GameInstance();
	UPG2ControllerGifts* Gifts = GameInstance ? GameInstance->GetGiftsController() : nullptr;
	Show(FriendsNotificationRef,
		Gifts && GameInstance->GetFriendsController()->IsNewFriendsFeatureEnabled() && !Gifts->GetGifts().IsEmpty());
}

void UPG2TopBarWidget::OpenEnergyRefill()
{
	if (GetHUD() && GetHUD()->GetNavigation())
		GetHUD()->GetNavigation()->OpenEnergyRefill();
}

void UPG2TopBarWidget::FlashCondition()
{
	constexpr int32 Times = 3;
	constexpr float Seconds = 0.4f;
	const auto SetBrightness = TDelegate<void(float)>::CreateWeakLambda(
		this, [this](float Brightness) { ConditionButtonRef->SetRenderOpacity(Brightness); });
	for (int32 Index = 0; ConditionButtonRef && GetHUD() && Index < Times; ++Index)
		GetHUD()->TweenManager->AddTween(this, TEXT("GreyOut"), SetBrightness, 1.0f, 0.2f,
			{.Duration = Seconds, .Delay = 2.0f * Seconds * Index, .LoopMode = TweenLoopMode_BounceOnce});
}

void UPG2TopBarWidget::Refresh()
{
	const UPG2GameInstance* GameInstance = GetPG2GameInstance();
	const UPG2PlayerProfile* Profile = GameInstance ? GameInstance->GetPlayerProfile() : nullptr;
	if (!Profile)
		return;
	UpdateName();
	UpdateAvatar();
	Show(FriendsButtonRef, HasProfilePages() && UPG2HUDNavigation::HasPanelClass(TEXT("friends")));
	SetText(ProfileScoreTextBlockRef, Profile->GetCurrentFighter()->GetRecordText());
	FollowBalances(*Profile);
	UpdateLevel();
	UpdateSubscription();
	UpdateCondition();
	UpdateWinStreak();
	UpdateBoxingPass();
	UpdateTutorialFinger();
}

void UPG2TopBarWidget::UpdateTutorialFinger()
{
	constexpr int32 Loops = 1000;
	const UPG2ControllerProfileInfo* Pages = GetPG2GameInstance()->GetControllerProfileInfo();
	const UPG2HUDNavigation* Navigation = GetHUD() ? GetHUD()->GetNavigation() : nullptr;
	const bool bShown = TutorialFingerSizeBox && Pages && Pages->IsNewProfilePending() && DimReasons.IsEmpty()
		&& Navigation && Navigation->GetCurrentMenuName() == TEXT("mainHub");
	if (bShown && !TutorialFingerSizeBox->IsVisible())
		PlayAnimation(TutorialFingerAnimationRef, 0.0f, Loops, EUMGSequencePlayMode::PingPong);
	Show(TutorialFingerSizeBox, bShown);
}

void UPG2TopBarWidget::FollowBalances(const UPG2PlayerProfile& Profile)
{
	if (Coins.Target != Profile.GetCoins())
		SetCoins(Profile.GetCoins(), false);
	if (Diamonds.Target != Profile.GetGems())
		SetDiamonds(Profile.GetGems(), false);
}

void UPG2TopBarWidget::UpdateName()
{
	SetText(ProfileNameTextBlockRef, GetShownName(*GetPG2GameInstance()->GetPlayerProfile()->GetCurrentFighter()));
}

void UPG2TopBarWidget::UpdateAvatar()
{
	if (AvatarImageRef)
		AvatarImageRef->SetupFromProfile(GetPG2GameInstance()->GetPlayerProfile());
	const UPG2VipManager* Vips = UPG2VipManager::Find(GetPG2GameInstance());
	const FString Frame = UPG2VipManager::GetAvatarFrame(Vips ? Vips->GetVipLevel() : 0);
	Show(VipAvatarFrameImageRef, !Frame.IsEmpty());
	if (VipAvatarFrameImageRef && !Frame.IsEmpty())
		VipAvatarFrameImageRef->ShowAtlasItem(Frame);
}

void UPG2TopBarWidget::UpdateWinStreak()
{
	const UPG2ControllerWinStreak* Streak = GetPG2GameInstance()->GetControllerWinStreak();
	const bool bShown = Streak && Streak->IsActive();
	Show(WinStraekSizeBox, bShown);
	if (!bShown)
		return;
	constexpr float BarWidth = 76.0f;
	const int32 Percent = Streak->GetProgressPercent();
	const float Part = FMath::Clamp(static_cast<float>(Percent) / 100.0f, 0.0f, 1.0f);
	SetText(WinStreakTextBlockRef, FString::Printf(TEXT("%d%%"), Percent));
	if (WinstreakProgressBarRef)
		WinstreakProgressBarRef->SetPercent(Part);
	if (WinstreakArrowRef)
		WinstreakArrowRef->SetRenderTranslation({(Part - 0.5f) * BarWidth, 0.0f});
	if (WinStrakFlamesRef)
		WinStrakFlamesRef->SetRenderOpacity(Percent > 0 ? 1.0f : 0.35f);
}

void UPG2TopBarWidget::UpdateBoxingPass()
{
	UPG2ControllerBoxingPass* Pass = GetPG2GameInstance()->GetControllerBoxingPass();
	const bool bRuns = Pass && Pass->IsActive() && Pass->UpdateSeason();
	Show(BoxingPassButtonRef, bRuns);
	Show(BattlePassNotificationSizeBox, bRuns && Pass->HasClaimableReward());
	if (!bRuns)
		return;
	SetText(BoxingPassTextBlockRef, FString::FromInt(Pass->GetCurrentLevel()));
	if (BPIcon)
		BPIcon->ShowAtlasItem(GetPG2GameInstance()->GetPlayerProfile()->HasPremiumBoxingPass()
				? TEXT("IT_boxing_pass_premium_bagde_icon")
				: TEXT("IT_boxing_pass_free_bagde_icon"));
}

void UPG2TopBarWidget::ButtonBoxingPassPressed()
{
	// The season may have ended meanwhile.
	UpdateBoxingPass();
	if (!BoxingPassButtonRef || !BoxingPassButtonRef->IsVisible())
		return;
	Report(TEXT("menu.battlepass"));
	GetPG2GameInstance()->GetControllerBoxingPassWidgets()->ShowMainWidget();
}

void UPG2TopBarWidget::ButtonWinStreakPressed()
{
	if (!GetHUD() || GetHUD()->CheckPopupVisible())
		return;
	UPG2ControllerWinStreak* Streak = GetPG2GameInstance()->GetControllerWinStreak();
	if (Streak && Streak->IsProtectionOffered())
		Streak->ShowWinStreakPopup();
	else
		UPG2PopupWinStreakInfoWidget::Open(*GetHUD());
}

void UPG2TopBarWidget::UpdateSubscription()
{
	UPG2ControllerStore* Store = GetPG2GameInstance()->GetControllerStore();
	if (!Store)
		return;
	WidgetHelpers::Show(SubscriptionButtonRef, Store->IsClubOpen() || Store->IsClubMember());
	if (SubscriptionButtonRef && SubscriptionButtonRef->IsVisible())
		SubscriptionButtonRef->SetVisibility(ESlateVisibility::Visible);
}

void UPG2TopBarWidget::ButtonSubscriptionPressed()
{
	if (UPG2ControllerStore* Store = GetPG2GameInstance()->GetControllerStore())
		Store->ShowSubscriptionPopup(TEXT("TopBar"));
}

void UPG2TopBarWidget::UpdateLevel()
{
	const UPG2PlayerProfile& Profile = *GetPG2GameInstance()->GetPlayerProfile();
	const UPG2FighterProfile* Fighter = Profile.GetCurrentFighter();
	if (ExpProgressBarRef)
		ExpProgressBarRef->SetPercent(Fighter->GetLevelProgress());
	if (AlternativeExpProgressBarRef)
		AlternativeExpProgressBarRef->SetPercent(Fighter->GetCappedLevelProgress());
	BlinkExperience(Fighter->IsLevelCapReached());

	ReportLevel(Fighter->GetLevel());
	const FString Level = TopBarTexts::GetLevel(Profile);
	if (Level.Equals(ShownLevel))
		return;
	// The old level gives way to the new one.
	SetText(LevelTextBlockRef, ShownLevel);
	SetText(LevelPreviewTextBlockRef, Level);
	ShownLevel = Level;
	if (APG2HUD* HUD = GetHUD())
		HUD->TweenManager->AddTween(this, TEXT("LevelUpPreview"),
			TDelegate<void(float)>::CreateUObject(this, &UPG2TopBarWidget::OnLevelPreview), 0.0f, 1.0f,
			{.Duration = 1.0f});
}

void UPG2TopBarWidget::ReportLevel(int32 Level)
{
	const int32 Before = std::exchange(LastLevel, Level);
	const UPG2ControllerOnlineSettings* Settings = GetPG2GameInstance()->GetControllerOnlineSettings();
	if (Before == 0 || Before == Level || !Settings)
		return;
	const int32 Tier =
		Settings->GetIntArray(TEXT("UAPlayerLevelTiers"), TEXT("LiveOpsConfig"), TEXT("5,10,15")).Find(Level);
	if (Tier != INDEX_NONE)
		Report(*FString::Printf(TEXT("ua_level_achieved_tier%d"), Tier + 1));
}

void UPG2TopBarWidget::BlinkExperience(bool bBlink)
{
	const FName Tween = TEXT("ExpBarNewXPBlinking");
	UWidget* const Bar = AlternativeExpProgressBarRef;
	if (!Bar || !GetHUD() || GetHUD()->TweenManager->FindTween(this, Tween) == bBlink)
		return;
	Bar->SetRenderOpacity(1.0f);
	GetHUD()->TweenManager->RemoveTweens(this, Tween);
	if (bBlink)
		GetHUD()->TweenManager->AddTween(this, Tween,
			TDelegate<void(float)>::CreateWeakLambda(this, [Bar](float Opacity) { Bar->SetRenderOpacity(Opacity); }),
			1.0f, 0.3f, {.Duration = 1.0f, .LoopMode = TweenLoopMode_Bounce});
}

void UPG2TopBarWidget::OnLevelPreview(float Progress)
{
	if (LevelTextBlockRef)
		LevelTextBlockRef->SetRenderOpacity(FMath::Clamp(1.0f - 4.0f * Progress, 0.0f, 1.0f));
	if (LevelPreviewTextBlockRef)
		LevelPreviewTextBlockRef->SetRenderOpacity(FMath::Clamp(1.5f * Progress, 0.0f, 1.0f));
}

void UPG2TopBarWidget::UpdateCondition()
{
	UPG2PlayerProfile& Profile = *GetPG2GameInstance()->GetPlayerProfile();
	SetText(ConditionTextBlockRef, TopBarTexts::GetCondition(Profile));
	SetText(UnlimitedTimeTextBlockRef, TopBarTexts::GetUnlimitedTime(Profile));
	Show(InfinityImageRef, Profile.HasUnlimitedCondition());
}

void UPG2TopBarWidget::Set(FCounter& Counter, int32 Value, bool bImmediate)
{
	Counter.Target = Value;
	if (bImmediate)
		Counter.Shown = Value;
	Counter.Start = Counter.Shown;
	Counter.Time = 0.0f;
	ShowCounters();
}

bool UPG2TopBarWidget::FCounter::Tick(float DeltaTime)
{
	if (Shown == Target)
		return false;
	Time = FMath::Min(Time + DeltaTime, 1.0f);
	const double Rest = FMath::Pow(1.0f - Time, 4.0f);
	Shown = Time < 1.0f ? static_cast<int32>(Start + (1.0 - Rest) * (static_cast<double>(Target) - Start)) : Target;
	return true;
}

void UPG2TopBarWidget::ShowCounters()
{
	SetText(SoftCurrencyTextBlockRef, UTWHUDObject::FormatThousands(Coins.Shown));
	SetText(HardCurrencyTextBlockRef, UTWHUDObject::FormatThousands(Diamonds.Shown));
}

void UPG2TopBarWidget::FitToWidth()
{
	UHorizontalBox* Box = TopBarButtonsHorizontalBox;
	const float Room = Box ? Box->GetCachedGeometry().GetLocalSize().X : 0.0f;
	if (Room <= 0.0f)
		return;
	if (UsualPaddings.IsEmpty())
	{
		for (const UPanelSlot* Part : Box->GetSlots())
			UsualPaddings.Add(static_cast<const UBoxSlot*>(Part)->Padding);
	}
	float Between = 0.0f;
	for (int32 Index = 0; Index < UsualPaddings.Num(); ++Index)
	{
		if (Box->GetChildAt(Index)->GetVisibility() != ESlateVisibility::Collapsed)
			Between += UsualPaddings[Index].GetDesiredSize().X;
	}
	const float Parts = Box->GetDesiredSize().X - Between * PaddingScale;
	constexpr float Closest = 0.4f, LeastChange = 0.02f;
	const float Wanted = FMath::Clamp((Room - Parts) / FMath::Max(Between, 1.0f), Closest, 1.0f);
	// With a long clock and a full purse, all of it is a little smaller.
	Box->SetRenderTransformPivot({0.0f, 0.5f});
	Box->SetRenderScale(FVector2D(FMath::Min(Room / FMath::Max(Parts + Between * Wanted, 1.0f), 1.0f)));
	if (FMath::Abs(Wanted - PaddingScale) < LeastChange)
		return;
	PaddingScale = Wanted;
	for (int32 Index = 0; Index < UsualPaddings.Num(); ++Index)
	{
		FMargin Padding = UsualPaddings[Index];
		Padding.Left *= PaddingScale;
		Padding.Right *= PaddingScale;
		static_cast<UBoxSlot*>(Box->GetSlots()[Index])->SetPadding(Padding);
	}
}

void UPG2TopBarWidget::NativeTick(const FGeometry& MyGeometry, float InDeltaTime)
{
	Super::NativeTick(MyGeometry, InDeltaTime);
	if (const UPG2GameInstance* GameInstance = GetPG2GameInstance())
		FollowBalances(*GameInstance->GetPlayerProfile());
	const bool bCoinsChanged = Coins.Tick(InDeltaTime), bDiamondsChanged = Diamonds.Tick(InDeltaTime);
	if (bCoinsChanged || bDiamondsChanged)
		ShowCounters();
	FitToWidth();
}

void UPG2TopBarWidget::SetDimRequest(bool bAdd, const FString& Reason)
{
	if (bAdd)
		DimReasons.Add(Reason);
	else
		DimReasons.Remove(Reason);
	FollowDimRequests();
}

void UPG2TopBarWidget::ClearDimRequests()
{
	DimReasons.Empty();
	FollowDimRequests();
}

void UPG2TopBarWidget::FollowDimRequests()
{
	SetDim(!DimReasons.IsEmpty());
	UpdateTutorialFinger();
}

void UPG2TopBarWidget::SetDim(bool bInShouldUseDim)
{
	const ESlateVisibility Wanted = bInShouldUseDim ? ESlateVisibility::Visible : ESlateVisibility::Collapsed;
	if (DimImageRef)
		DimImageRef->SetVisibility(Wanted);
	if (InputBlockButtonRef)
		InputBlockButtonRef->SetVisibility(Wanted);
}
