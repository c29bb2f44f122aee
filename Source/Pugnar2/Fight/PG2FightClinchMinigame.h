#pragma once

#include "Fight/PG2FightMinigame.h"
#include "Fight/PG2FightMinigameParams.h"
#include "PG2FightClinchMinigame.generated.h"

class APG2BoxerFight;

/**
 * Two boxers hold each other and tap for the bar between them. Holding heals, the more the larger one's part of the bar
 * is, and whoever has all of it ends the clinch.
 */
UCLASS()
class APG2FightClinchMinigame : public APG2FightMinigame
{
	GENERATED_BODY()

public:
	/** He began it, and his opponent is held. */
	void StartMinigame(APG2BoxerFight* Instigator);
	/** Before its time. */
	void Finish();
	/** Time is that of the game when the finger came down. */
	void InputTap(APG2BoxerFight* Boxer, float Time);

	APG2BoxerFight* GetClinchingBoxer() const { return Clinching.Boxer.Get(); }
	APG2BoxerFight* GetClinchedBoxer() const { return Clinched.Boxer.Get(); }
	/** What the one who began it has of the bar, from 0 to 1. */
	float GetBalance() const { return Balance; }
	/** Taps a second, by what they count. */
	float GetTapRate(const APG2BoxerFight* Boxer) const;

	/** Seconds until the next clinch may begin. */
	float GetTapInterval() const { return Params.MinimumClinchDelay; }
	/** Of the full health. */
	float GetPunchDamageFraction() const { return Params.PunchDamageTotalHealth; }
	float GetPunchHealthMaxScale() const { return Params.MaxHealthDamageScale; }

	virtual void PostInitializeComponents() override;

protected:
	virtual void Play(float DeltaSeconds) override;

private:
	static constexpr int32 RememberedTaps = 10;

	struct FSide
	{
		TWeakObjectPtr<APG2BoxerFight> Boxer;
		/** The newest one comes last. */
		TArray<float> TapTimes;
		float TapMultiplier = 1.0f;
		float HealPower = 0.0f;
	};

	FSide Clinching;
	FSide Clinched;
	FFightMinigameClinchParams Params;
	UPROPERTY(Replicated, meta = (ClampMin = "0", ClampMax = "1"))
	float Balance = 0.5f;

	void SetSide(FSide& Side, APG2BoxerFight* Boxer, float TapMultiplier, float HealPower);
	float GetTapWeight(const FSide& Side) const;
	/** The side that is about to lose fights harder. */
	float GetLoserPower(float Share) const;
	void Heal(const FSide& Side, float Share, float DeltaSeconds) const;
	bool IsHealed() const;
	void RecordResult() const;
};
