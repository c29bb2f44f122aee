#include "Career/FightMode.h"

#include "Career/CareerFightReport.h"
#include "Career/PG2ControllerCareer.h"
#include "Career/PG2NewCareer.h"
#include "EventScreens/PG2ControllerLiveOpsWidgets.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "MenuHUD/PG2HUD.h"
#include "PostFight/PG2ControllerPostFight.h"

// Each lies with its feature.
extern const FFightMode LegendaryMode, SuperFightMode, GymMode, HeavyBagMode, SpeedBagMode, JumpRopeMode, StoryMode,
	BossMode, RatedMode, LessonMode, OfflineMode, SideEventMode;
extern const FFightMode BoxingNightMode, TournamentMode, LiveOpsMode, RoadToGloryMode;
extern const FFightMode OnlineFightMode, FriendsFightMode;

namespace
{
const FFightMode* const Modes[] = {&LegendaryMode, &SuperFightMode, &GymMode, &HeavyBagMode, &SpeedBagMode,
	&JumpRopeMode, &StoryMode, &BossMode, &RatedMode, &LessonMode, &OfflineMode, &SideEventMode, &BoxingNightMode,
	&TournamentMode, &LiveOpsMode, &RoadToGloryMode, &OnlineFightMode, &FriendsFightMode};
const FFightMode NoMode;

bool HasWord(const TCHAR* const (&Words)[2], const FString& Text)
{
	return (Words[0] && Text == Words[0]) || (Words[1] && Text == Words[1]);
}
}

const FFightMode& FFightMode::Of(ECareerEventType Type)
{
	for (const FFightMode* Mode : Modes)
	{
		if (Mode->Type == Type)
			return *Mode;
	}
	return NoMode;
}

const FFightMode& FFightMode::Chosen(const UPG2GameInstance& Game)
{
	const UPG2ControllerCareer* Career = Game.GetControllerCareer();
	return Career ? Of(Career->GetCurrentStageTier().EventType) : NoMode;
}

const FFightMode* FFightMode::FindByCard(ECareerCarouselMenuSlotType Card)
{
	for (const FFightMode* Mode : Modes)
	{
		if (Mode->Card == Card && Card != ECareerCarouselMenuSlotType{})
			return Mode;
	}
	return nullptr;
}

ECareerEventType ParseCareerEventType(const FString& Text)
{
	for (const FFightMode* Mode : Modes)
	{
		if (HasWord(Mode->Words, Text) || (Mode->bNumbered && Text.StartsWith(Mode->Words[0])))
			return Mode->Type;
	}
	return NoMode.Type;
}

ECareerEventType FFightMode::ParseStageWord(const FString& Text)
{
	for (const FFightMode* Mode : Modes)
	{
		if (HasWord(Mode->StageWords, Text))
			return Mode->Type;
	}
	return SuperFightMode.Type;
}

// --- As most do it

void FFightMode::OpenMenu(const UPG2GameInstance& Game, const FFightMode& Mode)
{
	const APG2HUD* HUD = Game.GetMenuHUD();
	if (HUD && HUD->GetNavigation() && Mode.Menu)
		HUD->GetNavigation()->OpenPanel(Mode.Menu);
}

void FFightMode::ShowChallenges(const UPG2GameInstance& Game, bool bFought)
{
	if (bFought)
		Game.GetControllerLiveOpsWidgets()->ShowAfterFight();
}

int32 FFightMode::GetCareerOpponent(const UPG2GameInstance& Game, int32 Count)
{
	return Game.GetControllerCareer()->GetNewCareerManager()->GetCurrentOpponentIndex();
}

bool FFightMode::GetCareerCamera(const UPG2GameInstance& Game)
{
	return Game.GetControllerCareer()->GetCareerConfig().IsSideCameraActive;
}

FString FFightMode::ReportCareerStart(const UPG2GameInstance& Game, FPG2EventParameters& Parameters)
{
	const UPG2ControllerCareer& Career = *Game.GetControllerCareer();
	CareerFightReport::AddPlace(Career, Parameters);
	CareerFightReport::AddType(Career, Parameters);
	return TEXT("career_startFight");
}

FString FFightMode::ReportCareerEnd(const UPG2ControllerPostFight& PostFight, FPG2EventParameters& Parameters)
{
	PostFight.AddCareerParameters(Parameters);
	return TEXT("career_endFight");
}

FString FFightMode::ReportCareerGiveUp(const UPG2GameInstance& Game, FPG2EventParameters& Parameters)
{
	if (Game.GetControllerCareer()->GetCurrentStageProgressNumber() < 1)
		return FString();
	ReportCareerStart(Game, Parameters);
	return TEXT("career.giveUp");
}
