#include "PreFight/PG2ControlSuggestionStat.h"

#include "Appearance/PG2FighterCreatorStatsManager.h"
#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlFillBar.h"
#include "Events/PG2ControllerTimeGates.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Gym/PG2PanelProfileStats.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTweenManager.h"
#include "Items/PG2Customizable.h"
#include "Shared/PG2Palette.h"

int32 UPG2ControlSuggestionStat::GetNeeded() const
{
	const FFighterStats& Stats = GetFighter()->BasicInfo.Stats;
	return static_cast<int32>(Stats.GetStatSpan(Proposal.Stat) - Stats.GetStatProgress(Proposal.Stat));
}

void UPG2ControlSuggestionStat::Fill()
{
	const UPG2HUDAssets& Assets = *UPG2HUDAssets::Get();
	Picture->SetActive(false);
	UTWHUDImage::Create(
		this, TEXT("area_specialization_icon"), Assets.GetImageId(GetStatIconName(Proposal.Stat)), EHOAP_LEFT);
	LevelText = UTWHUDTextBox::Create(this, TEXT("area_text_value_of_specialization"), FString(),
		{.Font = Assets.FontHandle52, .Alignment = TBA_Left | TBA_Middle, .AdjustPosition = EHOAP_LEFT});
	LevelText->bUseRenderTransform = true;
	ExperienceText = UTWHUDTextBox::Create(this, TEXT("area_text"), FString(),
		{.Font = Assets.FontHandle52, .Alignment = TBA_Right | TBA_Middle, .AdjustPosition = EHOAP_RIGHT});
	Bar = UPG2ControlFillBar::Create(this, TEXT("area_statistic_bar"));
	Bar->ScaleWidthByHUDFactor();
	ProgressText = UTWHUDTextBox::Create(
		this, TEXT("area_statistic_bar"), FString(), {.Font = Assets.FontHandle52, .Alignment = TBA_Centered});
	ProgressText->AlignTo(Bar, {0.5f, 0.5f}, {0.5f, 0.5f});
	ShowLevel();

	UTWHUDObject* Plus = UTWHUDObject::Create(this, TEXT("area_statistic_plus"));
	Plus->AnchorRightToParentLayout();
	Button->SetColor(PaletteGreen);
	Button->SetSize(Plus->GetSize());
	Button->SetPosition(Plus->GetPosition());
	UTWHUDImage::Create(Button, NAME_None, Assets.GetImageId(TEXT("IT_icon_button_plus_big")))
		->AlignToParent({0.5f, 0.5f}, {0.5f, 0.5f});
}

int32 UPG2ControlSuggestionStat::GetHighestLevel() const
{
	return GetGameInstance()->GetFighterCreatorStatsManager()->GetStatMaximum(static_cast<int32>(Proposal.Stat));
}

void UPG2ControlSuggestionStat::ShowLevel()
{
	const FFighterStats& Stats = GetFighter()->BasicInfo.Stats;
	const int32 Level = GetFighter()->GetStat(Proposal.Stat);
	const int64 Done = Stats.GetStatProgress(Proposal.Stat), Span = Stats.GetStatSpan(Proposal.Stat);
	const bool bHighest = Level >= GetHighestLevel();
	LevelText->SetText(FString::FromInt(Level));
	LevelText->SetTextColor(bHighest ? PaletteGold : PaletteWhite);
	ExperienceText->SetText(FString::Printf(TEXT("%d XP"), GetFighter()->GetModePoints()));
	ProgressText->bVisible = !bHighest;
	ProgressText->SetText(FString::Printf(TEXT("%lld/%lld"), Done, Span));
	Bar->SetFillValue(0, static_cast<float>(Done) / FMath::Max(static_cast<float>(Span), 1.0f));
}

bool UPG2ControlSuggestionStat::Act()
{
	UPG2FighterProfile& Fighter = *GetFighter();
	const UPG2GameInstance& Game = *GetGameInstance();
	// He may have spent it meanwhile.
	if (GetNeeded() > Fighter.GetModePoints())
		return false;
	UPG2PanelProfileStats::SpendExperience(Fighter, Proposal.Stat, GetNeeded());
	UPG2PanelProfileStats::FinishLevel(Game, Proposal.Stat, Fighter.GetStat(Proposal.Stat) >= GetHighestLevel());
	ShowLevel();
	Owner->TweenManager->AddOrReplaceTween(LevelText, TEXT("Bump"), &LevelText->Scale, FVector2D(1.0f, 1.0f),
		FVector2D(1.6f, 1.6f), {.Duration = 0.25f, .LoopMode = TweenLoopMode_BounceOnce});
	return true;
}

FString UPG2ControlSuggestionStat::GetActionText() const
{
	return FString::Printf(TEXT("%s level %d"), *UPG2ControllerTimeGates::StatToString(Proposal.Stat),
		GetFighter()->GetStat(Proposal.Stat));
}
