#include "Marketing/PG2ControllerAnalytics.h"

#include "Career/FightMode.h"
#include "Career/PG2ControllerCareer.h"
#include "Career/PG2NewCareer.h"
#include "Events/PG2ControllerTournaments.h"
#include "Fight/PG2ControllerCurrentFight.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "Items/PG2SpecialMove.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "Marketing/PG2GameEventAnalytics.h"
#include "MenuHUD/PG2HUD.h"
#include "Server/PG2ControllerServer.h"
#include "ServerData/PG2LeaderboardPVP.h"
#include "ServerData/PG2LeaderboardsManager.h"

namespace
{
struct FScreenEvent
{
	EGameEvent EventId;
	const TCHAR* Name;
};

/** Screens that everybody counts, not only the game's designers. */
constexpr FScreenEvent ScreenEvents[] = {
	{EGameEvent::GymEntered, TEXT("menu.enterGym")},
	{EGameEvent::StatisticsEntered, TEXT("menu.enterLevel")},
	{EGameEvent::LotteryEntered, TEXT("menu.enterLottery")},
	{EGameEvent::OffersEntered, TEXT("menu.enterOffersAggregator")},
};

/** "Chapter 2 Stage 3", or "Chapter 2 Side Event 1". */
FString DescribeStage(const FCareerStageSettings& Info, const FString& Chapter, const FString& Stage)
{
	return Info.IsSideEvent() ? FString::Printf(TEXT("Chapter %s Side Event %d"), *Chapter, Info.ProgressNumber)
							  : FString::Printf(TEXT("Chapter %s Stage %s"), *Chapter, *Stage);
}

/** "coins_3" is the third of them. Packs that have names of their own are in no order. */
FString GetPackNumber(const FGameEventParams& Params)
{
	if (Params.GetText(TEXT("PackId")).IsEmpty())
		return Params.GetNumber(TEXT("PackId"));
	FString Number;
	Params.GetText(TEXT("PackId")).Split(TEXT("_"), nullptr, &Number, ESearchCase::IgnoreCase, ESearchDir::FromEnd);
	return FString::FromInt(FCString::Atoi(*Number));
}

FDesignEvent DescribePack(const TCHAR* Name, const FGameEventParams& Params)
{
	FDesignEvent Event{
		.Name = FString(Name).Replace(TEXT("%d"), *GetPackNumber(Params)), .Values = Params.GetCommonValues()};
	for (const TCHAR* Key : {TEXT("ScreenName"), TEXT("PromoType"), TEXT("Price")})
	{
		if (Params.Find(Key))
			Event.Values.Add(Key, Params.GetText(Key));
	}
	return Event;
}

void AddTournament(
	const UPG2ControllerTournaments& Tournaments, const FPG2Tournament& Tournament, FPG2EventParameters& Parameters)
{
	Parameters.Integers.Add(TEXT("TournamentID"), Tournament.Id);
	Parameters.Texts.Add(TEXT("TournamentName"), Tournament.Name);
	Parameters.Texts.Add(TEXT("TournamentFormattedDate"), UPG2ControllerTournaments::GetTimeText(Tournament.StartTime));
	Parameters.Texts.Add(TEXT("TournamentScreenName"), Tournaments.GetScreenName(Tournament));
}

/** What a fight in a tournament and its end have brought is told in texts alone. */
FPG2EventParameters WriteNumbersAsTexts(FPG2EventParameters Parameters)
{
	for (const auto& [Name, Number] : std::exchange(Parameters.Integers, {}))
		Parameters.Texts.Add(Name, FString::FromInt(Number));
	return Parameters;
}

FString GetLeagueEvent(const UPG2GameInstance& Game)
{
	static const TCHAR* const Leagues[] = {TEXT("[Profile] Player is in non classified"),
		TEXT("[Profile] Player is in bronze league"), TEXT("[Profile] Player is in silver league"),
		TEXT("[Profile] Player is in gold league"), TEXT("[Profile] Player is in platinum league")};
	const UPG2ControllerServer* Server = Game.GetControllerServer();
	if (!Server)
		return {};
	const UPG2LeaderboardPVP& Board = *Server->GetLeaderboardsManager()->GetPVPLeaderboard();
	const int32 Tier = Board.GetCurrentLeague().Tier;
	if (Board.GetElo() < 1)
		return Leagues[0];
	return Tier >= 1 && Tier < GetArrayCount(Leagues) ? Leagues[Tier] : TEXT("");
}
}

void UPG2ControllerAnalytics::OnGameEventOccurred(EGameEvent EventId, const TArray<FGameEventParam>& Params)
{
	const FGameEventParams Given(Params);
	for (const FDesignEvent& Event : DescribeGameEvent(EventId, Given))
		LogDesignEvent(Event.Name, Event.Values);
	for (const FScreenEvent& Screen : ScreenEvents)
	{
		if (Screen.EventId == EventId)
			LogEvent(Screen.Name);
	}

	const auto LogAll = [this](const TArray<FDesignEvent>& Events)
	{
		for (const FDesignEvent& Event : Events)
			LogDesignEvent(Event.Name, Event.Values);
	};
	const auto LogWith = [&](const FString& Name, const FString& Key, const FString& Value)
	{
		TMap<FString, FString> Values = Given.GetCommonValues();
		Values.Add(Key, Value);
		LogDesignEvent(Name, Values);
	};
	switch (EventId)
	{
	case EGameEvent::Purchase:
		return LogAll({DescribePack(TEXT("[Store] IAP Microtransactions"), Given)});
	case EGameEvent::CoinPackBought:
		return LogAll({DescribePack(TEXT("[Store] IAP %d Soft"), Given)});
	case EGameEvent::DiamondPackBought:
		return LogAll({DescribePack(TEXT("[Store] IAP %d Hard"), Given)});
	case EGameEvent::CardPackBought:
		return LogAll({DescribePack(TEXT("[Store] IAP %d Pack"), Given)});
	case EGameEvent::WaitSkipped:
	{
		const FString Stat = Given.GetText(TEXT("StatName")).ToLower();
		return LogWith(
			FString::Printf(TEXT("[Gates] %s unlocked"), *Stat), TEXT("Lvl of ") + Stat, Given.GetText(TEXT("Level")));
	}
	case EGameEvent::SpecialMoveReady:
		return LogWith(TEXT("[Gates] Special move unlocked"), TEXT("Name of special move"),
			Given.GetText(TEXT("smUID")) + TEXT(" lvl ") + Given.GetNumber(TEXT("Level")));
	case EGameEvent::StageStarted:
	case EGameEvent::StageEnded:
		return LogStageEvent(EventId == EGameEvent::StageEnded, Given);
	case EGameEvent::FightStarted:
		return LogAll(DescribeFightStart(Given));
	case EGameEvent::FightEnded:
		return LogAll(DescribeFightEnd(Given));
	case EGameEvent::OnlineFightStarted:
		LogDesignEvent(TEXT("[Ingame] Player Start PvP Fight"), Given.GetCommonValues());
		if (const FString League = GetLeagueEvent(*GameInstance); !League.IsEmpty())
			LogDesignEvent(League, Given.GetCommonValues());
		return;
	case EGameEvent::CustomizationEntered:
		return LogCustomizationEntered();
	case EGameEvent::HubEntered:
		if (GameInstance->GetIsLowEndDevice())
			LogDesignEvent(TEXT("[MENU] Low end device"));
		return;
	case EGameEvent::SuggestionBought:
	case EGameEvent::SuggestionWorn:
		return LogWith(EventId == EGameEvent::SuggestionBought ? TEXT("[Profile] Pre Boxers Presentation Buy")
															   : TEXT("[Profile] Pre Boxers Presentation Equip"),
			Given.GetText(TEXT("Category")).ToLower(), Given.GetText(TEXT("Action")).ToLower());
	case EGameEvent::TournamentEntered:
		return LogEvent(TEXT("menu.enterTournament"), DescribeTournament());
	case EGameEvent::TournamentJoined:
		return LogEvent(TEXT("tournament.join"), DescribeTournament());
	case EGameEvent::TournamentFightEnded:
		return LogTournamentFight(Given);
	case EGameEvent::TournamentEnded:
		return LogTournamentEnd(Given);
	default:
		return;
	}
}

void UPG2ControllerAnalytics::LogStageEvent(bool bEnd, const FGameEventParams& Params)
{
	const FString Chapter = Params.GetText(TEXT("Chapter"));
	const FString Number = Params.GetText(TEXT("Stage"));
	const FCareerStageSettings& Info =
		GameInstance->GetControllerCareer()->GetStageInfo(FCString::Atoi(*Chapter) - 1, FCString::Atoi(*Number) - 1);
	const FString Stage = DescribeStage(Info, Chapter, Number);
	if (!bEnd)
	{
		// Some stages only lead elsewhere.
		if (!FFightMode::Of(Info.EventType).bPlayedElsewhere)
			LogDesignEvent(TEXT("[Career] Start ") + Stage, Params.GetCommonValues());
		return;
	}

	TMap<FString, FString> Values = Params.GetCommonValues();
	const FString Opponents = Params.GetText(TEXT("Number of opponents"));
	if (Opponents.IsEmpty())
		Values.Add(TEXT("Number of stars"), Params.GetNumber(TEXT("Number of stars")));
	else
	{
		Values.Add(TEXT("Number of opponents"), Opponents);
		LogDesignEvent(
			FString::Printf(TEXT("[Career] End Chapter %s Stage %s Opponent %s"), *Chapter, *Number, *Opponents));
	}
	for (const TCHAR* Name : {TEXT("Item reward"), TEXT("Result of  fight"), TEXT("Matchmaking")})
		Values.Add(Name, Params.GetText(Name));
	Values.Add(TEXT("Number of created player"), Params.GetNumber(TEXT("Number of created player")));
	if (Info.IsSideEvent() && Params.GetText(TEXT("Result of  fight")).Equals(TEXT("Won")))
		LogDesignEvent(TEXT("[Career] Won ") + Stage);
	LogDesignEvent(TEXT("[Career] End ") + Stage, Values);
}

void UPG2ControllerAnalytics::LogCustomizationEntered()
{
	FPG2EventParameters Parameters;
	Parameters.Texts.Add(TEXT("newCampaign"), LexToString(GameInstance->GetControllerCareer()->IsNewCampaignEnabled()));
	const APG2HUD* HUD = GameInstance->GetMenuHUD();
	if (const UPG2HUDNavigation* Navigation = HUD ? HUD->GetNavigation() : nullptr)
		Parameters.Texts.Add(TEXT("from"), Navigation->GetMenuName(Navigation->GetPreviousPanel()));
	LogEvent(TEXT("menu.enterCustomization"), Parameters);
}

FPG2EventParameters UPG2ControllerAnalytics::DescribeTournament() const
{
	FPG2EventParameters Parameters{
		.Integers = {{TEXT("balanceSC"), GetProfile().GetCoins()}, {TEXT("balanceHC"), GetProfile().GetGems()}}};
	if (const UPG2FighterProfile* Fighter = GetProfile().GetCurrentFighter())
	{
		Parameters.Integers.Add(TEXT("totalFightWin"), Fighter->GetWins());
		Parameters.Integers.Add(TEXT("totalFightLose"), Fighter->GetLosses());
		Parameters.Integers.Add(TEXT("totalFightDraw"), Fighter->GetDraws());
	}
	const UPG2ControllerTournaments* Tournaments = GameInstance->GetControllerTournaments();
	if (const FPG2Tournament* Tournament = Tournaments ? Tournaments->FindActiveTournament() : nullptr)
		AddTournament(*Tournaments, *Tournament, Parameters);
	const UPG2ControllerGameEvents& Events = *GameInstance->GetControllerGameEvents();
	Parameters.Integers.Add(TEXT("totalJoinTournament"), Events.SumCountsOfType(EGameEvent::TournamentJoined));
	Parameters.Integers.Add(TEXT("totalEndTournament"), Events.SumCountsOfType(EGameEvent::TournamentEnded));
	return Parameters;
}

void UPG2ControllerAnalytics::LogTournamentEnd(const FGameEventParams& Params)
{
	FPG2EventParameters Summary = WriteNumbersAsTexts(DescribeTournament());
	// There may already be another.
	for (const TCHAR* Name :
		{TEXT("TournamentID"), TEXT("TournamentName"), TEXT("TournamentFormattedDate"), TEXT("TournamentScreenName")})
		Summary.Texts.Add(Name, Params.GetText(Name));
	Summary.Texts.Add(TEXT("endGroup"), Params.GetText(TEXT("Group")).ToLower());
	Summary.Texts.Add(TEXT("NumberOfFightsFinished"), Params.GetText(TEXT("FightsNumber")).ToLower());
	LogEvent(TEXT("tournament.finishSummary"), Summary);
}

void UPG2ControllerAnalytics::LogTournamentFight(const FGameEventParams& Params)
{
	const UPG2CurrentFightController& Fight = *GameInstance->GetFightController();
	const UPG2FighterProfile* Fighter = GetProfile().GetCurrentFighter();
	const FSpecialMove* Move = Fighter ? Fighter->GetEquippedSpecialMove() : nullptr;
	FPG2EventParameters Parameters;
	UPG2ControllerTournaments* Tournaments = GameInstance->GetControllerTournaments();
	// It may have ended with the fight.
	if (const FPG2Tournament* Joined = Tournaments->GetTournaments(ETournamentRequestStrategy::ETRS_GetOnly))
		AddTournament(*Tournaments, *Joined, Parameters);
	Parameters.Texts.Add(TEXT("fightResult"), Params.GetText(TEXT("fightResult")));
	Parameters.Texts.Add(TEXT("fightResultKD"), Params.GetText(TEXT("fightResultKD")));
	Parameters.Texts.Add(TEXT("specialMove"), Move ? Move->SpecialMoveUID : FString());
	if (const UPG2ControllerServer* Server = GameInstance->GetControllerServer())
		Parameters.Integers.Add(TEXT("opponenntID"), Server->GetOpponentAccountId());
	if (const UPG2FighterProfile* Opponent = GameInstance->GetOpponentProfile()->GetCurrentFighter())
		Parameters.Integers.Add(TEXT("opponentPlayerLevel"), Opponent->GetLevel());

	int32 Seconds = 0;
	const int32 Rounds = FMath::Min(Fight.GetCurrentRound() + 1, Fight.PlayerRoundStatistics.Num());
	for (int32 Round = 0; Round < Rounds; ++Round)
		Seconds += Fight.ServerFightConfig.RoundLength - Fight.PlayerRoundStatistics[Round].Timeleft;
	const FFightStatistic Total = Fight.GetFightStatisticTotal();
	Parameters.Integers.Add(TEXT("fightRoundEnd"), Rounds);
	Parameters.Integers.Add(TEXT("fightTime"), Seconds);
	Parameters.Integers.Add(
		TEXT("specialMoveCounter"), Total.UsedSpecialMoves1 + Total.UsedSpecialMoves2 + Total.UsedSpecialMoves3);
	LogEvent(TEXT("tournament.endFight"), WriteNumbersAsTexts(Parameters));
}
