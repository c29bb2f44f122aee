#include "Online/PG2ControllerOnlineFight.h"

#include "Career/PG2ControllerCareer.h"
#include "Career/PG2NewCareer.h"
#include "Events/EventFights.h"
#include "Events/EventRewards.h"
#include "Game/PG2GameInstance.h"
#include "Online/OnlineFightConfig.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2ProfilesManager.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Server/PG2ControllerServer.h"
#include "Shared/PG2Utils.h"
#include "Shared/ServerTime.h"
#include "World/PlayerController.h"

namespace
{
using namespace OnlineFightConfig;
constexpr int32 SecondsPerMinute = 60;
}

void UPG2ControllerOnlineFight::Init(UPG2GameInstance* InGameInstance)
{
	IPG2Controller::Init(InGameInstance);
	CareerController = GameInstance->GetControllerCareer();
	Boards.Init(*GameInstance);
	GameInstance->GetControllerServer()->OnConnectionChanged.AddUObject(
		this, &UPG2ControllerOnlineFight::OnConnectionChanged);
	GameInstance->GetControllerServer()->OnServerBlocked.AddWeakLambda(this,
		[this](EServerBlock, const FString&)
		{
			// Whoever stands still until the line is back would do so for the whole maintenance.
			const APlayerController* Boxer = GameInstance->GetFirstLocalPlayerController();
			if (Boxer && Boxer->IsPaused())
				OnConnectionChanged(false, true);
		});
	GameInstance->GetProfilesManager()->OnPlayerProfileChangedDelegate.AddUniqueDynamic(
		this, &UPG2ControllerOnlineFight::OnProfileCompared);
	GameInstance->OnApplicationWillDeactivate.AddUObject(this, &UPG2ControllerOnlineFight::OnDeactivated);
	GameInstance->OnApplicationHasReactivated.AddUObject(this, &UPG2ControllerOnlineFight::OnReactivated);
}

void UPG2ControllerOnlineFight::OnProfileCompared(bool, bool bSuccess)
{
	if (!bSuccess)
		return;
	const int32 Before = std::exchange(AccountId, GetProfile().GetAccountId());
	if (Before == 0 || Before == AccountId)
		return;
	CancelOpponentSearch();
	Boards.BeginAnew();
	Player = BeforeFight = {};
	if (Phase == EPhase::OpponentMet)
		Phase = EPhase::None;
}

void UPG2ControllerOnlineFight::ReadConfig(const UPG2ControllerOnlineSettings& Settings)
{
	MatchmakingRange = Settings.GetInt(TEXT("MatchmakingRange"), Section, 10);
	bMatchmakingWithRegionalPlayers = Settings.GetBool(TEXT("MatchmakingWithRegionalPlayers"), Section);
	UnlockInStage = Settings.GetInt(TEXT("UnlockInStage"), Section, 4);
	GlobalRewards = ReadRewards(TEXT("GlobalReward"));
	RegionalRewards.Empty();
	for (int32 Region = 0; Region <= GameInstance->GetControllerCareer()->GetChapterCount(); ++Region)
		RegionalRewards.Add(ReadRewards(FString::Printf(TEXT("Regional%dReward"), Region + 1)));
}

void UPG2ControllerOnlineFight::Tick(float DeltaTime)
{
	Boards.Tick(DeltaTime);
}

const UPG2ControllerOnlineSettings& UPG2ControllerOnlineFight::GetSettings() const
{
	return *GameInstance->GetControllerOnlineSettings();
}

UPG2PlayerProfile& UPG2ControllerOnlineFight::GetProfile() const
{
	return *GameInstance->GetPlayerProfile();
}

bool UPG2ControllerOnlineFight::IsFeatureEnabled() const
{
	return GetSettings().GetBool(TEXT("FeatureEnabled"), Section);
}

bool UPG2ControllerOnlineFight::IsUnlocked() const
{
	UPG2NewCareer& Career = *CareerController->GetNewCareerManager();
	return Career.GetCareerProgress() >= UnlockInStage || Career.IsCareerNightUnlocked();
}

bool UPG2ControllerOnlineFight::IsAvailable() const
{
	return IsFeatureEnabled() && GameInstance->GetControllerServer()->IsCheckedIn() && IsUnlocked();
}

// --- Rankings

bool UPG2ControllerOnlineFight::IsRankingUpdating() const
{
	return Boards.IsUpdating(EOnlineFightBoard::Global) || Boards.IsUpdating(EOnlineFightBoard::Regional);
}

int32 UPG2ControllerOnlineFight::GetLast(EOnlineFightBoard Board, const TCHAR* Value, int32 Default) const
{
	return GetProfile().GetOnlineFightData().GetInt(TEXT("Last") + FOnlineFightBoards::GetKey(Board, Value), Default);
}

void UPG2ControllerOnlineFight::SetLastPosition(EOnlineFightBoard Board, int32 Position, int32 Score)
{
	FKeyedRecord& Record = GetProfile().GetOnlineFightData();
	Record.SetInt(TEXT("Last") + FOnlineFightBoards::GetKey(Board, TEXT("Pos")), Position);
	Record.SetInt(TEXT("Last") + FOnlineFightBoards::GetKey(Board, TEXT("Score")), Score);
	GetProfile().Save();

	const auto Place = Board == EOnlineFightBoard::Global ? &FOnlineFightPlayerScoreInfo::Global
														  : &FOnlineFightPlayerScoreInfo::Regional;
	const FRankingPlace Now{Score, Position};
	if (IsBeingRanked() || (Player.*Place).Position < 0 || Player.*Place == Now)
		return;
	// Others have moved him, or he is in the next ranking: what his last fight has changed is history.
	Player.*Place = BeforeFight.*Place = Now;
}

int32 UPG2ControllerOnlineFight::GetCount(const TCHAR* Result) const
{
	return GetProfile().GetOnlineFightData().GetInt(Result);
}

void UPG2ControllerOnlineFight::AddCount(const TCHAR* Result, int32 Change)
{
	GetProfile().GetOnlineFightData().SetInt(Result, FMath::Max(GetCount(Result) + Change, 0));
	GetProfile().Save();
}

int32 UPG2ControllerOnlineFight::GetForRegion(const TCHAR* Key, const TCHAR* Default) const
{
	const TArray<int32> Numbers = GetSettings().GetIntArray(Key, Section, Default);
	return Numbers.IsEmpty() ? 0 : Numbers[FMath::Clamp(GetRegionalBoardIndex(), 0, Numbers.Num() - 1)];
}

int32 UPG2ControllerOnlineFight::GetStartingRankingPoints() const
{
	return GetForRegion(TEXT("StartingRankingPoints"), StartingPoints);
}

int32 UPG2ControllerOnlineFight::GetFightBaseCoins() const
{
	return GetForRegion(TEXT("FightBaseCoinsRewards"), TEXT("250,300,350,400,450,500"));
}

FString UPG2ControllerOnlineFight::GetRankingName(int32 BoardIndex) const
{
	static const TCHAR* const Regions[] = {TEXT("SOUTH_AMERICAN"), TEXT("AUSTRALIAN"), TEXT("ASIAN"), TEXT("EUROPEAN"),
		TEXT("NORTH_AMERICAN"), TEXT("INTERCONTINENTAL")};
	const TCHAR* const Texts = TEXT("ONLINE_FIGHTS_DYNAMIC");
	const bool bKnown = BoardIndex >= 0 && BoardIndex < static_cast<int32>(std::size(Regions));
	return GetSettings()
		.GetGlossetText(Texts, TEXT("REGIONAL_RANKING_NAME"))
		.Replace(TEXT("<NAME>"), *(bKnown ? GetSettings().GetGlossetText(Texts, Regions[BoardIndex]) : FString()));
}

TArray<UPG2ControllerOnlineFight::FRewardRow> UPG2ControllerOnlineFight::ReadRewards(const FString& Prefix) const
{
	constexpr int32 MostRows = 50;
	TArray<FRewardRow> Rows;
	for (int32 Number = 1; Number <= MostRows; ++Number)
	{
		const TArray<FString> Pieces = GetSettings().GetStringArray(Prefix + FString::FromInt(Number), Section);
		if (Pieces.Num() < 3)
			break;
		Rows.Add({FCString::Atoi(*Pieces[0]), FCString::Atoi(*Pieces[1]), Pieces[2]});
	}
	return Rows;
}

FString UPG2ControllerOnlineFight::GetRankingReward(EOnlineFightBoard Board, int32 BoardIndex, int32 Position) const
{
	const TArray<FRewardRow>& Rows = Board == EOnlineFightBoard::Global
		? GlobalRewards
		: RegionalRewards[FMath::Clamp(BoardIndex, 0, RegionalRewards.Num() - 1)];
	const FRewardRow* Found = Rows.FindByPredicate(
		[Position](const FRewardRow& Row) { return Row.First - 1 <= Position && Position < Row.Second; });
	return Found ? Found->Reward : FString();
}

TOptional<FOnlineFightBoards::FResult> UPG2ControllerOnlineFight::GetUnclaimedResult() const
{
	for (const EOnlineFightBoard Board : OnlineFightBoardKinds)
	{
		if (const TOptional<FOnlineFightBoards::FResult> Result = Boards.GetResult(Board))
			return Result;
	}
	return {};
}

void UPG2ControllerOnlineFight::ClaimRankingReward(const FOnlineFightBoards::FResult& Result)
{
	// Taken already: by a tap too many, or because the next one has ended.
	const TOptional<FOnlineFightBoards::FResult> Unclaimed = Boards.GetResult(Result.Board);
	if (!Unclaimed || Unclaimed->EndTime != Result.EndTime)
		return;
	const FString Reward = GetRankingReward(Result.Board, Result.BoardIndex, Result.Position);
	if (!Reward.IsEmpty())
		GrantEventReward(*GameInstance, Reward, TEXT("OnlineFightRankingEnd"));
	UpdateBestPosition(Result.Position + 1);
	Boards.ForgetResult(Result.Board);
	GetProfile().Save();

	FPG2EventParameters Parameters;
	Parameters.Texts.Add(TEXT("rankingType"), FOnlineFightBoards::GetKey(Result.Board, TEXT("")));
	Parameters.Integers.Add(TEXT("regionalRankingId"), Result.BoardIndex);
	Parameters.Integers.Add(TEXT("position"), Result.Position + 1);
	Parameters.Integers.Add(TEXT("score"), Result.Score);
	Parameters.Texts.Add(TEXT("reward"), Reward);
	Report(TEXT("onlineFight_claimReward"), Parameters);
}

void UPG2ControllerOnlineFight::UpdateBestPosition(int32 Position)
{
	const TCHAR* const BestPlace = TEXT("OFBP");
	FKeyedRecord& Records = GetProfile().GetFightStatsData();
	const int32 Best = Records.GetInt(BestPlace);
	if (Position >= 1 && (Best <= 0 || Position < Best))
		Records.SetInt(BestPlace, Position);
}

// --- What a video brings

FString UPG2ControllerOnlineFight::GetVideoReward()
{
	FKeyedRecord& Record = GetProfile().GetOnlineFightData();
	const FString Drawn = Record.Get(TEXT("RVReward"));
	if (!Drawn.IsEmpty())
		return Drawn;
	const TArray<FString> Rewards = GetSettings().GetStringArray(TEXT("RVRewards"), Section);
	TArray<float> Weights = GetSettings().GetFloatArray(TEXT("RVRewardsWeight"), Section);
	Weights.SetNum(Rewards.Num());
	const int32 Index = PG2Utils::PickWeightedIndex(Weights);
	if (!Rewards.IsValidIndex(Index))
		return FString();
	Record.Set(TEXT("RVReward"), Rewards[Index]);
	return Rewards[Index];
}

int32 UPG2ControllerOnlineFight::GetVideoCooldown() const
{
	const int64 Now = GameInstance->GetControllerServer()->GetServerTimestamp();
	const int32 Start = GetCount(TEXT("RVTimestamp")), End = GetCount(TEXT("RVCooldownResetTime"));
	return ServerTime::IsAhead(End, End - Start, Now) ? FMath::Max(static_cast<int32>(End - Now), 0) : 0;
}

void UPG2ControllerOnlineFight::GrantVideoReward()
{
	FKeyedRecord& Record = GetProfile().GetOnlineFightData();
	GrantEventReward(*GameInstance, GetVideoReward(), TEXT("OnlineFightRV"));
	Record.Remove(TEXT("RVReward"));

	const int32 Now = static_cast<int32>(GameInstance->GetControllerServer()->GetServerTimestamp());
	const int32 Watched = GetCount(TEXT("RVAdsWatched")) + 1;
	const bool bEnough = Watched >= GetSettings().GetInt(TEXT("RVMaxAds"), Section);
	const int32 Minutes = bEnough ? GetSettings().GetInt(TEXT("RVMaxAdsCooldownTime"), Section, 1440)
								  : GetSettings().GetInt(TEXT("RVCooldownTime"), Section);
	Record.SetInt(TEXT("RVAdsWatched"), bEnough ? 0 : Watched);
	Record.SetInt(TEXT("RVTimestamp"), Now);
	Record.SetInt(TEXT("RVCooldownResetTime"), Now + SecondsPerMinute * Minutes);
	GetProfile().Save();
}
