#include "Fight/PG2FightKDMinigame.h"

#include "Boxer/PG2BoxerFight.h"
#include "Fight/PG2GameStateFight.h"
#include "Game/PG2ControllerSound.h"
#include "Game/PG2GameInstance.h"
#include "Net/NetDriver.h"
#include "Training/PG2ControllerMinigames.h"
#include "World/World.h"

void APG2FightKDMinigame::StartMinigame(APG2BoxerFight* Boxer)
{
	if (const UPG2ControllerMinigames* Minigames = UPG2ControllerMinigames::Get())
		Params = Minigames->GetKdParams();

	KnockedDownBoxer = Boxer;
	// Whoever lies there may say that he has paid to get up.
	SetOwner(Boxer);
	Points = 0.0f;
	IndicatorWay = 0.0f;
	FreezeLeft = 0.0f;
	Count = 0.0f;
	CountVoice = FMath::RandHelper(2);
	bGotUp = false;
	bAIDecided = false;
	if (Boxer && HasAuthority())
		++Boxer->KDcounter;
	// A player who can't get up any more has lost there, too.
	const APG2GameStateFight* Fight = GetGameStateFight(this);
	const bool bLost = Boxer && Boxer->IsPlayerControlled() && !CanGetUp();
	bCountStopped = Fight && Fight->FightConfig.TutorialNumber != 0 && !bLost;
	Begin();
}

void APG2FightKDMinigame::FinishMinigame(int32 Result)
{
	if (!IsActive() || !HasAuthority())
		return;
	bGotUp = Result != 0;
	End();
}

void APG2FightKDMinigame::SetDifficulty(int32 NewDifficulty)
{
	Difficulty = FMath::Clamp(NewDifficulty, 0, FFightMinigameKdParams::DifficultyCount - 1);
}

void APG2FightKDMinigame::ServerInstantWin_Implementation(APG2BoxerFight* Loser)
{
	if (Loser && Loser == KnockedDownBoxer)
		FinishMinigame(1);
}

bool APG2FightKDMinigame::CanGetUp() const
{
	return KnockedDownBoxer && KnockedDownBoxer->MaxKD > static_cast<float>(KnockedDownBoxer->KDcounter);
}

bool APG2FightKDMinigame::CanTap() const
{
	return IsActive() && CanGetUp() && FreezeLeft <= 0.0f && !HasAllPoints();
}

void APG2FightKDMinigame::InputTap(float Delay)
{
	if (!CanTap())
		return;
	IndicatorWay = FMath::Max(IndicatorWay - GetIndicatorSpeed() * Delay, 0.0f);
	// A guest sees his point when his host has seen it, too.
	if (HasAuthority() && FMath::Abs(GetIndicatorPosition() - 0.5f) <= GetAreaWidth() * 0.5f)
		Points += 1.0f;
	// A tap that misses costs time. Where he tapped, the indicator may have gone on since then.
	FreezeLeft = FMath::Max(Params.FreezeTime - Delay, 0.0f);
	IndicatorWay += GetIndicatorSpeed() * FMath::Max(Delay - Params.FreezeTime, 0.0f);
}

int32 APG2FightKDMinigame::GetCurrentDifficultyLevel() const
{
	return FMath::Max(FMath::TruncToInt(Params.GetDifficulty(Difficulty).MaxPoints), 1);
}

float APG2FightKDMinigame::GetIndicatorSpeed() const
{
	return Params.GetDifficulty(Difficulty).Speed * 0.1f;
}

float APG2FightKDMinigame::GetIndicatorPosition() const
{
	const float Way = FMath::Fmod(IndicatorWay, 2.0f);
	return Way <= 1.0f ? Way : 2.0f - Way;
}

float APG2FightKDMinigame::GetAreaWidth() const
{
	const FFightMinigameKdParams::FDifficulty Level = Params.GetDifficulty(Difficulty);
	return FMath::Clamp(Level.Correct - Points * Level.BarReductionPerTap, 0.0f, 1.0f);
}

void APG2FightKDMinigame::Play(float DeltaSeconds)
{
	IndicatorWay += GetIndicatorSpeed() * FMath::Max(DeltaSeconds - FreezeLeft, 0.0f);
	FreezeLeft = FMath::Max(FreezeLeft - DeltaSeconds, 0.0f);

	// The last point is seen before the boxer gets up, and the referee waits for him.
	if (!HasAllPoints())
		ContinueCount(DeltaSeconds);
	else if (FreezeLeft <= 0.0f)
		FinishMinigame(1);
}

void APG2FightKDMinigame::ContinueCount(float DeltaSeconds)
{
	if (bCountStopped)
		return;
	const int32 Said = FMath::TruncToInt(Count);
	Count += DeltaSeconds;
	if (const int32 Number = FMath::TruncToInt(Count); Number > Said)
		SayCount(FMath::Min(Number, FMath::TruncToInt(CountTime)));
	// What somebody taps at the other machine in the last moment is still on its way, and may have to be sent again.
	constexpr float SendingAgain = 0.25f;
	const bool bElsewhere = KnockedDownBoxer && !KnockedDownBoxer->IsLocalPlayer();
	const FNetDriver* Line = bElsewhere ? GetWorld()->GetNetDriver() : nullptr;
	if (Count >= CountTime + (Line ? Line->GetRoundTrip() + SendingAgain : 0.0f))
		FinishMinigame(0);
}

void APG2FightKDMinigame::SayCount(int32 Number) const
{
	const UPG2GameInstance* GameInstance = GetGameInstance<UPG2GameInstance>();
	if (UPG2ControllerSound* Sound = GameInstance ? GameInstance->GetControllerSound() : nullptr)
		Sound->PlayCountSound(Number, CountVoice);
}
