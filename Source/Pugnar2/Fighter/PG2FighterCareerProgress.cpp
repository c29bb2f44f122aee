#include "Fighter/PG2FighterCareerProgress.h"

#include "Core/Base64.h"
#include "Fighter/PG2RecordJson.h"

void FCareerStageProgress::MapJson(FRecordJson& Json)
{
	Json.Map(TEXT("S"), Stars);
	Json.Map(TEXT("W"), Wins);
}

void FCareerChapterProgress::MapJson(FRecordJson& Json)
{
	Json.Map(TEXT("S"), Stages);
}

const FCareerStageProgress* FFighterCareerProgress::FindStage(int32 Chapter, int32 Stage) const
{
	if (!Chapters.IsValidIndex(Chapter) || !Chapters[Chapter].Stages.IsValidIndex(Stage))
		return nullptr;
	return &Chapters[Chapter].Stages[Stage];
}

int32 FFighterCareerProgress::GetStageProgress(int32 Chapter, int32 Stage) const
{
	constexpr int32 MostStars = 3;

	int32 Sum = 0;
	if (const FCareerStageProgress* Found = FindStage(Chapter, Stage))
	{
		for (uint8 Stars : Found->Stars)
			Sum += FMath::Min<int32>(Stars, MostStars);
	}
	return Sum;
}

FCareerStageProgress& FFighterCareerProgress::GetOrAddStage(uint8 Chapter, uint8 Stage)
{
	if (!Chapters.IsValidIndex(Chapter))
		Chapters.SetNum(Chapter + 1);
	TArray<FCareerStageProgress>& Stages = Chapters[Chapter].Stages;
	if (!Stages.IsValidIndex(Stage))
		Stages.SetNum(Stage + 1);
	return Stages[Stage];
}

namespace
{

/** INDEX_NONE beyond the career's limits. */
int32 FindOpponentStat(const FCareerOpponentKey& Key, int32 Stat)
{
	const struct
	{
		int32 Value;
		int32 Count;
	} Parts[] = {
		{Key.Chapter, FCareerOpponentKey::ChapterCount},
		{Key.Stage, FCareerOpponentKey::StageCount},
		{Key.Tier, FCareerStageProgress::TierCount},
		{Key.Opponent, FCareerOpponentKey::OpponentCount},
		{Stat, FFighterCareerProgress::StatCount},
	};
	int32 Index = 0;
	for (const auto& Part : Parts)
	{
		if (Part.Value < 0 || Part.Value >= Part.Count)
			return INDEX_NONE;
		Index = Index * Part.Count + Part.Value;
	}
	return Index;
}

}

int32 FFighterCareerProgress::GetOpponentStat(const FCareerOpponentKey& Key, int32 Stat) const
{
	const int32 Index = FindOpponentStat(Key, Stat);
	return OpponentStats.IsValidIndex(Index) ? OpponentStats[Index] : 0;
}

void FFighterCareerProgress::SetOpponentStat(const FCareerOpponentKey& Key, int32 Stat, int32 Value)
{
	const int32 Index = FindOpponentStat(Key, Stat);
	if (Index == INDEX_NONE)
		return;
	OpponentStats.SetNum(OpponentStatCount);
	OpponentStats[Index] = static_cast<uint16>(FMath::Clamp(Value, 0, UINT16_MAX));
}

void FFighterCareerProgress::MapJson(FRecordJson& Json)
{
	Json.Map(TEXT("C"), Chapters);
	Json.Map(TEXT("A"), ValueA);
	Json.Map(TEXT("S"), ValueS);
	Json.Map(TEXT("Q"), CurrentChapter);
	Json.Map(TEXT("R"), CurrentStage);
	Json.Map(TEXT("f"), FirstStageReward);
	Json.Map(TEXT("DL"), UsedDeepLink);
	Json.MapUnless(TEXT("B"), OldestResults, {});

	FString Packed = Json.IsReading() ? FString() : PackOpponentStats();
	Json.Map(TEXT("OS"), Packed);
	if (Json.IsReading())
		UnpackOpponentStats(Packed);
}

namespace
{

/** Most values are 0. A row of them is written as one 0 and its length. */
class FZeroPacker
{
public:
	void Add(uint16 Value)
	{
		constexpr uint8 LongestRun = 255;

		if (Value == 0)
		{
			if (++Zeros == LongestRun)
				EndRun();
			return;
		}
		EndRun();
		Bytes.Append({static_cast<uint8>(Value), static_cast<uint8>(Value >> 8)});
	}

	void EndRun()
	{
		if (Zeros > 0)
			Bytes.Append({0, 0, Zeros});
		Zeros = 0;
	}

	TArray<uint8> Bytes;

private:
	uint8 Zeros = 0;
};

}

FString FFighterCareerProgress::PackOpponentStats() const
{
	FZeroPacker Packer;
	for (int32 Index = 0; Index < OpponentStatCount; ++Index)
		Packer.Add(OpponentStats.IsValidIndex(Index) ? OpponentStats[Index] : 0);
	Packer.EndRun();
	return FBase64::Encode(Packer.Bytes);
}

void FFighterCareerProgress::UnpackOpponentStats(const FString& Packed)
{
	OpponentStats.Empty();
	TArray<uint8> Bytes;
	if (!FBase64::Decode(Packed, Bytes))
		return;

	// The text may come from another player: it can end anywhere and hold anything.
	for (int32 Index = 0; Index + 1 < Bytes.Num() && OpponentStats.Num() < OpponentStatCount; Index += 2)
	{
		const uint16 Value = static_cast<uint16>(Bytes[Index] | Bytes[Index + 1] << 8);
		if (Value != 0)
		{
			OpponentStats.Add(Value);
			continue;
		}
		if (Index + 2 >= Bytes.Num())
			return;
		OpponentStats.SetNum(FMath::Min(OpponentStats.Num() + Bytes[Index + 2], OpponentStatCount));
		++Index;
	}
}

TSharedPtr<FJsonObject> FFighterCareerProgress::ToJson() const
{
	return FRecordJson::Write(*this);
}

FFighterCareerProgress FFighterCareerProgress::FromJson(const TSharedPtr<FJsonObject>& Object)
{
	FFighterCareerProgress Progress;
	FRecordJson::Read(Object, Progress);
	return Progress;
}
