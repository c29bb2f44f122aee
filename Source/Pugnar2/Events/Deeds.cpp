#include "Events/Deeds.h"

#include "Boxer/PG2BoxerFight.h"
#include "Core/Optional.h"
#include "Economy/PG2ControllerDailyTasks.h"
#include "Events/PG2ControllerLiveOps.h"
#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerGameEvents.h"

namespace
{
using EDaily = EDailyTaskType;
using ELive = ELiveOpsTaskKind;

enum class ECounting : uint8
{
	/** One step, whatever the amount. */
	Once,
	ByAmount,
	/** One step, if the task asks for no more than the amount. */
	IfEnough
};

struct FDeedRow
{
	EDeed Deed;
	TOptional<EDaily> DailyTask = {};
	ECounting DailyCounting = ECounting::Once;
	ELive LiveTasks[2] = {};
	ECounting LiveCounting = ECounting::Once;
	/** Achievements look at it as well. */
	EGameEvent GameEvent = EGameEvent::None;
};

// In the order of EDeed.
const FDeedRow Rows[] = {
	{.Deed = EDeed::Dodged, .DailyTask = EDaily::DT_DODGE},
	{.Deed = EDeed::DodgePraised, .LiveTasks = {ELive::PerformDodge}},
	{.Deed = EDeed::GuardLeant, .DailyTask = EDaily::DT_PARRY},
	{.Deed = EDeed::CounterLanded, .LiveTasks = {ELive::PerformCounterattack}},
	{.Deed = EDeed::HaymakerThrown, .LiveTasks = {ELive::PerformHaymaker}},
	{.Deed = EDeed::HaymakerLanded, .DailyTask = EDaily::DT_USE_HAYMAKER},
	{.Deed = EDeed::FocusUsed, .DailyTask = EDaily::DT_USE_SUPER_FOCUS},
	{.Deed = EDeed::SpecialMoveLanded, .DailyTask = EDaily::DT_USE_SPECIAL_MOVE},
	{.Deed = EDeed::ComboEnded, .LiveTasks = {ELive::ComboMaker}, .LiveCounting = ECounting::IfEnough},
	{.Deed = EDeed::OpponentDisoriented, .LiveTasks = {ELive::DisorientEnemy}},
	{.Deed = EDeed::BoostChosen, .DailyTask = EDaily::DT_BOOSTS},

	{.Deed = EDeed::StatisticRaised,
		.DailyTask = EDaily::DT_STATISTICS,
		.LiveTasks = {ELive::RisingStar},
		.GameEvent = EGameEvent::StatisticRaised},
	{.Deed = EDeed::SpecialMoveTrained,
		.DailyTask = EDaily::DT_SPECIAL_MOVE,
		.GameEvent = EGameEvent::SpecialMoveTrained},
	{.Deed = EDeed::SpecialMoveChosen,
		.DailyTask = EDaily::DT_SPECIAL_MOVE,
		.GameEvent = EGameEvent::SpecialMoveChosen},
	{.Deed = EDeed::TrainingDone, .LiveTasks = {ELive::CompleteGymTraining}},
	{.Deed = EDeed::TrainingPointsScored,
		.DailyTask = EDaily::DT_MINIGAMES,
		.DailyCounting = ECounting::ByAmount,
		.LiveTasks = {ELive::GatherPointsInMinigames},
		.LiveCounting = ECounting::ByAmount},

	{.Deed = EDeed::ItemBoughtForCoins,
		.DailyTask = EDaily::DT_CUSTOMIZATION,
		.LiveTasks = {ELive::BuyShopItemForSC, ELive::BuxEmUp}},
	{.Deed = EDeed::ItemBoughtForDiamonds,
		.DailyTask = EDaily::DT_CUSTOMIZATION,
		.LiveTasks = {ELive::BuyShopItemForHC, ELive::BuxEmUp}},
	{.Deed = EDeed::ItemImproved, .DailyTask = EDaily::DT_UPGRADE_IN_CUSTOMIZATION, .LiveTasks = {ELive::UpgradeChamp}},
	{.Deed = EDeed::AdvisedItemWorn, .DailyTask = EDaily::DT_CUSTOMIZATION},
	{.Deed = EDeed::BoxerBought, .LiveTasks = {ELive::BuyFighter}, .GameEvent = EGameEvent::BoxerBought},
	{.Deed = EDeed::RealMoneySpent, .LiveTasks = {ELive::MakeIAPPurchase}},

	{.Deed = EDeed::ExperienceGained, .LiveTasks = {ELive::GainXP}, .LiveCounting = ECounting::ByAmount},
	{.Deed = EDeed::StarEarned, .LiveTasks = {ELive::EarnStarInCareer}},
	{.Deed = EDeed::StarEarnedByDay, .LiveTasks = {ELive::CareerCrusader}},
	{.Deed = EDeed::BoxingNightWon, .LiveTasks = {ELive::DefeatBoxingNightBosses}},
	{.Deed = EDeed::TournamentEntered, .LiveTasks = {ELive::ParticipateInTournament}},
	{.Deed = EDeed::TournamentPlaceReached, .LiveTasks = {ELive::TournamentTopGun}},
	{.Deed = EDeed::RegionalPlacesGained, .LiveTasks = {ELive::RankUpInRegional}, .LiveCounting = ECounting::ByAmount},
	{.Deed = EDeed::RegionalPlaceReached, .LiveTasks = {ELive::AchieveXPlaceInRegional}},

	{.Deed = EDeed::LotteryPrizeClaimed, .DailyTask = EDaily::DT_LOTTERY, .LiveTasks = {ELive::PlayLottery}},
	{.Deed = EDeed::VideoWatched, .LiveTasks = {ELive::WatchRV}},
	{.Deed = EDeed::DailyTaskDone, .LiveTasks = {ELive::CompleteDailyTask}},
	{.Deed = EDeed::DailyTaskRewardClaimed, .LiveTasks = {ELive::CollectDailyTaskReward}},
};
static_assert(std::size(Rows) == static_cast<size_t>(EDeed::Count));

void TellDailyTasks(UPG2ControllerDailyTasks* Tasks, const FDeedRow& Row, int32 Amount)
{
	if (!Tasks || !Row.DailyTask)
		return;
	if (Row.DailyCounting == ECounting::ByAmount)
		Tasks->AddProgressAmount(*Row.DailyTask, Amount);
	else
		Tasks->AddProgress(*Row.DailyTask);
}

void TellLiveEvent(UPG2ControllerLiveOps* LiveOps, const FDeedRow& Row, int32 Amount)
{
	for (const ELive Kind : Row.LiveTasks)
	{
		if (LiveOps && Kind != ELive::None)
			LiveOps->ReportTaskEvent(Kind, Row.LiveCounting == ECounting::ByAmount ? Amount : 1,
				Row.LiveCounting == ECounting::IfEnough ? FString::FromInt(Amount) : FString());
	}
}
}

void Deeds::Tell(const UPG2GameInstance* Game, EDeed Deed, int32 Amount, const TArray<FGameEventParam>& Details)
{
	if (!Game)
		return;
	const FDeedRow& Row = Rows[static_cast<int32>(Deed)];
	check(Row.Deed == Deed);
	TellDailyTasks(Game->GetControllerDailyTasks(), Row, Amount);
	TellLiveEvent(Game->GetControllerLiveOps(), Row, Amount);
	if (Game->GetControllerGameEvents())
		Game->GetControllerGameEvents()->RegisterEventOccurrence(Row.GameEvent, Details);
}

void Deeds::Tell(const APG2BoxerFight& Boxer, EDeed Deed, int32 Amount)
{
	if (Boxer.IsLocalPlayer())
		Tell(Boxer.GetGameInstance<UPG2GameInstance>(), Deed, Amount);
}
