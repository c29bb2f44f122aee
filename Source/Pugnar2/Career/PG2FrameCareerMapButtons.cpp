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

namespace
{
constexpr FLinearColor Purple(0.3608f, 0.1765f, 0.5098f);
constexpr float LastHours = 6.0f * 3600.0f;
/** Between the bars, on a screen of 2048 by 1536. */
constexpr float HighestEdge = 140.0f, LowestEdge = 1338.0f;
/** Between two that stand side by side. */
constexpr float SideGap = 20.0f;
const TCHAR* const ShakeTween = TEXT("ShakeDiscordButton");

/** On that area, and as far from the button as there on every screen. */
template <typename T, typename... ArgumentTypes>
T* MakePart(UTWHUDObject* Button, const TCHAR* Area, const ArgumentTypes&... Arguments)
{
	T* Part = T::Create(Button, Area, Arguments...);
	Part->AnchorLeftToParentLayout();
	return Part;
}

UPG2ControlImageContent* MakePicture(UTWHUDObject* Button, const TCHAR* Area, const TCHAR* Item)
{
	UPG2ControlImageContent* Picture = MakePart<UPG2ControlImageContent>(Button, Area);
	Picture->SetImageIndex(UPG2HUDAssets::Get()->GetImageId(Item), false, true);
	return Picture;
}

/** Darkens the picture behind the letters. */
void MakeGradient(UTWHUDObject* Button, const TCHAR* Area, const TCHAR* Item)
{
	MakePart<UTWHUDImage>(Button, Area, UPG2HUDAssets::Get()->GetImageId(Item));
}

void AddDoubleOfferParts(FCareerMapEventButton& Event)
{
	Event.SecondPicture = MakePicture(Event.Button, TEXT("golem_boxer"), TEXT("IT_golem_boxer"));
	MakeGradient(Event.Button, TEXT("double_offer_icon_gradient"), TEXT("IT_double_offer_icon_gradient"));
	MakePicture(Event.Button, TEXT("double_offer_vs"), TEXT("IT_double_offer_vs"));
}

void AddLiveOpsParts(FCareerMapEventButton& Event)
{
	MakeGradient(Event.Button, TEXT("liveops_icon_gradient"), TEXT("IT_liveops_gradient"));
}

void AddSpecialOfferParts(FCareerMapEventButton& Event)
{
	Event.Thing = MakePart<UPG2ControlReward>(Event.Button, TEXT("area_special_offer_icon"));
}

void AddCurrencyRewardParts(FCareerMapEventButton& Event)
{
	Event.Amount = MakePart<UTWHUDTextBox>(Event.Button, TEXT("area_text_reward_multiply"), FString(),
		FTextBoxLook{.Font = UPG2HUDAssets::Get()->FontHandle72, .Alignment = TBA_Centered, .Color = PaletteWhite});
}

void AddDiscordParts(FCareerMapEventButton& Event)
{
	constexpr float LogoPart = 0.4f;
	const FVector2D Place(0.5f, 0.45f);
	Event.Picture->AlignToParent(Place, {0.5f, 0.5f});
	UTWHUDImage* Logo = MakePicture(Event.Button, TEXT("liveops_boxer_icon"), TEXT("IT_discord_icon"));
	Logo->SetSize(Logo->GetSize() * LogoPart);
	Logo->AlignToParent(Place, {0.5f, 0.5f});
}

void AddClubParts(FCareerMapEventButton& Event)
{
	MakePicture(Event.Button, TEXT("area_tournaments_gold_glow_map_icon_2"), TEXT("IT_bg_gold_glow"))->SendToBack();
}
}

struct UPG2FrameCareerMapButtons::FKind
{
	const TCHAR* Name;
	bool bRight;
	/** The areas of its parts, and what they show unless the button says more. */
	const TCHAR* Area;
	const TCHAR* PictureArea;
	const TCHAR* Picture;
	void (UPG2FrameCareerMapButtons::*Refresh)(FCareerMapEventButton&);
	void (UPG2FrameCareerMapButtons::*Release)();
	struct
	{
		const TCHAR* Area = nullptr;
		bool bPurple = false;
		const TCHAR* Table = nullptr;
		const TCHAR* Key = nullptr;
	} Plate{};
	/** In the middle of that one, if it isn't at home on its own. */
	const TCHAR* HomeArea = nullptr;
	const TCHAR* BadgeArea = nullptr;
	const TCHAR* Badge = TEXT("IT_icon_notification");
	/** One below the other. */
	const TCHAR* TitleArea = nullptr;
	const TCHAR* SecondTitleArea = nullptr;
	FLinearColor TitleColor = PaletteLightOrange;
	void (*AddParts)(FCareerMapEventButton&) = nullptr;
};

// From top to bottom.
using FButtons = UPG2FrameCareerMapButtons;
const UPG2FrameCareerMapButtons::FKind UPG2FrameCareerMapButtons::Kinds[] = {
	{.Name = TEXT("BoxingClubButton"),
		.bRight = false,
		.Area = TEXT("area_boxing_club_logo_map_icon"),
		.PictureArea = TEXT("area_boxing_club_logo_map_icon"),
		.Picture = TEXT("IT_boxing_club_logo"),
		.Refresh = &FButtons::RefreshClub,
		.Release = &FButtons::ClubReleased,
		.AddParts = AddClubParts},
	{.Name = TEXT("DoubleOfferButton"),
		.bRight = false,
		.Area = TEXT("double_offer_touch"),
		.PictureArea = TEXT("metal_boxer"),
		.Picture = TEXT("IT_metal_boxer"),
		.Refresh = &FButtons::RefreshDoubleOffer,
		.Release = &FButtons::DoubleOfferReleased,
		.Plate = {TEXT("area_clock_double_offer"), true},
		.BadgeArea = TEXT("area_notification_double_offer"),
		.TitleArea = TEXT("area_text_double_offer"),
		.AddParts = AddDoubleOfferParts},
	{.Name = TEXT("LiveOpsButton"),
		.bRight = false,
		.Area = TEXT("liveops_touch"),
		.PictureArea = TEXT("liveops_boxer_icon"),
		.Picture = TEXT("IT_Jax_boxer_small"),
		.Refresh = &FButtons::RefreshLiveOps,
		.Release = &FButtons::LiveOpsReleased,
		.Plate = {TEXT("area_clock_liveops"), true},
		.BadgeArea = TEXT("area_notification_liveops"),
		.TitleArea = TEXT("area_text_boxer_name"),
		.SecondTitleArea = TEXT("area_text_CHALLENGE"),
		.AddParts = AddLiveOpsParts},
	{.Name = TEXT("DiamondsOfferwallButton"),
		.bRight = false,
		.Area = TEXT("area_free_diamonds_icon"),
		.PictureArea = TEXT("area_free_diamonds_icon"),
		.Picture = TEXT("IT_free_diamonds_icon"),
		.Refresh = &FButtons::RefreshOfferwall,
		.Release = &FButtons::OfferwallReleased,
		.Plate = {TEXT("area_btn_free_diamonds"), false, TEXT("MAIN_MENU"), TEXT("FREE_DIAMONDS")},
		.BadgeArea = TEXT("area_free_diamonds_x2"),
		.Badge = TEXT("IT_free_diamonds_x2")},
	{.Name = TEXT("SpecialOfferButton"),
		.bRight = false,
		.Area = TEXT("area_btn_special_offer_touch"),
		.Refresh = &FButtons::RefreshSpecialOffer,
		.Release = &FButtons::SpecialOfferReleased,
		.Plate = {TEXT("area_btn_main_menu")},
		.AddParts = AddSpecialOfferParts},
	{.Name = TEXT("DeepLinkButton"),
		.bRight = false,
		.Area = TEXT("area_btn_special_offer_touch"),
		.PictureArea = TEXT("area_special_offer_icon"),
		.Picture = TEXT(""),
		.Refresh = &FButtons::RefreshDeepLink,
		.Release = &FButtons::DeepLinkReleased,
		.Plate = {TEXT("area_btn_main_menu")}},
	{.Name = TEXT("DiscordButton"),
		.bRight = true,
		.Area = TEXT("liveops_touch"),
		.PictureArea = TEXT("liveops_boxer_icon"),
		.Picture = TEXT("IT_discord_rectangle_button_worldmap"),
		.Refresh = &FButtons::RefreshDiscord,
		.Release = &FButtons::DiscordReleased,
		.Plate = {TEXT("area_clock_liveops"), true},
		.HomeArea = TEXT("current_offers_touch"),
		.AddParts = AddDiscordParts},
	{.Name = TEXT("area_career_switch_bg"),
		.bRight = true,
		.Area = TEXT("area_career_switch_bg"),
		.PictureArea = TEXT("area_career_switch_bg"),
		.Picture = TEXT("IT_career_night_swiych_day"),
		.Refresh = &FButtons::RefreshCareerSwitch,
		.Release = &FButtons::CareerSwitchReleased,
		.TitleArea = TEXT("area_text_career_switch_selected"),
		.SecondTitleArea = TEXT("area_text_career_switch_mode"),
		.TitleColor = PaletteWhite},
	{.Name = TEXT("CurrencyRewardButton"),
		.bRight = true,
		.Area = TEXT("area_currency_map_reward"),
		.PictureArea = TEXT("area_diamond_icon"),
		.Picture = TEXT("IT_hard_currency"),
		.Refresh = &FButtons::RefreshCurrencyReward,
		.Release = &FButtons::CurrencyRewardReleased,
		.Plate = {TEXT("area_btn_claim")},
		.AddParts = AddCurrencyRewardParts},
	{.Name = TEXT("CurrentOffersButton"),
		.bRight = true,
		.Area = TEXT("current_offers_touch"),
		.PictureArea = TEXT("icon_current_offers"),
		.Picture = TEXT("IT_icon_current_offers"),
		.Refresh = &FButtons::RefreshOffers,
		.Release = &FButtons::OffersReleased,
		.Plate = {TEXT("area_text_current_offers"), true, TEXT("POPUPS"), TEXT("OFFERSPOP")}},
	{.Name = TEXT("TournamentButton"),
		.bRight = true,
		.Area = TEXT("area_btn_tournament_touch"),
		.PictureArea = TEXT("area_tournament_icon"),
		.Picture = TEXT("IT_NewButcher_boxer_small"),
		.Refresh = &FButtons::RefreshTournament,
		.Release = &FButtons::TournamentReleased,
		.Plate = {TEXT("area_btn_tournament"), false, TEXT("DAILY TASKS"), TEXT("DT_TITLE_TOUR")}},
};

void UPG2FrameCareerMapButtons::Init(UTWHUDObject* NewParent)
{
	Super::Init(NewParent);
	SetSize(NewParent->GetSize());
	bWantsTick = true;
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
	CastChecked<APG2HUD>(Owner)->ContentServerTextureLoadedDelegate.AddWeakLambda(this,
		[this](UTexture2D*)
		{
			FindButton(TEXT("DeepLinkButton"))->SetActive(IsDeepLinkReady());
			PlaceButtons();
		});
	// Their clocks stand still while the device sleeps.
	GetGameInstance().OnApplicationHasReactivated.AddUObject(this, &UPG2FrameCareerMapButtons::Refresh);
}

UPG2GameInstance& UPG2FrameCareerMapButtons::GetGameInstance() const
{
	return *Owner->GetGameInstance<UPG2GameInstance>();
}

void UPG2FrameCareerMapButtons::MakeButton(const FKind& Kind)
{
	FCareerMapEventButton& New = Buttons.AddDefaulted_GetRef();
	New.Button = UTWHUDButton::Create(this, Kind.Area);
	New.Button->Name = Kind.Name;
	// It comes when there is something to show.
	New.Button->SetActive(false);
	New.Button->OnReleased.AddWeakLambda(this,
		[this, &Kind](UTWHUDButton*)
		{
			// The trainer may want him in the shop.
			const UPG2BottomBarUserWidget* Bar = GetGameInstance().GetControllerBottomBar()->GetBottomBarWidget();
			if (!Bar || !Bar->IsLessonRunning())
				(this->*Kind.Release)();
		});
	if (Kind.PictureArea)
		New.Picture = MakePicture(New.Button, Kind.PictureArea, Kind.Picture);
	if (Kind.AddParts)
		Kind.AddParts(New);
	const auto MakeTitle = [&New](const TCHAR* Area, const FLinearColor& Color)
	{
		return MakePart<UTWHUDTextBox>(New.Button, Area, FString(),
			FTextBoxLook{.Font = UPG2HUDAssets::Get()->FontHandle40, .Alignment = TBA_Centered, .Color = Color});
	};
	if (Kind.TitleArea)
		New.Title = MakeTitle(Kind.TitleArea, Kind.TitleColor);
	if (Kind.SecondTitleArea)
		New.SecondTitle = MakeTitle(Kind.SecondTitleArea, PaletteLightOrange);
	if (Kind.Plate.Area)
		MakePlate(Kind, New);
	if (Kind.BadgeArea)
		New.Badge = MakePicture(New.Button, Kind.BadgeArea, Kind.Badge);
}

void UPG2FrameCareerMapButtons::MakePlate(const FKind& Kind, FCareerMapEventButton& Event)
{
	const auto& Look = Kind.Plate;
	const FLinearColor Letters = Look.bPurple ? PaletteWhite : PaletteBlack;
	Event.Plate = MakePart<UPG2ControlButtonDiamond>(
		Event.Button, Look.Area, Look.Key ? GetText(Look.Table, Look.Key) : FString());
	Event.Plate->bTouchable = false;
	Event.Plate->Caption->SetTextColor(Letters);
	if (Look.bPurple)
		Event.Plate->SetFaceColor(Purple);

	Event.Timer = MakePart<UPG2ControlTimer>(Event.Button, Look.Area, Letters, true, TBA_Centered, 0.0f);
	Event.Timer->bShowClockIcon = false;
	Event.Timer->UnitColorHex = Look.bPurple ? TEXT("ffffff") : TEXT("000000");
	// Red letters couldn't be read on purple, so that turns red.
	if (Look.bPurple)
	{
		Event.Timer->SetTextStyle(LastHours, true, PaletteWhite);
		Event.Timer->OnTimerRefreshed.AddWeakLambda(Event.Plate,
			[Plate = Event.Plate](const UPG2ControlTimer* Timer)
			{ Plate->SetFaceColor(Timer->IsWarning() ? PaletteRed : Purple); });
	}
	Event.Timer->OnTimerFinished.AddWeakLambda(this, [this](UPG2ControlTimer*) { Refresh(); });
	Event.Timer->SetActive(false);
}

void UPG2FrameCareerMapButtons::Refresh()
{
	for (int32 Index = 0; Index < Buttons.Num(); ++Index)
		RefreshButton(Index);
	PlaceButtons();
}

void UPG2FrameCareerMapButtons::RefreshButton(int32 Index)
{
	UTWHUDButton* Button = Buttons[Index].Button;
	const bool bWasThere = Button->bActive;
	(this->*Kinds[Index].Refresh)(Buttons[Index]);
	if (Button->bActive && !bWasThere)
		Owner->TweenManager->AddOrReplaceTween(Button, TEXT("AnimateButtonAlpha"), &Button->Alpha, 0.0f, 1.0f,
			{.Duration = 1.0f, .Method = InterpolationMethod_Smoothstep});
}

void UPG2FrameCareerMapButtons::Tick(float DeltaSeconds)
{
	constexpr float CheckInterval = 2.0f;
	SecondsToVideoCheck -= DeltaSeconds;
	if (SecondsToVideoCheck > 0.0f)
		return;
	SecondsToVideoCheck = CheckInterval;
	// The next video may still have been on its way.
	const int32 Index = Buttons.IndexOfByPredicate(
		[](const FCareerMapEventButton& Event) { return Event.Button->Name == TEXT("CurrencyRewardButton"); });
	if (Buttons[Index].Button->bActive)
		return;
	RefreshButton(Index);
	if (Buttons[Index].Button->bActive)
		PlaceButtons();
}

void UPG2FrameCareerMapButtons::PlaceAtHome(UTWHUDButton& Button, const TCHAR* Area) const
{
	Button.ApplyLayoutPosition(Button.Layout);
	if (!Area)
		return;
	const FLayoutData& Place = UTWHUDAssets::FindLayout(GetLayoutOwner()->LayoutsArray, Area);
	Button.SetPosition(GetLayoutRelativePosition(Place) + (Place.Size - Button.GetSize()) * 0.5f);
}

/** What is seen of a button. Its own size is that of the touch. */
struct FButtonOutline
{
	FVector2D Min, Max;
};

static FButtonOutline GetOutline(const FCareerMapEventButton& Event)
{
	const UTWHUDObject& Top = Event.Thing ? static_cast<UTWHUDObject&>(*Event.Thing) : *Event.Picture;
	const UTWHUDObject& Bottom = Event.Plate ? static_cast<UTWHUDObject&>(*Event.Plate) : *Event.Picture;
	const FVector2D First = Top.GetPosition(), Last = Bottom.GetPosition();
	const float Right = FMath::Max(First.X + Top.GetSize().X, Last.X + Bottom.GetSize().X);
	const FVector2D Home = Event.Button->GetPosition();
	return {
		Home + FVector2D(FMath::Min(First.X, Last.X), First.Y), Home + FVector2D(Right, Last.Y + Bottom.GetSize().Y)};
}

namespace
{
/** Buttons at one edge of the screen, filled from below. */
struct FButtonColumn
{
	bool bRight;
	/** The edge of the screen, and later that of the buttons, towards the middle. */
	float Side;
	float Highest, Lowest, Gap;
	/** The next one stands above it. */
	float Floor = Lowest;
	/** Some leave room below them. */
	float Room = 0.0f;

	/** How far the button has to go from its own place. One without such a place comes last. */
	FVector2D Add(const FButtonOutline& Seen, bool bHasPlace)
	{
		const float Height = Seen.Max.Y - Seen.Min.Y;
		const float Needed = FMath::Max(Seen.Max.Y - Floor, 0.0f);
		const float Lift = FMath::Min(Needed, Seen.Min.Y - Highest);
		const bool bBelow = Room >= Height;
		const bool bTop = !bBelow && !bHasPlace;
		// Two for the same place stand side by side, unless there is room elsewhere.
		if (Floor < Lowest && Lift > 0.5f * Height && !(bTop && Lift == Needed))
		{
			Room = 0.0f;
			const float Aside = bRight ? Side - Gap - Seen.Max.X : Side + Gap - Seen.Min.X;
			return {bBelow ? 0.0f : Aside, bTop ? Highest - Seen.Min.Y : Lowest - Seen.Max.Y};
		}
		Side = bRight ? FMath::Min(Side, Seen.Min.X) : FMath::Max(Side, Seen.Max.X);
		if (Floor == Lowest)
			Room = Lowest - (Seen.Max.Y - Lift);
		Floor = Seen.Min.Y - Lift;
		return {0.0f, -Lift};
	}
};
}

void UPG2FrameCareerMapButtons::PlaceButtons()
{
	const float Highest = HighestEdge * Owner->UIScale, Lowest = LowestEdge * Owner->UIScale;
	const float Gap = SideGap * Owner->UIScale;
	FButtonColumn Left{false, 0.0f, Highest, Lowest, Gap}, Right{true, Size.X, Highest, Lowest, Gap};
	for (int32 Index = Buttons.Num() - 1; Index >= 0; --Index)
	{
		const FCareerMapEventButton& Event = Buttons[Index];
		if (!Event.Button->bActive)
			continue;
		const FKind& Kind = Kinds[Index];
		PlaceAtHome(*Event.Button, Kind.HomeArea);
		const FVector2D Way = (Kind.bRight ? Right : Left).Add(GetOutline(Event), !Kind.HomeArea);
		Event.Button->SetPosition(Event.Button->GetPosition() + Way);
	}
	DiscordX = FindButton(TEXT("DiscordButton"))->GetPosition().X;
}

UTWHUDButton* UPG2FrameCareerMapButtons::FindButton(const TCHAR* ButtonName) const
{
	return Buttons
		.FindByPredicate([&](const FCareerMapEventButton& Event) { return Event.Button->Name == ButtonName; })
		->Button;
}

void UPG2FrameCareerMapButtons::ShowClock(FCareerMapEventButton& Event, int64 Seconds)
{
	Event.Timer->SetActive(Seconds > 0);
	Event.Plate->Caption->SetActive(Seconds <= 0);
	if (Seconds > 0)
		Event.Timer->SetTime(static_cast<float>(Seconds));
}

void UPG2FrameCareerMapButtons::ShowTime(FCareerMapEventButton& Event, int64 Seconds)
{
	Event.Button->SetActive(Seconds > 0);
	ShowClock(Event, Seconds);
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
	Event.Title->SetText(
		bNight ? GetText(TEXT("CAREER"), TEXT("CAREER_NIGHT")) : GetText(TEXT("ACHIEVEMENTS"), TEXT("CAREER")));
	Event.SecondTitle->SetText(GetText(TEXT("CAREER"), TEXT("CN_SWITCH_MODE")));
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
	FString Name = Current.LocalizedTitle, Challenge;
	Current.LocalizedTitle.Split(TEXT("\\n"), &Name, &Challenge);
	Event.Title->SetText(Name);
	Event.SecondTitle->SetText(Challenge);
	Event.Badge->SetActive(Current.IsRewardWaiting());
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
	Event.Timer->SetTextStyle(Config.TournamentsTimerDangerTime, false, PaletteRed);
	if (Config.TournamentsTimerLabelEnabled)
	{
		Event.Timer->SetAltLabel(GetText(TEXT("DAILY TASKS"), TEXT("DT_TITLE_TOUR")));
		Event.Timer->SetSwapInterval(Config.TournamentsTimerLabelInterval);
	}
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
	Event.Badge->SetActive(GetGameInstance().GetPlayerProfile()->GetDoubleOfferNotice());
	Event.Title->SetText(GetText(TEXT("DOUBLEOFFER"), TEXT("DOUBLE_OFFER")));
	Event.Picture->SetImageIndex(UPG2ControllerDoubleOffer::GetSkinIconAsset(Boxers[0]), false, true);
	Event.SecondPicture->SetImageIndex(UPG2ControllerDoubleOffer::GetSkinIconAsset(Boxers[1]), false, true);
	// They look at each other.
	Event.Picture->bFlipX = true;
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
	Event.Plate->Caption->SetText(Config.MainHubDeepLinkButtonText);
	if (IsDeepLinkOffered())
		Event.Picture->ShowPicture(Config.MainHubDeepLinkIconAsset);
	Event.Button->SetActive(IsDeepLinkReady());
}

bool UPG2FrameCareerMapButtons::IsDeepLinkReady() const
{
	const FString& Picture = GetGameInstance().GetControllerCareer()->GetCareerConfig().MainHubDeepLinkIconAsset;
	return IsDeepLinkOffered()
		&& (CastChecked<APG2HUD>(Owner)->ContentServerLoadedTextures.FindRef(Picture)
			|| UPG2HUDAssets::Get()->GetImageId(*Picture) != 0);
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
	const FString Claim = GetText(TEXT("STORE"), TEXT("CLAIM")) + TEXT("<color=111111> <watch_ad_small>");
	Event.Plate->Caption->SetText(Claim);
	Event.Timer->SetAltLabel(bInShop ? Claim : FString());
	Event.Timer->SetTextStyle(
		GetGameInstance().GetControllerCareer()->GetCareerConfig().LotteryTimerDangerTime, false, PaletteRed);
	Event.Amount->SetText(Amount > 1 ? FString::Printf(TEXT("x%d"), Amount) : FString());
	ShowClock(Event, Wait);
	if (Wait > 0)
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
		PlaceButtons();
	};
	GetGameInstance().GetControllerAds()->ShowRewardedVideo(
		ERVPlacement::ERV_MainMapCurrency, FOnRewardedVideoFinished::CreateWeakLambda(this, OnFinished));
}

void UPG2FrameCareerMapButtons::RefreshOfferwall(FCareerMapEventButton& Event)
{
	const UPG2ControllerAds& Ads = *GetGameInstance().GetControllerAds();
	Event.Button->SetActive(Ads.IsDiamondOfferwallWorldMapVisible());
	// There are times when everything pays double.
	Event.Badge->SetActive(Ads.IsDiamondOfferwallDoubleVariant());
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
	Event.Plate->Caption->SetText(GetText(TEXT("POPUPS"), bVisited ? TEXT("DISCORD_VISIT") : TEXT("DISCORD_JOIN")));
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
	DiscordLink::Open(GetGameInstance(), TEXT("CareerMapButton"));
	Refresh();
}
