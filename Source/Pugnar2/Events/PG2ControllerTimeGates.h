#pragma once

#include "Controllers/PG2Controller.h"
#include "Fighter/PG2FighterTypes.h"
#include "PG2ControllerTimeGates.generated.h"

class UPG2ControllerTimedEvents;
class UPG2FighterProfile;
struct FSpecialMove;
enum class ETimedEvent : uint8;
struct FTimedEvent;

/**
 * After a special move or a statistic was trained, the fighter needs a rest before the same can be trained again. That
 * wait goes on while the game doesn't run, and can be cut short.
 */
UCLASS()
class UPG2ControllerTimeGates : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	virtual void Init(UPG2GameInstance* InGameInstance) override;
	/** Ends the waits that are over, while the player is in the menus. */
	virtual void Tick(float DeltaTime) override;

	// Special moves, by their UID

	/** False while the move still waits. */
	bool StartSpecialMoveGate(const FString& SpecialMoveUID);
	/** 0 when it may be trained. */
	int64 GetSpecialMoveSecondsLeft(const FString& SpecialMoveUID);
	void FinishSpecialMoveGate(const FString& SpecialMoveUID);
	/** In seconds, and what it costs to skip them. Levels count from 1; there is nothing to wait for at any other. */
	int32 GetSpecialMoveGateDuration(const FSpecialMove& Move, int32 Level) const;
	int32 GetSpecialMoveGateCost(const FSpecialMove& Move, int32 Level) const;

	// Statistics

	/** With the level that was reached. Returns its seconds. */
	int64 StartStatGate(EFighterStat Stat, int32 Level);
	int64 GetStatSecondsLeft(EFighterStat Stat);
	bool IsStatGated(EFighterStat Stat) { return GetStatSecondsLeft(Stat) > 0; }
	void FinishStatGate(EFighterStat Stat);
	/** Empty for one that nobody trains. */
	static FString StatToString(EFighterStat Stat);

private:
	UPROPERTY()
	UPG2ControllerTimedEvents* TimedEvents;

	/** Of the special move that comes out of its wait next; -1 without one. */
	int64 NearestStart = 0;
	int64 NearestEnd = -1;
	FString NearestSpecialMove;

	UPG2FighterProfile* GetFighter() const;
	void FindNearestGate();
	void RemoveGates(ETimedEvent Type, const FString& Id);
	int64 GetRest(const FTimedEvent& Gate, const FString& SpecialMoveUID) const;
	void Ungate(const FString& SpecialMoveUID);
};
