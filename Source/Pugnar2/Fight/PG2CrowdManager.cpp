#include "Fight/PG2CrowdManager.h"

#include "Boxer/PG2BoxerFight.h"
#include "Fight/PG2GameStateFight.h"
#include "Game/PG2ControllerSound.h"
#include "Game/PG2GameInstance.h"
#include "World/GameplayStatics.h"
#include "World/ParticleSystemComponent.h"

namespace
{
/** What people do about it. Later rows are more exciting, and drown the earlier ones. */
constexpr struct
{
	EBoxerShowOffType Reason;
	ESounds Sound;
	/** How many cameras flash: 1 is usual. */
	float Pictures;
} Reactions[] = {
	{EBoxerShowOffType::EBSOT_Boring, ESounds::CrowdWhistle, 0.0f},
	{EBoxerShowOffType::EBSOT_Combo, ESounds::CrowdApplause, 0.3f},
	{EBoxerShowOffType::EBSOT_PerfectDodge, ESounds::CrowdOohing, 0.3f},
	{EBoxerShowOffType::EBSOT_FocusStarted, ESounds::CrowdChanting, 0.5f},
	{EBoxerShowOffType::EBSOT_HaymakerHit, ESounds::CrowdOohing, 1.0f},
	{EBoxerShowOffType::EBSOT_MassiveCombo, ESounds::CrowdCheering, 1.0f},
	{EBoxerShowOffType::EBSOT_SpecialMoveSuccess, ESounds::CrowdCheering, 1.5f},
	{EBoxerShowOffType::EBSOT_FallDown, ESounds::CrowdCheering, 3.0f},
};
/** Shorter ones are seen all the time. */
constexpr int32 ComboWorthApplause = 4;
constexpr float SecondsUntilBored = 10.0f;
}

APG2CrowdManager::APG2CrowdManager()
{
	PrimaryActorTick.bCanEverTick = true;
}

void APG2CrowdManager::SetBoxers(APG2BoxerFight* First, APG2BoxerFight* Second)
{
	Boxers = {First, Second};
	for (APG2BoxerFight* Boxer : Boxers)
	{
		Boxer->OnShowOff.AddUObject(this, &APG2CrowdManager::OnBoxerShowOff);
		Boxer->OnBoxerFightEvent.AddUObject(this, &APG2CrowdManager::OnBoxerFightEvent);
		Boxer->OnActionResult.AddUObject(this, &APG2CrowdManager::OnActionResult);
	}
	// Whoever comes late may still be too much for the device.
	if (APG2GameStateFight* Fight = GetGameStateFight(this))
		Fight->RequestCrowdRemovalCheck();
}

void APG2CrowdManager::OnBoxerFightEvent(APG2BoxerFight* Boxer, uint8 Event)
{
	if (Event == EBoxerFightEvent::WentDown)
		OnBoxerShowOff(Boxer, EBoxerShowOffType::EBSOT_FallDown);
	else if (Event == EBoxerFightEvent::FocusStarted)
		OnBoxerShowOff(Boxer, EBoxerShowOffType::EBSOT_FocusStarted);
}

void APG2CrowdManager::OnActionResult(APG2BoxerFight* Boxer, EActionResultType Result)
{
	if (Result == EActionResultType::AR_Dodge)
		OnBoxerShowOff(Boxer, EBoxerShowOffType::EBSOT_PerfectDodge);
}

void APG2CrowdManager::OnBoxerShowOff(APG2BoxerFight* Boxer, EBoxerShowOffType Type)
{
	constexpr float Noticed = 3.0f;
	// Weak devices have sent the people home.
	if (IsHidden() || (Type == EBoxerShowOffType::EBSOT_Combo && Boxer->ComboCounter < ComboWorthApplause))
		return;
	for (int32 Row = 0; Row < ARRAY_COUNT(Reactions); ++Row)
	{
		if (Reactions[Row].Reason != Type || (Afterglow > 0.0f && Row <= Excitement))
			continue;
		Excitement = Row;
		Afterglow = Noticed;
		const UPG2GameInstance* Game = GetGameInstance<UPG2GameInstance>();
		if (UPG2ControllerSound* Sound = Game ? Game->GetControllerSound() : nullptr)
		{
			// A special move silences the hall until it ends, but nobody keeps quiet when somebody falls.
			if (Type == EBoxerShowOffType::EBSOT_FallDown)
				Sound->UnblockSound(Reactions[Row].Sound);
			Sound->PlaySound2D(Reactions[Row].Sound);
		}
		if (Reactions[Row].Pictures <= 0.0f)
			return;
		if (UParticleSystemComponent* Effect =
				UGameplayStatics::SpawnEmitterAtLocation(this, Flashes, GetActorLocation()))
			Effect->SetFloatParameter(TEXT("Intensity"), Reactions[Row].Pictures);
		return;
	}
}

bool APG2CrowdManager::IsBored() const
{
	const APG2GameStateFight* Fight = GetGameStateFight(this);
	return Fight && Fight->IsRoundRunning() && !Boxers.IsEmpty()
		&& !Boxers.ContainsByPredicate([](const APG2BoxerFight* Boxer)
			{ return Boxer->PassiveTime < SecondsUntilBored || Boxer->IsKnockedDown(); });
}

void APG2CrowdManager::Tick(float DeltaSeconds)
{
	Super::Tick(DeltaSeconds);
	Afterglow -= DeltaSeconds;
	// They give the boxers as long again before they complain once more.
	if (Afterglow < -SecondsUntilBored && IsBored())
		OnBoxerShowOff(Boxers[0], EBoxerShowOffType::EBSOT_Boring);
}
