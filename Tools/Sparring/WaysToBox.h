#pragma once

#include "CoreMinimal.h"

#include <string>
#include <vector>

class APG2BoxerFight;
enum class EActionType : uint8;

/** Somebody at the screen: he sees what the boxers do, a little later than it happens, and moves his fingers. */
class FPlayer
{
public:
	/** Focus and the special move, as soon as they are there. */
	bool bPressesLitButtons = false;

	virtual ~FPlayer() = default;

	/** Every frame of a round. */
	void Tick(APG2BoxerFight& InBoxer, float DeltaSeconds);

protected:
	APG2BoxerFight* Boxer = nullptr;
	/** Seconds until the fingers are free. */
	float Busy = 0.0f;

	virtual void Play(float DeltaSeconds) {}
	/** Most people press the button as soon as it is lit. */
	virtual bool IsMomentForSpecialMove() const { return true; }
	/** Getting up, and holding on. */
	virtual void TapForHisLife();
	void Punch(EActionType Attack);
	float GetStaminaShare() const;

private:
	float TapTime = 0.0f;
	/** For how long the two buttons have been lit. */
	float FocusLitTime = 0.0f;
	float SpecialMoveLitTime = 0.0f;

	void LookAtButtons(float DeltaSeconds);
};

/** What somebody who boxes like this should win depends on it. */
enum class EWayKind
{
	Any,
	Sensible,
	/** Whatever is under the fingers. */
	Taps,
	/** One thing over and over. */
	Trick
};

struct FWayToBox
{
	std::string Name;
	TFunction<TUniquePtr<FPlayer>()> Make;
	bool bPressesLitButtons = false;
	EWayKind Kind = EWayKind::Any;
};

/** Movements with their seconds, over and over: "jab-left 0.35+guard 1.6+open 0.05". Null when one is unknown. */
TUniquePtr<FPlayer> MakeRoutine(const std::string& Moves);

/** Those that the game has to answer for come first. */
const TArray<FWayToBox>& GetWaysToBox();

/** Names and routines with commas between them. Says which one nobody knows, and is empty then. */
std::vector<FWayToBox> FindWays(const std::string& Names);
