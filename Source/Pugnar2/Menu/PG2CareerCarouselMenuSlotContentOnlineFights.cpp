#include "Menu/PG2CareerCarouselMenuSlotContentOnlineFights.h"

#include "Game/PG2GameInstance.h"
#include "Online/PG2ControllerOnlineFight.h"
#include "Server/PG2ControllerServer.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/WidgetHelpers.h"

namespace
{
const TCHAR* const Texts = TEXT("ONLINE FIGHTS");
const TCHAR* const Regions[] = {TEXT("IT_Boxing_night_south_america"), TEXT("IT_Boxing_night_australia"),
	TEXT("IT_Boxing_night_asia"), TEXT("IT_Boxing_night_europe"), TEXT("IT_Boxing_night_north_america"),
	TEXT("IT_Boxing_night_interior_international_sign_small")};

FString GetPlaceText(int32 Place)
{
	return Place < 1 ? GetText(Texts, TEXT("N_A")) : FString::FromInt(Place);
}
}

void UPG2CareerCarouselMenuSlotContentOnlineFights::SetUpContent(int32 SlotIndex)
{
	SetText(MainTextRef, Texts, TEXT("ONLINE_FIGHTS"));
	SetText(RankingsUpdateTextRef, Texts, TEXT("RANKINGS_UPDATE"));
	SetText(EstimatedTime5MinutesTextRef, Texts, TEXT("ESTIMATED_TIME_MINUTES"));
	SetText(RankingSignTextRef, Texts, TEXT("RANKING"));
	// The connection comes and goes, too.
	constexpr float RefreshSeconds = 5.0f;
	GetPG2GameInstance()->GetTimerManager().SetTimer(
		RefreshTimer, this, &UPG2CareerCarouselMenuSlotContentOnlineFights::Refresh, RefreshSeconds, true);
	Refresh();
}

void UPG2CareerCarouselMenuSlotContentOnlineFights::NativeDestruct()
{
	GetPG2GameInstance()->GetTimerManager().ClearTimer(RefreshTimer);
	Super::NativeDestruct();
}

void UPG2CareerCarouselMenuSlotContentOnlineFights::Refresh()
{
	const UPG2ControllerOnlineFight* Controller = GetPG2GameInstance()->GetControllerOnlineFight();
	if (!Controller)
		return;
	ShowPlaces();
	const bool bOpen = Controller->IsAvailable();
	const bool bKnown = Controller->AreRankingsKnown();
	const bool bUpdating = bOpen && Controller->IsRankingUpdating();
	bOffline = Controller->IsUnlocked() && !GetPG2GameInstance()->GetControllerServer()->IsCheckedIn();
	bLocked = !bOpen || !bKnown || bUpdating;

	SetCollapsed(OnlineFightsBlockedCanvasPanelRef, bOpen && bKnown);
	SetCollapsed(OnlineFightsRankingUpdateCanvasPanelRef, !bUpdating);
	for (UWidget* Place :
		{RankingSignCanvasPanelRef, RankingPositionCanvasPanelRef, static_cast<UWidget*>(RankingGlowImageRef)})
		SetCollapsed(Place, bLocked);
	RotateArrows(bUpdating);
	if (bOffline)
		ShowClosed(GetText(TEXT("STORE"), TEXT("COMING SOON SHORT")));
	else if (!bOpen)
		ShowClosed(GetText(Texts, TEXT("UNLOCK_IN_STAGE_X"))
					   .Replace(TEXT("<X>"), *FString::FromInt(Controller->GetUnlockInStage())));
	else if (!bKnown)
		ShowClosed(GetText(Texts, TEXT("TEMPORARY BLOCKED")));
}

void UPG2CareerCarouselMenuSlotContentOnlineFights::ShowPlaces()
{
	const UPG2ControllerOnlineFight& Controller = *GetPG2GameInstance()->GetControllerOnlineFight();
	SetText(GlobalRankingPositionTextRef, GetPlaceText(Controller.GetLastGlobalPos()));
	SetText(RegionalRankingPositionTextRef, GetPlaceText(Controller.GetLastRegionalPos()));
	const int32 Region = Controller.GetRegionalBoardIndex();
	SetPicture(RegionalRangingImageRef, Regions[FMath::Clamp(Region, 0, static_cast<int32>(std::size(Regions)) - 1)]);
}

void UPG2CareerCarouselMenuSlotContentOnlineFights::ShowClosed(const FString& Reason)
{
	SetText(UnlockInStageXTextRef, Reason);
	SetPicture(LockedIconImageRef, bOffline ? TEXT("IT_tile_icon_update_gradient") : TEXT("IT_career_frame_lock"));
}

void UPG2CareerCarouselMenuSlotContentOnlineFights::OnClickedWhileLocked()
{
	if (!bOffline)
		ShakeTheLock();
}

void UPG2CareerCarouselMenuSlotContentOnlineFights::RotateArrows(bool InRotate)
{
	if (InRotate && !IsAnimationPlaying(ArrowsAnimationRef))
		PlayAnimation(ArrowsAnimationRef, 0.0f, 0);
	else if (!InRotate)
		StopAnimation(ArrowsAnimationRef);
}
