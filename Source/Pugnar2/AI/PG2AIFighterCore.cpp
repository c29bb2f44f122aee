#include "AI/PG2AIFighterCore.h"

#include "Boxer/PG2BoxerFight.h"
#include "Core/OnScreenMessages.h"

namespace
{
void Show(uint64 Key, const FColor& Color, const FString& Text)
{
	FOnScreenMessages::Get().Add(Key, 1.0f, Color, Text);
}
} // namespace

void UPG2AIFighterCore::ResetLevels()
{
	Super::ResetLevels();
	Aggression = 0.0f;
	Mode = EMode::Undecided;
}

FAIDrive UPG2AIFighterCore::Evaluate()
{
	Show(666, FColor::Cyan, FString::Printf(TEXT("Agressive Level = %d"), FMath::TruncToInt(Aggression * 100.0f)));
	const FView View = {
		GetPressureBalance(), GetConditionBalance(), GetGuardBalance(), GetHealthBalance(), GetPassivity(GetBoxer())};

	FAIDrive Drive;
	if (Mode == EMode::Attack)
		Drive.Attack = 1.0f;
	else if (Mode == EMode::Defence)
		Drive.Defence = 1.0f;
	Reconsider(View);
	if (WantsCounter())
	{
		Mode = EMode::Attack;
		return {1.0f, -1.0f};
	}
	if (Mode == EMode::Undecided)
		Drive = Decide(View);
	return {FMath::Clamp(Drive.Attack, -1.0f, 1.0f), FMath::Clamp(Drive.Defence, -1.0f, 1.0f)};
}

/** Does what he does now still make sense? */
void UPG2AIFighterCore::Reconsider(const FView& View)
{
	const float Chance = FMath::FRand();
	if (Mode == EMode::Attack)
	{
		if (FMath::Abs(View.Pressure - View.Condition) + (0.5f - View.Passivity) * Chance > 2.0f * Aggression)
			Mode = EMode::Undecided;
		else if (View.Passivity + View.Guard < -Level - 0.5f * Chance)
			Mode = EMode::Defence;
		else if (Chance * View.Passivity > 0.5f - 0.25f * Level)
			Mode = EMode::Undecided;
	}
	else if (Mode == EMode::Defence)
	{
		if (0.5f * View.Passivity > Chance * (1.0f - Aggression))
			Mode = EMode::Undecided;
		else if (View.Condition * Level > 0.25f || View.Guard * Level > 0.25f)
			Mode = EMode::Attack;
	}
}

/** One decision for each opening. */
bool UPG2AIFighterCore::WantsCounter()
{
	const APG2BoxerFight& Boxer = GetBoxer();
	const bool bOpening =
		Boxer.PerfectDodgeState == EPerfectDodge::PD_Active || Boxer.PerfectBlockState == EPerfectBlock::PB_Active;
	if (std::exchange(bPerfectReactionSeen, bOpening) || !bOpening)
		return false;

	Show(1, FColor::White, TEXT("Perfect Parry or Dodge for AI"));
	const bool bCounter = FMath::FRand() < CounterChance;
	Show(2, FColor::White, bCounter ? TEXT("Decision: Perform Counter") : TEXT("Decision: No Counter"));
	return bCounter;
}

FAIDrive UPG2AIFighterCore::Decide(const FView& View)
{
	FAIDrive Drive;
	if (FMath::FRand() > Aggression)
	{
		Drive.Attack = FMath::Abs(View.Condition) + Aggression * FMath::Clamp(View.Pressure, -0.25f, 1.0f);
		Drive.Defence = (1.0f - Aggression) * View.Condition - View.Health - View.Guard;
	}
	else
	{
		Drive.Attack = Aggression * View.Passivity + View.Condition + View.Guard;
		Drive.Defence = Aggression * View.Health - View.Condition - View.Pressure;
	}

	// Against somebody who waits, there is less to defend.
	const float Chance = FMath::FRand();
	const APG2BoxerFight* Opponent = GetOpponent();
	if (Opponent && Opponent->AICore && Chance < GetPassivity(*Opponent))
		Drive.Defence -= Chance;

	const bool bAttack = Drive.Attack > Drive.Defence;
	Mode = bAttack ? EMode::Attack : EMode::Defence;
	(bAttack ? Drive.Defence : Drive.Attack) = 0.0f;
	return Drive;
}
