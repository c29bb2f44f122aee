#include "Boxer/PG2BoxerFight.h"

#include "Boxer/PG2BoxerFeatures.h"
#include "Fight/PG2GameStateFight.h"
#include "Fight/PG2WorldSettings.h"
#include "FightTuning/FightTuning.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2ControllerSound.h"
#include "Items/PG2SpecialMove.h"
#include "Shared/PG2Utils.h"
#include "World/PlayerController.h"
#include "World/World.h"

/** The bar counts as a third or two a little early. */
static constexpr float OneThird = 0.33f;
static constexpr float TwoThirds = 0.66f;
/** Seconds of the round that each part of the move needs. */
static constexpr float PartTimes[] = {0.0f, 3.0f, 4.5f, 6.0f};

/** Who can't begin the move now shall not pay for it. */
static bool CanBeginSpecialMove(const APG2BoxerFight& Boxer)
{
	const APG2GameStateFight* Fight = GetGameStateFight(&Boxer);
	// A beaten boxer could fell the other one, too, and nobody would count for both. Nobody hits one who falls.
	const bool bFalls = Boxer.IsFalling() || (Boxer.Opponent && Boxer.Opponent->IsFalling());
	return (!Fight || Fight->GetRemainingRoundTime() > 0) && Boxer.CanAct() && !IsSyncAction(Boxer.Action) && !bFalls
		&& !IsKnockdownAction(Boxer.Action) && Boxer.Action != EActionType::AT_AttackClinch;
}

float APG2BoxerFight::GetSpecialMoveRefillFactor() const
{
	if (SpecialMove < OneThird)
		return SPECIAL_MOVE_REFILL_1OF3;
	return SpecialMove < TwoThirds ? SPECIAL_MOVE_REFILL_2OF3 : SPECIAL_MOVE_REFILL_3OF3;
}

float APG2BoxerFight::DivideBySpecialMoveRefillFactor(float Amount) const
{
	const float Factor = GetSpecialMoveRefillFactor();
	return Factor > 0.01f ? Amount / Factor : Amount;
}

void APG2BoxerFight::InputSpecialMove()
{
	ServerInputSpecialMoveAction();
	// Until the host has answered, a guest sees at his glove that the move is on its way.
	if (HasAuthority() || SpecialMove < OneThird || !FighterProfile || !FighterProfile->GetEquippedSpecialMove())
		return;
	DeactivateGloveEffect(EParticleEffect::PE_HaymakerCharged);
	HaymakerCharged = SpawnGloveEffect(HaymakerChargedTemplate, EActionType::AT_AttackSpecial);
	GetWorldTimerManager().SetTimer(SpecialMoveEffectTimer,
		FTimerDelegate::CreateUObject(
			this, &APG2BoxerFight::DeactivateGloveEffect, EParticleEffect::PE_HaymakerCharged),
		SPECIAL_MOVE_SLOMO_IN + SPECIAL_MOVE_SLOMO_DURATION + SPECIAL_MOVE_SLOMO_OUT);
}

void APG2BoxerFight::ServerInputSpecialMoveAction_Implementation()
{
	const FSpecialMove* Move = FighterProfile ? FighterProfile->GetEquippedSpecialMove() : nullptr;
	const int32 Level = FMath::TruncToInt(SpecialMove / OneThird);
	if (!Move || Level < 1 || !PG2Utils::HasBitFlag(FeatureMask, PG2Features::SpecialMove)
		|| !CanBeginSpecialMove(*this))
		return;

	APG2WorldSettings* Settings = GetFightWorldSettings();
	if (Settings && Action != EActionType::AT_AttackSpecial)
		Settings->SlowMotion.Start({.Dilation = SPECIAL_MOVE_SLOMO_VALUE,
			.Hold = SPECIAL_MOVE_SLOMO_DURATION,
			.BlendIn = SPECIAL_MOVE_SLOMO_IN,
			.BlendOut = SPECIAL_MOVE_SLOMO_OUT});
	ChangeSpecialMove(false, 0.0f);
	ServerSetSpecialMoveInfo(Move->SpecialMoveIndex, Level - 1);
	ServerSetAction(EActionType::AT_AttackSpecial);
	PlaySoundHere(GetDistanceToOpponent() >= 120.0f ? ESounds::SpecialMoveFails : ESounds::SpecialMoveStarts);
}

void APG2BoxerFight::ServerSetSpecialMoveInfo_Implementation(int32 SpecialIndex, int32 SpecialPart)
{
	const int32 TimeLeft = GetRoundTimeLeft();
	if (TimeLeft >= 2)
	{
		SpecialPart = FMath::Clamp(SpecialPart, 0, static_cast<int32>(std::size(PartTimes)) - 1);
		while (SpecialPart > 0 && PartTimes[SpecialPart] > static_cast<float>(TimeLeft))
			--SpecialPart;
	}
	MultiSetSpecialMoveInfo(SpecialIndex, SpecialPart);
}

void APG2BoxerFight::MultiSetSpecialMoveInfo_Implementation(int32 SpecialIndex, int32 SpecialPart)
{
	SpecialMoveIndex = SpecialIndex;
	SpecialMovePart = SpecialPart;
}

void APG2BoxerFight::TestSpecialMove(int32 Index, int32 Part, int32 Player)
{
	APG2BoxerFight* Boxer = Player == 1 ? this : Opponent;
	if (!Boxer)
		return;
	Boxer->ServerSetSpecialMoveInfo(Index - 1, Part - 1);
	Boxer->ServerSetAction(EActionType::AT_AttackSpecial);
	if (Boxer != this)
		PlaySoundHere(ESounds::SpecialMoveStarts);
}

void APG2BoxerFight::RefillSpecialMove(float DeltaTime)
{
	const FFightModifier& Modifiers = GetModifiers();
	const float Amount = DivideBySpecialMoveRefillFactor(Modifiers.SpecialMoveFillValue)
		* (Modifiers.SpecialMoveFillPercent + 1.0f) * DeltaTime;
	if (Amount != 0.0f)
		ChangeSpecialMove(true, Amount);
}

void APG2BoxerFight::PlaySpecialMoveLevelSounds(float OldValue)
{
	const APlayerController* Player = GetWorld()->GetFirstPlayerController();
	if (!Player || Player != GetController())
		return;
	if (SpecialMove >= 1.0f && OldValue < 1.0f)
	{
		constexpr float OverTheCrowd = 5.0f;
		PlaySoundHere(ESounds::SpecialMoveReady);
		if (UPG2ControllerSound* Sound = GetSound())
			Sound->PlaySound2D(ESounds::SpecialMoveReady, OverTheCrowd);
	}
	else if (SpecialMove > TwoThirds && SpecialMove < 1.0f && OldValue < TwoThirds)
		PlaySoundHere(ESounds::SpecialMoveTwoThirds);
	else if (SpecialMove > OneThird && SpecialMove <= TwoThirds && OldValue < OneThird)
		PlaySoundHere(ESounds::SpecialMoveThird);
}
