#pragma once

#include "Core/SharedPointer.h"
#include "Core/String.h"

class FJsonObject;
class FRecordJson;

/** One stage of the first campaign: stars and wins of each of its tiers. */
struct FCareerStageProgress
{
	static constexpr int32 TierCount = 3;

	uint8 Stars[TierCount] = {};
	uint8 Wins[TierCount] = {};

	void MapJson(FRecordJson& Json);
};

struct FCareerChapterProgress
{
	TArray<FCareerStageProgress> Stages;

	void MapJson(FRecordJson& Json);
};

/** Which opponent of the career a value belongs to. */
struct FCareerOpponentKey
{
	static constexpr int32 ChapterCount = 5;
	static constexpr int32 StageCount = 10;
	static constexpr int32 OpponentCount = 5;

	int32 Chapter = 0;
	int32 Stage = 0;
	int32 Tier = 0;
	int32 Opponent = 0;
};

/** How far a fighter has come in the career. */
struct FFighterCareerProgress
{
	static constexpr int32 StatCount = 4;
	static constexpr int32 OpponentStatCount = FCareerOpponentKey::ChapterCount * FCareerOpponentKey::StageCount
		* FCareerStageProgress::TierCount * FCareerOpponentKey::OpponentCount * StatCount;

	TArray<FCareerChapterProgress> Chapters;
	uint8 ValueA = 0;
	uint8 ValueS = 0;
	/** Where the fighter stands; -1 before the career begins. */
	int8 CurrentChapter = -1;
	int8 CurrentStage = -1;
	/** 2 once the reward for the first stage was taken. */
	uint8 FirstStageReward = 0;
	/** The last reward link that was followed, so that it works only once. */
	FString UsedDeepLink;
	/** Stars as the oldest saved files have them, until the career takes them over. */
	TArray<FString> OldestResults;

	/** Null for a stage of which nothing is known. */
	const FCareerStageProgress* FindStage(int32 Chapter, int32 Stage) const;
	/** The three tiers of a stage together, 0 to 9. */
	int32 GetStageProgress(int32 Chapter, int32 Stage) const;
	/** Makes room for the stage where there is none yet. */
	FCareerStageProgress& GetOrAddStage(uint8 Chapter, uint8 Stage);

	/** What an opponent was measured by when the fighter first met it; 0 for one it never met. */
	int32 GetOpponentStat(const FCareerOpponentKey& Key, int32 Stat) const;
	void SetOpponentStat(const FCareerOpponentKey& Key, int32 Stat, int32 Value);

	void MapJson(FRecordJson& Json);
	TSharedPtr<FJsonObject> ToJson() const;
	static FFighterCareerProgress FromJson(const TSharedPtr<FJsonObject>& Object);

private:
	/** Empty until the first value is set: most fighters of the game have no career. */
	TArray<uint16> OpponentStats;

	FString PackOpponentStats() const;
	void UnpackOpponentStats(const FString& Packed);
};
