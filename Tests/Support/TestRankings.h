#pragma once

#include "Core/Json/JsonObject.h"

#include <map>
#include <string>
#include <vector>

/** The leaderboards of a test server on which other players stand already, and their boxers. */
class FTestRankings
{
public:
	static constexpr int32 FirstRival = 1001;
	static constexpr int32 RivalCount = 60;
	/** Of the boxing nights: less is better. */
	static constexpr int32 FirstBoardOfTimes = 101, LastBoardOfTimes = 199;

	std::string Join(const FJsonObject& Ask, int32 PlayerId, int64 Now);
	/** The others are there already. */
	void Enter(int32 BoardId, int32 PlayerId);
	void SetRivalCount(int32 Count) { Rivals = Count; }
	void SetEnd(int64 NewEnd) { End = NewEnd; }
	int32 GetRivalCount() const { return Rivals; }
	std::string GetScores(const FJsonObject& Ask, int32 PlayerId);
	std::string AddScores(const FJsonObject& Ask, int32 PlayerId, int64 Now);
	/** From 0; -1 for who isn't there. */
	int32 GetPlace(int32 BoardId, int32 AccountId) const;
	/** 0 for who isn't there. */
	int32 GetScore(int32 BoardId, int32 AccountId) const;
	void SetScore(int32 BoardId, int32 AccountId, int32 Score) { Boards[BoardId][AccountId] = Score; }
	/** Everybody begins anew. */
	void Clear() { Boards.clear(); }
	/** A rival looks like the player, but for the name and the clothes. */
	static std::string MakeProfile(const std::string& PlayersOwn, int32 AccountId);

private:
	int32 Rivals = RivalCount;
	/** 0 for two days after the player has joined. */
	int64 End = 0;
	/** By board and player. */
	std::map<int32, std::map<int32, int32>> Boards;

	/** From the first place on. */
	std::vector<std::pair<int32, int32>> Sort(int32 BoardId) const;
};
