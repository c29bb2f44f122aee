#include "WaysToBox.h"

#include "Boxer/PG2BoxerFeatures.h"
#include "Boxer/PG2BoxerFight.h"
#include "Fight/PG2FightClinchMinigame.h"
#include "Fight/PG2FightKDMinigame.h"
#include "Shared/PG2Utils.h"

namespace
{
constexpr int32 FirstPunch = static_cast<int32>(EActionType::AT_AttackJabLeftHead);
constexpr int32 PunchCount = 12;

bool IsHeld(const APG2BoxerFight& Boxer)
{
	const APG2FightClinchMinigame* Clinch = Boxer.GetClinchMinigame();
	return Clinch && Clinch->IsActive();
}

/** Short combinations, the guard up against most of what comes, and a dodge now and then. */
class FSensiblePlayer : public FPlayer
{
protected:
	virtual void Play(float DeltaSeconds) override
	{
		WatchOpponent(DeltaSeconds);
		GuardTime -= DeltaSeconds;
		if (bGuards && GuardTime <= 0.0f)
			HoldGuard(false);
		RestTime -= DeltaSeconds;
		if (Busy > 0.0f || bGuards)
			return;
		if (Combination.IsEmpty())
			ThinkOfSomething();
		if (!Combination.IsEmpty())
		{
			Punch(Combination[0]);
			Combination.RemoveAt(0);
			Busy = FMath::FRandRange(0.28f, 0.4f);
		}
	}

private:
	TArray<EActionType> Combination;
	float RestTime = 0.5f;
	float GuardTime = 0.0f;
	bool bGuards = false;
	/** Of the punch that he has seen last. */
	bool bPunchSeen = false;
	float ReactionLeft = 0.0f;

	void WatchOpponent(float DeltaSeconds)
	{
		const bool bPunch = IsAttackAction(Boxer->Opponent->Action);
		if (bPunch && !bPunchSeen)
			ReactionLeft = FMath::FRandRange(0.2f, 0.36f);
		if (std::exchange(bPunchSeen, bPunch) != bPunch || !bPunch || ReactionLeft <= 0.0f)
			return;
		ReactionLeft -= DeltaSeconds;
		if (ReactionLeft <= 0.0f)
			React();
	}
	void React()
	{
		// Nobody sees everything, least of all while he punches himself.
		const float Attention = Combination.IsEmpty() ? 0.75f : 0.35f;
		if (FMath::FRand() > Attention)
			return;
		Combination.Empty();
		const bool bMayDodge = PG2Utils::HasBitFlag(Boxer->FeatureMask, PG2Features::DodgeButton);
		if (bMayDodge && IsAttackHead(Boxer->Opponent->Action) && FMath::FRand() < 0.2f)
		{
			Boxer->DodgeButtonPressed(true);
			Busy = 0.4f;
			return;
		}
		HoldGuard(true);
		GuardTime = FMath::FRandRange(0.5f, 0.9f);
	}
	void HoldGuard(bool bHeld)
	{
		bGuards = bHeld;
		Boxer->HoldBlock(bHeld);
	}
	void ThinkOfSomething()
	{
		if (RestTime > 0.0f || GetStaminaShare() < 0.35f)
			return;
		using enum EActionType;
		static const TArray<EActionType> Known[] = {
			{AT_AttackJabLeftHead, AT_AttackJabRightHead},
			{AT_AttackJabLeftHead, AT_AttackJabRightHead, AT_AttackHookLeftHead},
			{AT_AttackJabLeftHead, AT_AttackJabLeftHead},
			{AT_AttackJabLeftHead, AT_AttackHookRightHead},
			{AT_AttackHookLeftBody, AT_AttackUppercutRightHead},
			{AT_AttackJabLeftHead, AT_AttackUppercutRightBody, AT_AttackHookLeftHead},
		};
		Combination = Known[FMath::RandHelper(std::size(Known))];
		RestTime = FMath::FRandRange(1.2f, 2.4f);
	}
};

/** Whatever is under the fingers. */
class FHastyPlayer : public FPlayer
{
protected:
	virtual void Play(float DeltaSeconds) override
	{
		if (Busy > 0.0f)
			return;
		Busy = FMath::FRandRange(0.1f, 0.22f);
		Boxer->HoldBlock(false);
		const float Chance = FMath::FRand();
		if (Chance < 0.85f)
			Punch(static_cast<EActionType>(FirstPunch + FMath::RandHelper(PunchCount)));
		else if (Chance < 0.93f)
			Boxer->HoldBlock(true);
		else
			Boxer->DodgeButtonPressed(true);
	}
};

/** Nothing but the left jab, as fast as it goes. */
class FJabber : public FPlayer
{
public:
	explicit FJabber(float InPause) : Pause(InPause) {}

protected:
	virtual void Play(float DeltaSeconds) override
	{
		if (Busy > 0.0f)
			return;
		Busy = Pause;
		Punch(EActionType::AT_AttackJabLeftHead);
	}

private:
	float Pause;
};

class FIdler : public FPlayer
{
protected:
	virtual void TapForHisLife() override {}
};
}

const FWayToBox WaysToBox[5] = {
	{TEXT("sensible"), [] { return TUniquePtr<FPlayer>(new FSensiblePlayer); }},
	{TEXT("any keys"), [] { return TUniquePtr<FPlayer>(new FHastyPlayer); }},
	{TEXT("jabs"), [] { return TUniquePtr<FPlayer>(new FJabber(0.45f)); }},
	{TEXT("jab/3 s"), [] { return TUniquePtr<FPlayer>(new FJabber(3.0f)); }},
	{TEXT("nothing"), [] { return TUniquePtr<FPlayer>(new FIdler); }},
};

void FPlayer::Tick(APG2BoxerFight& InBoxer, float DeltaSeconds)
{
	constexpr float TimeBetweenTaps = 0.16f;
	Boxer = &InBoxer;
	Busy -= DeltaSeconds;
	TapTime -= DeltaSeconds;
	const APG2FightKDMinigame* Knockdown = Boxer->GetKDMinigame();
	const bool bDown = Knockdown && Knockdown->IsActive();
	if (!bDown && !IsHeld(*Boxer) && !Boxer->bStunned)
		return Play(DeltaSeconds);
	if (TapTime > 0.0f)
		return;
	TapTime = TimeBetweenTaps;
	TapForHisLife();
}

void FPlayer::TapForHisLife()
{
	if (IsHeld(*Boxer))
		return Boxer->InputClinch();
	if (Boxer->ConsumeTap())
		return;
	// He aims for the middle of the bar, and is off by a finger now and then.
	APG2FightKDMinigame* Knockdown = Boxer->GetKDMinigame();
	const float Miss = FMath::Abs(Knockdown->GetIndicatorPosition() - 0.5f);
	if (Knockdown->GetKnockedDownBoxer() == Boxer && Miss < FMath::FRandRange(0.05f, 0.3f))
		Boxer->ServerInputKDMinigameTap();
}

void FPlayer::Punch(EActionType Attack)
{
	Boxer->ServerSetAction(Attack, IE_Pressed);
	Boxer->ServerSetAction(Attack, IE_Released);
}

float FPlayer::GetStaminaShare() const
{
	return Boxer->TotalStamina > 0.0f ? Boxer->Stamina / Boxer->TotalStamina : 0.0f;
}
