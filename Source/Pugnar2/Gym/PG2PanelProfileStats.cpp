#include "Gym/PG2PanelProfileStats.h"

#include "Appearance/PG2FighterCreatorStatsManager.h"
#include "Controls/PG2ControlAnalogCounter.h"
#include "Controls/PG2ControlButtonRhomboidCash.h"
#include "Controls/PG2ControlTutorialArrow.h"
#include "Controls/PG2ControlTutorialText.h"
#include "Economy/PG2ControllerRangeValues.h"
#include "Events/PG2ControllerTimeGates.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Gym/PG2ControlProfileSingleStat.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTweenManager.h"
#include "MenuHUD/PG2HUD.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "Shared/PG2Palette.h"
#include "Training/PG2ControllerMenuTutorial.h"
#include "Economy/PG2ControllerDailyTasks.h"
#include "Economy/PG2DailyTask.h"

namespace
{
/** The step of this lesson in the player's profile. */
constexpr int32 LessonIndex = 5;
constexpr int32 LearnsToTrain = 1;
constexpr int32 LearnsToSkip = 2;
constexpr int32 LessonDone = 4;
constexpr int32 TrainedEverything = 100;

FString GetText(const TCHAR* Table, const TCHAR* Key)
{
	return FText::FromStringTable(Table, Key).ToString();
}
}

void UPG2PanelProfileStats::Build()
{
	constexpr const TCHAR* Names[TrainedStatCount] = {
		TEXT("TRAINING STRENGTH"), TEXT("TRAINING STAMINA"), TEXT("TRAINING SPEED"), TEXT("TR HEALTH")};
	GetAssets()->AppendLayoutPanelProfileStats(LayoutsArray);
	MakeTileFace(UTWHUDObject::Create(this, TEXT("area_stats_tile")));
	ExperienceCounter = UPG2ControlAnalogCounter::Create(this, TEXT("area_exp_points"), GetAssets()->FontHandle72);
	ExperienceCounter->SetTextColor(PaletteGold);
	ExperienceCaption =
		UTWHUDTextBox::Create(this, TEXT("area_exp_points"), GetText(TEXT("TRAINING"), TEXT("EXPERIENCE AMOUNT")),
			GetAssets()->FontHandle52, false, TBA_Right | TBA_Middle, PaletteGrey70);
	ExperienceCaption->SetPositionX(ExperienceCaption->GetPosition().X - ExperienceCaption->GetSize().X);

	const UPG2FighterCreatorStatsManager* Creator = GetGameInstance()->GetFighterCreatorStatsManager();
	for (int32 Stat = 0; Stat < TrainedStatCount; ++Stat)
	{
		UPG2ControlProfileSingleStat* Tile = UPG2ControlProfileSingleStat::Create(this,
			FName(FString::Printf(TEXT("area_stats_%d"), Stat + 1)), Stat, GetText(TEXT("TRAINING"), Names[Stat]));
		if (const int32 Maximum = Creator ? Creator->GetStatMaximum(Stat) : 0; Maximum > 0)
			Tile->MaxLevel = Maximum;
		Tile->OnHoldPoints.AddUObject(this, &UPG2PanelProfileStats::Spend);
		Tile->OnLevelReached.AddUObject(this, &UPG2PanelProfileStats::OnLevelReached);
		Tile->OnUnlockPressed.AddUObject(this, &UPG2PanelProfileStats::SkipCooldown);
		Tile->OnCooldownEnded.AddWeakLambda(this, [this](UPG2ControlProfileSingleStat*) { OnCooldownEnded(); });
		Tile->OnPressed.AddWeakLambda(this, [this](UPG2ControlProfileSingleStat*) { BlinkWithoutExperience(); });
		Tiles.Add(Tile);
	}
	TutorialArrow = UPG2ControlTutorialArrow::Create(this);
	TutorialText = UPG2ControlTutorialText::Create(this);
}

UPG2FighterProfile* UPG2PanelProfileStats::GetFighter() const
{
	return GetPlayerProfile()->GetCurrentFighter();
}

void UPG2PanelProfileStats::OnShow()
{
	Refresh();
	ShowLesson();
}

void UPG2PanelProfileStats::OnHide()
{
	Owner->RestrictNavigation(false);
	TutorialArrow->SetActive(false);
	TutorialText->SetActive(false);
}

void UPG2PanelProfileStats::Refresh()
{
	ExperienceCounter->SetValue(GetFighter()->GetModePoints(), true);
	for (UPG2ControlProfileSingleStat* Tile : Tiles)
		RefreshTile(*Tile);
}

void UPG2PanelProfileStats::RefreshTile(UPG2ControlProfileSingleStat& Tile) const
{
	const FFighterStats& Stats = GetFighter()->BasicInfo.Stats;
	const EFighterStat Stat = static_cast<EFighterStat>(Tile.StatIndex);
	Tile.SetLevel(Stats.GetStat(Stat));
	Tile.SetExperience(Stats.GetStatProgress(Stat), Stats.GetStatSpan(Stat));
	if (UPG2ControllerTimeGates* Gates = GetGameInstance()->GetControllerTimeGates())
		Tile.SetCooldown(static_cast<int32>(Gates->GetStatSecondsLeft(Stat)));
	Tile.UnlockButton->SetPriceList({GetSkipPrice(Tile)}, {ECurrencyType::ECT_Gems});
}

bool UPG2PanelProfileStats::HasExperienceToSpend(const UPG2FighterProfile& Fighter)
{
	bool bAllTrained = true;
	for (int32 Stat = 0; Stat < TrainedStatCount; ++Stat)
		bAllTrained &= Fighter.GetStat(static_cast<EFighterStat>(Stat)) >= TrainedEverything;
	return Fighter.GetModePoints() > 0 && !bAllTrained;
}

// --- Spending

void UPG2PanelProfileStats::SpendExperience(UPG2FighterProfile& Fighter, EFighterStat Stat, int32 Points)
{
	Fighter.SetModePoints(Fighter.GetModePoints() - Points);
	Fighter.AddTrainedPoints(Points);
	Fighter.BasicInfo.Stats.AddStatPoints(Stat, Points);
}

void UPG2PanelProfileStats::FinishLevel(const UPG2GameInstance& Game, EFighterStat Stat, bool bHighest)
{
	const int32 Level = Game.GetPlayerProfile()->GetCurrentFighter()->GetStat(Stat);
	if (UPG2ControllerTimeGates* Gates = Game.GetControllerTimeGates(); Gates && !bHighest)
		Gates->StartStatGate(Stat, Level);
	Game.GetControllerDailyTasks()->AddProgress(EDailyTaskType::DT_STATISTICS);
}

void UPG2PanelProfileStats::Spend(UPG2ControlProfileSingleStat* Tile, int32 Points)
{
	UPG2FighterProfile* Fighter = GetFighter();
	const int32 Paid = FMath::Min(Points, Fighter->GetModePoints());
	if (Paid < Points)
		Tile->StopHolding();
	if (Paid <= 0)
		return;
	SpendExperience(*Fighter, static_cast<EFighterStat>(Tile->StatIndex), Paid);
	ExperienceCounter->SetValue(Fighter->GetModePoints(), true);
	Tile->AddExperience(Paid);
}

void UPG2PanelProfileStats::OnLevelReached(UPG2ControlProfileSingleStat* Tile, int32 Level)
{
	FinishLevel(*GetGameInstance(), static_cast<EFighterStat>(Tile->StatIndex), Level >= Tile->MaxLevel);
	Refresh();
	if (GetPlayerProfile()->GetServerValue(LessonIndex) == LearnsToTrain)
		TeachToSkip(*Tile);
	GetPlayerProfile()->Save();
}

int32 UPG2PanelProfileStats::GetSkipPrice(const UPG2ControlProfileSingleStat& Tile) const
{
	const UPG2ControllerRangeValues* Economy = GetGameInstance()->GetControllerRangeValues();
	// The lesson has given him one gem for it.
	if (!Economy || GetPlayerProfile()->GetServerValue(LessonIndex) == LearnsToSkip)
		return 1;
	const int32 Whole = Economy->GetStatUpgradeTime(Tile.GetLevel()) - Economy->GetStatUpgradeTime(Tile.GetLevel() - 1);
	return Economy->GetStatUpgradeSkipPrice(Whole, Tile.GetCooldownSeconds());
}

void UPG2PanelProfileStats::SkipCooldown(UPG2ControlProfileSingleStat* Tile)
{
	const EFighterStat Stat = static_cast<EFighterStat>(Tile->StatIndex);
	const FString Reason =
		FString::Printf(TEXT("Statistic: %s Cooldown"), *UPG2ControllerTimeGates::StatToString(Stat));
	if (!GetHUD()->GetPlayerProfileManager()->SpendCurrencyWithEvent(
			GetSkipPrice(*Tile), ECurrencyType::ECT_Gems, Reason))
		return;
	GetGameInstance()->GetControllerTimeGates()->FinishStatGate(Stat);
	OnCooldownEnded();
}

void UPG2PanelProfileStats::OnCooldownEnded()
{
	if (GetPlayerProfile()->GetServerValue(LessonIndex) == LearnsToSkip)
		EndLesson();
	Refresh();
	GetPlayerProfile()->Save();
}

void UPG2PanelProfileStats::BlinkWithoutExperience()
{
	if (GetFighter()->GetModePoints() > 0)
		return;
	Owner->TweenManager->AddOrReplaceTween(ExperienceCaption, TEXT("GreyOut"), &ExperienceCaption->Alpha, 1.0f, 0.2f,
		{.Duration = 0.2f, .LoopMode = TweenLoopMode_BounceOnce});
}

// --- The lesson

UPG2ControlProfileSingleStat* UPG2PanelProfileStats::FindWeakest() const
{
	UPG2ControlProfileSingleStat* Weakest = Tiles[0];
	for (UPG2ControlProfileSingleStat* Tile : Tiles)
	{
		if (Tile->GetLevel() < Weakest->GetLevel())
			Weakest = Tile;
	}
	return Weakest;
}

void UPG2PanelProfileStats::ShowLesson()
{
	constexpr int32 Spare = 25;
	const int32 Step = GetPlayerProfile()->GetServerValue(LessonIndex);
	const UPG2ControllerMenuTutorial* Lessons = GetGameInstance()->GetMenuTutorialController();
	if (Step < 0 || Step >= LessonDone)
		return;
	// He left while he learnt to skip the wait; he knows enough.
	if (!Lessons || !Lessons->AddingExperienceSegment || Step >= LearnsToSkip)
		return GetPlayerProfile()->SetServerValue(LessonIndex, LessonDone);

	// Nobody learns to spend what he hasn't got.
	UPG2ControlProfileSingleStat* Tile = FindWeakest();
	const int32 Needed = static_cast<int32>(Tile->GetRemaining());
	if (GetFighter()->GetModePoints() < Needed)
		GetFighter()->SetModePoints(Needed + Spare);
	Refresh();
	GetPlayerProfile()->SetServerValue(LessonIndex, LearnsToTrain);
	GetPlayerProfile()->Save();
	Point(TEXT("TUTORIAL_MENU_24_1_3"), *Tile, Tile->PlusButton);
}

void UPG2PanelProfileStats::TeachToSkip(UPG2ControlProfileSingleStat& Tile)
{
	GetHUD()->GetPlayerProfileManager()->AddCurrency(1, ECurrencyType::ECT_Gems, true, TEXT("UpgradeStatTutorial"));
	if (!Tile.IsCoolingDown())
		return EndLesson();
	GetPlayerProfile()->SetServerValue(LessonIndex, LearnsToSkip);
	Refresh();
	Point(TEXT("TUTORIAL_MENU_47"), Tile, Tile.UnlockButton);
}

void UPG2PanelProfileStats::Point(const TCHAR* TextKey, UPG2ControlProfileSingleStat& Tile, UTWHUDButton* Button)
{
	const bool bBottomTile = &Tile == Tiles.Last();
	TutorialText->ShowAt(GetText(TEXT("TRAINING"), TextKey), {0.4f, bBottomTile ? 0.5f : 0.86f}, {0.35f, 0.2f});
	TutorialText->SetTapHintVisible(false);
	TutorialArrow->PointAt(Button, ETutorialArrowSide::Left);
	Owner->RemoveRootFromNavigation();
	Owner->AddToNavigation(Button);
	Owner->RestrictNavigation(true);
}

void UPG2PanelProfileStats::EndLesson()
{
	GetPlayerProfile()->SetServerValue(LessonIndex, LessonDone);
	Owner->RestrictNavigation(false);
	TutorialArrow->SetActive(false);
	TutorialText->SetActive(false);
}
