#include "Career/PG2FrameCareerMapButtons.h"

#include "Career/PG2ControllerCareer.h"
#include "Career/PG2NewCareer.h"
#include "Controls/PG2ControlButtonDiamond.h"
#include "Controls/PG2ControlImageContent.h"
#include "Controls/PG2ControlReward.h"
#include "Controls/PG2ControlTimer.h"
#include "Economy/PG2ControllerPushNotifications.h"
#include "EventScreens/PG2ControllerLiveOpsWidgets.h"
#include "Events/PG2ControllerLiveOps.h"
#include "Events/PG2ControllerTournaments.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTweenManager.h"
#include "Items/PG2ControllerItems.h"
#include "Marketing/PG2ControllerAds.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Menu/DiscordLink.h"
#include "Menu/PG2BottomBarUserWidget.h"
#include "Menu/PG2ControllerBottomBar.h"
#include "MenuHUD/PG2HUD.h"
#include "MenuHUD/PG2MenuPanel.h"
#include "OfferScreens/PG2ControllerOfferWidgets.h"
#include "Offers/PG2ControllerSpecialOffer.h"
#include "Popups/PG2PopupDoubleOffer.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"
#include "Shared/PG2PlayerParameters.h"
#include "Store/PG2ControllerShopMicropayments.h"
#include "Store/PG2ControllerStore.h"
#include "Store/PG2PanelShopAndInventory.h"
#include "Store/PG2ShopInventoryTypes.h"

struct UPG2FrameCareerMapButtons::FKind
{
	const TCHAR* Name;
	const TCHAR* Picture;
	bool bRight;
	void (UPG2FrameCareerMapButtons::*Refresh)(FCareerMapEventButton&);
	void (UPG2FrameCareerMapButtons::*Release)();
	/** What stands there unless the button says more. */
	const TCHAR* Table = nullptr;
	const TCHAR* TitleKey = nullptr;
};

// From top to bottom.
using FButtons = UPG2FrameCareerMapButtons;
const UPG2FrameCareerMapButtons::FKind UPG2FrameCareerMapButtons::Kinds[] = {
	{TEXT("BoxingClubButton"), TEXT("IT_boxing_club_logo"), false, &FButtons::RefreshClub, &FButtons::ClubReleased,
		TEXT("STORE"), TEXT("BOXING_CLUB")},
	{TEXT("DoubleOfferButton"), TEXT("IT_golem_boxer"), false, &FButtons::RefreshDoubleOffer,
		&FButtons::DoubleOfferReleased, TEXT("DOUBLEOFFER"), TEXT("DOUBLE_OFFER")},
	{TEXT("LiveOpsButton"), TEXT("IT_Jax_boxer_small"), false, &FButtons::RefreshLiveOps, &FButtons::LiveOpsReleased},
	{TEXT("SpecialOfferButton"), TEXT("IT_Premium_gloves"), false, &FButtons::RefreshSpecialOffer,
		&FButtons::SpecialOfferReleased, TEXT("MAIN_MENU"), TEXT("SPECIAL OFFER")},
	{TEXT("DeepLinkButton"), TEXT("IT_icon_current_offers"), false, &FButtons::RefreshDeepLink,
		&FButtons::DeepLinkReleased},
	{TEXT("DiamondsOfferwallButton"), TEXT("IT_hard_currency"), false, &FButtons::RefreshOfferwall,
		&FButtons::OfferwallReleased, TEXT("MAIN_MENU"), TEXT("FREE_DIAMONDS")},
	{TEXT("area_career_switch_bg"), TEXT("IT_career_night_swiych_day"), true, &FButtons::RefreshCareerSwitch,
		&FButtons::CareerSwitchReleased},
	{TEXT("CurrencyRewardButton"), TEXT("IT_hard_currency"), true, &FButtons::RefreshCurrencyReward,
		&FButtons::CurrencyRewardReleased},
	{TEXT("CurrentOffersButton"), TEXT("IT_icon_current_offers"), true, &FButtons::RefreshOffers,
		&FButtons::OffersReleased, TEXT("POPUPS"), TEXT("OFFERSPOP")},
	{TEXT("DiscordButton"), TEXT("IT_discord_icon"), true, &FButtons::RefreshDiscord, &FButtons::DiscordReleased},
	{TEXT("TournamentButton"), TEXT("IT_NewButcher_boxer_small"), true, &FButtons::RefreshTournament,
		&FButtons::TournamentReleased, TEXT("DAILY TASKS"), TEXT("DT_TITLE_TOUR")},
};

namespace
{
// For a screen of 2048 by 1536.
constexpr float Side = 186.0f;
constexpr float Gap = 12.0f;
constexpr float Edge = 18.0f;
/** Below the continent's name. */
constexpr float LeftTop = 340.0f;
/** Below the top bar. */
constexpr float RightTop = 154.0f;
constexpr float LastHours = 6.0f * 3600.0f;
const TCHAR* const ShakeTween = TEXT("ShakeDiscordButton");
}

void UPG2FrameCareerMapButtons::Init(UTWHUDObject* NewParent)
{
	Super::Init(NewParent);
	SetSize(NewParent->GetSize());
	for (const FKind& Kind : Kinds)
		MakeButton(Kind);
	if (UPG2ControllerDoubleOffer* Offers = GetGameInstance().GetControllerDoubleOffer())
		Offers->OnOffersChanged.AddUObject(this, &UPG2FrameCareerMapButtons::Refresh);
	if (UPG2ControllerLiveOps* LiveOps = GetGameInstance().GetControllerLiveOps())
		LiveOps->OnEventChanged.AddUObject(this, &UPG2FrameCareerMapButtons::Refresh);
	if (UPG2ControllerTournaments* Tournaments = GetGameInstance().GetControllerTournaments())
	{
		for (FPG2OnTournamentAnswer* Answer :
			{&Tournaments->OnTournamentList, &Tournaments->OnPlayerTournaments, &Tournaments->OnTournamentEnded})
			Answer->AddWeakLambda(this, [this](bool) { Refresh(); });
	}
	GetGameInstance().GetControllerOnlineSettings()->OnInitializedNative.AddWeakLambda(
		this, [this](bool, bool) { Refresh(); });
	// Their clocks stand still while the device sleeps.
	GetGameInstance().OnApplicationHasReactivated.AddUObject(this, &UPG2FrameCareerMapButtons::Refresh);
}

UPG2GameInstance& UPG2FrameCareerMapButtons::GetGameInstance() const
{
	return *Owner->GetGameInstance<UPG2GameInstance>();
}

void UPG2FrameCareerMapButtons::MakeButton(const FKind& Kind)
{
	const UPG2HUDAssets& Assets = *UPG2HUDAssets::Get();
	const FVector2D ButtonSize(Side * Owner->UIScale);
	FCareerMapEventButton& New = Buttons.AddDefaulted_GetRef();
	New.Button = UTWHUDButton::Create(this);
	New.Button->Name = Kind.Name;
	New.Button->SetSize(ButtonSize);
	New.Button->OnReleased.AddWeakLambda(this, [this, &Kind](UTWHUDButton*) { (this->*Kind.Release)(); });
	UPG2MenuPanel::MakeTileFace(New.Button);

	New.Picture = UPG2ControlImageContent::Create(New.Button, NAME_None);
	New.SecondPicture = UTWHUDImage::Create(New.Button, NAME_None);
	for (UTWHUDImage* Picture : {static_cast<UTWHUDImage*>(New.Picture), New.SecondPicture})
	{
		Picture->SetPosition(ButtonSize * FVector2D(0.05f, 0.05f));
		Picture->SetSize(ButtonSize * FVector2D(0.9f, 0.6f));
	}
	New.Picture->SetImageIndex(Assets.GetImageId(Kind.Picture), false, true);
	New.SecondPicture->SetActive(false);
	New.Title =
		UTWHUDTextBox::Create(New.Button, NAME_None, Kind.TitleKey ? GetText(Kind.Table, Kind.TitleKey) : FString(),
			{.Font = Assets.FontHandle40, .Alignment = TBA_Centered, .Color = PaletteLightOrange});
	New.Title->SetPosition(ButtonSize * FVector2D(0.04f, 0.65f));
	New.Title->SetSize(ButtonSize * FVector2D(0.92f, 0.18f));
	New.Notification = UTWHUDImage::Create(New.Button, NAME_None);
	New.Notification->SetSize(ButtonSize * 0.3f);
	New.Notification->SetImageIndex(Assets.GetImageId(TEXT("IT_icon_notification")), false, true);
	New.Notification->AlignToParent({0.98f, 0.04f}, {1.0f, 0.0f});
	New.Notification->SetActive(false);
	MakeTimer(New);
}

void UPG2FrameCareerMapButtons::MakeTimer(FCareerMapEventButton& Event)
{
	const FVector2D ButtonSize = Event.Button->GetSize();
	Event.Timer = UPG2ControlTimer::Create(Event.Button, NAME_None, PaletteWhite, true, TBA_Centered, 0.0f);
	Event.Timer->bShowClockIcon = false;
	Event.Timer->UnitColorHex = TEXT("ffffff");
	Event.Timer->SetPosition(ButtonSize * FVector2D(0.05f, 0.82f));
	Event.Timer->SetSize(ButtonSize * FVector2D(0.9f, 0.15f));
	// Red letters couldn't be read on the label, so that turns red.
	Event.Timer->SetTextStyle(LastHours, false, PaletteWhite);
	UPG2ControlButtonDiamond* Label = UPG2ControlButtonDiamond::Create(Event.Timer, NAME_None, FString());
	Label->bTouchable = false;
	Label->SetSize(Event.Timer->GetSize());
	Label->SendToBack();
	Event.Timer->OnTimerRefreshed.AddWeakLambda(Label,
		[Label](const UPG2ControlTimer* Timer)
		{
			constexpr FLinearColor Purple(0.3608f, 0.1765f, 0.5098f);
			Label->SetFaceColor(Timer->IsWarning() ? PaletteRed : Purple);
		});
	Event.Timer->OnTimerFinished.AddWeakLambda(this, [this](UPG2ControlTimer*) { Refresh(); });
	Event.Timer->SetActive(false);
}

void UPG2FrameCareerMapButtons::Refresh()
{
	for (int32 Index = 0; Index < Buttons.Num(); ++Index)
		(this->*Kinds[Index].Refresh)(Buttons[Index]);
	Arrange();
}

void UPG2FrameCareerMapButtons::Arrange()
{
	const float Unit = Owner->UIScale;
	float Tops[] = {LeftTop, RightTop};
	for (int32 Index = 0; Index < Buttons.Num(); ++Index)
	{
		UTWHUDButton* Button = Buttons[Index].Button;
		if (!Button->bActive)
			continue;
		float& Top = Tops[Kinds[Index].bRight];
		Button->SetPosition({Kinds[Index].bRight ? Size.X - (Edge + Side) * Unit : Edge * Unit, Top * Unit});
		Top += Side + Gap;
		if (Kinds[Index].Refresh == &UPG2FrameCareerMapButtons::RefreshDiscord)
			DiscordX = Button->GetPosition().X;
	}
}

UTWHUDButton* UPG2FrameCareerMapButtons::FindButton(const TCHAR* ButtonName) const
{
	return Buttons
		.FindByPredicate([&](const FCareerMapEventButton& Event) { return Event.Button->Name == ButtonName; })
		->Button;
}

void UPG2FrameCareerMapButtons::ShowTime(FCareerMapEventButton& Event, int64 Seconds)
{
	Event.Button->SetActive(Seconds > 0);
	Event.Timer->SetActive(Seconds > 0);
	if (Seconds > 0)
		Event.Timer->SetTime(static_cast<float>(Seconds));
}

void UPG2FrameCareerMapButtons::ShowPictureText(FCareerMapEventButton& Event, const FString& Text)
{
	if (!Event.PictureText)
	{
		Event.PictureText = UTWHUDTextBox::Create(Event.Button, NAME_None, FString(),
			{.Font = UPG2HUDAssets::Get()->FontHandle32, .Alignment = TBA_Centered, .Color = PaletteWhite});
		Event.PictureText->SetSize(Event.Button->GetSize() * FVector2D(1.0f, 0.6f));
	}
	Event.PictureText->SetText(Text);
}

// --- The two careers

void UPG2FrameCareerMapButtons::RefreshCareerSwitch(FCareerMapEventButton& Event)
{
	UPG2NewCareer& Career = *GetGameInstance().GetControllerCareer()->GetNewCareerManager();
	const bool bNight = Career.IsSecondTableActive();
	Event.Button->SetActive(Career.IsCareerNightUnlocked());
	Event.Picture->SetImageIndex(UPG2HUDAssets::Get()->GetImageId(bNight ? TEXT("IT_career_night_switch_night")
																		 : TEXT("IT_career_night_swiych_day")),
		false, true);
	Event.Title->SetTextColor(PaletteWhite);
	Event.Title->SetText(
		bNight ? GetText(TEXT("CAREER"), TEXT("CAREER_NIGHT")) : GetText(TEXT("ACHIEVEMENTS"), TEXT("CAREER")));
	if (Event.Hint)
		return;
	Event.Hint = UTWHUDTextBox::Create(Event.Button, NAME_None, GetText(TEXT("CAREER"), TEXT("CN_SWITCH_MODE")),
		{.Font = UPG2HUDAssets::Get()->FontHandle32, .Alignment = TBA_Centered, .Color = PaletteLightOrange});
	Event.Hint->SetPosition(Event.Timer->GetPosition());
	Event.Hint->SetSize(Event.Timer->GetSize());
}

// --- What runs for some days

void UPG2FrameCareerMapButtons::RefreshLiveOps(FCareerMapEventButton& Event)
{
	UPG2ControllerLiveOps* Controller = GetGameInstance().GetControllerLiveOps();
	const bool bRuns = Controller && Controller->IsEventActive() && Controller->TryActivate();
	ShowTime(Event, bRuns ? Controller->GetSecondsLeft() : 0);
	if (!bRuns)
		return;
	const FLiveOpsEvent& Current = Controller->GetEvent();
	Event.Title->SetText(Current.LocalizedTitle.Replace(TEXT("\n"), TEXT(" ")));
	Event.Notification->SetActive(Current.IsRewardWaiting());
	const int32 Host = UPG2HUDAssets::Get()->GetImageId(*(Current.EventMainImage + TEXT("_small")));
	Event.Picture->SetActive(Host != 0);
	if (Host != 0)
		Event.Picture->SetImageIndex(Host, false, true);
}

void UPG2FrameCareerMapButtons::LiveOpsReleased()
{
	GetGameInstance().GetControllerLiveOpsWidgets()->ShowEvent(TEXT("CareerMapButton"));
}

void UPG2FrameCareerMapButtons::RefreshTournament(FCareerMapEventButton& Event)
{
	const UPG2ControllerTournaments* Controller = GetGameInstance().GetControllerTournaments();
	const FCareerConfig& Config = GetGameInstance().GetControllerCareer()->GetCareerConfig();
	const bool bRuns = Controller && Controller->GetActiveTournament() && Controller->IsUnlocked();
	const bool bRewardWaiting = Controller && Controller->IsRewardWaiting();
	ShowTime(Event, bRuns ? Controller->GetJoinSecondsLeft() : 0);
	const FString Logo = bRuns ? Controller->GetActiveTournament()->Logo
		: bRewardWaiting	   ? Controller->GetTournamentEndSettings().Logo
							   : FString();
	if (!Logo.IsEmpty())
		Event.Picture->ShowPicture(Logo);
	if (Config.TournamentsTimerDangerTime > 0.0f)
		Event.Timer->SetTextStyle(Config.TournamentsTimerDangerTime, false, PaletteRed);
	if (Config.TournamentsTimerLabelEnabled)
	{
		Event.Timer->SetAltLabel(GetText(TEXT("DAILY TASKS"), TEXT("DT_TITLE_TOUR")));
		Event.Timer->SetSwapInterval(Config.TournamentsTimerLabelInterval);
	}
	Event.Notification->SetActive(bRewardWaiting);
	// The last minutes are for those who box already, and what was won can be fetched after the end.
	if (bRewardWaiting || (bRuns && Controller->GetTournamentSecondsLeft() > 0))
		Event.Button->SetActive(true);
}

void UPG2FrameCareerMapButtons::TournamentReleased()
{
	GetGameInstance().GetControllerTournaments()->Enter();
}

// --- Offers

void UPG2FrameCareerMapButtons::RefreshOffers(FCareerMapEventButton& Event)
{
	const TArray<FString> List = FPG2PlayerParameters(GetGameInstance(), TEXT("Seg_AggregatorOffersList"))
									 .GetTexts(TEXT("AggregatorOffersList"));
	Event.Button->SetActive(List.Num() > 1);
}

void UPG2FrameCareerMapButtons::OffersReleased()
{
	GetGameInstance().GetControllerOfferWidgets()->ShowAggregator();
}

void UPG2FrameCareerMapButtons::RefreshDoubleOffer(FCareerMapEventButton& Event)
{
	const UPG2ControllerDoubleOffer* Controller = GetGameInstance().GetControllerDoubleOffer();
	const TArray<FString> Boxers =
		Controller && Controller->IsDoubleOfferAvailable() ? Controller->GetTodayOffers() : TArray<FString>();
	ShowTime(Event, Boxers.Num() < 2 ? 0 : Controller->GetSecondsToDayEnd());
	if (Boxers.Num() < 2)
		return;
	Event.Notification->SetActive(GetGameInstance().GetPlayerProfile()->GetDoubleOfferNotice());
	const FVector2D Half = Event.Button->GetSize() * FVector2D(0.5f, 0.6f);
	ShowPictureText(Event, GetText(TEXT("INGAME"), TEXT("VS")));
	for (const int32 Index : {0, 1})
	{
		UTWHUDImage* Picture = Index == 0 ? static_cast<UTWHUDImage*>(Event.Picture) : Event.SecondPicture;
		Picture->SetActive(true);
		Picture->SetPosition({Half.X * static_cast<float>(Index), 0.05f * Half.Y});
		Picture->SetSize(Half);
		Picture->SetImageIndex(UPG2ControllerDoubleOffer::GetSkinIconAsset(Boxers[Index]), false, true);
		// They look at each other.
		Picture->bFlipX = Index == 0;
	}
}

void UPG2FrameCareerMapButtons::DoubleOfferReleased()
{
	UPG2PopupDoubleOffer::OpenPopup(GetGameInstance(), TEXT("CareerMapButton"));
	Refresh();
}

void UPG2FrameCareerMapButtons::RefreshSpecialOffer(FCareerMapEventButton& Event)
{
	const UPG2ControllerSpecialOffer* Controller = GetGameInstance().GetControllerSpecialOffer();
	// Both have the same place.
	const FSpecialOfferConfig* Offer =
		Controller && Controller->HasActiveOffer() && !IsDeepLinkOffered() ? Controller->GetActiveOffer() : nullptr;
	ShowTime(Event, Offer ? Controller->GetSecondsLeft() : 0);
	if (!Offer)
		return;
	if (!Event.Thing)
	{
		Event.Picture->SetActive(false);
		Event.Thing = UPG2ControlReward::Create(Event.Button, NAME_None);
		Event.Thing->SetPosition(Event.Picture->GetPosition());
		Event.Thing->SetSize(Event.Picture->GetSize());
	}
	Event.Thing->SetRewardFromCode(TEXT("Item ") + Offer->ItemUID);
}

void UPG2FrameCareerMapButtons::SpecialOfferReleased()
{
	GetGameInstance().GetControllerAnalytics()->LogDesignEvent(TEXT("[MENU] Enter to Special Offer"));
	CastChecked<APG2HUD>(Owner)->GetNavigation()->OpenPanel(TEXT("specialOffer"));
}

bool UPG2FrameCareerMapButtons::IsDeepLinkOffered() const
{
	const FCareerConfig& Config = GetGameInstance().GetControllerCareer()->GetCareerConfig();
	const UPG2FighterProfile* Fighter = GetGameInstance().GetPlayerProfile()->GetCurrentFighter();
	const bool bUsed = Config.MainHubDeepLinkOneTime && Fighter->Career.UsedDeepLink == Config.MainHubDeepLink;
	return !Config.MainHubDeepLink.IsEmpty() && Config.MainHubDeepLink != TEXT("off") && !bUsed;
}

void UPG2FrameCareerMapButtons::RefreshDeepLink(FCareerMapEventButton& Event)
{
	const FCareerConfig& Config = GetGameInstance().GetControllerCareer()->GetCareerConfig();
	Event.Button->SetActive(IsDeepLinkOffered());
	Event.Title->SetText(Config.MainHubDeepLinkButtonText);
	if (!Config.MainHubDeepLinkIconAsset.IsEmpty())
		Event.Picture->ShowPicture(Config.MainHubDeepLinkIconAsset);
}

void UPG2FrameCareerMapButtons::DeepLinkReleased()
{
	const FCareerConfig& Config = GetGameInstance().GetControllerCareer()->GetCareerConfig();
	if (Config.MainHubDeepLinkOneTime)
	{
		GetGameInstance().GetPlayerProfile()->GetCurrentFighter()->Career.UsedDeepLink = Config.MainHubDeepLink;
		GetGameInstance().GetPlayerProfile()->Save();
		Refresh();
	}
	GetGameInstance().GetControllerAnalytics()->HandleRateUsAction(1, Config.MainHubDeepLink);
}

// --- Diamonds

void UPG2FrameCareerMapButtons::RefreshCurrencyReward(FCareerMapEventButton& Event)
{
	UPG2ControllerShopMicropayments& Packs = *GetGameInstance().GetControllerShopMicropayments();
	UPG2ControllerAds& Ads = *GetGameInstance().GetControllerAds();
	const bool bInShop = GetGameInstance().IsShopInventoryEnabled();
	const auto GetWait = [&Ads]() -> int64
	{
		constexpr ERVPlacement Placement = ERVPlacement::ERV_MainMapCurrency;
		return Ads.CanShowAd(Placement) ? 0 : Ads.CanShowAd(Placement, true) ? Ads.GetSecondsUntilAd(Placement) : -1;
	};
	const int64 Wait = bInShop ? Packs.GetSecondsUntilAvailable(SMBT_Diamonds) : GetWait();
	const int32 Amount = bInShop ? Packs.GetAdPackAmount(SMBT_Diamonds) : Ads.GetVideoConfig().MainMapCurrencyValue;
	Event.Button->SetActive(Wait >= 0 && Amount > 0);
	// In the shop, there is more to see meanwhile.
	Event.Button->bTouchable = bInShop || Wait == 0;
	Event.Title->SetText(GetText(TEXT("STORE"), TEXT("CLAIM")) + TEXT(" <watch_ad_small>"));
	ShowPictureText(Event, Amount > 1 ? FString::Printf(TEXT("x%d"), Amount) : FString());
	Event.Timer->SetActive(Wait > 0);
	if (Wait <= 0)
		return;
	Event.Timer->SetTime(static_cast<float>(Wait));
	ScheduleCurrencyReminder(Wait);
}

void UPG2FrameCareerMapButtons::ScheduleCurrencyReminder(int64 Seconds) const
{
	const TCHAR* const Type = TEXT("CurrencyForAdsNotify");
	const TCHAR* const Key = TEXT("LPUSH_CFA");
	UPG2ControllerPushNotifications* Reminders = GetGameInstance().GetControllerPushNotifications();
	if (!Reminders
		|| !GetGameInstance().GetControllerOnlineSettings()->GetBool(
			TEXT("CurrencyForAdsNotify_Enabled"), TEXT("LocalPushNotificationConfig")))
		return;
	Reminders->Cancel(Type);
	Reminders->ScheduleWithPayload(
		Type, GetText(TEXT("LOCALPUSH"), Key), {{TEXT("GlossetId"), Key}}, static_cast<int32>(Seconds));
}

void UPG2FrameCareerMapButtons::CurrencyRewardReleased()
{
	// The shop has the same among its packs.
	if (GetGameInstance().IsShopInventoryEnabled())
		return UPG2PanelShopAndInventory::Open(
			*CastChecked<APG2HUD>(Owner), ESIS_SHOP_DIAMONDS, TEXT("careerMapDiamondButton"));
	const auto OnFinished = [this](ERVPlacement, bool bWatched)
	{
		const int32 Amount = GetGameInstance().GetControllerAds()->GetVideoConfig().MainMapCurrencyValue;
		if (bWatched)
		{
			GetGameInstance().GetPlayerProfileManager()->AddCurrency(
				Amount, ECurrencyType::ECT_Gems, true, TEXT("CurrencyForAds"));
			return Refresh();
		}
		// It comes back with the next refresh.
		FindButton(TEXT("CurrencyRewardButton"))->SetActive(false);
		Arrange();
	};
	GetGameInstance().GetControllerAds()->ShowRewardedVideo(
		ERVPlacement::ERV_MainMapCurrency, FOnRewardedVideoFinished::CreateWeakLambda(this, OnFinished));
}

void UPG2FrameCareerMapButtons::RefreshOfferwall(FCareerMapEventButton& Event)
{
	const UPG2ControllerAds& Ads = *GetGameInstance().GetControllerAds();
	Event.Button->SetActive(Ads.IsDiamondOfferwallWorldMapVisible());
	// There are times when everything pays double.
	const int32 Badge = UPG2HUDAssets::Get()->GetImageId(TEXT("IT_free_diamonds_x2"));
	Event.Notification->SetActive(Ads.IsDiamondOfferwallDoubleVariant());
	if (Badge != INDEX_NONE)
		Event.Notification->SetImageIndex(Badge, false, true);
}

void UPG2FrameCareerMapButtons::OfferwallReleased()
{
	GetGameInstance().GetControllerAnalytics()->LogEvent(
		TEXT("menu.offerwall"), {.Texts = {{TEXT("where"), TEXT("mainmap")}}});
	GetGameInstance().GetControllerAds()->ShowOfferwall(true);
}

// --- Where players meet

void UPG2FrameCareerMapButtons::RefreshClub(FCareerMapEventButton& Event)
{
	// Members find their gifts in the top bar.
	const UPG2ControllerStore* Store = GetGameInstance().GetControllerStore();
	Event.Button->SetActive(Store && Store->IsClubOpen() && !Store->IsClubMember());
}

void UPG2FrameCareerMapButtons::ClubReleased()
{
	GetGameInstance().GetControllerStore()->ShowSubscriptionPopup(TEXT("CareerMap"));
}

void UPG2FrameCareerMapButtons::RefreshDiscord(FCareerMapEventButton& Event)
{
	const bool bVisited = GetGameInstance().GetPlayerProfile()->GetMenuMarks().bDiscordVisited;
	Event.Button->SetActive(DiscordLink::IsKnown(GetGameInstance())
		&& GetGameInstance().GetControllerOnlineSettings()->GetBool(TEXT("CareerMapButtonEnabled"), TEXT("Discord")));
	Event.Title->SetText(GetText(TEXT("POPUPS"), bVisited ? TEXT("DISCORD_VISIT") : TEXT("DISCORD_JOIN")));
	Owner->TweenManager->RemoveTweens(this, ShakeTween);
	if (Event.Button->bActive && !bVisited)
		Owner->TweenManager->AddTween(this, ShakeTween,
			TDelegate<void(float)>::CreateUObject(this, &UPG2FrameCareerMapButtons::ShakeDiscordButton), 0.0f, 1.0f,
			{.Duration = 1.5f,
				.Delay = GetGameInstance().GetControllerOnlineSettings()->GetFloat(
					TEXT("ShakeTime"), TEXT("Discord"), 10.0f),
				.OnFinished = FTWHUDTweenFinished::CreateWeakLambda(this, [this](UObject*, FName) { Refresh(); })});
}

void UPG2FrameCareerMapButtons::ShakeDiscordButton(float Progress)
{
	constexpr float Swings = 12.0f, Width = 0.04f;
	const float Swing = FMath::Sin(FMath::Sin(0.5f * PI * Progress) * PI * Swings);
	UTWHUDButton* Button = FindButton(TEXT("DiscordButton"));
	Button->SetPositionX(DiscordX + Swing * Width * Button->GetSize().X);
}

void UPG2FrameCareerMapButtons::DiscordReleased()
{
	// The trainer wants him in the shop.
	const UPG2BottomBarUserWidget* Bar = GetGameInstance().GetControllerBottomBar()->GetBottomBarWidget();
	if (Bar && Bar->IsLessonRunning())
		return;
	DiscordLink::Open(GetGameInstance(), TEXT("CareerMapButton"));
	Refresh();
}
