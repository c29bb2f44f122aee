#include "Events/PG2ControllerTimeGates.h"

#include "Economy/PG2ControllerRangeValues.h"
#include "Events/PG2ControllerTimedEvents.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2ControllerItems.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "MenuHUD/PG2HUD.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/ServerTime.h"
#include "Store/PG2VipManager.h"

namespace
{
const TCHAR* const IdParam = TEXT("smUID");
const TCHAR* const LevelParam = TEXT("level");

FTimedEvent MakeGate(ETimedEvent Type, const FString& Id, int32 Level, int64 Start, int64 Duration)
{
	return {.Type = Type,
		.StartTime = Start,
		.EndTime = Start + Duration,
		.Params = {{.Name = IdParam, .StringValue = Id}, {.Name = LevelParam, .IntValue = Level}}};
}

bool IsGateOf(const FTimedEvent& Gate, const FString& Id)
{
	const FGameEventParam* Param = Gate.FindParam(IdParam);
	return Param && Param->StringValue == Id;
}

int32 GetAtLevel(const TArray<int32>& List, int32 Level)
{
	return List.IsValidIndex(Level - 1) ? List[Level - 1] : 0;
}
}

void UPG2ControllerTimeGates::Init(UPG2GameInstance* InGameInstance)
{
	IPG2Controller::Init(InGameInstance);
	TimedEvents = InGameInstance->GetControllerTimedEvents();
	FindNearestGate();
}

UPG2FighterProfile* UPG2ControllerTimeGates::GetFighter() const
{
	return GameInstance->GetPlayerProfile()->GetCurrentFighter();
}

void UPG2ControllerTimeGates::Tick(float DeltaTime)
{
	const APG2HUD* HUD = NearestEnd >= 0 ? GameInstance->GetMenuHUD() : nullptr;
	int64 Now = 0;
	if (HUD && HUD->GetMenuInitializeFlag() == EInitializeHUD::LoadingMainMenu && TimedEvents->GetServerTime(Now)
		&& (Now >= NearestEnd || ServerTime::GetPast(NearestStart, Now) != NearestStart))
		FinishSpecialMoveGate(NearestSpecialMove);
}

void UPG2ControllerTimeGates::FindNearestGate()
{
	NearestEnd = -1;
	NearestSpecialMove.Empty();
	for (int32 Index = 0;
		 const FTimedEvent* Gate = TimedEvents->GetEventOfType(ETimedEvent::SpecialMoveTraining, Index); ++Index)
	{
		const FGameEventParam* Id = Gate->FindParam(IdParam);
		if (!Id || (NearestEnd >= 0 && Gate->EndTime >= NearestEnd))
			continue;
		NearestStart = Gate->StartTime;
		NearestEnd = Gate->EndTime;
		NearestSpecialMove = Id->StringValue;
	}
}

void UPG2ControllerTimeGates::RemoveGates(ETimedEvent Type, const FString& Id)
{
	for (int32 Index = 0; const FTimedEvent* Gate = TimedEvents->GetEventOfType(Type, Index);)
	{
		if (IsGateOf(*Gate, Id))
			TimedEvents->RemoveTimedEvents(Type, Index);
		else
			++Index;
	}
}

// --- Special moves

int32 UPG2ControllerTimeGates::GetSpecialMoveGateDuration(const FSpecialMove& Move, int32 Level) const
{
	const auto Whole = static_cast<float>(GetAtLevel(Move.CooldownTimes, Level));
	return FMath::TruncToInt(UPG2VipManager::ShortenWait(GameInstance.Get(), Whole));
}

int32 UPG2ControllerTimeGates::GetSpecialMoveGateCost(const FSpecialMove& Move, int32 Level) const
{
	const auto Whole = static_cast<float>(GetAtLevel(Move.CooldownCost, Level));
	return FMath::TruncToInt(UPG2VipManager::ShortenWait(GameInstance.Get(), Whole));
}

bool UPG2ControllerTimeGates::StartSpecialMoveGate(const FString& SpecialMoveUID)
{
	const FSpecialMove* Move = GameInstance->GetControllerItems()->FindSpecialMove(SpecialMoveUID);
	UPG2FighterProfile* Fighter = GetFighter();
	int64 Now = 0;
	if (!Move || !Fighter || !TimedEvents->GetServerTime(Now) || GetSpecialMoveSecondsLeft(SpecialMoveUID) > 0)
		return false;
	const int32 Level = Fighter->GetSpecialMoveLevel(SpecialMoveUID, true);
	TimedEvents->AddTimedEvent(MakeGate(
		ETimedEvent::SpecialMoveTraining, SpecialMoveUID, Level, Now, GetSpecialMoveGateDuration(*Move, Level - 1)));
	Fighter->SetSpecialMoveGated(SpecialMoveUID, true);
	GameInstance->GetPlayerProfile()->Save();
	FindNearestGate();
	return true;
}

int64 UPG2ControllerTimeGates::GetRest(const FTimedEvent& Gate, const FString& SpecialMoveUID) const
{
	const UPG2FighterProfile* Fighter = GetFighter();
	const FSpecialMove* Move = GameInstance->GetControllerItems()->FindSpecialMove(SpecialMoveUID);
	const FGameEventParam* Level = Gate.FindParam(LevelParam);
	if (!Fighter || !Fighter->HasSpecialMove(SpecialMoveUID) || !Move || !Level)
		return 0;
	// The first real training may have begun before its new level was known.
	const bool bOneBehind = Level->IntValue == 2 && Fighter->GetSpecialMoveLevel(SpecialMoveUID, true) == 3;
	const int64 Duration = GetSpecialMoveGateDuration(*Move, Level->IntValue - (bOneBehind ? 0 : 1));
	int64 Now = 0;
	if (!TimedEvents->GetServerTime(Now))
		return Duration;
	return ServerTime::GetPast(Gate.StartTime, Now) + Duration - Now;
}

int64 UPG2ControllerTimeGates::GetSpecialMoveSecondsLeft(const FString& SpecialMoveUID)
{
	for (int32 Index = 0;
		 const FTimedEvent* Gate = TimedEvents->GetEventOfType(ETimedEvent::SpecialMoveTraining, Index);)
	{
		if (!IsGateOf(*Gate, SpecialMoveUID))
		{
			++Index;
			continue;
		}
		if (const int64 Rest = GetRest(*Gate, SpecialMoveUID); Rest > 0)
			return Rest;
		TimedEvents->RemoveTimedEvents(ETimedEvent::SpecialMoveTraining, Index);
		FindNearestGate();
	}
	Ungate(SpecialMoveUID);
	return 0;
}

void UPG2ControllerTimeGates::Ungate(const FString& SpecialMoveUID)
{
	UPG2FighterProfile* Fighter = GetFighter();
	const FFighterSpecialMove* Move = Fighter ? Fighter->Inventory.FindSpecialMove(SpecialMoveUID) : nullptr;
	// Screens ask every frame, so only a change is saved.
	if (!Move || !Move->bGated)
		return;
	Fighter->SetSpecialMoveGated(SpecialMoveUID, false);
	GameInstance->GetPlayerProfile()->Save();
	GameInstance->GetControllerGameEvents()->RegisterEventOccurrence(EGameEvent::SpecialMoveReady,
		{{.Name = IdParam, .StringValue = SpecialMoveUID},
			{.Name = LevelParam, .IntValue = Fighter->GetSpecialMoveLevel(SpecialMoveUID)}});
}

void UPG2ControllerTimeGates::FinishSpecialMoveGate(const FString& SpecialMoveUID)
{
	// The caller's text may be the one that the search below changes.
	const FString UID = SpecialMoveUID;
	RemoveGates(ETimedEvent::SpecialMoveTraining, UID);
	Ungate(UID);
	FindNearestGate();
}

// --- Statistics

FString UPG2ControllerTimeGates::StatToString(EFighterStat Stat)
{
	static const TCHAR* const Names[] = {TEXT("STRENGTH"), TEXT("STAMINA"), TEXT("SPEED"), TEXT("HEALTH")};
	static_assert(std::size(Names) == TrainedStatCount);
	const int32 Index = static_cast<int32>(Stat);
	return Index < TrainedStatCount ? Names[Index] : TEXT("");
}

int64 UPG2ControllerTimeGates::StartStatGate(EFighterStat Stat, int32 Level)
{
	const UPG2ControllerRangeValues* Economy = GameInstance->GetControllerRangeValues();
	const auto GetTime = [Economy](int32 AtLevel) { return Economy->GetStatUpgradeTime(FMath::Max(AtLevel, 0)); };
	const int64 Duration = GetTime(Level) - GetTime(Level - 1);
	int64 Now = 0;
	if (!TimedEvents->GetServerTime(Now))
		return 0;
	TimedEvents->AddTimedEvent(MakeGate(ETimedEvent::StatisticTraining, StatToString(Stat), Level, Now, Duration));
	return Duration;
}

int64 UPG2ControllerTimeGates::GetStatSecondsLeft(EFighterStat Stat)
{
	for (int32 Index = 0; const FTimedEvent* Gate = TimedEvents->GetEventOfType(ETimedEvent::StatisticTraining, Index);)
	{
		int64 Now = 0;
		if (!IsGateOf(*Gate, StatToString(Stat)))
			++Index;
		else if (!TimedEvents->GetServerTime(Now))
			return Gate->EndTime - Gate->StartTime;
		else if (const int64 Left = Gate->GetSecondsLeft(Now); Left > 0)
			return Left;
		else
			TimedEvents->RemoveTimedEvents(ETimedEvent::StatisticTraining, Index);
	}
	return 0;
}

void UPG2ControllerTimeGates::FinishStatGate(EFighterStat Stat)
{
	RemoveGates(ETimedEvent::StatisticTraining, StatToString(Stat));
}
