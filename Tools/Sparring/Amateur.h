#pragma once

#include "SparringMatch.h"

class UPG2FighterProfile;
class UPG2PlayerProfileManager;
enum class ECurrencyType : uint8;

/** What somebody has when he beats the best of a town. */
struct FMilestone
{
	int32 Day = 0;
	int32 Fights = 0;
	/** That the best of the town took. */
	int32 Tries = 0;
	/** Means of the statistics: as trained, what clothes add, and the opponent's. */
	int32 Trained = 0;
	int32 Gear = 0;
	int32 Opponent = 0;
	int32 Coins = 0;
	int32 Gems = 0;
	int32 Experience = 0;
};

/** Somebody with an evening's time and no money: boxes, trains with what it brings, and buys what makes him better. */
class FAmateur
{
public:
	FAmateur(FSparringHall& InHall, const FWayToBox& InWay, int32 InSeed, int32 InMinutesADay);

	/** Up to this town's best boxer, the next one after those that he has beaten. False when he has given up. */
	bool WinTown(const FSparringFight& Town, FMilestone& OutMilestone);

private:
	FSparringHall& Hall;
	const FWayToBox& Way;
	int32 Seed;
	float MinutesADay;

	int32 Day = 1;
	int32 Fights = 0;
	/** Until he goes to bed. */
	float MinutesLeft;
	int32 Condition = 0;
	/** On the way to the next point of condition. */
	float SecondsRested = 0.0f;

	UPG2FighterProfile& GetFighter() const;
	UPG2PlayerProfileManager& GetPurse() const;
	bool CanPay(int32 Amount, ECurrencyType Currency) const;
	int32 GetMostCondition() const;
	void Pass(float Minutes);
	void Rest(float Seconds);
	/** Until he has the strength for a fight. */
	void WaitFor(int32 Points);
	bool Box(const FSparringFight& Place);
	void Train();
	void GoShopping();
	void BuyGear();
	void ImproveGear();
	void ImproveMove();
};
