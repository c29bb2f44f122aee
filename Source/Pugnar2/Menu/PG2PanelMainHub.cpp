#include "Menu/PG2PanelMainHub.h"

#include "Appearance/PG2CustomizationComponent.h"
#include "Career/PG2ControllerCareer.h"
#include "Controls/ButtonShine.h"
#include "Controls/PG2ControlFillBar.h"
#include "Controls/PG2ControlReward.h"
#include "Controls/PG2ControlTinyMessageFrame.h"
#include "Core/OnScreenMessages.h"
#include "Customization/ItemOffer.h"
#include "EventScreens/PG2ControllerLiveOpsWidgets.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2ControllerDevicePerformance.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "Gym/PG2PanelTrainingMain.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTweenManager.h"
#include "Lottery/PG2DailyLotteryManager.h"
#include "Marketing/PG2ControllerAds.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Marketing/PG2ControllerAnalyticsHelper.h"
#include "Menu/PG2BoxerMenu.h"
#include "Menu/PG2FrameMainHubCustomization.h"
#include "Menu/PG2FrameMainHubFriends.h"
#include "Menu/PG2SceneManager.h"
#include "MenuHUD/PG2HUD.h"
#include "Offers/PG2ControllerOffers.h"
#include "Online/PG2FightInvitationManager.h"
#include "Online/PG2MultiplayerManager.h"
#include "Popups/PG2PopupController.h"
#include "Popups/PG2PopupInvitation.h"
#include "Popups/PG2PopupMonetizationResult.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"
#include "Server/PG2ControllerServer.h"
#include "ServerData/PG2FriendsManager.h"
#include "Social/FriendsUI.h"
#include "Social/PG2ControllerFriends.h"
#include "Social/PG2ControllerFriendsWidgets.h"
#include "Social/PG2ControllerGifts.h"
#include "Social/PG2FriendsInviteWidget.h"
#include "Social/PG2PanelMenuFriendsMain.h"
#include "Store/PG2ControllerStore.h"
#include "Store/PG2StoreUtils.h"
#include "Store/PG2VipManager.h"
#include "UI/Canvas/Texture2D.h"

struct UPG2PanelMainHub::FEntry
{
	const TCHAR* Area;
	const TCHAR* CaptionArea;
	const TCHAR* CaptionKey;
	/** Where it leads. */
	const TCHAR* MenuName;
	/** Null for a tile with contents of its own. */
	const TCHAR* Icon;
};

namespace
{
struct FStatistic
{
	EFighterStat Stat;
	const TCHAR* IconArea;
	const TCHAR* BarArea;
	const TCHAR* TextArea;
};
constexpr FStatistic Statistics[] = {
	{EFighterStat::EFS_Strength, TEXT("icon_stats_strength"), TEXT("profile_progressbar_strength"),
		TEXT("area_text_strength_value")},
	{EFighterStat::EFS_Stamina, TEXT("icon_stats_stamina"), TEXT("profle_progressbar_stamina"),
		TEXT("area_text_stamina_value")},
	{EFighterStat::EFS_Speed, TEXT("icon_stats_speed"), TEXT("profile_progressbar_speed"),
		TEXT("area_text_speed_value")},
	{EFighterStat::EFS_Health, TEXT("icon_stats_health"), TEXT("profile_progressbar_health"),
		TEXT("area_text_health_value")},
};

FString GetText(const TCHAR* Key)
{
	return ::GetText(TEXT("MAIN_MENU"), Key);
}

/** How far the player has trained his boxer, and what he could still spend. */
void DescribePlayer(UPG2ControllerAnalytics& Analytics, const UPG2PlayerProfile& Profile)
{
	const UPG2FighterProfile& Fighter = *Profile.GetCurrentFighter();
	const FFighterStats& Stats = Fighter.BasicInfo.Stats;
	const auto Tell = [&](const FString& Name, int64 Value)
	{ Analytics.SetUserProperty(Name, FString::Printf(TEXT("%lld"), static_cast<long long>(Value))); };
	constexpr const TCHAR* Names[] = {TEXT("Strength"), TEXT("Stamina"), TEXT("Speed"), TEXT("Health")};
	for (int32 Index = 0; Index < GetArrayCount(Statistics); ++Index)
	{
		const EFighterStat Stat = Statistics[Index].Stat;
		Tell(Names[Index] + FString(TEXT("StatXp")), Stats.StatPoints[static_cast<int32>(Stat)]);
		Tell(Names[Index] + FString(TEXT("StatLevel")), Fighter.GetStat(Stat));
	}
	Tell(TEXT("unused_xp"), Fighter.GetModePoints());
	Tell(TEXT("spent_xp"), Stats.TrainedPoints);
	Tell(TEXT("level"), Fighter.GetLevel());
	Tell(TEXT("soft_currency"), Profile.GetCoins());
	Tell(TEXT("hard_currency"), Profile.GetGems());
}
}

void UPG2PanelMainHub::Build()
{
	GetAssets()->AppendLayoutPanelMainHub(LayoutsArray);
	// The level may have a real ring, with the player's own fighter in it.
	const bool bScene = APG2BoxerMenu::GetInstance() != nullptr;
	if (!bScene)
		ShowBackdrop(UTWHUDImage::Create(this, NAME_None), TEXT("MenuBackground"));

	MakeCustomization();
	MakeFriends();
	UTWHUDButton* Training =
		MakeTile({TEXT("area_tile_training"), TEXT("area_text_training"), TEXT("TRAINING"), TEXT("gym"), nullptr});
	MakeStatistics(Training);
	TrainingNotification = UTWHUDImage::Create(Training, TEXT("icon_notification_training"), INDEX_NONE, EHOAP_RIGHT);
	MakeLottery(MakeTile(
		{TEXT("area_tile_lottery"), TEXT("area_text_lottery"), TEXT("LOTTERY"), TEXT("lotteryDeck"), nullptr}));
	MakeFightButton();
	if (!bScene)
		MakeBoxer();
	News = UPG2ControlTinyMessageFrame::Create(this);
	if (UPG2ControllerStore* Store = GetGameInstance()->GetControllerStore())
		Store->OnArrivedLate.AddUObject(this, &UPG2PanelMainHub::TellOfLatePurchase);
}

void UPG2PanelMainHub::OnProfileReplaced()
{
	DressBoxer();
	OnProfileChanged();
	Customization->Refresh();
	RefreshLottery();
	Friends->RefreshSocialTile();
}

void UPG2PanelMainHub::OnProfileChanged()
{
	RefreshStatistics();
	RefreshNotifications();
	Customization->LeaveOutOwned();
}

void UPG2PanelMainHub::TellOfLatePurchase()
{
	UPG2ControllerStore* Store = GetGameInstance()->GetControllerStore();
	if (bVisible && Store && !GetHUD()->CheckPopupVisible() && std::exchange(Store->bArrivedLate, false))
		UPG2PopupMonetizationResult::Open(*GetHUD());
}

UTWHUDButton* UPG2PanelMainHub::MakeTile(const FEntry& Entry)
{
	UTWHUDButton* Tile = MakeTileButton(Entry.Area);
	if (Entry.Icon)
		MakeTileIcon(Tile, Entry.Icon);
	UTWHUDTextBox::Create(Tile, Entry.CaptionArea, GetText(Entry.CaptionKey),
		{.Font = GetAssets()->FontHandle72, .AdjustPosition = EHOAP_LEFT});

	const TCHAR* const MenuName = Entry.MenuName;
	AddPadlockIfClosed(Tile, MenuName, {0.95f, 0.05f});
	Tile->OnReleased.AddWeakLambda(this, [this, MenuName](UTWHUDButton*) { OnPressed(MenuName); });
	return Tile;
}

void UPG2PanelMainHub::MakeCustomization()
{
	Customization = UPG2FrameMainHubCustomization::Create(this, TEXT("area_tile_customization"));
	AddPadlockIfClosed(Customization->TouchArea, TEXT("customization"), {0.95f, 0.05f});
	Customization->TouchArea->OnReleased.AddWeakLambda(
		this, [this](UTWHUDButton*) { OnPressed(TEXT("customization")); });
}

void UPG2PanelMainHub::MakeFriends()
{
	UTWHUDButton* Tile =
		MakeTile({TEXT("area_tile_friends"), TEXT("area_text_friends"), TEXT("MMFRIENDS"), TEXT("friends"), nullptr});
	Friends = UPG2FrameMainHubFriends::Create(Tile);
	Tile->OnReleased.Clear();
	Tile->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { PressFriends(); });
	if (UPG2ControllerServer* Server = GetGameInstance()->GetControllerServer())
		Server->GetFriendsManager()->GetFriendsInviting()->OnInvited.AddWeakLambda(this,
			[this]
			{
				if (GetNavigation() && GetNavigation()->GetCurrentPanel() == this)
					ShowFriendInvitation();
			});
	FriendsNotification = UTWHUDImage::Create(Tile, TEXT("icon_notification_friends"), INDEX_NONE, EHOAP_RIGHT);
	if (UPG2ControllerGifts* Gifts = GetGameInstance()->GetGiftsController())
		Gifts->OnGiftsChanged.AddUObject(this, &UPG2PanelMainHub::RefreshFriendsNotification);
}

void UPG2PanelMainHub::PressFriends()
{
	// Whoever has no friends yet may log in after he has got what came.
	if (FriendsNotification->bActive || !Friends->OnFriendsPressed())
		OpenFriends();
}

void UPG2PanelMainHub::OpenFriends()
{
	const bool bInvite = Friends->GetSocialTileState() == ESocialTileState::Invite;
	OnPressed(TEXT("friends"));
	FOnScreenMessages::Get().Add(10.0f, FColor::Green, TEXT("GoToFriends"));
	// The mark on the tile is about them.
	if (GetGameInstance()->GetFriendsController()->ShowReceivedGifts() || !bInvite || !GetNavigation())
		return;
	if (auto* OlderScreen = Cast<UPG2PanelMenuFriendsMain>(GetNavigation()->GetCurrentPanel()))
		OlderScreen->ShowInviteTab();
	else if (UPG2FriendsInviteWidget::IsPossible(*GetGameInstance()))
		GetGameInstance()->GetControllerFriendsWidgets()->OpenInviteFriendsPopup();
}

bool UPG2PanelMainHub::IsEarlyPlayer() const
{
	const UPG2ControllerCareer* Career = GetGameInstance()->GetControllerCareer();
	return Career && Career->GetTotalCareerProgress() <= 1
		&& GetPlayerProfile()->GetServerValue(EPlayerStep::KnowsCareer) == 0;
}

bool UPG2PanelMainHub::ShowFightInvitations(bool bCheckEarlyPlayer)
{
	UPG2ControllerServer* Server = GetGameInstance()->GetControllerServer();
	UPG2FriendsManager* Manager = Server ? Server->GetFriendsManager() : nullptr;
	const bool bOthersFirst = GetHUD()->CheckPopupVisible() || GetHUD()->GetPopupController()->IsAnyPopupWaiting();
	if ((bCheckEarlyPlayer && IsEarlyPlayer()) || bOthersFirst || !Manager || Manager->GetFightInvitations().IsEmpty())
		return false;
	const int32 Count = Manager->GetFightInvitations().Num();
	const FFightInvitation First = Manager->GetFightInvitations()[0];
	const FString Accept = GetText(TEXT("MM_ACCEPT")), Decline = GetText(TEXT("DECLINE_THIS"));
	UPG2PopupInvitation* Popup = UPG2PopupInvitation::Create(GetHUD()->GetPopupController());
	if (Count == 1)
		Popup->SetButtons(2, Accept, Decline);
	else
		Popup->SetButtons(3, Accept, GetText(TEXT("DECLINE_ALL")) + TEXT(" ") + FString::FromInt(Count), Decline);
	Popup->SetTexts(::GetText(TEXT("GAME_PERFORMANCE_POP_UP"), TEXT("GAME_PERFORMANCE_HEADER")),
		GetText(TEXT("YOU_HAVE_BEEN_INV")) + TEXT(" ") + First.Name);
	Popup->OnFirstButton.BindWeakLambda(
		this, [this, First] { GetHUD()->GetFightInvitationManager()->AcceptInvitation(First); });
	if (Count > 1)
		Popup->OnMiddleButton.BindUObject(Manager, &UPG2FriendsManager::DeclineAllFightInvitations);
	Popup->OnThirdButton.BindWeakLambda(
		Manager, [Manager, SenderId = First.SenderId] { Manager->DeclineFightInvitation(SenderId); });
	Popup->Open();
	return true;
}

bool UPG2PanelMainHub::ShowFriendInvitation()
{
	UPG2ControllerServer* Server = GetGameInstance()->GetControllerServer();
	UPG2FriendsInviting* Inviting = Server ? Server->GetFriendsManager()->GetFriendsInviting() : nullptr;
	if (!Inviting || Inviting->GetInvitations().IsEmpty() || GetHUD()->CheckPopupVisible()
		|| GetGameInstance()->GetFriendsController()->IsFriendListFull())
		return false;
	const UPG2FriendsInviting::FInvitation First = Inviting->GetInvitations()[0];
	UPG2PopupInvitation* Popup = UPG2PopupInvitation::Create(GetHUD()->GetPopupController());
	Popup->SetButtons(2, GetText(TEXT("MM_ACCEPT")), GetText(TEXT("DECLINE_THIS")));
	Popup->SetTexts(FriendsUI::GetText(TEXT("ADD_FRIEND")),
		FriendsUI::GetText(TEXT("WANTS_TO_BE_FRIENDS")).Replace(TEXT("<X>"), *First.Name));
	Popup->OnFirstButton.BindWeakLambda(this,
		[this, AccountId = First.AccountId] { GetGameInstance()->GetFriendsController()->AcceptFriend(AccountId); });
	Popup->OnThirdButton.BindWeakLambda(
		Inviting, [Inviting, AccountId = First.AccountId] { Inviting->DeclineInvitation(AccountId); });
	Popup->Open();
	return true;
}

void UPG2PanelMainHub::RefreshNotifications()
{
	UPG2PanelTrainingMain* Training = GetNavigation()->FindPanel<UPG2PanelTrainingMain>();
	TrainingNotification->SetActive(Training && Training->UpdateTabBadges());
	Customization->SetNotification(ItemOffer::HasNewItems(*GetPlayerProfile()->GetCurrentFighter()));
	const UPG2DailyLotteryManager* Lottery = GetHUD()->GetDailyLotteryManager();
	LotteryNotification->SetActive(Lottery && !Lottery->GetBestHeldCard().IsEmpty());
}

void UPG2PanelMainHub::RefreshFriendsNotification()
{
	UPG2ControllerGifts* Gifts = GetGameInstance()->GetGiftsController();
	FriendsNotification->SetActive(Gifts && !Gifts->GetGifts().IsEmpty());
}

void UPG2PanelMainHub::MakeLottery(UTWHUDButton* Tile)
{
	UTWHUDTextBox* Text = UTWHUDTextBox::Create(
		Tile, TEXT("area_text_reward"), FString(), {.Font = GetAssets()->FontHandle40, .Alignment = TBA_Centered});
	const int32 Leaf = GetAssets()->GetImageId(TEXT("IT_icon_prize_leaves_gold"));
	UTWHUDImage::Create(Tile, TEXT("icon_prize_leaves_right"), Leaf);
	UTWHUDImage::Create(Tile, TEXT("icon_prize_leaves_left"), Leaf);
	LotteryReward = UPG2ControlReward::Create(Tile, TEXT("reward_square"), Text);
	UTWHUDImage::Create(Tile, TEXT("icon_cards"), GetAssets()->GetImageId(TEXT("IT_icon_carsds_gold")), EHOAP_RIGHT);
	LotteryNotification = UTWHUDImage::Create(Tile, TEXT("icon_notification_lottery"), INDEX_NONE, EHOAP_RIGHT);
}

void UPG2PanelMainHub::RefreshLottery()
{
	UPG2DailyLotteryManager* Lottery = GetHUD()->GetDailyLotteryManager();
	if (!Lottery || Lottery->GetDeckNames().IsEmpty())
		return;
	FDailyLotteryCard* BestCard = Lottery->GetCurrentCardOptions(Lottery->GetDeckNames().Last());
	const FDailyLotterySingleCard* Prize =
		BestCard ? Lottery->PickCardOption(*BestCard, EDailyLotteryDraw::Advertise, GetPlayerProfile()) : nullptr;
	if (Prize)
		LotteryReward->SetReward_NEW(Prize->Reward.Get());
}

void UPG2PanelMainHub::MakeTileIcon(UTWHUDButton* Tile, const TCHAR* Item)
{
	// Between the caption and the lower edge.
	constexpr float Top = 0.22f, Height = 0.7f;
	const FVector2D TileSize = Tile->GetSize();
	UTWHUDImage* Icon = UTWHUDImage::Create(Tile, NAME_None);
	Icon->SetPosition({0.1f * TileSize.X, Top * TileSize.Y});
	Icon->SetSize(TileSize * FVector2D(0.8f, Height));
	Icon->SetImageIndex(GetAssets()->GetImageId(Item), false, true);
}

void UPG2PanelMainHub::MakeStatistics(UTWHUDButton* Tile)
{
	for (const FStatistic& Statistic : Statistics)
	{
		UTWHUDImage::Create(Tile, Statistic.IconArea, INDEX_NONE, EHOAP_LEFT);
		UPG2ControlFillBar* Bar = UPG2ControlFillBar::Create(Tile, Statistic.BarArea, true);
		Bar->ScaleWidthByHUDFactor();
		StatisticBars.Add(Bar);
		StatisticTexts.Add(UTWHUDTextBox::Create(
			Tile, Statistic.TextArea, FString(), {.Font = GetAssets()->FontHandle52, .AdjustPosition = EHOAP_RIGHT}));
	}
}

void UPG2PanelMainHub::MakeBoxer()
{
	UTexture2D* Texture = LoadPicture(TEXT("MenuBoxer"));
	if (!Texture)
		return;
	// From below the top bar down to the fight button, which hides where he ends.
	const float Top = 200.0f * Owner->UIScale;
	const float Height = FightButton->GetPosition().Y + FightButton->GetSize().Y / 2.0f - Top;
	const FVector2D TextureSize(Texture->GetSurfaceWidth(), Texture->GetSurfaceHeight());
	UTWHUDImage* Boxer = UTWHUDImage::Create(this, NAME_None);
	Boxer->SetTexture(Texture, false, false, FVector2D(), TextureSize);
	Boxer->SetSize(TextureSize * (Height / TextureSize.Y));
	Boxer->AlignToX(FightButton, 0.5f, 0.5f);
	Boxer->SetPositionY(Top);
	FightButton->BringToFront();
}

void UPG2PanelMainHub::MakeFightButton()
{
	FightButton = UTWHUDButton::Create(this, TEXT("area_btn_fight"));
	FightButton->ReleaseSoundIndex = GetAssets()->FindSound(TEXT("CUE_GUI_ADVANCE_SPECIAL"));
	const FVector2D ButtonSize = FightButton->GetSize();
	UTWHUDImage* Glow = UTWHUDImage::Create(FightButton, NAME_None);
	Glow->SetSize(ButtonSize * FVector2D(1.5f, 1.9f));
	Glow->AlignToParent({0.5f, 0.5f}, {0.5f, 0.5f});
	Glow->SetImageIndex(GetAssets()->GetImageId(TEXT("IT_light_round")));
	Glow->SetColor(PaletteGold);
	Owner->TweenManager->AddTween(Glow, TEXT("FightButtonGlow"), &Glow->Alpha, 0.35f, 0.9f,
		{.Duration = 1.5f, .Method = InterpolationMethod_Smoothstep, .LoopMode = TweenLoopMode_Bounce});

	UTWHUDImage* Face = UTWHUDImage::Create(FightButton, NAME_None);
	Face->SetSize(ButtonSize);
	Face->SetImageIndex(GetAssets()->GetImageId(TEXT("IT_fight_button")));
	AddShine(*FightButton);
	UTWHUDTextBox* Caption = UTWHUDTextBox::Create(FightButton, NAME_None, GetText(TEXT("MM FIGHT")),
		{.Font = GetAssets()->FontHandle100, .Alignment = TBA_Centered});
	Caption->SetSize(ButtonSize);
	AddPadlockIfClosed(FightButton, TEXT("careerMap"), {0.93f, 0.5f});
	FightButton->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { OnPressed(TEXT("careerMap")); });
}

bool UPG2PanelMainHub::IsAtRest() const
{
	APG2HUD& HUD = *GetHUD();
	const UPG2GameInstance& Game = *GetGameInstance();
	const UPG2PopupController& Popups = *HUD.GetPopupController();
	const UPG2ControllerLiveOpsWidgets* Tasks = Game.GetControllerLiveOpsWidgets();
	const bool bTells = Popups.IsAnyPopupShown() || Popups.IsAnyPopupWaiting() || HUD.HasGiftsToShow()
		|| News->IsShowing() || (Tasks && Tasks->IsTellingProgress());

	const UPG2FightInvitationManager* Invitations = HUD.GetFightInvitationManager();
	const UPG2ControllerStore* Store = Game.GetControllerStore();
	const UPG2ControllerAds* Ads = Game.GetControllerAds();
	const bool bWaits = (Invitations && Invitations->GetState() != EFightInvitationState::EFIS_IsFree)
		|| (Store && Store->IsPurchaseRunning()) || (Ads && Ads->IsVideoRunning());
	return GetNavigation()->GetCurrentPanel() == this && !bTells && !bWaits;
}

void UPG2PanelMainHub::OnPressed(const TCHAR* MenuName)
{
	if (UPG2HUDNavigation* Navigation = GetNavigation())
		Navigation->OpenPanel(MenuName);
}

void UPG2PanelMainHub::BringUpToDate(UPG2PlayerProfile& Profile) const
{
	Profile.GetCurrentFighter()->ValidateInventory();
	// The economy may have changed since the fighter was trained.
	Profile.ApplyRangeValues();
	const bool bStatsCut = Profile.ApplyStatLevelCap();
	if (Profile.ApplyExperienceCap() || bStatsCut)
		Profile.Save();
	// Whoever ended the game in the middle of a rated fight has lost it.
	UPG2MultiplayerManager* Matches = GetGameInstance()->GetMultiplayerManager();
	if (Matches && Matches->ConsumeNoticeFlag())
		Matches->ApplyCachedFightResult(EFightResult::EFR_Lose);
}

void UPG2PanelMainHub::OnShow()
{
	UPG2PlayerProfile* Profile = GetPlayerProfile();
	if (!Profile || !GetHUD())
		return;
	BringUpToDate(*Profile);
	GetHUD()->ChangeTopBarState(true);
	// Whoever was led here from the screen before a lesson isn't in one.
	if (UPG2ControllerCareer* Career = GetGameInstance()->GetControllerCareer())
	{
		Career->ClearEventOverride();
		Career->SetCurrentTierIndex(INDEX_NONE);
	}
	const bool bArrives = !GetHUD()->OnlyFitsWindow();
	if (bArrives)
		TellStatistics(*Profile);
	RefreshStatistics();
	RefreshLottery();
	Customization->Refresh();
	DressBoxer();
	GetHUD()->SetHostessesVisible(GetHUD()->GetVipManager()->GetVipLevel() == UPG2VipManager::LastLevel);
	Friends->RefreshSocialTile();
	RefreshFriendsNotification();
	TellOfContracts();
	if (APG2SceneManager* Scene = APG2SceneManager::Get())
	{
		Scene->SetInteractionEnabled(false, true);
		Scene->ResetBoxerAndCamera();
	}
	RefreshNotifications();
	constexpr float SecondsBetween = 7.0f, SecondsBefore = 8.0f;
	Owner->GetWorldTimerManager().SetTimer(
		IdleTimer, this, &UPG2PanelMainHub::PlayIdleAnimation, SecondsBetween, true, SecondsBefore);
	if (bArrives && ShowWhatComesFirst())
		return;
	// This one stays as long as the hub.
	if (UPG2ControllerFriends* FriendsController = GetGameInstance()->GetFriendsController())
		FriendsController->ShowFBEncourageNotification();
	if (bArrives)
		ShowOffers();
}

bool UPG2PanelMainHub::ShowWhatComesFirst()
{
	if (GetGameInstance()->IsOfflineMode())
	{
		ShowOfflineMessage();
		return true;
	}
	TellOfLatePurchase();
	return ShowFightInvitations(true) || ShowFriendInvitation();
}

void UPG2PanelMainHub::ShowOffers()
{
	// Some have waited since the menus were made.
	GetHUD()->GetPopupController()->ShowNextQueuedPopup();
	UPG2ControllerOffers* Offers = GetGameInstance()->GetControllerOffers();
	if (Offers && !GetHUD()->CheckPopupVisible() && !Offers->ShowAppLaunchOffer())
		Offers->ShowTriggerOffer(EOfferTrigger::MainMenu);
}

void UPG2PanelMainHub::TellOfContracts()
{
	constexpr float SecondsToRead = 4.0f;
	const TCHAR* const Key = TEXT("Contracts");
	FKeyedRecord& Seen = GetPlayerProfile()->GetNamedRecord(TEXT("MainHub"));
	const int32 Contracts = GetPlayerProfile()->GetBoxerContracts();
	const int32 New = Contracts - Seen.GetInt(Key);
	if (New == 0)
		return;
	Seen.SetInt(Key, Contracts);
	GetPlayerProfile()->Save();
	if (New < 0)
		return;
	const FRewardLook Look = FRewardLook::Find(EPG2RewardType::BoxerContract, FString::FromInt(New));
	News->AddMessage(Look.Title, TEXT("+") + Look.Amount, GetAssets()->GetImageId(*Look.Icon), SecondsToRead);
}

/** He wears his robe only here. */
void UPG2PanelMainHub::DressBoxer() const
{
	if (const APG2BoxerMenu* Boxer = APG2BoxerMenu::GetInstance())
		Boxer->CustomizationComponent->LoadFromProfile(GetPlayerProfile()->GetCurrentFighter(), true);
}

void UPG2PanelMainHub::TellStatistics(const UPG2PlayerProfile& Profile) const
{
	UPG2ControllerAnalyticsHelper* Statistics = GetGameInstance()->GetControllerAnalyticsHelper();
	if (!Statistics)
		return;
	Statistics->UpdateGameLaunchStreak();
	Statistics->UpdateHubAnalytics(Profile.GetCoins(), Profile.GetGems());
	if (UPG2ControllerAnalytics* Analytics = GetGameInstance()->GetControllerAnalytics())
	{
		DescribePlayer(*Analytics, Profile);
		// The service asks for the player's leave to send messages when it hears this.
		Analytics->LogEvent(TEXT("Swrve.push_notification_permission"));
	}
	GetGameInstance()->GetControllerAds()->TryShowInterstitial(EInterstisialPlacement::EI_OnFirsMenuLaunch);
}

void UPG2PanelMainHub::OnHide()
{
	if (const UPG2ControllerDevicePerformance* Performance = GetGameInstance()->GetControllerDevicePerformance())
		Performance->SendFpsEvent(TEXT("[FPS] Main menu"));
	GetHUD()->SetHostessesVisible(false);
	if (const APG2BoxerMenu* Boxer = APG2BoxerMenu::GetInstance())
		Boxer->CustomizationComponent->ClearPart(ECustomizableAppearanceType::ECAT_Cloak);
	if (APG2SceneManager* Scene = APG2SceneManager::Get())
	{
		Scene->SetInteractionEnabled(false, false);
		Scene->RestoreBoxerPlacement();
	}
	Owner->GetWorldTimerManager().ClearTimer(IdleTimer);
}

void UPG2PanelMainHub::PlayIdleAnimation()
{
	constexpr const TCHAR* Animations[] = {
		TEXT("Shadowboxing"), TEXT("GreetingPlayer01"), TEXT("GreetingPlayer03"), TEXT("GreetingPlayer05")};
	constexpr int32 Count = 4;
	// Never the same twice.
	LastIdleAnimation = (LastIdleAnimation + FMath::RandRange(1, Count - 1)) % Count;
	if (APG2BoxerMenu* Boxer = APG2BoxerMenu::GetInstance())
		Boxer->PlayGesture(Animations[LastIdleAnimation]);
}

void UPG2PanelMainHub::RefreshStatistics()
{
	const UPG2FighterProfile* Fighter = GetPlayerProfile()->GetCurrentFighter();
	int32 Scale = 100;
	for (const FStatistic& Statistic : Statistics)
		Scale = FMath::Max<int32>(Scale, Fighter->GetStatWithBonus(Statistic.Stat));

	for (int32 Index = 0; Index < StatisticBars.Num(); ++Index)
	{
		const int32 WithBonus = Fighter->GetStatWithBonus(Statistics[Index].Stat);
		const int32 Base = FMath::Min(Fighter->GetScaledStat(Statistics[Index].Stat), WithBonus);
		StatisticBars[Index]->SetFillValue(
			0, FMath::Min(static_cast<float>(Base) / static_cast<float>(Scale), UPG2ControlFillBar::Full));
		StatisticBars[Index]->SetGain(static_cast<float>(WithBonus - Base) / static_cast<float>(Scale));
		StatisticTexts[Index]->SetText(FString::FromInt(WithBonus));
	}
}

void UPG2PanelMainHub::ShowOfflineMessage()
{
	GetHUD()->ShowMessagePopup(false,
		{{SMK_Title, GetText(TEXT("MULTIPLAYER_FRIENDS"), TEXT("MUOFF"))},
			{SMK_Message, GetText(TEXT("ERRORMESSAGES"), TEXT("YOU CAN ONLY PLAY QUICK FIGHT"))},
			{SMK_CenterButton, GetText(TEXT("OK"))}});
}
