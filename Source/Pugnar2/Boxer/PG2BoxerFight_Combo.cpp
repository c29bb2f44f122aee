#include "Boxer/PG2BoxerFight.h"

#include "Animation/SkeletalMeshComponent.h"
#include "Events/Deeds.h"
#include "Fight/PG2GameStateFight.h"
#include "FightTuning/FightTuning.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2Sounds.h"
#include "Items/PG2SpecialMove.h"
#include "Profile/PG2PlayerProfile.h"
#include "Training/PG2TutorialManager.h"
#include "World/GameplayStatics.h"
#include "World/PhysicalMaterial.h"

namespace
{
/** From so many punches on the crowd goes wild. */
constexpr int32 MassiveCombo = 10;
/** Below this part of his stamina, punches may not count. */
constexpr float EmptyStamina = 0.05f;

const TCHAR* const HighestComboDamage = TEXT("CHD");

/** How hard a special move throws the head back. */
constexpr float StrongReaction = 2.3f;
/** What a special move does without a record of its own. */
constexpr float UsualSpecialDamage = 20.0f;

float GetPart(const TArray<int16>& Parts, int32 Index, float Default)
{
	return Parts.IsValidIndex(Index) ? static_cast<float>(Parts[Index]) : Default;
}
}

void APG2BoxerFight::RegisterComboHit(bool bPunch)
{
	// Each machine knows this rule for its own player only, and the host's decides.
	if (HasAuthority() && bPunch && bNewComboSystemEnabled && ComboAttackStamp == AttackCount)
		return EndCombo();

	// Who learns shall see what his stamina is good for.
	const bool bCountsAlways = STAMINA_EMPTY_COMBO_COUNT != 0 && !IsInLesson(APG2TutorialManager::FirstStageType);
	if (bCountsAlways || Stamina > EmptyStamina * TotalStamina)
	{
		if (ComboCounter < 3)
			AINotifyEvent(static_cast<int32>(ETriggerAction::ETA_Combo1) + ComboCounter);
		++ComboCounter;
	}
	const APG2GameStateFight* Fight = GetGameStateFight(this);
	if (!Fight)
		return;

	ComboAttackStamp = AttackCount;
	ConsciousnessHitMultiplier = FMath::Clamp(
		ConsciousnessHitMultiplier + CONSCIOUSNESS_HIT_MULTIPLICATION_ADD, 1.0f, CONSCIOUSNESS_HIT_MULTIPLICATION_MAX);
	if (ComboCounter > 0)
	{
		// Who is to tire himself out gets nothing back.
		const APG2TutorialManager* Lesson = Fight->TutorialManager;
		const bool bRewards = !Lesson || Lesson->GetCurrentState() != ETutorialState::ETS_StaminaWaste;
		if (bRewards && STAMINA_COMBO_REGEN_BONUS_THRESHOLD != 0
			&& ComboCounter % STAMINA_COMBO_REGEN_BONUS_THRESHOLD == 0)
			ChangeStamina(true, MaxStamina * STAMINA_COMBO_REGEN_BONUS);
		GetWorldTimerManager().SetTimer(ComboTimer, this, &APG2BoxerFight::EndCombo, TIME_TO_BREAK_COMBO);
	}
	OnShowOff.Broadcast(
		this, ComboCounter >= MassiveCombo ? EBoxerShowOffType::EBSOT_MassiveCombo : EBoxerShowOffType::EBSOT_Combo);
}

void APG2BoxerFight::MultiExtendCombo_Implementation()
{
	RegisterComboHit(false);
}

void APG2BoxerFight::EndCombo_Implementation()
{
	GetWorldTimerManager().ClearTimer(ComboTimer);
	if (ComboCounter > 1 && IsLocalPlayer())
		RecordCombo();
	ComboDamageSum = 0.0f;
	ComboCounter = 0;
	ComboAttackStamp = 0;
}

void APG2BoxerFight::RecordCombo()
{
	MaxComboCount = static_cast<uint8>(FMath::Clamp<int32>(ComboCounter, MaxComboCount, MAX_uint8));
	Deeds::Tell(*this, EDeed::ComboEnded, ComboCounter);
	UPG2PlayerProfile* Profile = GetPlayerProfile();
	const APG2GameStateFight* Fight = GetGameStateFight(this);
	if (!Profile || (Fight && Fight->FightConfig.TutorialNumber != 0))
		return;
	FKeyedRecord& Records = Profile->GetFightStatsData();
	Records.SetInt(
		HighestComboDamage, FMath::Max(Records.GetInt(HighestComboDamage), FMath::RoundToInt(ComboDamageSum)));
}

void APG2BoxerFight::MultiSpecialHitAction_Implementation(FVector HitLocation, uint8 SurfaceType)
{
	if (!Opponent)
		return;
	const bool bBody = SurfaceType == SurfaceType2;
	// What follows may end the punch, and its window must not close as that of a miss then.
	bAttackWindowOpen = false;
	PlaySoundHere(ESounds::HardPunchLands);
	OnShowOff.Broadcast(this, EBoxerShowOffType::EBSOT_SpecialMoveSuccess);
	Opponent->ApplySpecialMoveHit(0, bBody);
	Opponent->PlayHitEffects(EActionResultType::AR_ReceiveSpecialMove, Action, HitLocation);
	Opponent->PlayLightHitReaction(
		bBody ? EActionType::AT_AttackHookLeftBody : EActionType::AT_AttackHookLeftHead, StrongReaction);

	FightStatistic.AddEvent(Opponent,
		static_cast<EStatisticAction>(
			static_cast<int32>(EStatisticAction::ESA_SpecialMovePart1) + FMath::Clamp(SpecialMovePart, 0, 2)));
	Deeds::Tell(*this, EDeed::SpecialMoveLanded);
	FinishAction(0.0f, 0.2f);
	const APG2GameStateFight* Fight = GetGameStateFight(this);
	if (Fight && Fight->GetRemainingRoundTime() >= 2)
		ServerSetAction(static_cast<EActionType>(static_cast<int32>(EActionType::AT_SpecialMoveAttacker01)
			+ 2 * FMath::Clamp(SpecialMoveIndex, 0, 7)));
	// The animation that would let him fall doesn't come: the bell is too near, or the attacker has just been stunned.
	if (HasAuthority() && !IsInSpecialMove() && Opponent->SpecialMoveKD)
		Opponent->StartKnockdownFromNotify();
}

void APG2BoxerFight::ApplySpecialMoveHit(int32 PartIndex, bool bBody)
{
	bWasHit = true;
	APG2BoxerFight& Attacker = *Opponent;
	const FSpecialMove* Move = Attacker.FighterProfile ? Attacker.FighterProfile->GetEquippedSpecialMove() : nullptr;

	float Base = UsualSpecialDamage;
	float Percent = 0.0f;
	float StatFactor = 1.0f;
	float HealthMaxScale = 1.0f;
	if (Move)
	{
		Base = GetPart(Move->Damage, PartIndex, UsualSpecialDamage);
		Percent = GetPart(Move->DamagePercent, PartIndex, 0.0f);
		StatFactor += 0.25f
			* (Move->StrengthDamageCoefficient * Attacker.StrengthStat
				+ Move->StaminaDamageCoefficient * Attacker.StaminaStat
				+ Move->SpeedDamageCoefficient * Attacker.SpeedStat
				+ Move->HealthDamageCoefficient * Attacker.HealthStat);
		HealthMaxScale = Move->MaxHealthDamageScale;
	}
	const float Damage = StatFactor * Base + TotalHealth * Percent / 100.0f;
	SpecialMoveKD = Health < Damage && !bHealthFloorOne;

	const FFightModifier& Modifiers = Attacker.GetModifiers();
	Attacker.GainHealthByHit(Modifiers.HpByHitValue + Damage * Modifiers.HpByHitPercent, -Damage);
	ChangeHealth(true, -Damage);
	ChangeMaxHealth(true, -Damage * HealthMaxScale);
	ChangeSpecialMove(true, SPECIAL_MOVE_FROM_HIT);
	FightStatistic.SetLastHitWasSpecialMove(true);
	PlaySoundHere(ESounds::HardPunchLands);

	if (!bBody && IsBloodEnabled)
		UGameplayStatics::SpawnEmitterAttached(
			ShowsBlood() ? HitHaymakerTemplate : HitHaymakerTemplateNoBlood, Mesh, TEXT("b_head"));
}
