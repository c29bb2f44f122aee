#include "Boxer/PG2BoxerFight.h"

#include "Boxer/PG2BoxerFeatures.h"
#include "Fight/PG2GameStateFight.h"
#include "FightTuning/FightFormulas.h"
#include "FightTuning/FightTuning.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"
#include "World/World.h"

void APG2BoxerFight::PrepareRound(int32 RoundIndex)
{
	// A guest begins the round with the same numbers.
	RepThrottles = FPG2RepThrottles();
	if (!bSpecialMoveBoostReady)
		SetupSpecialMoveBoost();
	if (RoundIndex == 0)
		ChangeSpecialMove(false, 0.0f);
	MultiRestart();
	SetSweatIntensity(GetRoundSweat(RoundIndex));
	if (RoundIndex == 0)
		FillNumbers();
	else
		RecoverInBreak(RoundIndex);
	SetUpFocusBoost();
	AIStartRound();
}

void APG2BoxerFight::MultiRestart_Implementation()
{
	Super::MultiRestart_Implementation();
	ResetBoxer();
}

float APG2BoxerFight::GetRoundSweat(int32 RoundIndex) const
{
	return FMath::IsWithin(RoundIndex, 0, 3) ? SweatIntensityInRound[RoundIndex] : 1.0f;
}

void APG2BoxerFight::FillNumbers()
{
	if (FighterProfile)
	{
		TotalHealth = StatLimits.ClampValue(EBoxerStatsRange::EBSR_TotalHealthPoints, GetMaxHealthForStat(HealthStat));
		TotalStamina =
			StatLimits.ClampValue(EBoxerStatsRange::EBSR_TotalStaminaPoints, GetMaxStaminaForStat(StaminaStat));
	}
	Health = MaxHealth = TotalHealth;
	Stamina = MaxStamina = TotalStamina;
}

void APG2BoxerFight::RecoverInBreak(int32 RoundIndex)
{
	ChangeHealth(false, MaxHealth);
	float Percent = HEALTH_STAT_ADD_BREAK_PERCENT * static_cast<float>(HealthStat);
	const APG2GameStateFight* Fight = GetGameStateFight(this);
	const int32 Rounds = Fight ? Fight->FightConfig.RoundsCount : 1;
	if (Rounds > 1)
	{
		const float Progress = static_cast<float>(RoundIndex - 1) / static_cast<float>(Rounds - 1);
		const float Left = static_cast<float>(Rounds - RoundIndex) / static_cast<float>(Rounds - 1);
		Percent *= Progress * HEALTH_STAT_ADD_BREAK_LAST_ROUND_SCALE + Left;
	}
	ChangeHealth(true, Percent * (TotalHealth - MaxHealth), true);
}

void APG2BoxerFight::SetUpFocusBoost()
{
	FocusBoost.StopEffects();
	FocusBoost.Effects.Empty();
	if (INFINITE_STAMINA_IN_FOCUS >= 1)
		FocusBoost.AddEffect(EBoostEffect::EBE_StaminaStopConsumption, FighterProfile, false, 0.0f, 1.0f);
	FocusBoost.AddEffect(EBoostEffect::EBE_DmgBodyPercent, FighterProfile, false, 0.0f, FOCUS_DAMAGE_BONUS);
	FocusBoost.AddEffect(EBoostEffect::EBE_DmgHeadPercent, FighterProfile, false, 0.0f, FOCUS_DAMAGE_BONUS);
}

void APG2BoxerFight::OnRoundEnded(int32 RoundIndex)
{
	if (HasAuthority())
		StopBoxing();
	// A guest sees only those of the round, too.
	if (FighterProfile)
		FighterProfile->RemoveAllBoosts();
}

void APG2BoxerFight::StopBoxing()
{
	// Not as input, which counts for nothing now.
	GetWorldTimerManager().ClearTimer(ActionTimer);
	ClearNextAction();
	BlockActionPending = EActionType::AT_ActionNone;
	if (IsAttackAction(Action))
		FinishAction(0.0f, 0.4f);
	if (Action != EActionType::AT_KnockdownRagdoll && !bKnockedDown)
		SetNextAction(FMath::Rand() % 100 <= 50 ? EActionType::AT_RoundEnd02 : EActionType::AT_RoundEnd01);
	DeactivateGloveEffects();
	// The round is summed up now.
	EndCombo();
}

void APG2BoxerFight::RefreshRoundFeatureLock()
{
	const UPG2GameInstance* Game = GetPG2GameInstance();
	UPG2PlayerProfile* Player = Game ? Game->GetPlayerProfile() : nullptr;
	if (Player && Player->GetCurrentFighter() == FighterProfile && Player->GetOptions().ParryControls == 0)
		FeatureMask &= ~PG2Features::Parry;
}
