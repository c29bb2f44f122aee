#pragma once

#include "Fighter/PG2ProfileChange.h"
#include "PG2FightRecord.generated.h"

class FRecordJson;

/** How a fight goes into the record. */
UENUM(BlueprintType)
enum class EFightOutput : uint8
{
	EFO_LostByKO,
	EFO_Lost,
	EFO_Draw,
	EFO_Won,
	EFO_WonByKO,
	EFO_Max
};

/** Won, lost, drawn: what a fighter has to show. */
struct FFightRecord
{
	int32 Wins = 0;
	int32 Losses = 0;
	int32 Draws = 0;
	/** These are wins, too. */
	int32 KOs = 0;
	int16 WinningStreak = 0;
	int16 BestStreak = 0;
	/** Kept with the record; nothing in the game reads it. */
	int16 Tag = 0;

	FProfileChangedEvent OnChanged;

	void SetWins(int32 Value) { Set(Wins, Value, TEXT("Wins=")); }
	void SetLosses(int32 Value) { Set(Losses, Value, TEXT("Losses=")); }
	void SetDraws(int32 Value) { Set(Draws, Value, TEXT("Draws=")); }
	void SetKOs(int32 Value) { Set(KOs, Value, TEXT("KOs=")); }
	void SetWinningStreak(int16 Value) { Set(WinningStreak, Value, TEXT("WinningStreak=")); }
	void SetBestStreak(int16 Value) { Set(BestStreak, Value, TEXT("BestStreak=")); }
	void SetRecord(int32 NewWins, int32 NewKOs);

	void RecordResult(EFightOutput Output);
	/** A fight counts as lost from its first second, so that leaving the game doesn't save the record. */
	void AddPendingLoss() { SetLosses(Losses + 1); }
	void RemovePendingLoss() { SetLosses(Losses - 1); }

	/** "12-3-1, 5 KO" */
	FString ToText() const;

	void MapJson(FRecordJson& Json);

private:
	template <typename T>
	void Set(T& Member, T Value, const TCHAR* Key)
	{
		Member = Value;
		OnChanged.Raise(EProfileChangeType::EPCT_FightRecordChanged, Key + FString::FromInt(Value));
	}
};
