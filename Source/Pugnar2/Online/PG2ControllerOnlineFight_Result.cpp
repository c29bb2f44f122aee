#include "Online/PG2ControllerOnlineFight.h"

#include "Career/PG2ControllerCareer.h"
#include "Core/Clock.h"
#include "Events/EventFights.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2SpecialMove.h"
#include "Online/OnlineFightConfig.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Server/PG2ControllerServer.h"
#include "World/PlayerController.h"

namespace
{
using namespace OnlineFightConfig;

void AddBoxer(FPG2EventParameters& Parameters, const FString& Prefix, const UPG2FighterProfile* Fighter)
{
	if (!Fighter)
		return;
	TArray<FString> Stats;
	for (int32 Stat = 0; Stat < TrainedStatCount; ++Stat)
		Stats.Add(FString::FromInt(Fighter->GetScaledStat(static_cast<EFighterStat>(Stat))));
	using ESlot = ECustomizableAppearanceType;
	Parameters.Texts.Add(Prefix + TEXT("Stats"), FString::Join(Stats, TEXT(",")));
	Parameters.Texts.Add(Prefix + TEXT("Gloves"), Fighter->GetEquippedItemUID(ESlot::ECAT_Gloves));
	Parameters.Texts.Add(Prefix + TEXT("Shorts"), Fighter->GetEquippedItemUID(ESlot::ECAT_Pants));
	Parameters.Texts.Add(Prefix + TEXT("Shoes"), Fighter->GetEquippedItemUID(ESlot::ECAT_Boots));
	Parameters.Texts.Add(Prefix + TEXT("Skin"), Fighter->GetEquippedItemUID(ESlot::ECAT_Body));
}
}

void UPG2ControllerOnlineFight::Report(const TCHAR* Name, const FPG2EventParameters& Parameters) const
{
	OnReport.Broadcast(Name, Parameters);
}

void UPG2ControllerOnlineFight::AddPlaces(FPG2EventParameters& Parameters) const
{
	const UPG2FighterProfile* Opponent = GameInstance->GetOpponentProfile()->GetCurrentFighter();
	Parameters.Integers.Add(TEXT("regionalRankingId"), GetRegionalBoardIndex());
	Parameters.Integers.Add(TEXT("playerRegionalPos"), Player.Regional.Position + 1);
	Parameters.Integers.Add(TEXT("playerRegionalScore"), Player.Regional.Score);
	Parameters.Integers.Add(TEXT("playerGlobalPos"), Player.Global.Position + 1);
	Parameters.Integers.Add(TEXT("playerGlobalScore"), Player.Global.Score);
	Parameters.Integers.Add(TEXT("oppRegionalPos"), Ghost.Regional.Position + 1);
	Parameters.Integers.Add(TEXT("oppRegionalScore"), Ghost.Regional.Score);
	Parameters.Integers.Add(TEXT("oppGlobalPos"), Ghost.Global.Position + 1);
	Parameters.Integers.Add(TEXT("oppGlobalScore"), Ghost.Global.Score);
	Parameters.Texts.Add(TEXT("oppName"), Opponent ? Opponent->GetName() : FString());
	Parameters.Integers.Add(TEXT("oppLevel"), Opponent ? Opponent->GetLevel() : 0);
}

bool UPG2ControllerOnlineFight::IsOnlineFightInProgress() const
{
	return EventFights::IsChosen(*GameInstance, ECareerEventType::CareerEventType_OnlineFight);
}

void UPG2ControllerOnlineFight::NotifyFightStarting()
{
	if (Phase != EPhase::OpponentMet)
		NotifyOpponentMet();
	Phase = EPhase::Running;
}

void UPG2ControllerOnlineFight::NotifyFightCalledOff()
{
	if (Phase != EPhase::OpponentMet)
		return;
	Phase = EPhase::None;
	AddPoints(0, TakeLossBack(), {});
}

void UPG2ControllerOnlineFight::NotifyOpponentMet()
{
	// A server that hasn't answered until now has had its time.
	SendEndReport();
	Phase = EPhase::OpponentMet;
	bNotCounted = false;
	SurrenderReason.Empty();
	InactiveSince = 0;
	BeforeFight = Player;

	FPG2EventParameters Parameters;
	AddPlaces(Parameters);
	AddBoxer(Parameters, TEXT("player"), GetProfile().GetCurrentFighter());
	AddBoxer(Parameters, TEXT("opp"), GameInstance->GetOpponentProfile()->GetCurrentFighter());
	Report(TEXT("onlineFight_startFight"), Parameters);

	BookLoss();
}

int32 UPG2ControllerOnlineFight::ComputePoints(bool bWin) const
{
	constexpr int32 DefaultBase = 50;
	constexpr int32 LeastForWin = 5;
	constexpr float Scale = 1000.0f;
	const int32 Base = GetSettings().GetIntFromList(
		bWin ? TEXT("ELOBaseScoreWin") : TEXT("ELOBaseScoreLose"), Section, GetRegionalBoardIndex(), DefaultBase);
	const auto GetStrength = [this](const auto& Boxer)
	{
		const FRankingPlace& Place = bMatchmakingWithRegionalPlayers ? Boxer.Regional : Boxer.Global;
		return FMath::Pow(10.0f, static_cast<float>(Place.Score) / Scale);
	};
	const float Own = GetStrength(Player);
	const float Expected = Own / (Own + GetStrength(Ghost));
	const int32 Points = FMath::Clamp(
		FMath::TruncToInt(((bWin ? 1.0f : 0.0f) - Expected) * static_cast<float>(Base)), -2 * Base, 2 * Base);
	return bWin ? FMath::Max(Points, LeastForWin) : Points;
}

void UPG2ControllerOnlineFight::BookLoss()
{
	const int32 Points = ComputePoints(false);
	AddCount(TEXT("Losses"), 1);
	Player.PendingLossPoints = -Points;
	LossRankings = GetRankings();
	AddPoints(Points, 0, {});
}

int32 UPG2ControllerOnlineFight::TakeLossBack()
{
	AddCount(TEXT("Losses"), -1);
	return std::exchange(Player.PendingLossPoints, 0);
}

void UPG2ControllerOnlineFight::FinishFight(EFightResult Result, const FSimpleDelegate& OnDone)
{
	bStandsStill = false;
	if (!IsFightRunning())
	{
		OnDone.ExecuteIfBound();
		return;
	}
	// The line may still be broken, and no way leads out of a ring that stands still.
	APlayerController* Boxer = GameInstance->GetFirstLocalPlayerController();
	if (Boxer && Boxer->IsPaused())
		Boxer->SetPause(false);
	if (bNotCounted)
	{
		Phase = EPhase::None;
		AddPoints(0, TakeLossBack(), {});
		OnDone.ExecuteIfBound();
		return;
	}
	Phase = EPhase::BeingRanked;
	const FSimpleDelegate OnRanked = FSimpleDelegate::CreateWeakLambda(this,
		[this, OnDone]
		{
			if (IsBeingRanked())
				Phase = EPhase::None;
			SendEndReport();
			OnDone.ExecuteIfBound();
		});
	const FSimpleDelegate OnCounted =
		FSimpleDelegate::CreateWeakLambda(this, [this, OnRanked] { RefreshPlaces(OnRanked); });
	const bool bWin = IsWin(Result);
	// A loss counts already.
	if (!bWin && Result != EFightResult::EFR_Draw)
	{
		OnCounted.Execute();
		return;
	}
	AddCount(bWin ? TEXT("Wins") : TEXT("Draws"), 1);
	const int32 Points = bWin ? ComputePoints(true) : 0;
	AddPoints(Points, TakeLossBack(), OnCounted);
}

/** The boards keep 16 bits of a score. It stays at the highest or the lowest one instead of beginning anew. */
static int32 LimitChange(int32 Score, int32 Change)
{
	const int32 Kept = Score % ScoreRange;
	return FMath::Clamp(Kept + Change, 0, ScoreRange - 1) - Kept;
}

TPair<int32, int32> UPG2ControllerOnlineFight::GetRankings() const
{
	// Between two rankings there is none.
	const auto GetEnd = [this](EOnlineFightBoard Board)
	{
		const int32 End = Boards.GetBoardEndTime(Board);
		return End > GameInstance->GetControllerServer()->GetServerTimestamp() ? End : 0;
	};
	return {GetEnd(EOnlineFightBoard::Global), GetEnd(EOnlineFightBoard::Regional)};
}

void UPG2ControllerOnlineFight::AddPoints(int32 Amount, int32 LossBack, const FSimpleDelegate& OnDone)
{
	// A loss is taken back where it was booked, and only as much of it as there was to lose. Another ranking may have
	// begun since; a loss that found none has waited for it.
	const auto GetChange = [=](int32 ScoreBefore, int32 Booked, int32 Ranking)
	{
		const bool bBookedHere = Booked == 0 || Booked == Ranking;
		return LimitChange(ScoreBefore, Amount) - (bBookedHere ? LimitChange(ScoreBefore, -LossBack) : 0);
	};
	const TPair<int32, int32> Now = GetRankings();
	const int32 Global = GetChange(BeforeFight.Global.Score, LossRankings.Key, Now.Key);
	const int32 Regional = GetChange(BeforeFight.Regional.Score, LossRankings.Value, Now.Value);
	if (Global == 0 && Regional == 0)
	{
		OnDone.ExecuteIfBound();
		return;
	}
	Boards.AddPoints(Global, Regional, OnDone);
}

void UPG2ControllerOnlineFight::RefreshPlaces(const FSimpleDelegate& OnDone)
{
	const auto FindOwn = [this](const FLeaderboardEntries& Rows, FRankingPlace& OutPlace)
	{
		for (const TSharedPtr<FLeaderboardEntry>& Row : Rows)
		{
			if (Row->AccountId == GameInstance->GetControllerServer()->GetAccountId())
				OutPlace = {Row->Score, Row->Position};
		}
	};
	const auto OnRegional = [=, this](EOnlineFightBoard, bool, const FLeaderboardEntries& Rows)
	{
		FindOwn(Rows, Player.Regional);
		OnDone.ExecuteIfBound();
	};
	const auto OnGlobal = [=, this](EOnlineFightBoard, bool, const FLeaderboardEntries& Rows)
	{
		FindOwn(Rows, Player.Global);
		Boards.QueuePlayerScore(EOnlineFightBoard::Regional, FOnRankingScores::CreateWeakLambda(this, OnRegional));
	};
	Boards.QueuePlayerScore(EOnlineFightBoard::Global, FOnRankingScores::CreateWeakLambda(this, OnGlobal));
}

FOnlineFightRankingRecord UPG2ControllerOnlineFight::GetRankingRecord() const
{
	return {Player.Regional, BeforeFight.Regional, Player.Global, BeforeFight.Global};
}

// --- Fights that are cut short

bool UPG2ControllerOnlineFight::IsDisconnectLoss() const
{
	return GetSettings().GetBool(TEXT("CountDisconnectAsLoss"), Section, true);
}

void UPG2ControllerOnlineFight::OnConnectionChanged(bool bConnected, bool bWaitingForReconnect)
{
	if (!IsFightRunning())
		return;
	// Short interruptions mend themselves, and nobody is hit meanwhile. The player can't pause such a fight himself.
	bStandsStill = !bConnected && !bWaitingForReconnect;
	if (APlayerController* Boxer = GameInstance->GetFirstLocalPlayerController())
		Boxer->SetPause(bStandsStill);
	if (bConnected || !bWaitingForReconnect)
		return;
	if (IsDisconnectLoss())
		SurrenderReason = TEXT("disconnect");
	else
		bNotCounted = true;
}

void UPG2ControllerOnlineFight::OnDeactivated()
{
	if (IsFightRunning() && InactiveSince == 0)
		InactiveSince = FClock::GetUtc().ToUnixTimestamp();
}

void UPG2ControllerOnlineFight::OnReactivated()
{
	const int64 Since = std::exchange(InactiveSince, 0);
	if (!IsFightRunning() || Since == 0)
		return;
	DeactivateTime = static_cast<int32>(FClock::GetUtc().ToUnixTimestamp() - Since);
	if (DeactivateTime > GetSettings().GetInt(TEXT("MaximumDeactivateTime"), Section, 5))
		SurrenderReason = TEXT("appDeactivate");
}

void UPG2ControllerOnlineFight::OnFightEndedByTime()
{
	FPG2EventParameters Parameters;
	Parameters.Texts.Add(TEXT("reason"), std::exchange(SurrenderReason, FString()));
	Parameters.Integers.Add(TEXT("deactivateTime"), DeactivateTime);
	Report(TEXT("onlineFight_forceSurrender"), Parameters);
}

void UPG2ControllerOnlineFight::ReportGiveUp(int32 Round)
{
	FPG2EventParameters Parameters;
	AddPlaces(Parameters);
	Parameters.Integers.Add(TEXT("round"), Round);
	Report(TEXT("onlineFight_giveUp"), Parameters);
}

void UPG2ControllerOnlineFight::ReportFightEnd(const FPG2EventParameters& Parameters)
{
	const UPG2FighterProfile* Fighter = GetProfile().GetCurrentFighter();
	const FSpecialMove* Move = Fighter ? Fighter->GetEquippedSpecialMove() : nullptr;
	EndReport = Parameters;
	EndReport->Texts.Add(TEXT("specialMove"), Move ? Move->SpecialMoveUID : FString());
	EndReport->Texts.Add(TEXT("oppAIProfile"), Ghost.AIProfile);
	if (!IsBeingRanked())
		SendEndReport();
}

void UPG2ControllerOnlineFight::SendEndReport()
{
	if (!EndReport)
		return;
	AddPlaces(*EndReport);
	Report(TEXT("onlineFight_endFight"), *EndReport);
	EndReport.Reset();
}
