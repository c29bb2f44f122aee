#include "Career/PG2ControllerCareer.h"
#include "Events/PG2ControllerBoxingNight.h"
#include "Events/PG2ControllerLiveOps.h"
#include "Events/PG2ControllerRoadToGlory.h"
#include "Events/PG2ControllerStarChampionship.h"
#include "Events/PG2ControllerStarChampionshipMaster.h"
#include "Events/PG2ControllerTournaments.h"
#include "EventScreens/EventTime.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "Menu/PG2CareerCarouselMenuSlotContentBoxingNight.h"
#include "Menu/PG2CareerCarouselMenuSlotContentLiveOps.h"
#include "Menu/PG2CareerCarouselMenuSlotContentRoadToGlory.h"
#include "Menu/PG2CareerCarouselMenuSlotContentStarChampionship.h"
#include "Menu/PG2CareerCarouselMenuSlotContentTournament.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/GameText.h"
#include "Shared/PG2Utils.h"
#include "Server/PG2ControllerServer.h"
#include "Shared/ServerTime.h"
#include "Store/PG2StoreUtils.h"
#include "UI/Widgets/Image.h"
#include "UMG/Common/PG2ControlTimerWidget.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/PG2TextBlock.h"

UPG2CareerCarouselMenuSlotContentLiveOps::UPG2CareerCarouselMenuSlotContentLiveOps()
{
	Look = {TEXT("LIVE OPS"), TEXT("LIVE_OPS"), TEXT("IT_Jax_boxer"), nullptr};
}

UPG2CareerCarouselMenuSlotContentRoadToGlory::UPG2CareerCarouselMenuSlotContentRoadToGlory()
{
	Look = {TEXT("CAREER"), TEXT("ROAD_TO_GLORY"), TEXT("IT_Lord_boxer"), TEXT("roadToGlory")};
}

UPG2CareerCarouselMenuSlotContentStarChampionship::UPG2CareerCarouselMenuSlotContentStarChampionship()
{
	Look = {TEXT("STAR_CHAMPIONSHIP"), TEXT("STAR_CHAMPIONSHIP"), TEXT("IT_Marlo_boxer"), TEXT("starChampionship")};
}

UPG2CareerCarouselMenuSlotContentTournament::UPG2CareerCarouselMenuSlotContentTournament()
{
	Look = {TEXT("DAILY TASKS"), TEXT("DT_TITLE_TOUR"), TEXT("IT_butcher_boxer"), nullptr};
}

UPG2CareerCarouselMenuSlotContentBoxingNight::UPG2CareerCarouselMenuSlotContentBoxingNight()
{
	Look = {TEXT("CAREER"), TEXT("BOXING NIGHT"), TEXT("IT_Godslayer_boxer"), TEXT("boxingNight")};
}

void UPG2CareerCarouselMenuSlotContentEvent::SetTitle(const FString& Title)
{
	// There may be a second line.
	FString First = Title, SecondLine;
	Title.Replace(TEXT("\\n"), TEXT("\n")).Split(TEXT("\n"), &First, &SecondLine);
	SetText(MainTextRef, First);
	SetText(MainText2ndLineRef, SecondLine);
}

void UPG2CareerCarouselMenuSlotContentEvent::SetUpContent(int32 SlotIndex)
{
	constexpr float RefreshSeconds = 1.0f;
	SetTitle(GetText(Look.Table, Look.TitleKey));
	SetText(ProgressTextRef, TEXT("CAREER"), TEXT("PROGRESS"));
	SetPicture(BoxerImageRef, Look.Boxer);
	SetCollapsed(ProgressCanvasPanelRef, true);
	SetCollapsed(NotificationCanvasRef, true);
	GetPG2GameInstance()->GetTimerManager().SetTimer(
		RefreshTimer, this, &UPG2CareerCarouselMenuSlotContentEvent::Refresh, RefreshSeconds, true);
	Refresh();
}

void UPG2CareerCarouselMenuSlotContentEvent::NativeDestruct()
{
	GetPG2GameInstance()->GetTimerManager().ClearTimer(RefreshTimer);
	Super::NativeDestruct();
}

void UPG2CareerCarouselMenuSlotContentEvent::Refresh()
{
	const FString LockText = GetLockText();
	bLocked = !LockText.IsEmpty();
	SetText(ComingSoonTextRef, LockText);
	SetCollapsed(LiveOpsLockedCanasPanelRef, !bLocked);
	ShowTime(bLocked ? GetSecondsToOpening() : GetSecondsLeft());
	// How long it still runs, or when it begins.
	constexpr FLinearColor Running(0.04f, 0.07f, 0.13f, 0.82f), Coming(0.35f, 0.2f, 0.02f, 0.9f);
	if (TimerBackgroundImageRef)
		TimerBackgroundImageRef->SetColorAndOpacity(bLocked ? Coming : Running);
}

void UPG2CareerCarouselMenuSlotContentEvent::ShowTime(int64 Seconds)
{
	constexpr float Tolerance = 2.0f;
	SetCollapsed(TimerCanvasPanelRef, Seconds <= 0);
	// One that runs already goes on by itself.
	if (TimerWidgetRef && Seconds > 0
		&& FMath::Abs(TimerWidgetRef->GetTimeLeft() - static_cast<float>(Seconds)) > Tolerance)
		ShowEventTime(TimerWidgetRef, Seconds);
}

static FString GetComingSoonText()
{
	return GetText(TEXT("STORE"), TEXT("COMING SOON SHORT"));
}

FString UPG2CareerCarouselMenuSlotContentEvent::GetLockText() const
{
	return Look.MenuName && UPG2HUDNavigation::HasPanelClass(Look.MenuName) ? FString() : GetComingSoonText();
}

FString UPG2CareerCarouselMenuSlotContentEvent::GetStageLockText(int32 Stage)
{
	return GetText(TEXT("CAREER"), TEXT("UNLOCKABLE IN STAGE")) + TEXT(" ") + FString::FromInt(Stage);
}

// --- Boxing nights

FString UPG2CareerCarouselMenuSlotContentBoxingNight::GetLockText() const
{
	const UPG2ControllerBoxingNight* Nights = GetPG2GameInstance()->GetControllerBoxingNight();
	if (!Nights->IsFeatureEnabled())
		return GetComingSoonText();
	return Nights->IsUnlocked() ? Super::GetLockText() : GetStageLockText(Nights->GetUnlockStage());
}

void UPG2CareerCarouselMenuSlotContentBoxingNight::Refresh()
{
	Super::Refresh();
	SetText(Bar1TextRef, IsLocked() ? FString() : GetText(TEXT("CAREER"), TEXT("BOXING_NIGHTS_TO_FIGHT")));
	SetText(Bar2TextRef, IsLocked() ? FString() : GetText(TEXT("CAREER"), TEXT("CHAMPIONSHIP_BELTS_TO_WIN")));
}

// --- Live events

FString UPG2CareerCarouselMenuSlotContentLiveOps::GetLockText() const
{
	UPG2ControllerLiveOps* LiveOps = GetPG2GameInstance()->GetControllerLiveOps();
	if (!LiveOps->TryActivate())
		return GetStageLockText(LiveOps->GetUnlockInStage());
	if (LiveOps->GetEvent().bBuildTooOld)
		return GetText(TEXT("LIVE OPS"), TEXT("UPDATE_NEEDED"));
	return LiveOps->GetEvent().Tasks.IsEmpty() ? GetText(TEXT("LIVE OPS"), TEXT("NEW_EVENTS")) : FString();
}

int64 UPG2CareerCarouselMenuSlotContentLiveOps::GetSecondsLeft() const
{
	return GetPG2GameInstance()->GetControllerLiveOps()->GetSecondsLeft();
}

int64 UPG2CareerCarouselMenuSlotContentLiveOps::GetSecondsToOpening() const
{
	UPG2ControllerLiveOps* LiveOps = GetPG2GameInstance()->GetControllerLiveOps();
	return LiveOps->TryActivate() && !LiveOps->GetEvent().bBuildTooOld ? LiveOps->GetSecondsToNextEvent() : 0;
}

void UPG2CareerCarouselMenuSlotContentLiveOps::Refresh()
{
	Super::Refresh();
	const FLiveOpsEvent& Event = GetPG2GameInstance()->GetControllerLiveOps()->GetEvent();
	// It may be over, and wait for the player to look at what he got.
	const bool bEvent = !IsLocked() && !Event.Tasks.IsEmpty();
	SetCollapsed(NotificationCanvasRef, !bEvent || !Event.IsRewardWaiting());
	SetCollapsed(ProgressCanvasPanelRef, !bEvent);
	if (!bEvent)
		return ShowLastEvent();
	SetTitle(Event.LocalizedTitle);
	ShowPictures(Event.EventMainImage, Event.GetCardBackground(), Event.MenuSlotUnderBackgroundColorOverride);
	MoveBackground(Event.bMenuSlotBackgroundWaving, Event.bMenuSlotBackgroundRotating);
	ShowProgress(ProgressBarRef, ProgressBarValueTextRef, Event.GetProgressFraction());
}

void UPG2CareerCarouselMenuSlotContentLiveOps::ShowLastEvent()
{
	const FKeyedRecord& Last = GetPG2GameInstance()->GetPlayerProfile()->GetLiveOpsData();
	SetTitle(GetText(Look.Table, Look.TitleKey));
	ShowPictures(Last.Get(TEXT("LastLiveOpsMainImg")), Last.Get(TEXT("LastLiveOpsBGImg")),
		Last.Get(TEXT("LastLiveOpsUBGClrOvr")));
	MoveBackground(
		Last.GetInt(TEXT("LastLiveOpsBGImgWaving")) != 0, Last.GetInt(TEXT("LastLiveOpsBGImgRotating")) != 0);
}

void UPG2CareerCarouselMenuSlotContentLiveOps::MoveBackground(bool bWaving, bool bRotating)
{
	constexpr int32 Endless = 0;
	UWidgetAnimation* const Wanted = bRotating ? BackgroundImageRotationAnimationRef
		: bWaving							   ? BackgroundImageWavingAnimationRef
											   : nullptr;
	for (UWidgetAnimation* Animation : {BackgroundImageRotationAnimationRef, BackgroundImageWavingAnimationRef})
	{
		if (Animation != Wanted && IsAnimationPlaying(Animation))
		{
			StopAnimation(Animation);
			BackgroundImageRef->SetRenderTransform({});
		}
	}
	if (Wanted && !IsAnimationPlaying(Wanted))
		PlayAnimation(Wanted, 0.0f, Endless);
}

void UPG2CareerCarouselMenuSlotContentLiveOps::ShowPictures(
	const FString& Boxer, const FString& Background, const FString& Color)
{
	if (!Boxer.IsEmpty())
		SetPicture(BoxerImageRef, Boxer);
	if (!Background.IsEmpty())
		SetPicture(BackgroundImageRef, Background);
	const TArray<FString> Parts = PG2Utils::SplitString(Color, TEXT(","), true, true);
	if (!UnderBackgroundSolidColorImageRef || Parts.Num() < 3 || Parts.Num() > 4)
		return;
	const auto GetPart = [&Parts](int32 Index)
	{ return Parts.IsValidIndex(Index) ? FCString::Atof(*Parts[Index]) / 255.0f : 1.0f; };
	UnderBackgroundSolidColorImageRef->SetColorAndOpacity({GetPart(0), GetPart(1), GetPart(2), GetPart(3)});
}

// --- Tournaments

int64 UPG2CareerCarouselMenuSlotContentTournament::GetSecondsLeft() const
{
	return GetPG2GameInstance()->GetControllerTournaments()->GetJoinSecondsLeft();
}

FString UPG2CareerCarouselMenuSlotContentTournament::GetLockText() const
{
	const UPG2ControllerTournaments& Tournaments = *GetPG2GameInstance()->GetControllerTournaments();
	if (!Tournaments.IsUnlocked())
		return GetStageLockText(
			GetPG2GameInstance()->GetControllerCareer()->GetCareerConfig().TournamentsStageRequirement + 1);
	// What was won can be fetched after the end.
	if (Tournaments.GetActiveTournament() || Tournaments.IsRewardWaiting())
		return FString();
	const UPG2ControllerServer* Server = GetPG2GameInstance()->GetControllerServer();
	return Server && Server->IsServerEnabled() && !Server->IsCheckedIn()
		? GetText(TEXT("ONLINE FIGHTS"), TEXT("TEMPORARY BLOCKED"))
		: GetComingSoonText();
}

void UPG2CareerCarouselMenuSlotContentTournament::Refresh()
{
	Super::Refresh();
	UPG2ControllerTournaments& Tournaments = *GetPG2GameInstance()->GetControllerTournaments();
	SetCollapsed(NotificationCanvasRef, !Tournaments.IsRewardWaiting());
	SetText(FreeEntryTextRef, TEXT("CAREER"), TEXT("FREE_ENTRY"));
	SetText(CoinsTextRef, TEXT("STORE"), TEXT("COINS"));
	SetText(GemsTextRef, TEXT("STORE"), TEXT("GEMS"));
	SetText(CardsTextRef, TEXT("CAREER"), TEXT("CARDS_UPDATE_1_1"));
	SetCollapsed(FreeEntryCanvasPanelRef,
		IsLocked() || !Tournaments.GetActiveTournament() || Tournaments.IsPlayerInCurrentTournament());
	ShowReward(CoinsCanvasPanelRef, CoinsValueTextRef, TEXT("Coins"));
	ShowReward(GemsCanvasPanelRef, GemsValueTextRef, TEXT("Diamonds"));
	ShowReward(CardsCanvasPanelRef, CardsValueTextRef, TEXT("GoldTicket"));
}

void UPG2CareerCarouselMenuSlotContentTournament::ShowReward(UWidget* Panel, UPG2TextBlock* Value, const TCHAR* Kind)
{
	const FTournamentSettings* Tournament = GetPG2GameInstance()->GetControllerTournaments()->GetActiveTournament();
	const TArray<FString> Rewards = IsLocked() || !Tournament
		? TArray<FString>()
		: PG2Utils::SplitString(Tournament->Reward1st, TEXT(";"), true, true);
	const FString* Reward = Rewards.FindByPredicate([Kind](const FString& Each) { return Each.StartsWith(Kind); });
	SetCollapsed(Panel, !Reward);
	if (Reward)
		SetText(Value, FString::FormatAsNumber(PG2StoreUtils::GetRewardAmount(*Reward)));
}

// --- The road to glory

FString UPG2CareerCarouselMenuSlotContentRoadToGlory::GetLockText() const
{
	const UPG2ControllerRoadToGlory* Road = GetPG2GameInstance()->GetControllerRoadToGlory();
	if (!Road->IsUnlocked())
		return GetStageLockText(Road->GetUnlockStage());
	return Road->IsEventRunning() ? FString() : GetText(TEXT("LIVE OPS"), TEXT("NEW_EVENTS"));
}

int64 UPG2CareerCarouselMenuSlotContentRoadToGlory::GetSecondsLeft() const
{
	return GetPG2GameInstance()->GetControllerRoadToGlory()->GetSecondsLeft();
}

// --- The star championship

FString UPG2CareerCarouselMenuSlotContentStarChampionship::GetLockText() const
{
	const UPG2ControllerStarChampionshipMaster& Master = *GetPG2GameInstance()->GetControllerStarChampionshipMaster();
	if (Master.IsEnabled()
		&& GetPG2GameInstance()->GetControllerCareer()->GetTotalCareerProgress() < Master.GetUnlockStage())
		return GetStageLockText(Master.GetUnlockStage());
	return Master.IsChampionshipAvailable() ? FString() : GetComingSoonText();
}

void UPG2CareerCarouselMenuSlotContentStarChampionship::Refresh()
{
	Super::Refresh();
	SetText(MainText2ndLineRef, IsLocked() ? FString() : GetState().Text);
}

UPG2CareerCarouselMenuSlotContentStarChampionship::FState
UPG2CareerCarouselMenuSlotContentStarChampionship::GetState() const
{
	const TCHAR* const Texts = TEXT("STAR_CHAMPIONSHIP");
	const UPG2ControllerStarChampionshipMaster& Master = *GetPG2GameInstance()->GetControllerStarChampionshipMaster();
	// Only this class has a screen.
	const UPG2ControllerStarChampionship& Open = *GetPG2GameInstance()->GetControllerStarChampionshipOpenClass();
	const int64 Now = ServerTime::GetNow();
	if (!Open.HasJoined())
	{
		const FPG2Tournament* Tournament = Open.GetActiveTournament();
		return Tournament ? FState{GetText(Texts, TEXT("JOIN")), Tournament->EndTime - Now} : FState();
	}
	if (Open.IsBlocked() || Open.AreAllRoundsFought())
		return {GetText(Texts, TEXT("NEXT TOURNAMENT")), Open.GetEndTime() - Now};
	const int32 Round = Open.GetCurrentDayIndex();
	const int64 DayEnd = UPG2ControllerStarChampionshipMaster::GetSecondsToNextDay(Now);
	// The fights begin on the day after.
	if (Round < 1)
		return {GetText(Texts, TEXT("PREPARE")), DayEnd};
	if (Open.GetFightsUnlocked(Now) >= Master.GetFightsPerRound())
		return {GetText(Texts, TEXT("NEXT ROUND")), DayEnd};
	return {GetText(Texts, TEXT("ROUND")) + TEXT(" ") + FString::FromInt(Round), DayEnd};
}
