#include "Boxer/PG2BoxerFight.h"

#include "Boxer/PG2BoxerAnimInstance.h"
#include "Boxer/PG2BoxerFeatures.h"
#include "Boxer/PG2ControlScheme.h"
#include "Cameras/PG2CameraFight.h"
#include "Events/Deeds.h"
#include "Fight/PG2GameStateFight.h"
#include "Fight/PG2InputComponent.h"
#include "FightTuning/FightTuning.h"
#include "Shared/PG2Utils.h"
#include "Training/PG2TutorialManager.h"
#include "World/World.h"

/** The slider of the controls on the screen calls itself so, where fingers have their pinch. */
static constexpr float SliderMark = 1.5f;

void APG2BoxerFight::OnTouchDrag(FVector Drag)
{
	const bool bSlider = Drag.Z > SliderMark;
	if (!bSlider && !PG2Utils::HasBitFlag(FeatureMask, PG2Features::TwoFingerDrag))
		return;
	// Seen from the side, the opponent stands to the right.
	const APG2GameStateFight* Fight = GetGameStateFight(this);
	const bool bFromTheSide =
		Fight && Fight->DefaultCamera && Fight->DefaultCamera->GetActiveMode() == ECameraMode::CM_Side;
	const float Forward = bFromTheSide ? Drag.X : Drag.Y;
	const float Side = bFromTheSide ? Drag.Y : -Drag.X;
	switch (GetControlScheme())
	{
	case EControlScheme::Classic:
		DragClassic(Forward, Side, Drag.Z);
		break;
	case EControlScheme::OneZone:
		DragParry(Drag.X);
		break;
	case EControlScheme::Buttons:
		if (!bSlider)
			DragSidestep(Forward, Side, Drag.Z);
		else if (HasAuthority())
			SlideParry(Drag.X);
		else if (std::exchange(LastDragX, Drag.X) != Drag.X)
			ServerHoldParry(Drag.X);
		break;
	case EControlScheme::ParrySwipe:
		DragCancelAndJump(Forward, Side, Drag.Z);
		break;
	case EControlScheme::Stick:
		DragGuard(Forward, Side, Drag.Z);
		break;
	case EControlScheme::SliderOnly:
		if (bSlider)
			DragParry(Drag.X);
		break;
	default:
		break;
	}
}

void APG2BoxerFight::DragJump(const FVector& Direction)
{
	DodgeJump(Direction);
	if (UPG2InputComponent* Input = GetTouchInput())
		Input->ResetDeltas();
}

/** Fingers that close up lean the guard. */
void APG2BoxerFight::DragGuard(float Forward, float Side, float Pinch)
{
	if (Pinch <= 0.25f || FMath::Abs(Forward) >= 0.25f)
		return;
	ServerBlockVector(true, -Side);
	if (UPG2InputComponent* Input = GetTouchInput())
		Input->ResetDeltas();
}

void APG2BoxerFight::DragClassic(float Forward, float Side, float Pinch)
{
	DragGuard(Forward, Side, Pinch);
	if (FMath::Abs(Forward) < 0.25f && FMath::Abs(Side) > 1.25f * FMath::Abs(Forward))
	{
		if (Pinch < -0.25f && FMath::Abs(Side) > 0.5f)
			DragJump(GetActorRightVector() * -FMath::Sign(Side));
	}
	else if (FMath::Abs(Side) < 0.25f && FMath::Abs(Forward) > FMath::Max(1.25f * FMath::Abs(Side), 0.5f))
	{
		DragJump(GetActorForwardVector() * FMath::Sign(Forward));
	}
}

void APG2BoxerFight::DragParry(float X)
{
	if (LastDragX < 0.5f && X >= 0.5f)
		Parry(false);
	if (LastDragX > -0.5f && X <= -0.5f)
		Parry(true);
	LastDragX = X;
}

void APG2BoxerFight::Parry(bool bRight)
{
	// A lean counts when it comes from the middle.
	ServerBlockVector(true, 0.0f);
	ServerBlockVector(true, bRight ? 1.0f : -1.0f);
}

void APG2BoxerFight::DragSidestep(float Forward, float Side, float Pinch)
{
	const UPG2InputComponent* Input = GetTouchInput();
	if (!Input || Input->GetTouchCount() < 2 || SIDESTEP_CONTROL == 0 || FMath::Abs(Pinch) >= 0.75f)
		return;
	if (FMath::Abs(Forward) < 0.1f && FMath::Abs(Side) > 1.25f * FMath::Abs(Forward))
	{
		if (FMath::Abs(Side) <= 0.25f)
			return;
		SideStepRight = Side < 0.0f;
		FreezeBlockAfterDodge();
		DragJump(GetActorRightVector() * -FMath::Sign(Side));
	}
	else if (FMath::Abs(Side) < 0.1f && FMath::Abs(Forward) > FMath::Max(1.25f * FMath::Abs(Side), 0.25f))
	{
		DragJump(GetActorForwardVector() * FMath::Sign(Forward));
	}
}

void APG2BoxerFight::DragCancelAndJump(float Forward, float Side, float Pinch)
{
	const UPG2InputComponent* Input = GetTouchInput();
	if (!Input || Input->GetTouchCount() < 2 || FMath::Abs(Pinch) >= 0.75f)
		return;
	FVector Direction;
	if (FMath::Abs(Forward) < 0.25f && FMath::Abs(Side) > FMath::Max(1.25f * FMath::Abs(Forward), 0.25f))
		Direction = GetActorRightVector() * -FMath::Sign(Side);
	else if (FMath::Abs(Side) < 0.25f && FMath::Abs(Forward) > FMath::Max(1.25f * FMath::Abs(Side), 0.25f))
		Direction = GetActorForwardVector() * FMath::Sign(Forward);
	else
		return;
	ServerCancelAttack();
	// Only a step to the right leaves the guard up.
	if (Side >= -0.25f)
	{
		BlockActionPending = EActionType::AT_ActionNone;
		ServerSetAction(EActionType::AT_ActionNone);
	}
	DragJump(Direction);
}

// --- The parry slider

namespace
{
bool IsAside(float Slider)
{
	return FMath::Abs(Slider) >= PARRY_SLIDER_ACTIVE_RANGE;
}

struct FParryRange
{
	float Distance;
	float Time;
	/** Whether a punch of this kind is parried by itself. */
	int32 Automatic;
};

/** Against a punch that can't be parried so, nothing is in range. */
FParryRange GetParryRange(EActionType Attack, bool bRight)
{
	if (IsAttackUppercut(Attack) && IsAttackBody(Attack))
		return {bRight ? PARRY_DIS_RBODY : PARRY_DIS_LBODY, PARRY_TIME_BODY, PARRY_AUTO_BUPPERCUT};
	if (!IsAttackAction(Attack) || IsAttackBody(Attack))
		return {};
	if (IsAttackJab(Attack))
		return {bRight ? PARRY_DIS_RJAB : PARRY_DIS_LJAB, PARRY_TIME_JAB, PARRY_AUTO_HJAB};
	if (IsAttackHook(Attack))
		return {bRight ? PARRY_DIS_RHOOK : PARRY_DIS_LHOOK, PARRY_TIME_HOOK, PARRY_AUTO_HHOOK};
	return {bRight ? PARRY_DIS_RUP : PARRY_DIS_LUP, PARRY_TIME_UPPERCUT, PARRY_AUTO_HUPPERCUT};
}
}

bool APG2BoxerFight::IsGuardAside() const
{
	return IsAside(LastDragX);
}

void APG2BoxerFight::SlideParry(float X)
{
	const bool bWasAside = IsAside(std::exchange(LastDragX, X));
	if (!IsAside(X))
	{
		ParrySide = 0.0f;
		if (Action == EActionType::AT_ParryIdle)
			RaiseGuard();
		else if (bWasAside)
			// After his punch, or after the blow that he takes.
			BlockActionPending = EActionType::AT_Block;
		return;
	}
	PayAutoParry();
	if (!Opponent)
		return;

	const EActionType Attack = Opponent->Action;
	const bool bRight = X > 0.0f, bLeftHand = IsAttackLeft(Attack);
	if (bRight != bLeftHand)
		return ParryWhenInRange(bRight);
	TakeParryStance(X);
	if (IsAttackAction(Attack))
		ParrySide = bLeftHand ? 1.0f : -1.0f;
}

void APG2BoxerFight::ParryWhenInRange(bool bRight)
{
	const FParryRange Range = GetParryRange(Opponent->Action, bRight);
	if (Opponent->GetDistanceToOpponent() >= Range.Distance)
		return TakeParryStance(LastDragX);
	const bool bHaymaker = Opponent->GetPunchChargeTime() >= HAYMAKER_CHARGE_TIME && PARRY_AUTO_HAYMAKER == 0;
	if (Opponent->Haymaker.State == EHaymaker::HS_None && !bHaymaker)
		RaiseGuard();
	else
		TakeParryStance(LastDragX);

	const bool bByItself = Range.Automatic != 0 && !bHaymaker;
	const bool bFresh = bFocusActive || GetWorldTimerManager().IsTimerActive(ParryWindowTimer);
	if (Opponent->AttackClock <= Range.Time || (!bByItself && !bFresh))
		return;
	RaiseGuard();
	Parry(bRight);
}

void APG2BoxerFight::ServerHoldParry_Implementation(float X)
{
	// Back in the middle, there is nothing to follow.
	if (IsAside(X))
		LastDragX = X;
	else
		SlideParry(X);
}

void APG2BoxerFight::FollowGuestsParry()
{
	if (IsPlayerControlled() && !IsLocalPlayer() && IsGuardAside())
		SlideParry(LastDragX);
}

void APG2BoxerFight::PayAutoParry()
{
	if (GetWorldTimerManager().IsTimerActive(ParryWindowTimer))
		return;
	if (PARRY_AUTO_STAMINA_PERCENT_COST > 0.0f)
		ChangeStamina(true, -PARRY_AUTO_STAMINA_PERCENT_COST * TotalStamina * LastTickDelta);
	if (PARRY_AUTO_FOCUS_PERCENT_COST > 0.0f)
		ChangeFocus(true, -PARRY_AUTO_FOCUS_PERCENT_COST * TotalFocus * LastTickDelta);
}

void APG2BoxerFight::RaiseGuard()
{
	const float Slider = LastDragX;
	PressBlock(false);
	ServerSetAction(EActionType::AT_Block);
	LastDragX = Slider;
}

void APG2BoxerFight::TakeParryStance(float X)
{
	if (Action != EActionType::AT_ParryIdle)
	{
		ReleaseBlock();
		ServerSetAction(EActionType::AT_ParryIdle);
	}
	LastDragX = X;
}

// --- Jumps and the dodge button

bool APG2BoxerFight::MayJumpTowards(const FVector& Direction) const
{
	if (PG2Utils::HasBitFlag(FeatureMask, PG2Features::AllJumps) || !Opponent)
		return true;
	const FVector Way = Direction.SizeSquared() > SMALL_NUMBER ? Direction.GetSafeNormal() : Direction;
	const float Away = Way | Opponent->GetActorForwardVector();
	const float Side = Way | Opponent->GetActorRightVector();
	int32 Needed = 0;
	if (Side < 0.1f && FMath::Abs(Away) > 0.5f)
		Needed |= Away < 0.0f ? PG2Features::JumpTowards : PG2Features::JumpAway;
	if (Away < 0.1f && FMath::Abs(Side) > 0.5f)
		Needed |= Side > 0.0f ? PG2Features::JumpLeft : PG2Features::JumpRight;
	return PG2Utils::HasBitFlag(FeatureMask, Needed);
}

void APG2BoxerFight::DodgeJump(const FVector& Direction)
{
	const UPG2BoxerAnimInstance* Anim = GetBoxerAnimInstance();
	const bool bIntoRopes = Anim && Anim->IsBlockedByLines && (Direction | GetActorForwardVector()) <= -0.3f;
	if (!bIntoRopes && !bEscapeState && !IsSyncAction(Action) && MayJumpTowards(Direction))
		ServerDodgeJumpVector(Direction);
}

bool APG2BoxerFight::IsOutOfReach() const
{
	const UPG2BoxerAnimInstance* Anim = GetBoxerAnimInstance();
	return Anim && Anim->DistanceToOpponent >= static_cast<float>(MIN_DISTANCE_SIDESTEP_DODGE);
}

bool APG2BoxerFight::MayStepInsteadOfDodge() const
{
	// Whoever is asked for a dodge dodges, however far away he stands.
	const APG2TutorialManager* Lesson = GetLesson();
	return !DodgeActive && !(Lesson && Lesson->GetView().Gesture == ETutorialGesture::Dodge);
}

bool APG2BoxerFight::HasTimeToChooseStep() const
{
	return MayStepInsteadOfDodge() && IsOutOfReach() && !(Opponent && IsAttackAction(Opponent->Action));
}

void APG2BoxerFight::DodgeButtonPressed(bool bActive)
{
	if (!PG2Utils::HasBitFlag(FeatureMask, PG2Features::DodgeButton))
		return;
	DeactivateGloveEffect(EParticleEffect::PE_HaymakerCharged);
	if (GetWorldTimerManager().IsTimerActive(DodgeFreezeTimer))
		return;
	if (MayStepInsteadOfDodge())
	{
		if (IsOutOfReach())
		{
			SidestepByButton();
			return;
		}
		if (SidestepInsteadOfDodge())
			return;
	}
	if (FREEZE_BLOCK_AFTER_DODGE_BUTTON_TAP > 0.0f)
		LowerGuard(false);
	++FightStatistic.PerformedDodges;
	Deeds::Tell(*this, EDeed::Dodged);
	ServerSetDodgeAutoActive(bActive);
}

bool APG2BoxerFight::SidestepInsteadOfDodge()
{
	const EActionType Attack = Opponent ? Opponent->Action : EActionType::AT_ActionNone;
	float Chance = 0.0f;
	if (IsAttackJab(Attack))
		Chance = SIDESTEP_AS_DODGE_JAB;
	else if (IsAttackHook(Attack))
		Chance = SIDESTEP_AS_DODGE_HOOK;
	else if (IsAttackUppercut(Attack) && IsAttackHead(Attack))
		Chance = SIDESTEP_AS_DODGE_UPPERCUT;
	if (FMath::FRand() >= Chance)
		return false;
	FreezeBlockAfterDodge();
	SideStepRight = IsAttackLeft(Attack);
	DragJump(GetActorRightVector() * (SideStepRight ? 1.0f : -1.0f));
	return true;
}

void APG2BoxerFight::SidestepByButton()
{
	if (PARRY_TELLS_DIRECTION_OF_SIDESTEP != 0)
	{
		SideStepRight = FMath::RandHelper(2) == 0;
		if (FMath::Abs(LastDragX) > 0.05f)
			SideStepRight = LastDragX < 0.0f;
	}
	DragJump(GetActorRightVector() * (SideStepRight ? 1.0f : -1.0f));
}

void APG2BoxerFight::FreezeBlockAfterDodge()
{
	if (Action == EActionType::AT_Block && FREEZE_BLOCK_AFTER_DODGE_BUTTON_TAP > 0.0f)
		LowerGuard(true);
}

static float GetGuardFreeze(bool bAfterStep)
{
	return bAfterStep ? FREEZE_BLOCK_AFTER_SIDESTEP : FREEZE_BLOCK_AFTER_DODGE_BUTTON_TAP;
}

void APG2BoxerFight::LowerGuard(bool bAfterStep)
{
	ReleaseBlock();
	ServerSlowGuard(bAfterStep);
	GetWorldTimerManager().SetTimer(
		BlockFreezeTimer, this, &APG2BoxerFight::OnBlockFreezeTimer, GetGuardFreeze(bAfterStep));
}

void APG2BoxerFight::ServerSlowGuard_Implementation(bool bAfterStep)
{
	Freeze(BlockFreezeTimer, GetGuardFreeze(bAfterStep));
}

void APG2BoxerFight::OnBlockFreezeTimer()
{
	if (bBlockButtonHeld)
		PressBlock();
}

bool APG2BoxerFight::CanClinch() const
{
	const APG2GameStateFight* Fight = GetGameStateFight(this);
	if (GetWorldTimerManager().IsTimerActive(ClinchTapTimer) || (Fight && Fight->IsFollowUpPending())
		|| IsSyncAction(Action) || IsFalling())
		return false;
	// The more often he held on, the worse he has to feel.
	const float Thresholds[] = {CLINCH_THRESHOLD_1ST, CLINCH_THRESHOLD_1ST, CLINCH_THRESHOLD_2ND, CLINCH_THRESHOLD_3RD,
		CLINCH_THRESHOLD_4TH, CLINCH_THRESHOLD_5TH};
	const int32 Index = FMath::Min<int32>(FightStatistic.ClinchInitation, std::size(Thresholds) - 1);
	return Health <= Thresholds[Index] * TotalHealth;
}
