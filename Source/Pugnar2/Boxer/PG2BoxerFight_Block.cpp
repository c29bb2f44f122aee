#include "Boxer/PG2BoxerFight.h"

#include "Boxer/PG2BoxerFighterAnimInstance.h"
#include "FightTuning/FightTuning.h"
#include "Shared/PG2Utils.h"

static constexpr float LeanThreshold = 0.5f;
static constexpr float LeanTime = 0.25f;
static constexpr float GuardSpeed = 20.0f;

void APG2BoxerFight::ServerBlockVector_Implementation(bool Horizontal, float BlockVector)
{
	if (bStunned)
		return;
	if (!Horizontal)
	{
		BlockSide = BlockVector;
		return;
	}

	const bool bSwitching = bParryLeanLatched && bParryLeanActive;
	const bool bLeans = MakeParryLean(BlockVector);
	if (!bLeans && !bSwitching)
	{
		if (PerfectBlockState == EPerfectBlock::PB_Pending)
			ClosePerfectBlock();
		return;
	}
	if (bLeans)
	{
		bParryLeanLatched = true;
		GetWorldTimerManager().SetTimer(
			ParryLeanTimer, [this] { bParryLeanActive = false; }, LeanTime);
		BlockLean = FMath::Sign(BlockVector);
		AttackClock = 0.0f;
		++FightStatistic.PerformedParry;
		ClientCountDefence(false);
	}
	OpenPerfectBlock();
}

/** Holding the input is one lean: it has to come back first, unless it goes to the other side. */
bool APG2BoxerFight::MakeParryLean(float Side)
{
	const bool bFar = FMath::Abs(Side) >= LeanThreshold;
	if (!bParryLeanLatched)
	{
		bParryLeanActive = bFar;
		return bFar;
	}
	if (bParryLeanActive)
		return bFar && Side * BlockLean < 0.0f;
	bParryLeanLatched = bFar;
	return false;
}

void APG2BoxerFight::OpenPerfectBlock()
{
	if (PerfectBlockState != EPerfectBlock::PB_Open)
		return;
	if (!Opponent || !IsAttackAction(Opponent->Action))
	{
		ClosePerfectBlock();
		return;
	}
	PerfectBlockState = EPerfectBlock::PB_Pending;
	GetWorldTimerManager().SetTimer(
		PerfectBlockTimer, this, &APG2BoxerFight::ClosePerfectBlock, PERFECT_BLOCK_DEFAULT_TIME_SPACE);
}

void APG2BoxerFight::ClosePerfectBlock()
{
	PerfectBlockState = EPerfectBlock::PB_Close;
	FTimerManager& Timers = GetWorldTimerManager();
	Timers.ClearTimer(PerfectBlockTimer);
	if (PERFECT_BLOCK_OPEN_COOLDOWN <= 0.0f)
		PerfectBlockState = EPerfectBlock::PB_Open;
	else
		Timers.SetTimer(
			PerfectBlockCooldownTimer, [this] { PerfectBlockState = EPerfectBlock::PB_Open; },
			PERFECT_BLOCK_OPEN_COOLDOWN);
}

/** Whoever couldn't raise or lower it at once, as he was stunned, stepping or parrying, does so as soon as he can. */
void APG2BoxerFight::FollowHeldGuard()
{
	// What waits for the end of a step comes first.
	if (IsDodgeMove(Movement))
		return;
	const bool bUp = Action == EActionType::AT_Block && !GetWorldTimerManager().IsTimerActive(BlockToBlockTimer);
	const bool bStanceEnds = Action == EActionType::AT_ParryIdle && !IsGuardAside();
	const bool bRaises =
		BlockActionPending == EActionType::AT_Block && (Action == EActionType::AT_ActionNone || bStanceEnds);
	const bool bLowers = BlockActionPending == EActionType::AT_BlockOut && (bUp || bStanceEnds);
	if (bRaises || bLowers)
		ServerSetAction(BlockActionPending);
}

void APG2BoxerFight::UpdateBlock(EActionType OpponentAction, float DeltaTime)
{
	FollowHeldGuard();
	const UPG2BoxerFighterAnimInstance* Anim = GetBoxerFightAnimInstance();
	const bool bBlocking = Anim && Anim->Action == EActionType::AT_Block;
	if (bBlocking)
	{
		FightStatistic.BlockTime += DeltaTime;
		FollowOpponentWithGuard(OpponentAction);
	}
	else
	{
		BlockLean = 0.0f;
		BlockSide = 1.0f;
	}

	float Speed = GuardSpeed;
	if (bEscapeState)
		Speed *= ESPACE_BLOCK_SPEED_REDUCTION;
	if (GetWorldTimerManager().IsTimerActive(BlockFreezeTimer))
		Speed *= DODGE_BLOCK_SPEED_REDUCTION;

	if (bBlocking && BlockLean != 0.0f)
		AnswerWithParry(OpponentAction);
	const FVector2D Target = bBlocking ? FVector2D(BlockLean, BlockSide) : FVector2D();
	BlockDirection = PG2Utils::StepTowards(BlockDirection, Target, Speed * DeltaTime);
	OnRep_BlockDirection();
}

void APG2BoxerFight::FollowOpponentWithGuard(EActionType OpponentAction)
{
	const bool bLeaning = bParryLeanActive;
	const bool bWrongSide = IsAttackLeft(OpponentAction) ? BlockLean > -0.5f : BlockLean < 0.5f;
	if (bLeaning && bWrongSide)
		return;
	if (IsAttackAction(OpponentAction))
		BlockSide = IsAttackHead(OpponentAction) ? 1.0f : -1.0f;
	if (!bLeaning)
		BlockLean = 0.0f;
}

void APG2BoxerFight::AnswerWithParry(EActionType OpponentAction)
{
	const bool bLeft = BlockLean < 0.0f;
	EActionType Parry = bLeft ? EActionType::AT_BlockParryHeadLeft : EActionType::AT_BlockParryHeadRight;
	if (BlockSide <= 0.0f)
		Parry = bLeft ? EActionType::AT_BlockParryBodyLeft : EActionType::AT_BlockParryBodyRight;
	else if (IsAttackJab(OpponentAction))
		Parry = bLeft ? EActionType::AT_BlockParryJabLeft : EActionType::AT_BlockParryJabRight;
	ServerSetAction(Parry);
}

bool APG2BoxerFight::IsBlocking(float Threshold) const
{
	return IsBlockParryAction(Action) || (Action == EActionType::AT_Block && BlockDirection.Size() >= Threshold);
}

void APG2BoxerFight::OnRep_BlockDirection()
{
	if (UPG2BoxerFighterAnimInstance* Anim = GetBoxerFightAnimInstance())
		Anim->BlockDirection = BlockDirection;
}
