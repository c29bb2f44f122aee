#pragma once

#include "CoreMinimal.h"

class APG2BoxerFight;
enum class EActionType : uint8;

/** Somebody at the screen: he sees what the boxers do, a little later than it happens, and moves his fingers. */
class FPlayer
{
public:
	virtual ~FPlayer() = default;

	/** Every frame of a round. */
	void Tick(APG2BoxerFight& InBoxer, float DeltaSeconds);

protected:
	APG2BoxerFight* Boxer = nullptr;
	/** Seconds until the fingers are free. */
	float Busy = 0.0f;

	virtual void Play(float DeltaSeconds) {}
	/** Getting up, and holding on. */
	virtual void TapForHisLife();
	void Punch(EActionType Attack);
	float GetStaminaShare() const;

private:
	float TapTime = 0.0f;
};

/** The ways to box that are measured, in the order of the table. */
struct FWayToBox
{
	const TCHAR* Name;
	TUniquePtr<FPlayer> (*Make)();
};
extern const FWayToBox WaysToBox[5];
