#include "Boxer/PG2BoxerFight.h"

#include "Boxer/PG2BoxerFightSteering.h"
#include "Boxer/PG2ControlScheme.h"
#include "Fight/PG2InputComponent.h"
#include "World/PlayerCameraManager.h"
#include "World/PlayerController.h"

/** A held direction becomes a jump when the finger goes this soon. */
static constexpr float JumpSwipeTime = 0.15f;
static constexpr float ClassicSidestep = 0.25f;

bool APG2BoxerFight::NextTapJabLeft = false;

static bool IsHorizontal(const FVector& Swipe)
{
	return FMath::Abs(Swipe.X) > FMath::Abs(Swipe.Y);
}

static bool IsAnyOf(uint8 Scheme, std::initializer_list<EControlScheme::Type> Schemes)
{
	return std::find(Schemes.begin(), Schemes.end(), Scheme) != Schemes.end();
}

void APG2BoxerFight::SetupTouchControls()
{
	if (Steering)
		Steering->Enabled = GetControlScheme() != EControlScheme::OneZone;
	bMoveStickHeld = false;
	DragMoveForward = DragMoveRight = 0.0f;
	DragSwipeTime = DodgeSwipeTime = 1.0f;
	LastDragX = 0.0f;
	PressedTouchIndex = INDEX_NONE;
	if (UPG2InputComponent* Input = GetTouchInput())
	{
		Input->ClearTouchBindings();
		BindTouchGestures(*Input);
	}
}

void APG2BoxerFight::BindTouchGestures(UPG2InputComponent& Input)
{
	const uint8 Scheme = GetControlScheme();
	const auto Tap = [&](EInputEvent Event, int32 Fingers, ETouchZone Zone, TFunction<void()> Handler)
	{
		FPG2TouchBinding Binding;
		Binding.KeyEvent = Event;
		Binding.FingerCount = Fingers;
		Binding.Zone = Zone;
		Binding.ActionDelegate = FSimpleDelegate::CreateWeakLambda(this, MoveTemp(Handler));
		Input.BindTouchGesture(Binding);
	};
	const auto Swipe = [&](EInputEvent Event, ETouchZone Zone, TFunction<void(FVector)> Handler)
	{
		FPG2TouchBinding Binding;
		Binding.KeyEvent = Event;
		Binding.Zone = Zone;
		Binding.ValueKind = EGestureValue::Swipe;
		Binding.SwipeDelegate = FPG2GestureDelegate::CreateWeakLambda(this, MoveTemp(Handler));
		Input.BindTouchGesture(Binding);
	};

	if (Scheme == EControlScheme::OneZone)
	{
		Tap(IE_Pressed, 1, ETouchZone::Anywhere, [this] { OnOneZoneTapPressed(); });
		Tap(IE_Released, 1, ETouchZone::Anywhere, [this] { OnOneZoneTapReleased(); });
		Swipe(IE_Pressed, ETouchZone::Anywhere, [this](FVector V) { PressAttack(ChooseOneZoneAttack(V)); });
		Swipe(IE_Released, ETouchZone::Anywhere, [this](FVector) { ReleaseHeldAttack(); });
	}
	else if (Scheme < EControlScheme::Count)
	{
		for (const bool bLeft : {true, false})
		{
			const ETouchZone Half = bLeft ? ETouchZone::LeftHalf : ETouchZone::RightHalf;
			const EActionType Jab = bLeft ? EActionType::AT_AttackJabLeftHead : EActionType::AT_AttackJabRightHead;
			Tap(IE_Pressed, 1, Half, [this, Jab] { PressAttack(Jab); });
			Tap(IE_Released, 1, Half, [this] { ReleaseHeldAttack(); });
			Swipe(IE_Pressed, Half, [this, bLeft](FVector V) { OnSwipe(V, bLeft); });
			Swipe(IE_Released, Half, [this](FVector) { ReleaseHeldAttack(); });
			Swipe(IE_Repeat, Half, [this, bLeft](FVector V) { OnMovedSwipe(V, bLeft); });
		}
		if (Scheme != EControlScheme::Classic)
		{
			Tap(IE_Released, 1, ETouchZone::Anywhere, [this] { OnTouchReleased(); });
			Swipe(IE_Released, ETouchZone::Anywhere, [this](FVector) { OnTouchReleased(); });
		}
		if (IsAnyOf(Scheme, {EControlScheme::Classic, EControlScheme::Stick}))
		{
			Tap(IE_Pressed, 2, ETouchZone::Anywhere, [this] { PressBlock(); });
			Tap(IE_Released, 2, ETouchZone::Anywhere, [this] { ReleaseBlock(); });
		}
		FPG2TouchBinding Drag;
		Drag.KeyEvent = IE_Repeat;
		Drag.FingerCount = 2;
		Drag.ValueKind = EGestureValue::Drag;
		Drag.DragDelegate = FPG2GestureDelegate::CreateUObject(this, &APG2BoxerFight::OnTouchDrag);
		Input.BindTouchGesture(Drag);
	}
}

// --- Swipes on either half

/** Nothing for a swipe that means nothing in this way of playing. */
EActionType APG2BoxerFight::ChooseSwipeAttack(const FVector& Swipe, bool bLeftHalf) const
{
	if (!IsHorizontal(Swipe))
	{
		if (Swipe.Y == 0.0f)
			return EActionType::AT_ActionNone;
		const EActionType Uppercut =
			bLeftHalf ? EActionType::AT_AttackUppercutLeftHead : EActionType::AT_AttackUppercutRightHead;
		return Swipe.Y > 0.0f ? Uppercut : AttackHeadToBody(Uppercut);
	}

	const uint8 Scheme = GetControlScheme();
	const bool bInwards = bLeftHalf ? Swipe.X > 0.0f : Swipe.X < 0.0f;
	const EActionType OwnHook = bLeftHalf ? EActionType::AT_AttackHookLeftHead : EActionType::AT_AttackHookRightHead;
	const EActionType OtherHook = bLeftHalf ? EActionType::AT_AttackHookRightHead : EActionType::AT_AttackHookLeftHead;
	if (IsAnyOf(Scheme, {EControlScheme::Buttons, EControlScheme::ParrySwipe, EControlScheme::Stick}))
		return bInwards ? OwnHook : OtherHook;
	return bInwards || Scheme == EControlScheme::Classic ? OwnHook : EActionType::AT_ActionNone;
}

bool APG2BoxerFight::IsSidestepSwipe(const FVector& Swipe, bool bLeftHalf) const
{
	return GetControlScheme() == EControlScheme::Classic && IsHorizontal(Swipe)
		&& (bLeftHalf ? Swipe.X < -ClassicSidestep : Swipe.X > ClassicSidestep);
}

void APG2BoxerFight::OnSwipe(const FVector& Swipe, bool bLeftHalf)
{
	if (IsSidestepSwipe(Swipe, bLeftHalf))
	{
		DodgeJump(GetActorRightVector() * (bLeftHalf ? -1.0f : 1.0f));
		return;
	}
	const EActionType Attack = ChooseSwipeAttack(Swipe, bLeftHalf);
	if (Attack != EActionType::AT_ActionNone)
		PressAttack(Attack);
}

void APG2BoxerFight::OnMovedSwipe(const FVector& Motion, bool bLeftHalf)
{
	switch (GetControlScheme())
	{
	case EControlScheme::Classic:
		if (Haymaker.State != EHaymaker::HS_None && IsSidestepSwipe(Motion, bLeftHalf))
			TurnHaymakerIntoJump(Motion);
		break;
	case EControlScheme::ParrySwipe:
		if (!ChooseJumpDirection(Motion) && BlockActionPending == EActionType::AT_Block && IsHorizontal(Motion))
			Parry(Motion.X > 0.0f);
		break;
	case EControlScheme::Buttons:
		ChooseJumpDirection(Motion);
		break;
	case EControlScheme::Stick:
	{
		const float Length = Motion.Size2D();
		DragSwipeTime = 1.0f;
		if (!bMoveStickHeld || Length <= 0.25f)
			break;
		DragSwipeTime = 0.0f;
		DragMoveForward = Motion.Y / Length;
		DragMoveRight = -Motion.X / Length;
		break;
	}
	default:
		break;
	}
}

/** A second finger flicks while the first one holds a punch. */
bool APG2BoxerFight::ChooseJumpDirection(const FVector& Motion)
{
	if (PressedTouchIndex == INDEX_NONE)
		DodgeSwipeTime = 1.0f;
	const UPG2InputComponent* Input = GetTouchInput();
	if (PressedTouchIndex == INDEX_NONE || !Input || Input->GetLastFingerIndex() == PressedTouchIndex)
		return false;

	const bool bSideways = IsHorizontal(Motion);
	const float Way = bSideways ? Motion.X : Motion.Y;
	if (FMath::Abs(Way) <= 0.5f)
		return false;
	DragMoveForward = bSideways ? 0.0f : FMath::Sign(Way);
	DragMoveRight = bSideways ? -FMath::Sign(Way) : 0.0f;
	DodgeSwipeTime = 0.0f;
	return true;
}

void APG2BoxerFight::TurnHaymakerIntoJump(const FVector& Motion)
{
	TakeBack();
	const APlayerController* Player = Cast<APlayerController>(GetController());
	if (!Player)
		return;
	FRotator View = Player->PlayerCameraManager->GetCameraRotation();
	View.Pitch = 0.0f;
	View.Yaw += 90.0f + 90.0f * Motion.Y;
	DodgeJump(View.Vector() * Motion.X);
}

void APG2BoxerFight::OnTouchReleased()
{
	const uint8 Scheme = GetControlScheme();
	if (IsAnyOf(Scheme, {EControlScheme::Buttons, EControlScheme::ParrySwipe}))
		JumpAlongDrag(DodgeSwipeTime);
	if (Scheme == EControlScheme::ParrySwipe)
		ServerBlockVector(true, 0.0f);
	if (Scheme == EControlScheme::Stick)
		JumpAlongDrag(DragSwipeTime);
}

void APG2BoxerFight::JumpAlongDrag(float SwipeTime)
{
	if (SwipeTime < JumpSwipeTime)
		DodgeJump(GetActorForwardVector() * DragMoveForward - GetActorRightVector() * DragMoveRight);
	DragMoveForward = DragMoveRight = 0.0f;
}

// --- One zone

void APG2BoxerFight::OnOneZoneTapPressed()
{
	if (GetRoundTimeLeft() < 2)
		return;
	if (FMath::Abs(MoveVector.X) > 0.3f)
		NextTapJabLeft = MoveVector.X <= 0.0f;
	PressAttack(NextTapJabLeft ? EActionType::AT_AttackJabLeftHead : EActionType::AT_AttackJabRightHead);
}

void APG2BoxerFight::OnOneZoneTapReleased()
{
	if (GetRoundTimeLeft() < 2)
		return;
	ReleaseHeldAttack();
	NextTapJabLeft = FMath::RandHelper(100) < 50;
}

EActionType APG2BoxerFight::ChooseOneZoneAttack(const FVector& Swipe)
{
	if (FMath::Abs(Swipe.Y) <= FMath::Abs(Swipe.X))
		return Swipe.X > 0.0f ? EActionType::AT_AttackHookLeftHead : EActionType::AT_AttackHookRightHead;
	const EActionType Uppercut =
		Swipe.X < 0.0f ? EActionType::AT_AttackUppercutRightHead : EActionType::AT_AttackUppercutLeftHead;
	return Swipe.Y > 0.0f ? Uppercut : AttackHeadToBody(Uppercut);
}
