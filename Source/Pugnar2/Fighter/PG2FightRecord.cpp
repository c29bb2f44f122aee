#include "Fighter/PG2FightRecord.h"

#include "Fighter/PG2RecordJson.h"

void FFightRecord::SetRecord(int32 NewWins, int32 NewKOs)
{
	SetWins(NewWins);
	SetKOs(NewKOs);
	// Screens that show the whole record wait for all four.
	SetDraws(Draws);
	SetLosses(Losses);
}

void FFightRecord::RecordResult(EFightOutput Output)
{
	switch (Output)
	{
	case EFightOutput::EFO_LostByKO:
	case EFightOutput::EFO_Lost:
		SetLosses(Losses + 1);
		SetWinningStreak(0);
		break;
	case EFightOutput::EFO_Draw:
		SetDraws(Draws + 1);
		break;
	case EFightOutput::EFO_WonByKO:
		SetKOs(KOs + 1);
		[[fallthrough]];
	case EFightOutput::EFO_Won:
		SetWins(Wins + 1);
		SetWinningStreak(static_cast<int16>(FMath::Min(WinningStreak + 1, INT16_MAX)));
		if (BestStreak < WinningStreak)
			SetBestStreak(WinningStreak);
		break;
	default:
		break;
	}
}

FString FFightRecord::ToText() const
{
	return FString::Printf(
		TEXT("%d-%d-%d, %d KO"), FMath::Max(Wins, 0), FMath::Max(Losses, 0), FMath::Max(Draws, 0), FMath::Max(KOs, 0));
}

void FFightRecord::MapJson(FRecordJson& Json)
{
	Json.Map(TEXT("W"), Wins);
	Json.Map(TEXT("L"), Losses);
	Json.Map(TEXT("D"), Draws);
	Json.Map(TEXT("K"), KOs);
	Json.Map(TEXT("S"), WinningStreak);
	Json.Map(TEXT("B"), BestStreak);
	Json.Map(TEXT("T"), Tag);
}
