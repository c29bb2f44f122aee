#include "Career/PG2FrameCareerMapButtons.h"

#include "Career/PG2ControllerCareer.h"
#include "EventScreens/PG2ControllerLiveOpsWidgets.h"
#include "OfferScreens/PG2ControllerOfferWidgets.h"
#include "Controls/PG2ControlTimer.h"
#include "Events/PG2ControllerLiveOps.h"
#include "Events/PG2ControllerTournaments.h"
#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTweenManager.h"
#include "Marketing/PG2ControllerAds.h"
#include "Menu/DiscordLink.h"
#include "MenuHUD/PG2HUD.h"
#include "MenuHUD/PG2MenuPanel.h"
#include "Popups/PG2PopupDoubleOffer.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"
#include "Shared/PG2PlayerParameters.h"
#include "Store/PG2ControllerShopMicropayments.h"
#include "Store/PG2PanelShopAndInventory.h"
#include "Store/PG2ShopInventoryTypes.h"

namespace
{
/** Of a button, for a screen of 2048 by 1536. */
constexpr float Side = 250.0f;
/** Where the map of the world leaves room. */
constexpr FVector2D Places[] = {
	{30.0f, 780.0f}, {30.0f, 1050.0f}, {30.0f, 170.0f}, {300.0f, 170.0f}, {570.0f, 170.0f}, {1768.0f, 170.0f}};
constexpr int32 DiscordPlace = 2;
constexpr int32 OffersPlace = 3;
constexpr int32 CurrencyPlace = 4;
constexpr int32 DoubleOfferPlace = 5;
constexpr float LastHours = 6.0f * 3600.0f;
const TCHAR* const ShakeTween = TEXT("ShakeDiscordButton");
}

void UPG2FrameCareerMapButtons::Init(UTWHUDObject* NewParent)
{
	Super::Init(NewParent);
	SetSize(NewParent->GetSize());
	LiveOps = MakeButton(0, TEXT("IT_Jax_boxer_small"), &UPG2FrameCareerMapButtons::LiveOpsReleased);
	LiveOps.Button->Name = TEXT("LiveOpsButton");
	AddTimer(LiveOps);
	Tournament = MakeButton(1, TEXT("IT_NewButcher_boxer_small"), &UPG2FrameCareerMapButtons::TournamentReleased);
	Tournament.Button->Name = TEXT("TournamentButton");
	AddTimer(Tournament);
	Tournament.Title->SetText(GetText(TEXT("DAILY TASKS"), TEXT("DT_TITLE_TOUR")));
	Discord = MakeButton(DiscordPlace, TEXT("IT_discord_icon"), &UPG2FrameCareerMapButtons::DiscordReleased);
	Discord.Button->Name = TEXT("DiscordButton");
	Offers = MakeButton(OffersPlace, TEXT("IT_icon_current_offers"), &UPG2FrameCareerMapButtons::OffersReleased);
	Offers.Button->Name = TEXT("CurrentOffersButton");
	Offers.Title->SetText(GetText(TEXT("POPUPS"), TEXT("OFFERSPOP")));
	CurrencyReward =
		MakeButton(CurrencyPlace, TEXT("IT_hard_currency"), &UPG2FrameCareerMapButtons::CurrencyRewardReleased);
	CurrencyReward.Button->Name = TEXT("CurrencyRewardButton");
	AddTimer(CurrencyReward);
	DoubleOffer = MakeButton(DoubleOfferPlace, TEXT("IT_golem_boxer"), &UPG2FrameCareerMapButtons::DoubleOfferReleased);
	DoubleOffer.Button->Name = TEXT("DoubleOfferButton");
	DoubleOffer.Title->SetText(GetText(TEXT("DOUBLEOFFER"), TEXT("TODAY")));
	AddTimer(DoubleOffer);
}

UPG2GameInstance& UPG2FrameCareerMapButtons::GetGameInstance() const
{
	return *Owner->GetGameInstance<UPG2GameInstance>();
}

FCareerMapEventButton UPG2FrameCareerMapButtons::MakeButton(
	int32 Place, const TCHAR* Picture, void (UPG2FrameCareerMapButtons::*Action)())
{
	const UPG2HUDAssets& Assets = *UPG2HUDAssets::Get();
	const FVector2D ButtonSize(Side * Owner->UIScale);
	FCareerMapEventButton New;
	New.Button = UTWHUDButton::Create(this);
	New.Button->SetPosition(Places[Place] * Owner->UIScale);
	New.Button->SetSize(ButtonSize);
	New.Button->OnReleased.AddWeakLambda(this, [this, Action](UTWHUDButton*) { (this->*Action)(); });
	UPG2MenuPanel::MakeTileFace(New.Button);

	New.Picture = UTWHUDImage::Create(New.Button, NAME_None);
	New.Picture->SetPosition(ButtonSize * FVector2D(0.05f, 0.05f));
	New.Picture->SetSize(ButtonSize * FVector2D(0.9f, 0.63f));
	New.Picture->SetImageIndex(Assets.GetImageId(Picture), false, true);
	New.Title = UTWHUDTextBox::Create(
		New.Button, NAME_None, FString(), Assets.FontHandle40, false, TBA_Centered, PaletteLightOrange);
	New.Title->SetPosition(ButtonSize * FVector2D(0.04f, 0.66f));
	New.Title->SetSize(ButtonSize * FVector2D(0.92f, 0.17f));
	New.Notification = UTWHUDImage::Create(New.Button, NAME_None, Assets.GetImageId(TEXT("IT_icon_notification")));
	New.Notification->AlignToParent({0.98f, 0.04f}, {1.0f, 0.0f});
	New.Notification->SetActive(false);
	return New;
}

void UPG2FrameCareerMapButtons::AddTimer(FCareerMapEventButton& Event)
{
	const FVector2D ButtonSize = Event.Button->GetSize();
	Event.Timer = UPG2ControlTimer::Create(Event.Button, NAME_None, PaletteWhite, true, TBA_Centered, 0.0f);
	Event.Timer->bShowClockIcon = false;
	Event.Timer->UnitColorHex = TEXT("ffffff");
	Event.Timer->SetPosition(ButtonSize * FVector2D(0.05f, 0.82f));
	Event.Timer->SetSize(ButtonSize * FVector2D(0.9f, 0.15f));
	Event.Timer->SetTextStyle(LastHours, false, PaletteRed);
	Event.Timer->OnTimerFinished.AddWeakLambda(this, [this](UPG2ControlTimer*) { Refresh(); });
}

void UPG2FrameCareerMapButtons::Refresh()
{
	RefreshLiveOps();
	RefreshTournament();
	RefreshDiscord();
	RefreshOffers();
	RefreshCurrencyReward();
	RefreshDoubleOffer();
}

void UPG2FrameCareerMapButtons::RefreshOffers()
{
	const TArray<FString> List = FPG2PlayerParameters(GetGameInstance(), TEXT("Seg_AggregatorOffersList"))
									 .GetTexts(TEXT("AggregatorOffersList"));
	Offers.Button->SetActive(List.Num() > 1);
}

void UPG2FrameCareerMapButtons::RefreshCurrencyReward()
{
	UPG2ControllerShopMicropayments& Packs = *GetGameInstance().GetControllerShopMicropayments();
	UPG2ControllerAds& Ads = *GetGameInstance().GetControllerAds();
	const bool bInShop = GetGameInstance().IsShopInventoryEnabled();
	const int64 Wait = bInShop							   ? Packs.GetSecondsUntilAvailable(SMBT_Diamonds)
		: Ads.CanShowAd(ERVPlacement::ERV_MainMapCurrency) ? 0
														   : -1;
	const int32 Amount = bInShop ? Packs.GetAdPackAmount(SMBT_Diamonds) : Ads.GetVideoConfig().MainMapCurrencyValue;
	CurrencyReward.Button->SetActive(Wait >= 0 && Amount > 0);
	CurrencyReward.Title->SetText(FString::Printf(TEXT("+%d  <watch_ad>"), Amount));
	CurrencyReward.Timer->SetActive(Wait > 0);
	if (Wait > 0)
		CurrencyReward.Timer->SetTime(static_cast<float>(Wait));
}

void UPG2FrameCareerMapButtons::ShowTime(FCareerMapEventButton& Event, int64 Seconds) const
{
	Event.Button->SetActive(Seconds > 0);
	if (Seconds > 0)
		Event.Timer->SetTime(static_cast<float>(Seconds));
}

void UPG2FrameCareerMapButtons::RefreshLiveOps()
{
	UPG2ControllerLiveOps* Controller = GetGameInstance().GetControllerLiveOps();
	const bool bRuns = Controller && Controller->IsEventActive() && Controller->TryActivate();
	ShowTime(LiveOps, bRuns ? Controller->GetSecondsLeft() : 0);
	if (!bRuns)
		return;
	const FLiveOpsEvent& Event = Controller->GetEvent();
	FString Title = Event.LocalizedTitle, SecondLine;
	if (FString First; Title.Split(TEXT("\n"), &First, &SecondLine))
		Title = First;
	LiveOps.Title->SetText(Title);
	LiveOps.Notification->SetActive(Event.IsRewardWaiting());
	const int32 Host = UPG2HUDAssets::Get()->GetImageId(*(Event.EventMainImage + TEXT("_small")));
	if (Host != INDEX_NONE)
		LiveOps.Picture->SetImageIndex(Host, false, true);
}

void UPG2FrameCareerMapButtons::RefreshTournament()
{
	const UPG2ControllerTournaments* Controller = GetGameInstance().GetControllerTournaments();
	const UPG2ControllerCareer* Career = GetGameInstance().GetControllerCareer();
	const bool bRuns = Controller && Controller->GetActiveTournament()
		&& Career->IsStageUnlocked(0, Career->GetCareerConfig().TournamentsStageRequirement);
	const bool bRewardWaiting = Controller && Controller->IsRewardWaiting();
	ShowTime(Tournament, bRuns ? Controller->GetTournamentSecondsLeft() : 0);
	Tournament.Notification->SetActive(bRewardWaiting);
	// What was won can be fetched after the end.
	if (bRewardWaiting)
		Tournament.Button->SetActive(true);
}

void UPG2FrameCareerMapButtons::RefreshDiscord()
{
	const bool bVisited = GetGameInstance().GetPlayerProfile()->GetMenuMarks().bDiscordVisited;
	Discord.Button->SetActive(DiscordLink::IsKnown(GetGameInstance())
		&& GetGameInstance().GetControllerOnlineSettings()->GetBool(TEXT("CareerMapButtonEnabled"), TEXT("Discord")));
	Discord.Title->SetText(GetText(TEXT("POPUPS"), bVisited ? TEXT("DISCORD_VISIT") : TEXT("DISCORD_JOIN")));
	Owner->TweenManager->RemoveTweens(this, ShakeTween);
	ShakeDiscordButton(1.0f);
	if (Discord.Button->bVisible && !bVisited)
		Owner->TweenManager->AddTween(this, ShakeTween,
			TDelegate<void(float)>::CreateUObject(this, &UPG2FrameCareerMapButtons::ShakeDiscordButton), 0.0f, 1.0f,
			{.Duration = 1.5f,
				.Delay = GetGameInstance().GetControllerOnlineSettings()->GetFloat(
					TEXT("ShakeTime"), TEXT("Discord"), 10.0f),
				.OnFinished =
					FTWHUDTweenFinished::CreateWeakLambda(this, [this](UObject*, FName) { RefreshDiscord(); })});
}

void UPG2FrameCareerMapButtons::ShakeDiscordButton(float Progress)
{
	constexpr float Swings = 12.0f, Width = 0.04f;
	const float Swing = FMath::Sin(FMath::Sin(0.5f * PI * Progress) * PI * Swings);
	Discord.Button->SetPositionX(Places[DiscordPlace].X * Owner->UIScale + Swing * Width * Discord.Button->GetSize().X);
}

void UPG2FrameCareerMapButtons::LiveOpsReleased()
{
	GetGameInstance().GetControllerLiveOpsWidgets()->ShowEvent(TEXT("CareerMapButton"));
}

void UPG2FrameCareerMapButtons::TournamentReleased()
{
	GetGameInstance().GetControllerTournaments()->Enter();
}

void UPG2FrameCareerMapButtons::OffersReleased()
{
	GetGameInstance().GetControllerOfferWidgets()->ShowAggregator();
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
			GetGameInstance().GetPlayerProfileManager()->AddCurrency(
				Amount, ECurrencyType::ECT_Gems, true, TEXT("CurrencyForAds"));
		RefreshCurrencyReward();
	};
	GetGameInstance().GetControllerAds()->ShowRewardedVideo(
		ERVPlacement::ERV_MainMapCurrency, FOnRewardedVideoFinished::CreateWeakLambda(this, OnFinished));
}

void UPG2FrameCareerMapButtons::RefreshDoubleOffer()
{
	const UPG2ControllerDoubleOffer* Controller = GetGameInstance().GetControllerDoubleOffer();
	const bool bRuns = Controller && Controller->IsDoubleOfferAvailable();
	ShowTime(DoubleOffer, bRuns ? Controller->GetSecondsToDayEnd() : 0);
	DoubleOffer.Notification->SetActive(bRuns && GetGameInstance().GetPlayerProfile()->GetDoubleOfferNotice());
	if (bRuns)
		DoubleOffer.Picture->SetImageIndex(
			UPG2ControllerDoubleOffer::GetSkinIconAsset(Controller->GetTodayOffers()[0]), false, true);
}

void UPG2FrameCareerMapButtons::DoubleOfferReleased()
{
	UPG2PopupDoubleOffer::OpenPopup(GetGameInstance(), TEXT("CareerMapButton"));
	RefreshDoubleOffer();
}

void UPG2FrameCareerMapButtons::DiscordReleased()
{
	DiscordLink::Open(GetGameInstance());
	RefreshDiscord();
}
