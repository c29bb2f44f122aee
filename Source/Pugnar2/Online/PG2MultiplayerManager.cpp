#include "Online/PG2MultiplayerManager.h"

#include "Career/FightMode.h"
#include "Core/OnScreenMessages.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "Object/TypeRegistry.h"
#include "Online/OnlineSession.h"
#include "Online/OnlineSubsystem.h"
#include "Online/PG2MultiplayerCache.h"
#include "Online/PG2MultiplayerRatingSystem.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Server/PG2ControllerServer.h"
#include "ServerData/PG2ELOSynchronizer.h"
#include "ServerData/PG2LeaderboardsManager.h"
#include "World/World.h"

namespace
{
const TCHAR* const ServerSection = TEXT("KelpMultiplayerServerConfig");

void ShowText(const FString& Text, const FColor& Color)
{
	FOnScreenMessages::Get().Add(30.0f, Color, Text);
}

/** Each setting, and which of them the row doesn't have. Without a row, all are the usual ones. */
void ShowSettings(const FKelpMultiplayerServerConfig& Config, const FPG2ConfigRow* Row)
{
	for (const FProperty* Property : FKelpMultiplayerServerConfig::StaticStruct()->GetProperties())
	{
		const FString Key = Property->GetName();
		// A log is no place for a password.
		if (Key == TEXT("TurnServerPass"))
			continue;
		const bool bMissing = Row && !Row->Values.Contains(Key);
		ShowText(FString::Printf(TEXT("    %s: %s%s"), *Key, bMissing ? TEXT("not found Default: ") : TEXT(""),
					 *Property->ExportText(Property->ContainerPtrToValuePtr(&Config))),
			bMissing  ? FColor::Red
				: Row ? FColor::Green
					  : FColor::Yellow);
	}
}
}

const FName UPG2MultiplayerManager::SessionName = TEXT("pg2");

void UPG2MultiplayerManager::Say(const FString& Text, const FColor& Color)
{
	ShowText(TEXT("UPG2MultiplayerManager::") + Text, Color);
}

IOnlineSession* UPG2MultiplayerManager::FindProvider()
{
	IOnlineSubsystem* Kelp = IOnlineSubsystem::Get(TEXT("Kelp"));
	return Kelp ? Kelp->GetSessionInterface() : nullptr;
}

void UPG2MultiplayerManager::Init(UPG2GameInstance* InGameInstance)
{
	// Some of the settings are for it.
	RatingSystem = NewObject<UPG2MultiplayerRatingSystem>();
	IPG2Controller::Init(InGameInstance);
	Say(TEXT("Initialize()"));
	Cache = NewObject<UPG2MultiplayerCache>();
	Cache->Load();
	bLaunchFlagFromCache = Cache->IsFightInProgress();
	Cache->MarkFightFinished();
}

void UPG2MultiplayerManager::ReadConfig(const UPG2ControllerOnlineSettings& Settings)
{
	LoadRatingConfig(false);
	LoadServerConfig();
}

void UPG2MultiplayerManager::ResetMatch()
{
	MatchDescription.Empty();
	FightMapName.Empty();
	bIsHost = false;
	OpponentNumber = INDEX_NONE;
}

void UPG2MultiplayerManager::ShutdownOnSuspend(bool bSuspended)
{
	if (FindProvider())
		Say(FString::Printf(TEXT("ShutdownOnSuspend( %s )"), *LexToString(bSuspended)));
}

void UPG2MultiplayerManager::LoadServerConfig()
{
	const TArray<FPG2ConfigRow> Rows = GameInstance->GetControllerOnlineSettings()->GetRows(ServerSection);
	// The newest line stands on top of the screen, so the last one comes first.
	ShowText(TEXT("KelpMultiplayerServerConfiguration end"), FColor::Magenta);
	ServerConfig = {};
	if (Rows.IsEmpty())
		ShowSettings(ServerConfig, nullptr);
	for (const FPG2ConfigRow& Row : Rows)
	{
		ServerConfig = {};
		Row.ReadRecord(ServerConfig);
		// Unlike the switches of other tables, this one is also on for "yes", "on" and 1.
		ServerConfig.EnableMultiplayer = Row.Get(TEXT("EnableMultiplayer")).ToBool();
		ShowSettings(ServerConfig, &Row);
	}
	ShowText(Rows.IsEmpty() ? TEXT("KelpMultiplayerServerConfiguration from DEFAULT constructor:")
							: TEXT("KelpMultiplayerServerConfiguration from config server:"),
		FColor::Magenta);
	StartNatWorm();
}

// --- Matches

IOnlineSession* UPG2MultiplayerManager::FindSession(const TCHAR* Operation)
{
	IOnlineSession* Session = FindProvider();
	if (Session)
		return Session;
	Say(FString(Operation) + TEXT("() ### FAILED ### Online Subsystem Interfaces Are Invalid"));
	ReportError(EMultiplayerError::Invalid_Online_Subsystem);
	return nullptr;
}

bool UPG2MultiplayerManager::Refuse(const TCHAR* Operation, const TCHAR* Reason, EMultiplayerError Error)
{
	Say(FString(Operation) + TEXT("() ### STARTED ###"));
	if (!FindSession(Operation))
		return false;
	ReportError(Error);
	Say(FString(Operation) + TEXT("() ### FAILED ### ") + Reason);
	return false;
}

void UPG2MultiplayerManager::TryInVain(const TCHAR* Operation, const TCHAR* Reason)
{
	Say(FString(Operation) + TEXT("() ### STARTED ###"));
	if (FindSession(Operation))
		SayRefused(Operation, Reason);
}

void UPG2MultiplayerManager::SayRefused(const TCHAR* Operation, const TCHAR* Reason)
{
	for (const TCHAR* Text : {TEXT("OnlineSubsystem: Valid"), TEXT("SessionInterface: Valid"), Reason})
		Say(FString(Operation) + TEXT("() ") + Text);
}

bool UPG2MultiplayerManager::StartMatchmaking()
{
	return Refuse(
		TEXT("StartMatchmaking"), TEXT("Start Matchmaking Call Error"), EMultiplayerError::Start_Matchmaking_Failed);
}

bool UPG2MultiplayerManager::HostSession()
{
	return Refuse(
		TEXT("HostSession"), TEXT("Create Session Call Error"), EMultiplayerError::Create_Host_Session_Failed);
}

bool UPG2MultiplayerManager::CreateSession()
{
	return Refuse(TEXT("CreateSession"), TEXT("Create Session Call Error"), EMultiplayerError::Create_Session_Failed);
}

bool UPG2MultiplayerManager::JoinSession()
{
	return Refuse(TEXT("JoinSession"), TEXT("Join Session Call Error"), EMultiplayerError::Join_Session_Error);
}

bool UPG2MultiplayerManager::CreateRoomForInvite()
{
	TryInVain(TEXT("CreateRoomForInvite"), TEXT("Create Session Call Error"));
	OnCreateSessionForInviteComplete(SessionName, false);
	return false;
}

bool UPG2MultiplayerManager::JoinRoomFromInvite()
{
	TryInVain(TEXT("JoinRoomFromInvite"), TEXT("Create Session Call Error"));
	OnJoinSessionFromInviteComplete(SessionName, false);
	return false;
}

static FString DescribeMatch(int32 Rating, int32 Delta, int32 Increase, int32 IncreaseTime, int32 IncreaseCount)
{
	return FString::Printf(TEXT("EloRating:%d; EloRatingDelta:%d; EloRatingIncrease:%d; "
								"EloRatingIncreaseTime:%d; EloRatingIncreaseCount:%d"),
		Rating, Delta, Increase, IncreaseTime, IncreaseCount);
}

void UPG2MultiplayerManager::StartEloMatchmaking(
	int32 Rating, int32 Delta, int32 Increase, int32 IncreaseTime, int32 IncreaseCount)
{
	RecursiveMatchmaking(DescribeMatch(Rating, Delta, Increase, IncreaseTime, IncreaseCount));
}

void UPG2MultiplayerManager::StartTournamentMatchmaking(int32 TournamentId, int32 Timeout)
{
	RecursiveMatchmaking(DescribeMatch(1, 1, 0, Timeout, 0) + FString::Printf(TEXT("; TurnamentId:%d"), TournamentId));
}

void UPG2MultiplayerManager::RecursiveMatchmaking(const FString& Parameters)
{
	MatchDescription = Parameters;
	if (!ServerConfig.EnableMultiplayer)
	{
		Say(TEXT("RecursiveMatchmaking() EnableMultiplayer => false"));
		return ReportError(EMultiplayerError::Multiplayer_Disabled);
	}
	FightMapName = TEXT("/Game/Maps/Level02/Level02inDoor__p");
	TryInVain(TEXT("RecursiveMatchmaking"), TEXT("Start Matchmaking Call Error"));
	OnRecursiveMatchmakingComplete(SessionName, false);
}

bool UPG2MultiplayerManager::StartSession(FAnswer OnStarted)
{
	IOnlineSession* Session = FindSession(TEXT("StartSession"));
	if (!Session)
		return false;
	Session->OnStartSessionComplete.RemoveAll(this);
	Session->OnStartSessionComplete.AddUObject(this, OnStarted);
	const bool bAccepted = Session->StartSession(SessionName);
	if (!bAccepted)
		Session->OnStartSessionComplete.RemoveAll(this);
	Say(bAccepted ? TEXT("StartSession() ok") : TEXT("StartSession() ### FAILED ### Start Session Call Error"));
	return bAccepted;
}

bool UPG2MultiplayerManager::DestroySession()
{
	LagMeasuring(false);
	IOnlineSession* Session = FindSession(TEXT("DestroySession"));
	if (!Session)
		return false;
	Session->OnStartSessionComplete.RemoveAll(this);
	Session->OnDestroySessionComplete.RemoveAll(this);
	Session->OnDestroySessionComplete.AddUObject(this, &UPG2MultiplayerManager::OnDestroySessionComplete);
	const bool bAccepted = Session->DestroySession(SessionName);
	if (!bAccepted)
		Session->OnDestroySessionComplete.RemoveAll(this);
	Say(bAccepted ? TEXT("DestroySession() ok") : TEXT("DestroySession() ### FAILED ### Destroy Session Call Error"));
	return bAccepted;
}

void UPG2MultiplayerManager::StartNatWorm()
{
	if (ServerConfig.NatWormEnabled == 0)
		return Say(TEXT("StartNatWorm() disabled"));
	Say(TEXT("StartNatWorm() ### STARTED ###"));
	if (FindProvider())
		SayRefused(TEXT("StartNatWorm"), TEXT("DetectNatType Call Error"));
	else
		Say(TEXT("StartNatWorm() Online Subsystem Interfaces Are Invalid"));
}

void UPG2MultiplayerManager::LagMeasuring(bool bStart)
{
	if (ServerConfig.LagCheckEnabled != 1 || bStart == bLagMeasuring)
		return;
	Say(FString::Printf(TEXT("LagMeasuring( %s ) ### STARTED ###"), *LexToString(bStart)));
	if (!FindSession(TEXT("LagMeasuring")))
		return;
	bLagMeasuring = bStart;
	if (bStart)
		Say(FString::Printf(TEXT("LagMeasuring() PingInterval:%d; PingTreshold:%d; PingCount:%d; PingFails:%d"),
			ServerConfig.LagCheckInterval, ServerConfig.LagCheckTreshold, ServerConfig.LagCheckCount,
			ServerConfig.LagCheckFails));
	Say(TEXT("LagMeasuring() ### SUCCESS ###"));
}

// --- Errors

void UPG2MultiplayerManager::ReportError(EMultiplayerError Error)
{
	OnMultiplayerErrorEvent.Broadcast(Error);
}

FString UPG2MultiplayerManager::GetErrorName(EMultiplayerError Error)
{
	return Error <= EMultiplayerError::Multiplayer_Disabled
		? StaticEnum<EMultiplayerError>()->GetNameStringByValue(static_cast<int64>(Error))
		: FString(TEXT("Undefined"));
}

// --- Ratings

const FMatchmakingRatingConfig& UPG2MultiplayerManager::GetRatingConfig() const
{
	return RatingSystem->Config;
}

void UPG2MultiplayerManager::LoadRatingConfig(bool bTournament)
{
	RatingSystem->Config = {};
	const TCHAR* const Table =
		bTournament ? TEXT("TournamentMatchmakingRatingConfig") : TEXT("MatchmakingRatingConfig");
	for (const FPG2ConfigRow& Row : GameInstance->GetControllerOnlineSettings()->GetRows(Table))
	{
		RatingSystem->Config = {};
		Row.ReadRecord(RatingSystem->Config);
	}
}

int32 UPG2MultiplayerManager::GetMatchmakingRating(const UPG2FighterProfile& Fighter, int32 Streak) const
{
	const UPG2ControllerOnlineSettings& Settings = *GameInstance->GetControllerOnlineSettings();
	const auto GetPart = [&Settings](const TCHAR* Key, float Default, int32 Value)
	{ return FMath::TruncToInt(Settings.GetFloat(Key, ServerSection, Default) * static_cast<float>(Value)); };
	return GetPart(TEXT("MMEloPointsFactor"), 1.0f, RatingSystem->GetAdjustedRating(Fighter.GetEloRating(), Streak))
		+ GetPart(TEXT("MMFightsNumberFactor"), 0.0f, Fighter.GetWins() + Fighter.GetLosses() + Fighter.GetDraws())
		+ GetPart(TEXT("MMLevelFactor"), 0.0f, Fighter.GetLevel())
		+ GetPart(TEXT("MMStatsSumFactor"), 0.0f, Fighter.GetScaledStatsSum());
}

int32 UPG2MultiplayerManager::ComputeRatingChange(
	int32 Rating, int32 OpponentRating, int32 Streak, EFightResult FightResult) const
{
	return RatingSystem->ComputeRatingChange(Rating, OpponentRating, Streak, FightResult);
}

void UPG2MultiplayerManager::UpdateRating(
	const UPG2FighterProfile& Player, const UPG2FighterProfile& Opponent, int32 Streak, EFightResult FightResult)
{
	GameInstance->GetControllerServer()->GetLeaderboardsManager()->GetELOSynchronizer()->ApplyEloChange(
		ComputeRatingChange(Player.GetEloRating(), Opponent.GetEloRating(), Streak, FightResult));
}

void UPG2MultiplayerManager::ApplyCachedFightResult(EFightResult FightResult)
{
	GameInstance->GetControllerServer()->GetLeaderboardsManager()->GetELOSynchronizer()->ApplyEloChange(
		ComputeRatingChange(Cache->PlayerRating, Cache->OpponentRating, Cache->StreakValue, FightResult));
	ForgetFight();
}

int32 UPG2MultiplayerManager::GetStreak() const
{
	const auto& Rows = FFightMode::Of(ECareerEventType::CareerEventType_PVP).EndEvents.Rows;
	const UPG2ControllerGameEvents& Events = *GameInstance->GetControllerGameEvents();
	return Events.SumCountsOfType(Rows[0]) - Events.SumCountsOfType(Rows[1]);
}

void UPG2MultiplayerManager::RememberFight(const UPG2FighterProfile& Player, const UPG2FighterProfile& Opponent)
{
	Cache->PlayerRating = Player.GetEloRating();
	Cache->OpponentRating = Opponent.GetEloRating();
	Cache->StreakValue = GetStreak();
	Cache->MarkFightStarted();
}

void UPG2MultiplayerManager::ForgetFight()
{
	Cache->PlayerRating = Cache->OpponentRating = Cache->StreakValue = 0;
	Cache->MarkFightFinished();
}

// --- For developers

void UPG2MultiplayerManager::SayNetMode(const TCHAR* Operation) const
{
	const TCHAR* const NetModes[] = {TEXT("Standalone"), TEXT("Host"), TEXT("Client")};
	Say(FString::Printf(TEXT("%s() NetMode: %s"), Operation, NetModes[GameInstance->GetWorld()->GetNetMode()]));
}

void UPG2MultiplayerManager::GetLogs() const
{
	Say(TEXT("GetLogs() System: 'iOS'"));
	SayNetMode(TEXT("GetLogs"));
	Say(FString::Printf(
		TEXT("GetLogs() Network: '%s'"), *LexToString(GameInstance->GetControllerServer()->IsCheckedIn())));
	Say(FString::Printf(TEXT("GetLogs() PeerId:%d"), OpponentNumber));
	Say(FString::Printf(TEXT("GetLogs() EloParams: '%s'"), *MatchDescription));
	Say(TEXT("GetLogs() ### SUCCESS ###"));
}

bool UPG2MultiplayerManager::SendMessage(const FString& Message)
{
	Say(FString::Printf(TEXT("SendMessage( %s ) ### STARTED ###"), *Message));
	if (!FindSession(TEXT("SendMessage")))
		return false;
	Say(TEXT("SendMessage() ### SUCCESS ###"));
	return true;
}

bool UPG2MultiplayerManager::DabugButtonPress(int32 Button, int32 Param, const FString& Options)
{
	switch (Button)
	{
	case 0:
		StartEloMatchmaking(Param, 50, 50, 15, 2);
		return true;
	case 1:
		return DestroySession() && PretendAnswer(Param);
	case 2:
		return HostSession();
	case 3:
		return CreateSession();
	case 6:
		SetForcedMap(Options);
		return true;
	case 7:
		GetLogs();
		return true;
	case 8:
		return SendMessage(Options);
	default:
		return false;
	}
}
