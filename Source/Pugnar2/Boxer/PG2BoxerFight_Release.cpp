#include "Boxer/PG2BoxerFight.h"

#include "Cameras/PG2CameraFight.h"
#include "Core/OnScreenMessages.h"
#include "Fight/PG2GameStateFight.h"
#include "FightTuning/FightTuning.h"

float APG2BoxerFight::GetPunchChargeTime() const
{
	return IsAttackAction(Action) && !IsHoldingBack() ? ThrownChargeTime : HaymakerChargeTime;
}

/** What the arena hears of a punch that was held. */
void APG2BoxerFight::OnHaymakerReleased()
{
	const float ChargeTime = GetPunchChargeTime();
	const bool bFull = ChargeTime >= HAYMAKER_CHARGE_TIME;
	APG2GameStateFight* Fight = GetGameStateFight(this);
	if (!bFull && IsLocalPlayer() && Fight && Fight->DefaultCamera)
		Fight->DefaultCamera->StartPunchPulse();
	if (!Fight || ChargeTime < HAYMAKER_CHARGE_TIME * 0.5f)
		return;
	const EGameplayAction Heard =
		bFull ? EGameplayAction::EGA_FullHaymakerPunch : EGameplayAction::EGA_HalfHaymakerPunch;
	Fight->OnGameplayAction.Broadcast(static_cast<uint8>(Heard));
	FOnScreenMessages::Get().Add(3.0f, bFull ? FColor::Red : FColor::Green,
		bFull ? TEXT("OnGameplayAction::Broadcast(EGameplayAction::EGA_FullHaymakerPunch)")
			  : TEXT("OnGameplayAction::Broadcast(EGameplayAction::EGA_HalfHaymakerPunch)"));
}
