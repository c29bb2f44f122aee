#include "Events/PG2ControllerTournaments.h"

#include "Core/Clock.h"
#include "Core/Json/JsonObject.h"
#include "Career/CareerTableSelection.h"
#include "Career/PG2ControllerCareer.h"
#include "Economy/PG2ControllerPushNotifications.h"
#include "Events/Deeds.h"
#include "Events/EventFights.h"
#include "Events/EventRewards.h"
#include "Events/PG2ControllerBoxingNight.h"
#include "Events/PG2ControllerLiveOps.h"
#include "Shared/GameText.h"
#include "Shared/ServerTime.h"
#include "EventScreens/PG2PopupTournamentIsOver.h"
#include "EventScreens/PG2PopupTournamentsJoin.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "Items/PG2ControllerItems.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "MenuHUD/PG2HUD.h"
#include "Online/PG2MultiplayerManager.h"
#include "Profile/PG2PlayerProfile.h"
#include "ProfilePages/PG2ControllerProfileInfo.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Server/PG2ControllerServer.h"
#include "Server/PG2ServerConnection.h"
#include "Server/PG2ServerTournaments.h"
#include "ServerData/PG2LeaderboardTournament.h"
#include "ServerData/PG2LeaderboardsManager.h"
#include "ServerData/PG2MessagesManager.h"
#include "Shared/PG2Utils.h"

#include <limits>

namespace
{
constexpr int32 StandingsCount = 100;
constexpr int32 AccountKind = 1;

UPG2ControllerTournaments* Instance = nullptr;

int32 GetStrengthSum(const UPG2FighterProfile& Fighter)
{
	return Fighter.GetStrength() + Fighter.GetStamina() + Fighter.GetSpeed() + Fighter.GetHealth();
}

bool IsGet(ETournamentRequestStrategy Strategy)
{
	return Strategy != ETournamentRequestStrategy::ETRS_RequestOnly;
}

bool IsRequest(ETournamentRequestStrategy Strategy)
{
	return Strategy != ETournamentRequestStrategy::ETRS_GetOnly;
}
}

// --- Settings

int32 FTournamentSettings::GetRewardTier(int32 Place) const
{
	if (Place < 0)
		return 4;
	return Place < Reward1stRange ? 1 : Place < Reward2ndRange ? 2 : Place < Reward3rdRange ? 3 : 4;
}

const FString& FTournamentSettings::GetReward(int32 Tier) const
{
	return Tier == 1 ? Reward1st : Tier == 2 ? Reward2nd : Tier == 3 ? Reward3rd : Reward4th;
}

// --- The controller

UPG2ControllerTournaments* UPG2ControllerTournaments::Get()
{
	return Instance;
}

void UPG2ControllerTournaments::Init(UPG2GameInstance* InGameInstance)
{
	IPG2Controller::Init(InGameInstance);
	Instance = this;
	if (UPG2ControllerServer* Server = InGameInstance->GetControllerServer())
		Listen(*Server);
	InGameInstance->OnApplicationHasReactivated.AddWeakLambda(this,
		[this]
		{
			if (bFirstCheckInDone)
				OnCheckedIn();
		});
}

void UPG2ControllerTournaments::ReadConfig(const UPG2ControllerOnlineSettings&)
{
	if (const FPG2Tournament* Active = FindActiveTournament())
		Settings = ReadSettings(Active->ResId);
}

void UPG2ControllerTournaments::Listen(UPG2ControllerServer& Server)
{
	Server.OnCheckedIn.AddWeakLambda(this, [this](int32) { OnCheckedIn(); });
	Server.GetMessagesManager()->GetTournamentEndsMessages()->OnTournamentEnded.AddWeakLambda(this,
		[this, &Server](const FJsonObject& Json, int32 Score, int32 Place)
		{
			OnTournamentEndMessage(
				FServerTournaments::ReadTournament(Json, Server.GetConnection()->GetTimeLocks()), Score, Place);
		});
}

void UPG2ControllerTournaments::BeginDestroy()
{
	if (Instance == this)
		Instance = nullptr;
	if (GameInstance.IsValid())
	{
		for (FTimerHandle* Timer : {&StartTimer, &RetryTimer, &PointsTimer})
			GameInstance->GetTimerManager().ClearTimer(*Timer);
	}
	Super::BeginDestroy();
}

UPG2PlayerProfile& UPG2ControllerTournaments::GetProfile() const
{
	return *GameInstance->GetPlayerProfile();
}

bool UPG2ControllerTournaments::IsFresh(double Time)
{
	constexpr double Seconds = 60.0;
	return FPlatformTime::Seconds() - Time <= Seconds;
}

void UPG2ControllerTournaments::OnCheckedIn()
{
	bFirstCheckInDone = true;
	RequestList();
	RequestPlayerTournaments();
}

const FPG2Tournament* UPG2ControllerTournaments::FindActiveTournament() const
{
	const int64 Now = ServerTime::GetNow();
	const auto IsRunning = [Now](const FPG2Tournament& Tournament) { return Tournament.EndTime > Now; };
	// Several may run side by side, and the player wants to see his own.
	const FPG2Tournament* Own = Joined && Joined->IsRoomOpen(Now)
		? Tournaments.FindByPredicate([this](const FPG2Tournament& Other) { return Other.Id == Joined->Id; })
		: nullptr;
	return Own && IsRunning(*Own) ? Own : Tournaments.FindByPredicate(IsRunning);
}

const FPG2Tournament* UPG2ControllerTournaments::FindActiveTournament(ETournamentRequestStrategy Strategy)
{
	if (IsRequest(Strategy))
		RequestList();
	return IsGet(Strategy) ? std::as_const(*this).FindActiveTournament() : nullptr;
}

int64 UPG2ControllerTournaments::GetTournamentSecondsLeft() const
{
	const FPG2Tournament* Active = FindActiveTournament();
	if (!Active)
		return 0;
	return (IsPlayerInCurrentTournament() ? Joined->GetRoomEnd() : Active->EndTime) - ServerTime::GetNow();
}

int64 UPG2ControllerTournaments::GetJoinSecondsLeft() const
{
	const FPG2Tournament* Active = FindActiveTournament();
	return Active ? GetTournamentSecondsLeft() - FMath::Max(Active->TimeBuffer, 0) : 0;
}

FTournamentSettings UPG2ControllerTournaments::ReadSettings(const FString& Section) const
{
	return FTournamentSettings(GameInstance->GetControllerOnlineSettings()->GetRow(Section));
}

bool UPG2ControllerTournaments::IsUsable(const FPG2Tournament& Tournament) const
{
	// The star championship and the rankings of online fights have their own screens.
	return Tournament.TournamentType != TEXT("StarChampionship") && !Tournament.Name.Contains(TEXT("StarChampionship"))
		&& !Tournament.Name.Contains(TEXT("OnlineFight"));
}

// --- The player's part in it

const FPG2Tournament* UPG2ControllerTournaments::GetTournaments(ETournamentRequestStrategy Strategy)
{
	if (IsRequest(Strategy))
		RequestPlayerTournaments();
	return IsGet(Strategy) && Joined ? &*Joined : nullptr;
}

const TArray<FPG2Standing>* UPG2ControllerTournaments::GetTournamentEntry(ETournamentRequestStrategy Strategy)
{
	if (IsRequest(Strategy))
		RequestStandings();
	return IsGet(Strategy) && Joined ? &Standings : nullptr;
}

const FPG2Standing* UPG2ControllerTournaments::GetTournamentData(ETournamentRequestStrategy Strategy)
{
	if (IsRequest(Strategy))
		RequestStandings();
	return IsGet(Strategy) && PlayerData ? &*PlayerData : nullptr;
}

bool UPG2ControllerTournaments::IsPlayerInCurrentTournament() const
{
	const FPG2Tournament* Active = FindActiveTournament();
	return Active && Joined && Active->Id == Joined->Id && Joined->GetRoomEnd() > ServerTime::GetNow();
}

void UPG2ControllerTournaments::ResetJoinedTournament()
{
	Joined.Reset();
	PlayerData.Reset();
	Standings.Empty();
	// What the last one brought may have come a moment ago.
	if (IsRewardWaiting())
		return;
	FTournamentResult Result = GetProfile().GetTournamentResult();
	Result.Score = Result.Place = -1;
	GetProfile().SetTournamentResult(Result);
}

bool UPG2ControllerTournaments::JoinTournament(int32 TournamentId)
{
	const UPG2FighterProfile* Fighter = GetProfile().GetCurrentFighter();
	if (Joined && Joined->GetRoomEnd() >= ServerTime::GetNow())
		return false;
	if (Joined)
		ResetJoinedTournament();
	const FPG2Tournament* Active = FindActiveTournament(ETournamentRequestStrategy::ETRS_GetOnly);
	if (!Active || Active->Id != TournamentId || GetJoinSecondsLeft() <= 0 || !Fighter || !IPG2TournamentService::Get())
		return false;

	const int32 Strength = GetStrengthSum(*Fighter);
	const FPG2TournamentLeague* Fitting = nullptr;
	for (const FPG2TournamentLeague& League : Active->Leagues)
	{
		if (League.StatsLimit >= Strength && (!Fitting || League.StatsLimit < Fitting->StatsLimit))
			Fitting = &League;
	}
	IPG2TournamentService::Get()->JoinTournament(
		TEXT("JT"), TournamentId, Fitting ? Fitting->Id : 0, Bind(&UPG2ControllerTournaments::OnJoinAnswer));
	return true;
}

bool UPG2ControllerTournaments::AddTournamentPoints(int32 Points)
{
	if (!Joined || !IPG2TournamentService::Get())
		return false;
	IPG2TournamentService::Get()->AddScore(Joined->BoardId, Points);
	// They are on their way first.
	constexpr float SecondsToArrive = 1.0f;
	GameInstance->GetTimerManager().SetTimer(
		PointsTimer, this, &UPG2ControllerTournaments::FollowPoints, SecondsToArrive);
	return true;
}

void UPG2ControllerTournaments::FollowPoints()
{
	constexpr float SecondsToLookAgain = 2.0f;
	const UPG2ControllerServer* Server = GameInstance->GetControllerServer();
	// While the line is broken they are still here.
	const bool bOnTheirWay = Joined && Server && Server->IsServerEnabled()
		&& Server->GetLeaderboardsManager()->GetLeaderboard(Joined->BoardId)->HasUnsentScores();
	if (bOnTheirWay)
		GameInstance->GetTimerManager().SetTimer(
			PointsTimer, this, &UPG2ControllerTournaments::FollowPoints, SecondsToLookAgain);
	else
		RequestPlayerData();
}

bool UPG2ControllerTournaments::StoreTournamentFightInfo(int32 OpponentPoints)
{
	if (!Joined || !PlayerData)
		return false;
	FightCache = {Joined->Id, Settings.Logo, PlayerData->Position + 1, PlayerData->Score, OpponentPoints,
		Settings.BaseMatchReward};
	return true;
}

// --- Fights

FEventOpponent UPG2ControllerTournaments::MakeOpponent(const FPG2Standing& Rival) const
{
	// Only the server knows what others wear, so they come as somebody from the boxing nights: the better the place,
	// the later the night.
	const UPG2ControllerBoxingNight& Nights = *GameInstance->GetControllerBoxingNight();
	const int32 Behind = FMath::Max(Standings.Num() - 1 - Rival.Position, 0);
	const FCareerEventSettings* Night =
		Nights.GetNight(Behind * Nights.GetNightCount() / FMath::Max(Standings.Num(), 1));
	FEventOpponent Opponent;
	if (Night && !Night->Opponents.IsEmpty())
		Opponent = Night->Opponents[Rival.AccountId % Night->Opponents.Num()];
	Opponent.SetName(Rival.Name);
	const UPG2FighterProfile& Fighter = *GetProfile().GetCurrentFighter();
	for (int32 Stat = 0; Stat < TrainedStatCount; ++Stat)
		Opponent.Stats[Stat] = Fighter.GetStat(static_cast<EFighterStat>(Stat));
	return Opponent;
}

bool UPG2ControllerTournaments::IsUnlocked() const
{
	// By night, the first towns are closed again.
	const UPG2ControllerCareer& Career = *GameInstance->GetControllerCareer();
	const FCareerTableSelection Selection(*Career.GetNewCareerManager(), false);
	return Career.IsStageUnlocked(0, Career.GetCareerConfig().TournamentsStageRequirement);
}

void UPG2ControllerTournaments::ShowNews()
{
	APG2HUD* HUD = GameInstance->GetMenuHUD();
	if (!HUD || HUD->CheckPopupVisible() || !IsUnlocked())
		return;
	if (IsRewardWaiting())
	{
		UPG2PopupTournamentIsOver::Open(*HUD);
		return;
	}
	const FPG2Tournament* Running = FindActiveTournament();
	const UPG2ControllerOnlineSettings& Config = *GameInstance->GetControllerOnlineSettings();
	// It may be for those only who were here when it began.
	if (Running && GetProfile().IsAccountDateCompareEnabled() && GetProfile().GetCreationTime() > Running->StartTime)
		return;
	if (!Running || IsPlayerInCurrentTournament() || !Config.GetBool(TEXT("SIGNIN_REMIND_ENABLED"), Running->ResId))
		return;
	const int32 Fights = GameInstance->GetControllerGameEvents()->SumCountsOfType(EGameEvent::FightOfThisRun);
	const int32 Interval = FMath::Max(Config.GetInt(TEXT("SIGNIN_REMIND_INTERVAL"), Running->ResId, 3), 1);
	if (Fights <= FightsAtLastReminder || Fights % Interval != 0)
		return;
	FightsAtLastReminder = Fights;
	UPG2PopupTournamentsJoin::Open(*HUD);
}

bool UPG2ControllerTournaments::StartFight()
{
	const int32 Place = PlayerData && PlayerData->Position >= 0 ? PlayerData->Position : MAX_int32;
	// Whoever is next ahead; the first meets the second.
	const FPG2Standing* Rival = nullptr;
	for (const FPG2Standing& Other : Standings)
	{
		if (Other.AccountId != GetProfile().GetAccountId() && (!Rival || Other.Position < Place))
			Rival = &Other;
	}
	// With a server, the panel before the fight looks for somebody who has really joined, and tells when nobody has.
	UPG2ControllerServer& Server = *GameInstance->GetControllerServer();
	const bool bSearches = Server.IsCheckedIn();
	if ((!Rival && !bSearches) || !StoreTournamentFightInfo(Rival ? Rival->Score : 0))
		return false;
	FCareerEventSettings Fight;
	Fight.SetEventWord(TEXT("Tournament"));
	Fight.DisplayName = GetNamedText(Settings.TextName);
	Fight.Arena = Settings.Arena;
	if (!bSearches)
	{
		Fight.Opponents.Add(MakeOpponent(*Rival));
		// The last fight's opponent isn't asked to be a friend after this one.
		Server.SetOpponentAccountId(Server.IsServerEnabled() ? Rival->AccountId : 0);
	}
	return EventFights::Open(*GameInstance, Fight, true);
}

FString UPG2ControllerTournaments::GetFightRules() const
{
	const bool bOwnRules = GetActiveTournament() && Settings.CustomRulesID != TEXT("0")
		&& EventFights::IsChosen(*GameInstance, ECareerEventType::CareerEventType_Tournament);
	return bOwnRules ? Settings.CustomRulesID : FString();
}

int32 UPG2ControllerTournaments::GetPointsChange(EFightResult Result) const
{
	return GameInstance->GetMultiplayerManager()->ComputeRatingChange(
		FightCache.Points, FightCache.OpponentPoints, 0, Result);
}

FKeyedRecord& UPG2ControllerTournaments::GetOwedPoints() const
{
	return GetProfile().GetNamedRecord(TEXT("TournamentPoints"));
}

void UPG2ControllerTournaments::OwePoints(EFightResult Result)
{
	GetOwedPoints().Clear();
	if (!Joined)
		return;
	GetOwedPoints().SetInt(TEXT("Board"), Joined->BoardId);
	GetOwedPoints().SetInt(TEXT("Points"), GetPointsChange(Result));
}

void UPG2ControllerTournaments::RankFight(EFightResult Result)
{
	OwePoints(Result);
	PointsOfFight.Reset();
	// Whoever fought on beyond its end did so for the reward alone.
	if (IsPlayerInCurrentTournament() && GetTournamentSecondsLeft() > 0)
		PointsOfFight = GetPointsChange(Result);
	SendOwedPoints();
}

void UPG2ControllerTournaments::SendOwedPoints()
{
	if (GetOwedPoints().Text.IsEmpty() || !Joined || GameInstance->GetControllerCareer()->IsFightOpen())
		return;
	const int32 Points = GetOwedPoints().GetInt(TEXT("Points"));
	const bool bCounts =
		GetOwedPoints().GetInt(TEXT("Board")) == Joined->BoardId && Joined->IsRoomOpen(ServerTime::GetNow());
	GetOwedPoints().Clear();
	GetProfile().Save();
	if (bCounts)
		AddTournamentPoints(Points);
}

void UPG2ControllerTournaments::Enter()
{
	APG2HUD* HUD = GameInstance->GetMenuHUD();
	if (!HUD)
		return;
	if (IsRewardWaiting())
		UPG2PopupTournamentIsOver::Open(*HUD);
	else if (IsPlayerInCurrentTournament())
		HUD->GetNavigation()->OpenPanel(TEXT("tournaments"));
	else if (GetActiveTournament() && GetJoinSecondsLeft() > 0)
		UPG2PopupTournamentsJoin::Open(*HUD);
	else if (GetActiveTournament())
		HUD->ShowMessagePopup(false,
			{{SMK_Message, ::GetText(TEXT("TOURNAMENTS"), TEXT("TOUR_CPTS"))},
				{SMK_CenterButton, ::GetText(TEXT("ERRORMESSAGES"), TEXT("EMSG OK"))}});
}

// --- What it brings

void UPG2ControllerTournaments::OnTournamentEndMessage(const FPG2Tournament& Tournament, int32 Score, int32 Place)
{
	const bool bTooYoung =
		GetProfile().IsAccountDateCheckActive(AccountKind) && !GetProfile().IsAccountOlderThanMessages();
	if (!IsUsable(Tournament) || bTooYoung)
		return;
	const FTournamentSettings Ended = ReadSettings(Tournament.ResId);
	CountEnd(Tournament, Score, Place, Ended.GetRewardTier(Place));
	// There is room for one.
	if (IsRewardWaiting() && GetProfile().GetTournamentResult().RewardStart != Tournament.GetRoomEnd())
	{
		CountPlace(GetProfile().GetTournamentResult().Place);
		ClaimReward(GetTournamentEndSettings());
	}
	FTournamentResult Result;
	Result.Score = Score;
	Result.Place = Place;
	Result.RewardStart = Tournament.GetRoomEnd();
	Result.RewardEnd = Tournament.RewardExpirationDate;
	Result.ResourceId = Tournament.ResId;
	Result.Description = Ended.TextDescription;
	Result.Name = Ended.TextName;
	GetProfile().SetTournamentResult(Result);
	OnTournamentEnded.Broadcast(true);
	RequestList();
}

bool UPG2ControllerTournaments::IsRewardWaiting() const
{
	const FTournamentResult& Result = GetProfile().GetTournamentResult();
	const int64 Now = ServerTime::GetNow();
	return Result.Score != -1 && Result.Place != -1 && !Result.ResourceId.IsEmpty() && Result.RewardStart != -1
		&& Result.RewardStart <= Now && Now <= Result.RewardEnd;
}

void UPG2ControllerTournaments::ClearReward()
{
	GetProfile().SetTournamentResult({});
	Notify(TEXT("PushTournamentReclaimReminder"), false, FString(), 0);
}

FTournamentEndSettings UPG2ControllerTournaments::GetTournamentEndSettings() const
{
	const FTournamentResult& Result = GetProfile().GetTournamentResult();
	const FTournamentSettings Ended = ReadSettings(Result.ResourceId);
	FTournamentEndSettings End;
	End.EndTime = Result.RewardStart;
	End.Score = Result.Score;
	End.Place = Result.Place;
	End.RewardTier = Ended.GetRewardTier(Result.Place);
	End.RewardKind = Result.RewardKind;
	End.Logo = Ended.Logo;
	End.Description = Result.Description;
	End.Name = Result.Name;
	End.ResId = Result.ResourceId;
	if (!IsRewardWaiting())
		return End;
	End.Reward = Ended.GetReward(End.RewardTier);
	if (Result.Place >= Ended.SpecialRewardRange || Ended.TextSpecialReward.IsEmpty())
		return End;
	End.SpecialReward = Ended.SpecialReward;
	End.SpecialRewardName = GetNamedText(Ended.TextSpecialReward);
	return End;
}

void UPG2ControllerTournaments::ClaimReward(const FTournamentEndSettings& End)
{
	if (GetProfile().GetTournamentResult().RewardStart != End.EndTime)
		return;
	const FString EnglishName =
		GameInstance->GetControllerOnlineSettings()->GetGlossetText(TEXT("TOURNAMENTS"), End.Name, TEXT("en"));
	for (const FString& Part : PG2Utils::SplitString(End.Reward, TEXT(";"), true, true))
		GrantEventReward(*GameInstance, Part, TEXT("TournamentOver"), EnglishName);
	GiveSpecialReward(End.SpecialReward);
	Count(
		EGameEvent::TournamentReward, {{.Name = TEXT("RewardGroup"), .StringValue = FString::FromInt(End.RewardTier)}});
	ClearReward();
	GetProfile().Save();
}

void UPG2ControllerTournaments::GiveSpecialReward(const FString& Ids) const
{
	const UPG2ControllerItems& Items = *GameInstance->GetControllerItems();
	const UPG2FighterProfile& Fighter = *GetProfile().GetCurrentFighter();
	const auto Grant = [&](const FCustomizable* Item)
	{
		// Everybody shall see what he has won. What he had before stays in the wardrobe.
		if (Item && !Fighter.HasItem(Item->Category, Item->ItemUID))
			GrantEventReward(*GameInstance, TEXT("Item ") + Item->ItemUID, TEXT("Tournament"), FString(), true);
	};
	for (const FString& Id : PG2Utils::SplitString(Ids, TEXT(";"), true, true))
	{
		if (const FCustomizableSet* Set = Items.FindCustomizableSet(Id))
			std::ranges::for_each(Set->Items, Grant);
		else
			Grant(Items.FindItem(Id));
	}
}

void UPG2ControllerTournaments::CountPlace(int32 Place) const
{
	UPG2ControllerLiveOps* LiveOps = GameInstance->GetControllerLiveOps();
	GetProfile().GetLiveOpsData().SetInt(TEXT("ParticipateInTournament"), 0);
	if (Place == 0 && GameInstance->GetControllerProfileInfo())
		GameInstance->GetControllerProfileInfo()->AddTournamentWin();
	if (LiveOps && Place < LiveOps->GetTaskParamInt(ELiveOpsTaskKind::TournamentTopGun))
		Deeds::Tell(GameInstance.Get(), EDeed::TournamentPlaceReached);
}

void UPG2ControllerTournaments::Count(EGameEvent GameEvent, const TArray<FGameEventParam>& Parameters) const
{
	if (UPG2ControllerGameEvents* Events = GameInstance->GetControllerGameEvents())
		Events->RegisterEventOccurrence(GameEvent, Parameters);
}

FString UPG2ControllerTournaments::GetNamedText(const FString& Key) const
{
	return GameInstance->GetControllerOnlineSettings()->GetGlossetText(TEXT("TOURNAMENTS"), Key);
}

FString UPG2ControllerTournaments::GetScreenName(const FPG2Tournament& Tournament) const
{
	return GameInstance->GetControllerOnlineSettings()->GetGlossetText(
		TEXT("TOURNAMENTS"), ReadSettings(Tournament.ResId).TextName, TEXT("en"));
}

void UPG2ControllerTournaments::CountEnd(
	const FPG2Tournament& Tournament, int32 Score, int32 Place, int32 RewardTier) const
{
	UPG2ControllerGameEvents* Events = GameInstance->GetControllerGameEvents();
	const UPG2FighterProfile* Fighter = GetProfile().GetCurrentFighter();
	if (!Events || !Fighter)
		return;
	const auto Number = [](const TCHAR* Name, int32 Value)
	{ return FGameEventParam{.Name = Name, .StringValue = FString::FromInt(Value)}; };
	Count(EGameEvent::TournamentEnded,
		{Number(TEXT("Statistics"), GetStrengthSum(*Fighter)), Number(TEXT("Points"), Score),
			Number(TEXT("Place"), Place + 1),
			Number(TEXT("FightsNumber"), Events->SumCountsOfType(EGameEvent::TournamentFightEnded)),
			Number(TEXT("Level"), Fighter->GetLevel()), Number(TEXT("Group"), RewardTier),
			Number(TEXT("TournamentID"), Tournament.Id),
			{.Name = TEXT("TournamentName"), .StringValue = Tournament.Name},
			{.Name = TEXT("TournamentFormattedDate"), .StringValue = GetTimeText(Tournament.EndTime)},
			{.Name = TEXT("TournamentScreenName"), .StringValue = GetScreenName(Tournament)}});
	// The next tournament begins anew.
	Events->RemoveOccurrencesOfType(EGameEvent::TournamentFightEnded);
}

FString UPG2ControllerTournaments::GetTimeText(int64 Seconds)
{
	return FDateTime::FromUnixTimestamp(Seconds).ToString(TEXT("%a %d.%m"));
}

// --- What the server is asked, and what it says

template <typename Answer>
TFunction<void(bool, const TArray<Answer>&)> UPG2ControllerTournaments::Bind(
	void (UPG2ControllerTournaments::*Handler)(bool, const TArray<Answer>&))
{
	return
		[Weak = TWeakObjectPtr<UPG2ControllerTournaments>(this), Handler](bool bSuccess, const TArray<Answer>& Answers)
	{
		if (Weak.IsValid())
			(Weak.Get()->*Handler)(bSuccess, Answers);
	};
}

IPG2TournamentService::FOnStandings UPG2ControllerTournaments::BindForBoard(
	void (UPG2ControllerTournaments::*Handler)(bool, const TArray<FPG2Standing>&),
	void (UPG2ControllerTournaments::*AskAgain)())
{
	return [Weak = TWeakObjectPtr<UPG2ControllerTournaments>(this), Board = Joined->BoardId, Handler, AskAgain](
			   bool bSuccess, const TArray<FPG2Standing>& Found)
	{
		UPG2ControllerTournaments* Tournaments = Weak.Get();
		if (!Tournaments)
			return;
		if (Tournaments->Joined && Tournaments->Joined->BoardId == Board)
			(Tournaments->*Handler)(bSuccess, Found);
		else
			(Tournaments->*AskAgain)();
	};
}

void UPG2ControllerTournaments::RequestList()
{
	constexpr int64 ThreeDays = 259200;
	IPG2TournamentService* Server = IPG2TournamentService::Get();
	if (!Server)
		return;
	Server->ListTournaments(TEXT("LT"), Bind(&UPG2ControllerTournaments::OnListAnswer));
	Server->ListFutureTournaments(
		TEXT("FLT"), ServerTime::GetNow() + ThreeDays, Bind(&UPG2ControllerTournaments::OnFutureAnswer));
}

void UPG2ControllerTournaments::RequestPlayerTournaments()
{
	if (IPG2TournamentService* Server = IPG2TournamentService::Get())
		Server->ListPlayerTournaments(TEXT("GPT"), Bind(&UPG2ControllerTournaments::OnPlayerAnswer));
}

void UPG2ControllerTournaments::RequestStandings()
{
	IPG2TournamentService* Server = IPG2TournamentService::Get();
	if (!Server || !Joined)
		return;
	// Who is far behind wants to see who is near him.
	const bool bFarBehind = PlayerData && PlayerData->Position >= StandingsCount;
	Server->RequestStandings(TEXT("LBGT"),
		bFarBehind ? FPG2StandingsQuery::Around(Joined->BoardId, StandingsCount)
				   : FPG2StandingsQuery::Top(Joined->BoardId, StandingsCount),
		BindForBoard(&UPG2ControllerTournaments::OnStandingsAnswer, &UPG2ControllerTournaments::RequestStandings));
}

void UPG2ControllerTournaments::RequestPlayerData()
{
	IPG2TournamentService* Server = IPG2TournamentService::Get();
	if (Server && Joined)
		Server->RequestStandings(TEXT("GP"), FPG2StandingsQuery::OfPlayer(Joined->BoardId),
			BindForBoard(
				&UPG2ControllerTournaments::OnPlayerDataAnswer, &UPG2ControllerTournaments::RequestPlayerData));
}

void UPG2ControllerTournaments::AskAgainLater(FRetryPause& Pause)
{
	const int64 Now = ServerTime::GetNow();
	Pause.OnFailure(Now);
	GameInstance->GetTimerManager().SetTimer(
		RetryTimer, this, &UPG2ControllerTournaments::OnCheckedIn, static_cast<float>(Pause.GetSecondsLeft(Now)));
}

void UPG2ControllerTournaments::OnListAnswer(bool bSuccess, const TArray<FPG2Tournament>& Found)
{
	if (bSuccess)
	{
		Tournaments = Found;
		Tournaments.RemoveAll([this](const FPG2Tournament& Tournament) { return !IsUsable(Tournament); });
		if (const FPG2Tournament* Active = FindActiveTournament(ETournamentRequestStrategy::ETRS_GetOnly))
		{
			Settings = ReadSettings(Active->ResId);
			SchedulePushes();
		}
		ListPause.OnSuccess();
	}
	else
	{
		AskAgainLater(ListPause);
	}
	OnTournamentList.Broadcast(bSuccess);
}

void UPG2ControllerTournaments::OnFutureAnswer(bool bSuccess, const TArray<FPG2Tournament>& Found)
{
	// Until it is known, the one that was known before still begins.
	if (!bSuccess)
		return AskAgainLater(FuturePause);
	FuturePause.OnSuccess();
	const FPG2Tournament* Next = nullptr;
	for (const FPG2Tournament& Tournament : Found)
	{
		const bool bComes = IsUsable(Tournament) && Tournament.StartTime > ServerTime::GetNow();
		if (bComes && (!Next || Tournament.StartTime < Next->StartTime))
			Next = &Tournament;
	}
	GameInstance->GetTimerManager().ClearTimer(StartTimer);
	if (!Next)
		return;
	const int64 Seconds = Next->StartTime - ServerTime::GetNow();
	const FTournamentSettings Coming = ReadSettings(Next->ResId);
	Notify(TEXT("PushTournamentStart"), Coming.PushStartEnabled, Coming.TextPushStart, Seconds);
	// On the server's clock it may be a moment earlier.
	constexpr int64 Moment = 3;
	GameInstance->GetTimerManager().SetTimer(
		StartTimer, this, &UPG2ControllerTournaments::RequestList, static_cast<float>(Seconds + Moment));
}

void UPG2ControllerTournaments::OnPlayerAnswer(bool bSuccess, const TArray<FPG2Tournament>& Found)
{
	if (bSuccess)
	{
		const int32 BoardBefore = Joined ? Joined->BoardId : INDEX_NONE;
		Joined.Reset();
		bool bAny = false;
		for (const FPG2Tournament& Tournament : Found)
		{
			if (!IsUsable(Tournament))
				continue;
			bAny = true;
			if (Tournament.IsRoomOpen(ServerTime::GetNow()))
				Joined = Tournament;
		}
		// The next tournament begins with a place and rivals of its own.
		if (Joined && Joined->BoardId != BoardBefore)
		{
			PlayerData.Reset();
			Standings.Empty();
		}
		// There is nothing old that could be told to a young account.
		if (!bAny && GetProfile().IsAccountDateCheckActive(AccountKind))
		{
			GetProfile().SetAccountDateDone(AccountKind, true);
			GetProfile().Save();
		}
		ReadConfig(*GameInstance->GetControllerOnlineSettings());
		RequestPlayerData();
		SendOwedPoints();
		PlayerPause.OnSuccess();
	}
	else
	{
		AskAgainLater(PlayerPause);
	}
	OnPlayerTournaments.Broadcast(bSuccess);
}

void UPG2ControllerTournaments::OnJoinAnswer(bool bSuccess, const TArray<FPG2Tournament>& Found)
{
	if (bSuccess && !Found.IsEmpty())
	{
		Joined = Found[0];
		Standings.Empty();
		PlayerData.Reset();
		GetProfile().SetHasJoinedTournament(true);
		GetProfile().Save();
		const UPG2FighterProfile& Fighter = *GetProfile().GetCurrentFighter();
		Count(EGameEvent::TournamentJoined,
			{{.Name = TEXT("Statistics"), .StringValue = FString::FromInt(GetStrengthSum(Fighter))},
				{.Name = TEXT("Level"), .StringValue = FString::FromInt(Fighter.GetLevel())}});
		SchedulePushes();
		RequestPlayerTournaments();
	}
	OnTournamentJoined.Broadcast(bSuccess);
}

void UPG2ControllerTournaments::OnStandingsAnswer(bool bSuccess, const TArray<FPG2Standing>& Found)
{
	if (bSuccess)
	{
		Standings = Found;
		StandingsTime = FPlatformTime::Seconds();
		for (const FPG2Standing& Standing : Found)
		{
			if (Standing.AccountId == GetProfile().GetAccountId())
				PlayerData = Standing;
		}
	}
	OnLeaderboard.Broadcast(bSuccess);
}

void UPG2ControllerTournaments::OnPlayerDataAnswer(bool bSuccess, const TArray<FPG2Standing>& Found)
{
	if (bSuccess && !Found.IsEmpty())
	{
		PlayerData = Found[0];
		// His place has changed, and with it those of others. Until somebody wants to see them, the old ones will do.
		StandingsTime = std::numeric_limits<double>::lowest();
	}
	OnPlayerData.Broadcast(bSuccess);
}

// --- Notifications

void UPG2ControllerTournaments::SchedulePushes() const
{
	const FPG2Tournament* Active = FindActiveTournament();
	if (!Active)
		return;
	const int64 Left = GetTournamentSecondsLeft();
	const int64 ToClaim = Active->RewardExpirationDate - ServerTime::GetNow();
	Notify(TEXT("PushTournamentEnd"), Settings.PushEndEnabled, Settings.TextPushEndClaim1, Left);
	Notify(TEXT("PushTournamentReminder"), Settings.PushRemindEnabled, Settings.TextPushReminder,
		Left - Settings.TimePushReminder);
	// One for the last prize still counts, and only who takes part will have another.
	if (IsRewardWaiting())
		return;
	Notify(TEXT("PushTournamentReclaimReminder"), Settings.PushRemindEnabled && Joined, Settings.TextPushEndClaim2,
		ToClaim - Settings.TimePushEndClaim2);
}

/** Takes back the one of that name, also when there will be no other. */
void UPG2ControllerTournaments::Notify(const TCHAR* Name, bool bEnabled, const FString& TextKey, int64 Seconds) const
{
	UPG2ControllerPushNotifications* Reminders = GameInstance->GetControllerPushNotifications();
	if (!Reminders)
		return;
	Reminders->Cancel(Name);
	if (bEnabled && Seconds > 0 && !TextKey.IsEmpty())
		Reminders->ScheduleWithPayload(
			Name, GetNamedText(TextKey), {{TEXT("GlossetId"), TextKey}}, static_cast<int32>(Seconds));
}
