#include "Training/PG2MinigameJumpingRope.h"

#include "Animation/AnimInstance.h"
#include "Animation/SkeletalMeshComponent.h"
#include "Boxer/PG2BoxerTypes.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2MenuManager.h"
#include "Game/PG2Sounds.h"
#include "Training/PG2BoxerMinigame.h"
#include "Training/PG2ControllerMinigames.h"

namespace
{
/** A ring needs so many spawn delays to close. */
constexpr float DelaysToClose = 3.0f;
/** It can be touched from this size on, for a third of a delay; the middle of that time is the best moment. */
constexpr float OpenScale = 1.2f;
/** It looks closed a little before that. */
constexpr float ClosedScale = 1.1f;
constexpr int32 JumpRepeats = 4;

bool IsWaiting(const FCircle& Circle)
{
	return Circle.bActive && Circle.UpTimeInCircle > 0.0f;
}
}

EMinigameType APG2MinigameJumpingRope::GetMinigameKind() const
{
	return EMinigameType::MT_JumpingRope;
}

void APG2MinigameJumpingRope::Initialize()
{
	Super::Initialize();
	if (const UPG2ControllerMinigames* Minigames = GetPG2GameInstance()->GetControllerMinigames())
		ConfigParams = IsPracticeRun() ? Minigames->GetJumpingropeCareerParams() : Minigames->GetJumpingropeParams();
	ApplyCareerTimes(GetCareerSettings(), ConfigParams);
	if (UAnimInstance* Animation = Boxer->Mesh->GetAnimInstance())
		Animation->OnMontageEnded.AddUObject(this, &APG2MinigameJumpingRope::PlayNextAnim);
	Boxer->PlayMove(IdleAnimation);
}

void APG2MinigameJumpingRope::StartMinigame()
{
	Super::StartMinigame();
	PlayNextAnim(nullptr, false);
}

float APG2MinigameJumpingRope::GetDifficulty() const
{
	return FMath::Clamp(TimeSinceFail / FMath::Max(ConfigParams.DifficultyGrowDuration, 1.0f), 0.0f, 1.0f);
}

float APG2MinigameJumpingRope::GetSpawnDelay() const
{
	const float Arcs = FMath::Lerp(ConfigParams.ArcsPerSecondMin, ConfigParams.ArcsPerSecondMax, GetDifficulty());
	return 1.0f / FMath::Max(Arcs, 0.1f);
}

void APG2MinigameJumpingRope::Play(float DeltaSeconds)
{
	TimeSinceFail += DeltaSeconds;
	UpdateCircles(DeltaSeconds);
	const bool bOneIsEnough = IsPatient() && !Circles.IsEmpty();
	TimeToSpawn -= bOneIsEnough ? 0.0f : DeltaSeconds;
	if (TimeToSpawn <= 0.0f)
		SpawnCircle();
	if (bAutoInputEnabled)
		TouchByItself();
	UpdateInput();
}

void APG2MinigameJumpingRope::OnTimeOver()
{
	Super::OnTimeOver();
	Circles.Empty();
	Boxer->PlayMove(IdleAnimation);
}

// --- Circles

ECircleType APG2MinigameJumpingRope::DrawType() const
{
	// A share that is to fall stays at its minimum, which is the larger one then.
	const auto GetShare = [this](float Min, float Max)
	{
		const float Share = FMath::Lerp(Min, Max, GetDifficulty());
		return Share < Min ? Min : FMath::Min(Share, Max);
	};
	const float Left = GetShare(ConfigParams.LeftPropabilityMin, ConfigParams.LeftPropabilityMax);
	const float Right = GetShare(ConfigParams.RightPropabilityMin, ConfigParams.RightPropabilityMax);
	const float Luck = FMath::FRandRange(0.0f, 100.0f);
	if (Luck <= Left)
		return ECircleType::Left;
	return Luck > Left + Right ? ECircleType::Both : ECircleType::Right;
}

void APG2MinigameJumpingRope::SpawnCircle()
{
	FCircle& Circle = Circles.AddDefaulted_GetRef();
	// Its time may have come between two frames.
	Circle.UpTime = -TimeToSpawn;
	TimeToSpawn += GetSpawnDelay();
	Circle.Type = NextCircles.IsEmpty() ? DrawType() : NextCircles[0];
	if (!NextCircles.IsEmpty())
		NextCircles.RemoveAt(0);
	Circle.Scale = StartScale;
	const FBonus Bonus = DrawBonus();
	Circle.Bonus = Bonus.Kind;
	Circle.BonusValue = Bonus.Value;
}

void APG2MinigameJumpingRope::UpdateCircles(float DeltaSeconds)
{
	const float Delay = GetSpawnDelay();
	const float OpenTime = DelaysToClose * Delay * (StartScale - OpenScale) / (StartScale - 1.0f);
	bool bMissed = false;
	for (FCircle& Circle : Circles)
	{
		if (!Circle.bActive)
		{
			Circle.Alpha -= DeltaSeconds;
			continue;
		}
		Circle.UpTime += DeltaSeconds;
		const float Scale = FMath::Lerp(StartScale, 1.0f, Circle.UpTime / (DelaysToClose * Delay));
		Circle.Scale = Scale > ClosedScale ? Scale : 1.0f;
		if (Scale > OpenScale)
			continue;
		// The best moment.
		if (IsPatient() && Circle.UpTimeInCircle * DelaysToClose >= Delay * 0.5f)
			continue;
		Circle.UpTimeInCircle += FMath::Min(DeltaSeconds, Circle.UpTime - OpenTime);
		Circle.Alpha = FMath::Max(Circle.Alpha - 2.0f * DeltaSeconds * Delay / DelaysToClose, 0.0f);
		bMissed |= Circle.UpTimeInCircle > Delay / DelaysToClose;
	}
	Circles.RemoveAll([](const FCircle& Circle) { return !Circle.bActive && Circle.Alpha <= 0.0f; });
	if (bMissed)
		Fail(EFailReason::EFR_TooLate);
}

const FCircle* APG2MinigameJumpingRope::GetWaitingCircle() const
{
	return Circles.FindByPredicate(IsWaiting);
}

// --- Touches

void APG2MinigameJumpingRope::TouchHalf(bool bLeftHalf, bool bTouched, bool bWithMouse)
{
	bMouse = bWithMouse;
	(bLeftHalf ? bLeftHalfTouched : bRightHalfTouched) = bTouched && IsRunning();
	// A quick finger is up again before the next frame.
	if (bTouched && IsRunning())
		UpdateInput();
}

void APG2MinigameJumpingRope::OnPunchKey(EActionType Punch, bool bPressed)
{
	if (Punch == EActionType::AT_AttackJabLeftHead || Punch == EActionType::AT_AttackJabRightHead)
		TouchHalf(Punch == EActionType::AT_AttackJabLeftHead, bPressed);
}

void APG2MinigameJumpingRope::TouchByItself()
{
	const FCircle* Circle = GetWaitingCircle();
	// In the middle of its window.
	const bool bNow = Circle && Circle->UpTimeInCircle * DelaysToClose >= GetSpawnDelay() * 0.48f;
	bLeftHalfTouched = bNow && Circle->Type != ECircleType::Left;
	bRightHalfTouched = bNow && Circle->Type != ECircleType::Right;
}

void APG2MinigameJumpingRope::HitByItself()
{
	const FCircle* Circle = GetWaitingCircle();
	if (!Circle || !IsRunning())
		return;
	bLeftHalfTouched = Circle->Type != ECircleType::Left;
	bRightHalfTouched = Circle->Type != ECircleType::Right;
	UpdateInput();
	bLeftHalfTouched = bRightHalfTouched = false;
}

void APG2MinigameJumpingRope::UpdateInput()
{
	FCircle* Circle = Circles.FindByPredicate(IsWaiting);
	if (!Circle)
		return;
	const bool bWantsLeft = Circle->Type != ECircleType::Left;
	const bool bWantsRight = Circle->Type != ECircleType::Right;
	// It has only one finger.
	if (bMouse && Circle->Type == ECircleType::Both && (bLeftHalfTouched || bRightHalfTouched))
		return GradeCircle(*Circle);
	if ((bLeftHalfTouched && !bWantsLeft) || (bRightHalfTouched && !bWantsRight))
		return Fail(EFailReason::EFR_WrongSide);
	if (bLeftHalfTouched == bWantsLeft && bRightHalfTouched == bWantsRight)
		GradeCircle(*Circle);
}

EMinigameInput APG2MinigameJumpingRope::GradeTouch(float Ratio)
{
	if (Ratio >= 0.45f && Ratio <= 0.55f)
		return EMinigameInput::EMI_Perfect;
	return Ratio >= 0.3f && Ratio < 0.7f ? EMinigameInput::EMI_Great : EMinigameInput::EMI_Almost;
}

void APG2MinigameJumpingRope::GradeCircle(FCircle& Circle)
{
	const float Ratio = Circle.UpTimeInCircle * DelaysToClose / GetSpawnDelay();
	Circle.bActive = false;
	Circle.bHit = true;
	Circle.Alpha = 1.0f;
	bLeftHalfTouched = bRightHalfTouched = false;
	++(Circle.Type == ECircleType::Both		   ? Counts.BothLegsJumps
			: Circle.Type == ECircleType::Left ? Counts.LeftJumps
											   : Counts.RightJumps);
	ApplyActionResult(
		IsSlomoActive() ? EMinigameInput::EMI_Perfect : GradeTouch(Ratio), {Circle.Bonus, Circle.BonusValue});
}

void APG2MinigameJumpingRope::Fail(EFailReason Reason)
{
	for (FCircle& Circle : Circles)
	{
		// Those that were hit are fading already.
		if (std::exchange(Circle.bActive, false))
			Circle.Alpha = 1.0f;
	}
	TimeSinceFail = 0.0f;
	// The next one closes while he gets up.
	TimeToSpawn = 0.0f;
	bLeftHalfTouched = bRightHalfTouched = false;
	OnActionFailed(Reason);
	ApplyActionResult(EMinigameInput::EMI_Wrong, {}, false);
	AnimRepeat = 0;
	Boxer->PlayMove(FailAnimation);
}

// --- The boxer

void APG2MinigameJumpingRope::PlayNextAnim(UAnimMontage* Ended, bool bInterrupted)
{
	if (bInterrupted || !IsMinigameStarted() || JumpAnimations.IsEmpty())
		return;
	if (IsMinigameEnded())
	{
		Boxer->PlayMove(IdleAnimation);
		return;
	}
	if (AnimRepeat >= JumpRepeats)
	{
		NextAnimation = FMath::RandHelper(JumpAnimations.Num());
		AnimRepeat = 0;
	}
	++AnimRepeat;
	UAnimMontage* Jump = JumpAnimations[NextAnimation];
	Boxer->PlayMove(Jump, Jump->GetPlayLength() / GetJumpLength());
}

float APG2MinigameJumpingRope::GetJumpLength() const
{
	constexpr float UsualLength = 0.55f, ShortestTime = 0.2f;
	constexpr float DelaysToBest =
		DelaysToClose * (StartScale - OpenScale) / (StartScale - 1.0f) + 0.5f / DelaysToClose;
	for (const FCircle& Circle : Circles)
	{
		const float TimeLeft = DelaysToBest * GetSpawnDelay() - Circle.UpTime;
		if (!Circle.bActive || TimeLeft < ShortestTime)
			continue;
		// The rope is down in the middle of a jump.
		const int32 JumpsBefore = FMath::RoundToInt(TimeLeft / UsualLength - 0.5f);
		return TimeLeft / (static_cast<float>(JumpsBefore) + 0.5f);
	}
	return UsualLength;
}
