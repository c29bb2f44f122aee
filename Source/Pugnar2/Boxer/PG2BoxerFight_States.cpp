#include "Boxer/PG2BoxerFight.h"

#include "Boxer/PG2BoxerFighterAnimInstance.h"
#include "Core/OnScreenMessages.h"
#include "Events/Deeds.h"
#include "Fighter/PG2FighterProfile.h"
#include "FightTuning/FightTuning.h"
#include "Game/PG2ControllerSound.h"
#include "Training/PG2TutorialManager.h"

namespace
{
constexpr float DazeShake = 5.0f;
}

void APG2BoxerFight::ServerSetStunState_Implementation(bool Active)
{
	if (Active != bStunned)
		MultiSetStunState(Active);
}

void APG2BoxerFight::MultiSetStunState_Implementation(bool Active)
{
	if (Active == bStunned)
		return;
	bStunned = Active;
	UPG2BoxerFighterAnimInstance* Anim = GetBoxerFightAnimInstance();
	if (Anim)
		Anim->StunStatus = Active;
	if (Active)
	{
		if (Anim)
			Anim->StunStatusAlpha = 1.0f;
		PlayCameraShake(DazeShake, EsapeHitCameraShake);
		ChangeConsciousness(false, -CONSCIOUSNESS_REGULAR_REGEN * OpponentStunDurationBonus);
	}
	UpdateMaxSpeed();
}

void APG2BoxerFight::ServerConsciousnessRecover_Implementation(float Value)
{
	ChangeConsciousness(true, Value);
}

bool APG2BoxerFight::ConsumeTap()
{
	if (bStunned)
		ServerConsciousnessRecover(MaxConsciousness * STUN_CONSCIOUSNESS_TAP_ADD);
	return bStunned;
}

void APG2BoxerFight::ServerSetEscapeState_Implementation(bool Active)
{
	if (Active == bEscapeState)
		return;
	if (Active)
	{
		++FightStatistic.Disorient;
		FOnScreenMessages::Get().Add(
			30.0f, FColor::White, FString::Printf(TEXT("Statistic: Disorient Count %d"), FightStatistic.Disorient));
		AINotifyEvent(ETriggerAction::ETA_DisorientOwn);
		if (Opponent)
			Opponent->AINotifyEvent(ETriggerAction::ETA_DisorientPlayer);
	}
	MultiSetEscapeState(Active);
	// The punch before it may have dazed him; that he comes round from it says nothing.
	APG2TutorialManager* Lesson = Active ? GetRunningLesson() : nullptr;
	if (Lesson && Lesson->GetCurrentState() == ETutorialState::ETS_FocusEarn)
		Lesson->ChangeTutorialState();
}

void APG2BoxerFight::MultiSetEscapeState_Implementation(bool Active)
{
	if (Active == bEscapeState)
		return;
	bEscapeState = Active;
	if (UPG2BoxerFighterAnimInstance* Anim = GetBoxerFightAnimInstance())
	{
		Anim->EscapeStatus = Active;
		if (Active)
			Anim->EscapeStatusAlpha = 1.0f;
	}
	MultiPlaySoundForAction(
		Active ? EGameplayAction::EGA_StartPlayerDisorient : EGameplayAction::EGA_EndPlayerDisorient);
	if (Active)
	{
		ChangeStamina(false, 0.0f);
		PlayCameraShake(DazeShake, EsapeHitCameraShake);
		if (Opponent)
			Deeds::Tell(*Opponent, EDeed::OpponentDisoriented);
	}
	if (IsLocalPlayer())
		PlayDazeSounds(Active);
	UpdateMaxSpeed();
}

void APG2BoxerFight::PlayDazeSounds(bool bStart) const
{
	UPG2ControllerSound* Sound = GetSound();
	if (!Sound)
		return;
	if (bStart)
	{
		PlaySoundHere(ESounds::Stunned);
		Sound->QueueSound(ESounds::Stunned, 2.5f, 0.01f, 0.3f);
		Sound->QueueSound(ESounds::Stunned, 2.0f, 3.01f, 0.0f);
		PlaySoundHere(ESounds::HeartBeat);
		return;
	}
	Sound->QueueSound(ESounds::HeartBeat, 0.5f, 0.01f, 0.0f);
	Sound->QueueSound(ESounds::Stunned, 0.5f, 0.01f, 0.0f);
	PlaySoundHere(ESounds::StunEnds);
}

void APG2BoxerFight::ServerSetFocusState_Implementation(bool Active)
{
	if (Active != bFocusActive)
		MultiSetFocusState(Active);
}

void APG2BoxerFight::MultiSetFocusState_Implementation(bool Active)
{
	if (Active)
	{
		MultiPlaySoundForAction(EGameplayAction::EGA_StartPlayerUsingFocus);
		FocusTimeLeft = FOCUS_BURN_OUT_TIME;
		bFocusBurning = true;
		bFocusActive = true;
		ChangeStamina(false, MaxStamina);
		ChangeConsciousness(true, MaxConsciousness * CONSCIOUSNESS_BONUS_SUPER_FOCUS);
		FocusBoost.StartEffects(GetWorld());
		OnBoxerFightEvent.Broadcast(this, EBoxerFightEvent::FocusStarted);
	}
	else
	{
		MultiPlaySoundForAction(EGameplayAction::EGA_EndPlayerUsingFocus);
		bFocusActive = false;
		FocusBoost.StopEffects();
	}
	UpdateMaxSpeed();
}

void APG2BoxerFight::OnRep_Focus()
{
	if (FighterProfile)
		FighterProfile->FocusPoints = FMath::Clamp(FMath::TruncToInt(Focus), 0, 100);
}

void APG2BoxerFight::ChangeOpponentConsciousness(float Value, bool Relative)
{
	if (Opponent)
		Opponent->ChangeConsciousness(Relative, Value);
}
