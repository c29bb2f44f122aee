#include "Gym/PG2PanelProfileStats.h"

#include "Appearance/PG2FighterCreatorStatsManager.h"
#include "Controls/PG2ControlAnalogCounter.h"
#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlButtonRhomboidCash.h"
#include "Controls/PG2ControlTutorialArrow.h"
#include "Controls/PG2ControlTutorialText.h"
#include "Economy/PG2ControllerRangeValues.h"
#include "Events/Deeds.h"
#include "Events/PG2ControllerTimeGates.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Gym/PG2ControlProfileSingleStat.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTweenManager.h"
#include "Marketing/PG2ControllerAds.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "Marketing/PG2GameEventsList.h"
#include "MenuHUD/PG2HUD.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"
#include "Shared/SettingFactor.h"
#include "Training/PG2ControllerMenuTutorial.h"

namespace
{
// How far the lesson is.
constexpr int32 LearnsToTrain = 1;
constexpr int32 LearnsToSkip = 2;
constexpr int32 LearnsToLeave = 3;
constexpr int32 LessonDone = 4;
/** Whoever has as much of everything isn't reminded of his experience. */
constexpr int32 EnoughForAll = 100;
// Whether the way back is still to be shown.
constexpr int32 WayBackPending = 1;
constexpr int32 WayBackShown = 2;

ERVPlacement GetPlacement(const UPG2ControlProfileSingleStat& Tile)
{
	constexpr ERVPlacement Placements[] = {ERVPlacement::ERV_GymStatsAddStrength, ERVPlacement::ERV_GymStatsAddStamina,
		ERVPlacement::ERV_GymStatsAddSpeed, ERVPlacement::ERV_GymStatsAddHealth};
	static_assert(std::size(Placements) == TrainedStatCount);
	return Placements[Tile.StatIndex];
}

/** "Strength", as reports spell it. */
FString GetReportedName(EFighterStat Stat)
{
	const FString Name = UPG2ControllerTimeGates::StatToString(Stat);
	return Name.Left(1) + Name.Mid(1).ToLower();
}

void ReportLevel(const UPG2GameInstance& Game, EFighterStat Stat, int32 Level)
{
	const FString Name = GetReportedName(Stat);
	const UPG2PlayerProfile& Profile = *Game.GetPlayerProfile();
	TArray<FGameEventParam> Details = {
		{.Name = TEXT("StatName"), .StringValue = Name}, {.Name = TEXT("Stat Value"), .IntValue = Level}};
	Details.Append(UPG2GameEventsList::DescribePlayer(Profile));
	Deeds::Tell(&Game, EDeed::StatisticRaised, 1, Details);
	Game.GetControllerAnalytics()->LogEvent(TEXT("profile.statsUpgrade"),
		{.Texts = {{TEXT("where"), TEXT("Gym")}, {TEXT("type"), Name}},
			.Integers = {{TEXT("statsValue"), Level},
				{TEXT("xp"), static_cast<int32>(Profile.GetCurrentFighter()->BasicInfo.Stats.GetStatSpan(Stat))}}});
}
}

void UPG2PanelProfileStats::Build()
{
	constexpr const TCHAR* Names[] = {
		TEXT("TRAINING STRENGTH"), TEXT("TRAINING STAMINA"), TEXT("TRAINING SPEED"), TEXT("TR HEALTH")};
	static_assert(std::size(Names) == TrainedStatCount);
	GetAssets()->AppendLayoutPanelProfileStats(LayoutsArray);
	UTWHUDObject* Frame = UTWHUDObject::Create(this, TEXT("area_stats_tile"));
	Frame->ScaleWidthByHUDFactor();
	MakeTileFace(Frame);
	ExperienceCounter = UPG2ControlAnalogCounter::Create(this, TEXT("area_exp_points"), GetAssets()->FontHandle72);
	ExperienceCounter->SetTextColor(PaletteGold);
	ExperienceCaption =
		UTWHUDTextBox::Create(this, TEXT("area_exp_points"), GetText(TEXT("TRAINING"), TEXT("EXPERIENCE AMOUNT")),
			{.Font = GetAssets()->FontHandle52, .Alignment = TBA_Right | TBA_Middle, .Color = PaletteGrey70});
	ExperienceCaption->SetPositionX(ExperienceCaption->GetPosition().X - ExperienceCaption->GetSize().X);
	ExperienceCounter->AlignToY(ExperienceCaption, 0.5f, 0.5f);

	const UPG2FighterCreatorStatsManager* Creator = GetGameInstance()->GetFighterCreatorStatsManager();
	for (int32 Stat = 0; Stat < TrainedStatCount; ++Stat)
	{
		UPG2ControlProfileSingleStat* Tile = UPG2ControlProfileSingleStat::Create(this,
			FName(FString::Printf(TEXT("area_stats_%d"), Stat + 1)), Stat, GetText(TEXT("TRAINING"), Names[Stat]));
		if (const int32 Maximum = Creator ? Creator->GetStatMaximum(Stat) : 0; Maximum > 0)
			Tile->MaxLevel = Maximum;
		Tile->OnHoldPoints.AddUObject(this, &UPG2PanelProfileStats::Spend);
		Tile->OnHoldEnded.AddWeakLambda(this,
			[this](UPG2ControlProfileSingleStat* Held)
			{
				// The rest of the level costs less.
				RefreshExtraButtons(*Held);
				GetPlayerProfile()->Save();
				OnTrained.Broadcast();
			});
		Tile->OnLevelReached.AddUObject(this, &UPG2PanelProfileStats::OnLevelReached);
		Tile->OnCelebrated.AddUObject(this, &UPG2PanelProfileStats::OnCelebrated);
		Tile->OnUnlockPressed.AddUObject(this, &UPG2PanelProfileStats::SkipCooldown);
		Tile->OnCooldownEnded.AddWeakLambda(this, [this](UPG2ControlProfileSingleStat*) { OnCooldownEnded(); });
		Tile->OnVideoPressed.AddUObject(this, &UPG2PanelProfileStats::WatchVideo);
		Tile->OnCurrencyPressed.AddUObject(this, &UPG2PanelProfileStats::BuyLevel);
		Tile->OnPressed.AddWeakLambda(this, [this](UPG2ControlProfileSingleStat*) { BlinkWithoutExperience(); });
		Tiles.Add(Tile);
	}
	TutorialArrow = UPG2ControlTutorialArrow::Create(this);
	TutorialText = UPG2ControlTutorialText::Create(this);
	bWantsTick = true;
}

void UPG2PanelProfileStats::Tick(float DeltaSeconds)
{
	// The less is left of a rest, the less it costs to skip it.
	for (UPG2ControlProfileSingleStat* Tile : Tiles)
	{
		if (const int32 Price = GetSkipPrice(*Tile); Tile->IsCoolingDown() && Price != Tile->UnlockButton->GetPrice())
			Tile->UnlockButton->SetPrice(Price);
	}
}

UPG2FighterProfile* UPG2PanelProfileStats::GetFighter() const
{
	return GetPlayerProfile()->GetCurrentFighter();
}

void UPG2PanelProfileStats::OnShow()
{
	GetGameInstance()->GetControllerGameEvents()->SendEvent(EGameEvent::StatisticsEntered);
	Refresh();
	ShowLesson();
	// Whoever has learnt it has more ways.
	for (UPG2ControlProfileSingleStat* Tile : Tiles)
		RefreshExtraButtons(*Tile);
}

void UPG2PanelProfileStats::OnHide()
{
	for (UPG2ControlProfileSingleStat* Tile : Tiles)
		Tile->StopCelebrating();
	Owner->FreeNavigation(this);
	TutorialArrow->SetActive(false);
	TutorialText->SetActive(false);
}

void UPG2PanelProfileStats::Refresh()
{
	ExperienceCounter->SetValue(GetFighter()->GetModePoints(), true);
	for (UPG2ControlProfileSingleStat* Tile : Tiles)
		RefreshTile(*Tile);
}

void UPG2PanelProfileStats::OnProfileChanged()
{
	ExperienceCounter->SetValue(GetFighter()->GetModePoints(), true);
	for (UPG2ControlProfileSingleStat* Tile : Tiles)
	{
		// The end of a rest is told by its own clock.
		if (!Tile->IsCoolingDown())
			RefreshTile(*Tile);
	}
}

void UPG2PanelProfileStats::RefreshTile(UPG2ControlProfileSingleStat& Tile) const
{
	const FFighterStats& Stats = GetFighter()->BasicInfo.Stats;
	const EFighterStat Stat = static_cast<EFighterStat>(Tile.StatIndex);
	Tile.SetLevel(Stats.GetStat(Stat));
	Tile.SetExperience(Stats.GetStatProgress(Stat), Stats.GetStatSpan(Stat));
	if (UPG2ControllerTimeGates* Gates = GetGameInstance()->GetControllerTimeGates(); Gates && !Tile.IsCelebrating())
		Tile.SetCooldown(static_cast<int32>(Gates->GetStatSecondsLeft(Stat)));
	Tile.UnlockButton->SetPriceList({GetSkipPrice(Tile)}, {ECurrencyType::ECT_Gems});
	RefreshExtraButtons(Tile);
}

void UPG2PanelProfileStats::RefreshExtraButtons(UPG2ControlProfileSingleStat& Tile) const
{
	UPG2ControllerAds& Ads = *GetGameInstance()->GetControllerAds();
	const int32 LastLevelForVideos = GetGameInstance()->GetControllerOnlineSettings()->GetInt(
		TEXT("MaxRvStatLevelUpgrade"), TEXT("GymStatsConfig"), 80);
	const UPG2ControllerRangeValues* Economy = GetGameInstance()->GetControllerRangeValues();
	const bool bSoldAtLevel =
		!Economy || !Economy->IsXPConfigEnabled() || Tile.GetLevel() <= Economy->GetXPSettings().HCUpgradeMaxLevel;
	const bool bTrains = !Tile.IsCoolingDown() && !Tile.IsCelebrating() && Tile.GetLevel() < Tile.MaxLevel
		&& GetPlayerProfile()->GetServerValue(EPlayerStep::GymLesson) >= LearnsToSkip;
	const bool bVideo = Ads.GetVideoConfig().GymStats.bEnabled && Tile.GetLevel() < LastLevelForVideos
		&& Ads.CanShowAd(GetPlacement(Tile));
	Tile.VideoButton->SetActive(bTrains && bVideo);
	Tile.CurrencyButton->SetActive(bTrains && !bVideo && bSoldAtLevel && Ads.GetVideoConfig().bGymStatsHC);
	Tile.CurrencyButton->SetCaption(FString::Printf(TEXT("+1  %d <diamond_store>"), GetLevelPrice(Tile)));
}

bool UPG2PanelProfileStats::HasExperienceToSpend(const UPG2GameInstance& Game)
{
	const UPG2FighterProfile& Fighter = *Game.GetPlayerProfile()->GetCurrentFighter();
	const UPG2FighterCreatorStatsManager* Creator = Game.GetFighterCreatorStatsManager();
	bool bAllEnough = true;
	bool bAllHighest = true;
	for (int32 Stat = 0; Stat < TrainedStatCount; ++Stat)
	{
		const int32 Level = Fighter.GetStat(static_cast<EFighterStat>(Stat));
		const int32 Most = Creator ? Creator->GetStatMaximum(Stat) : 0;
		bAllEnough &= Level == EnoughForAll;
		bAllHighest &= Most > 0 && Level >= Most;
	}
	return Fighter.GetModePoints() > 0 && !bAllEnough && !bAllHighest;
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
	ReportLevel(Game, Stat, Level);
}

void UPG2PanelProfileStats::Spend(UPG2ControlProfileSingleStat* Tile, int32 Points)
{
	UPG2FighterProfile* Fighter = GetFighter();
	const int32 Paid = FMath::Min(Points, Fighter->GetModePoints());
	if (Paid < Points)
		Tile->StopHolding();
	if (Paid <= 0)
		return;
	Train(*Tile, Paid);
	ExperienceCounter->SetValue(Fighter->GetModePoints(), true);
}

void UPG2PanelProfileStats::Train(UPG2ControlProfileSingleStat& Tile, int32 Points)
{
	SpendExperience(*GetFighter(), static_cast<EFighterStat>(Tile.StatIndex), Points);
	Tile.AddExperience(Points);
}

void UPG2PanelProfileStats::FillLevel(UPG2ControlProfileSingleStat& Tile)
{
	// It costs none of what he has.
	const int32 Rest = static_cast<int32>(Tile.GetRemaining());
	GetFighter()->SetModePoints(GetFighter()->GetModePoints() + Rest);
	Train(Tile, Rest);
}

void UPG2PanelProfileStats::WatchVideo(UPG2ControlProfileSingleStat* Tile)
{
	Tile->VideoButton->SetActive(false);
	const auto OnFinished = [this, Tile](ERVPlacement, bool bWatched)
	{
		if (bWatched)
			FillLevel(*Tile);
		Refresh();
	};
	GetGameInstance()->GetControllerAds()->ShowRewardedVideo(
		GetPlacement(*Tile), FOnRewardedVideoFinished::CreateWeakLambda(this, OnFinished));
}

int32 UPG2PanelProfileStats::GetLevelPrice(const UPG2ControlProfileSingleStat& Tile) const
{
	const UPG2ControllerRangeValues* Economy = GetGameInstance()->GetControllerRangeValues();
	if (Economy && Economy->IsXPConfigEnabled())
		return FMath::Max(SettingFactor::MultiplyAndRoundUp(
							  static_cast<int32>(Tile.GetRemaining()), Economy->GetXPSettings().HCUpgradeCostMult),
			1);
	const UPG2ControllerOnlineSettings& Settings = *GetGameInstance()->GetControllerOnlineSettings();
	const auto Get = [&Settings](const TCHAR* Key, float Usual)
	{ return Settings.GetFloat(Key, TEXT("GymStatsConfig"), Usual); };
	const float Factor = GetGameInstance()->GetControllerAds()->GetVideoConfig().GymStatsValue;
	const float ForLevel = FMath::FloorToFloat(Get(TEXT("PriceCostMultiplier"), 0.9f)
		* (static_cast<float>(Tile.GetLevel()) - Get(TEXT("PriceBaseStatsValue"), 16.0f)));
	return FMath::Max(FMath::FloorToInt(Get(TEXT("PriceBase"), 1.0f) * Factor + FMath::Max(ForLevel, 0.0f)), 1);
}

void UPG2PanelProfileStats::BuyLevel(UPG2ControlProfileSingleStat* Tile)
{
	const FString Reason = FString::Printf(
		TEXT("Statistic: %s GYM STATS Buy by HC"), *GetReportedName(static_cast<EFighterStat>(Tile->StatIndex)));
	if (GetHUD()->GetPlayerProfileManager()->SpendCurrencyWithEvent(
			GetLevelPrice(*Tile), ECurrencyType::ECT_Gems, Reason))
		FillLevel(*Tile);
}

void UPG2PanelProfileStats::OnLevelReached(UPG2ControlProfileSingleStat* Tile, int32 Level)
{
	FinishLevel(*GetGameInstance(), static_cast<EFighterStat>(Tile->StatIndex), Level >= Tile->MaxLevel);
	// At once: who leaves before the celebration is over has learnt it all the same.
	if (GetPlayerProfile()->GetServerValue(EPlayerStep::GymLesson) == LearnsToTrain)
		FinishTraining(static_cast<EFighterStat>(Tile->StatIndex));
	Refresh();
	GetPlayerProfile()->Save();
	OnTrained.Broadcast();
}

void UPG2PanelProfileStats::OnCelebrated(UPG2ControlProfileSingleStat* Tile)
{
	Refresh();
	if (GetPlayerProfile()->GetServerValue(EPlayerStep::GymLesson) != LearnsToSkip)
		return;
	if (Tile->IsCoolingDown())
		Point(TEXT("TUTORIAL"), TEXT("TUTORIAL_MENU_47"), Tile->UnlockButton);
	// The machine may have slept meanwhile, and then nobody else ends the lesson.
	else
		OnCooldownEnded();
}

int32 UPG2PanelProfileStats::GetSkipPrice(const UPG2ControlProfileSingleStat& Tile) const
{
	const UPG2ControllerRangeValues* Economy = GetGameInstance()->GetControllerRangeValues();
	// The lesson has given him one gem for it.
	if (!Economy || GetPlayerProfile()->GetServerValue(EPlayerStep::GymLesson) == LearnsToSkip)
		return 1;
	const int32 Whole = Economy->GetStatUpgradeTime(Tile.GetLevel()) - Economy->GetStatUpgradeTime(Tile.GetLevel() - 1);
	return Economy->GetStatUpgradeSkipPrice(Whole, Tile.GetCooldownSeconds());
}

void UPG2PanelProfileStats::SkipCooldown(UPG2ControlProfileSingleStat* Tile)
{
	const EFighterStat Stat = static_cast<EFighterStat>(Tile->StatIndex);
	const FString Name = GetReportedName(Stat);
	const FString Reason = FString::Printf(TEXT("Statistic: %s Cooldown"), *Name);
	GetGameInstance()->GetControllerGameEvents()->RegisterEventOccurrence(EGameEvent::WaitSkipped,
		{{.Name = TEXT("Level"), .StringValue = FString::FromInt(Tile->GetLevel())},
			{.Name = TEXT("StatName"), .StringValue = Name}});
	if (!GetHUD()->GetPlayerProfileManager()->SpendCurrencyWithEvent(
			GetSkipPrice(*Tile), ECurrencyType::ECT_Gems, Reason))
		return;
	GetGameInstance()->GetControllerTimeGates()->FinishStatGate(Stat);
	OnCooldownEnded();
}

void UPG2PanelProfileStats::OnCooldownEnded()
{
	if (GetPlayerProfile()->GetServerValue(EPlayerStep::GymLesson) == LearnsToSkip)
		TeachToLeave();
	Refresh();
	GetPlayerProfile()->Save();
}

void UPG2PanelProfileStats::BlinkWithoutExperience()
{
	if (GetFighter()->GetModePoints() > 0)
		return;
	const auto Blink = [this](auto* Text, const FLinearColor& Usual)
	{
		const auto SetColor = TDelegate<void(FLinearColor)>::CreateWeakLambda(
			Text, [Text](const FLinearColor& Color) { Text->SetTextColor(Color); });
		Owner->TweenManager->RemoveTweens(Text, TEXT("GreyOut"));
		Owner->TweenManager->AddTween(Text, TEXT("GreyOut"), SetColor, PaletteRed, Usual, {.Duration = 0.4f});
	};
	Blink(ExperienceCounter, PaletteGold);
	Blink(ExperienceCaption, PaletteGrey70);
}

// --- The lesson

UPG2ControlProfileSingleStat* UPG2PanelProfileStats::FindWeakest() const
{
	UPG2ControlProfileSingleStat* Weakest = nullptr;
	for (UPG2ControlProfileSingleStat* Tile : Tiles)
	{
		if (Tile->PlusButton->bActive && (!Weakest || Tile->GetLevel() < Weakest->GetLevel()))
			Weakest = Tile;
	}
	return Weakest;
}

void UPG2PanelProfileStats::ShowLesson()
{
	constexpr int32 Spare = 25;
	const int32 Step = GetPlayerProfile()->GetServerValue(EPlayerStep::GymLesson);
	const UPG2ControllerMenuTutorial* Lessons = GetGameInstance()->GetMenuTutorialController();
	if (Step < 0 || Step >= LessonDone)
		return;
	// He left while he learnt to skip the wait, and still has the gem for it.
	const bool bCanSkip =
		Step == LearnsToSkip && GetHUD()->GetPlayerProfileManager()->GetCurrencyAmount(ECurrencyType::ECT_Gems) > 0;
	for (UPG2ControlProfileSingleStat* Resting : bCanSkip ? Tiles : TArray<UPG2ControlProfileSingleStat*>())
	{
		if (Resting->IsCoolingDown())
			return Point(TEXT("TUTORIAL"), TEXT("TUTORIAL_MENU_47"), Resting->UnlockButton);
	}
	if (!Lessons || !Lessons->AddingExperienceSegment || Step >= LearnsToSkip)
		return GetPlayerProfile()->SetServerValue(EPlayerStep::GymLesson, LessonDone);

	UPG2ControlProfileSingleStat* Tile = FindWeakest();
	if (!Tile)
		return;
	// Nobody learns to spend what he hasn't got.
	const int32 Needed = static_cast<int32>(Tile->GetRemaining());
	if (GetFighter()->GetModePoints() < Needed)
		GetFighter()->SetModePoints(Needed + Spare);
	Refresh();
	GetPlayerProfile()->SetServerValue(EPlayerStep::GymLesson, LearnsToTrain);
	if (GetPlayerProfile()->GetServerValue(EPlayerStep::WayBackFromGym) == 0)
		GetPlayerProfile()->SetServerValue(EPlayerStep::WayBackFromGym, WayBackPending);
	Point(TEXT("ONBOARDING 1.3"), TEXT("TUTORIAL_MENU_24_1_3"), Tile->PlusButton);
}

void UPG2PanelProfileStats::FinishTraining(EFighterStat Stat)
{
	GetHUD()->GetPlayerProfileManager()->AddCurrency(1, ECurrencyType::ECT_Gems, true, TEXT("UpgradeStatTutorial"));
	UPG2ControllerTimeGates* Gates = GetGameInstance()->GetControllerTimeGates();
	if (Gates && Gates->GetStatSecondsLeft(Stat) > 0)
		return GetPlayerProfile()->SetServerValue(EPlayerStep::GymLesson, LearnsToSkip);
	GetGameInstance()->GetControllerAnalytics()->LogDesignEvent(TEXT("[Tutorial menu] Cooldown"));
	EndLesson();
}

void UPG2PanelProfileStats::TeachToLeave()
{
	UPG2PlayerProfile& Profile = *GetPlayerProfile();
	const bool bPending = Profile.GetServerValue(EPlayerStep::WayBackFromGym) == WayBackPending;
	Profile.SetServerValue(EPlayerStep::WayBackFromGym, WayBackShown);
	if (!bPending || !BackButton)
		return EndLesson();
	Profile.SetServerValue(EPlayerStep::GymLesson, LearnsToLeave);
	Point(TEXT("TRAINING"), TEXT("BACK_INFO"), BackButton);
}

void UPG2PanelProfileStats::OnBack()
{
	if (GetPlayerProfile()->GetServerValue(EPlayerStep::GymLesson) == LearnsToLeave)
		EndLesson();
}

void UPG2PanelProfileStats::Point(const TCHAR* TextSection, const TCHAR* TextKey, UTWHUDObject* Button)
{
	// He stands before the boxer, not before the statistics.
	TutorialText->ShowAt(GetText(TextSection, TextKey), {0.24f, 0.74f}, {0.16f, 0.3f});
	TutorialText->SetTapHintVisible(false);
	// To the left of the way back there is no room for it.
	TutorialArrow->PointAt(Button, Button == BackButton ? ETutorialArrowSide::Right : ETutorialArrowSide::Left);
	Owner->RemoveRootFromNavigation();
	Owner->AddToNavigation(Button);
	Owner->RestrictNavigation(this);
}

void UPG2PanelProfileStats::EndLesson()
{
	GetPlayerProfile()->SetServerValue(EPlayerStep::GymLesson, LessonDone);
	Owner->FreeNavigation(this);
	TutorialArrow->SetActive(false);
	TutorialText->SetActive(false);
}
