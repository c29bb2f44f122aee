/*
 * Turns what happens in a fight into sound. Clinches, haymakers and focus come as gameplay actions
 * and groans as hits, while footsteps and the sound of a charging punch are found by watching the
 * boxers every tick. Listen fills Boxers and binds the events, so nothing is heard before it is
 * called.
 */
#include "Fight/PG2FightSounds.h"

#include "Audio/AudioDevice.h"
#include "Boxer/PG2BoxerFight.h"
#include "Fight/PG2GameStateFight.h"
#include "Game/PG2ControllerSound.h"
#include "Game/PG2GameInstance.h"

APG2FightSounds::APG2FightSounds()
{
	PrimaryActorTick.bCanEverTick = true;
}

// Meant for one call: a second would add both boxers again and double their sounds.
void APG2FightSounds::Listen(APG2GameStateFight& Fight)
{
	Fight.OnGameplayAction.AddDynamic(this, &APG2FightSounds::OnGameplayAction);
	for (APG2BoxerFight* Boxer : {Fight.GetBoxerPlayer(), Fight.GetBoxerOpponent()})
	{
		if (!Boxer)
			continue;
		Boxers.Add({Boxer});
		// The weak binding drops the call once this actor is gone. The captured boxer is the one
		// who sends the event, so he exists while it runs.
		Boxer->OnHitReceived.AddWeakLambda(
			this, [this, Boxer](APG2BoxerFight* Attacker, EActionType Punch) { OnHit(*Boxer, Punch); });
	}
}

bool APG2FightSounds::IsCharging(const APG2BoxerFight& Boxer)
{
	// Less is a punch that somebody was slow to let go.
	constexpr float LeastHeard = 0.2f;
	// Relies on the order of the enum: states after HS_Active count as charging too.
	return IsAttackAction(Boxer.Action) && Boxer.Haymaker.State >= EHaymaker::HS_Active
		&& Boxer.HaymakerChargeTime > LeastHeard;
}

void APG2FightSounds::Tick(float DeltaSeconds)
{
	Super::Tick(DeltaSeconds);
	constexpr float FadeTime = 0.12f;
	for (FListenedBoxer& Listened : Boxers)
	{
		if (Listened.Boxer.IsValid())
			PlaySteps(Listened);
		// A boxer who is gone counts as not charging, so his sound still fades out.
		const bool bCharging = Listened.Boxer.IsValid() && IsCharging(*Listened.Boxer);
		// ChargingSound is 0 while nothing plays, so something happens only when charging begins
		// or ends. The exchange below sets it back to 0 as it hands over the old sound, which is
		// thus faded once.
		if (bCharging == (Listened.ChargingSound != 0))
			continue;
		if (bCharging)
			Listened.ChargingSound = FAudioDevice::Get().Play(Charging, 0.7f);
		else
			FAudioDevice::Get().Fade(std::exchange(Listened.ChargingSound, 0), FadeTime);
	}
}

void APG2FightSounds::PlaySteps(FListenedBoxer& Listened) const
{
	constexpr float StepLength = 45.0f;
	// Between the rounds he is moved from one scene to the next.
	constexpr float LongestStep = 70.0f;
	const FVector Place = Listened.Boxer->GetActorLocation();
	const float Way = FVector::Dist2D(Place, Listened.LastStep);
	// LastStep stays put here, so small moves add up. At 30 nothing is heard, at 50 a step sounds,
	// and a jump of 200 only moves LastStep.
	if (Way < StepLength)
		return;
	Listened.LastStep = Place;
	if (Way < LongestStep)
		FAudioDevice::Get().Play(Step, 0.5f, FAudioDevice::Get().VaryPitch(1.0f, 0.1f));
}

void APG2FightSounds::OnGameplayAction(uint8 Action)
{
	constexpr float FadeTime = 0.3f;
	UPG2ControllerSound* Sound = GetGameInstance<UPG2GameInstance>()->GetControllerSound();
	using enum EGameplayAction;
	switch (static_cast<EGameplayAction>(Action))
	{
	case EGA_StartPlayerUsingFocus:
		return Sound->PlaySound2D(ESounds::SuperFocusEnding, 0.6f);
	case EGA_EndPlayerUsingFocus:
		// The first punch that lands may end it early.
		return Sound->QueueSound(ESounds::SuperFocusEnding, FadeTime, 0.0f, 0.0f);
	case EGA_FullHaymakerPunch:
		return Sound->PlaySound2D(ESounds::Haymaker);
	case EGA_HalfHaymakerPunch:
		return Sound->PlaySound2D(ESounds::LightHaymaker);
	case EGA_StartPlayerClinch:
	case EGA_StartOpponentClinch:
		FAudioDevice::Get().Play(ClinchBegins);
		return;
	case EGA_EndPlayerClinch:
	case EGA_EndOpponentClinch:
		FAudioDevice::Get().Play(ClinchEnds);
		return;
	default:
		return;
	}
}

void APG2FightSounds::OnHit(const APG2BoxerFight& Boxer, EActionType Punch) const
{
	// Nobody groans at every jab.
	const float Chance = IsAttackBody(Punch) ? 0.7f : IsAttackJab(Punch) ? 0.15f : 0.4f;
	// About 70 of 100 body punches bring a groan, 15 of 100 jabs and 40 of 100 others. The body is
	// tested first, so a jab that counts as a body punch has the higher chance.
	if (FMath::FRand() > Chance)
		return;
	// With the random factor, the local player's voice lies between about 0.86 and 0.99 and the
	// other's between 1.00 and 1.14, so the two don't overlap.
	const float Pitch = Boxer.IsLocalPlayer() ? 0.92f : 1.06f;
	GetGameInstance<UPG2GameInstance>()->GetControllerSound()->PlaySound2D(
		ESounds::NoiseHurt, 0.35f, Pitch * FMath::FRandRange(0.94f, 1.08f));
}
