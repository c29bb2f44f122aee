#include "Career/PG2PanelSingleFighterStat.h"

#include "Controls/PG2ControlFillBar.h"
#include "Fighter/PG2FighterTypes.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTweenManager.h"
#include "Items/PG2Customizable.h"
#include "Shared/GameText.h"

namespace
{
const TCHAR* const BlinkTween = TEXT("BaseStatsBarBlinking");
const TCHAR* const ArrowTween = TEXT("BoostArrow");

struct FStatRow
{
	const TCHAR* Area;
	const TCHAR* NameKey;
};
/** By EFighterStat. */
constexpr FStatRow Rows[] = {
	{TEXT("area_stats_strength"), TEXT("STRENGTH")},
	{TEXT("area_stats_stamina"), TEXT("STAMINA")},
	{TEXT("area_stats_speed"), TEXT("SPEED")},
	{TEXT("area_stats_health"), TEXT("HEALTH")},
};
}

void UPG2PanelSingleFighterStat::Init(UTWHUDObject* NewParent, EFighterStat Stat)
{
	// All rows have the parts of the first one.
	Super::Init(NewParent, Rows[0].Area);
	ScaleWidthByHUDFactor();
	const UPG2HUDAssets& Assets = *UPG2HUDAssets::Get();
	const FStatRow& Row = Rows[static_cast<int32>(Stat)];
	StatIcon = UTWHUDImage::Create(this, TEXT("area_icon_spec"), INDEX_NONE, EHOAP_LEFT);
	StatIcon->SetImageIndex(Assets.GetImageId(GetStatIconName(Stat)), false, true);
	StatTextBox = UTWHUDTextBox::Create(this, TEXT("area_text_strength_player1"), GetText(TEXT("CAREER"), Row.NameKey),
		{.Font = Assets.FontHandle40, .AdjustPosition = EHOAP_LEFT});
	StatTotalValueBox = UTWHUDTextBox::Create(this, TEXT("area_text_strength_percent_player1"), TEXT("0"),
		{.Font = Assets.FontHandle52, .AdjustPosition = EHOAP_RIGHT});
	UTWHUDImage::Create(this, TEXT("line_adjustable"))->ScaleWidthByHUDFactor();
	StatBar = UPG2ControlFillBar::Create(this, TEXT("area_bar_strength"), true);
	StatBar->ScaleWidthByHUDFactor();
	StatBoostArrow =
		UTWHUDImage::Create(this, TEXT("area_boost_arrow"), Assets.GetImageId(TEXT("IT_boost_arrow")), EHOAP_RIGHT);
	StatBoostArrow->SetActive(false);
	PositionFromLayoutArea(Row.Area);
}

void UPG2PanelSingleFighterStat::SetBar(float Base, float Bonus)
{
	StatBar->SetFillValue(0, FMath::Min(Base, UPG2ControlFillBar::Full));
	StatBar->SetGain(Bonus);
}

void UPG2PanelSingleFighterStat::ShowBoostArrow(bool bShown)
{
	constexpr float Rise = 7.5f, Seconds = 1.25f;
	if (StatBoostArrow->bVisible == bShown)
		return;
	StatBoostArrow->SetActive(bShown);
	StatBoostArrow->bUseRenderTransform = true;
	if (bShown)
		Owner->TweenManager->AddTween(StatBoostArrow, ArrowTween, &StatBoostArrow->Offset.Y, 0.0f,
			-Rise * 2.0f * Owner->UIScale, {.Duration = Seconds, .LoopMode = TweenLoopMode_Repeat});
	else
		Owner->TweenManager->RemoveTweens(StatBoostArrow, ArrowTween);
}

void UPG2PanelSingleFighterStat::SetBarBlinking(bool bBlink)
{
	constexpr float Seconds = 0.4f;
	if (Owner->TweenManager->FindTween(StatBar, BlinkTween) == bBlink)
		return;
	if (bBlink)
		return Owner->TweenManager->AddTween(
			StatBar, BlinkTween, &StatBar->Alpha, 1.0f, 0.55f, {.Duration = Seconds, .LoopMode = TweenLoopMode_Bounce});
	Owner->TweenManager->RemoveTweens(StatBar, BlinkTween);
	StatBar->Alpha = 1.0f;
}
