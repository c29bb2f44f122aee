#include "PreFight/PG2ControlSuggestionStat.h"

#include "Appearance/PG2FighterCreatorStatsManager.h"
#include "Controls/PG2ControlFillBar.h"
#include "Events/PG2ControllerTimeGates.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Gym/PG2PanelProfileStats.h"
#include "Items/PG2Customizable.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"

int32 UPG2ControlSuggestionStat::GetNeeded() const
{
	const FFighterStats& Stats = GetFighter()->BasicInfo.Stats;
	return static_cast<int32>(Stats.GetStatSpan(Proposal.Stat) - Stats.GetStatProgress(Proposal.Stat));
}

void UPG2ControlSuggestionStat::Fill()
{
	static const TCHAR* const Names[] = {
		TEXT("TRAINING STRENGTH"), TEXT("TRAINING STAMINA"), TEXT("TRAINING SPEED"), TEXT("TR HEALTH")};
	static_assert(std::size(Names) == TrainedStatCount);
	const int32 Level = GetFighter()->GetStat(Proposal.Stat);
	SetPicture(GetStatIconName(Proposal.Stat));
	SetDescription(FString::Printf(TEXT("%s  %d > %d\n%s: %d"),
		*GetText(TEXT("TRAINING"), Names[static_cast<int32>(Proposal.Stat)]), Level, Level + 1,
		*GetText(TEXT("TRAINING"), TEXT("EXPERIENCE AMOUNT")), GetNeeded()));
	SetButton(GetText(TEXT("TRAINING"), TEXT("TRAINING UPGRADE")), PaletteGreen);

	const FFighterStats& Stats = GetFighter()->BasicInfo.Stats;
	const float Done = static_cast<float>(Stats.GetStatProgress(Proposal.Stat))
		/ FMath::Max(static_cast<float>(Stats.GetStatSpan(Proposal.Stat)), 1.0f);
	UPG2ControlFillBar* Bar = UPG2ControlFillBar::Create(this, TEXT("area_text_rare_items_des"), true);
	Bar->AnchorLeftToParentLayout();
	Bar->SetSize(Bar->GetSize() * FVector2D(1.0f, 0.17f));
	Bar->SetPositionY(0.8f * Size.Y);
	Bar->SetFillValue(0, Done);
	Bar->SetGain(1.0f - Done);
}

bool UPG2ControlSuggestionStat::Act()
{
	UPG2FighterProfile& Fighter = *GetFighter();
	const UPG2GameInstance& Game = *GetGameInstance();
	// He may have spent it meanwhile.
	if (GetNeeded() > Fighter.GetModePoints())
		return false;
	UPG2PanelProfileStats::SpendExperience(Fighter, Proposal.Stat, GetNeeded());
	const int32 Most = Game.GetFighterCreatorStatsManager()->GetStatMaximum(static_cast<int32>(Proposal.Stat));
	UPG2PanelProfileStats::FinishLevel(Game, Proposal.Stat, Fighter.GetStat(Proposal.Stat) >= Most);
	return true;
}

FString UPG2ControlSuggestionStat::GetActionText() const
{
	return FString::Printf(TEXT("%s level %d"), *UPG2ControllerTimeGates::StatToString(Proposal.Stat),
		GetFighter()->GetStat(Proposal.Stat));
}
