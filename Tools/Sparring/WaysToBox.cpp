#include "WaysToBox.h"

#include "Boxer/PG2BoxerFeatures.h"
#include "Boxer/PG2BoxerFight.h"
#include "Fight/PG2FightClinchMinigame.h"
#include "Fight/PG2FightKDMinigame.h"
#include "Shared/FindRow.h"
#include "Shared/PG2Utils.h"

#include <cstdio>
#include <sstream>

namespace
{
constexpr int32 FirstPunch = static_cast<int32>(EActionType::AT_AttackJabLeftHead);
constexpr int32 PunchCount = 12;

bool IsHeld(const APG2BoxerFight& Boxer)
{
	const APG2FightClinchMinigame* Clinch = Boxer.GetClinchMinigame();
	return Clinch && Clinch->IsActive();
}

/** Whoever can't defend himself now. */
bool IsOpen(const APG2BoxerFight& Boxer)
{
	return Boxer.IsStunned() || Boxer.IsInEscapeState();
}

/** What sensible players do differently. */
struct FHabits
{
	/** How many of the head punches that he sees he dodges. */
	float Dodges = 0.2f;
	/** He steps aside instead. */
	bool bSteps = false;
	/** What follows a dodge. */
	EActionType Counter = EActionType::AT_AttackHookRightHead;
	/** The only punch that he knows. */
	EActionType OnlyPunch = EActionType::AT_ActionNone;
	/** What he throws at somebody who stands open. */
	EActionType Finisher = EActionType::AT_ActionNone;
	bool bFinishesWithHaymaker = false;
	float Haymakers = 0.0f;
};

/** Short combinations, the guard up against most of what comes, and a dodge now and then. */
class FSensiblePlayer : public FPlayer
{
public:
	explicit FSensiblePlayer(const FHabits& InHabits = {}) : Habits(InHabits) {}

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
		if (Charging != EActionType::AT_ActionNone)
			return Release();
		if (Combination.IsEmpty())
			ThinkOfSomething();
		if (Combination.IsEmpty())
			return;
		const EActionType Next = Combination[0];
		Combination.RemoveAt(0);
		if (bHaymaker)
			return Charge(Next);
		Punch(Next);
		Busy = FMath::FRandRange(0.28f, 0.4f);
	}
	virtual bool IsMomentForSpecialMove() const override
	{
		constexpr float Reach = 100.0f;
		return !bGuards && Boxer->Action == EActionType::AT_ActionNone && Boxer->GetDistanceToOpponent() < Reach
			&& !Boxer->Opponent->DodgeActive;
	}

private:
	FHabits Habits;
	TArray<EActionType> Combination;
	float RestTime = 0.5f;
	float GuardTime = 0.0f;
	bool bGuards = false;
	bool bHaymaker = false;
	/** The punch that his finger holds. */
	EActionType Charging = EActionType::AT_ActionNone;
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
		if (bMayDodge && IsAttackHead(Boxer->Opponent->Action) && FMath::FRand() < Habits.Dodges)
			return Dodge();
		HoldGuard(true);
		GuardTime = FMath::FRandRange(0.5f, 0.9f);
	}
	void Dodge()
	{
		if (!Habits.bSteps)
			Boxer->DodgeButtonPressed(true);
		else
			Boxer->DodgeJump(Boxer->GetActorRightVector() * (IsAttackLeft(Boxer->Opponent->Action) ? 1.0f : -1.0f));
		Busy = 0.4f;
		// Who has learnt to dodge has learnt what it is good for.
		if (Habits.Dodges >= 1.0f)
			Combination = {Habits.Counter, EActionType::AT_AttackJabLeftHead};
	}
	void HoldGuard(bool bHeld)
	{
		bGuards = bHeld;
		Boxer->HoldBlock(bHeld);
	}
	void Charge(EActionType Attack)
	{
		Boxer->ServerSetAction(Attack, IE_Pressed);
		Busy = 1.15f;
		Charging = Attack;
		Combination.Empty();
		bHaymaker = false;
	}
	void Release()
	{
		Boxer->ServerSetAction(Charging, IE_Released);
		Busy = 0.4f;
		Charging = EActionType::AT_ActionNone;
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
		if (Habits.OnlyPunch != AT_ActionNone)
			Combination = {Habits.OnlyPunch, GetOtherHand(Habits.OnlyPunch)};
		if (Habits.Finisher != AT_ActionNone && IsOpen(*Boxer->Opponent))
		{
			Combination = {Habits.Finisher, GetOtherHand(Habits.Finisher)};
			bHaymaker = Habits.bFinishesWithHaymaker;
			RestTime = 0.6f;
		}
		if (FMath::FRand() < Habits.Haymakers)
		{
			Combination = {AT_AttackHookRightHead};
			bHaymaker = true;
		}
	}
	static EActionType GetOtherHand(EActionType Attack)
	{
		return static_cast<EActionType>(static_cast<int32>(Attack) + (IsAttackLeft(Attack) ? 1 : -1));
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

/** Stays behind his guard, and answers each blow that the other one has left there, always with the same. */
class FAnswer : public FPlayer
{
public:
	explicit FAnswer(EActionType InAttack) : Attack(InAttack) {}

protected:
	virtual void Play(float DeltaSeconds) override
	{
		const bool bPunch = IsAttackAction(Boxer->Opponent->Action);
		const bool bOver = std::exchange(bPunchSeen, bPunch) && !bPunch;
		if (Busy > 0.0f && Busy <= DeltaSeconds)
			Punch(Attack);
		else if (Busy <= 0.0f && bOver)
			Busy = FMath::FRandRange(0.1f, 0.25f);
		else if (Busy <= 0.0f && Boxer->Action == EActionType::AT_ActionNone)
			Boxer->HoldBlock(true);
	}

private:
	EActionType Attack;
	bool bPunchSeen = false;
};

using FMove = void (*)(APG2BoxerFight& Boxer);

template <EActionType Attack>
void Load(APG2BoxerFight& Boxer)
{
	Boxer.ServerSetAction(Attack, IE_Pressed);
}

template <EActionType Attack>
void LetGo(APG2BoxerFight& Boxer)
{
	Boxer.ServerSetAction(Attack, IE_Released);
}

template <EActionType Attack>
void Throw(APG2BoxerFight& Boxer)
{
	Load<Attack>(Boxer);
	LetGo<Attack>(Boxer);
}

void Guard(APG2BoxerFight& Boxer)
{
	Boxer.HoldBlock(true);
}

void Open(APG2BoxerFight& Boxer)
{
	Boxer.HoldBlock(false);
}

void Slip(APG2BoxerFight& Boxer)
{
	Boxer.DodgeButtonPressed(true);
}

void StepIn(APG2BoxerFight& Boxer)
{
	Boxer.DodgeJump(Boxer.GetActorForwardVector());
}

void StepBack(APG2BoxerFight& Boxer)
{
	Boxer.DodgeJump(-Boxer.GetActorForwardVector());
}

void StepAside(APG2BoxerFight& Boxer)
{
	Boxer.DodgeJump(Boxer.GetActorRightVector());
}

void HoldOn(APG2BoxerFight& Boxer)
{
	Boxer.InputClinch();
}

using enum EActionType;

struct FNamedMove
{
	const char* Name;
	FMove Move;
};
constexpr FNamedMove KnownMoves[] = {
	{"jab-left", Throw<AT_AttackJabLeftHead>},
	{"jab-right", Throw<AT_AttackJabRightHead>},
	{"hook-left", Throw<AT_AttackHookLeftHead>},
	{"hook-right", Throw<AT_AttackHookRightHead>},
	{"uppercut-left", Throw<AT_AttackUppercutLeftHead>},
	{"uppercut-right", Throw<AT_AttackUppercutRightHead>},
	{"body-jab", Throw<AT_AttackJabLeftBody>},
	{"body-hook", Throw<AT_AttackHookLeftBody>},
	{"body-uppercut", Throw<AT_AttackUppercutLeftBody>},
	{"body-jab-right", Throw<AT_AttackJabRightBody>},
	{"body-hook-right", Throw<AT_AttackHookRightBody>},
	{"body-uppercut-right", Throw<AT_AttackUppercutRightBody>},
	{"load-hook", Load<AT_AttackHookLeftHead>},
	{"let-go-hook", LetGo<AT_AttackHookLeftHead>},
	{"load-uppercut", Load<AT_AttackUppercutLeftHead>},
	{"let-go-uppercut", LetGo<AT_AttackUppercutLeftHead>},
	{"guard", Guard},
	{"open", Open},
	{"dodge", Slip},
	{"step-in", StepIn},
	{"step-back", StepBack},
	{"step-aside", StepAside},
	{"hold-on", HoldOn},
};

/** One movement after the other, each with its seconds, whatever happens. */
class FRoutine : public FPlayer
{
public:
	/** False when it has something that nobody knows. */
	bool Learn(std::string Text)
	{
		std::ranges::replace(Text, '+', ' ');
		std::istringstream Words(Text);
		for (std::string Name; Words >> Name;)
		{
			const FNamedMove* Known = FindRow(KnownMoves, &FNamedMove::Name, Name);
			float Seconds = 0.0f;
			if (!Known || !(Words >> Seconds))
				return false;
			Moves.Add({Known->Move, Seconds});
		}
		return !Moves.IsEmpty();
	}

protected:
	virtual void Play(float DeltaSeconds) override
	{
		if (Busy > 0.0f)
			return;
		const auto& [Move, Seconds] = Moves[Next];
		Next = (Next + 1) % Moves.Num();
		Busy = Seconds;
		Move(*Boxer);
	}

private:
	TArray<TPair<FMove, float>> Moves;
	int32 Next = 0;
};

class FIdler : public FPlayer
{
protected:
	virtual void TapForHisLife() override {}
};

#define NEW_PLAYER(...) [] { return TUniquePtr<FPlayer>(new __VA_ARGS__); }
#define ROUTINE(Moves) [] { return MakeRoutine(Moves); }
}

TUniquePtr<FPlayer> MakeRoutine(const std::string& Moves)
{
	auto Routine = MakeUnique<FRoutine>();
	return Routine->Learn(Moves) ? std::move(Routine) : nullptr;
}

const TArray<FWayToBox>& GetWaysToBox()
{
	static const TArray<FWayToBox> Ways = {
		{"sensible", NEW_PLAYER(FSensiblePlayer), true, EWayKind::Sensible},
		{"any-keys", NEW_PLAYER(FHastyPlayer), true, EWayKind::Taps},
		{"guard-jab", NEW_PLAYER(FAnswer(AT_AttackJabLeftHead)), true, EWayKind::Trick},
		{"guard-hook", NEW_PLAYER(FAnswer(AT_AttackHookRightBody)), true, EWayKind::Trick},
		{"dancing", ROUTINE("dodge 0.45+hook-left 0.45+hook-right 0.45"), true, EWayKind::Trick},
		{"jabs", ROUTINE("jab-left 0.45"), true, EWayKind::Trick},
		{"body-hooks", ROUTINE("body-hook 0.6"), true, EWayKind::Trick},
		{"drill", ROUTINE("jab-left 0.35+jab-right 0.35+hook-left 0.5+guard 1.6+open 0.05"), true, EWayKind::Trick},
		{"hit-and-run", ROUTINE("step-in 0.6+jab-left 0.35+hook-right 0.45+step-back 0.8+step-back 0.8"), true,
			EWayKind::Trick},
		{"around", ROUTINE("step-aside 0.7+body-hook 0.5+hook-right 0.5"), true, EWayKind::Trick},
		{"loads", ROUTINE("load-hook 1.15+let-go-hook 0.5"), true, EWayKind::Trick},
		{"retreats", ROUTINE("step-back 0.8+load-hook 1+let-go-hook 0.4"), true, EWayKind::Trick},
		{"body-slips", ROUTINE("body-jab 0.45+dodge 0.45"), true, EWayKind::Trick},
		{"body-upper", ROUTINE("body-uppercut 0.5"), true, EWayKind::Trick},
		{"waits", ROUTINE("guard 1"), true, EWayKind::Trick},
		{"holds-on", ROUTINE("hold-on 0.3+jab-left 0.4+jab-right 0.4+guard 0.6+open 0.05"), true, EWayKind::Trick},
		{"sensible0", NEW_PLAYER(FSensiblePlayer)},
		{"any-keys0", NEW_PLAYER(FHastyPlayer)},
		{"alert", NEW_PLAYER(FSensiblePlayer({.Dodges = 1.0f})), true},
		{"footwork", NEW_PLAYER(FSensiblePlayer({.Dodges = 1.0f, .bSteps = true})), true},
		{"counter-jab", NEW_PLAYER(FSensiblePlayer({.Dodges = 1.0f, .Counter = AT_AttackJabRightHead})), true},
		{"counter-upper", NEW_PLAYER(FSensiblePlayer({.Dodges = 1.0f, .Counter = AT_AttackUppercutRightHead})), true},
		{"hooks", NEW_PLAYER(FSensiblePlayer({.OnlyPunch = AT_AttackHookLeftHead}))},
		{"uppercuts", NEW_PLAYER(FSensiblePlayer({.OnlyPunch = AT_AttackUppercutLeftHead}))},
		{"haymakers", NEW_PLAYER(FSensiblePlayer({.Haymakers = 0.4f}))},
		{"end-jab", NEW_PLAYER(FSensiblePlayer({.Finisher = AT_AttackJabLeftHead}))},
		{"end-hook", NEW_PLAYER(FSensiblePlayer({.Finisher = AT_AttackHookLeftHead}))},
		{"end-upper", NEW_PLAYER(FSensiblePlayer({.Finisher = AT_AttackUppercutLeftHead}))},
		{"end-hay", NEW_PLAYER(FSensiblePlayer({.Finisher = AT_AttackHookLeftHead, .bFinishesWithHaymaker = true}))},
		{"jab/3s", ROUTINE("jab-left 3")},
		{"nothing", NEW_PLAYER(FIdler)},
	};
	return Ways;
}

std::vector<FWayToBox> FindWays(const std::string& Names)
{
	std::vector<FWayToBox> Ways;
	std::istringstream Text(Names);
	for (std::string Name; std::getline(Text, Name, ',');)
	{
		if (const FWayToBox* Known = FindRow(GetWaysToBox(), &FWayToBox::Name, Name))
			Ways.push_back(*Known);
		else if (MakeRoutine(Name))
			Ways.push_back({Name, [Name] { return MakeRoutine(Name); }, true, EWayKind::Trick});
		else
		{
			std::fprintf(stderr, "Nobody boxes like \"%s\". There are:", Name.c_str());
			for (const FWayToBox& Way : GetWaysToBox())
				std::fprintf(stderr, " %s", Way.Name.c_str());
			std::fprintf(stderr, "\n");
			return {};
		}
	}
	return Ways;
}

void FPlayer::Tick(APG2BoxerFight& InBoxer, float DeltaSeconds)
{
	constexpr float TimeBetweenTaps = 0.16f;
	Boxer = &InBoxer;
	Busy -= DeltaSeconds;
	TapTime -= DeltaSeconds;
	const APG2FightKDMinigame* Knockdown = Boxer->GetKDMinigame();
	const bool bDown = Knockdown && Knockdown->IsActive();
	if (!bDown && !IsHeld(*Boxer) && !Boxer->bStunned)
	{
		Play(DeltaSeconds);
		return LookAtButtons(DeltaSeconds);
	}
	if (TapTime > 0.0f)
		return;
	TapTime = TimeBetweenTaps;
	TapForHisLife();
}

void FPlayer::LookAtButtons(float DeltaSeconds)
{
	constexpr float TimeToNotice = 0.5f;
	constexpr float OneThird = 0.33f;
	constexpr float Reach = 100.0f;
	const bool bFocusLit = Boxer->Focus >= Boxer->TotalFocus && !Boxer->bFocusActive;
	FocusLitTime = bFocusLit ? FocusLitTime + DeltaSeconds : 0.0f;
	SpecialMoveLitTime = Boxer->SpecialMove >= OneThird ? SpecialMoveLitTime + DeltaSeconds : 0.0f;
	if (!bPressesLitButtons)
		return;
	if (FocusLitTime > TimeToNotice && Boxer->GetDistanceToOpponent() < Reach)
		Boxer->InputFocus();
	if (SpecialMoveLitTime > TimeToNotice && IsMomentForSpecialMove())
		Boxer->InputSpecialMove();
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
