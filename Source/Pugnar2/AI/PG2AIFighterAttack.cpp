#include "AI/PG2AIFighterAttack.h"

#include "Boxer/PG2BoxerFight.h"

namespace
{
/** The punch that somebody at the keyboard would choose: its kind, its target
 * and its hand. */
EActionType MakePunch(EActionType LeftHeadPunch, bool bBody, bool bRight)
{
	return static_cast<EActionType>(static_cast<int32>(LeftHeadPunch) + (bBody ? 2 : 0) + (bRight ? 1 : 0));
}
} // namespace

void UPG2AIFighterAttack::ResetLevels()
{
	Super::ResetLevels();
	HaymakerChance = 0.0f;
}

FAIAttack UPG2AIFighterAttack::Evaluate() const
{
	FAIAttack Attack;
	if (Level <= FMath::FRand() && GetGuardBalance() <= 1.0f - Level)
		return Attack;

	const float Care = FMath::FRand();
	Attack.bHaymaker = WantsHaymaker(GetConditionBalance());
	const bool bRight = !ChooseLeftHand(Care);

	EActionType Kind = EActionType::AT_AttackJabLeftHead;
	if (Level > FMath::FRand())
		Kind = EActionType::AT_AttackHookLeftHead;
	else if (Level > FMath::FRand())
		Kind = EActionType::AT_AttackUppercutLeftHead;

	// Who leans away takes his head out of reach, not his body; and only uppercuts go there.
	const float Chance = FMath::FRand();
	const APG2BoxerFight* Opponent = GetOpponent();
	const bool bBody = (Level > Chance && Opponent && !Opponent->DodgeInput.IsZero()) || 0.25f * Level > Chance;
	Attack.Punch = MakePunch(bBody ? EActionType::AT_AttackUppercutLeftHead : Kind, bBody, bRight);
	return Attack;
}

float UPG2AIFighterAttack::GetChargeLevel() const
{
	const APG2BoxerFight& Boxer = GetBoxer();
	if (!IsAttackAction(Boxer.Action))
		return 0.0f;
	const float Charge = Boxer.HaymakerChargeTime;
	if (Charge < 0.25f)
		return Charge;
	if (Charge < 1.0f)
		return 0.5f;
	return Charge < 2.0f ? 1.0f : std::fmod(Charge, 1.0f);
}

bool UPG2AIFighterAttack::WantsHaymaker(float Condition) const
{
	if (GetBoxer().bFocusActive)
		return false;
	const float Charge = GetChargeLevel();
	const float Reluctance = (FMath::FRand() + 1.0f - Condition) * 0.5f;
	if (HaymakerChance <= Reluctance || Charge >= 1.5f * HaymakerChance)
		return false;
	// To begin one takes more than to go on with it.
	return Charge != 0.0f || FMath::FRand() <= HaymakerChance;
}

/** Good boxers change hands. */
bool UPG2AIFighterAttack::ChooseLeftHand(float Care) const
{
	const bool bLeft = FMath::FRand() < 0.5f;
	const APG2BoxerFight& Boxer = GetBoxer();
	const EActionType Last = IsAttackAction(Boxer.Action) ? Boxer.Action : Boxer.PreviousAction;
	if (Level >= Care && IsAttackAction(Last) && Level > FMath::FRand())
		return !IsAttackLeft(Last);
	return bLeft;
}
