#include "Events/PG2ControllerStarChampionship.h"

#include "Events/EventRewards.h"
#include "Events/PG2ControllerStarChampionshipMaster.h"
#include "Shared/ServerTime.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "Profile/PlayerPurse.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/PG2Utils.h"

namespace
{
const TCHAR* const CommonSection = TEXT("StarChampionship");
const TCHAR* const TournamentType = TEXT("StarChampionship");
const TCHAR* const UsualReward = TEXT("COINS 100");
constexpr int32 MostRewards = 30;
constexpr int32 AccountKind = 3;
}

void UPG2ControllerStarChampionship::SetChampionshipClass(EStarChampionshipClass NewClass)
{
	if (Class != EStarChampionshipClass::ESCC_NONE || NewClass == EStarChampionshipClass::ESCC_NONE)
		return;
	Class = NewClass;
	ReadConfig(GetSettings());
	LoadState();
}

const TCHAR* UPG2ControllerStarChampionship::GetClassName(EStarChampionshipClass Class)
{
	static const TCHAR* const Names[] = {TEXT("Open"), TEXT("HeavyWeight"), TEXT("Boxer"), TEXT("Unknown")};
	return Names[static_cast<int32>(Class)];
}

UPG2ControllerStarChampionshipMaster& UPG2ControllerStarChampionship::GetMaster() const
{
	return *GameInstance->GetControllerStarChampionshipMaster();
}

UPG2PlayerProfile& UPG2ControllerStarChampionship::GetProfile() const
{
	return *GameInstance->GetPlayerProfile();
}

const UPG2ControllerOnlineSettings& UPG2ControllerStarChampionship::GetSettings() const
{
	return *GameInstance->GetControllerOnlineSettings();
}

void UPG2ControllerStarChampionship::ReadConfig(const UPG2ControllerOnlineSettings& Settings)
{
	if (Class == EStarChampionshipClass::ESCC_NONE)
		return;
	const TCHAR* const Section = UPG2ControllerStarChampionshipMaster::GetClassSection(Class);
	AvailableBoxers = Settings.GetStringArray(TEXT("AvailableBoxers"), Section);
	RoundRewards = Settings.GetStringArray(TEXT("RoundRewards"), Section, UsualReward);
	TournamentRewards.Empty();
	for (int32 Number = 1; Number <= MostRewards; ++Number)
	{
		const FString Key = TEXT("TournamentReward_") + FString::FromInt(Number);
		const FString Rewards = Settings.GetStringFromList(Key, Section, 2);
		if (Rewards.IsEmpty())
			break;
		TournamentRewards.Add(
			{Rewards, Settings.GetIntFromList(Key, Section, 0), Settings.GetIntFromList(Key, Section, 1)});
	}
}

bool UPG2ControllerStarChampionship::IsAvailable() const
{
	const bool bTooYoung =
		GetProfile().IsAccountDateCheckActive(AccountKind) && !GetProfile().IsAccountOlderThanMessages();
	return GetMaster().IsEnabled() && Class != EStarChampionshipClass::ESCC_NONE && !bTooYoung;
}

// --- The saved state

void UPG2ControllerStarChampionship::LoadState()
{
	State = FStarChampionshipState::FromText(
		GetProfile().GetChampionshipText(static_cast<int32>(Class)), static_cast<int32>(Class));
	bLoaded = true;
}

void UPG2ControllerStarChampionship::BuildStateJson(bool bUpload)
{
	State.LastSaveTime = ServerTime::GetNow();
	GetProfile().SetChampionshipText(static_cast<int32>(Class), State.ToText());
	GetProfile().Save(bUpload);
}

// --- Days and rewards

int32 UPG2ControllerStarChampionship::GetToday() const
{
	return GetMaster().GetToday(ServerTime::GetNow());
}

int32 UPG2ControllerStarChampionship::GetJoinDay() const
{
	return PG2Utils::GetWeekDayFromUnixTime(State.JoinTime);
}

int32 UPG2ControllerStarChampionship::GetCurrentDayIndex() const
{
	constexpr int32 Week = 7;
	if (State.JoinTime <= 0)
		return 0;
	const int32 Days = CountDays(GetJoinDay(), GetToday());
	// Who joined on the first day sees the last one on the same weekday.
	return Days == 0 && ServerTime::GetNow() / SecondsPerDay - State.JoinTime / SecondsPerDay >= Week ? Week : Days;
}

bool UPG2ControllerStarChampionship::IsLastRound() const
{
	const int32 Day = GetCurrentDayIndex();
	return Day == LastRound || (Day > 0 && (GetEndTime() - 1) / SecondsPerDay <= ServerTime::GetNow() / SecondsPerDay);
}

int32 UPG2ControllerStarChampionship::GetQualifyingPlaces() const
{
	const TArray<int32>& Places = GetMaster().GetQualifyingPlayersForDay();
	const int32 Day = GetCurrentDayIndex();
	return Places.IsValidIndex(Day - 1) ? Places[Day - 1] : -1;
}

bool UPG2ControllerStarChampionship::IsQualified(int32 Rank, int32 Participants, int32 DayIndex) const
{
	constexpr int32 UsualPlaces = 1000;
	const TArray<int32>& Places = GetMaster().GetQualifyingPlayersForDay();
	if (DayIndex <= 0)
		return Rank < Participants;
	return Rank < (Places.IsEmpty() ? UsualPlaces : Places[FMath::Min(DayIndex, Places.Num()) - 1]);
}

FString UPG2ControllerStarChampionship::GetRoundReward(int32 JoinDay, int32 Day) const
{
	const int32 Round = CountDays(JoinDay, Day);
	if (RoundRewards.IsEmpty())
		return UsualReward;
	return Round > 0 && Round <= RoundRewards.Num() ? RoundRewards[Round - 1] : RoundRewards.Last();
}

FString UPG2ControllerStarChampionship::GetNextRoundReward() const
{
	return GetRoundReward(GetJoinDay(), GetJoinDay() + FMath::Max(GetCurrentDayIndex(), 1));
}

bool UPG2ControllerStarChampionship::HasRewardsToClaim() const
{
	return State.LastTournamentPosition > 0 || !State.DayRewardToClaim.IsEmpty();
}

TArray<FString> UPG2ControllerStarChampionship::ClaimDayReward()
{
	TArray<FString> Rewards = PG2Utils::SplitString(State.DayRewardToClaim, TEXT("|"), true, true);
	if (Rewards.IsEmpty())
		return Rewards;
	State.DayRewardToClaim.Empty();
	GiveRewards(Rewards, State.LastQualifiedRoundNumber);
	// He may have been out by the time he took them.
	if (State.bBlocked)
		ExchangeUselessTokens();
	return Rewards;
}

TArray<FString> UPG2ControllerStarChampionship::ClaimTournamentRewards()
{
	if (State.LastTournamentPosition < 1)
		return {};
	TArray<FString> Rewards = GetTournamentRewards(State.LastTournamentPosition);
	State.LastTournamentPosition = 0;
	GiveRewards(Rewards, LastRound);
	// Those of the next championship can still be spent.
	if (State.JoinTime <= State.LastTournamentEndTime)
		ExchangeUselessTokens();
	return Rewards;
}

void UPG2ControllerStarChampionship::GiveRewards(TArray<FString>& Rewards, int32 Round)
{
	for (FString& Reward : Rewards)
	{
		Reward = ChooseReward(*GameInstance, Reward);
		GrantEventReward(*GameInstance, Reward, TEXT("StarChampionshipRound ") + FString::FromInt(Round));
	}
	BuildStateJson(true);
}

TArray<FString> UPG2ControllerStarChampionship::GetTournamentRewards(int32 Place) const
{
	for (const FPG2StarChampionshipTournamentReward& Reward : TournamentRewards)
	{
		if (Place == Reward.PlaceFrom || Place == Reward.PlaceTo
			|| (Place > Reward.PlaceFrom && Place < Reward.PlaceTo))
			return PG2Utils::SplitString(Reward.Rewards, TEXT("|"), true, true);
	}
	return {UsualReward};
}

// --- The championship

bool UPG2ControllerStarChampionship::IsStarChampionship(const FPG2Tournament& Tournament)
{
	return Tournament.TournamentType == TournamentType;
}

bool UPG2ControllerStarChampionship::IsOfOtherClass(const FPG2Tournament& Tournament) const
{
	const FString Own = FString(GetClassName(Class)) + TEXT("Class");
	return !Tournament.TournamentClass.IsEmpty() && !Tournament.TournamentClass.Contains(Own);
}

void UPG2ControllerStarChampionship::RequestTournaments()
{
	// An account that may still be in an older championship is asked for, too: only the answer can open this one.
	if (!IPG2TournamentService::Get() || !GetMaster().IsEnabled())
		return;
	IPG2TournamentService::Get()->ListTournaments(TEXT("SC_LT"), Bind(&UPG2ControllerStarChampionship::OnTournaments));
	RequestPlayerTournaments();
}

void UPG2ControllerStarChampionship::AskAgainLater(FRetryPause& Pause, FTimerHandle& Timer, FRequest Request)
{
	const int64 Now = ServerTime::GetNow();
	Pause.OnFailure(Now);
	GameInstance->GetTimerManager().SetTimer(Timer, this, Request, static_cast<float>(Pause.GetSecondsLeft(Now)));
}

void UPG2ControllerStarChampionship::OnTournaments(bool bSuccess, const TArray<FPG2Tournament>& Found)
{
	if (bSuccess)
	{
		Tournaments = Found;
		Tournaments.RemoveAll([](const FPG2Tournament& Tournament) { return !IsStarChampionship(Tournament); });
		ListPause.OnSuccess();
		// The next one begins, perhaps some days later, and nobody tells of it.
		constexpr int64 Moment = 20, TenMinutes = 600;
		const FPG2Tournament* Active = GetActiveTournament();
		FTimerManager& Timers = GameInstance->GetTimerManager();
		if (Active || !Timers.IsTimerActive(ListTimer))
			Timers.SetTimer(ListTimer, this, &UPG2ControllerStarChampionship::RequestTournaments,
				static_cast<float>(Active ? Active->EndTime - ServerTime::GetNow() + Moment : TenMinutes));
	}
	else
	{
		AskAgainLater(ListPause, ListTimer, &UPG2ControllerStarChampionship::RequestTournaments);
	}
	GetMaster().ChampionshipDataEvent.Broadcast(Class, bSuccess);
}

const FPG2Tournament* UPG2ControllerStarChampionship::GetActiveTournament() const
{
	const int32 Id = GetMaster().GetTournamentIdForClass(Class);
	const int64 Now = ServerTime::GetNow();
	return Tournaments.FindByPredicate(
		[Id, Now](const FPG2Tournament& Tournament) { return Tournament.Id == Id && Tournament.EndTime > Now; });
}

bool UPG2ControllerStarChampionship::HasJoined() const
{
	if (!PlayerTournament || ServerTime::GetNow() > PlayerTournament->GetRoomEnd())
		return false;
	// A new profile of an old account knows nothing of the boxer that was entered. It may enter another one.
	return State.JoinTime > 0 && (GetMaster().DoesJoinOnStartDay() || State.JoinTime >= PlayerTournament->StartTime);
}

bool UPG2ControllerStarChampionship::Join(int32 TournamentId, bool bForce)
{
	if (!bForce && HasJoined())
		return true;
	ScoreBeforeJoining = PlayerTournament && PlayerTournament->IsRoomOpen(ServerTime::GetNow()) ? OwnStanding.Score : 0;
	PlayerTournament.Reset();
	Leaderboard.Empty();
	OwnStanding = {};
	const FPG2Tournament* Active = GetActiveTournament();
	if (!Active)
		RequestTournaments();
	if (!Active || Active->Id != TournamentId || !IPG2TournamentService::Get())
		return false;
	const int32 League = Active->Leagues.IsEmpty() ? 0 : Active->Leagues[0].Id;
	bJoining = true;
	IPG2TournamentService::Get()->JoinTournament(
		TEXT("SC_JT"), TournamentId, League, Bind(&UPG2ControllerStarChampionship::OnJoined));
	return true;
}

bool UPG2ControllerStarChampionship::JoinWith(const FStarChampionshipBoxer& Boxer)
{
	const int32 Id = GetMaster().GetTournamentIdForClass(Class);
	SetBoxer(Boxer);
	BuildStateJson(false);
	FPG2EventParameters Parameters;
	Parameters.Texts.Add(TEXT("class"), GetClassName(Class));
	Parameters.Texts.Add(TEXT("boxer"), Boxer.Name);
	Parameters.Texts.Add(TEXT("boxerStats"), State.GetStatsText());
	GetMaster().OnReport.Broadcast(TEXT("starChampionship.boxerChosen"), Parameters);
	return Join(Id, true);
}

void UPG2ControllerStarChampionship::OnJoined(bool bSuccess, const TArray<FPG2Tournament>& Joined)
{
	bJoining = false;
	if (bSuccess && !Joined.IsEmpty())
	{
		PlayerTournament = Joined[0];
		ClaimDayReward();
		const int32 Tokens = GetSettings().GetInt(TEXT("StartTokens"), CommonSection);
		if (Tokens > 0)
			GetPlayerPurse(*GameInstance)
				.AddCurrency(Tokens, ECurrencyType::ECT_StarChampionshipToken, true, TEXT("StarChampionshipRound0"));

		// Only the boxer comes along into a new championship.
		FStarChampionshipState Fresh;
		Fresh.Boxer = State.Boxer;
		for (int32 Stat = 0; Stat < FStarChampionshipState::StatCount; ++Stat)
		{
			Fresh.Stats[Stat] = State.Stats[Stat];
			Fresh.StatUpgrades.Add(Stat).Reset();
		}
		Fresh.Upgrades.Reset();
		Fresh.LastTournamentEndTime = State.LastTournamentEndTime;
		Fresh.LastScoreSent = ScoreBeforeJoining;
		Fresh.TournamentId = PlayerTournament->Id;
		Fresh.JoinTime = ServerTime::GetNow();
		if (GetMaster().DoesJoinOnStartDay())
		{
			const int32 DaysBack =
				CountDays(GetMaster().GetStartDay(), PG2Utils::GetWeekDayFromUnixTime(Fresh.JoinTime));
			Fresh.JoinTime = (Fresh.JoinTime / SecondsPerDay - DaysBack) * SecondsPerDay + SecondsPerDay / 2;
		}
		Fresh.LastQualifiedDayPosition = 0;
		// The prize of the old one may have come a moment ago.
		Fresh.LastTournamentScore = FMath::Max(State.LastTournamentScore, 0);
		Fresh.LastTournamentPosition = FMath::Max(State.LastTournamentPosition, 0);
		State = Fresh;
		State.Day = GetJoinDay();
		SendScore();
		BuildStateJson(true);
	}
	RequestPlayerTournaments();
	GetMaster().ChampionshipDataEvent.Broadcast(Class, bSuccess);
}

void UPG2ControllerStarChampionship::FinishAccountCheck()
{
	if (!GetProfile().IsAccountDateCheckActive(AccountKind))
		return;
	GetProfile().SetAccountDateDone(AccountKind, true);
	GetProfile().Save();
}

void UPG2ControllerStarChampionship::OnTournamentEnds(const FPG2Tournament& Ended, int32 Score, int32 Place)
{
	const int64 EndTime = Ended.GetRoomEnd();
	const bool bSettled = EndTime > 0 && EndTime <= State.LastTournamentEndTime;
	const FStarChampionshipScore Final = FStarChampionshipScore::Decode(Score);
	if (Ended.TournamentClass.IsEmpty() || IsOfOtherClass(Ended) || !IsAvailable() || bSettled || !Final.bActive)
		return;
	// One that the player has never looked at is his all the same.
	ClaimTournamentRewards();
	// The day after the last round has no board any more, so that round is judged now.
	const int32 Round = CountDays(GetJoinDay(), Final.Day);
	if (IsOwn(Ended.Id, EndTime) && IsQualified(Place, MAX_int32, Round))
		PassRound(Round, Place);
	State.LastTournamentEndTime = EndTime;
	State.LastTournamentScore = Score;
	State.LastTournamentPosition = Place + 1;
	BuildStateJson(true);
	GetMaster().TournamentEndedEvent.Broadcast(Class, true);
}

bool UPG2ControllerStarChampionship::IsOwn(int32 TournamentId, int64 EndTime) const
{
	return State.TournamentId == TournamentId && State.JoinTime > 0 && State.JoinTime < EndTime && !State.bBlocked;
}

// --- The boxer

void UPG2ControllerStarChampionship::SetBoxer(const FStarChampionshipBoxer& Boxer)
{
	State.Boxer = Boxer.Name;
	for (int32 Stat = 0; Stat < FStarChampionshipState::StatCount; ++Stat)
		State.Stats[Stat] = Boxer.Stats[Stat];
}

void UPG2ControllerStarChampionship::SetBoxerStat(int32 Stat, int32 Value)
{
	if (Stat >= 0 && Stat < FStarChampionshipState::StatCount)
		State.Stats[Stat] = Value;
}

int32 UPG2ControllerStarChampionship::GetBoxerStat(int32 Stat) const
{
	return Stat >= 0 && Stat < FStarChampionshipState::StatCount ? State.Stats[Stat] : 0;
}

/** By day; null for what doesn't buy any. */
template <typename StateType>
static auto FindUpgradeCounter(StateType& State, bool bSeparate, ECurrencyType Payment, int32 Stat)
	-> decltype(&State.Upgrades.Coins)
{
	auto* Own = bSeparate ? State.StatUpgrades.Find(Stat) : nullptr;
	auto& Upgrades = Own ? *Own : State.Upgrades;
	switch (Payment)
	{
	case ECurrencyType::ECT_Coins:
		return &Upgrades.Coins;
	case ECurrencyType::ECT_Gems:
		return &Upgrades.Diamonds;
	case ECurrencyType::ECT_Ad:
		return &Upgrades.Videos;
	default:
		return nullptr;
	}
}

/** The settings may end it, for the whole championship or for one round. */
static bool IsFreeTokenOffered(const UPG2ControllerOnlineSettings& Settings, int32 Round)
{
	const FString Section = TEXT("StarChampionshipFreeToken");
	const FString RoundSection = Section + TEXT("Round") + FString::FromInt(Round);
	return Settings.GetBool(TEXT("Enabled"), Section, true) && Settings.GetBool(TEXT("Enabled"), RoundSection, true);
}

bool UPG2ControllerStarChampionship::CanBoxerImprove() const
{
	const bool bLastFought = State.Day == GetToday() && State.FightsPerformed >= GetMaster().GetFightsPerRound();
	return GetCurrentDayIndex() <= LastRound && !(IsLastRound() && bLastFought);
}

bool UPG2ControllerStarChampionship::TakeFreeTokenOffer()
{
	const int32 Today = static_cast<int32>(ServerTime::GetNow() / SecondsPerDay);
	if (!HasJoined() || IsBlocked() || IsLastRound() || GetProfile().GetStarChampionshipTokens() > 0
		|| State.LastFreeTokenDay == Today || !IsFreeTokenOffered(GetSettings(), FMath::Max(GetCurrentDayIndex(), 1)))
		return false;
	State.LastFreeTokenDay = Today;
	BuildStateJson(false);
	return true;
}

bool UPG2ControllerStarChampionship::CanUpgradeStat(ECurrencyType Payment, int32 Stat) const
{
	const TArray<int32>* Counter = FindUpgradeCounter(State, GetMaster().HasSeparateCounters(), Payment, Stat);
	const int32 Day = GetCurrentDayIndex();
	if (!Counter || !Counter->IsValidIndex(Day) || !CanBoxerImprove())
		return false;
	const TCHAR* const Key = Payment == ECurrencyType::ECT_Coins ? TEXT("StatUpgradeScAmount")
		: Payment == ECurrencyType::ECT_Gems					 ? TEXT("StatUpgradeHcAmount")
																 : TEXT("StatUpgradeRV");
	return (*Counter)[Day] < GetSettings().GetIntFromList(Key, CommonSection, Day);
}

void UPG2ControllerStarChampionship::ApplyStatUpgrade(int32 Stat, int32 Amount, ECurrencyType Payment)
{
	SetBoxerStat(Stat, GetBoxerStat(Stat) + Amount);
	TArray<int32>* Counter = FindUpgradeCounter(State, GetMaster().HasSeparateCounters(), Payment, Stat);
	if (Counter && Counter->IsValidIndex(GetCurrentDayIndex()))
		++(*Counter)[GetCurrentDayIndex()];
}
