#include "Fight/PG2GameStateFight.h"

#include "Boxer/PG2BoxerFight.h"
#include "Career/PG2ControllerCareer.h"
#include "Fight/PG2ControllerCurrentFight.h"
#include "Fight/PG2CustomModesManager.h"
#include "Fight/PG2FightClinchMinigame.h"
#include "Fight/PG2FightKDMinigame.h"
#include "Game/PG2ControllerDevicePerformance.h"
#include "Game/PG2ControllerSound.h"
#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"
#include "Training/PG2FightHints.h"
#include "Training/PG2TutorialManager.h"

/** The second fight teaches, too, and goes on in the middle of its last round. */
static constexpr int32 LessonRounds = 3;

/** Fast enough for two boxers and a crowd? */
static void ReportFrameRate(const UPG2GameInstance& Game)
{
	const UPG2CurrentFightController* Fight = UPG2CurrentFightController::Get();
	const UPG2ControllerDevicePerformance* Performance = Game.GetControllerDevicePerformance();
	if (Fight && Performance)
		Performance->SendFpsEvent(
			FString::Printf(TEXT("[FPS] Fight in [%s]"), *Fight->ServerFightConfig.ArenaName.ToString()));
}

void APG2GameStateFight::EnterFight()
{
	bLastRound = RoundIndex >= FightConfig.RoundsCount - 1;
	OpenFight();
	GetWorldTimerManager().SetTimer(RoundTimerHandle, this, &APG2GameStateFight::TickRoundClock, 1.0f, true);
	ClearBlood();
	if (APG2BoxerFight* Player = HasAuthority() ? GetBoxerPlayer() : nullptr)
	{
		Player->ServerCancelAttack();
		Player->ServerSetAction(EActionType::AT_ActionNone);
	}
	PlayGongSound();
	ForEachBoxer(
		[](APG2BoxerFight& Boxer)
		{
			Boxer.SetupSpecialMoveBoost();
			Boxer.ApplyProfileBoosts();
			// What his clothes do for him isn't his doing.
			Boxer.FightStatistic.BoostUsed = Boxer.bBoostSelected;
		});
	OnRoundStart.Broadcast();
	ForEachBoxer([](APG2BoxerFight& Boxer) { Boxer.ApplyFightModifiers(); });
}

void APG2GameStateFight::OpenFight() const
{
	const UPG2GameInstance* Game = GetPG2GameInstance();
	UPG2ControllerCareer* Career = Game ? Game->GetControllerCareer() : nullptr;
	const bool bFirstFight = TutorialManager && TutorialManager->IsInStage0();
	if (!Career || bFirstFight || Career->IsFightOpen())
		return;
	Career->OnFightStarting();
	Game->GetPlayerProfile()->Save();
}

void APG2GameStateFight::EnterBreak()
{
	CloseMenu();
	ClearBlood();
	ProcessRoundEnd();
	++RoundIndex;
	if (UPG2CurrentFightController* Fight = UPG2CurrentFightController::Get())
		Fight->SetCurrentRound(RoundIndex);
	// The jury has spoken, and nobody loses any more what he has won.
	if (RoundIndex >= FightConfig.RoundsCount)
		MultiSetFightResult(GetLastFightResult());

	UPG2ControllerSound* Sound = GetSound();
	if (!Boxer1 || !Sound)
		return;
	const bool bExhausted = Boxer1->Health <= Boxer1->MaxHealth * 0.5f;
	const ESounds Breath = bExhausted ? ESounds::BreathingFast : ESounds::BreathingNormal;
	Sound->PlaySoundAtLocation(Breath, Boxer1->GetActorLocation());
	FTimerHandle NextBreath;
	GetWorldTimerManager().SetTimer(
		NextBreath,
		[this, Breath]
		{
			if (FightState == EFightState::FS_Break && GetSound())
				GetSound()->PlaySoundAtLocation(Breath, Boxer1->GetActorLocation());
		},
		bExhausted ? 5.5f : 3.5f);
}

bool APG2GameStateFight::IsClinchActive() const
{
	return Clinch && Clinch->IsActive();
}

bool APG2GameStateFight::IsKnockdownActive() const
{
	return Knockdown && Knockdown->IsActive();
}

bool APG2GameStateFight::IsAnybodyDown() const
{
	return IsKnockdownActive() || (Boxer1 && Boxer1->IsKnockedDown()) || (Boxer2 && Boxer2->IsKnockedDown());
}

int32 APG2GameStateFight::GetRemainingRoundTime() const
{
	return FightState == EFightState::FS_Fight ? FightConfig.RoundLength - RoundTime : 0;
}

float APG2GameStateFight::GetRoundProgress() const
{
	if (FightState != EFightState::FS_Fight || FightConfig.RoundLength <= 0)
		return 0.0f;
	return static_cast<float>(RoundTime) / static_cast<float>(FightConfig.RoundLength);
}

void APG2GameStateFight::TickRoundClock()
{
	constexpr int32 FrameRateTime = 16;
	if (bRoundClockFrozen)
		return;
	if (FightState != EFightState::FS_Fight)
		return GetWorldTimerManager().ClearTimer(RoundTimerHandle);
	if (!HasAuthority())
		return FollowRoundClock();

	const UPG2GameInstance* Game = GetPG2GameInstance();
	const UPG2CustomModesManager* Modes = Game ? Game->GetCustomModesManager() : nullptr;
	if (!Modes || !Modes->IsPaused())
		++RoundTime;
	if (Game && RoundTime == FrameRateTime && RoundIndex == 0)
		ReportFrameRate(*Game);
	ForEachBoxer([](APG2BoxerFight& Boxer) { Boxer.ApplyFightModifiers(); });
	if (!IsKnockdownActive())
		PlayLastSeconds();
	if (RoundTime >= FightConfig.RoundLength)
		OnRoundTimeOver();
}

void APG2GameStateFight::FollowRoundClock()
{
	if (!IsKnockdownActive())
		PlayLastSeconds();
	// The host's second is on its way.
	if (RoundTime + 1 < FightConfig.RoundLength)
		return;
	if (GetSound())
		GetSound()->MuteSounds(0.5f, false);
	PlayGongSound();
	GetWorldTimerManager().ClearTimer(RoundTimerHandle);
}

void APG2GameStateFight::PlayLastSeconds()
{
	UPG2ControllerSound* Sound = GetSound();
	const int32 Left = GetRemainingRoundTime();
	if (!Sound || Left > 10 || Left <= 0)
		return;
	if (Left == 10)
		Sound->PlaySoundAtLocation(ESounds::TenSecondsLeft, GetActorLocation());
	else
		Sound->PlaySoundAtLocation(ESounds::SecondsLeft, GetActorLocation(), static_cast<float>(11 - Left) / 10.0f);
}

/** A special move that has been paid for is played to its end, and whoever falls is counted. */
static bool IsBellWaitingFor(const APG2BoxerFight* Boxer)
{
	constexpr EActionType Begins = EActionType::AT_AttackSpecial;
	return Boxer
		&& (Boxer->NextAction == Begins || Boxer->Action == Begins || Boxer->IsInSpecialMove()
			|| Boxer->IsKnockdownTimerRunning());
}

void APG2GameStateFight::OnRoundTimeOver()
{
	RoundTime = FightConfig.RoundLength;
	if (IsAnybodyDown())
	{
		const APG2FightHints* Hints = Cast<APG2FightHints>(APG2TutorialBase::Find(this));
		if (Hints && Boxer1 && Hints->WillExplainKnockdown(*Boxer1))
		{
			// He shall still have time to fight with what he has learnt.
			constexpr int32 SecondsLeft = 5;
			RoundTime = FMath::Max(FightConfig.RoundLength - SecondsLeft, 1);
			return SetRoundClockFrozen(true);
		}
		PlayGongSound();
		return MultiChangeFightState(EFightState::FS_GettingUp, false);
	}
	if (IsClinchActive())
	{
		if (GetSound())
			GetSound()->MuteSounds(0.5f, false);
		MultiChangeFightState(EFightState::FS_ClinchOut, false);
		Clinch->Finish();
		return PlayGongSound();
	}
	// The next second looks again.
	if (IsBellWaitingFor(Boxer1) || IsBellWaitingFor(Boxer2))
		return;
	ForceFinishRound();
}

void APG2GameStateFight::ForceFinishRound()
{
	if (GetSound())
		GetSound()->MuteSounds(0.5f, false);
	PlayGongSound();
	FinishRound();
}

void APG2GameStateFight::FinishRound()
{
	UpdateRoundStatistics(true);
	if (TutorialManager && TutorialManager->GetTutorialType() == APG2TutorialManager::SecondFightType
		&& RoundIndex == LessonRounds - 1)
	{
		// They may have held each other, or one of them lay there: the last words are read in the ring.
		FightState = EFightState::FS_Fight;
		TutorialManager->ChangeTutorialState();
		SetRoundClockFrozen(true);
		return GetBoxerOpponent()->AISetMode(EAIMode::AILM_None);
	}
	// Against another player nobody waits for a break that leads nowhere.
	const bool bOver = IsPvP() && RoundIndex >= FightConfig.RoundsCount - 1;
	MultiChangeFightState(bOver ? EFightState::FS_Summary : EFightState::FS_Break, false);
}

void APG2GameStateFight::PlayGongSound()
{
	if (GetSound())
		GetSound()->PlaySoundAtLocation(ESounds::Bell, FVector::ZeroVector);
	if (UPG2GameInstance* Game = GetPG2GameInstance())
		Game->PrintMessage(TEXT("Play Gong Sound!"), 5.0f, FLinearColor::Red);
}
