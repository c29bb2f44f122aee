#include "Fight/PG2FightClinchMinigame.h"

#include "Boxer/PG2BoxerFight.h"
#include "Fighter/PG2FighterProfile.h"
#include "Training/PG2ControllerMinigames.h"

void APG2FightClinchMinigame::PostInitializeComponents()
{
	Super::PostInitializeComponents();
	if (const UPG2ControllerMinigames* Minigames = UPG2ControllerMinigames::Get())
		Params = Minigames->GetClinchParams();
}

void APG2FightClinchMinigame::StartMinigame(APG2BoxerFight* Instigator)
{
	if (!Instigator || !Instigator->Opponent)
		return;
	SetSide(Clinching, Instigator, Params.TapMultiplierA, Params.HealPowerA);
	SetSide(Clinched, Instigator->Opponent, Params.TapMultiplierD, Params.HealPowerD);
	Balance = 0.5f;
	Begin();
}

void APG2FightClinchMinigame::SetSide(FSide& Side, APG2BoxerFight* Boxer, float TapMultiplier, float HealPower)
{
	Side.Boxer = Boxer;
	Side.TapTimes.Empty();
	Side.TapMultiplier = TapMultiplier;
	Side.HealPower = HealPower;
}

void APG2FightClinchMinigame::Finish()
{
	if (!IsActive() || !HasAuthority())
		return;
	RecordResult();
	End();
}

void APG2FightClinchMinigame::InputTap(APG2BoxerFight* Boxer, float Time)
{
	if (!IsActive() || !Boxer || (Boxer != Clinching.Boxer && Boxer != Clinched.Boxer))
		return;

	const bool bIsClinching = Boxer == Clinching.Boxer;
	FSide& Side = bIsClinching ? Clinching : Clinched;
	Side.TapTimes.Add(FMath::Clamp(Time, 0.0f, GetCurrentTime()));
	if (Side.TapTimes.Num() > RememberedTaps)
		Side.TapTimes.RemoveAt(0);

	const float Way = Params.TapStrength * GetTapWeight(Side) * GetLoserPower(bIsClinching ? Balance : 1.0f - Balance);
	Balance = FMath::Clamp(Balance + (bIsClinching ? Way : -Way), 0.0f, 1.0f);
	if (Balance <= 0.0f || Balance >= 1.0f)
		Finish();
}

float APG2FightClinchMinigame::GetTapRate(const APG2BoxerFight* Boxer) const
{
	const FSide& Side = Boxer == Clinching.Boxer ? Clinching : Clinched;
	if (!Boxer || Boxer != Side.Boxer || Side.TapTimes.IsEmpty())
		return 0.0f;
	// The first taps of all aren't a sprint yet.
	const float Seconds = FMath::Max(GetCurrentTime() - Side.TapTimes[0], 1.0f);
	return static_cast<float>(Side.TapTimes.Num()) / Seconds * GetTapWeight(Side);
}

float APG2FightClinchMinigame::GetTapWeight(const FSide& Side) const
{
	return Side.TapMultiplier * (Side.Boxer->bFocusActive ? Params.FocusMultiplier : 1.0f);
}

float APG2FightClinchMinigame::GetLoserPower(float Share) const
{
	if (Share >= Params.LooserBalanceThereshold)
		return 1.0f;
	return FMath::Lerp(Params.LooserBalanceMaxPower, 1.0f, Share / Params.LooserBalanceThereshold);
}

void APG2FightClinchMinigame::Play(float DeltaSeconds)
{
	if (!Clinching.Boxer.IsValid() || !Clinched.Boxer.IsValid())
		return End();
	Heal(Clinching, Balance, DeltaSeconds);
	Heal(Clinched, 1.0f - Balance, DeltaSeconds);
	if (GetCurrentTime() >= Params.ClinchDuration || IsHealed())
		Finish();
}

void APG2FightClinchMinigame::Heal(const FSide& Side, float Share, float DeltaSeconds) const
{
	APG2BoxerFight& Boxer = *Side.Boxer;
	float Percent = 1.0f;
	float Value = 0.0f;
	if (Boxer.FighterProfile)
	{
		Percent = Boxer.FighterProfile->GetModifiers().ClinchHpRegPercent;
		Value = Boxer.FighterProfile->GetModifiers().ClinchHpRegValue;
	}
	const float Part = DeltaSeconds / FMath::Max(Params.ClinchDuration, DeltaSeconds);
	const float Health = (Boxer.TotalHealth * Side.HealPower * Share * Percent + Value) * Part;
	if (Params.MaxHealthRestoreMultiplier != 0.0f)
		Boxer.ChangeMaxHealth(true, Health * Params.MaxHealthRestoreMultiplier);
	Boxer.ChangeHealth(true, Health, Params.OverrideMaxHealth == 1.0f);
}

bool APG2FightClinchMinigame::IsHealed() const
{
	const APG2BoxerFight& Boxer = *Clinching.Boxer;
	return Params.EndIfFull != 0
		&& Boxer.Health >= (Params.OverrideMaxHealth == 1.0f ? Boxer.TotalHealth : Boxer.MaxHealth);
}

void APG2FightClinchMinigame::RecordResult() const
{
	if (Balance > 0.5f)
		++Clinching.Boxer->FightStatistic.WinningClinch;
	if (Balance < 0.5f)
	{
		++Clinched.Boxer->FightStatistic.WinningClinch;
		Clinching.Boxer->MultiSetClinchDelay(Params.FailClinchDelay);
	}
}
