#include "Boxer/PG2BoxerFight.h"

#include "AI/PG2AIFighterAttack.h"
#include "AI/PG2AIFighterClinch.h"
#include "AI/PG2AIFighterClinchMinigame.h"
#include "AI/PG2AIFighterCore.h"
#include "AI/PG2AIFighterDefense.h"
#include "AI/PG2AIFighterFocus.h"
#include "AI/PG2AIFighterKOMinigame.h"
#include "AI/PG2AIFighterMovement.h"
#include "AI/PG2AIFighterSpecialMove.h"
#include "Boxer/PG2BoxerFightSteering.h"
#include "Boxer/PG2ControlScheme.h"
#include "Fight/PG2FightClinchMinigame.h"
#include "Fight/PG2FightKDMinigame.h"
#include "Fight/PG2GameStateFight.h"
#include "Profile/PG2PlayerProfile.h"
#include "World/World.h"

// A computer-controlled boxer: what his mind decides becomes what a player would press.

namespace
{
constexpr float PunchDistance = 150.0f;
constexpr float ClinchDistance = 120.0f;
constexpr float SpecialMoveDistance = 100.0f;

/** He thinks at half his speed, not at a tenth, while the world is slowed down. */
float GetThinkingTime(const UWorld& World, float DeltaTime)
{
	const float Dilation = World.GetFrameDilation();
	return (DeltaTime + DeltaTime / (Dilation > 0.001f ? Dilation : 1.0f)) * 0.5f;
}
} // namespace

void APG2BoxerFight::UpdateAI(float DeltaTime)
{
	if (AI.AggroTrigger.Advance(DeltaTime) && AICore)
		AICore->Aggression = AICore->BaseAggression;
	AI.BlockTimer -= DeltaTime;

	const float Thinking = GetThinkingTime(*GetWorld(), DeltaTime);
	AI.DecisionTimer -= Thinking;
	AI.Elapsed += Thinking;
	if (AI.DecisionTimer > 0.0f)
		return;
	AI.DecisionTimer += FMath::FRandRange(AITickTimeMin, AITickTimeMax);
	const float Elapsed = std::exchange(AI.Elapsed, 0.0f);

	const APG2GameStateFight* Fight = GetGameStateFight(this);
	if (!Fight || !Fight->IsRoundInProgress() || !IsAIPlaying() || !Opponent)
		return;
	if (Fight->Clinch && Fight->Clinch->IsActive())
		AIPlayClinch(Elapsed);
	else if (Fight->IsKnockdownActive())
		AIPlayKnockdown(*Fight->Knockdown);
	else
		AIFight(Elapsed);
}

void APG2BoxerFight::AIFight(float Elapsed)
{
	AIChooseStance(Elapsed);
	if (AI.Stance <= -0.5f && AI.AttackCooldown <= 0.0f)
		AIThrowPunch();
	else
		AIRestFromPunch(Elapsed);
	if (AI.Stance >= 0.0f)
		AIDefendItself();
	AIEvadeSpecialMove();
	if (Action == EActionType::AT_ActionNone)
		AIMove();
	AIUseMoment();
}

void APG2BoxerFight::AIChooseStance(float Elapsed)
{
	FAIDrive Drive = AICore->Evaluate();
	// Two strong wishes get in each other's way, so one of them may have to go.
	if (FMath::Abs(Drive.Attack + Drive.Defence) - 1.0f > FMath::FRand())
		(Drive.Attack < Drive.Defence ? Drive.Attack : Drive.Defence) = 0.0f;
	const float Target = Drive.Defence - Drive.Attack;
	const bool bCounter = FMath::IsNearlyEqual(Drive.Attack * Drive.Defence, -1.0f);
	AI.Stance = FMath::Clamp(bCounter ? Target : FMath::FInterpTo(AI.Stance, Target, Elapsed, 3.0f), -1.0f, 1.0f);
}

void APG2BoxerFight::AIThrowPunch()
{
	AI.AttackCooldown = -1.0f;
	const FAIAttack Attack = AIAttack->Evaluate();
	const bool bReaches = Attack.Punch != EActionType::AT_ActionNone && GetDistanceToOpponent() <= PunchDistance;
	if (Attack.bHaymaker && !bReaches)
		return;
	if (bReaches && Haymaker.State == EHaymaker::HS_None)
	{
		ServerSetAction(Attack.Punch, IE_Pressed);
		if (Attack.bHaymaker)
			return; // He holds it until he decides on something else.
	}
	constexpr float LongestHaymaker = 10.0f;
	if (Attack.bHaymaker && AttackClock <= LongestHaymaker)
		return;
	if (Haymaker.Action != EActionType::AT_ActionNone)
		ServerSetAction(Haymaker.Action, IE_Released);
}

void APG2BoxerFight::AIRestFromPunch(float Elapsed)
{
	if (AI.AttackCooldown < 0.0f)
	{
		AI.AttackCooldown = 1.0f;
		return;
	}
	if (IsAttackAction(Action) && AI.AttackCooldown < 0.75f)
		ServerSetAction(Action, IE_Released);
	AI.AttackCooldown = FMath::Max(AI.AttackCooldown - Elapsed, 0.0f);
}

void APG2BoxerFight::AIDefendItself()
{
	const FAIDefence Defence = AIDefense->Evaluate();
	if (Defence.bDodge && GetDistanceToOpponent() < PunchDistance)
	{
		if (FMath::FRand() < AI.DodgeAsDashChance)
			DodgeJump(-GetActorForwardVector());
		else
			DodgeButtonPressed(true);
	}

	const bool bBlocking = IsBlocking(0.0f);
	if (!Defence.bBlock)
	{
		if (bBlocking && AttackClock > 1.0f)
			ReleaseBlock();
		return;
	}
	if (!bBlocking && AI.BlockTimer <= 0.0f)
	{
		PressBlock(false);
		AI.BlockTimer = 1.0f;
	}
	if (Defence.ParrySide != 0.0f)
		OnTouchDrag(FVector(Defence.ParrySide, 0.0f, 2.0f));
}

void APG2BoxerFight::AIEvadeSpecialMove()
{
	const bool bInDanger = Opponent->Action == EActionType::AT_AttackSpecial;
	const bool bNew = bInDanger && !AI.bReactedToSpecialMove;
	AI.bReactedToSpecialMove = bInDanger;
	if (bNew && FMath::FRand() < AI.SpecialMoveEvadeChance)
		DodgeJump(-GetActorForwardVector());
}

void APG2BoxerFight::AIMove()
{
	const FAIStep Step = AIMovement->Evaluate();
	if (Step.Dash > 0.0f && AI.Stance < 0.0f)
		DodgeJump(GetActorForwardVector());
	else if (Step.Dash < 0.0f && AI.Stance > 0.0f)
		DodgeJump(-GetActorForwardVector());
	else if (Step.Side != 0.0f)
	{
		SideStepRight = Step.Side > 0.0f;
		DodgeJump(SideStepRight ? GetActorRightVector() : -GetActorRightVector());
	}
}

void APG2BoxerFight::AIUseMoment()
{
	const float Distance = GetDistanceToOpponent();
	const bool bCharged = SpecialMove >= static_cast<float>(AI.SpecialMoveActivationLevel) / 3.0f;
	if (bCharged && Distance < SpecialMoveDistance && AISpecialMove->Evaluate())
		InputSpecialMove();
	if (!bFocusActive && Focus >= TotalFocus && AIFocus->Evaluate())
		InputFocus();
	if (CanClinch() && Distance < ClinchDistance && AIClinch->Evaluate())
		InputClinch();
}

void APG2BoxerFight::AIPlayClinch(float Elapsed)
{
	constexpr float MostTaps = 10.0f;
	const FAIClinchMove Move = AIClinchMinigame->Evaluate();
	AI.ClinchTaps = FMath::Clamp(AI.ClinchTaps + Move.TapRate * 1000.0f * Elapsed, 0.0f, MostTaps);
	for (; AI.ClinchTaps >= 1.0f; AI.ClinchTaps -= 1.0f)
		InputClinch();
	if (!Move.bPunch)
		return;
	// Hooks and uppercuts: there is no room for a jab.
	constexpr int32 FirstPunch = static_cast<int32>(EActionType::AT_AttackHookLeftHead);
	ServerSetAction(static_cast<EActionType>(FirstPunch + FMath::RandHelper(8)), IE_Pressed);
}

void APG2BoxerFight::AIPlayKnockdown(APG2FightKDMinigame& Minigame)
{
	if (!bKnockedDown || Minigame.HasAIDecided())
		return;
	Minigame.SetAIDecided();
	if (AIShouldGetUp(KDcounter))
		Minigame.ServerInstantWin(this);
}

bool APG2BoxerFight::AIShouldGetUp(int32 KnockdownNumber) const
{
	// Where nobody is counted out, the player would wait for ever.
	if (const APG2FightKDMinigame* Minigame = GetKDMinigame(); Minigame && Minigame->IsCountStopped())
		return true;
	if (static_cast<float>(KnockdownNumber) >= MaxKD)
		return false;
	if (AI.KDUps.IsEmpty())
		return AIKDMinigame->Evaluate();
	const int32 AlreadyUp = KnockdownNumber - 1;
	if (!AI.KDUps.Contains(AlreadyUp))
		return true;
	const bool bMayGoOn = AI.KDUps.ContainsByPredicate([&](int32 Ups) { return Ups >= KnockdownNumber; });
	return bMayGoOn && AI.KDUps[FMath::RandHelper(AI.KDUps.Num())] != AlreadyUp;
}

void APG2BoxerFight::AINotifyEvent(int32 Event)
{
	float Aggression = 0.0f;
	if (IsAIPlaying() && AICore && AI.AggroTrigger.Try(static_cast<ETriggerAction>(Event), Aggression))
		AICore->Aggression = Aggression;
}

void APG2BoxerFight::AIStartRound()
{
	const TArray<int32>& Levels = AI.SpecialMoveActivations;
	AI.SpecialMoveActivationLevel = Levels.IsEmpty() ? 1 : Levels[FMath::RandHelper(Levels.Num())];
	AI.AggroTrigger.RerollProbabilities();
}

void APG2BoxerFight::AISetMode(EAIMode Mode, bool Force)
{
	if (!Force && !HasAuthority())
		return;
	// Nobody else would let go of what it holds.
	if (IsAIPlaying() && Mode != EAIMode::AILM_Play)
	{
		ReleaseBlock();
		if (Haymaker.State != EHaymaker::HS_None)
			TakeBack();
	}
	AIMode = Mode;
	if (!Steering)
		return;
	const UPG2PlayerProfile* Player = GetPlayerProfile();
	if (Mode == EAIMode::AILM_Play)
		Steering->Enabled = true;
	else if (Player)
		Steering->Enabled = Player->GetControlScheme() != EControlScheme::OneZone;
}

void APG2BoxerFight::AIOpponentSetMode(EAIMode Mode)
{
	if (Opponent && HasAuthority())
		Opponent->AISetMode(Mode, false);
}
