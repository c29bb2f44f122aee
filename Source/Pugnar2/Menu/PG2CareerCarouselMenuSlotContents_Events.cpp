#include "Events/PG2ControllerBoxingNight.h"
#include "Events/PG2ControllerLiveOps.h"
#include "Events/PG2ControllerRoadToGlory.h"
#include "Events/PG2ControllerStarChampionshipMaster.h"
#include "Events/PG2ControllerTournaments.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "Menu/PG2CareerCarouselMenuSlotContentBoxingNight.h"
#include "Menu/PG2CareerCarouselMenuSlotContentLiveOps.h"
#include "Menu/PG2CareerCarouselMenuSlotContentRoadToGlory.h"
#include "Menu/PG2CareerCarouselMenuSlotContentStarChampionship.h"
#include "Menu/PG2CareerCarouselMenuSlotContentTournament.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/GameText.h"
#include "UMG/Common/PG2ControlTimerWidget.h"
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
	Title.Split(TEXT("\n"), &First, &SecondLine);
	SetText(MainTextRef, First);
	SetText(MainText2ndLineRef, SecondLine);
}

void UPG2CareerCarouselMenuSlotContentEvent::SetUpContent(int32 SlotIndex)
{
	constexpr float LastHour = 3600.0f;
	SetTitle(GetText(Look.Table, Look.TitleKey));
	SetPicture(BoxerImageRef, Look.Boxer);
	const FString LockText = GetLockText();
	bLocked = !LockText.IsEmpty();
	SetText(ComingSoonTextRef, LockText);
	SetCollapsed(LiveOpsLockedCanasPanelRef, !bLocked);
	SetCollapsed(ProgressCanvasPanelRef, true);
	SetCollapsed(NotificationCanvasRef, true);

	const int64 SecondsLeft = bLocked ? 0 : GetSecondsLeft();
	SetCollapsed(TimerCanvasPanelRef, SecondsLeft <= 0);
	if (!TimerWidgetRef || SecondsLeft <= 0)
		return;
	TimerWidgetRef->StartTimer(static_cast<float>(SecondsLeft));
	TimerWidgetRef->SetTimerParams(LastHour, FLinearColor::Red);
	TimerWidgetRef->OnTimerFinished.RemoveAll(this);
	TimerWidgetRef->OnTimerFinished.AddWeakLambda(this, [this, SlotIndex] { SetUpContent(SlotIndex); });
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

FString UPG2CareerCarouselMenuSlotContentBoxingNight::GetLockText() const
{
	const UPG2ControllerBoxingNight* Nights = GetPG2GameInstance()->GetControllerBoxingNight();
	return Nights->IsUnlocked() ? Super::GetLockText() : GetStageLockText(Nights->GetUnlockStage());
}

FString UPG2CareerCarouselMenuSlotContentLiveOps::GetLockText() const
{
	UPG2ControllerLiveOps* LiveOps = GetPG2GameInstance()->GetControllerLiveOps();
	if (!LiveOps->TryActivate())
		return GetStageLockText(LiveOps->GetUnlockInStage());
	return LiveOps->GetEvent().Tasks.IsEmpty() ? GetComingSoonText() : FString();
}

int64 UPG2CareerCarouselMenuSlotContentLiveOps::GetSecondsLeft() const
{
	return GetPG2GameInstance()->GetControllerLiveOps()->GetSecondsLeft();
}

void UPG2CareerCarouselMenuSlotContentLiveOps::SetUpContent(int32 SlotIndex)
{
	Super::SetUpContent(SlotIndex);
	const FLiveOpsEvent& Event = GetPG2GameInstance()->GetControllerLiveOps()->GetEvent();
	if (IsLocked() || GetSecondsLeft() <= 0)
		return ShowLastEvent();
	SetTitle(Event.LocalizedTitle);
	SetPicture(BoxerImageRef, Event.EventMainImage);
	SetCollapsed(NotificationCanvasRef, !Event.IsRewardWaiting());
	SetCollapsed(ProgressCanvasPanelRef, false);
	ShowProgress(ProgressBarRef, ProgressBarValueTextRef, Event.GetProgressFraction());
}

void UPG2CareerCarouselMenuSlotContentLiveOps::ShowLastEvent()
{
	const FKeyedRecord& Last = GetPG2GameInstance()->GetPlayerProfile()->GetLiveOpsData();
	const FString Boxer = Last.Get(TEXT("LastLiveOpsMainImg")), Background = Last.Get(TEXT("LastLiveOpsBGImg"));
	if (!Boxer.IsEmpty())
		SetPicture(BoxerImageRef, Boxer);
	if (!Background.IsEmpty())
		SetPicture(BackgroundImageRef, Background);
}

int64 UPG2CareerCarouselMenuSlotContentTournament::GetSecondsLeft() const
{
	return GetPG2GameInstance()->GetControllerTournaments()->GetTournamentSecondsLeft();
}

FString UPG2CareerCarouselMenuSlotContentTournament::GetLockText() const
{
	return GetPG2GameInstance()->GetControllerTournaments()->GetActiveTournament() ? FString() : GetComingSoonText();
}

FString UPG2CareerCarouselMenuSlotContentRoadToGlory::GetLockText() const
{
	const UPG2ControllerRoadToGlory* Road = GetPG2GameInstance()->GetControllerRoadToGlory();
	if (!Road->IsUnlocked())
		return GetStageLockText(Road->GetUnlockStage());
	return Road->IsEventRunning() ? FString() : GetComingSoonText();
}

FString UPG2CareerCarouselMenuSlotContentStarChampionship::GetLockText() const
{
	return GetPG2GameInstance()->GetControllerStarChampionshipMaster()->IsChampionshipAvailable() ? FString()
																								  : GetComingSoonText();
}
